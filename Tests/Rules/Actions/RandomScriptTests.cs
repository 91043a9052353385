/*
 * Plays random scripts on two copies of a location, the game and its backend, and compares what is
 * left on both. Play builds the pair and connects them, so that the game's commands are reported
 * to the backend; Stay lets a random player act while both advance frame by frame, and DoSomething
 * picks each act. After a stay the player either leaves properly, and the states are compared, or
 * is killed, and the game begins anew from the backend. A seed fixes script and player alike, so
 * the SCRIPT number in a failure is enough to play it again.
 */
using System.Text.Json.Nodes;
using Quarrymoor.Client.Backend;
using Quarrymoor.Model;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Values;
using Xunit;
using InteractionAtTheEnd = Quarrymoor.Model.Actions.ActorActionMove.InteractionAtTheEnd;

namespace Quarrymoor.Rules.Actions;

/// <summary>
/// Random scripts answer a player who does random things and leaves in the middle of them. Both sides must end alike, whatever the script.
/// SCRIPTS=25000 in the environment plays more of them, SCRIPT=17 only that one.
/// </summary>
public sealed class RandomScriptTests
{
    private const int Usually = 300,
        MostShown = 3;
    /// <summary>
    /// A complaint that contains one of these, in upper or lower case, does not count as a failure.
    /// </summary>
    private static readonly string[] Expected = ["multiple triggers", "chest", "PRICE_PROCESS"];

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // and the backend is read anew after each step
    public void BothSidesEndAlike(bool beginsAnew)
    {
        // SCRIPT=17 plays seed 17 alone; otherwise the seeds run from 1 to 300, or to SCRIPTS. A
        // missing or unreadable number leaves the usual value, and so does a SCRIPT of zero or
        // less.
        int only = Number("SCRIPT", 0),
            first = only > 0 ? only : 1,
            count = only > 0 ? 1 : Number("SCRIPTS", Usually);
        // Play gives null for equal sides, and OfType drops these. The shortest differences are
        // shown, as they have the least to read through.
        var differences = Enumerable.Range(first, count).Select(seed => Play(seed, beginsAnew)).OfType<string>().ToList();
        Assert.True(
            differences.Count == 0,
            $"{differences.Count} of {count} differ.\n{string.Join("\n\n", differences.OrderBy(static d => d.Length).Take(MostShown))}"
        );
    }

    private static int Number(string name, int otherwise) =>
        int.TryParse(Environment.GetEnvironmentVariable(name), out int number) ? number : otherwise;

    /// <returns>what differs, with everything that led to it; null when both sides are equal</returns>
    private static string? Play(int seed, bool beginsAnew)
    {
        var script = RandomScript.Write(seed);
        Stretch game = new(RandomScript.Map, script: script.AddTo, content: RandomQuests.Content),
            there = new(RandomScript.Map, script: script.AddTo, content: RandomQuests.Content, isBackend: true);
        var backend = new FollowingBackend(there, beginsAnew);
        game.Model.InjectNetworkProcessor(new CommandReporter(backend));
        var story = new List<string>();
        // Separate from the script's own generator, so the player's draws do not depend on how
        // many the script needed or on how often it was written anew.
        var random = new Random(seed);
        string[] here = [],
            behind = [];
        // One to three stays, but none after a difference, since later ones would only bury it.
        // Both arrays begin empty and therefore equal.
        for (int stays = random.Next(1, 4); stays > 0 && here.SequenceEqual(behind); stays--)
        {
            Stay(game, backend, random, story);
            if (random.Next(4) == 0)
            {
                // The backend hears no more, so the game may be ahead of it and the states are not
                // compared. The arrays keep what the last proper leaving gave.
                backend.End(hearsTheRest: false);
                story.Add("killed");
            }
            else
            {
                // The order matters: leaving comes first, then the events that still wait are
                // dispatched, then the backend ends, and only then are the states read.
                game.QueueManager.Leave();
                game.Model.EventAggregator.DispatchAsyncEvents();
                backend.End();
                (here, behind) = (StateOf(game), StateOf(there));
                story.Add("left");
            }
            // After the last stay nothing begins anew, so both sides remain as that stay left
            // them.
            if (stays == 1)
                break;
            backend.BeginAnew();
            game.BeginAnew(there);
        }
        // a chest that was opened before has nothing to do with scripts, and they take what there is of a price
        var complaints = game
            .Complaints.Concat(there.Complaints)
            .Where(static c => !Expected.Any(e => c.Contains(e, StringComparison.OrdinalIgnoreCase)))
            .Distinct()
            .ToList();
        // The order of the records counts here, but Except below ignores it. A difference in order
        // alone therefore fails with both lists empty.
        return here.SequenceEqual(behind) && !backend.HasRefused && complaints.Count == 0
            ? null
            : $"""
                SCRIPT={seed}{(beginsAnew ? ", begun anew" : "")}: {string.Join(", ", story)}
                {script}
                only in the game: {string.Join("\n  ", here.Except(behind))}
                only in the backend: {string.Join("\n  ", behind.Except(here))}
                complaints: {string.Join("\n  ", complaints)}
                the backend heard: {string.Join("\n  ", backend.Story)}
                """;
    }

