using System.Collections.Concurrent;
using System.Reflection;

namespace Quarrymoor.Model.Framework;

/// <summary>Registers for an event type that is known only at run time, such as one that the tutorial's data names.</summary>
public static class EventReflectionUtils
{
    private static readonly ConcurrentDictionary<Type, Action<EventAggregator?, Action>> Registrations = new();

    /// <summary>Runs the action once, at the next event of that type; two calls make two registrations.</summary>
    public static void RegisterOnce(EventAggregator? eventAggregator, Type eventType, Action onCall)
    {
        ArgumentNullException.ThrowIfNull(eventType);
        if (!typeof(IEvent).IsAssignableFrom(eventType))
            throw new ArgumentException($"{eventType} is not an event type.", nameof(eventType));
        Registrations.GetOrAdd(eventType, static type =>
            typeof(EventReflectionUtils)
                .GetMethod(nameof(ReflectEventRegistration), BindingFlags.Static | BindingFlags.NonPublic)!
                .MakeGenericMethod(type)
                .CreateDelegate<Action<EventAggregator?, Action>>()
        )(eventAggregator, onCall);
    }

    private static void ReflectEventRegistration<T>(EventAggregator? eventAggregator, Action action)
        where T : IEvent => eventAggregator?.RegisterOnce<T>(_ => action());
}
