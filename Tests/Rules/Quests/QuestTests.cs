/*
 * Plays quests against the rows in Story: accepting, completing objectives and steps, claiming
 * rewards, opening places, moving the act and loading saved state. Inputs go through the model of
 * a TestGame, and the results are read from the quest model, the materials, the events and the
 * list of sent commands. Completion runs upwards, from objectives to step, quest and quest line,
 * so the inputs have to come in that order. Saved state is either taken from a played game or
 * written by hand with ids that the rows do not have.
 */
using Quarrymoor.Model;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Tutorial;
using Quarrymoor.Model.Values;
using Quarrymoor.Rules.Player;
using Xunit;
using static Quarrymoor.Model.GameModelContext;
using static Quarrymoor.Model.Values.MaterialIdEnum;

namespace Quarrymoor.Rules.Quests;

/// <summary>Two quests in one line, a third in a later act; the first has a step of talking and taking, and one of having.</summary>
public sealed class QuestTests
{
    /// <summary>
    /// Quest 3 is the hard one to reach: it needs quest 2, and its line lies in act 3, which asks
    /// for 20 fame. Quest 2 needs quest 1 and a step from each of two tutorials. Quest 4 has no
    /// steps on purpose, and act 2 has no line. The tests rely on these ids and amounts.
    /// </summary>
    private static readonly (string, string)[] Story =
    [
        ("quest_act", "- { id: 1 }\n- { id: 2 }\n- { id: 3, required_fame_amount: 20 }"),
        ("quest_line", "- { id: 1, quest_act_id: 1 }\n- { id: 2, quest_act_id: 3 }"),
        (
            "quest",
            """
            - { id: 1, quest_line_id: 1, reward: "10 coins, 5 fame", is_visible: true }
            - { id: 2, quest_line_id: 1, required_quest_id: 1, is_visible: true }
            - { id: 3, quest_line_id: 2, required_quest_id: 2, is_visible: true }
            - { id: 4, quest_line_id: 2 }
            """
        ),
        ("quest_step", "- { id: 10, quest_id: 1 }\n- { id: 11, quest_id: 1 }\n- { id: 20, quest_id: 2 }\n- { id: 30, quest_id: 3 }"),
        (
            "quest_objective",
            """
            - { id: 100, quest_step_id: 10, type: talk, actor_ids: [maud] }
            - { id: 101, quest_step_id: 10, type: take, actor_ids: [], required_material_id: 101, required_material_amount: 2 }
            - { id: 110, quest_step_id: 11, type: have, actor_ids: [], required_material_id: 101, required_material_amount: 1 }
            - { id: 200, quest_step_id: 20, type: talk, actor_ids: [pell] }
            """
        ),
        ("tutorial_step", "- { id: 1, tutorial_id: 1 }\n- { id: 2, tutorial_id: 2 }"),
        ("quest_tutorial_requirement", "- { id: 1, quest_id: 2, tutorial_step_id: 1 }\n- { id: 2, quest_id: 2, tutorial_step_id: 2 }"),
    ];

