using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Lasers;

/// <summary>Light on its way from one tile to the next that stops it.</summary>
/// <param name="From">the source, mirror or filter that it leaves</param>
/// <param name="Side">where it goes, as seen on the map</param>
/// <param name="Source">the source that all of this light comes from</param>
/// <param name="End">the first cell that it cannot enter</param>
/// <param name="Hit">the mirror, filter or lamp that stands there; null: it goes out</param>
public readonly record struct LaserBeam(
    TileId From,
    RotationSideEnum Side,
    LaserColorId Color,
    TileId Source,
    GridPosition Start,
    GridPosition End,
    TileId? Hit
)
{
    /// <summary>How it lights a lamp: only in the colour that the lamp waits for. None: not at all.</summary>
    public LaserTargetActivationData? Lights(IReadOnlyLocationModel location, TileId lamp)
    {
        if (Hit != lamp || location.LocationDefinitions!.GetLocationTileDefinition(lamp)!.LaserFrontColorId != (int)Color)
            return null;
        return new(location.GetTileSessionData(lamp)!.GetRotationSide().AddRotation((int)Side).ToStringRotation()!, Source);
    }
}
