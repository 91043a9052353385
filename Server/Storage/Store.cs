using Microsoft.Data.Sqlite;

namespace Quarrymoor.Server.Storage;

/// <summary>
/// The one file of the backend. Everything that belongs to one answer is written in one transaction before the answer leaves, so a
/// server that dies has lost nothing that it said. Only the worker comes here.
/// </summary>
internal sealed class Store : IDisposable
{
    private const string Layout = """
        PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL;
        CREATE TABLE IF NOT EXISTS player (id TEXT PRIMARY KEY, created INTEGER NOT NULL) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS device (id TEXT PRIMARY KEY, player TEXT NOT NULL) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS account (identity TEXT PRIMARY KEY, type TEXT NOT NULL, player TEXT NOT NULL) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS token (hash TEXT PRIMARY KEY, player TEXT NOT NULL, kind TEXT NOT NULL, device TEXT) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS record (player TEXT, name TEXT, json TEXT NOT NULL, PRIMARY KEY (player, name)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS location (player TEXT, id TEXT, json TEXT NOT NULL, PRIMARY KEY (player, id)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS once (player TEXT, what TEXT, PRIMARY KEY (player, what)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS answer (player TEXT, request TEXT, json TEXT NOT NULL, PRIMARY KEY (player, request)) WITHOUT ROWID;
        """;

    private readonly SavedGames _file;
    private readonly SqliteConnection _connection;
    private readonly Dictionary<string, SqliteCommand> _commands = [];

    public Store(string folder)
    {
        _file = new SavedGames(folder);
        Trouble = _file.Check();
        _connection = SavedGames.Open(_file.File, SqliteOpenMode.ReadWriteCreate);
        using var command = _connection.CreateCommand();
        command.CommandText = Layout;
        command.ExecuteNonQuery();
    }

    /// <summary>What has happened to the saved games, if anything.</summary>
    public BackendFailure? Trouble { get; }

    /// <summary>Keeps a copy of everything, for the day on which the file cannot be read any more.</summary>
    public void Copy() => _file.Copy(_connection);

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
            if (SQLitePCL.raw.sqlite3_get_autocommit(_connection.Handle) == 0)
                Run("ROLLBACK"); // a full disk has done it already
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
        while (reader.Read())
            rows.Add((reader.GetString(0), reader.GetString(1)));
        return rows;
    }

    /// <summary>Statements stay prepared; their values are $0, $1 and so on.</summary>
    private SqliteCommand Prepare(string sql, ReadOnlySpan<object?> values)
    {
        if (!_commands.TryGetValue(sql, out var command))
        {
            _commands[sql] = command = _connection.CreateCommand();
            command.CommandText = sql;
            for (int i = 0; i < values.Length; i++)
                command.Parameters.AddWithValue($"${i}", DBNull.Value);
        }
        for (int i = 0; i < values.Length; i++)
            command.Parameters[i].Value = values[i] ?? DBNull.Value;
        return command;
    }

    public void Dispose()
    {
        foreach (var command in _commands.Values)
            command.Dispose();
        _connection.Dispose();
    }
}
