using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>
/// The script gives what a tile holds. It is seen coming from the place that the action names, else from that of the tile.
/// </summary>
[ScriptAction("process_loot", Payload = typeof(ActionProcessLootPayload))]
public sealed class LocationActionProcessLoot(ActionBase.Parameters parameters, TileId lootTileId) : LocationActionAtOnce(parameters)
{
    protected override void Change()
    {
        var place = ActionDefinition?.GetPayload<ActionProcessLootPayload>() is { } payload
            ? payload.Position
            : Definitions.GetLocationTileDefinition(lootTileId)?.GetPayload<LootLocationTilePayload>()?.Position;
        Location.ProcessLootProcessCommand(
            GetCommandProcessorType(),
            lootTileId,
            place is { DecorationActionPositionType: not DecorationActionPositionTypeEnum.None } ? Location.GetPositionWorld(place) : null
        );
    }
}
