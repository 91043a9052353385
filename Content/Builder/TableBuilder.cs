using Microsoft.Data.Sqlite;
using Quarrymoor.Content.Builder.Locations;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Content.Builder;

/// <summary>
/// Makes "data.sqlite" out of <c>tables/*.yaml</c>: reads every file, checks the whole, writes the database whole or not at
/// all. The same input gives the same bytes, since the game compares the checksum to see whether it must load it anew.
/// </summary>
public static class TableBuilder
{
    /// <param name="sources">the texts of the files by table name; tests hand in their own</param>
    /// <param name="locations">the plans of the locations by id; null: only the tables</param>
    /// <param name="names">what saved games know by name; null: not compared</param>
    /// <param name="proved">the places that need not be played again; null: all are played</param>
    /// <returns>the tables as they were read; files are written only when there was no error</returns>
    public static IReadOnlyList<TableFile> Build(
        IReadOnlyDictionary<string, string> sources,
        ContentAddresses addresses,
        string database,
        Findings findings,
        IReadOnlyDictionary<string, string>? locations = null,
        SavedNames? names = null,
        ProvedPlaces? proved = null
    )
    {
        foreach (string unknown in sources.Keys.Where(s => TableSchema.GameDatabase.All(t => t.Name != s)))
            findings.Error(FileOf(unknown), 1, "There is no such table.");
        var items = new ItemNames();
        var tables = new List<TableFile>();
        // what rewards name comes first
        foreach (var schema in TableSchema.GameDatabase.OrderBy(t => ItemKind(t) == ItemType.None))
        {
            var table = TableFile.Read(schema, FileOf(schema.Name), sources.GetValueOrDefault(schema.Name), items, findings);
            tables.Add(table);
            if (ItemKind(schema) is not ItemType.None and var kind)
            {
                items.IsIncomplete |= table.IsUnreadable;
                foreach (var row in table.Rows)
                    if ((row["name"] ?? $"{row["pet_skin_asset"]} skin") is string name && row["id"] is long id)
                        items.Add(kind, name, (int)id);
            }
        }
        AddModels(tables, addresses);
        // the game knows its kinds of tiles anyway
        var kinds = tables.First(t => t.Schema.Name == "tile_type");
        foreach (var kind in Enum.GetValues<TileTypeEnum>())
            kinds.Add(1, ("id", (long)kind), ("name", $"{kind}"));
        locations ??= new Dictionary<string, string>();
        addresses = addresses with { Locations = addresses.Locations.Union(locations.Keys).ToHashSet() };
        var drawn = LocationBuilder.Read(locations, addresses.Plans, tables, items, findings);
        TableCheck.Run(tables, addresses);
        foreach (var location in drawn)
            TableCheck.RunLocation(tables, location.Tables, addresses);
        if (
            addresses.HasWholeStory
            && !tables.Exists(static t => t.IsUnreadable)
            && !drawn.Exists(l => findings.HasErrorsIn(l.Plan.File)) // what is misspelt there would be missed here
        )
            new QuestCheck(tables, drawn).Run();
        names?.Check(drawn, locations.Keys, findings);
        if (findings.HasErrors)
            return tables;

        string temporary = database + ".new";
        Write(tables, temporary);
        RowCheck.Run(tables, temporary);
        LocationBuilder.Write(drawn, temporary, Path.GetDirectoryName(database)!, proved, findings);
        if (findings.HasErrors)
            File.Delete(temporary);
        else
            File.Move(temporary, database, overwrite: true);
        return tables;
    }

    /// <summary>
    /// A new model needs no row of its own: its address, "terraces/Tile/chest", tells everything. Nothing that is saved knows these
    /// numbers.
    /// </summary>
    private static void AddModels(List<TableFile> tables, ContentAddresses addresses)
    {
        var (assets, themes) = (tables.Find(t => t.Schema.Name == "combined_asset")!, tables.Find(t => t.Schema.Name == "asset_theme")!);
        var written = assets.Rows.Select(r => $"{r["theme_package"]}/{r["type"]}/{r["graphics"]}").ToHashSet();
        foreach (var theme in themes.Rows)
        {
            int id = assets.Rows.Count(r => Equals(r["theme_id"], theme["id"]));
            foreach (string model in (addresses.Models ?? new HashSet<string>()).Order(StringComparer.Ordinal))
                if (
                    model.Split('/') is [var package, var type, var name]
                    && Equals(package, theme["table_name"])
                    && !written.Contains(model)
                )
                    assets.Add(
                        theme.Line,
                        ("theme_id", theme["id"]),
                        ("id", ++id),
                        ("name", name),
                        ("theme", package),
                        ("theme_package", package),
                        ("type", type),
                        ("graphics", name)
                    );
        }
    }

    private static string FileOf(string table) => $"Content/tables/{table}.yaml";

    private static ItemType ItemKind(TableSchema schema) =>
        schema.Name switch
        {
            "material" => ItemType.Material,
            "spirit" => ItemType.Spirit,
            "artifact_part" => ItemType.ArtifactPart,
            "pet_skin" => ItemType.PetSkin,
            _ => ItemType.None,
        };

    public static void Write(IEnumerable<TableFile> tables, string file)
    {
        File.Delete(file);
        using var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());
        connection.Open();
        Run(connection, "PRAGMA journal_mode = OFF; PRAGMA synchronous = OFF; BEGIN");
        foreach (var table in tables.OrderBy(t => t.Schema.Name, StringComparer.Ordinal))
        {
            Run(connection, table.Schema.CreateStatement);
            if (table.Rows.Count == 0)
                continue;
            var columns = table.Schema.Columns;
            using var insert = connection.CreateCommand();
            insert.CommandText = $"INSERT INTO \"{table.Schema.Name}\" VALUES ({string.Join(", ", columns.Select((_, i) => $"$p{i}"))})";
            var values = columns.Select((_, i) => insert.Parameters.AddWithValue($"$p{i}", DBNull.Value)).ToArray();
            foreach (var row in table.Rows)
            {
                for (int i = 0; i < values.Length; i++)
                    values[i].Value = row[columns[i].Name] ?? DBNull.Value;
                insert.ExecuteNonQuery();
            }
        }
        Run(connection, "COMMIT");
    }

    private static void Run(SqliteConnection connection, string sql)
    {
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }
}
