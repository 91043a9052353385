using Quarrymoor.Art.Models.Things;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Light;
using Quarrymoor.World.Location.Tiles;
using YamlDotNet.RepresentationModel;

namespace Quarrymoor.Content.Builder.Locations;

// The drawn map, cell by cell.
internal sealed partial class LocationTables
{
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
                AddThing(x, z, sign);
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
    private void AddThing(int x, int z, char sign)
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
        new TileWords(this, _plan, _items, _game).Read(thing, row, id);
        return id;
    }

    public TableRow AddTile(int line, int x, int z, string id, TileTypeEnum type) =>
        _tables["location_tile"]
            .Add(line, ("id", id), ("tile_type_id", (int)type), ("position_x", x), ("position_y", _plan.Height(x, z)), ("position_z", z));
}
