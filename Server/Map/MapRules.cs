using Quarrymoor.Model.Map;
using Quarrymoor.Model.Values;
using Quarrymoor.Server.Commands;
using Quarrymoor.Server.Players;

namespace Quarrymoor.Server.Map;

internal static class MapRules
{
    public static void Add(CommandRules rules)
    {
        rules.Before<MapIslandClaimCompletionStarRewardsInput>(static (player, input) => IsStar(player, input.MapCompletionStarDefinitionId));
        rules.Before<MapIslandClaimCompletionStarRewardsWithVideoAdInput>(static (player, input) => IsStar(player, input.MapCompletionStarDefinitionId));
    }

    private static bool IsStar(PlayerSession player, MapCompletionStarId id) => player.Model.Definitions.GetMapCompletionStarDefinitions().Any(s => s.Id == id);
}
