using Quarrymoor.Content.Builder;
using Quarrymoor.Places;

namespace Quarrymoor.Scenes.Camp;

/// <summary>The yard of the tests for somebody who begins with everything: for whatever is bought, made and collected.</summary>
internal static class RichYard
{
    private static readonly Lazy<string> Built = new(static () =>
        Build("60 energy, 3000 coins, 90 gems, 580 xp, 40 wool, 40 clay, 40 glass, 40 brass, 40 cut stone, 40 resin, 30 dust")
    );

    /// <param name="reward">what everybody begins with</param>
    /// <param name="settings">more rows of the game's settings</param>
    /// <param name="hasOffer">Pell has something special from the first moment; else it never opens by itself</param>
    /// <param name="change">what is different in the yard</param>
    /// <param name="rows">changes any table</param>
    public static string Build(
        string reward,
        string settings = "",
        bool hasOffer = false,
        Func<string, string>? change = null,
        Action<Dictionary<string, string>>? rows = null
    )
    {
        string folder = Directory.CreateTempSubdirectory("quarrymoor-richyard-").FullName;
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(folder, recursive: true);
        var (findings, tables) = (new Findings(), TestContent.Tables());
        tables["game_start"] = $$"""
            - id: 1
              initial_location: {{TestContent.Yard}}
              reward: "{{reward}}"
            """;
        tables["game_settings"] += settings;
        tables["offer_special"] = tables["offer_special"].Replace("min_level: 10", hasOffer ? "min_level: 1" : "min_fame: 9999");
        // every house has opened already
        tables["camp_unlock"] = "- { id: towertwo, quest_id: 10 }";
        const string Level = "{ level: 2, xp: 15, reward: \"",
            Parts = "1 level tube, 1 level foot, 1 level screw, 1 level lens, 1 level bubble, 1 mole nose, 1 mole spring, ";
        tables["player_level"] = tables["player_level"].Replace(Level, Level + Parts);
        rows?.Invoke(tables);
        var places = TestContent.Locations();
        if (change != null)
            places[TestContent.Yard] = change(places[TestContent.Yard]);
        TableBuilder.Build(tables, TestContent.Addresses(findings), Path.Combine(folder, "data.sqlite"), findings, places);
        return findings.HasErrors ? throw new InvalidDataException(string.Join('\n', findings.All)) : folder;
    }

    public static string Folder => Built.Value;
}
