/*
 * Covers one side of a wall with a dark backing and, in front of it, rows of raised plates whose
 * gaps let the backing show as joints. Add fits whole courses into the height and asks Ends where
 * the stones of each one stop. Both draw from the caller's chance, so the number and order of
 * draws decide how everything built after it looks.
 */
using System.Numerics;
using Quarrymoor.Art.Look;

namespace Quarrymoor.Art.Models.Kit;

/// <summary>Courses of stones over dark joints, on one side of a wall.</summary>
public static class Masonry
{
    private const float Joint = .006f,
        Foot = .04f; // the foot stands in the seam of the floor

    /// <param name="from">the left end, seen from outside</param>
    public static void Add(MeshBuilder b, in Tone stones, bool bricks, Vector2 from, Vector2 to, float low, float high, ref Chance chance)
    {
        float length = Vector2.Distance(from, to),
            rise = high - low;
        // Too small a face leaves chance untouched; this also keeps the division by length below
        // away from zero.
        if (rise < .05f || length < .05f)
            return;
        Vector3 a = MeshBuilder.Up(from, low),
            right = MeshBuilder.Up((to - from) / length, 0),
            outward = MeshBuilder.Up(Shape.Outward(from, to), 0),
            up = Vector3.UnitY;
        b.Quad(a - up * Foot, a + up * rise, a + right * length + up * rise, a + right * length - up * Foot, stones.Shadow);
        // Rounding lets whole courses fill the height: a rise of .74 in bricks gives 5.1, so 5
        // courses of .148.
        int courses = Math.Max(1, (int)MathF.Round(rise / (bricks ? .145f : .29f)));
        float course = rise / courses;
        for (int row = 0; row < courses; row++)
        {
            float at = 0;
            // Ends runs once per course, before its shades are drawn; odd and even rows break at
            // different places, so joints don't line up.
            foreach (float end in Ends(bricks, length, row, ref chance))
            {
                b.Plate(
                    a + right * (length * at + Joint) + up * (course * row + .008f),
                    right * (length * (end - at) - 2 * Joint),
                    up * (course - .016f),
                    outward,
                    .014f,
                    stones.Vary(chance.Around(1, bricks ? .09f : .05f))
                );
                at = end;
            }
        }
    }

    /// <summary>Where the stones of a course end, from 0 to 1.</summary>
    private static float[] Ends(bool bricks, float length, int row, ref Chance chance) =>
        bricks
            ? row % 2 == 0
                ? [1 / 3f, 2 / 3f, 1]
                : [1 / 6f, .5f, 5 / 6f, 1]
            : length < .6f
                ? [1]
                : [row % 2 == 0 ? chance.Between(.4f, .6f) : chance.Between(.1f, .3f), 1];
}
