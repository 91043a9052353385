/*
 * Builds the inputs that report a moved or turned light source. Moving takes two paths, the
 * actor's and the source's; turning takes one path and a direction.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Kinds;

/// <summary>Sends light.</summary>
internal sealed class LaserSource : MovableKind
{
    internal override ILocationInput Move(LocationId location, TileId tile, PathData path, ActorId actor, PathData draggablePath) =>
        new MoveLaserSourceInput(location, tile, path, actor, draggablePath);

    internal override ILocationInput Rotate(LocationId location, TileId tile, PathData path, ActorId actor, string direction) =>
        new RotateLaserSourceInput(location, tile, path, actor, direction);
}
