/*
 * Picks one of three linear blocker commands by the action's name and sends it for the tile.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>A fence between cells goes up or down.</summary>
[ScriptAction("activate_linear_blocker", "deactivate_linear_blocker", "switch_linear_blocker")]
public sealed class LocationActionLinearBlocker(ActionBase.Parameters parameters, TileId tileId) : LocationActionAtOnce(parameters)
{
    protected override void Change()
    {
        // The last branch takes every name that the first two don't, so a new name would switch
        // the blocker unless it is tested before.
        if (ThisActionName == "activate_linear_blocker")
            Location.ProcessLinearBlockerActivateCommand(GetCommandProcessorType(), tileId);
        else if (ThisActionName == "deactivate_linear_blocker")
            Location.ProcessLinearBlockerDeactivateCommand(GetCommandProcessorType(), tileId);
        else
            Location.ProcessLinearBlockerSwitchCommand(GetCommandProcessorType(), tileId);
    }
}
