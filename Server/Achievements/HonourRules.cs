/*
 * Registers a step that looks through all defined honours and pushes an achievement for each one
 * that the player's model lacks and whose conditions are met. The starting progress comes from the
 * deeds counted in the player's diary under the honour's type name, or is 0 if none were counted.
 */
using Quarrymoor.Model.Achievements;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Server.Commands;
using Quarrymoor.Server.Players;

namespace Quarrymoor.Server.Achievements;

/// <summary>An honour appears with all that has been done for it before.</summary>
internal static class HonourRules
{
    public static void Add(CommandRules rules) =>
        rules.Afterwards(static player =>
        {
            foreach (var honour in player.Model.Definitions.GetAchivementDefinitions())
                if (player.Model.AchievementsModel.GetAchievement(honour.Id) == null && IsOpen(player, honour))
                    player.Push(
                        "Achievement:Generate",
                        new AchievementGenerateData(
                            new()
                            {
                                AchievementDefinitionId = honour.Id,
                                ProgressAmount = player.Diary.Deeds.GetValueOrDefault(honour.TypeName),
                            }
                        )
                    );
        });

    /// <summary>
    /// Fame is required whatever the unlock type is. With 50 fame required and "player_level" 3, a
    /// player of level 5 with 49 fame gets nothing yet. An unlock type not listed here adds no
    /// further condition.
    /// </summary>
    private static bool IsOpen(PlayerSession player, AchievementDefinition honour) =>
        player.Model.MaterialsModel.GetMaterialAmount(MaterialIdEnum.FAME) >= honour.RequiredFameAmount
        && honour.UnlockType switch
        {
            "quest_completed" => player.Model.QuestsModelReadOnly.IsQuestCompleted(new(honour.UnlockValue)),
            "player_level" => player.Model.PlayerModelReadOnly.Level >= honour.UnlockValue,
            _ => true,
        };
}
