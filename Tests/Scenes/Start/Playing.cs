using Quarrymoor.Client;
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Content.Builder;
using Quarrymoor.Engine;
using Quarrymoor.Game;
using Quarrymoor.World;
using Quarrymoor.World.Popups;
using Quarrymoor.World.Screens;

namespace Quarrymoor.Scenes.Start;

/// <summary>The whole game without a window: the real client and its own backend, over a folder of this run.</summary>
internal sealed class Playing : IDisposable
{
    public Playing(Action<string>? prepareFolder = null, bool expectsErrors = false)
    {
        Run = new HeadlessHost { ExpectsErrors = expectsErrors };
        var folder = new DataFolder(Directory.CreateTempSubdirectory("quarrymoor-play-").FullName);
        prepareFolder?.Invoke(folder.Path);
        GameRun.Prepare(Run.Host, folder, ContentSources.Built);
    }

    public HeadlessHost Run { get; }
    public Host Host => Run.Host;
    public QuarrymoorApplication Application => (QuarrymoorApplication)Host.Get<ApplicationHolder>().Application!;
    public MainContext Main => Application.GetContext<MainContext>();
    public PresentationContext Presentation => Application.GetContext<PresentationContext>();
    public EmbeddedBackend Backend => Host.Get<EmbeddedBackend>();

    /// <summary>Plays on until a location stands; a new player accepts the terms on the way.</summary>
    public void Enter()
    {
        Run.RunUntil(() => Host.Get<SceneList>().IsLoaded(SceneLoader.SceneName.LocationScene) && !Host.Get<SceneList>().IsLoaded(GameScenes.Start) || Has<IntroPopupBehaviour>(), 60);
        if (!Has<IntroPopupBehaviour>()) return;
        Run.Run(.5);
        Run.Tap(LocalizationProvider.Translate("GUI303"));
        Enter();
    }

    public bool Has<T>() where T : PopupBehaviour => Host.Get<ApplicationHolder>().Application?.FindContext<PresentationContext>() != null && Presentation.PopupManager.GetVisibleInstances().Exists(p => p is T { IsClosing: false });

    public void Dispose()
    {
        string folder = Host.Get<Application>().DataFolder.Path;
        var backend = Backend;
        Run.Dispose();
        backend.Stop().GetAwaiter().GetResult();
        Directory.Delete(folder, recursive: true);
    }
}
