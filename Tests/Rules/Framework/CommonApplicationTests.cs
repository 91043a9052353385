/*
 * Runs a small application from start to end and compares what happened with one expected diary.
 * AppInitializer builds the Clocktower from a template, which adds the model context and then the
 * view context. Commands change the model and trigger events, which the Watcher component writes
 * into the diary that the contexts share. Destroying the tower disposes the contexts in reverse
 * order. A second test feeds log lines to a Writer and checks how they are split and filtered.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Model.Framework;
using Xunit;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Rules.Framework;

/// <summary>An application in a host: contexts, events, and a command that reaches the backend.</summary>
public sealed class CommonApplicationTests
{
    private readonly record struct Rung(string By) : IEvent;

    private sealed record RingInput(int Times) : ICommandInputData;

    private sealed record HumInput : ICommandInputData;

    private sealed record MuffleInput : ICommandInputData;

    private sealed record StrangeInput : ICommandInputData;

    public sealed class ModelContext : ModuleContext
    {
        internal List<string> Diary = [];
        internal int Bells;
        internal CommandProcessor<ModelContext> Commands = null!;

        protected override void Init()
        {
            // The processor looks through this assembly for its commands, so the private classes
            // marked with Command below need no registration.
            Commands = new CommandProcessor<ModelContext>(this, sends: true, typeof(ModelContext).Assembly);
            // Components reach their context through a static property. It must already be set
            // when Init runs, or the diary begins with "lost".
            Diary.Add(Watcher.Context == this ? "found" : "lost");
        }

        public override void Dispose()
        {
            // Written before the throw, so the diary shows that the model was disposed, while the
            // exception has to end up among the errors of the host.
            Diary.Add("model ends");
            throw new InvalidOperationException("on purpose");
        }
    }

    public sealed class ViewContext : ModuleContext, IEngineUpdateContext
    {
        private ModelContext _model = null!;

        /// <summary>
        /// This works only because the model context is added first.
        /// </summary>
        protected override void Init() => _model = Application.GetContext<ModelContext>();

        public void TickUpdate() => _model.Diary.Add("view ticks");

        public override void Dispose() => _model.Diary.Add("view ends");
    }

    public sealed class Clocktower : CommonApplication
    {
        public override void AddContexts()
        {
            // The order matters twice: the view looks up the model in its Init, and it still
            // writes to the model's diary in its Dispose, which runs before the model's own.
            AddContext<ModelContext>();
            AddContext<ViewContext>();
        }

        public override void Restart() { }
    }

    public sealed class Tower : ApplicationComponent<Clocktower>;

    private sealed class Watcher : ThornEngineBehavior<ModelContext>
    {
        /// <summary>
        /// The same method is named again in OnDisable. Delegates to one static method are equal,
        /// so the bus finds the handler to remove.
        /// </summary>
        protected override void OnEnable() => RegisterEvent<Rung>(Hear);

        protected override void OnDisable() => UnregisterEvent<Rung>(Hear);

        private static void Hear(Rung rung) => Context.Diary.Add($"{rung.By} rang");
    }

    [Command("Bell:Ring")]
    private sealed class RingCommand : CommandBase<ModelContext, RingInput>
    {
        protected override ICommandOutputData? Execute(RingInput data)
        {
            // A null result means refused: Process returns false, and the input is not sent to the
            // backend.
            if (data.Times <= 0)
                return null;
            Context.Bells += data.Times;
            Context.EventAggregator.Trigger(new Rung("command"));
            return CommandOutput.Ok;
        }
    }

    /// <summary>
    /// Without a name in the attribute the command runs only locally. The test shows this by its
    /// absence from the Sent list.
    /// </summary>
    [Command]
    private sealed class HumCommand : EmptyCommand<ModelContext, HumInput>;

    /// <summary>It shares nothing with the others, so it says itself what it listens to.</summary>
    [Command(CommandInputDataType = typeof(MuffleInput))]
    private sealed class MuffleCommand : ICommand<ModelContext>
    {
        public ICommandOutputData? Execute(ModelContext context, ICommandInputData inputData)
        {
            context.Bells = 0;
            return CommandOutput.Ok;
        }
    }

    private sealed class Network : INetworkCommandProcessor
    {
        public readonly List<string> Sent = [];

        public void Process(ICommandInputData input, ICommandOutputData output, CommandAttribute attribute) =>
            Sent.Add($"{attribute.CommandName} {input}");
    }

    [Fact]
    public void RunsFromTheFirstContextToTheLast()
    {
        // The model throws in Dispose, so the host has to be told that an error is expected.
        using var run = new HeadlessHost { ExpectsErrors = true };
        var picture = run.Host.Create("picture");
        run.Host.Create("entry")
            .Add<AppInitializer>(a =>
            {
                a.ApplicationContextTemplate = new Template<Tower>("app/tower", o => o.Add<Tower>());
                a.GraphicsRoot = picture;
            });
        // The application is complete as soon as the initializer has been added, before any frame
        // has run.
        var model = run.Host.Get<ApplicationHolder>().Application!.GetContext<ModelContext>();
        // Contexts are found by their exact type. The common base class matches neither of them.
        Assert.Throws<KeyNotFoundException>(() => run.Host.Get<ApplicationHolder>().Application!.GetContext<ModuleContext>());
        var watcher = run.Host.Create("watcher").Add<Watcher>();
        // A queued event waits for a frame, so "queue rang" comes after "found" and before the
        // first tick of the view.
        model.EventAggregator.TriggerAsync(new Rung("queue"));
        run.Step(2); // the first frame starts it, the second ticks it

        var network = new Network();
        Assert.True(model.Commands.Process(new RingInput(1))); // before the backend is there: kept, not lost
        model.Commands.InjectNetworkProcessor(network);
        Assert.True(model.Commands.Process(new RingInput(2)));
        // Zero rings are refused by the command itself, whereas StrangeInput below fails because
        // no command takes it.
        Assert.False(model.Commands.Process(new RingInput(0)));
        Assert.True(model.Commands.Process(new HumInput()));
        Assert.False(model.Commands.Process(new StrangeInput()));
        // The input from before the injection comes first, so the kept ones are sent in their old
        // order.
        Assert.Equal(["Bell:Ring RingInput { Times = 1 }", "Bell:Ring RingInput { Times = 2 }"], network.Sent);
        Assert.Equal(3, model.Bells);
        Assert.True(model.Commands.Process(new MuffleInput()));
        Assert.Equal(0, model.Bells);

        Assert.True(picture.Alive());
        // The watcher goes first, while its context still exists, because OnDisable has to
        // unregister from that context's bus.
        watcher.Object.Destroy();
        run.Host.Root.Child("tower")!.Destroy();
        run.Step();
        run.Run(1);
        Assert.False(picture.Alive());
        // The view ticks only once: of the two steps above the first just starts it, and after the
        // tower is destroyed no further tick may follow.
        Assert.Equal("found, queue rang, view ticks, command rang, command rang, view ends, model ends", string.Join(", ", model.Diary));
        Assert.Contains("on purpose", Assert.Single(run.Errors));
        // The bus must end up without handlers even though Dispose threw.
        Assert.Equal(0, model.EventAggregator.CountHandlers());
    }

    [Fact]
    public void LogLinesAreSplitAndSifted()
    {
        var writer = new Notebook();
        // A tag is split off only if a space follows the bracket, so "[Backend]x" stays whole with
        // an empty tag. Lines that begin with "nolog" and empty lines are dropped, whatever their
        // type.
        foreach (
            var (text, type) in new[]
            {
                ("[Backend] Login successful!", LogType.Log),
                ("[Backend]x", LogType.Error),
                ("nolog secret", LogType.Error),
                ("", LogType.Error),
                ("plain", LogType.Exception),
            }
        )
            writer.OnLogMessageReceived(text, "", type);
        writer.LogLevel = LogLevel.Warning;
        // With the level at Warning, a plain log line is no longer written, so three entries
        // remain.
        writer.OnLogMessageReceived("too fine", "", LogType.Log);
        Assert.Equal("Backend/Login successful!, /[Backend]x, /plain", string.Join(", ", writer.Lines));
        // The message comes first and the tag second, the reverse of how they are printed.
        Assert.Equal("[a] b", Log.FormatMessage("b", "a"));
    }

    private sealed class Notebook() : Writer(LogLevel.Debug)
    {
        public readonly List<string> Lines = [];

        protected override void WriteLogMessage(string tag, string description, string stacktrace, LogType type) =>
            Lines.Add($"{tag}/{description}");
    }
}
