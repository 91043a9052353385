/*
 * Damages the stored games in many ways between two starts of the backend, and checks which state
 * is played afterwards, what the player is told and which files are put aside. Most tests follow
 * one path: play, stop the server, change the files, start again, then ask by plain request and by
 * log-in. The server has to be stopped before the files are touched, because it works on them
 * while it runs. Other tests cover copies made during play, a folder that disappears, a full disk
 * and a folder that cannot be written.
 */
using System.Diagnostics;
using System.Globalization;
using System.Text.Json;
using System.Text.RegularExpressions;
using Microsoft.Data.Sqlite;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Map;
using Quarrymoor.Model.Player;
using Quarrymoor.Places;
using Quarrymoor.Server;
using Quarrymoor.Server.Storage;
using Xunit;

namespace Quarrymoor.Rules.Backend;

/// <summary>What becomes of the players when their file is hurt, or cannot be written.</summary>
public sealed class SavedGamesTests
{
    /// <summary>
    /// The file that is played and the two copies behind it. Any other .sqlite file in the folder
    /// is one that the backend has put aside.
    /// </summary>
    private const string Saved = "backend.sqlite",
        Copy = "backend-copy.sqlite",
        CopyBefore = "backend-copy-before.sqlite";

    /// <summary>Each gets the folder, and one of an evening earlier.</summary>
    private static readonly Dictionary<string, Action<string, string>> Accidents = new()
    {
        ["nothing"] = static (_, _) => { },
        ["nonsense"] = static (now, _) => File.WriteAllText(Path.Combine(now, Saved), "once upon a time"),
        ["a hole in the middle"] = static (now, _) =>
        {
            // OpenWrite keeps the length and the old content, so the first 4096 bytes survive: the
            // file still begins like a database, and only what follows is zeros.
            using var stream = File.OpenWrite(Path.Combine(now, Saved));
            stream.Position = 4096;
            stream.Write(new byte[stream.Length - 4096]);
        },
        ["empty"] = static (now, _) => File.WriteAllText(Path.Combine(now, Saved), ""),
        ["gone"] = static (now, _) => File.Delete(Path.Combine(now, Saved)),
        ["gone, but for its log"] = static (now, _) =>
        {
            // The log is left without its database, and a second log already lies beside the name
            // that a damaged file would get. Neither may be mixed into the file that is restored.
            File.Move(Path.Combine(now, Saved), Path.Combine(now, Saved + "-wal"));
            File.WriteAllText(Path.Combine(now, "backend-damaged.sqlite-wal"), "of another day");
        },
        ["a copy of somebody else"] = static (now, _) =>
        {
            File.Delete(Path.Combine(now, Copy));
            File.CreateSymbolicLink(Path.Combine(now, Copy), "/proc/sys/vm/compact_memory"); // not even an administrator may read it
        },
        ["both"] = static (now, _) =>
        {
            // With the newest copy empty as well, only the older one is left. It comes from the
            // first evening, which is why DE is expected here.
            File.WriteAllText(Path.Combine(now, Saved), "once upon a time");
            File.WriteAllText(Path.Combine(now, Copy), "");
        },
        ["it, and no copy"] = static (now, _) =>
        {
            File.WriteAllText(Path.Combine(now, Saved), "once upon a time");
            DeleteCopies(now);
        },
        ["all three"] = static (now, _) =>
        {
            foreach (string file in new[] { Saved, Copy, CopyBefore })
                File.WriteAllText(Path.Combine(now, file), "once upon a time");
        },
        ["a bag in all three"] = static (now, _) =>
        {
            // All three files can still be opened and read; only one record in each is cut short.
            // So the player is still known, but begins anew.
            foreach (string file in new[] { Saved, Copy, CopyBefore })
                Cut(now, "record", "name = 'material'", file);
        },
        ["all three, but none of the games"] = static (now, _) =>
        {
            foreach (string file in new[] { Saved, Copy, CopyBefore }.Select(f => Path.Combine(now, f)))
            {
                // SQLite notes the first page of each table in its schema. The database is closed
                // again before the bytes are changed below.
                long page;
                using (var games = new Database(file))
                    page = games.Number("SELECT rootpage FROM sqlite_schema WHERE name = 'token'")!.Value;
                using var stream = File.OpenWrite(file);
                // Pages are counted from 1, so page 5 begins at byte 16384. Only the tokens are
                // wiped out; the games in the same file stay readable and must be saved from it.
                stream.Position = (page - 1) * 4096;
                stream.Write(new byte[4096]);
            }
        },
        ["never used"] = static (now, _) =>
        {
            // Unlike in the case "empty", the copies go too. An empty file with no copy beside it
            // means that nobody has played yet, so nothing may be reported as lost.
            foreach (string file in Directory.GetFiles(now, "*.sqlite"))
                File.Delete(file);
            File.WriteAllText(Path.Combine(now, Saved), "");
        },
        ["put back"] = static (now, earlier) => File.Copy(Path.Combine(earlier, Saved), Path.Combine(now, Saved), overwrite: true),
        ["put back beside the log of a killed game"] = static (now, earlier) =>
        {
            // Brings the file of the first evening and the log of the second. DE is expected, as
            // with the file alone, so the log must not be played into it.
            foreach (string file in Directory.GetFiles(earlier))
                File.Copy(file, Path.Combine(now, Path.GetFileName(file)), overwrite: true);
        },
        ["a bag"] = static (now, _) => Cut(now, "record", "name = 'material'"),
        ["a diary"] = static (now, _) => Cut(now, "record", "name = 'diary'"),
        ["a place"] = static (now, _) => Cut(now, "location", "true"),
        ["a letter"] = static (now, _) => ChangeLetter(now),
        ["a letter, and no copy"] = static (now, _) =>
        {
            ChangeLetter(now);
            DeleteCopies(now);
        },
        ["a bag, and no copy"] = static (now, _) =>
        {
            Cut(now, "record", "name = 'material'");
            DeleteCopies(now);
        },
    };

