/*
 * Changes the values that scripts keep on tiles and records the words found for a combination
 * lock. Counters and random draws share the field Value and go through ModifyVirtualTile,
 * yes-and-no counters change IsEnabled through TileChangeCommandBase, and the lock adds to
 * CombinationIndexes through ModifyTile. Requests enter by the Process methods of LocationModel,
 * which build the input record for the matching command; for the lock the path of the actor is
 * worked out there too. Each command also names a happening for its tile, so that scripts can
 * react.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Kinds;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

// What a location remembers for its scripts: numbers, yes and no, drawn values, and the words that opened a lock.

public sealed record CounterIncrementInput(LocationId LocationDefinitionId, TileId TileDefinitionId, int Value)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record CounterSetInput(LocationId LocationDefinitionId, TileId TileDefinitionId, int Value)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record BoolCounterEnableInput(LocationId LocationDefinitionId, TileId TileDefinitionId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record BoolCounterDisableInput(LocationId LocationDefinitionId, TileId TileDefinitionId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record BoolCounterSwitchInput(LocationId LocationDefinitionId, TileId TileDefinitionId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record GenerateRandomValueInput(LocationId LocationDefinitionId, TileId TileDefinitionId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record CombinationLockInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    PathData Path,
    ActorId LocationActorDefinitionId,
    string Combination
) : LocationMoveBaseInput(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId);

[Command("Client:CounterIncrement")]
internal sealed class CounterIncrementCommand : LocationTileBaseCommand<CounterIncrementInput>
{
    /// <summary>
    /// Adds with unchecked arithmetic, so an overflow wraps instead of throwing: 2147483647 plus 1
    /// becomes -2147483648. A negative input counts down.
    /// </summary>
    protected override void Execute_Internal(LocationModel location, CounterIncrementInput input) =>
        location.ModifyVirtualTile(input.TileDefinitionId, t => t.Value = unchecked(t.Value + input.Value));

    protected override IEnumerable<Happening> MakesHappen(LocationModel location, CounterIncrementInput input) =>
        [new(TriggerEventTypeEnum.CounterWasChanged, input.TileDefinitionId)];
}

[Command("Client:CounterSet")]
internal sealed class CounterSetCommand : LocationTileBaseCommand<CounterSetInput>
{
    protected override void Execute_Internal(LocationModel location, CounterSetInput input) =>
        location.ModifyVirtualTile(input.TileDefinitionId, t => t.Value = input.Value);

    /// <summary>
    /// Named without comparing the old and the new value: setting 5 on a counter that already holds
    /// 5 still yields CounterWasChanged.
    /// </summary>
    protected override IEnumerable<Happening> MakesHappen(LocationModel location, CounterSetInput input) =>
        [new(TriggerEventTypeEnum.CounterWasChanged, input.TileDefinitionId)];
}

/// <summary>
/// The first function makes the change, the second names the happening. The second ignores its
/// argument, so its answer is the same whether or not IsEnabled was true before.
/// </summary>
[Command("Client:BoolCounterEnable")]
internal sealed class BoolCounterEnableCommand()
    : TileChangeCommandBase<BoolCounterEnableInput>(static t => t.IsEnabled = true, static _ => TriggerEventTypeEnum.BoolCounterWasChanged);

[Command("Client:BoolCounterDisable")]
internal sealed class BoolCounterDisableCommand()
    : TileChangeCommandBase<BoolCounterDisableInput>(
        static t => t.IsEnabled = false,
        static _ => TriggerEventTypeEnum.BoolCounterWasChanged
    );

[Command("Client:BoolCounterSwitch")]
internal sealed class BoolCounterSwitchCommand()
    : TileChangeCommandBase<BoolCounterSwitchInput>(
        static t => t.IsEnabled = !t.IsEnabled,
        static _ => TriggerEventTypeEnum.BoolCounterWasChanged
    );

/// <summary>
/// Draws the next value. What is drawn follows from the player, the tile and how often it was drawn, so both sides draw the same; an
/// exhaustive counter repeats nothing before all were there.
/// </summary>
[Command("Client:GenerateRandomValue")]
internal sealed class GenerateRandomValueCommand : LocationTileBaseCommand<GenerateRandomValueInput>
{
    /// <summary>
    /// Bounds the search of one command for a value not drawn yet; without it the loop could run on
    /// when no new value turns up.
    /// </summary>
    private const int MostDraws = 100_000;

    protected override void Execute_Internal(LocationModel location, GenerateRandomValueInput input)
    {
        var (definition, record) = (
            location.LocationDefinitions!.GetLocationTileDefinition(input.TileDefinitionId)!,
            location.GetTileSessionData(input.TileDefinitionId)!
        );
        // A copy, so that the stored list stays as it is until ModifyVirtualTile below. A record
        // with null here starts with an empty list.
        var drawn = new List<int>(record.GeneratedValues ?? []);
        // Starts a new round once the values from MinValue up to but not including MaxValue are
        // all there. With 1 and 4 these are 1, 2 and 3, so [3, 1, 2] is cleared and [3, 1] is not.
        // Math.Max keeps a reversed range from making Enumerable.Range throw; an empty range
        // counts as complete and clears the list too.
        if (Enumerable.Range(definition.MinValue, Math.Max(0, definition.MaxValue - definition.MinValue)).All(drawn.Contains))
            drawn.Clear();
        int value = 0,
            count = record.Generated;
        for (int draw = 1; draw <= MostDraws; draw++)
        {
            // Uses the count as it was and then raises it, so rejected draws use up numbers too.
            // If Generated is 5 and the value for 5 was there already, the value for 6 is tried;
            // if that is new, 7 is stored.
            value = definition.PickRandomValueForRandomCounterTile(Context.PlayerModel.PlayerId, count++);
            // Without the exhaustive rule the first draw stands, repeated or not, and is not added
            // to the list.
            if (!definition.IsExhaustive)
                break;
            if (!drawn.Contains(value))
            {
                drawn.Add(value);
                break;
            }
            // True when the last try was a repeat as well. The loop then ends, and that repeated
            // value is what gets stored.
            if (draw == MostDraws)
                Log.Error($"Failed to generate random value after reaching max limit of iterations ! TileId {input.TileDefinitionId.Id}");
        }
        // Value, list and count are written in one modification, so they stay in step. The next
        // command goes on drawing from this count.
        location.ModifyVirtualTile(input.TileDefinitionId, t =>
        {
            t.Value = value;
            t.GeneratedValues = drawn;
            t.Generated = count;
        });
    }

    protected override IEnumerable<Happening> MakesHappen(LocationModel location, GenerateRandomValueInput input) =>
        [new(TriggerEventTypeEnum.CounterWasChanged, input.TileDefinitionId)];
}

/// <summary>Remembers which of its words the player has found. Each opens it once.</summary>
[Command("Location:UnlockCombinationLock")]
internal sealed class CombinationLockCommand : LocationMoveBaseCommand<CombinationLockInput, CombinationLock>
{
    /// <summary>
    /// Gives -1 both for a lock without a list and for a word not in it, so there is one failure to
    /// test.
    /// </summary>
    private static int IndexOf(LocationModel location, CombinationLockInput input) =>
        DefinitionOf(location, input).ValidCombinations?.IndexOf(input.Combination) ?? -1;

    /// <summary>
    /// The order matters: the base check, then the index, bound to at when it is 0 or more, then
    /// the record. With the words [A, B], entering B gives 1 and is refused if 1 is stored already.
    /// </summary>
    protected override bool CanExecute(LocationModel location, CombinationLockInput input) =>
        base.CanExecute(location, input)
        && IndexOf(location, input) is >= 0 and var at
        && !location.GetTileSessionData(input.TileDefinitionId)!.CombinationIndexes.Contains(at);

    /// <summary>
    /// Stores the position of the word, not the word, so reordering ValidCombinations changes the
    /// meaning of records already kept. CanExecute has ruled out -1 and an index that is there
    /// already.
    /// </summary>
    protected override void Execute_Internal(LocationModel location, CombinationLockInput input) =>
        location.ModifyTile(input.TileDefinitionId, t => t.CombinationIndexes.Add(IndexOf(location, input)));

    protected override IEnumerable<Happening> MakesHappen(LocationModel location, CombinationLockInput input) =>
        [new(TriggerEventTypeEnum.CombinationLockWasSuccessfullyUnlocked, input.TileDefinitionId)];
}

public partial interface IReadOnlyLocationModel
{
    bool ProcessCounterIncrementCommand(GameModelContext.CommandProcessorType processor, TileId tileId, int increment);
    bool ProcessCounterSetCommand(GameModelContext.CommandProcessorType processor, TileId tileId, int value);
    bool ProcessBoolCounterEnableCommand(GameModelContext.CommandProcessorType processor, TileId tileId);
    bool ProcessBoolCounterDisableCommand(GameModelContext.CommandProcessorType processor, TileId tileId);
    bool ProcessBoolCounterSwitchCommand(GameModelContext.CommandProcessorType processor, TileId tileId);
    bool ProcessGenerateRandomValueCommand(GameModelContext.CommandProcessorType processor, TileId tileId);
    bool ProcessCombinationLockCommand(
        GameModelContext.CommandProcessorType processor,
        GridPosition actorCell,
        TileId tileId,
        ActorId actorId,
        string combination
    );
}

public sealed partial class LocationModel
{
    public bool ProcessCounterIncrementCommand(GameModelContext.CommandProcessorType processor, TileId tileId, int increment) =>
        Process(processor, new CounterIncrementInput(LocationDefinitionId, tileId, increment));

    public bool ProcessCounterSetCommand(GameModelContext.CommandProcessorType processor, TileId tileId, int value) =>
        Process(processor, new CounterSetInput(LocationDefinitionId, tileId, value));

    public bool ProcessBoolCounterEnableCommand(GameModelContext.CommandProcessorType processor, TileId tileId) =>
        Process(processor, new BoolCounterEnableInput(LocationDefinitionId, tileId));

    public bool ProcessBoolCounterDisableCommand(GameModelContext.CommandProcessorType processor, TileId tileId) =>
        Process(processor, new BoolCounterDisableInput(LocationDefinitionId, tileId));

    public bool ProcessBoolCounterSwitchCommand(GameModelContext.CommandProcessorType processor, TileId tileId) =>
        Process(processor, new BoolCounterSwitchInput(LocationDefinitionId, tileId));

    public bool ProcessGenerateRandomValueCommand(GameModelContext.CommandProcessorType processor, TileId tileId) =>
        Process(processor, new GenerateRandomValueInput(LocationDefinitionId, tileId));

    /// <summary>
    /// The cell is not part of the input; Walk turns it and the actor into the Path that a move
    /// input needs. The combination goes in unchanged, and CanExecute decides whether it fits.
    /// </summary>
    public bool ProcessCombinationLockCommand(
        GameModelContext.CommandProcessorType processor,
        GridPosition actorCell,
        TileId tileId,
        ActorId actorId,
        string combination
    ) => Process(processor, new CombinationLockInput(LocationDefinitionId, tileId, Walk(actorId, actorCell), actorId, combination));
}
