/*
 * Keeps a one-to-one relation in two dictionaries that mirror each other, so a lookup from either
 * side is a single hash access. Each change has to reach both. T1 and T2 must be different types,
 * or calls to the indexers, ContainsKey and Remove would be ambiguous.
 */
using System.Collections;

namespace Quarrymoor.World.Interface.Lists;

/// <summary>Pairs that are found from both sides.</summary>
public interface IReadOnlyMap<T1, T2>
{
    T2 this[T1 key] { get; }
    T1 this[T2 key] { get; }
    IReadOnlyCollection<T1> Keys { get; }
    IReadOnlyCollection<T2> Values { get; }
    bool ContainsKey(T1 key);
    bool ContainsKey(T2 key);
}

/// <summary>Neither side may hold anything twice.</summary>
public sealed class Map<T1, T2> : IReadOnlyMap<T1, T2>, IEnumerable<KeyValuePair<T1, T2>>
    where T1 : notnull
    where T2 : notnull
{
    private readonly Dictionary<T1, T2> _forward = [];
    private readonly Dictionary<T2, T1> _reverse = [];

    public T2 this[T1 key] => _forward[key];
    public T1 this[T2 key] => _reverse[key];
    /// <summary>
    /// A live view, not a copy: adding a pair while walking through it makes the walk throw.
    /// </summary>
    public Dictionary<T1, T2>.KeyCollection Keys => _forward.Keys;
    public Dictionary<T2, T1>.KeyCollection Values => _reverse.Keys;
    IReadOnlyCollection<T1> IReadOnlyMap<T1, T2>.Keys => Keys;
    IReadOnlyCollection<T2> IReadOnlyMap<T1, T2>.Values => Values;

    public bool ContainsKey(T1 key) => _forward.ContainsKey(key);

    public bool ContainsKey(T2 key) => _reverse.ContainsKey(key);

    public void Add(T1 t1, T2 t2)
    {
        if (_reverse.ContainsKey(t2))
            throw new ArgumentException($"{t2} is there already."); // before anything has changed
        // Throws for a known t1 before _reverse is touched. With (a, 1) in the map, adding (b, 1)
        // or (a, 2) fails and leaves both sides as they were.
        _forward.Add(t1, t2);
        _reverse.Add(t2, t1);
    }

    public void Remove(T1 t1)
    {
        // Needs the forward entry to find the partner, so it goes first. An unknown t1 throws
        // here, with nothing removed.
        _reverse.Remove(_forward[t1]);
        _forward.Remove(t1);
    }

    public void Remove(T2 t2) => Remove(_reverse[t2]);

    public void Clear()
    {
        _forward.Clear();
        _reverse.Clear();
    }

    public Dictionary<T1, T2>.Enumerator GetEnumerator() => _forward.GetEnumerator();

    IEnumerator<KeyValuePair<T1, T2>> IEnumerable<KeyValuePair<T1, T2>>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
