/*
 * Plays collections of commands against a backend that works in a temporary folder. LogIn makes
 * the backend, logs a player in and visits the location once; after that each benchmark hands Send
 * a count and a function that makes the commands. Send numbers the collection, then applies it and
 * keeps an answer within one call of Do. End removes the folder.
 */
using System.Text.Json;
using BenchmarkDotNet.Attributes;
using Quarrymoor.Content.Builder;
using Quarrymoor.Model.Backend;
using Quarrymoor.Server;

namespace Quarrymoor.Benchmarks.Backend;

/// <summary>Budget: a collection of ten commands, played, stored and answered, in at most 5 ms.</summary>
public class CollectionBenchmarks
{
    private readonly string _players = Directory.CreateTempSubdirectory("quarrymoor-bench-").FullName;
    private Server.Backend _backend = null!;
    private string _player = "";
    /// <summary>
    /// Send raises it before it asks for the commands, so they are made with the number of their
    /// own collection: in number 5 the versions run from 5 to 14.
    /// </summary>
    private int _number;

    [GlobalSetup]
    public void LogIn()
    {
        _backend = new(new BackendOptions(_players, ContentSources.Built));
        // Nobody is logged in yet, so Do gets an empty player id.
        _player = _backend.Do("", () => _backend.Accounts.Login(new(LoginType.DeviceId, "bench"), "bench", out _)).PlayerId;
        Visit();
    }

    [Benchmark]
    public void TenSmallCommands() => Send(10, i => ("Gdpr:Accept", new { Version = _number + i }));

    /// <summary>
    /// The target alternates within a collection, so each walk after the first has another tile
    /// than the one before.
    /// </summary>
    [Benchmark]
    public void TenWalksInALocation() => Send(10, i => (
                "Location:MoveTo",
                new
                {
                    LocationDefinitionId = "gatehouseyard",
                    Path = new { TileDefinitionIds = new[] { (_number + i) % 2 == 0 ? "g5x5" : "g6x2" } },
                    LocationActorDefinitionId = "player",
                }
            ));

    /// <summary>A visit: the state of the location is made or found, sent, and played from here on.</summary>
    [Benchmark]
    public void Visit() => Send(1, _ => ("Location:Visit", new { LocationDefinitionId = "gatehouseyard" }));

    private void Send(int count, Func<int, (string Command, object Parameters)> command)
    {
        var collection = new CommandCollection { Id = ++_number };
        for (int i = 0; i < count; i++)
        {
            var (name, parameters) = command(i);
            collection.Commands.Add(new CommandData { Command = name, Parameters = JsonSerializer.SerializeToElement(parameters) });
        }
        _backend.Do(_player, () =>
        {
            _backend.Apply(_player, collection);
            _backend.KeepAnswer(_player, $"collection {_number}", "{}");
            return 0;
        });
    }

    [GlobalCleanup]
    public void End()
    {
        // The backend is closed before its folder is deleted.
        _backend.Dispose();
        Directory.Delete(_players, recursive: true);
    }
}
