/*
 * Shows things that change with time, namely eases, sequences, clips, graphs and scheduled sound,
 * by stopping at chosen moments. Build makes the pieces and keeps them in fields; Walk starts the
 * motion, lets a set time pass through Run, yields a picture and finally asserts where everything
 * ended. The times given to Run add up, so each stop depends on those before it.
 */
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Art.Models.Places;
using Quarrymoor.Art.Models.Things;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Engine.Sound;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Interface.Kit;
using Xunit;
using Curve = Quarrymoor.Engine.Rendering.Curve;

namespace Quarrymoor.Scenes.Demonstrations;

/// <summary>The path of each ease, and a sequence at three times.</summary>
public sealed class TweensDemonstration : Demonstration
{
    private Image _runner = null!;

    protected internal override void Build(SceneObject root) => root.AddCanvas("Canvas", 0, ui =>
        {
            ui.Fill(Tint.Of(0xFFF9EB), Place.Fill());
            int i = 0;
            foreach (var ease in Enum.GetValues<EaseTypeEnum>())
            {
                // Seven to a row by whole-number division: ease 8 stands in the second row at x
                // 202, y 200.
                float x = 24 + i % 7 * 178,
                    y = 30 + i / 7 * 170;
                ui.Piece("inset", Place.At(x, y, 160, 130), _ => { });
                ui.Label($"{ease}", Styles.Small with { Size = 20 }, Place.At(x + 4, y + 132, 156, 22), Align.Center);
                // Plots 61 points over a width of 120. The value 0 lies at y + 98 and 1 at y + 32,
                // which leaves room in the box for eases that swing below 0 or above 1.
                for (int s = 0; s <= 60; s++)
                    ui.Fill(Tint.Of(0xA83F66), Place.At(x + 20 + s * 2, y + 98 - 66 * CurveHelper.GetEasing(ease, s / 60f), 3, 3));
                i++;
            }
            ui.Fill(Tint.Of(0xD3B987), Place.At(24, 690, 1232, 4));
            _runner = ui.Icon("icons/delver", Place.At(24, 618, 64, 64));
        });

    protected internal override IEnumerable<Shot> Walk()
    {
        // Anchored positions count upwards, so the 618 from the top in Build is -618 here. The
        // steps take .5, then .2 for scaling and turning together, a pause of .1 and .4, which
        // ends at 1.2.
        new Sequence(Host)
            .Then(_runner.Rect.AnchorTo(new(600, -618), .5f))
            .Then(_runner.Rect.ScaleTo(1.3f, .2f))
            .With(_runner.Rect.TurnTo(Space.Turn(0, 0, 90), .2f))
            .Wait(.1f)
            .Then(_runner.Rect.AnchorTo(new(1150, -618), .4f));
        // These are spans, not moments: the stops fall at .25 in the first move, .65 in the turn,
        // and 1.45 after the end.
        foreach (float time in new[] { .25f, .4f, .8f })
        {
            Run.Run(time);
            yield return new Shot($"after {time}").Differs();
        }
        Assert.Equal(1150, _runner.Rect.AnchoredPosition.X, 1f);
    }
}

/// <summary>A door, a lever and a chest at 0, ½ and 1.</summary>
public sealed class DoorsDemonstration : Demonstration3D
{
    /// <summary>
    /// Door, lever and chest, in the same order as the names of their moves in Walk; the two are
    /// matched by index.
    /// </summary>
    private readonly List<Clips> _all = [];

    protected override void BuildStage(SceneObject root)
    {
        Floor(3);
        var props = new Props(Palette.Act1);
        foreach (var (name, at) in new[] { ("door", new Vector3(-2, 0, .5f)), ("lever", new(0, 0, -.5f)), ("chest", new(2, 0, 0)) })
            _all.Add(props[name].Place(root, at).Get<Clips>()!);
    }

    protected internal override IEnumerable<Shot> Walk()
    {
        View(9, 32, 0, new(0, .4f, 0));
        string[] moves = ["Open", "Pull", "Open"];
        foreach (var (name, part) in new[] { ("0", 0), ("½", .5f), ("1", 1) })
        {
            for (int i = 0; i < moves.Length; i++)
            {
                // Speed 0 freezes the clip, and the time is set as a share of its length, so clips
                // of different lengths show the same stage.
                var state = _all[i].Play(moves[i])!;
                (state.Speed, state.Time) = (0, state.Length * part);
            }
            Run.Step();
            yield return new Shot(name).Differs();
        }
        for (int i = 0; i < moves.Length; i++)
        {
            // The loop above left each clip at speed 0, where it would not advance and so not
            // finish.
            _all[i][moves[i]]!.Speed = 1;
            _all[i].Play(moves[i]);
        }
        Run.Run(1);
        Assert.All(_all, c => Assert.False(c.IsPlaying));
    }
}

/// <summary>A number that flies to its counter; beside it a graph that does not exist. Both say that they are done.</summary>
public sealed class GraphDemonstration : Demonstration
{
    private GraphController _fly = null!,
        _none = null!;
    private Label _done = null!,
        _alsoDone = null!;

