using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Quests;

/// <summary>Questions of the world map.</summary>
public static class QuestModelExtension
{
    /// <summary>The clocks of the game and of the backend may differ a little.</summary>
    private static readonly TimeSpan Doubt = TimeSpan.FromMinutes(1);

    public static bool IsLocationAllowed(
        this IReadOnlyQuestsModel model,
        QuestId questId,
        GameDefinitions definitions,
        IReadOnlyMaterialsModel materials
    ) => model.IsQuestUnlocked(questId) && definitions.HasFameFor(questId, materials);

    public static bool IsLocationAllowed(
        this IReadOnlyQuestsModel model,
        MapIslandId mapIslandId,
        GameDefinitions definitions,
        IReadOnlyMaterialsModel materials
    ) => definitions.GetMapIslandDefinition(mapIslandId) is { } island && model.IsLocationAllowed(island.QuestId, definitions, materials);

    /// <summary>
    /// Gates stop nobody. The map leads to a place never entered only when quest and good word are there, and to a puzzle only in its time.
    /// </summary>
    public static bool MayTravelTo(this GameModelContext model, LocationId id) =>
        model.Definitions.GetDailyPuzzleChallengeLocationDefinitionByLocationId(id) != null
            ? model.DailyPuzzleChallengesModelReadOnly.GetDailyPuzzleChallengeByLocationId(id) is { } puzzle
                && puzzle.ExpireAt + Doubt > model.ServerTime
            : model.IsStoryOpen(id);

    private static bool IsStoryOpen(this GameModelContext model, LocationId id) =>
        model.VisitedLocationsModelReadOnly.IsVisited(id)
        || model.Definitions.GetQuestIdByLocationId(id) is not { } quest
        || model.QuestsModelReadOnly.IsLocationAllowed(quest, model.Definitions, model.MaterialsModelReadOnly);

    public static bool IsQuestChapterActive(this IReadOnlyQuestsModel model, QuestChapterId chapterId, GameDefinitions definitions) =>
        definitions.GetQuestActsDefinitionByChapterId(chapterId).Exists(a => model.IsQuestActActive(a.Id));

    /// <summary>Whether the player is known well enough for the act of a quest.</summary>
    internal static bool HasFameFor(this GameDefinitions definitions, QuestId questId, IReadOnlyMaterialsModel materials) =>
        definitions.GetQuestDefinition(questId) is { } quest
        && definitions.GetQuestLineDefinition(quest.QuestLineId) is { } line
        && materials.GetMaterialAmount(MaterialIdEnum.FAME)
            >= (definitions.GetQuestActDefinition(line.QuestActId)?.RequiredFameAmount ?? 0);
}
