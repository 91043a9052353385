/*
 * Runs the client's real contexts on a headless host and stands in for its error screen, so tests
 * can read what was shown and press the button. The constructor sets folder, backend address and
 * texts, lets the test adjust the host, and only then creates the contexts. Afterwards Do runs
 * asynchronous work inside the frames and Until runs frames up to a condition. Dispose ends the
 * contexts and the host before it deletes the folder.
 */
using Quarrymoor.Client;
using Quarrymoor.Client.Configuration;
using Quarrymoor.Client.Errors;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Model;
using Quarrymoor.Model.Framework;

namespace Quarrymoor.Rules.Client;

/// <summary>The game's connection to the outside, without screens: what they would show is written down.</summary>
internal sealed class Office : CommonApplication, IErrorScreen, IDisposable
{
    private readonly HeadlessHost _run = new(new NoWaits()) { ExpectsErrors = true };

    /// <summary>
    /// True when the constructor made the folder itself; a folder passed in outlives this object,
    /// so a later Office can start from it.
    /// </summary>
    private readonly bool _ownsFolder;

    /// <param name="folder">of an earlier run, which stays afterwards</param>
    public Office(string apiUrl, Action<Host>? prepare = null, DataFolder? folder = null)
    {
        _ownsFolder = folder == null;
        Folder = folder ?? new DataFolder(Directory.CreateTempSubdirectory("quarrymoor-office-").FullName);
        Host.Get<Application>().DataFolder = Folder;
        Host.Get<AppConfig>().GetCurrentEnv().ApiUrl = apiUrl;
        Host.Get<Assets>().Add("Localization/EN/game", () => new TextAsset(""));
        _ = new LocalizationConfig<CsvDictionaryLoader>(LocalizationConfigDefinition.Of("EN"));
        // Has to come before AddContexts, so that the contexts find the test's settings when they
        // are created.
        prepare?.Invoke(Host);
        AddContexts();
        Main.ErrorScreen = () => this;
        Host.On(Phase.Tick, TickUpdate);
    }

    public DataFolder Folder { get; }
    public Host Host => _run.Host;
    public Preferences Secrets => Host.Get<Secrets>().Values;
    public MainContext Main => GetContext<MainContext>();
    public List<string> Shown { get; } = [];
    public Action? Button { get; private set; }
    public int Restarts { get; private set; }

    public override void AddContexts()
    {
        AddContext<GameModelContext>();
        AddContext<MainContext>();
    }

    public override void Restart() => Restarts++;

    public void ShowInfo(string message, string actionName, Action? action, bool showRestartGameText) =>
        Show($"{message} [{actionName}]", action);

    public void ShowError(string message, string hash, string actionName, Action? action) =>
        Show($"{message} ({hash}) [{actionName}]", action);

    private void Show(string text, Action? action)
    {
        Shown.Add(text);
        // Holds the action of the latest message only, and null if that message has none.
        Button = action;
    }

    /// <summary>Runs it inside the frames, as the game does.</summary>
    public void Do(Func<Task> work)
    {
        Task? running = null;
        void Begin()
        {
            // Begin takes itself off first, so the work starts once and not again in each frame.
            Host.Off(Phase.Update, Begin);
            running = work();
        }
        Host.On(Phase.Update, Begin);
        _run.RunUntil(() => running is { IsCompleted: true }, 600);
        // Rethrows a failure of the work as its own exception, not wrapped in an
        // AggregateException.
        running!.GetAwaiter().GetResult();
    }

    public void Until(Func<bool> condition) => _run.RunUntil(condition, 600);

    public new void Dispose()
    {
        base.Dispose();
        _run.Dispose();
        if (_ownsFolder)
            Directory.Delete(Folder.Path, recursive: true);
    }

    private sealed class NoWaits : TimeProvider
    {
        /// <summary>
        /// Timers fire at once, whatever due time was asked for, and keep their period. System is
        /// the TimeProvider.System property here, not the namespace.
        /// </summary>
        public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period) =>
            System.CreateTimer(callback, state, TimeSpan.Zero, period);
    }
}
