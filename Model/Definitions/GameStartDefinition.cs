using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>Where and with what a new game begins; only the first row counts.</summary>
[Table("game_start")]
public sealed class GameStartDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public int Id { get; internal set; }

    [Column("rewards", Holds = typeof(RewardVO))]
    public string? RewardsJson { get; internal set; }

    [Column("initial_location")]
    public string? LocationIdRaw { get; internal set; }

    public RewardVO? Rewards => field ??= Json.Read<RewardVO>(RewardsJson!);
    public LocationId LocationId => field ??= new(LocationIdRaw!);
}
