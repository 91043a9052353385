namespace Quarrymoor.Content.Builder.Locations;

/// <summary>
/// <c>locations/names.txt</c>: everything that saved games know by name, a line each, "gatehouseyard stone4x1". It is written by
/// <c>./go names</c> and committed with the plans, so that nobody loses what they have done because a plan was changed.
/// </summary>
public sealed class SavedNames(string text)
{
    private const string File = "Content/locations/names.txt";
    private readonly List<string> _known = [.. text.Split('\n')];
    private readonly SortedSet<string> _now = new(StringComparer.Ordinal);

    /// <summary>The file as it should be.</summary>
    public string Text => string.Concat(_now.Select(n => n + "\n"));

    /// <param name="all">those that could not be read, too</param>
    internal void Check(IReadOnlyList<DrawnLocation> locations, IEnumerable<string> all, Findings findings)
    {
        // a plan that cannot be read lacks names which nobody has taken away
        var broken = all.Except(locations.Where(l => !findings.HasErrorsIn(l.Plan.File)).Select(static l => l.Plan.Id)).ToHashSet();
        var renamed = new Dictionary<string, string>();
        foreach (var location in locations)
        {
            _now.UnionWith(location.SavedNames.Select(n => $"{location.Plan.Id} {n}"));
            if (broken.Contains(location.Plan.Id))
                continue;
            foreach (var (old, now) in location.Plan.Node("renamed").Parts())
                renamed[$"{location.Plan.Id} {old}"] = $"{location.Plan.Id} {now}";
        }
        for (int i = 0; i < _known.Count; i++)
            if (
                _known[i] != ""
                && !broken.Contains(_known[i].Split(' ')[0])
                && !_now.Contains(_known[i])
                && !renamed.ContainsKey(_known[i])
            )
            {
                string name = _known[i].Split(' ')[^1];
                findings.Error(
                    File,
                    i + 1,
                    $"{_known[i]} is gone: who dug, opened or used it has done so for nothing. "
                        + $"If it only has a new name, write \"renamed: {{ {name}: NEW }}\" into its plan; "
                        + "if nothing takes its place, delete this line."
                );
            }
        foreach (var (old, now) in renamed)
        {
            if (_now.Contains(old))
                findings.Error(File, 1, $"{old} was renamed, but something is still called so.");
            if (!_now.Contains(now))
                findings.Error(File, 1, $"{old} was renamed to {now}, which is not there.");
        }
    }
}
