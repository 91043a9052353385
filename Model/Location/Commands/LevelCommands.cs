/*
 * Sets, raises and lowers the height of a tile and moves water valves on by one position. The
 * lifter commands share one base that works out the new height from the tile and the number in the
 * input, and each supplies just the sum. The location's add method picks between adding and
 * subtracting by the sign of its argument. Lifters raise no happening for scripts, while the valve
 * command does.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

// What changes how high the ground and the water stand.

/// <param name="Height">hundredths of a cell</param>
public abstract record LifterInput(LocationId LocationDefinitionId, TileId TileDefinitionId, int Height)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record LifterSetHeightInput(LocationId LocationDefinitionId, TileId TileDefinitionId, int Height)
    : LifterInput(LocationDefinitionId, TileDefinitionId, Height);

public sealed record LifterAddHeightInput(LocationId LocationDefinitionId, TileId TileDefinitionId, int Height)
    : LifterInput(LocationDefinitionId, TileDefinitionId, Height);

public sealed record LifterSubtractHeightInput(LocationId LocationDefinitionId, TileId TileDefinitionId, int Height)
    : LifterInput(LocationDefinitionId, TileDefinitionId, Height);

public sealed record SwitchValveToNextPositionInput(LocationId LocationDefinitionId, TileId TileDefinitionId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

/// <summary>
/// The function gets the tile as it stands before the change and the height from the input, and
/// returns the whole new height, not a difference.
/// </summary>
internal abstract class LifterCommandBase<TInput>(Func<TileSessionData, int, int> change) : LocationTileBaseCommand<TInput>
    where TInput : LifterInput
{
    /// <summary>
    /// The old height is read inside the change itself, so adding and subtracting start from the
    /// value that is being replaced.
    /// </summary>
    protected override void Execute_Internal(LocationModel location, TInput input) =>
        location.ModifyTile(input.TileDefinitionId, t => t.Height = change(t, input.Height));
}

/// <summary>
/// The old height plays no part: 150 makes it 150, wherever the tile stood.
/// </summary>
[Command("Client:LifterSetHeight")]
internal sealed class LifterSetHeightCommand() : LifterCommandBase<LifterSetHeightInput>(static (_, height) => height);

[Command("Client:LifterAddHeight")]
internal sealed class LifterAddHeightCommand() : LifterCommandBase<LifterAddHeightInput>(static (t, height) => t.Height + height);

/// <summary>
/// Expects the amount to go down as a positive number: a tile at 150 with an input of 50 ends at
/// 100.
/// </summary>
[Command("Client:LifterSubtractHeight")]
internal sealed class LifterSubtractHeightCommand() : LifterCommandBase<LifterSubtractHeightInput>(static (t, height) => t.Height - height);

/// <summary>The water that hangs on the valve rises and falls with it.</summary>
[Command("Client:SwitchValveToNextPositionCommand")]
internal sealed class SwitchValveToNextPositionCommand : LocationTileBaseCommand<SwitchValveToNextPositionInput>
{
    /// <summary>
    /// The input holds no position, so a caller can only step onwards. Which position comes next is
    /// left to the location.
    /// </summary>
    protected override void Execute_Internal(LocationModel location, SwitchValveToNextPositionInput input) =>
        location.SetNextWaterValvePosition(input.TileDefinitionId);

    protected override IEnumerable<Happening> MakesHappen(LocationModel location, SwitchValveToNextPositionInput input) =>
        [new(TriggerEventTypeEnum.WaterValveWasSwitchedToNextPosition, input.TileDefinitionId)];
}

public partial interface IReadOnlyLocationModel
{
    /// <summary>
    /// The height is absolute and in hundredths of a cell: 150 puts the tile at one and a half
    /// cells.
    /// </summary>
    bool ProcessLifterSetHeightCommand(GameModelContext.CommandProcessorType processor, TileId tileId, int height);

    /// <param name="height">below 0 it sinks</param>
    bool ProcessLifterAddHeightCommand(GameModelContext.CommandProcessorType processor, TileId tileId, int height);
    bool ProcessSwitchValveToNextPositionCommand(GameModelContext.CommandProcessorType processor, TileId tileId);
}

public sealed partial class LocationModel
{
    public bool ProcessLifterSetHeightCommand(GameModelContext.CommandProcessorType processor, TileId tileId, int height) =>
        Process(processor, new LifterSetHeightInput(LocationDefinitionId, tileId, height));

    /// <summary>
    /// The sign chooses the command, and the subtracting one gets the amount without its minus. 30
    /// becomes add 30 and -30 becomes subtract 30. 0 goes to subtract as well and leaves the height
    /// as it was.
    /// </summary>
    public bool ProcessLifterAddHeightCommand(GameModelContext.CommandProcessorType processor, TileId tileId, int height) =>
        Process(
            processor,
            height >= 1
                ? new LifterAddHeightInput(LocationDefinitionId, tileId, height)
                : new LifterSubtractHeightInput(LocationDefinitionId, tileId, -height)
        );

    public bool ProcessSwitchValveToNextPositionCommand(GameModelContext.CommandProcessorType processor, TileId tileId) =>
        Process(processor, new SwitchValveToNextPositionInput(LocationDefinitionId, tileId));
}
