/*
 * Supplies the button's part of HandledKind: the commands that unlock and push it, and the handler
 * calls that show both. HandledKind.Use decides which command runs, and a push happens only once
 * the state is no longer locked.
 */
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Kinds;

/// <summary>Comes back by itself; what it does stands in the script.</summary>
internal sealed class Button : HandledKind
{
    /// <summary>
    /// Depends on the definition alone; being pushed or locked changes nothing for those who walk
    /// here.
    /// </summary>
    public override int CostToCross(LocationTileDefinition tile, TileSessionData? state) => tile.IsWalkable ? Free : Closed;

    public override bool IsSwitch => true;

    protected override bool Unlock(in Hand hand) =>
        hand.Location.ProcessButtonUnlockCommand(hand.Processor, hand.Cell, hand.Tile.Id, hand.Actor);

    protected override bool Switch(in Hand hand) =>
        hand.Location.ProcessPushButtonCommand(hand.Processor, hand.Cell, hand.Tile.Id, hand.Actor);

    internal override void ShowLocked(ILocationTileComponentInteractable tile) =>
        tile.GetInteractHandlerButton()?.Block(instantMove: false);

    internal override void ShowUse(
        ILocationTileComponentInteractable tile,
        TileSessionData state,
        ILocationActorComponent hands,
        ILocationPopups popups
    )
    {
        // Unlike a door or lever, the state is not consulted, as each use looks the same.
        hands.DoAnimationInteractButton();
        tile.GetInteractHandlerButton()?.Use(instantMove: false);
    }
}
