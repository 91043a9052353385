/*
 * Tells where a tile, asset, actor or scripted position is, as a grid cell, a world vector or a
 * scene transform. A tile's place combines its definition with its session record: a decoration
 * state named in the record decides first, otherwise the definition gives the cell and a lifter
 * may give the height. Lookups by LocationDecorationActionPosition branch on its type and lead to
 * the tile lookups, to objects shown in the scene or to asset definitions.
 */
using System.Numerics;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

public partial interface IReadOnlyLocationModel : IWorldPositionGetterService, IIntCounterValueGetterService, ISceneObjectGetterService
{
    /// <summary>
    /// A null start counts as Vector3.Zero. An empty move path throws ArgumentException, and a
    /// payload that is no movement throws ArgumentOutOfRangeException.
    /// </summary>
    Vector3 GetPositionFromDecorationState(string stateId, Vector3? start);
    Vector3 GetPositionWorld(TileId tileId);
    GridPosition GetPositionGrid(TileId tileId);
    ISceneTransform? GetTransform(LocationDecorationActionPosition position);
    GridPosition GetLadderOutPosition(TileId ladder);
}

// Where things are. Cells count whole units along x and z and hundredths in height.
public sealed partial class LocationModel
{
    private const float Hundredth = .01f;

    public static Vector3 GridPositionToWorld(GridPosition cell) => new(cell.X, GridYToWorld(cell.Y), cell.Z);

    /// <summary>
    /// World (2.5, 1.25, 3.5) becomes cell (2, 125, 4), because halves go to the even neighbour.
    /// Converting back gives (2, 1.25, 4), so fractions along x and z are lost.
    /// </summary>
    public static GridPosition WorldPositionToGrid(Vector3 world) => new(Round(world.X), WorldYToGrid(world.Y), Round(world.Z));

    public static float GridYToWorld(int y) => y * Hundredth;

    public static int WorldYToGrid(float y) => Round(y * 100);

    private static int Round(float value) => (int)MathF.Round(value, MidpointRounding.ToEven);

    public GridPosition GetPositionGrid(TileId tileId)
    {
        var record = SessionData.GetTile(tileId);
        // The record's Position, if set, is the key instead of the tile's own id, so the tile
        // takes the coordinates of the definition it points to.
        var definition = Definitions.GetLocationTileDefinition(record?.Position ?? tileId)
            ?? throw new KeyNotFoundException($"Can't find tile definition '{tileId}'!");
        // A decoration state outranks both the definition's coordinates and a lifter's height,
        // hence the return before either is read.
        if (!string.IsNullOrEmpty(record?.PositionStateId))
            return WorldPositionToGrid(GetPositionFromDecorationState(record.PositionStateId, record.GetModelDecorationPosition()));
        int height = definition.PositionY;
        // Another tile named as lifter of this cell sets the height: with 150 in its record the
        // result is 150, even if the definition says 0. The lifter itself keeps its defined
        // height, and so does a tile whose lifter has no record.
        if (Definitions.GetTile(definition.PositionX, definition.PositionZ).LifterTileId is { } lifter && lifter != tileId)
            height = SessionData.GetTile(lifter)?.Height ?? height;
        return new(definition.PositionX, height, definition.PositionZ);
    }

    /// <summary>
    /// A tile with a decoration state is answered straight from that state, since the detour
    /// through GetPositionGrid would round the place to whole cells.
    /// </summary>
    public Vector3 GetPositionWorld(TileId tileId) =>
        SessionData.GetTile(tileId) is { PositionStateId.Length: > 0 } record
            ? GetPositionFromDecorationState(record.PositionStateId, record.GetModelDecorationPosition())
            : GridPositionToWorld(GetPositionGrid(tileId));

    /// <summary>Where a movement ends that a script has given to a decoration.</summary>
    public Vector3 GetPositionFromDecorationState(string stateId, Vector3? start) =>
        Definitions.GetLocationDecorationStateDefinition(stateId).PayloadDeserialized switch
        {
            ActionPayloadMovePath { MovePath: [] } => throw new ArgumentException($"The path of {stateId} is empty.", nameof(stateId)),
            ActionPayloadMovePath path => path.GetFinalPosition(start ?? Vector3.Zero, this),
            ActionPayloadMove move => move.GetFinalPosition(start ?? Vector3.Zero, this, this),
            var other => throw new ArgumentOutOfRangeException(nameof(stateId), other.ActionTypeEnum, "Only movements end somewhere."),
        };

