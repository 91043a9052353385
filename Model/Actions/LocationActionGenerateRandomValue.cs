using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>The script draws a number. Its queue goes on before anybody answers it.</summary>
[ScriptAction("generate_random_value")]
public sealed class LocationActionGenerateRandomValue(ActionBase.Parameters parameters, TileId tileId) : LocationActionAtOnce(parameters)
{
    protected override TakesEffect TakesEffect => TakesEffect.AfterItsEnd;

    protected override void Change() => Location.ProcessGenerateRandomValueCommand(GetCommandProcessorType(), tileId);
}
