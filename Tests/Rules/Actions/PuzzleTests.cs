/*
 * Tests each mechanism of the puzzles in a level of a few cells: mirrors, coloured glass, things
 * that block light, and ways that open and close. The light tests arrange the map, let the player
 * act, call Shine and then read the lamp and, through the triggers of LampOpens, the door. The way
 * tests leave the player out and send the commands straight to the location model, then ask which
 * cells can be reached. Maps are written with the top row first, so the last string is row 0.
 */
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;
using Xunit;
using Processor = Quarrymoor.Model.GameModelContext.CommandProcessorType;

namespace Quarrymoor.Rules.Actions;

/// <summary>One small level for each mechanism: what opens its way, and what does not.</summary>
public sealed class PuzzleTests
{
    private const Processor Here = Processor.Client;

    private static bool IsOpen(Stretch level, string door) => level.Location.GetTileSessionData(new(door))!.IsOpened;

    /// <summary>
    /// A lamp that has not been lit may have no list at all, so null counts as dark just as an
    /// empty list does.
    /// </summary>
    private static bool Burns(Stretch level, string lamp) => level.Location.GetTileSessionData(new(lamp))!.Activations is { Count: > 0 };

    /// <summary>The lamp opens the door as long as it burns.</summary>
    private static Action<LocationRows> LampOpens(string lamp, string door) =>
        rows =>
        {
            // Each event is paired with the action that undoes the other one. The strings also
            // serve as row ids, so LampOpens fits a level only once.
            foreach (var (what, action) in new[] { ("LaserTargetWasActivated", "open_door"), ("LaserTargetWasDeactivated", "close_door") })
            {
                rows.TileTriggers.Add(
                    new()
                    {
                        Id = what,
                        TileIdRaw = lamp,
                        EventRaw = what,
                        ActionsRaw = $"[\"{action}\"]",
                        DelaysRaw = "[0]",
                        SequenceRaw = "serial",
                    }
                );
                rows.Actions.Add(
                    new()
                    {
                        Id = action,
                        NameString = action,
                        TileIdRaw = door,
                    }
                );
            }
        };

    [Fact]
    public void AMirrorSendsLightAroundTheCornerWhenItLooksThere()
    {
        var level = new Stretch(["..D", "m.t", "s@."], script: LampOpens("t2x1", "D2x2"));
        // only light does that
        Assert.False(level.Shine().Location.ProcessLaserTargetActiveCommand(Here, new("t2x1"), new("left", new("s0x0"))));
        // One tap is one turn of the mirror at 0,1. Only after the second does it send the light
        // from s0x0 to the right, to the lamp at t2x1; the third turns it away again.
        foreach (bool lit in new[] { false, true, false })
        {
            level.Tap(0, 1).Rest();
            Assert.Equal((lit, lit), (Burns(level.Shine(), "t2x1"), IsOpen(level, "D2x2")));
        }
        // One lighting and one putting out over three turns: the refused command above leaves no
        // entry, and a turn that changes nothing for the lamp tells nothing.
        Assert.Equal(
            ["Location:ActivateLaserTarget", "Location:DeactivateLaserTarget"],
            level.Told.Where(static t => t.EndsWith("LaserTarget", StringComparison.Ordinal))
        );
        Assert.Empty(level.Complaints);
    }

    [Fact]
    public void GlassThatIsPushedIntoTheLightChangesIt()
    {
        // The light runs up column 0 from s0x0 to t0x2. The glass starts beside it, is pushed into
        // 0,1 and is then drawn back to 1,1.
        var level = new Stretch(["t..D", ".f@.", "s..."], script: LampOpens("t0x2", "D3x2"));
        Assert.True(IsOpen(level.Shine(), "D3x2"));
        level.Hold("f1x1");
        level.Drag(0, 1).Rest();
        Assert.False(IsOpen(level.Shine(), "D3x2")); // the light goes on, and is green
        level.Hold("f1x1");
        level.Drag(1, 1).Rest();
        Assert.True(IsOpen(level.Shine(), "D3x2"));
    }

