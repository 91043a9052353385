using System.Text.Json.Serialization;

namespace Quarrymoor.Model.Backend;

/// <summary>A command of the backend on its way to the game.</summary>
/// <param name="Id">lets a command that comes twice be carried out once; may be empty</param>
[JsonConverter(typeof(CommandDataConverter))]
public sealed record CommandDataEnvelope(string Command, string? Id, ICommandData? CommandData)
{
    public void Execute(GameModelContext context)
    {
        var command =
            (IBackendCommand<GameModelContext>)Activator.CreateInstance(BackendCommandDeclaration.All[Command].Command, nonPublic: true)!;
        command.Execute(context, CommandData!);
    }
}

public sealed class CommandsCollectionData
{
    public int Id { get; set; }
    public CommandDataEnvelope[] Commands { get; set; } = [];

    /// <summary>What the game has done and the backend has not: from there the two differ. Null, as ever, when there is nothing.</summary>
    public string[]? Refused { get; set; }
}

public sealed class CommandResponseData : ResponseData
{
    public CommandsCollectionData? Data { get; set; }
}

public sealed class CommandDataConverter() : EnvelopeConverter<CommandDataEnvelope>("Command")
{
    protected override Type? FindType(string kind) => BackendCommandDeclaration.All.GetValueOrDefault(kind)?.Data;

    protected override CommandDataEnvelope Create(string kind, string? id, object? data) => new(kind, id, (ICommandData?)data);

    protected override (string, string?, object?) Split(CommandDataEnvelope envelope) =>
        (envelope.Command, envelope.Id, envelope.CommandData);
}
