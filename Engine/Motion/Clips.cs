using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Engine.Motion;

public enum Wrap { Once, Loop, ThereAndBack, Hold }

/// <summary>A clip that an object plays or could play.</summary>
public sealed class ClipState(Clip clip)
{
    internal float Fade, FadeTarget = 1;

    public Clip Clip { get; } = clip;
    /// <summary>Negative runs backwards.</summary>
    public float Speed { get; set; } = 1;
    public Wrap Wrap { get; set; }
    /// <summary>Higher ones lie over lower ones.</summary>
    public int Layer { get; set; }
    public float Weight { get; set; } = 1;
    public float Time { get; set; }
    public float Length => Clip.Length;
    public bool Playing { get; internal set; }
}

/// <summary>
/// Plays clips on an object: doors, chests, levers. "Once" stops at its end and keeps the pose: an opened door stays open.
/// Events that lie between two long frames come exactly once.
/// </summary>
public sealed class Clips : Component
{
    private readonly List<ClipState> _states = [], _playing = [];
    private Pose? _pose;

    public ClipState Add(Clip clip, Wrap wrap = Wrap.Once)
    {
        var state = new ClipState(clip) { Wrap = wrap };
        _states.Add(state);
        return state;
    }

    public ClipState? this[string name] => _states.Find(s => s.Clip.Name == name);
    public bool IsPlaying => _playing.Exists(static s => s.Playing);

    /// <summary>From its beginning (from its end when it runs backwards); all others stop.</summary>
    public ClipState? Play(string name)
    {
        _playing.Clear();
        return Begin(name, 0);
    }

    /// <summary>Takes over from what plays, within so many seconds.</summary>
    public ClipState? CrossFade(string name, float seconds = .3f)
    {
        foreach (var state in _playing) state.FadeTarget = 1;
        return Begin(name, seconds);
    }

    public void Stop(string? name = null)
    {
        foreach (var state in _playing) if (name == null || state.Clip.Name == name) state.Playing = false;
        if (name == null) _playing.Clear(); else _playing.RemoveAll(s => s.Clip.Name == name);
    }

    /// <summary>Shows the pose of the present times at once.</summary>
    public void Sample()
    {
        var pose = _pose ??= new Pose(Object);
        pose.Begin();
        foreach (var state in _playing) pose.Add(state.Clip, state.Time, state.Weight * state.Fade);
        pose.Apply();
    }

    private ClipState? Begin(string name, float fade)
    {
        if (this[name] is not { } state)
        {
            Host.Get<Assets>().Miss("Clip", $"{Object.Name}/{name}");
            return null;
        }
        _playing.Remove(state);
        int at = _playing.FindLastIndex(s => s.Layer <= state.Layer) + 1;
        _playing.Insert(at, state);
        state.Time = state.Speed < 0 ? state.Length : 0;
        state.Playing = true;
        (state.Fade, state.FadeTarget) = (fade > 0 && _playing.Count > 1 ? 0 : 1, fade > 0 ? 1 / fade : float.MaxValue);
        Host.Get<Movers>().Add(this);
        return state;
    }

    internal void Advance(float delta)
    {
        bool moves = false;
        for (int i = 0; i < _playing.Count; i++)
        {
            var state = _playing[i];
            moves |= state.Playing;
            if (state.Fade < 1) { state.Fade = MathF.Min(1, state.Fade + delta * state.FadeTarget); moves = true; }
            if (state.Playing) Step(state, delta * state.Speed);
        }
        for (int i = _playing.Count - 1; i > 0; i--)                          // what is wholly covered has gone
            if (_playing[i].Fade >= 1 && _playing[i].Weight >= 1) { _playing.RemoveRange(0, i); break; }
        if (moves) Sample();
    }

    private void Step(ClipState state, float by)
    {
        float from = state.Time, to = from + by;
        if (state.Length <= 0) { state.Playing = false; return; }
        switch (state.Wrap)
        {
            case Wrap.Loop:
                Tell(state.Clip, from, to);
                for (; to >= state.Length; to -= state.Length) Tell(state.Clip, -1e-6f, to - state.Length);
                for (; to < 0; to += state.Length) Tell(state.Clip, state.Length + 1e-6f, to + state.Length);
                break;
            case Wrap.ThereAndBack:
                Tell(state.Clip, from, to);
                if (to > state.Length || to < 0) { to = to < 0 ? -to : 2 * state.Length - to; state.Speed = -state.Speed; }
                to = Math.Clamp(to, 0, state.Length);
                break;
            default:
                Tell(state.Clip, from, to);
                if (to >= state.Length && by > 0 || to <= 0 && by < 0) state.Playing = state.Wrap == Wrap.Hold;
                to = Math.Clamp(to, 0, state.Length);
                break;
        }
        state.Time = to;
    }

    /// <summary>Each event between two moments, the later one included.</summary>
    private void Tell(Clip clip, float from, float to)
    {
        if (clip.Events == null) return;
        foreach (var e in clip.Events)
        {
            if (!(to > from ? e.Time > from && e.Time <= to || from == 0 && e.Time == 0 : e.Time < from && e.Time >= to)) continue;
            foreach (var component in Object.Components.ToArray()) (component as IClipListener)?.OnClipEvent(e.Name, e.Number);
        }
    }
}

/// <summary>Whatever plays clips, moved in the motion phase.</summary>
internal sealed class Movers : IHostPart
{
    private readonly List<Clips> _clips = [];
    private readonly List<States> _states = [];
    private Host _host = null!;

    public void Attach(Host host)
    {
        _host = host;
        host.On(Phase.Motion, Run);
    }

    public void Add(Clips clips) { if (!_clips.Contains(clips)) _clips.Add(clips); }
    public void Add(States states) { if (!_states.Contains(states)) _states.Add(states); }

    private void Run()
    {
        float delta = _host.Clock.Delta;
        for (int i = 0; i < _clips.Count; i++) if (_clips[i].Working) _clips[i].Advance(delta);
        for (int i = 0; i < _states.Count; i++) if (_states[i].Working) _states[i].Advance(delta);
        _clips.RemoveAll(static c => c.Dead);
        _states.RemoveAll(static s => s.Dead);
    }
}
