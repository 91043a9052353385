/*
 * Follows two lessons in the camp, one after the other, tapping only where the tutorial's mask has
 * its hole, and then checks that the kiln is in use. Each lesson has 20 seconds to begin and is
 * followed until it is no longer active.
 */
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Spirits;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Tutorial;
using Quarrymoor.World.Popups;
using Xunit;

namespace Quarrymoor.Scenes.Spirits;

public sealed class SpiritLessonTests
{
    /// <summary>Whoever only taps where the hand points opens a lantern and has somebody in the kiln.</summary>
    [Fact]
    public void TheHandLeadsFromTheFirstLanternToTheFirstPlace()
    {
        using var play = new Playing(content: Camp.RichYard.Build("60 energy, 60 coins"));
        play.Enter();
        play.Presentation.LoadCamp();
        play.Run.RunUntil(() => !play.Has<LoadingPopupBehaviour>());
        foreach (string lesson in new[] { "first_spirit", "first_place" })
        {
            play.Run.RunUntil(() => play.Presentation.TutorialManager.IsTutorialActive(lesson), 20);
            // A round without an active hole only waits, but counts as well; a lesson still active
            // after 41 rounds fails the test.
            for (int taps = 0; play.Presentation.TutorialManager.IsTutorialActive(lesson); taps++)
            {
                Assert.InRange(taps, 0, 40);
                play.Run.Run(1);
                if (play.Presentation.TutorialManager.GetTutorialMask().Object is { ActiveInTree: true } hole)
                    play.Run.Tap(((RectTransform)hole.Transform).Center);
            }
        }
        Assert.True(play.Presentation.GameModelContext.GetReadOnly<IReadOnlyEnergyTankModel>()!.HasAnyUsedSlot());
    }
}
