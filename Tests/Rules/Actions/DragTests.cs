/*
 * Tests how far a held block may be pushed or pulled, what a drag costs and reports, and where it
 * ends when something cuts it short. Each test draws a small level as text rows in a Stretch,
 * takes hold of a block with Hold, moves it with Drag and lets the time pass with Rest or Run.
 * Hold has to come before Drag and needs the player beside the block. Read hands out the log
 * gathered since the last Read, so a bare Read after Hold keeps the grab out of the next
 * comparison.
 */
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;
using Xunit;

namespace Quarrymoor.Rules.Actions;

public sealed class DragTests
{
    /// <summary>
    /// The trailing separator lets this be repeated once per cell moved and be followed directly by
    /// the next log entry.
    /// </summary>
    private const string Cell = "Location:MoveDraggable, ";

    /// <summary>
    /// Writes x and z as two digits without a separator, so (3,0) becomes "30"; this is readable
    /// only while both stay below ten. The order is kept, and no cells give an empty text.
    /// </summary>
    private static string Cells(IEnumerable<GridPosition> cells) => string.Join(' ', cells.Select(c => $"{c.X}{c.Z}"));

    /// <summary>
    /// In "...@O." the block stands at 4 and the player at 3. Pulling can bring the block to 3, 2
    /// and 1, with the player ending at 0; cell 0 is missing from the list because the player would
    /// have to stand at -1. Heights hold one digit per cell: "000011" raises cell 4, so the block
    /// at 3 cannot be pushed at all.
    /// </summary>
    [Theory]
    [InlineData("@O..#", null, "20 30", "")] // nobody can step back out of the map
    [InlineData("...@O.", null, "50", "30 20 10")] // the last cell is needed to stand on
    [InlineData("..x@O#", null, "", "")]
    [InlineData(".x.@O.", null, "50", "30")]
    [InlineData("..@O.x", null, "40", "20 10")]
    [InlineData("..@O..", "000011", "", "20 10")] // a block climbs no step
    [InlineData("..@O..", "000001", "40", "20 10")]
    public void ABlockGoesAsFarAsItsWayAndThePlayersWayAreFree(string map, string? heights, string push, string pull)
    {
        var stretch = new Stretch([map], heights == null ? null : [heights]);
        var held = stretch.Hold($"O{map.IndexOf('O', StringComparison.Ordinal)}x0");
        Assert.Equal((push, pull), (Cells(held.PushPositions), Cells(held.PullPositions)));
        Assert.Equal("Location:GrabDraggable, player DragStart", stretch.Read());
    }

    /// <summary>Whoever shuts the way behind them may open the one before them.</summary>
    [Fact]
    public void ABlockCanBePulledIntoADeadEnd()
    {
        // Rows are listed from the highest z down, so the block in the first of two rows is O5x1.
        // The row below is walled under cells 0 to 3, which leaves the door D1x1 as the way out
        // once the block stands behind the player.
        var stretch = new Stretch(["$D.a@O..", "####...."], script: static rows =>
        {
            // The trigger lists the block alone, so the player stepping backwards over the area
            // first does not open the door.
            rows.AreaTriggers.Add(
                new()
                {
                    Id = "plate",
                    TriggerAreaIdRaw = "area",
                    EventRaw = "TriggerAreaWasEntered",
                    ActionsRaw = "[\"opens\"]",
                    DelaysRaw = "[0]",
                    SequenceRaw = "serial",
                    TileIdsRaw = "[\"O5x1\"]",
                }
            );
            rows.Actions.Add(
                new()
                {
                    Id = "opens",
                    NameString = "open_door",
                    TileIdRaw = "D1x1",
                }
            );
        });
        // The pull ends at 3 because the player then stands at 2, and the next step back would
        // need the cell of the closed door.
        Assert.Equal("41 31", Cells(stretch.Hold("O5x1").PullPositions));
        stretch.Drag(3, 1).Rest().Run(1);
        Assert.True(stretch.Location.IsPath(new("player"), stretch.Cell(1, 1), ignoreLastCostOfLastTile: true));
    }

