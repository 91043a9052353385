/*
 * Picks one of three Location commands by the action's name and gives it the tile. The base class
 * calls Change for the server command and completes the action by itself, with nothing more to
 * show here.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>A cell is closed or opened.</summary>
[ScriptAction("activate_blocker", "deactivate_blocker", "switch_blocker")]
public sealed class LocationActionBlocker(ActionBase.Parameters parameters, TileId tileId) : LocationActionAtOnce(parameters)
{
    protected override void Change()
    {
        // Whatever is named neither of the two falls to the switch.
        if (ThisActionName == "activate_blocker")
            Location.ProcessBlockerActivateCommand(GetCommandProcessorType(), tileId);
        else if (ThisActionName == "deactivate_blocker")
            Location.ProcessBlockerDeactivateCommand(GetCommandProcessorType(), tileId);
        else
            Location.ProcessBlockerSwitchCommand(GetCommandProcessorType(), tileId);
    }
}
