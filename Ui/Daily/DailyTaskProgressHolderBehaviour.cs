/*
 * Fills a daily task's slip according to its state. The base holder draws the bar, the count and
 * the reward; the one for a finished task adds a button that collects it. The third stands apart
 * and shows a stamp with the time left, which it keeps up to date itself. None of them changes its
 * state: collecting sends a command, and the slip then swaps the holder when the model's event
 * arrives.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model;
using Quarrymoor.Model.Daily;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Ui.Achievements;
using Quarrymoor.Ui.Markers;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Daily;

/// <summary>How far a task is, and what it pays.</summary>
public class DailyTaskProgressHolderBehaviour : ThornEngineBehavior<PresentationContext>
{
    internal virtual void Init(UiBuilder ui, DailyTaskSessionData task, DailyTaskDefinition definition, bool tall)
    {
        // Capped at the total, so progress beyond the goal still reads as full: 12 of 10 is shown
        // as "10/10".
        int total = definition.ProgressAmount,
            current = Math.Min(task.ProgressAmount, total);
        // The cast comes before the division, as whole numbers would give 0 until the task is
        // done; 3 of 4 fills .75. The total must be above zero.
        ui.Bar(Resource.Lunch.Bar, tall ? Place.At(146, 106, 310, 28) : Place.At(22, 222, 172, 28)).Value = (float)current / total;
        ui.Label(
            $"{current}/{total}",
            Styles.Strong with
            {
                Wraps = false,
            },
            tall ? Place.TopRight(24, 102, 100, 34) : Place.TopRight(22, 218, 66, 34),
            Align.Right
        );
        ui.Things(
            tall ? Place.At(146, 170, 240, 44) : Place.Top(268, 260, 44),
            definition.Reward!.Value.All,
            tall ? Align.Left : Align.Center
        );
    }
}

/// <summary>It is done, and pays when somebody takes it.</summary>
public sealed class DailyTaskCollectRewardHolderBehaviour : DailyTaskProgressHolderBehaviour
{
    private DailyTaskDefinition _definition = null!;
    private Button _collectButton = null!;

    internal override void Init(UiBuilder ui, DailyTaskSessionData task, DailyTaskDefinition definition, bool tall)
    {
        // The bar and the reward stay on the slip; the button goes below them, or to the lower
        // right in a tall window.
        base.Init(ui, task, definition, tall);
        _definition = definition;
        _collectButton = ui.Brass(
            "TAKE_IT",
            tall ? Place.BottomRight(24, 32, 200, 80) : Place.Top(328, 256, 80),
            OnCollectButtonClick,
            main: true
        );
    }

    private void OnCollectButtonClick()
    {
        // Turned off first, so a second press cannot give the reward twice.
        _collectButton.Interactable = false;
        // The gift starts from the middle of the button. The command that collects it is passed as
        // a callback, so Give decides when it is sent.
        Context.Give(_definition.Reward!.Value.All, ((RectTransform)_collectButton.Transform).Center, () =>
            Context.GameModelContext.Process(new DailyTaskCollectInputData(_definition.Id), GameModelContext.CommandProcessorType.Server)
        );
    }
}

/// <summary>It was paid. There will be others.</summary>
public sealed class DailyTaskCompletedHolderBehaviour : ThornEngineBehavior<PresentationContext>
{
    private Label _nextTasksCountdownText = null!;

    internal void Init(UiBuilder ui, bool tall)
    {
        ui.Icon("kit/stamp", tall ? Place.BottomRight(40, 40, 128, 128) : Place.Top(206, 112, 112));
        _nextTasksCountdownText = ui.Label(
            "",
            Styles.Small,
            tall ? Place.At(146, 170, 240, 32) : Place.Bottom(20, 256, 32),
            tall ? Align.Left : Align.Center
        );
        // Fills the label at once, as it would otherwise stay empty until the next low-priority
        // update.
        UpdateNextTasksTimer();
    }

    protected override void Update()
    {
        // The text is not needed in each frame, so it is only set again in the updates marked as
        // low priority.
        if (UpdateState.LowPriorityPrimeUpdate)
            UpdateNextTasksTimer();
    }

    private void UpdateNextTasksTimer() => _nextTasksCountdownText.Text = DailyTasksHolderBehaviour.TimeLeft();
}