    public Vector3 GetPositionWorld(LocationDecorationActionPosition position)
    {
        switch (position.DecorationActionPositionType)
        {
            case DecorationActionPositionTypeEnum.Absolute:
                return position.Absolute;
            case DecorationActionPositionTypeEnum.TileId:
                return GetPositionWorld(position.TileId!);
            case DecorationActionPositionTypeEnum.AssetId:
                // The shown object comes first, so its present place counts; the coordinates of
                // the definition serve when no such object is found.
                return LocationPresentationModel.GetLocationObjectByAssetId(position.AssetId!) is { } shown ? shown.Transform.Position
                    : Definitions.GetLocationAssetDefinition(position.AssetId!) is var asset ? new(asset.x, asset.y, asset.z)
                    : default;
            case DecorationActionPositionTypeEnum.ActorId:
                var actor = SessionData.GetActor(position.ActorId)
                    ?? throw new KeyNotFoundException($"There is no actor {position.ActorId?.Id} in {LocationDefinitionId.Id}.");
                // the player is where they are seen; where nothing is shown, on their tile like everybody else
                return this.IsActorPlayer(position.ActorId) && actor.ReferenceToActorInstance is { } player
                    ? player.Transform.Position
                    : GetPositionWorld(actor.CurrentActiveTileDefinitionId);
            default:
                throw new ArgumentException("Cant find position!", nameof(position));
        }
    }

    /// <summary>
    /// Null means that there is no transform to follow: an absolute position has none, and a lookup
    /// that finds no object gives none either. GetPositionWorld still answers with a vector for an
    /// absolute position or a tile that is not shown.
    /// </summary>
    public ISceneTransform? GetTransform(LocationDecorationActionPosition position) =>
        position.DecorationActionPositionType switch
        {
            DecorationActionPositionTypeEnum.Absolute => null,
            DecorationActionPositionTypeEnum.TileId => SessionData.GetTile(position.TileId)?.ReferenceToTile?.Transform,
            DecorationActionPositionTypeEnum.AssetId => LocationPresentationModel.GetLocationObjectByAssetId(position.AssetId!)?.Transform,
            DecorationActionPositionTypeEnum.ActorId => GetActorModel(position.ActorId!)?.SessionData.ReferenceToActorInstance?.Transform,
            var other => throw new ArgumentException($"LocationModel.GetTransform wrong position type {other}", nameof(position)),
        };

    public ISceneTransform? GetSceneObject(LocationDecorationActionPosition position) =>
        LocationPresentationModel.GetLocationObjectByPosition(position)?.Transform;

    /// <summary>
    /// A tile without a record counts as 0. Only the TileId of the position is read, whatever its
    /// type says.
    /// </summary>
    public int GetIntCounterValue(LocationDecorationActionPosition position) => SessionData.GetTile(position.TileId)?.Value ?? 0;

    /// <summary>The cell where somebody leaves a ladder: its first open side.</summary>
    public GridPosition GetLadderOutPosition(TileId ladder)
    {
        var definition = Definitions.GetLocationTileDefinition(ladder)!;
        var record = SessionData.GetTile(ladder)!;
        var (x, z) = (definition.PositionX, definition.PositionZ);
        // The order decides when several sides are open: front wins over back, back over left,
        // left over right.
        foreach (
            var side in new[]
            {
                LinearBlockerAndLadderTypeEnum.front,
                LinearBlockerAndLadderTypeEnum.back,
                LinearBlockerAndLadderTypeEnum.left,
                LinearBlockerAndLadderTypeEnum.right,
            }
        )
        {
            // x and z are moved in place, so the loop has to end at the first open side; a second
            // one would be added to the cell already shifted.
            if (!record.IsLinearBlockerAndLadderWalkable(side, definition))
                continue;
            (x, z) = (x + side.ToDirection().X, z + side.ToDirection().Z);
            break;
        }
        // With no open side this is still the ladder's own cell. The height is that of the cell
        // reached, taken from the pathfinding grid and not from the ladder's definition.
        return new(x, PathfindingModel.GetGridHeight(x, z), z);
    }
}
