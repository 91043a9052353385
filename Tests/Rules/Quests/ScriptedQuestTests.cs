/*
 * Plays the same lever script on two game models, one as the client's and one as the backend's,
 * and checks that a quest counts wool which is given and then taken away alike on both. The
 * client's commands go through a CommandReporter to a FollowingBackend built over the second
 * model, which gets its turn once a frame. At the end both sides must show the same finished steps
 * and the same wool, and nothing may have been refused.
 */
using Quarrymoor.Client.Backend;
using Quarrymoor.Model;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Values;
using Quarrymoor.Rules.Actions;
using Xunit;

namespace Quarrymoor.Rules.Quests;

/// <summary>A lever gives what a quest asks for, and takes it back before the player does anything else.</summary>
public sealed class ScriptedQuestTests
{
    /// <param name="quest">of <see cref="RandomQuests"/></param>
    /// <param name="end">the steps that are done, and what is left of the wool</param>
    [Theory]
    [InlineData(901, "none, 0 wool")] // two in the hand, and a talk
    [InlineData(902, "9020, 0 wool")] // two that are taken
    [InlineData(904, "9040 9041, 0 wool")] // one in the hand, then one more that is taken
    public void BothSidesCountWhatIsTakenBack(int quest, string end)
    {
        // Four runs for a quest: the wool is taken back at once or after a pause of 1, with either
        // setting of the following backend.
        foreach (var (pause, beginsAnew) in new[] { (0, false), (0, true), (1, false), (1, true) })
        {
            Stretch game = new(["@V"], script: GiveAndTake(pause), content: RandomQuests.Content),
                there = new(["@V"], script: GiveAndTake(pause), content: RandomQuests.Content, isBackend: true);
            var backend = new FollowingBackend(there, beginsAnew);
            game.Model.InjectNetworkProcessor(new CommandReporter(backend));
            game.Model.Process(new QuestAcceptInput(new(quest)), GameModelContext.CommandProcessorType.Server);
            game.Tap(1, 0);
            // Eight seconds of game time. The backend listens last, after the frame has run and
            // its queued events are out.
            for (float time = 0; time < 8; time += Stretch.Frame)
            {
                game.Run(Stretch.Frame);
                game.Model.EventAggregator.DispatchAsyncEvents();
                backend.Listen();
            }
            Assert.False(backend.HasRefused, string.Join('\n', backend.Story));
            // Pause and beginsAnew stand on both sides only so that a failure tells which run it
            // was.
            Assert.Equal((pause, beginsAnew, end, end), (pause, beginsAnew, EndOf(game), EndOf(there)));
        }
    }

    private static Action<LocationRows> GiveAndTake(int pause) =>
        rows =>
        {
            RandomScript.AddWool(rows);
            rows.Actions.Add(
                new()
                {
                    Id = "give",
                    NameString = "process_loot",
                    TileIdRaw = "wool",
                }
            );
            rows.Actions.Add(
                new()
                {
                    Id = "take",
                    NameString = "process_price",
                    TileIdRaw = "wool",
                }
            );
            // The four actions run one after another, and only the third, the first "take", waits
            // for the pause.
            rows.TileTriggers.Add(
                new()
                {
                    Id = "gives",
                    TileIdRaw = "V1x0",
                    EventRaw = "LeverWasEnabled",
                    ActionsRaw = """["give","give","take","take"]""",
                    DelaysRaw = Json.Write(new[] { 0, 0, pause, 0 }),
                    SequenceRaw = "serial",
                }
            );
        };

    /// <summary>
    /// Gives the finished step ids in order and the wool that is left, as in "9040 9041, 0 wool";
    /// without a finished step it begins with "none".
    /// </summary>
    private static string EndOf(Stretch side)
    {
        var quests = side.Model.QuestsModel.Data.Quests;
        string steps = string.Join(' ', quests.SelectMany(static q => q.CompletedQuestSteps).Select(static s => s.Id));
        return $"{(steps == "" ? "none" : steps)}, {side.Model.MaterialsModelReadOnly.GetMaterialAmount(RandomQuests.Wool)} wool";
    }
}
