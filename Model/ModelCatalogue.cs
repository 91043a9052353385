/*
 * Lists the model classes and reads by reflection, once for each, its record name, the type of its
 * data and its read-only interfaces. Of fills an entry from the class, All holds the entries in
 * order of creation, Records finds a data type by record name, and Create makes the model itself.
 * A new model has to be added to All to be known here.
 */
using System.Reflection;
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
using Quarrymoor.Model.Utilities;

namespace Quarrymoor.Model;

/// <summary>Every model with what the context and the messages of the backend need to know of it, read once.</summary>
internal sealed record ModelCatalogue(Type Type, string DataName, Type? Data, Type[] ReadOnlyFaces)
{
    /// <summary>In the order in which they are made.</summary>
    public static readonly ModelCatalogue[] All =
    [
        Of<VisitedLocationsModel>(),
        Of<UiSeenEventModel>(),
        Of<TutorialModel>(),
        Of<SurveyModel>(),
        Of<EnergyTankModel>(),
        Of<SpiritsModel>(),
        Of<ShopModel>(),
        Of<QuestsModel>(),
        Of<PlayerModel>(),
        Of<PetModel>(),
        Of<OutOfEnergyModel>(),
        Of<MessageBoardModel>(),
        Of<MaterialsModel>(),
        Of<MapModel>(),
        Of<LocationsModel>(),
        Of<LaboratorySlotModel>(),
        Of<GiftModel>(),
        Of<FacilitySlotsModel>(),
        Of<FacilitiesModel>(),
        Of<EnergyBarModel>(),
        Of<DailyTaskModel>(),
        Of<DailyRewardsModel>(),
        Of<DailyPuzzleChallengesModel>(),
        Of<ArtifactsModel>(),
        Of<AchievementsModel>(),
    ];

    /// <summary>
    /// Must stay below All, since static fields are set in the order of the text. Two models with
    /// data under the same name would make ToDictionary throw.
    /// </summary>
    public static readonly Dictionary<string, Type> Records = All.Where(m => m.Data != null).ToDictionary(m => m.DataName, m => m.Data!);

    public ModelBase Create() => (ModelBase)Activator.CreateInstance(Type)!;

    /// <summary>
    /// A class without ModelAttribute fails here, when the catalogue is first used.
    /// MessageBoardModel, for one, gives "message_board", MessageBoardSessionData and
    /// IReadOnlyMessageBoardModel; Data is null for a model not built on ModelBase&lt;&gt;.
    /// </summary>
    private static ModelCatalogue Of<T>()
        where T : ModelBase, new() =>
        new(
            typeof(T),
            typeof(T).GetCustomAttribute<ModelAttribute>()!.DataName,
            typeof(T).IsSubclassOfRawGeneric(typeof(ModelBase<>), out var over) ? over.GetGenericArguments()[0] : null,
            [.. typeof(T).GetInterfaces().Where(i => i != typeof(IReadOnlyModel) && typeof(IReadOnlyModel).IsAssignableFrom(i))]
        );
}
