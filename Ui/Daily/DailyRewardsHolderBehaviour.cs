/*
 * Shows the reward calendar as pages of up to seven days that scroll sideways and snap into place.
 * Build makes the frame, and Init fills it with the weeks and turns to the one of today. When a
 * reward is collected, a new one is generated or the window changes shape, Refresh tears all pages
 * down and builds them anew, so slips never have to update themselves. _items holds the slips of
 * the current build, and Deinit empties it together with the scroll content.
 */
using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Daily;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Ui.Achievements;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Interface.Lists;

namespace Quarrymoor.Ui.Daily;

/// <summary>The calendar: a page for each week, opened at the one of today. A missed day waits.</summary>
public sealed class DailyRewardsHolderBehaviour : ThornEngineBehavior<PresentationContext>, IAchievementsHolder
{
    private const int DaysInAWeek = 7;
    private const float Gap = 8,
        TodayWidth = 264,
        DayWidth = 106;

    private ScrollView _scrollView = null!;
    private SnapPageToScroll _snapToScroll = null!;
    private Label _infoText = null!;
    private readonly List<DailyRewardItemBehaviour> _items = [];

    internal static DailyRewardsHolderBehaviour Build(UiBuilder ui)
    {
        // Declared outside the box because the WindowShape callback captures the variable; it is
        // set before that callback is handed over.
        DailyRewardsHolderBehaviour holder = null!;
        ui.Box("Calendar", Place.Fill(4), h =>
        {
            var view = h.Scroll(Place.Fill(), static _ => { }, horizontal: true);
            var snap = view.Object.Add<SnapPageToScroll>();
            var info = h.Footnote(Place.Bottom(14, 0, 54));
            holder = h.Object.Add<DailyRewardsHolderBehaviour>(b => (b._scrollView, b._snapToScroll, b._infoText) = (view, snap, info));
            h.Object.Add<WindowShape>(s => (s.Wide, s.Tall, s.Changed) = (Place.Fill(4), Place.Fill(4), _ => holder.Refresh()));
        });
        return holder;
    }

    protected override void OnCreate()
    {
        RegisterEvent<DailyRewardsModel.OnDailyRewardCollectedEvent>(OnDailyRewardCollected);
        RegisterEvent<DailyRewardsModel.OnDailyRewardGeneratedEvent>(OnDailyRewardGenerated);
    }

    protected override void OnDestroy()
    {
        UnregisterEvent<DailyRewardsModel.OnDailyRewardCollectedEvent>(OnDailyRewardCollected);
        UnregisterEvent<DailyRewardsModel.OnDailyRewardGeneratedEvent>(OnDailyRewardGenerated);
    }

    /// <summary>
    /// The order is needed: Refresh replaces the slips, and only the new slip of that day has the
    /// collected holder with a stamp to animate. If the calendar is hidden or the day is not among
    /// the slips, nothing may be found, and the animation is skipped.
    /// </summary>
    private void OnDailyRewardCollected(DailyRewardsModel.OnDailyRewardCollectedEvent e)
    {
        Refresh();
        var day = _items.Find(i => i.Definition.Id == e.DailyRewardDefinitionId)?.Holder as DailyRewardItemCollectedHolderBehaviour;
        day?.RunCollectAnimation();
    }

    private void OnDailyRewardGenerated(DailyRewardsModel.OnDailyRewardGeneratedEvent _) => Refresh();

    private void Refresh()
    {
        // Does nothing while the calendar is hidden or before Init has filled it, since window
        // changes can arrive earlier than that. What is missed while hidden has to be caught up by
        // a call of Init.
        if (Object.Active && _scrollView.Content.Object.Children.Count > 0)
            Init();
    }

