/*
 * Gives commands and outside callers typed shortcuts to the models of one player. The internal
 * properties look a model up by its class through Get, the public ones by its read-only interface
 * through GetReadOnly; LoadPlayerData fills both tables with the same objects, so a change made by
 * a command shows at once on the read-only side. Nothing is cached here: a property asks its table
 * again on every read, so after another LoadPlayerData it yields the new model, while a reference
 * kept from before still points to the old one.
 */
using Quarrymoor.Model.Achievements;
using Quarrymoor.Model.Camp;
using Quarrymoor.Model.Daily;
using Quarrymoor.Model.Gifts;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Map;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Messages;
using Quarrymoor.Model.Museum;
using Quarrymoor.Model.Pet;
using Quarrymoor.Model.Player;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Shop;
using Quarrymoor.Model.Spirits;
using Quarrymoor.Model.Surveys;
using Quarrymoor.Model.Tutorial;

namespace Quarrymoor.Model;

// The models by name: as commands see them, and as everybody else does. None of them is there before the player's data has come.
public sealed partial class GameModelContext
{
    /// <summary>
    /// Get returns null for a class that is not in the table, and the exclamation mark merely
    /// quiets the compiler, so a read that comes too early fails at its first use and not here.
    /// While LoadPlayerData runs its first loop, a model's Init may find a later model missing, or
    /// on a second load the previous one; PostInit runs once all are in place.
    /// </summary>
    internal VisitedLocationsModel VisitedLocationsModel => Get<VisitedLocationsModel>()!;
    internal UiSeenEventModel UiSeenEventModel => Get<UiSeenEventModel>()!;
    internal TutorialModel TutorialModel => Get<TutorialModel>()!;
    internal SurveyModel SurveyModel => Get<SurveyModel>()!;
    internal SpiritsModel SpiritsModel => Get<SpiritsModel>()!;
    internal ShopModel ShopModel => Get<ShopModel>()!;
    internal QuestsModel QuestsModel => Get<QuestsModel>()!;
    /// <summary>
    /// SetEditorLocationInputDataAndMovePlayer writes the last visited location through this
    /// property; GetCurrentLocation then reads it back through PlayerModelReadOnly.
    /// </summary>
    internal PlayerModel PlayerModel => Get<PlayerModel>()!;
    internal PetModel PetModel => Get<PetModel>()!;
    internal OutOfEnergyModel OutOfEnergyModel => Get<OutOfEnergyModel>()!;
    internal MessageBoardModel MessageBoardModel => Get<MessageBoardModel>()!;
    internal MaterialsModel MaterialsModel => Get<MaterialsModel>()!;
    internal MapModel MapModel => Get<MapModel>()!;
    /// <summary>
    /// Dispose asks Get directly and not this property, since a context may end before any data was
    /// loaded, and the model is then null.
    /// </summary>
    internal LocationsModel LocationsModel => Get<LocationsModel>()!;
    internal LaboratorySlotModel LaboratorySlotModel => Get<LaboratorySlotModel>()!;
    internal GiftModel GiftModel => Get<GiftModel>()!;
    internal FacilitySlotsModel FacilitySlotsModel => Get<FacilitySlotsModel>()!;
    internal FacilitiesModel FacilitiesModel => Get<FacilitiesModel>()!;
    internal EnergyBarModel EnergyBarModel => Get<EnergyBarModel>()!;
    internal DailyTaskModel DailyTaskModel => Get<DailyTaskModel>()!;
    internal DailyRewardsModel DailyRewardsModel => Get<DailyRewardsModel>()!;
    internal DailyPuzzleChallengesModel DailyPuzzleChallengesModel => Get<DailyPuzzleChallengesModel>()!;
    internal ArtifactsModel ArtifactsModel => Get<ArtifactsModel>()!;
    internal AchievementsModel AchievementsModel => Get<AchievementsModel>()!;
    internal EnergyTankModel EnergyTankModel => Get<EnergyTankModel>()!;

