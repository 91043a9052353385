namespace Quarrymoor.Model.Framework;

/// <summary>
/// The one event bus of an application. An event goes to the handlers of its own type, then to those of each event interface
/// that it implements; within a type, smaller priorities come first. Handlers may register, unregister and trigger at any
/// time: what changes during a delivery takes effect when the outermost delivery of that type has ended.
/// </summary>
/// <remarks>
/// Every event type has a number, so that finding its handlers is one look into an array, and a value event travels without
/// being boxed unless somebody listens to one of its interfaces.
/// </remarks>
public sealed class EventAggregator
{
    private readonly Dictionary<Type, IEvent> _emptyEventInstancePool = [];
    private readonly Queue<IEvent> _asyncEventQueue = new();
    private EventHandlers?[] _handlers = new EventHandlers?[256];

    public void Register<T>(Action<T> handler, int customOrder = 0)
        where T : IEvent => Register(handler, customOrder, triggerOnce: false);

    /// <summary>Called for one event only, then gone.</summary>
    public void RegisterOnce<T>(Action<T> handler, int customOrder = 0)
        where T : IEvent => Register(handler, customOrder, triggerOnce: true);

    private void Register<T>(Action<T> handler, int customOrder, bool triggerOnce)
        where T : IEvent
    {
        if (handler == null)
            throw new ArgumentNullException(nameof(handler), "Event handler can not be null");
        int number = EventType<T>.Number;
        if (number >= _handlers.Length)
            Array.Resize(ref _handlers, number * 2);
        ((EventHandlers<T>)(_handlers[number] ??= new EventHandlers<T>())).Add(handler, customOrder, triggerOnce);
    }

    /// <summary>Removes the handler at every priority; one that isn't there is no error.</summary>
    public void Unregister<T>(Action<T> handler)
        where T : IEvent => (Find(EventType<T>.Number) as EventHandlers<T>)?.RemoveAll(handler);

    /// <summary>Delivers the event now.</summary>
    public void Trigger<T>(T evt)
        where T : IEvent
    {
        if (!typeof(T).IsValueType)
        {
            TriggerObject(evt);
            return;
        }
        if (Find(EventType<T>.Number) is { } own)
            ((EventHandlers<T>)own).Trigger(evt);
        foreach (int number in EventType<T>.Interfaces)
            if (Find(number) is { Count: > 0 } handlers)
                handlers.TriggerObject(evt);
    }

    /// <summary>Delivers the one shared default instance of a type, for events that carry nothing.</summary>
    public void Trigger(Type eventType)
    {
        if (!_emptyEventInstancePool.TryGetValue(eventType, out var evt) && typeof(IEvent).IsAssignableFrom(eventType))
            _emptyEventInstancePool[eventType] = evt = (IEvent)Activator.CreateInstance(eventType)!;
        TriggerObject(evt);
    }

    /// <summary>Delivers the event at the next tick, after those queued before it.</summary>
    public void TriggerAsync(IEvent evt) => _asyncEventQueue.Enqueue(evt ?? throw NoEvent());

    /// <summary>Empties the queue, with what handlers queue meanwhile.</summary>
    public void DispatchAsyncEvents()
    {
        while (_asyncEventQueue.TryDequeue(out var evt))
            TriggerObject(evt);
    }

    private void TriggerObject(IEvent? evt)
    {
        if (evt == null)
            throw NoEvent();
        var type = EventTypes.Of(evt.GetType());
        Find(type.Number)?.TriggerObject(evt);
        foreach (int number in type.Interfaces)
            Find(number)?.TriggerObject(evt);
    }

    private EventHandlers? Find(int number) => (uint)number < (uint)_handlers.Length ? _handlers[number] : null;

    private static ArgumentNullException NoEvent() => new("evt", "Event trigger argument is null");

    /// <summary>How many handlers a type has: a scene that leaves some behind is found by it.</summary>
    public int CountHandlers() => _handlers.Sum(h => h?.Count ?? 0);
}
