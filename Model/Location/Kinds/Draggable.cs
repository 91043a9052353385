/*
 * Builds the inputs that report a moved or turned block. A move carries the actor's path and the
 * block's own; a turn needs the actor's path and a direction.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Kinds;

/// <summary>A block of stone.</summary>
internal sealed class Draggable : MovableKind
{
    internal override ILocationInput Move(LocationId location, TileId tile, PathData path, ActorId actor, PathData draggablePath) =>
        new MoveDraggableInput(location, tile, path, actor, draggablePath);

    internal override ILocationInput Rotate(LocationId location, TileId tile, PathData path, ActorId actor, string direction) =>
        new RotateDraggableInput(location, tile, path, actor, direction);
}
