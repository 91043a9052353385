namespace Quarrymoor.Model.Actions;

/// <summary>Decorations leave the named states, where they are in them, and stay where they are.</summary>
[ScriptAction("unset_decoration_state", Words = ["decoration_states"])]
public sealed class LocationActionUnsetDecorationState(ActionBase.Parameters parameters) : LocationActionAtOnce(parameters)
{
    protected override void Change()
    {
        foreach (string state in ActionDefinition!.DecorationStates)
        foreach (var tile in ActionDefinition.TileIds ?? [])
            Location.ProcessUnsetDecorationStateCommand(
                GetCommandProcessorType(),
                tile,
                Definitions.GetLocationDecorationStateDefinition(state)
            );
    }
}
