/*
 * Plays two evenings, keeps a copy of the data folder after each, and then damages copies of the
 * later one to see what the next start reports. The single test calls Play once and Reopen for
 * each cell of a table, six accidents by four groups of files. Reopen works on a fresh copy, so
 * the cells do not influence each other. It answers error messages until the game stands or begins
 * anew, and returns their keys followed by the greatest loss it finds.
 */
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Game;
using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Player;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Popups;
using Xunit;

namespace Quarrymoor.Scenes.Start;

/// <summary>Each file of the player's folder, each accident that can befall it, and what the player finds afterwards.</summary>
public sealed class DamagedFilesTests
{
    /// <summary>Not even an administrator may read it.</summary>
    private const string Closed = "/proc/sys/vm/compact_memory",
        Kept = "-kept",
        Games = "backend/backend.sqlite",
        Settings = "preferences.json";
    /// <summary>
    /// Both are damaged in the same run, so neither can stand in for the other.
    /// </summary>
    private static readonly string[] Secrets = ["secrets.json", "secrets.json.copy"];

    /// <summary>
    /// The first argument is the file to damage, the second the same file in the earlier evening's
    /// folder, which only "older" uses. The keys become the rows of the table, in this order. "cut"
    /// keeps the first two thirds: of 900 bytes, 600 remain.
    /// </summary>
    private static readonly Dictionary<string, Action<string, string>> Accidents = new()
    {
        ["deleted"] = static (file, _) => File.Delete(file),
        ["cut"] = static (file, _) => File.WriteAllBytes(file, File.ReadAllBytes(file)[..(int)(new FileInfo(file).Length * 2 / 3)]),
        ["empty"] = static (file, _) => File.WriteAllText(file, ""),
        ["scrambled"] = static (file, _) =>
        {
            // The length stays the same and the seed is fixed, so each run writes the same bytes.
            var bytes = File.ReadAllBytes(file);
            new Random(1).NextBytes(bytes);
            File.WriteAllBytes(file, bytes);
        },
        ["closed"] = static (file, _) =>
        {
            // The content survives under another name, because Reopen puts it back once the
            // message has been read.
            File.Move(file, file + Kept);
            File.CreateSymbolicLink(file, Closed);
        },
        ["older"] = static (file, older) =>
        {
            // A file that the earlier evening did not have is simply gone.
            File.Delete(file);
            if (File.Exists(older))
                File.Copy(older, file);
        },
    };

    private static readonly string[] Messages = ["FOLDER_CLOSED", "SAVES_RESTORED", "SAVES_OLDER", "SAVES_LOST", "DISK_FULL", "BACKEND"];

    /// <summary>
    /// "-": nothing is lost, and nothing has to be told. Else it says what the player reads, and what is lost after that.
    /// </summary>
    [Fact]
    public void NoFileTakesAnEveningWithIt()
    {
        var (earlier, now) = Play();
        // Everything not named above lands here, so a file that the game begins to write later is
        // tested without a change to this list.
        string[] others =
        [
            .. Directory
                .GetFiles(now, "*", SearchOption.AllDirectories)
                .Select(f => Path.GetRelativePath(now, f))
                .Where(static f => f != Games && !Secrets.Contains(f) && f != Settings),
        ];
        // Without this file among them the last column would say nothing about losing the copy of
        // the games.
        Assert.Contains("backend/backend-copy.sqlite", others);
        // Compared as one text, so widths count: the name of the accident is padded to 12 and a
        // space follows, which puts the second column at offset 13. The last column is not padded,
        // so no line ends in spaces.
        Assert.Equal(
            """
                         the games              the secrets, twice   the settings   all others at once
            deleted      SAVES_RESTORED         -                    -              -
            cut          SAVES_RESTORED         -                    -              -
            empty        SAVES_RESTORED         -                    -              -
            scrambled    SAVES_RESTORED         -                    -              -
            closed       FOLDER_CLOSED          -                    -              -
            older        SAVES_OLDER, evening   -                    -              -
            """,
            string.Join(
                "\n",
                Accidents
                    .Keys.Select(a => $"{a, -12} {Try([Games], a), -22} {Try(Secrets, a), -20} {Try([Settings], a), -14} {Try(others, a)}")
                    .Prepend($"{"", -12} {"the games", -22} {"the secrets, twice", -20} {"the settings", -14} all others at once")
            )
        );

        Directory.Delete(earlier, recursive: true);
        Directory.Delete(now, recursive: true);

        string Try(string[] files, string accident) => Reopen(now, earlier, files, Accidents[accident]);
    }

