using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text.Json;
using Quarrymoor.Model;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;
using Quarrymoor.Server.Players;

namespace Quarrymoor.Server.Storage;

/// <summary>
/// What each player has: records, places, and what can be got only once. It hangs together, since an old place beside today's bag would
/// pay its chests twice, so it comes back from a copy as a whole. Under it lies a seal, the sum of the hashes of all its rows: it shows
/// every byte that has changed by itself. Whoever writes past this class breaks no seal, the database takes it away
/// (<see cref="Layout"/>); then a game is whole when it can be read.
/// </summary>
internal sealed class Games(Database database)
{
    public const string Record = "record",
        Place = "location";

    private readonly record struct Row(string Table, string Name, string Text)
    {
        public long Hash()
        {
            using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
            foreach (string part in new[] { Table, "/", Name, "/", Text })
                hash.AppendData(MemoryMarshal.AsBytes(part.AsSpan()));
            Span<byte> bytes = stackalloc byte[SHA256.HashSizeInBytes];
            hash.GetHashAndReset(bytes);
            return MemoryMarshal.Read<long>(bytes);
        }

        public bool CanBeRead()
        {
            try
            {
                var type =
                    Table == Place ? typeof(LocationSessionData)
                    : Name == PlayerSession.DiaryRecord ? typeof(Diary)
                    : ModelCatalogue.Records.GetValueOrDefault(Name, typeof(JsonElement));
                return JsonSerializer.Deserialize(Text, type, Json.Options) != null;
            }
            catch (Exception) // whatever a converter makes of nonsense
            {
                return false;
            }
        }
    }

    public static readonly string Layout =
        "CREATE TABLE IF NOT EXISTS seal (player TEXT PRIMARY KEY, sum INTEGER NOT NULL) WITHOUT ROWID;"
        + string.Concat(
            from table in new[] { Record, Place }
            from change in new[] { ("INSERT", "NEW"), ("UPDATE", "NEW"), ("DELETE", "OLD") }
            select $"CREATE TRIGGER IF NOT EXISTS {table}_{change.Item1} AFTER {change.Item1} ON {table} "
                + $"BEGIN DELETE FROM seal WHERE player = {change.Item2}.player; END;"
        );

    private static string KeyOf(string table) => table == Place ? "id" : "name";

    public string? Read(string player, string table, string name) =>
        database.Text($"SELECT json FROM {table} WHERE player = $0 AND {KeyOf(table)} = $1", player, name);

    public void Write(string player, string table, string name, string json) => Replace(player, new(table, name, json));

    public void Delete(string player, string table, string name) => Replace(player, new(table, name, ""));

    private void Replace(string player, Row row)
    {
        long? seal = ReadSeal(player);
        if (seal != null && Read(player, row.Table, row.Name) is { } before)
            seal -= (row with { Text = before }).Hash();
        if (row.Text.Length > 0)
            database.Run($"INSERT OR REPLACE INTO {row.Table} VALUES ($0, $1, $2)", player, row.Name, row.Text);
        else
            database.Run($"DELETE FROM {row.Table} WHERE player = $0 AND {KeyOf(row.Table)} = $1", player, row.Name);
        if (seal != null)
            WriteSeal(player, row.Text.Length > 0 ? seal.Value + row.Hash() : seal.Value);
    }

    private long? ReadSeal(string player) => database.Number("SELECT sum FROM seal WHERE player = $0", player);

    private void WriteSeal(string player, long sum) => database.Run("INSERT OR REPLACE INTO seal VALUES ($0, $1)", player, sum);

    /// <summary>From here on nothing changes by itself unseen.</summary>
    public void Seal(string player)
    {
        if (ReadSeal(player) == null)
            WriteSeal(player, Sum(ReadAll(player)));
    }

    // ---- damage

    /// <summary>Everybody of whom something is left.</summary>
    public IEnumerable<string> Players =>
        database
            .Rows("SELECT player, '' FROM record UNION SELECT player, '' FROM location UNION SELECT player, '' FROM seal")
            .Select(static r => r.Item1);

    public bool Has(string player) =>
        database.Number("SELECT EXISTS (SELECT * FROM record WHERE player = $0) OR EXISTS (SELECT * FROM seal WHERE player = $0)", player)
        == 1;

    public bool IsWhole(string player)
    {
        var rows = ReadAll(player);
        return ReadSeal(player) is { } seal ? Sum(rows) == seal : rows.TrueForAll(static r => r.CanBeRead());
    }

    /// <summary>Where there is no copy, something that has changed is better than nothing.</summary>
    /// <returns>whether all of it can be read</returns>
    public bool TakeAsItIs(string player)
    {
        var rows = ReadAll(player);
        if (rows.Count == 0 || !rows.TrueForAll(static r => r.CanBeRead()))
            return false;
        WriteSeal(player, Sum(rows));
        return true;
    }

    /// <summary>The player goes on where that copy was made.</summary>
    public void TakeFrom(Games copy, string player)
    {
        Delete(player);
        foreach (var row in copy.ReadAll(player))
            database.Run($"INSERT INTO {row.Table} VALUES ($0, $1, $2)", player, row.Name, row.Text);
        foreach (string what in copy.ReadOnce(player))
            database.Run("INSERT INTO once VALUES ($0, $1)", player, what);
        Seal(player);
    }

    public void Delete(string player)
    {
        foreach (string table in new[] { Record, Place, "once", "seal" })
            database.Run($"DELETE FROM {table} WHERE player = $0", player);
    }

    private IEnumerable<string> ReadOnce(string player) =>
        database.Rows("SELECT what, '' FROM once WHERE player = $0", player).Select(static r => r.Item1);

    private List<Row> ReadAll(string player) =>
        [
            .. database
                .Rows("SELECT name, json FROM record WHERE player = $0", player)
                .Select(static r => new Row(Record, r.Item1, r.Item2)),
            .. database
                .Rows("SELECT id, json FROM location WHERE player = $0", player)
                .Select(static r => new Row(Place, r.Item1, r.Item2)),
        ];

    /// <summary>It may run over: then it begins again below.</summary>
    private static long Sum(List<Row> rows) => rows.Aggregate(0L, static (sum, row) => unchecked(sum + row.Hash()));
}
