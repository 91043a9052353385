/*
 * Builds the first records of a player for whom the store has none; PlayerSession loads them just
 * as it would load saved ones.
 */
using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Player;
using Quarrymoor.Model.Tutorial;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Server.Players;

/// <summary>What somebody begins with. Records that are not named here begin as their models make them: empty.</summary>
internal static class NewPlayer
{
    /// <summary>
    /// Of the start rewards only materials are taken over, and the definition must have rewards,
    /// since a null there throws. Capacity and regeneration come from the same LunchBox numbers
    /// that Reckon starts from, so the two agree while nothing has been added. Lunch counts from
    /// now, the session's own time.
    /// </summary>
    public static InitialData Create(string id, GameDefinitions definitions, DateTime now) =>
        new()
        {
            ["player"] = new PlayerSessionData
            {
                PlayerId = id,
                Level = 1,
                Language = "EN",
            },
            ["tutorial"] = new TutorialSessionData { TutorialDefinitionId = new(1) },
            ["material"] = new MaterialsSessionData
            {
                Materials =
                [
                    .. definitions
                        .GetGameStartDefinition()
                        .Rewards!.Value.All.Where(i => i.Id == ItemType.Material)
                        .Select(i => new MaterialSessionData { MaterialDefinitionId = i.Value, Amount = i.Amount }),
                ],
            },
            ["energy_bar"] = new EnergyBarSessionData
            {
                Capacity = LunchBox.FirstCapacity(definitions),
                RegenerationRatePerHour = LunchBox.FirstRegeneration(definitions),
                LastGeneratedAt = now,
            },
        };
}
