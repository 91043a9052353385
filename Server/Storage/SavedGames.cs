using Microsoft.Data.Sqlite;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Framework;

namespace Quarrymoor.Server.Storage;

/// <summary>
/// The file with all players and its two last copies. A file that cannot be read any more is put aside, never written over, and the newest
/// copy takes its place. A copy takes the place of an older one only when everything in it can be read.
/// </summary>
internal sealed class SavedGames(string folder)
{
    private const int MarksKept = 100;

    private readonly string _copy = Path.Combine(folder, "backend-copy.sqlite"),
        _copyBefore = Path.Combine(folder, "backend-copy-before.sqlite");
    private bool _isCopyOurs,
        _isGone;

    private string File { get; } = Path.Combine(folder, "backend.sqlite");

    /// <summary>The newest comes first.</summary>
    private IEnumerable<string> Copies => new[] { _copy, _copyBefore }.Where(System.IO.File.Exists);

    /// <summary>What has happened to the saved games, if anything.</summary>
    public BackendFailure? Trouble { get; private set; }

    // ---- the beginning

    public SqliteConnection Open()
    {
        if (GameFile.HasForeignLog(File, Copies))
        {
            Log.Warning($"Somebody has put {File} in its place: the log beside it is of another.", nameof(SavedGames));
            GameFile.DeleteLog(File);
        }
        Trouble = Check();
        return Database.Open(File, SqliteOpenMode.ReadWriteCreate);
    }

    private BackendFailure? Check()
    {
        bool isThere = System.IO.File.Exists(File),
            hasCopy = Copies.Any();
        if (isThere ? GameFile.IsWhole(File, hasPlayers: hasCopy) : !hasCopy)
            return hasCopy ? KeepNewerCopies() : null; // without a copy nobody has ever played
        string? copy = Copies.FirstOrDefault(static c => GameFile.IsWhole(c, hasPlayers: true));
        string? aside = PutAside(File, "damaged");
        if (aside != null)
            Log.Error($"{File} is damaged. It was put aside as {aside}.", nameof(SavedGames));
        if (copy == null)
        {
            bool isAnyWhole = TakeWholeGames([.. Copies.Prepend(aside ?? File).Where(System.IO.File.Exists)]);
            foreach (string damaged in Copies.ToList())
                PutAside(damaged, "damaged");
            if (isAnyWhole)
                return Restored;
            Log.Error("There is no copy of the saved games: everybody begins anew.", nameof(SavedGames));
            return new(BackendErrorCode.SavesLost, "The saved games are damaged, and there is no copy.");
        }
        System.IO.File.Copy(copy, File + ".new", overwrite: true);
        System.IO.File.Move(File + ".new", File);
        Log.Error(
            $"The copy of the saved games from {new FileInfo(copy).LastWriteTimeUtc:yyyy-MM-dd HH:mm} (UTC) takes their place.",
            nameof(SavedGames)
        );
        return Restored;
    }

    /// <summary>Neither the file nor a copy is whole. But what is damaged there may be none of the games.</summary>
    private bool TakeWholeGames(List<string> damaged)
    {
        string fresh = File + ".new";
        bool isAnyWhole;
        using (var database = new Database(GameFile.Create(fresh)))
        {
            database.Run(Store.Layout);
            var games = new Games(database);
            foreach (string file in damaged)
                try
                {
                    using var source = new Database(file);
                    database.InTransaction(() => TakeWholeGames(games, database, source));
                }
                catch (SqliteException e)
                {
                    Log.Warning($"Nothing can be taken from {file}: {e.Message}", nameof(SavedGames));
                }
            // none of them is newer than what comes of it
            foreach (string mark in Enumerable.Reverse(damaged).SelectMany(GameFile.ReadMarks).Distinct())
                database.Run("INSERT INTO copied (mark) VALUES ($0)", mark);
            isAnyWhole = games.Players.Any();
        }
        if (isAnyWhole)
            System.IO.File.Move(fresh, File);
        else
            GameFile.Delete(fresh);
        return isAnyWhole;
    }

    private static int TakeWholeGames(Games games, Database database, Database source)
    {
        var there = new Games(source);
        var whole = there.Players.Where(p => !games.Has(p) && there.IsWhole(p)).ToList();
        foreach (string player in whole)
        {
            games.TakeFrom(there, player);
            database.Run("INSERT INTO player VALUES ($0, 0)", player);
        }
        foreach (var (device, player) in source.Rows("SELECT id, player FROM device"))
            database.Run("INSERT OR IGNORE INTO device VALUES ($0, $1)", device, player);
        return whole.Count;
    }

    private static BackendFailure Restored =>
        new(BackendErrorCode.SavesRestored, "The saved games were damaged. Their newest copy has taken their place.");

