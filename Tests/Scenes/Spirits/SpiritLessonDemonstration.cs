/*
 * Plays the spirit lesson in the camp by tapping nothing but the hole in the tutorial's mask, with
 * a picture before each tap. The content gives just energy and coins to begin with, and the walk
 * ends once the kiln has a used slot and no lesson is active any more.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Spirits;
using Quarrymoor.Scenes.Camp;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Tutorial;
using Quarrymoor.World.Popups;
using Xunit;

namespace Quarrymoor.Scenes.Spirits;

/// <summary>Whoever only taps where the hand points opens a lantern and has somebody in the kiln.</summary>
public class SpiritLessonDemonstration : Demonstration
{
    protected internal override void Build(SceneObject root) { }

    protected internal override IEnumerable<Shot> Walk()
    {
        using var game = new Playing(Run, content: RichYard.Build("60 energy, 60 coins"));
        game.Enter();
        game.Presentation.LoadCamp();
        Run.RunUntil(() => !game.Has<LoadingPopupBehaviour>());
        var lessons = game.Presentation.TutorialManager;
        var kiln = game.Presentation.GameModelContext.GetReadOnly<IReadOnlyEnergyTankModel>()!;
        Run.RunUntil(() => lessons.IsTutorialActive("first_spirit"), 20);
        // Counts rounds and not taps: a round without an active hole is used up too, so a lesson
        // that gets stuck fails after 24 rounds, or 36 seconds.
        for (int i = 1; !kiln.HasAnyUsedSlot(); i++)
        {
            Assert.InRange(i, 1, 24);
            Run.Run(1.5);
            if (lessons.GetTutorialMask().Object is not { ActiveInTree: true } hole)
                continue;
            yield return $"{lessons.ActiveSequence?.SequenceId} {i}";
            Run.Tap(((RectTransform)hole.Transform).Center);
        }
        Run.Run(2);
        yield return "learnt";
        Assert.Null(lessons.ActiveSequence);
    }
}

public sealed class TallSpiritLessonDemonstration : SpiritLessonDemonstration
{
    public override Vector2 Size => new(720, 1280);
}
