using Quarrymoor.Model.Location.Kinds;

namespace Quarrymoor.Model.Values;

/// <summary>
/// The numbers of the kinds of tiles, as databases and states keep them; 1 and 24 are not used. What a kind is stands in its <see
/// cref="TileKind"/>.
/// </summary>
public enum TileTypeEnum
{
    Walkable = 0,
    DestroyableTile = 2,
    Blocker,
    Door,
    Lever,
    Draggable,
    LaserSource,
    LaserTarget,
    LaserMirror,
    LaserFilter,
    Button,
    Water,
    WaterValve,
    Chest,
    Entrance,
    Decoration,
    Lifter,
    Counter,
    Loot,
    Vision,
    Pickup,
    Sign,
    Price,
    CombinationLock = 25,
    PremiumChest,
    Ladder,
    LinearBlocker,
    BoolCounter,
    RandomCounter,
}

public static class TileTypeEnumExtensions
{
    /// <summary>Everything that can be walked on is only ground; all else has a state that is saved.</summary>
    public static bool NeedSessionData(this TileTypeEnum tileType) => tileType != TileTypeEnum.Walkable;

    /// <summary>These say in their saved state whether they may be dragged and turned.</summary>
    public static bool HasDraggabilityAndRotatabilityInSessionData(this TileTypeEnum tileType) => TileKind.Of(tileType) is MovableKind;
}
