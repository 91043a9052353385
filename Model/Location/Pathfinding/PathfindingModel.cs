/*
 * Builds a grid of cells with a movement cost, a height and what each cell lets through. Build
 * writes in a fixed order: definitions without a saved record, then the records, then
 * RememberGround on the cells, then the other actors and their targets. Each write goes through
 * WriteTileToGrid or WriteToGrid, which combine it with what the cell already holds. The
 * constructor builds all cells; afterwards UpdateTile has to be called for a cell whose tiles or
 * actors changed. Cells that were open before such an update are kept aside for WasOpen until
 * ForgetWhatWasOpen is called.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Kinds;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Pathfinding;

/// <summary>
/// The ground of a location as it is now, worked out from its tiles and actors and never stored. A change builds one cell anew.
/// Where several things stand on a cell, the worst one counts. Bad data is logged and left out.
/// </summary>
public sealed class PathfindingModel
{
    /// <summary>
    /// Kept because GetValues makes a new array at each call.
    /// </summary>
    private static readonly LinearBlockerAndLadderTypeEnum[] Sides = Enum.GetValues<LinearBlockerAndLadderTypeEnum>();

    private readonly LocationDefinitions? _definitions;
    private readonly LocationSessionData? _sessionData;
    /// <summary>
    /// Cells that were open ground when UpdateTile replaced them.
    /// </summary>
    private readonly HashSet<(int, int)> _wereOpen = [];

    /// <summary>Column by column; twice as fast to read as an array of two dimensions.</summary>
    private PathfindingTile[] _grid = [];

    public PathfindingModel(LocationDefinitions? definitions, LocationSessionData? sessionData)
    {
        // Without data the size stays 0 by 0. Then no position is inside, UpdateTile returns at
        // once, and Build does not run with the fields still null.
        if (definitions == null || sessionData == null)
            return;
        (_definitions, _sessionData) = (definitions, sessionData);
        (SizeX, SizeZ) = (definitions.GetLocationDefinition().SizeX, definitions.GetLocationDefinition().SizeZ);
        UpdateAllTiles();
    }

    public int SizeX { get; }
    public int SizeZ { get; }

    /// <summary>
    /// Does not check the bounds. With a SizeZ of 10, (0, 12) would quietly give the cell (1, 2).
    /// </summary>
    public PathfindingTile this[int x, int z] => _grid[x * SizeZ + z];

    /// <summary>
    /// As uint a negative number becomes a huge one, so one comparison covers both ends.
    /// </summary>
    public bool IsPositionInsideBoundaries(int x, int z) => (uint)x < (uint)SizeX && (uint)z < (uint)SizeZ;

    public bool IsPositionInsideBoundaries(GridPosition position) => IsPositionInsideBoundaries(position.X, position.Z);

    /// <summary>
    /// Either a low general cost or a permit for this kind of actor is enough. The position must
    /// lie inside the grid.
    /// </summary>
    public bool IsPositionWalkable(GridPosition position, ActorTypeEnum actorType) =>
        this[position.X, position.Z] is var cell
        && (
            cell.MovementCost <= PathfindingTile.HIGHEST_WALKABLE_COST
            || cell.IsWalkableForActor(PathfindingTile.ActorTypeEnumToFlag(actorType))
        );

    public int GetGridHeight(GridPosition position) => GetGridHeight(position.X, position.Z);

    public int GetGridHeight(int x, int z) => IsPositionInsideBoundaries(x, z) ? this[x, z].Height : 0;

    /// <summary>
    /// The player can go there, whoever else stands there now, or could since the last time that <see cref="ForgetWhatWasOpen"/> was
    /// called.
    /// </summary>
    internal bool WasOpen(int x, int z) => this[x, z].IsOpenGround || _wereOpen.Contains((x, z));

    internal void ForgetWhatWasOpen() => _wereOpen.Clear();

    // ---- building

    public void UpdateTile(int x, int z)
    {
        if (!IsPositionInsideBoundaries(x, z))
            return;
        // Has to be asked before the cell is replaced, as the new one knows nothing of the old
        // state.
        if (this[x, z].IsOpenGround)
            _wereOpen.Add((x, z));
        // Starts from an empty cell because writing only raises costs and closes ways; on the old
        // cell, something that has gone would still count.
        _grid[x * SizeZ + z] = new();
        Build((x, z));
    }

    private void UpdateAllTiles()
    {
        _grid = new PathfindingTile[SizeX * SizeZ];
        for (int i = 0; i < _grid.Length; i++)
            _grid[i] = new();
        Build(null);
    }

    /// <param name="only">one cell; null for all</param>
    private void Build((int X, int Z)? only)
    {
        foreach (var definition in _definitions!.GetLocationTileDefinitions())
        {
            // A tile with a record is left to the next loop, since the record may put it on
            // another cell or in another state.
            if (
                only is { } cell && (definition.PositionX != cell.X || definition.PositionZ != cell.Z)
                || _sessionData!.GetTile(definition.Id) != null
            )
                continue;
            WriteTileToGrid(
                new(definition.PositionX, definition.PositionY, definition.PositionZ),
                definition,
                null,
                overwriteHeight: false
            );
        }
        foreach (var record in _sessionData!.Tiles ?? [])
        {
            if (_definitions.GetLocationTileDefinition(record.TileDefinitionId) is not { } definition)
            {
                Log.Error($"Skipping invalid tile with definition id: {record.TileDefinitionId.Id}");
                continue;
            }
            // The place is worked out before the cell is compared, because a moved tile no longer
            // stands where its definition says. So all records are gone through even for one cell.
            if (GetTilePosition(definition, record.Position) is var at && Concerns(only, at))
                WriteTileToGrid(at, definition, record, overwriteHeight: true);
        }
        // This pattern with two names does not match null, so null goes to the branch for all
        // cells. The call stands between tiles and actors, so that the ground is remembered
        // without anybody on it.
        if (only is var (x, z))
            this[x, z].RememberGround();
        else
            foreach (var cell in _grid)
                cell.RememberGround();
        foreach (var actor in _sessionData.Actors ?? [])
        {
            // The player and inactive actors do not make a cell dearer.
            if (!actor.Active || _definitions.GetLocationActorDefinition(actor.LocationActorDefinitionId).Type == ActorTypeEnum.Player)
                continue;
            if (_definitions.GetLocationTileDefinition(actor.CurrentActiveTileDefinitionId) is not { } ground)
            {
                Log.Error(
                    $"Actor {actor.LocationActorDefinitionId.Id} stands on invalid position tile {actor.CurrentActiveTileDefinitionId.Id}"
                );
                continue;
            }
            if (GetTilePosition(ground, null) is var at && Concerns(only, at))
                WriteToGrid(at, PathfindingTile.POTENTIALLY_WALKABLE_COST, ground, _sessionData.GetTile(ground.Id), false);
            // Somebody walking from (1, 1) to (4, 1) counts on both of these cells, not on those
            // between.
            if (actor.TargetTilePosition is { } target && Concerns(only, target))
                WriteToGrid(target, PathfindingTile.POTENTIALLY_WALKABLE_COST, null, null, false);
        }
    }

    private static bool Concerns((int X, int Z)? only, GridPosition at) => only is not { } cell || cell.X == at.X && cell.Z == at.Z;

    /// <summary>
    /// Gives where a tile stands: on its own place, or on that of another tile if an id is given.
    /// An id that does not exist is logged and the tile's own place is used.
    /// </summary>
    private GridPosition GetTilePosition(LocationTileDefinition definition, TileId? positionTileId)
    {
        var at = definition;
        if (positionTileId is not null)
        {
            if (_definitions!.GetLocationTileDefinition(positionTileId) is not { } moved)
            {
                Log.Error($"The tile {definition.IdRaw} stands on {positionTileId.Id}, which does not exist.");
                return new(definition.PositionX, definition.PositionY, definition.PositionZ);
            }
            at = moved;
        }
        int height = at.PositionY;
        // A lifter with a record sets the height in place of the definition. The bounds are
        // checked first, before the definitions are asked for the cell.
        if (
            _definitions!.IsPositionInGrid(at.PositionX, at.PositionZ)
            && _definitions.GetTile(at.PositionX, at.PositionZ).LifterTileId is { } lifter
            && _sessionData!.GetTile(lifter) is { } lifted
        )
            height = lifted.Height;
        return new(at.PositionX, height, at.PositionZ);
    }

    private void WriteTileToGrid(GridPosition position, LocationTileDefinition definition, TileSessionData? record, bool overwriteHeight)
    {
        // Things of this kind stand on the sides of a cell, so they write its sides and leave its
        // cost and height alone.
        if (definition.Kind is not SidedKind sides)
        {
            WriteToGrid(
                position,
                definition.WaterValveTileId is { } valve
                    ? MovementCostFromWaterTile(definition, valve)
                    : definition.Kind.CostToCross(definition, record),
                definition,
                record,
                overwriteHeight
            );
            return;
        }
        // Without a record, or while it is not activated, such a thing closes and opens nothing.
        if (record is not { IsActivated: true } || !IsPositionInsideBoundaries(position))
            return;
        foreach (var side in Sides)
        {
            var (dx, dz) = side.ToDirection();
            // Passed by reference, so the kind changes the entry inside the cell, not a copy.
            sides.Write(ref this[position.X, position.Z][dx, dz], side, definition, record);
        }
    }

    private void WriteToGrid(
        GridPosition position,
        int cost,
        LocationTileDefinition? definition,
        TileSessionData? record,
        bool overwriteHeight
    )
    {
        if (!IsPositionInsideBoundaries(position))
        {
            Log.Error(
                $"Invalid tile definition. Tile id={definition?.IdRaw} PositionXZ=[{position.X},{position.Z}] Grid size=[{SizeX},{SizeZ}]"
            );
            return;
        }
        var cell = this[position.X, position.Z];
        // The first thing on a cell sets cost and height as they are. Later ones can only raise
        // the cost, while a tile with a record also sets the height: cost 1 at height 100, then
        // cost 5 at height 40 from a record, gives cost 5 at height 40.
        if (cell.MovementCost == PathfindingTile.NOT_INITIALIZED_COST)
            (cell.MovementCost, cell.Height) = (cost, position.Y);
        else
            (cell.MovementCost, cell.Height) = (
                Math.Max(cell.MovementCost, cost),
                overwriteHeight ? position.Y : Math.Max(cell.Height, position.Y)
            );
        WriteWalkability(ref cell.TileWalkability, cost, definition, record);
    }

    /// <summary>Only ever closes, so that the strictest thing on a cell wins.</summary>
    private static void WriteWalkability(
        ref PathfindingTileWalkability entry,
        int cost,
        LocationTileDefinition? definition,
        TileSessionData? record
    )
    {
        // True means that the kind has settled the entry itself, and the rule by cost is skipped.
        // The target of a walking actor has no definition and goes by the cost.
        if (definition?.Kind.Restrict(ref entry, definition, record) == true)
            return;
        if (cost > PathfindingTile.HIGHEST_WALKABLE_COST)
            entry = entry with
            {
                WalkableForActors = PathfindingTile.ActorTypeFlag.None,
                IsWalkableForLasers = false,
                IsWalkableForDraggables = false,
                IsWalkableForDraggableTiles = null,
                IsWalkableForDraggableWithTags = null,
            };
    }

    // ---- costs

    private int MovementCostFromWaterTile(LocationTileDefinition definition, TileId valve)
    {
        // The valve's record decides, not the water tile's own. A tile without a list of positions
        // counts as not walkable, as null is not true.
        if (_sessionData!.GetTile(valve) is { } record)
            return definition.WaterValveWalkablePositions?.Contains(record.WaterValvePosition) == true
                ? PathfindingTile.WALKABLE_COST
                : PathfindingTile.NOT_WALKABLE_COST;
        Log.Error($"Tile {definition.IdRaw} points to invalid valve tile {valve.Id}");
        // With no valve to ask, the water is treated as free ground.
        return PathfindingTile.WALKABLE_COST;
    }
}
