using Quarrymoor.Model.Location.Kinds;
using Quarrymoor.Model.Values;
using YamlDotNet.RepresentationModel;

namespace Quarrymoor.Content.Builder.Locations;

/// <summary>
/// What is written beside a thing in plain words rather than as columns of its tile: prices and loot by the names of their items, cells
/// as they are drawn.
/// </summary>
internal sealed class TileWords(LocationTables tables, LocationPlan plan, ItemNames items, GameThings game)
{
    private static readonly Dictionary<string, string> Prices = new()
    {
        ["price"] = "dynamic_interaction_price",
        ["unlock"] = "dynamic_unlock_price",
        ["needs"] = "dynamic_unlock_requirement",
    };

    public static readonly IReadOnlyList<string> All =
    [
        .. Prices.Keys,
        "name",
        "tile",
        "asset",
        "turn",
        "ground",
        "loot",
        "locked",
        "arrive",
        "off",
        "climb",
        "light",
        "colours",
    ];

    /// <summary>They would be of no use before somebody switches them on, so they begin so unless the plan says "off".</summary>
    private static readonly HashSet<TileTypeEnum> On =
    [
        TileTypeEnum.Blocker,
        TileTypeEnum.Entrance,
        TileTypeEnum.LaserSource,
        TileTypeEnum.Ladder,
        TileTypeEnum.LinearBlocker,
        TileTypeEnum.Vision,
    ];

    public void Read(YamlMappingNode thing, TableRow tile, string id)
    {
        var type = (TileTypeEnum)(long)tile["tile_type_id"]!;
        // what is turned with its asset looks that way to the rules, too
        if (TileKind.Of(type) is MovableKind)
            tile.Cells.TryAdd(
                "initial_rotation",
                (RotationSideEnum.front.AddRotation(int.Parse(thing.Text("turn") ?? "0") / 90).ToStringRotation()!, thing.Line())
            );
        if (On.Contains(type) && !thing.Says("off"))
            tile.Cells.TryAdd("is_enabled", (1L, thing.Line()));
        if (thing.Get("climb") is { } side)
            tile.Set($"is_walkable_{side.AsOneOf<LinearBlockerAndLadderTypeEnum>("side")}", true, side.Line());
        if (thing.Get("light") is { } colour)
            SetLight(tile, type, colour);
        if (thing.Get("colours") is { } filter)
        {
            tile.Set("from_light_color_ids", Json.Write(filter.AsMap().Select(static c => ColorOf(c.Key))), filter.Line());
            tile.Set("to_light_color_ids", Json.Write(filter.AsMap().Select(static c => ColorOf(c.Value))), filter.Line());
        }
        foreach (var (word, column) in Prices)
            if (thing.Get(word) is { } price)
                tile.Set(column, $"[\"{PriceOf(price)}\"]", price.Line());
        if (thing.Says("locked"))
            tile.Set("defined_unlock_price", "[]", thing.Line()); // no price opens it: only a script
        if (thing.Get("arrive") is { } cell)
            tile.Set("visit_tile_id", $"g{plan.NameOf(plan.Cell(cell))}", cell.Line());
        if (thing.Get("loot") is not { } loot)
            return;
        tile.Set("is_included_in_progress", true, loot.Line());
        if (game.FindLoot(loot.AsText()) is { } known)
        {
            tile.Set("defined_loot", $"[{known}]", loot.Line());
            return;
        }
        Add("location_loot", id, "rewards", loot);
        tile.Set("dynamic_loot", $"[\"{id}\"]", loot.Line());
    }

    /// <summary>A source shines to its front; a target waits for its colour on every side.</summary>
    private static void SetLight(TableRow tile, TileTypeEnum type, YamlNode colour)
    {
        int id = ColorOf(colour);
        foreach (string side in type == TileTypeEnum.LaserSource ? ["front"] : new[] { "front", "right", "back", "left" })
            tile.Set($"{side}_light_color_id", id, colour.Line());
    }

    private static int ColorOf(YamlNode written) =>
        (int)Yaml.Word<LaserColorId>(written, $"COLOR_{written.AsText().ToUpperInvariant()}", "colour");

    /// <summary>"1 terrace key" is the price 1terracekey of this location.</summary>
    private string PriceOf(YamlNode price)
    {
        string id = string.Concat(price.AsText().Where(char.IsAsciiLetterOrDigit)).ToLowerInvariant();
        if (!tables["location_interaction_price"].Rows.Exists(r => Equals(r["id"], id)))
            Add("location_interaction_price", id, "prices", price);
        return id;
    }

    private void Add(string table, string id, string column, YamlNode value)
    {
        var row = tables[table].Add(value.Line(), ("id", id));
        tables[table].Fill(row, column, value, value.Line(), items);
    }
}
