/*
 * Keeps components in buckets sorted by the order of their kind, and calls them bucket by bucket.
 * A component stores its own index in Places, with -1 for not being in the list, so Remove needs
 * no search. Remove only leaves a null behind, because shifting members would upset a walk under
 * way; Walk closes the gaps when it is done.
 */
namespace Quarrymoor.Engine;

/// <summary>
/// The components that have work in one phase, in their order. Stable while it is walked: who joins is called from the next
/// walk on, who leaves is skipped at once.
/// </summary>
internal sealed class PhaseList(Host host, int place, Action<Component> call)
{
    private sealed class Bucket(int order)
    {
        public readonly int Order = order;
        public readonly List<Component?> Members = [];
        public int Gaps,
            Due;
    }

    private Bucket[] _buckets = []; // replaced when it grows, so that a walk keeps its own

    public void Add(Component c)
    {
        if (c.Places[place] >= 0)
            return;
        var bucket = At(c.Kind.Order);
        c.Places[place] = bucket.Members.Count;
        bucket.Members.Add(c);
    }

    public void Remove(Component c)
    {
        int at = c.Places[place];
        if (at < 0)
            return;
        c.Places[place] = -1;
        // The bucket is found through the kind's order again, so that must not change between Add
        // and Remove.
        var bucket = At(c.Kind.Order);
        bucket.Members[at] = null;
        bucket.Gaps++;
    }

    public void Walk()
    {
        var buckets = _buckets;
        // All limits are set before the first call, so a component that joins a later bucket
        // during this walk still waits for the next.
        foreach (var bucket in buckets)
            bucket.Due = bucket.Members.Count;
        foreach (var bucket in buckets)
        {
            for (int i = 0; i < bucket.Due; i++)
            {
                if (bucket.Members[i] is not { } c)
                    continue;
                try
                {
                    call(c);
                }
                catch (Exception e)
                {
                    host.Log.Exception(e, c.ToString());
                }
            }
        }
        foreach (var bucket in buckets)
            Close(bucket);
    }

    private void Close(Bucket bucket)
    {
        // Gaps are tolerated up to a quarter, rounded down: of 8 places 2 may be empty, and a
        // third closes them.
        if (bucket.Gaps <= bucket.Members.Count / 4)
            return;
        int to = 0;
        for (int i = 0; i < bucket.Members.Count; i++)
        {
            if (bucket.Members[i] is not { } c)
                continue;
            // The stored index has to follow the move, or Remove would clear another component's
            // place.
            c.Places[place] = to;
            bucket.Members[to++] = c;
        }
        bucket.Members.RemoveRange(to, bucket.Members.Count - to);
        bucket.Gaps = 0;
    }

    private Bucket At(int order)
    {
        int i = 0;
        // Stops at the first order that is not smaller: with 0 and 10 present, 5 goes in at index
        // 1.
        while (i < _buckets.Length && _buckets[i].Order < order)
            i++;
        if (i == _buckets.Length || _buckets[i].Order != order)
            _buckets = [.. _buckets[..i], new Bucket(order), .. _buckets[i..]];
        return _buckets[i];
    }
}
