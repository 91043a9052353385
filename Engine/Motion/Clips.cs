namespace Quarrymoor.Engine.Motion;

/// <summary>A clip that an object plays or could play.</summary>
public sealed class ClipState(Clip clip)
{
    internal Playhead Head;
    internal float Share = 1,
        FadeTime;

    public Clip Clip { get; } = clip;

    /// <summary>Negative runs backwards.</summary>
    public float Speed { get; set; } = 1;
    public Wrap Wrap { get; set; }

    /// <summary>Higher ones lie over lower ones.</summary>
    public int Layer { get; set; }
    public float Weight { get; set; } = 1;
    public float Time
    {
        get => Head.Time;
        set => Head.Time = value;
    }
    public float Length => Clip.Length;
    public bool Playing { get; internal set; }
}

/// <summary>
/// Plays clips on an object: doors, chests, levers. "Once" stops at its end, and what no clip moves any more stays where it
/// was: an opened door stays open. Clips of one layer take over from each other; those of different layers play together.
/// </summary>
public sealed class Clips : Mover
{
    private readonly List<ClipState> _states = [],
        _shown = []; // from below to above
    private readonly List<ClipEvent> _passed = [];
    private Pose? _pose;

    public ClipState Add(Clip clip, Wrap wrap = Wrap.Once)
    {
        var state = new ClipState(clip) { Wrap = wrap };
        _states.Add(state);
        return state;
    }

    public ClipState? this[string name] => _states.Find(s => s.Clip.Name == name);
    public bool IsPlaying => _shown.Exists(static s => s.Playing);

    /// <summary>From its beginning (from its end when it runs backwards); the others of its layer stop.</summary>
    public ClipState? Play(string name) => Begin(name, 0);

    /// <summary>Takes over from what its layer shows, within so many seconds. What is playing already just goes on.</summary>
    public ClipState? CrossFade(string name, float seconds = .3f) =>
        this[name] is { Playing: true } playing && IsUppermost(playing) ? playing : Begin(name, seconds);

    /// <summary>A later clip of its layer would cover it in the end, also when both began while nobody could see them.</summary>
    private bool IsUppermost(ClipState state) => _shown.FindLast(s => s.Layer == state.Layer) == state;

    /// <summary>Stops one, or all; nothing moves back.</summary>
    public void Stop(string? name = null) => Take(s => name == null || s.Clip.Name == name);

    /// <summary>Shows the pose of the present times at once.</summary>
    public void Sample()
    {
        var pose = _pose ??= new Pose(Object);
        pose.Begin(held: true);
        foreach (var state in _shown)
            pose.Add(state.Clip, Playhead.Within(state.Time, state.Length, state.Wrap), state.Weight * state.Share);
        pose.Apply();
    }

    private ClipState? Begin(string name, float fade)
    {
        if (this[name] is not { } state)
        {
            Host.Get<Assets>().Miss("Clip", $"{Object.Name}/{name}");
            return null;
        }
        Take(s => s == state || fade <= 0 && s.Layer == state.Layer);
        _shown.Insert(_shown.FindLastIndex(s => s.Layer <= state.Layer) + 1, state);
        state.Head.Begin(state.Length, state.Speed);
        state.Share = fade > 0 ? 0 : 1;
        state.FadeTime = fade;
        state.Playing = true;
        Move();
        return state;
    }

    /// <summary>Takes clips away; what they moved is held.</summary>
    private void Take(Predicate<ClipState> which)
    {
        if (!_shown.Exists(which))
            return;
        _pose?.Hold();
        foreach (var state in _shown)
            if (which(state))
                state.Playing = false;
        _shown.RemoveAll(which);
    }

    internal override bool Advance(float delta)
    {
        bool moves = false;
        foreach (var state in _shown)
        {
            moves |= state.Playing;
            if (state.Share < 1)
                (state.Share, moves) = (MathF.Min(1, state.Share + delta / state.FadeTime), true);
            if (!state.Playing)
                continue;
            state.Head.Move(state.Clip, delta * state.Speed, state.Wrap, _passed);
            state.Playing = !state.Head.Ended;
        }
        if (!moves)
            return false;
        Sample();
        for (int i = _shown.Count - 1; i > 0; i--) // what is wholly covered has gone
            if (_shown[i] is { Share: >= 1, Weight: >= 1 } above && _shown[i - 1].Layer == above.Layer)
            {
                Cover(i);
                break;
            }
        Playhead.Tell(Object, _passed);
        return true;
    }

    private void Cover(int by)
    {
        var above = _shown[by];
        Take(s => s.Layer == above.Layer && _shown.IndexOf(s) < by);
    }
}
