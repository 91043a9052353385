using Quarrymoor.Engine;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Client.Framework;

/// <summary>States that are named by what happens when they are entered. Entering the present state anew leaves it first.</summary>
public sealed class StateMachineSimple
{
    public delegate void StateEnter();
    public delegate void StateUpdate(float deltaTime);
    public delegate void StateExit();
    public delegate void StateChanged(int stateId);

    private readonly record struct State(StateEnter Enter, StateUpdate? Update, StateExit? Exit);

    private readonly List<State> _states = [];
    private int _current = -1;

    public event StateChanged? OnStateChanged;

    /// <summary>States are numbered from 0, in the order in which they are mapped.</summary>
    public void MapState(StateEnter stateEnter, StateUpdate? stateUpdate = null, StateExit? stateExit = null)
    {
        if (Find(stateEnter) >= 0)
            throw new ArgumentException("This state is mapped already.", nameof(stateEnter));
        _states.Add(new(stateEnter, stateUpdate, stateExit));
    }

    public void SwitchToState(StateEnter stateEnter)
    {
        int next = GetStateId(stateEnter);
        if (_current >= 0)
            _states[_current].Exit?.Invoke();
        _current = next;
        OnStateChanged?.Invoke(next);
        _states[next].Enter();
    }

    public void Update(float deltaTime)
    {
        if (_current >= 0)
            _states[_current].Update?.Invoke(deltaTime);
    }

    /// <summary>Before the first switch, the first state that was mapped.</summary>
    public StateEnter GetCurrentState() => GetStateById(Math.Max(0, _current));

    public StateEnter GetStateById(int id) => id >= 0 && id < _states.Count ? _states[id].Enter : throw NotMapped($"state id:{id}");

    public int GetStateId(StateEnter stateEnter) =>
        Find(stateEnter) is >= 0 and var id ? id : throw NotMapped($"state:{stateEnter.Method.Name}");

    private int Find(StateEnter stateEnter) => _states.FindIndex(s => s.Enter == stateEnter);

    private static KeyNotFoundException NotMapped(string which)
    {
        string text = $"[StateMachine] Error: This state is not mapped, you must map all states, {which}";
        Log.Error(text);
        return new KeyNotFoundException(text);
    }
}

/// <summary>For work that need not be done in every frame. The numbers are prime, so that it rarely falls together.</summary>
public static class UpdateState
{
    public static bool LowestPriorityPrimeUpdate => Host.Current.Clock.Frame % 59 == 0;
    public static bool LowPriorityPrimeUpdate => Host.Current.Clock.Frame % 29 == 0;
    public static bool MediumPriorityPrimeUpdate => Host.Current.Clock.Frame % 13 == 0;
    public static bool HighPriorityPrimeUpdate => Host.Current.Clock.Frame % 7 == 0;
}
