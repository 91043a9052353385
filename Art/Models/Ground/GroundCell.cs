using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Light;

namespace Quarrymoor.Art.Models.Ground;

/// <summary>One cell of ground, at the place and height of its object. It needs a <see cref="Land"/> above it.</summary>
public sealed class GroundCell : Component
{
    private Land? _land;
    private (int X, int Z, float Height) _at;
    private MeshRenderer? _renderer,
        _water;

    public Cover Cover { get; set; } = Cover.Floor;
    internal bool Shown { get; private set; }
    internal IEnumerable<MeshRenderer> Surfaces => new[] { _renderer, _water }.OfType<MeshRenderer>();

    protected override void OnEnable()
    {
        _land = Object.GetAbove<Land>() ?? throw new InvalidOperationException($"{Object.Path} lies on no Land.");
        _at = _land.Find(Transform);
        _land.Set(this, _at.X, _at.Z, _at.Height);
    }

    protected override void OnDisable() => _land!.Remove(this, _at.X, _at.Z);

    /// <summary>Meshes are in the coordinates of the land, however the cell itself is turned.</summary>
    internal void Show(Land land, Mesh? mesh)
    {
        Shown = true;
        if (mesh == null && _renderer == null)
            return;
        _renderer ??= Object.Show("Ground", mesh, material: land.Palette.Burnt ? Materials.Ground : null);
        _renderer.Mesh = mesh;
        Lay(_renderer, land);
        if (Cover == Cover.Water)
            ShowWater(land);
    }

    /// <summary>Its surface alone.</summary>
    internal void ShowWater(Land land)
    {
        _water ??= land.Palette.Burnt ? Glowing() : Object.Show("Water", null, material: Materials.Water, shadow: false);
        _water.Mesh = Water.Build(land, _at.X, _at.Z, _at.Height);
        Lay(_water, land);
        // it was laid out for the height that it had then, and goes along with its object
        _water.Transform.Position += new System.Numerics.Vector3(0, land.Find(Transform).Height - _at.Height, 0);
    }

    private MeshRenderer Glowing()
    {
        Object.Add("Glow").Add<FakeLightHandler>(l => (l.LightRange, l.LightColor) = (1.9f, new(.20f, .065f, .02f, 1)));
        return Object.Show("Slag", null, material: Materials.Slag, shadow: false);
    }

    private static void Lay(MeshRenderer renderer, Land land) =>
        (renderer.Transform.Position, renderer.Transform.Rotation) = (land.Transform.Position, land.Transform.Rotation);
}

/// <summary>Keeps light off the ground that it stands on: a block as high as its load, anything else around its foot.</summary>
public sealed class Standing : Component
{
    private Land? _land;
    private (int X, int Z, float Height) _at;

    public float Load { get; set; }
    public float Foot { get; set; }

    protected override void OnEnable()
    {
        if ((_land = Object.GetAbove<Land>()) == null)
            return;
        _at = _land.Find(Transform);
        _land.Stand(_at.X, _at.Z, Load, Foot);
    }

    protected override void OnDisable() => _land?.Stand(_at.X, _at.Z, 0, 0);
}