    /// <summary>A whole puzzle: each block is taken from the side that its way needs.</summary>
    [Fact]
    public void EightStonesMakeRoomForEachOther()
    {
        // The bottom row is z 0, where the player starts at (1,0); the top row is z 5.
        var stretch = new Stretch(["######", "$O.O.$", "#..O.#", "#.O.O#", "#OOO.#", "#@####"]);
        // The order matters, as later moves take up blocks that earlier ones have placed: the
        // block put on (4,4) by the fourth move is fetched back by the eleventh.
        foreach (
            var (x, z, toX, toZ, pulls) in new[]
            {
                (1, 1, 1, 3, false),
                (2, 2, 3, 2, false),
                (3, 3, 4, 3, false),
                (3, 4, 4, 4, false),
                (1, 4, 2, 4, true),
                (3, 2, 2, 2, true),
                (1, 3, 1, 4, false),
                (2, 2, 1, 2, false),
                (2, 4, 2, 3, true),
                (2, 3, 1, 3, false),
                (4, 4, 3, 4, true),
                (3, 4, 3, 3, true),
            }
        )
        {
            // The player stands behind a pushed block and in front of a pulled one. Pushing (1,1)
            // to (1,3) gives dz 1 and side -1, so they stand at (1,0); pulling (1,4) to (2,4)
            // gives dx 1 and side 1, so they stand at (2,4).
            int dx = Math.Sign(toX - x),
                dz = Math.Sign(toZ - z),
                side = pulls ? 1 : -1;
            stretch.Do(stretch.Walk(x + side * dx, z + side * dz));
            stretch.Rest();
            // The block is looked up by its cell because its id keeps the start position however
            // far it has moved. The letter test passes over other tiles on the same cell.
            var block = stretch.Location.GetTileSessionDataOnGridPosition(x, z).Find(t => t.TileDefinitionId.Id[0] == 'O')!;
            var held = stretch.Hold(block.TileDefinitionId.Id);
            Assert.Contains(stretch.Cell(toX, toZ), pulls ? held.PullPositions : held.PushPositions);
            stretch.Drag(toX, toZ).Rest();
        }
        Assert.True(stretch.Location.IsPath(new("player"), stretch.Cell(5, 4), ignoreLastCostOfLastTile: true));
        Assert.Empty(stretch.Complaints);
    }

    [Fact]
    public void EachCellIsPaidAndTheBackendHearsOfItAtOnce()
    {
        var stretch = new Stretch(["@O....."]);
        int energy = stretch.Amount(MaterialIdEnum.ENERGY);
        stretch.Hold("O1x0");
        stretch.Read();
        // Three cells from 1 to 4 cost 6 energy, so 2 each, and the player ends one cell behind
        // the block.
        stretch.Drag(4, 0).Rest();
        Assert.Equal($"player DragPush, {Cell}{Cell}{Cell}Location:ReleaseDraggable", stretch.Read());
        Assert.Equal((energy - 6, "3 0"), (stretch.Amount(MaterialIdEnum.ENERGY), stretch.At));
        Assert.Equal(new TileId("g4x0"), stretch.Location.GetTileSessionData(new("O1x0"))!.Position);
        // No Read follows this Hold, so the grab and the start of the drag appear in the next
        // comparison.
        stretch.Hold("O1x0");
        stretch.Drag(2, 0).Rest();
        Assert.Equal($"Location:GrabDraggable, player DragStart, player DragPull, {Cell}{Cell}Location:ReleaseDraggable", stretch.Read());
        Assert.Equal("1 0", stretch.At);
        Assert.Null(stretch.Hands.DraggableData);
        Assert.Empty(stretch.Complaints);
    }

    /// <summary>
    /// At 2 energy a cell, 5 pays for two cells and leaves 1, so the block stops at 3. With 1 not
    /// even the first cell is paid, and no push is shown. In both cases the block is let go and the
    /// remainder stays with the player.
    /// </summary>
    [Theory]
    [InlineData(5, "3 0", $"player DragPush, {Cell}{Cell}out of energy, Location:ReleaseDraggable, player InteractDontKnow")]
    [InlineData(1, "1 0", "out of energy, Location:ReleaseDraggable, player InteractDontKnow")]
    public void WhoCannotPayForTheWholeWayGoesAsFarAsTheyCan(int energy, string block, string told)
    {
        var stretch = new Stretch(["@O....."]);
        stretch.Model.MaterialsModel.RemoveMaterial((int)MaterialIdEnum.ENERGY, stretch.Amount(MaterialIdEnum.ENERGY) - energy, default);
        stretch.Hold("O1x0");
        stretch.Read();
        stretch.Drag(4, 0).Rest();
        Assert.Equal(told, stretch.Read());
        Assert.Equal(block, stretch.Location.GetPositionGrid(new("O1x0")) is var p ? $"{p.X} {p.Z}" : "");
        Assert.Null(stretch.Hands.DraggableData);
        Assert.Equal(energy % 2, stretch.Amount(MaterialIdEnum.ENERGY));
    }

