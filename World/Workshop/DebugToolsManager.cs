/*
 * Keeps a list of action records in order of creation and an index from creation id to the same
 * record objects. An action takes an id from NextCreationId, is entered by ActionCreated, and
 * later reports find its record through the index and overwrite the state. Each change to the log
 * is followed by an event without data, so listeners read ActionsLog again.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Framework;

namespace Quarrymoor.World.Workshop;

/// <summary>Remembers every action of the locations since the log was cleared last, and how far it has come.</summary>
public sealed class DebugToolsManager(Host host, EventAggregator events) : IActionLog
{
    public enum ActionState
    {
        /// <summary>
        /// Must stay first: a new record gets its state from the enum's default value, 0.
        /// </summary>
        Allocated,
        Executed,
        Completed,
        Killed,
    }

    public sealed class ActionLog(DateTime timestamp, int uniqueCreationActionId, string name, string? definitionId)
    {
        public DateTime Timestamp { get; } = timestamp;
        public int UniqueCreationActionId { get; } = uniqueCreationActionId;
        public string Name { get; } = name;
        public string? DefinitionId { get; } = definitionId;
        public ActionState State { get; internal set; }

        /// <summary>
        /// Minutes, seconds and milliseconds without the hour; a missing definition id leaves empty
        /// brackets.
        /// </summary>
        public override string ToString() => $"{Timestamp:mm:ss.fff} {State} {Name} ({DefinitionId})";
    }

    public readonly record struct DebugLogChangedEvent : IEvent;

    private readonly List<ActionLog> _actionsLog = [];
    private readonly Dictionary<int, ActionLog> _actionLogIndex = [];
    private int _created;

    /// <summary>
    /// A live view and not a copy: adding or clearing while somebody enumerates it makes the
    /// enumeration throw.
    /// </summary>
    public IReadOnlyList<ActionLog> ActionsLog => _actionsLog;

    /// <summary>Goes on after the log was cleared, so that late news about an old action never meets a new one.</summary>
    public int NextCreationId() => ++_created;

    /// <summary>
    /// The id must be fresh. If one came twice, the list would hold both records, but later reports
    /// would reach the newer one.
    /// </summary>
    public void ActionCreated(int uniqueCreationActionId, string actionName, string? definitionId)
    {
        var log = new ActionLog(host.Clock.Wall.GetLocalNow().DateTime, uniqueCreationActionId, actionName, definitionId);
        _actionsLog.Add(log);
        _actionLogIndex[uniqueCreationActionId] = log;
        events.Trigger(new DebugLogChangedEvent());
    }

    /// <summary>
    /// The execution id is not kept; the record is found by its creation id.
    /// </summary>
    public void ActionExecuted(int uniqueCreationActionId, int uniqueExecutionActionId) =>
        Set(uniqueCreationActionId, ActionState.Executed);

    public void ActionCompleted(int uniqueCreationActionId) => Set(uniqueCreationActionId, ActionState.Completed);

    public void ActionKilled(int uniqueCreationActionId) => Set(uniqueCreationActionId, ActionState.Killed);

    /// <summary>
    /// No order of states is checked, so the last report wins. After ids 1 to 3 are cleared, a late
    /// report for 2 finds nothing and ends without an event.
    /// </summary>
    private void Set(int uniqueCreationActionId, ActionState state)
    {
        if (!_actionLogIndex.TryGetValue(uniqueCreationActionId, out var log))
            return;
        log.State = state;
        events.Trigger(new DebugLogChangedEvent());
    }

    public void CopyToClipboard() => host.Get<InputState>().Keyboard.Clipboard = string.Concat(_actionsLog.Select(static a => $"{a}\n"));

    public void Clear()
    {
        // List and index must be emptied together, or late reports would still change records that
        // the list no longer shows.
        _actionsLog.Clear();
        _actionLogIndex.Clear();
        events.Trigger(new DebugLogChangedEvent());
    }
}
