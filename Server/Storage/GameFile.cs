using Microsoft.Data.Sqlite;

namespace Quarrymoor.Server.Storage;

/// <summary>
/// One file with saved games and what SQLite keeps beside it: whether it is whole, and whether both belong together. A game that was killed
/// leaves what it wrote last in a log, and SQLite would write that into whatever file lies there the next time.
/// </summary>
internal static class GameFile
{
    private const string Log = "-wal",
        Index = "-shm";

    /// <summary>The version of a file in which the marks of its copies stand, and not only in its log.</summary>
    private const int HasMarks = 1;

    public static readonly string[] Parts = [Log, Index, ""];

    public static void Delete(string file)
    {
        DeleteLog(file);
        File.Delete(file);
    }

    public static void DeleteLog(string file)
    {
        File.Delete(file + Log);
        File.Delete(file + Index);
    }

    public static SqliteConnection Create(string file)
    {
        Delete(file);
        return Database.Open(file, SqliteOpenMode.ReadWriteCreate);
    }

    public static string WriteTo(string file, SqliteConnection connection)
    {
        using var copy = Create(file);
        connection.BackupDatabase(copy);
        return file;
    }

    /// <returns>false while another program reads the file</returns>
    public static bool EmptyLog(Database games)
    {
        games.Run($"PRAGMA user_version = {HasMarks}");
        return games.Number("PRAGMA wal_checkpoint(TRUNCATE)") == 0;
    }

    /// <summary>The newest comes first. A file from before there were marks has none, and neither has one that is damaged.</summary>
    public static List<string> ReadMarks(string file)
    {
        try
        {
            using var games = new Database(file);
            return ReadMarks(games);
        }
        catch (SqliteException)
        {
            return [];
        }
    }

    private static List<string> ReadMarks(Database games) =>
        [.. games.Rows("SELECT mark, '' FROM copied ORDER BY number DESC").Select(static r => r.Item1)];

    /// <summary>
    /// Every copy leaves its mark in the file itself before it takes its place. So a file that is whole and does not know the mark of its
    /// copy was put there by somebody, and the log is of another. So it is where only both together are damaged.
    /// </summary>
    public static bool HasForeignLog(string file, IEnumerable<string> copies)
    {
        if (!File.Exists(file) || new FileInfo(file + Log) is not { Exists: true, Length: > 0 })
            return false;
        try
        {
            using var alone = new Database(Database.OpenWithoutLog(file));
            if (!IsAllWhole(alone))
                return false;
            var known = ReadMarks(alone);
            return alone.Number("PRAGMA user_version") == HasMarks
                    && copies.Any(copy => ReadMarks(copy).FirstOrDefault() is { } mark && !known.Contains(mark))
                || !IsWholeWithLog(file);
        }
        catch (Exception e) when (e is SqliteException or IOException)
        {
            return false; // it is damaged, nobody may read it, or there is no room to try
        }
    }

    private static bool IsWholeWithLog(string file)
    {
        string trial = file + ".new";
        try
        {
            Delete(trial);
            File.Copy(file, trial);
            File.Copy(file + Log, trial + Log);
            using var together = new Database(trial);
            return IsAllWhole(together);
        }
        catch (SqliteException e) when (IsDamage(e))
        {
            return false;
        }
        finally
        {
            Delete(trial);
        }
    }

    private static bool IsAllWhole(Database database)
    {
        var games = new Games(database);
        return database.Text("PRAGMA integrity_check(1)") == "ok" && games.Players.All(games.IsWhole);
    }

    public static bool IsWhole(string file, bool hasPlayers)
    {
        try
        {
            using var games = new Database(file);
            if (games.Text("PRAGMA integrity_check(1)") != "ok")
                return false;
            games.Run(Store.Layout); // it may come from before there was all of it
            games.Run(Store.Trial);
            return !hasPlayers || games.Number("SELECT EXISTS (SELECT * FROM player)") == 1;
        }
        catch (SqliteException e) when (IsDamage(e) || e.SqliteErrorCode == SQLitePCL.raw.SQLITE_READONLY && MayWrite(file))
        {
            return false;
        }
    }

    private static bool MayWrite(string file)
    {
        try
        {
            File.OpenWrite(file).Dispose();
            return true;
        }
        catch (UnauthorizedAccessException)
        {
            return false;
        }
    }

    public static bool IsDamage(Exception e) =>
        e is SqliteException { SqliteErrorCode: SQLitePCL.raw.SQLITE_CORRUPT or SQLitePCL.raw.SQLITE_NOTADB or SQLitePCL.raw.SQLITE_ERROR };
}
