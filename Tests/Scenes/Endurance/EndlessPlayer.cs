using System.Text.Json;
using System.Text.RegularExpressions;
using Microsoft.Data.Sqlite;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Evening;
using Quarrymoor.Scenes.Location;
using Quarrymoor.Scenes.Popups;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Levels;
using Quarrymoor.Ui.Map;
using Quarrymoor.Ui.Quests;
using Quarrymoor.Ui.Shop;
using Quarrymoor.Ui.Workshop;
using Quarrymoor.World.Popups;
using Quarrymoor.World.Screens;

namespace Quarrymoor.Scenes.Endurance;

/// <summary>
/// Plays the whole game at random for as long as it is asked to: works in one place after the other, wanders through the camp, the map and
/// the popups with the tester of the workshop, takes what is offered or leaves it, and now and then the game ends, is killed, or begins
/// anew. After each stay both sides must hold the same records, the player must be able to do something, and nothing may have been refused
/// or logged as an error.
/// </summary>
internal sealed partial class EndlessPlayer(int seed) : BothSides, IDisposable
{
    /// <summary>Lunch, tallies, lampstones, dust, marks for some levels, and what the camp is built of.</summary>
    private static readonly (int Material, int Amount)[] Riches =
    [
        (3, 1000),
        (10002, 3000),
        (2, 90),
        (10, 40),
        (1, 580),
        .. Enumerable.Range(101, 6).Select(static m => (m, 40)),
    ];
    private const string Camp = "the camp",
        Map = "the map";

    private readonly Random _random = new(seed);
    private readonly string[] _places = [.. GamePlace.All];
    private readonly List<string> _refused = [];
    private readonly EveningClock _clock = new(new(2026, 3, 3, 18, 0, 0, DateTimeKind.Utc));
    private double _before;

    public Playing Play { get; private set; } = null!;

    /// <summary>Seconds of the game's own time, in all lives.</summary>
    public double Played => _before + Play.Host.Clock.Time;
    public int Lives { get; private set; } = 1;
    public int Stays { get; private set; }

    public void Begin()
    {
        string content = GamePlace.Folder("gatehouseyard");
        OpenCages(content);
        Next(new(content: content, backendClock: _clock));
        Play.Enter();
        Next(Play.Reopen());
        Play.OpenEveryPlace();
        Play.Enter();
    }

    /// <summary>Nobody solves a puzzle by chance: the way to its heavy chests is free.</summary>
    private static void OpenCages(string content)
    {
        foreach (string place in Directory.GetFiles(content, "location-*.sqlite"))
        {
            using var database = new SqliteConnection($"Data Source={place};Pooling=False");
            database.Open();
            using var command = new SqliteCommand("UPDATE location_tile SET is_enabled = 1 WHERE id LIKE '%cage'", database);
            command.ExecuteNonQuery();
        }
    }

    /// <summary>Whoever can pay finds more to do, and everybody asks for something again, though all places are open.</summary>
    public void GrowRich()
    {
        Next(Play.Reopen());
        Play.OpenEveryPlace(isAskedAgain: true);
        Play.Write(
            "material",
            JsonSerializer.Serialize(new { Materials = Riches.Select(static r => new { MaterialDefinitionId = r.Material, r.Amount }) })
        );
        Play.Enter();
    }

    private void Next(Playing next)
    {
        if (Play != null)
            (_before, Lives) = (Played, Lives + 1);
        Play = next;
        _clock.Follow(next.Host);
        next.Host.Log.Written += e =>
        {
            if (e.Text.Contains("was refused", StringComparison.Ordinal))
                lock (_refused)
                    _refused.Add(e.Text);
        };
    }