    [Fact]
    public void FromAcceptingToTheReward()
    {
        using var game = new TestGame(tables: Story);
        var quests = game.Model.QuestsModelReadOnly;
        var told = new List<string>();
        game.EventAggregator.Register<QuestStepModel.QuestStepCompletedEvent>(e => told.Add($"step {e.QuestStepId.Id}"));
        game.EventAggregator.Register<QuestModel.QuestCompletedEvent>(e => told.Add($"quest {e.QuestId.Id}"));
        game.EventAggregator.Register<QuestLineModel.QuestlineCompletedEvent>(e => told.Add($"line {e.QuestLineId.Id}"));
        // Objectives are completed with the Client processor, which is why they are missing from
        // the list of sent commands below.
        bool Done(int objective) => game.Model.Process(new QuestObjectiveCompleteInput(new(objective)), CommandProcessorType.Client);

        Assert.False(quests.IsQuestAvailableToPlay(new(1))); // the first quest comes with its location, not from the list
        Assert.True(game.Run(new QuestAcceptInput(new(1))));
        Assert.Equal([1], quests.GetAllAvailableQuestIds().Select(q => q.Id));
        Assert.False(game.Run(new QuestClaimCompletedRewardsInput(new(1))));

        Assert.False(quests.IsQuestBubbleShown(new("maud"))); // wool first, then talk
        Assert.False(Done(101));
        // Without wool the objective was refused. With 3 in hand it takes its 2 and leaves 1; the
        // second attempt is refused and takes nothing more.
        game.Model.MaterialsModel.AddMaterial(101, 3, MaterialsSourceTypeEnum.LOOT);
        Assert.True(Done(101));
        Assert.False(Done(101));
        Assert.Equal((1, 2), (game.Model.MaterialsModelReadOnly.GetMaterialAmount(101), quests.GetQuestObjective(new(101))!.GetAmount()));
        Assert.True(quests.IsQuestBubbleShown(new("maud")));
        Assert.True(Done(100));
        Assert.False(quests.IsQuestBubbleShown(new("maud")));

        game.Run(new QuestStepCompleteInput(new(10)));
        Assert.Equal(11, quests.GetQuest(new(1))!.GetActiveQuestStepId()!.Id);
        Assert.Equal([11], quests.GetActiveSteps(false).Select(s => s.GetDefinition()!.IdRaw));
        // Nobody completed this objective by an input: one of type have looks at what is held, and
        // the 1 wool left over is enough. It takes nothing either, so the wool is still there
        // after the step.
        Assert.True(quests.IsQuestObjectiveCompleted(new(110))); // the third tuft is in hand already
        game.Run(new QuestStepCompleteInput(new(11)));
        Assert.Equal("step 10, step 11, quest 1", string.Join(", ", told));
        Assert.Equal(1, game.Model.MaterialsModelReadOnly.GetMaterialAmount(101));

        Assert.True(game.Run(new QuestClaimCompletedRewardsWithVideoAdInput(new(1))));
        Assert.False(game.Run(new QuestClaimCompletedRewardsInput(new(1))));
        // The video ad doubles the 10 coins to 20 but not the 5 fame, and the second claim adds
        // nothing.
        Assert.Equal((20, 5), (game.Amount(COINS), game.Amount(FAME)));
        // The two refused claims, one before the quest was finished and one after it was paid,
        // were not sent.
        Assert.Equal(["Quest:Accept", "QuestStep:Complete", "QuestStep:Complete", "Quest:ClaimCompletedRewardsWithVideoAd"], game.Sent);

        game.Run(new QuestAcceptInput(new(2)));
        Done(200);
        game.Run(new QuestStepCompleteInput(new(20)));
        Assert.Equal("quest 2, line 1", string.Join(", ", told[^2..]));

        // the next start finds the same
        using var next = new TestGame(game.Model.GetPlayerData(), Story);
        // Both quests are still finished after loading. Only quest 2 is unclaimed, although it has
        // no reward, because quest 1 was claimed before the state was taken.
        Assert.Equal([1, 2], next.Model.QuestsModelReadOnly.GetFinishedQuestIds().Select(q => q.Id));
        Assert.Equal([2], next.Model.QuestsModelReadOnly.GetFinishedButNotClaimedQuests().Select(q => q.GetDefinition()!.IdRaw));
    }

    [Theory, InlineData(19, false), InlineData(20, true)]
    public void APlaceOpensForExactlyTheGoodWordOfItsAct(int word, bool isOpen)
    {
        using var game = new TestGame(tables: Story);
        // Quest 3 requires quest 2, so that one is put in as finished and the fame alone decides:
        // 19 is too little for act 3, 20 is enough.
        game.Model.QuestsModel.CreateQuest(new(2), createFinished: true, addToModel: true);
        game.Model.MaterialsModel.AddMaterial(FAME, word, MaterialsSourceTypeEnum.QUEST);
        Assert.Equal(
            isOpen,
            game.Model.QuestsModelReadOnly.IsLocationAllowed(new QuestId(3), game.Model.Definitions, game.Model.MaterialsModelReadOnly)
        );
    }

