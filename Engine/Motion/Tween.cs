namespace Quarrymoor.Engine.Motion;

/// <summary>Turns an even progress into another one. The game passes its own; these are the engine's.</summary>
public static class Ease
{
    public static readonly Func<float, float> Linear = static t => t,
        InQuad = static t => t * t,
        OutQuad = static t => 1 - (1 - t) * (1 - t),
        InOutQuad = static t => t < .5f ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t),
        OutBack = static t => 1 + 2.70158f * (t - 1) * (t - 1) * (t - 1) + 1.70158f * (t - 1) * (t - 1);
}

/// <summary>A change over time: of a number, handed to a function once a frame. Ends with its target, and then tells nobody.</summary>
public sealed class Tween
{
    private readonly Action _begin;
    private readonly Action<float> _apply;
    private Func<float, float> _ease = Motion.Ease.OutQuad;
    private Action? _done;
    private int _loops = 1;
    private bool _back,
        _begun;
    private double _time;

    internal Tween(object? target, float duration, Action begin, Action<float> apply)
    {
        Target = target;
        Duration = MathF.Max(0, duration);
        _begin = begin;
        _apply = apply;
    }

    public float Duration { get; }
    public bool Ended { get; private set; }
    internal object? Target { get; }
    internal float DelayTime { get; private set; }

    /// <summary>It belongs to a sequence, which moves it.</summary>
    internal bool Led { get; set; }

    /// <summary>With all its loops, without the delay.</summary>
    internal double Length => _loops < 0 && Duration > 0 ? double.PositiveInfinity : (double)Duration * Math.Max(1, _loops);

    public Tween Delay(float seconds)
    {
        DelayTime = seconds;
        return this;
    }

    public Tween Ease(Func<float, float> ease)
    {
        _ease = ease;
        return this;
    }

    /// <param name="count">-1 for ever</param>
    public Tween Loops(int count, bool thereAndBack = false)
    {
        (_loops, _back) = (count, thereAndBack);
        return this;
    }

    /// <summary>Called when it has come to its end, not when it is killed.</summary>
    public Tween Done(Action done)
    {
        _done += done;
        return this;
    }

    public void Kill() => Ended = true;

    /// <summary>Whether what it changes has gone; then it ends as well.</summary>
    internal bool IsLost()
    {
        if (Target is Component { Dead: true } or SceneObject { Dead: true } or Transform { Object.Dead: true })
            Ended = true;
        return Ended;
    }

    internal bool Changes(object target) =>
        Target == target || target is SceneObject o && (Target is Component c && c.Object == o || Target is Transform t && t.Object == o);

    internal void Advance(float delta)
    {
        if (IsLost())
            return;
        _time += delta;
        if (_time < DelayTime || !Seek(_time - DelayTime))
            return;
        Ended = true;
        _done?.Invoke();
    }

    /// <summary>Shows a moment. True at its end, unless it was killed by what it set.</summary>
    internal bool Seek(double seconds)
    {
        if (!_begun)
        {
            _begun = true;
            _begin();
        }
        bool end = seconds >= Length;
        int loop = end ? Math.Max(1, _loops) - 1 : (int)(seconds / Duration);
        float t = end ? 1 : (float)(seconds / Duration - loop);
        _apply(_ease(_back && loop % 2 == 1 ? 1 - t : t));
        return end && !Ended;
    }

    internal void Finish() => _done?.Invoke();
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

    internal Tween Add(Tween tween)
    {
        _all.Add(tween);
        return tween;
    }

    internal void Add(Sequence sequence) => _sequences.Add(sequence);

    /// <summary>
    /// Ends everything that changes this target, or anything of this object, without the done callbacks; also in sequences.
    /// </summary>
    public void Kill(object target)
    {
        foreach (var tween in _all)
            if (tween.Changes(target))
                tween.Kill();
        foreach (var sequence in _sequences)
            sequence.Kill(target);
    }

    private void Run()
    {
        float delta = _host.Clock.Delta;
        int tweens = _all.Count,
            sequences = _sequences.Count;
        for (int i = 0; i < tweens; i++)
        {
            if (_all[i].Ended || _all[i].Led)
                continue;
            try
            {
                _all[i].Advance(delta);
            }
            catch (Exception e)
            {
                _host.Log.Exception(e, "Tween");
                _all[i].Kill();
            }
        }
        for (int i = 0; i < sequences; i++)
        {
            if (_sequences[i].Ended)
                continue;
            try
            {
                _sequences[i].Advance(delta);
            }
            catch (Exception e)
            {
                _host.Log.Exception(e, "Sequence");
                _sequences[i].Kill();
            }
        }
        _all.RemoveAll(static t => t.Ended || t.Led);
        _sequences.RemoveAll(static s => s.Ended);
    }
}
