/*
 * Poses the parts of a Figure by formula in each frame and moves the object along a queue of
 * points. Walk and Dig only note what to do; Update then calls Go, Strike or Idle, until the last
 * point or the end of the blow sets Now back to Idle. Figure.Pose has to run before them, because
 * they add their offsets to what the parts already have. The spade is a part of its own, which
 * OnTheBack lays on the body unless Strike swings it.
 */
using System.Numerics;
using Quarrymoor.Engine;

namespace Quarrymoor.Art.Models;

/// <summary>
/// What a figure does with its parts: it always does something, also when nothing happens. Walks along points, digs with one
/// blow, and idles in between. The blow lands .34 s after it began.
/// </summary>
public sealed class Movement : Component
{
    /// <summary>
    /// StepTime is one full turn of the sine, so a step of each boot. DigTime is where the last
    /// ease of Strike ends, .44 + .16 = .6.
    /// </summary>
    private const float StepTime = .56f, Blow = .34f, DigTime = .6f;
    private readonly Queue<Vector3> _way = new();
    private double _began;
    private float _walked;
    private Action? _struck;

    public enum Doing { Idle, Walk, Dig }

    public Doing Now { get; private set; }
    public float Speed { get; set; } = 2.4f;
    private Figure Figure => field ??= Get<Figure>()!;

    public void Walk(IEnumerable<Vector3> way)
    {
        _way.Clear();
        foreach (var point in way) _way.Enqueue(point);
        if (_way.Count > 0) Now = Doing.Walk;
    }

    /// <param name="struck">called when the spade hits</param>
    public void Dig(Vector3 at, Action? struck = null)
    {
        var way = at - Transform.Position;
        Transform.Rotation = Space.Look(way with { Y = 0 });
        (Now, _began, _struck) = (Doing.Dig, Host.Clock.Time, struck);
    }

    protected override void Update()
    {
        // Subtracted as double and only then cut to float, so a long running clock costs no
        // precision here.
        float t = (float)(Host.Clock.Time - _began);
        Figure.Pose();
        switch (Now)
        {
            case Doing.Walk: Go(); break;
            case Doing.Dig: Strike(t); break;
            default: Idle((float)Host.Clock.Time); break;
        }
    }

    private void Idle(float t)
    {
        // The head turns only while the slow sine is beyond .8, and fully from about .883 on: s =
        // .85 gives .05 * 12 = .6, so 13.2 of the 22 degrees.
        float b = MathF.Sin(MathF.Tau * t / 2.4f), look = MathF.Sin(t * .55f) is var s && MathF.Abs(s) > .8f ? 22 * MathF.Sign(s) * MathF.Min(1, (MathF.Abs(s) - .8f) * 12) : 0;
        Figure["Body"].LocalScale = new(1 - .012f * b, 1 + .03f * b, 1 - .012f * b);
        if (!Figure.Has("Head")) return;
        Figure["Head"].LocalPosition += new Vector3(0, .01f * b, 0);
        Figure["Head"].LocalEuler = new(0, look, 0);
        Arms(2 * b, 2 * b, 26);
        OnTheBack();
    }

    private void Go()
    {
        var target = _way.Peek();
        var way = target - Transform.Position;
        if (way with { Y = 0 } is var flat && flat.Length() > .01f) Transform.Rotation = Space.TurnTowards(Transform.Rotation, Space.Look(flat), 720 * Host.Clock.Delta);
        Transform.Position = Space.MoveTowards(Transform.Position, target, Speed * Host.Clock.Delta);
        _walked += Host.Clock.Delta;
        if (Vector3.Distance(Transform.Position, target) < .001f)
        {
            _way.Dequeue();
            if (_way.Count == 0) { Now = Doing.Idle; return; }
        }
        float phase = MathF.Tau * _walked / StepTime, sin = MathF.Sin(phase), cos = MathF.Cos(phase);
        if (!Figure.Has("BootLeft"))                                                              // the delver hops
        {
            Figure["Body"].LocalPosition += new Vector3(0, .06f * MathF.Abs(sin), 0);
            return;
        }
        Foot("BootLeft", sin, cos);
        Foot("BootRight", -sin, -cos);
        Figure["Body"].LocalPosition += new Vector3(0, .035f * MathF.Abs(cos), 0) * Figure.Scale;
        Figure["Body"].LocalEuler = new(9, 6 * sin, 4 * cos);
        Figure["Head"].LocalEuler = new(-7, -6 * sin, -4 * cos);
        Arms(38 * sin, -38 * sin, 18);
        OnTheBack();
    }

    private void Foot(string boot, float sin, float cos)
    {
        // cos is the slope of sin, so the boot is lifted just while it swings forward and stays
        // down while it goes back.
        Figure[boot].LocalPosition += new Vector3(0, .1f * MathF.Max(0, cos), .15f * sin) * Figure.Scale;
        Figure[boot].LocalEuler = new(-26 * sin * (cos > 0 ? 1 : .3f), 0, 0);
    }

    private void Strike(float t)
    {
        float arms, body, hips = 0, spade;
        // Lift until .26, strike in .08, hold until .44, return in .16. Each phase begins with the
        // values that the one before ended on, so change them in pairs.
        if (t < .26f) (arms, body, spade) = (Ease(-50, -155, t / .26f), Ease(0, -12, t / .26f), 20);
        else if (t < Blow) (arms, body, hips, spade) = (Ease(-155, -92, (t - .26f) / .08f), Ease(-12, 24, (t - .26f) / .08f), Ease(0, -.05f, (t - .26f) / .08f), Ease(20, 92, (t - .26f) / .08f));
        else if (t < .44f) (arms, body, hips, spade) = (-92, 24, -.05f, 92);
        else (arms, body, hips, spade) = (Ease(-92, 0, (t - .44f) / .16f), Ease(24, 0, (t - .44f) / .16f), Ease(-.05f, 0, (t - .44f) / .16f), Ease(92, 20, (t - .44f) / .16f));
        Figure["Body"].LocalPosition += new Vector3(0, hips * Figure.Scale, 0);
        Figure["Body"].LocalEuler = new(body, 0, 0);
        Figure["Head"].LocalEuler = new(-body * .6f, 0, 0);
        Arms(arms, arms, 0);
        Figure["Spade"].LocalEuler = new(spade, 0, 0);
        // Cleared before the call, so that the callback can start another Dig with its own struck.
        // Even a long frame from .2 to .7 strikes, as Idle is set only after this.
        if (t >= Blow && _struck is { } struck) { _struck = null; struck(); }
        if (t >= DigTime) Now = Doing.Idle;
    }

    /// <summary>Positive pitch swings back; they hang a little outward.</summary>
    private void Arms(float left, float right, float outward)
    {
        Figure["ArmLeft"].LocalEuler = new(left, 0, -outward);
        Figure["ArmRight"].LocalEuler = new(right, 0, outward);
    }

    private void OnTheBack()
    {
        if (!Figure.Has("Spade")) return;
        var spade = Figure["Spade"];
        // Reads the body's pose of this frame, so it has to come after the body is set.
        spade.Position = Figure["Body"].PointOut(new Vector3(.06f, .2f, -.2f) * Figure.Scale);
        spade.Rotation = Figure["Body"].Rotation * Space.Turn(-90, 0, 0) * Space.Turn(0, 24, 0);
    }

    private static float Ease(float from, float to, float t) => from + (to - from) * t * t * (3 - 2 * t);
}
