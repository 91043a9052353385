using Quarrymoor.Model.Values;

namespace Quarrymoor.Content.Builder;

/// <summary>Rows about what the program has anyway, so that nobody has to write it down again: models, and kinds of tiles.</summary>
internal static class GivenRows
{
    /// <summary>Written numbers are below.</summary>
    private const long First = 1000;

    public static void Add(IReadOnlyList<TableFile> game, ContentAddresses addresses)
    {
        TableFile Table(string name) => game.First(t => t.Schema.Name == name);
        AddAssets(Table("combined_asset"), Table("asset_theme").Rows.Where(static r => r["table_name"] is string).ToDictionary(static r => (string)r["table_name"]!, static r => r["id"]!), addresses.Models ?? new HashSet<string>());
        var kinds = Table("tile_type");
        foreach (var kind in Enum.GetValues<TileTypeEnum>()) kinds.Add(1, ("id", (long)kind), ("name", $"{kind}"));
    }

    /// <summary>A model "package/Type/name" is an asset of the theme that is called like its package.</summary>
    private static void AddAssets(TableFile assets, Dictionary<string, object> themes, IReadOnlySet<string> models)
    {
        var written = assets.Rows.Select(r => $"{r["theme_package"]}/{r["type"]}/{r["graphics"]}").ToHashSet();
        long next = First;
        foreach (var (model, parts) in models.Except(written).Select(static m => (m, m.Split('/'))).Where(static m => m.Item2.Length == 3).OrderBy(static m => m.m, StringComparer.Ordinal))
            if (themes.TryGetValue(parts[0], out var theme)) assets.Add(1, ("theme_id", theme), ("id", next++), ("name", parts[2]), ("theme", parts[0]), ("theme_package", parts[0]), ("type", parts[1]), ("graphics", parts[2]));
    }
}
