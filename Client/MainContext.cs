using Quarrymoor.Client.Backend;
using Quarrymoor.Client.Cloud;
using Quarrymoor.Client.Configuration;
using Quarrymoor.Client.Errors;
using Quarrymoor.Client.Shop;
using Quarrymoor.Client.Start;
using Quarrymoor.Client.Tracking;
using Quarrymoor.Engine;
using Quarrymoor.Model;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Definitions;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Client;

/// <summary>
/// The game's connection to the outside: backend, log-in, cloud, counting. It makes these services when it is added, drives the
/// backend client in every frame, and holds the steps of the start (in the other file of this class), which the application takes
/// one after the other.
/// </summary>
public sealed partial class MainContext : ModuleContext, IEngineUpdateContext
{
    /// <summary>The player's records are there and commands reach the backend.</summary>
    public readonly record struct InitialDataLoadedEvent : IEvent;

    public readonly record struct OnLoginSucceded : IEvent;

    /// <summary>Without a window the start ends here: the player is logged in, and nothing else is loaded.</summary>
    /// <param name="BatchModeId">what whoever started the program calls this run, if anything</param>
    public readonly record struct OnBatchMode(string? BatchModeId) : IEvent;

    /// <summary>The backend does not know this device any more.</summary>
    public readonly record struct OnLoginInvalidOrExpiredEvent : IEvent;

    /// <summary>Nothing has been heard of the backend for a while.</summary>
    public readonly record struct ConnectionLostWarningEvent(DateTime LostConnectionWarningTime) : IEvent;

    /// <summary>The start has come this far: whoever shows it goes by the step.</summary>
    public readonly record struct LoadStepReachedEvent(LoadStep Step) : IEvent;

    private readonly Host _host = Host.Current;
    private readonly CancellationTokenSource _life = new();
    private GameModelContext _gameModel = null!;
    private LoginContext _loginContext = null!;
    private BackendLogHandler _backendLogHandler = null!;
    private HttpClientSendBehaviour _eventSending = null!;
    private DwhService _dwhService = null!;
    private string _apiUrl = "";

    /// <summary>It runs in this program, for this game alone.</summary>
    private bool IsBackendOurs => AppConfig.IsBackendEmbedded && _apiUrl == AppConfig.GetCurrentEnv().ApiUrl;

    public SessionInfo SessionInfo { get; } = new();
    public AppConfig AppConfig => _host.Get<AppConfig>();
    public BackendFacade ThornBackend { get; private set; } = null!;
    public ThornCloudAuth CloudAuth { get; private set; } = null!;
    public RemoteConfig RemoteConfig { get; private set; } = null!;
    public Kt7DwhEventTracking EventTracking { get; private set; } = null!;
    public InAppPurchasesService InAppPurchasesService { get; private set; } = null!;
    public LocationDefinitionsManager LocationDefinitionsManager { get; private set; } = null!;
    public IAttributionBridge Attribution { get; set; } = new LocalAttributionBridge();

    /// <summary>Opens what shows an error. A higher layer brings it.</summary>
    public Func<IErrorScreen>? ErrorScreen { get; set; }

    public bool GameModelInitalized { get; private set; }

    /// <summary>Commands reach the backend.</summary>
    public bool IsNetworkProcessorInjected { get; private set; }
    public bool IsLoginSucceeded { get; private set; }

    /// <summary>There is no window, and nobody who could read a message.</summary>
    public bool IsBatchMode { get; set; }

    /// <summary>Somebody else's game is looked at: nothing of it is stored here.</summary>
    public bool IsFakeLogin => _loginContext.FakeLogin;
    public bool IsLostConnectionWarningSet => ThornBackend.IsLostConnectionWarningSet;

    /// <summary>What every timer of the game reads.</summary>
    public ITokenStorage TokenStorage { get; private set; } = null!;
    public DateTime ServerTime => ThornBackend.GetTime();

