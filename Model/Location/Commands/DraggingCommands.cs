/*
 * Lets an actor take hold of a movable thing and drag it over the grid. A grab writes the actor
 * into the tile's record, while a drag sets the tile down on the last cell of its own path. For a
 * drag, LocationModel converts both paths to definition coordinates and asks the tile's kind to
 * build the input. The type of that input leads to a command bound to the same kind, and the
 * shared base command does the checking and moving.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Kinds;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

// What is pushed and pulled. What each cell costs is taken by a command of its own while the way goes on.

public sealed record GrabDraggableInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    PathData Path,
    ActorId LocationActorDefinitionId
) : LocationMoveBaseInput(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId);

/// <param name="DraggablePath">the cells that the thing itself has passed</param>
public abstract record LocationMoveDraggableBaseInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    PathData Path,
    ActorId LocationActorDefinitionId,
    PathData DraggablePath
) : LocationMoveBaseInput(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId);

/// <summary>
/// Adds no fields to its base. The separate type is what ties the input to its own command and
/// kind, as with the laser inputs below.
/// </summary>
public sealed record MoveDraggableInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    PathData Path,
    ActorId LocationActorDefinitionId,
    PathData DraggablePath
) : LocationMoveDraggableBaseInput(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId, DraggablePath);

public sealed record MoveLaserSourceInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    PathData Path,
    ActorId LocationActorDefinitionId,
    PathData DraggablePath
) : LocationMoveDraggableBaseInput(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId, DraggablePath);

public sealed record MoveLaserTargetInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    PathData Path,
    ActorId LocationActorDefinitionId,
    PathData DraggablePath
) : LocationMoveDraggableBaseInput(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId, DraggablePath);

public sealed record MoveLaserMirrorInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    PathData Path,
    ActorId LocationActorDefinitionId,
    PathData DraggablePath
) : LocationMoveDraggableBaseInput(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId, DraggablePath);

public sealed record MoveLaserFilterInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    PathData Path,
    ActorId LocationActorDefinitionId,
    PathData DraggablePath
) : LocationMoveDraggableBaseInput(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId, DraggablePath);

[Command("Location:GrabDraggable")]
internal sealed class GrabDraggableCommand : LocationMoveBaseCommand<GrabDraggableInput, MovableKind>
{
    /// <summary>
    /// The base check has to come first: the record is then read with "!", which relies on the base
    /// having refused a tile without one. Of the tile's flags just the lock is tested here;
    /// IsDraggable is tested when the thing is moved.
    /// </summary>
    protected override bool CanExecute(LocationModel location, GrabDraggableInput input) =>
        base.CanExecute(location, input) && !location.GetTileSessionData(input.TileDefinitionId)!.IsLocked;

    /// <summary>
    /// The grab changes the holder but not the position, even though a move is reported along with
    /// it.
    /// </summary>
    protected override void Execute_Internal(LocationModel location, GrabDraggableInput input) =>
        location.ModifyTile(input.TileDefinitionId, t => t.GrabbedBy = input.LocationActorDefinitionId);

    /// <summary>"Moved" with the grab already: scripts rely on it.</summary>
    protected override IEnumerable<Happening> MakesHappen(LocationModel location, GrabDraggableInput input) =>
        [
            new(TriggerEventTypeEnum.DraggableWasGrabbed, input.TileDefinitionId),
            new(TriggerEventTypeEnum.DraggableWasMoved, input.TileDefinitionId),
        ];
}

/// <summary>The thing stands where its way ended. Without a way it stays.</summary>
internal abstract class LocationMoveDraggableBaseCommand<TInput, TKind> : LocationMoveBaseCommand<TInput, TKind>
    where TInput : LocationMoveDraggableBaseInput
    where TKind : MovableKind
{
    /// <summary>
    /// The pattern also refuses a tile without a record, so no separate null test is needed.
    /// </summary>
    protected override bool CanExecute(LocationModel location, TInput input) =>
        base.CanExecute(location, input) && location.GetTileSessionData(input.TileDefinitionId) is { IsLocked: false, IsDraggable: true };

    /// <summary>
    /// Gives the base class the thing's path beside the actor's, so that both count as ways of this
    /// command. An override that left out DraggablePath would hide the thing's way from the base.
    /// </summary>
    private protected override PathData[] Ways(TInput input) => [input.Path, input.DraggablePath];

    protected override void Execute_Internal(LocationModel location, TInput input)
    {
        // Only the last cell reaches the record. A path over (1, 1), (1, 2) and (1, 3) results in
        // a single MoveTile to (1, 3).
        if (input.DraggablePath.Last is { } last)
            location.MoveTile(input.TileDefinitionId, last);
    }
}

/// <summary>
/// The body is empty because the type arguments say it all: which input it accepts and which kind
/// of tile it works on. The laser commands below follow the same pattern.
/// </summary>
[Command("Location:MoveDraggable")]
internal sealed class MoveDraggableCommand : LocationMoveDraggableBaseCommand<MoveDraggableInput, Draggable>;

[Command("Location:MoveLaserSource")]
internal sealed class MoveLaserSourceCommand : LocationMoveDraggableBaseCommand<MoveLaserSourceInput, LaserSource>;

[Command("Location:MoveLaserTarget")]
internal sealed class MoveLaserTargetCommand : LocationMoveDraggableBaseCommand<MoveLaserTargetInput, LaserTarget>;

[Command("Location:MoveLaserMirror")]
internal sealed class MoveLaserMirrorCommand : LocationMoveDraggableBaseCommand<MoveLaserMirrorInput, LaserMirror>;

[Command("Location:MoveLaserFilter")]
internal sealed class MoveLaserFilterCommand : LocationMoveDraggableBaseCommand<MoveLaserFilterInput, LaserFilter>;

public partial interface IReadOnlyLocationModel
{
    /// <summary>
    /// Takes a single cell, unlike the drag, because the actor's way is worked out from it.
    /// </summary>
    bool ProcessGrabDraggableCommand(
        GameModelContext.CommandProcessorType processor,
        GridPosition actorCell,
        ActorId actorId,
        TileId tileId
    );

    /// <summary>Both have gone these ways, cell by cell.</summary>
    bool ProcessDragTileCommand(
        GameModelContext.CommandProcessorType processor,
        IReadOnlyList<GridPosition> actorPath,
        TileId tileId,
        ActorId actorId,
        IReadOnlyList<GridPosition> tilePath
    );
}

public sealed partial class LocationModel
{
    /// <summary>
    /// Walk makes the actor's path from the actor and the cell, so the grab passes through the same
    /// path-based command base as the moves.
    /// </summary>
    public bool ProcessGrabDraggableCommand(
        GameModelContext.CommandProcessorType processor,
        GridPosition actorCell,
        ActorId actorId,
        TileId tileId
    ) => Process(processor, new GrabDraggableInput(LocationDefinitionId, tileId, Walk(actorId, actorCell), actorId));

    public bool ProcessDragTileCommand(
        GameModelContext.CommandProcessorType processor,
        IReadOnlyList<GridPosition> actorPath,
        TileId tileId,
        ActorId actorId,
        IReadOnlyList<GridPosition> tilePath
    )
    {
        // Both paths are converted in the same way before the input is built, so the command sees
        // actor and thing in one coordinate system.
        PathData path = new(TransformPositionPathToDefinitionPath(actorPath)),
            way = new(TransformPositionPathToDefinitionPath(tilePath));
        var tile = Definitions.GetLocationTileDefinition(tileId);
        // Move on the kind does not move anything itself; it returns the input that fits the kind,
        // and Process carries it out. A missing tile and a kind that is not movable both fail this
        // pattern and end in the error below.
        if (tile?.Kind is MovableKind kind)
            return Process(processor, kind.Move(LocationDefinitionId, tileId, path, actorId, way));
        // For an unknown tile the type is left blank in the message, as the null-conditional
        // access yields null.
        Log.Error($"Trying to drag {tile?.TileType}! There is no drag command for it!");
        return false;
    }
}
