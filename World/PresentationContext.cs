/*
 * Builds the managers of the presentation layer in a fixed order, hands them out by type, and
 * turns game events into changes on the screen. Managers that implement IStartsWithModel are
 * started when the game model reports itself ready, or at once when they are added after that. A
 * journey passes through three handlers: the change of location shows the loading popup and sets a
 * deadline, the created location model lifts the deadline and loads the scene, and the initialized
 * presentation closes the popup. Dispose closes the popups first and then ends the managers.
 */
using Quarrymoor.Client;
using Quarrymoor.Client.Configuration;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Model;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Map;
using Quarrymoor.Model.Player;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Cinematics;
using Quarrymoor.World.Input;
using Quarrymoor.World.Location;
using Quarrymoor.World.Markers;
using Quarrymoor.World.Pet;
using Quarrymoor.World.Pictures;
using Quarrymoor.World.Popups;
using Quarrymoor.World.Screens;
using Quarrymoor.World.Settings;
using Quarrymoor.World.Sound;
using Quarrymoor.World.Workshop;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.World;

/// <summary>A manager that has something to do as soon as the player's data is there.</summary>
public interface IStartsWithModel
{
    void Init(PresentationContext context);
}

/// <summary>
/// The screen's side of the game: its managers by type, and the ways between the screens. Every way leads through the loading
/// popup, and every location through one command to the backend: what is seen follows the events that come of it. Higher
/// layers add managers of their own.
/// </summary>
public sealed partial class PresentationContext : ModuleContext
{
    /// <summary>
    /// The key is the type argument of Add, not the runtime type: a manager is not found by a base
    /// class or interface unless it was added under it.
    /// </summary>
    private readonly Dictionary<Type, object> _managers = [];
    /// <summary>
    /// A dictionary promises no order, so this list carries the one for starting and ending.
    /// </summary>
    private readonly List<object> _inOrder = [];
    /// <summary>
    /// Once _hasModel is set, Add starts a newcomer itself, because the round in
    /// OnGameModelInitialized has already begun.
    /// </summary>
    private bool _hasModel,
        _hasEnded;

    public Host Host { get; } = Host.Current;
    public GameModelContext GameModelContext { get; private set; } = null!;
    public MainContext MainContext => Application.GetContext<MainContext>();
    public AppConfig AppConfig => Host.Get<AppConfig>();
    public DateTime ServerTime => MainContext.ServerTime;

    public SceneLoader SceneLoader { get; private set; } = null!;
    public ScreenManager ScreenManager { get; private set; } = null!;
    public LocalizationConfig<EngineDictionaryLoader> Localization { get; private set; } = null!;
    public PopupManager PopupManager { get; private set; } = null!;
    public IngameManager IngameManager { get; private set; } = null!;
    public InputManager InputManager { get; private set; } = null!;
    public AssetManager AssetManager { get; private set; } = null!;
    public PrefsManager PrefsManager { get; private set; } = null!;
    public SettingsManager SettingsManager { get; private set; } = null!;
    public SoundManager SoundManager { get; private set; } = null!;
    public MarkerManager MarkerManager { get; private set; } = null!;
    public PetManager PetManager { get; private set; } = null!;
    public TrackingAuthorizationManager TrackingAuthorization { get; private set; } = null!;
    public DebugToolsManager DebugToolsManager { get; private set; } = null!;

