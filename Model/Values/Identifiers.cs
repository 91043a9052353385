/*
 * Typed ids are declared here, each a sealed class that hands an int or a string to
 * StronglyTypedId. The class names itself as the second type argument, which gives it a base type
 * of its own, so two ids stay different types even when they hold the same number. None adds
 * members; what an id can do is decided in StronglyTypedId. They are classes, so a variable of
 * such a type can be null, as with the music tile in LevelMusicPayload.
 */
namespace Quarrymoor.Model.Values;

// One line for each kind of thing that has a name: a QuestId is never handed where a QuestStepId is wanted.

public sealed class AchievementId(int id) : StronglyTypedId<int, AchievementId>(id);

/// <summary>
/// A copied line needs its new name in both places; with the old one as second argument it would
/// share the base type of the class it was copied from.
/// </summary>
public sealed class AchievementLevelId(int id) : StronglyTypedId<int, AchievementLevelId>(id);

public sealed class ActorId(string id) : StronglyTypedId<string, ActorId>(id);

public sealed class ActorStateId(string id) : StronglyTypedId<string, ActorStateId>(id);

public sealed class ArtifactId(int id) : StronglyTypedId<int, ArtifactId>(id);

public sealed class ArtifactPartId(int id) : StronglyTypedId<int, ArtifactPartId>(id);

public sealed class AssetId(string id) : StronglyTypedId<string, AssetId>(id);

public sealed class DailyPuzzleChallengeChestRewardId(int id) : StronglyTypedId<int, DailyPuzzleChallengeChestRewardId>(id);

public sealed class DailyPuzzleChallengeId(int id) : StronglyTypedId<int, DailyPuzzleChallengeId>(id);

public sealed class DailyPuzzleChallengeLocationId(int id) : StronglyTypedId<int, DailyPuzzleChallengeLocationId>(id);

public sealed class DailyRewardId(int id) : StronglyTypedId<int, DailyRewardId>(id);

public sealed class DailyTaskId(int id) : StronglyTypedId<int, DailyTaskId>(id);

public sealed class FacilityBuildingSlotId(int id) : StronglyTypedId<int, FacilityBuildingSlotId>(id);

public sealed class FacilityId(int id) : StronglyTypedId<int, FacilityId>(id);

public sealed class GiftId(string id) : StronglyTypedId<string, GiftId>(id);

public sealed class LaboratorySlotId(int id) : StronglyTypedId<int, LaboratorySlotId>(id);

/// <summary>
/// Holds a text, while DailyPuzzleChallengeLocationId and MapIslandLocationId hold numbers, so
/// their values cannot simply be passed on to it.
/// </summary>
public sealed class LocationId(string id) : StronglyTypedId<string, LocationId>(id);

public sealed class LocationProgressId(string id) : StronglyTypedId<string, LocationProgressId>(id);

public sealed class MapCompletionStarId(int id) : StronglyTypedId<int, MapCompletionStarId>(id);

public sealed class MapIslandId(int id) : StronglyTypedId<int, MapIslandId>(id);

public sealed class MapIslandLocationId(int id) : StronglyTypedId<int, MapIslandLocationId>(id);

public sealed class MapIslandLootId(int id) : StronglyTypedId<int, MapIslandLootId>(id);

public sealed class MaterialBagCategoryId(int id) : StronglyTypedId<int, MaterialBagCategoryId>(id);

public sealed class MessageBoardId(string id) : StronglyTypedId<string, MessageBoardId>(id);

public sealed class MuseumId(int id) : StronglyTypedId<int, MuseumId>(id);

public sealed class MuseumLevelId(int id) : StronglyTypedId<int, MuseumLevelId>(id);

public sealed class MuseumSlotId(int id) : StronglyTypedId<int, MuseumSlotId>(id);

public sealed class PetSkinId(int id) : StronglyTypedId<int, PetSkinId>(id);

public sealed class PriceDefinedId(int id) : StronglyTypedId<int, PriceDefinedId>(id);

/// <summary>
/// Holds a text where PriceDefinedId holds a number, so code for both kinds of price cannot rely on
/// one value type.
/// </summary>
public sealed class PriceDynamicId(string id) : StronglyTypedId<string, PriceDynamicId>(id);

public sealed class QuestActId(int id) : StronglyTypedId<int, QuestActId>(id);

public sealed class QuestChapterId(int id) : StronglyTypedId<int, QuestChapterId>(id);

public sealed class QuestId(int id) : StronglyTypedId<int, QuestId>(id);

public sealed class QuestLineId(int id) : StronglyTypedId<int, QuestLineId>(id);

public sealed class QuestObjectiveId(int id) : StronglyTypedId<int, QuestObjectiveId>(id);

/// <summary>
/// The quest ids from QuestActId to this one wrap an int; a bare number no longer tells which of
/// them it was, so it should be wrapped early.
/// </summary>
public sealed class QuestStepId(int id) : StronglyTypedId<int, QuestStepId>(id);

public sealed class QuestTutorialRequirementId(int id) : StronglyTypedId<int, QuestTutorialRequirementId>(id);

public sealed class RecipeDefinitionId(int id) : StronglyTypedId<int, RecipeDefinitionId>(id);

public sealed class SoundAssetId(string id) : StronglyTypedId<string, SoundAssetId>(id);

/// <summary>
/// A number, whereas SoundAssetId holds a text and is the type in which LevelMusicPayload keeps its
/// default music.
/// </summary>
public sealed class SoundId(int id) : StronglyTypedId<int, SoundId>(id);

public sealed class SpiritBoxId(int id) : StronglyTypedId<int, SpiritBoxId>(id);

public sealed class SpiritCollectionSlotId(int id) : StronglyTypedId<int, SpiritCollectionSlotId>(id);

public sealed class SpiritId(int id) : StronglyTypedId<int, SpiritId>(id);

public sealed class SpiritRarityId(int id) : StronglyTypedId<int, SpiritRarityId>(id);

public sealed class SurveyId(int id) : StronglyTypedId<int, SurveyId>(id);

/// <summary>
/// Also names ground: SolutionTap uses it for where to stand and where a thing is moved to.
/// </summary>
public sealed class TileId(string id) : StronglyTypedId<string, TileId>(id);

public sealed class TriggerAreaId(string id) : StronglyTypedId<string, TriggerAreaId>(id);

public sealed class TutorialId(int id) : StronglyTypedId<int, TutorialId>(id);

/// <summary>
/// The one text among the tutorial ids next to it; TutorialId and TutorialStepId take numbers.
/// </summary>
public sealed class TutorialSequenceId(string id) : StronglyTypedId<string, TutorialSequenceId>(id);

public sealed class TutorialStepId(int id) : StronglyTypedId<int, TutorialStepId>(id);

public sealed class UiSeenEventId(string id) : StronglyTypedId<string, UiSeenEventId>(id);
