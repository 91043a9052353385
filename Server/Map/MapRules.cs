/*
 * Decides which map commands a player may run, and mends saved places that no longer exist. Add
 * hands CommandRules a condition for each type of input, and each condition looks things up in the
 * player's own model and definitions. LeaveLostPlaces writes straight into the model's data and
 * pushes nothing, so the session's next Save is what stores its changes.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Map;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Values;
using Quarrymoor.Server.Commands;
using Quarrymoor.Server.Players;

namespace Quarrymoor.Server.Map;

internal static class MapRules
{
    public static void Add(CommandRules rules)
    {
        // An id without a definition fails the pattern, so an unknown island is refused even to a
        // developer, before its quest is looked at.
        rules.Before<MapIslandUnlockInput>(
            static (player, input) =>
                player.Model.Definitions.GetMapIslandDefinition(input.MapIslandDefinitionId) is { } island && IsOpen(player, island.QuestId)
        );
        rules.Before<MapIslandClaimCompletionStarRewardsInput>(
            static (player, input) => IsStar(player, input.MapCompletionStarDefinitionId)
        );
        rules.Before<MapIslandClaimCompletionStarRewardsWithVideoAdInput>(
            static (player, input) => IsStar(player, input.MapCompletionStarDefinitionId)
        );
    }

    /// <summary>
    /// When a game starts: nobody is in a place that this version lacks. They go on in what stands there now, or where they have been last
    /// of all that is left.
    /// </summary>
    public static void LeaveLostPlaces(PlayerSession player)
    {
        var model = player.Model;
        // Null means nowhere, not lost, so places already cleared are left alone and a second run
        // changes nothing.
        bool IsLost(LocationId? id) => id != null && !player.Locations.Exists(id);
        if (IsLost(model.PlayerModel.Data.LastVisitedLocationDefinitionId))
            model.PlayerModel.Data.LastVisitedLocationDefinitionId = null;
        // Takes the first of the island's own locations that still exists; when none does,
        // FirstOrDefault gives null and the island keeps no place.
        foreach (var island in model.MapModel.Data.MapIslands)
            if (IsLost(island.LocationDefinitionId))
                island.LocationDefinitionId = model
                    .Definitions.GetMapIslandLocationDefinitions(island.MapIslandDefinitionId)
                    .Select(static l => l.LocationId)
                    .FirstOrDefault(player.Locations.Exists);
        foreach (var puzzle in model.DailyPuzzleChallengesModel.Data.DailyPuzzleChallenges)
            if (IsLost(puzzle.LastVisitedLocationDefinition))
                puzzle.LastVisitedLocationDefinition = null;
    }

    /// <summary>
    /// For a developer the model is not asked at all.
    /// </summary>
    public static bool MayTravelTo(PlayerSession player, LocationId id) => player.IsDeveloper || player.Model.MayTravelTo(id);

    private static bool IsOpen(PlayerSession player, QuestId quest) =>
        player.IsDeveloper
        || player.Model.QuestsModelReadOnly.IsLocationAllowed(quest, player.Model.Definitions, player.Model.MaterialsModelReadOnly);

    private static bool IsStar(PlayerSession player, MapCompletionStarId id) =>
        player.Model.Definitions.GetMapCompletionStarDefinitions().Any(s => s.Id == id);
}
