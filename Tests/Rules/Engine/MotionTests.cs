/*
 * Drives tweens, sequences, clips, states and graphs on a headless host and checks where they
 * leave things and whom they tell. A test sets up objects and movements, lets simulated time pass
 * with Run (seconds), Step (frames) or RunFrame (one frame of a given length), and then compares
 * positions, notes or events. This allows a check right in the middle of a movement. The lists of
 * notes keep order as well as number, so a callback that comes twice, or from something already
 * ended, fails too.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Engine.Sound;
using Xunit;

namespace Quarrymoor.Rules.Engine;

public sealed class MotionTests
{
    [Fact]
    public void TweensEndAndAreEnded()
    {
        using var run = new HeadlessHost();
        var notes = new List<string>();
        float a = 0,
            b = 0,
            c = 0;
        run.Host.Animate(0, 10, .5f, v => a = v).Ease(Ease.Linear).Done(() => notes.Add("done"));
        // Declared apart because the callback names the tween that the same statement creates. It
        // is read only when v is past .5, long after the assignment. One frame moves v by about
        // .017, so b ends just above .5.
        Tween own = null!;
        own = run
            .Host.Animate(0, 1, 1, v =>
            {
                b = v;
                if (v > .5f)
                    own.Kill();
            })
            .Ease(Ease.Linear)
            .Done(() => notes.Add("never"));
        // Waits .25, then goes 0 to 1, 1 to 0 and 0 to 1 in .25 each. It is still 0 at the first
        // check, ends on 1 after one second, and calls Done once, not once per pass.
        run.Host.Animate(0, 1, .25f, v => c = v).Ease(Ease.Linear).Delay(.25f).Loops(3, thereAndBack: true).Done(() => notes.Add("third"));
        var thing = run.Host.Create("thing");
        thing.Transform.MoveTo(new(4, 0, 0), 1).Done(() => notes.Add("lost"));
        run.Run(.25);
        Assert.Equal(5, a, .2f);
        Assert.Equal(0, c, 1e-3f);
        // The movement ends with its object and without Done: "lost" must not be noted, and the
        // tween must leave the count.
        thing.Destroy();
        run.Run(1);
        Assert.Equal(["done", "third"], notes);
        Assert.Equal((10, 1), (a, c));
        Assert.InRange(b, .5f, .55f);
        Assert.Equal(0, run.Host.Get<Tweens>().Count);

        var other = run.Host.Create("other");
        other.Transform.MoveTo(new(4, 0, 0), 1);
        run.Run(.5);
        run.Host.Get<Tweens>().Kill(other.Transform);
        var at = other.Transform.Position;
        run.Run(1);
        Assert.Equal(at, other.Transform.Position);
    }

    [Fact]
    public void SequencesKeepTheirOrderAndLoop()
    {
        using var run = new HeadlessHost();
        var notes = new List<string>();
        float x = 0;
        // One pass takes .2 + .1 = .3 seconds, so the check at .25 falls into the wait and the one
        // at .75 lies behind both passes. "at 1" shows that the tween has written its exact end
        // value before the next call runs.
        new Sequence(run.Host)
            .Call(() => notes.Add("begin"))
            .Then(run.Host.Animate(0, 1, .2f, v => x = v))
            .Call(() => notes.Add($"at {x}"))
            .Wait(.1f)
            .Call(() => notes.Add("waited"))
            .Loops(2)
            .Done(() => notes.Add("end"));
        run.Run(.25);
        Assert.Equal(["begin", "at 1"], notes);
        run.Run(.5);
        Assert.Equal(["begin", "at 1", "waited", "begin", "at 1", "waited", "end"], notes);
    }

    [Fact]
    public void SequencesEndWithWhatTheyMove()
    {
        using var run = new HeadlessHost();
        var notes = new List<string>();
        SceneObject[] things = [.. new[] { "kept", "destroyed", "killed" }.Select(name => run.Host.Create(name))];
        foreach (var thing in things)
            new Sequence(run.Host)
                .Then(
                    thing.Transform.MoveLocalTo(Moved.X, 1, .1f).Loops(2, thereAndBack: true).Done(() => notes.Add($"{thing.Name} moved"))
                )
                .Then(thing.Transform.MoveLocalTo(Moved.Y, 1, .1f))
                .Wait(.2f)
                .Call(() => notes.Add($"{thing.Name} waited"))
                .Done(() => notes.Add($"{thing.Name} done"));
        run.Run(.21);
        things[1].Destroy();
        run.Host.Get<Tweens>().Kill(things[2]);
        run.Run(1);
        Assert.Equal(["kept moved", "destroyed moved", "killed moved", "kept waited", "kept done"], notes);
        Assert.Equal(new Vector3(0, 1, 0), things[0].Transform.Position);
        Assert.Equal(0, run.Host.Get<Tweens>().Count);
    }

    [Fact]
    public void WhatMovesAndSoundsTakesNothingFromTheHeap()
    {
        using var run = new HeadlessHost();
        var nod = new Clip("nod", .5f, [new("", Moved.TurnX, new Curve((0, 0), (.5f, 20))), new("", Moved.Alpha, 1)], [new(.2f, "nodded")]);
        run.Host.Create("ear").Add<Camera>().Transform.MoveTo(new(30, 0, 0), 2).Loops(-1, true);
        for (int i = 0; i < 20; i++)
        {
            var thing = run.Host.Create("thing");
            thing.Transform.MoveTo(Vector3.One, 1).Loops(-1, true);
            new Sequence(run.Host).Then(thing.Transform.ScaleTo(2, .2f)).Wait(.1f).Loops(-1);
            thing.Add("head").Add<States>(s => s.Set = [new("Nod", nod, Loops: true)]);
            var clips = thing.Add("tail").Add<Clips>();
            clips.Add(nod, Wrap.ThereAndBack);
            clips.Play("nod");
            thing.Add<Source>(s => (s.Clip, s.Loop, s.Blend) = (SoundClip.Silence, true, 1)).Play();
        }
        // These are 2.5 seconds, more than the camera's pass of 2, so what is allocated only while
        // things get going does not enter the count.
        run.Step(150); // everything has turned around once
        Assert.Equal(0, run.BytesOf(150));
    }

    /// <summary>
    /// Stands on the same object as the Clips or States and writes down what their events bring.
    /// </summary>
    private sealed class Ears : Component, IClipListener
    {
        public readonly List<string> Heard = [];

        public void OnClipEvent(string name, float number) => Heard.Add($"{name} {number}");
    }

    [Fact]
    public void ClipsRunBothWaysAndTellTheirEventsOnce()
    {
        using var run = new HeadlessHost();
        var door = run.Host.Create("door");
        var leaf = door.Add("leaf");
        // The clip's X is added to this place: 5 + 2 gives the 7 below.
        leaf.Transform.LocalPosition = new(5, 0, 0);
        var ears = door.Add<Ears>();
        var clips = door.Add<Clips>();
        clips.Add(
            new Clip(
                "open",
                1,
                [new("leaf", Moved.TurnY, new Curve((0, 0), (1, 90))), new("leaf", Moved.X, new Curve((0, 0), (1, 2)))],
                [new(.3f, "creak", 1), new(.31f, "creak", 2)]
            )
        );
        clips.Add(new Clip("shake", 1, [new("leaf", Moved.TurnY, 10)]), Wrap.Loop);

        clips.Play("open");
        run.Host.RunFrame(.05);
        run.Run(.2);
        // The clip stands near .25 here, and 1/15 takes it to about .32, over .3 and .31 in one
        // frame. Both events must come, in their order, and not again later.
        run.Host.RunFrame(1 / 15.0);
        run.Host.RunFrame(1 / 15.0); // long frames with both events between them
        run.Run(2);
        Assert.Equal(["creak 1", "creak 2"], ears.Heard);
        Assert.Equal((90, 7), ((int)MathF.Round(leaf.Transform.LocalEuler.Y), (int)MathF.Round(leaf.Transform.LocalPosition.X)));
        Assert.False(clips.IsPlaying); // and the door stays open

        clips["open"]!.Speed = -1;
        clips.Play("open");
        run.Run(.5);
        Assert.Equal(45, leaf.Transform.LocalEuler.Y, 2f);
        run.Run(1);
        Assert.Equal(0, leaf.Transform.LocalEuler.Y, .5f);

        clips["open"]!.Speed = 1;
        clips.Play("open");
        run.Run(1.1);
        // Halfway through the fade the leaf is at (90 + 10) / 2 = 50, so the pose of the finished
        // clip still counts in the mix.
        clips.CrossFade("shake", .5f);
        run.Run(.25);
        Assert.Equal(50, leaf.Transform.LocalEuler.Y, 4f);
        run.Run(.5);
        Assert.Equal(10, leaf.Transform.LocalEuler.Y, .5f);
        Assert.Null(clips.Play("no such clip"));
        Assert.Contains("Clip door/no such clip", run.Host.Get<Assets>().Missing);
    }

    [Fact]
    public void ClipsOfOneLayerTakeOverAndOthersGoOn()
    {
        using var run = new HeadlessHost();
        var chest = run.Host.Create("chest");
        var (lid, lamp) = (chest.Add("lid").Transform, chest.Add("lamp").Transform);
        var clips = chest.Add<Clips>();
        clips.Add(new Clip("open", .2f, [new("lid", Moved.TurnX, new Curve((0, 0), (.2f, 60)))]));
        clips.Add(new Clip("glow", .2f, [new("lamp", Moved.Scale, 2)]));
        // A layer of its own keeps sway running when open and later glow start on the other layer.
        // After .3 seconds, with passes of .2, it is halfway back, at .5.
        clips.Add(new Clip("sway", .2f, [new("lamp", Moved.X, new Curve((0, 0), (.2f, 1)))]), Wrap.ThereAndBack).Layer = 1;
        clips.Play("sway");
        clips.Play("open");
        run.Run(.3);
        Assert.Equal((60f, .5f), (MathF.Round(lid.LocalEuler.X), MathF.Round(lamp.LocalPosition.X, 2)));
        clips.CrossFade("glow", .1f);
        run.Run(.2);
        // the lid stays open although "open" has gone
        Assert.Equal((60f, 2f), (MathF.Round(lid.LocalEuler.X), lamp.LocalScale.X));
        Assert.True(clips["sway"]!.Playing);
        Assert.False(clips["open"]!.Playing);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void WhatIsSwitchedLastIsSeenInTheEnd(bool isHidden)
    {
        using var run = new HeadlessHost();
        var door = run.Host.Create("door");
        var leaf = door.Add("leaf").Transform;
        var clips = door.Add<Clips>();
        clips.Add(new Clip("open", .5f, [new("leaf", Moved.TurnY, new Curve((0, 0), (.5f, 90)))]));
        clips.Add(new Clip("close", .5f, [new("leaf", Moved.TurnY, new Curve((0, 90), (.5f, 0)))]));
        door.Active = !isHidden;
        // Three frames are about .05 seconds, so the next switch comes while the fade of .2 is
        // still under way. With isHidden the calls even come while the door is inactive. The last
        // name must win in both cases: open, at 90.
        foreach (string way in new[] { "open", "close", "open" })
        {
            clips.CrossFade(way, .2f);
            run.Step(3);
        }
        door.Active = true;
        run.Run(1);
        Assert.Equal(90, leaf.LocalEuler.Y, .5f);
    }

    /// <summary>
    /// The clip is .1 long with events at its start, middle and end, and .32 seconds are played. A
    /// loop tells both the end and the start at its seam, so three passes and a bit give "0 1 2"
    /// three times and a 0. There and back, a turning point is told once: 0 1 2, 1 0, 1 2.
    /// </summary>
    [Theory]
    [InlineData(Wrap.Once, 1, "0 1 2")]
    [InlineData(Wrap.Once, -1, "2 1 0")]
    [InlineData(Wrap.Hold, 1, "0 1 2")]
    [InlineData(Wrap.Loop, 1, "0 1 2 0 1 2 0 1 2 0")]
    [InlineData(Wrap.ThereAndBack, 1, "0 1 2 1 0 1 2")]
    public void EveryEventComesOnceWhateverTheFrames(Wrap wrap, float speed, string expected)
    {
        // A frame of .06 is longer than the .05 between events and does not divide .1, so single
        // frames pass several events or run over the end.
        foreach (double frame in new[] { .001, 1 / 60.0, .06 })
        {
            using var run = new HeadlessHost();
            var bell = run.Host.Create("bell");
            var ears = bell.Add<Ears>();
            var clips = bell.Add<Clips>();
            clips.Add(new Clip("ring", .1f, [], [new(0, "ring"), new(.05f, "ring", 1), new(.1f, "ring", 2)]), wrap).Speed = speed;
            clips.Play("ring");
            // The last frame is cut to end at .32. The limit lies a little lower, so that rounding
            // in the sum does not add a tiny extra frame.
            for (double t = 0; t < .3199; t += frame)
                run.Host.RunFrame(Math.Min(frame, .32 - t));
            Assert.Equal(expected, string.Join(' ', ears.Heard.Select(h => h[5..])));
        }
    }

    [Fact]
    public void WhatIsMovedFromOutsideRestsThere()
    {
        using var run = new HeadlessHost();
        var card = run.Host.Create("card");
        var ears = card.Add<Ears>();
        var states = card.Add<States>(s =>
            s.Set = [
                new("Rest", new Clip("rest", 0, [])),
                new("Hop", new Clip("hop", .2f, [new("", Moved.Y, new Curve((0, 0), (.1f, 1), (.2f, 0)))], [new(.1f, "top")]), "Rest"),
                new("Up", new Clip("up", 0, [new("", Moved.Y, 1)]), Blend: .2f),
            ]
        );
        states.Play("Hop");
        run.Run(.1);
        // Set at the top of the hop, while the clip lifts the card by 1. The given position counts
        // as the new resting place just as it is, so the card ends at (3, 0, 0) and not one lower.
        card.Transform.LocalPosition = new(3, 0, 0); // a layout finds its place while it hops
        run.Run(.2);
        Assert.Equal((new Vector3(3, 0, 0), "Rest"), (card.Transform.LocalPosition, states.CurrentName));
        Assert.Equal(["top 0"], ears.Heard);
        states.Play("Up");
        run.Run(.1);
        Assert.Equal(.5f, card.Transform.LocalPosition.Y, .01f);
    }

    /// <summary>
    /// The steps are name:seconds, played one after another; the second text is the state reached.
    /// A short time catches a passing state, like PopupClose after .05, a longer one the state that
    /// follows it.
    /// </summary>
    public static TheoryData<string, string> PopupStories =>
        new()
        {
            { "PopupOpen:.5", "Open" },
            { "PopupOpen:.1 PopupClose:.05", "PopupClose" },
            { "PopupOpen:.1 PopupClose:.5", "Close" },
            { "PopupOpen:.5 PopupClose:.05 PopupOpen:.05", "PopupOpen" },
            { "PopupOpen:.1 PopupOpen:.2", "Open" },
            { "Fireworks:.1", "Fireworks" },
            { "FireworksClose:.1", "Close" },
        };

    [Theory, MemberData(nameof(PopupStories))]
    public void StatesAreCurrentAtOnceAndNeverWaitForEver(string story, string expected)
    {
        using var run = new HeadlessHost();
        var popup = run.Host.Create("popup");
        var group = popup.Add<Group>();
        var states = popup.Add<States>(s => s.Set = StateSets.Popup);
        Assert.Equal((0, "Close"), (group.Alpha, states.CurrentName));
        foreach (string step in story.Split(' '))
        {
            string[] parts = step.Split(':');
            states.Play(parts[0]);
            Assert.Equal(parts[0], states.CurrentName);
            run.Run(float.Parse(parts[1]));
        }
        Assert.Equal(expected, states.CurrentName);
        if (expected == "Open")
            Assert.Equal((1, 1), (group.Alpha, MathF.Round(popup.Transform.LocalScale.X, 3)));
    }

    [Fact]
    public void GraphsAnswerWhoWaits()
    {
        using var run = new HeadlessHost();
        var notes = new List<string>();
        static IEnumerator<Wait> Fly(GraphRun r)
        {
            r.Raise("begun");
            // A run may bring its own time; otherwise it is .2. That is why the second run, with
            // .05, overtakes the first and "arrived 2" is noted before "arrived 1".
            yield return Wait.For(r.Get("time", .2f));
            r.Raise("arrived");
        }
        var graph = new Graph("fly").On("Fly", Fly).On("Shake", static _ => Empty()).Uses("time");
        static IEnumerator<Wait> Empty()
        {
            yield break;
        }
        var controller = run.Host.Create("coin").Add<GraphController>(c => c.Graph = graph);
        controller.On("arrived", _ => notes.Add("replaced"));
        controller.On("arrived", d => notes.Add($"arrived {d["number"]}"));

        controller.Run("Fly", new GraphData { ["number"] = 1 });
        controller.Run("Fly", new GraphData { ["number"] = 2, ["time"] = .05f });
        Assert.Empty(notes); // never inside the call
        run.Run(.4);
        Assert.Equal(["arrived 2", "arrived 1"], notes);

        notes.Clear();
        // Two runs, three notes: this run tells its own callback and then the shared handler, the
        // next one only the handler. Neither has a number, so nothing follows "arrived ".
        controller.Play(null, "Fly", "arrived", () => notes.Add("mine")); // belongs to this run alone
        run.Run(.4);
        controller.Run("Fly");
        run.Run(.4);
        Assert.Equal(["mine", "arrived ", "arrived "], notes);

        notes.Clear();
        controller.Run("Fly");
        controller.Stop();
        controller.Stop();
        run.Run(.4);
        controller.Send("unknown");
        Assert.Empty(notes);

        // This address yields no graph. Whoever asked for "done" or "shown" still gets it within
        // two frames, while "other", for which no call asked, stays silent.
        var bare = run.Host.Create("bare").Add<GraphController>(c => c.Address = "graphs/none");
        bare.On("done", _ => notes.Add("done"));
        bare.On("other", _ => notes.Add("other"));
        bare.Run("Open", null, "done");
        bare.Play(null, "Open", "shown", () => notes.Add("shown"));
        Assert.Empty(notes);
        run.Step(2);
        Assert.Equal(["done", "shown"], notes);
    }

    [Fact]
    public void GraphsAnswerAlsoWhenTheyFailAndStopWhatTheyMove()
    {
        using var run = new HeadlessHost { ExpectsErrors = true };
        var notes = new List<string>();
        var coin = run.Host.Create("coin");
        IEnumerator<Wait> Fly(GraphRun r)
        {
            yield return r.For(coin.Transform.MoveTo(new(1, 0, 0), 1));
            r.Raise("there");
        }
        static IEnumerator<Wait> Fail(GraphRun r)
        {
            yield return Wait.For(.1);
            throw new InvalidOperationException("torn");
        }
        var controller = coin.Add<GraphController>(c => c.Graph = new Graph("coin").On("Fly", Fly).On("Fail", Fail));
        // Fail never raises "there", yet the callback comes once the routine has thrown, so the
        // caller is not left waiting.
        controller.Play(null, "Fail", "there", () => notes.Add("failed"));
        controller.Play(coin.Transform, "Fly", "", () => notes.Add("never"));
        run.Run(.5);
        Assert.Equal(["failed"], notes);
        Assert.Single(run.Errors);

        coin.Active = false; // the flight ends where it is
        float x = coin.Transform.Position.X;
        // On an inactive object the graph moves nothing, but the caller is answered all the same.
        controller.Play(null, "Fly", "there", () => notes.Add("hidden"));
        run.Run(1);
        Assert.Equal(["failed", "hidden"], notes);
        Assert.Equal(x, coin.Transform.Position.X);
    }

    [Fact]
    public void CurvesHoldLoopAndTurnBack()
    {
        var curve = new Curve((0, 0), (1, 10), (2, 0));
        // Outside its keys this curve holds the nearest one: -1 gives the 0 of the first, 3 the 0
        // of the last.
        Assert.Equal([0, 5, 10, 0], new[] { -1f, .5f, 1, 3 }.Select(t => MathF.Round(curve.At(t), 3)));
        curve.Beyond = Beyond.Loop;
        Assert.Equal(5, curve.At(2.5f), .001f);
        var ramp = new Curve((0, 0), (1, 10)) { Beyond = Beyond.ThereAndBack };
        // 1.25 is .25 past the end and is read on the way back, at .75; 2.25 is on the way up
        // again, at .25.
        Assert.Equal([7.5f, 2.5f], new[] { 1.25f, 2.25f }.Select(t => MathF.Round(ramp.At(t), 3)));
        var gradient = new Gradient((0, new(1, 0, 0, 1)), (1, new(0, 0, 1, 0)));
        Assert.Equal(new Vector4(.5f, 0, .5f, .5f), gradient.At(.5f));
    }
}
