using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Kinds;
using Quarrymoor.Model.Location.Pathfinding;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Lasers;

/// <summary>
/// Where light runs in a location as it stands now. It leaves its sources in straight lines, over every cell that light may cross, until
/// something stops it: a mirror sends it on by a quarter, a filter in another colour, and a lamp burns. The screen draws these beams, the
/// check of the content plays with them, and the backend believes no lamp that none of them reaches.
/// </summary>
public static class LaserBeams
{
    /// <param name="isTurning">what is being turned stops light and sends none on; null: nothing turns</param>
    public static List<LaserBeam> Trace(IReadOnlyLocationModel location, Predicate<TileId>? isTurning = null)
    {
        var beams = new List<LaserBeam>();
        var known = new HashSet<(TileId, RotationSideEnum, LaserColorId)>(); // no light goes in circles for ever
        foreach (var record in location.SessionData.Tiles ?? [])
            if (
                record.IsActivated
                && isTurning?.Invoke(record.TileDefinitionId) != true
                && location.LocationDefinitions!.GetLocationTileDefinition(record.TileDefinitionId) is { Kind: LaserSource } source
            )
                for (var side = RotationSideEnum.front; side <= RotationSideEnum.left; side++)
                    Follow(source.Id, record.GetRotationSide().AddRotation((int)side), ColorOf(source, side), source.Id);
        return beams;

        void Follow(TileId from, RotationSideEnum side, LaserColorId color, TileId source)
        {
            while (color is not (0 or LaserColorId.NONE) && known.Add((from, side, color)))
            {
                var beam = Shine(location, from, side, color, source, isTurning);
                beams.Add(beam);
                if (beam.Hit is not { } hit || GoesOn(location, hit, side, color) is not { } next)
                    return;
                from = hit;
                side = next.Side;
                color = next.Color;
            }
        }
    }

    private static LaserColorId ColorOf(LocationTileDefinition source, RotationSideEnum side) =>
        (LaserColorId)(
            side switch
            {
                RotationSideEnum.front => source.LaserFrontColorId,
                RotationSideEnum.right => source.LaserRightColorId,
                RotationSideEnum.back => source.LaserBackColorId,
                _ => source.LaserLeftColorId,
            }
        );

    private static LaserBeam Shine(
        IReadOnlyLocationModel location,
        TileId from,
        RotationSideEnum side,
        LaserColorId color,
        TileId source,
        Predicate<TileId>? isTurning
    )
    {
        var (ground, start, way) = (location.Pathfinder, location.GetPositionGrid(from), side.ToGridVector());
        var path = ground.IsEdgeWalkableFromPosition(start, way, Pathfinder.StraightPathType.Laser)
            ? ground.FindStraightPath(
                start + way,
                way,
                int.MaxValue,
                int.MaxValue,
                ground.MaxLaserDeltaHeight,
                int.MaxValue,
                setFromYByPathfindingGrid: false,
                Pathfinder.StraightPathType.Laser
            )
            : [];
        var end = (path is [.., var last] ? last : start) + way;
        var hit = location
            .GetTileSessionDataOnGridPosition(end.X, end.Z)
            .Find(t =>
                location.LocationDefinitions!.GetLocationTileDefinition(t.TileDefinitionId)?.Kind
                    is LaserMirror
                        or LaserFilter
                        or LaserTarget
                && isTurning?.Invoke(t.TileDefinitionId) != true
            );
        if (hit != null && Math.Abs(start.Y - location.GetPositionGrid(hit.TileDefinitionId).Y) > ground.MaxLaserDeltaHeight)
            hit = null;
        return new(from, side, color, source, start, end, hit?.TileDefinitionId);
    }

    /// <summary>How light leaves what it has hit; null: it ends there.</summary>
    private static (RotationSideEnum Side, LaserColorId Color)? GoesOn(
        IReadOnlyLocationModel location,
        TileId hit,
        RotationSideEnum side,
        LaserColorId color
    )
    {
        var definition = location.LocationDefinitions!.GetLocationTileDefinition(hit)!;
        if (definition.Kind is LaserFilter)
            return (side, definition.GetLaserToColorPair(color));
        if (definition.Kind is not LaserMirror)
            return null;
        // a mirror joins the side that it is turned to with the one left of that; its back is black
        var face = location.GetTileSessionData(hit)!.GetRotationSide();
        var comesFrom = side.ToBackRotation();
        return comesFrom == face ? (face.ToLeftRotation(), color)
            : comesFrom == face.ToLeftRotation() ? (face, color)
            : null;
    }

    // ---- lamps

    /// <summary>Lets lamps burn that light has reached, and puts those out that it has left.</summary>
    /// <returns>whether there were any</returns>
    public static bool LightLamps(
        IReadOnlyLocationModel location,
        IReadOnlyList<LaserBeam> beams,
        GameModelContext.CommandProcessorType processor
    )
    {
        bool any = false;
        foreach (var (lamp, burns, reaching) in Changes(location, beams).ToList())
        {
            if (burns != null)
                any |= location.ProcessLaserTargetDeactiveCommand(processor, lamp, burns.Direction);
            if (reaching != null)
                any |= location.ProcessLaserTargetActiveCommand(processor, lamp, reaching);
        }
        return any;
    }

    private static IEnumerable<(TileId Lamp, LaserTargetActivationData? Burns, LaserTargetActivationData? Reaching)> Changes(
        IReadOnlyLocationModel location,
        IReadOnlyList<LaserBeam> beams
    )
    {
        foreach (var lamp in location.LocationDefinitions!.GetLocationTileDefinitions())
        {
            if (lamp.Kind is not LaserTarget || location.GetTileSessionData(lamp.Id) is not { } record)
                continue;
            var reaching = beams.Select(b => b.Lights(location, lamp.Id)).OfType<LaserTargetActivationData>().ToList();
            var burns = record.Activations?.FirstOrDefault();
            if (burns != null && reaching.Exists(r => r.LaserSourceTileDefinitionId == burns.LaserSourceTileDefinitionId))
                continue;
            if (burns != null || reaching.Count > 0)
                yield return (lamp.Id, burns, reaching.FirstOrDefault());
        }
    }
}
