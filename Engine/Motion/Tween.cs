using System.Numerics;
using Quarrymoor.Engine.Interface;

namespace Quarrymoor.Engine.Motion;

/// <summary>Turns an even progress into another one. The game passes its own; these are the engine's.</summary>
public static class Ease
{
    public static readonly Func<float, float> Linear = static t => t, InQuad = static t => t * t, OutQuad = static t => 1 - (1 - t) * (1 - t),
        InOutQuad = static t => t < .5f ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t), OutBack = static t => 1 + 2.70158f * (t - 1) * (t - 1) * (t - 1) + 1.70158f * (t - 1) * (t - 1);
}

/// <summary>A change over time: of a number, handed to a function once a frame. Ends with its target, and then tells nobody.</summary>
public sealed class Tween
{
    private readonly object? _target;
    private readonly Action _begin;
    private readonly Action<float> _apply;
    private float _time;
    private int _loop;
    private bool _begun;

    internal Tween(object? target, float duration, Action begin, Action<float> apply) => (_target, Duration, _begin, _apply) = (target, MathF.Max(0, duration), begin, apply);

    public float Duration { get; }
    public bool Ended { get; private set; }
    internal object? Target => _target;
    internal float DelayTime { get; private set; }
    private Func<float, float> _ease = Motion.Ease.OutQuad;
    private int _loops = 1;
    private bool _back;
    private Action? _done;

    public Tween Delay(float seconds) { DelayTime = seconds; return this; }
    public Tween Ease(Func<float, float> ease) { _ease = ease; return this; }
    /// <param name="count">-1 for ever</param>
    public Tween Loops(int count, bool thereAndBack = false) { (_loops, _back) = (count, thereAndBack); return this; }
    /// <summary>Called when it has come to its end, not when it is killed.</summary>
    public Tween Done(Action done) { _done += done; return this; }
    public void Kill() => Ended = true;

    internal void Advance(float delta)
    {
        if (_target is Component { Dead: true } or SceneObject { Dead: true } || _target is Transform { Object.Dead: true }) { Ended = true; return; }
        _time += delta;
        if (_time < DelayTime) return;
        float at = _time - DelayTime;
        while (at >= Duration && !Ended)
        {
            if (_loops >= 0 && _loop + 1 >= _loops)
            {
                Seek(Duration);
                if (Ended) return;                                // killed by what it set
                Ended = true;
                _done?.Invoke();
                return;
            }
            _loop++;
            _time -= Duration;
            at -= Duration;
            if (Duration <= 0) break;
        }
        Seek(at);
    }

    /// <summary>Sets the state of a moment.</summary>
    internal void Seek(float seconds)
    {
        if (!_begun) { _begun = true; _begin(); }
        float t = Duration <= 0 ? 1 : Math.Clamp(seconds / Duration, 0, 1);
        _apply(_ease(_back && _loop % 2 == 1 ? 1 - t : t));
    }
}

/// <summary>All running tweens and sequences of a host, after the updates of a frame.</summary>
public sealed class Tweens : IHostPart
{
    private readonly List<Tween> _all = [];
    private readonly List<Sequence> _sequences = [];
    private Host _host = null!;

    public int Count => _all.Count + _sequences.Count;

    public void Attach(Host host)
    {
        _host = host;
        host.On(Phase.Motion, Run);
    }

    internal Tween Add(Tween tween) { _all.Add(tween); return tween; }
    internal void Remove(Tween tween) => _all.Remove(tween);
    internal void Add(Sequence sequence) => _sequences.Add(sequence);

    /// <summary>Ends everything that changes this target, without the done callbacks.</summary>
    public void Kill(object target)
    {
        foreach (var tween in _all) if (tween.Target == target) tween.Kill();
    }

    private void Run()
    {
        float delta = _host.Clock.Delta;
        int count = _all.Count;
        for (int i = 0; i < count; i++)
        {
            if (_all[i].Ended) continue;
            try { _all[i].Advance(delta); }
            catch (Exception e) { _host.Log.Exception(e, "Tween"); _all[i].Kill(); }
        }
        _all.RemoveAll(static t => t.Ended);
        count = _sequences.Count;
        for (int i = 0; i < count; i++) if (!_sequences[i].Ended) _sequences[i].Advance(delta);
        _sequences.RemoveAll(static s => s.Ended);
    }
}

/// <summary>Tweens, waits and calls one after the other, or together with the one before.</summary>
public sealed class Sequence
{
    private readonly record struct Step(float At, Tween? Tween, Action? Call);

