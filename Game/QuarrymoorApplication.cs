using Quarrymoor.Client;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Model;
using Quarrymoor.Model.Framework;
using Quarrymoor.Ui.Comic;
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
        var presentation = GetContext<PresentationContext>();
        presentation.Opening = finished => presentation.PopupManager.Open(new OpeningStory(finished));
        new AppStateManager(this).Begin();
    }

    /// <summary>Ends everything that belongs to this run and begins anew, in the same window. Asked twice, it happens once.</summary>
    public override void Restart()
    {
        if (_restarts)
            return;
        _restarts = true;
        FindContext<MainContext>()?.InAppPurchasesService.Dispose(); // soon no screen is left on which the store could ask
        Host.Current.Get<SceneList>().Load(GameScenes.GameRestarter, alone: true);
    }
}

public sealed class ApplicationContextComponent : ApplicationComponent<QuarrymoorApplication>;

/// <summary>
/// Stands in the scene between two runs: lets the old one send what it did last and ends it, then opens the door to the next.
/// </summary>
public sealed class RestartGameBehaviour : ThornEngineBehavior<MainContext>
{
    protected override void OnStart() => Start(BeginAnew());

    private IEnumerator<Wait> BeginAnew()
    {
        if (Context is { } main)
        {
            main.ThornBackend.SendNow();
            double end = Host.Clock.RealTime + GameRun.LongestFarewell.TotalSeconds;
            yield return Wait.Until(() => main.ThornBackend.IsEverythingSent || Host.Clock.RealTime > end);
        }
        ((Component?)Host.Get<ApplicationHolder>().Application?.Root)?.Object.Destroy();
        Host.Get<SceneList>().ForgetRequests(); // the place that the old game was on its way to
        Host.Get<SceneList>().Load(GameScenes.AppScene, alone: true);
    }
}
