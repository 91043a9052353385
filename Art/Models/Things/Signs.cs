using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;

namespace Quarrymoor.Art.Models.Things;

/// <summary>
/// What opens a door and the door share a sign, a shape and a colour. They lean towards the viewer, to be read from above, and are large
/// enough to be found from the other end of a large place.
/// </summary>
internal static class Signs
{
    public enum Form
    {
        Circle,
        Triangle,
        Diamond,
    }

    private static readonly Tone Cream = new(0xF4EDE0, 0xDCD0C0, 0xFFFFFF, 0xA89C98),
        Rim = new(0x2E2240, 0x241A34, 0x3E3054, 0x1A1228);

    private static readonly (int Corners, float Turn, float Size, Tone Tone)[] Forms =
    [
        (14, 0, 1, new(0x2F9CB4, 0x23788C, 0x5CC0D4, 0x185060)),
        (3, MathF.PI / 2, 1.25f, new(0xE0508A, 0xB83C70, 0xF48CB4, 0x702848)),
        (4, 0, 1.3f, new(0x9A5CE0, 0x7844B8, 0xC49CF4, 0x482478)),
    ];

    /// <summary>On the lintel of a door.</summary>
    public static void Above(MeshBuilder b, Form form) => b.Put(new(0, .8f, -.13f), new(-38, 0, 0), () => Plate(b, form, .27f));

    /// <summary>On the arch of a gate.</summary>
    public static void OnArch(MeshBuilder b, Form form) => b.Put(new(0, 1.62f, -.6f), new(-50, 0, 0), () => Plate(b, form, .27f));

    /// <summary>At the foot of a lever.</summary>
    public static void Below(MeshBuilder b, Form form) => b.Put(new(-.2f, .22f, -.36f), new(-38, 0, 0), () => Plate(b, form, .22f));

    /// <summary>On a stem over an eye: at its foot lies the sign of its light, and beside it may be walls.</summary>
    public static void OverEye(MeshBuilder b, Form form)
    {
        b.Block(0, .8f, .04f, .04f, .2f, .04f, Rim, 0);
        b.Put(new(0, 1.04f, .06f), new(-38, 0, 0), () => Plate(b, form, .22f));
    }

    private static void Plate(MeshBuilder b, Form form, float radius)
    {
        var (corners, turn, size, tone) = Forms[(int)form];
        radius *= size;
        // the rim of a pointed shape is as wide as that of a round one
        float rim = .04f / MathF.Cos(MathF.PI / corners);
        b.Glow = .2f;
        b.Prism(Shape.Ring(radius + rim, corners, turn), -.01f, .02f, .006f, Rim);
        b.Prism(Shape.Ring(radius, corners, turn), 0, .035f, .006f, Cream);
        b.Prism(Shape.Ring(radius - 1.4f * rim, corners, turn), .02f, .05f, .004f, tone);
        b.Glow = 0;
    }
}
