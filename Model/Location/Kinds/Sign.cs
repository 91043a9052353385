/*
 * Lets an actor read a sign. Work needs no feet for its action, unlike that of a chest or pickup,
 * and Use sends the read command.
 */
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Kinds;

/// <summary>Something to read.</summary>
internal sealed class Sign : TileKind
{
    /// <summary>
    /// Nobody walks through it, whatever its state.
    /// </summary>
    public override int CostToCross(LocationTileDefinition tile, TileSessionData? state) => Closed;

    public override bool IsSwitch => true;

    public override ActionBase Work(in Tap tap) => new ActorActionSignRead(tap.Parameters, tap.Tile.GetLevelComponentReadable(), tap.Hands);

    public override bool Use(in Hand hand) => hand.Location.ProcessReadSignCommand(hand.Processor, hand.Cell, hand.Tile.Id, hand.Actor);
}