    /// <summary>
    /// Every copy leaves its mark in both files. Where the file does not know the mark of its copy, somebody has put an older one back:
    /// that one is played, and the copy gets a name under which nothing is written over it.
    /// </summary>
    private BackendFailure? KeepNewerCopies()
    {
        var known = GameFile.ReadMarks(File);
        bool isOlder = false;
        foreach (string copy in Copies.ToList())
        {
            if (GameFile.ReadMarks(copy).FirstOrDefault() is not { } mark || known.Contains(mark))
                continue;
            Log.Warning($"{File} is older than its copy, which is kept as {PutAside(copy, "newer")}.", nameof(SavedGames));
            isOlder = true;
        }
        return isOlder ? new(BackendErrorCode.SavesOlder, "The saved games are older than their copy. Both are kept.") : null;
    }

    /// <returns>its new name; null when nothing was there</returns>
    private string? PutAside(string file, string why)
    {
        string aside = FreeName(why);
        bool isThere = System.IO.File.Exists(file);
        foreach (string end in GameFile.Parts)
            if (System.IO.File.Exists(file + end))
                System.IO.File.Move(file + end, aside + end);
        return isThere ? aside : null;
    }

    private string FreeName(string why)
    {
        string name = Path.Combine(folder, $"backend-{why}.sqlite");
        for (int i = 1; Array.Exists(GameFile.Parts, end => System.IO.File.Exists(name + end)); i++)
            name = Path.Combine(folder, $"backend-{why}-{i}.sqlite");
        return name;
    }

    // ---- copies

    /// <summary>
    /// Somebody may delete or move the folder while the game runs. Nothing stops, but what is played from then on is found again only if
    /// each copy is written there, too.
    /// </summary>
    public bool IsThere => System.IO.File.Exists(File);

    /// <summary>Without room for one the game goes on all the same.</summary>
    public void Copy(Database games, SqliteConnection connection)
    {
        string fresh = _copy + ".new",
            why = "what was copied cannot be read.";
        try
        {
            Directory.CreateDirectory(folder);
            games.Run("INSERT INTO copied (mark) VALUES ($0)", $"{Guid.NewGuid():N}");
            games.Run("DELETE FROM copied WHERE number <= (SELECT max(number) FROM copied) - $0", MarksKept);
            if (!GameFile.EmptyLog(games))
                why = "somebody else is reading them.";
            else if (GameFile.IsWhole(GameFile.WriteTo(fresh, connection), hasPlayers: true))
            {
                MendAll(fresh);
                _isGone |= !IsThere;
                if (_isGone)
                {
                    GameFile.Delete(File);
                    System.IO.File.Copy(fresh, File);
                }
                Rotate(fresh);
                return;
            }
        }
        catch (Exception e) when (e is SqliteException || BackendFailure.Of(e, folder) != null)
        {
            why = e.Message;
        }
        Log.Error($"There is no new copy of the saved games: {why}", nameof(SavedGames));
    }

    /// <summary>Whoever cannot be read any more stays in the copy as the one before has them.</summary>
    private void MendAll(string fresh)
    {
        using var database = new Database(fresh);
        var games = new Games(database);
        foreach (string player in games.Players.Where(p => !games.IsWhole(p)).ToList())
            TakeFromCopy(games, player);
    }

    private void Rotate(string fresh)
    {
        if (System.IO.File.Exists(_copy) && (_isCopyOurs || IsGood(_copy)))
            System.IO.File.Move(_copy, _copyBefore, overwrite: true);
        GameFile.Delete(_copy); // what was beside the old one would be read with the new one
        System.IO.File.Move(fresh, _copy);
        _isCopyOurs = true;
    }

    /// <summary>One that was hurt since the last time takes nobody's place. One that only another user may read is kept.</summary>
    private static bool IsGood(string copy)
    {
        try
        {
            return GameFile.IsWhole(copy, hasPlayers: true);
        }
        catch (SqliteException)
        {
            return true;
        }
    }

    // ---- one player

    /// <summary>
    /// A player's game that cannot be read, or not as it was written, comes whole from the newest copy in which it can.
    /// </summary>
    /// <returns>what the player should know, or null</returns>
    public BackendFailure? Mend(Games games, string player)
    {
        if (games.IsWhole(player))
            return null;
        string aside = FreeName("damaged");
        using (var connection = Database.Open(File, SqliteOpenMode.ReadWrite))
            GameFile.WriteTo(aside, connection);
        Log.Error($"The game of {player} is damaged. It is kept in {aside}.", nameof(SavedGames));
        if (TakeFromCopy(games, player))
            return Restored;
        if (games.TakeAsItIs(player))
            return null;
        foreach (string copy in Copies.ToList()) // others may be whole in there
            System.IO.File.Copy(copy, FreeName("damaged"));
        games.Delete(player);
        return new(BackendErrorCode.SavesLost, "The saved game is damaged, and there is no copy.");
    }

    private bool TakeFromCopy(Games games, string player)
    {
        foreach (string file in Copies)
        {
            try
            {
                if (!GameFile.IsWhole(file, hasPlayers: true))
                    continue;
                using var database = new Database(file);
                var copy = new Games(database);
                if (!copy.Has(player) || !copy.IsWhole(player))
                    continue;
                games.TakeFrom(copy, player);
                return true;
            }
            catch (SqliteException e) when (GameFile.IsDamage(e)) { } // perhaps the next one can be read
        }
        return false;
    }
}
