using System.Numerics;
using System.Text.Json.Serialization;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Payloads;

public enum DecorationActionPositionTypeEnum
{
    None,
    Absolute,
    TileId,
    AssetId,
    ActorId,
}

/// <summary>A place in a location, or a thing there. The location model finds out where that is.</summary>
public sealed class LocationDecorationActionPosition
{
    public int DecorationActionPositionTypeRaw { get; set; }
    public Vector3 Absolute { get; set; }
    public TileId? TileId { get; set; }
    public AssetId? AssetId { get; set; }
    public ActorId? ActorId { get; set; }
    public AssetId? GroupId { get; set; }

    public DecorationActionPositionTypeEnum DecorationActionPositionType =>
        (DecorationActionPositionTypeEnum)DecorationActionPositionTypeRaw;
}

/// <summary>Turns such a place into a point of the world.</summary>
public interface IWorldPositionGetterService
{
    Vector3 GetPositionWorld(LocationDecorationActionPosition position);
}

/// <summary>Reads the counter that such a place names.</summary>
public interface IIntCounterValueGetterService
{
    int GetIntCounterValue(LocationDecorationActionPosition position);
}
