/*
 * Sets a script against something else that acts on the same object: the player's hands, the
 * player's tap or a second script. Each test builds a Stretch with its own action rows, starts the
 * player's part or a first script, lets Do start a row directly without a trigger, and steps time
 * until things settle. The checks then compare the model's session data with what the movable
 * components show, since the two can come apart when actions overlap. Tile ids are made of the map
 * letter, the column and the row counted from the bottom, so O1x1 is in the middle one of three
 * rows.
 */
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;
using Xunit;

namespace Quarrymoor.Rules.Actions;

/// <summary>Two want the same thing at the same time.</summary>
public sealed class MeetingTests
{
    /// <summary>The stone goes where the script wants it, nobody drags it from afar, and the player's hands are free.</summary>
    [Theory]
    [InlineData("move_draggable", 0f), InlineData("move_draggable", .5f)]
    [InlineData("draggable_move_by_actor", 0f), InlineData("draggable_move_by_actor", .5f)]
    public void AStoneThatAScriptTakesAwayIsHeldNoLonger(string name, float dragged)
    {
        // One row serves both action names: the stone is to end on g4x2, and where maud moves it
        // she is sent to g5x2 beside it.
        var stretch = new Stretch([".......", "@O.....", "....M.."], script: rows => rows.Actions.Add(
                new()
                {
                    Id = "take",
                    NameString = name,
                    TileIdRaw = "O1x1",
                    DestinationTileIdRaw = "g4x2",
                    ActorIdRaw = "maud",
                    ActorDestinationTileIdRaw = "g5x2",
                }
            ));
        stretch.Hold("O1x1");
        // With 0 the stone is only held when the script begins; with .5 it is already being
        // dragged towards column 5.
        if (dragged > 0)
            stretch.Drag(5, 1).Run(dragged);
        Do(stretch, "take");
        stretch.Run(4);
        stretch.Rest();
        var stone = stretch.Location.GetTileSessionData(new("O1x1"))!;
        Assert.Equal((new TileId("g4x2"), null), (stone.Position, stone.GrabbedBy));
        Assert.Equal(stretch.Cell(4, 2), stretch.QueueManager.GetTile(stone.TileDefinitionId).GetLevelComponentMovable().GetTilePosition());
        Assert.Null(stretch.Hands.DraggableData);
        // The release must be told once, though both the script and the interrupted drag could end
        // the hold.
        Assert.Single(stretch.Told, "Location:ReleaseDraggable");
        Assert.Empty(stretch.Complaints);
    }

    /// <summary>It stood in somebody's hands when they left. They hold it again only if it is still there.</summary>
    [Theory, InlineData(null, true), InlineData("move_draggable", false), InlineData("lock", false), InlineData("enter elsewhere", false)]
    public void WhoComesBackHoldsWhatIsStillInTheirHands(string? meanwhile, bool holds)
    {
        // The cases without a script of their own still run a row, "unlock", so that each case
        // takes the same steps.
        var stretch = new Stretch([".@O....."], script: rows => rows.Actions.Add(
                new()
                {
                    Id = "take",
                    NameString = meanwhile is null or "enter elsewhere" ? "unlock" : meanwhile,
                    TileIdRaw = "O2x0",
                    DestinationTileIdRaw = "g6x0",
                }
            ));
        stretch.Hold("O2x0");
        // Only the hands are emptied here, not GrabbedBy in the session data; that is what
        // RestoreDraggingActor has to go by later.
        stretch.Hands.SetDraggableData(null); // the screen is another one
        Do(stretch, "take");
        if (meanwhile == "enter elsewhere")
            stretch.Feet.SetPosition(new(7, 0, 0));
        // The location is set up again before the hold is restored, because the restoring must
        // judge where stone and player stand now.
        stretch.QueueManager.InitializeLocation(stretch.Location);
        stretch.QueueManager.RestoreDraggingActor();
        stretch.Rest();
        Assert.Equal(holds, stretch.Hands.DraggableData != null);
        // Hands and session data must agree: a hold that is refused also has to clear GrabbedBy,
        // or the stone would count as held by somebody with empty hands.
        Assert.Equal(holds, stretch.Location.GetTileSessionData(new("O2x0"))!.GrabbedBy != null);
        Assert.Empty(stretch.Complaints);
    }