    private readonly Host _host;
    private readonly List<Step> _steps = [];
    private float _end, _lastBegin, _time;
    private int _loops = 1, _loop;
    private Action? _done;

    public Sequence(Host host)
    {
        _host = host;
        host.Get<Tweens>().Add(this);
    }

    public bool Ended { get; private set; }

    public Sequence Then(Tween tween)
    {
        _host.Get<Tweens>().Remove(tween);
        _lastBegin = _end;
        _steps.Add(new(_end + tween.DelayTime, tween, null));
        _end += tween.DelayTime + tween.Duration;
        return this;
    }

    /// <summary>Begins with the tween before it.</summary>
    public Sequence With(Tween tween)
    {
        _host.Get<Tweens>().Remove(tween);
        _steps.Add(new(_lastBegin + tween.DelayTime, tween, null));
        _end = MathF.Max(_end, _lastBegin + tween.DelayTime + tween.Duration);
        return this;
    }

    public Sequence Wait(float seconds) { _lastBegin = _end += seconds; return this; }
    public Sequence Call(Action call) { _steps.Add(new(_end, null, call)); return this; }
    public Sequence Loops(int count) { _loops = count; return this; }
    public Sequence Done(Action done) { _done += done; return this; }
    public void Kill() => Ended = true;

    internal void Advance(float delta)
    {
        float from = _time;
        _time += delta;
        Play(from, MathF.Min(_time, _end));
        while (_time >= _end && !Ended)
        {
            if (_loops >= 0 && _loop + 1 >= _loops || _end <= 0)
            {
                Ended = true;
                _done?.Invoke();
                return;
            }
            _loop++;
            _time -= _end;
            Play(-1, MathF.Min(_time, _end));
        }
    }

    private void Play(float from, float to)
    {
        for (int i = 0; i < _steps.Count && !Ended; i++)
        {
            var step = _steps[i];
            if (step.Tween == null) { if (step.At <= to && (step.At > from || from <= 0 && step.At == 0 && from != to)) Invoke(step.Call!); }
            else if (to >= step.At && from <= step.At + step.Tween.Duration) step.Tween.Seek(MathF.Min(to - step.At, step.Tween.Duration));
        }
    }

    private void Invoke(Action call)
    {
        try { call(); }
        catch (Exception e) { _host.Log.Exception(e, "Sequence"); }
    }
}

/// <summary>What can be moved over time.</summary>
public static class TweenExtensions
{
    private static Tween Start(Host host, object? target, float seconds, Action begin, Action<float> apply) => host.Get<Tweens>().Add(new Tween(target, seconds, begin, apply));

    /// <summary>A number from here to there, handed over once a frame.</summary>
    public static Tween Animate(this Host host, float from, float to, float seconds, Action<float> apply, object? target = null) => Start(host, target, seconds, static () => { }, t => apply(from + (to - from) * t));

    private static Tween Vector(Transform t, float seconds, Func<Vector3> get, Action<Vector3> set, Vector3 to)
    {
        var from = Vector3.Zero;
        return Start(t.Object.Host, t, seconds, () => from = get(), x => set(from + (to - from) * x));
    }

    public static Tween MoveTo(this Transform t, Vector3 to, float seconds) => Vector(t, seconds, () => t.Position, v => t.Position = v, to);
    public static Tween MoveLocalTo(this Transform t, Vector3 to, float seconds) => Vector(t, seconds, () => t.LocalPosition, v => t.LocalPosition = v, to);
    public static Tween ScaleTo(this Transform t, float to, float seconds) => Vector(t, seconds, () => t.LocalScale, v => t.LocalScale = v, new(to));
    public static Tween ScaleTo(this Transform t, Vector3 to, float seconds) => Vector(t, seconds, () => t.LocalScale, v => t.LocalScale = v, to);

    public static Tween TurnTo(this Transform t, Quaternion to, float seconds)
    {
        var from = Quaternion.Identity;
        return Start(t.Object.Host, t, seconds, () => from = t.LocalRotation, x => t.LocalRotation = Space.Blend(from, to, x));
    }

    /// <summary>Trembles around where it stands, less and less.</summary>
    public static Tween Shake(this Transform t, float strength, float seconds)
    {
        var rest = Vector3.Zero;
        return Start(t.Object.Host, t, seconds, () => rest = t.LocalPosition,
            x => t.LocalPosition = rest + new Vector3(MathF.Sin(x * 47), MathF.Sin(x * 61 + 1), 0) * strength * (1 - x)).Ease(Ease.Linear);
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
