/*
 * Puts three views on one board, each behind a tab: daily tasks, daily rewards and achievements.
 * Build creates all three in the same place, and ShowHolder makes one visible, fills it and marks
 * its tab. Opening the popup registers for the events that bring new daily content, lays out the
 * tabs and picks the first view in which a reward waits. Those events only lay out the tabs again
 * and leave the open view alone. Closing unregisters them and ends all three views.
 */
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model;
using Quarrymoor.Model.Daily;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Daily;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Marks;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Achievements;

/// <summary>What one side of the board shows.</summary>
public interface IAchievementsHolder
{
    /// <summary>Each time when it is turned to.</summary>
    void Init();
    void Deinit();
    void Show(bool active);
}

/// <summary>The notice board of the camp: tasks of the day, the calendar, and honours. It opens where something waits.</summary>
public sealed class AchievementsPopupBehavior : HousePopup
{
    /// <summary>
    /// DEFAULT is no tab of its own: Init replaces it with the one where something waits.
    /// </summary>
    public enum AchievementsPopupTabEnum
    {
        DEFAULT,
        ACHIEVEMENT,
        DAILY_REWARDS,
        DAILY_TASKS,
    }

    /// <summary>Below what lunch and tallies fly to.</summary>
    private const float TabsBegin = 224;
    /// <summary>
    /// The steps include the gaps: 92 for a height of 80 leaves 12 between tabs in the column, and
    /// 216 for a width of 200 leaves 16 between them in the upright row.
    /// </summary>
    private const float TabHeight = 80,
        TabEvery = 92,
        TallTabWidth = 200,
        TallTabEvery = 216;

    private AchievementsHolderBehaviour _achievementsHolder = null!;
    private DailyRewardsHolderBehaviour _dailyRewardsHolder = null!;
    private DailyTasksHolderBehaviour _dailyTasksHolder = null!;
    private TabCategoryButton _achievementsButton = null!,
        _dailyRewardsButton = null!,
        _dailyTasksButton = null!;
    private IAchievementsHolder[] _holders = [];
    private TabCategoryButton[] _buttons = [];

    private static GameModelContext Model => Context.GameModelContext;
    /// <summary>
    /// Without a current card the calendar has no tab and can't be opened through Init.
    /// </summary>
    private static bool HasDailyReward => Model.DailyRewardsModelReadOnly.GetCurrentDefinitionId() != null;
    private static bool HasDailyTasks => Model.DailyTaskModelReadOnly.GetCurrentTasks().Count > 0;

    protected override void Build(UiBuilder ui)
    {
        ui.Part<Group>("Board", Place.Center(1280, 720), null, board =>
            {
                _dailyTasksButton = board.Tab("BOARD_TASKS", "icons/tasks");
                _dailyRewardsButton = board.Tab("BOARD_CALENDAR", "icons/calendar");
                _achievementsButton = board.Tab("BOARD_HONOURS", "icons/honour");
                _dailyTasksButton.Button.Marks(GameNotificationTypeEnum.DAILY_TASKS);
                _dailyRewardsButton.Button.Marks(GameNotificationTypeEnum.DAILY_REWARD);
                _achievementsButton.Button.Marks(GameNotificationTypeEnum.ACHIEVEMENT_REWARD);
                board
                    .Piece("panel-plain", Place.At(236, 96, 1016, 606), panel =>
                    {
                        panel.Wall("felt", Place.Fill(16), felt =>
                        {
                            // All three fill the same felt, so only one may be active at a time;
                            // ShowHolder sees to that.
                            _achievementsHolder = AchievementsHolderBehaviour.Build(felt);
                            _dailyRewardsHolder = DailyRewardsHolderBehaviour.Build(felt);
                            _dailyTasksHolder = DailyTasksHolderBehaviour.Build(felt);
                        });
                    })
                    .Tall(Place.At(16, 236, 688, 1028));
                board
                    .Part<Group>("Name", Place.At(744, 75, 0, 0), null, static name => name.Sign("POPUP_ACHIEVEMENTS", default, 600))
                    .Tall(Place.At(456, 44, 0, 0));
            })
            .Tall(Place.Center(720, 1280));
        Counters = ui.HouseCounters((MaterialIdEnum.GEM, Resource.Lampstones), (MaterialIdEnum.FAME, Resource.Word));
        ui.Close(Place.TopRight(16, 12, 64, 64), OnClosePopup);
        _holders = [_achievementsHolder, _dailyTasksHolder, _dailyRewardsHolder];
        // This order is the order of the tabs on the board, from the top down or from left to
        // right. The order of the holders has no effect.
        _buttons = [_dailyTasksButton, _dailyRewardsButton, _achievementsButton];
    }

