/*
 * Holds the handlers of one event type and calls them in ascending priority. The untyped base lets
 * the aggregator keep all event types in one array and deliver an event it knows only as IEvent.
 * Each priority has a bucket, which counts the deliveries running through it; until the outermost
 * ends, additions wait in a queue and removals are only marked.
 */
namespace Quarrymoor.Model.Framework;

/// <summary>All handlers of one event type, in buckets by priority.</summary>
internal abstract class EventHandlers
{
    public abstract int Count { get; }
    public abstract void TriggerObject(IEvent evt);
}

internal sealed class EventHandlers<T> : EventHandlers
    where T : IEvent
{
    private Bucket[] _buckets = []; // replaced when one is added, so that a delivery keeps those it began with

    public override int Count
    {
        get
        {
            int count = 0;
            foreach (var bucket in _buckets)
                count += bucket.Count;
            return count;
        }
    }

    public void Add(Action<T> handler, int priority, bool invokeOnce)
    {
        // Finds the first bucket whose priority is not smaller, which keeps the array sorted. With
        // buckets 0 and 10, priority 5 stops at index 1 and gives 0, 5, 10.
        int at = 0;
        while (at < _buckets.Length && _buckets[at].Priority < priority)
            at++;
        if (at == _buckets.Length || _buckets[at].Priority != priority)
            _buckets = [.. _buckets[..at], new Bucket(priority), .. _buckets[at..]];
        _buckets[at].Add(new HandlerProperties<T>(handler, invokeOnce));
    }

    public void RemoveAll(Action<T>? handler)
    {
        if (handler == null)
            return;
        foreach (var bucket in _buckets)
            bucket.Remove(handler);
    }

    public void Trigger(T evt)
    {
        foreach (var bucket in _buckets)
            bucket.Trigger(evt);
    }

    public override void TriggerObject(IEvent evt) => Trigger((T)evt);

    /// <summary>The handlers of one priority. While it delivers, its list stands still: changes are marked or wait.</summary>
    private sealed class Bucket(int priority)
    {
        private readonly List<HandlerProperties<T>> _items = [];
        private readonly Queue<HandlerProperties<T>> _waiting = new();
        /// <summary>
        /// Depth of nested deliveries: a handler that triggers the same event raises it to 2, and
        /// only the return to 0 may change the list.
        /// </summary>
        private int _deliveries;
        private bool _marked;

        public int Priority { get; } = priority;
        public int Count => _items.Count;

        public void Add(HandlerProperties<T> added)
        {
            // A handler already in this bucket is ignored, but the same one may stand in another
            // priority's bucket.
            if (_deliveries > 0)
                _waiting.Enqueue(added);
            else if (!_items.Exists(h => h.Handler == added.Handler))
                _items.Add(added);
        }

        public void Remove(Action<T> handler)
        {
            if (_deliveries == 0)
            {
                _items.RemoveAll(h => h.Handler == handler);
                return;
            }
            // The running delivery still calls a marked item that it has not reached yet.
            foreach (var item in _items)
                if (item.Handler == handler)
                    _marked = item.IsDisposable = true;
            foreach (var item in _waiting)
                if (item.Handler == handler)
                    item.IsDisposable = true;
        }

        public void Trigger(T evt)
        {
            _deliveries++;
            for (int i = 0; i < _items.Count; i++)
            {
                var item = _items[i];
                if (item.InvokeOnce)
                {
                    if (item.Called)
                        continue; // by a delivery inside this one
                    // Set before the call, so that a handler triggering its own event is not
                    // called a second time.
                    item.Called = item.IsDisposable = _marked = true;
                }
                item.Invoke(evt);
            }
            if (--_deliveries > 0)
                return;
            // Marked items go before waiting ones come in; otherwise a handler removed and added
            // again during the delivery would be dropped as a duplicate.
            if (_marked)
            {
                _marked = false;
                _items.RemoveAll(static h => h.IsDisposable);
            }
            while (_waiting.TryDequeue(out var added))
                if (!added.IsDisposable)
                    Add(added);
        }
    }
}

/// <summary>One registered handler. What it throws is logged and goes no further.</summary>
internal sealed class HandlerProperties<T>(Action<T> handler, bool invokeOnce)
    where T : IEvent
{
    public readonly Action<T> Handler = handler;
    public readonly bool InvokeOnce = invokeOnce;
    public bool IsDisposable,
        Called;

    public void Invoke(T evt)
    {
        // Catching here lets the remaining handlers run and the bucket's delivery count get back
        // to 0.
        try
        {
            Handler(evt);
        }
        catch (Exception e)
        {
            Log.Error($"<b>Exception occurred while aggregating {typeof(T).FullName} event:</b>\n{e}");
        }
    }
}
