/*
 * Sets whether a thing can be pushed and pulled, then has its tile redraw the mark of what can be
 * done with it. Change works out the wanted value from the action's name and, for a toggle, from
 * the stored one.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>The player can push and pull a thing from now on, or no longer.</summary>
[ScriptAction("enable_draggability", "disable_draggability", "toggle_draggability")]
public sealed class LocationActionChangeDraggability(ActionBase.Parameters parameters, TileId tileId) : LocationActionAtOnce(parameters)
{
    protected override void Change() =>
        Location.ProcessSetDraggabilityCommand(
            GetCommandProcessorType(),
            tileId,
            ThisActionName == "toggle_draggability"
                ? !Location.GetTileSessionData(tileId)!.IsDraggable
                : ThisActionName == "enable_draggability"
        );

    protected override void Show() => Queues.GetTile(tileId).RefreshInteractiveVisual();
}
