namespace Quarrymoor.Engine.Motion;

/// <summary>A named state: what it plays, and where it leads.</summary>
/// <param name="Next">the state after its end; null stays</param>
/// <param name="When">leads to <paramref name="WhenNext"/> as soon as it holds, without waiting for the end</param>
/// <param name="SpeedBy">the parameter that it runs as fast as</param>
/// <param name="Blend">seconds in which it takes over from the state before it</param>
public sealed record State(
    string Name,
    Clip Clip,
    string? Next = null,
    string Tag = "",
    bool Loops = false,
    Func<States, bool>? When = null,
    string? WhenNext = null,
    string? SpeedBy = null,
    float Blend = 0
);

/// <summary>
/// What something is doing, by name: popups, dialogs, cards, people. <see cref="Play"/> makes a state current at once and
/// starts it from its beginning, unless it is already playing. Nothing waits for ever: an unknown state is over a frame later,
/// and a name that ends in "Close" then leads to "Close". What the present state does not move is back where it rests.
/// </summary>
public sealed class States : Mover
{
    private readonly Dictionary<string, State> _states = [];
    private readonly Dictionary<string, float> _values = [];
    private readonly HashSet<string> _triggers = [];
    private readonly List<ClipEvent> _passed = [];
    private Pose? _pose;
    private Playhead _head;
    private float _blended = 1;

    /// <summary>The first one is where it begins, whenever it is switched on.</summary>
    public IReadOnlyList<State> Set
    {
        get;
        set
        {
            field = value;
            _states.Clear();
            foreach (var state in value)
                _states[state.Name] = state;
        }
    } = [];

    public State Current { get; private set; } = new("", Clip.Nothing);
    public string CurrentName => Current.Name;
    public string Tag => Current.Tag;

    /// <summary>0 to 1 through the present state; can be forced.</summary>
    public float Progress
    {
        get => Current.Clip.Length <= 0 ? 1 : Math.Clamp(_head.Time / Current.Clip.Length, 0, 1);
        set
        {
            (_head.Time, _head.Ended) = (value * Current.Clip.Length, false);
            Show();
            Move();
        }
    }

    public float this[string parameter]
    {
        get => _values.GetValueOrDefault(parameter);
        set => _values[parameter] = value;
    }

    public void SetBool(string parameter, bool value) => _values[parameter] = value ? 1 : 0;

    public void Trigger(string name) => _triggers.Add(name);

    /// <summary>True once after the trigger was set; conditions ask for it.</summary>
    public bool Take(string trigger) => _triggers.Remove(trigger);

    protected override void OnEnable()
    {
        if (Set.Count > 0)
            Enter(Set[0], 0);
    }

    public void Play(string name)
    {
        if (Current.Name == name && (Current.Loops || Progress < 1))
            return;
        if (!_states.ContainsKey(name))
            Host.Get<Assets>().Miss("State", $"{Object.Name}/{name}");
        Follow(name);
    }

    /// <summary>Finds its children anew after they were rebuilt.</summary>
    public void Rebind()
    {
        _pose?.Rebind();
        Show();
    }

    private void Follow(string name)
    {
        var state = _states.TryGetValue(name, out var known)
            ? known
            : new State(name, Clip.Nothing, name != "Close" && name.EndsWith("Close", StringComparison.Ordinal) ? "Close" : null);
        Enter(state, state.Blend);
    }

    private void Enter(State state, float blend)
    {
        Current = state;
        _head.Begin(state.Clip.Length, 1);
        _blended = blend > 0 && _pose != null ? 0 : 1;
        _pose?.Hold();
        Show();
        Move();
    }

    internal override bool Advance(float delta)
    {
        var state = Current;
        if (state is { When: { } when, WhenNext: { } then } && when(this))
            Follow(then);
        else
        {
            if (_blended < 1)
                _blended = MathF.Min(1, _blended + delta / state.Blend);
            _head.Move(state.Clip, delta * (state.SpeedBy == null ? 1 : this[state.SpeedBy]), state.Loops ? Wrap.Loop : Wrap.Once, _passed);
            if (_head.Ended && state.Next != null)
                Follow(state.Next);
            else
                Show();
        }
        Playhead.Tell(Object, _passed);
        return !_head.Ended || _blended < 1 || Current.When != null;
    }

    private void Show()
    {
        if (Current.Clip.Tracks.Count == 0 && _pose == null)
            return;
        var pose = _pose ??= new Pose(Object);
        pose.Begin(held: false);
        pose.Add(Current.Clip, Playhead.Within(_head.Time, Current.Clip.Length, Current.Loops ? Wrap.Loop : Wrap.Once), 1);
        if (_blended < 1)
            pose.Fade(_blended);
        pose.Apply();
    }
}
