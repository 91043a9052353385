using Quarrymoor.Content.Builder;
using Quarrymoor.Model;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Rules.Player;

/// <summary>
/// A player's whole state in memory, over a game database of a few rows, with a clock that is set and a backend that takes notes.
/// </summary>
internal sealed class TestGame : CommonApplication, INetworkCommandProcessor, ILogSink, IDisposable
{
    private const string Materials = """
        - { id: 1, name: xp }
        - { id: 2, name: gem }
        - { id: 3, name: energy }
        - { id: 5, name: fame }
        - { id: 10002, name: coins }
        - { id: 101, name: wool }
        """;

    private readonly string _file = Path.GetTempFileName();

    /// <param name="tables">"table: rows" in the form of the content's own files</param>
    public TestGame(InitialData? player = null, params (string Table, string Rows)[] tables)
    {
        Log.Use(this);
        var items = new ItemNames();
        foreach (var (name, id) in new[] { ("xp", 1), ("gem", 2), ("energy", 3), ("fame", 5), ("coins", 10002), ("wool", 101) })
            items.Add(ItemType.Material, name, id);
        var sources = tables.Prepend(("material", Materials)).ToDictionary();
        var findings = new Findings();
        TableBuilder.Write(
            TableSchema.GameDatabase.Select(t => TableFile.Read(t, t.Name, sources.GetValueOrDefault(t.Name), items, findings)),
            _file
        );
        if (findings.HasErrors)
            throw new InvalidDataException(string.Join("\n", findings.All));

        AddContexts();
        Model = GetContext<GameModelContext>();
        Model.Clock = Time;
        Model.LoadDefinitionDatabase("1", _file);
        Model.LoadPlayerData(player ?? []);
        Model.InjectNetworkProcessor(this);
    }

    public GameModelContext Model { get; }
    public SetTime Time { get; } = new();

    /// <summary>The commands that went to the backend.</summary>
    public List<string> Sent { get; } = [];

    /// <summary>Warnings and errors.</summary>
    public List<string> Complaints { get; } = [];

    public bool Run(ICommandInputData input) => Model.Process(input, GameModelContext.CommandProcessorType.Server);

    public int Amount(MaterialIdEnum material) => Model.MaterialsModelReadOnly.GetMaterialAmount(material);

    /// <summary>Writes down the events of a type from now on.</summary>
    public List<T> Listen<T>()
        where T : IEvent
    {
        var heard = new List<T>();
        EventAggregator.Register<T>(heard.Add);
        return heard;
    }

    public override void AddContexts() => AddContext<GameModelContext>();

    public override void Restart() { }

    void INetworkCommandProcessor.Process(ICommandInputData input, ICommandOutputData output, CommandAttribute attribute) =>
        Sent.Add(attribute.CommandName!);

    void ILogSink.Write(LogType type, string text)
    {
        if (type != LogType.Log)
            Complaints.Add(text);
    }

    public new void Dispose()
    {
        base.Dispose();
        File.Delete(_file);
    }
}

/// <summary>A clock that a test sets.</summary>
internal sealed class SetTime : TimeProvider
{
    public DateTime Now { get; set; } = new(2030, 5, 1, 12, 0, 0, DateTimeKind.Utc);

    public override DateTimeOffset GetUtcNow() => Now;
}
