using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>The script takes the price of a tile, or what there is of it.</summary>
[ScriptAction("process_price")]
public sealed class LocationActionProcessPrice(ActionBase.Parameters parameters, TileId tileId) : LocationActionAtOnce(parameters)
{
    protected override void Change() => Location.ProcessPriceProcessCommand(GetCommandProcessorType(), tileId);
}
