using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>
/// All static data of the game. Each table is read once, whole, when it is first asked for; every question by an id is one
/// look into an index, and always gives the same row object, so what a row has understood of its columns is kept too.
/// </summary>
/// <remarks>The questions themselves stand in the other files of this class, by feature.</remarks>
public sealed partial class GameDefinitions : IDisposable
{
    private readonly SQLiteDataService _data;
    private readonly Dictionary<Type, object> _tables = [];
    private readonly Dictionary<Delegate, object> _indexes = [];

    public GameDefinitions(string version, string databasePath)
    {
        Log.Debug($"Initializing definitions! version={version}");
        Version = version;
        _data = new SQLiteDataService(databasePath);
        try
        {
            FacilitySlotsSortedByMinLevel = ReadFacilitySlots();
        }
        catch
        {
            _data.Dispose(); // a broken file must be free to be replaced
            throw;
        }
    }

    public string Version { get; }

    /// <summary>All rows of a table, in its order.</summary>
    public IReadOnlyList<T> Get<T>()
        where T : SQLiteTable, new() => Table<T>();

    /// <summary>The row with that key; a missing one is an error.</summary>
    public T Get<T>(int key)
        where T : SQLiteTable, ISingleKeyDefinition, new() =>
        Find<T>(key) ?? throw new KeyNotFoundException($"There is no {typeof(T).Name} {key}.");

    public T? Find<T>(int key)
        where T : SQLiteTable, ISingleKeyDefinition, new() => First<T, int>(key, static row => row.Key);

    /// <summary>For questions that are asked rarely: it looks at every row.</summary>
    public List<T> Get<T>(Predicate<T> wanted)
        where T : SQLiteTable, new() => Table<T>().FindAll(wanted);

    public T? Find<T>(Predicate<T> wanted)
        where T : SQLiteTable, new() => Table<T>().Find(wanted);

    public void Dispose() => _data.Dispose();

    private List<T> Table<T>()
        where T : SQLiteTable, new()
    {
        if (_tables.TryGetValue(typeof(T), out var known))
            return (List<T>)known;
        var rows = _data.GetTable<T>();
        _tables[typeof(T)] = rows;
        return rows;
    }

    /// <summary>
    /// The first row whose key equals the value, or null. Each key has an index, built at its first question; so a key is a static lambda.
    /// </summary>
    private T? First<T, TKey>(TKey? value, Func<T, TKey?> key)
        where T : SQLiteTable, new() => Index(key).TryGetValue(new(value), out var rows) ? rows[0] : null;

    /// <summary>All rows whose key equals the value, in the order of the table.</summary>
    private List<T> Where<T, TKey>(TKey? value, Func<T, TKey?> key)
        where T : SQLiteTable, new() => Index(key).TryGetValue(new(value), out var rows) ? [.. rows] : [];

    /// <summary>For rows that must be there.</summary>
    private static T Must<T>(T? row)
        where T : class => row ?? throw new InvalidOperationException($"Sequence contains no matching element ({typeof(T).Name})");

    private Dictionary<Keyed<TKey>, List<T>> Index<T, TKey>(Func<T, TKey?> key)
        where T : SQLiteTable, new()
    {
        if (_indexes.TryGetValue(key, out var known))
            return (Dictionary<Keyed<TKey>, List<T>>)known;
        var index = new Dictionary<Keyed<TKey>, List<T>>();
        foreach (var row in Table<T>())
        {
            var at = new Keyed<TKey>(key(row));
            if (index.TryGetValue(at, out var rows))
                rows.Add(row);
            else
                index[at] = [row];
        }
        _indexes[key] = index;
        return index;
    }

    /// <summary>Lets an absent identifier be a key too: two absent ones are equal.</summary>
    private readonly record struct Keyed<TKey>(TKey? Value);
}
