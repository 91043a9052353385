using System.Numerics;

namespace Quarrymoor.Engine;

/// <summary>A box that rays can hit; it follows the whole transform of its object.</summary>
public sealed class Collider : Component
{
    public Vector3 Center { get; set; }
    public Vector3 Size { get; set; } = Vector3.One;

    protected override void OnEnable() => Host.Get<Colliders>().All.Add(this);

    protected override void OnDisable() => Host.Get<Colliders>().All.Remove(this);

    /// <summary>How far along the ray it is entered; 0 from inside, null when missed.</summary>
    public float? Hit(Vector3 from, Vector3 direction)
    {
        var start = Transform.PointIn(from) - Center;
        var way = Transform.PointIn(from + direction) - Center - start; // keeps the measure of the world's distances
        float near = 0,
            far = float.MaxValue;
        for (int axis = 0; axis < 3; axis++)
        {
            float half = MathF.Abs(Size[axis]) / 2;
            if (MathF.Abs(way[axis]) < 1e-9f)
            {
                if (MathF.Abs(start[axis]) > half)
                    return null;
                continue;
            }
            float one = (-half - start[axis]) / way[axis],
                two = (half - start[axis]) / way[axis];
            near = MathF.Max(near, MathF.Min(one, two));
            far = MathF.Min(far, MathF.Max(one, two));
        }
        return near <= far ? near : null;
    }
}

public readonly record struct RayHit(Collider Collider, float Distance, Vector3 Point);

/// <summary>All colliders that are switched on, for rays.</summary>
public sealed class Colliders : IHostPart
{
    internal HashSet<Collider> All { get; } = [];

    public void Attach(Host host) { }

    /// <summary>What a ray hits, nearest first, on the layers of the mask.</summary>
    public void Ray(Vector3 from, Vector3 direction, List<RayHit> hits, int layers = -1)
    {
        hits.Clear();
        direction = Space.Normalize(direction);
        foreach (var collider in All)
        {
            if (!collider.Alive() || (layers & 1 << collider.Object.Layer) == 0)
                continue;
            if (collider.Hit(from, direction) is { } distance)
                hits.Add(new(collider, distance, from + direction * distance));
        }
        hits.Sort(static (a, b) => a.Distance.CompareTo(b.Distance));
    }

    public RayHit? Nearest(Vector3 from, Vector3 direction, int layers = -1)
    {
        direction = Space.Normalize(direction);
        RayHit? best = null;
        foreach (var collider in All)
        {
            if (!collider.Alive() || (layers & 1 << collider.Object.Layer) == 0)
                continue;
            if (collider.Hit(from, direction) is { } d && (best == null || d < best.Value.Distance))
                best = new(collider, d, from + direction * d);
        }
        return best;
    }
}
