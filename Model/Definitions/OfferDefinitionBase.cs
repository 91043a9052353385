/*
 * Carries the columns that two kinds of packs share and turns their raw text into prices, rewards
 * and visuals. The ranges of level, fame and act and the start date are plain values that are not
 * tested here. To be an IPackDefinition, a derived class still has to bring the purchase type, the
 * in-app purchase id, the table name and the badge.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>What daily packs and shop packs have in common.</summary>
public abstract class OfferDefinitionBase : DefinitionBase, ISingleKeyDefinition
{
    [Column("id", Key = true)]
    public int Id { get; internal set; }

    [Column("offer_category_id", Refers = typeof(OfferCategoryDefinition))]
    public int OfferCategoryId { get; internal set; }

    [Column("name_loca_key")]
    public string NameLocaKey { get; internal set; } = "";

    [Column("offer_visual_id", Refers = typeof(OfferVisualDefinition))]
    public string? OfferVisualIdRaw { get; internal set; }

    [Column("prices", Holds = typeof(RewardVO))]
    public string? PricesJsonRaw { get; internal set; }

    [Column("rewards", Holds = typeof(RewardVO))]
    public string? RewardsJsonRaw { get; internal set; }

    [Column("min_level", Refers = typeof(PlayerLevelDefinition))]
    public int MinLevel { get; internal set; }

    [Column("max_level")]
    public int MaxLevel { get; internal set; }

    [Column("min_fame")]
    public int MinFame { get; internal set; }

    [Column("max_fame")]
    public int MaxFame { get; internal set; }

    [Column("min_act_id", Refers = typeof(QuestActDefinition))]
    public int MinAct { get; internal set; }

    [Column("max_act_id")]
    public int MaxAct { get; internal set; }

    [Column("available_from")]
    public DateTime AvailableFrom { get; internal set; }

    /// <summary>
    /// Only null stands for no price; empty text is still read as JSON.
    /// </summary>
    public RewardVO? Prices => PricesJsonRaw == null ? null : field ??= Json.Read<RewardVO>(PricesJsonRaw);
    public RewardVO? Reward => field ??= Json.Read<RewardVO>(RewardsJsonRaw!);
    public int Key => Id;
    /// <summary>
    /// A plain cast: a number that the enum has no name for passes without an error, and is then no
    /// special offer.
    /// </summary>
    public OfferCategoryEnum OfferCategory => (OfferCategoryEnum)OfferCategoryId;
    public bool IsSpecialOffer => OfferCategory == OfferCategoryEnum.SpecialOffer;
    /// <summary>
    /// The text is parsed at each read, so take the result once before a loop.
    /// </summary>
    public int[] OfferVisualId => DefinitionUtils.ParseInts(OfferVisualIdRaw);
    /// <summary>
    /// Counts the entries of the reward, not their amounts; 0 when the reward or its list is
    /// absent.
    /// </summary>
    public int RewardsCount => Reward?.Items?.Count ?? 0;
}
