using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>Stands in a queue for a whole queue of others. That one runs beside it; ending or killing this one does not touch it.</summary>
public sealed class LocationActionExecuteQueue : ActionBase
{
    private readonly LocationComponentActionQueue _queue;

    public LocationActionExecuteQueue(Parameters parameters, LocationComponentActionQueue queue)
        : base(parameters)
    {
        _queue = queue;
        foreach (var action in queue.GetActions())
            action.SetExecutedByParent(this);
    }

    /// <summary>One action for each tile; only the last one counts as an execution of their row.</summary>
    public LocationActionExecuteQueue(
        Parameters parameters,
        LocationComponentActionQueue queue,
        IReadOnlyList<TileId> tiles,
        Func<TileId, ActionBase> tileToAction
    )
        : base(parameters)
    {
        _queue = queue;
        for (int i = 0; i < tiles.Count; i++)
        {
            var action = tileToAction(tiles[i]);
            action.Counts = i == tiles.Count - 1;
            action.SetExecutedByParent(this);
            if (action.BeginsAgain)
                queue.Restore(action);
            else
                queue.AddToActionQueue(action);
        }
    }

    internal override int Place
    {
        get;
        set
        {
            field = value;
            foreach (var action in _queue.GetActions())
                action.Place = value;
        }
    }

    protected internal override bool IsHalfDone => _queue.GetActions().Any(static a => a.IsHalfDone);

    protected override void OnExecuted() => Queues.AddAndStartActionQueue(_queue, isPart: true);

    protected override void OnUpdate(float deltaTime)
    {
        if (_queue.IsCompleted())
            Complete();
    }

    internal override void AggregateAllActions(List<LocationActionDefinition> definitions)
    {
        base.AggregateAllActions(definitions);
        _queue.AggregateAllActions(definitions);
    }
}
