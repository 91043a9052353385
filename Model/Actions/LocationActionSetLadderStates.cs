using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>Some sides of a ladder can be passed from now on, others no longer.</summary>
[ScriptAction("set_ladder_states")]
public sealed class LocationActionSetLadderStates(ActionBase.Parameters parameters, TileId tileId) : LocationActionAtOnce(parameters)
{
    protected override void Change() =>
        Location.ProcessSetLadderStatesCommand(GetCommandProcessorType(), tileId, ActionDefinition!.States ?? []);
}
