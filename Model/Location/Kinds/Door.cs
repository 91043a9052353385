/*
 * Opens and closes a way according to IsOpened in the saved state. HandledKind.Use tries to unlock
 * first and then calls Switch, which picks the opposite of the present state; ShowUse animates the
 * opening.
 */
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Kinds;

/// <summary>Closes a way until somebody, or the script, opens it.</summary>
internal sealed class Door : HandledKind
{
    /// <summary>
    /// A closed or locked door is Removable and not Closed, and so is one without a state.
    /// </summary>
    public override int CostToCross(LocationTileDefinition tile, TileSessionData? state) => state?.IsOpened == true ? Free : Removable;

    public override bool IsDone(TileSessionData state) => state.IsOpened;

    /// <summary>
    /// The definition's IsEnabled means open at the start; from then on IsOpened is what the other
    /// methods read.
    /// </summary>
    internal override void Begin(TileSessionData state, LocationTileDefinition tile) => state.IsOpened = tile.IsEnabled;

    protected override bool Unlock(in Hand hand) =>
        hand.Location.ProcessDoorUnlockCommand(hand.Processor, hand.Cell, hand.Tile.Id, hand.Actor);

    protected override bool Switch(in Hand hand) =>
        hand.State.IsOpened
            ? hand.Location.ProcessDoorCloseCommand(hand.Processor, hand.Cell, hand.Tile.Id, hand.Actor)
            : hand.Location.ProcessDoorOpenCommand(hand.Processor, hand.Cell, hand.Tile.Id, hand.Actor);

    internal override void ShowLocked(ILocationTileComponentInteractable tile) => tile.GetInteractHandlerDoor()?.Block(instantMove: false);

    internal override void ShowUse(
        ILocationTileComponentInteractable tile,
        TileSessionData state,
        ILocationActorComponent hands,
        ILocationPopups popups
    )
    {
        // For a state that is not open, neither the hands nor the door are animated here.
        if (!state.IsOpened)
            return;
        hands.DoAnimationInteractDoor();
        tile.GetInteractHandlerDoor()?.Open(instantMove: false);
    }
}