    /// <summary>The script turns a stone while the player is on their way to do it.</summary>
    [Fact]
    public void AStoneIsSeenAsBothHaveTurnedIt()
    {
        var stretch = new Stretch(["@......T"], script: static rows => rows.Actions.Add(
                new()
                {
                    Id = "turn",
                    NameString = "rotate_to",
                    TileIdRaw = "T7x0",
                    RotationDirectionRaw = "right",
                    RotationSteps = 1,
                }
            ));
        // The tap sends the player off from the far end, so the script's turn comes before theirs.
        // The two quarter turns add up: from left (-90) over 0 to right (90).
        stretch.Tap(7, 0);
        Do(stretch, "turn");
        stretch.Rest();
        Assert.Equal("right", stretch.Location.GetTileSessionData(new("T7x0"))!.Rotation);
        Assert.Equal(90, stretch.QueueManager.GetTile(new("T7x0")).GetLevelComponentMovable().GetRotationEuler().Y, .01f);
        Assert.Empty(stretch.Complaints);
    }

    /// <summary>A second script begins before the first one has shown all it did: what is seen at the end is what the model says.</summary>
    [Fact]
    public void TheLaterScriptIsSeen()
    {
        var stretch = new Stretch(["@T", "vw"], script: static rows =>
        {
            // The map's own tile rows must exist before the script is run, or Find would give null
            // here. The first "fill" takes the water to 3, the second to 2.5.
            rows.Tiles.Find(static t => t.IdRaw == "v0x0")!.WaterHeightsRaw = "[0,3,2.5]";
            rows.Tiles.Find(static t => t.IdRaw == "v0x0")!.WaterValveLastPosition = 3;
            rows.Actions.Add(
                new()
                {
                    Id = "fill",
                    NameString = "switch_water_valve_to_next_position",
                    TileIdRaw = "v0x0",
                }
            );
            // Three quarters and then one make a full circle, so the stone must end as it began,
            // at left, which is -90.
            foreach (int quarters in new[] { 1, 3 })
                rows.Actions.Add(
                    new()
                    {
                        Id = $"turn{quarters}",
                        NameString = "rotate_to",
                        TileIdRaw = "T1x1",
                        RotationDirectionRaw = "right",
                        RotationSteps = quarters,
                    }
                );
        });
        Do(stretch, "fill");
        Do(stretch, "turn3");
        stretch.Run(.7f);
        Do(stretch, "fill");
        Do(stretch, "turn1");
        stretch.Run(.1f);
        float water = stretch.QueueManager.GetTile(new("w1x0")).GetLevelComponentMovable().GetPosition().Y;
        // After .8 seconds the water is still low on its way up. A view that jumped to 3 or 2.5
        // when the second script began would fall outside this range.
        Assert.InRange(water, .7f, 1); // no jump
        stretch.Run(4);
        Assert.Equal(2.5f, stretch.QueueManager.GetTile(new("w1x0")).GetLevelComponentMovable().GetPosition().Y, 1e-4f);
        Assert.Equal("left", stretch.Location.GetTileSessionData(new("T1x1"))!.Rotation);
        Assert.Equal(-90, stretch.QueueManager.GetTile(new("T1x1")).GetLevelComponentMovable().GetRotationEuler().Y, .01f);
        Assert.Empty(stretch.Complaints);
    }

    /// <summary>Light waits for it. The later turn may also be none.</summary>
    [Theory, InlineData(0, 90), InlineData(1, -180)]
    public void WhatASecondScriptTurnsStandsOnlyWhenBothAreDone(int more, int yaw)
    {
        // The ids carry the number of quarters, so more must differ from 2 to keep them distinct.
        // Starting from -90, two quarters and none give 90, while two and one give 180, read as
        // -180.
        var stretch = new Stretch(["@T"], script: rows => rows.Actions.AddRange(
                new[] { 2, more }.Select(static quarters => new LocationActionDefinition
                {
                    Id = $"turn{quarters}",
                    NameString = "rotate_to",
                    TileIdRaw = "T1x0",
                    RotationDirectionRaw = "right",
                    RotationSteps = quarters,
                })
            ));
        var stands = new List<float>();
        var stone = stretch.QueueManager.GetTile(new("T1x0")).GetLevelComponentMovable();
        // Each event notes the yaw shown at that moment, so the list records both how often the
        // model announced a turn and how far the view had come.
        stretch
            .Location.GetEventAggregator()
            .Register<LocationModel.LocationModelTileRotationChangedEvent>(_ => stands.Add(MathF.Round(stone.GetRotationEuler().Y)));
        Do(stretch, "turn2");
        stretch.Run(.2f);
        Do(stretch, $"turn{more}");
        stretch.Run(4);
        // One entry means that the first turn, overtaken after .2 seconds, was not announced on
        // its own; its yaw shows that both turns were complete by then.
        Assert.Equal([yaw], stands);
    }

    /// <summary>
    /// Starts a queue of one row with no delay. It returns at once, and the effects that take time
    /// need Run or Rest afterwards.
    /// </summary>
    private static void Do(Stretch stretch, string row) =>
        stretch.QueueManager.CreateAndStartActionsQueue(new([row], [0f], default), null, null);
}
