/*
 * Ties scene names to the code that fills each scene's root. GameRun.Prepare registers them all
 * and then loads AppScene, whose Entry waits for the embedded backend and hands over to
 * AppInitializer. A restart goes through GameRestarter, which loads AppScene again, so Entry is
 * the way into the first run and into later ones.
 */
using Quarrymoor.Art.Models.Places;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Character;
using Quarrymoor.Ui.Map;
using Quarrymoor.Ui.Screens;
using Quarrymoor.Ui.Tutorial;
using Quarrymoor.Ui.Workshop;
using Quarrymoor.World;
using Quarrymoor.World.Location;
using Quarrymoor.World.Pet;
using Quarrymoor.World.Popups;
using Quarrymoor.World.Screens;

namespace Quarrymoor.Game;

/// <summary>The scenes by their names: the door to the game, the room between two runs, and what the game itself loads.</summary>
public static class GameScenes
{
    public const string AppScene = "AppScene",
        GameRestarter = "GameRestarter",
        Start = "StartScene";
    public static readonly IReadOnlyList<string> OfInterface = [Constants.GAME_SCENE, Constants.UI_SCENE, Constants.TUTORIAL_SCENE];

    /// <summary>
    /// Has to run before the first load by name; GameRun.Prepare keeps that order.
    /// </summary>
    public static void Register(SceneList scenes)
    {
        scenes.Register(AppScene, root => root.Add<Entry>());
        scenes.Register(GameRestarter, root => root.Add<RestartGameBehaviour>());
        scenes.Register(Start, root => root.Add<StartScene>());
        scenes.Register(Constants.GAME_SCENE, GameScene.Build);
        scenes.Register(Constants.UI_SCENE, UIScene.Build);
        scenes.Register(Constants.TUTORIAL_SCENE, TutorialScene.Build);
        scenes.Register(SceneLoader.SceneName.LocationScene, root =>
        {
            root.Add<PetManagerBehaviour>();
            root.Add<LocationInitializerManagerBehaviour>();
        });
        scenes.Register(SceneLoader.SceneName.CampScene, root =>
        {
            root.Add<CampPlace>();
            root.Add<CampCameraManagerBehaviour>();
        });
        scenes.Register(SceneLoader.SceneName.MapScene, root =>
        {
            root.Add<MapPlace>();
            root.Add<MapManagerBehaviour>();
        });
        scenes.Register(SceneLoader.SceneName.GameOrEditorSelectorScene, root =>
            root.AddCanvas("Selector", UIScene.Hud, ui => ui.Box("Screen", Place.Fill()).Object.Add<GameOrEditorSelectorScreenBehaviour>())
        );
        scenes.Register(SceneLoader.SceneName.CharacterCreationScene, root =>
        {
            root.Add<DressingPlace>();
            root.Add<CharacterCreationManagerBehaviour>();
        });
    }

    /// <summary>Lets the game begin as soon as its backend has an address.</summary>
    private sealed class Entry : Component
    {
        private static readonly Template<ApplicationContextComponent> _application = new("app/Application", o =>
            o.Add<ApplicationContextComponent>()
        );

        /// <summary>
        /// Start is the inherited method that runs a routine; inside this class it hides the
        /// constant of the same name in GameScenes.
        /// </summary>
        protected override void OnCreate() => Start(Begin());

        private IEnumerator<Wait> Begin()
        {
            // GameRun.Prepare has already called Start on the same backend. The task is polled
            // once per check instead of being awaited, because this routine advances with the
            // frames.
            var backend = Host.Get<EmbeddedBackend>().Start();
            // IsCompleted is also true for a task that failed, so a failure ends the wait too.
            yield return Wait.Until(() => backend.IsCompleted);
            if (backend.Exception is { } failure)
                Host.Log.Exception(failure.GetBaseException(), "The backend did not start");
            // Reached after a failure as well: the error is logged and the game begins all the
            // same.
            Object.Add<AppInitializer>(a => a.ApplicationContextTemplate = _application);
        }
    }
}