    /// <summary>
    /// Cancelled when this context ends. Work that must not go on after that awaits through
    /// <see cref="Lives"/>.
    /// </summary>
    public CancellationToken Life => _life.Token;

    protected override void Init()
    {
        var environment = AppConfig.GetCurrentEnv();
        var folder = _host.Get<Application>().DataFolder;
        TokenStorage = new RememberMeTokenPrefsStorage(_host.Get<Secrets>().Values);
        _gameModel = Application.GetContext<GameModelContext>();
        EventAggregator.RegisterOnce<GameModelContext.OnInitialized>(OnGameModelInitialized);

        var answers = new ErrorResponseDataHandler(this, TokenStorage);
        answers.SetSuccessor(new CommandsExecutor(_gameModel));
        ThornBackend = new BackendFacade(
            _host,
            environment.DefaultLogEndpointUrl,
            new($"{AppConfig.ClientStore}", AppConfig.ClientVersion),
            DeviceIdentifier.Get(_host.Get<Secrets>().Values),
            answers,
            time => EventAggregator.Trigger(new ConnectionLostWarningEvent(time))
        );
        _gameModel.Clock = ThornBackend.BackendTime;
        _loginContext = new LoginContext(ThornBackend, TokenStorage);
        _backendLogHandler = new BackendLogHandler(environment.Logging, ThornBackend, _host);
        LocationDefinitionsManager = new(Download, Cache(folder), () => SessionInfo.DefinitionsData?.LocationsUrl ?? "");

        AddCloud(environment.RemoteConfigParameterNamePrefix);
        _eventSending = new HttpClientSendBehaviour(new CommonHeadersHandler(ThornBackend.CommonHeaders));
        _dwhService = new DwhService(_eventSending);
        EventTracking = new Kt7DwhEventTracking(_dwhService, _host);
        InAppPurchasesService = new InAppPurchasesService(this, _gameModel, _dwhService);

        _apiUrl = environment.ApiUrl;
        if (environment.DevelopmentMode)
            TakeWishes(folder);
    }

    private void AddCloud(string environmentPrefix)
    {
        var cloud = _host.Get<LocalCloud>();
        EventAggregator.Register<ThornCloudAuth.CloudAuthenticatedEvent>(_ => RemoteConfig.Fetch());
        EventAggregator.Register<RemoteConfig.RemoteConfigUpdated>(_ =>
            Log.Debug($"Remote config updated, min supported ver: {RemoteConfig.MinimalSupportedVersion}")
        );
        RemoteConfig = new RemoteConfig(this, cloud, environmentPrefix);
        CloudAuth = new ThornCloudAuth(this, cloud);
        _gameModel.Analytics = new KT7CloudAnalytics(cloud);
    }

    /// <summary>Developers may play against another backend, as another device, or as the player whom a link names.</summary>
    private void TakeWishes(DataFolder folder)
    {
        var wishes = TestConfiguration.Read(folder.Path);
        _apiUrl = wishes.ApiUrl ?? _apiUrl;
        if (wishes.DeviceId != null)
            _loginContext.ForceDeviceId(wishes.DeviceId);
        if (_host.Get<Application>().Arguments.FirstOrDefault(a => a.Contains("://", StringComparison.Ordinal)) is not { } address)
            return;
        Log.Debug($"Opened by {LoginContext.WithoutToken(address)}");
        if (ApplicationUrl.IsValid(address))
            _loginContext.TryProcessImpersonateLink(address);
    }

    public void TickUpdate() => ThornBackend.Update();

    /// <summary>The page of the store on which a newer version of the game can be had.</summary>
    public void OpenStorePage() => _host.Get<Application>().Open($"store://details?id={AppConfig.GetCurrentEnv().ApplicationIdentifier}");

    public override void Dispose()
    {
        _life.Cancel();
        InAppPurchasesService.Dispose();
        _backendLogHandler.Dispose();
        ThornBackend.Dispose();
        CloudAuth.Dispose();
        EventTracking.Dispose();
        _eventSending.Dispose();
    }
}
