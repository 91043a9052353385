/*
 * Fills the tables of one location from its plan, in the order that Build sets: the location and
 * the drawn cells, then furniture, people, sounds and regions, then scripts and checks, and at the
 * end the location_id of the rows. The steps share _tables and SavedNames, and later ones look up
 * by name what earlier ones added, so they can't be moved freely. What fails under _findings.Try
 * is noted with its line, and the rest of the plan is still read.
 */
using System.Globalization;
using System.Reflection;
using System.Text.RegularExpressions;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.DynamicParameters;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Light;
using YamlDotNet.RepresentationModel;

namespace Quarrymoor.Content.Builder.Locations;

/// <summary>Turns a drawn plan into the rows of its database.</summary>
internal sealed partial class LocationTables
{
    private readonly LocationPlan _plan;
    private readonly ItemNames _items;
    private readonly GameThings _game;
    private readonly Findings _findings;
    private readonly Dictionary<string, TableFile> _tables;

    /// <summary>Cells whose stones hide a find, with their lines; those that had their stone are gone.</summary>
    private readonly Dictionary<(int, int), int> _finds = [];

    public LocationTables(LocationPlan plan, ItemNames items, GameThings game, Findings findings)
    {
        _plan = plan;
        _items = items;
        _game = game;
        _findings = findings;
        // Each table of the schema is there from the start, if only empty, so it can be asked for
        // before it has rows.
        _tables = TableSchema.LocationDatabase.ToDictionary(t => t.Name, t => TableFile.Empty(t, plan.File, findings));
    }

    public IReadOnlyCollection<TableFile> All => _tables.Values;
    public TableFile this[string name] => _tables[name];

    /// <summary>What saved games know by name: things to use or to dig, what people are about, and scripts whose runs count.</summary>
    public HashSet<string> SavedNames { get; } = [];

    public void Build()
    {
        _findings.Try(_plan.File, 1, AddLocation);
        _findings.Try(_plan.File, 1, () =>
        {
            // This comes before the cells, for AddStone takes its cell out of _finds. The brackets
            // around find?.Get matter: without them a plan with no find would skip AsList, too,
            // and the loop would fail on null.
            var find = _plan.Node("find")?.AsMap().Only("loot", "under");
            foreach (var cell in (find?.Get("under")).AsList())
                _finds[_plan.Cell(cell)] = cell.Line();
        });
        for (int z = 0; z < _plan.Depth; z++)
        for (int x = 0; x < _plan.Width; x++)
            _findings.Try(_plan.File, _plan.LineOf(z), () => AddCell(x, z));
        // What is still listed got no stone from any cell: a find under 3 4 ends here if a wall is
        // drawn there.
        foreach (var (cell, line) in _finds)
            _findings.Error(_plan.File, line, $"No cracked stone lies at {_plan.NameOf(cell)} to hide a find.");
        Each("furniture", AddFurniture);
        _findings.Try(_plan.File, 1, CheckFurniture);
        Each("counters", AddCounter);
        Each("actors", new LocationPeople(this, _plan, _game, _items).Add);
        // Sounds come after tiles and actors, since a sound may be placed at one of them by name,
        // and Place searches the rows of both.
        Each("sounds", AddSound);
        var regions = new LocationRegions(this, _plan);
        Each("areas", regions.AddArea);
        Each("water", regions.AddWater);
        Each("mist", regions.AddMist);
        Each("rows", (table, rows) =>
        {
            if (!_tables.TryGetValue(table, out var there))
                throw new FormatException($"There is no table \"{table}\".{Suggestion.For(table, _tables.Keys)}");
            foreach (var row in rows.AsList())
                there.Add(row, _items);
        });
        KeepLight();
        new LocationScripts(this, _plan, _items, _game, _findings).Build();
        new ScriptCheck(this, _plan, _findings).Run();
        KeepStates();
        KeepSounds();
        _findings.Try(_plan.File, 1, CheckSolution);
        // A row added after this would go without its location_id. TryAdd leaves alone one that a
        // row brought with it.
        foreach (var table in All)
            if (table.Schema.Columns.Any(c => c.Name == "location_id"))
                foreach (var row in table.Rows)
                    row.Cells.TryAdd("location_id", (_plan.Id, row.Line));
    }

    /// <summary>
    /// The outer Try is for a section that can't be read at all, the inner one for a single part,
    /// with that part's own line. So one bad sound doesn't keep the next from being added.
    /// </summary>
    private void Each(string section, Action<string, YamlNode> add) => _findings.Try(_plan.File, 1, () =>
        {
            foreach (var (name, part) in _plan.Node(section).Parts())
                _findings.Try(_plan.File, part.Line(), () => add(name, part));
        });

