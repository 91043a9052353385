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

    public static bool MayTravelTo(PlayerSession player, LocationId id) => player.IsDeveloper || player.Model.MayTravelTo(id);

    private static bool IsOpen(PlayerSession player, QuestId quest) =>
        player.IsDeveloper
        || player.Model.QuestsModelReadOnly.IsLocationAllowed(quest, player.Model.Definitions, player.Model.MaterialsModelReadOnly);

    private static bool IsStar(PlayerSession player, MapCompletionStarId id) =>
        player.Model.Definitions.GetMapCompletionStarDefinitions().Any(s => s.Id == id);
}
