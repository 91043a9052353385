/*
 * Describes a skin by number, sprite, asset and price, and shows it as an item of type PetSkin
 * through IItemVoDefinition, where ItemVoId and Key are the same number.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A coat for the delver.</summary>
[Table("pet_skin")]
public sealed class PetSkinDefinition : DefinitionBase, ISingleKeyDefinition, IItemVoDefinition
{
    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("pet_skin_sprite")]
    public string PetSkinSprite { get; internal set; } = "";

    [Column("pet_skin_asset")]
    public string PetSkinAsset { get; internal set; } = "";

    [Column("prices", Holds = typeof(RewardVO), CanBeFree = true)]
    public string? PriceRaw { get; internal set; }

    [Column("is_visible_in_shop")]
    public bool IsVisibleInShop { get; internal set; }

    public PetSkinId Id => field ??= new(IdRaw);
    public RewardVO? Price => field ??= Json.Read<RewardVO>(PriceRaw!);
    public int Key => IdRaw;
    public int ItemVoId => IdRaw;
    /// <summary>
    /// There is no name column here, so the number serves as the name: id 7 gives "7", not a text
    /// key.
    /// </summary>
    public string Name => $"{IdRaw}";
    public string Sprite => PetSkinSprite;
    public ItemType ItemType => ItemType.PetSkin;
}
