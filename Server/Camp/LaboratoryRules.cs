/*
 * Hooks the kettles into the command rules. A level-up opens the kettles that the new level
 * allows, and collecting a recipe puts the next one on the same kettle. Both ways end in Fill,
 * which chooses the recipe, and the result is pushed to the game as a command of the backend.
 * UnlockSlots can also be called from outside and then repairs the saved slots first.
 */
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Camp;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Player;
using Quarrymoor.Model.Values;
using Quarrymoor.Server.Commands;
using Quarrymoor.Server.Players;

namespace Quarrymoor.Server.Camp;

/// <summary>
/// Puts recipes on the kettles: one that the player can pay if there is one, and never the same twice running. None asks for lunch while it
/// is short. What stands on a kettle stays until it was made.
/// </summary>
internal static class LaboratoryRules
{
    private const string UnlockSlot = "Laboratory:UnlockSlot",
        GenerateRecipe = "LaboratorySlot:GenerateRecipe";

    public static void Add(CommandRules rules, Recipes recipes, Func<int, int> draw)
    {
        rules.After<PlayerLevelUpInput>((player, _) => UnlockSlots(player, recipes, draw));
        // Never refuses. It lends the energy that the kettle's recipe costs, say 10, before the
        // game's own command runs; an unknown kettle is left to that command.
        rules.Before<LaboratoryCollectRecipeInput>(
            static (player, input) =>
            {
                if (player.Model.LaboratorySlotModelReadOnly.GetSlot(input.LaboratorySlotDefinitionId) is { } kettle)
                    player.Model.MaterialsModel.LendEnergy(kettle.Resources.GetMaterialAmount((int)MaterialIdEnum.ENERGY));
                return true;
            }
        );
        rules.After<LaboratoryCollectRecipeInput>(
            (player, input) =>
            {
                // The command has succeeded by now, so the slot is expected to exist. Its recipe
                // is passed on so that it is not chosen again, and the next one opens after the
                // rest: two hours for kettle 1, four for kettle 2, eight for others.
                var made = player.Model.LaboratorySlotModelReadOnly.GetSlot(input.LaboratorySlotDefinitionId)!;
                player.Push(
                    GenerateRecipe,
                    new LaboratorySlotGenerateRecipeData(
                        Fill(
                            player,
                            made.DefinitionId,
                            made.RecipeDefinitionId,
                            player.Model.ServerTime + Recipes.RestOf(made.DefinitionId),
                            recipes,
                            draw
                        )
                    )
                );
            }
        );
    }

    /// <summary>Every kettle that the player's level allows; one that is written about no longer goes.</summary>
    public static void UnlockSlots(PlayerSession player, Recipes recipes, Func<int, int> draw)
    {
        int level = player.Model.PlayerModelReadOnly.Level;
        // Removal comes before the loop below, which fills only kettles without a slot. So a first
        // kettle cleared here gets the recipe meant for beginners.
        player.Model.LaboratorySlotModel.Data.Slots.RemoveAll(s =>
            player.Model.Definitions.Get<LaboratorySlotDefinition>().All(k => k.Id != s.DefinitionId)
            || s is { DefinitionId.Id: 1, IsRecipePresented: false }
                && s.RecipeDefinitionId?.Id != recipes.First.Id
                && !player.Model.IsCampUnlocked("kettlehouse") // older games began with another recipe
        );
        foreach (var kettle in player.Model.Definitions.Get<LaboratorySlotDefinition>())
            if (kettle.MinLevel <= level && level <= kettle.MaxLevel && player.Model.LaboratorySlotModelReadOnly.GetSlot(kettle.Id) == null)
                player.Push(
                    UnlockSlot,
                    new LaboratoryUnlockSlotData(Fill(player, kettle.Id, null, player.Model.ServerTime, recipes, draw))
                );
    }

    private static LaboratorySlotData Fill(
        PlayerSession player,
        LaboratorySlotId kettle,
        RecipeDefinitionId? before,
        DateTime from,
        Recipes recipes,
        Func<int, int> draw
    )
    {
        var model = player.Model;
        // Three quarters of the bar count as enough: with a capacity of 40, that is 30 energy.
        bool hasLunchToSpare =
            model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.ENERGY) >= model.EnergyBarModel.GetCapacity() * 3 / 4;
        // Four of the twelve written recipes cost energy, so even without them and the previous
        // one at least seven remain, and draw never gets zero.
        var others = recipes.All.FindAll(r =>
            r.Id != before?.Id && (hasLunchToSpare || r.Resources.GetMaterialAmount((int)MaterialIdEnum.ENERGY) == 0)
        );
        var payable = others.FindAll(r => player.Model.MaterialsModelReadOnly.HasEnough(r.Resources));
        var choice = payable.Count > 0 ? payable : others;
        // Only a first kettle without a previous recipe gets the fixed one; nothing is drawn for
        // it.
        var next = before == null && kettle.Id == 1 ? recipes.First : choice[draw(choice.Count)];
        return new()
        {
            DefinitionId = kettle,
            RecipeDefinitionId = new(next.Id),
            Resources = next.Resources,
            Rewards = next.Rewards,
            RecipeAvailableFrom = from,
        };
    }
}