    protected override void Init()
    {
        // The managers below receive this context while it is still being filled: a constructor
        // sees only the properties assigned above its line, and the later ones are still null.
        GameModelContext = Application.GetContext<GameModelContext>();
        SceneLoader = Add(new SceneLoader(Host));
        Localization = Add(new LocalizationConfig<EngineDictionaryLoader>(LocalizationConfigDefinition.Of("EN", "DE")));
        SoundManager = Add(new SoundManager(this));
        SettingsManager = Add(new SettingsManager(this));
        // Needs Localization from above, but must not touch PrefsManager, which is created further
        // down and builds its keys from the player's id.
        SettingsManager.SpeakBeforeLogin();
        AssetManager = Add(new AssetManager(this));
        PopupManager = Add(new PopupManager(Host));
        ScreenManager = Add(new ScreenManager(EventAggregator));
        MarkerManager = Add(new MarkerManager());
        InputManager = Add(new InputManager(this));
        PrefsManager = Add(new PrefsManager(this));
        IngameManager = Add(new IngameManager(EventAggregator));
        PetManager = Add(new PetManager(this));
        TrackingAuthorization = Add(new TrackingAuthorizationManager());
        DebugToolsManager = Add(new DebugToolsManager(Host, EventAggregator));
        // && binds tighter than ||: the constant alone is enough, otherwise both the environment's
        // DevelopmentMode and the --workshop argument are needed. A development environment
        // without the argument gives false.
        GameModelContext.IsDeveloperMode =
            Constants.DEVELOPER_MODE || AppConfig.GetCurrentEnv().DevelopmentMode && AppUtils.HasCommandLineArg("--workshop");
        MainContext.ErrorScreen = () => new ErrorScreen(PopupManager);

        EventAggregator.RegisterOnce<GameModelContext.OnInitialized>(OnGameModelInitialized);
        EventAggregator.Register<LocationModel.LocationModelCreatedEvent>(OnLocationModelCreated);
        EventAggregator.Register<PlayerModel.PlayerLocationChangedEvent>(OnPlayerLocationChanged);
        EventAggregator.Register<LocationInitializerManagerBehaviour.LocationPresentationInitializedEvent>(
            OnLocationPresentationInitialized
        );
    }

    // ---- managers

    /// <summary>They start and end in the order in which they were added.</summary>
    public T Add<T>(T manager)
        where T : class
    {
        // Throws on a second manager of the same type, before the list is touched, so the two
        // collections stay in step.
        _managers.Add(typeof(T), manager);
        _inOrder.Add(manager);
        if (_hasModel)
            (manager as IStartsWithModel)?.Init(this);
        return manager;
    }

    /// <summary>
    /// Throws when nothing was added under this type; Find returns null instead.
    /// </summary>
    public T Get<T>()
        where T : class => (T)_managers[typeof(T)];

    /// <summary>None where no higher layer has added one.</summary>
    public T? Find<T>()
        where T : class => (T?)_managers.GetValueOrDefault(typeof(T));

    public override void Dispose()
    {
        _hasEnded = true;
        // Comes before the managers are disposed, so that closing popups can still use them.
        Guarded(PopupManager.CloseAll);
        foreach (var manager in _inOrder.OfType<IDisposable>())
            Guarded(manager.Dispose);
    }

    /// <summary>Whatever fails at the end must not keep the rest from ending.</summary>
    private static void Guarded(Action step)
    {
        try
        {
            step();
        }
        catch (Exception e)
        {
            // Target is the object whose method was passed in, which puts the failing manager's
            // class into the log.
            Log.Error($"{step.Target?.GetType().Name} did not end cleanly: {e}", nameof(PresentationContext));
        }
    }

    // ---- what happens in the game

    private void OnGameModelInitialized(GameModelContext.OnInitialized _)
    {
        // Set before the loop: a manager that adds another one from its own Init gets that one
        // started by Add.
        _hasModel = true;
        // The copy keeps such an addition from breaking the enumeration, and from being started a
        // second time here.
        foreach (var manager in _inOrder.OfType<IStartsWithModel>().ToArray())
            manager.Init(this);
    }

    private void OnPlayerLocationChanged(PlayerModel.PlayerLocationChangedEvent e)
    {
        GameModelContext.Process(new MapIslandDataUpdateInput(e.LocationId), GameModelContext.CommandProcessorType.Client);
        if (GameModelContext.IsDeveloperMode)
            BeginQuestOf(e.LocationId);
        ShowLoadingPopup();
        // The latest moment, on the host's real clock, by which the location model is expected;
        // OnLocationModelCreated takes it back.
        _lostAt = Host.Clock.RealTime + Patience;
    }