    /// <summary>Nothing else is wrong with it: it can still be read.</summary>
    private static void ChangeLetter(string folder)
    {
        // EN becomes EM: the N is the byte 13 places after the opening quote. The length stays the
        // same, so the file and its JSON remain valid and only the content is wrong.
        var bytes = File.ReadAllBytes(Path.Combine(folder, Saved));
        // an older state of the record may still lie in the file
        for (int at; (at = bytes.AsSpan().IndexOf("\"Language\":\"EN\""u8)) >= 0; )
            bytes[at + 13] = (byte)'M';
        File.WriteAllBytes(Path.Combine(folder, Saved), bytes);
    }

    private static void DeleteCopies(string folder)
    {
        File.Delete(Path.Combine(folder, Copy));
        File.Delete(Path.Combine(folder, CopyBefore));
    }

    /// <summary>
    /// Takes the last three characters off the JSON of a row, so {"a":12} becomes {"a": and can no
    /// longer be parsed, while the database around it stays sound.
    /// </summary>
    private static void Cut(string folder, string table, string which, string file = Saved)
    {
        using var games = new Database(Path.Combine(folder, file));
        // Exactly one row has to be hit. With none the accident would not have happened, and the
        // test would pass for the wrong reason.
        Assert.Equal(1, games.Run($"UPDATE {table} SET json = substr(json, 1, length(json) - 3) WHERE {which}"));
    }

