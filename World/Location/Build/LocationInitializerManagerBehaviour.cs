/*
 * Takes one location from its id to the moment the player may act, and gives back on disable what
 * it took. OnCreate makes the stage and the camera, then OnStart runs Build, a routine that waits
 * in turn for the definitions, the things, the light, the entrance and the loading popup before it
 * calls Finish. Things take part through Await and OnReady, which share one set and one time of
 * last news with WaitForObjects. Until Build has found a location with definitions, the model
 * stays null, so code that runs early must reckon with that.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Light;
using Quarrymoor.World.Location.Actors;
using Quarrymoor.World.Location.Batching;
using Quarrymoor.World.Location.Effects;
using Quarrymoor.World.Location.Input;
using Quarrymoor.World.Location.Objects;
using Quarrymoor.World.Location.Rig;
using Quarrymoor.World.Popups;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.World.Location;

/// <summary>
/// Puts a location on the screen: definitions → people and things (here, by row) → their visuals (a slice in each frame) → light →
/// the player may begin. Each thing reports when it is ready; whatever fails is written down and left out, so that one bad row,
/// a missing model or a lost answer never keeps a location from starting.
/// </summary>
public sealed partial class LocationInitializerManagerBehaviour : ThornEngineBehavior<PresentationContext>
{
    /// <summary>Seconds without any news after which nobody is waited for any more.</summary>
    private const double Patience = 30;

    /// <summary>
    /// Things that went through Await and have not yet come back through OnReady. Being a set, it
    /// counts a thing registered twice once, and a single OnReady releases it.
    /// </summary>
    private readonly HashSet<LocationObjectBaseBehaviour> _objectsToInitialize = [];
    /// <summary>
    /// Both are readings of the real-time clock in seconds. The first moves with each OnReady and
    /// so pushes the limit of WaitForObjects; the second is taken in OnCreate and stays, even when
    /// a failed build is tried again.
    /// </summary>
    private double _lastNews,
        _startLoadingTime;
    /// <summary>
    /// Null until Build has chosen the location, which is why OnDisable asks before it names the id
    /// in an event.
    /// </summary>
    private LocationId _locationId = null!;
    /// <summary>
    /// The null! only quiets the compiler: Model and Player can be asked while Build is still
    /// loading and then give null.
    /// </summary>
    private IReadOnlyLocationModel _locationModel = null!;
    private LocationStage _stage = null!;
    private LocationMusicBehaviour? _music;
    private bool _isLocationInitialized;

    public LocationId GetLocationId() => _locationId;

    public bool IsLocationInitialized() => _isLocationInitialized;

    /// <summary>Below it stands everything that is seen of the location.</summary>
    public SceneObject AssetsHolder { get; private set; } = null!;
    public LocationCamera LocationCamera { get; private set; } = null!;
    public Camera Camera => LocationCamera.Camera;

    /// <summary>None until it has come.</summary>
    public IReadOnlyLocationModel? Model => _locationModel;
    public FXParticleManager Particles { get; private set; } = null!;
    public UnlitController? UnlitController { get; private set; }
    /// <summary>
    /// Comes from the stage, so it can be asked only after OnCreate has run.
    /// </summary>
    public QueueManager QueueManager => _stage.QueueManager;
    internal PathMarks Marks => _stage.Marks;
    /// <summary>
    /// Null before the model is there, and also when the player's actor is not a
    /// LocationActorBehaviour.
    /// </summary>
    public LocationActorBehaviour? Player => _locationModel?.LocationPresentationModel.GetPlayerActor() as LocationActorBehaviour;

    /// <summary>For what nobody wrote into a script.</summary>
    public ActionBase.Parameters ActionParameters => new(_stage, _locationModel);

    /// <summary>Fetches what is written about a location.</summary>
    public Func<LocationId, Task> LoadDefinitions { get; set; } =
        static id => Context.MainContext.LoadAndWriteAndInitLocationDefinitions(id, init: true);

    protected override void OnCreate()
    {
        Context.LocationInitializerManagerBehaviour = this;
        _startLoadingTime = Host.Clock.RealTime;
        _stage = new(Context, Object);
        Object.Add<InputControllerBehaviour>();
        Object.Add<LevelPreloaderBehaviour>();
        Object.Add<GoldInReach>();
        Object.Add<RunningLight>();
        Particles = Object.Add("Effects").Add<FXParticleManager>();
        LocationCamera = Object.Add("Camera").Add<LocationCamera>();
    }

    protected override void OnStart() => Start(Build());

    protected override void Update() => _stage.Update(Host.Clock.Delta);

    /// <summary>The way to another screen begins. Scripts play on until the place goes.</summary>
    public void Leave() => _stage.Leave();

    protected override void OnEnable()
    {
        RegisterEvent<LocationModel.LocationModelTileChangedEvent>(OnTileChanged);
        RegisterEvent<LocationModel.PremiumChestOpenedEvent>(OnPremiumChestOpened);
        RegisterEvent<LocationDecorationModel.AssetActionProcessed>(OnAssetActionProcessed);
        RegisterEvent<LocationModel.LocationModelIsAboutToBeCreatedEvent>(OnLocationComesAnew);
    }

    /// <summary>
    /// Can come at any point of Build, so each step asks how far the loading got. The scripts leave
    /// first and the stage ends after them: what they still lock or open on their way out is then
    /// given back by the stage.
    /// </summary>
    protected override void OnDisable()
    {
        // Without a context there is nothing to unregister from or to hand back to; the lines
        // below would fail on it.
        if (Context == null)
            return;
        UnregisterEvent<LocationModel.LocationModelTileChangedEvent>(OnTileChanged);
        UnregisterEvent<LocationModel.PremiumChestOpenedEvent>(OnPremiumChestOpened);
        UnregisterEvent<LocationDecorationModel.AssetActionProcessed>(OnAssetActionProcessed);
        UnregisterEvent<LocationModel.LocationModelIsAboutToBeCreatedEvent>(OnLocationComesAnew);
        Guarded("the rest of its scripts", QueueManager.Leave);
        _stage.End();
        if (_locationId is not null)
            TriggerEvent(new LocationPresentationDisabledEvent(_locationId));
        // The logger is started in Finish after this flag is set, so a place left while it was
        // loading has none to finish.
        if (_isLocationInitialized)
            Guarded("the note of its frames", () => Context.MainContext.EventTracking.FinishLocationFpsLogger(_locationId!));
        // Another location may have put itself into the context by now. Clearing it without this
        // comparison would take the new one away.
        if (Context.LocationInitializerManagerBehaviour == this)
            Context.LocationInitializerManagerBehaviour = null;
    }

    /// <summary>
    /// New chests and those that Finish announces again both arrive here, and wait in the stage's
    /// popups until the screen is free.
    /// </summary>
    private void OnPremiumChestOpened(LocationModel.PremiumChestOpenedEvent opened) =>
        _stage.Popups.OpenPremiumChest(opened.PremiumChestTileModel);

    // ---- the way to a location

    private IEnumerator<Wait> Build()
    {
        var model = Context.GameModelContext;
        // A player who has not visited any location yet begins where the game start definition
        // says.
        _locationId = model.PlayerModelReadOnly.LastVisitedLocationDefinitionId ?? model.Definitions.GetGameStartDefinition().LocationId;
        Log.Debug($"LocationId: {_locationId.Id}");
        // Matches only a location that exists and lacks its definitions. One that is missing
        // altogether skips the loading and ends at the failure below.
        if (model.GetLocation(_locationId) is { LocationDefinitions: null })
        {
            var loading = LoadDefinitions(_locationId);
            // A routine cannot await a task, so it looks again until the task has ended. A failed
            // or cancelled task counts as completed too, and a cancelled one carries no exception,
            // so only the check of the model afterwards catches it.
            yield return Wait.Until(() => loading.IsCompleted);
            if (loading.Exception is { } failure)
                Log.Error($"The definitions of {_locationId.Id} did not come: {failure.GetBaseException().Message}", "Location");
        }
        // The model is asked afresh, because the end of the task alone does not prove that
        // definitions came.
        if (model.GetLocation(_locationId) is not { LocationDefinitions: not null } location)
        {
            ShowFailure();
            yield break;
        }
        _locationModel = location;
        Context.IngameManager.UnlockUI(forceReset: true);
        QueueManager.InitializeLocation(location);
        LocationCamera.Begin(location);
        CreateEverything();
        // Whatever is to be waited for must have gone through Await by now, since an empty set
        // ends the wait at once.
        yield return Start(WaitForObjects());
        LocationCamera.Settle();
        Log.Debug("Location model loaded and initialized.");
        bool isLit = false;
        SetUpLight(() => isLit = true);
        // The light answers through the callback. Should it not do so within Patience, the routine
        // writes that down and goes on.
        yield return Start(WaitFor(() => isLit, "its light"));
        yield return Start(WarmUp());
        // Unlike the waits before it, this one has no time limit here.
        yield return Wait.Until(static () => LoadingPopupBehaviour.MayLift);
        Finish();
    }

    /// <summary>What the entrance has to prepare is done before anybody sees it. What only decorates may go on for ever.</summary>
    private IEnumerator<Wait> WarmUp()
    {
        if (Context.GameModelContext.PlayerModelReadOnly.EntranceId is not { } entrance)
            yield break;
        // Only an entrance that is known is announced, and the loop below then waits for the
        // actions still running. Those that can be skipped do not hold the player up.
        Guarded("what its entrance prepares", () => QueueManager.Announce(new(TriggerEventTypeEnum.LocationWasWarmedUp, entrance)));
        double until = Host.Clock.RealTime + Patience;
        // One frame passes before the first look at the running actions, so a change in them
        // during that frame is seen.
        do yield return Wait.EndOfFrame;
        while (Host.Clock.RealTime < until && QueueManager.AggregateAllRunningActions().Exists(static a => !a.IsSkippable()));
    }

    private void ShowFailure() =>
        Context.ShowLocationLost(retry: () =>
        {
            // The player may press retry after this object has gone, and then no new routine may
            // start on it. Otherwise Build begins again from the choice of the id.
            if (this.Alive())
                Start(Build());
        });

    private IEnumerator<Wait> WaitForObjects()
    {
        _lastNews = Host.Clock.RealTime;
        // The limit counts from the last news and not from the beginning: if a thing reports at
        // second 25, the others have until second 55. Only 30 seconds of silence end the wait
        // early.
        while (_objectsToInitialize.Count > 0 && Host.Clock.RealTime - _lastNews < Patience)
            yield return Wait.EndOfFrame;
        if (_objectsToInitialize.Count > 0)
            Log.Error($"{_locationId.Id} begins without: {string.Join(", ", _objectsToInitialize)}", "Location");
        // Those that were given up are forgotten; if one reports later, its removal from the empty
        // set changes nothing.
        _objectsToInitialize.Clear();
        if (AssetsHolder.Get<ICommonGround>() is not { } ground)
            yield break;
        Guarded("its common ground", ground.BuildInSlices);
        // The shade is given the ground, so it comes after the building, or after the time for it
        // has run out.
        yield return Start(WaitFor(() => ground.IsBuilt, "a part of its ground"));
        Guarded("the shade at the feet of its things", () =>
        {
            foreach (var thing in AssetsHolder.AllBelow<LocationAssetBehaviour>())
                thing.Shade(ground);
        });
    }

    /// <summary>
    /// The limit is fixed at the start and no news moves it. A condition that already holds costs
    /// no frame, and it is asked once more after the loop, so that one fulfilled at the last moment
    /// is not reported as missing.
    /// </summary>
    private IEnumerator<Wait> WaitFor(Func<bool> isReady, string what)
    {
        double until = Host.Clock.RealTime + Patience;
        while (!isReady() && Host.Clock.RealTime < until)
            yield return Wait.Frame;
        if (!isReady())
            Log.Error($"{_locationId.Id} begins without {what}.", "Location");
    }

    private void Await(LocationObjectBaseBehaviour thing) => _objectsToInitialize.Add(thing);

    private void OnReady(LocationObjectBaseBehaviour thing)
    {
        _objectsToInitialize.Remove(thing);
        _lastNews = Host.Clock.RealTime;
    }

    /// <summary>
    /// The order matters: the flag is set before the event, so that listeners who ask
    /// IsLocationInitialized get true, and the chests come after both.
    /// </summary>
    private void Finish()
    {
        if (Context.ScreenManager.ActiveScreen != ScreenEnum.InGame)
            Guarded("the screen of the game", () => Context.ScreenManager.ShowScreen(ScreenEnum.InGame));
        QueueManager.PlayerActionQueue.Start();
        Guarded("its sounds", CreateSounds);
        Object.Add("Ways out").Add<WaysOut>();
        Object.Add("Clusters").Add<SceneMeshBatcher>(b => b.AssetSceneContainerRoot = AssetsHolder);
        Context.SoundManager.PlayOneShotUI("sounds-ui/arrival.asset");
        _isLocationInitialized = true;
        TriggerEvent(new LocationPresentationInitializedEvent(_locationId));
        // who left without taking what was in a chest is asked again
        foreach (var chest in _locationModel.GetOpenedAndUnclaimedPremiumChests())
            Guarded($"the chest {chest.LocationTileDefinition.IdRaw}", () =>
                TriggerEvent(new LocationModel.PremiumChestOpenedEvent(chest))
            );
        Guarded("the note of its loading time", Count);
    }

    private void Count()
    {
        var tracking = Context.MainContext.EventTracking;
        int island = Context.GameModelContext.MapModelReadOnly.GetMapIslandIdByLocationId(_locationId)?.Id ?? 0;
        // The clock gives seconds and the event takes whole milliseconds, cut off and not rounded:
        // from 12.5 to 16.25 makes 3750. A location without an island on the map is sent with
        // island 0.
        tracking.SendLocationLoadingTimeEvent(new(island, _locationId.Id, (int)((Host.Clock.RealTime - _startLoadingTime) * 1000)));
        tracking.StartLocationFpsLogger(_locationId);
    }

    /// <summary>One thing that fails does not keep the others.</summary>
    private static void Guarded(string what, Action step)
    {
        // Catches only what is thrown before the step returns. What a step sets going for later
        // frames is not covered, which is why the waits have limits of their own.
        try
        {
            step();
        }
        catch (Exception e)
        {
            Log.Error($"The location goes on without {what}: {e}", "Location");
        }
    }
}
