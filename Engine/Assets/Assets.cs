using System.Collections.Concurrent;

namespace Quarrymoor.Engine;

/// <summary>
/// One catalogue for everything that has an address: templates, pictures, models, sounds, texts. Who adds a kind says how it
/// is found and what stands in for it when it isn't. What can't be found is shown, not fatal: one log line for an address,
/// and its name in <see cref="Missing"/>.
/// </summary>
public sealed class Assets : IHostPart
{
    private sealed class Shelf<T>
        where T : class
    {
        public readonly ConcurrentDictionary<string, Lazy<T?>> Known = new();
        public readonly List<Func<string, T?>> Sources = [];
        public Func<string, T>? Placeholder;
        public readonly ConcurrentDictionary<string, T> Standins = new();
    }

    private readonly ConcurrentDictionary<Type, object> _shelves = new();
    private readonly SortedSet<string> _missing = [];
    private Host _host = null!;

    /// <summary>Each address that was asked for in vain.</summary>
    public IReadOnlyCollection<string> Missing => _missing;

    public void Attach(Host host) => _host = host;

    // ---- filling

    /// <summary>Something made when it is first asked for.</summary>
    public void Add<T>(string address, Func<T> make)
        where T : class => On<T>().Known[address] = new(make);

    /// <summary>Answers for many addresses, or null. It may be called from the pool, once an address.</summary>
    public void Add<T>(Func<string, T?> source)
        where T : class => On<T>().Sources.Add(source);

    public void Add(Template template) => On<Template>().Known[template.Address] = new(() => template);

    public void UsePlaceholder<T>(Func<string, T> make)
        where T : class => On<T>().Placeholder = make;

    // ---- at once

    /// <summary>The thing at that address, or null.</summary>
    public T? Find<T>(string address)
        where T : class
    {
        var shelf = On<T>();
        return shelf.Known.TryGetValue(address, out var known)
            ? known.Value
            : shelf.Known.GetOrAdd(address, new Lazy<T?>(() => Search(shelf, address))).Value;
    }

    public bool Exists<T>(string address)
        where T : class => Find<T>(address) != null;

    /// <summary>The thing at that address, or what stands in for it.</summary>
    public T Get<T>(string address)
        where T : class
    {
        if (Find<T>(address) is { } found)
            return found;
        Miss(typeof(T).Name, address);
        var shelf = On<T>();
        var make = shelf.Placeholder
            ?? throw new KeyNotFoundException($"There is no {typeof(T).Name} \"{address}\", and nothing stands in for one.");
        return shelf.Standins.GetOrAdd(address, make);
    }

    /// <summary>For what reports its end although it isn't there, such as a sound or an animation.</summary>
    public void Miss(string kind, string address)
    {
        if (_missing.Add($"{kind} {address}"))
            _host.Log.Warning($"Missing: {kind} {address}");
    }

    // ---- later

    /// <summary>Looks on the pool; what is in memory already answers inside the call.</summary>
    public Loading<T> Load<T>(string address)
        where T : class
    {
        var shelf = On<T>();
        if (shelf.Known.TryGetValue(address, out var known) && known.IsValueCreated)
            return new(address, Task.FromResult(known.Value));
        // between two frames nobody waits, and what is awaited there would go on beside the main thread: so it is read at once
        return new(
            address,
            SynchronizationContext.Current == _host.Continuations ? Task.Run(() => Find<T>(address)) : Task.FromResult(Find<T>(address))
        );
    }

    /// <summary>Forgets what a source answered, so that the next question reads it anew.</summary>
    public void Release<T>(string address)
        where T : class
    {
        if (On<T>().Sources.Count > 0)
            On<T>().Known.TryRemove(address, out _);
    }

    // ---- templates

    public T Make<T>(string address, SceneObject parent, Action<T>? values = null)
        where T : Component =>
        (
            Find<Template>(address) as Template<T>
            ?? throw new KeyNotFoundException($"There is no template \"{address}\" for {typeof(T).Name}.")
        ).Make(parent, values);

    /// <summary>The templates below a folder whose main component is a T, by address.</summary>
    public IEnumerable<Template> Templates<T>(string folder = "") =>
        On<Template>()
            .Known.Where(k =>
                k.Key.StartsWith(folder, StringComparison.Ordinal) && k.Value.Value is { } t && typeof(T).IsAssignableFrom(t.Main)
            )
            .OrderBy(k => k.Key, StringComparer.Ordinal)
            .Select(k => k.Value.Value!);

    private static T? Search<T>(Shelf<T> shelf, string address)
        where T : class
    {
        foreach (var source in shelf.Sources)
            if (source(address) is { } found)
                return found;
        return null;
    }

    private Shelf<T> On<T>()
        where T : class => (Shelf<T>)_shelves.GetOrAdd(typeof(T), static _ => new Shelf<T>());
}

/// <summary>Something on its way from the catalogue.</summary>
public sealed class Loading<T>(string address, Task<T?> task)
    where T : class
{
    public string Address { get; } = address;

    /// <summary>Ends with the thing, or with none when there is none.</summary>
    public Task<T?> Task { get; } = task;
    public bool Done => Task.IsCompleted;
    public bool Failed => Task.IsFaulted || Task.IsCompletedSuccessfully && Value == null;
    public T? Value => Task.IsCompletedSuccessfully ? Task.GetAwaiter().GetResult() : null;
}
