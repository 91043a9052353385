/*
 * Lets a test play from end to end without a screen, with a backend over temporary folders and a
 * client that is driven by a headless host. A test starts TestBackend, gives its ApiUrl to a
 * TestClient, and calls Play to log in and load the player. Run then carries out commands in the
 * client's model, Settle waits until the backend has answered them, and Arrive sets up the
 * location last visited. Asynchronous calls go through Do, which steps the host until they are
 * done. Refusals gather in Errors on the client, warnings in the Notes of either side.
 */
using Microsoft.Data.Sqlite;
using Quarrymoor.Client.Backend;
using Quarrymoor.Engine;
using Quarrymoor.Model;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Map;
using Quarrymoor.Model.Player;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Server;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Rules.Backend;

/// <summary>The real backend on a free port, over a folder of its own.</summary>
internal sealed class TestBackend : IAsyncDisposable
{
    /// <summary>The first step up is free, so that a test can take it.</summary>
    private static readonly Lazy<string> Content = new(() =>
    {
        // Made on first use, shared by all backends of the run and deleted when the process ends.
        // It must stay as it is, so ChangeContent works on a copy.
        string folder = Directory.CreateTempSubdirectory("quarrymoor-content-").FullName;
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(folder, recursive: true);
        Copy(TestContent.Folder, folder, "UPDATE player_level SET xp = 0 WHERE level = 2");
        return folder;
    });

    /// <summary>
    /// Holds what the server writes about its players. It outlives a Restart and goes in
    /// DisposeAsync.
    /// </summary>
    public string Folder { get; } = Directory.CreateTempSubdirectory("quarrymoor-players-").FullName;
    public bool IsShared { get; init; }

    /// <summary>What is written about the game, as this backend reads it.</summary>
    public string ContentFolder { get; private set; } = Content.Value;
    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>The same draws in every run.</summary>
    public Func<int, int> Draw { get; init; } = new Random(1).Next;
    public string StoreKey { get; init; } = "";
    public string OwnerKey { get; init; } = "";
    public BackendServer Server { get; private set; } = null!;
    public Notes Log { get; } = new();
    public static string Database => Path.Combine(Content.Value, "data.sqlite");

    /// <summary>
    /// The options are read at the moment of the call, so a changed ContentFolder counts from the
    /// next Start or Restart.
    /// </summary>
    public async Task Start() =>
        Server = await BackendServer.StartAsync(
            new BackendOptions(Folder, ContentFolder)
            {
                Log = Log,
                IsShared = IsShared,
                Clock = Clock,
                Draw = Draw,
                StoreKey = StoreKey,
                OwnerKey = OwnerKey,
            }
        );

    /// <summary>
    /// The new server works over the same Folder and so finds the players of the old one. Server is
    /// another object afterwards, and its ApiUrl has to be read again.
    /// </summary>
    public async Task Restart()
    {
        await Server.DisposeAsync();
        await Start();
    }

    /// <summary>Reads a copy of the content from now on, after it was changed.</summary>
    public void ChangeContent(string sql, string file = "data.sqlite")
    {
        // The copy lies inside Folder and is deleted with it. Each call copies the shared content
        // afresh over the last copy, so changes from two calls do not add up.
        string folder = Directory.CreateDirectory(Path.Combine(Folder, "content")).FullName;
        Copy(Content.Value, folder, sql, file);
        ContentFolder = folder;
    }

    private static void Copy(string content, string folder, string sql, string changed = "data.sqlite")
    {
        foreach (string file in Directory.GetFiles(content, "*.sqlite"))
            File.Copy(file, Path.Combine(folder, Path.GetFileName(file)), overwrite: true);
        // Without pooling, closing the connection also lets go of the file, which is copied,
        // opened by a server or deleted later.
        using var database = new SqliteConnection($"Data Source={Path.Combine(folder, changed)};Pooling=False");
        database.Open();
        using var command = database.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }

    public Task<string> ReadNotes(string name) => File.ReadAllTextAsync(Path.Combine(Folder, "notes", name + ".jsonl"));

    public async ValueTask DisposeAsync()
    {
        // The server stops before the folder under it is deleted.
        await Server.DisposeAsync();
        Directory.Delete(Folder, recursive: true);
    }
}

