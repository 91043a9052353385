/*
 * Builds one fan-shaped disc, shared by every instance, and shows it under its owner; Radius is
 * read on creation, so a later change does not resize it.
 */
using System.Numerics;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.Art.Models.People;

/// <summary>The small dark disc that makes somebody stand on the ground.</summary>
public sealed class ContactShadow : Component
{
    private static readonly Mesh Disc = MakeDisc();

    public float Radius { get; set; } = .36f;

    protected override void OnCreate() =>
        Object.Show("Contact", Disc, default, Materials.Blob, moves: true, shadow: false).Transform.LocalScale = new(Radius, 1, Radius);

    private static Mesh MakeDisc()
    {
        const int Sides = 14;
        var dark = Tint.Of(0x2A1C3C, .72f);
        var vertices = new List<Vertex> { new(default, Vector3.UnitY, dark) };
        var triangles = new List<ushort>();
        for (int i = 0; i < Sides; i++)
        {
            // W = 0 at the rim lets the .72 of the middle fade out to nothing.
            vertices.Add(new(MeshBuilder.Round(i * MathF.Tau / Sides, 1, 0), Vector3.UnitY, dark with { W = 0 }));
            // The remainder closes the ring: for i = 13 the next corner is 1 + 14 % 14 = 1.
            triangles.AddRange([0, (ushort)(1 + (i + 1) % Sides), (ushort)(1 + i)]);
        }
        return new Mesh("contact", [.. vertices], [.. triangles]);
    }
}
