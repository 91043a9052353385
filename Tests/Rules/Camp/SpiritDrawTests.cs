/*
 * Checks how opening a spirit box picks its spirit, with a queue of fixed numbers handed to
 * SpiritRules in place of chance. One player on a temporary store opens boxes in turn, so each
 * result depends on what the earlier openings left behind. The local function Open takes a
 * purchase through Allow, Run and Done and returns the id of the spirit gained, or "refused".
 */
using Quarrymoor.Model.Spirits;
using Quarrymoor.Rules.Player;
using Quarrymoor.Server;
using Quarrymoor.Server.Commands;
using Quarrymoor.Server.Players;
using Quarrymoor.Server.Spirits;
using Quarrymoor.Server.Storage;
using Xunit;

namespace Quarrymoor.Rules.Camp;

public sealed class SpiritDrawTests
{
    /// <summary>Sparks weigh 12 and are Pebble and Fern, the one glow weighs 3: so four of five lanterns hold a spark.</summary>
    [Fact]
    public void TheRarityIsDrawnByWeightAndWhoeverIsNewComesFirst()
    {
        using var game = new TestGame(
            tables:
            [
                (
                    "spirit",
                    "- { id: 1, name: pebble, rarity: 1 }\n- { id: 2, name: fern, rarity: 1 }\n- { id: 3, name: lichen, rarity: 2 }"
                ),
                ("spirit_box", "- { id: 1, act_id: 1, price: 1 coins }\n- { id: 2, act_id: 1, price: 1 coins }"),
                (
                    "spirit_probability_weight",
                    "- { id: 1, spirit_id: 1, weight: 6, spirit_box_id: 1 }\n- { id: 2, spirit_id: 2, weight: 6, spirit_box_id: 1 }\n- { id: 3, spirit_id: 3, weight: 3, spirit_box_id: 1 }"
                ),
            ]
        );
        var folder = Directory.CreateTempSubdirectory("quarrymoor-lanterns-");
        using (var store = new Store(folder.FullName))
        {
            store.Run("INSERT INTO record VALUES ('me', 'material', '{\"Materials\":[{\"MaterialDefinitionId\":10002,\"Amount\":50}]}')");
            using var player = new PlayerSession("me", store, game.Model.Definitions, new BackendOptions(folder.FullName, folder.FullName));
            var (rules, drawn) = (new CommandRules(), new Queue<int>());
            // The lambda reads the variable drawn, not one queue, so it follows the new queue that
            // Open puts there each time. Math.Min keeps the number below the bound the rules pass
            // in.
            SpiritRules.Add(rules, most => Math.Min(drawn.Dequeue(), most - 1));
            string Open(int box, int rarity, int which)
            {
                (drawn = new Queue<int>()).Enqueue(rarity);
                drawn.Enqueue(which);
                var before = player.Model.SpiritsModelReadOnly.GetAll().ToDictionary(static s => s.DefinitionId, static s => s.Amount);
                var input = new SpiritBoxPurchaseSpiritInput(new(box));
                if (!rules.Allow(player, input) || !player.Run(input))
                    return "refused";
                rules.Done(player, input);
                Assert.Single(player.TakePushes());
                // A spirit not owned before counts as 0, so a first gain is found like a further
                // one.
                return $"{player.Model.SpiritsModelReadOnly.GetAll().Single(s => s.Amount > before.GetValueOrDefault(s.DefinitionId)).DefinitionId.Id}";
            }
            // Rarity numbers up to 11 give rarity 1, 12 and 14 give rarity 2. With spirit 1 owned,
            // 0 yields the new spirit 2; once both are owned their weights decide, 5 giving 1 and
            // 6 giving 2. Box 2 has a price but no weights.
            Assert.Equal(
                ["1", "2", "3", "3", "1", "2", "refused"],
                [Open(1, 11, 0), Open(1, 0, 0), Open(1, 12, 0), Open(1, 14, 0), Open(1, 11, 5), Open(1, 0, 6), Open(2, 0, 0)]
            );
        }
        folder.Delete(recursive: true);
    }
}
