/*
 * Sends the laser command that the action's name asks for, but activates or deactivates only where
 * that changes something.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>A light begins to shine, or goes out.</summary>
[ScriptAction("activate_laser_source", "deactivate_laser_source", "switch_laser_source_activation")]
public sealed class LocationActionLaserSource(ActionBase.Parameters parameters, TileId tileId) : LocationActionAtOnce(parameters)
{
    protected override void Change()
    {
        // Read before a command can change it. A source that shines already gets no second
        // activation, while a switch is sent in either state.
        bool shines = Location.GetTileSessionData(tileId)!.IsActivated;
        if (ThisActionName == "switch_laser_source_activation")
            Location.ProcessLaserSwitchCommand(GetCommandProcessorType(), tileId);
        else if (ThisActionName == "activate_laser_source" && !shines)
            Location.ProcessLaserActivateCommand(GetCommandProcessorType(), tileId);
        else if (ThisActionName == "deactivate_laser_source" && shines)
            Location.ProcessLaserDeactivateCommand(GetCommandProcessorType(), tileId);
    }
}
