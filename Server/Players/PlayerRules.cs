using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Player;
using Quarrymoor.Server.Commands;

namespace Quarrymoor.Server.Players;

internal static class PlayerRules
{
    public static void Add(CommandRules rules)
    {
        rules.Before<ChangeLanguageInput>((player, input) => player.Model.Definitions.Get<LanguageDefinition>().Any(l => l.Id == input.Language));
        rules.Before<UiSeenEventRecordInput>((player, input) => !player.Model.UiSeenEventModelReadOnly.IsExist(input.UiSeenEventDefinitionId));
    }
}
