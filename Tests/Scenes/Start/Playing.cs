using Microsoft.Data.Sqlite;
using Quarrymoor.Art;
using Quarrymoor.Client;
using Quarrymoor.Client.Configuration;
using Quarrymoor.Client.Errors;
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Game;
using Quarrymoor.Model;
using Quarrymoor.Model.Tutorial;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Ui.Comic;
using Quarrymoor.Ui.Levels;
using Quarrymoor.Ui.Map;
using Quarrymoor.Ui.Quests;
using Quarrymoor.Ui.Speech;
using Quarrymoor.World;
using Quarrymoor.World.Popups;
using Quarrymoor.World.Screens;

namespace Quarrymoor.Scenes.Start;

/// <summary>The whole game without a window: the real client and its own backend, over a folder of this run.</summary>
internal sealed class Playing : IDisposable
{
    public static readonly TutorialSequenceId FirstLesson = new("first_stone");

    private readonly bool _ownsRun;
    private readonly string _content;
    private readonly TimeProvider? _backendClock;

    /// <param name="run">the run of a demonstration, which has its pictures already</param>
    /// <param name="content">what the backend tells about the game; null: it begins in the yard of the tests</param>
    /// <param name="backendClock">its days begin by that one</param>
    public Playing(
        HeadlessHost? run = null,
        bool expectsErrors = false,
        DataFolder? folder = null,
        string? content = null,
        TimeProvider? backendClock = null
    )
    {
        _backendClock = backendClock;
        _content = content ?? TestContent.Folder;
        _ownsRun = run == null;
        Run = run ?? new HeadlessHost { ExpectsErrors = expectsErrors };
        if (_ownsRun)
            ArtCatalogue.AddTo(Host, TestContent.Folder);
        Host.On(Phase.Start, AwaitAnswer);
        if (backendClock != null)
            Backend.Clock = backendClock;
        if (expectsErrors)
            Pretend();
        GameRun.Prepare(Host, folder ?? new DataFolder(Directory.CreateTempSubdirectory("quarrymoor-play-").FullName), _content);
    }

    /// <summary>
    /// Stepped time would run away from the backend, which needs real time for its answers: a second of play is soon over.
    /// </summary>
    private void AwaitAnswer()
    {
        bool isAnswered =
            Host.Get<AppConfig>().GetCurrentEnv().ApiUrl.Length == 0
            || Host.Get<ApplicationHolder>().Application?.FindContext<MainContext>()?.ThornBackend.IsEverythingSent != false;
        if (!isAnswered)
            Host.Continuations.Await(2000);
    }

    public HeadlessHost Run { get; }
    public Host Host => Run.Host;
    public QuarrymoorApplication Application => (QuarrymoorApplication)Host.Get<ApplicationHolder>().Application!;
    public MainContext Main => Application.GetContext<MainContext>();
    public PresentationContext Presentation => Application.GetContext<PresentationContext>();
    public EmbeddedBackend Backend => Host.Get<EmbeddedBackend>();

    public bool Stands =>
        Host.Get<SceneList>().IsLoaded(SceneLoader.SceneName.LocationScene) && !Host.Get<SceneList>().IsLoaded(GameScenes.Start);

    /// <summary>From here on something is made up that the backend does not know, and refuses.</summary>
    public Playing Pretend()
    {
        Host.Get<Refusals>().AreExpected = true;
        return this;
    }

    /// <summary>Points the game at a backend that does not answer, or back at its own.</summary>
    public void CutOff(bool off)
    {
        string elsewhere = Host.Get<Application>().DataFolder.File("config.xml");
        if (off)
            File.WriteAllText(elsewhere, "<config><apiUrl>http://127.0.0.1:9</apiUrl></config>");
        else
            File.Delete(elsewhere);
    }

    /// <summary>Plays on until a location stands; a new player accepts the terms on the way, and is greeted there.</summary>
    /// <param name="isTaught">whether the hand of the first lesson comes then</param>
    public void Enter(bool isTaught = false)
    {
        Run.RunUntil(() => Stands || Has<IntroPopupBehaviour>(), 60);
        if (!Has<IntroPopupBehaviour>())
        {
            if (!isTaught && !Presentation.GameModelContext.TutorialModelReadOnly.IsTutorialSequenceCompleted(FirstLesson))
                Presentation.GameModelContext.Process(
                    new TutorialSequenceCompleteInput(FirstLesson),
                    GameModelContext.CommandProcessorType.Server
                );
            return;
        }
        Run.Run(.5);
        AgreeAndSkipTheStory();
        Enter(isTaught);
        Run.RunUntil(Has<SpeechPopupBehaviour>, 20);
        Presentation.PopupManager.Close<SpeechPopupBehaviour>();
        Run.Run(.2);
    }

    public void AgreeAndSkipTheStory()
    {
        Run.Tap(LocalizationProvider.Translate("GUI303"));
        Run.RunUntil(Has<ComicsPopupBehaviour>);
        Run.Run(.5);
        Presentation.PopupManager.Close<ComicsPopupBehaviour>();
    }

