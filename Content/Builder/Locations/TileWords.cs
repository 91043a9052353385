using Quarrymoor.Model.Location.Kinds;
using Quarrymoor.Model.Values;
using YamlDotNet.RepresentationModel;

namespace Quarrymoor.Content.Builder.Locations;

/// <summary>
/// What is written beside a thing in plain words rather than as columns of its tile: prices and loot by the names of their items, cells
/// as they are drawn.
/// </summary>
internal sealed class TileWords(LocationTables tables, LocationPlan plan, ItemNames items)
{
    private static readonly Dictionary<string, string> Prices = new() { ["price"] = "dynamic_interaction_price", ["unlock"] = "dynamic_unlock_price", ["needs"] = "dynamic_unlock_requirement" };

    public static readonly IReadOnlyList<string> All = [.. Prices.Keys, "name", "tile", "asset", "turn", "ground", "loot", "locked", "arrive"];

    public void Read(YamlMappingNode thing, TableRow tile, string id)
    {
        // what is turned with its asset looks that way to the rules, too
        if (TileKind.Of((TileTypeEnum)(long)tile["tile_type_id"]!) is MovableKind)
            tile.Cells.TryAdd("initial_rotation", (RotationSideEnum.front.AddRotation(int.Parse(thing.Text("turn") ?? "0") / 90).ToStringRotation()!, thing.Line()));
        foreach (var (word, column) in Prices) if (thing.Get(word) is { } price) tile.Set(column, $"[\"{PriceOf(price)}\"]", price.Line());
        if (thing.Text("locked") == "true") tile.Set("defined_unlock_price", "[]", thing.Line());      // no price opens it: only a script
        if (thing.Get("arrive") is { } cell) tile.Set("visit_tile_id", $"g{plan.NameOf(plan.Cell(cell))}", cell.Line());
        if (thing.Get("loot") is not { } loot) return;
        Add("location_loot", id, "rewards", loot);
        tile.Set("dynamic_loot", $"[\"{id}\"]", loot.Line());
        tile.Set("is_included_in_progress", true, loot.Line());
    }

    /// <summary>"1 terrace key" is the price 1terracekey of this location.</summary>
    private string PriceOf(YamlNode price)
    {
        string id = string.Concat(price.AsText().Where(char.IsAsciiLetterOrDigit)).ToLowerInvariant();
        if (!tables["location_interaction_price"].Rows.Exists(r => Equals(r["id"], id))) Add("location_interaction_price", id, "prices", price);
        return id;
    }

    private void Add(string table, string id, string column, YamlNode value)
    {
        var row = tables[table].Add(value.Line(), ("id", id));
        tables[table].Fill(row, column, value, value.Line(), items);
    }
}
