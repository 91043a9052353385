/*
 * Hooks two rules to the purchase of a spirit box: one asks beforehand whether the box has
 * anything to draw, the other pushes the drawn spirit afterwards. Both read the same filtered
 * weights, so the draw does not start from an empty list.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Spirits;
using Quarrymoor.Model.Values;
using Quarrymoor.Server.Commands;
using Quarrymoor.Server.Players;

namespace Quarrymoor.Server.Spirits;

/// <summary>
/// Which spirit a box gives. Its rarity is drawn by weight, so the chances that the player is shown are exact; within it, a spirit that
/// the player has not met comes first.
/// </summary>
internal static class SpiritRules
{
    private const string AddSpirit = "SpiritBox:AddSpirit";

    public static void Add(CommandRules rules, Func<int, int> draw)
    {
        rules.Before<SpiritBoxPurchaseSpiritInput>(static (player, input) => WeightsOf(player, input.SpiritBoxDefinitionId).Count > 0);
        rules.After<SpiritBoxPurchaseSpiritInput>(
            (player, input) =>
                player.Push(
                    AddSpirit,
                    new SpiritBoxAddSpiritData(Draw(player, input.SpiritBoxDefinitionId, draw), input.SpiritBoxDefinitionId)
                )
        );
    }

    private static SpiritId Draw(PlayerSession player, SpiritBoxId box, Func<int, int> draw)
    {
        var all = WeightsOf(player, box);
        // This draw settles only the rarity. With weights 3 and 1 in one rarity and 6 in another,
        // the first comes up 4 times in 10, whomever the player has met.
        var rarity = RarityOf(player, DrawOne(all, draw));
        var alike = all.FindAll(w => RarityOf(player, w) == rarity);
        var unmet = alike.FindAll(w => !player.Model.SpiritsModelReadOnly.IsSpiritUnlocked(new(w.SpiritId)));
        return new(DrawOne(unmet.Count > 0 ? unmet : alike, draw).SpiritId);
    }

    private static SpiritProbabilityWeight DrawOne(List<SpiritProbabilityWeight> from, Func<int, int> draw)
    {
        // The number must lie between 0 and the sum less one, or First throws. With weights 3 and
        // 5, 0 to 2 gives the first and 3 to 7 the second.
        int left = draw(from.Sum(static w => w.Weight));
        return from.First(w => (left -= w.Weight) < 0);
    }

    private static List<SpiritProbabilityWeight> WeightsOf(PlayerSession player, SpiritBoxId box) =>
        [.. player.Model.Definitions.Get<SpiritProbabilityWeight>().Where(w => w.SpiritBoxId == box && w.Weight > 0)];

    private static SpiritRarityId RarityOf(PlayerSession player, SpiritProbabilityWeight weight) =>
        player.Model.Definitions.GetSpiritDefinition(new(weight.SpiritId))!.Rarity;
}
