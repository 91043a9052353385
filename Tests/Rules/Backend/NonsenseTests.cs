/*
 * Sends the backend commands and script steps that are made up at random, and collects each one
 * that is answered with code 100, the code of a command that broke instead of being refused. The
 * values come from a recursive filler that follows the properties of a type and draws from two
 * short lists, so that real names turn up often enough to get past the first check. Each seed
 * gives the same sequence of draws, so a failure can be repeated. The failures are gathered and
 * shown together at the end, with the log's last line for each.
 */
using System.Reflection;
using System.Text.Json.Nodes;
using Quarrymoor.Model;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Map;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Xunit;

namespace Quarrymoor.Rules.Backend;

/// <summary>Every command that the backend takes, filled at random with names that exist and names that don't.</summary>
public sealed class NonsenseTests
{
    private static readonly string[] Names =
    [
        TestContent.Yard,
        "player",
        "maud",
        "stone7x2",
        "chestsign",
        "lever",
        "gate",
        "out",
        "g6x2",
        "g1x1",
        "block",
        "EN",
        "right",
        "nowhere",
        "",
    ];
    /// <summary>
    /// Used for enums too, where -1 or 999 need not be a value that has a name.
    /// </summary>
    private static readonly int[] Numbers = [1, 2, 3, 0, -1, 999, int.MaxValue];

    [Theory, InlineData(1), InlineData(2)]
    public async Task WhateverACommandNamesItIsCarriedOutOrRefused(int seed)
    {
        await using var backend = new TestBackend();
        await backend.Start();
        using var client = new TestClient(backend.Server.ApiUrl, "device").Play();
        client.Run(new MapIslandUnlockInput(new(1)));
        client.Run(new VisitLocationInput(new(TestContent.Yard)));
        client.Settle();
        var (random, broken) = (new Random(seed), new List<string>());
        // The commands are listed by the processor itself, so a new one is tested without being
        // added here.
        foreach (
            var (name, input) in new CommandProcessor<GameModelContext>(client.Model, sends: false).Named.Where(static c =>
                !c.Name.StartsWith("Client:")
            )
        )
        {
            for (int i = 0; i < 12; i++)
            {
                var command = new CommandData
                {
                    Command = name,
                    Time = client.Model.ServerTime,
                    Parameters = Fill(input, random),
                };
                var answer = client.Do(() =>
                    client.Backend.RequestSender.SendDataAsync<CommandResponseData>(
                        client.Backend.GetUrl(ThornEndpoints.CommandProcessing),
                        command,
                        1
                    )
                );
                // Any other code counts as a proper refusal. The log is read at once, while its
                // last line still belongs to this command.
                if (answer.Error.Code == 100)
                    broken.Add($"{name} {command.Parameters}: {backend.Log.Lines[^1]}");
            }
        }
        Assert.True(broken.Count == 0, string.Join('\n', broken));
    }

    /// <summary>What the scripts are said to have done is as made up as the rest.</summary>
    [Theory, InlineData(1), InlineData(2)]
    public async Task WhateverScriptsAreSaidToHaveDoneNothingBreaks(int seed)
    {
        await using var backend = new TestBackend();
        await backend.Start();
        using var client = new TestClient(backend.Server.ApiUrl, "device").Play();
        var (random, broken) = (new Random(seed), new List<string>());
        for (int i = 0; i < 600; i++)
        {
            if (i == 50) // until then the player is nowhere
            {
                client.Run(new MapIslandUnlockInput(new(1)));
                client.Run(new VisitLocationInput(new(TestContent.Yard)));
                client.Settle();
            }
            // One time in 25 the filler gives null, and an empty step is sent instead.
            var step = (JsonObject)(Fill(typeof(ScriptStep), random) ?? new JsonObject());
            // Has to come first: the JSON reader expects the type of an object before its other
            // properties.
            step.Insert(0, "$type", "Script");
            // Three steps in four get the place where the player is and a type from 0 to 4. Left
            // to chance alone, nearly all would name a wrong place and be dropped early.
            if (random.Next(4) > 0)
                (step["Location"], step["Type"]) = (TestContent.Yard, random.Next(5));
            if (step["Happening"] is JsonObject happening)
                happening["What"] = random.Next(36);
            // The command itself is harmless and stays the same, so whatever breaks comes from the
            // step that travels with it.
            var answer = client.Do(() =>
                client.Backend.RequestSender.SendDataAsync<CommandResponseData>(
                    client.Backend.GetUrl(ThornEndpoints.CommandProcessing),
                    new
                    {
                        Command = "Gdpr:Accept",
                        Time = client.Model.ServerTime,
                        Parameters = new { Version = 1 },
                        Events = new JsonArray(step),
                    },
                    1
                )
            );
            if (answer.Error.Code == 100)
                broken.Add($"{step.ToJsonString()}: {backend.Log.Lines[^1]}");
        }
        Assert.True(broken.Count == 0, $"{broken.Count}\n{string.Join('\n', broken.Take(10))}");
    }

    /// <summary>
    /// Builds the JSON for a type without creating the type, so combinations that its constructor
    /// might not allow can be sent as well. The order of the cases matters: simple values and ids
    /// are caught first, and only what is left is taken apart into properties.
    /// </summary>
    private static JsonNode? Fill(Type type, Random random)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        // Asked again at each level, so a whole object may be missing, or just one value deep
        // inside it.
        if (random.Next(25) == 0)
            return null;
        if (type == typeof(int) || type.IsEnum)
            return Numbers[random.Next(Numbers.Length)];
        if (type == typeof(string))
            return Names[random.Next(Names.Length)];
        if (type == typeof(bool))
            return random.Next(2) == 0;
        // An id is written as the bare value it wraps, so the filler goes on with the type of that
        // value.
        if (type.BaseType is { IsGenericType: true } id && id.GetGenericTypeDefinition() == typeof(StronglyTypedId<,>))
            return Fill(id.GetGenericArguments()[0], random);
        // Any other generic type is treated as a list of its first argument, with 0 to 2 entries.
        if (type.IsGenericType)
            return new JsonArray([.. Enumerable.Range(0, random.Next(3)).Select(_ => Fill(type.GetGenericArguments()[0], random))]);
        var filled = new JsonObject();
        // Indexers are left out: they need an argument and have no value of their own to write.
        foreach (
            var p in type.GetProperties(BindingFlags.Public | BindingFlags.Instance).Where(static p => p.GetIndexParameters().Length == 0)
        )
            filled[p.Name] = Fill(p.PropertyType, random);
        return filled;
    }
}
