/*
 * Sends Location the command that opens or closes a way out, chosen by the action's name. Nothing
 * is shown from here. With two names in the attribute, the second needs no test of its own.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>A way out opens or closes.</summary>
[ScriptAction("activate_entrance", "deactivate_entrance")]
public sealed class LocationActionChangeEntranceActivity(ActionBase.Parameters parameters, TileId tileId) : LocationActionAtOnce(parameters)
{
    protected override void Change()
    {
        if (ThisActionName == "activate_entrance")
            Location.ProcessEntranceActivateCommand(GetCommandProcessorType(), tileId);
        else
            Location.ProcessEntranceDeactivateCommand(GetCommandProcessorType(), tileId);
    }
}
