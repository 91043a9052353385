using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Server.Camp;

internal sealed record Recipe(int Id, RewardVO Resources, RewardVO Rewards);

/// <summary>
/// What the kettles can make, and how long each rests before its next recipe. What comes out is always worth more than what goes in would
/// cost at the wagon.
/// </summary>
internal sealed class Recipes(GameDefinitions definitions)
{
    private static readonly (string Resources, string Rewards)[] Written =
    [
        ("10 energy", "2 wool, 2 clay"),
        ("10 energy", "1 brass, 1 cut stone"),
        ("10 energy", "1 glass, 2 resin"),
        ("3 wool, 1 resin", "60 coins"),
        ("1 clay, 1 glass", "1 shard, 10 coins"),
        ("2 brass, 1 cut stone", "2 gems"),
        ("2 glass, 2 resin", "3 gems"),
        ("9 dust", "1 shard"),
        ("9 dust", "1 wet shard"),
        ("2 cut stone, 2 clay", "20 xp, 30 coins"),
        ("15 energy", "1 brass, 1 glass, 1 cut stone"),
        ("3 shards, 3 wet shards", "60 xp, 90 coins"),
    ];

    public List<Recipe> All =>
        field ??= [
            .. Written.Select((r, i) => new Recipe(i + 1, Things.Read(definitions, r.Resources), Things.Read(definitions, r.Rewards))),
        ];

    /// <summary>For somebody's first kettle: what Imke asks for in her letter, and a shard, which wakes a lantern. Lunch is plentiful by then.</summary>
    public Recipe First => All[4];

    public static TimeSpan RestOf(LaboratorySlotId kettle) =>
        TimeSpan.FromHours(
            kettle.Id switch
            {
                1 => 2,
                2 => 4,
                _ => 8,
            }
        );
}
