/*
 * Items, materials and rewards are small values here, and loot is first kept as texts. LevelItemVO
 * draws an ItemVO from its texts with a seed, RewardVO gathers items in a list, and
 * ItemVO.SumItems merges those of the same kind and value. ItemVO and MaterialVO convert into each
 * other without a cast. Arithmetic gives new values, but copies of a RewardVO share one list.
 */
using System.Text.Json.Serialization;
using Quarrymoor.Model.Framework;

namespace Quarrymoor.Model.Values;

/// <summary>
/// Loot texts and JSON hold these as numbers, from None = 0 to EventPass = 6, so the order must
/// stay.
/// </summary>
public enum ItemType
{
    None,
    Material,
    ArtifactPart,
    Spirit,
    PetSkin,
    Facility,
    EventPass,
}

/// <summary>The materials that rules name; all others stand in the material table only.</summary>
public enum MaterialIdEnum
{
    XP = 1,
    /// <summary>
    /// Counts on from XP, so DUST is 10; a member put in between would shift those after it, up to
    /// COINS.
    /// </summary>
    GEM,
    ENERGY,
    CAMP_XP,
    FAME,
    FREE,
    VIDEO_REWARD,
    SHARD,
    SHARD_CHAPTER_2,
    DUST,
    COINS = 10002,
    SPIRIT_PLACEHOLDER_1 = 10285,
    SPIRIT_PLACEHOLDER_2,
    SPIRIT_PLACEHOLDER_3,
}

/// <summary>One item of a price or a reward: its kind, which one of that kind, and how many.</summary>
public readonly record struct ItemVO(ItemType Id, int Value, int Amount)
{
    public ItemVO(MaterialIdEnum material, int amount)
        : this(ItemType.Material, (int)material, amount) { }

    public bool IsXP => Is(MaterialIdEnum.XP);
    public bool IsGem => Is(MaterialIdEnum.GEM);
    public bool IsEnergy => Is(MaterialIdEnum.ENERGY);
    public bool IsFame => Is(MaterialIdEnum.FAME);
    public bool IsDust => Is(MaterialIdEnum.DUST);
    public bool IsCoins => Is(MaterialIdEnum.COINS);
    public bool IsShard => Is(MaterialIdEnum.SHARD) || Is(MaterialIdEnum.SHARD_CHAPTER_2);
    public bool IsSpirit => Id == ItemType.Spirit;
    public bool IsPetSkin => Id == ItemType.PetSkin;
    /// <summary>
    /// Covers every material but fame; spirits, skins and the other kinds stay single.
    /// </summary>
    public bool CanBeDoubledByVideoAd => Id == ItemType.Material && !IsFame;

    public bool Is(MaterialIdEnum material) => Id == ItemType.Material && Value == (int)material;

    public bool EqualsIdValue(ItemVO other) => Id == other.Id && Value == other.Value;

    public static ItemVO operator +(ItemVO a, ItemVO b) =>
        a.EqualsIdValue(b)
            ? a with
            {
                Amount = a.Amount + b.Amount,
            }
            : throw new InvalidOperationException("You can't add ItemVO with different ItemType or Value");

    public static ItemVO operator *(ItemVO a, int factor) => a with { Amount = a.Amount * factor };

    public static implicit operator ItemVO(MaterialVO material) => new(ItemType.Material, material.Id, material.Amount);

    /// <summary>
    /// Another kind silently becomes Id 0 with amount 0, so check Id first where that matters.
    /// </summary>
    public static implicit operator MaterialVO(ItemVO item) => item.Id == ItemType.Material ? new(item.Value, item.Amount) : default;

    /// <summary>Merges equal things, in the order in which each was first met.</summary>
    public static List<ItemVO> SumItems(IEnumerable<ItemVO> items)
    {
        var sums = new List<ItemVO>();
        foreach (var item in items)
        {
            // Compares kind and value, not the amount: 2 gems, a spirit and 3 gems give 5 gems,
            // then the spirit.
            int at = sums.FindIndex(s => s.EqualsIdValue(item));
            if (at < 0)
                sums.Add(item);
            else
                sums[at] += item;
        }
        return sums;
    }

    public override string ToString() => $"{Amount}x {Id}/{Value}";
}

public readonly record struct MaterialVO(int Id, int Amount)
{
    public MaterialVO(MaterialIdEnum material, int amount)
        : this((int)material, amount) { }

    public bool IsEmpty => Amount == 0;

    public static MaterialVO operator +(MaterialVO a, MaterialVO b) =>
        a.Id == b.Id
            ? a with
            {
                Amount = a.Amount + b.Amount,
            }
            : throw new InvalidOperationException("You can't add ArticleVO with different Article Id");

    /// <summary>
    /// Only the amounts are multiplied: 3 times 4 of one material is 12 of it.
    /// </summary>
    public static MaterialVO operator *(MaterialVO a, MaterialVO b) =>
        a.Id == b.Id ? a * b.Amount : throw new InvalidOperationException("You can't multiply ArticleVO with different Article Id");

    public static MaterialVO operator *(MaterialVO a, int factor) => a with { Amount = a.Amount * factor };

    public override string ToString() => $"{Amount}x Article/{Id}";
}

