/*
 * Keeps the current daily tasks, their progress and their collected marks, and works out which can
 * be collected. The backend replaces the whole list or raises the progress of one task. How much a
 * task needs is not stored with it but comes from its DailyTaskDefinition, so callers pass in the
 * definition or the GameDefinitions. The extension methods build on the read-only interface and
 * gather what is ready across all tasks.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Daily;

public interface IReadOnlyDailyTaskModel : IReadOnlyModel
{
    IReadOnlyList<DailyTaskSessionData> GetCurrentTasks();
    DateTime GetCurrentExpireAt();
    bool CanCollect(DailyTaskDefinition definition);
    bool IsCollected(DailyTaskId id);
}

public sealed class DailyTaskModelSessionData
{
    public DateTime ExpireAt { get; internal set; }
    public List<DailyTaskSessionData> DailyTasks { get; internal set; } = [];
}

public sealed class DailyTaskSessionData
{
    public DailyTaskId DefinitionId { get; internal set; } = null!;
    public int ProgressAmount { get; internal set; }
    public bool IsCollected { get; internal set; }
    public bool IsCompleted { get; internal set; }
}

/// <summary>The tasks of the day. The backend hands them out and counts.</summary>
[Model("daily_task")]
public sealed class DailyTaskModel : ModelBase<DailyTaskModelSessionData>, IReadOnlyDailyTaskModel
{
    public readonly record struct OnDailyTasksGeneratedEvent : IEvent;

    public readonly record struct OnDailyTaskIncreaseProgressAmountEvent(DailyTaskId DefinitionId) : IEvent;

    public readonly record struct OnDailyTaskCollectedEvent(DailyTaskId DefinitionId) : IEvent;

    public IReadOnlyList<DailyTaskSessionData> GetCurrentTasks() => Data.DailyTasks;

    public DateTime GetCurrentExpireAt() => Data.ExpireAt;

    /// <summary>
    /// More progress than needed is fine: with a goal of 5, both 5 and 7 can be collected and 4
    /// cannot. A task that is not in the current list gives false.
    /// </summary>
    public bool CanCollect(DailyTaskDefinition definition) =>
        Find(definition.Id) is { IsCollected: false } task && task.ProgressAmount >= definition.ProgressAmount;

    /// <summary>
    /// An unknown id counts as not collected.
    /// </summary>
    public bool IsCollected(DailyTaskId id) => Find(id)?.IsCollected ?? false;

    /// <summary>
    /// Sets the mark without looking at progress or an earlier mark, so the caller has to ask
    /// CanCollect first.
    /// </summary>
    internal void CollectTask(DailyTaskId id)
    {
        if (Known(id) is not { } task)
            return;
        task.IsCollected = true;
        Events.TriggerAsync(new OnDailyTaskCollectedEvent(id));
    }

    internal void DailyTasksGenerate(DailyTaskModelSessionData tasks)
    {
        // Progress and collected marks live in the replaced object, so those of the old tasks go
        // with it.
        Data = tasks;
        Events.TriggerAsync(new OnDailyTasksGeneratedEvent());
    }

    internal void DailyTaskIncreaseProgressAmount(DailyTaskId id, int increasedProgressAmount)
    {
        if (Known(id) is not { } task)
            return;
        // Adds the step to the sum: 3 and a step of 2 make 5. Nothing caps it at the goal.
        task.ProgressAmount += increasedProgressAmount;
        Events.TriggerAsync(new OnDailyTaskIncreaseProgressAmountEvent(id));
    }

    private DailyTaskSessionData? Find(DailyTaskId id) => Data.DailyTasks.Find(t => t.DefinitionId == id);

    /// <summary>
    /// Same lookup as Find, but a miss is logged. The changing methods use it and then leave
    /// without an event, while the queries use Find, where a miss is an ordinary answer.
    /// </summary>
    private DailyTaskSessionData? Known(DailyTaskId id)
    {
        var task = Find(id);
        if (task == null)
            Log.Warning($"Daily task {id.Id} is none of today's.");
        return task;
    }
}

/// <summary>What the panels ask about all tasks together.</summary>
public static class DailyTasksModelExtension
{
    public static bool HasRewardsToCollect(this IReadOnlyDailyTaskModel model, GameDefinitions definitions) =>
        model.GetAllPossibleTasksToCollect(definitions).Count > 0;

    /// <summary>
    /// Get can follow here because the tasks were already filtered to those with a definition.
    /// Rewards are parsed from RewardsJson, so tasks without it are dropped before Reward is read.
    /// The items of the tasks are strung together and not added up, so the same item can appear
    /// twice.
    /// </summary>
    public static List<ItemVO> GetAllPossibleRewards(this IReadOnlyDailyTaskModel model, GameDefinitions definitions) =>
        [
            .. model
                .GetAllPossibleTasksToCollect(definitions)
                .Select(t => definitions.Get<DailyTaskDefinition>(t.DefinitionId.Id))
                .Where(d => d.RewardsJson != null)
                .SelectMany(d => d.Reward!.Value.All),
        ];

    /// <summary>
    /// A task whose definition is missing is skipped and not treated as an error. The result keeps
    /// the order of the current tasks and holds the stored objects themselves.
    /// </summary>
    public static List<DailyTaskSessionData> GetAllPossibleTasksToCollect(
        this IReadOnlyDailyTaskModel model,
        GameDefinitions definitions
    ) =>
        [
            .. model
                .GetCurrentTasks()
                .Where(t => definitions.Find<DailyTaskDefinition>(t.DefinitionId.Id) is { } definition && model.CanCollect(definition)),
        ];
}
