using Quarrymoor.Model.Location.Definitions;

namespace Quarrymoor.Model.Location.Kinds;

// Kinds that nobody touches: what one walks on, and what only the script uses.

/// <summary>Ground.</summary>
internal sealed class Walkable : TileKind;

/// <summary>Closed, unless it has a valve that says otherwise.</summary>
internal sealed class Water : TileKind
{
    public override int CostToCross(LocationTileDefinition tile, TileSessionData? state) => Closed;
}

/// <summary>Raises and lowers its cell with everything on it.</summary>
internal sealed class Lifter : TileKind
{
    internal override void Begin(TileSessionData state, LocationTileDefinition tile) => state.Height = tile.PositionY;
}

/// <summary>Remembers how a thing looks that is not a tile itself.</summary>
internal sealed class Decoration : TileKind
{
    internal override TileModel CreateModel(
        GameModelContext context,
        LocationModel location,
        LocationTileDefinition tile,
        TileSessionData state
    ) => new(context, location, tile, state);
}

internal sealed class WaterValve : TileKind;

internal sealed class Counter : TileKind;

internal sealed class BoolCounter : TileKind;

internal sealed class RandomCounter : TileKind;

internal sealed class Loot : TileKind;

internal sealed class Price : TileKind;

internal sealed class Vision : TileKind;
