/*
 * Maps one kind of camp building with its type, amounts, price and starting level. The typed id
 * and the price are built at first use and kept, while the type is parsed from its text at each
 * read.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A building of the camp that raises energy or its return.</summary>
[Table("facility")]
public sealed class FacilityDefinition : DefinitionBase
{
    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("name_loca_key")]
    public string NameLocaKey { get; internal set; } = "";

    [Column("type")]
    public string? TypeRaw { get; internal set; }

    [Column("is_visible_in_shop")]
    public bool IsVisibleInShop { get; internal set; }

    [Column("amount")]
    public int Amount { get; internal set; }

    [Column("max_amount")]
    public int MaxAmount { get; internal set; }

    [Column("purchase_price", Holds = typeof(RewardVO))]
    public string? PurchasePriceJson { get; internal set; }

    [Column("facility_sprite")]
    public string FacilitySprite { get; internal set; } = "";

    [Column("from_level", Refers = typeof(PlayerLevelDefinition))]
    public int FromLevel { get; internal set; }

    public FacilityId Id => field ??= new(IdRaw);
    /// <summary>
    /// A null result is not kept, so such a row parses its text again at the next read.
    /// </summary>
    public RewardVO? PurchasePrice => field ??= Json.Read<RewardVO>(PurchasePriceJson!);
    /// <summary>
    /// Letter case does not matter, but a null or unknown name raises ArgumentException.
    /// </summary>
    public FacilityTypeEnum Type => DefinitionUtils.ParseEnum<FacilityTypeEnum>(TypeRaw, ignoreCase: true);
}
