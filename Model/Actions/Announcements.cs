using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>
/// What happens without a command, so that the game has to tell the backend. Both sides ask here: what isn't named is an error in the game,
/// and the backend does not believe it.
/// </summary>
internal static class Announcements
{
    public static bool CanBeAnnounced(this IReadOnlyLocationModel location, Happening happening) =>
        (happening.Actor is null || location.GetActorModelReadOnly(happening.Actor) != null)
        && happening.What switch
        {
            TriggerEventTypeEnum.LocationWasVisited => happening is { Tile: null, Actor: null, Area: null },
            TriggerEventTypeEnum.LocationWasWarmedUp
            or TriggerEventTypeEnum.LocationWasEntered
            or TriggerEventTypeEnum.LocationWasExited
            or TriggerEventTypeEnum.LocationWasSentOff => location.Is(happening.Tile, TileTypeEnum.Entrance),
            TriggerEventTypeEnum.CombinationLockWasUnsuccessfullyUnlocked => location.Is(happening.Tile, TileTypeEnum.CombinationLock),
            TriggerEventTypeEnum.DraggableWasMoved => location.GetTileSessionData(happening.Tile)?.GrabbedBy != null,
            TriggerEventTypeEnum.TriggerAreaWasEntered or TriggerEventTypeEnum.TriggerAreaWasLeft => happening
                is { Area: not null, Tile: null }
                && happening.Actor is { } actor
                && location.IsActorPlayer(actor)
                && IsOnTheWayIn(location.LocationDefinitions!, happening.Area),
            _ => false,
        };

    private static bool Is(this IReadOnlyLocationModel location, TileId? tile, TileTypeEnum type) =>
        tile is not null && location.LocationDefinitions!.GetLocationTileDefinition(tile)?.TileType == type;

    /// <summary>An area around a door, or where one stands after coming through it.</summary>
    private static bool IsOnTheWayIn(LocationDefinitions definitions, TriggerAreaId area) =>
        definitions
            .GetAllTileIdsForTriggerArea(area)
            .Select(a => definitions.GetLocationTileDefinition(a.TileId))
            .Any(cell =>
                cell != null
                && definitions
                    .GetLocationTileDefinitions()
                    .Exists(t =>
                        t.TileType == TileTypeEnum.Entrance
                        && (t.VisitTileId == cell.Id || t.PositionX == cell.PositionX && t.PositionZ == cell.PositionZ)
                    )
            );
}
