using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Kinds;

/// <summary>The player wants to do something about a tile that is seen.</summary>
public readonly record struct Tap(
    ActionBase.Parameters Parameters,
    ILocationTileBase Tile,
    ILocationActorComponent Hands,
    ILocationObjectComponentMovable Feet
);

/// <summary>Somebody who stands on a cell beside a tile and works there.</summary>
/// <param name="Processor">whether the backend hears of it</param>
public readonly record struct Hand(
    IReadOnlyLocationModel Location,
    LocationTileDefinition Tile,
    GridPosition Cell,
    ActorId Actor,
    GameModelContext.CommandProcessorType Processor
)
{
    public TileSessionData State => Location.GetTileSessionData(Tile.Id)!;
}
