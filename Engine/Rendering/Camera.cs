using System.Numerics;

namespace Quarrymoor.Engine.Rendering;

/// <summary>
/// Looks along its z. Draws into its target, or onto the screen, only while it is active. Cameras with a target go first,
/// so what they draw can be used in the same frame.
/// </summary>
public sealed class Camera : Component
{
    /// <summary>The vertical angle in degrees; not used by an orthographic camera.</summary>
    public float FieldOfView { get; set; } = 60;
    public bool Orthographic { get; set; }

    /// <summary>Half of what an orthographic camera sees from below to above.</summary>
    public float HalfHeight { get; set; } = 5;
    public float Near { get; set; } = .3f;
    public float Far { get; set; } = 100;

    /// <summary>The layers that it sees.</summary>
    public int Layers { get; set; } = ~(1 << SceneObject.InterfaceLayer | 1 << SceneObject.ShadowLayer);

    /// <summary>None: what is there stays.</summary>
    public Vector4? ClearColor { get; set; } = new(0, 0, 0, 1);
    public RenderTarget? Target { get; set; }

    /// <summary>Left, bottom, width and height in parts of the target; what stands out is cut.</summary>
    public (float X, float Y, float Width, float Height) Viewport { get; set; } = (0, 0, 1, 1);

    /// <summary>Smaller ones draw first.</summary>
    public int Order { get; set; }

    /// <summary>The picture goes through this material on its way to the screen.</summary>
    public Material? Finish { get; set; }

    /// <summary>1 draws every pixel; less draws fewer and stretches them.</summary>
    public float RenderScale { get; set; } = 1;

    /// <summary>What it draws onto, in pixels, and where on it.</summary>
    public Vector2 TargetSize => Target is { } t ? new(t.Width, t.Height) : Host.Get<Application>().Size;
    public (Vector2 Low, Vector2 Size) Area
    {
        get
        {
            var low = Vector2.Clamp(new(Viewport.X, Viewport.Y), Vector2.Zero, Vector2.One);
            var high = Vector2.Clamp(new(Viewport.X + Viewport.Width, Viewport.Y + Viewport.Height), Vector2.Zero, Vector2.One);
            return (low * TargetSize, (high - low) * TargetSize);
        }
    }

    public float Aspect => Area.Size is { Y: > 0 } size ? size.X / size.Y : 1;
    public Matrix4x4 View => Lens.View(Transform.Position, Transform.Rotation);
    public Matrix4x4 Projection =>
        Orthographic ? Lens.Orthographic(HalfHeight, Aspect, Near, Far) : Lens.Perspective(FieldOfView, Aspect, Near, Far);
    public Matrix4x4 ViewProjection => View * Projection;

    public Vector3 ToScreen(Vector3 point)
    {
        var (low, size) = Area;
        return Lens.ToScreen(point, ViewProjection, size) + new Vector3(low, 0);
    }

    public (Vector3 From, Vector3 Direction) Ray(Vector2 screen)
    {
        var (low, size) = Area;
        return Lens.Ray(screen - low, ViewProjection, size);
    }

    /// <summary>Where a ray through the screen meets a level height; null when it looks away from it.</summary>
    public Vector3? PointAt(Vector2 screen, float height = 0)
    {
        var (from, direction) = Ray(screen);
        float way = (height - from.Y) / direction.Y;
        return direction.Y != 0 && way > 0 ? from + direction * way : null;
    }

    /// <summary>Takes over how another one sees, not where it stands and what it draws onto.</summary>
    public void CopyFrom(Camera other)
    {
        FieldOfView = other.FieldOfView;
        Orthographic = other.Orthographic;
        HalfHeight = other.HalfHeight;
        Near = other.Near;
        Far = other.Far;
        Layers = other.Layers;
        ClearColor = other.ClearColor;
        Viewport = other.Viewport;
        RenderScale = other.RenderScale;
    }

    protected override void OnEnable() => Host.Get<Cameras>().Add(this);

    protected override void OnDisable() => Host.Get<Cameras>().Remove(this);
}

/// <summary>The cameras that draw.</summary>
public sealed class Cameras : IHostPart
{
    private readonly List<Camera> _all = [];

    public IReadOnlyList<Camera> All => _all;

    /// <summary>The one that draws the world on the screen; may be missing at any time.</summary>
    public Camera? Main => _all.Find(static c => c.Target == null);

    public void Attach(Host host) { }

    internal void Add(Camera camera)
    {
        int at = _all.FindIndex(c => Rank(c) > Rank(camera));
        _all.Insert(at < 0 ? _all.Count : at, camera);
    }

    internal void Remove(Camera camera) => _all.Remove(camera);

    private static long Rank(Camera c) => (c.Target == null ? 1L << 40 : 0) + c.Order;
}

/// <summary>A picture that cameras draw into.</summary>
public sealed class RenderTarget(string name, int width, int height, TargetKind kind = TargetKind.Color, bool smooth = true)
{
    public int Width { get; } = width;
    public int Height { get; } = height;
    public TargetKind Kind { get; } = kind;

    /// <summary>What was drawn, to be used by materials and the interface. Row 0 is the bottom.</summary>
    public Texture Texture { get; } = Texture.Empty(name, width, height, smooth);
    public object? Uploaded { get; set; }
}

/// <summary>8 bits a colour with a depth beside it, one float, or nothing but depth.</summary>
public enum TargetKind
{
    Color,
    Float,
    Depth,
}
