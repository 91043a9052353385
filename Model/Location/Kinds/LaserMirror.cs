/*
 * Builds the inputs that report a moved or turned mirror, each of its own type. Cost and use come
 * from MovableKind, which checks the state before it turns anything.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Kinds;

/// <summary>Turns light by a quarter.</summary>
internal sealed class LaserMirror : MovableKind
{
    internal override ILocationInput Move(LocationId location, TileId tile, PathData path, ActorId actor, PathData draggablePath) =>
        new MoveLaserMirrorInput(location, tile, path, actor, draggablePath);

    internal override ILocationInput Rotate(LocationId location, TileId tile, PathData path, ActorId actor, string direction) =>
        new RotateLaserMirrorInput(location, tile, path, actor, direction);
}
