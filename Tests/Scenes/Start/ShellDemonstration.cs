/*
 * Prepares the game over a folder of its own and the built content, then plays it by taps and keys
 * from the start picture through terms, settings, map and camp. After that it stops the backend,
 * restarts the game without usable content until the error shows, and gives the content back. The
 * helpers look everything up in the Host anew, because a restart replaces the application and its
 * contexts.
 */
using Quarrymoor.Client;
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Content.Builder;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Game;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.World;
using Quarrymoor.World.Popups;
using Quarrymoor.World.Screens;

namespace Quarrymoor.Scenes.Start;

/// <summary>The whole game from its start picture through all its screens, in two languages, with and without a backend.</summary>
public sealed class ShellDemonstration : Demonstration
{
    private readonly string _folder = Directory.CreateTempSubdirectory("quarrymoor-shell-").FullName;

    private PresentationContext Presentation => Host.Get<ApplicationHolder>().Application!.GetContext<PresentationContext>();
    /// <summary>
    /// Asked in frames where no application or presentation exists yet, so a missing one counts as
    /// "not visible" instead of throwing.
    /// </summary>
    private bool Has<T>() where T : PopupBehaviour => Host.Get<ApplicationHolder>().Application?.FindContext<PresentationContext>()?.PopupManager.IsVisible<T>() == true;
    /// <summary>
    /// A scene can be loaded while the loading popup still covers it; a shot taken then would show
    /// the popup.
    /// </summary>
    private bool IsIn(string scene) => Host.Get<SceneList>().IsLoaded(scene) && !Has<LoadingPopupBehaviour>();

    protected internal override void Build(SceneObject root) => GameRun.Prepare(Host, new DataFolder(_folder), ContentSources.Built);

    protected internal override IEnumerable<Shot> Walk()
    {
        try
        {
            Run.RunUntil(() => Host.Get<SceneList>().IsLoaded(GameScenes.Start), 30);
            Run.Step();
            yield return "the start";
            Run.RunUntil(Has<IntroPopupBehaviour>, 60);
            Run.Run(.5);
            yield return "the terms";
            Say("GUI303");
            Run.Run(.9);
            yield return "loading";
            Run.RunUntil(() => IsIn(SceneLoader.SceneName.LocationScene), 60);
            Run.Run(.5);
            yield return "in the game";
            Run.Tap("icons/settings");
            Run.Run(.5);
            yield return "settings";
            Say("POPUP_LANGUAGE");
            Run.Run(.5);
            Say("LANGUAGE_DE");
            Run.Run(.5);
            yield return "in German";
            Run.Press(Key.Escape);
            Run.Run(.5);
            Say("GUI308");
            Run.Run(.5);
            yield return "not open yet";
            Say("GUI305");
            Run.Run(.5);
            Say("GUI306");
            Run.Run(.9);
            yield return "on the way";
            Run.RunUntil(() => IsIn(SceneLoader.SceneName.MapScene), 20);
            Run.Run(.5);
            yield return "the map";
            Say("GUI307");
            Run.Run(.9);
            Run.RunUntil(() => IsIn(SceneLoader.SceneName.CampScene), 20);
            Run.Run(.5);
            yield return "the camp";
            var backend = Host.Get<EmbeddedBackend>();
            Wait(backend.Stop());
            // Set between the stop and the restart, so that the backend finds no content when the
            // new run calls on it, and the error popup comes.
            backend.ContentFolder = "nowhere";
            Presentation.Application.Restart();
            Run.RunUntil(() => Host.Get<SceneList>().IsLoaded(GameScenes.Start) && Has<ServerErrorPopupBehaviour>(), 60);
            Run.Run(.5);
            yield return "nobody answers";
            Run.Errors.Clear();                                               // what was wanted
            // The folder must be back before the button is tapped, since that tap starts the next
            // attempt.
            backend.ContentFolder = ContentSources.Built;
            Say("GUI004");
            // The location may be loaded while the start picture still stands over it, so both are
            // asked for.
            Run.RunUntil(() => IsIn(SceneLoader.SceneName.LocationScene) && !Host.Get<SceneList>().IsLoaded(GameScenes.Start), 60);
            Run.Run(.5);
            yield return "back again";
        }
        finally
        {
            // Runs also when the walk is abandoned between two shots. The backend keeps its files
            // in this folder, so it is stopped before the folder is deleted.
            Wait(Host.Get<EmbeddedBackend>().Stop());
            Directory.Delete(_folder, recursive: true);
        }
    }

    private void Say(string key) => Run.Tap(LocalizationProvider.Translate(key));
    /// <summary>
    /// Steps the game while the task is under way instead of blocking on it, for 20 seconds at
    /// most.
    /// </summary>
    private void Wait(Task task) => Run.RunUntil(task, 20);
}
