using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Player;
using Quarrymoor.Model.Values;
using Quarrymoor.Server.Commands;

namespace Quarrymoor.Server.Players;

internal static class PlayerRules
{
    public static void Add(CommandRules rules)
    {
        rules.Before<PlayerLevelUpInput>(static (player, _) => player.Model.Definitions.GetNextPlayerLevelDefinition(player.Model.PlayerModelReadOnly.Level) is { } next
            && player.Model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.XP) >= next.Xp);
        rules.Before<ChangeLanguageInput>((player, input) => player.Model.Definitions.Get<LanguageDefinition>().Any(l => l.Id == input.Language));
        rules.Before<UiSeenEventRecordInput>((player, input) => !player.Model.UiSeenEventModelReadOnly.IsExist(input.UiSeenEventDefinitionId));
    }
}
