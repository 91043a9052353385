using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;

namespace Quarrymoor.Art.Models.Things;

/// <summary>A lever and what it moves share a sign, a shape and a colour. They lean towards the viewer, to be read from above.</summary>
internal static class Signs
{
    private static readonly Tone Cream = new(0xF4EDE0, 0xDCD0C0, 0xFFFFFF, 0xA89C98);
    private static readonly Tone Teal = new(0x3FB0A4, 0x2F8C84, 0x6CD0C4, 0x205C5C),
        Pink = new(0xE0709A, 0xBC5880, 0xF4A0BC, 0x7C3858);

    public static void Above(MeshBuilder b, bool triangle) => b.Put(new(0, .76f, -.13f), new(-38, 0, 0), () => Plate(b, triangle, .25f));

    public static void Below(MeshBuilder b, bool triangle) => b.Put(new(-.1f, .05f, -.34f), new(-38, 0, 0), () => Plate(b, triangle, .17f));

    private static void Plate(MeshBuilder b, bool triangle, float radius)
    {
        b.Glow = .12f;
        var (corners, turn) = triangle ? (3, MathF.PI / 2) : (14, 0);
        b.Prism(Shape.Ring(radius, corners, turn), 0, .03f, .006f, Cream);
        b.Prism(Shape.Ring(radius * (triangle ? .62f : .74f), corners, turn), .02f, .045f, .004f, triangle ? Pink : Teal);
        b.Glow = 0;
    }
}
