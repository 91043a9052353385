using YamlDotNet.RepresentationModel;

namespace Quarrymoor.Content.Builder.Locations;

/// <summary>Turns a drawn plan into the rows of its database.</summary>
internal sealed class LocationTables
{
    // what stands beside a letter without being a column of its tile
    private static readonly string[] Words = ["name", "tile", "asset", "turn", "loot", "ground", "beside"];

    private readonly LocationPlan _plan;
    private readonly ItemNames _items;
    private readonly Func<string, (int Theme, int Id)?> _assets;
    private readonly Findings _findings;
    private readonly Dictionary<string, TableFile> _tables;
    private readonly Dictionary<string, string> _names = [];
    private int _things;

    /// <param name="assets">the key of "Type/name" in the location's theme, or of "people/Actor/name"</param>
    public LocationTables(LocationPlan plan, ItemNames items, Func<string, (int Theme, int Id)?> assets, Findings findings)
    {
        (_plan, _items, _assets, _findings) = (plan, items, assets, findings);
        _tables = TableSchema.LocationDatabase.ToDictionary(t => t.Name, t => TableFile.Empty(t, plan.File, findings));
    }

    public IReadOnlyCollection<TableFile> All => _tables.Values;
    public TableFile this[string name] => _tables[name];

    /// <summary>Tiles and actors by the names that scripts use.</summary>
    public IReadOnlyDictionary<string, string> Names => _names;

    public static string GroundId(int x, int z) => $"g{x}x{z}";

    public void Build()
    {
        AddLocation();
        for (int z = 0; z < _plan.Depth; z++) for (int x = 0; x < _plan.Width; x++) AddCell(x, z);
        foreach (var (at, thing) in _plan.Section("furniture")) AddFurniture(at, thing);
        foreach (var (name, actor) in _plan.Section("actors")) AddActor(name, actor);
        foreach (var (name, area) in _plan.Section("areas")) AddArea(name, area);
        if (_plan.Node("rows") is YamlMappingNode tables)
            foreach (var (table, rows) in tables.Children)
                foreach (var row in (YamlSequenceNode)rows) _tables[((YamlScalarNode)table).Value!].Add(row, _items);
        new LocationScripts(this, _plan, _items, _findings).Build();
        foreach (var table in All)
            if (table.Schema.Columns.Any(c => c.Name == "location_id"))
                foreach (var row in table.Rows) row.Cells.TryAdd("location_id", (_plan.Id, row.Line));
    }

    private void AddLocation()
    {
        var (x, z) = _plan.Text("start")?.Split(' ') is [var a, var b] ? (int.Parse(a), int.Parse(b)) : _plan.Cells('A').FirstOrDefault();
        _tables["location"].Add(1, ("id", _plan.Id), ("name", _plan.Text("name")), ("size_x", _plan.Width), ("size_y", 5), ("size_z", _plan.Depth),
            ("start_position_x", x), ("start_position_y", _plan.Height(x, z)), ("start_position_z", z), ("payload", """{"DataVersion":1}"""), ("unlit_preset", _plan.Text("mood") ?? "act1-day"));
    }

    // ---- cells

    private void AddCell(int x, int z)
    {
        char sign = _plan[x, z];
        int line = _plan.Node("map")!.Line() + _plan.Depth - z;
        switch (sign)
        {
            case '.': AddGround(line, x, z, "Floor/floor"); break;
            case ',': AddGround(line, x, z, "Nature/grass"); break;
            case '=': AddGround(line, x, z, "Floor/planks"); break;
            case '/': AddGround(line, x, z, "Floor/steps"); break;
            case '#': AddBlocker(line, x, z, "Wall/wall"); break;
            case '-': AddBlocker(line, x, z, "Wall/lowwall"); break;
            case '"': AddBlocker(line, x, z, "Nature/heather"); break;
            case '~': AddBlocker(line, x, z, null); break;
            case 'o': AddBlocker(line, x, z, "Floor/floor"); break;
            case >= '1' and <= '9': AddStone(line, x, z, sign - '0'); break;
            default: AddThing(line, x, z, sign); break;
        }
    }

    private void AddGround(int line, int x, int z, string? asset)
    {
        AddTile(line, x, z, GroundId(x, z), 0);
        if (asset != null) AddAsset(line, asset, x, z, GroundId(x, z));
    }

    /// <summary>Nobody walks there, and no light or stone goes through.</summary>
    private void AddBlocker(int line, int x, int z, string? asset)
    {
        AddTile(line, x, z, $"b{x}x{z}", 3).Cells["is_enabled"] = (1L, line);
        if (asset != null) AddAsset(line, asset, x, z, null);
    }

    /// <summary>Costs what is written on it, and pays as much. Every fourth one of a place hides a find.</summary>
    private void AddStone(int line, int x, int z, int price)
    {
        AddGround(line, x, z, "Floor/floor");
        var signs = "123456789".SelectMany(_plan.Cells).OrderBy(c => c.Z).ThenBy(c => c.X).ToList();
        bool find = _plan.Text("find") != null && signs.IndexOf((x, z)) % 4 == 3;
        var row = AddTile(line, x, z, $"stone{x}x{z}", 2);
        row.Cells["defined_interaction_price"] = ($"[{price}]", line);
        row.Cells["defined_loot"] = (find ? $"[{_plan.Text("find")}]" : $"[{price}]", line);
        row.Cells["is_included_in_progress"] = (1L, line);
        AddAsset(line, price >= 5 ? "Tile/hardblock" : "Tile/softblock", x, z, $"stone{x}x{z}");
    }

