/*
 * Builds the input that reports a moved filter, with the actor's path and the filter's. Rotate
 * returns null, so callers must expect no input for a turn.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Kinds;

/// <summary>Gives light another colour.</summary>
internal sealed class LaserFilter : MovableKind
{
    internal override ILocationInput Move(LocationId location, TileId tile, PathData path, ActorId actor, PathData draggablePath) =>
        new MoveLaserFilterInput(location, tile, path, actor, draggablePath);

    internal override ILocationInput? Rotate(LocationId location, TileId tile, PathData path, ActorId actor, string direction) => null;
}
