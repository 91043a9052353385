/*
 * Walks from the settings to the list of languages and picks German, with a shot after each step.
 * Playing prepares the game over the given Run, so Build has nothing to add.
 */
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Scenes.Demonstrations;

namespace Quarrymoor.Scenes.Start;

/// <summary>Another language is chosen while things are open; what is there follows at once.</summary>
public sealed class SettingsDemonstration : Demonstration
{
    protected internal override void Build(SceneObject root) { }

    protected internal override IEnumerable<Shot> Walk()
    {
        using var game = new Playing(Run);
        game.Enter();
        Run.Run(1);
        Run.Tap("icons/settings");
        Run.Run(.5);
        yield return "settings";
        Say("LANGUAGE_EN");
        yield return "languages";
        Say("LANGUAGE_DE");
        yield return "in German";
    }

    /// <summary>
    /// The key is translated at the moment of the tap, so the label is sought in the language shown
    /// just then.
    /// </summary>
    private void Say(string key)
    {
        Run.Tap(LocalizationProvider.Translate(key));
        Run.Run(.5);
    }
}
