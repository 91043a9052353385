/*
 * Answers questions about materials, items, levels, loot, prices, settings and other small tables.
 * Item lookups branch on the kind of item and hand on to the getter or table of that kind. Loot
 * and prices come in two layers: GetLootReward and GetInteractionPrice first try a row for the
 * act, when asked to, and then the plain row. Getters that wrap their lookup in Must treat a
 * missing row as an error, while the nullable ones leave that to the caller.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

// Materials, items, levels, prices, loot and settings
public sealed partial class GameDefinitions
{
    public MaterialDefinition? GetMaterialDefinition(int id) => Find<MaterialDefinition>(id);

    public IReadOnlyList<MaterialDefinition> GetMaterialDefinitions() => Table<MaterialDefinition>();

    /// <summary>In the order of the ids; a missing one is an error.</summary>
    public List<MaterialDefinition> GetMaterialDefinitions(IEnumerable<int> ids) => [.. ids.Select(id => Must(GetMaterialDefinition(id)))];

    /// <summary>
    /// The overload with an id gives one row or raises; the one without gives the whole table, in
    /// spite of the same singular name.
    /// </summary>
    public ItemTypeDefinition GetItemTypeDefinition(int id) => Must(First<ItemTypeDefinition, int>(id, r => r.Id));

    public IReadOnlyList<ItemTypeDefinition> GetItemTypeDefinition() => Table<ItemTypeDefinition>();

    /// <summary>
    /// Null when no row follows, which is how the highest level shows itself.
    /// </summary>
    public PlayerLevelDefinition? GetNextPlayerLevelDefinition(int currentLevel) =>
        First<PlayerLevelDefinition, int>(currentLevel + 1, r => r.Level);

    /// <summary>
    /// Only the first row counts; an empty table raises, as there is nothing to start a game from.
    /// </summary>
    public GameStartDefinition GetGameStartDefinition() =>
        Table<GameStartDefinition>().FirstOrDefault() ?? throw new InvalidOperationException("Sequence contains no elements");

    /// <summary>What an item shows itself by; kinds without rows of their own are an error.</summary>
    public IItemVoDefinition? GetItemVoDefinition(ItemVO item) =>
        item.Id switch
        {
            ItemType.None => null,
            ItemType.Material => GetMaterialDefinition(item.Value),
            ItemType.ArtifactPart => GetArtifactPartDefinition(new(item.Value)),
            ItemType.Spirit => GetSpiritDefinition(new SpiritId(item.Value)),
            ItemType.PetSkin => GetPetSkinDefinition(new(item.Value)),
            _ => throw new ArgumentOutOfRangeException(nameof(item), item.Id, "This kind of item has no definition."),
        };

    /// <summary>
    /// Accepts the same kinds as GetItemVoDefinition, so a new kind needs a branch in both. None
    /// gives an empty list here, where the single lookup gives null.
    /// </summary>
    public IReadOnlyList<IItemVoDefinition> GetItemVoDefinitions(ItemType itemType) =>
        itemType switch
        {
            ItemType.None => [],
            ItemType.Material => Table<MaterialDefinition>(),
            ItemType.ArtifactPart => Table<ArtifactPartDefinition>(),
            ItemType.Spirit => Table<SpiritDefinition>(),
            ItemType.PetSkin => Table<PetSkinDefinition>(),
            _ => throw new ArgumentOutOfRangeException(nameof(itemType), itemType, "This kind of item has no definitions."),
        };

    // ---- loot and prices: a row for the player's act goes before the plain one

    public IReadOnlyList<LootDefinition> GetLootDefinitions() => Table<LootDefinition>();

    /// <summary>
    /// canBeNull chooses what a missing row means: null for a caller with a fallback, an error for
    /// one that needs the row.
    /// </summary>
    public LootDefinition? GetLootDefinition(int id, bool canBeNull)
    {
        var row = First<LootDefinition, int>(id, r => r.Id);
        return canBeNull ? row : Must(row);
    }

    public IReadOnlyList<InteractionPriceDefinition> GetInteractionPriceDefinition() => Table<InteractionPriceDefinition>();

    /// <summary>
    /// Follows the same rule as GetLootDefinition: with canBeNull false a missing price is an
    /// error.
    /// </summary>
    public InteractionPriceDefinition? GetInteractionPriceDefinition(PriceDefinedId id, bool canBeNull)
    {
        var row = First<InteractionPriceDefinition, PriceDefinedId>(id, r => r.Id);
        return canBeNull ? row : Must(row);
    }

    /// <summary>
    /// Both act bounds are inclusive: a row for acts 2 to 4 serves act 4 but not act 5. Where
    /// ranges overlap, the first matching row wins, and without a match the result is null.
    /// </summary>
    public SegmentedLootDefinition? GetSegmentedLootDefinitionByLootId(int lootId, QuestActId act) =>
        Where<SegmentedLootDefinition, int>(lootId, r => r.LootId).Find(r => r.MinActIdRaw <= act.Id && act.Id <= r.MaxActIdRaw);

    /// <summary>
    /// Picks by inclusive act range in the same way as the segmented loot, so a change to the
    /// bounds belongs in both.
    /// </summary>
    public SegmentedInteractionPriceDefinition? GetSegmentedInteractionPriceDefinitionByPriceId(PriceDefinedId priceId, QuestActId act) =>
        Where<SegmentedInteractionPriceDefinition, PriceDefinedId>(priceId, r => r.InteractionPriceId)
            .Find(r => r.MinActIdRaw <= act.Id && act.Id <= r.MaxActIdRaw);

    /// <summary>
    /// questActId must be set when useSegmentedLoot is true and is not looked at otherwise. Only a
    /// missing segmented row leads to the plain one: if act 3 has a row whose Reward is null, the
    /// result is null. Without a plain row it is null too.
    /// </summary>
    public LevelRewardVO? GetLootReward(int lootId, bool useSegmentedLoot, QuestActId? questActId) =>
        useSegmentedLoot && GetSegmentedLootDefinitionByLootId(lootId, questActId!) is { } segmented
            ? segmented.Reward
            : GetLootDefinition(lootId, canBeNull: true)?.Reward;

    /// <summary>
    /// Mirrors GetLootReward for prices, with the same need for an act when useSegmentedPrice is
    /// true. Null can mean that no row exists or that the row found holds no price.
    /// </summary>
    public RewardVO? GetInteractionPrice(PriceDefinedId priceId, bool useSegmentedPrice, QuestActId? questActId) =>
        useSegmentedPrice && GetSegmentedInteractionPriceDefinitionByPriceId(priceId, questActId!) is { } segmented
            ? segmented.Price
            : GetInteractionPriceDefinition(priceId, canBeNull: true)?.Price;

    // ---- settings, sounds, languages and other small tables

    public GameSettingsDefinition GetGameSettingsDefinition((string Module, string Name) key) =>
        Must(First<GameSettingsDefinition, (string, string)>(key, r => (r.Module, r.Name)));

    public SoundDefinition? GetSoundDefinition(SoundId id) => Find<SoundDefinition>(id.Id);

    public SoundDefinition? GetSoundDefinition(int id) => Find<SoundDefinition>(id);

    public IReadOnlyList<SoundDefinition> GetSoundDefinitions() => Table<SoundDefinition>();

    /// <summary>
    /// Looks the row up like GetSoundDefinition, so a true answer means that call finds it.
    /// </summary>
    public bool SoundDefinitionExists(SoundId id) => GetSoundDefinition(id) != null;

    public LanguageDefinition GetLanguageDefinition(string id) => Must(First<LanguageDefinition, string>(id, r => r.Id));

    /// <summary>
    /// Each lock asked for needs a row, and its Name must equal the enum member.
    /// </summary>
    public UiLockDefinition GetUiLockDefinition(UiLockNameEnum name) => Must(First<UiLockDefinition, UiLockNameEnum>(name, r => r.Name));

    public IReadOnlyList<UiLockDefinition> GetUiLockDefinitions() => Table<UiLockDefinition>();

    /// <summary>
    /// The enum's number is the row id, so the members and the table must be numbered alike.
    /// </summary>
    public VideoRewardDefinition GetVideoRewardDefinition(VideoRewardType type) =>
        Must(First<VideoRewardDefinition, int>((int)type, r => r.Id));

    public PushNotificationDefinition? GetPushNotificationDefinition(int id) =>
        First<PushNotificationDefinition, int>(id, static r => r.Id);

    public SurveyDefinition? GetSurveyDefinition(SurveyId id) => First<SurveyDefinition, SurveyId>(id, r => r.Id);

    public OutOfEnergyRewardDefinition? GetOutOfEnergyRewardDefinition(int id) => First<OutOfEnergyRewardDefinition, int>(id, r => r.Id);

    /// <summary>The richest row that the player's fame reaches.</summary>
    public OutOfEnergyRewardDefinition? GetOutOfEnergyRewardDefinitionByFame(int fame) =>
        Table<OutOfEnergyRewardDefinition>().Where(r => r.FameAmount <= fame).MaxBy(r => r.FameAmount);
}
