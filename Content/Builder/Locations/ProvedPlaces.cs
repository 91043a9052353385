using System.Collections.Concurrent;
using System.Security.Cryptography;

namespace Quarrymoor.Content.Builder.Locations;

/// <summary>
/// Which places have been played to their ends, and by which rules: a line each, "gatehouseyard PLACE RULES". Whoever wants to play waits
/// only for places that have changed; what new rules or prices break is found by the tests. Where nothing was built yet, everything is as
/// it was committed, and counts as proved.
/// </summary>
/// <param name="provesRules">whether places are played again, too, when only the rules have changed</param>
public sealed class ProvedPlaces(string file, bool provesRules)
{
    private const string Untried = "-";
    private readonly bool _isFirst = !File.Exists(file);
    private readonly Dictionary<string, string> _known = File.Exists(file)
        ? File.ReadLines(file).Select(static l => l.Split(' ')).ToDictionary(static l => $"{l[0]} {l[1]}", static l => l[2])
        : [];
    private readonly ConcurrentDictionary<string, string> _now = new();
    private string _rules = "";

    internal void Begin(string gameDatabase) =>
        _rules = Hash([
            .. File.ReadAllBytes(gameDatabase),
            .. File.ReadAllBytes(typeof(Model.GameModelContext).Assembly.Location),
            .. File.ReadAllBytes(typeof(ProvedPlaces).Assembly.Location),
        ]);

    /// <summary>Plays a place, unless that was done before.</summary>
    /// <param name="play">returns whether the place can be finished</param>
    internal void Prove(string id, string database, Func<bool> play)
    {
        string place = $"{id} {Hash(File.ReadAllBytes(database))}";
        string? rules = _known.GetValueOrDefault(place) ?? (_isFirst ? Untried : null);
        if (rules != null && (rules == _rules || !provesRules))
            _now[place] = rules;
        else if (play())
            _now[place] = _rules;
    }

    internal void Save() => File.WriteAllLines(file, _now.Select(static p => $"{p.Key} {p.Value}").Order(StringComparer.Ordinal));

    private static string Hash(byte[] bytes) => Convert.ToHexStringLower(SHA256.HashData(bytes));
}