    [Theory]
    [InlineData("nothing", 0, "EN", "")]
    [InlineData("nonsense", BackendErrorCode.SavesRestored, "EN", "damaged")]
    [InlineData("a hole in the middle", BackendErrorCode.SavesRestored, "EN", "damaged")]
    [InlineData("empty", BackendErrorCode.SavesRestored, "EN", "damaged")]
    [InlineData("gone", BackendErrorCode.SavesRestored, "EN", "")]
    [InlineData("gone, but for its log", BackendErrorCode.SavesRestored, "EN", "")]
    [InlineData("a copy of somebody else", 0, "EN", "")]
    [InlineData("both", BackendErrorCode.SavesRestored, "DE", "damaged")]
    [InlineData("it, and no copy", BackendErrorCode.SavesLost, "nobody", "damaged")]
    [InlineData("all three", BackendErrorCode.SavesLost, "nobody", "damaged damaged-1 damaged-2")]
    [InlineData("a bag in all three", BackendErrorCode.SavesLost, "new", "damaged damaged-1 damaged-2")]
    [InlineData("all three, but none of the games", BackendErrorCode.SavesRestored, "EN", "damaged damaged-1 damaged-2")]
    [InlineData("never used", 0, "nobody", "")] // the first start was cut off: nobody has lost anything
    [InlineData("put back", BackendErrorCode.SavesOlder, "DE", "newer")]
    [InlineData("put back beside the log of a killed game", BackendErrorCode.SavesOlder, "DE", "newer")]
    [InlineData("a bag", BackendErrorCode.SavesRestored, "EN", "damaged")]
    [InlineData("a diary", BackendErrorCode.SavesRestored, "EN", "damaged")]
    [InlineData("a place", BackendErrorCode.SavesRestored, "EN", "damaged")]
    [InlineData("a letter", BackendErrorCode.SavesRestored, "EN", "damaged")]
    [InlineData("a letter, and no copy", 0, "EM", "damaged")] // better than nothing
    [InlineData("a bag, and no copy", BackendErrorCode.SavesLost, "new", "damaged")]
    public async Task WhatIsDamagedIsPutAsideAndTheNewestCopyTakesOver(string accident, long told, string found, string aside)
    {
        // Two evenings are played, the first in DE and the second in EN, so the language found at
        // the end tells which state was taken: EN is the newest, DE the one before.
        await using var backend = new TestBackend();
        await backend.Start();
        var earlier = Directory.CreateTempSubdirectory("quarrymoor-earlier-");
        string player = "";
        foreach (string spoken in new[] { "DE", "EN" })
        {
            using (var client = new TestClient(backend.Server.ApiUrl, "device").Play())
            {
                client.Run(new MapIslandUnlockInput(new(1)));
                client.Run(new VisitLocationInput(new(TestContent.Yard)));
                client.Run(new ChangeLanguageInput(spoken));
                client.Settle();
                player = client.Model.PlayerModelReadOnly.PlayerId;
            }
            // Taken while the server still runs, as a killed game would leave it.
            if (spoken == "EN")
                File.Copy(Path.Combine(backend.Folder, Saved + "-wal"), Path.Combine(earlier.FullName, Saved + "-wal"));
            if (spoken == "EN")
                break;
            // Stopped first, so that the file is complete when it is set aside as the state of the
            // first evening.
            await backend.Server.DisposeAsync();
            File.Copy(Path.Combine(backend.Folder, Saved), Path.Combine(earlier.FullName, Saved));
            await backend.Start();
        }
        await backend.Server.DisposeAsync();
        Accidents[accident](backend.Folder, earlier.FullName);
        await backend.Start();

        // Four chances to be told: two plain requests and two log-ins. Together they may give the
        // message once, whichever comes first; with nothing to tell, all four give 0.
        var answers = new List<long> { await Ask(backend), await Ask(backend) };
        using var again = new TestClient(backend.Server.ApiUrl, "device");
        for (int i = 0; i < 2; i++)
            answers.Add(again.Do(() => again.Backend.LoginAsync(new(LoginType.DeviceId, "device"))).Error.Code);
        Assert.Equal(told == 0 ? [] : [told], answers.Where(static a => a != 0)); // once is enough
        again.Play();
        var now = again.Model.PlayerModelReadOnly;
        // The checks go from the greatest loss to the least: another id means that the player is
        // gone, no visited place means that the id was kept but the game began anew, and otherwise
        // the language shows the evening.
        Assert.Equal(
            found,
            now.PlayerId != player ? "nobody"
                : now.LastVisitedLocationDefinitionId == null ? "new"
                : now.Language
        );
        // Sorted by length first, because "damaged-1" would otherwise come before "damaged": a
        // hyphen sorts before a dot. Logs are not counted, since their names end differently.
        Assert.Equal(
            aside.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static a => $"backend-{a}.sqlite"),
            Directory
                .GetFiles(backend.Folder, "*.sqlite")
                .Select(Path.GetFileName)
                .Where(static f => f is not (Saved or Copy or CopyBefore))
                .OrderBy(static f => f!.Length)
                .ThenBy(static f => f, StringComparer.Ordinal)
        );
        earlier.Delete(recursive: true);

