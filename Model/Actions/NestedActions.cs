/*
 * Lets one action stand for a whole queue of others, so that queues can be nested. Both classes
 * start their inner queue when executed and ask it on each update whether it is completed, which
 * also covers a queue that never raises its event because all was skipped. One is given its queue
 * when it is made, while the other has it built from the script's list only on execution. Both
 * also report the definitions of the actions inside them.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>Stands in a queue for a whole queue of others. That one runs beside it; ending or killing this one does not touch it.</summary>
public sealed class LocationActionExecuteQueue : ActionBase
{
    private readonly LocationComponentActionQueue _queue;

    public LocationActionExecuteQueue(Parameters parameters, LocationComponentActionQueue queue) : base(parameters)
    {
        _queue = queue;
        foreach (var action in queue.GetActions()) action.SetExecutedByParent(this);
    }

    /// <summary>One action for each tile; only the last one counts as an execution of their row.</summary>
    public LocationActionExecuteQueue(Parameters parameters, LocationComponentActionQueue queue, IReadOnlyList<TileId> tiles, Func<TileId, ActionBase> tileToAction) : base(parameters)
    {
        _queue = queue;
        // With three tiles, the first two actions are made virtual and the third is not. Without
        // tiles the queue stays empty, and this action completes at its first update.
        for (int i = 0; i < tiles.Count; i++)
        {
            var action = tileToAction(tiles[i]);
            if (i < tiles.Count - 1) action.MakeActionVirtual();
            action.SetExecutedByParent(this);
            queue.AddToActionQueue(action);
        }
    }

    protected override void OnExecuted() => Queues.AddAndStartActionQueue(_queue);

    protected override void OnUpdate(float deltaTime)
    {
        if (_queue.IsCompleted()) Complete();
    }

    internal override void AggregateAllActions(List<LocationActionDefinition> definitions)
    {
        base.AggregateAllActions(definitions);
        _queue.AggregateAllActions(definitions);
    }
}

/// <summary>The script starts a list of actions, and goes on when they are done.</summary>
public sealed class LocationActionCallActions(ActionBase.Parameters parameters, LocationActionsData actions) : ActionBase(parameters)
{
    /// <summary>
    /// Null until executed; AggregateAllActions tells by this whether the definitions still have to
    /// be walked.
    /// </summary>
    private LocationComponentActionQueue? _queue;

    protected override void OnExecuted() => _queue = Queues.CreateAndStartActionsQueue(actions, this, null);

    protected override void OnUpdate(float deltaTime)
    {
        if (_queue!.IsCompleted()) Complete();
    }

    /// <summary>Once it runs, its queue speaks for itself.</summary>
    internal override void AggregateAllActions(List<LocationActionDefinition> definitions)
    {
        base.AggregateAllActions(definitions);
        if (_queue == null && ActionDefinition != null) AggregateCallActionsByDefinitionsRecursive(Location, ActionDefinition, definitions);
    }

    /// <summary>
    /// Adds what is called, directly or through further call_actions, but not the starting
    /// definition itself, whose id only seeds the loop check.
    /// </summary>
    public static void AggregateCallActionsByDefinitionsRecursive(IReadOnlyLocationModel locationModel, LocationActionDefinition actionDefinition, List<LocationActionDefinition> definitions) =>
        Aggregate(locationModel.LocationDefinitions!, actionDefinition, definitions, [actionDefinition.Id]);

    private static void Aggregate(LocationDefinitions location, LocationActionDefinition caller, List<LocationActionDefinition> definitions, HashSet<string> callers)
    {
        foreach (string id in caller.Actions.Actions)
        {
            var called = location.GetLocationActionDefinition(id);
            definitions.Add(called);
            if (called.Name != LocationActionNameEnum.call_actions) continue;
            // If A calls B and B calls A, the list gets B and then A; A is already among the
            // callers, so it is logged and not followed again.
            if (!callers.Add(id)) Log.Error($"The action {caller.Id} calls {id}, which called it.");
            else
            {
                Aggregate(location, called, definitions, callers);
                // The set holds only the current chain of callers. Without this removal, a list
                // called from two separate branches would be taken for a loop.
                callers.Remove(id);
            }
        }
    }
}
