/*
 * Handles stone that can be dug away. One flag, IsDestroyed, decides whether the tile is done,
 * gone and free to cross, while Work and Use start the digging with isRemote false, for an actor
 * at the spot.
 */
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Kinds;

/// <summary>Cracked stone: it is dug away for its price.</summary>
internal sealed class DestroyableTile : TileKind
{
    /// <summary>
    /// A missing state counts as not yet destroyed.
    /// </summary>
    public override int CostToCross(LocationTileDefinition tile, TileSessionData? state) => state?.IsDestroyed == true ? Free : Removable;

    public override Progress Progress => Progress.Tile;

    public override bool IsDone(TileSessionData state) => state.IsDestroyed;

    public override bool IsGone(TileSessionData state) => state.IsDestroyed;

    public override ActionBase Work(in Tap tap) =>
        new ActorActionDig(tap.Parameters, tap.Tile.GetLevelComponentDiggable(), tap.Hands, tap.Feet, isRemote: false);

    public override bool Use(in Hand hand) =>
        hand.Location.ProcessDestroyTileCommand(hand.Processor, hand.Cell, hand.Tile.Id, hand.Actor, isRemote: false);
}
