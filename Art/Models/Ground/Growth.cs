/*
 * Models turf cells and the plants and stones on them, and lends its tufts to Paving and Walls.
 * AddTurf lays the cushion first, since everything on it stands at the height of its top. One
 * Chance goes by ref through all helpers, so each draw moves the sequence on, and a draw added or
 * left out changes what comes after it in that cell. Helpers for plants set Sway on the shared
 * builder and must put it back to 0.
 */
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;

namespace Quarrymoor.Art.Models.Ground;

/// <summary>What grows: cushions of turf with heather on them, lost stones, and tufts of grass between the slabs.</summary>
internal static class Growth
{
    /// <summary>
    /// The point is the foot of the tuft, so callers choose how deep it sits: a little below the
    /// turf, or down in a seam or rim.
    /// </summary>
    public static void AddTuft(MeshBuilder b, Palette palette, Vector3 at, ref Chance chance)
    {
        // It stays on the builder until changed, so without the reset below, stone that is added
        // next would carry it too.
        b.Sway = .16f;
        for (int i = 0; i < 4; i++)
        {
            float turn = chance.Next() * MathF.Tau,
                lean = chance.Between(.02f, .06f),
                rise = chance.Between(.07f, .13f);
            Vector3 root = at + MeshBuilder.Round(turn, .025f, 0),
                side = MeshBuilder.Round(turn + MathF.PI / 2, .016f, 0),
                tip = root + MeshBuilder.Round(turn, lean, rise);
            AddBlade(b, root, side, tip, palette.Moss.Side, palette.Turf.Top);
        }
        b.Sway = 0;
    }

    /// <summary>Seen from both sides, lit like the ground.</summary>
    private static void AddBlade(MeshBuilder b, Vector3 root, Vector3 side, Vector3 tip, Vector4 low, Vector4 high)
    {
        // The same three points in both orders give one face to each side. The normal points up
        // instead of out of the blade, so both take the light as flat ground does.
        b.Triangle(root - side, tip, root + side, low, high, low, Vector3.UnitY, 0, 1, 0);
        b.Triangle(root + side, tip, root - side, low, high, low, Vector3.UnitY, 0, 1, 0);
    }

    /// <summary>A cushion that creeps a little over the edge of its cell.</summary>
    public static void AddTurf(MeshBuilder b, Terrain t, int x, int z)
    {
        var chance = t.Chance(x, z, 2);
        float y = t[x, z].Height,
            top = y + chance.Between(.05f, .09f);
        // Two cushions side by side each stop .008 short of the edge, which leaves a line of .016
        // between them; towards anything else the turf creeps .035 over.
        float Reach(int side) => t[x + Terrain.Sides[side].X, z + Terrain.Sides[side].Z] is { Turf: true } ? .492f : .535f;
        var outline = new List<Vector2>();
        // Sides begin towards the viewer, but the angles below begin at positive X and turn
        // towards positive Z, hence the shifted order.
        float[] reach = [Reach(1), Reach(2), Reach(3), Reach(0)];
        for (int corner = 0; corner < 4; corner++)
            foreach (float turn in new[] { .13f, .5f, .87f }) // rounded corners, none alike
            {
                var way = new Vector2(MathF.Cos((corner + turn) * MathF.PI / 2), MathF.Sin((corner + turn) * MathF.PI / 2));
                // Before the small variation, the middle direction of a corner gives .707 * 1.26 =
                // .89 of the reach, which rounds it, while .13 gives .979 * 1.03 = 1.01, which the
                // clamp holds at the edge.
                float far = (turn == .5f ? 1.26f : 1.03f) + chance.Between(-.035f, .02f);
                float wide = way.X > 0 ? reach[0] : reach[2],
                    deep = way.Y > 0 ? reach[1] : reach[3];
                outline.Add(new(x + Math.Clamp(way.X * far, -1, 1) * wide, z + Math.Clamp(way.Y * far, -1, 1) * deep));
            }
        var (turf, moss) = (t.Palette.Turf, t.Palette.Moss);
        var tone = new Tone(Vector4.Lerp(turf.Top, moss.Top, .45f), moss.Side, turf.Top, turf.Shadow).Vary(chance.Around(1, .05f));
        // Fills the gaps that the rounded outline leaves. It lies at the height where
        // GroundMesh.AddFall begins the sides of natural ground.
        b.Flat(Shape.Square(x, z, .5f), y - .05f, moss.Side);
        b.Prism(outline, y - .13f, top, .035f, tone);
        if (t[x, z].Cover == Cover.Stones)
            AddStones(b, t.Palette, new(x, top, z), ref chance);
        if (t[x, z].Cover == Cover.Heather)
            AddWild(b, t, new(x, top, z), ref chance);
        for (int i = 0; i < 2; i++)
            AddTuft(b, t.Palette, new(x + chance.Between(-.42f, .42f), top - .01f, z + chance.Between(-.42f, .42f)), ref chance);
    }

    /// <summary>Heather, tall grass and boulders in turn, so that no edge looks sown.</summary>
    private static void AddWild(MeshBuilder b, Terrain t, Vector3 at, ref Chance chance)
    {
        // A single draw decides between all three: six in ten cells get heather, two tall grass
        // and two boulders. A draw of .75 gives tall grass.
        float which = chance.Next();
        if (which < .6f)
            AddHeather(b, t.Palette, at, ref chance);
        else if (which < .8f)
            AddTallGrass(b, t.Palette, at, ref chance);
        else
            AddBoulders(b, t.Palette, at, ref chance);
    }

