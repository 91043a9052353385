/*
 * Plays short scenes in which a lever starts scripted moves while the player is busy, and checks
 * that a backend following the commands reaches the same state. Play is the common path: it writes
 * the triggers and rows into two equal levels, pulls the lever, carries out the player's deeds
 * frame by frame, leaves, and compares both models. It returns the played level, on which each
 * test checks its own outcome. The last test does without lever and backend and starts its row
 * directly, since it looks only at where the player's body stands.
 */
using Quarrymoor.Client.Backend;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;
using Xunit;

namespace Quarrymoor.Rules.Actions;

/// <summary>Scripts move people and stones while the player does something else, and the backend sees the same.</summary>
public sealed class MovedByScriptTests
{
    /// <summary>
    /// In seconds. Soon is the time given to the pull of the lever; Long is meant to outlast the
    /// moves that a test lets finish.
    /// </summary>
    private const float Soon = .5f,
        Long = 8;

    /// <summary>
    /// The actor is maud unless a caller sets another one afterwards, as the tests that lead the
    /// player do.
    /// </summary>
    private static LocationActionDefinition Step(string id, string name, string? tile = null) =>
        new()
        {
            Id = id,
            NameString = name,
            TileIdRaw = tile,
            ActorIdRaw = "maud",
        };

    /// <param name="steps">what the lever begins, and when</param>
    /// <param name="deeds">what the player does after pulling it, and when they leave</param>
    private static Stretch Play(
        string[] map,
        (string Id, float Delay)[] steps,
        Action<LocationRows> script,
        params (Action<Stretch> Do, float Seconds)[] deeds
    )
    {
        // Ids and delays are written as two lists matched by position, so both must come from
        // steps in the same order. The sequence is parallel: each delay counts from the pull and
        // not from the end of the step before.
        void Write(LocationRows rows)
        {
            rows.TileTriggers.Add(
                new()
                {
                    Id = "lever",
                    TileIdRaw = "V1x0",
                    EventRaw = "LeverWasEnabled",
                    ActionsRaw = Json.Write(steps.Select(static s => s.Id)),
                    DelaysRaw = Json.Write(steps.Select(static s => s.Delay)),
                    SequenceRaw = "parallel",
                }
            );
            rows.AreaTriggers.Add(
                new()
                {
                    Id = "area",
                    TriggerAreaIdRaw = "area",
                    EventRaw = "TriggerAreaWasEntered",
                    ActionsRaw = """["reached"]""",
                    DelaysRaw = "[0]",
                    SequenceRaw = "serial",
                }
            );
            // This row is there to be counted: Reached reads how often the area trigger has called
            // it.
            rows.Actions.Add(Step("reached", "player_actor_stop"));
            script(rows);
        }
        // The same writer fills both levels, because the backend can reach the same result only if
        // it starts from the same rows.
        Stretch game = new(map, script: Write),
            there = new(map, script: Write);
        var backend = new FollowingBackend(there, beginsAnew: true);
        game.Model.InjectNetworkProcessor(new CommandReporter(backend));
        // The pull comes first and takes Soon, so the first listed deed begins at .5 seconds. A
        // deed listed after one of 3 seconds begins at 3.5, which is how the delays below are
        // matched to the player's doings.
        foreach (var (act, seconds) in deeds.Prepend((static s => s.Tap(1, 0), Soon)))
        {
            act(game);
            for (float time = 0; time < seconds; time += Stretch.Frame)
            {
                game.Run(Stretch.Frame);
                backend.Listen();
            }
        }
        game.QueueManager.Leave();
        backend.End();
        // Refusal is checked first, since its message tells the story of the commands and explains
        // a later difference better than two long texts would.
        Assert.False(backend.HasRefused, string.Join('\n', backend.Story));
        Assert.Equal(Json.Write(game.Location.SessionData), Json.Write(there.Location.SessionData));
        // Materials are kept outside the location's session data, so they need a comparison of
        // their own.
        Assert.Equal(game.Model.MaterialsModelReadOnly.GetAllMaterials(), there.Model.MaterialsModelReadOnly.GetAllMaterials());
        Assert.Empty(game.Complaints);
        return game;
    }

