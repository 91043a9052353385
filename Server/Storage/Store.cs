using Microsoft.Data.Sqlite;

namespace Quarrymoor.Server.Storage;

/// <summary>
/// The one file of the backend. Everything that belongs to one answer is written in one transaction before the answer leaves, so a
/// server that dies has lost nothing that it said. Only the worker comes here.
/// </summary>
internal sealed class Store : IDisposable
{
    private const string Layout = """
        PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL;
        CREATE TABLE IF NOT EXISTS player (id TEXT PRIMARY KEY, created INTEGER NOT NULL) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS device (id TEXT PRIMARY KEY, player TEXT NOT NULL) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS account (identity TEXT PRIMARY KEY, type TEXT NOT NULL, player TEXT NOT NULL) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS token (hash TEXT PRIMARY KEY, player TEXT NOT NULL, kind TEXT NOT NULL, device TEXT) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS record (player TEXT, name TEXT, json TEXT NOT NULL, PRIMARY KEY (player, name)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS location (player TEXT, id TEXT, json TEXT NOT NULL, PRIMARY KEY (player, id)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS answer (player TEXT, request TEXT, json TEXT NOT NULL, PRIMARY KEY (player, request)) WITHOUT ROWID;
        """;

    private readonly SqliteConnection _connection;
    private readonly Dictionary<string, SqliteCommand> _commands = [];

    public Store(string file)
    {
        _connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());
        _connection.Open();
        using var command = _connection.CreateCommand();
        command.CommandText = Layout;
        command.ExecuteNonQuery();
    }

    public T InTransaction<T>(Func<T> work)
    {
        Run("BEGIN IMMEDIATE");
        try
        {
            var result = work();
            Run("COMMIT");
            return result;
        }
        catch
        {
            Run("ROLLBACK");
            throw;
        }
    }

    public int Run(string sql, params ReadOnlySpan<object?> values) => Prepare(sql, values).ExecuteNonQuery();
    public string? Text(string sql, params ReadOnlySpan<object?> values) => Prepare(sql, values).ExecuteScalar() as string;

    /// <summary>The first two columns of every row.</summary>
    public List<(string, string)> Rows(string sql, params ReadOnlySpan<object?> values)
    {
        var rows = new List<(string, string)>();
        using var reader = Prepare(sql, values).ExecuteReader();
        while (reader.Read()) rows.Add((reader.GetString(0), reader.GetString(1)));
        return rows;
    }

    /// <summary>Statements stay prepared; their values are $0, $1 and so on.</summary>
    private SqliteCommand Prepare(string sql, ReadOnlySpan<object?> values)
    {
        if (!_commands.TryGetValue(sql, out var command))
        {
            _commands[sql] = command = _connection.CreateCommand();
            command.CommandText = sql;
            for (int i = 0; i < values.Length; i++) command.Parameters.AddWithValue($"${i}", DBNull.Value);
        }
        for (int i = 0; i < values.Length; i++) command.Parameters[i].Value = values[i] ?? DBNull.Value;
        return command;
    }

    public void Dispose()
    {
        foreach (var command in _commands.Values) command.Dispose();
        _connection.Dispose();
    }
}
