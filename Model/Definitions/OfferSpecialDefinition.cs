/*
 * Holds the terms of a promotion: whom it is for by level, fame and act, when it runs, which packs
 * it offers and how it looks. These are stored values only; nothing here decides whether the
 * promotion is open. The shop flag, the packs and the colours stay raw text in the columns, and
 * the properties at the end parse them at each read, so they keep no state of their own.
 */
using System.Numerics;

namespace Quarrymoor.Model.Definitions;

/// <summary>A promotion for a limited time, with one pack or more.</summary>
[Table("offer_special")]
public sealed class OfferSpecialDefinition : DefinitionBase, ISingleKeyDefinition
{
    public const string OutOfEnergy = "out_of_energy",
        MissingMaterial = "missing_material";

    [Column("id", Key = true)]
    public int Id { get; internal set; }

    [Column("name")]
    public string Name { get; internal set; } = "";

    [Column("name_loca_key")]
    public string NameLocaKey { get; internal set; } = "";

    [Column("show_in_shop")]
    public string? ShowInShopRaw { get; internal set; }

    [Column("pack_type")]
    public string DwhPackType { get; internal set; } = "";

    [Column("category")]
    public string DwhCategory { get; internal set; } = "";

    [Column("subcategory")]
    public string DwhSubcategory { get; internal set; } = "";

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

    [Column("duration")]
    public long Duration { get; internal set; }

    [Column("date_from")]
    public DateTime DateFrom { get; internal set; }

    [Column("date_to")]
    public DateTime DateTo { get; internal set; }

    [Column("offer_special_pack")]
    public string? OfferSpecialPackRaw { get; internal set; }

    [Column("trigger_type")]
    public string TriggerType { get; internal set; } = "";

    [Column("ab_test")]
    public string AbTest { get; internal set; } = "";

    [Column("activation_delay")]
    public int ActivationDelay { get; internal set; }

    [Column("repetitive")]
    public int Repetitive { get; internal set; }

    [Column("shop_element")]
    public string ShopElement { get; internal set; } = "";

    [Column("segment")]
    public string Segment { get; internal set; } = "";

    [Column("segment_collection")]
    public string SegmentCollection { get; internal set; } = "";

    [Column("background_color")]
    public string? BackgroundColorRaw { get; internal set; }

    [Column("card_color")]
    public string? CardColorRaw { get; internal set; }

    [Column("glow_color")]
    public string? GlowColorRaw { get; internal set; }

    [Column("particle_sprite")]
    public string? ParticleSprite { get; internal set; }

    public int Key => Id;
    /// <summary>
    /// Null means not in the shop. Other text has to be a whole number, since int.Parse throws on
    /// "" or "true"; any number but 0 shows the promotion, so "1" and "2" do the same.
    /// </summary>
    public bool IsShowInShop => ShowInShopRaw != null && int.Parse(ShowInShopRaw) != 0;

    /// <summary>
    /// One text column holds several numbers, so a promotion can have more than one pack without a
    /// table between them.
    /// </summary>
    public int[] OfferSpecialPack => DefinitionUtils.ParseInts(OfferSpecialPackRaw);
    /// <summary>
    /// Null tells that the row sets no colour, so a caller of these three must be ready to do
    /// without.
    /// </summary>
    public Vector4? BackgroundColor => Colour(BackgroundColorRaw);
    public Vector4? CardColor => Colour(CardColorRaw);
    public Vector4? GlowColor => Colour(GlowColorRaw);

    /// <summary>
    /// Absent text has to be caught before the parsing: ParseColor returns a plain Vector4, which
    /// has no room for null, so "not set" could not be told from a real colour afterwards. The
    /// colours of MaterialDefinition and MaterialBagCategoryDefinition skip this step and are never
    /// null.
    /// </summary>
    private static Vector4? Colour(string? text) => string.IsNullOrEmpty(text) ? null : DefinitionUtils.ParseColor(text);
}
