/*
 * Answers questions about spirits, camp buildings, the laboratory, artifacts, achievements and
 * pets from the definition tables. A getter names a row type, a key and the row property to
 * compare: Where gives a list, First one row or null, Find goes by plain number, and Must turns a
 * missing row into an error. ReadFacilitySlots joins building sites with their prices into
 * descriptors, which rely on each having a price.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A building site with its prices, cheapest level first.</summary>
public sealed record FacilityBuildingSlotDefinitionDescriptor(
    FacilityBuildingSlotDefinition Definition,
    IReadOnlyList<FacilityBuildingSlotPriceDefinition> Prices
)
{
    /// <summary>
    /// Needs at least one price and the lowest level in front; ReadFacilitySlots leaves out sites
    /// without prices and sorts the rest before it builds a descriptor.
    /// </summary>
    public int MinLevel => Prices[0].MinLevel;
}

// Spirits, buildings, laboratory, museum, pets
public sealed partial class GameDefinitions
{
    /// <summary>
    /// Has no setter, so it is filled while the object is constructed, when the site and price
    /// tables must already be readable.
    /// </summary>
    public IReadOnlyList<FacilityBuildingSlotDefinitionDescriptor> FacilitySlotsSortedByMinLevel { get; }

    public IReadOnlyList<SpiritDefinition> GetSpiritDefinitions() => Table<SpiritDefinition>();

    public SpiritDefinition? GetSpiritDefinition(SpiritId id) => Find<SpiritDefinition>(id.Id);

    public List<SpiritCollectionSlotDefinition> GetSpiritCollectionSlotIdsByChapterId(QuestChapterId id) =>
        Where<SpiritCollectionSlotDefinition, QuestChapterId>(id, r => r.ChapterId);

    public SpiritCollectionSlotDefinition? GetSpiritCollectionSlotId(SpiritCollectionSlotId id) =>
        First<SpiritCollectionSlotDefinition, SpiritCollectionSlotId>(id, r => r.Id);

    /// <summary>The collection that belongs to no chapter.</summary>
    public List<SpiritCollectionSlotDefinition> GetSpiritSpecialCollectionSlots() => GetSpiritCollectionSlotIdsByChapterId(new(-1));

    public List<SpiritDefinition> GetSpiritDefinitionByCollectionId(SpiritCollectionSlotId id) =>
        Where<SpiritDefinition, SpiritCollectionSlotId>(id, r => r.SpiritCollectionSlotId);

    /// <summary>
    /// Null when the collection has no spirit of that rarity; of several, the first in the list
    /// counts.
    /// </summary>
    public SpiritDefinition? GetSpiritDefinitionByCollectionIdAndRarity(SpiritCollectionSlotId id, SpiritRarityId rarity) =>
        GetSpiritDefinitionByCollectionId(id).Find(s => s.Rarity == rarity);

    /// <summary>
    /// Includes boxes of earlier acts: act 3 gives those of acts 1, 2 and 3. The lowest priority
    /// number comes first, and equal ones keep their table order.
    /// </summary>
    public List<SpiritBoxDefinition> GetSpiritBoxDefinitionsByAct(QuestActId act) =>
        [.. Table<SpiritBoxDefinition>().Where(b => b.ActIdRaw <= act.Id).OrderBy(b => b.Priority)];

    public FacilityDefinition? GetFacilityDefinition(FacilityId id) => First<FacilityDefinition, FacilityId>(id, r => r.Id);

    public List<FacilityDefinition> GetFacilityDefinitions(FacilityTypeEnum type) =>
        Where<FacilityDefinition, FacilityTypeEnum>(type, r => r.Type);

    public List<FacilityBuildingSlotDefinition> GetFacilityBuildingSlotDefinitions(FacilityTypeEnum type) =>
        Where<FacilityBuildingSlotDefinition, FacilityTypeEnum>(type, r => r.Type);

    public FacilityBuildingSlotDefinition? GetFacilityBuildingSlotDefinition(FacilityBuildingSlotId id) =>
        First<FacilityBuildingSlotDefinition, FacilityBuildingSlotId>(id, r => r.Id);

    public List<FacilityBuildingSlotPriceDefinition> GetAllFacilityBuildingSlotPrices(FacilityBuildingSlotId id) =>
        Where<FacilityBuildingSlotPriceDefinition, FacilityBuildingSlotId>(id, r => r.FacilityBuildingSlotId);

    /// <summary>
    /// Both ends count: with rows for 1 to 5 and 6 to 10, level 5 takes the first and level 6 the
    /// second. A level in a gap gives null, and where ranges overlap the first row wins.
    /// </summary>
    public FacilityBuildingSlotPriceDefinition? GetFacilityBuildingSlotPrice(FacilityBuildingSlotId id, int level) =>
        GetAllFacilityBuildingSlotPrices(id).Find(p => p.MinLevel <= level && level <= p.MaxLevel);

    public LaboratorySlotDefinition GetLaboratorySlotDefinition(LaboratorySlotId id) =>
        Must(First<LaboratorySlotDefinition, LaboratorySlotId>(id, r => r.Id));

    public CampUnlockDefinition? GetCampUnlockDefinition(string id) => First<CampUnlockDefinition, string>(id, r => r.Id);

    public IReadOnlyList<ArtifactDefinition> GetArtifactDefinitions() => Table<ArtifactDefinition>();

    public ArtifactDefinition? GetArtifactDefinition(ArtifactId id) => Find<ArtifactDefinition>(id.Id);

    public IReadOnlyList<ArtifactPartDefinition> GetArtifactPartDefinitions() => Table<ArtifactPartDefinition>();

    public ArtifactPartDefinition? GetArtifactPartDefinition(ArtifactPartId id) => Find<ArtifactPartDefinition>(id.Id);

    public List<ArtifactPartDefinition> GetArtifactPartDefinitions(ArtifactId id) =>
        Where<ArtifactPartDefinition, ArtifactId>(id, r => r.ArtifactDefinitionId);

    public IReadOnlyList<AchievementDefinition> GetAchivementDefinitions() => Table<AchievementDefinition>();

    /// <summary>
    /// Level rows are found by achievement and level together, since neither alone names one row.
    /// </summary>
    public AchievementLevelDefinition? GetAchievementLevelDefinition(AchievementId id, int level) =>
        First<AchievementLevelDefinition, (AchievementId, int)>((id, level), r => (r.AchievementId, r.Level));

    public DailyTaskDefinition? GetDailyTaskDefinition(DailyTaskId id) => Find<DailyTaskDefinition>(id.Id);

    public IReadOnlyList<PetSkinDefinition> GetPetSkinDefinitions() => Table<PetSkinDefinition>();

    public PetSkinDefinition? GetPetSkinDefinition(PetSkinId id) => Find<PetSkinDefinition>(id.Id);

    /// <summary>Whoever has come farther than it is written about now has the last that there is.</summary>
    public PetLevelDefinition? GetPetLevelDefinition(int currentLevel) =>
        Find<PetLevelDefinition>(currentLevel) ?? Table<PetLevelDefinition>().Where(l => l.Key < currentLevel).MaxBy(static l => l.Key);

    /// <summary>
    /// Null at the last written level, unlike GetPetLevelDefinition, which stays on the last row:
    /// if 10 is the last, level 12 still gives row 10 there and null here.
    /// </summary>
    public PetLevelDefinition? GetNextPetLevelDefinition(int currentLevel) => Find<PetLevelDefinition>(currentLevel + 1);

    /// <summary>
    /// Builds the site list, lowest first level in front; a site without prices is logged and
    /// skipped, so one bad row does not stop the rest.
    /// </summary>
    private List<FacilityBuildingSlotDefinitionDescriptor> ReadFacilitySlots()
    {
        var slots = new List<FacilityBuildingSlotDefinitionDescriptor>();
        foreach (var slot in Table<FacilityBuildingSlotDefinition>())
        {
            var prices = GetAllFacilityBuildingSlotPrices(slot.Id);
            if (prices.Count == 0)
                Log.Error($"The building site {slot.IdRaw} has no price and is left out.");
            else
                slots.Add(new(slot, [.. prices.OrderBy(p => p.MinLevel)]));
        }
        // Safe to sort by MinLevel only now, because each descriptor in the list has a first
        // price.
        return [.. slots.OrderBy(s => s.MinLevel)];
    }
}
