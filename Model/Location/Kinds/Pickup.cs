/*
 * Lets an actor take a thing from its cell. IsPickedUp alone makes it done, gone and free to
 * cross; Work builds the action and Use sends the command.
 */
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Kinds;

/// <summary>Lies there to be taken.</summary>
internal sealed class Pickup : TileKind
{
    /// <summary>
    /// Without a state it counts as still lying there.
    /// </summary>
    public override int CostToCross(LocationTileDefinition tile, TileSessionData? state) => state?.IsPickedUp == true ? Free : Removable;

    public override bool IsDone(TileSessionData state) => state.IsPickedUp;

    public override bool IsGone(TileSessionData state) => state.IsPickedUp;

    public override ActionBase Work(in Tap tap) =>
        new ActorActionPickUp(tap.Parameters, tap.Tile.GetLevelComponentPickUp(), tap.Hands, tap.Feet);

    public override bool Use(in Hand hand) => hand.Location.ProcessPickUpCommand(hand.Processor, hand.Cell, hand.Tile.Id, hand.Actor);
}
