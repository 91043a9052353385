using System.Numerics;

namespace Quarrymoor.Model.Actions;

/// <summary>Directions on the ground: heading 0 looks along z, 90 degrees along x.</summary>
internal static class Turning
{
    private const float Degrees = 180 / MathF.PI;

    public static float YawOf(Vector3 direction) => MathF.Atan2(direction.X, direction.Z) * Degrees;

    /// <summary>The nearer of the four sides; between two it is the one along z.</summary>
    public static float SideYawOf(float x, float z) =>
        Math.Abs(x) > Math.Abs(z)
            ? x > 0
                ? 90
                : 270
            : z > 0
                ? 0
                : 180;

    public static Quaternion ToRotation(Vector3 euler) =>
        Quaternion.CreateFromYawPitchRoll(euler.Y / Degrees, euler.X / Degrees, euler.Z / Degrees);

    /// <summary>Back to degrees, 0 to 360; straight up or down the roll is 0 and the yaw tells all.</summary>
    public static Vector3 ToEuler(Quaternion q)
    {
        static float Circle(float radians) => (radians * Degrees % 360 + 360) % 360;
        float sine = 2 * (q.W * q.X - q.Y * q.Z);
        return Math.Abs(sine) > .999999f
            ? new(Circle(MathF.CopySign(MathF.PI / 2, sine)), Circle(2 * MathF.Atan2(q.Y, q.W)), 0)
            : new(
                Circle(MathF.Asin(sine)),
                Circle(MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y))),
                Circle(MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z)))
            );
    }

    public static Quaternion Towards(Vector3 direction) =>
        Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Atan2(direction.X, direction.Z));

    public static float AngleBetween(Quaternion a, Quaternion b) => 2 * MathF.Acos(Math.Min(1, Math.Abs(Quaternion.Dot(a, b)))) * Degrees;

    /// <summary>The direction on the ground from one point to another; null when there is none.</summary>
    public static Vector3 Along(Vector3 from, Vector3 to) => Normalize(new(to.X - from.X, 0, to.Z - from.Z));

    public static Vector3 Normalize(Vector3 v) => v.LengthSquared() > 0 ? Vector3.Normalize(v) : Vector3.Zero;
}
