/*
 * Sets the conditions for commands about the player's level, language, tutorial and seen moments,
 * and puts the backend's time on each moment recorded.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Player;
using Quarrymoor.Model.Tutorial;
using Quarrymoor.Model.Values;
using Quarrymoor.Server.Commands;

namespace Quarrymoor.Server.Players;

internal static class PlayerRules
{
    /// <summary>
    /// Other ids are refused, and each of these is accepted only while it is not yet recorded.
    /// </summary>
    private static readonly UiSeenEventId[] Moments = [UiSeenEventIdEnum.MAP_ACT_2_UNLOCKED, UiSeenEventIdEnum.MAP_ACT_3_UNLOCKED];

    public static void Add(CommandRules rules)
    {
        // At the highest level there is no next definition, so the command is refused. Exactly
        // enough is enough: where the next level needs 100, 100 passes and 99 does not.
        rules.Before<PlayerLevelUpInput>(
            static (player, _) =>
                player.Model.Definitions.GetNextPlayerLevelDefinition(player.Model.PlayerModelReadOnly.Level) is { } next
                && player.Model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.XP) >= next.Xp
        );
        rules.Before<ChangeLanguageInput>(
            (player, input) => player.Model.Definitions.Get<LanguageDefinition>().Any(l => l.Id == input.Language)
        );
        rules.Before<UiSeenEventRecordInput>(
            static (player, input) =>
                Moments.Contains(input.UiSeenEventDefinitionId)
                && !player.Model.UiSeenEventModelReadOnly.IsExist(input.UiSeenEventDefinitionId)
        );
        rules.After<UiSeenEventRecordInput>(
            static (player, _) =>
            {
                // The command has just added its entry at the end, hence the last one; with makes
                // a copy, which has to be put back into the list.
                var seen = player.Model.UiSeenEventModel.Data.UiSeenEvents;
                seen[^1] = seen[^1] with { RecordedAt = $"{player.Model.ServerTime:yyyy-MM-ddTHH:mm:ssZ}" };
            }
        );
        rules.Before<TutorialSequenceCompleteInput>(
            static (player, input) => player.Model.Definitions.GetTutorialSequenceDefinition(input.TutorialSequenceDefinitionId) != null
        );
    }
}
