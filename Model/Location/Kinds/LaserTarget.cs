/*
 * Builds the inputs that report a moved or turned light target. Whether it may turn by hand is
 * decided in MovableKind.Use, from IsRotatable and IsLocked in its state.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Kinds;

/// <summary>Waits for light of its colour.</summary>
internal sealed class LaserTarget : MovableKind
{
    internal override ILocationInput Move(LocationId location, TileId tile, PathData path, ActorId actor, PathData draggablePath) =>
        new MoveLaserTargetInput(location, tile, path, actor, draggablePath);

    internal override ILocationInput Rotate(LocationId location, TileId tile, PathData path, ActorId actor, string direction) =>
        new RotateLaserTargetInput(location, tile, path, actor, direction);
}