/// <summary>Keeps warnings and errors.</summary>
internal sealed class Notes : ILogSink
{
    public List<string> Lines { get; } = [];

    public void Write(LogType type, string text)
    {
        // Plain log lines are dropped. The lock is there because a server can write from several
        // threads at once.
        if (type != LogType.Log)
            lock (Lines)
                Lines.Add(text);
    }
}

/// <summary>The game's side without a screen: host, model and backend client, from the first address to the running senders.</summary>
internal sealed class TestClient : CommonApplication, IDisposable
{
    private readonly HeadlessHost _run = new() { ExpectsErrors = true };
    private readonly ErrorKeeper _errors = new();
    private readonly DirectoryInfo _files = Directory.CreateTempSubdirectory("quarrymoor-locations-");

    public TestClient(string apiUrl, string device)
    {
        // The order counts: the model is there only after AddContexts, the error chain needs the
        // model, and the backend client needs the chain. The endpoints come last, since fetching
        // them needs the client and the tick handler.
        Log.Use(Notes);
        AddContexts();
        Model = GetContext<GameModelContext>();
        // ErrorKeeper stands first in the chain: it keeps failed responses and hands successful
        // ones on to the executor.
        _errors.SetSuccessor(new CommandsExecutor(Model));
        Backend = new BackendFacade(_run.Host, "", new ClientInformation("none", "0.1"), device, _errors);
        Model.Clock = Backend.BackendTime;
        // The backend client is updated before the model ticks. Both stand still unless the host
        // is stepped, as Do and Settle do.
        _run.Host.On(Phase.Tick, () =>
        {
            Backend.Update();
            TickUpdate();
        });
        EventAggregator.Register<PlayerModel.PlayerLocationChangedEvent>(e =>
            Model.Process(new MapIslandDataUpdateInput(e.LocationId), GameModelContext.CommandProcessorType.Client)
        );
        Do(() => Backend.GetEndpointsAsync(apiUrl));
    }

    public GameModelContext Model { get; }
    public BackendFacade Backend { get; }
    public Notes Notes { get; } = new();
    public List<ErrorData> Errors => _errors.Errors;

    /// <summary>
    /// Without an identity the device id is used, so two clients made with the same device name log
    /// in as the same player.
    /// </summary>
    public TestClient Play(string type = LoginType.DeviceId, string? identity = null) => Play(new(type, identity ?? Backend.DeviceId));

    public TestClient Play(LoginRequestData login)
    {
        Do(() => Backend.LoginAsync(login));
        // A refused login leaves no session. The client comes back without a loaded player, so
        // that a test can look at Errors.
        if (Backend.GetSessionData() == null)
            return this;
        // Do wants a task with a result, and the 0 is merely there to give it one.
        Do(async () =>
        {
            await Backend.StartGameAsync();
            return 0;
        });
        var data = new InitialData();
        Do(() => Backend.LoadInitialData(data));
        // Definitions come before the player's data, which refers to them. The reporter is put in
        // last, so that loading is not itself reported to the backend as play.
        Model.LoadDefinitionDatabase("1", TestBackend.Database);
        Model.LoadPlayerData(data);
        Backend.InitSenders();
        Model.InjectNetworkProcessor(new CommandReporter(Backend));
        return this;
    }

    /// <summary>
    /// Tells whether the client's own model took the command. What the backend makes of it shows
    /// after Settle.
    /// </summary>
    public bool Run(ICommandInputData input) => Model.Process(input, GameModelContext.CommandProcessorType.Server);

    /// <summary>Until everything has been sent and answered.</summary>
    public void Settle()
    {
        Backend.SendNow();
        _run.RunUntil(() => Backend.IsEverythingSent, 600);
    }

