using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Quarrymoor.Model;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;
using Quarrymoor.Server.Players;

namespace Quarrymoor.Server.Commands;

/// <summary>The answer to a collection: the commands of the backend, as they were pushed.</summary>
internal sealed record CollectionAnswer(
    int Id,
    JsonElement[] Commands,
    [property: JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)] string[]? Refused
);

/// <summary>
/// Plays a collection once more. A command that is refused is skipped, and both the log and the answer say so. An error in the middle of
/// one is ours: it goes through to the caller, who stores nothing of the whole collection.
/// </summary>
internal sealed class Collections(CommandRules rules, TimeProvider clock)
{
    private const string DevicePrefix = "Client:",
        TesterPrefix = "DEBUG_",
        Heartbeat = "Game:Heartbeat";
    private const int MostCommands = 500;

    private static readonly Dictionary<string, Type> Inputs = new CommandProcessor<GameModelContext>(null!, sends: false)
        .Named.Where(c => !c.Name.StartsWith(DevicePrefix, StringComparison.Ordinal))
        .ToDictionary(c => c.Name, c => c.Input);

    /// <summary>What an input must name, it names: no command meets a null that its record rules out.</summary>
    private static readonly JsonSerializerOptions Whole = new(Json.Options)
    {
        RespectNullableAnnotations = true,
        TypeInfoResolver = Json.Options.TypeInfoResolver!.WithAddedModifier(static type =>
        {
            foreach (var p in type.Properties)
                if (p.AssociatedParameter is { IsNullable: false })
                    p.IsRequired = true;
        }),
    };

    public CollectionAnswer Apply(PlayerSession player, CommandCollection collection)
    {
        if (collection.Commands?.Count > MostCommands)
            throw new Refusal(BackendErrorCode.Unreadable, "These are too many commands at once.");
        List<string>? refused = null;
        foreach (var command in (collection.Commands ?? []).OfType<CommandData>())
            if (!Apply(player, command))
                (refused ??= []).Add(command.Command);
        player.GoTo(clock.GetUtcNow().UtcDateTime, clock.GetUtcNow().UtcDateTime);
        rules.LookAfterwards(player);
        return new(collection.Id, player.TakePushes(), refused?.ToArray());
    }

    /// <returns>false when it was refused, and the game would not notice by itself</returns>
    private bool Apply(PlayerSession player, CommandData command)
    {
        player.GoTo(command.Time, clock.GetUtcNow().UtcDateTime);
        player.Locations.Follow(command.Events ?? []);
        // what scripts have given counts before anybody looks whether a step is done
        player.EventAggregator.DispatchAsyncEvents();
        if (command.Command == Heartbeat)
            return true;
        var input = Read(player, command);
        if (input != null && rules.Allow(player, input) && player.Run(input))
        {
            player.Locations.After(input);
            rules.Done(player, input);
            return true;
        }
        Log.Warning($"{player.Id}: {command.Command} was refused.", nameof(Collections));
        return input is VisitLocationInput or EntranceUseInput; // whoever waits for a place in vain is told that it is lost
    }

    private static ICommandInputData? Read(PlayerSession player, CommandData command)
    {
        if (
            !Inputs.TryGetValue(command.Command, out var type)
            || type.Name.StartsWith(TesterPrefix, StringComparison.Ordinal) && !player.IsTester
        )
            return null;
        var parameters = command.Parameters is JsonElement { ValueKind: JsonValueKind.Object } given
            ? given
            : JsonSerializer.SerializeToElement(new { });
        try
        {
            return (ICommandInputData?)parameters.Deserialize(type, Whole);
        }
        catch (Exception)
        {
            return null;
        } // whatever a converter makes of nonsense: nothing has happened yet
    }
}
