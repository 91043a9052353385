using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Pathfinding;

/// <summary>Who may enter a cell, or pass one of its sides.</summary>
public struct PathfindingTileWalkability
{
    public PathfindingTile.ActorTypeFlag WalkableForActors;
    public bool IsWalkableForLasers,
        IsWalkableForDraggables,
        IsWalkableByBlocker,
        IsWalkableByLadder;

    /// <summary>Only draggables with exactly these tags; null for all.</summary>
    public List<string>? IsWalkableForDraggableWithTags;
    public List<TileId>? IsWalkableForDraggableTiles;

    public static readonly PathfindingTileWalkability Open = new()
    {
        WalkableForActors = PathfindingTile.ActorTypeFlag.All,
        IsWalkableForLasers = true,
        IsWalkableForDraggables = true,
        IsWalkableByBlocker = true,
    };

    internal readonly bool Lets(LocationTileDefinition draggable) =>
        IsWalkableForDraggableTiles is { Count: > 0 } tiles
            ? tiles.Contains(draggable.Id)
            : IsWalkableForDraggableWithTags is not { Count: > 0 } tags || draggable.Tags is { } own && own.SequenceEqual(tags);
}

/// <summary>One cell as everybody who moves sees it: its height, its cost, and whom it and its four sides let through.</summary>
public sealed class PathfindingTile
{
    [Flags]
    public enum ActorTypeFlag : byte
    {
        None,
        Player,
        Ghost,
        All,
    }

    public enum DirectionalWalkability : byte
    {
        Undefined,
        Walkable,
        Blocked,
    }

    public const int WALKABLE_COST = 1,
        ENTRANCE_WALKABLE_COST = 100,
        HIGHEST_WALKABLE_COST = 200,
        POTENTIALLY_WALKABLE_COST = 10_000,
        NOT_WALKABLE_COST = 10_000_000,
        NOT_INITIALIZED_COST = 10_000_001;

    private const int Center = 2;
    private readonly PathfindingTileWalkability[] _walkability =
    [
        PathfindingTileWalkability.Open,
        PathfindingTileWalkability.Open,
        PathfindingTileWalkability.Open,
        PathfindingTileWalkability.Open,
        PathfindingTileWalkability.Open,
    ];

    private bool _hasSides;

    /// <summary>Hundredths of a cell.</summary>
    public int Height { get; internal set; }
    public int MovementCost { get; internal set; } = NOT_INITIALIZED_COST;

    /// <summary>The player can go there as far as the tiles are asked: people come and go.</summary>
    internal bool IsOpenGround { get; private set; }

    internal void RememberGround() => IsOpenGround = IsWalkableForActor(ActorTypeFlag.Player);

    // the search that last reached the cell, from where, and at what cost
    internal uint VisitedMark;
    internal int VisitedFromX,
        VisitedFromZ;
    internal long PathCost;

    public ref PathfindingTileWalkability TileWalkability => ref _walkability[Center];

    /// <summary>One of its sides, to be written. Most cells are open on all of them, and a search need not look there.</summary>
    public ref PathfindingTileWalkability this[int dx, int dz]
    {
        get
        {
            _hasSides = true;
            return ref _walkability[DirectionToIndex(dx, dz)];
        }
    }

    public static int DirectionToIndex(int dx, int dz) => dx + 2 * dz + Center;

    public static ActorTypeFlag ActorTypeEnumToFlag(ActorTypeEnum actorTypeEnum) =>
        actorTypeEnum switch
        {
            ActorTypeEnum.Invalid => ActorTypeFlag.None,
            ActorTypeEnum.Player => ActorTypeFlag.Player,
            ActorTypeEnum.Ghost => ActorTypeFlag.Ghost,
            _ => throw new ArgumentOutOfRangeException(nameof(actorTypeEnum)),
        };

    private bool IsFree => MovementCost < HIGHEST_WALKABLE_COST;

    public bool IsWalkableForActor(ActorTypeFlag actor) => IsFree || (TileWalkability.WalkableForActors & actor) != 0;

    public bool IsWalkableForLaser() => IsFree || TileWalkability.IsWalkableForLasers;

    public bool IsWalkableForDraggable(LocationTileDefinition draggable) =>
        TileWalkability.IsWalkableForDraggables && (IsFree || TileWalkability.Lets(draggable));

    /// <summary>A ladder lifts the rule of heights, an open side leaves it.</summary>
    public DirectionalWalkability CanActorWalkToDirection(int dx, int dz, ActorTypeFlag actor)
    {
        if (!_hasSides)
            return DirectionalWalkability.Undefined;
        ref var side = ref _walkability[DirectionToIndex(dx, dz)];
        if (!side.IsWalkableByBlocker && (side.WalkableForActors & actor) == 0)
            return DirectionalWalkability.Blocked;
        return side.IsWalkableByLadder ? DirectionalWalkability.Walkable : DirectionalWalkability.Undefined;
    }

    public bool CanLaserWalkToDirection(int dx, int dz) =>
        _walkability[DirectionToIndex(dx, dz)] is { IsWalkableByBlocker: true } or { IsWalkableForLasers: true };

    public bool CanDraggableWalkToDirection(int dx, int dz, LocationTileDefinition draggable) =>
        _walkability[DirectionToIndex(dx, dz)] is var side
        && (side.IsWalkableByBlocker || side.IsWalkableForDraggables && side.Lets(draggable));
}
