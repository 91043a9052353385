using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A place for a spirit in the energy tank.</summary>
[Table("energy_tank_slot")]
public sealed class EnergyTankSlotDefinition : DefinitionBase, ISingleKeyDefinition
{
    [Column("id", Key = true)]
    public int Id { get; internal set; }

    [Column("unlock_fame")]
    public int UnlockFame { get; internal set; }

    [Column("act_id", Refers = typeof(QuestActDefinition))]
    public int ActIdRaw { get; internal set; }

    [Column("prices", Holds = typeof(RewardVO))]
    public string? PricesJsonRaw { get; internal set; }

    public RewardVO? Prices => field ??= Json.Read<RewardVO>(PricesJsonRaw!);
    public int Key => Id;

    /// <summary>Only a price of one kind, in coins, can be paid at the slot itself.</summary>
    public bool CanBuyAndHasEnoughCoinsForPurchase(int currentCoins) =>
        Prices?.Items is [{ IsCoins: true } price] && currentCoins >= price.Amount;
}
