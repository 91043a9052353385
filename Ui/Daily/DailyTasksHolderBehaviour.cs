/*
 * Builds a slip for each daily task and keeps the countdown below them up to date. Init clears the
 * slips, builds them anew and refreshes the clock; it also runs when new tasks are generated while
 * the holder is active. Once the time is up and rewards are still due, ShowTimeLeft opens the
 * popup that collects them. As long as they are due, NewDayBehaviour does not call the backend on
 * the tasks' account.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Daily;
using Quarrymoor.Ui.Achievements;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Daily;

/// <summary>
/// The tasks of the day on their slips, and the time until the next ones. When that is over, what was done and not taken yet is handed
/// over first; then the backend sends the new ones.
/// </summary>
public sealed class DailyTasksHolderBehaviour : ThornEngineBehavior<PresentationContext>, IAchievementsHolder
{
    private SceneObject _items = null!;
    private Label _timeLeftText = null!;
    /// <summary>
    /// Keeps ShowTimeLeft from opening the popup again on each tick after the end; Init clears it
    /// for the next set of tasks.
    /// </summary>
    private bool _hasAsked;

    internal static DailyTasksHolderBehaviour Build(UiBuilder ui)
    {
        DailyTasksHolderBehaviour holder = null!;
        ui.Box("Tasks", Place.Fill(), h =>
        {
            var items = h.Box("Slips", Place.Fill()).Object;
            var left = h.Footnote(Place.Bottom(20, 0, 54), "icons/clock");
            holder = h.Object.Add<DailyTasksHolderBehaviour>(b => (b._items, b._timeLeftText) = (items, left));
        });
        return holder;
    }

    protected override void OnCreate() => RegisterEvent<DailyTaskModel.OnDailyTasksGeneratedEvent>(OnDailyTasksGenerated);

    protected override void OnDestroy() => UnregisterEvent<DailyTaskModel.OnDailyTasksGeneratedEvent>(OnDailyTasksGenerated);

    private void OnDailyTasksGenerated(DailyTaskModel.OnDailyTasksGeneratedEvent _)
    {
        // An inactive holder skips the rebuild, so whoever shows it again has to call Init to get
        // the new tasks.
        if (Object.Active)
            Init();
    }

    public void Init()
    {
        Deinit();
        _hasAsked = false;
        var model = Context.GameModelContext;
        // Tasks whose definition is unknown are dropped before the slips get their index, so the
        // row of indexes has no holes.
        var tasks = model
            .DailyTaskModelReadOnly.GetCurrentTasks()
            .Where(t => model.Definitions.GetDailyTaskDefinition(t.DefinitionId) != null)
            .ToArray();
        _items.With(ui =>
        {
            for (int i = 0; i < tasks.Length; i++)
                DailyTaskItemBehaviour.Build(ui, tasks[i], i);
        });
        ShowTimeLeft();
    }

    public void Deinit() => _items.DestroyChildren();

    public void Show(bool active) => Object.Active = active;

    protected override void Update()
    {
        if (UpdateState.LowPriorityPrimeUpdate)
            ShowTimeLeft();
    }

    /// <summary>
    /// Below zero once the end has passed: an end at 12:00:00 seen at 12:00:05 gives minus five
    /// seconds.
    /// </summary>
    private static TimeSpan Left => Context.GameModelContext.DailyTaskModelReadOnly.GetCurrentExpireAt() - Context.ServerTime;

    /// <summary>Until the next tasks, never below nothing.</summary>
    internal static string TimeLeft() => $"{LocalizationProvider.Translate("GUI188")} {Left.FormatTime()}";

    private void ShowTimeLeft()
    {
        var model = Context.GameModelContext;
        _timeLeftText.Text = TimeLeft();
        if (Left > TimeSpan.Zero || _hasAsked || !model.DailyTaskModelReadOnly.HasRewardsToCollect(model.Definitions))
            return;
        _hasAsked = true;
        Context.PopupManager.Open<DailyTasksExpiredCollectRequestPopupBehaviour>();
    }
}
