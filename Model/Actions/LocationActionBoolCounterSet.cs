/*
 * Chooses the Location command for a yes-or-no counter by the action's name and hands it the
 * counter's tile. Nothing of it is shown, so Show stays empty and the action completes as soon as
 * it is executed.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>The script remembers a yes or a no. Its queue goes on before anybody answers it.</summary>
[ScriptAction("enable_bool_counter", "disable_bool_counter", "switch_bool_counter")]
public sealed class LocationActionBoolCounterSet(ActionBase.Parameters parameters, TileId tileId) : LocationActionAtOnce(parameters)
{
    protected override void Change()
    {
        // The last branch takes the remaining name, so a further name in the attribute would
        // switch too.
        if (ThisActionName == "enable_bool_counter")
            Location.ProcessBoolCounterEnableCommand(GetCommandProcessorType(), tileId);
        else if (ThisActionName == "disable_bool_counter")
            Location.ProcessBoolCounterDisableCommand(GetCommandProcessorType(), tileId);
        else
            Location.ProcessBoolCounterSwitchCommand(GetCommandProcessorType(), tileId);
    }

    protected override TakesEffect TakesEffect => TakesEffect.AfterItsEnd;
}
