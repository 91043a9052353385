using Microsoft.Data.Sqlite;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Framework;

namespace Quarrymoor.Server.Storage;

/// <summary>
/// The file with all players, and its copy from the last log-in. A file that cannot be read any more is put aside, never written over,
/// and the copy takes its place.
/// </summary>
internal sealed class SavedGames(string folder)
{
    private readonly string _copy = Path.Combine(folder, "backend-copy.sqlite");

    public string File { get; } = Path.Combine(folder, "backend.sqlite");

    /// <summary>Makes sure that the file can be opened.</summary>
    /// <returns>what the players should know, or null</returns>
    public BackendFailure? Check()
    {
        bool isThere = System.IO.File.Exists(File),
            hasCopy = System.IO.File.Exists(_copy);
        if (isThere ? IsWhole(File, hasPlayers: hasCopy) : !hasCopy)
            return null; // without a copy nobody has ever logged in
        string aside = isThere ? PutAside() : "";
        if (aside.Length > 0)
            Log.Error($"{File} is damaged. It was put aside as {aside}.", nameof(SavedGames));
        if (!hasCopy || !IsWhole(_copy, hasPlayers: true))
        {
            Log.Error("There is no copy of the saved games: everybody begins anew.", nameof(SavedGames));
            return new(BackendErrorCode.SavesLost, "The saved games are damaged, and there is no copy.");
        }
        System.IO.File.Copy(_copy, File);
        Log.Error(
            $"The copy of the saved games from {new FileInfo(_copy).LastWriteTimeUtc:yyyy-MM-dd HH:mm} (UTC) takes their place.",
            nameof(SavedGames)
        );
        return new(BackendErrorCode.SavesRestored, "The saved games were damaged. Their copy has taken their place.");
    }

    /// <summary>
    /// The copy before stays until the new one is known to be whole. Without room for a second one the game goes on all the same.
    /// </summary>
    public void Copy(SqliteConnection connection)
    {
        string fresh = _copy + ".new",
            why = "what was copied cannot be read.";
        try
        {
            System.IO.File.Delete(fresh);
            using (var copy = Open(fresh, SqliteOpenMode.ReadWriteCreate))
                connection.BackupDatabase(copy);
            if (IsWhole(fresh, hasPlayers: true))
            {
                System.IO.File.Move(fresh, _copy, overwrite: true);
                return;
            }
        }
        catch (Exception e) when (BackendFailure.Of(e, folder) is { } failure)
        {
            why = failure.Message;
        }
        Log.Error($"There is no new copy of the saved games: {why}", nameof(SavedGames));
    }

    private string PutAside()
    {
        string aside = Path.Combine(folder, "backend-damaged");
        for (int i = 1; System.IO.File.Exists(aside + ".sqlite"); i++)
            aside = Path.Combine(folder, $"backend-damaged-{i}");
        foreach (string end in new[] { "-wal", "-shm", "" })
            if (System.IO.File.Exists(File + end))
                System.IO.File.Move(File + end, $"{aside}.sqlite{end}");
        return aside + ".sqlite";
    }

    private static bool IsWhole(string file, bool hasPlayers)
    {
        try
        {
            using var connection = Open(file, SqliteOpenMode.ReadWrite);
            using var command = connection.CreateCommand();
            command.CommandText = "PRAGMA quick_check(1)";
            if (command.ExecuteScalar() as string != "ok")
                return false;
            if (!hasPlayers)
                return true;
            command.CommandText = "SELECT EXISTS (SELECT * FROM player)";
            return command.ExecuteScalar() is 1L;
        }
        catch (SqliteException e)
            when (e.SqliteErrorCode is SQLitePCL.raw.SQLITE_CORRUPT or SQLitePCL.raw.SQLITE_NOTADB or SQLitePCL.raw.SQLITE_ERROR)
        {
            return false;
        }
    }

    public static SqliteConnection Open(string file, SqliteOpenMode mode)
    {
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
}
