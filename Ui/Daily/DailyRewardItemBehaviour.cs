/*
 * Builds one slip of the reward calendar and picks the holder that draws it. Build asks the model
 * whether the day is collected, waiting to be collected or neither, and adds the matching holder
 * to the card. The state is read once, so a slip does not follow later changes; the calendar
 * builds new slips instead.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Ui.Achievements;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Daily;

/// <summary>One day of the calendar on its slip: taken, to be taken now, or still to come.</summary>
public sealed class DailyRewardItemBehaviour : ThornEngineBehavior<PresentationContext>
{
    public DailyRewardDefinition Definition { get; private set; } = null!;
    public DailyRewardHolderBaseBehaviour Holder { get; private set; } = null!;

    /// <param name="isLast">of its week</param>
    internal static DailyRewardItemBehaviour Build(UiBuilder ui, Place place, DailyRewardDefinition day, bool isLast, bool tall)
    {
        DailyRewardItemBehaviour item = null!;
        // The item is assigned inside the callback, while the slip is being filled, and returned
        // afterwards.
        var slip = ui.PinnedSlip(place, card => item = card.Object.Add<DailyRewardItemBehaviour>(i =>
            {
                i.Definition = day;
                // The order matters: a day that is neither collected nor waiting falls through to
                // the look of a day to come.
                i.Holder =
                    IsCollected(day) ? card.Object.Add<DailyRewardItemCollectedHolderBehaviour>()
                    : IsToCollect(day) ? card.Object.Add<DailyRewardItemToCollectHolderBehaviour>()
                    : card.Object.Add<DailyRewardItemNextDayHolderBehaviour>();
                i.Holder.Init(card, day, tall);
            }));
        // Waiting comes first, so the seventh day of a week loses its special colour while it can
        // be collected.
        slip.Color =
            IsToCollect(day) ? Inks.Leads
            : isLast ? BoardPieces.LastOfWeek
            : Inks.White;
        return item;
    }

    /// <summary>It is today's, and waits.</summary>
    internal static bool IsToCollect(DailyRewardDefinition day) =>
        Context.GameModelContext.DailyRewardsModelReadOnly is var model && model.IsCurrent(day.Id) && model.HasWaitingReward();

    /// <summary>
    /// Days are compared by Ordering, and only for the current one is the model asked. If today is
    /// 5, days 1 to 4 count as collected and 6 does not. A current day must exist.
    /// </summary>
    private static bool IsCollected(DailyRewardDefinition day)
    {
        var model = Context.GameModelContext;
        var today = model.Definitions.Find<DailyRewardDefinition>(model.DailyRewardsModelReadOnly.GetCurrentDefinitionId()!.Id)!;
        return day.Id == today.Id ? model.DailyRewardsModelReadOnly.IsCurrentCollected() : day.Ordering < today.Ordering;
    }
}
