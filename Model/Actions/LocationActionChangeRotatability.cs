/*
 * Sets whether the player can turn a thing, then has its tile redraw the mark of what can be done
 * with it. The wanted value comes from the action's name, or for a toggle from the opposite of the
 * stored one.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>The player can turn a thing from now on, or no longer.</summary>
[ScriptAction("enable_rotatability", "disable_rotatability", "toggle_rotatability")]
public sealed class LocationActionChangeRotatability(ActionBase.Parameters parameters, TileId tileId) : LocationActionAtOnce(parameters)
{
    protected override void Change() =>
        Location.ProcessSetRotatabilityCommand(
            GetCommandProcessorType(),
            tileId,
            ThisActionName == "toggle_rotatability"
                ? !Location.GetTileSessionData(tileId)!.IsRotatable
                : ThisActionName == "enable_rotatability"
        );

    protected override void Show() => Queues.GetTile(tileId).RefreshInteractiveVisual();
}
