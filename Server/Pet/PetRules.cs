using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Pet;
using Quarrymoor.Model.Player;
using Quarrymoor.Model.Values;
using Quarrymoor.Server.Commands;
using Quarrymoor.Server.Players;

namespace Quarrymoor.Server.Pet;

/// <summary>
/// It has slept in Pell's wheel, and comes out at a certain level of the player, with what its quests have taught it by then.
/// </summary>
internal static class PetRules
{
    private const string Activate = "Pet:Activate";
    private static readonly PetSkinId OwnCoat = new(1);

    public static void Add(CommandRules rules) => rules.After<PlayerLevelUpInput>(static (player, _) => Appear(player));

    /// <summary>Also for whoever had reached that level before there was one.</summary>
    public static void Appear(PlayerSession player)
    {
        var model = player.Model;
        if (
            model.PetModel.IsActive
            || model.PlayerModelReadOnly.Level
                < model.Definitions.GetGameSettingsDefinition(GameSettingsDefinitionConstants.PetAppearsAtLevel).ValueAsInt
        )
            return;
        // what was won for it before it came is there already
        var coats = model.PetModel.Data.Skins.Where(static s => s.DefinitionId != OwnCoat);
        player.Push(
            Activate,
            new PetActivateData(
                new()
                {
                    Level = model.PetModel.EarnedLevel,
                    PetName = "",
                    ActivePetSkinDefinitionId = OwnCoat,
                    Skins = [new(OwnCoat), .. coats],
                }
            )
        );
    }
}