    /// <summary>A letter of the location's own legend.</summary>
    private void AddThing(int line, int x, int z, char sign)
    {
        var thing = _plan.Section("things").FirstOrDefault(t => t.Key == $"{sign}").Value;
        if (thing == null)
        {
            _findings.Error(_plan.File, line, $"Nobody says what {sign} is, at {x}, {z}.");
            return;
        }
        AddGround(thing.Line(), x, z, thing.Text("ground") ?? "Floor/floor");
        if (thing.Text("tile") is not { } kind)
        {
            if (thing.Text("asset") is { } decoration) AddAsset(thing.Line(), decoration, x, z, null, thing.Text("turn"));
            return;
        }
        if (!Enum.TryParse<Model.Values.TileTypeEnum>(kind, out var type)) { _findings.Error(_plan.File, thing.Line(), $"There is no kind of tile \"{kind}\"."); return; }
        string id = thing.Text("name") ?? $"{kind.ToLowerInvariant()}{++_things}";
        _names[id] = id;
        var row = AddTile(thing.Line(), x, z, id, (int)type);
        _tables["location_tile"].Fill(row, thing, _items, Words);
        if (thing.Text("loot") is { } loot)
        {
            var written = _tables["location_loot"].Add(thing.Line(), ("id", id));
            _tables["location_loot"].Fill(written, new YamlMappingNode(new YamlScalarNode("reward"), thing.Get("loot")!), _items, []);
            row.Cells["dynamic_loot"] = ($"[\"{id}\"]", thing.Line());
            row.Cells["is_included_in_progress"] = (1L, thing.Line());
        }
        if (thing.Text("asset") is { } asset) AddAsset(thing.Line(), asset, x, z, id, thing.Text("turn"));
    }

    private TableRow AddTile(int line, int x, int z, string id, int type) =>
        _tables["location_tile"].Add(line, ("id", id), ("tile_type_id", type), ("position_x", x), ("position_y", _plan.Height(x, z)), ("position_z", z));

    // ---- things that are only seen

    private void AddFurniture(string at, YamlMappingNode thing)
    {
        var place = at.Split(' ');
        AddAsset(thing.Line(), thing.Text("asset") ?? "", int.Parse(place[0]), int.Parse(place[1]), null, thing.Text("turn"), thing.Text("named"));
    }

    private void AddAsset(int line, string name, int x, int z, string? tile, string? turn = null, string? id = null, string? actor = null)
    {
        if (_assets(name) is not { } asset) { _findings.Error(_plan.File, line, $"There is no asset \"{name}\"."); return; }
        _tables["location_asset"].Add(line, ("id", id ?? $"a{_tables["location_asset"].Rows.Count + 1}"), ("asset_theme_id", asset.Theme), ("asset_def_id", asset.Id),
            ("x", (float)x), ("y", _plan.Height(x, z) * .01f), ("z", (float)z), ("grid_x", x), ("grid_y", _plan.Height(x, z)), ("grid_z", z),
            ("rotation_y", turn == null ? null : float.Parse(turn)), ("scale_x", 1f), ("scale_y", 1f), ("scale_z", 1f), ("tile", tile), ("actor_id", actor));
    }

    // ---- people and areas

    private void AddActor(string name, YamlMappingNode actor)
    {
        var (x, z) = actor.Text("at")?.Split(' ') is [var a, var b] ? (int.Parse(a), int.Parse(b)) : _plan.Cells('A').FirstOrDefault();
        _names[name] = name;
        string? first = null;
        foreach (var (state, says) in (actor.Get("states") as YamlMappingNode)?.Children.Select(c => (((YamlScalarNode)c.Key).Value!, (YamlMappingNode)c.Value)) ?? [])
        {
            first ??= state;
            var row = _tables["location_actor_state"].Add(says.Line(), ("id", state), ("actor_id", name), ("payload", SpeechOf(says)));
            _tables["location_actor_state"].Fill(row, says, _items, ["says", "emoticon", "npc"]);
        }
        _tables["location_actor"].Add(actor.Line(), ("id", name), ("type", actor.Text("type") ?? "ghost"), ("start_position", GroundId(x, z)), ("actor_is_active", true), ("default_state_id", first));
        AddAsset(actor.Line(), actor.Text("asset") ?? $"people/Actor/{name}", x, z, null, actor.Text("turn"), null, name);
    }

    private static string SpeechOf(YamlMappingNode state)
    {
        var payload = new Model.Location.Payloads.ActorStatePayload { EmoticonRaw = state.Text("emoticon") is { } icon ? (int)Enum.Parse<Model.Location.Payloads.ActorEmoticon>(icon) : 0 };
        int npc = int.Parse(state.Text("npc") ?? "0");
        foreach (var line in state.Get("says") as YamlSequenceNode ?? []) payload.ActorStateSpeeches.Add(new() { LocaId = ((YamlScalarNode)line).Value, NpcId = npc });
        return Model.Values.Json.Write(payload);
    }

    /// <summary>Cells as tiles: an area reaches a cell through the ground there.</summary>
    private void AddArea(string name, YamlMappingNode area)
    {
        _names[name] = name;
        _tables["location_trigger_area"].Add(area.Line(), ("id", name));
        foreach (var cell in (YamlSequenceNode)area.Get("cells")!)
            _tables["location_trigger_area_x_tile"].Add(cell.Line(), ("tile_id", $"g{((YamlScalarNode)cell).Value!.Replace(' ', 'x')}"), ("trigger_area_id", name));
    }
}
