/*
 * Runs SQL on one connection, which it owns and closes. Every call goes through Prepare, which
 * keeps one command for each SQL text and only puts in new values. InTransaction wraps several
 * such calls, so that they are kept or undone together.
 */
using Microsoft.Data.Sqlite;

namespace Quarrymoor.Server.Storage;

/// <summary>A file of SQLite, with its statements prepared.</summary>
internal class Database(SqliteConnection connection) : IDisposable
{
    private readonly Dictionary<string, SqliteCommand> _commands = [];

    public Database(string file)
        : this(Open(file, SqliteOpenMode.ReadWrite)) { }

    protected SqliteConnection Connection { get; } = connection;

    public static SqliteConnection Open(string file, SqliteOpenMode mode)
    {
        // Without pooling, disposing closes the file itself, so it can then be moved or deleted.
        var connection = new SqliteConnection(
            new SqliteConnectionStringBuilder
            {
                DataSource = file,
                Mode = mode,
                Pooling = false,
            }.ToString()
        );
        connection.Open();
        return connection;
    }

    /// <summary>Reads what stands in the file itself.</summary>
    public static SqliteConnection OpenWithoutLog(string file) =>
        Open(new Uri(Path.GetFullPath(file)).AbsoluteUri + "?immutable=1", SqliteOpenMode.ReadOnly);

    public T InTransaction<T>(Func<T> work)
    {
        // Takes the write lock at once, not at the first write. It stands outside the try: a
        // nested call fails here and does not roll back the outer transaction.
        Run("BEGIN IMMEDIATE");
        try
        {
            var result = work();
            Run("COMMIT");
            return result;
        }
        catch
        {
            // Not 0 means that no transaction is open; ROLLBACK would then throw and hide the
            // first error.
            if (SQLitePCL.raw.sqlite3_get_autocommit(Connection.Handle) == 0)
                Run("ROLLBACK"); // a full disk has done it already
            throw;
        }
    }

    public int Run(string sql, params ReadOnlySpan<object?> values) => Prepare(sql, values).ExecuteNonQuery();

    public string? Text(string sql, params ReadOnlySpan<object?> values) => Prepare(sql, values).ExecuteScalar() as string;

    /// <summary>
    /// Null stands for no row, for NULL and for a value that is no integer.
    /// </summary>
    public long? Number(string sql, params ReadOnlySpan<object?> values) => Prepare(sql, values).ExecuteScalar() as long?;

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
        // Parameters are made only at the first use of a text, so each later call with it must
        // pass as many values.
        if (!_commands.TryGetValue(sql, out var command))
        {
            _commands[sql] = command = Connection.CreateCommand();
            command.CommandText = sql;
            for (int i = 0; i < values.Length; i++)
                command.Parameters.AddWithValue($"${i}", DBNull.Value);
        }
        for (int i = 0; i < values.Length; i++)
            command.Parameters[i].Value = values[i] ?? DBNull.Value;
        return command;
    }

    public virtual void Dispose()
    {
        foreach (var command in _commands.Values)
            command.Dispose();
        Connection.Dispose();
    }
}
