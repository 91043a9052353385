/*
 * Gives each event type a small number that serves as its index into the aggregator's handler
 * array.
 */
using System.Collections.Concurrent;

namespace Quarrymoor.Model.Framework;

/// <summary>The number of an event type, and those of the event interfaces that it implements.</summary>
internal sealed record EventTypes(int Number, int[] Interfaces)
{
    private static readonly ConcurrentDictionary<Type, EventTypes> Known = new();
    private static int _last = -1;

    /// <summary>
    /// Numbers start at 0. A type takes its own before its interfaces get theirs through the
    /// recursive call.
    /// </summary>
    public static EventTypes Of(Type type) =>
        Known.GetOrAdd(type, static t =>
            new(
                Interlocked.Increment(ref _last),
                [.. t.GetInterfaces().Where(i => typeof(IEvent).IsAssignableFrom(i)).Select(i => Of(i).Number)]
            )
        );
}

internal static class EventType<T>
    where T : IEvent
{
    /// <summary>
    /// Kept per T, so typed calls skip the dictionary.
    /// </summary>
    public static readonly int Number = EventTypes.Of(typeof(T)).Number;
    public static readonly int[] Interfaces = EventTypes.Of(typeof(T)).Interfaces;
}
