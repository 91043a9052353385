using Quarrymoor.Content.Builder;

namespace Quarrymoor.Places;

/// <summary>
/// What tests play in: a yard with everything a location can have, the moor behind its gate, a room of stones that move, one of light, one
/// whose furniture goes about, and one that hears all that can happen. They are built like those of the game and never change, so the
/// game's own levels can change without hurting a test. All the rest - tables, texts, pictures, sounds - is the game's.
/// </summary>
public static class TestContent
{
    public const string Yard = "testyard",
        Moor = "testmoor",
        StoneRoom = "stoneroom",
        LightRoom = "lightroom",
        MovingRoom = "movingroom",
        LockRoom = "lockroom",
        HearingRoom = "hearingroom",
        KnockRoom = "knockroom",
        VoiceRoom = "voiceroom";

    private static readonly string Sources = Path.Combine(ContentSources.Root, "Tests", "Places");
    private static readonly Lazy<string> Built = new(Build);

    /// <summary>All that a game loads, as in Content/built.</summary>
    public static string Folder => Built.Value;
    public static string Database => Path.Combine(Folder, "data.sqlite");

    public static Dictionary<string, string> Locations() =>
        Directory.EnumerateFiles(Sources, "*.yaml").ToDictionary(f => Path.GetFileNameWithoutExtension(f), File.ReadAllText);

    /// <summary>The game's tables, but a new player begins in the yard, and both places lie on the map.</summary>
    public static Dictionary<string, string> Tables()
    {
        var tables = ContentSources.Tables();
        tables["game_start"] = $$"""- { id: 1, initial_location: {{Yard}}, reward: "60 energy, 20 coins, 5 gems" }""";
        tables["map_location"] = $"- {{ id: 1, location_id: {Yard}, map_id: 1 }}\n- {{ id: 2, location_id: {Moor}, map_id: 2 }}\n";
        return tables;
    }

    public static ContentAddresses Addresses(Findings findings)
    {
        var game = ContentSources.Addresses(findings);
        foreach (var (language, keys) in TextFile.ReadAll(Path.Combine(Sources, "texts"), findings))
            game.Texts[language] = keys.Union(game.Texts[language]).ToHashSet();
        return game with
        {
            Plans = "Tests/Places",
            Planned = new HashSet<string> { "testcellar" },
            HasWholeStory = false,
        };
    }

    private static string TextsOf(string language) => Path.Combine(Sources, "texts", language + ".txt");

    private static string Build()
    {
        string folder = Directory.CreateTempSubdirectory("quarrymoor-places-").FullName;
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(folder, recursive: true);
        var findings = new Findings();
        TableBuilder.Build(Tables(), Addresses(findings), Path.Combine(folder, "data.sqlite"), findings, Locations());
        if (findings.HasErrors)
            throw new InvalidDataException(string.Join('\n', findings.All));

        Directory.CreateDirectory(Path.Combine(folder, "texts"));
        foreach (string game in Directory.EnumerateFiles(Path.Combine(ContentSources.Root, "Content", "texts"), "*.txt"))
            File.WriteAllText(
                Path.Combine(folder, "texts", Path.GetFileName(game)),
                File.ReadAllText(game) + "\n" + File.ReadAllText(TextsOf(Path.GetFileNameWithoutExtension(game)))
            );
        // pictures, sounds, lights: whatever else the game has
        foreach (var part in new DirectoryInfo(ContentSources.Built).EnumerateFileSystemInfos())
            if (part.Name != "texts" && part.Extension != ".sqlite")
                File.CreateSymbolicLink(Path.Combine(folder, part.Name), part.FullName);
        return folder;
    }
}
