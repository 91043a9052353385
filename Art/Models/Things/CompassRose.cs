/*
 * Lays a flat figure into the floor, over the three by three cells around the origin. Add mixes
 * its colours and describes a ring and eight rays as outlines in x and z; AddRay splits a ray into
 * a light and a dark half. Everything ends in Inlay, which cuts an outline at the cell borders and
 * adds what is left in each cell as a face of its own.
 */
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.Art.Models.Things;

/// <summary>An inlay in the floor that gives the eye a home. It is cut along the cells, so that they can still be counted.</summary>
internal static class CompassRose
{
    private const float Half = .463f;

    public static void Add(MeshBuilder b, Palette palette)
    {
        // faint: the first look belongs to the hero
        Vector4 Faint(uint color) => Vector4.Lerp(palette.Floor.Top, Tint.Of(color), .3f);
        Vector4 light = Faint(0xFFFFF4),
            dark = Faint(0xA9ABAE),
            red = Faint(0xDB6A4C),
            line = palette.Floor.Mix(palette.Wood, .14f).Top;
        for (int i = 0; i < 32; i++)
        {
            float a = i * MathF.Tau / 32,
                c = (i + 1) * MathF.Tau / 32;
            Inlay(b, [At(a, 1.2f), At(a, 1.32f), At(c, 1.32f), At(c, 1.2f)], .014f, line);
        }
        // The diagonal rays. They lie at .016 and the long ones at .024, so that the two don't
        // share a plane where they overlap in the middle.
        for (int ray = 4; ray < 8; ray++)
            AddRay(b, ray * MathF.PI / 2 + MathF.PI / 4, .72f, .2f, .016f, light, dark);
        for (int ray = 0; ray < 4; ray++)
            AddRay(b, ray * MathF.PI / 2, 1.14f, .24f, .024f, ray == 1 ? red : light, dark);
    }

    private static Vector2 At(float angle, float away) => new(away * MathF.Cos(angle), away * MathF.Sin(angle));

    private static void AddRay(MeshBuilder b, float angle, float length, float waist, float height, Vector4 left, Vector4 right)
    {
        Vector2 tip = At(angle, length),
            one = At(angle + MathF.PI / 4, waist),
            two = At(angle - MathF.PI / 4, waist);
        Inlay(b, [default, tip, one], height, left);
        Inlay(b, [default, two, tip], height, right);
    }

    private static void Inlay(MeshBuilder b, List<Vector2> outline, float height, Vector4 color)
    {
        for (int x = -1; x <= 1; x++)
        for (int z = -1; z <= 1; z++)
        {
            var piece = outline;
            // Each cell starts again from the same outline, so Cut must leave its input unchanged.
            // A ray along x becomes one piece up to .463 and another from 1 - .463 = .537.
            foreach (var way in new[] { Vector2.UnitX, Vector2.UnitY, -Vector2.UnitX, -Vector2.UnitY })
                piece = Shape.Cut(piece, new Vector2(x, z) + way * Half, way);
            if (piece.Count > 2)
                b.Flat(piece, height, color);
        }
    }
}