        // whatever has happened, from then on there is a copy that can be read
        await backend.Server.DisposeAsync();
        // The server is stopped by now, so this is the copy that the next start would fall back
        // on. It must hold the player who was just found, not merely open without an error.
        using var copy = new Database(Path.Combine(backend.Folder, Copy));
        Assert.True(new Games(copy).IsWhole(now.PlayerId) && new Games(copy).Has(now.PlayerId));
    }

    /// <summary>
    /// Asks the bare address of the server, as somebody would who has not logged in. An answer
    /// without an error counts as 0, so it can be compared with the codes of a log-in.
    /// </summary>
    private static async Task<long> Ask(TestBackend backend)
    {
        using var http = new HttpClient();
        string answer = await http.GetStringAsync(backend.Server.ApiUrl);
        return JsonSerializer.Deserialize<JsonElement>(answer).TryGetProperty("Error", out var error)
            ? error.GetProperty("Code").GetInt64()
            : 0;
    }

    /// <summary>The game ends while it says so, or before.</summary>
    [Theory, InlineData("nonsense"), InlineData("a bag")]
    public async Task WhatNobodyHasReadIsToldAgain(string accident)
    {
        await using var backend = new TestBackend();
        await backend.Start();
        // The first call also creates the player, and with it the record that one of the accidents
        // cuts.
        long LogIn()
        {
            using var client = new TestClient(backend.Server.ApiUrl, "device");
            return client.Do(() => client.Backend.LoginAsync(new(LoginType.DeviceId, "device"))).Error.Code;
        }
        LogIn();
        await backend.Server.DisposeAsync();
        Accidents[accident](backend.Folder, "");
        await backend.Start();
        // Damage may be noticed at the start or only when the player is read, so the message comes
        // either with the plain request or with the log-in after it.
        if (await Ask(backend) == 0)
            Assert.Equal(BackendErrorCode.SavesRestored, LogIn());
        // In each of these runs nothing follows the request that got the message, so the backend
        // cannot know that it arrived, and tells it again after the next start.
        for (int start = 0; start < 2; start++)
        {
            await backend.Restart();
            Assert.Equal(BackendErrorCode.SavesRestored, await Ask(backend));
        }
        // Now more requests follow in the same run. They get nothing, and from then on the message
        // counts as read, so the last restart has nothing to tell either.
        Assert.Equal((0, 0), (await Ask(backend), LogIn()));
        await backend.Restart();
        Assert.Equal(0, await Ask(backend));
    }

    /// <summary>The machine loses its power, and the file with it: what was played minutes ago is in a copy.</summary>
    [Fact]
    public async Task ACopyIsMadeWhileSomebodyPlays()
    {
        // The test moves the time itself, so a copy falls due at a known command and not after
        // minutes of waiting.
        var clock = new Stopwatch();
        await using var backend = new TestBackend { Clock = clock };
        await backend.Start();
        using var client = new TestClient(backend.Server.ApiUrl, "device").Play();
        foreach (string language in new[] { "EN", "DE", "EN" }) // each is answered when the copy after the one before is ready
        {
            client.Run(new ChangeLanguageInput(language));
            client.Settle();
            // Time passes after EN only. The DE command therefore finds a copy due, and the last
            // EN does not, so the newest copy must still say DE.
            clock.Time += language == "EN" ? TimeSpan.FromMinutes(3).Ticks : 0;
        }
        // The server is still running, so this cannot be a copy made at its end. Only the copy is
        // moved to the new folder, and the store has to begin from it without a main file.
        string there = Directory.CreateTempSubdirectory("quarrymoor-killed-").FullName;
        File.Copy(Path.Combine(backend.Folder, Copy), Path.Combine(there, Copy));
        using (var store = new Store(there))
            Assert.Contains("\"Language\":\"DE\"", store.Text("SELECT json FROM record WHERE name = 'player'"));
        Directory.Delete(there, recursive: true);
    }

    [Fact]
    public async Task AFolderThatIsDeletedWhileSomebodyPlaysIsThereAgain()
    {
        var clock = new Stopwatch();
        await using var backend = new TestBackend { Clock = clock };
        await backend.Start();
        using var client = new TestClient(backend.Server.ApiUrl, "device").Play();
        // The server still has its files open at this point and must notice by itself that they
        // are gone.
        Directory.Delete(backend.Folder, recursive: true);
        foreach (string language in new[] { "DE", "EN", "DE" })
        {
            // Three minutes before each command, so that each one comes when a copy is due.
            clock.Time += TimeSpan.FromMinutes(3).Ticks;
            client.Run(new ChangeLanguageInput(language));
            client.Settle();
        }
        await backend.Restart();
        using var again = new TestClient(backend.Server.ApiUrl, "device").Play();
        // The id shows that it is the same player and not one created anew, and DE that the last
        // command was kept and not only the first ones.
        Assert.Equal(
            (client.Model.PlayerModelReadOnly.PlayerId, "DE"),
            (again.Model.PlayerModelReadOnly.PlayerId, again.Model.PlayerModelReadOnly.Language)
        );
    }

    /// <summary>
    /// A disk that forgets: each time some bytes of the file are others. DAMAGED=1000 in the environment asks for more than every day.
    /// </summary>
    [Fact]
    public async Task ChangedBytesLoseNothing()
    {
        const string Key = "ours";
        int times = int.Parse(Environment.GetEnvironmentVariable("DAMAGED") ?? "10", CultureInfo.InvariantCulture);
        await using var backend = new TestBackend { OwnerKey = Key };
        string whole = Directory.CreateTempSubdirectory("quarrymoor-whole-").FullName;

        // One whole session: starts the server, takes any message, logs in, reads all records and
        // two places, and stops the server again. Returns them as one text, so two sessions can be
        // compared with a single check.
        async Task<string> LogIn()
        {
            await backend.Start();
            using var http = new HttpClient();
            await http.GetStringAsync(backend.Server.ApiUrl); // may tell what has happened
            using var client = new TestClient(backend.Server.ApiUrl, "device");
            client.Do(() => client.Backend.LoginAsync(new(LoginType.DeviceId, "device", Key))); // and so may this
            client.Play(new(LoginType.DeviceId, "device", Key));
            // Only a player who has been nowhere yet travels. Later sessions just read, so they
            // show what the files held.
            if (client.Model.PlayerModelReadOnly?.LastVisitedLocationDefinitionId == null)
            {
                client.Run(new MapIslandUnlockInput(new(1)));
                foreach (string place in new[] { TestContent.Moor, TestContent.StoneRoom, TestContent.Yard })
                    client.Run(new VisitLocationInput(new(place)));
                client.Settle();
            }
            string found = string.Join(
                "\n",
                client
                    .Records()
                    .Select(static r => r.Value)
                    .Append(client.AskForLocation(TestContent.Moor))
                    .Append(client.AskForLocation(TestContent.Yard))
            );
            await backend.Server.DisposeAsync();
            // Login count and times differ from session to session even when nothing is lost, so
            // they are taken out before comparing.
            return Regex.Replace(found, "\"LoginCount\":\\d+|\\d+-\\d+-\\d+T[0-9:]+Z", "");
        }

        // The first session creates the game, and its result is not used. What counts is the
        // second, which has read everything back from the files.
        await LogIn();
        string expected = await LogIn();
        foreach (string file in Directory.GetFiles(backend.Folder, "*.sqlite"))
            File.Copy(file, Path.Combine(whole, Path.GetFileName(file)));
        var failed = new List<string>();
        for (int i = 0; i < times; i++)
        {
            // The wider pattern also catches logs and files put aside in the round before, so each
            // round begins with exactly the same whole files.
            foreach (string file in Directory.GetFiles(backend.Folder, "*.sqlite*"))
                File.Delete(file);
            foreach (string file in Directory.GetFiles(whole))
                File.Copy(file, Path.Combine(backend.Folder, Path.GetFileName(file)));
            // The number of the round is the seed, so a failure that names round 7 can be repeated
            // with the same bytes.
            var random = new Random(i);
            var bytes = await File.ReadAllBytesAsync(Path.Combine(whole, Saved), TestContext.Current.CancellationToken);
            // Between 1 and 64 bytes, doubling from step to step: a draw of 0 gives 1, a draw of 6
            // gives 64. Some may hit the same place or get the value they had.
            for (int changed = 1 << random.Next(7); changed > 0; changed--)
                bytes[random.Next(bytes.Length)] = (byte)random.Next(256);
            // Only the main file is changed. The copies stay whole, which is why nothing at all
            // may be missing afterwards.
            await File.WriteAllBytesAsync(Path.Combine(backend.Folder, Saved), bytes, TestContext.Current.CancellationToken);
            // The second log-in shows that what the first one repaired was also stored properly.
            for (int login = 1; login <= 2; login++)
            {
                string found;
                try
                {
                    found = await LogIn();
                }
                catch (Exception e)
                {
                    // An exception becomes the text that was found. It can never equal the
                    // expected one, so it is listed with its round and the other rounds still run.
                    found = $"{e.Message} {backend.Log.Lines.LastOrDefault()}";
                }
                if (found != expected)
                    failed.Add($"{i}, log-in {login}: {found}");
            }
        }
        Assert.Empty(failed);
        Directory.Delete(whole, recursive: true);
    }

    /// <summary>Time that passes without anybody looking at a clock.</summary>
    private sealed class Stopwatch : TimeProvider
    {
        /// <summary>
        /// Counted in ticks, as the frequency below says, so the ticks of a TimeSpan can be added
        /// as they are: three minutes are 1,800,000,000. It stands still until a test changes it.
        /// </summary>
        public long Time;

        public override long TimestampFrequency => TimeSpan.TicksPerSecond;

        public override long GetTimestamp() => Time;
    }

    [Fact]
    public void AFullDiskIsCalledByItsNameAndTakesNothingWithIt()
    {
        var folder = Directory.CreateTempSubdirectory("quarrymoor-full-");
        using (var store = new Store(folder.FullName))
        {
            store.Run("INSERT INTO player VALUES ('me', 1)");
            // Stops the file from growing, which fails in SQLite just as a full disk does, without
            // filling one. A million characters cannot fit into 20 pages.
            store.Run("PRAGMA max_page_count = 20");
            var failure = Assert.Throws<SqliteException>(() =>
                store.InTransaction(() => store.Run("INSERT INTO record VALUES ('me', 'notes', $0)", new string('x', 1_000_000)))
            );
            Assert.Equal("The disk is full.", BackendFailure.Of(failure, folder.FullName)?.Message);
            // The row written before the failure is still there, and a new transaction can begin,
            // so the failed one was closed properly. Changing a number needs no further page.
            Assert.Equal(1, store.InTransaction(() => store.Run("UPDATE player SET created = 2")));
        }
        folder.Delete(recursive: true);
    }

    [Fact]
    public async Task AFolderThatCannotBeWrittenEndsTheServerWithASentence()
    {
        // Nobody can create a folder in /proc, not even an administrator, so this fails on any
        // Linux machine whatever rights the test has.
        using var server = Process.Start(
            new ProcessStartInfo(
                Path.Combine(AppContext.BaseDirectory, "Quarrymoor.Server"),
                ["0", "/proc/players", Path.GetDirectoryName(TestBackend.Database)!]
            )
            {
                RedirectStandardError = true,
            }
        )!;
        // Reads until the server closes its error output, and compares all of it: a stack trace
        // before or after the sentence would fail the test.
        Assert.Equal(
            "The backend cannot write into /proc/players.\n",
            await server.StandardError.ReadToEndAsync(TestContext.Current.CancellationToken)
        );
        // The exit code can only be read once the process has ended, and the closed output alone
        // does not promise that.
        await server.WaitForExitAsync(TestContext.Current.CancellationToken);
        Assert.Equal(1, server.ExitCode);
    }
}
