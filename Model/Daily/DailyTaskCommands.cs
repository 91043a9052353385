/*
 * Pays out finished daily tasks and passes the task lists and progress of the backend on to
 * DailyTaskModel. Progress arrives through the backend commands alone; the player command just
 * checks it against the definition and collects.
 */
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Daily;

/// <summary>Takes the reward of a task that is done, once.</summary>
public sealed record DailyTaskCollectInputData(DailyTaskId DailyTaskDefinitionId) : ICommandInputData;

[Command("DailyTask:Collect")]
internal sealed class DailyTaskCollectCommand : CommandBase<GameModelContext, DailyTaskCollectInputData>
{
    protected override ICommandOutputData? Execute(DailyTaskCollectInputData data)
    {
        // Find covers an id without a definition, and CanCollect covers a task that is not in the
        // current list, not finished or already collected. Each of these answers null before
        // anything is paid.
        if (
            Context.Definitions.Find<DailyTaskDefinition>(data.DailyTaskDefinitionId.Id) is not { } task
            || !Context.DailyTaskModel.CanCollect(task)
        )
            return null;
        Context.MaterialsModel.AddMaterialsFromReward(task.Reward!.Value, MaterialsSourceTypeEnum.DAILY_TASK);
        // CollectTask does not check progress itself, so it depends on the test above. Its mark is
        // what makes CanCollect refuse the next attempt.
        Context.DailyTaskModel.CollectTask(task.Id);
        return CommandOutput.Ok;
    }
}

public sealed record DailyTasksGenerateData(DailyTaskModelSessionData ContainerData) : ICommandData;

[BackendCommand("DailyTasks:Generate")]
internal sealed class DailyTasksGenerateCommand : BackendCommandBase<GameModelContext, DailyTasksGenerateData>
{
    protected override void Execute(DailyTasksGenerateData data) => Context.DailyTaskModel.DailyTasksGenerate(data.ContainerData);
}

public sealed record DailyTaskIncreaseProgressAmountData(DailyTaskId DefinitionId, int IncreasedProgressAmount) : ICommandData;

[BackendCommand("DailyTask:IncreaseProgressAmount")]
internal sealed class DailyTaskIncreaseProgressAmountCommand : BackendCommandBase<GameModelContext, DailyTaskIncreaseProgressAmountData>
{
    /// <summary>
    /// The amount is added to the progress so far and does not replace it.
    /// </summary>
    protected override void Execute(DailyTaskIncreaseProgressAmountData data) =>
        Context.DailyTaskModel.DailyTaskIncreaseProgressAmount(data.DefinitionId, data.IncreasedProgressAmount);
}
