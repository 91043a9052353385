namespace Quarrymoor.Content.Builder.Locations;

/// <summary>What plans take from the tables of the game: things by "Type/name", who speaks, and what is heard.</summary>
internal sealed class GameThings
{
    private readonly Dictionary<string, (int Theme, int Id)> _assets;
    private readonly Dictionary<string, int> _speakers,
        _sounds,
        _loot;
    private readonly IReadOnlyList<TableFile> _game;
    private readonly bool _allAssets,
        _allSpeakers,
        _allSounds;

    public GameThings(IReadOnlyList<TableFile> game)
    {
        TableFile Table(string name) => game.First(t => t.Schema.Name == name);
        var (assets, speakers, sounds) = (Table("combined_asset"), Table("npc_emotion"), Table("sound"));
        _allAssets = !assets.IsUnreadable;
        _allSpeakers = !speakers.IsUnreadable;
        _allSounds = !sounds.IsUnreadable;
        _assets = assets
            .Rows.Where(static r => r["id"] is long && r["theme_id"] is long)
            .GroupBy(r => $"{r["theme_package"]}/{r["type"]}/{r["graphics"]}")
            .ToDictionary(g => g.Key, g => ((int)(long)g.First()["theme_id"]!, (int)(long)g.First()["id"]!));
        _game = game;
        _speakers = ByName(speakers, "name_id");
        _sounds = ByName(sounds, "name");
        _loot = ByName(Table("loot"), "Description");
    }

    /// <summary>The first one of each name.</summary>
    private static Dictionary<string, int> ByName(TableFile table, string column) =>
        table.Rows.Where(r => r["id"] is long).GroupBy(r => $"{r[column]}").ToDictionary(g => g.Key, g => (int)(long)g.First()["id"]!);

    /// <param name="name">"Tile/chest" in this theme, or "people/Actor/maud"</param>
    public (int Theme, int Id) Asset(string theme, string name)
    {
        if (_assets.TryGetValue($"{theme}/{name}", out var key) || _assets.TryGetValue(name, out key) || !_allAssets)
            return key;
        var known = _assets.Keys.Select(k => k.StartsWith(theme + '/', StringComparison.Ordinal) ? k[(theme.Length + 1)..] : k);
        throw new FormatException($"There is no asset \"{name}\".{Suggestion.For(name, known)}");
    }

    /// <summary>"Tile/chest", whatever theme it is of.</summary>
    public string NameOf(int theme, int id) =>
        _assets.FirstOrDefault(a => a.Value == (theme, id)).Key is { } name ? name[(name.IndexOf('/') + 1)..] : "";

    /// <summary>The first picture of somebody.</summary>
    public int Speaker(string name) =>
        _speakers.TryGetValue(name, out int id) || !_allSpeakers
            ? id
            : throw new FormatException($"Nobody is called \"{name}\".{Suggestion.For(name, _speakers.Keys)}");

    /// <summary>Several places have the same in their chests: "puzzle chest 1".</summary>
    public int? FindLoot(string name) => _loot.TryGetValue(name, out int id) ? id : null;

    /// <param name="name">as its row describes it</param>
    public int Loot(string name) =>
        _loot.TryGetValue(name, out int id) || _game.First(static t => t.Schema.Name == "loot").IsUnreadable
            ? id
            : throw new FormatException($"The table of loot knows nothing of \"{name}\".{Suggestion.For(name, _loot.Keys)}");

    /// <summary>One of these tables could not be read, so nobody knows what is missing.</summary>
    private bool IsStoryUnreadable =>
        _game.Any(static t => t.IsUnreadable && t.Schema.Name is ("quest" or "quest_step" or "quest_objective" or "material"));

    /// <param name="name">the key of its name</param>
    public long Quest(string name)
    {
        if (IsStoryUnreadable)
            return 0;
        var rows = _game.First(static t => t.Schema.Name == "quest").Rows;
        return rows.Find(r => Equals(r["name_loca_key"], name))?["id"] as long?
            ?? throw new FormatException(
                $"There is no quest \"{name}\".{Suggestion.For(name, rows.Select(static r => $"{r["name_loca_key"]}"))}"
            );
    }

    /// <summary>What a quest asks for: a material, or a talk.</summary>
    /// <param name="material">null: the talk</param>
    public long Objective(string quest, int? material)
    {
        if (IsStoryUnreadable)
            return 0;
        List<TableRow> Rows(string table, string column, object? value) =>
            _game.First(t => t.Schema.Name == table).Rows.FindAll(r => Equals(r[column], value));
        return Rows("quest_step", "quest_id", Quest(quest))
                .SelectMany(s => Rows("quest_objective", "quest_step_id", s["id"]))
                .FirstOrDefault(o => material == null ? Equals(o["type"], "talk") : Equals(o["required_material_id"], (long)material))
                ?["id"] as long?
            ?? throw new FormatException($"{quest} does not ask for that.");
    }

    public int Sound(string name) =>
        _sounds.TryGetValue(name, out int id) || !_allSounds
            ? id
            : throw new FormatException($"There is no sound \"{name}\".{Suggestion.For(name, _sounds.Keys)}");
}