    protected internal override void Build(SceneObject root) => root.AddCanvas("Canvas", 0, ui =>
        {
            ui.Fill(Tint.Of(0xB9C7BE), Place.Fill());
            var counter = ui.Counter(Resource.Tallies, Place.At(900, 60, 0, 0), "12");
            var coin = ui.Icon("icons/tallies", Place.At(200, 500, 64, 64));
            _done = ui.Label("not yet", Styles.Heading, Place.At(200, 600, 300, 40));
            _alsoDone = ui.Label("not yet", Styles.Heading, Place.At(700, 600, 300, 40));
            // Runs for .8 in all: .2 to rise, .5 to fly, .1 for the swelling icon. The counter
            // changes only once the coin is hidden, and "done" is raised last.
            IEnumerator<Wait> Fly(GraphRun run)
            {
                yield return run.For(coin.Rect.AnchorTo(new(200, -460), .2f));
                yield return run.For(coin.Rect.AnchorTo(new(898, -56), .5f).Ease(Ease.InOutQuad));
                coin.Object.Active = false;
                counter.Text = "13";
                yield return run.For(counter.Icon.Rect.ScaleTo(1.2f, .1f));
                run.Raise("done");
            }
            _fly = ui.Object.Add<GraphController>(g => g.Graph = new Graph("coin").On("Fly", Fly));
            _none = ui.Object.Add("none").Add<GraphController>(g => g.Address = "graphs/none");
        });

    protected internal override IEnumerable<Shot> Walk()
    {
        // The handlers are added before the runs start, so that even a run that finishes at once
        // is heard.
        _fly.On("done", _ => _done.Text = "done");
        _none.On("done", _ => _alsoDone.Text = "also done");
        _fly.Run("Fly", null, "done");
        _none.Run("Fly", null, "done");
        // .2 of rising and .25 of the .5 of flight, so the coin is about halfway.
        Run.Run(.45);
        yield return "on its way";
        Run.Run(1);
        Assert.Equal(("done", "also done"), (_done.Text, _alsoDone.Text));
        yield return new Shot("there").Differs();
    }
}

/// <summary>The controls of sound, and the mixed wave of an intro, three bodies and an outro without a gap.</summary>
public sealed class SoundBoxDemonstration : Demonstration
{
    private readonly List<float> _heard = [];
    private readonly List<Image> _wave = [];

    protected internal override void Build(SceneObject root)
    {
        Host.Get<Sounds>().Listener = samples =>
        {
            // Keeps one sample of each pair, so an index in _heard counts moments and not single
            // values.
            for (int i = 0; i < samples.Length; i += 2)
                _heard.Add(samples.Span[i]);
        };
        root.AddCanvas("Canvas", 0, ui =>
        {
            ui.Fill(Tint.Of(0xB9C7BE), Place.Fill());
            ui.Piece("panel-plain", Place.At(40, 40, 1200, 200), p =>
            {
                float x = 30;
                foreach (string group in new[] { "MasterVolume", "MusicVolume", "SoundFXVolume" })
                {
                    p.Label(group, Styles.Strong, Place.At(x, 30, 360, 30));
                    // Turns the position of the slider into decibels: 1 gives 0, .5 about -6, .1
                    // gives -20. The logarithm of 0 is minus infinity, hence the fixed -80.
                    p.Dragger(Place.At(x, 80, 340, 56), 1, v => Host.Get<Sounds>().SetVolume(group, v <= 0 ? -80 : 20 * MathF.Log10(v)));
                    x += 390;
                }
            });
            ui.Piece("panel-plain", Place.At(40, 270, 1200, 400), p =>
            {
                // The anchor and the pivot are at half height, so when Walk sets the size a bar
                // grows equally up and down.
                for (int i = 0; i < 560; i++)
                    _wave.Add(p.Fill(Tint.Of(0x5C9FCB), new Place(new(0, .5f), new(0, .5f), new(.5f), new(40 + i * 2, 0), new(2, 1))));
            });
        });
    }

    protected internal override IEnumerable<Shot> Walk()
    {
        // three clips of a plain tone; each begins where the one before it stopped in its swing
        const int Length = 4800;
        // The phase counts on from part to part with a period of 480 samples, while the loudness
        // runs in a straight line from one value to the other. Each part has to begin at the
        // loudness where the last one ended.
        SoundClip Tone(int part, float from, float to) =>
            new(
                $"part {part}",
                [
                    .. Enumerable
                        .Range(0, Length)
                        .Select(i => (short)(MathF.Sin((part * Length + i) * MathF.Tau / 480) * (from + (to - from) * i / Length) * 24000)),
                ]
            );
        // Starts a little ahead, so that all five parts are scheduled before the first is due.
        double start = Host.Get<Sounds>().Time + .05;
        var parts = new[] { Tone(0, 0, 1), Tone(1, 1, .6f), Tone(2, .6f, 1), Tone(3, 1, .6f), Tone(4, .6f, 0) };
        // The cast keeps the fraction of a second that a whole-number division would drop.
        for (int i = 0; i < parts.Length; i++)
            Host.Root.Add($"part {i}").Add<Source>(s => s.Clip = parts[i]).PlayAt(start + i * Length / (double)Mixer.Rate);
        Run.Run(.7);
        // Skips the silence before the first part. If nothing was heard this is -1, and the loop
        // then fails on its first index.
        int first = _heard.FindIndex(h => h != 0);
        // The steepest step of the tone is about 24000 / 32767 * 2π / 480, or .0096, so .02 leaves
        // twice that before a jump is reported.
        for (int i = first + 1; i < first + 5 * Length; i++)
            Assert.True(MathF.Abs(_heard[i] - _heard[i - 1]) < .02f, $"a gap at {i - first}");
        // Each of the 560 bars stands for 24000 / 560, about 42.9 samples, so a window of 43
        // leaves none out. The bar shows the loudest of them, and the index is held within the
        // list.
        for (int i = 0; i < _wave.Count; i++)
            _wave[i].Rect.Size = new(
                2,
                2
                    + 340
                        * Enumerable
                            .Range(first + i * 5 * Length / _wave.Count, 43)
                            .Max(s => MathF.Abs(_heard[Math.Min(s, _heard.Count - 1)]))
            );
        yield return "no gap";
    }
}