    /// <summary>
    /// The lookup key is the interface itself, which must be among the ReadOnlyFaces that the model
    /// declares in ModelCatalogue; an interface missing there gives null here, although the model
    /// exists.
    /// </summary>
    public IReadOnlyVisitedLocationsModel VisitedLocationsModelReadOnly => GetReadOnly<IReadOnlyVisitedLocationsModel>()!;
    public IReadOnlyUiSeenEventModel UiSeenEventModelReadOnly => GetReadOnly<IReadOnlyUiSeenEventModel>()!;
    public IReadOnlyTutorialModel TutorialModelReadOnly => GetReadOnly<IReadOnlyTutorialModel>()!;
    public IReadOnlySurveyModel SurveyModelReadOnly => GetReadOnly<IReadOnlySurveyModel>()!;
    public IReadOnlyEnergyTankModel EnergyTankModelReadOnly => GetReadOnly<IReadOnlyEnergyTankModel>()!;
    public IReadOnlySpiritsModel SpiritsModelReadOnly => GetReadOnly<IReadOnlySpiritsModel>()!;
    public IReadOnlyShopModel ShopModelReadOnly => GetReadOnly<IReadOnlyShopModel>()!;
    public IReadOnlyQuestsModel QuestsModelReadOnly => GetReadOnly<IReadOnlyQuestsModel>()!;
    public IReadOnlyPlayerModel PlayerModelReadOnly => GetReadOnly<IReadOnlyPlayerModel>()!;
    public IReadOnlyPetModel PetModelReadOnly => GetReadOnly<IReadOnlyPetModel>()!;
    public IReadOnlyOutOfEnergyModel OutOfEnergyModelReadOnly => GetReadOnly<IReadOnlyOutOfEnergyModel>()!;
    public IReadOnlyMessageBoardModel MessageBoardModelReadOnly => GetReadOnly<IReadOnlyMessageBoardModel>()!;
    public IReadOnlyMaterialsModel MaterialsModelReadOnly => GetReadOnly<IReadOnlyMaterialsModel>()!;
    public IReadOnlyMapModel MapModelReadOnly => GetReadOnly<IReadOnlyMapModel>()!;
    public IReadOnlyLocationsModel LocationsModelReadOnly => GetReadOnly<IReadOnlyLocationsModel>()!;
    public IReadOnlyLaboratorySlotModel LaboratorySlotModelReadOnly => GetReadOnly<IReadOnlyLaboratorySlotModel>()!;
    public IReadOnlyGiftModel GiftModelReadOnly => GetReadOnly<IReadOnlyGiftModel>()!;
    /// <summary>
    /// This one, together with the faces of facilities, daily tasks, daily rewards and
    /// achievements, is not a member of IGameModelContext: callers that hold the interface reach it
    /// through GetReadOnly.
    /// </summary>
    public IReadOnlyFacilitySlotsModel FacilitySlotsModelReadOnly => GetReadOnly<IReadOnlyFacilitySlotsModel>()!;
    public IReadOnlyFacilitiesModel FacilitiesModelReadOnly => GetReadOnly<IReadOnlyFacilitiesModel>()!;
    public IReadOnlyEnergyBarModel EnergyBarModelReadOnly => GetReadOnly<IReadOnlyEnergyBarModel>()!;
    public IReadOnlyDailyTaskModel DailyTaskModelReadOnly => GetReadOnly<IReadOnlyDailyTaskModel>()!;
    public IReadOnlyDailyRewardsModel DailyRewardsModelReadOnly => GetReadOnly<IReadOnlyDailyRewardsModel>()!;
    /// <summary>
    /// UseSegmentedPricesOrLoot takes the act of a daily puzzle location from here, and that of
    /// other locations from the quest definitions.
    /// </summary>
    public IReadOnlyDailyPuzzleChallengesModel DailyPuzzleChallengesModelReadOnly => GetReadOnly<IReadOnlyDailyPuzzleChallengesModel>()!;
    public IReadOnlyAchievementsModel AchievementsModelReadOnly => GetReadOnly<IReadOnlyAchievementsModel>()!;
    public IReadOnlyArtifactsModel ArtifactsModelReadOnly => GetReadOnly<IReadOnlyArtifactsModel>()!;
}
