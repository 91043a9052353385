using Quarrymoor.Client;
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Tracking;
using Quarrymoor.Engine;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Framework;
using Quarrymoor.World;
using Quarrymoor.World.Screens;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Game;

/// <summary>
/// The way from nothing to a place that can be played. The log-in runs while the start picture loads; then come the game database,
/// the player's records, the scenes of the interface, and the location where the player was last. The picture stays until that
/// location stands. A state that fails shows its message and stays: from there only a new run leads on.
/// </summary>
public sealed class AppStateManager
{
    private readonly MainContext _mainContext;
    private readonly PresentationContext _presentationContext;
    private readonly SceneList _scenes = Host.Current.Get<SceneList>();
    private readonly StateMachineSimple _appState = new();
    private Task<ResponseData> _initSequenceTask = null!;

    public AppStateManager(IApplication application)
    {
        (_mainContext, _presentationContext) = (application.GetContext<MainContext>(), application.GetContext<PresentationContext>());
        foreach (
            var state in new StateMachineSimple.StateEnter[]
            {
                StateWaitingForInit,
                StateLoadScenes,
                StateStartSceneLoaded,
                StateLoadGameScenes,
                StateGameScenesLoaded,
                StateFatalError,
            }
        )
            _appState.MapState(state);
    }

    public void Begin() => Enter(StateWaitingForInit);

    private void Enter(StateMachineSimple.StateEnter state)
    {
        Log.Debug(state.Method.Name);
        _appState.SwitchToState(state);
    }

    private void StateWaitingForInit()
    {
        _initSequenceTask = InitSequence();
        Do(async () =>
        {
            await Task.Yield(); // the frame that makes the application is its longest
            await Task.CompletedTask.During(_mainContext.Life);
            _mainContext.Reach(LoadStep.ApplicationInitFinished);
            Enter(StateLoadScenes);
        });
    }

    private async Task<ResponseData> InitSequence()
    {
        if (Host.Current.Get<EmbeddedBackend>().Failure is { } failure)
            return new() { Error = new(failure.Message, failure.Message, failure.Code, null, 0) };
        var endpoints = await _mainContext.GetEndpoints();
        if (!endpoints.Success)
            return endpoints;
        var login = await _mainContext.Login();
        if (login.Success)
            _mainContext.CheckAndSignInCloud().Forget();
        return login;
    }

    private void StateLoadScenes() =>
        Do(async () =>
        {
            _mainContext.Reach(LoadStep.LoadStartSceneStarted);
            await Load(GameScenes.Start);
            _scenes.Activate(GameScenes.Start);
            _mainContext.Reach(LoadStep.LoadStartSceneFinished);
            Enter(StateStartSceneLoaded);
        });

    private void StateStartSceneLoaded() =>
        Do(async () =>
        {
            var answer = await _initSequenceTask;
            if (!answer.Success)
            {
                _mainContext.ThornBackend.HandleResponseData(answer);
                Enter(StateFatalError);
                return;
            }
            _mainContext.LoginSucceeded();
            _mainContext.EventAggregator.RegisterOnce<MainContext.InitialDataLoadedEvent>(OnInitialDataLoaded);
            await _mainContext.Finish();
        });

    private void OnInitialDataLoaded(MainContext.InitialDataLoadedEvent _) =>
        Do(async () =>
        {
            foreach (string scene in GameScenes.OfInterface)
                await Load(scene);
            Enter(StateLoadGameScenes);
        });

    /// <summary>The picture goes with the first screen: a location, or the camp for whom there is none.</summary>
    private void StateLoadGameScenes()
    {
        _mainContext.EventAggregator.RegisterOnce<OnScreenChangedEvent>(_ =>
        {
            _scenes.Unload(GameScenes.Start);
            Enter(StateGameScenesLoaded);
        });
        if (Launch.Of(Host.Current.Get<Application>().Arguments).At is { } place)
            _presentationContext.LoadGameAt(new(place));
        else
            _presentationContext.LoadGameLastLocation();
    }

    private void StateGameScenesLoaded()
    {
        _presentationContext.SettingsManager.LoadSavedValues();
        Do(_mainContext.PostStartInitialization);
    }

    /// <summary>The message is shown; its button begins anew.</summary>
    private void StateFatalError() { }

    private Task Load(string scene) => _scenes.Load(scene).Task.During(_mainContext.Life);

    /// <summary>Whatever nobody has foreseen is shown, too: a start that hangs without a word is the worst of all.</summary>
    private void Do(Func<Task> work)
    {
        async Task Guarded()
        {
            try
            {
                await work();
            }
            catch (Exception e) when (e is not OperationCanceledException)
            {
                _mainContext.ThornBackend.HandleResponseData(
                    new() { Error = new(e.Message, $"{e}", e is UnauthorizedAccessException ? BackendErrorCode.FolderClosed : 0, null, 0) }
                );
            }
        }
        Guarded().Forget();
    }
}
