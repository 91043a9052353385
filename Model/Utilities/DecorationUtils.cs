/*
 * Finds the rotation at a fraction t between two others by choosing the blend for the given
 * direction. Default runs straight through the numbers, the MathUtils cases treat each axis as an
 * angle of its own, and Quaternion turns all axes together.
 */
using System.Numerics;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location.Payloads;

namespace Quarrymoor.Model.Utilities;

/// <summary>
/// From 350 to 10 at t = 0.5, Default and Decrement give 180, while Shortest and Increment give
/// 360.
/// </summary>
public static class DecorationUtils
{
    /// <summary>Between two rotations in degrees, on the way that a decoration is given; also beyond its ends.</summary>
    public static Vector3 GetRotationLerp(
        DecorationActionRotationDirectionEnum rotationDirection,
        Vector3 startRotation,
        Vector3 endRotation,
        float t
    ) =>
        rotationDirection switch
        {
            DecorationActionRotationDirectionEnum.Default => startRotation + (endRotation - startRotation) * t,
            DecorationActionRotationDirectionEnum.Shortest => MathUtils.LerpAngle(startRotation, endRotation, t),
            DecorationActionRotationDirectionEnum.Increment => MathUtils.LerpAngle(startRotation, endRotation, t, increment: true),
            DecorationActionRotationDirectionEnum.Decrement => MathUtils.LerpAngle(startRotation, endRotation, t, increment: false),
            DecorationActionRotationDirectionEnum.Quaternion => Turning.ToEuler(
                Quaternion.Slerp(Turning.ToRotation(startRotation), Turning.ToRotation(endRotation), t)
            ),
            _ => throw new ArgumentOutOfRangeException(nameof(rotationDirection), rotationDirection, "Nothing turns that way."),
        };
}