    private void AddLocation()
    {
        // These are the words that a plan may use at its top. A section that Build is to read anew
        // needs its word here, too.
        _plan.Root.Only(
            "name",
            "corner",
            "start",
            "zoom",
            "theme",
            "mood",
            "light",
            "sounds",
            "find",
            "map",
            "heights",
            "things",
            "furniture",
            "actors",
            "areas",
            "water",
            "mist",
            "counters",
            "scripts",
            "solution",
            "rows",
            "renamed"
        );
        // Without a start it is the first A on the map, and with neither it is 0 0, the default of
        // the pair.
        var (x, z) = _plan.Node("start") is { } start ? _plan.Cell(start) : _plan.Cells('A').FirstOrDefault();
        var renamed = _plan.Node("renamed").Parts().ToDictionary(r => r.Name, r => r.Value.AsText());
        // Tap only reads how the steps are written. Whether their names exist is left to
        // CheckSolution, as no tile or actor is there yet.
        var payload = new LevelPayload
        {
            DataVersion = 1,
            Renamed = renamed.Count > 0 ? renamed : null,
            Solution = [.. _plan.Node("solution").AsList().Select(Tap)],
        };
        if (_plan.Node("zoom") is { } zoom)
            payload.Camera = new() { IsZoom = true, Zoom = float.Parse(zoom.AsText(), CultureInfo.InvariantCulture) };
        // AddSound uses the key of the section as the id of its row, so this points to a row that
        // is added later.
        if (_plan.Node("sounds")?.AsMap().Get(Tune) != null)
            payload.Music.DefaultMusicAssetId = new(Tune);
        _tables["location"]
            .Add(
                1,
                ("id", _plan.Id),
                ("name", _plan.Text("name")),
                ("size_x", _plan.Width),
                ("size_y", 5),
                ("size_z", _plan.Depth),
                ("start_position_x", x),
                ("start_position_y", _plan.Height(x, z)),
                ("start_position_z", z),
                ("payload", Json.Write(payload)),
                ("unlit_preset", _plan.Text("mood") ?? "act1-day"),
                ("exported_time", Saved(_plan.File))
            );
        // A wrong mood is noted and not thrown, so the light below is still read.
        if (_plan.Node("mood") is { } mood && !Moods.Contains(mood.AsText()))
            _findings.Error(_plan.File, mood.Line(), $"No light is called \"{mood}\".{Suggestion.For(mood.AsText(), Moods)}");
        if (_plan.Node("light") is { } light)
            _tables["location"].Rows[0].Set("unlit_payload", Light(light), light.Line());
    }

    private static string? Saved(string file) =>
        new FileInfo(Path.Combine(ContentSources.Root, file)) is { Exists: true } written
            ? $"{written.LastWriteTimeUtc:yyyy-MM-dd HH:mm}"
            : null;

    private static readonly HashSet<string> Moods = [.. ContentSources.Light().Keys.Where(static name => name != LightBuilder.Gradients)];

    /// <summary>Every value of the light that a place may change.</summary>
    private static readonly string[] LightValues =
    [
        .. typeof(UnlitControllerExposedLevelParameters)
            .GetProperties()
            .Select(static p => p.GetCustomAttribute<AssetFieldExposedToEditorAttribute>()?.AssetParameterName)
            .OfType<AssetParameterNameEnum>()
            .Concat([
                AssetParameterNameEnum.FOW_IgnoreFow,
                AssetParameterNameEnum.FOW_TintBlur,
                AssetParameterNameEnum.FOW_FadeBlur,
                AssetParameterNameEnum.FOW_DepthRange,
            ])
            .Select(static name => $"{name}"),
    ];

    private static string Light(YamlNode written)
    {
        // A mist value that isn't written, or is no float, falls back to the usual one: with only
        // FOW_TintBlur at .3, FadeBlur is .1 and DepthRange 50. Whatever was written also goes
        // along whole in UnlitExposedParameters.
        var values = Parameters(written.AsMap().Only(LightValues));
        float Mist(AssetParameterNameEnum id, float usual) => values.GetValue((int)id, AssetParameterTypeEnum.Float) as float? ?? usual;
        return Json.Write(
            new UnlitPayload
            {
                IgnoreFOW = values.GetValue((int)AssetParameterNameEnum.FOW_IgnoreFow, AssetParameterTypeEnum.Bool) is true,
                TintBlur = Mist(AssetParameterNameEnum.FOW_TintBlur, .1f),
                FadeBlur = Mist(AssetParameterNameEnum.FOW_FadeBlur, .1f),
                DepthRange = Mist(AssetParameterNameEnum.FOW_DepthRange, 50),
                UnlitExposedParameters = values,
            }
        );
    }

    /// <summary>"lever", "lever from 5 7", "block to 3 4", "block to 3 4 from 1 4", "lock dial 3416".</summary>
    private SolutionTap Tap(YamlNode written)
    {
        var parts = Step().Match(written.AsText());
        if (!parts.Success)
            throw new UnreadableException(
                written,
                $"\"{written}\" is no step of a solution: "
                    + "write it as \"lever\", \"lever from 5 7\", \"block to 3 4\" or \"lock dial 3416\"."
            );
        // The cell 5 7 becomes g5x7, the name that AddGround gives its tile. A part that isn't
        // written gives null.
        TileId? Ground(string part) =>
            parts.Groups[part] is { Success: true, Value: var cell } ? new(GroundAt(_plan.Cell(cell, written))) : null;
        return new(
            parts.Groups["name"].Value,
            Ground("from"),
            Ground("to"),
            parts.Groups["dial"].Success ? int.Parse(parts.Groups["dial"].Value) : null
        );
    }

    /// <summary>
    /// The order is fixed: name, to, from, dial. "block to 3 4 from 1 4" is read, but "block from 1
    /// 4 to 3 4" is not. The name is a single word without spaces or hyphens.
    /// </summary>
    [GeneratedRegex("^(?<name>\\w+)( to (?<to>-?\\d+ -?\\d+))?( from (?<from>-?\\d+ -?\\d+))?( dial (?<dial>\\d+))?$")]
    private static partial Regex Step();

    private void CheckSolution()
    {
        // Tiles of the ground count as known, too, while SavedNames only helps with the
        // suggestion. Just the first word of a step is looked up: "lever from 5 7" asks for lever.
        var known = _tables["location_tile"].Rows.Concat(_tables["location_actor"].Rows).Select(r => $"{r["id"]}").ToHashSet();
        foreach (var tap in _plan.Node("solution").AsList())
            if (tap.AsText().Split(' ')[0] is var name && !known.Contains(name))
                _findings.Error(_plan.File, tap.Line(), $"Nothing here is called \"{name}\".{Suggestion.For(name, SavedNames)}");
    }
}
