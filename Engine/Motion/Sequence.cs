/*
 * Lays steps out on a time line while it is built, then plays them against a clock of its own. The
 * constructor enters it in Tweens, which calls Advance in the motion phase. Then and Wait move the
 * point where the next step begins, With goes back to the last such point, and Call sits at the
 * present end. Advance plays the steps between _from and the new time, and at the end either
 * starts another pass or kills the sequence and calls _done.
 */
namespace Quarrymoor.Engine.Motion;

/// <summary>
/// Tweens, waits and calls one after the other, or together with the one before. Ends when nothing is left of what it moves.
/// </summary>
public sealed class Sequence
{
    private readonly record struct Step(double At, Tween? Tween, Action? Call)
    {
        public double End => At + (Tween?.Length ?? 0);
    }

    private readonly Host _host;
    private readonly List<Step> _steps = [];
    /// <summary>
    /// _from starts before zero so that a call at 0 still counts as ahead; once 0 has been played,
    /// _from is 0 and the call is not repeated.
    /// </summary>
    private double _end,
        _lastBegin,
        _from = -1,
        _time;
    private int _loops = 1;
    private Action? _done;

    public Sequence(Host host)
    {
        _host = host;
        host.Get<Tweens>().Add(this);
    }

    public bool Ended { get; private set; }

    public Sequence Then(Tween tween)
    {
        _lastBegin = _end;
        return With(tween);
    }

    /// <summary>Begins with the tween before it.</summary>
    public Sequence With(Tween tween)
    {
        tween.Led = true;
        // Delay and loops must be set on the tween before it comes here, as its start and _end are
        // worked out now. A tween that loops for ever makes _end infinite, and nothing placed
        // after it is reached.
        _steps.Add(new(_lastBegin + tween.DelayTime, tween, null));
        _end = Math.Max(_end, _steps[^1].End);
        return this;
    }

    public Sequence Wait(float seconds)
    {
        _lastBegin = _end += seconds;
        return this;
    }

    public Sequence Call(Action call)
    {
        _steps.Add(new(_end, null, call));
        return this;
    }

    /// <param name="count">-1 for ever</param>
    public Sequence Loops(int count)
    {
        _loops = count;
        return this;
    }

    /// <summary>Called at its end, not when it is killed.</summary>
    public Sequence Done(Action done)
    {
        _done += done;
        return this;
    }

    public void Kill()
    {
        Ended = true;
        foreach (var step in _steps)
            step.Tween?.Kill();
    }

    internal void Kill(object target)
    {
        foreach (var step in _steps)
            if (step.Tween?.Changes(target) == true)
                step.Tween.Kill();
    }

    internal void Advance(float delta)
    {
        if (IsLost())
        {
            Kill();
            return;
        }
        _time += delta;
        while (true)
        {
            double to = Math.Min(_time, _end);
            for (int i = 0; i < _steps.Count && !Ended; i++)
                Play(_steps[i], to);
            _from = to;
            if (Ended || _time < _end)
                return;
            // A sequence without length stops here even if it loops, or this while would never
            // return.
            if (--_loops == 0 || _end <= 0)
                break;
            _loops = Math.Max(_loops, -1);
            // The surplus is kept: with an end at 1 and a time of 1.3, the next pass plays up to
            // .3 in the same frame.
            _time -= _end;
            _from = -1;
        }
        Kill();
        _done?.Invoke();
    }

    private bool IsLost()
    {
        bool any = false;
        foreach (var step in _steps)
        {
            if (step.Tween == null)
                continue;
            if (!step.Tween.IsLost())
                return false;
            any = true;
        }
        return any;
    }

    /// <summary>What lies after the last frame, up to this one.</summary>
    private void Play(in Step step, double to)
    {
        if (step.At > to || step.End <= _from)
            return;
        try
        {
            if (step.Tween == null)
                step.Call!();
            else if (!step.Tween.IsLost() && step.Tween.Seek(to - step.At))
                step.Tween.Finish();
        }
        catch (Exception e)
        {
            _host.Log.Exception(e, "Sequence");
        }
    }
}
