/*
 * Makes a random but repeatable script for a location: actions a0, a1 and so on, triggers that
 * call them, and the tiles, conditions and states they refer to. The constructor draws everything
 * from one seed and keeps it as functions that add rows, which AddTo runs for each location that
 * is built. Beside the rows it notes in _calls what may set off what, and Write uses this to
 * reject scripts that could run in a circle. The order of the random draws decides what a seed
 * means, so a changed draw gives other scripts for the same seeds.
 */
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Utilities;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Rules.Actions;

/// <summary>
/// Triggers on everything that stands in <see cref="Map"/>, and a few actions of any kind that answer them. Scripts that would call
/// themselves are written anew: those end with a log line, on each side when it notices.
/// </summary>
internal sealed class RandomScript
{
    /// <summary>
    /// A tile's id is its letter, column and row, with rows counted from the last string: "D2x4" is
    /// in the first string and "L0x0" in the last.
    /// </summary>
    public static readonly string[] Map = ["..D..K..E", "x.O.T..a.", "@VM.a.px.", ".l.V.$..B", "L..#s..v."];

    /// <summary>What actions do their work on: the first word that their name contains counts. Unplaced things stand in a corner.</summary>
    private static readonly (string Word, string[] Tiles)[] Things =
    [
        ("actor", ["g7x3", "g0x1", "g4x2", "g7x4"]),
        ("door", ["D2x4", "K5x4"]),
        ("lever", ["V1x2", "V3x1"]),
        ("button", ["button"]),
        ("destroy_tile", ["x0x3", "x7x2"]),
        ("bool_counter", ["yes"]),
        ("counter", ["count"]),
        ("random_value", ["dice"]),
        ("dragga", ["O2x3"]),
        ("rotat", ["T4x3"]),
        ("height", ["l1x1"]),
        ("lock", ["V3x1", "D2x4", "O2x3", "B8x1", "#3x0"]),
        ("loot", ["$5x1", "wool"]),
        ("price", ["x7x2", "wool"]),
        ("ladder", ["L0x0"]),
        ("entrance", ["E8x4"]),
        ("laser", ["s4x0"]),
        ("valve", ["v7x0"]),
        ("vision", ["mist"]),
        ("asset", ["sign"]),
        ("loop", ["sign"]),
        ("decoration", ["sign"]),
    ];

    private static readonly (string Tile, string What)[] Events =
    [
        ("V1x2", "LeverWasEnabled"),
        ("V1x2", "LeverWasDisabled"),
        ("V3x1", "LeverWasEnabled"),
        ("D2x4", "DoorWasOpened"),
        ("x0x3", "TileWasDestroyed"),
        ("$5x1", "ChestWasOpened"),
        ("count", "CounterWasChanged"),
        ("O2x3", "DraggableWasGrabbed"),
        ("O2x3", "DraggableWasReleased"),
        ("T4x3", "TileWasRotated"),
    ];

    private const string Area = "area";

    /// <summary>What quests ask for: scripts give it and take it back again.</summary>
    private static readonly string[] Exchanges = ["process_loot", "process_price"];

    private readonly Random _random;
    /// <summary>
    /// Furnish comes first, so the common tiles, conditions and states are added before the rows of
    /// the script.
    /// </summary>
    private readonly List<Action<LocationRows>> _rows = [Furnish];
    /// <summary>
    /// From an action, a tile or the area to whatever it may set off. Tiles are in it because an
    /// action that changes a tile can fire the triggers on that tile.
    /// </summary>
    private readonly Dictionary<string, List<string>> _calls = [];
    private readonly List<string> _text = [];
    private readonly string[] _ids;

    private RandomScript(int seed)
    {
        _random = new(seed);
        // Three to six actions, so a1 is there in every script; the decoration state "more" calls
        // it by name.
        _ids = [.. Enumerable.Range(0, _random.Next(3, 7)).Select(static i => $"a{i}")];
        // Sorted, so that a seed picks the same actions in whatever order the names are listed.
        string[] names = [.. ScriptedActions.Names.Order(StringComparer.Ordinal)];
        foreach (string id in _ids)
            AddAction(id, Any(_random.Next(5) == 0 ? Exchanges : names));
        foreach (var (tile, what) in Events)
            if (_random.Next(4) > 0)
                AddTrigger(tile, what);
        AddArea();
    }

    /// <summary>
    /// Tries further seeds until a script has no circle. The step is large so that a retry does not
    /// land on a neighbour's script: seed 17 goes on with 1000020, not with 18.
    /// </summary>
    public static RandomScript Write(int seed)
    {
        for (int again = 0; ; again++)
            if (new RandomScript(seed + again * 1_000_003) is { CallsItself: false } script)
                return script;
    }

    /// <summary>
    /// Can be called for several locations: both sides of a test get the same script.
    /// </summary>
    public void AddTo(LocationRows rows) => _rows.ForEach(add => add(rows));