    /// <summary>Goes somewhere, is busy there, and perhaps the game ends.</summary>
    public void Stay()
    {
        Stays++;
        if (_story.Count > 60)
            _story.RemoveRange(0, _story.Count - 60);
        string place = _random.Next(10) switch
        {
            0 => Camp,
            1 => Map,
            _ => AnyPlace(),
        };
        GoTo(place);
        // a puzzle that is over leads to the camp
        for (int tasks = !HasArrived(Play) ? 0 : _random.Next(12); tasks > 0; tasks--)
            Work(Play, _random);
        if (place == Camp || _random.Next(4) == 0)
            LiveInTheCamp();
        for (int meetings = _random.Next(5); meetings > 0; meetings--)
            Meet();
        Play.Run.Step(2);
        Play.Run.RunUntil(() => HasGame && Play.Host.Root.GetBelow<AutoTesterBehaviour>() != null, 60);
        OpenSomething();
        TapAround(5 + _random.Next(25));
        ComeToRest();
        AssertNobodyIsStuck();
        Compare();
        int end = _random.Next(8);
        if (end == 0)
            BeginAnew();
        else if (end < 3)
        {
            GoTo(AnyPlaceOfTheStory());
            for (int tasks = 1 + _random.Next(5); tasks > 0; tasks--)
                Work(Play, _random);
            Next(Leave(Play, end));
        }
    }

    /// <summary>All places, and the two screens beside them.</summary>
    public IEnumerable<string> Everywhere => _places.Append(Camp).Append(Map);

    public void GoTo(string place)
    {
        _story.Add($"to {place}");
        // what scripts do after the same place was asked for anew belongs to neither visit
        if (IsIn(place))
            Play.Run.RunUntil(() => !Play.Presentation.LocationInitializerManagerBehaviour!.QueueManager.IsAnythingToSee(), 60);
        InAFrame(Play, () =>
        {
            if (place == Camp)
                Play.Presentation.LoadCamp();
            else if (place == Map)
                Play.Presentation.LoadMap();
            else
                Play.Presentation.VisitLocation(new(place));
        });
        Play.Run.Run(.2);
        ComeToRest();
    }

    private bool IsIn(string place) =>
        HasArrived(Play) && Play.Presentation.LocationInitializerManagerBehaviour!.GetLocationId() == new LocationId(place);

    /// <summary>The program ends there and starts again.</summary>
    public void StartAgainIn(string place)
    {
        GoTo(place);
        Next(Leave(Play, 1));
        ComeToRest();
    }

    /// <summary>A puzzle of another day is not where one goes on.</summary>
    private string AnyPlaceOfTheStory()
    {
        string place;
        do place = AnyPlace();
        while (Play.Presentation.GameModelContext.Definitions.GetDailyPuzzleChallengeLocationDefinitionByLocationId(new(place)) != null);
        return place;
    }

    /// <summary>Of the puzzles it is mostly the one of today: the others are shut.</summary>
    private string AnyPlace()
    {
        string place = _places[_random.Next(_places.Length)];
        var game = Play.Presentation.GameModelContext;
        return
            game.Definitions.GetDailyPuzzleChallengeLocationDefinitionByLocationId(new(place)) != null
            && _random.Next(4) > 0
            && game.DailyPuzzleChallengesModelReadOnly.GetAllDPCs() is [.., var today]
            && game.Definitions.GetDailyPuzzleChallengeLocationDefinitionByDpcId(today.ChallengeDefinitionId) is [var at, ..]
            ? at.LocationId.Id
            : place;
    }

    private void OpenSomething()
    {
        var plain = EveryPopup.Types.Where(static t => t.IsSubclassOf(typeof(PlainPopup))).ToArray();
        Open(plain[_random.Next(plain.Length)]);
    }

    private void Open(Type popup)
    {
        _story.Add(popup.Name);
        InAFrame(Play, () => Play.Presentation.PopupManager.Open(popup));
    }

    /// <summary>Anything can happen here: journeys, purchases, another language, a restart.</summary>
    private void TapAround(double seconds)
    {
        _story.Add("taps around");
        var tester = AutoTesterBehaviour.Of(Play.Host);
        InAFrame(Play, tester.Begin);
        for (double t = 0; t < seconds; t += SlowFrame)
            Play.Host.RunFrame(SlowFrame);
        if (tester.Alive())
            InAFrame(Play, tester.StopTesting);
    }

    private void BeginAnew()
    {
        _story.Add("begins anew");
        var before = Play.Application;
        InAFrame(Play, Play.Application.Restart);
        Play.Run.RunUntil(() => Play.Host.Get<ApplicationHolder>().Application is { } now && now != before, 30);
        Play.Enter();
    }

