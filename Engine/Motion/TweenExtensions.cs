/*
 * Makes tweens for common properties out of two closures: one reads the start value, the other
 * writes a mix of start and end. The first runs when the tween is first shown, after its delay, so
 * a tween queued in a sequence starts from wherever the thing is by then. The tween is entered in
 * Tweens at once and returned for further settings. The object passed as target lets it end when
 * that object dies or is killed by target.
 */
using System.Numerics;
using Quarrymoor.Engine.Interface;

namespace Quarrymoor.Engine.Motion;

/// <summary>What can be moved over time.</summary>
public static class TweenExtensions
{
    /// <summary>
    /// Being entered at once does not make it run twice in a sequence: With marks it as led, and
    /// Tweens then skips and drops it.
    /// </summary>
    private static Tween Start(Host host, object? target, float seconds, Action begin, Action<float> apply) =>
        host.Get<Tweens>().Add(new Tween(target, seconds, begin, apply));

    /// <summary>A number from here to there, handed over once a frame.</summary>
    public static Tween Animate(this Host host, float from, float to, float seconds, Action<float> apply, object? target = null) =>
        Start(host, target, seconds, static () => { }, t => apply(from + (to - from) * t));

    private static Tween Vector(Transform t, float seconds, Func<Vector3> get, Action<Vector3> set, Vector3 to)
    {
        // Shared by both closures: begin fills it, and the later calls only read it. From 2 to 10,
        // an eased x of .5 gives 6; an ease that goes past 1, such as OutBack, also goes past 10.
        var from = Vector3.Zero;
        return Start(t.Object.Host, t, seconds, () => from = get(), x => set(from + (to - from) * x));
    }

    public static Tween MoveTo(this Transform t, Vector3 to, float seconds) =>
        Vector(t, seconds, () => t.Position, v => t.Position = v, to);

    public static Tween MoveLocalTo(this Transform t, Vector3 to, float seconds) =>
        Vector(t, seconds, () => t.LocalPosition, v => t.LocalPosition = v, to);

    /// <summary>Along one axis (X, Y or Z), while others move the rest.</summary>
    public static Tween MoveLocalTo(this Transform t, Moved axis, float to, float seconds)
    {
        float from = 0;
        return Start(
            t.Object.Host,
            t,
            seconds,
            () => from = t.LocalPosition[(int)axis],
            x =>
            {
                // Read anew each time, and only one component is changed, so tweens on the other
                // axes keep their work. The axis serves as an index, so anything beyond Z throws.
                var at = t.LocalPosition;
                at[(int)axis] = from + (to - from) * x;
                t.LocalPosition = at;
            }
        );
    }

    public static Tween ScaleTo(this Transform t, float to, float seconds) =>
        Vector(t, seconds, () => t.LocalScale, v => t.LocalScale = v, new(to));

    public static Tween ScaleTo(this Transform t, Vector3 to, float seconds) =>
        Vector(t, seconds, () => t.LocalScale, v => t.LocalScale = v, to);

    public static Tween TurnTo(this Transform t, Quaternion to, float seconds)
    {
        var from = Quaternion.Identity;
        return Start(t.Object.Host, t, seconds, () => from = t.LocalRotation, x => t.LocalRotation = Space.Blend(from, to, x));
    }

    /// <summary>By so many degrees, also full turns.</summary>
    public static Tween TurnBy(this Transform t, Vector3 degrees, float seconds)
    {
        var from = Quaternion.Identity;
        // The degrees are scaled before they become a rotation. Blending towards the finished
        // rotation would lose full turns, as 360 degrees ends where it began; here x = .5 stands
        // at 180.
        return Start(t.Object.Host, t, seconds, () => from = t.LocalRotation, x => t.LocalRotation = from * Space.Turn(degrees * x));
    }

    /// <summary>Trembles around where it stands, less and less.</summary>
    public static Tween Shake(this Transform t, float strength, float seconds)
    {
        var rest = Vector3.Zero;
        // The factor 1 - x reaches zero at the end, so the thing lands exactly on its rest. The
        // two sines run at different speeds, which keeps the path from being a straight line. Even
        // progress makes the trembling fade evenly; a later call to Ease replaces that.
        return Start(
                t.Object.Host,
                t,
                seconds,
                () => rest = t.LocalPosition,
                x => t.LocalPosition = rest + new Vector3(MathF.Sin(x * 47), MathF.Sin(x * 61 + 1), 0) * strength * (1 - x)
            )
            .Ease(Ease.Linear);
    }

    public static Tween AnchorTo(this RectTransform r, Vector2 to, float seconds)
    {
        var from = Vector2.Zero;
        return Start(r.Object.Host, r, seconds, () => from = r.AnchoredPosition, x => r.AnchoredPosition = from + (to - from) * x);
    }

    public static Tween SizeTo(this RectTransform r, Vector2 to, float seconds)
    {
        var from = Vector2.Zero;
        return Start(r.Object.Host, r, seconds, () => from = r.Size, x => r.Size = from + (to - from) * x);
    }

    public static Tween FadeTo(this Group g, float to, float seconds)
    {
        float from = 0;
        return Start(g.Host, g, seconds, () => from = g.Alpha, x => g.Alpha = from + (to - from) * x);
    }

    public static Tween FadeTo(this Graphic g, float to, float seconds)
    {
        float from = 0;
        return Start(g.Host, g, seconds, () => from = g.Alpha, x => g.Alpha = from + (to - from) * x);
    }

    /// <summary>
    /// All four components move, W included, which Rest treats as alpha; a FadeTo on the same
    /// graphic would compete with it.
    /// </summary>
    public static Tween ColorTo(this Graphic g, Vector4 to, float seconds)
    {
        var from = Vector4.Zero;
        return Start(g.Host, g, seconds, () => from = g.Color, x => g.Color = from + (to - from) * x);
    }

    public static Tween ValueTo(this Slider s, float to, float seconds)
    {
        float from = 0;
        return Start(s.Host, s, seconds, () => from = s.Value, x => s.Value = from + (to - from) * x);
    }
}
