/*
 * Plays walks on drawn maps and compares where the bodies end, which commands went out and which
 * scripts ran. The model puts a walker at the goal as soon as the walk begins, while the body
 * follows cell by cell, and most cases here turn on that difference. Some change the way while
 * somebody is on it, others let scripts move people or count who crosses a trigger area. Each test
 * taps or starts a script, steps time with Run or Rest, and then reads the Stretch.
 */
using Quarrymoor.Model;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;
using Xunit;

namespace Quarrymoor.Rules.Actions;

public sealed class WalkTests
{
    /// <summary>What a tap on the far end leads to when something happens after one and a half cells.</summary>
    public static TheoryData<string, string, Action<Stretch>, string, string> Interruptions =>
        new()
        {
            { "nothing happens", "@....", static _ => { }, "4 0", "Location:MoveTo" },
            { "a side is shut behind the player", "@B...", static s => Shut(s, "B1x0"), "4 0", "Location:MoveTo" },
            { "a side is shut before them", "@.B..", static s => Shut(s, "B2x0"), "2 0", "Location:MoveTo" },
            { "somebody steps into the way", "@....|....M", static s => Send(s, 3, 0), "2 0", "Location:MoveTo" },
            {
                "and out of it again",
                "@....|....M",
                static s =>
                {
                    // Both moves come before the next frame, so the cell is free again when the
                    // player looks at the way once more, and the walk goes on to its end.
                    Send(s, 3, 0);
                    Send(s, 4, 1);
                },
                "4 0",
                "Location:MoveTo"
            },
            { "the player wants to go back", "@....", static s => s.Tap(0, 0), "0 0", "Location:MoveTo, Location:MoveTo" },
            {
                "the script stops them",
                "@....",
                static s =>
                {
                    // The player is stopped between cells 1 and 2 and is expected at 2: a step
                    // once begun is finished, as when the way is blocked.
                    var stop = new ActorActionTurnToCamera(s.With, s.Feet, 0);
                    stop.Execute(false);
                    s.QueueManager.StopPlayer(stop);
                },
                "2 0",
                "Location:MoveTo"
            },
            { "a wall was there from the start", "@.#.x", static _ => { }, "0 0", "no way to 4 0" },
            { "a stone stands there that can be pushed", "@.O..", static _ => { }, "0 0", "O2x0 is in the way, no way to 4 0" },
        };

    /// <summary>
    /// Shuts the side between the barrier's cell and the next one to the right. For B2x0 that is
    /// between 2 and 3, so the player ends at 2; B1x0 is already passed on that side and changes
    /// nothing.
    /// </summary>
    private static void Shut(Stretch s, string barrier) =>
        ((LocationModel)s.Location).ModifyTile(new(barrier), static t =>
            t.SetLinearBlockerAndLadderWalkability(LinearBlockerAndLadderTypeEnum.right, false)
        );

    /// <summary>
    /// Teleporting puts Maud on the cell within the model at once, so the very next look at the way
    /// finds her there.
    /// </summary>
    private static void Send(Stretch s, int x, int z) =>
        s.Location.ProcessMoveToPositionCommand(GameModelContext.CommandProcessorType.Client, s.Cell(x, z), new("maud"), teleport: true);

