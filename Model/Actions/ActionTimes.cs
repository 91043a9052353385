using System.Numerics;
using Quarrymoor.Model.Location;

namespace Quarrymoor.Model.Actions;

/// <summary>How long hands and feet take, in seconds.</summary>
public static class ActionTimes
{
    public const float SmoothRotate = .1f,
        Dig = .1f,
        DigSmoothRotate = .06f,
        OpenChestDelay = 1,
        OpenSmoothRotate = .2f,
        PickUpSmoothRotate = .2f,
        InteractionCooldown = .5f,
        OpenCloseDoor = 1,
        TileSmoothRotate = .5f,
        LookAt = .25f;

    /// <summary>In a second.</summary>
    public const float CellsDragged = 3,
        CellsClimbed = .75f,
        DegreesTurned = 720;

    /// <summary>How far from the middle of its cell somebody hangs on a ladder.</summary>
    public const float LadderPositionOffset = .495f;

    public static void TurnTo(this ILocationObjectComponentMovable movable, Vector3 target, float seconds) =>
        movable.SmoothRotate(target.X - movable.GetPosition().X, target.Z - movable.GetPosition().Z, seconds);

    /// <summary>The camera looks along z.</summary>
    public static void TurnToCamera(this ILocationObjectComponentMovable movable, float seconds) => movable.SmoothRotate(0, -1, seconds);
}
