using System.Globalization;
using System.Reflection;
using System.Text.RegularExpressions;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Art.Models.Things;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.DynamicParameters;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Light;
using Quarrymoor.World.Location.Effects;
using Quarrymoor.World.Location.Tiles;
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
        (_plan, _items, _game, _findings) = (plan, items, game, findings);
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
            var find = _plan.Node("find")?.AsMap().Only("loot", "under");
            foreach (var cell in (find?.Get("under")).AsList())
                _finds[_plan.Cell(cell)] = cell.Line();
        });
        for (int z = 0; z < _plan.Depth; z++)
        for (int x = 0; x < _plan.Width; x++)
            _findings.Try(_plan.File, _plan.LineOf(z), () => AddCell(x, z));
        foreach (var (cell, line) in _finds)
            _findings.Error(_plan.File, line, $"No cracked stone lies at {_plan.NameOf(cell)} to hide a find.");
        Each("furniture", AddFurniture);
        _findings.Try(_plan.File, 1, CheckFurniture);
        Each("counters", AddCounter);
        Each("actors", new LocationPeople(this, _plan, _game, _items).Add);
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
        foreach (var table in All)
            if (table.Schema.Columns.Any(c => c.Name == "location_id"))
                foreach (var row in table.Rows)
                    row.Cells.TryAdd("location_id", (_plan.Id, row.Line));
    }

    private void Each(string section, Action<string, YamlNode> add) => _findings.Try(_plan.File, 1, () =>
        {
            foreach (var (name, part) in _plan.Node(section).Parts())
                _findings.Try(_plan.File, part.Line(), () => add(name, part));
        });

    private void AddLocation()
    {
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
        var (x, z) = _plan.Node("start") is { } start ? _plan.Cell(start) : _plan.Cells('A').FirstOrDefault();
        var renamed = _plan.Node("renamed").Parts().ToDictionary(r => r.Name, r => r.Value.AsText());
        var payload = new LevelPayload
        {
            DataVersion = 1,
            Renamed = renamed.Count > 0 ? renamed : null,
            Solution = [.. _plan.Node("solution").AsList().Select(Tap)],
        };
        if (_plan.Node("zoom") is { } zoom)
            payload.Camera = new() { IsZoom = true, Zoom = float.Parse(zoom.AsText(), CultureInfo.InvariantCulture) };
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
        TileId? Ground(string part) =>
            parts.Groups[part] is { Success: true, Value: var cell } ? new(GroundAt(_plan.Cell(cell, written))) : null;
        return new(
            parts.Groups["name"].Value,
            Ground("from"),
            Ground("to"),
            parts.Groups["dial"].Success ? int.Parse(parts.Groups["dial"].Value) : null
        );
    }

    [GeneratedRegex("^(?<name>\\w+)( to (?<to>-?\\d+ -?\\d+))?( from (?<from>-?\\d+ -?\\d+))?( dial (?<dial>\\d+))?$")]
    private static partial Regex Step();

    public const string Tune = "tune";

    /// <summary>Heard everywhere, for as long as the place is, unless the plan says from where, how often and when.</summary>
    private void AddSound(string id, YamlNode written)
    {
        var more = written as YamlMappingNode;
        more?.Only("sound", "at", "volume", "times", "waits");
        string name =
            more == null
                ? written.AsText()
                : more.Text("sound") ?? throw new FormatException($"Nobody says how it sounds: {id}: {{ sound: bell }}");
        int times = int.Parse(more?.Text("times") ?? "0", CultureInfo.InvariantCulture);
        var place = more?.Get("at") is { } at ? Place(at.AsText(), at) : null;
        _tables["location_sound"]
            .Add(
                written.Line(),
                ("id", id),
                (
                    "payload",
                    Json.Write(
                        new SoundDefinitionPayload
                        {
                            DefId = new(_game.Sound(name)),
                            IsLooping = times != 1,
                            LoopCount = times,
                            IsLocalized = place != null,
                            EmissionTarget = place,
                            PlaysOnLocationEntered = more?.Says("waits") != true,
                            Volume = float.Parse(more?.Text("volume") ?? "1", CultureInfo.InvariantCulture),
                            SoundTypeRaw = (int)(
                                id == Tune ? SoundTypeEnum.Music
                                : times > 0 ? SoundTypeEnum.Action
                                : SoundTypeEnum.Ambient
                            ),
                        }
                    )
                )
            );
    }

    /// <summary>A cell, or something or somebody that has a name.</summary>
    public LocationDecorationActionPosition Place(string name, YamlNode at)
    {
        if (_tables["location_tile"].Rows.Exists(r => Equals(r["id"], name)))
            return new() { DecorationActionPositionTypeRaw = (int)DecorationActionPositionTypeEnum.TileId, TileId = new(name) };
        if (_tables["location_actor"].Rows.Exists(r => Equals(r["id"], name)))
            return new() { DecorationActionPositionTypeRaw = (int)DecorationActionPositionTypeEnum.ActorId, ActorId = new(name) };
        if (!name.Contains(' '))
            throw new UnreadableException(at, $"Nothing here is called \"{name}\".{Suggestion.For(name, SavedNames)}");
        var (x, z) = _plan.Cell(name, at);
        return new()
        {
            DecorationActionPositionTypeRaw = (int)DecorationActionPositionTypeEnum.Absolute,
            Absolute = new(x, _plan.Height(x, z) * .01f, z),
        };
    }

    private TableRow? AssetOf(string thing) =>
        _tables["location_asset"].Rows.Find(r => Equals(r["decoration_tile_id"], thing) || Equals(r["tile"], thing));

    /// <summary>"Furniture/tally": what a tile or decoration looks like.</summary>
    public string ModelOf(string thing) =>
        AssetOf(thing) is { } row ? _game.NameOf(Convert.ToInt32(row["asset_theme_id"]), Convert.ToInt32(row["asset_def_id"]))
        : SavedNames.Contains(thing) ? throw new FormatException($"Nobody sees {thing}.")
        : throw new FormatException($"Nothing here is called \"{thing}\".{Suggestion.For(thing, SavedNames)}");

    /// <summary>How far it stands above its cell.</summary>
    public float LiftOf(string thing)
    {
        _ = ModelOf(thing); // it must be seen
        var row = AssetOf(thing)!;
        return (float)((double)row["y"]! - (long)row["grid_y"]! * .01);
    }

    /// <summary>Where a script can change the light, the place remembers which it has.</summary>
    private void KeepLight()
    {
        const string Keeper = "light";
        if (
            _tables["location_decoration_state"]
                .Rows.Find(static r => r.Read<LightState>("payload")?.ActionType == DecorationActionTypeEnum.UnlitOverride)
            is not { } light
        )
            return;
        SavedNames.Add(Keeper);
        AddTile(light.Line, 0, 0, Keeper, TileTypeEnum.Decoration);
        _tables["location"].Rows[0].Set("unlit_override_tile_id", Keeper, light.Line);
    }

    private sealed record LightState(DecorationActionTypeEnum ActionType);

    /// <summary>A thing is found again in the state that it was left in, so saved games know that by name.</summary>
    private void KeepStates() =>
        SavedNames.UnionWith(
            _tables["location_decoration_state"]
                .Rows.Where(static r =>
                    r.Read<LocationDecorationActionPayloadBase>("payload")?.ActionTypeEnum
                        is not (
                            null
                            or (>= DecorationActionTypeEnum.CameraFocus and <= DecorationActionTypeEnum.Animation)
                            or DecorationActionTypeEnum.CameraFocusReturnToNormal
                        )
                )
                .Select(static r => $"{r["id"]}")
        );

    /// <summary>Where a script can change the sounds, the place remembers how each is.</summary>
    private void KeepSounds()
    {
        if (!_tables["location_action"].Rows.Exists(static r => Equals(r["name"], "sound_action")))
            return;
        foreach (var sound in _tables["location_sound"].Rows)
        {
            SavedNames.Add($"{sound["id"]}");
            AddTile(sound.Line, 0, 0, $"{sound["id"]}", TileTypeEnum.Decoration);
        }
    }

    private void CheckSolution()
    {
        var known = _tables["location_tile"].Rows.Concat(_tables["location_actor"].Rows).Select(r => $"{r["id"]}").ToHashSet();
        foreach (var tap in _plan.Node("solution").AsList())
            if (tap.AsText().Split(' ')[0] is var name && !known.Contains(name))
                _findings.Error(_plan.File, tap.Line(), $"Nothing here is called \"{name}\".{Suggestion.For(name, SavedNames)}");
    }

    // ---- cells

    private void AddCell(int x, int z)
    {
        char sign = _plan[x, z];
        int line = _plan.LineOf(z);
        switch (sign)
        {
            case '.':
                AddGround(line, x, z, "Floor/floor");
                break;
            case ',':
                AddGround(line, x, z, "Nature/grass");
                break;
            case '=':
                AddGround(line, x, z, "Floor/planks");
                break;
            case '/':
                AddGround(line, x, z, "Floor/steps");
                break;
            case '#':
                AddBlocker(line, x, z, "Wall/wall");
                break;
            case '-':
                AddBlocker(line, x, z, "Wall/lowwall");
                break;
            case '"':
                AddBlocker(line, x, z, "Nature/heather");
                break;
            case '~':
                AddBlocker(line, x, z, null);
                break;
            case '_':
                AddGround(line, x, z, "Floor/raft");
                break;
            case 'o':
                AddBlocker(line, x, z, "Floor/floor");
                break;
            case >= '1' and <= '9':
                AddStone(line, x, z, sign - '0');
                break;
            default:
                AddThing(line, x, z, sign);
                break;
        }
    }

    public string GroundAt((int X, int Z) cell) => $"g{_plan.NameOf(cell)}";

    /// <returns>"5 9" for the ground g5x9; nothing for all else</returns>
    public static string? CellOfGround(string id) =>
        id is ['g', .. var name] && name.Replace('m', '-').Split('x') is [var x, var z] && int.TryParse(x, out _) && int.TryParse(z, out _)
            ? $"{x} {z}"
            : null;

    private void AddGround(int line, int x, int z, string? asset)
    {
        string id = GroundAt((x, z));
        AddTile(line, x, z, id, TileTypeEnum.Walkable);
        if (asset != null)
            AddAsset(line, asset, x, z, id);
    }

    /// <summary>Nobody walks there, and no light or stone goes through.</summary>
    private void AddBlocker(int line, int x, int z, string? asset)
    {
        AddTile(line, x, z, $"b{_plan.NameOf((x, z))}", TileTypeEnum.Blocker).Set("is_enabled", true, line);
        if (asset != null)
            AddAsset(line, asset, x, z, null);
    }

    /// <summary>Costs what is written on it, and pays as much. Those that the plan lists hide the find of the place, too.</summary>
    private void AddStone(int line, int x, int z, int price)
    {
        AddGround(line, x, z, "Floor/floor");
        string id = $"stone{_plan.NameOf((x, z))}";
        string? find = _finds.Remove((x, z)) ? Find() : null;
        var row = AddTile(line, x, z, id, TileTypeEnum.DestroyableTile);
        SavedNames.Add(id);
        row.Set("defined_interaction_price", $"[{price}]", line);
        row.Set("defined_loot", $"[{find ?? $"{price}"}]", line);
        row.Set("is_included_in_progress", true, line);
        AddAsset(line, price >= 5 ? "Tile/hardblock" : "Tile/softblock", x, z, id);
    }

    /// <summary>Each place has a find of its own in the table of loot, unless the plan names another.</summary>
    private string Find() => _plan.Node("find")!.AsMap().Text("loot") ?? $"{_game.Loot($"a find of {_plan.Text("name")}")}";

    /// <summary>A sign of the location's own legend. Where it is drawn more than once, each thing has its cell in its name.</summary>
    private void AddThing(int line, int x, int z, char sign)
    {
        var thing = _plan.Node("things").Parts().FirstOrDefault(t => t.Name == $"{sign}").Value?.AsMap()
            ?? throw new FormatException($"Nobody says what {sign} is.");
        int at = thing.Line();
        if (thing.Get("tile") == null)
            thing.Only("tile", "asset", "ground", "turn"); // the words of a tile are checked with it
        // standing water would lie below a floor
        string below = thing.Text("ground") ?? (thing.Text("asset") == "Floor/water" ? "none" : "Floor/floor");
        AddGround(at, x, z, below == "none" ? null : below);
        // the floor under a lift stays below
        if (thing.Text("tile") == nameof(TileTypeEnum.Lifter))
            _tables["location_asset"].Rows[^1].Set("ignore_grid_height", true, at);
        string? id = thing.Text("tile") is { } kind ? AddTileOf(thing, kind, x, z, isAlone: _plan.Cells(sign).Count() == 1) : null;
        // what looks to a side for the rules is seen to look there, too
        string? turn = thing.Text("turn")
            ?? (thing.Text("initial_rotation") is { } side ? $"{side.ToRotationSideEnum().ToAngleDegrees()}" : null);
        if (thing.Text("asset") is { } asset)
            AddAsset(at, asset, x, z, id, turn);
    }

    private string AddTileOf(YamlMappingNode thing, string kind, int x, int z, bool isAlone)
    {
        int line = thing.Line();
        var type = Yaml.Word<TileTypeEnum>(thing, kind, "kind of tile");
        if (thing.Get("asset") != null && !TileViews.Exists(type))
            throw new FormatException($"No view shows a {kind}: it can't have an asset.");
        string? name = thing.Text("name");
        string id = name != null && isAlone ? name : $"{name ?? kind.ToLowerInvariant()}{_plan.NameOf((x, z))}";
        var row = AddTile(line, x, z, id, type);
        SavedNames.Add(id);
        _tables["location_tile"].Fill(row, thing, _items, TileWords.All);
        new TileWords(this, _plan, _items).Read(thing, row, id);
        return id;
    }

    public TableRow AddTile(int line, int x, int z, string id, TileTypeEnum type) =>
        _tables["location_tile"]
            .Add(line, ("id", id), ("tile_type_id", (int)type), ("position_x", x), ("position_y", _plan.Height(x, z)), ("position_z", z));

    // ---- things that are never seen, and things that are only seen

    /// <summary>A number or a yes and no that only the script knows. It lies in the corner, where nobody comes.</summary>
    private void AddCounter(string name, YamlNode begins)
    {
        SavedNames.Add(name);
        if (begins.AsText() is "true" or "false")
            AddTile(begins.Line(), 0, 0, name, TileTypeEnum.BoolCounter).Set("is_enabled", begins.AsText() == "true", begins.Line());
        else
            _tables["location_tile"].Fill(AddTile(begins.Line(), 0, 0, name, TileTypeEnum.Counter), "value", begins, begins.Line(), _items);
    }

    /// <summary>A wagon fills two cells, so what stands beside one counts, too.</summary>
    private void CheckFurniture()
    {
        var furniture = _plan.Node("furniture").Parts().Select(f => _plan.Cell(f.Name, f.Value)).ToList();
        foreach (var (x, z) in _plan.Cells('o'))
            if (!furniture.Exists(f => Math.Abs(f.X - x) + Math.Abs(f.Z - z) < 2))
                _findings.Error(_plan.File, _plan.Node("map")!.Line(), $"Nothing stands on {x} {z}, and yet nobody may walk there.");
    }

    /// <summary>Scripts can move what has a name as a "decoration".</summary>
    private void AddFurniture(string cell, YamlNode written)
    {
        var thing = written.AsMap().Only("asset", "turn", "named", "decoration", "up", "payload", "parameters", "parts", "over", "moves");
        var (x, z) = _plan.Cell(cell, written);
        var row = AddAsset(thing.Line(), thing.Text("asset") ?? "", x, z, null, thing.Text("turn"), thing.Text("named"));
        if (thing.Get("up") is { } up)
            row.Set("y", (float)(double)row["y"]! + float.Parse(up.AsText(), CultureInfo.InvariantCulture), up.Line());
        if (thing.Get("decoration") is { } decoration)
        {
            SavedNames.Add(decoration.AsText());
            AddTile(decoration.Line(), x, z, decoration.AsText(), TileTypeEnum.Decoration);
            row.Set("decoration_tile_id", decoration.AsText(), decoration.Line());
        }
        int theme = Convert.ToInt32(row["asset_theme_id"], CultureInfo.InvariantCulture);
        if (thing.Get("payload") is { } payload)
        {
            row.Set("payload", Cells.ToJson(payload)!.ToJsonString(), payload.Line());
            CheckWhatLiesOver(payload, theme);
        }
        if (thing.Get("over") is { } over)
            Wear(row, over, p => p.ProjectedTexture = new(NumberOf(over, WornIn(theme)) + 1));
        if (thing.Get("moves") is { } moves)
            Wear(row, moves, p => p.AnimatorHelperParameters = Moving(NumberOf(moves, HelperMoves.Names)));
        if (thing.Get("parts") is { } parts)
            row.Set("hidden_parts", Json.Write(ScriptWords.Hidden(thing.Text("asset")!, parts.AsText(), parts)), parts.Line());
        if (thing.Get("parameters") is { } parameters)
            row.Set("asset_parameters", Json.Write(Parameters(parameters)), parameters.Line());
    }

    /// <summary>Beside what its payload says.</summary>
    private static void Wear(TableRow row, YamlNode at, Action<AssetPayloadData> change)
    {
        var payload = row.Read<AssetPayloadData>("payload") ?? new();
        change(payload);
        row.Set("payload", Json.Write(payload), at.Line());
    }

    private static int NumberOf(YamlNode written, IReadOnlyList<string> known)
    {
        for (int i = 0; i < known.Count; i++)
            if (known[i].Equals(written.AsText(), StringComparison.OrdinalIgnoreCase))
                return i;
        throw new UnreadableException(written, $"There is no \"{written}\" here. There is: {string.Join(", ", known).ToLowerInvariant()}.");
    }

    private static List<string> WornIn(int theme) =>
        [.. Materials.Projected.Where(p => p.Theme == theme).SelectMany(static p => p.Chunks).Select(static c => c.Name)];

    /// <summary>It never rests.</summary>
    private static AnimatorHelperParametersPayloadData Moving(int move) =>
        new()
        {
            IsPlaying = true,
            Parameters = new() { Parameters = [new((int)AssetParameterNameEnum.AnimationHelperHandler_AnimationId, $"{move}")] },
        };

    /// <summary>A number that stands for nothing would silently do nothing.</summary>
    private static void CheckWhatLiesOver(YamlNode payload, int theme)
    {
        if (payload.AsMap().Get("ProjectedTexture")?.AsMap().Text("TextureId") is not { } written || written == "0")
            return;
        var known = new FXProjectedTextureManager();
        foreach (var (id, chunks) in Materials.Projected)
            known.Set(id, chunks);
        if (!int.TryParse(written, out int number) || known.Find(theme, number) == null)
            throw new UnreadableException(
                payload,
                $"Nothing has the number {written}. There is: {string.Join(", ", known.Get_TextureList_ByThemeID(theme).Skip(1))}."
            );
    }

    private static DynamicParametersReadOnly Parameters(YamlNode written) =>
        new()
        {
            Parameters =
            [
                .. written
                    .Parts()
                    .Select(static p => new DynamicParameterReadOnlyInstance(
                        (int)Yaml.Word<AssetParameterNameEnum>(p.Value, p.Name, "parameter"),
                        p.Value is YamlScalarNode ? p.Value.AsText() : Cells.ToJson(p.Value)!.ToJsonString()
                    )),
            ],
        };

    public TableRow AddAsset(
        int line,
        string name,
        int x,
        int z,
        string? tile,
        string? turn = null,
        string? id = null,
        string? actor = null
    )
    {
        var asset = (Theme: 0, Id: 0);
        _findings.Try(_plan.File, line, () => asset = _game.Asset(_plan.Text("theme") ?? "terraces", name));
        return _tables["location_asset"]
            .Add(
                line,
                ("id", id ?? $"a{_tables["location_asset"].Rows.Count + 1}"),
                ("asset_theme_id", asset.Theme),
                ("asset_def_id", asset.Id),
                ("x", (float)x),
                ("y", _plan.Height(x, z) * .01f),
                ("z", (float)z),
                ("grid_x", x),
                ("grid_y", _plan.Height(x, z)),
                ("grid_z", z),
                ("rotation_y", turn == null ? null : float.Parse(turn)),
                ("scale_x", 1f),
                ("scale_y", 1f),
                ("scale_z", 1f),
                ("tile", tile),
                ("actor_id", actor)
            );
    }
}