    /// <summary>Nothing is on its way, no popup is open or waits, and the backend knows everything.</summary>
    private void ComeToRest()
    {
        for (int calm = 0, busy = 0; calm < 3; calm++)
        {
            if (busy++ > 200)
                throw new InvalidOperationException($"{this}\nIt never comes to rest: {Shown()}{(IsHolding ? " with full hands" : "")}");
            try
            {
                Play.Run.RunUntil(IsThere, 60);
            }
            catch (TimeoutException e)
            {
                throw new InvalidOperationException($"{this}\nThe game does not go on: {Shown()}", e);
            }
            if (Play.Presentation.PopupManager.GetVisibleInstances() is { Count: > 0 } open)
            {
                calm = 0;
                // whatever is not answered is closed, and comes back another time if it must
                if (!Play.HasReward && _random.Next(2) == 0)
                    Answer();
                else if (open.TrueForAll(static p => p.IsClosing || IsReward(p)))
                    Play.TakeRewards(); // they come back until somebody does
                else
                    InAFrame(Play, () => open.FindAll(static p => !IsReward(p))
                            .ForEach(static p =>
                            {
                                if (p is ShopPackReceivedPopupBehaviour bought)
                                    bought.OnBackButtonPressed(); // so does this one
                                else
                                    p.OnClosePopup();
                            }));
            }
            else if (busy > 20 && IsHolding)
                Work(Play, _random); // nobody is thanked with full hands
            Play.Run.Run(.3);
            if (!IsThere() || !Play.Main.ThornBackend.IsEverythingSent || PopupQueueBehaviour.IsAnyDue)
                calm = 0;
        }
        if (Play.Run.Errors.Count > 0)
            throw new InvalidOperationException($"{this}\n{string.Join('\n', Play.Run.Errors)}");
        if (_refused.Count > 0)
            throw new InvalidOperationException($"{this}\n{string.Join('\n', _refused)}");
    }

    private bool IsHolding =>
        HasArrived(Play) && Play.Presentation.LocationInitializerManagerBehaviour!.Player?.LocationActorComponent.DraggableData != null;

    private static bool IsReward(PopupBehaviour popup) =>
        popup is LevelUpPopupBehaviour or QuestCompletedPopupBehaviour or LocationCompletionPopupBehaviour;

    private string Shown() => string.Join(", ", Play.Presentation.PopupManager.GetVisibleInstances().Select(static p => p.GetType().Name));

    private bool IsThere()
    {
        if (Play.Host.Get<ApplicationHolder>().Application?.FindContext<World.PresentationContext>() == null)
            return false;
        var scenes = Play.Host.Get<SceneList>();
        return !Play.Has<LoadingPopupBehaviour>()
            && !scenes.IsLoaded(Game.GameScenes.Start)
            && (HasArrived(Play) || scenes.IsLoaded(SceneLoader.SceneName.CampScene) || scenes.IsLoaded(SceneLoader.SceneName.MapScene));
    }

    // ---- both sides

    private void Compare()
    {
        var ours = Play
            .Presentation.GameModelContext.GetPlayerData()
            .ToDictionary(static r => r.Key, static r => Plain(JsonSerializer.Serialize(r.Value, r.Value.GetType(), Json.Options)));
        var theirs = Stored();
        foreach (var (name, here) in ours)
            if (theirs.GetValueOrDefault(name) is var there && here != there)
                throw new InvalidOperationException($"{this}\n{name} differs.\nhere:  {here}\nthere: {there}");
    }

    /// <summary>Energy and moments come from clocks that are not quite the same.</summary>
    private static string Plain(string json) => Regex.Replace(json, @"\d{4}-\d\d-\d\dT[\d:.]+Z|(?<=""RecordedAt"":"")0", "");

    private Dictionary<string, string> Stored()
    {
        string file = Path.Combine(Play.Host.Get<Application>().DataFolder.File("backend"), "backend.sqlite");
        using var database = new SqliteConnection($"Data Source={file};Pooling=False");
        database.Open();
        using var command = new SqliteCommand("SELECT name, json FROM record", database);
        using var reader = command.ExecuteReader();
        var records = new Dictionary<string, string>();
        while (reader.Read())
            records.Add(reader.GetString(0), Plain(reader.GetString(1)));
        return records;
    }

    public override string ToString() => $"stay {Stays}, life {Lives}, seed {seed}: {string.Join(", ", _story)}";

    public void Dispose()
    {
        try
        {
            Play.Dispose();
        }
        catch (InvalidOperationException e)
        {
            throw new InvalidOperationException($"{this}\n{e.Message}", e);
        }
    }
}
