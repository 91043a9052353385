namespace Quarrymoor.Model.Backend;

/// <summary>A command that the game has carried out, as the backend receives it.</summary>
public sealed class CommandData
{
    public string Command { get; set; } = "";

    /// <summary>When it was carried out, by the backend's clock.</summary>
    public DateTime Time { get; set; }

    /// <summary>The input of the command; where it is received, still unread JSON.</summary>
    public object? Parameters { get; set; }
    public IReadOnlyList<Framework.IEventLog>? Events { get; set; }
    public CommandDebugData? Debug { get; set; }
}

/// <summary>What was waiting when a command was sent out of turn.</summary>
public sealed record CommandDebugData(int CollectionsInQueue, string CollectionsInQueueIds);

/// <summary>Commands that travel together, in their order. The numbers begin with 1 at every start of the game.</summary>
public sealed class CommandCollection
{
    public int Id { get; set; }
    public DateTime Time { get; set; }
    public List<CommandData> Commands { get; set; } = [];
    public bool Transactional { get; set; }

    /// <summary>It holds a command that must not wait.</summary>
    public bool AsapFlag { get; set; }
    public DateTime SendTime { get; set; }

    public bool IsNotEmpty() => Commands.Count > 0;

    public void SetAsapFlag() => AsapFlag = true;
}