    [Theory, MemberData(nameof(Interruptions))]
    public void TheWayIsLookedAtWithEveryStep(string why, string map, Action<Stretch> happens, string end, string told)
    {
        // The cases write the row z = 0 first, but Stretch takes its last string for that, hence
        // the reversal: "@....|....M" has Maud at 4,1.
        var stretch = new Stretch(map.Split('|').Reverse().ToArray());
        stretch.Tap(4, 0).Run(1.5f);
        happens(stretch);
        stretch.Rest();
        // The reason stands on both sides so that a failure names its case; it cannot cause one
        // itself.
        Assert.Equal((why, end, told), (why, stretch.At, stretch.Read()));
        Assert.Empty(stretch.Complaints);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void LaddersAreClimbedBesideTheLowerCell(bool up)
    {
        // Going up, the floor rises from 0 to 7 fifths, 1.4 cells, past the ladder in cell 1.
        // Going down, the ladder is in cell 0 and the player starts on the high side.
        var stretch = new Stretch([up ? "@L." : "L.@"], [up ? "007" : "077"]);
        stretch.Tap(up ? 2 : 0, 0);
        var heights = new List<(float X, float Y)>();
        // A hundred frames are 6.25 seconds. The position is noted after each one, so the climb
        // can be judged by its path and not only by its end.
        for (int i = 0; i < 100; i++)
        {
            stretch.Run(Stretch.Frame);
            heights.Add((stretch.Feet.GetPosition().X, stretch.Feet.GetPosition().Y));
        }
        Assert.Equal(up ? "2 0" : "0 0", stretch.At);
        var onTheLadder = heights.FindAll(h => h.Y is > 0 and < 1.4f);
        // 1.4 / 0.75 is about 1.87 seconds, or just under 30 frames. The range leaves room for the
        // frames at the two ends, which the filter on height may leave out.
        Assert.InRange(onTheLadder.Count, 28, 31); // 1.4 cells at 0.75 a second
        // During the whole climb x stays .005 from the middle of the ladder's cell, 1 going up and
        // 0 going down; all movement is in height.
        Assert.All(onTheLadder, h => Assert.Equal(up ? 1.005f : .005f, h.X, 3));
    }

    [Fact]
    public void TheScriptPutsPeopleWhereItWantsThem()
    {
        // Maud starts at 0,1 with a wall at 2,1 in her row, so her way to 4,0 leads through the
        // lower row. The two seconds played below leave her still walking.
        var stretch = new Stretch(["M.#..", "@...."], script: rows =>
        {
            rows.Actions.Add(
                new()
                {
                    Id = "slow",
                    NameString = "move_actor",
                    ActorIdRaw = "maud",
                    TileIdRaw = "g4x0",
                    PayloadRaw = """{"Skippable":true}""",
                }
            );
            rows.Actions.Add(
                new()
                {
                    Id = "back",
                    NameString = "move_actor",
                    ActorIdRaw = "maud",
                    TileIdRaw = "g0x1",
                }
            );
            rows.Actions.Add(
                new()
                {
                    Id = "gone",
                    NameString = "move_and_deactivate_actor",
                    ActorIdRaw = "maud",
                    TileIdRaw = "g4x1",
                    PayloadRaw = """{"Teleport":true}""",
                }
            );
        });
        void Start(string id) => stretch.QueueManager.CreateAndStartActionsQueue(new([id], [0], default), null, null);
        Start("slow");
        stretch.Run(2);
        Assert.False(stretch.Location.PathfindingModel.IsPositionWalkable(new(4, 0, 0), ActorTypeEnum.Player)); // her goal is taken
        stretch.Tap(4, 0).Rest();
        Assert.Equal("no way to 4 0", stretch.Read());
        Start("back"); // the first walk makes room at once
        stretch.Run(.25f);
        // The first walk is skippable, so starting the second sets her body down at the first
        // goal, even though she had not got there. After four frames she has not yet left that
        // cell.
        Assert.Equal("4 0", stretch.At_("maud"));
        stretch.Run(6);
        // Body and model are compared separately, since the model alone would be right even if she
        // had never walked.
        Assert.Equal(("0 1", "g0x1"), (stretch.At_("maud"), stretch.Actor("maud").SessionData.CurrentActiveTileDefinitionId.Id));
        Start("gone");
        stretch.Run(1);
        Assert.Equal(("4 1", false), (stretch.At_("maud"), stretch.Actor("maud").SessionData.Active));
        Assert.Equal("", stretch.Read()); // the backend plays the same script
        Assert.Empty(stretch.Complaints);
    }

    /// <summary>A script counts who comes into the area and who leaves it.</summary>
    private static void Count(LocationRows rows)
    {
        // Trigger and action share an id, "in" or "out", and each trigger starts the action of its
        // own name.
        foreach (var (what, id) in new[] { ("TriggerAreaWasEntered", "in"), ("TriggerAreaWasLeft", "out") })
        {
            rows.AreaTriggers.Add(
                new()
                {
                    Id = id,
                    TriggerAreaIdRaw = "area",
                    EventRaw = what,
                    ActionsRaw = $"[\"{id}\"]",
                    DelaysRaw = "[0]",
                    SequenceRaw = "serial",
                    TileIdsRaw = null,
                }
            );
            // An action that calls no others changes nothing in the location, but its CalledCount
            // still goes up, and that is what Counted reads.
            rows.Actions.Add(
                new()
                {
                    Id = id,
                    NameString = "call_actions",
                    ActionIdsRaw = "[]",
                    DelaysRaw = "[]",
                    SequenceRaw = "serial",
                }
            );
        }
    }

    private static (int In, int Out) Counted(Stretch stretch)
    {
        int Ran(string id) => stretch.Location.GetActionModelReadOnly(id)!.SessionData.CalledCount;
        return (Ran("in"), Ran("out"));
    }

    [Fact]
    public void AreasAnswerWhoeverPasses()
    {
        // The area is one cell in the middle of the way, so it is both entered and left before the
        // digging starts.
        var stretch = new Stretch(["@.a.x"], script: Count);
        stretch.Tap(4, 0).Rest();
        Assert.Equal(
            ("Location:MoveTo, Location:MoveTo, Location:DestroyTile, player Dig, x4x0 Dig", (1, 1)),
            (stretch.Read(), Counted(stretch))
        );
    }

    /// <summary>The model has them there already, so that no command moves them.</summary>
    [Fact]
    public void WhoArrivesInAnAreaEntersItOnce()
    {
        var stretch = new Stretch(["@aa."], script: rows =>
        {
            // The cell with '@' can't carry an 'a', so it is added to the area by hand. The area
            // then covers cells 0 to 2, and only cell 3 is outside.
            rows.TriggerAreaTiles.Add(new() { TileIdRaw = "g0x0", TriggerAreaIdRaw = "area" });
            rows.Tiles.Add(
                new()
                {
                    IdRaw = "door",
                    LocationIdRaw = "stretch",
                    TileTypeRaw = (int)TileTypeEnum.Entrance,
                }
            );
            Count(rows);
        });
        // Areas noted so far are forgotten, so the update that follows has to find the player's
        // own cell without any walk.
        stretch.Player.ResetTriggerAreas();
        stretch.Do(new ActorActionUpdateTriggerAreas(stretch.With, stretch.Player, stretch.Feet));
        stretch.Rest();
        Assert.Equal((1, 0), Counted(stretch));
        // From cell 0 to cell 2 the player stays inside, so nothing may be counted; only the next
        // tap, to cell 3, leaves the area.
        stretch.Tap(2, 0).Rest();
        Assert.Equal((1, 0), Counted(stretch));
        stretch.Tap(3, 0).Rest();
        Assert.Equal((1, 1), Counted(stretch));
    }

    /// <summary>The script has the player walk; what is tapped meanwhile waits, and only the last wish counts.</summary>
    [Fact]
    public void OnlyTheLastWishIsRemembered()
    {
        var stretch = new Stretch([".....", "@...."], script: rows => rows.Actions.Add(
                new()
                {
                    Id = "walk",
                    NameString = "move_actor",
                    ActorIdRaw = "player",
                    TileIdRaw = "g3x0",
                }
            ));
        stretch.QueueManager.CreateAndStartActionsQueue(new(["walk"], [0], default), null, null);
        stretch.Run(1);
        // Half a second later this wish is replaced by the tap on 4,0, while the script's walk to
        // 3,0 is still under way.
        stretch.Tap(0, 1).Run(.5f);
        stretch.Tap(4, 0).Rest();
        // Path keeps only the last path shown. It starts at 3,0, the end of the script's walk, and
        // goes straight to 4,0, with no trace of the wish for 0,1.
        Assert.Equal(("4 0", "3,0:90 4,0:90"), (stretch.At, stretch.Path));
    }
}
