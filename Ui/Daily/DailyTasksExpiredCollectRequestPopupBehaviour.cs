/*
 * Pays for finished daily tasks whose day has run out. Build lays out the paper with an empty
 * grid, OnOpenPopup fills that grid with a card for each reward still due, and OnClose hands the
 * rewards over. The button does no paying itself: it asks for the popup to close, and the work
 * happens in OnClose.
 */
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model;
using Quarrymoor.Model.Daily;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Markers;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Daily;

/// <summary>The day is over, and some of what was done has not been paid yet. However this closes, it pays.</summary>
public sealed class DailyTasksExpiredCollectRequestPopupBehaviour : PlainPopup
{
    private const int Columns = 3; // three tasks with two things each

    private Grid _rewardsHolder = null!;

    private static GameModelContext Model => Context.GameModelContext;

    protected override void Build(UiBuilder ui) => ui.Paper(640, 560, "POPUP_DAILY_TASKS_EXPIRED_COLLECT_REQUEST", p =>
        {
            p.Text("TASKS_EXPIRED", Styles.Story with { Size = 28 }, Place.Top(50, 540, 72), Align.Center);
            _rewardsHolder = p.Grid(
                Place.Top(134, 392, 284),
                new(120, 134),
                new(16, 12),
                static _ => { },
                static g => (g.Columns, g.FitsWidth) = (Columns, true)
            );
            p.Brass("TAKE_IT", Place.Bottom(34, 320, 84), OnClosePopup, main: true);
        });

    public override void OnOpenPopup()
    {
        base.OnOpenPopup();
        // Cards of an earlier opening go first, or they would stand beside the new ones.
        _rewardsHolder.Object.DestroyChildren();
        _rewardsHolder.Object.With(static grid =>
        {
            foreach (var item in Model.DailyTaskModelReadOnly.GetAllPossibleRewards(Model.Definitions))
                grid.RewardCard(Place.At(0, 0, 120, 134)).Explains().Init(item, showAmount: true);
        });
        _rewardsHolder.RebuildNow();
    }

    protected override void OnClose()
    {
        var from = ((RectTransform)_rewardsHolder.Transform).Center;
        // Each task needs a definition with a reward, since neither is checked for null. The
        // collect command sits in the callback passed to Give, one for each task with its own id.
        foreach (var task in Model.DailyTaskModelReadOnly.GetAllPossibleTasksToCollect(Model.Definitions))
            Context.Give(Model.Definitions.GetDailyTaskDefinition(task.DefinitionId)!.Reward!.Value.All, from, () =>
                Model.Process(new DailyTaskCollectInputData(task.DefinitionId), GameModelContext.CommandProcessorType.Server)
            );
    }
}
