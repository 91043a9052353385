using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Payloads;

namespace Quarrymoor.Model.Actions;

// A list of names out of the script becomes a queue of actions.
public sealed partial class QueueManager
{
    /// <summary>So many queues may start each other before any time has passed.</summary>
    private const int LongestCascade = 500;

    /// <summary>So many may run: scripts that start each other again and again, with a little delay, would soon stop the game.</summary>
    private const int MostQueues = 1000;

    private readonly HashSet<string> _missed = [];
    private int _cascade,
        _depth;
    private bool _isEndless;

    /// <summary>Makes the queue and starts it. Its changes are not sent: the backend plays the same scripts.</summary>
    /// <param name="parentAction">who calls, or null</param>
    /// <param name="triggerType">or what has happened</param>
    /// <param name="place">where that stands, see <see cref="ActionBase.Place"/></param>
    /// <returns>an empty queue where there is nothing to do</returns>
    public LocationComponentActionQueue CreateAndStartActionsQueue(
        LocationActionsData actions,
        IActionParentGetter? parentAction,
        TriggerEventTypeEnum? triggerType,
        int place = 0
    )
    {
        var queue = LocationComponentActionQueue.Create(actions.SequenceType, _locationModel!, isSendingCommandToServer: false);
        if (_isFinishing && IsLoop(parentAction))
            return queue;
        for (int i = 0; i < actions.GetActionsCount(); i++)
        {
            var (id, delay) = actions.GetAction(i);
            var definition = _locationModel!.LocationDefinitions!.GetLocationActionDefinition(id);
            if (Create(new(stage, _locationModel, definition, delay, triggerType, parentAction)) is { } action)
            {
                action.Place = PlaceOf(place, $"{i}");
                queue.AddToActionQueue(action);
            }
        }
        if (!queue.IsEmpty())
            StartInCascade(queue, isPart: parentAction != null);
        return queue;
    }

    private ActionBase? Create(ActionBase.Parameters parameters)
    {
        var definition = parameters.ActionDefinition!;
        if (ScriptedActions.Get(definition.Name) is { } known)
        {
            var action = known.Create(parameters);
            action.RowId = definition.Id;
            return action;
        }
        if (_missed.Add(definition.Name))
            Log.Warning($"Scripts of {_locationModel!.LocationDefinitionId.Id} want to {definition.Name}, which nobody can do.");
        return null;
    }

    /// <summary>Scripts that start each other for ever end, all of them, with one log line.</summary>
    private void StartInCascade(LocationComponentActionQueue queue, bool isPart)
    {
        if (_depth == 0)
            _cascade = 0;
        if (++_cascade > LongestCascade || _actionQueues.Count > MostQueues)
        {
            if (!_isEndless)
                Log.Error($"Scripts of {_locationModel!.LocationDefinitionId.Id} start each other without end.");
            _isEndless = true;
            _actionQueues = [];
            return;
        }
        _depth++;
        queue.IsTold = IsTold;
        try
        {
            AddAndStartActionQueue(queue, isPart);
        }
        finally
        {
            _depth--;
        }
    }
}
