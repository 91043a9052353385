using System.Data;

namespace Quarrymoor.Server.Storage;

/// <summary>
/// The one file of the backend. Everything that belongs to one answer is written in one transaction before the answer leaves, so a
/// server that dies has lost nothing that it said. Only the worker comes here.
/// </summary>
internal sealed class Store : Database
{
    public static readonly string Layout =
        """
            PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL;
            CREATE TABLE IF NOT EXISTS player (id TEXT PRIMARY KEY, created INTEGER NOT NULL) WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS played (player TEXT PRIMARY KEY, number INTEGER NOT NULL) WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS device (id TEXT PRIMARY KEY, player TEXT NOT NULL) WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS account (identity TEXT PRIMARY KEY, type TEXT NOT NULL, player TEXT NOT NULL) WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS token (hash TEXT PRIMARY KEY, player TEXT NOT NULL, kind TEXT NOT NULL, device TEXT) WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS record (player TEXT, name TEXT, json TEXT NOT NULL, PRIMARY KEY (player, name)) WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS location (player TEXT, id TEXT, json TEXT NOT NULL, PRIMARY KEY (player, id)) WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS once (player TEXT, what TEXT, PRIMARY KEY (player, what)) WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS answer (player TEXT, request TEXT, json TEXT NOT NULL, PRIMARY KEY (player, request)) WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS copied (number INTEGER PRIMARY KEY, mark TEXT NOT NULL);
            CREATE TABLE IF NOT EXISTS trouble (code INTEGER PRIMARY KEY, message TEXT NOT NULL);
            """ + Games.Layout;

    /// <summary>
    /// Writes into every column and takes it back. Of all that can go wrong with a file, SQLite itself does not look at names.
    /// </summary>
    public const string Trial = """
        BEGIN IMMEDIATE;
        INSERT OR REPLACE INTO player (id, created) VALUES ('', 0);
        INSERT OR REPLACE INTO played (player, number) VALUES ('', 0);
        INSERT OR REPLACE INTO device (id, player) VALUES ('', '');
        INSERT OR REPLACE INTO account (identity, type, player) VALUES ('', '', '');
        INSERT OR REPLACE INTO token (hash, player, kind, device) VALUES ('', '', '', '');
        INSERT OR REPLACE INTO once (player, what) VALUES ('', '');
        INSERT OR REPLACE INTO answer (player, request, json) VALUES ('', '', '');
        INSERT OR REPLACE INTO copied (number, mark) VALUES (0, '');
        INSERT OR REPLACE INTO trouble (code, message) VALUES (0, '');
        INSERT OR REPLACE INTO seal (player, sum) VALUES ('', 0);
        INSERT OR REPLACE INTO record (player, name, json) VALUES ('', '', '');
        INSERT OR REPLACE INTO location (player, id, json) VALUES ('', '', '');
        UPDATE record SET json = '' WHERE player = '';
        UPDATE location SET json = '' WHERE player = '';
        DELETE FROM record WHERE player = '';
        DELETE FROM location WHERE player = '';
        ROLLBACK;
        """;

    /// <summary>The first copy comes when the game stands, to be sure that there is one.</summary>
    private static readonly TimeSpan FirstPause = TimeSpan.FromSeconds(20),
        Pause = TimeSpan.FromMinutes(2);

    /// <summary>However many players there are, copies take no more than this part of the time.</summary>
    private const double MostTime = .01;

    private readonly SavedGames _file;
    private readonly TimeProvider _clock;
    private int _copied;
    private long _paused;
    private TimeSpan _pause = FirstPause;

    public Store(string folder, TimeProvider? clock = null)
        : this(new SavedGames(folder), clock ?? TimeProvider.System) { }

    private Store(SavedGames file, TimeProvider clock)
        : base(file.Open())
    {
        _file = file;
        _clock = clock;
        _paused = clock.GetTimestamp();
        using var command = Connection.CreateCommand();
        command.CommandText = Layout;
        command.ExecuteNonQuery();
        Games = new(this);
        if (file.Trouble != null)
            Trouble = file.Trouble;
        _copied = Changes;
    }

    public Games Games { get; }

    /// <summary>What has happened to the saved games, until the player has read it: the game may be killed before.</summary>
    public BackendFailure? Trouble
    {
        get => Number("SELECT code FROM trouble") is { } code ? new(code, Text("SELECT message FROM trouble")!) : null;
        set
        {
            Run("DELETE FROM trouble");
            if (value != null)
                Run("INSERT INTO trouble VALUES ($0, $1)", value.Code, value.Message);
        }
    }

    /// <returns>what the player should know, or null</returns>
    public BackendFailure? Mend(string player) => _file.Mend(Games, player);

    // ---- copies, for the day on which the file cannot be read any more

    private int Changes => SQLitePCL.raw.sqlite3_total_changes(Connection.Handle);

    private bool IsCopied => _copied == Changes && _file.IsThere;

    public bool IsCopyDue => _clock.GetElapsedTime(_paused) >= _pause && !IsCopied;

    /// <summary>What has just been paid should be in a copy soon.</summary>
    public void HurryCopy() => _pause = TimeSpan.Zero;

    public void Copy()
    {
        if (IsCopied)
            return;
        long began = _clock.GetTimestamp();
        _file.Copy(this, Connection);
        _copied = Changes;
        _paused = _clock.GetTimestamp();
        _pause = _clock.GetElapsedTime(began, _paused) / MostTime is var fair && fair > Pause ? fair : Pause;
    }

    public override void Dispose()
    {
        if (Connection.State == ConnectionState.Open)
            Copy();
        base.Dispose();
    }
}
