using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

// What the player does with what they hold, and reads.

public sealed record ReleaseDraggableInput(LocationId LocationDefinitionId, TileId TileDefinitionId, ActorId LocationActorDefinitionId) : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);
public sealed record SignReadInput(LocationId LocationDefinitionId, TileId TileDefinitionId, PathData Path, ActorId LocationActorDefinitionId) : LocationMoveBaseInput(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId);

/// <param name="RotationDirection">"right"; anything else is left</param>
public abstract record RotateInputBase(LocationId LocationDefinitionId, TileId TileDefinitionId, PathData Path, ActorId LocationActorDefinitionId, string RotationDirection) : LocationMoveBaseInput(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId);
public sealed record RotateDraggableInput(LocationId LocationDefinitionId, TileId TileDefinitionId, PathData Path, ActorId LocationActorDefinitionId, string RotationDirection) : RotateInputBase(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId, RotationDirection);
public sealed record RotateLaserSourceInput(LocationId LocationDefinitionId, TileId TileDefinitionId, PathData Path, ActorId LocationActorDefinitionId, string RotationDirection) : RotateInputBase(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId, RotationDirection);
public sealed record RotateLaserTargetInput(LocationId LocationDefinitionId, TileId TileDefinitionId, PathData Path, ActorId LocationActorDefinitionId, string RotationDirection) : RotateInputBase(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId, RotationDirection);
public sealed record RotateLaserMirrorInput(LocationId LocationDefinitionId, TileId TileDefinitionId, PathData Path, ActorId LocationActorDefinitionId, string RotationDirection) : RotateInputBase(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId, RotationDirection);

/// <summary>Whoever held it does so no longer.</summary>
[Command("Location:ReleaseDraggable")]
internal sealed class ReleaseDraggableCommand : LocationTileBaseCommand<ReleaseDraggableInput>
{
    protected override void Execute_Internal(LocationModel location, ReleaseDraggableInput input) => location.ModifyTile(input.TileDefinitionId, static t => t.GrabbedBy = null);
}

/// <summary>Only the way to the sign counts.</summary>
[Command("Location:ReadSign")]
internal sealed class SignReadCommand : LocationMoveBaseCommand<SignReadInput>
{
    protected override void Execute_Internal(LocationModel location, SignReadInput input) { }
}

/// <summary>Turns a thing by a quarter, for its interaction price.</summary>
internal abstract class RotateCommandBase<TInput>(MaterialsSourceTypeEnum reason) : LocationMoveBaseCommand<TInput> where TInput : RotateInputBase
{
    protected override void Execute_Internal(LocationModel location, TInput input)
    {
        location.RotateTile(input.TileDefinitionId, rotateToRight: input.RotationDirection == "right");
        Context.MaterialsModel.RemoveAllInteractPricesForTile(Context, DefinitionOf(location, input), reason);
    }
}

[Command("Location:RotateDraggable")] internal sealed class RotateDraggableCommand() : RotateCommandBase<RotateDraggableInput>(MaterialsSourceTypeEnum.INTERACTION_PRICE_DRAG_ROTATE);
[Command("Location:RotateLaserSource")] internal sealed class RotateLaserSourceCommand() : RotateCommandBase<RotateLaserSourceInput>(MaterialsSourceTypeEnum.INTERACTION_PRICE_ROTATE_LASER_SOURCE);
[Command("Location:RotateLaserTarget")] internal sealed class RotateLaserTargetCommand() : RotateCommandBase<RotateLaserTargetInput>(MaterialsSourceTypeEnum.INTERACTION_PRICE_ROTATE_LASER_TARGET);
[Command("Location:RotateLaserMirror")] internal sealed class RotateLaserMirrorCommand() : RotateCommandBase<RotateLaserMirrorInput>(MaterialsSourceTypeEnum.INTERACTION_PRICE_ROTATE_LASER_MIRROR);

public sealed partial class LocationModel
{
    public bool ProcessRotateTileCommand(GameModelContext.CommandProcessorType processor, GridPosition actorCell, TileId tileId, ActorId actorId, bool rotateToRight)
    {
        var (id, path, direction) = (LocationDefinitionId, Walk(actorId, actorCell), rotateToRight ? "right" : "left");
        var kind = Definitions.GetLocationTileDefinition(tileId)?.TileType;
        ILocationInput? input = kind switch
        {
            TileTypeEnum.Draggable => new RotateDraggableInput(id, tileId, path, actorId, direction),
            TileTypeEnum.LaserSource => new RotateLaserSourceInput(id, tileId, path, actorId, direction),
            TileTypeEnum.LaserTarget => new RotateLaserTargetInput(id, tileId, path, actorId, direction),
            TileTypeEnum.LaserMirror => new RotateLaserMirrorInput(id, tileId, path, actorId, direction),
            _ => null,
        };
        if (input != null) return Process(processor, input);
        Log.Error($"Trying to rotate {kind}! There is no rotate command for it!");
        return false;
    }
}
