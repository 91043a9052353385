using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Comic;

namespace Quarrymoor.Scenes.Comic;

/// <summary>The opening story from its first picture to its last, in the middle of each movement and at its end.</summary>
public class ComicDemonstration : Demonstration
{
    protected virtual string Language => "EN";

    protected internal override void Build(SceneObject root) { }

    protected internal override IEnumerable<Shot> Walk()
    {
        using var game = new Playing(Run);
        game.Enter();
        game.Presentation.SettingsManager.SetLanguage(Language, save: false);
        bool isOver = false;
        game.Presentation.PopupManager.Open(new OpeningStory(() => isOver = true));
        Run.Run(1.5);
        yield return "the moor";
        Run.Run(2.9);
        yield return "one lamp stays";
        foreach (string part in new[] { "workshop", "discovery", "parcel", "journey", "departure", "arrival" })
        {
            Run.Run(.9);
            yield return $"on the way to {part}";
            Run.Run(1.2);
            yield return $"{part} moves";
            Run.Run(6);
            yield return part;
            Run.Tap(LocalizationProvider.Translate("SPEECH_NEXT"));
        }
        Run.Run(.8);
        yield return "through the gate";
        Run.RunUntil(() => isOver);
    }
}

/// <summary>The same in a window that is higher than wide, in German.</summary>
public sealed class ComicTallDemonstration : ComicDemonstration
{
    public override Vector2 Size => new(720, 1280);
    protected override string Language => "DE";
}