    public override string ToString() => string.Join('\n', _text);

    /// <summary>
    /// Needs at least one choice. A value that is repeated among the choices is drawn more often,
    /// which is how the callers set their odds.
    /// </summary>
    private T Any<T>(params T[] all) => all[_random.Next(all.Length)];

    // ---- what there is

    private static void Furnish(LocationRows rows)
    {
        void Add(string id, TileTypeEnum type) =>
            rows.Tiles.Add(
                new()
                {
                    IdRaw = id,
                    LocationIdRaw = "stretch",
                    TileTypeRaw = (int)type,
                    MaxValue = 7,
                }
            );
        Add("count", TileTypeEnum.Counter);
        Add("yes", TileTypeEnum.BoolCounter);
        Add("dice", TileTypeEnum.RandomCounter);
        Add("sign", TileTypeEnum.Decoration);
        Add("mist", TileTypeEnum.Vision);
        Add("button", TileTypeEnum.Button);
        AddWool(rows);
        // Fills in the fields for every type of condition at once, whichever type is asked for.
        // The ids 1 to 5 are those that AddAction draws from.
        void Condition(int id, string type, string? tile = null) =>
            rows.Conditions.Add(
                new()
                {
                    Id = id,
                    ConditionTypeRaw = type,
                    TileIdRaw = tile,
                    QuestObjectiveIdRaw = RandomQuests.SomeObjective,
                    QuestStepIdRaw = RandomQuests.SomeStep,
                    MaterialId = RandomQuests.Wool,
                    MaterialAmount = 1,
                }
            );
        Condition(1, "is_bool_counter_enabled", "yes");
        Condition(2, "is_bool_counter_disabled", "yes");
        Condition(3, "is_quest_objective_completed");
        Condition(4, "is_quest_step_completed");
        Condition(5, "is_player_material_amount_equal");
        void State(string id, string payload) => rows.DecorationStates.Add(new() { Id = id, PayloadRaw = payload });
        State(
            "aside",
            """{"ActionType":0,"Time":1,"IsRelative":true,"FinalPosition":{"DecorationActionPositionTypeRaw":1,"Absolute":{"x":1,"y":0,"z":0}}}"""
        );
        State("turn", """{"ActionType":2,"Time":1,"IsRelative":true,"IsAxisY":true,"FinalRotation":{"x":0,"y":90,"z":0}}""");
        State("more", """{"ActionType":16,"Actions":["a1"],"Delays":[0.5]}""");
    }

    /// <summary>Something that holds a tuft of wool and costs one; a chest holds one, too.</summary>
    internal static void AddWool(LocationRows rows)
    {
        rows.Tiles.Add(
            new()
            {
                IdRaw = "wool",
                LocationIdRaw = "stretch",
                TileTypeRaw = (int)TileTypeEnum.Loot,
            }
        );
        // Includes the tile added just above. The chest gets its wool only if its row is already
        // in the table at this point.
        foreach (var tile in rows.Tiles)
            if (tile.IdRaw is "wool" or "$5x1")
                (tile.DynamicLootRaw, tile.DynamicPriceRaw) = ("""["wool"]""", """["wool"]""");
        rows.Loot.Add(new() { IdRaw = "wool", RewardsJson = $$"""{"Items":[{"Id":"1","Value":"{{RandomQuests.Wool}}","Amount":"1"}]}""" });
        rows.Prices.Add(new() { Id = "wool", PricesJson = $$"""{"Items":[{"Id":1,"Value":{{RandomQuests.Wool}},"Amount":1}]}""" });
    }

    // ---- what it does

