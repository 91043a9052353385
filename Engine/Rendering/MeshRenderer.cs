using System.Numerics;

namespace Quarrymoor.Engine.Rendering;

/// <summary>
/// Draws a mesh at its place, once for each material. A figure with moving parts is one mesh whose vertices name the part
/// that they hang on; the parts are child objects, and the whole is one draw.
/// </summary>
public sealed class MeshRenderer : Component
{
    private bool _own;

    public Mesh? Mesh { get; set; }
    public List<Material> Materials { get; } = [];

    /// <summary>What carries the vertices of each part; null for things in one piece.</summary>
    public Transform[]? Parts { get; set; }
    public bool CastsShadow { get; set; } = true;

    /// <summary>Moves often, or has moving parts: it counts as moving until it has stood for a while.</summary>
    public bool Moves { get; set; }

    /// <summary>
    /// Also things that usually stand, a moment after they were pushed. They are drawn every frame, all others after a change.
    /// </summary>
    public bool IsMoving => _unrest > 0;

    /// <summary>Its materials change, as when it glows.</summary>
    public bool IsChanging => _glow > 0;

    /// <summary>Another number after every change of where it is, with all its parts.</summary>
    public int Pose => _pose;

    public Material Material
    {
        get => Materials[0];
        set
        {
            Materials.Clear();
            Materials.Add(value);
            _own = false;
        }
    }

    /// <summary>Its private copy of the first material, made at the first call: the shared one changes everybody.</summary>
    public Material Own()
    {
        if (!_own)
        {
            Materials[0] = Materials[0].Copy();
            _own = true;
        }
        return Materials[0];
    }

    /// <summary>The sphere around it, in the world.</summary>
    public (Vector3 Center, float Radius) Bounds
    {
        get
        {
            if (Mesh == null)
                return (Transform.Position, 0);
            var scale = Transform.WorldScale;
            float largest = MathF.Max(MathF.Abs(scale.X), MathF.Max(MathF.Abs(scale.Y), MathF.Abs(scale.Z)));
            return Parts == null ? (Transform.PointOut(Mesh.Center), Mesh.Radius * largest) : (Parts[0].Position, 2 * largest);
        }
    }

    /// <summary>The box around it that lies as the world does.</summary>
    public (Vector3 Middle, Vector3 Half) Box =>
        Mesh == null ? (Transform.Position, default)
        : Parts == null ? BoxOf(Mesh.Center, Mesh.Half)
        : BoxOfParts(Parts, Mesh);

    private static (Vector3 Middle, Vector3 Half) BoxOfParts(Transform[] parts, Mesh mesh)
    {
        var (low, high) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        for (int i = 0; i < Math.Min(parts.Length, mesh.PartBoxes.Length); i++)
        {
            var (middle, half) = mesh.PartBoxes[i];
            if (half.X < 0)
                continue;
            (middle, half) = BoxOf(middle, half, parts[i].Matrix);
            (low, high) = (Vector3.Min(low, middle - half), Vector3.Max(high, middle + half));
        }
        return ((low + high) / 2, (high - low) / 2);
    }

    /// <summary>The same for a box in the mesh.</summary>
    public (Vector3 Middle, Vector3 Half) BoxOf(Vector3 middle, Vector3 half) => BoxOf(middle, half, Transform.Matrix);

    private static (Vector3 Middle, Vector3 Half) BoxOf(Vector3 middle, Vector3 h, in Matrix4x4 m) =>
        (
            Vector3.Transform(middle, m),
            new(
                MathF.Abs(m.M11) * h.X + MathF.Abs(m.M21) * h.Y + MathF.Abs(m.M31) * h.Z,
                MathF.Abs(m.M12) * h.X + MathF.Abs(m.M22) * h.Y + MathF.Abs(m.M32) * h.Z,
                MathF.Abs(m.M13) * h.X + MathF.Abs(m.M23) * h.Y + MathF.Abs(m.M33) * h.Z
            )
        );

    private const int Moment = 30,
        Long = 150;
    private int _pose = -1,
        _unrest,
        _look = -1,
        _glow;

    /// <summary>Once a frame. True when it has begun to move or come to rest.</summary>
    internal bool Settle()
    {
        int pose = Transform.Version,
            look = 0;
        if (Parts != null)
            foreach (var part in Parts)
                pose += part.Version;
        for (int i = 0; i < Materials.Count; i++)
            look += Materials[i].Version;
        bool moved = _pose >= 0 && _pose != pose,
            was = _unrest > 0;
        _unrest = moved
            ? Moves
                ? Long
                : Moment
            : Math.Max(0, _unrest - 1);
        _glow = _look >= 0 && _look != look ? Moment : Math.Max(0, _glow - 1);
        (_pose, _look) = (pose, look);
        return was != _unrest > 0;
    }

    protected override void OnEnable()
    {
        _pose = -1;
        _unrest = Moves ? Long : 0;
        _look = -1;
        _glow = 0;
        Host.Get<Renderers>().Add(this);
    }

    protected override void OnDisable() => Host.Get<Renderers>().Remove(this);
}

/// <summary>Draws itself as loose triangles in front of a camera: lines, particles.</summary>
public interface ILoose
{
    SceneObject Object { get; }
    void Draw(ILoosePainter painter, Camera camera);
}

/// <summary>Takes four-cornered pieces in the world. Colours are with their alpha multiplied in; alpha 0 adds light.</summary>
public interface ILoosePainter
{
    void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector4 color, Vector4 colorFar, bool soft);
}

/// <summary>Everything that can be seen in the world.</summary>
public sealed class Renderers : IHostPart
{
    private readonly List<MeshRenderer> _all = [];
    private readonly List<ILoose> _loose = [];

    public IReadOnlyList<MeshRenderer> All => _all;
    public IReadOnlyList<ILoose> Loose => _loose;

    /// <summary>Grows when something that stands still comes or goes.</summary>
    public int Version { get; private set; }

    public void Attach(Host host) => host.Get<Assets>().UsePlaceholder(address => Mesh.Box(address, new(1, .25f, .8f, 1)));

    internal void Add(MeshRenderer renderer)
    {
        _all.Add(renderer);
        if (!renderer.IsMoving)
            Version++;
    }

    internal void Remove(MeshRenderer renderer)
    {
        int at = _all.IndexOf(renderer);
        if (at < 0)
            return;
        _all[at] = _all[^1];
        _all.RemoveAt(_all.Count - 1);
        if (!renderer.IsMoving)
            Version++;
    }

    /// <summary>Something that stands still got another shape: its shadow is drawn anew.</summary>
    public void Changed() => Version++;

    /// <summary>Called once a frame by who draws: notes what has begun to move or come to rest.</summary>
    public void Settle()
    {
        for (int i = 0; i < _all.Count; i++)
            if (_all[i].Settle() && _all[i].CastsShadow)
                Version++;
    }

    public void Add(ILoose loose) => _loose.Add(loose);

    public void Remove(ILoose loose) => _loose.Remove(loose);
}