    /// <summary>The backend lets a lamp burn only where it sees light reach it, so it must know where the glass is by then.</summary>
    [Fact]
    public void GlassThatIsPushedThroughTheLightPutsTheLampOutForAMoment()
    {
        var level = new Stretch(["..t..", "@f...", "..s.."]);
        level.Shine().Hold("f1x1");
        // Throws away what was told so far, so that the first lighting of the lamp is not counted
        // below.
        level.Read();
        // Shine is the only call in the loop, so it is also what moves time on. Light is thus
        // looked at all along the push and not just at its end.
        for (level.Drag(4, 1); !level.QueueManager.PlayerActionQueue.IsEmpty(); )
            level.Shine();
        // The glass goes from column 1 to 4 and crosses the light in column 2. Each move is told
        // before the lamp's change that follows from it: into 2, lamp out, on to 3, lamp on, on to
        // 4.
        Assert.Equal(
            "MoveLaserFilter, DeactivateLaserTarget, MoveLaserFilter, ActivateLaserTarget, MoveLaserFilter",
            string.Join(", ", level.Told.Where(static t => t.Contains("Laser")).Select(static t => t["Location:".Length..]))
        );
        Assert.Empty(level.Complaints);
    }

    /// <summary>
    /// The digits are the heights of column 0 from the lamp's row down to the source's. A lamp 2
    /// higher is still reached, one 3 higher is not, and neither is one behind a middle cell of 3.
    /// </summary>
    [Theory]
    [InlineData(".", "000", true)]
    [InlineData("M", "000", false)]
    [InlineData("D", "000", false)]
    [InlineData("O", "000", false)]
    [InlineData("x", "000", false)]
    [InlineData("w", "000", false)]
    [InlineData(".", "200", true)] // a step does not matter, a terrace does
    [InlineData(".", "030", false)]
    [InlineData(".", "300", false)]
    public void LightReachesALampUnlessSomethingIsInItsWay(string between, string heights, bool lit) =>
        Assert.Equal(lit, Burns(new Stretch(["t.", between + "v", "s@"], [.. heights.Select(static h => $"{h}0")]).Shine(), "t0x2"));

    private delegate bool Switch(IReadOnlyLocationModel location, TileId tile);

    /// <summary>
    /// In each map the player stands in column 0, the mechanism works on column 1, and column 2 is
    /// the goal. Opens and Closes must return true when the command is accepted. Water has the same
    /// command twice, because the valve's next position opens and closes the way by turns.
    /// </summary>
    private static readonly Dictionary<string, (string[] Map, string[]? Heights, string Tile, Switch Opens, Switch Closes)> Ways = new()
    {
        ["blocker"] = (
            ["@#."],
            null,
            "#1x0",
            static (l, t) => l.ProcessBlockerDeactivateCommand(Here, t),
            static (l, t) => l.ProcessBlockerActivateCommand(Here, t)
        ),
        ["fence"] = (
            ["@B."],
            null,
            "B1x0",
            static (l, t) => l.ProcessSetLinearBlockerStatesCommand(Here, t, [new() { Type = "right", IsWalkable = true }]),
            static (l, t) => l.ProcessSetLinearBlockerStatesCommand(Here, t, [new() { Type = "right", IsWalkable = false }])
        ),
        ["ladder"] = (
            ["@L."],
            ["005"],
            "L1x0",
            static (l, t) => l.ProcessLadderActivateCommand(Here, t),
            static (l, t) => l.ProcessLadderDeactivateCommand(Here, t)
        ),
        ["lift"] = (
            ["@l."],
            ["305"],
            "l1x0",
            static (l, t) => l.ProcessLifterAddHeightCommand(Here, t, 80),
            static (l, t) => l.ProcessLifterSetHeightCommand(Here, t, 0)
        ),
        ["water"] = (
            ["@w.v"],
            null,
            "v3x0",
            static (l, t) => l.ProcessSwitchValveToNextPositionCommand(Here, t),
            static (l, t) => l.ProcessSwitchValveToNextPositionCommand(Here, t)
        ),
    };
    /// <summary>
    /// The cases carry only names, and the delegates are looked up in the test; so xUnit can list
    /// each way as a case of its own.
    /// </summary>
    public static TheoryData<string> WayNames => [.. Ways.Keys];

    [Theory, MemberData(nameof(WayNames))]
    public void AWayIsOpenAsLongAsItsMechanismSaysSo(string name)
    {
        var (map, heights, tile, opens, closes) = Ways[name];
        var level = new Stretch(map, heights);
        // Opening a second time shows that closing leaves the mechanism usable. For the lift, 80
        // is added, the height is set to 0, and adding 80 gives 80 again, not 160.
        foreach (bool open in new[] { true, false, true })
        {
            Assert.True((open ? opens : closes)(level.Location, new(tile)));
            Assert.Equal(open, level.Location.GetCellsInReach().Any(static c => c is { X: 2, Z: 0 }));
        }
    }
}
