/*
 * Tries a combination lock through its popup, and checks that a raft in the same room follows its
 * pond. The constructor puts the art into the host before the room is created, waits until the
 * room stands, and opens the popup, so a test finds the wheels ready. xUnit makes a new instance
 * for each test case, so nothing that one of them turns or opens reaches the next.
 */
using Quarrymoor.Art;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Places;
using Quarrymoor.Ui.Dials;
using Xunit;

namespace Quarrymoor.Scenes.Location;

/// <summary>A lock with wheels, and what else stands in that room.</summary>
public sealed class DialTests : IDisposable
{
    private readonly HeadlessHost _run = new();
    private readonly LocationPlay _play;
    private readonly CombinationLockPopupBehaviour _popup;

    public DialTests()
    {
        ArtCatalogue.AddTo(_run.Host, TestContent.Folder);
        _play = new(_run.Host.Create("Test"), TestContent.LightRoom);
        _run.RunUntil(() => _play.View.IsLocationInitialized(), 5);
        _popup = (CombinationLockPopupBehaviour)_play.Context.PopupManager.Open(new DialLock(new("dial")));
        _run.Run(1);
    }

    public void Dispose() => _run.Dispose();

    private List<NumberColumnBehaviour> Wheels => _popup.Object.AllBelow<NumberColumnBehaviour>();
    private bool IsOpen => _play.Location.GetTileSessionData(new("safe"))!.IsOpened;

    /// <summary>
    /// Sets the wheels from the first on, one for each number, then confirms. The half second that
    /// follows is shorter than the popup needs to close after a success, and the first test counts
    /// on that.
    /// </summary>
    private void Try(params int[] numbers)
    {
        for (int i = 0; i < numbers.Length; i++)
            Wheels[i].SetValue(numbers[i]);
        _popup.OnConfirmClick();
        _run.Run(.5);
    }

    [Fact]
    public void ItOpensForItsNumberAndOnlyOnce()
    {
        Assert.Equal(2, Wheels.Count);
        // The right numbers in the wrong order: the safe stays shut and the popup stays up.
        Try(7, 0);
        Assert.Equal((false, true), (IsOpen, _popup.IsVisible));
        Try(0, 7);
        _popup.OnClosePopup(); // it closes by itself now, and not before
        Assert.Equal((false, true), (IsOpen, _popup.IsVisible));
        _run.Run(1);
        Assert.Equal((true, false), (IsOpen, _popup.IsVisible));
        Assert.Contains("Location:UnlockCombinationLock", _play.Sent);
        // The assert below looks at the old _popup, so it also needs the manager to show the same
        // instance again. This time the right number does not close it.
        _play.Context.PopupManager.Open(new DialLock(new("dial")));
        _run.Run(1);
        Try(0, 7);
        _run.Run(2);
        Assert.True(_popup.IsVisible);
    }

    [Fact]
    public void ARaftGoesWithItsWater()
    {
        float Height(string tile) =>
            ((Component)_play.Location.LocationPresentationModel.GetLocationObjectsByTileId(new(tile))![0]).Transform.Position.Y;
        Assert.Equal((0, 0), (Height("pond"), Height("g1x1")));
        ((Component)_play.Tile("pond")).Transform.Position = new(1, .5f, 1);
        // One step must be enough for the raft on g1x1 to take over the height of the pond.
        _run.Step();
        Assert.Equal(.5f, Height("g1x1"));
    }

    /// <summary>Up is more, round the wheel without an end; it rests on a number.</summary>
    [Theory]
    [InlineData(0, 2.4f, 2)]
    [InlineData(9, 1, 0)]
    [InlineData(1, -3, 8)]
    public void AFingerTurnsAWheel(int from, float cells, int to)
    {
        // From 9, one cell up would be 10 and comes round to 0; from 1, three down would be -2 and
        // comes round to 8; 2.4 cells from 0 settle on 2.
        var wheel = Wheels[0];
        wheel.SetValue(from);
        var start = wheel.Rect.Center;
        // Taking Out of the origin away leaves only the offset, without the place of the wheel.
        _run.Drag(start, start + wheel.Rect.Out(new(0, cells * NumberColumnBehaviour.Cell)) - wheel.Rect.Out(default));
        _run.Run(.5);
        Assert.Equal(to, wheel.GetValue());
    }

    /// <summary>The number that is tapped comes to the middle, also while the wheel still turns, and the handle tries what comes.</summary>
    [Theory, InlineData(-80, 1), InlineData(80, 5)]
    public void QuickTapsAddUp(float above, int to)
    {
        var wheel = Wheels[0];
        wheel.SetValue(8);
        // No time is given between the taps, and each counts for one: 8 goes down to 5, or up past
        // 9 to 1. The value has to be right at once and still be so after the wheel has come to
        // rest.
        for (int i = 0; i < 3; i++)
            _run.Tap(wheel.Rect.Center + wheel.Rect.Out(new(0, above)) - wheel.Rect.Out(default));
        Assert.Equal(to, wheel.GetValue());
        _run.Run(.5);
        Assert.Equal(to, wheel.GetValue());
    }
}
