using System.Numerics;

namespace Quarrymoor.World.Map;

/// <summary>
/// The air, the light and the camera of the map. Where things stand is told along the way and beside it: a wide window has the way from
/// left to right, a tall one from below upwards.
/// </summary>
public interface IMapPlace
{
    /// <summary>Changes with the shape of the window.</summary>
    bool IsTall { get; }

    /// <summary>Where on the way the camera stands.</summary>
    float LooksAt { get; set; }

    /// <param name="place">how far along the way, and how far beside it: 0 is the nearer row, 1 the farther one</param>
    Vector3 PointAt(Vector2 place);
}

/// <summary>An island as it looks when it is known.</summary>
public interface IMapIsland
{
    /// <summary>The player was there last.</summary>
    bool HasPlayer { get; set; }

    /// <summary>Where its name hangs, in the world.</summary>
    Vector3 Sign { get; }
}

/// <summary>The closed cloud over what nobody knows.</summary>
public interface IMapBank
{
    /// <summary>The island that comes next shows its outline; of all others there is only cloud.</summary>
    /// <param name="isGoal">nobody asks for anything elsewhere: a ring of gold leads there</param>
    void ShowOutline(string asset, bool isGoal);
}

/// <summary>Where Art puts its models of the map.</summary>
public static class MapAddresses
{
    /// <summary>With the asset of an island.</summary>
    public const string Islands = "Game/Map/Islands/";
    public const string Camp = Islands + "camp",
        Bank = "Game/Map/Bank",
        Shield = "Game/Map/ActShield",
        PathPoint = "Game/Map/PathPoint",
        Mist = "Game/Map/Mist",
        Glitter = "Game/Map/Glitter",
        HighlightMainQuest = "Game/Map/HighlightMainQuest",
        HighlightSideQuest = "Game/Map/HighlightSideQuest";
}
