/*
 * Taps walls, fog, words and far cells in the yard and checks that the player gets an answer and
 * keeps sight of things. Each test starts with a new yard that the constructor has waited for.
 * Words open soon after the start: tests that tap the ground let HearOut finish them first, and
 * the one about the words waits for them instead. OnScreen is asked right before a tap, because
 * the camera may have moved since the last one.
 */
using System.Numerics;
using Quarrymoor.Art;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Places;
using Quarrymoor.Ui.Settings;
using Quarrymoor.Ui.Speech;
using Xunit;

namespace Quarrymoor.Scenes.Location;

/// <summary>What somebody tries who only wants to see what happens.</summary>
public sealed class CuriousPlayerTests : IDisposable
{
    private readonly HeadlessHost _run = new();
    private readonly LocationPlay _play;

    public CuriousPlayerTests()
    {
        ArtCatalogue.AddTo(_run.Host, TestContent.Folder);
        _play = new(_run.Host.Create("Test"), TestContent.Yard);
        _run.RunUntil(() => _play.View.IsLocationInitialized(), 5);
    }

    public void Dispose() => _run.Dispose();

    /// <summary>
    /// The cell 4, 4 stands here twice because one tap there gives two answers, and each case looks
    /// for one of them.
    /// </summary>
    [Theory]
    [InlineData(3, 0, .42f, "No way")] // the low wall beside the way in
    [InlineData(0, 3, .2f, "No way")] // heather
    [InlineData(4, 4, 0, "No way")] // ground behind the stones
    [InlineData(4, 4, 0, "Moved")] // and the stone that lies in the way
    [InlineData(18, 6, -2, "Ripple")] // nothing but fog
    public void NoTapGoesUnnoticed(float x, float z, float height, string answer)
    {
        _play.HearOut(_run);
        _run.Run(1);
        _run.Tap(_play.OnScreen(x, z, height));
        _run.Step(3);
        Assert.NotNull(_play.View.Object.Find(answer));
        // Long enough for the other answers to vanish by themselves; the refusal goes only with
        // the next tap, at the player's feet.
        _run.Run(1.6);
        Assert.Equal(answer == "No way", _play.View.Object.Find(answer) != null); // a refusal stays until it is found
        _run.Tap(_play.OnScreen(_play.Player.Transform.Position.X, _play.Player.Transform.Position.Z));
        _run.Step(3);
        Assert.Null(_play.View.Object.Find(answer));
    }

    [Fact]
    public void WhoeverTapsWordsAwayTooOftenOpensNothing()
    {
        _run.RunUntil(_play.Context.PopupManager.IsVisible<SpeechPopupBehaviour>);
        _run.Run(.5);
        // Read once and kept: the button goes with the popup, but the impatient finger goes on
        // hitting the same spot.
        var next = ((Engine.Interface.RectTransform)_run.Shown(LocalizationProvider.Translate("SPEECH_NEXT")).Transform).Center;
        for (int i = 0; i < 30 && _play.Context.PopupManager.IsVisible<SpeechPopupBehaviour>(); i++)
            Press(next);
        // The words are gone by now, so these three fall on whatever lies behind them and must
        // open nothing.
        for (int i = 0; i < 3; i++)
            Press(next);
        Assert.False(_play.Context.PopupManager.IsAnyVisibleInstance());
        _run.Run(1);
        // Shows that the taps too many have not left the input blocked.
        _run.Tap("icons/settings");
        Assert.True(_play.Context.PopupManager.IsVisible<SettingsPopupBehaviour>());
    }

    private void Press(Vector2 at)
    {
        _run.Tap(at);
        _run.Run(.1);
    }

    [Fact]
    public void TheCameraGoesAlongWithWhoeverWalksOutOfSight()
    {
        _play.HearOut(_run);
        _run.Tap(_play.OnScreen(4, 1, .5f));
        _run.Run(3);
        // From so near, the window shows less of the yard, so the walk from row 5 to row 9 would
        // lead out of it if the camera stayed.
        _play.View.LocationCamera.SetDistance(14);
        _run.Run(1);
        _run.Tap(_play.OnScreen(5, 5));
        _run.Run(3);
        _run.Tap(_play.OnScreen(5, 9, .75f));
        _run.Run(4);
        var (seen, size) = (_play.View.Camera.ToScreen(_play.View.Player!.Transform.Position), _run.Host.Get<Application>().Size);
        Assert.Equal((5, 9), Space.Cell(_play.View.Player.Transform.Position));
        Assert.InRange(seen.Y, 0, size.Y * .95f);
    }

    /// <summary>Whoever has come close in a tall window aims at small cells: none slides away before the next tap.</summary>
    [Fact]
    public void ATallPictureHoldsStillUntilNobodyAims()
    {
        _run.Host.Get<Application>().Resize(new(720, 1280), false);
        _play.HearOut(_run);
        var rig = _play.View.LocationCamera;
        _run.Tap(_play.OnScreen(4, 1, .5f));
        _run.Run(3);
        rig.SetDistance(20);
        _run.Run(1);
        _run.Tap(_play.OnScreen(5, 5));
        _run.Run(3);
        _run.Tap(_play.OnScreen(9, 8));
        _run.Run(2.8);
        // 2.8 seconds after the last tap the rig has not moved at all, though the tapped cell lies
        // at 9; one second later it has arrived there.
        Assert.Equal(5.5f, rig.Position.X);
        _run.Run(1);
        Assert.Equal(9, rig.Position.X, .01f);
    }
}
