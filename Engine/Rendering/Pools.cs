using System.Numerics;

namespace Quarrymoor.Engine.Rendering;

/// <summary>A light that lies on what is around it: so far to each side, and so far up and down.</summary>
public readonly record struct Pool(Vector3 At, float Range, float Height);

/// <summary>
/// Where such lights are. A shader reckons them for each pixel, so only what reaches into one is drawn by a shader that was built
/// with <c>POOLS</c>; all else in a place does not pay for its lamps.
/// </summary>
public sealed class Pools : IHostPart
{
    public const string Feature = "POOLS";

    public List<Pool> Still { get; } = [];

    /// <summary>Goes with somebody.</summary>
    public Pool? Carried { get; set; }

    public void Attach(Host host) { }

    /// <summary>Does a box reach into one?</summary>
    public bool Touch(Vector3 middle, Vector3 half)
    {
        if (Carried is { } carried && Touch(carried, middle, half))
            return true;
        for (int i = 0; i < Still.Count; i++)
            if (Touch(Still[i], middle, half))
                return true;
        return false;
    }

    private static bool Touch(in Pool pool, Vector3 middle, Vector3 half)
    {
        var away = Vector3.Max(Vector3.Abs(pool.At - middle) - half, Vector3.Zero);
        return away.Y <= pool.Height && away.X * away.X + away.Z * away.Z <= pool.Range * pool.Range;
    }
}
