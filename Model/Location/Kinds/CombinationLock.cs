/*
 * Hands the interaction over to a popup. Unlock and Switch do nothing and return false, so
 * HandledKind.Use gives false in every case, and the visible effect comes from ShowUse alone.
 */
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Kinds;

/// <summary>Opens a popup with its wheels, and that does the rest.</summary>
internal sealed class CombinationLock : HandledKind
{
    protected override bool Unlock(in Hand hand) => false;

    protected override bool Switch(in Hand hand) => false;

    internal override void ShowLocked(ILocationTileComponentInteractable tile) { }

    internal override void ShowUse(
        ILocationTileComponentInteractable tile,
        TileSessionData state,
        ILocationActorComponent hands,
        ILocationPopups popups
    )
    {
        hands.DoAnimationInteractButton();
        // Passes only the tile's id, so the popup has to find the lock by it.
        popups.OpenCombinationLock(tile.GetTileId());
    }
}