    /// <summary>Waits for the state of the player's location, fetches what is written about it, and begins to play there.</summary>
    public IReadOnlyLocationModel Arrive()
    {
        // The visit has to be answered first, because the state of the location comes from the
        // backend.
        Settle();
        var id = Model.PlayerModelReadOnly.LastVisitedLocationDefinitionId!;
        string url = Do(Backend.GetDefinitionsAsync).Data!.LocationsUrl;
        // A failed download gives null instead of bytes.
        var files = new LocationDefinitionsManager(
            async address => await Backend.DownloadDefinitionsAsync(address) is { Success: true } file ? new(file.Bytes!) : null,
            _files.FullName,
            () => url
        );
        // The definitions are read in full before the location gets them, and the location has
        // them before InitModel builds on them.
        var definitions = new LocationDefinitionsSQLite(Do(() => files.GetSqliteDataService(id, silent: false))!);
        definitions.InitAll();
        var location = (LocationModel)Model.GetLocation(id)!;
        location.SetupDefinitions(definitions, createIndexationStructures: true);
        location.InitModel();
        return location;
    }

    /// <summary>As the screen does it, but at once.</summary>
    public void PlayScripts(IReadOnlyLocationModel location, Happening? also = null)
    {
        var stage = new NullStage(Model);
        stage.QueueManager.InitializeLocation(location);
        // Announced before the scripts are told, so that those waiting for this happening are
        // among them.
        if (also is { } happening)
            stage.QueueManager.Announce(happening);
        stage.QueueManager.TellScripts();
        stage.QueueManager.Finish();
    }

    /// <summary>The same location as the backend has it.</summary>
    public string AskForLocation(string id)
    {
        // Asks the backend directly, past the client's model. The answer is written by the same
        // Json.Write that tests use on their own session data, so the two texts can be compared. A
        // location the backend does not give comes out as "null".
        string url = Backend.GetUrl(ThornEndpoints.Location).Replace(":location_definition_id", id);
        return Json.Write(Do(() => Backend.RequestSender.SendGetAsync<LocationResponse>(url)).Data);
    }

    private sealed class LocationResponse : ResponseData
    {
        public LocationSessionData? Data { get; set; }
    }

    public void LogUntilItHasArrived(string text)
    {
        // The handler is in place for this one line and is gone before the wait begins.
        using (new BackendLogHandler(LogLevel.Warning, Backend, _run.Host))
            _run.Host.Log.Warning(text);
        _run.RunUntil(() => Backend.AreLogsSent, 600);
    }

    /// <summary>
    /// Runs an asynchronous call to its end from a synchronous test, by stepping the host, which
    /// the call needs to make progress. It must not be awaited by blocking, since nobody would step
    /// the host then.
    /// </summary>
    public T Do<T>(Func<Task<T>> call)
    {
        T? result = default;
        bool done = false;
        void Start()
        {
            // Start takes itself off the phase first, so that the call is made once and not on
            // every update.
            _run.Host.Off(Phase.Update, Start);
            Await().Forget();
        }
        async Task Await()
        {
            try
            {
                result = await call();
            }
            finally
            {
                // Also set when the call throws, so that the wait ends then and does not run to
                // its limit.
                done = true;
            }
        }
        _run.Host.On(Phase.Update, Start);
        _run.RunUntil(() => done, 600);
        return result!;
    }

    /// <summary>All records of the player as JSON.</summary>
    public SortedDictionary<string, string> Records() =>
        new(
            Model
                .GetPlayerData()
                .ToDictionary(r => r.Key, r => System.Text.Json.JsonSerializer.Serialize(r.Value, r.Value.GetType(), Json.Options))
        );

    public override void AddContexts() => AddContext<GameModelContext>();

    public override void Restart() { }

    /// <summary>
    /// Hides the base method. As the class names IDisposable again, a using statement ends up here.
    /// The backend client goes before the host that drives it, and the downloaded files go last.
    /// </summary>
    public new void Dispose()
    {
        Backend.Dispose();
        base.Dispose();
        _run.Dispose();
        _files.Delete(recursive: true);
    }

    private sealed class ErrorKeeper : ResponseDataHandler
    {
        public List<ErrorData> Errors { get; } = [];

        /// <summary>
        /// A failure stops here and does not reach the successor.
        /// </summary>
        public override void HandleResponseData(ResponseData responseData)
        {
            if (responseData.Success)
                PassOn(responseData);
            else
                Errors.Add(responseData.Error);
        }
    }
}
