/*
 * Switches a lever between enabled and disabled. HandledKind.Use unlocks it if it can and then
 * calls Switch, which sends the command for the other position; ShowUse moves the visible lever by
 * the same flag, IsEnabled.
 */
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Kinds;

/// <summary>Has two positions, and the script says what each of them does.</summary>
internal sealed class Lever : HandledKind
{
    /// <summary>
    /// Neither position affects walking; the definition decides.
    /// </summary>
    public override int CostToCross(LocationTileDefinition tile, TileSessionData? state) => tile.IsWalkable ? Free : Closed;

    public override bool IsSwitch => true;

    protected override bool Unlock(in Hand hand) =>
        hand.Location.ProcessLeverUnlockCommand(hand.Processor, hand.Cell, hand.Tile.Id, hand.Actor);

    /// <summary>
    /// A lever that is enabled gets the disable command, and the next use enables it again.
    /// </summary>
    protected override bool Switch(in Hand hand) =>
        hand.State.IsEnabled
            ? hand.Location.ProcessDisableLeverCommand(hand.Processor, hand.Cell, hand.Tile.Id, hand.Actor)
            : hand.Location.ProcessEnableLeverCommand(hand.Processor, hand.Cell, hand.Tile.Id, hand.Actor);

    internal override void ShowLocked(ILocationTileComponentInteractable tile) => tile.GetInteractHandlerLever()?.Block(instantMove: false);

    internal override void ShowUse(
        ILocationTileComponentInteractable tile,
        TileSessionData state,
        ILocationActorComponent hands,
        ILocationPopups popups
    )
    {
        hands.DoAnimationInteractLever();
        // Enabled is shown as a pull, disabled as a push, so the state passed in must be the
        // position to show.
        if (state.IsEnabled)
            tile.GetInteractHandlerLever()?.Pull(instantMove: false);
        else
            tile.GetInteractHandlerLever()?.Push(instantMove: false);
    }
}
