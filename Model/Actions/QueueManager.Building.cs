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

    private readonly HashSet<LocationActionNameEnum> _missed = [];
    private int _cascade, _depth;

    /// <summary>Makes the queue and starts it. Its changes are not sent: the backend plays the same scripts.</summary>
    /// <param name="parentAction">who calls, or none</param>
    /// <param name="triggerType">or what has happened</param>
    /// <returns>an empty queue where there is nothing to do</returns>
    public LocationComponentActionQueue CreateAndStartActionsQueue(LocationActionsData actions, IActionParentGetter? parentAction, TriggerEventTypeEnum? triggerType)
    {
        var queue = LocationComponentActionQueue.Create(actions.SequenceType, _locationModel!, isSendingCommandToServer: false);
        for (int i = 0; i < actions.GetActionsCount(); i++)
        {
            var (id, delay) = actions.GetAction(i);
            var definition = _locationModel!.LocationDefinitions!.GetLocationActionDefinition(id);
            if (Create(new(stage, _locationModel, definition, delay, triggerType, parentAction)) is { } action) queue.AddToActionQueue(action);
        }
        if (!queue.IsEmpty()) StartInCascade(queue);
        return queue;
    }

    private ActionBase? Create(ActionBase.Parameters parameters)
    {
        var name = parameters.ActionDefinition!.Name;
        if (!ScriptedActions.All.TryGetValue(name, out var create)) throw new ArgumentOutOfRangeException(nameof(parameters), name, "Nobody can do that.");
        if (create != ScriptedActions.Later) return create(this, parameters);
        if (_missed.Add(name)) Log.Warning($"Scripts of {_locationModel!.LocationDefinitionId.Id} want to {name}, which the game cannot do yet.");
        return null;
    }

    /// <summary>Scripts that start each other for ever end with a log line instead of the program.</summary>
    private void StartInCascade(LocationComponentActionQueue queue)
    {
        if (_depth == 0) _cascade = 0;
        if (++_cascade > LongestCascade || _actionQueues.Count > MostQueues) throw new InvalidOperationException($"Scripts of {_locationModel!.LocationDefinitionId.Id} start each other without end.");
        _depth++;
        try { AddAndStartActionQueue(queue); }
        finally { _depth--; }
    }

    internal ActorActionTalk CreateTalk(ActionBase.Parameters parameters, IReadOnlyActorModel talkTo)
    {
        var player = parameters.LocationModel.GetPlayerActorModelReadOnly()!;
        return new(parameters, player, GetActor(player).GetLevelComponentActor(), GetActor(talkTo), talkTo, executedByPlayer: false, skipStartCommand: false);
    }
}
