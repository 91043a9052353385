using System.Numerics;

namespace Quarrymoor.Engine;

/// <summary>
/// The one place for the rules of space: left-handed, y up, heading 0 looks along +z, 90 along +x. Euler angles are degrees
/// (x pitch, y yaw, z roll), applied roll, pitch, yaw.
/// </summary>
public static class Space
{
    private const float Radians = MathF.PI / 180;

    /// <summary>Length 1; a zero vector stays zero.</summary>
    public static Vector3 Normalize(Vector3 v)
    {
        float length = v.Length();
        return length > 1e-6f ? v / length : Vector3.Zero;
    }

    public static Quaternion Turn(float x, float y, float z) => Quaternion.CreateFromYawPitchRoll(y * Radians, x * Radians, z * Radians);

    public static Quaternion Turn(Vector3 euler) => Turn(euler.X, euler.Y, euler.Z);

    /// <summary>Back to degrees, 0 to 360; straight up or down the roll is 0 and the yaw tells all.</summary>
    public static Vector3 Euler(Quaternion q)
    {
        q = Quaternion.Normalize(q);
        float sine = 2 * (q.W * q.X - q.Y * q.Z);
        if (MathF.Abs(sine) > .999999f)
            return new(Circle(MathF.CopySign(90, sine)), Circle(2 * MathF.Atan2(q.Y, q.W) / Radians), 0);
        return new(
            Circle(MathF.Asin(sine) / Radians),
            Circle(MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y)) / Radians),
            Circle(MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z)) / Radians)
        );
    }

    /// <summary>The angle as 0 to 360.</summary>
    public static float Circle(float degrees)
    {
        degrees %= 360;
        if (degrees < 0)
            degrees += 360;
        return degrees > 359.9999f ? 0 : degrees;
    }

    /// <summary>Looks along a direction; a zero direction turns nothing.</summary>
    public static Quaternion Look(Vector3 direction)
    {
        direction = Normalize(direction);
        if (direction == Vector3.Zero)
            return Quaternion.Identity;
        float flat = MathF.Sqrt(direction.X * direction.X + direction.Z * direction.Z);
        return Quaternion.CreateFromYawPitchRoll(
            flat < 1e-6f ? 0 : MathF.Atan2(direction.X, direction.Z),
            MathF.Atan2(-direction.Y, flat),
            0
        );
    }

    public static float Angle(Quaternion a, Quaternion b) =>
        2 * MathF.Acos(Math.Min(1, MathF.Abs(Quaternion.Dot(Quaternion.Normalize(a), Quaternion.Normalize(b))))) / Radians;

    public static Quaternion TurnTowards(Quaternion from, Quaternion to, float atMostDegrees)
    {
        float angle = Angle(from, to);
        return angle <= atMostDegrees ? to : Quaternion.Slerp(from, to, atMostDegrees / angle);
    }

    public static Vector3 MoveTowards(Vector3 from, Vector3 to, float atMost)
    {
        var way = to - from;
        float length = way.Length();
        return length <= atMost || length < 1e-6f ? to : from + way / length * atMost;
    }

    /// <summary>Part by part, also beyond 0 and 1, then normalised.</summary>
    public static Quaternion Blend(Quaternion a, Quaternion b, float t)
    {
        if (Quaternion.Dot(a, b) < 0)
            b = -b;
        return Quaternion.Normalize(a * (1 - t) + b * t);
    }

    /// <summary>The cell that a point lies in: cell centres are whole numbers.</summary>
    public static (int X, int Z) Cell(Vector3 point) => ((int)MathF.Floor(point.X + .5f), (int)MathF.Floor(point.Z + .5f));

    public static Vector3 OfCell(int x, int z, float height = 0) => new(x, height, z);
}
