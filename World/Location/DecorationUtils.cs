/*
 * Works out the rotation of a decoration at t, in the way its action asks for; an unknown
 * direction throws.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Utilities;

namespace Quarrymoor.World.Location;

/// <summary>
/// Default runs through the bare numbers: from 350 to 10 it is at 180 halfway, and from 0 to 720 it
/// makes two full turns. Increment and Decrement differ just in the last argument of LerpAngle.
/// </summary>
public static class DecorationUtils
{
    /// <summary>On the way from one rotation to another, in degrees; beyond 0 and 1 it goes on.</summary>
    public static Vector3 GetRotationLerp(DecorationActionRotationDirectionEnum rotationDirection, Vector3 startRotation, Vector3 endRotation, float t) => rotationDirection switch
    {
        DecorationActionRotationDirectionEnum.Default => startRotation + (endRotation - startRotation) * t,
        DecorationActionRotationDirectionEnum.Shortest => MathUtils.LerpAngle(startRotation, endRotation, t),
        DecorationActionRotationDirectionEnum.Increment => MathUtils.LerpAngle(startRotation, endRotation, t, true),
        DecorationActionRotationDirectionEnum.Decrement => MathUtils.LerpAngle(startRotation, endRotation, t, false),
        DecorationActionRotationDirectionEnum.Quaternion => Space.Euler(Quaternion.Slerp(Space.Turn(startRotation), Space.Turn(endRotation), t)),
        _ => throw new ArgumentOutOfRangeException(nameof(rotationDirection), rotationDirection, null),
    };
}
