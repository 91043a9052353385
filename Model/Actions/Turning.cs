using System.Numerics;

namespace Quarrymoor.Model.Actions;

/// <summary>Directions on the ground: heading 0 looks along z, 90 degrees along x.</summary>
internal static class Turning
{
    private const float Degrees = 180 / MathF.PI;

    public static float YawOf(Vector3 direction) => MathF.Atan2(direction.X, direction.Z) * Degrees;
    /// <summary>The nearer of the four sides; between two it is the one along z.</summary>
    public static float SideYawOf(float x, float z) => Math.Abs(x) > Math.Abs(z) ? x > 0 ? 90 : 270 : z > 0 ? 0 : 180;
    public static Quaternion ToRotation(Vector3 euler) =>
        Quaternion.CreateFromYawPitchRoll(euler.Y / Degrees, euler.X / Degrees, euler.Z / Degrees);
    public static Quaternion Towards(Vector3 direction) =>
        Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Atan2(direction.X, direction.Z));
    public static float AngleBetween(Quaternion a, Quaternion b) => 2 * MathF.Acos(Math.Min(1, Math.Abs(Quaternion.Dot(a, b)))) * Degrees;

    /// <summary>The direction on the ground from one point to another; null when there is none.</summary>
    public static Vector3 Along(Vector3 from, Vector3 to) => Normalize(new(to.X - from.X, 0, to.Z - from.Z));
    public static Vector3 Normalize(Vector3 v) => v.LengthSquared() > 0 ? Vector3.Normalize(v) : Vector3.Zero;

    /// <summary>Each angle goes its shorter way.</summary>
    public static Vector3 LerpShortest(Vector3 from, Vector3 to, float t) =>
        new(Lerp(from.X, to.X, t), Lerp(from.Y, to.Y, t), Lerp(from.Z, to.Z, t));
    private static float Lerp(float from, float to, float t) => from + MathF.IEEERemainder(to - from, 360) * t;
}
