using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A star for exploring a part of an island.</summary>
[Table("map_completion_star")]
public sealed class MapCompletionStarDefinition : SQLiteTable
{
    /// <summary>Each island has so many, the first for the least.</summary>
    public const int Stars = 3;

    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("map_id")]
    public int MapIdRaw { get; internal set; }

    [Column("star_progression", Least = 1, Most = Stars)]
    public int StarProgression { get; internal set; }

    [Column("star_milestone", Least = 1, Most = 100)]
    public int StarMilestone { get; internal set; }

    [Column("rewards", Holds = typeof(RewardVO))]
    public string? RewardsJson { get; internal set; }

    public MapCompletionStarId Id => field ??= new(IdRaw);
    public MapIslandId MapId => field ??= new(MapIdRaw);
    public RewardVO? Reward => field ??= Json.Read<RewardVO>(RewardsJson!);
}
