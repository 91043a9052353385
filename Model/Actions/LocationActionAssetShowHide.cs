/*
 * Makes one hidden-or-not flag out of three script words, has Location store it for the
 * decoration's tile, and sets the shown object by what is stored.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>A decoration appears or vanishes.</summary>
[ScriptAction("show_asset", "hide_asset", "switch_asset_visibility", IsSkippable = true)]
public sealed class LocationActionAssetShowHide(ActionBase.Parameters parameters, TileId tileId) : LocationActionAtOnce(parameters)
{
    private bool IsHidden => Location.GetTileSessionData(tileId)!.IsAssetHidden;

    protected override void Change() =>
        Location.ProcessAssetHideShowCommand(
            GetCommandProcessorType(),
            tileId,
            ThisActionName == "hide_asset" || ThisActionName != "show_asset" && !IsHidden
        );

    /// <summary>
    /// Asks the stored flag and not the action's name, because a switch can't be told from its name
    /// alone.
    /// </summary>
    protected override void Show() => Location.LocationPresentationModel.GetLocationObjectByDecorationId(tileId)?.SetActive(!IsHidden);
}
