using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Definitions;

/// <summary>What the definitions say about one cell.</summary>
public sealed class LocationDefinitionGridTile
{
    /// <param name="tileId">the tile through which the area reaches this cell</param>
    /// <param name="conditions">those that ask about the area; one list for all its cells, none when nobody asks</param>
    public sealed class TriggerAreaIdPerTile(
        TileId tileId,
        TriggerAreaId triggerAreaId,
        List<LocationActionConditionDefinition>? conditions
    )
    {
        public TileId TileId { get; } = tileId;
        public TriggerAreaId TriggerAreaId { get; } = triggerAreaId;
        public List<LocationActionConditionDefinition>? Conditions { get; } = conditions;
    }

    public List<TriggerAreaIdPerTile> TriggerAreaIds { get; } = [];
    public TileId? LifterTileId { get; internal set; }
    public TileId? BlockerTileId { get; internal set; }
    public bool HasTriggerArea => TriggerAreaIds.Count > 0;

    internal void AddTriggerArea(TriggerAreaIdPerTile area) => TriggerAreaIds.Add(area);
}
