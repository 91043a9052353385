/*
 * Runs other actions as a queue of its own and waits for it: OnExecuted starts or resumes that
 * queue, and OnUpdate completes this action once the queue has. The static part lists the
 * definitions such a call leads to, through nested calls as well, without running them.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;

namespace Quarrymoor.Model.Actions;

/// <summary>The script starts a list of actions, and goes on when they are done.</summary>
[ScriptAction("call_actions", Words = ["action_ids"], IsSkippable = true)]
public sealed class LocationActionCallActions(ActionBase.Parameters parameters) : ActionBase(parameters)
{
    private LocationComponentActionQueue? _queue;

    /// <summary>
    /// A saved game that had already begun the call brings its queue along, and the first one saved
    /// is resumed instead of starting the list over.
    /// </summary>
    protected override void OnExecuted() =>
        _queue = Saved?.Called is [var rest, ..]
            ? Queues.Resume(rest, isPart: true)
            : Queues.CreateAndStartActionsQueue(ActionDefinition!.Actions, this, null, Place);

    protected override IEnumerable<LocationComponentActionQueue> CalledQueues => _queue == null ? [] : [_queue];

    protected override void OnUpdate(float deltaTime)
    {
        if (_queue!.IsCompleted())
            Complete();
    }

    /// <summary>Once it runs, its queue speaks for itself.</summary>
    internal override void AggregateAllActions(List<LocationActionDefinition> definitions)
    {
        base.AggregateAllActions(definitions);
        if (_queue == null && ActionDefinition != null)
            AggregateCallActionsByDefinitionsRecursive(Location, ActionDefinition, definitions);
    }

    public static void AggregateCallActionsByDefinitionsRecursive(
        IReadOnlyLocationModel locationModel,
        LocationActionDefinition actionDefinition,
        List<LocationActionDefinition> definitions
    ) => Aggregate(locationModel.LocationDefinitions!, actionDefinition, definitions, [actionDefinition.Id]);

    private static void Aggregate(
        LocationDefinitions location,
        LocationActionDefinition caller,
        List<LocationActionDefinition> definitions,
        HashSet<string> callers
    )
    {
        foreach (string id in caller.Actions.Actions)
        {
            var called = location.GetLocationActionDefinition(id);
            definitions.Add(called);
            if (called.Name != "call_actions")
                continue;
            // The call has been listed by now; only the descent stops here, or two lists calling
            // each other would recurse without end.
            if (!callers.Add(id))
                Log.Error($"The action {caller.Id} calls {id}, which called it.");
            else
            {
                Aggregate(location, called, definitions, callers);
                // Only callers on the present path count. When A calls B twice, B is expanded
                // twice and that is no circle.
                callers.Remove(id);
            }
        }
    }
}
