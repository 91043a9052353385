/*
 * Applies one scripted asset action to the stored look of decorations. ProcessAssetActionCommand
 * walks the tiles that the action names, and for each one Change edits the payload in place,
 * handing the three interactive visual types on to ChangeVisual. Only a payload that Change
 * reports as altered goes to UpdateDecoration, and the event follows only when that call returns
 * true. What a payload does not hold yet is looked up in the asset row of the tile.
 */
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

/// <summary>
/// How scripts change the look of decorations. It stands in the document of each, and both sides work it out alike: the backend plays
/// the same script.
/// </summary>
public sealed class LocationDecorationModel(LocationModel location, EventAggregator events)
{
    public readonly record struct AssetActionProcessed(TileId DecorationTileId, ActionAssetTypeEnum ActionAssetType) : IEvent;

    internal void ProcessAssetActionCommand(ActionBase parent, ActionAssetPayload wanted)
    {
        foreach (var tile in wanted.GetDecorationTileIds() ?? [])
        {
            // A tile without a record and one without a decoration payload both end here; the
            // tiles after it are still handled.
            if (location.GetTileSessionData(tile)?.GetDecorationPayload() is not { } now)
            {
                Log.Error($"{parent} wants to change {tile.Id}, which is no decoration of {location.LocationDefinitionId.Id}.");
                continue;
            }
            if (Change(now, wanted, tile) && location.UpdateDecoration(parent.GetCommandProcessorType(), tile, now))
                events.Trigger(new AssetActionProcessed(tile, wanted.ActionAssetType));
        }
    }

    /// <returns>false when it is so already</returns>
    private bool Change(DecorationPayloadData now, ActionAssetPayload wanted, TileId tile)
    {
        switch (wanted.ActionAssetType)
        {
            case ActionAssetTypeEnum.EnableInteractiveVisual
            or ActionAssetTypeEnum.DisableInteractiveVisual
            or ActionAssetTypeEnum.SwitchInteractiveVisual:
                return ChangeVisual(now.AssetInstancedPayload ??= new(), wanted.ActionAssetType, tile);
            // Replaces the stored value as a whole and counts as a change even when both are
            // equal.
            case ActionAssetTypeEnum.SetAssetParts:
                now.AssetHiddenParts = wanted.AssetHiddenParts;
                return true;
            case ActionAssetTypeEnum.SetAnimatorHelperParameters:
                var asset = now.AssetInstancedPayload ??= new();
                // Merges onto the stored parameters, or onto those of the asset row while none are
                // stored, so that the first script starts from what was written for the tile.
                asset.AnimatorHelperParameters = AnimatorHelperParametersPayloadData.Merge(
                    asset.AnimatorHelperParameters ?? RowOf(tile)?.GetPayload()?.AnimatorHelperParameters,
                    wanted.AnimatorHelperParameters
                );
                return true;
            default:
                return false;
        }
    }

    /// <summary>
    /// A switch turns the stored type round, or the drawn one while nothing is stored: drawn
    /// Enabled, the first switch stores Disabled and the second Enabled.
    /// </summary>
    private bool ChangeVisual(AssetInstancedPayload asset, ActionAssetTypeEnum change, TileId tile)
    {
        var known = asset.InteractiveVisualPayloadData;
        var wanted = change switch
        {
            ActionAssetTypeEnum.EnableInteractiveVisual => InteractiveVisualEnum.Enabled,
            ActionAssetTypeEnum.DisableInteractiveVisual => InteractiveVisualEnum.Disabled,
            _ => (known?.Type ?? VisualAsDrawn(tile)) switch
            {
                InteractiveVisualEnum.Disabled => InteractiveVisualEnum.Enabled,
                InteractiveVisualEnum.Enabled => InteractiveVisualEnum.Disabled,
                _ => InteractiveVisualEnum.Default,
            },
        };
        // Compares with the stored type alone: Enable on a tile that is merely drawn Enabled still
        // stores it and returns true. Default must not stop here, because each switch flips
        // DefaultIsSwitched.
        if (wanted != InteractiveVisualEnum.Default && known?.Type == wanted)
            return false;
        known ??= asset.InteractiveVisualPayloadData = new();
        if (wanted == InteractiveVisualEnum.Default)
            known.DefaultIsSwitched = !known.DefaultIsSwitched;
        else
            known.TypeRaw = (int)wanted;
        return true;
    }

    private InteractiveVisualEnum VisualAsDrawn(TileId tile) => RowOf(tile)?.InteractiveVisual ?? InteractiveVisualEnum.Default;

    private LocationAssetDefinition? RowOf(TileId tile) =>
        location.LocationDefinitions!.GetLocationAssetDefinitions().Find(a => a.DecorationTileIdRaw == tile.Id);
}
