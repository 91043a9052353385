using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Ui.Spirits;

/// <summary>Who can come out of a lantern, and how likely. The backend draws by the same weights, so the chances are true.</summary>
public static class SpiritChances
{
    /// <summary>Each spirit once.</summary>
    public static List<SpiritDefinition> SpiritsIn(this GameDefinitions definitions, SpiritBoxId box) =>
        [.. Rows(definitions, box).Select(static r => r.Spirit).Distinct()];

    /// <summary>Of 1, for each rarity, the most common first.</summary>
    public static List<(SpiritRarityId Rarity, float Chance)> ChancesOf(this GameDefinitions definitions, SpiritBoxId box)
    {
        var rows = Rows(definitions, box).ToArray();
        float all = rows.Sum(static r => r.Weight);
        return
        [
            .. rows.GroupBy(static r => r.Spirit.Rarity)
                .OrderBy(static r => r.Key.Id)
                .Select(r => (r.Key, r.Sum(static x => x.Weight) / all)),
        ];
    }

    /// <summary>How much lunch an hour they bring, the least and the most.</summary>
    public static string GetProbabilityWeightRange(SpiritBoxId box, GameDefinitions definitions)
    {
        int[] regenerations = [.. Rows(definitions, box).Select(static r => r.Spirit.EnergyRegeneration).Order()];
        return regenerations.Length == 0 ? "empty" : $"{regenerations[0]} - {regenerations[^1]}";
    }

    private static IEnumerable<(SpiritDefinition Spirit, int Weight)> Rows(GameDefinitions definitions, SpiritBoxId box) =>
        definitions
            .Get<SpiritProbabilityWeight>()
            .Where(w => w.SpiritBoxId == box && w.Weight > 0)
            .Select(w => (definitions.GetSpiritDefinition(new(w.SpiritId))!, w.Weight));
}