    private static void AddTallGrass(MeshBuilder b, Palette palette, Vector3 middle, ref Chance chance)
    {
        b.Sway = .3f;
        Vector4 pale = Vector4.Lerp(palette.Turf.Edge, palette.Floor.Top, .6f),
            low = Vector4.Lerp(palette.Turf.Side, palette.Turf.Top, .4f);
        for (int i = 0; i < 15; i++)
        {
            // The root spreads the blades evenly over the disc: a draw of .25 gives .18, half the
            // radius, so a quarter of them fall in the inner quarter of the area. Without it they
            // would crowd in the middle.
            float turn = chance.Next() * MathF.Tau,
                away = .36f * MathF.Sqrt(chance.Next());
            // All blades stand within .4 radians of one direction, unlike those of a tuft, which
            // turn every way.
            Vector3 root = middle + MeshBuilder.Round(turn, away, -.01f),
                side = MeshBuilder.Round(chance.Between(-.4f, .4f), .044f, 0);
            AddBlade(
                b,
                root,
                side,
                root + new Vector3(chance.Between(-.02f, .12f), chance.Between(.44f, .72f), chance.Between(-.04f, .04f)),
                low,
                pale
            );
        }
        b.Sway = 0;
    }

    private static void AddBoulders(MeshBuilder b, Palette palette, Vector3 middle, ref Chance chance)
    {
        var rock = palette.Cliff.Mix(palette.Floor, .25f) with { Shadow = palette.Cliff.Side };
        foreach (var (away, size) in new[] { (.1f, .24f), (.3f, .12f) })
        {
            // Drawn outside the lambda below, because a lambda cannot capture a ref parameter.
            float r = chance.Around(size, .12f);
            b.Put(
                middle + MeshBuilder.Round(chance.Next() * MathF.Tau, away, r * .35f),
                new(chance.Between(-15, 15), chance.Between(0, 360), chance.Between(-15, 15)),
                () => b.Ball(default, new Vector3(1.1f, .8f, .95f) * r, rock, 6, 4)
            );
        }
    }

    private static void AddHeather(MeshBuilder b, Palette palette, Vector3 middle, ref Chance chance)
    {
        int count = 7 + chance.Below(2);
        float turn = chance.Next() * MathF.Tau;
        // The first cushion is the large one near the middle; the others share the circle. With a
        // count of 7, six stand 60 degrees apart, each moved by up to .2 radians.
        for (int i = 0; i < count; i++)
        {
            float away = i == 0 ? .04f : .21f + .12f * chance.Next(),
                r = i == 0 ? chance.Between(.16f, .2f) : chance.Between(.1f, .16f);
            AddCushion(
                b,
                middle + MeshBuilder.Round(turn + i * MathF.Tau / (count - 1) + chance.Between(-.2f, .2f), away, -.015f),
                r,
                palette.Flowers[chance.Below(palette.Flowers.Length)],
                ref chance
            );
        }
    }

    /// <summary>A dome of facets with small spikes that the wind moves.</summary>
    private static void AddCushion(MeshBuilder b, Vector3 at, float r, Vector4 color, ref Chance chance)
    {
        Vector4 low = color * new Vector4(.72f, .66f, .78f, 1),
            light = Vector4.Lerp(color, Vector4.One, .3f);
        float turn = chance.Next() * MathF.Tau;
        const int Sides = 5;
        // Each side is a steep quad up to .8 of the radius, and a triangle from there to the
        // common peak at 1.25. There is no underside, so the cushion has to sit slightly in the
        // turf.
        for (int s = 0; s < Sides; s++)
        {
            float a = turn + s * MathF.Tau / Sides,
                c = a + MathF.Tau / Sides;
            Vector3 a0 = at + MeshBuilder.Round(a, r * .86f, 0),
                c0 = at + MeshBuilder.Round(c, r * .86f, 0),
                a1 = at + MeshBuilder.Round(a, r * .78f, r * .8f),
                c1 = at + MeshBuilder.Round(c, r * .78f, r * .8f);
            b.Quad(a0, a1, c1, c0, low, color, color, low);
            b.Triangle(a1, at + new Vector3(0, r * 1.25f, 0), c1, color, color, color);
        }
        // Set only after the dome, which therefore stays still.
        b.Sway = .1f;
        // Five spikes stand in a ring, and the sixth, at .1 instead of .62, near the middle. Their
        // roots at .8 of the radius lie under the facets, so no gap shows, and their tips rise
        // above the peak.
        for (int s = 0; s < 6; s++)
        {
            float a = turn + .4f + s * MathF.Tau / 5,
                out0 = s == 5 ? .1f : .62f;
            Vector3 root = at + MeshBuilder.Round(a, r * out0, r * .8f),
                side = MeshBuilder.Round(a + MathF.PI / 2, r * .2f, 0),
                tip = at + MeshBuilder.Round(a, r * out0 * 1.5f, r * chance.Between(1.45f, 1.95f));
            AddBlade(b, root, side, tip, color, light);
        }
        b.Sway = 0;
    }

    private static void AddStones(MeshBuilder b, Palette palette, Vector3 middle, ref Chance chance)
    {
        // Steps of 1.9 radians go round more than once: the fifth stone starts at 7.6, which is
        // 1.3 past a full turn, between the first two.
        for (int i = 0; i < 5; i++)
            b.Ball(
                middle + MeshBuilder.Round(i * 1.9f + chance.Next(), .1f + .2f * chance.Next(), .04f),
                new Vector3(1, .8f, .9f) * chance.Between(.07f, .16f),
                palette.Floor.Vary(chance.Around(.97f, .06f)),
                6,
                4
            );
    }
}