    /// <summary>Whoever works on a place tries what its quest asks for, also when the quests before it were never played.</summary>
    private void BeginQuestOf(LocationId location)
    {
        // Leaves when the location has no quest, or when the player's model already knows the
        // quest in whatever state, so progress is not begun anew.
        if (
            GameModelContext.Definitions.GetQuestIdByLocationId(location) is not { } quest
            || GameModelContext.QuestsModelReadOnly.GetQuest(quest) != null
        )
            return;
        // Accepted through the server's processor first, and only then made the active one through
        // the client's.
        GameModelContext.Process(new QuestAcceptInput(quest), GameModelContext.CommandProcessorType.Server);
        GameModelContext.Process(new QuestSetActiveInput(quest), GameModelContext.CommandProcessorType.Client);
    }

    private void OnLocationModelCreated(LocationModel.LocationModelCreatedEvent _)
    {
        // No clock reaches infinity, so the wait that began in OnPlayerLocationChanged can no
        // longer run out.
        _lostAt = double.PositiveInfinity;
        if (PopupManager.CanOpen)
            PopupManager.Close<LocationErrorPopupBehaviour>(); // it has come after all
        // Waits for the popup to cover the view, so the change of scene stays hidden. The reload
        // is essential: every location uses the same scene, and without it a journey from one
        // location to the next would leave the old scene standing. No callback is needed, since
        // the presentation's own event ends the loading.
        LoadingPopupBehaviour.WhenCovered(() => SceneLoader.LoadGameScenes(null, reloadScene: true));
    }

    private void OnLocationPresentationInitialized(LocationInitializerManagerBehaviour.LocationPresentationInitializedEvent _)
    {
        var location = GameModelContext.GetCurrentLocation();
        // a look at somebody else's game changes nothing there
        bool mayBeGhost = GameModelContext.PlayerModelReadOnly.IsTester || GameModelContext.IsDeveloperMode || MainContext.IsFakeLogin;
        // A missing location, actor or session counts as not enabled. Only a ghost walk left on
        // for a player without the right to it is switched off, through the server.
        if (location?.GetPlayerActorModelReadOnly()?.SessionData.IsGhostWalkEnabled == true && !mayBeGhost)
            GameModelContext.Process(
                new Model.Location.DisableGhostWalkInput(location.LocationDefinitionId),
                GameModelContext.CommandProcessorType.Server
            );
        LocationInitializerManagerBehaviour?.QueueManager.RestoreTalkingActor();
        LocationInitializerManagerBehaviour?.QueueManager.RestoreDraggingActor();
        if (location?.LocationDefinitions != null)
            LocationInitializerManagerBehaviour?.QueueManager.Announce(
                new(Model.Location.Definitions.TriggerEventTypeEnum.LocationWasVisited)
            );
        // Last, so that actors are restored and the visit is announced while the popup is still
        // up.
        LoadingPopupBehaviour.Close();
    }

    /// <summary>Runs it for those who may look behind the scenes: developers, and players whom the backend marks as testers.</summary>
    public void IsDevelopmentOrTester(Action action)
    {
        // The action may run now, later or not at all, so callers must not count on its effects at
        // return. Before the model is there, nobody can tell whether the player is a tester, and
        // the question waits for OnInitialized.
        if (GameModelContext.IsDeveloperMode || MainContext.IsFakeLogin)
            action();
        else if (!_hasModel)
            EventAggregator.RegisterOnce<GameModelContext.OnInitialized>(_ =>
            {
                if (GameModelContext.PlayerModelReadOnly.IsTester)
                    action();
            });
        else if (GameModelContext.PlayerModelReadOnly.IsTester)
            action();
    }
}
