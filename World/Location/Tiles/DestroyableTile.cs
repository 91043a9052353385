/*
 * A priced tile to dig away, which takes input until its session data says it is destroyed.
 * Callers set IsInReach, and that alone answers whether the data calls for the interactive look.
 */
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Components;

namespace Quarrymoor.World.Location.Tiles;

[Shows(TileTypeEnum.DestroyableTile)]
public sealed class LocationTileBreakableBehaviour : LocationPricedTileBehaviour
{
    public override bool IsReactingToPlayerInput() => GetTileSessionData()?.IsDestroyed == false;

    protected override void OnInitialized()
    {
        Diggable = new LocationTileComponentDiggableCan(this);
        AddPrice(hidePriceValue: false);
    }

    /// <summary>The player can walk to a cell beside it: there is gold in its cracks.</summary>
    public bool IsInReach
    {
        get;
        set
        {
            if (field == value)
                return;
            // Stored before the refresh, so that whatever reads it then gets the new value.
            field = value;
            RefreshInteractiveVisual();
        }
    }

    protected override bool HasTileInteractiveVisualByData() => IsInReach;

    public override void PlayBreakableSound() => GetAssetKeyword()?.PlaySound(GetAssetKeyword()!.TileBreakSoundID);

    /// <summary>
    /// Replaces the base version, so the price is not hidden or shown with the interactive look.
    /// </summary>
    protected override void OnRefreshInteractiveVisual(InteractiveVisualEnum interactiveVisual) { }
}
