namespace Quarrymoor.Content.Builder;

/// <summary>What tables may name: texts by language, pictures, models, sounds and locations.</summary>
public sealed class ContentAddresses
{
    /// <summary>The keys of each language.</summary>
    public Dictionary<string, IReadOnlySet<string>> Texts { get; init; } = [];

    /// <summary>None: pictures are not checked.</summary>
    public IReadOnlySet<string>? Pictures { get; init; }
    public IReadOnlySet<string>? Models { get; init; }
    public IReadOnlySet<string>? Sounds { get; init; }

    /// <summary>Those of the map.</summary>
    public IReadOnlyCollection<string>? Islands { get; init; }
    public IReadOnlySet<string> Locations { get; init; } = new HashSet<string>();
}
