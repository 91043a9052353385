/*
 * Finds the cells that can set off the opening of a door, by walking the script from effect to
 * cause. OfOpening starts at the actions that open or unlock the door; Follow collects the cells
 * whose triggers begin an action, then climbs to the actions that call it. The walk shares one set
 * of visited actions and one result list, kept in an instance made for a single question.
 */
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

/// <summary>Reads backwards in the scripts of a place: from a door to the lever, the eye, the plate or the person that opens it.</summary>
internal sealed class Causes
{
    private readonly LocationDefinitions _definitions;
    private readonly HashSet<string> _known = [];
    private readonly List<TileId> _tiles = [];

    private Causes(LocationDefinitions definitions) => _definitions = definitions;

    /// <summary>What somebody has to do something with before the script opens that door.</summary>
    public static IReadOnlyList<TileId> OfOpening(IReadOnlyLocationModel location, TileId door)
    {
        // The location must have its definitions set up already, as the null check is waived here.
        var causes = new Causes(location.LocationDefinitions!);
        causes.FollowActionsOn(door, static name => name is "open_door" or "switch_door" or "unlock" or "switch_lock");
        return causes._tiles;
    }

    private void FollowActionsOn(TileId tile, Func<string, bool> isMeant)
    {
        foreach (var action in _definitions.GetLocationActionsDefinitions())
            if (isMeant(action.Name) && action.TileIds?.Contains(tile) == true)
                Follow(action.Id);
    }

    private void Follow(string action)
    {
        // Actions may call one another in a circle; one that is already known ends the recursion.
        if (!_known.Add(action))
            return;
        // A counter is itself moved by the script, so its cell is not added as a cause: the search
        // goes on with the actions on that cell whose name contains "counter", in lower case, and
        // with whatever triggers those.
        foreach (var trigger in _definitions.GetLocationTileActionTriggerDefinitions().FindAll(Begins))
            if (trigger.Event == TriggerEventTypeEnum.CounterWasChanged)
                FollowActionsOn(trigger.TileId, static name => name.Contains("counter", StringComparison.Ordinal));
            else
                Add(trigger.TileId);
        foreach (var trigger in _definitions.GetLocationTriggerAreaActionTriggerDefinitions().FindAll(Begins))
            _definitions.GetAllTileIdsForTriggerArea(trigger.TriggerAreaId).ForEach(t => Add(t.TileId));
        foreach (var caller in _definitions.GetLocationActionsDefinitions().FindAll(a => a.Actions.Actions.Contains(action)))
            Follow(caller.Id);

        bool Begins(ActionTriggerDefinition trigger) => trigger.Actions.Actions.Contains(action);
    }

    private void Add(TileId tile)
    {
        if (!_tiles.Contains(tile))
            _tiles.Add(tile);
    }
}
