using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Kinds;

/// <summary>What can be pushed, pulled and turned, as far as its saved state allows. It stands where it was left.</summary>
public abstract class MovableKind : TileKind
{
    public sealed override int CostToCross(LocationTileDefinition tile, TileSessionData? state) => Removable;

    /// <summary>Both have gone their ways, cell by cell.</summary>
    internal abstract ILocationInput Move(LocationId location, TileId tile, PathData path, ActorId actor, PathData draggablePath);
    /// <summary>None for what nobody can turn.</summary>
    internal abstract ILocationInput? Rotate(LocationId location, TileId tile, PathData path, ActorId actor, string direction);
}
