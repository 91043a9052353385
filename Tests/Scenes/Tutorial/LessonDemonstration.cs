/*
 * Drives the real game through two tutorial lessons and hands out captioned shots on the way. Each
 * Walk is an iterator: it starts a Playing on the shared Run, advances time with Run, and yields
 * whenever the picture is worth keeping, so the game lives until the enumeration ends. The first
 * walk follows the opening lesson and then shows the dialog by itself; the second plays the lesson
 * of the well to its end. The tall classes repeat these walks at 720 by 1280.
 */
using System.Numerics;
using Quarrymoor.Content.Builder;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Tutorial;
using Xunit;
using static Quarrymoor.Ui.Tutorial.TutorialDialogBehaviour;

namespace Quarrymoor.Scenes.Tutorial;

/// <summary>The first minute: Maud has spoken, and a hand shows a new player the first stone.</summary>
public class LessonDemonstration : Demonstration
{
    protected internal override void Build(SceneObject root) { }

    protected internal override IEnumerable<Shot> Walk()
    {
        using var game = new Playing(Run, content: ContentSources.Built);
        game.Enter(isTaught: true);
        Run.RunUntil(() => game.Presentation.TutorialManager.IsTutorialActive());
        Run.Run(1);
        yield return "the first stone";
        game.Presentation.SettingsManager.SetLanguage("DE", save: false);
        Run.Run(.3);
        yield return "in German";
        var lessons = game.Presentation.TutorialManager;
        // The running lesson has to end first, because the loop below fills the same dialog
        // directly through Init.
        lessons.ActiveSequence!.BreakOff();
        foreach (var picture in new[] { GraphicsAdditionalEnum.CAMERA_DRAG, GraphicsAdditionalEnum.CAMERA_ZOOM })
        {
            lessons.GetTutorialDialog().Init(ShowTypeEnum.DIALOG, ["GUI106"], picture, BubblePositionEnum.MIDDLE_CENTER, default, 0);
            Run.Run(.6);
            yield return $"{picture}";
        }
    }
}

public sealed class TallLessonDemonstration : LessonDemonstration
{
    public override Vector2 Size => new(720, 1280);
}

/// <summary>The lesson of the well, by the hand alone. While the wagon delivers, a clock runs down.</summary>
public class WellLessonDemonstration : Demonstration
{
    protected internal override void Build(SceneObject root) { }

    protected internal override IEnumerable<Shot> Walk()
    {
        using var game = new Playing(Run, content: FirstLessonTests.WellToBe.Value).Pretend();
        FirstLessonTests.GoToTheWell(game);
        var lessons = game.Presentation.TutorialManager;
        for (int i = 1; lessons.IsTutorialActive("first_well"); i++)
        {
            // Passes that find neither timer nor hole count too. A lesson that never ends
            // therefore fails on pass 17 instead of looping forever.
            Assert.InRange(i, 1, 16);
            if (lessons.GetTutorialTimer().Object.Active)
            {
                yield return "the wagon delivers";
                Run.RunUntil(() => !lessons.GetTutorialTimer().Object.Active);
            }
            else if (lessons.GetTutorialMask().Object is { ActiveInTree: true } hole)
            {
                yield return $"step {i}";
                // The tap goes to the centre of the mask's hole, so the walk needs no knowledge of
                // which object a step points at.
                Run.Tap(((RectTransform)hole.Transform).Center);
            }
            Run.Run(1.2);
        }
    }
}

public sealed class TallWellLessonDemonstration : WellLessonDemonstration
{
    public override Vector2 Size => new(720, 1280);
}
