using System.Numerics;

namespace Quarrymoor.Engine.Rendering;

/// <summary>
/// The light that throws shadows: a map of depths seen from the sun over a square of the world. Coarse on purpose, that makes
/// the shadows soft. The world sees it as <c>_GSun</c> (the direction towards it) and <c>_GSunMatrix0</c> to 3.
/// </summary>
public sealed class Sun : Component
{
    public Vector3 Towards { get; set; } = Vector3.Normalize(new(-.72f, .55f, -.12f));

    /// <summary>The middle and the side of the square that has shadows.</summary>
    public Vector3 Center { get; set; }
    public float Extent { get; set; } = 19;
    public int Texels { get; set; } = 704;

    /// <summary>Only what lies in one of these layers throws a shadow.</summary>
    public int Layers { get; set; } = ~0;

    /// <summary>From the world to the map, 0 to 1 on each axis after halving.</summary>
    public Matrix4x4 Matrix
    {
        get
        {
            var towards = Space.Normalize(Towards);
            return Lens.View(Center + towards * 20, Space.Look(-towards)) * Lens.Orthographic(Extent / 2, 1, .1f, 45);
        }
    }

    protected override void OnEnable() => Host.Get<Suns>().Current = this;

    protected override void OnDisable()
    {
        if (Host.Get<Suns>().Current == this)
            Host.Get<Suns>().Current = null;
    }
}

public sealed class Suns : IHostPart
{
    public Sun? Current { get; internal set; }

    public void Attach(Host host) { }
}
