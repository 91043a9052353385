/*
 * Refuses to collect or present a kettle's recipe until the kettlehouse is unlocked, and to
 * collect an artifact until the cabinet is.
 */
using Quarrymoor.Model.Camp;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Museum;
using Quarrymoor.Server.Commands;

namespace Quarrymoor.Server.Camp;

/// <summary>Nothing is done in a house that still stands under its tarpaulin.</summary>
internal static class HouseRules
{
    public static void Add(CommandRules rules)
    {
        Inside<LaboratoryCollectRecipeInput>(rules, "kettlehouse");
        Inside<LaboratoryPresentRecipeInput>(rules, "kettlehouse");
        Inside<ArtifactCollectInputData>(rules, "cabinet");
    }

    /// <summary>
    /// The input's content plays no part: only its type and the state of the house decide.
    /// </summary>
    private static void Inside<T>(CommandRules rules, string house)
        where T : ICommandInputData => rules.Before<T>((player, _) => player.Model.IsCampUnlocked(house));
}
