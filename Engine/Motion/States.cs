using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Engine.Motion;

/// <summary>A named state: what it plays, and where it leads.</summary>
/// <param name="Next">the state after its end; none stays</param>
/// <param name="When">leads there as soon as it holds, without waiting for the end</param>
public sealed record State(string Name, Clip Clip, string? Next = null, string Tag = "", bool Loops = false, Func<States, bool>? When = null, string? WhenNext = null, string? SpeedBy = null);

/// <summary>
/// What something is doing, by name: popups, dialogs, cards, people. <see cref="Play"/> makes a state current at once and
/// starts it from its beginning, unless it is already playing. Nothing waits for ever: an unknown state is over a frame later,
/// and a name that ends in "Close" then leads to "Close".
/// </summary>
public sealed class States : Component
{
    private readonly Dictionary<string, State> _states = [];
    private readonly Dictionary<string, float> _values = [];
    private readonly HashSet<string> _triggers = [];
    private Pose? _pose;
    private float _time;

    /// <summary>The first one is where it begins.</summary>
    public IReadOnlyList<State> Set { get; set; } = [];
    public State Current { get; private set; } = new("", Clip.Nothing);
    public string CurrentName => Current.Name;
    public string Tag => Current.Tag;

    /// <summary>0 to 1 through the present state; can be forced.</summary>
    public float Progress { get => Current.Clip.Length <= 0 ? 1 : Math.Clamp(_time / Current.Clip.Length, 0, 1); set => _time = value * Current.Clip.Length; }

    public float this[string parameter] { get => _values.GetValueOrDefault(parameter); set => _values[parameter] = value; }
    public void SetBool(string parameter, bool value) => _values[parameter] = value ? 1 : 0;
    public void Trigger(string name) => _triggers.Add(name);
    /// <summary>Asked by a condition: true once.</summary>
    public bool Take(string trigger) => _triggers.Remove(trigger);

    protected override void OnCreate()
    {
        foreach (var state in Set) _states[state.Name] = state;
        Host.Get<Movers>().Add(this);
    }

    protected override void OnEnable()
    {
        if (Set.Count > 0) Enter(Set[0]);
    }

    public void Play(string name)
    {
        if (_states.Count == 0) foreach (var state in Set) _states[state.Name] = state;
        if (Current.Name == name && (Current.Loops || Progress < 1)) return;
        if (_states.TryGetValue(name, out var known)) { Enter(known); return; }
        Host.Get<Assets>().Miss("State", $"{Object.Name}/{name}");
        Enter(new State(name, Clip.Nothing, name.EndsWith("Close", StringComparison.Ordinal) ? "Close" : null));
    }

    /// <summary>Finds its children anew after they were rebuilt.</summary>
    public void Rebind() => _pose?.Forget();

    private void Enter(State state)
    {
        Current = state;
        _time = 0;
        Show();
    }

    internal void Advance(float delta)
    {
        if (Current.When?.Invoke(this) == true && Current.WhenNext != null) { Follow(Current.WhenNext); return; }
        _time += delta * (Current.SpeedBy == null ? 1 : this[Current.SpeedBy]);
        if (_time >= Current.Clip.Length)
        {
            if (Current.Loops) _time %= MathF.Max(Current.Clip.Length, 1e-4f);
            else if (Current.Next != null) { _time = Current.Clip.Length; Show(); Follow(Current.Next); return; }
            else if (_time - delta >= Current.Clip.Length) return;
        }
        Show();
    }

    private void Follow(string next) => Enter(_states.TryGetValue(next, out var known) ? known : new State(next, Clip.Nothing));

    private void Show()
    {
        if (Current.Clip.Tracks.Count == 0 && _pose == null) return;
        var pose = _pose ??= new Pose(Object);
        pose.Begin();
        pose.Add(Current.Clip, MathF.Min(_time, Current.Clip.Length), 1);
        pose.Apply();
    }
}

/// <summary>States that many things share.</summary>
public static class StateSets
{
    private static Track Alpha(params (float, float)[] keys) => new("", Moved.Alpha, new Curve(keys));
    private static Track Scale(params (float, float)[] keys) => new("", Moved.Scale, new Curve(keys));
    private static readonly Clip Hidden = new("hidden", 0, [Alpha((0, 0))]), Shown = new("shown", 0, [Alpha((0, 1))]);

    /// <summary>A popup hides itself when it has come to "Close".</summary>
    public static readonly IReadOnlyList<State> Popup =
    [
        new("Close", Hidden),
        new("PopupOpen", new Clip("open", .25f, [Scale((0, .85f), (.16f, 1.03f), (.25f, 1)), Alpha((0, 0), (.12f, 1), (.25f, 1))]), "Open"),
        new("Open", Shown, Tag: "Idle"),
        new("PopupClose", new Clip("close", .15f, [Scale((0, 1), (.15f, .92f)), Alpha((0, 1), (.15f, 0))]), "Close"),
    ];

    public static readonly IReadOnlyList<State> Card =
    [
        new("Reset", Shown, Tag: "Idle"),
        new("FadeIn", new Clip("in", .2f, [Alpha((0, 0), (.2f, 1)), new("", Moved.Y, new Curve((0, -16), (.2f, 0)))]), "Shown"),
        new("Shown", Shown, Tag: "Idle"),
        new("FadeOut", new Clip("out", .15f, [Alpha((0, 1), (.15f, 0))]), "Hidden"),
        new("Hidden", Hidden, Tag: "Idle"),
    ];

    public static readonly IReadOnlyList<State> Dialog =
    [
        new("Close", Hidden),
        new("DialogOpen", new Clip("open", .2f, [Alpha((0, 0), (.12f, 1), (.2f, 1)), Scale((0, .8f), (.14f, 1.03f), (.2f, 1))]), "Open"),
        new("Open", Shown, Tag: "Idle"),
        new("DialogSwitch", new Clip("switch", .16f, [Alpha((0, 1), (.08f, .3f), (.16f, 1))]), "Open"),
        new("DialogClose", new Clip("close", .15f, [Alpha((0, 1), (.15f, 0))]), "Close"),
    ];
}
