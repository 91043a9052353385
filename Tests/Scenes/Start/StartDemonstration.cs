/*
 * Leads a new player through start, terms and story into the yard, then to camp and map, and
 * lastly cuts the backend off and brings it back. Playing does the preparing and shares this
 * demonstration's Run.
 */
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Game;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Scenes.Start;

/// <summary>The way into the game as a new player sees it; then the backend is gone, in two languages, and comes back.</summary>
public sealed class StartDemonstration : Demonstration
{
    protected internal override void Build(SceneObject root) { }

    protected internal override IEnumerable<Shot> Walk()
    {
        using var game = new Playing(Run);
        Run.RunUntil(() => Host.Get<SceneList>().IsLoaded(GameScenes.Start));
        yield return "start";
        Run.RunUntil(game.Has<IntroPopupBehaviour>, 60);
        Run.Run(.5);
        yield return "terms";
        game.AgreeAndSkipTheStory();
        Run.Run(.5);
        yield return "loading";
        // The terms are accepted by now, so Enter just waits for the location and completes the
        // first lesson. It does not close a greeting on this path; CloseAll below does.
        game.Enter();
        Run.Run(1);
        yield return "in the game";
        game.Presentation.PopupManager.CloseAll();
        Run.Run(.5);
        foreach (var (screen, go) in new (string, Action)[] { ("camp", game.Presentation.LoadCamp), ("map", game.Presentation.LoadMap) })
        {
            go();
            Run.Run(.8);
            yield return $"on the way to the {screen}";
            Run.RunUntil(() => !game.Has<LoadingPopupBehaviour>());
            Run.Run(.5);
            yield return new Shot(screen).Differs();
        }
        game.CutOff(true);
        foreach (string language in new[] { "EN", "DE" })
        {
            game.Presentation.SettingsManager.SetLanguage(language, save: false);
            var before = game.Main;
            game.Application.Restart();
            // In the second round the error popup of the first is still open. Without waiting for
            // the old run to end, the next wait would be met by that one at once.
            Run.RunUntil(() => before.Life.IsCancellationRequested);
            Run.RunUntil(game.Has<ServerErrorPopupBehaviour>, 60);
            Run.Run(.5);
            yield return $"nobody answers {language}";
        }
        // The configuration is restored before the tap, because the run which that tap begins has
        // to find the backend again.
        game.CutOff(false);
        Run.Tap(LocalizationProvider.Translate("GUI004"));
        Run.Run(.2);
        game.Enter();
        Run.Run(1);
        yield return "once more";
        Run.Errors.Clear(); // the game complained, and rightly
    }
}