    private void AddAction(string id, string name)
    {
        // When no word fits, Find gives an empty pair whose Tiles is null. That is accepted for
        // actions that need no tile, while the others stop the test, so a new kind of action
        // cannot go untested unnoticed.
        var tiles = Array.Find(Things, t => name.Contains(t.Word)).Tiles;
        if (tiles == null && ScriptedActions.Get(name)!.IsPerTile)
            throw new InvalidOperationException($"Please say in Things what {name} can be done to.");
        string? tile = tiles == null ? null : Any(tiles);
        // The two called actions may be the same one. An action with "unset" in its name gets
        // "turn" where others get "more", so it never refers to the state that calls a1.
        string[] called = [Any(_ids), Any(_ids)],
            looks = Any<string[]>(["aside"], ["turn"], [name.Contains("unset") ? "turn" : "more"], ["aside", "turn"]);
        var row = new LocationActionDefinition
        {
            Id = id,
            NameString = name,
            TileIdRaw = tile,
            ActorIdRaw = name.Contains("actor") ? WhoCan(name) : null,
            ActorStateIdRaw = Any("welcome", "bubble"),
            ActionIdsRaw = name.Contains("action") ? Json.Write(called) : null,
            DelaysRaw = Json.Write(new[] { Delay(), Delay() }),
            SequenceRaw = Sequence(),
            ConditionId = Any(0, 0, 0, 0, 0, 1, 2, 3, 4, 5),
            ActionRunCount = Any(0, 0, 0, 0, 1, 2),
            Value = 1,
            Height = 10,
            DestinationTileIdRaw = Any("g3x3", "g6x3", "g1x4"),
            ActorDestinationTileIdRaw = Any("g5x3", "g6x4"),
            RotationRaw = "back",
            RotationDirectionRaw = "right",
            RotationSteps = 1,
            DecorationStatesRaw = Json.Write(looks),
            PayloadRaw = _random.Next(6) == 0 && !name.Contains("sound") ? """{"IsDurationOverride":true,"DurationOverride":0.7}""" : null,
        };
        _rows.Add(rows => rows.Actions.Add(row));
        // From here on the calls are noted generously: an action counts as setting off all that it
        // might. This can reject a harmless script, but a missing entry could let a circle
        // through.
        if (name == "call_actions")
            Calls(id, called);
        if (name.Contains("decoration_state") && looks.Contains("more") || name.Contains("loop"))
            Calls(id, "a1");
        // Closes circles that go through a tile: if a0 works the lever V1x2 and a trigger on V1x2
        // calls a0, the path is a0, V1x2, a0.
        if (tile != null)
            Calls(id, tile);
        // Whoever moves may enter the area, and the stone O2x3 may be grabbed or released on the
        // way, so the triggers of both count as called.
        if (name.Contains("move") || name.Contains("stop"))
            Calls(id, Area, "O2x3");
        _text.Add(
            $"{id}: {name} {tile} {row.ActorIdRaw} {(name.Contains("action") ? row.ActionIdsRaw : "")} {row.DelaysRaw} {row.SequenceRaw}"
                + $" if {row.ConditionId} times {row.ActionRunCount} to {row.DestinationTileIdRaw} {row.ActorDestinationTileIdRaw}"
                + $" {row.ActorStateIdRaw} {row.DecorationStatesRaw} {row.PayloadRaw}"
        );
    }

    /// <summary>The player walks where a script wants; all else is done to somebody whom the player meets.</summary>
    private string WhoCan(string name) => name == "move_actor" ? Any("maud", "maud", "player") : "maud";

    /// <summary>
    /// Half of the delays are zero, so that many actions fall into the same moment.
    /// </summary>
    private float Delay() => Any(0, 0, .3f, 1.2f);

    private string Sequence() => Any("serial", "parallel", "serial_start_with");

    // ---- when it does it

    private void AddTrigger(string tile, string what)
    {
        string[] called = [Any(_ids), Any(_ids), Any(_ids)];
        // Tile and event together make the id, which is unique as long as no pair stands twice in
        // Events.
        var row = new LocationTileActionTriggerDefinition
        {
            Id = tile + what,
            TileIdRaw = tile,
            EventRaw = what,
            ActionsRaw = Json.Write(called),
            DelaysRaw = Json.Write(new[] { Delay(), Delay(), Delay() }),
            SequenceRaw = Sequence(),
        };
        // Noted for the tile and not for the event, so a trigger on enabling a lever also counts
        // for an action that only disables it.
        Calls(tile, called);
        _rows.Add(rows => rows.TileTriggers.Add(row));
        _text.Add($"on {what} of {tile}: {row.ActionsRaw} {row.DelaysRaw} {row.SequenceRaw}");
    }

    private void AddArea()
    {
        string[] called = [Any(_ids), Any(_ids)];
        Calls(Area, called);
        _rows.Add(rows =>
            rows.AreaTriggers.Add(
                new()
                {
                    Id = Area,
                    TriggerAreaIdRaw = Area,
                    EventRaw = "TriggerAreaWasEntered",
                    ActionsRaw = Json.Write(called),
                    DelaysRaw = "[0, 0.4]",
                    SequenceRaw = "serial",
                }
            )
        );
        _text.Add($"on {Area}: {string.Join(", ", called)}");
    }

    // ---- who calls whom

    private void Calls(string caller, params string[] called)
    {
        if (!_calls.TryGetValue(caller, out var all))
            _calls[caller] = all = [];
        all.AddRange(called);
    }

    /// <summary>
    /// Starts from every caller, since a circle need not be reachable from any particular one.
    /// </summary>
    private bool CallsItself => _calls.Keys.Any(c => Leads(c, []));

    /// <summary>
    /// Walks down all calls, with the callers on the present path in above; meeting one of them
    /// again is a circle. A name that calls nothing has no entry and leads nowhere.
    /// </summary>
    private bool Leads(string caller, HashSet<string> above)
    {
        if (!above.Add(caller))
            return true;
        bool leads = _calls.GetValueOrDefault(caller)?.Exists(c => Leads(c, above)) == true;
        // Taken off again on the way back, so that two paths to the same action are no circle: a0
        // may call a1 and a2, and both may call a3.
        above.Remove(caller);
        return leads;
    }
}