    private static void Stay(Stretch game, FollowingBackend backend, Random random, List<string> story)
    {
        for (int i = random.Next(1, 7); i > 0; i--)
        {
            story.Add(DoSomething(game, random));
            // With no wait not a single frame passes, so the next act comes right on top of this
            // one.
            float wait = random.Next(5) switch
            {
                0 => 0,
                1 => .2f,
                2 => 1,
                3 => 3,
                _ => 7,
            };
            story.Add($"{wait} s");
            for (float time = 0; time < wait; time += Stretch.Frame)
            {
                game.Run(Stretch.Frame);
                game.Model.EventAggregator.DispatchAsyncEvents();
                // Listens in every frame, so that the backend keeps step with the game instead of
                // hearing everything at the end of the wait.
                backend.Listen();
                // An open speech is closed with a chance of one in twenty per frame, so it stays
                // open for a random while and sometimes through the next act.
                if (!((ILocationPopups)game).IsSpeechOpen || random.Next(20) > 0)
                    continue;
                story.Add("close");
                game.ClosePopup();
            }
        }
    }

    private static string DoSomething(Stretch game, Random random)
    {
        var hands = game.Hands.DraggableData;
        switch (random.Next(12))
        {
            // A quarter of all acts accept a quest, and the same quest may come up again.
            case 9 or 10 or 11:
                var quest = RandomQuests.All[random.Next(RandomQuests.All.Length)];
                game.Model.Process(new QuestAcceptInput(quest), GameModelContext.CommandProcessorType.Server);
                return $"accept {quest.Id}";
            case 0 or 1:
                // The taps with fixed places go to things that scripts listen to: this one to the
                // lever V1x2, which is twice as likely as the others, and those below to V3x1,
                // x0x3, $5x1 and T4x3.
                return Tap(1, 2);
            case 2:
                return Tap(3, 1);
            case 3:
                return Tap(0, 3);
            case 4:
                return Tap(5, 1);
            case 5:
                game.TalkTo("maud");
                return "talk";
            case 6:
                // The id keeps the place where the stone stood at first, so its present cell has
                // to be looked up before the player walks there.
                var stone = game.Location.GetPositionGrid(new("O2x3"));
                game.Do(
                    game.Walk(stone.X, stone.Z, InteractionAtTheEnd.Interact),
                    new ActorActionDragStart(
                        game.With,
                        game.QueueManager.GetTile(new("O2x3")),
                        game.Player,
                        game.Hands,
                        game.Feet,
                        skipSendToServerCommand: false
                    )
                );
                return "hold the stone";
            // Only while something is held that can move somewhere; otherwise the same number
            // falls through to the plain tap at 4 3.
            case 7 when hands is { Active: true } && hands.PushPositions.Concat(hands.PullPositions).ToArray() is { Length: > 0 } ways:
                var to = ways[random.Next(ways.Length)];
                // Drops what the player still had to do, so that the drag does not wait behind it.
                game.QueueManager.PlayerActionQueue.ClearQueue(false);
                game.Drag(to.X, to.Z);
                return $"drag it to {to.X} {to.Z}";
            case 7:
                return Tap(4, 3);
            default:
                return Tap(random.Next(RandomScript.Map[0].Length), random.Next(RandomScript.Map.Length));
        }

        string Tap(int x, int z)
        {
            game.Tap(x, z);
            return $"tap {x} {z}";
        }
    }

    /// <summary>Record by record, so that the difference can be read.</summary>
    private static string[] StateOf(Stretch side) =>
        [
            .. new[] { "Actors", "Tiles", "Actions" }
                .SelectMany(list => JsonNode.Parse(Json.Write(side.Location.SessionData))![list]!.AsArray())
                .Select(static record => record!.ToJsonString()),
            .. side.Model.MaterialsModelReadOnly.GetAllMaterials().Select(static m => $"{m}"),
            Json.Write(side.Model.QuestsModel.Data),
        ];
}
