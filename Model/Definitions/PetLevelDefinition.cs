using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>What the delver can do at a level.</summary>
[Table("pet_level")]
public sealed class PetLevelDefinition : DefinitionBase, ISingleKeyDefinition
{
    [Column("level", Key = true)]
    public int Level { get; internal set; }

    /// <summary>The end of that quest brings the level; 0: it has it from the start.</summary>
    [Column("quest_id")]
    public int QuestIdRaw { get; internal set; }

    [Column("ltf_number_of_tiles")]
    public int LtfNumberOfTiles { get; internal set; }

    [Column("ltf_cooldown")]
    public int LtfCooldown { get; internal set; }

    [Column("ltf_treasure_chance_percentage", Most = 100)]
    public int LtfTreasureChancePercentage { get; internal set; }

    [Column("ltf_cooldown_price", Holds = typeof(RewardVO))]
    public string? LtfCooldownPriceRaw { get; internal set; }

    [Column("ltf_seconds_per_unit_price", Least = 1)]
    public int LtfSecondsPerUnitPrice { get; internal set; }

    [Column("ltf_activations_limit")]
    public int LtfActivationsLimit { get; internal set; }

    public RewardVO? LtfCooldownPrice => field ??= Json.Read<RewardVO>(LtfCooldownPriceRaw!);
    public QuestId? QuestId => QuestIdRaw == 0 ? null : field ??= new(QuestIdRaw);
    public int Key => Level;

    /// <summary>Whole units of time are paid, the last one also when it has only begun.</summary>
    public RewardVO GetPriceForLtfCooldownSpeedup(int secondsLeft) =>
        LtfCooldownPrice!.Value.Multiply((int)Math.Ceiling((double)secondsLeft / LtfSecondsPerUnitPrice));
}
