/*
 * Checks the pet's actions and their queue without a running game, by handing in time and distance
 * as plain numbers.
 */
using Quarrymoor.World.Pet;
using Xunit;

namespace Quarrymoor.Scenes.Pet;

public sealed class PetActionTests
{
    /// <summary>When each action ends: by time, by distance, or at the next look. All begin at 0, when a game has just begun.</summary>
    [Fact]
    public void EachActionHasItsEnd()
    {
        // The pairs lie close to the limits: a delay of 2 is open at 1.9 and over at 2, and
        // following the player is open at 5.1 and over at 5.
        foreach (
            var (action, time, distance, isOver) in new[]
            {
                (PetActionFactory.CreateDelayAction(2), 1.9f, 0f, false),
                (PetActionFactory.CreateDelayAction(2), 2f, 99f, true),
                (PetActionFactory.CreateFollowPlayerAction(), 60f, 5.1f, false),
                (PetActionFactory.CreateFollowPlayerAction(), .1f, 5f, true),
                (PetActionFactory.CreateFollowPositionAction(default), .1f, 3f, false),
                (PetActionFactory.CreateLookAtPlayerAction(), 0f, 99f, true),
                (PetActionFactory.CreateSearchAction(), 600f, 0f, false),
            }
        )
        {
            Assert.False(action.IsFinished(time, distance));
            // Only the first Start counts. If the second moved the beginning to 1, a delay of 2
            // would still be open at time 2.
            Assert.Equal((true, false), (action.Start(0), action.Start(1)));
            Assert.Equal((action.PetActionType, time, isOver), (action.PetActionType, time, action.IsFinished(time, distance)));
        }
    }

    [Fact]
    public void ANewWishWaitsOnlyForWhatCannotBeCancelled()
    {
        var queue = new PetActionScheduler();
        PetAction grow = PetActionFactory.CreateActivateAction(),
            old = PetActionFactory.CreateFollowPlayerAction(),
            wish = PetActionFactory.CreateDigAction();
        queue.ScheduleAction(grow);
        queue.ScheduleAction(old);
        grow.Start(0);
        // The started grow stays and old is dropped, so wish is next: at 1.9 grow still runs, at 2
        // it is over.
        queue.CancelAll();
        queue.ScheduleAction(wish);
        Assert.Equal([grow, wish], [queue.GetCurrentAction(1.9f, 99), queue.GetCurrentAction(2, 99)]);
        queue.Clear();
        Assert.Null(queue.GetCurrentAction(2, 99));
    }
}
