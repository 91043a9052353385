/*
 * Checks animators, tweeners and the word-by-word writer by letting the clock of a headless host
 * run and reading the values they leave behind. Most tests work on the one object _thing, either
 * moving it or hanging an animator on it. Slide builds an animator that moves it from 0 to 10
 * along X and writes its endings into _told, so a test can read from one string which callbacks
 * came, in what order and how often.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Interface.Animators;
using Xunit;

namespace Quarrymoor.Scenes.Interface;

public sealed class AnimatorTests : IDisposable
{
    private readonly HeadlessHost _run = new();
    private readonly SceneObject _thing;
    /// <summary>
    /// Nothing empties this between runs, so two arrivals read "end thereend there".
    /// </summary>
    private string _told = "";

    public AnimatorTests() => _thing = _run.Host.Create("Thing");

    public void Dispose() => _run.Dispose();

    private UICustomAnimatorPosition Slide(Action<UICustomAnimatorPosition>? change = null)
    {
        var slide = _run
            .Host.Create("Animator")
            .Add<UICustomAnimatorPosition>(a =>
            {
                a.Target = _thing;
                a.Start = Vector3.Zero;
                a.End = new(10, 0, 0);
                // The caller's change comes last and can override the target and both ends set
                // above.
                change?.Invoke(a);
            });
        slide.EventCallbacks.OnFinished = () => _told += "end";
        slide.EventCallbacks.OnFinishedForward = () => _told += " there";
        slide.EventCallbacks.OnFinishedBackward = () => _told += " back";
        // The callbacks are in place before this first step, and the animator has had a frame
        // before a test plays it.
        _run.Step();
        return slide;
    }

    private float X => _thing.Transform.LocalPosition.X;

    [Fact]
    public void ADelayThenTheWholeWayAndItsEndOnce()
    {
        var slide = Slide(static a => a.Delay = .5f);
        slide.PlayForward();
        // The delay is .5, so nothing may have moved after .4 seconds. At 1.0 the move itself has
        // run for half a second and is about halfway; at 1.7 it is over.
        _run.Run(.4);
        Assert.Equal(0, X);
        _run.Run(.6);
        Assert.InRange(X, 4, 6);
        _run.Run(.7);
        Assert.Equal((10, "end there"), (X, _told));
        slide.PlayReverse();
        _run.Run(1);
        slide.PlayForward(); // the way back is given up, and nobody hears that it ended
        _run.Run(2);
        Assert.Equal((10, "end thereend there"), (X, _told));
    }

    /// <summary>Half a second after it began on a curve that begins slowly: back the same way, or slowly at first once more.</summary>
    [Theory, InlineData(false, 2.5f), InlineData(true, 7.5f)]
    public void BackwardsTheCurveIsTurnedOrNot(bool oneDirection, float half)
    {
        // With these tangents the curve is t squared, which gives .25 at half time. Turned with
        // the direction, X is 10 * .25 = 2.5 on the way back; with one direction it is 10 * (1 -
        // .25) = 7.5.
        var slide = Slide(a => (a.OneDirectionCurve, a.Curve) = (oneDirection, new() { Keys = [new(0, 0), new(1, 1, 2, 2)] }));
        slide.PlayReverse();
        // Two frames more than half the way are run, and the tolerance of .3 below takes up the
        // small difference.
        _run.Run(.5 + 2 / 60.0);
        Assert.Equal(half, X, .3f);
        _run.Run(1);
        Assert.Equal((0, "end back"), (X, _told));
    }

    [Fact]
    public void WhatLiesBelowAnotherIsLedInTheWorldTooAndADelayIsAddedOnce()
    {
        var parent = _run.Host.Create("Parent");
        parent.Transform.Position = new(5, 0, 0);
        _thing.SetParent(parent);
        // In world space the end is 10 for the object itself. Its parent stands at 5, so the local
        // X becomes 10 - 5 = 5.
        var slide = Slide(static a => a.UseWorldSpace = true);
        slide.SetToEndState();
        Assert.Equal((10, 5), (_thing.Transform.Position.X, X));
        var player = parent.Add<UICustomAnimatorPlayer>(p =>
        {
            p.Delay = 1;
            p.TargetList.Add(slide);
            // An empty place in the list must be passed over.
            p.TargetList.Add(null);
        });
        player.Init();
        // A second Init must not add the player's delay again: the slide has 1 and not 2.
        player.Init();
        Assert.Equal(1, slide.Delay);
    }

    [Fact]
    public void OvershootsWithItsCurveWhereThatMakesSense()
    {
        var picture = new Image();
        _run.Host.Root.AddCanvas("Canvas", 0, ui => picture = ui.Fill(Vector4.One, Place.Center(10, 10)));
        // The curve ends at 1.2, beyond its goal. The width follows it to 10 + (20 - 10) * 1.2 =
        // 22, while the alpha has to stop at 1.
        Curve beyond = new((0, 0), (1, 1.2f));
        var width = _thing.Add<UICustomAnimatorWidth>(a =>
        {
            a.Target = picture.Rect;
            a.Start = 10;
            a.End = 20;
            a.Curve = beyond;
        });
        var alpha = _thing.Add<UICustomAnimatorAlpha>(a => (a.Target, a.Curve) = (picture, beyond));
        _run.Step();
        width.SetToEndState();
        alpha.SetToEndState();
        Assert.Equal((22, 1), (picture.Rect.Width, picture.Alpha));
    }

    [Fact]
    public void AnImageFadesIntoTheNextOne()
    {
        Image image = null!;
        _run.Host.Root.AddCanvas("Canvas", 0, ui => image = ui.Fill(Vector4.One, Place.Center(10, 10)));
        var swap = _thing.Add<UICustomAnimatorSwapVisual>(a =>
        {
            a.Target = image;
            a.Duration = .5f;
            a.UseAsToggleSwap = true;
            a.VisualList.Add(new());
            a.VisualList.Add(new() { UIColor = new(1, 0, 0, .8f) });
        });
        _run.Step();
        swap.PlayForward();
        // After one Duration the old look has all but faded out. The new one needs about as long
        // to come in, which the .7 seconds below cover.
        _run.Run(.5);
        Assert.InRange(image.Alpha, 0, .1f);
        _run.Run(.7);
        // The .8 belongs to the colour of the second visual and is kept apart from the image's own
        // alpha, which does the fading.
        Assert.Equal((new Vector4(1, 0, 0, .8f), 1), (image.Color, swap.Last_ShowVisualID));
    }

    [Fact]
    public void ATweenerEndsOnceOrFollowsForEver()
    {
        int ended = 0;
        LerpFloatTweener way = null!;
        LerpVectorTweener follower = null!;
        _run.Host.On(Phase.Update, () =>
        {
            // Both tweeners are made in the first update and not before the host runs. The action
            // counts its calls, because Update goes on being called long after the 2 seconds are
            // over.
            way ??= new(0, 10, 2, EaseTypeEnum.Linear, onCompleteAction: () => ended++);
            // With a loop count of 0 it never reports that it is finished, though .1 seconds are
            // soon over. From then on it stands on whatever end value it was given in the same
            // frame.
            follower ??= new(Vector3.Zero, Vector3.One, .1f, EaseTypeEnum.Linear, loopCount: 0);
            follower.SetEndValue(new((float)_run.Host.Clock.Time));
            way.Update();
            follower.Update();
        });
        _run.Run(1);
        Assert.Equal(5, way.GetValue(), .01f);
        _run.Run(2);
        Assert.Equal((10, true, 1, false), (way.GetValue(), way.GetIsFinished(), ended, follower.GetIsFinished()));
        Assert.Equal((float)_run.Host.Clock.Time, follower.GetValue().X);
    }

    /// <summary>
    /// The bar parts the expected steps. Words inside one pair of tags come together, so the label
    /// never shows a tag that is open and not closed; a space follows the last word too.
    /// </summary>
    [Theory]
    [InlineData("one <b>two three</b> four", "one |one <b>two three</b> |one <b>two three</b> four ")]
    [InlineData("one <b>two</b> three four", "one |one <b>two</b> |one <b>two</b> three |one <b>two</b> three four ")]
    public void WordsComeOneByOneAndTagsWhole(string text, string steps)
    {
        Label label = null!;
        _run.Host.Root.AddCanvas("Canvas", 0, ui => label = ui.Label(text, new(Face.Medium, 20, Vector4.One), Place.Center(400, 40)));
        var writer = _thing.Add<TextWriterAnimBehaviour>(w => w.Init(label));
        var seen = new List<string>();
        for (int i = 0; i < 60; i++)
        {
            _run.Step();
            // Most frames change nothing, so a text is noted only when it differs from the last
            // one, and the empty label at the start is left out.
            if (label.Text != "" && (seen.Count == 0 || seen[^1] != label.Text))
                seen.Add(label.Text);
        }
        Assert.Equal(steps.Split('|'), seen);
        Assert.True(writer.IsFinished());
    }
}
