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
    private int _number;

    [GlobalSetup]
    public void LogIn()
    {
        _backend = new(new BackendOptions(_players, ContentSources.Built));
        _player = _backend.Do("", () => _backend.Accounts.Login(new(LoginType.DeviceId, "bench"), "bench")).PlayerId;
    }

    [Benchmark]
    public CommandCollection Collection()
    {
        var collection = new CommandCollection { Id = ++_number };
        for (int i = 0; i < 10; i++) collection.Commands.Add(new CommandData { Command = "Gdpr:Accept", Parameters = System.Text.Json.JsonSerializer.SerializeToElement(new { Version = _number + i }) });
        _backend.Do(_player, () => { _backend.Apply(_player, collection); _backend.KeepAnswer(_player, $"collection {_number}", "{}"); return 0; });
        return collection;
    }

    [GlobalCleanup]
    public void End()
    {
        _backend.Dispose();
        Directory.Delete(_players, recursive: true);
    }
}
