using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Kinds;

/// <summary>What can be pushed, pulled and turned, as far as its saved state allows. It stands where it was left.</summary>
public abstract class MovableKind : TileKind
{
    public sealed override int CostToCross(LocationTileDefinition tile, TileSessionData? state) => Removable;

    /// <summary>A turn is one of four: nothing about it is ever done.</summary>
    public sealed override bool IsSwitch => true;

    /// <summary>Turns it by a quarter to the right. Moving it takes a way.</summary>
    public sealed override bool Use(in Hand hand) =>
        hand.State is { IsRotatable: true, IsLocked: false }
        && hand.Location.ProcessRotateTileCommand(hand.Processor, hand.Cell, hand.Tile.Id, hand.Actor, rotateToRight: true);

    /// <summary>Both have gone their ways, cell by cell.</summary>
    internal abstract ILocationInput Move(LocationId location, TileId tile, PathData path, ActorId actor, PathData draggablePath);

    /// <summary>None for what nobody can turn.</summary>
    internal abstract ILocationInput? Rotate(LocationId location, TileId tile, PathData path, ActorId actor, string direction);
}
