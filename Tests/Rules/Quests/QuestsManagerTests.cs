using Quarrymoor.Model.Location;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Values;
using Quarrymoor.Rules.Player;
using Xunit;

namespace Quarrymoor.Rules.Quests;

/// <summary>What a player does and what becomes of one step that asks for something and then wants to be talked about.</summary>
public sealed class QuestsManagerTests
{
    private const int Wool = 101;

    /// <summary>
    /// "+2" and "-2" are wool, '&' joins what happens in one frame, "begin" starts the quest, "maud" and "pell" are talks heard to their
    /// end.
    /// </summary>
    [Theory]
    [InlineData("have", "begin +1", "0 open, 1 wool")]
    [InlineData("have", "begin +1 +1", "0 done, 2 wool")]
    [InlineData("have", "begin +2 -2 maud", "0 done, 0 wool, step done")]
    [InlineData("have", "+2 begin", "0 done, 2 wool")] // what is held already counts
    [InlineData("give", "+3 begin", "0 done, 1 wool")]
    [InlineData("give", "begin +1 restart +1 restart", "0 done, 0 wool")] // handed in stays handed in
    [InlineData("take", "+2 begin", "0 open, 2 wool")] // only what comes in from now on
    [InlineData("take", "+2&begin", "0 open, 2 wool")] // also when both happen in one frame
    [InlineData("take", "+2 begin +1 restart +1", "2 done, 2 wool")]
    [InlineData("take", "begin +1 -1 +1", "2 open, 1 wool")] // enough came in, but it is not in hand any more
    [InlineData("take", "begin +1 -1 +1 restart +1", "2 done, 0 wool")]
    // first the things, then the talk, and with the right one
    [InlineData("take", "begin maud +2 pell", "2 done, 0 wool")]
    [InlineData("take", "begin +2 pell maud", "2 done, 0 wool, step done")]
    public void AnObjectiveIsDoneWhenItsKindSaysSo(string kind, string story, string end)
    {
        (string, string)[] tables =
        [
            ("quest_act", "- { id: 1 }"),
            ("quest_line", "- { id: 1, quest_act_id: 1 }"),
            ("quest", "- { id: 1, quest_line_id: 1 }"),
            ("quest_step", "- { id: 10, quest_id: 1 }"),
            (
                "quest_objective",
                "- { id: 100, quest_step_id: 10, actor_ids: [], required_material_id: 101, required_material_amount: 2, type: "
                    + kind
                    + " }\n- { id: 101, quest_step_id: 10, type: talk, actor_ids: [maud] }"
            ),
        ];
        var game = new TestGame(tables: tables);
        game.TickUpdate();
        foreach (string frame in story.Split(' '))
        {
            foreach (string part in frame.Split('&'))
                Do(part);
            game.TickUpdate();
        }
        var (quests, objective) = (game.Model.QuestsModelReadOnly, game.Model.QuestsModelReadOnly.GetQuestObjective(new(100))!);
        string step = quests.IsQuestStepCompleted(new(10)) ? ", step done" : "";
        Assert.Equal(
            end,
            $"{objective.GetAmount()} {(objective.IsObjectiveCompleted() ? "done" : "open")}, "
                + $"{game.Model.MaterialsModelReadOnly.GetMaterialAmount(Wool)} wool{step}"
        );
        game.Dispose();

        void Do(string part)
        {
            if (int.TryParse(part, out int amount))
            {
                if (amount > 0)
                    game.Model.MaterialsModel.AddMaterial(Wool, amount, MaterialsSourceTypeEnum.LOOT);
                else
                    game.Model.MaterialsModel.RemoveMaterial(Wool, -amount, MaterialsSourceTypeEnum.LOOT);
            }
            else if (part == "begin")
                game.Run(new QuestAcceptInput(new(1)));
            else if (part == "restart")
            {
                var player = game.Model.GetPlayerData();
                game.Dispose();
                game = new TestGame(player, tables);
            }
            else
                game.EventAggregator.Trigger(new ActorModel.ActorTalkChangedEvent(false, new("player"), new(part)));
        }
    }
}
