using Quarrymoor.Client;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Model;
using Quarrymoor.Model.Framework;
using Quarrymoor.World;

namespace Quarrymoor.Game;

/// <summary>The game: its state, its connection to the outside, its screens, and the start that brings them together.</summary>
public sealed class QuarrymoorApplication : CommonApplication
{
    private bool _restarts;

    public override void AddContexts()
    {
        AddContext<GameModelContext>();
        AddContext<MainContext>();
        AddContext<PresentationContext>();
        new AppStateManager(this).Begin();
    }

    /// <summary>Ends everything that belongs to this run and begins anew, in the same window. Asked twice, it happens once.</summary>
    public override void Restart()
    {
        if (_restarts) return;
        _restarts = true;
        Host.Current.Get<SceneList>().Load(GameScenes.GameRestarter, alone: true);
    }
}

public sealed class ApplicationContextComponent : ApplicationComponent<QuarrymoorApplication>;

/// <summary>Stands in the scene between two runs: ends the old one, then opens the door to the next.</summary>
public sealed class RestartGameBehaviour : ThornEngineBehavior<MainContext>
{
    protected override void OnCreate() => ((Component?)Host.Get<ApplicationHolder>().Application?.Root)?.Object.Destroy();
    protected override void OnStart() => Host.Get<SceneList>().Load(GameScenes.AppScene, alone: true);
}
