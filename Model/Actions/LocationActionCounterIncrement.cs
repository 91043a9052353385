/*
 * Adds to a counter or takes from it through a single Location command, which gets the amount with
 * its sign.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>The script counts. Its queue goes on before anybody answers it.</summary>
[ScriptAction("increment_counter_by_value", "decrement_counter_by_value", Words = ["tile_id", "value"])]
public sealed class LocationActionCounterIncrement(ActionBase.Parameters parameters, TileId tileId) : LocationActionAtOnce(parameters)
{
    protected override TakesEffect TakesEffect => TakesEffect.AfterItsEnd;

    /// <summary>
    /// Decrementing only turns the sign: a value of 3 is sent as -3, and a value of -3 would count
    /// up.
    /// </summary>
    protected override void Change() =>
        Location.ProcessCounterIncrementCommand(
            GetCommandProcessorType(),
            tileId,
            ThisActionName == "increment_counter_by_value" ? ActionDefinition!.Value : -ActionDefinition!.Value
        );
}
