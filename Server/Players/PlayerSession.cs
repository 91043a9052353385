using System.Text.Json;
using Quarrymoor.Model;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;
using Quarrymoor.Server.Daily;
using Quarrymoor.Server.Location;
using Quarrymoor.Server.Storage;

namespace Quarrymoor.Server.Players;

/// <summary>
/// One player's game as the backend plays it: the same model and the same commands, at the times at which the game ran them.
/// What only the backend decides is pushed: it goes into this model exactly as the game will read it, and into the answer.
/// </summary>
internal sealed class PlayerSession : CommonApplication
{
    public const string DiaryRecord = "diary";

    private readonly Store _store;
    private readonly SteadyClock? _steady;
    private readonly CommandTime _time = new();
    private readonly Dictionary<string, string> _saved;
    private readonly List<JsonElement> _pushes = [];

    public PlayerSession(string id, Store store, GameDefinitions definitions, BackendOptions options)
    {
        Locations = new PlayerLocations(this, store, options.ContentFolder);
        Id = id;
        IsDeveloper = options.IsForDevelopers;
        _store = store;
        _steady = options.IsShared ? null : options.Clock as SteadyClock;
        _saved = store.Rows("SELECT name, json FROM record WHERE player = $0", id).ToDictionary(r => r.Item1, r => r.Item2);
        Diary = _saved.TryGetValue(DiaryRecord, out string? diary) ? Json.Read<Diary>(diary)! : new();
        IsTimeSure = _steady != null && GoesOn(_steady);
        _time.Now = options.Clock.GetUtcNow().UtcDateTime;
        AddContexts();
        DeedRules.Listen(this);
        GivenLunch.Listen(this);
        (Model.Clock, Model.IsBackend) = (_time, true);
        Model.ShareDefinitions(definitions);
        Model.LoadPlayerData(_saved.Count == 0 ? NewPlayer.Create(id, definitions, _time.Now) : Read(_saved));
    }

    public string Id { get; }
    public bool IsDeveloper { get; }

    /// <summary>Walks through walls, digs from afar, sets places back: whoever builds the game may, too.</summary>
    public bool IsTester => IsDeveloper || Model.PlayerModelReadOnly.IsTester;
    public GameModelContext Model { get; private set; } = null!;
    public PlayerLocations Locations { get; }
    public Diary Diary { get; }

    /// <summary>Since this player was here before only time has passed, whatever the clock was set to.</summary>
    public bool IsTimeSure { get; }

    public override void AddContexts() => Model = AddContext<GameModelContext>();

    public override void Restart() { }

    /// <summary>Time goes on to when a command ran, but neither back nor beyond the present.</summary>
    public void GoTo(DateTime time, DateTime present)
    {
        if (time > present)
            time = present;
        if (time > _time.Now)
            _time.Now = time;
    }

    /// <summary>
    /// While the machine runs, its clock never goes back. It may go ahead until a day has come, since one without a battery is right only when
    /// somebody has told it the time; from then on the next day comes when a day has passed.
    /// </summary>
    /// <returns>whether the clock of before goes on</returns>
    private bool GoesOn(SteadyClock clock)
    {
        bool isSameRun = clock.Run.Length > 0 && clock.Run == Diary.Run;
        if (!isSameRun || !Diary.HasRunBroughtDay)
            Diary.ClockLacks = clock.GoOnFrom(Diary.LastSeen, Diary.ClockLacks);
        if (isSameRun && (Diary.HasRunBroughtDay || clock.Began < Diary.RunBegan - SteadyClock.Leap))
        {
            clock.Hold(Diary.RunBegan);
            return true;
        }
        (Diary.Run, Diary.RunBegan, Diary.HasRunBroughtDay) = (clock.Run, clock.Began, false);
        return false;
    }

    /// <summary>A day has come: see <see cref="GoesOn"/>.</summary>
    public void HoldClock()
    {
        if (_steady is not { Run.Length: > 0 } || Diary.ClockLacks != default)
            return;
        (Diary.RunBegan, Diary.HasRunBroughtDay) = (_steady.Began, true);
        _steady.Hold(Diary.RunBegan);
    }

    /// <summary>
    /// Runs a command of the game in this model; what it raised has been delivered when this returns. It runs as Client, since as Server it
    /// would be sent on to a backend, and this is the backend.
    /// </summary>
    public bool Run(ICommandInputData input)
    {
        if (input is ILocationInput there)
            Locations.Touch(there.LocationDefinitionId);
        bool done = Model.Process(input, GameModelContext.CommandProcessorType.Client);
        EventAggregator.DispatchAsyncEvents();
        return done;
    }

    public void Push(string command, ICommandData data)
    {
        var pushed = JsonSerializer.SerializeToElement(new CommandDataEnvelope(command, Guid.NewGuid().ToString("N"), data), Json.Options);
        pushed.Deserialize<CommandDataEnvelope>(Json.Options)!.Execute(Model);
        EventAggregator.DispatchAsyncEvents();
        _pushes.Add(pushed);
    }

    /// <summary>For what a player can get only once.</summary>
    /// <returns>whether this is the first time</returns>
    public bool IsFirst(string what) => _store.Run("INSERT OR IGNORE INTO once VALUES ($0, $1)", Id, what) > 0;

    public JsonElement[] TakePushes()
    {
        var taken = _pushes.ToArray();
        _pushes.Clear();
        return taken;
    }

    /// <summary>Writes the records that have changed.</summary>
    public void Save()
    {
        Locations.Save();
        foreach (var (name, record) in Model.GetPlayerData().Append(new(DiaryRecord, Diary)))
        {
            string json = JsonSerializer.Serialize(record, record.GetType(), Json.Options);
            if (_saved.TryGetValue(name, out var before) && before == json)
                continue;
            _store.Games.Write(Id, Games.Record, name, json);
            _saved[name] = json;
        }
    }

    private static InitialData Read(Dictionary<string, string> saved)
    {
        var data = new InitialData();
        foreach (var (name, json) in saved)
            if (ModelCatalogue.Records.TryGetValue(name, out var type))
                data[name] = JsonSerializer.Deserialize(json, type, Json.Options)!;
        return data;
    }

    private sealed class CommandTime : TimeProvider
    {
        public DateTime Now;

        public override DateTimeOffset GetUtcNow() => Now;
    }
}
