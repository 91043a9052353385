using System.Numerics;
using Quarrymoor.Content.Builder;
using Quarrymoor.Engine;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Tutorial;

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
    }
}

public sealed class TallLessonDemonstration : LessonDemonstration
{
    public override Vector2 Size => new(720, 1280);
}
