/*
 * Answers questions about quests, the tutorial, the map, daily puzzles and the furnishing of
 * locations. Most getters are one lookup by a typed id: one row or null, a list of children by
 * their parent's id, or an error where Must is used. The map methods join tables instead: a
 * location is followed through its replacements, then to its place on an island and to that
 * island's quest. Callers must therefore decide whether they mean a location as asked for or the
 * one played in its place.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

// Quests, tutorial, map, daily puzzles, locations and what stands in them
public sealed partial class GameDefinitions
{
    public IReadOnlyList<QuestChapterDefinition> GetQuestChapterDefinitions() => Table<QuestChapterDefinition>();

    /// <summary>
    /// Null for an unknown id, so callers must check; the lookups of acts, quest lines, quests,
    /// steps and objectives below do the same.
    /// </summary>
    public QuestChapterDefinition? GetQuestChapterDefinition(QuestChapterId id) =>
        First<QuestChapterDefinition, QuestChapterId>(id, r => r.Id);

    public QuestActDefinition? GetQuestActDefinition(QuestActId id) => First<QuestActDefinition, QuestActId>(id, r => r.Id);

    /// <summary>
    /// Goes from parent to children by the chapter id stored in each act; quests, steps and
    /// objectives are reached from their parents in the same way.
    /// </summary>
    public List<QuestActDefinition> GetQuestActsDefinitionByChapterId(QuestChapterId id) =>
        Where<QuestActDefinition, QuestChapterId>(id, r => r.QuestChapterId);

    public QuestLineDefinition? GetQuestLineDefinition(QuestLineId id) => First<QuestLineDefinition, QuestLineId>(id, r => r.Id);

    public QuestDefinition? GetQuestDefinition(QuestId id) => First<QuestDefinition, QuestId>(id, r => r.Id);

    public IReadOnlyList<QuestDefinition> GetQuestDefinitions() => Table<QuestDefinition>();

    public List<QuestDefinition> GetQuestDefinitionByQuestLineId(QuestLineId id) =>
        Where<QuestDefinition, QuestLineId>(id, r => r.QuestLineId);

    public QuestStepDefinition? GetQuestStepDefinition(QuestStepId id) => First<QuestStepDefinition, QuestStepId>(id, r => r.Id);

    /// <summary>
    /// Sets no order of its own, so a caller that needs the steps in sequence must sort them.
    /// </summary>
    public List<QuestStepDefinition> GetQuestStepDefinitionsByQuestId(QuestId id) =>
        Where<QuestStepDefinition, QuestId>(id, r => r.QuestId);

    public QuestObjectiveDefinition? GetQuestObjectiveDefinition(QuestObjectiveId id) =>
        First<QuestObjectiveDefinition, QuestObjectiveId>(id, r => r.Id);

    public IReadOnlyList<QuestObjectiveDefinition> GetQuestObjectiveDefinitions() => Table<QuestObjectiveDefinition>();

    public List<QuestObjectiveDefinition> GetQuestObjectivesInQuestStepDefinition(QuestStepId id) =>
        Where<QuestObjectiveDefinition, QuestStepId>(id, r => r.QuestStepId);

    /// <summary>
    /// A missing tutorial is an error here, while a missing sequence gives null in
    /// GetTutorialSequenceDefinition.
    /// </summary>
    public TutorialDefinition GetTutorialDefinition(TutorialId id) => Must(First<TutorialDefinition, TutorialId>(id, r => r.Id));

    public TutorialSequenceDefinition? GetTutorialSequenceDefinition(TutorialSequenceId id) =>
        First<TutorialSequenceDefinition, TutorialSequenceId>(id, r => r.Id);

    public TutorialStepDefinition GetTutorialStepDefinition(TutorialStepId id) =>
        Must(First<TutorialStepDefinition, TutorialStepId>(id, r => r.Id));

    public IReadOnlyList<TutorialStepDefinition> GetTutorialStepDefinitions() => Table<TutorialStepDefinition>();

    public IReadOnlyList<QuestTutorialRequirementDefinition> GetQuestTutorialRequirementDefinitions() =>
        Table<QuestTutorialRequirementDefinition>();

    /// <summary>
    /// Gives a list because one quest may have several requirement rows.
    /// </summary>
    public List<QuestTutorialRequirementDefinition> GetQuestTutorialRequirementDefinitionsByQuestId(QuestId id) =>
        Where<QuestTutorialRequirementDefinition, QuestId>(id, r => r.QuestId);

    // ---- the map

    public IReadOnlyList<MapIslandDefinition> GetMapIslandDefinitions() => Table<MapIslandDefinition>();

    public MapIslandDefinition? GetMapIslandDefinition(MapIslandId id) => First<MapIslandDefinition, MapIslandId>(id, r => r.Id);

    /// <summary>
    /// Goes by the quest that the island row names, not by the quest that this one waits for;
    /// GetMapIslandDefinitionsByRequiredQuestId answers that.
    /// </summary>
    public MapIslandDefinition? GetMapIslandDefinitionByQuestId(QuestId id) => First<MapIslandDefinition, QuestId>(id, r => r.QuestId);

    /// <summary>
    /// The argument is the island's id, compared with the loot row's reference to it and not with
    /// the loot row's own id.
    /// </summary>
    public MapIslandLootDefinition? GetMapIslandLootDefinition(MapIslandId id) =>
        First<MapIslandLootDefinition, MapIslandId>(id, r => r.MapIslandId);

    public IReadOnlyList<MapIslandLocationDefinition> GetMapIslandLocationDefinitions() => Table<MapIslandLocationDefinition>();

    public List<MapIslandLocationDefinition> GetMapIslandLocationDefinitions(MapIslandId id) =>
        Where<MapIslandLocationDefinition, MapIslandId>(id, r => r.MapIslandId);

    public IReadOnlyList<MapCompletionStarDefinition> GetMapCompletionStarDefinitions() => Table<MapCompletionStarDefinition>();

    /// <summary>
    /// Despite the shared name, this takes an island and gives its stars, while
    /// GetMapCompletionStarDefinition takes a star's own id and raises when it is missing.
    /// </summary>
    public List<MapCompletionStarDefinition> GetMapCompletionStarDefinitions(MapIslandId id) =>
        Where<MapCompletionStarDefinition, MapIslandId>(id, r => r.MapId);

    public MapCompletionStarDefinition GetMapCompletionStarDefinition(MapCompletionStarId id) =>
        Must(First<MapCompletionStarDefinition, MapCompletionStarId>(id, r => r.Id));

    /// <summary>What there is to do in a location.</summary>
    public LocationProgress? GetLocationProgress(LocationId id) => First<LocationProgress, LocationId>(id, r => r.LocationId);

    /// <summary>The islands whose quest waits for that one; null asks for those that wait for no quest.</summary>
    public List<MapIslandDefinition> GetMapIslandDefinitionsByRequiredQuestId(QuestId? id)
    {
        // First step of two: the quests that require this one. Islands store only their own quest,
        // so they cannot be filtered by the required one directly.
        var waiting = Where<QuestDefinition, QuestId>(id, r => r.RequiredQuestId).ConvertAll(q => q.Id);
        // If quests 7 and 8 both require quest 5, asking for 5 gives the islands of 7 and 8, in
        // the order of the island table.
        return [.. Table<MapIslandDefinition>().Where(m => waiting.Contains(m.QuestId))];
    }

    /// <summary>The location that is played in the place of another one, to the end of the chain.</summary>
    public LocationId GetReplaceLocation(LocationId id)
    {
        // Holds the locations already left behind, which is what ends the loop when the rows form
        // a circle.
        var seen = new HashSet<LocationId>();
        // Ends at the first location without a replacement: with A to B and B to C, id goes from A
        // to B to C, and C is returned. A location without a row comes back unchanged.
        while (First<LocationReplaceDefinition, LocationId>(id, r => r.LocationId) is { } next)
        {
            // Add gives false when this location was left before: with A to B and B to A, the
            // third round meets A again.
            if (!seen.Add(id))
            {
                Log.Error($"The replacements of location {id.Id} run in a circle.");
                // Leaves id at the location where the circle was noticed, so the caller still gets
                // an id and no exception.
                break;
            }
            // Must follow the check above, which has to record the old id before it is
            // overwritten.
            id = next.ReplacedByLocationId;
        }
        return id;
    }

    /// <summary>
    /// With findReplacedLocation the search uses the end of the replacement chain, so the row found
    /// may carry another location id than the one passed in. Null when that location is on no
    /// island.
    /// </summary>
    public MapIslandLocationDefinition? GetMapIslandLocationDefinitionByLocationId(LocationId id, bool findReplacedLocation) =>
        First<MapIslandLocationDefinition, LocationId>(findReplacedLocation ? GetReplaceLocation(id) : id, r => r.LocationId);

    /// <summary>
    /// Follows replacements, then goes from the location to its island and to the island's quest.
    /// Null when the location is on no island or the island row is missing.
    /// </summary>
    public QuestId? GetQuestIdByLocationId(LocationId id) =>
        GetMapIslandLocationDefinitionByLocationId(id, true) is { } at ? GetMapIslandDefinition(at.MapIslandId)?.QuestId : null;

    // ---- daily puzzles

    public IReadOnlyList<DailyPuzzleChallengeDefinition> GetDailyPuzzleChallengeDefinitions() => Table<DailyPuzzleChallengeDefinition>();

    public DailyPuzzleChallengeDefinition? GetDailyPuzzleChallengeDefinition(DailyPuzzleChallengeId id) =>
        First<DailyPuzzleChallengeDefinition, DailyPuzzleChallengeId>(id, r => r.Id);

    /// <summary>
    /// Searches by the puzzle that the loot belongs to; if several rows name it, only one is given.
    /// </summary>
    public DailyPuzzleChallengeLootDefinition? GetDailyPuzzleChallengeLootDefinition(DailyPuzzleChallengeId id) =>
        First<DailyPuzzleChallengeLootDefinition, DailyPuzzleChallengeId>(id, r => r.DailyPuzzleChallengeId);

    /// <summary>
    /// Compares the location as given and follows no replacements, so a caller that means the
    /// played location must call GetReplaceLocation first.
    /// </summary>
    public DailyPuzzleChallengeLocationDefinition? GetDailyPuzzleChallengeLocationDefinitionByLocationId(LocationId id) =>
        First<DailyPuzzleChallengeLocationDefinition, LocationId>(id, r => r.LocationId);

    /// <summary>
    /// The opposite direction to the lookup by location: all locations of one puzzle, as a list.
    /// </summary>
    public List<DailyPuzzleChallengeLocationDefinition> GetDailyPuzzleChallengeLocationDefinitionByDpcId(DailyPuzzleChallengeId id) =>
        Where<DailyPuzzleChallengeLocationDefinition, DailyPuzzleChallengeId>(id, r => r.DailyPuzzleChallengeId);

    // ---- what locations are furnished with

    public TileTypeDefinition GetTileTypeDefinition(int id) => Must(First<TileTypeDefinition, int>(id, r => r.Id));

    public IReadOnlyList<TileTypeDefinition> GetTileTypeDefinition() => Table<TileTypeDefinition>();

    public NpcEmotionDefinition GetNpcEmotionDefinition(int id) => Must(First<NpcEmotionDefinition, int>(id, r => r.Id));

    /// <summary>
    /// Name and emotion are searched as one pair, since a character can have several emotions. A
    /// missing pair gives null, whereas the lookup by number raises.
    /// </summary>
    public NpcEmotionDefinition? GetNpcEmotionDefinition(string nameId, string emotionId) =>
        First<NpcEmotionDefinition, (string, string)>((nameId, emotionId), r => (r.NameId, r.EmotionId));

    public IReadOnlyList<NpcEmotionDefinition> GetNpcEmotionDefinitions() => Table<NpcEmotionDefinition>();

    public AssetThemeDefinition? GetThemeDefinition(int id) => First<AssetThemeDefinition, int>(id, r => r.Id);

    public IReadOnlyList<AssetThemeDefinition> GetThemeDefinition() => Table<AssetThemeDefinition>();

    public IReadOnlyList<AssetDefinitionCombined> GetAssetsDefinition() => Table<AssetDefinitionCombined>();

    /// <summary>
    /// The int is a theme, so this gives all assets of it; one asset needs theme and asset id
    /// together.
    /// </summary>
    public List<AssetDefinitionCombined> GetAssetsDefinition(int themeId) => Where<AssetDefinitionCombined, int>(themeId, r => r.ThemeId);

    /// <summary>
    /// The key joins theme and asset id, so the same asset number may occur in several themes.
    /// </summary>
    public AssetDefinitionCombined? GetAssetDefinition(AssetDefIdVO id) =>
        First<AssetDefinitionCombined, AssetDefIdVO>(id, r => r.AssetDefIdVO);

    /// <summary>
    /// Packs both numbers into the key of the overload above; the theme goes first, and as both are
    /// plain ints a swap would compile.
    /// </summary>
    public AssetDefinitionCombined? GetAssetDefinition(int themeId, int assetId) => GetAssetDefinition(new AssetDefIdVO(themeId, assetId));

    /// <summary>In the order of the ids, with null for those that are missing.</summary>
    public List<AssetDefinitionCombined?> GetAssetDefinition(int themeId, IEnumerable<int> ids) =>
        [.. ids.Select(id => GetAssetDefinition(themeId, id))];

    /// <summary>
    /// The pair id counts only within its theme. Of several assets that share both numbers just one
    /// is given, and none gives null.
    /// </summary>
    public AssetDefinitionCombined? GetAssetDefinitionForPairId(int themeId, int pairId) =>
        First<AssetDefinitionCombined, (int, int)>((themeId, pairId), r => (r.ThemeId, r.PairId));
}
