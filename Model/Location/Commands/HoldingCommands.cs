/*
 * Handles what an actor does with a thing apart from moving it: letting go of it, turning it by a
 * quarter for a price, and reading a sign. Releasing clears the holder in the tile's record, and
 * reading changes no record and just reports an event. For a turn, ProcessRotateTileCommand asks
 * the tile's kind for an input, whose type leads to a command bound to that kind. The shared base
 * command then checks the tile, turns it and takes the price.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Kinds;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

// What the player does with what they hold, and reads.

public sealed record ReleaseDraggableInput(LocationId LocationDefinitionId, TileId TileDefinitionId, ActorId LocationActorDefinitionId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record SignReadInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    PathData Path,
    ActorId LocationActorDefinitionId
) : LocationMoveBaseInput(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId);

/// <param name="RotationDirection">"right"; anything else is left</param>
public abstract record RotateInputBase(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    PathData Path,
    ActorId LocationActorDefinitionId,
    string RotationDirection
) : LocationMoveBaseInput(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId);

/// <summary>
/// Has the same fields as its base; the type alone decides which rotate command, and so which price
/// reason, applies.
/// </summary>
public sealed record RotateDraggableInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    PathData Path,
    ActorId LocationActorDefinitionId,
    string RotationDirection
) : RotateInputBase(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId, RotationDirection);

public sealed record RotateLaserSourceInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    PathData Path,
    ActorId LocationActorDefinitionId,
    string RotationDirection
) : RotateInputBase(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId, RotationDirection);

public sealed record RotateLaserTargetInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    PathData Path,
    ActorId LocationActorDefinitionId,
    string RotationDirection
) : RotateInputBase(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId, RotationDirection);

public sealed record RotateLaserMirrorInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    PathData Path,
    ActorId LocationActorDefinitionId,
    string RotationDirection
) : RotateInputBase(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId, RotationDirection);

/// <summary>Whoever held it does so no longer.</summary>
[Command("Location:ReleaseDraggable")]
internal sealed class ReleaseDraggableCommand : LocationTileBaseCommand<ReleaseDraggableInput>
{
    /// <summary>
    /// Sets the holder to null whatever it was before, so releasing a thing that nobody holds
    /// leaves the record as it was.
    /// </summary>
    protected override void Execute_Internal(LocationModel location, ReleaseDraggableInput input) =>
        location.ModifyTile(input.TileDefinitionId, static t => t.GrabbedBy = null);

    /// <summary>
    /// The event is built from the input alone and does not depend on whether the thing had a
    /// holder.
    /// </summary>
    protected override IEnumerable<Happening> MakesHappen(LocationModel location, ReleaseDraggableInput input) =>
        [new(TriggerEventTypeEnum.DraggableWasReleased, input.TileDefinitionId)];
}

/// <summary>Only the way to the sign counts.</summary>
[Command("Location:ReadSign")]
internal sealed class SignReadCommand : LocationMoveBaseCommand<SignReadInput, Sign>
{
    /// <summary>
    /// Empty on purpose of the design: the path is dealt with by the base command, and the outcome
    /// of reading is the event below, not a change to the tile.
    /// </summary>
    protected override void Execute_Internal(LocationModel location, SignReadInput input) { }

    protected override IEnumerable<Happening> MakesHappen(LocationModel location, SignReadInput input) =>
        [new(TriggerEventTypeEnum.SignWasRead, input.TileDefinitionId)];
}

/// <summary>Turns a thing by a quarter, for its interaction price.</summary>
internal abstract class RotateCommandBase<TInput, TKind>(MaterialsSourceTypeEnum reason) : LocationMoveBaseCommand<TInput, TKind>
    where TInput : RotateInputBase
    where TKind : MovableKind
{
    /// <summary>
    /// Refuses a tile that has no record, is locked or is not rotatable. Being draggable is not
    /// required for a turn.
    /// </summary>
    protected override bool CanExecute(LocationModel location, TInput input) =>
        base.CanExecute(location, input) && location.GetTileSessionData(input.TileDefinitionId) is { IsLocked: false, IsRotatable: true };

    protected override void Execute_Internal(LocationModel location, TInput input)
    {
        // The comparison is exact and case-sensitive, so "Right" would turn the thing to the left.
        location.RotateTile(input.TileDefinitionId, rotateToRight: input.RotationDirection == "right");
        // The prices come from the tile's definition, and the reason handed in by the subclass
        // tells the materials model what they were paid for.
        Context.MaterialsModel.RemoveAllInteractPricesForTile(Context, DefinitionOf(location, input), reason);
    }

    protected override IEnumerable<Happening> MakesHappen(LocationModel location, TInput input) =>
        [new(TriggerEventTypeEnum.TileWasRotated, input.TileDefinitionId)];
}

/// <summary>
/// Supplies just the types and the price reason; checks, turn and event come from the base. A
/// further rotatable kind needs an input and a command like this one.
/// </summary>
[Command("Location:RotateDraggable")]
internal sealed class RotateDraggableCommand()
    : RotateCommandBase<RotateDraggableInput, Draggable>(MaterialsSourceTypeEnum.INTERACTION_PRICE_DRAG_ROTATE);

[Command("Location:RotateLaserSource")]
internal sealed class RotateLaserSourceCommand()
    : RotateCommandBase<RotateLaserSourceInput, LaserSource>(MaterialsSourceTypeEnum.INTERACTION_PRICE_ROTATE_LASER_SOURCE);

[Command("Location:RotateLaserTarget")]
internal sealed class RotateLaserTargetCommand()
    : RotateCommandBase<RotateLaserTargetInput, LaserTarget>(MaterialsSourceTypeEnum.INTERACTION_PRICE_ROTATE_LASER_TARGET);

[Command("Location:RotateLaserMirror")]
internal sealed class RotateLaserMirrorCommand()
    : RotateCommandBase<RotateLaserMirrorInput, LaserMirror>(MaterialsSourceTypeEnum.INTERACTION_PRICE_ROTATE_LASER_MIRROR);

public sealed partial class LocationModel
{
    /// <summary>
    /// Turns the flag into the direction text that the input carries. The text "right" must match
    /// the one that RotateCommandBase compares with.
    /// </summary>
    public bool ProcessRotateTileCommand(
        GameModelContext.CommandProcessorType processor,
        GridPosition actorCell,
        TileId tileId,
        ActorId actorId,
        bool rotateToRight
    )
    {
        var tile = Definitions.GetLocationTileDefinition(tileId);
        // Three cases fall through to the error: no tile with this id, a kind that is not movable,
        // and a movable kind whose Rotate returns null because it offers no input. In each of them
        // nothing is processed and the caller gets false.
        if (
            (tile?.Kind as MovableKind)?.Rotate(
                LocationDefinitionId,
                tileId,
                Walk(actorId, actorCell),
                actorId,
                rotateToRight ? "right" : "left"
            ) is
            { } input
        )
            return Process(processor, input);
        Log.Error($"Trying to rotate {tile?.TileType}! There is no rotate command for it!");
        return false;
    }
}
