using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Server.Camp;

internal sealed record Recipe(int Id, RewardVO Resources, RewardVO Rewards);

/// <summary>What the kettles can make, and how long each rests before its next recipe.</summary>
internal sealed class Recipes(GameDefinitions definitions)
{
    private static readonly (string Resources, string Rewards)[] Written =
    [
        ("20 energy", "2 wool, 2 clay"),
        ("20 energy", "1 brass, 1 cut stone"),
        ("20 energy", "1 glass, 2 resin"),
        ("3 wool, 1 resin", "60 coins"),
        ("2 clay, 1 glass", "25 energy, 10 coins"),
        ("2 brass, 1 cut stone", "2 gems"),
        ("2 glass, 2 resin", "2 gems"),
        ("9 dust", "1 shard"),
        ("9 dust", "1 wet shard"),
        ("2 cut stone, 2 clay", "20 xp, 30 coins"),
        ("30 energy, 20 coins", "1 brass, 1 glass, 1 cut stone"),
        ("3 shards, 3 wet shards", "60 xp, 90 coins"),
    ];

    public List<Recipe> All =>
        field ??= [
            .. Written.Select((r, i) => new Recipe(i + 1, Things.Read(definitions, r.Resources), Things.Read(definitions, r.Rewards))),
        ];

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