    /// <summary>
    /// Registered before the first layout, and taken back in OnClose with the same handlers.
    /// </summary>
    public override void OnOpenPopup()
    {
        base.OnOpenPopup();
        var events = Context.EventAggregator;
        events.Register<DailyTaskModel.OnDailyTasksGeneratedEvent>(OnDailyTasksGenerated);
        events.Register<DailyRewardsModel.OnDailyRewardGeneratedEvent>(OnDailyRewardGenerated);
        Init(AchievementsPopupTabEnum.DEFAULT);
    }

    private void OnDailyTasksGenerated(DailyTaskModel.OnDailyTasksGeneratedEvent _) => ShowTabs();

    private void OnDailyRewardGenerated(DailyRewardsModel.OnDailyRewardGeneratedEvent _) => ShowTabs();

    /// <summary>The first card and the first tasks may come while somebody looks at the board.</summary>
    private void ShowTabs()
    {
        // Achievements are there at all times, so at least one tab is left and Init has something
        // to fall back on.
        _achievementsButton.Init(OnAchievementsButton, active: true);
        _dailyRewardsButton.Init(OnDailyRewardsButton, HasDailyReward);
        _dailyTasksButton.Init(OnDailyTasksButton, HasDailyTasks);
        // Counts only the active tabs, so that a missing one leaves no gap. Without tasks the
        // calendar stands at 224 and the honours at 224 + 92 = 316; upright they stand at 42 and
        // 258.
        int at = 0;
        foreach (var button in _buttons)
            if (button.Object.Active)
            {
                button.Put(
                    Place.At(26, TabsBegin + at * TabEvery, 214, TabHeight),
                    Place.At(42 + at * TallTabEvery, 160, TallTabWidth, TabHeight)
                );
                at++;
            }
    }

    /// <summary>
    /// Opens the given tab, or the honours if that tab has nothing to show. The tabs are laid out
    /// first, so that the one selected is already in its place.
    /// </summary>
    public void Init(AchievementsPopupTabEnum openOnTab)
    {
        ShowTabs();
        switch (openOnTab == AchievementsPopupTabEnum.DEFAULT ? WhereSomethingWaits() : openOnTab)
        {
            // The condition belongs to the case: a calendar without a card falls through to the
            // default below.
            case AchievementsPopupTabEnum.DAILY_REWARDS when HasDailyReward:
                OnDailyRewardsButton(_dailyRewardsButton);
                break;
            case AchievementsPopupTabEnum.DAILY_TASKS when HasDailyTasks:
                OnDailyTasksButton(_dailyTasksButton);
                break;
            default:
                OnAchievementsButton(_achievementsButton);
                break;
        }
    }

    /// <summary>
    /// Tasks come before the calendar, and the calendar before honours. If nothing waits, the
    /// answer is the tasks, which Init turns into honours when there are none today.
    /// </summary>
    private static AchievementsPopupTabEnum WhereSomethingWaits() =>
        Model.DailyTaskModelReadOnly.HasRewardsToCollect(Model.Definitions) ? AchievementsPopupTabEnum.DAILY_TASKS
        : Model.DailyRewardsModelReadOnly.HasWaitingReward() ? AchievementsPopupTabEnum.DAILY_REWARDS
        : Model.AchievementsModelReadOnly.HasAchievementReward() ? AchievementsPopupTabEnum.ACHIEVEMENT
        : AchievementsPopupTabEnum.DAILY_TASKS;

    /// <summary>
    /// Serves both as the tap handler given to the tab and as the way Init opens this view.
    /// </summary>
    public void OnAchievementsButton(TabCategoryButton button) => ShowHolder(_achievementsHolder, button);

    public void OnDailyRewardsButton(TabCategoryButton button) => ShowHolder(_dailyRewardsHolder, button);

    public void OnDailyTasksButton(TabCategoryButton button) => ShowHolder(_dailyTasksHolder, button);

    /// <summary>
    /// Filled at every visit and not only at the first, so a tab that is turned to again shows the
    /// present state.
    /// </summary>
    private void ShowHolder(IAchievementsHolder holder, TabCategoryButton button)
    {
        foreach (var other in _holders)
            other.Show(other == holder);
        holder.Init();
        // All are deselected, whichever was marked before, so nobody has to remember the last one.
        foreach (var other in _buttons)
            other.Deselect();
        button.Select();
    }

    protected override void OnClose()
    {
        var events = Context.EventAggregator;
        events.Unregister<DailyTaskModel.OnDailyTasksGeneratedEvent>(OnDailyTasksGenerated);
        events.Unregister<DailyRewardsModel.OnDailyRewardGeneratedEvent>(OnDailyRewardGenerated);
        // Reaches the views that were never turned to as well, so Deinit must work without an Init
        // before it.
        foreach (var holder in _holders)
            holder.Deinit();
    }
}
