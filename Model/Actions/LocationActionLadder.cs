/*
 * Turns the action's name into one of three ladder commands for the tile and leaves the rest to
 * the model.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>A ladder can be climbed from now on, or no longer.</summary>
[ScriptAction("activate_ladder", "deactivate_ladder", "switch_ladder")]
public sealed class LocationActionLadder(ActionBase.Parameters parameters, TileId tileId) : LocationActionAtOnce(parameters)
{
    protected override void Change()
    {
        // Whatever is not one of the two tested names switches, so a further name in the attribute
        // needs its own branch.
        if (ThisActionName == "activate_ladder")
            Location.ProcessLadderActivateCommand(GetCommandProcessorType(), tileId);
        else if (ThisActionName == "deactivate_ladder")
            Location.ProcessLadderDeactivateCommand(GetCommandProcessorType(), tileId);
        else
            Location.ProcessLadderSwitchCommand(GetCommandProcessorType(), tileId);
    }
}
