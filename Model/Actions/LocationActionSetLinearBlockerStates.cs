using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>Some sides of a fence can be passed from now on, others no longer.</summary>
[ScriptAction("set_linear_blocker_states")]
public sealed class LocationActionSetLinearBlockerStates(ActionBase.Parameters parameters, TileId tileId) : LocationActionAtOnce(parameters)
{
    protected override void Change() =>
        Location.ProcessSetLinearBlockerStatesCommand(GetCommandProcessorType(), tileId, ActionDefinition!.States ?? []);
}
