namespace Quarrymoor.Content.Builder;

/// <summary>What tables may name: texts by language, pictures, models, sounds and locations.</summary>
public sealed record ContentAddresses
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

    /// <summary>Places that something may lead to before anybody has built them.</summary>
    public IReadOnlySet<string> Planned { get; init; } = new HashSet<string>();

    /// <summary>False where only a part of the story is there to be played, as in tests.</summary>
    public bool HasWholeStory { get; init; } = true;

    /// <summary>Where the plans of the locations stand, for whoever has to mend one.</summary>
    public string Plans { get; init; } = "Content/locations";
}