    /// <summary>Takes what a new level, a finished quest or a star offers, as often as there is something.</summary>
    public void TakeRewards()
    {
        void Ask()
        {
            if (!HasReward && PopupQueueBehaviour.OpenNow())
                Run.Run(.6);
        }
        Ask();
        for (int tries = 0; HasReward; Ask())
        {
            Run.Run(1.2);
            try
            {
                string thanks = LocalizationProvider.Translate("QUEST_THANK_YOU");
                bool isFirst = Host.Root.AllBelow<Label>().Exists(l => l.Text == thanks);
                Run.Tap(isFirst ? thanks : LocalizationProvider.Translate("TAKE_IT"));
            }
            catch (InvalidOperationException) when (tries++ < 5)
            {
                // something else lies over it, or it is about to close
            }
            Run.Run(2.5);
        }
    }

    public bool HasReward => Has<LevelUpPopupBehaviour>() || Has<QuestCompletedPopupBehaviour>() || Has<LocationCompletionPopupBehaviour>();

    public bool Has<T>()
        where T : PopupBehaviour =>
        Host.Get<ApplicationHolder>().Application?.FindContext<PresentationContext>() != null
        && Presentation.PopupManager.GetVisibleInstances().Exists(p => p is T { IsClosing: false });

    /// <summary>Before the player enters: everything is open but the last task, so there is still something to do.</summary>
    /// <param name="isAskedAgain">the others are to be done once more, in any order</param>
    public void OpenEveryPlace(bool isAskedAgain = false)
    {
        string Asked(string what, int count) =>
            string.Join(',', Enumerable.Range(1, isAskedAgain ? count : 0).Select(i => $$"""{"{{what}}DefinitionId":{{i}}}"""));
        Write(
            "quest",
            $$"""
            {"QuestLines":[{"QuestLineDefinitionId":1,"CompletedQuests":[1,2,3]},{"QuestLineDefinitionId":2,"CompletedQuests":[4,5]},
            {"QuestLineDefinitionId":3,"CompletedQuests":[6,7,8]},{"QuestLineDefinitionId":4,"CompletedQuests":[9]}],
            "Quests":[{{Asked("Quest", 9)}}],"QuestSteps":[{{Asked("QuestStep", 18)}}]}
            """
        );
    }

    private SqliteConnection OpenBackend()
    {
        string folder = Host.Get<Application>().DataFolder.File("backend");
        var database = new SqliteConnection($"Data Source={Path.Combine(folder, "backend.sqlite")};Pooling=False");
        database.Open();
        return database;
    }

    /// <summary>In the database of the backend, past all its rules.</summary>
    public void Change(string sql)
    {
        using var database = OpenBackend();
        using var command = new SqliteCommand(sql, database);
        command.ExecuteNonQuery();
    }

    /// <summary>What the backend keeps of the only player.</summary>
    public Dictionary<string, string> Read()
    {
        using var database = OpenBackend();
        using var command = new SqliteCommand("SELECT name, json FROM record", database);
        using var rows = command.ExecuteReader();
        var records = new Dictionary<string, string>();
        while (rows.Read())
            records[rows.GetString(0)] = rows.GetString(1);
        return records;
    }

    /// <summary>The same, before they enter.</summary>
    public void Write(string record, string json)
    {
        using var database = OpenBackend();
        using var command = new SqliteCommand("INSERT OR REPLACE INTO record SELECT id, $name, $json FROM player", database);
        command.Parameters.AddWithValue("$name", record);
        command.Parameters.AddWithValue("$json", json);
        command.ExecuteNonQuery();
    }

    /// <summary>Ends the program as its window does.</summary>
    public void End() => GameRun.End(Host).GetAwaiter().GetResult();

    /// <summary>… and starts it again over the same files.</summary>
    public Playing Reopen()
    {
        End();
        return new(folder: Host.Get<Application>().DataFolder, content: _content, backendClock: _backendClock);
    }

    /// <summary>As if the machine had lost its power just now: the next game finds what the disk holds at this moment.</summary>
    public Playing ReopenAfterAKill()
    {
        string there = Directory.CreateTempSubdirectory("quarrymoor-killed-").FullName;
        CopyDisk(there);
        return new(folder: new DataFolder(there), content: _content, backendClock: _backendClock);
    }

    internal void CopyDisk(string there)
    {
        string here = Host.Get<Application>().DataFolder.Path;
        // a disk stops at one moment, but files are copied one after another: nothing may move from one to the next meanwhile
        using var database = OpenBackend();
        using var reads = database.BeginTransaction(deferred: true);
        using (var command = new SqliteCommand("SELECT count(*) FROM sqlite_master", database, reads))
            command.ExecuteScalar();
        foreach (string file in Directory.GetFiles(here, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(there, Path.GetRelativePath(here, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            if (Path.GetFileName(file) == "in-use")
                continue; // nobody else can read it
            try
            {
                File.Copy(file, copy);
            }
            catch (FileNotFoundException)
            {
                // a copy that was being made is whole now, and bears another name
            }
        }
    }

    public void Dispose()
    {
        var (folder, backend) = (Host.Get<Application>().DataFolder.Path, Backend);
        if (_ownsRun)
            Run.Dispose();
        backend.Stop().GetAwaiter().GetResult();
        if (Directory.Exists(folder))
            Directory.Delete(folder, recursive: true);
    }
}
