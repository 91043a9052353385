/*
 * Shows the achievements as a scrolling grid of cards, in two columns or, on an upright screen, in
 * one. Build creates the empty grid once; Init fills it anew each time the tab is turned to. The
 * cards keep themselves up to date afterwards, but their order changes only with the next Init.
 */
using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Achievements;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Markers;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Achievements;

/// <summary>All honours, first those whose reward waits, last those that are complete.</summary>
public sealed class AchievementsHolderBehaviour : ThornEngineBehavior<PresentationContext>, IAchievementsHolder
{
    private static readonly Vector2 Card = new(460, 210),
        TallCard = new(604, 210);

    private ScrollView _scrollView = null!;
    private Grid _list = null!;

    internal static AchievementsHolderBehaviour Build(UiBuilder ui)
    {
        AchievementsHolderBehaviour holder = null!;
        ui.Box("Honours", Place.Fill(4), h =>
        {
            Grid list = null!;
            var view = h.Scroll(Place.Fill(), content => list = content.Object.Add<Grid>(static g =>
                    {
                        g.Cell = Card;
                        g.Spacing = new(16, 18);
                        g.Columns = 2;
                        g.FitsWidth = true;
                        g.FitsHeight = true;
                        g.Padding = new(18, 28, 18, 20);
                    }))
                .Tall(Place.Fill(), tall =>
                {
                    // The layout may be asked for before the content exists, and then there is
                    // nothing to set.
                    if (list == null)
                        return;
                    (list.Cell, list.Columns) = tall ? (TallCard, 1) : (Card, 2);
                    list.Ask();
                });
            holder = h.Object.Add<AchievementsHolderBehaviour>(b =>
            {
                b._scrollView = view;
                b._list = list;
            });
        });
        return holder;
    }

    public void Init()
    {
        // Cards are not reused, so the old ones go first or each achievement would appear twice.
        _list.Object.DestroyChildren();
        var achievements = Context.GameModelContext.AchievementsModelReadOnly;
        _list.Object.With(list =>
        {
            // Sorted by -1, 0 and 1. OrderBy is stable, so within each group the order of the
            // model remains.
            foreach (
                var one in achievements
                    .GetSessionData()
                    .Achievements.OrderBy(a =>
                        achievements.CanCollectReward(a) ? -1
                        : achievements.IsCompleted(a) ? 1
                        : 0
                    )
            )
                AchievementItemBehaviour.Build(list, one);
        });
        // The grid must have its new height before the view is set to 1, the top.
        _list.RebuildNow();
        _scrollView.Position = new(0, 1);
    }

    /// <summary>
    /// Nothing to undo here, as each card drops its own events when destroyed.
    /// </summary>
    public void Deinit() { }

    public void Show(bool active) => Object.Active = active;
}