    [Fact]
    public void TheActMovesForwardOnlyAndQuestsWithoutStepsChangeNothing()
    {
        using var game = new TestGame(tables: Story);
        // Quest 4 has no step to begin with. The exception has to come before anything is stored,
        // so no quest line may be left behind.
        Assert.Throws<ArgumentOutOfRangeException>(() => game.Run(new QuestAcceptInput(new(4))));
        Assert.Empty(game.Model.QuestsModel.Data.QuestLines);
        // Accepting does not ask for the quest or the fame that quest 3 requires, so the act jumps
        // to 3. Quest 1 belongs to act 1 and does not pull it back; only the reset does.
        game.Run(new QuestAcceptInput(new(3)));
        game.Run(new QuestAcceptInput(new(1)));
        Assert.Equal(3, game.Model.QuestsModelReadOnly.GetAct().Id.Id);
        game.Run(new DEBUG_QuestsResetModelInput());
        Assert.Equal(1, game.Model.QuestsModelReadOnly.GetAct().Id.Id);
        Assert.Empty(game.Model.QuestsModelReadOnly.GetActiveSteps(true));
    }

    [Fact]
    public void AnOlderStateIsCompleted()
    {
        // Quests 98 and 99, step 19 and objective 199 have no rows, and finished quest 1 is known
        // only by its id in the line. Loading has to drop the unknown and fill in what is missing.
        using var game = new TestGame(
            new()
            {
                ["quest"] = new QuestsSessionData
                {
                    QuestLines = [new() { QuestLineDefinitionId = new(1), CompletedQuests = [new(1), new(99)] }],
                    Quests =
                    [
                        new() { QuestDefinitionId = new(2), ActiveQuestStepDefinitionId = new(19) },
                        new() { QuestDefinitionId = new(98) },
                    ],
                    QuestSteps =
                    [
                        new() { QuestStepDefinitionId = new(20), Objectives = [new() { QuestObjectiveDefinitionId = new(199) }] },
                        new() { QuestStepDefinitionId = new(10) },
                    ],
                },
                ["tutorial"] = new TutorialSessionData { TutorialDefinitionId = new(2) },
            },
            Story
        );
        var quests = game.Model.QuestsModelReadOnly;
        Assert.Equal([true, false, false], new[] { 1, 2, 99 }.Select(q => quests.IsQuestCompleted(new(q))));
        // Quest 1 had no record of its own; it is rebuilt as finished, standing at its last step.
        Assert.Equal(11, quests.GetQuest(new(1))!.GetActiveQuestStepId()!.Id);
        // Step 20 takes the place of the unknown step 19, and objective 200 that of 199, so quest
        // 2 can be played on.
        Assert.Equal([200], quests.GetActiveSteps(false).SelectMany(s => s.GetActiveObjectives()).Select(o => o.GetDefinition()!.IdRaw));
        Assert.True(quests.GetQuestStep(new(10))!.HasObjectivesCompleted()); // what came to a finished step later is not asked for
        Assert.Single(game.Complaints); // quest 99 is no longer there, and much else
        Assert.Equal([1], quests.GetFinishedQuestIds().Select(static q => q.Id));
        Assert.Equal(2, quests.GetActiveQuest()?.GetDefinition()!.Id.Id); // the screen goes on with what is open

        Assert.False(quests.IsQuestUnlocked(new(2))); // waits for the tutorial that this player plays
        // Quest 2 asks for step 1 of tutorial 1 and step 2 of tutorial 2. The player is already in
        // tutorial 2, so the earlier step no longer holds the quest back, and completing step 2
        // alone unlocks it.
        game.Model.TutorialModel.CompleteTutorialStepIfNotYetCompleted(new(2));
        Assert.True(quests.IsQuestUnlocked(new(2)));
        // Quest 2 is unlocked but not finished, and quest 3 requires it.
        Assert.False(quests.IsQuestAvailableToPlay(new(3)));
    }
}