    private static int Reached(Stretch game) => game.Location.GetActionModelReadOnly("reached")!.SessionData.CalledCount;

    /// <summary>Maud takes a stone onto a plate, or the player is led there, while the player wants to go elsewhere.</summary>
    [Theory, InlineData("draggable_move_by_actor"), InlineData("move_actor")]
    public void WhatIsMovedOntoAPlateIsAnswered(string name)
    {
        var game = Play(
            ["........", "@V.OMa.."],
            [("go", 0)],
            rows =>
            {
                // For move_actor the tile is the goal itself, the plate on g5x0; for the other
                // action it is the stone, which goes to g5x0 while maud is sent on to g6x0.
                var step = Step("go", name, name == "move_actor" ? "g5x0" : "O3x0");
                step.ActorIdRaw = name == "move_actor" ? "player" : "maud";
                step.DestinationTileIdRaw = "g5x0";
                step.ActorDestinationTileIdRaw = "g6x0";
                rows.Actions.Add(step);
            },
            (static s => s.Tap(2, 0), .25f),
            (static s => s.Tap(0, 0), Long)
        );
        // Once and not twice: the player's own taps, which pull against the script, must neither
        // suppress the answer nor repeat it.
        Assert.Equal(1, Reached(game));
    }

    /// <summary>The script locks the stone on its way. Each cell that it has reached costs two.</summary>
    [Fact]
    public void ALockedStoneIsPushedNoFurther()
    {
        int before = 0;
        // The push begins at 3.5 seconds and the lock comes about 4.5 seconds after the pull, so
        // it meets the stone roughly one second into its way.
        var game = Play(
            ["..O.......", "@V........"],
            [("hold", 4.5f)],
            static rows => rows.Actions.Add(Step("hold", "lock", "O2x1")),
            (static s => s.Tap(1, 1), 3),
            (
                s =>
                {
                    // Read only when the push begins, so that what was spent before it is not
                    // counted.
                    before = s.Amount(MaterialIdEnum.ENERGY);
                    s.Hold("O2x1");
                    s.Drag(8, 1);
                },
                Long
            )
        );
        var stone = game.Location.GetTileSessionData(new("O2x1"))!;
        // The stone starts in column 2 and was to go to 8, six cells away. One to five means that
        // it did move and was stopped before its goal.
        int cells = game.Location.GetPositionGrid(stone.Position!).X - 2;
        Assert.InRange(cells, 1, 5);
        // A stone stopped in column 4 has gone two cells and must have cost four. A cell that was
        // paid for but not reached, or the reverse, would break this.
        Assert.Equal((2 * cells, null), (before - game.Amount(MaterialIdEnum.ENERGY), stone.GrabbedBy));
        // What is shown must have come to rest in the model's cell, not halfway to the next.
        Assert.Equal(2 + cells, stone.ReferenceToTile!.GetLevelComponentMovable().GetTilePosition().X);
    }

    /// <summary>The script leads the player away, alone or with another stone: what they were pushing stays where it had come to.</summary>
    [Theory, InlineData("move_actor"), InlineData("draggable_move_by_actor")]
    public void WhoeverIsLedAwayLetsGo(string name)
    {
        var game = Play(
            ["..O.......", "@V.....O.."],
            [("go", 4.2f)],
            rows =>
            {
                // Either way the player must end on g3x0: as the goal of move_actor, or as the
                // place beside the way of the second stone, which goes from O7x0 to g8x0.
                var step = Step("go", name, name == "move_actor" ? "g3x0" : "O7x0");
                step.ActorIdRaw = "player";
                step.DestinationTileIdRaw = "g8x0";
                step.ActorDestinationTileIdRaw = "g3x0";
                rows.Actions.Add(step);
            },
            (static s => s.Tap(1, 1), 3),
            (
                static s =>
                {
                    s.Hold("O2x1");
                    s.Drag(8, 1);
                },
                Long
            )
        );
        var stone = game.Location.GetTileSessionData(new("O2x1"))!;
        Assert.Equal(("3 0", null, null), (game.At, game.Hands.DraggableData, stone.GrabbedBy));
        // Column 3 at least shows that the push had begun, and 6 at most that it ended before its
        // goal in column 8.
        Assert.InRange(game.Location.GetPositionGrid(stone.Position!).X, 3, 6);
    }