    [Fact]
    public void APlateOnTheWayAnswersTheBlockAlone()
    {
        // The area lies at 3. The block passes it on its way to 6 and the player passes it on the
        // way to 5, yet the action may count one call, since the trigger names the block alone.
        var stretch = new Stretch(["@O.a..."], script: rows =>
        {
            rows.AreaTriggers.Add(
                new()
                {
                    Id = "plate",
                    TriggerAreaIdRaw = "area",
                    EventRaw = "TriggerAreaWasEntered",
                    ActionsRaw = "[\"plate\"]",
                    DelaysRaw = "[0]",
                    SequenceRaw = "serial",
                    TileIdsRaw = "[\"O1x0\"]",
                }
            );
            // An action that calls an empty list changes nothing else, so its CalledCount serves
            // as a plain counter.
            rows.Actions.Add(
                new()
                {
                    Id = "plate",
                    NameString = "call_actions",
                    ActionIdsRaw = "[]",
                    DelaysRaw = "[]",
                    SequenceRaw = "serial",
                }
            );
        });
        stretch.Hold("O1x0");
        stretch.Read();
        stretch.Drag(6, 0).Rest(); // the block steps on and off, then the player does
        Assert.Equal($"player DragPush, {Cell}{Cell}{Cell}{Cell}{Cell}Location:ReleaseDraggable", stretch.Read());
        Assert.Equal(1, stretch.Location.GetActionModelReadOnly("plate")!.SessionData.CalledCount);
    }

    /// <summary>
    /// After .9 of the drag two cells are done. Leaving ends it there, with the block on g3x0; a
    /// tap lets the drag run to its end, five cells and g6x0.
    /// </summary>
    [Theory, InlineData(true, "g3x0", 2), InlineData(false, "g6x0", 5)]
    public void WhoeverLeavesOrTapsInTheMiddleHasPushedItUntilThere(bool leaves, string block, int told)
    {
        var stretch = new Stretch(["@O....."]);
        stretch.Hold("O1x0");
        stretch.Drag(6, 0).Run(.9f);
        if (leaves)
            stretch.QueueManager.Leave();
        else
            stretch.Tap(0, 0).Rest();
        Assert.Equal(told, stretch.Told.Count(static t => t == "Location:MoveDraggable"));
        Assert.Equal(new TileId(block), stretch.Location.GetTileSessionData(new("O1x0"))!.Position);
        Assert.Empty(stretch.Complaints);
    }

    [Fact]
    public void WhatIsHeldFastOnTheWayStaysWhereItHadCome()
    {
        var stretch = new Stretch(["@O....."]);
        stretch.Hold("O1x0");
        stretch.Drag(5, 0).Run(.5f);
        // The block is barred while the drag is running. The first cell stands, so it rests on
        // g2x0 with the player at 1, and the other three are dropped.
        stretch.Location.GetTileSessionData(new("O1x0"))!.IsDraggable = false;
        stretch.Rest();
        Assert.Equal("1 0", stretch.At);
        Assert.Equal(new TileId("g2x0"), stretch.Location.GetTileSessionData(new("O1x0"))!.Position);
    }

    /// <summary>A script has moved it while the player was on their way to it.</summary>
    [Fact]
    public void NobodyTakesHoldOfAStoneFromAfar()
    {
        // The free cell between player and block is what makes Hold return null, and no grab may
        // be reported either.
        var stretch = new Stretch(["@.O.."]);
        Assert.Null(stretch.Hold("O2x0"));
        Assert.DoesNotContain("GrabDraggable", stretch.Read());
    }
}
