/*
 * Times one event on its way to `Handlers` listeners through three carriers: the game's bus, the
 * toolkit's messenger and a plain C# event. `Register` gives each carrier the same `Ear` objects,
 * and each hearing adds to `_sum`, so the handlers' work is equal.
 */
using BenchmarkDotNet.Attributes;
using CommunityToolkit.Mvvm.Messaging;
using Quarrymoor.Model.Framework;

namespace Quarrymoor.Benchmarks.Framework;

/// <summary>Budget: one event to one handler in at most 25 ns and 0 bytes, at least twice as fast as the messenger.</summary>
public class EventBenchmarks
{
    public readonly record struct Rain(int Drops) : IEvent;

    private sealed record Message(int Drops);

    private readonly EventAggregator _bus = new();
    private readonly StrongReferenceMessenger _messenger = new();
    private readonly Message _message = new(1);
    private event Action<Rain>? Plain;
    private int _sum;

    [Params(1, 10)]
    public int Handlers;

    [GlobalSetup]
    public void Register()
    {
        for (int i = 0; i < Handlers; i++)
        {
            var ear = new Ear(this);
            _bus.Register<Rain>(ear.Hear);
            Plain += ear.Hear;
            // The lambda is static and gets the ear as an argument, so no closure is created for
            // the messenger.
            _messenger.Register<Ear, Message>(ear, static (e, m) => e._owner._sum += m.Drops);
        }
    }

    private sealed class Ear(EventBenchmarks owner)
    {
        public readonly EventBenchmarks _owner = owner;

        public void Hear(Rain rain) => _owner._sum += rain.Drops;
    }

    [Benchmark]
    public void Bus() => _bus.Trigger(new Rain(1));

    [Benchmark(Baseline = true)]
    public void Messenger() => _messenger.Send(_message);

    /// <summary>
    /// `Plain` is null until somebody subscribes; `Handlers` is at least 1, so `Register` has
    /// filled it.
    /// </summary>
    [Benchmark]
    public void PlainEvent() => Plain!(new Rain(1));
}
