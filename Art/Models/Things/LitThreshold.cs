using System.Numerics;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Art.Models.Things;

/// <summary>
/// An open gate throws a warm wedge onto the floor, and the same light stands in its arch: as strong as the leaf is open.
/// </summary>
public sealed class LitThreshold : Component
{
    /// <summary>So far before the middle of its cell a gate hangs.</summary>
    internal const float Door = -.54f;
    private const float Width = 1.26f,
        Length = 2.1f,
        Widest = 105 * MathF.PI / 180;
    private static readonly Vector4 Light = new(.62f, .40f, .14f, 1);
    private static readonly Mesh Wedge = MakeWedge();

    /// <summary>How much smaller a door in a wall is.</summary>
    private static readonly Vector3 OfDoor = new(.62f, .44f, .6f);

    private MeshRenderer _light = null!;
    private Transform _leaf = null!;
    private float _open = -1;

    public bool IsGate { get; set; } = true;

    protected override void OnCreate()
    {
        _light = Object.Show("Light", Wedge, material: Materials.Halo, shadow: false);
        if (!IsGate)
            (_light.Transform.LocalScale, _light.Transform.LocalPosition) = (OfDoor, new(0, 0, -Door * OfDoor.Z));
        _leaf = Object.Find(Prop.Part)!.Transform;
    }

    protected override void LateUpdate()
    {
        float open = MathF.Min(1, 2 * MathF.Acos(MathF.Min(1, MathF.Abs(_leaf.LocalRotation.W))) / Widest);
        if (open == _open)
            return;
        _open = open;
        _light.Object.Active = open > .01f;
        _light.Own()["Tint"] = new(1, 1, 1, open);
    }

    private static Mesh MakeWedge()
    {
        var vertices = new List<Vertex>();
        var triangles = new List<ushort>();
        ushort Add(Vector3 at, float strength)
        {
            vertices.Add(new(at, Vector3.UnitY, Light with { W = strength }));
            return (ushort)(vertices.Count - 1);
        }
        // on the floor: full in the middle, soft at both sides and towards its end
        foreach (var (from, to, a, b) in new[] { (-1f, -.72f, 0f, 1f), (-.72f, .72f, 1f, 1f), (.72f, 1f, 1f, 0f) })
            for (int row = 0; row < 4; row++)
            {
                float near = row / 4f,
                    far = (row + 1) / 4f;
                Vector3 On(float across, float along) => new(across * Width / 2 * (.9f + .8f * along), .03f, Door - .08f - Length * along);
                float Left(float along) => (1 - along) * (1 - along);
                ushort p = Add(On(from, near), a * Left(near)),
                    q = Add(On(to, near), b * Left(near)),
                    r = Add(On(to, far), b * Left(far)),
                    s = Add(On(from, far), a * Left(far));
                triangles.AddRange([p, q, r, p, r, s]);
            }
        // in the arch
        const int Steps = 8;
        const float Spring = .71f;
        ushort middle = Add(new(0, Spring * .6f, Door + .1f), 1);
        ushort before = Add(new(Width / 2, 0, Door + .1f), 1),
            first = before;
        for (int i = 0; i <= Steps; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI * i / Steps);
            ushort next = Add(new(cos * Width / 2, Spring + sin * Width / 2, Door + .1f), .8f);
            triangles.AddRange([middle, before, next]);
            before = next;
        }
        ushort last = Add(new(-Width / 2, 0, Door + .1f), 1);
        triangles.AddRange([middle, before, last, middle, last, first]);
        return new Mesh("open gate", [.. vertices], [.. triangles]);
    }
}
