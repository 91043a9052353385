/*
 * Lets scripts move things, have an actor push them, turn them, and allow or forbid dragging and
 * turning. Input records are made by the Process methods of the location and pass through
 * LocationCommandBase, which refuses unknown cells and missing things before anything is changed.
 * Both moves first clear GrabbedBy and then place the thing. The two permission commands write the
 * flag and trigger an event on the event aggregator, but only when the value differs. Turning
 * raises a happening for scripts instead.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

// What scripts do to things that can be moved and turned. What they take somewhere else is in nobody's hands any longer.

public sealed record DraggableMoveInput(LocationId LocationDefinitionId, TileId TileDefinitionId, PathData Path)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

/// <param name="ActorDefinitionId">who pushes it</param>
public sealed record DraggableMoveByActorInput(
    LocationId LocationDefinitionId,
    ActorId ActorDefinitionId,
    TileId ActorTargetTileId,
    TileId DraggableDefinitionId,
    TileId DraggableTargetTileId
) : ILocationInput;

/// <summary>
/// Holds the state that is wanted and does not flip it, so the same input may be run twice with the
/// same result.
/// </summary>
public sealed record DraggableSetDraggabilityInput(LocationId LocationDefinitionId, TileId TileDefinitionId, bool EnableDraggability)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record DraggableSetRotatabilityInput(LocationId LocationDefinitionId, TileId TileDefinitionId, bool EnableRotatability)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

/// <param name="Rotation">the name of a side</param>
public sealed record SetRotationTileInput(LocationId LocationDefinitionId, TileId TileDefinitionId, string Rotation)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

[Command("Client:DraggableMove")]
internal sealed class DraggableMoveCommand : LocationTileBaseCommand<DraggableMoveInput>
{
    /// <summary>
    /// Has the base check the cells of the path. A single unknown cell refuses the whole move, even
    /// though the thing is only ever put on the last one.
    /// </summary>
    private protected override PathData[] Ways(DraggableMoveInput input) => [input.Path];

    protected override void Execute_Internal(LocationModel location, DraggableMoveInput input)
    {
        // The tile is there, since the base check has found it. The grip is let go even when the
        // path turns out to be empty.
        location.GetTileSessionData(input.TileDefinitionId)!.GrabbedBy = null;
        // Only the end of the path counts: over A, B and C the thing is put on C at once. An empty
        // path has no last cell, and the thing stays where it is.
        if (input.Path.Last is { } last)
            location.MoveTile(input.TileDefinitionId, last);
    }
}

[Command("Client:DraggableMoveByActor")]
internal sealed class DraggableMoveByActorCommand : LocationCommandBase<DraggableMoveByActorInput>
{
    /// <summary>
    /// Not a way that anybody walks: the two targets are put together so that the base checks both
    /// cells before either the thing or the actor moves.
    /// </summary>
    private protected override PathData[] Ways(DraggableMoveByActorInput input) =>
        [new([input.ActorTargetTileId, input.DraggableTargetTileId])];

    /// <summary>
    /// This input names a thing and an actor, so neither the tile base nor the actor base fits, and
    /// both are looked up here. Execute_Internal relies on the thing being found.
    /// </summary>
    protected override bool CanExecute(LocationModel location, DraggableMoveByActorInput input) =>
        location.GetTileSessionData(input.DraggableDefinitionId) != null && location.GetActorModel(input.ActorDefinitionId) != null;

    protected override void Execute_Internal(LocationModel location, DraggableMoveByActorInput input)
    {
        location.GetTileSessionData(input.DraggableDefinitionId)!.GrabbedBy = null;
        // The thing goes before the actor. Someone who pushes it and steps onto the cell it stood
        // on gets there after it has left.
        location.MoveTile(input.DraggableDefinitionId, input.DraggableTargetTileId);
        location.MoveActor(input.ActorDefinitionId, input.ActorTargetTileId);
    }
}

[Command("Client:DraggableSetDraggability")]
internal sealed class DraggableSetDraggabilityCommand : LocationTileBaseCommand<DraggableSetDraggabilityInput>
{
    protected override void Execute_Internal(LocationModel location, DraggableSetDraggabilityInput input)
    {
        var tile = location.GetTileSessionData(input.TileDefinitionId)!;
        // Nothing changes, so no event goes out. The command still counts as carried out, because
        // the base returns Ok after this method whatever it did.
        if (tile.IsDraggable == input.EnableDraggability)
            return;
        tile.IsDraggable = input.EnableDraggability;
        // Triggered after the flag is written, because the event carries the tile itself and
        // listeners read the new value from it.
        Context.EventAggregator.Trigger(new LocationModel.LocationModelTileDraggabilityChangedEvent(tile));
    }
}

[Command("Client:DraggableSetRotatability")]
internal sealed class DraggableSetRotatabilityCommand : LocationTileBaseCommand<DraggableSetRotatabilityInput>
{
    protected override void Execute_Internal(LocationModel location, DraggableSetRotatabilityInput input)
    {
        var tile = location.GetTileSessionData(input.TileDefinitionId)!;
        // As with dragging, a value that is already set keeps listeners from being woken for
        // nothing.
        if (tile.IsRotatable == input.EnableRotatability)
            return;
        tile.IsRotatable = input.EnableRotatability;
        Context.EventAggregator.Trigger(new LocationModel.LocationModelTileRotatabilityChangedEvent(tile));
    }
}

/// <summary>The side alone: whoever turned the thing on the screen tells the rest.</summary>
[Command("Client:SetRotateTile")]
internal sealed class SetRotationTileCommand : LocationTileBaseCommand<SetRotationTileInput>
{
    /// <summary>
    /// Replaces the side without comparing it with the old one, so the happening that follows is
    /// raised even when the thing already faced that way.
    /// </summary>
    protected override void Execute_Internal(LocationModel location, SetRotationTileInput input) =>
        location.GetTileSessionData(input.TileDefinitionId)!.Rotation = input.Rotation;

    protected override IEnumerable<Happening> MakesHappen(LocationModel location, SetRotationTileInput input) =>
        [new(TriggerEventTypeEnum.TileWasRotated, input.TileDefinitionId)];
}

public partial interface IReadOnlyLocationModel
{
    /// <summary>
    /// Takes positions on the grid, where the other methods here take tile ids.
    /// </summary>
    bool ProcessMoveDraggableCommand(GameModelContext.CommandProcessorType processor, TileId tileId, IReadOnlyList<GridPosition> tilePath);
    bool ProcessMoveDraggableByActorCommand(
        GameModelContext.CommandProcessorType processor,
        ActorId actorId,
        TileId actorTargetTileId,
        TileId tileId,
        TileId tileTargetTileId
    );
    bool ProcessSetDraggabilityCommand(GameModelContext.CommandProcessorType processor, TileId tileId, bool enableDraggability);
    bool ProcessSetRotatabilityCommand(GameModelContext.CommandProcessorType processor, TileId tileId, bool enableRotatability);
    bool ProcessSetRotationTileCommand(GameModelContext.CommandProcessorType processor, TileId tileId, RotationSideEnum rotation);
}

public sealed partial class LocationModel
{
    /// <summary>
    /// Carries the saved state of the tile, not a copy of the flag: it shows what the tile holds
    /// when the listener reads it.
    /// </summary>
    public readonly record struct LocationModelTileDraggabilityChangedEvent(TileSessionData Tile) : IEvent;

    public readonly record struct LocationModelTileRotatabilityChangedEvent(TileSessionData Tile) : IEvent;

    /// <summary>
    /// The positions are turned into tile ids before the input is made, so the command and its
    /// checks deal with ids alone.
    /// </summary>
    public bool ProcessMoveDraggableCommand(
        GameModelContext.CommandProcessorType processor,
        TileId tileId,
        IReadOnlyList<GridPosition> tilePath
    ) => Process(processor, new DraggableMoveInput(LocationDefinitionId, tileId, new(TransformPositionPathToDefinitionPath(tilePath))));

    /// <summary>
    /// Three of these arguments are tile ids, and the compiler does not notice when they are mixed
    /// up. The order is where the actor goes, which thing is moved, and where the thing goes.
    /// </summary>
    public bool ProcessMoveDraggableByActorCommand(
        GameModelContext.CommandProcessorType processor,
        ActorId actorId,
        TileId actorTargetTileId,
        TileId tileId,
        TileId tileTargetTileId
    ) => Process(processor, new DraggableMoveByActorInput(LocationDefinitionId, actorId, actorTargetTileId, tileId, tileTargetTileId));

    public bool ProcessSetDraggabilityCommand(GameModelContext.CommandProcessorType processor, TileId tileId, bool enableDraggability) =>
        Process(processor, new DraggableSetDraggabilityInput(LocationDefinitionId, tileId, enableDraggability));

    public bool ProcessSetRotatabilityCommand(GameModelContext.CommandProcessorType processor, TileId tileId, bool enableRotatability) =>
        Process(processor, new DraggableSetRotatabilityInput(LocationDefinitionId, tileId, enableRotatability));

    /// <summary>
    /// The side is kept as its name, so the enum value is turned into text here and the input
    /// carries a string.
    /// </summary>
    public bool ProcessSetRotationTileCommand(GameModelContext.CommandProcessorType processor, TileId tileId, RotationSideEnum rotation) =>
        Process(processor, new SetRotationTileInput(LocationDefinitionId, tileId, rotation.ToStringRotation()!));
}
