/*
 * Lets an actor open a chest: Work builds the action for a tap, Use sends the command, and IsDone
 * reads the opened state that counts towards the tile progress.
 */
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Kinds;

/// <summary>What is in it belongs to whoever opens it.</summary>
internal sealed class Chest : TileKind
{
    /// <summary>
    /// Stays closed after opening too. The chest does not override IsGone, as a pickup or dug stone
    /// does.
    /// </summary>
    public override int CostToCross(LocationTileDefinition tile, TileSessionData? state) => Closed;

    public override Progress Progress => Progress.Tile;

    public override bool IsDone(TileSessionData state) => state.IsOpened;

    public override ActionBase Work(in Tap tap) =>
        new ActorActionOpen(tap.Parameters, tap.Tile.GetLevelComponentOpenable(), tap.Hands, tap.Feet);

    public override bool Use(in Hand hand) => hand.Location.ProcessOpenChestCommand(hand.Processor, hand.Cell, hand.Tile.Id, hand.Actor);

    internal override TileModel CreateModel(
        GameModelContext context,
        LocationModel location,
        LocationTileDefinition tile,
        TileSessionData state
    ) => new(context, location, tile, state);
}
