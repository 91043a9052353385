using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>Help for who has run out of energy, from some fame on.</summary>
[Table("out_of_energy_reward")]
public sealed class OutOfEnergyRewardDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public int Id { get; internal set; }

    [Column("fame_amount")]
    public int FameAmount { get; internal set; }

    [Column("rewards", Holds = typeof(RewardVO))]
    public string? RewardsJson { get; internal set; }

    public RewardVO? Reward => field ??= Json.Read<RewardVO>(RewardsJson!);
}
