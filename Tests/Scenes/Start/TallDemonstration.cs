/*
 * Leads one running game through its screens at 720 by 1280 and yields a named shot at each stop.
 * The walk is one iterator over one Playing, so each stop builds on the state the last one left:
 * popups are closed before the next opens, and camp and map are loaded from the game already
 * entered. The last part cuts the connection, restarts, and lets the player in again, all in
 * German.
 */
using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.Ui.Bag;
using Quarrymoor.Ui.Popups;
using Quarrymoor.Ui.Settings;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Scenes.Start;

/// <summary>The screens in a window that is higher than wide.</summary>
public sealed class TallDemonstration : Demonstration
{
    public override Vector2 Size => new(720, 1280);

    protected internal override void Build(SceneObject root) { }

    protected internal override IEnumerable<Shot> Walk()
    {
        using var game = new Playing(Run);
        Run.RunUntil(game.Has<IntroPopupBehaviour>, 60);
        Run.Run(.5);
        yield return "terms";
        game.AgreeAndSkipTheStory();
        Run.Run(.8);
        yield return "loading";
        game.Enter();
        Run.Run(1);
        game.Presentation.PopupManager.CloseAll();
        Run.Run(.5);
        yield return "in the game";
        Run.Tap("icons/settings");
        Run.Run(.5);
        yield return "settings";
        game.Presentation.PopupManager.CloseAll();
        game.Presentation.PopupManager.Open<SettingsLanguagePopupBehaviour>();
        Run.Run(.5);
        yield return "languages";
        game.Presentation.PopupManager.CloseAll();
        game.Presentation.PopupManager.Open<BagPopupBehaviour>();
        Run.Run(.5);
        yield return "bag";
        game.Presentation.PopupManager.CloseAll();
        // The first .2 seconds let the loading popup open; without them the wait for its absence
        // could end before the journey has begun.
        foreach (var (screen, go) in new (string, Action)[] { ("camp", game.Presentation.LoadCamp), ("map", game.Presentation.LoadMap) })
        {
            go();
            Run.Run(.2);
            Run.RunUntil(() => !game.Has<LoadingPopupBehaviour>());
            Run.Run(3);
            yield return screen;
        }
        game.Presentation.SettingsManager.SetLanguage("DE", save: true);
        // The restart below has to come up in German, so the saved language must have reached the
        // backend before the connection is cut.
        game.Main.ThornBackend.SendNow();
        Run.RunUntil(() => game.Main.ThornBackend.IsEverythingSent);
        game.CutOff(true);
        game.Application.Restart();
        Run.RunUntil(game.Has<ServerErrorPopupBehaviour>, 60);
        Run.Run(.5);
        yield return "nobody answers, in German";
        game.CutOff(false);
        // Found by its translated text, so this tap also needs the language to have survived the
        // restart.
        Run.Tap(LocalizationProvider.Translate("GUI004"));
        Run.Run(.2);
        game.Enter();
        Run.Run(1);
        Run.Tap("icons/settings");
        Run.Run(.5);
        yield return "settings in German";
        Run.Errors.Clear(); // the game complained, and rightly
    }
}
