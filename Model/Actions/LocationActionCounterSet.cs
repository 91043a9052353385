using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>The script begins to count anew. Its queue goes on before anybody answers it.</summary>
[ScriptAction("set_counter_value", Words = ["tile_id", "value"])]
public sealed class LocationActionCounterSet(ActionBase.Parameters parameters, TileId tileId) : LocationActionAtOnce(parameters)
{
    protected override TakesEffect TakesEffect => TakesEffect.AfterItsEnd;

    protected override void Change() => Location.ProcessCounterSetCommand(GetCommandProcessorType(), tileId, ActionDefinition!.Value);
}