    private static string NewFolder() => Directory.CreateTempSubdirectory("quarrymoor-damaged-").FullName;

    /// <summary>
    /// The target must not hold any of these files yet, since File.Copy throws on an existing one.
    /// Folders are made only for the files in them, so empty ones are left out.
    /// </summary>
    private static void Copy(string from, string to)
    {
        foreach (string file in Directory.GetFiles(from, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }

    /// <summary>Two evenings, each with something to remember.</summary>
    private static (string Earlier, string Now) Play()
    {
        // The second evening continues the first: the earlier folder knows only act 2, the later
        // one acts 2 and 3. A missing act 3 therefore means a lost evening, and music that is on
        // means lost settings.
        string[] evenings = [NewFolder(), NewFolder()];
        var game = new Playing();
        foreach (var (folder, moment) in evenings.Zip([UiSeenEventIdEnum.MAP_ACT_2_UNLOCKED, UiSeenEventIdEnum.MAP_ACT_3_UNLOCKED]))
        {
            game.Enter();
            game.Presentation.SettingsManager.SetMusic(false);
            game.Presentation.GameModelContext.Process(new UiSeenEventRecordInput(moment), GameModelContext.CommandProcessorType.Server);
            game.End();
            // Copied between End and Reopen, so that the folder holds the evening as the game left
            // it.
            Copy(game.Host.Get<Application>().DataFolder.Path, folder);
            game = game.Reopen();
        }
        game.Dispose();
        return (evenings[0], evenings[1]);
    }

    private static string Reopen(string now, string earlier, string[] files, Action<string, string> accident)
    {
        string folder = NewFolder();
        Copy(now, folder);
        foreach (string file in files)
            accident(Path.Combine(folder, file), Path.Combine(earlier, file));
        using var game = new Playing(expectsErrors: true, folder: new DataFolder(folder));
        var read = new List<string>();
        while (true)
        {
            // One of three things ends the wait: a game that stands, an error to answer, or the
            // intro of a new player.
            game.Run.RunUntil(() => game.Stands || game.Has<ServerErrorPopupBehaviour>() || game.Has<IntroPopupBehaviour>(), 60);
            if (!game.Has<ServerErrorPopupBehaviour>())
                break;
            game.Run.Run(.5);
            read.Add(ReadMessage(game));
            // Only "closed" leaves such files. Cutting five characters turns "backend.sqlite-kept"
            // into "backend.sqlite", and overwriting replaces the link, so the next attempt can
            // read it.
            foreach (string kept in Directory.GetFiles(folder, "*" + Kept, SearchOption.AllDirectories)) // the player has made it readable
                File.Move(kept, kept[..^Kept.Length], overwrite: true);
            // The tap has to end this attempt. Without waiting for that, the loop would find the
            // old popup again and note its message twice.
            var before = game.Main;
            game.Run.Tap(((RectTransform)Message(game).AllBelow<Button>()[0].Transform).Center);
            game.Run.RunUntil(() => before.Life.IsCancellationRequested);
        }
        // Goes from the greatest loss to the smallest and names just the first that applies, since
        // a lost game has lost its evening too.
        if (game.Has<IntroPopupBehaviour>())
            read.Add("everything");
        else if (!game.Presentation.GameModelContext.UiSeenEventModelReadOnly.IsExist(UiSeenEventIdEnum.MAP_ACT_3_UNLOCKED))
            read.Add("evening");
        else if (game.Presentation.SettingsManager.IsMusicOn())
            read.Add("music");
        return read.Count == 0 ? "-" : string.Join(", ", read);
    }

    private static SceneObject Message(Playing game) => game.Host.Root.AllBelow<ServerErrorPopupBehaviour>()[0].Object;

    private static string ReadMessage(Playing game)
    {
        // The message may name the folder, so each key is translated with the same path before
        // comparing. A text that fits no key is returned whole and shows up in the failed table.
        string shown = Message(game).AllBelow<Label>()[0].Text,
            folder = game.Host.Get<Application>().DataFolder.ShortPath;
        return Messages.FirstOrDefault(m => LocalizationProvider.Translate($"ERROR_{m}", folder) == shown, shown);
    }
}