    /// <summary>The queue has gone on after a moment, the player after another: who was sent somewhere arrives all the same.</summary>
    [Theory, InlineData(0), InlineData(1)]
    public void WhoRunsOnBesideTheirQueueArrives(int times)
    {
        var game = Play(
            ["@V..M...."],
            [("go", 0)],
            rows =>
            {
                var step = Step("go", "move_actor", "g8x0");
                (step.PayloadRaw, step.ActionRunCount) = ("""{"IsDurationOverride":true,"DurationOverride":0.2}""", times);
                rows.Actions.Add(step);
            },
            (static _ => { }, 1)
        );
        Assert.Equal("g8x0", game.Actor("maud").SessionData.CurrentActiveTileDefinitionId.Id);
    }

    /// <summary>Whichever begins later has the last word, also when the player leaves before either is over.</summary>
    [Theory]
    [InlineData(0, 1, Long, "g8x0"), InlineData(1, 0, Long, "g2x0")]
    [InlineData(0, 1, 1, "g8x0"), InlineData(1, 0, 1, "g2x0")]
    [InlineData(0, 3, 1, "g8x0"), InlineData(3, 0, 1, "g2x0")]
    [InlineData(0, 1, Long, "g8x0", true), InlineData(1, 0, 1, "g2x0", true)]
    public void TheLaterOfTwoWalksCounts(float left, float right, float leaves, string end, bool runOn = false)
    {
        // The lever is pulled at 0 and the player leaves at .5 plus leaves. With delays 0 and 3
        // and leaves 1 they are gone at 1.5 seconds, before the second walk has begun, and it must
        // still decide where maud ends.
        var game = Play(
            ["@V..M...."],
            [("left", left), ("right", right)],
            rows =>
            {
                foreach (var (way, to) in new[] { ("left", "g2x0"), ("right", "g8x0") })
                {
                    var step = Step(way, "move_actor", to);
                    // With the override neither walk is held by its queue any longer, so the later
                    // one has to end a walk that no queue is waiting for.
                    step.PayloadRaw = runOn ? """{"IsDurationOverride":true,"DurationOverride":0.2}""" : null;
                    rows.Actions.Add(step);
                }
            },
            (static _ => { }, leaves)
        );
        Assert.Equal(end, game.Actor("maud").SessionData.CurrentActiveTileDefinitionId.Id);
    }

    /// <summary>The lift begins to rise before, in or after the last step onto it.</summary>
    [Fact]
    public void WhoeverComesOntoALiftStandsOnIt()
    {
        // Sixteen starts from 0 to 3.75 seconds, each in a new level, so that the rise falls
        // before, into and after the last step.
        for (float begins = 0; begins < 4; begins += .25f)
        {
            var stretch = new Stretch(["@..l"], script: rows =>
            {
                var step = Step("rise", "add_height", "l3x0");
                step.Height = 30;
                rows.Actions.Add(step);
            });
            stretch.Tap(3, 0).Run(begins);
            stretch.QueueManager.CreateAndStartActionsQueue(new(["rise"], [0], default), null, null);
            stretch.Run(Long);
            // A height of 30 in the row is .3 in the world. The start time stands on both sides
            // only to name the failing round.
            Assert.Equal((begins, "3 0", .3f), (begins, stretch.At, MathF.Round(stretch.Feet.GetPosition().Y, 3)));
        }
    }
}
