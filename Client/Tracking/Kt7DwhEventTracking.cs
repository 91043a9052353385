/*
 * Adds load times and frame rates to the general event tracking. Load steps are stamped with the
 * host's clock and sent at once. Frame rates need a start and a finish under the same key: scene
 * events give both for the camp and the map, while for locations the caller does. The samples
 * themselves are taken by FpsLogger, which registers itself here, and until it has done so starts
 * and finishes have no effect. Dispose ends the listening to scenes.
 */
using Quarrymoor.Engine;
using Quarrymoor.Model.Values;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Client.Tracking;

/// <summary>
/// The member names are sent as text, so renaming one changes the reported action.
/// </summary>
public enum LoadAction
{
    Preloader,
    LoadRegion,
}

/// <summary>The steps of a start. The numbers are names: some steps run side by side.</summary>
public enum LoadStep
{
    /// <summary>
    /// The names of the steps are sent as they stand here, and none of the numbers is; renaming a
    /// step changes the reported data.
    /// </summary>
    ApplicationInitStarted,
    ApplicationInitFinished,
    LoadStartSceneStarted,
    LoadStartSceneFinished,
    GetEndpointsStarted,
    GetEndpointsFinished,
    LoginStarted,
    LoginFinished,
    LoadDefinitionsStarted,
    LoadDefinitionsFinished,
    StartGameStarted,
    StartGameFinished,
    LoadInitialDataStarted,
    LoadInitialDataFinished,
    LoadGameSceneStarted,
    LoadGameSceneFinished,
    LoadRegionStarted,
    LoadRegionFinished,
}

/// <summary>Counts how long the game takes to load and how smoothly it runs: in each location, in the camp and on the map.</summary>
public sealed class Kt7DwhEventTracking : DwhEventTracking, IDisposable
{
    /// <summary>
    /// The one step that is reported with IsFinal set. It is not the last of the enum, as scene and
    /// region steps come after it.
    /// </summary>
    public const LoadStep FINAL_LOAD_STEP = LoadStep.LoadInitialDataFinished;
    private const string LOG_TAG = "Event";

    private readonly SceneList _scenes;

    public Kt7DwhEventTracking(DwhService dwhService, Host host)
        : base(dwhService, host)
    {
        _scenes = host.Get<SceneList>();
        _scenes.Loaded += OnSceneLoaded;
        _scenes.Unloaded += OnSceneUnloaded;
    }

    // ---- loading

    public void SendLoadTimeEvent(LoadAction action, LoadStep step)
    {
        // The start of the program is reported afterwards, together with the end of the
        // initialisation, and with a time of 0.
        if (step == LoadStep.ApplicationInitFinished)
            SendLoadTimeEvent(LoadAction.Preloader, LoadStep.ApplicationInitStarted, 0);
        SendLoadTimeEvent(action, step, Host.Clock.RealTime);
    }

    /// <param name="time">seconds since the program began</param>
    private void SendLoadTimeEvent(LoadAction action, LoadStep step, double time)
    {
        // Works back from now to the moment meant: with the clock at 12 s, a time of 0 gives the
        // local time 12 s ago, and a time of 12 gives now.
        var moment = Host.Clock.Wall.GetLocalNow().AddSeconds(time - Host.Clock.RealTime).DateTime;
        var record = new LoadTimeEvent($"{action}", $"{step}", 0, step == FINAL_LOAD_STEP, (float)time, DwhEventBase.Write(moment));
        Log.Debug($"LoadTimeEvent action={record.Action} step={record.StepName} time={record.Time} timestamp={record.Timestamp}", LOG_TAG);
        Send(record);
    }

    public void SendLocationLoadingTimeEvent(LocationLoadingTimeEvent record)
    {
        Log.Debug($"Loading time: {record.TotalTime}ms, LocationID: {record.LocationId}, MapId: {record.MapId}");
        Send(record);
    }

    // ---- frames a second

    public void StartLocationFpsLogger(LocationId locationId) => StartFpsLogger(locationId.Id);

    /// <summary>
    /// Sends nothing when no measurement runs for this location. One that runs but has no samples
    /// yet is sent with 0.
    /// </summary>
    public void FinishLocationFpsLogger(LocationId locationId)
    {
        if (FinishFpsLogger(locationId.Id) is { } fps)
            Send(new FpsAverageEvent("location", fps, locationId.Id));
    }

    private void OnSceneLoaded(string scene)
    {
        if (GetSceneLoggerName(scene) is { } name)
            StartFpsLogger(name);
    }

    private void OnSceneUnloaded(string scene)
    {
        if (GetSceneLoggerName(scene) is { } name && FinishFpsLogger(name) is { } fps)
            Send(new FpsAverageEvent(name, fps));
    }

    /// <summary>
    /// Null means that the scene is not measured, and both scene handlers then do nothing. The
    /// names returned serve as the key and as the reported scene.
    /// </summary>
    private static string? GetSceneLoggerName(string sceneName) =>
        sceneName switch
        {
            "CampScene" => "camp",
            "MapScene" => "map",
            _ => null,
        };

    /// <summary>Measures, once the game's interface stands.</summary>
    public FpsLoggerBehaviour? FpsLogger { get; set; }

    /// <summary>
    /// A key that is already being measured keeps its responder and its samples, since CreateLogger
    /// then adds nothing.
    /// </summary>
    private void StartFpsLogger(string key) => FpsLogger?.CreateLogger(key);

    private int? FinishFpsLogger(string key)
    {
        if (FpsLogger?.GetLogger(key) is not { } responder)
            return null;
        // Takes the key out of the measuring, so that the next start begins with an empty log. The
        // responder in hand keeps its samples, so the average can still be read.
        FpsLogger.Destroy(key);
        return responder.GetAverageFPS();
    }

    public void Dispose()
    {
        // The scene list would otherwise keep this object alive and go on calling it.
        _scenes.Loaded -= OnSceneLoaded;
        _scenes.Unloaded -= OnSceneUnloaded;
    }
}