    public void Init()
    {
        // Clears the last build first, so Init can be called any number of times without doubling
        // the pages.
        Deinit();
        var days = Context.GameModelContext.Definitions.Get<DailyRewardDefinition>().OrderBy(static d => d.Ordering).ToArray();
        var model = Context.GameModelContext.DailyRewardsModelReadOnly;
        // Without a current day the calendar stays empty, and Refresh then does nothing either, as
        // there are no pages.
        if (Array.Find(days, d => model.IsCurrent(d.Id)) is not { } today)
            return;
        var weeks = days.Chunk(DaysInAWeek).ToArray();
        bool tall = WindowShape.IsTall(Host);
        _scrollView.Content.Object.With(ui =>
        {
            for (int i = 0; i < weeks.Length; i++)
            {
                var week = weeks[i];
                // Each page takes an equal share of the content's width by its anchors: of four
                // weeks, the second runs from 0.25 to 0.5.
                ui.Box(
                    "Week",
                    new Place(new((float)i / weeks.Length, 0), new((i + 1f) / weeks.Length, 1), new(.5f), default, default),
                    page => BuildWeek(page, week, tall)
                );
            }
        });
        _snapToScroll.SetUnitCount(weeks.Length);
        // Segment counts weeks from 1 and the pages from 0. It has to agree with the groups of
        // seven made above, or the calendar opens on the wrong page.
        _snapToScroll.SetTargetIndex(today.Segment - 1);
        UpdateInfoTexts(today, days.Length);
    }

    private void UpdateInfoTexts(DailyRewardDefinition today, int days)
    {
        bool isCollected = Context.GameModelContext.DailyRewardsModelReadOnly.IsCurrentCollected();
        // Counts the days already taken: on day 5 that is 5 once it is collected, and 4 while it
        // still waits.
        _infoText.Text =
            LocalizationProvider.Translate("GUI160", today.Segment)
            + " · "
            + LocalizationProvider.Translate("GUI162", isCollected ? today.Ordering : today.Ordering - 1, days)
            + " · "
            + LocalizationProvider.Translate("CALENDAR_WAITS");
    }

    /// <summary>Side by side, the card of today larger; in a tall window that one stands above the others.</summary>
    private void BuildWeek(UiBuilder ui, DailyRewardDefinition[] week, bool tall)
    {
        // The large card exists only while today's reward waits; afterwards every slip in the week
        // has a small size.
        bool hasCard = week.Any(DailyRewardItemBehaviour.IsToCollect);
        // Width of the whole row, used to centre it. Seven days with the large card take 264 + 6 *
        // 106 + 6 * 8 = 948, so x starts at -474; without it they take 790 and start at -395. From
        // here on x is the left edge of the next slip.
        float width = (hasCard ? TodayWidth + (week.Length - 1) * DayWidth : week.Length * DayWidth) + (week.Length - 1) * Gap,
            x = -width / 2;
        // Counts the small slips alone, so that in a tall window the large card leaves no hole in
        // the grid.
        int small = 0;
        for (int i = 0; i < week.Length; i++)
        {
            // Last means the seventh place, so a shorter week at the end of the calendar has no
            // last slip.
            bool isToday = DailyRewardItemBehaviour.IsToCollect(week[i]),
                isLast = i == DaysInAWeek - 1;
            Place place;
            // Small slips stand in rows of three, 206 apart and 278 from row to row, starting
            // below the large card if there is one. The fifth small slip, with small at 4, then
            // lies at x 0 and y -654.
            if (tall)
                place = isToday
                    ? Place.Top(34, 598, 310)
                    : Place.Top(0, 186, 248) with
                    {
                        Position = new((small % 3 - 1) * 206, -(hasCard ? 376 : 40) - small / 3 * 278),
                    };
            else
            {
                // In a wide window the large card and the last slip are taller and hang higher,
                // while the others alternate between two heights.
                var size = isToday ? new Vector2(TodayWidth, 458) : new(DayWidth, isLast ? 306 : 258);
                place = Place.Top(0, size.X, size.Y) with
                {
                    Position = new(
                        x + size.X / 2,
                        isToday ? -26
                            : isLast ? -84
                            : i % 2 == 0 ? -108
                            : -126
                    ),
                };
                x += size.X + Gap;
            }
            if (!isToday)
                small++;
            _items.Add(DailyRewardItemBehaviour.Build(ui, place, week[i], isLast, tall));
        }
    }

    /// <summary>
    /// Both go together: _items would otherwise still hold slips whose objects are destroyed.
    /// </summary>
    public void Deinit()
    {
        _items.Clear();
        _scrollView.Content.Object.DestroyChildren();
    }

    /// <summary>
    /// Only switches visibility and rebuilds nothing, so Init has to follow if something changed in
    /// the meantime.
    /// </summary>
    public void Show(bool active) => Object.Active = active;
}
