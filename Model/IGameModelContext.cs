using Quarrymoor.Model.Camp;
using Quarrymoor.Model.Daily;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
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
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model;

public enum LocationType
{
    NORMAL,
    DAILY_PUZZLE_CHALLENGE,
}

/// <summary>The player's state as everything outside the model sees it: questions, and one way to change something.</summary>
public interface IGameModelContext
{
    /// <summary>A location is tried out in the editor: nothing reaches the backend.</summary>
    bool IsExecutedFromEditor { get; }
    EventAggregator EventAggregator { get; }
    GameDefinitions Definitions { get; }

    IReadOnlyVisitedLocationsModel VisitedLocationsModelReadOnly { get; }
    IReadOnlyLocationsModel LocationsModelReadOnly { get; }
    IReadOnlyPlayerModel PlayerModelReadOnly { get; }
    IReadOnlyPetModel PetModelReadOnly { get; }
    IReadOnlyUiSeenEventModel UiSeenEventModelReadOnly { get; }
    IReadOnlyArtifactsModel ArtifactsModelReadOnly { get; }
    IReadOnlyMaterialsModel MaterialsModelReadOnly { get; }
    IReadOnlyShopModel ShopModelReadOnly { get; }
    IReadOnlyQuestsModel QuestsModelReadOnly { get; }
    IReadOnlyMapModel MapModelReadOnly { get; }
    IReadOnlyOutOfEnergyModel OutOfEnergyModelReadOnly { get; }
    IReadOnlySpiritsModel SpiritsModelReadOnly { get; }
    IReadOnlyEnergyTankModel EnergyTankModelReadOnly { get; }
    IReadOnlyEnergyBarModel EnergyBarModelReadOnly { get; }
    IReadOnlyTutorialModel TutorialModelReadOnly { get; }
    IReadOnlyDailyPuzzleChallengesModel DailyPuzzleChallengesModelReadOnly { get; }
    IReadOnlySurveyModel SurveyModelReadOnly { get; }
    IReadOnlyMessageBoardModel MessageBoardModelReadOnly { get; }
    IReadOnlyGiftModel GiftModelReadOnly { get; }
    IReadOnlyLaboratorySlotModel LaboratorySlotModelReadOnly { get; }

    /// <summary>Null when it is not loaded.</summary>
    IReadOnlyLocationModel? GetLocation(LocationId locationId);

    /// <summary>The one where the player was last; null when it is not loaded.</summary>
    IReadOnlyLocationModel? GetCurrentLocation();

    /// <summary>The model of exactly that class; null before the player's data has come.</summary>
    TModel? Get<TModel>()
        where TModel : ModelBase;
    TReadOnlyModel? GetReadOnly<TReadOnlyModel>()
        where TReadOnlyModel : class, IReadOnlyModel;

    void ResetForcedCommandProcessorType();

    /// <summary>From now on every command runs that way, whatever its caller asks for.</summary>
    void SetForcedCommandProcessorType(GameModelContext.CommandProcessorType commandProcessorType);

    /// <returns>whether the command went through; one that refuses has changed nothing</returns>
    bool Process(ICommandInputData inputData, GameModelContext.CommandProcessorType commandProcessorType);

    /// <summary>The backend hears of it with the next command, or soon without one.</summary>
    void Note(IEventLog happened);

    void SetEditorLocationInputDataAndMovePlayer(LocationModelInputData inputData);
    LocationType GetLocationType(LocationId locationId);

    /// <summary>Whether prices and loot of a location go by an act of the story, and by which.</summary>
    bool UseSegmentedPricesOrLoot(LocationId locationId, out QuestActId? questActId);
}