/// <summary>What is given or asked: a list of items, or nothing.</summary>
public readonly record struct RewardVO(List<ItemVO>? Items)
{
    /// <summary>
    /// An item of kind None makes an empty reward, so IsEmpty holds for it.
    /// </summary>
    public RewardVO(ItemVO item)
        : this(item.Id == ItemType.None ? null : [item]) { }

    public bool IsEmpty => Items is null or [];
    public bool CanBeDoubledWithVideoAd => Items?.Exists(i => i.CanBeDoubledByVideoAd) ?? false;

    [JsonIgnore]
    public IReadOnlyList<ItemVO> All => Items ?? [];

    /// <summary>
    /// ConvertAll builds a new list, so the reward that is doubled stays as it was.
    /// </summary>
    public RewardVO DoubleWithVideoAd() => IsEmpty ? this : new(Items!.ConvertAll(i => i.CanBeDoubledByVideoAd ? i * 2 : i));

    /// <summary>
    /// Null stays null. A factor of 0 keeps the items with amount 0, so IsEmpty does not become
    /// true.
    /// </summary>
    public RewardVO Multiply(int n) => new(Items?.ConvertAll(i => i * n));

    public bool HasItems(ItemType kind) => Items?.Exists(i => i.Id == kind) ?? false;

    public bool HasItemsExcept(ItemType kind) => Items?.Exists(i => i.Id != kind) ?? false;

    public bool HasMaterial(int materialId) => Items?.Exists(i => i.Id == ItemType.Material && i.Value == materialId) ?? false;

    /// <summary>
    /// Adds up repeated entries, since a reward need not have been summed before.
    /// </summary>
    public int GetMaterialAmount(int materialId) =>
        Items?.Where(i => i.Id == ItemType.Material && i.Value == materialId).Sum(i => i.Amount) ?? 0;

    /// <summary>
    /// All stands in for a missing list, so empty rewards add nothing; the result has a list even
    /// when no item is in it.
    /// </summary>
    public static RewardVO SumRewards(IEnumerable<RewardVO> rewards) => new(ItemVO.SumItems(rewards.SelectMany(r => r.All)));
}

/// <summary>An item of loot: texts that a seed turns into an item, the same for the same player on the same tile.</summary>
public readonly record struct LevelItemVO(string Id, string Value, string Amount)
{
    private const char ValuesDelimiter = ',',
        AmountsDelimiter = '^';

    /// <summary>Null when a text cannot be understood; it is logged.</summary>
    public ItemVO? GetEvaluatedItemVO(long seed)
    {
        // A choice of 0 or more picks the entries at that place in Value and Amount; below 0 both
        // texts are taken whole. With Value 5,7 and Amount 1^2, choice 1 gives the value 7 and the
        // amount text 2.
        if (!RandomValuesUtils.TryEvaluateRandomValue(Id, seed, out int kind, out int choice))
            return Fail();
        string? value = choice < 0 ? Value : Entry(Value, ValuesDelimiter, choice),
            amount = choice < 0 ? Amount : Entry(Amount, AmountsDelimiter, choice);
        // The amount may be random itself and is drawn with the same seed. Where Value has no
        // entry at the chosen place, the null is no number and leads to Fail.
        return int.TryParse(value, out int which) && RandomValuesUtils.TryEvaluateRandomValue(amount, seed, out int count, out _)
            ? new ItemVO((ItemType)kind, which, count)
            : Fail();
    }

    /// <summary>All that may come of it, as tools for authors see it. The weight is 0 where there is no choice.</summary>
    public List<(ItemType Id, int Value, string Amount, int Weight)> EDITOR_GetParsedItems()
    {
        if (int.TryParse(Id, out int kind))
            return [((ItemType)kind, RandomValuesUtils.Number(Value), Amount ?? "", 0)];
        if (!RandomValuesUtils.TryParseWeightedValues(Id ?? "", out var choices))
            return [];
        // Copied to locals, because a lambda inside a struct cannot capture this.
        var (values, amounts) = (Value, Amount);
        return
        [
            .. choices.Select(
                (choice, i) =>
                    (
                        (ItemType)choice.Value,
                        RandomValuesUtils.Number(Entry(values, ValuesDelimiter, i)),
                        Entry(amounts, AmountsDelimiter, i) ?? "",
                        choice.Weight
                    )
            ),
        ];
    }

    private static string? Entry(string? list, char delimiter, int index) => list?.Split(delimiter).ElementAtOrDefault(index);

    private ItemVO? Fail()
    {
        Log.Error($"The loot {this} cannot be drawn.");
        return null;
    }

    public override string ToString() => $"{Id}/{Value}/{Amount}";
}

/// <summary>
/// Loot before it is drawn; an entry becomes an item through LevelItemVO.GetEvaluatedItemVO.
/// </summary>
public readonly record struct LevelRewardVO(List<LevelItemVO>? Items)
{
    public bool IsEmpty => Items is null or [];
}
