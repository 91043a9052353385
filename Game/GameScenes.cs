using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Model.Framework;

namespace Quarrymoor.Game;

/// <summary>The scenes around the game itself: the door, and the room between two runs.</summary>
public static class GameScenes
{
    public const string AppScene = "AppScene", GameRestarter = "GameRestarter", StartScene = "StartScene";
    public static readonly IReadOnlyList<string> OfInterface = ["GameScene", "UIScene", "TutorialScene"];

    public static void Register(SceneList scenes)
    {
        scenes.Register(AppScene, root => root.Add<Entry>());
        scenes.Register(GameRestarter, root => root.Add<RestartGameBehaviour>());
    }

    /// <summary>Lets the game begin as soon as its backend has an address.</summary>
    private sealed class Entry : Component
    {
        private static readonly Template<ApplicationContextComponent> _application = new("app/Application", o => o.Add<ApplicationContextComponent>());

        protected override void OnCreate() => Start(Begin());

        private IEnumerator<Wait> Begin()
        {
            var backend = Host.Get<EmbeddedBackend>().Start();
            yield return Wait.Until(() => backend.IsCompleted);
            if (backend.Exception is { } failure) Host.Log.Exception(failure.GetBaseException(), "The backend did not start");
            Object.Add<AppInitializer>(a => a.ApplicationContextTemplate = _application);
        }
    }
}
