using System.Numerics;
using Quarrymoor.Art.Models.Kit;

namespace Quarrymoor.Art.Models.Ground;

/// <summary>
/// The dark rock that an island stands on. It hangs down in two or three points, which lie at the same part of every island's
/// width. The corners of the facets come from their place in the world, so neighbours join whatever was built first.
/// </summary>
internal static class Cliffs
{
    private const int Facets = 3;
    private const float Least = .95f,
        Hangs = 2.3f,
        Rough = .3f,
        HalfAPeak = .3f;
    private static readonly (float At, float Size)[] Peaks = [(.36f, 1), (.74f, .72f), (.10f, .4f)];

    /// <summary>At which part of its depth it steps out how far: it belongs to the island, and does not carry it.</summary>
    private static readonly (float Down, float Out)[] Profile = [(0, .02f), (.16f, .10f), (.42f, .02f), (.74f, -.18f), (1, -.42f)];

    public static void Add(MeshBuilder b, Terrain t, int x, int z, int side, float top)
    {
        var corners = Shape.Square(x, z, .5f);
        for (int layer = 0; layer + 1 < Profile.Length; layer++)
        for (int k = 0; k < Facets; k++)
        {
            Vector3 a = Rock(k, layer),
                c = Rock(k + 1, layer),
                d = Rock(k + 1, layer + 1),
                e = Rock(k, layer + 1);
            var chance = t.Chance((int)MathF.Round(a.X * 6), (int)MathF.Round(a.Z * 6), 40 + layer);
            Vector4 Tone(int at, float light) =>
                Vector4.Lerp(t.Palette.Cliff.Side, t.Palette.Cliff.Shadow, MathF.Min(1, Profile[at].Down / .74f))
                * new Vector4(light, light, light, 1);
            float one = chance.Around(1, .09f),
                two = chance.Around(1, .09f);
            var (high, low) = (Tone(layer, one), Tone(layer + 1, one));
            if (chance.Next() < .5f)
            {
                b.Triangle(e, a, c, low, high, high);
                b.Triangle(e, c, d, Tone(layer + 1, two), Tone(layer, two), Tone(layer + 1, two));
            }
            else
            {
                b.Triangle(a, c, d, high, high, low);
                b.Triangle(a, d, e, Tone(layer, two), Tone(layer + 1, two), Tone(layer + 1, two));
            }
        }

        Vector3 Rock(int k, int layer)
        {
            Vector2 p = Vector2.Lerp(corners[side], corners[(side + 1) % 4], (float)k / Facets),
                outward = new(Terrain.Sides[side].X, Terrain.Sides[side].Z);
            var way = k is 0 or Facets ? CornerWay(t, (int)MathF.Round(p.X + .5f), (int)MathF.Round(p.Y + .5f)) : outward;
            var (px, pz) = ((int)MathF.Round(p.X * 6), (int)MathF.Round(p.Y * 6));
            float depth = Depth(t, p.X) + t.Chance(px, pz, 60).Between(-Rough, Rough),
                y = top - (top + depth) * Profile[layer].Down;
            float step = Profile[layer].Out + (layer == 0 ? 0 : t.Chance(px, pz, 61 + layer).Between(-.05f, .09f));
            if (layer is > 0 and < 4)
                y += t.Chance(px, pz, 80 + layer).Between(-.12f, .12f);
            return new(p.X + way.X * step, y, p.Y + way.Y * step);
        }
    }

    /// <summary>How far below the lowest floor it reaches.</summary>
    private static float Depth(Terrain t, float x)
    {
        float across = (x - t.Left + .5f) / MathF.Max(1, t.Right - t.Left + 1),
            peak = 0;
        foreach (var (at, size) in Peaks)
            peak = MathF.Max(peak, size * (1 - MathF.Min(1, MathF.Abs(across - at) / HalfAPeak)));
        return (Least + Hangs * peak) * t.Weight;
    }

    /// <summary>Away from the ground, at a corner of the grid.</summary>
    private static Vector2 CornerWay(Terrain t, int x, int z)
    {
        var way = Vector2.Zero;
        for (int dx = -1; dx <= 0; dx++)
        for (int dz = -1; dz <= 0; dz++)
            if (t[x + dx, z + dz].Cover == Cover.None)
                way += new Vector2(dx + .5f, dz + .5f);
        return new(MathF.Sign(way.X), MathF.Sign(way.Y));
    }

    /// <summary>A cell that has broken away: rock with a rest of moss.</summary>
    public static void AddLedge(MeshBuilder b, Terrain t, int x, int z)
    {
        var chance = t.Chance(x, z, 6);
        var outline = Shape.Square(x, z, .5f);
        Vector2 at = new(x + chance.Between(-.15f, .15f), z + chance.Between(-.15f, .15f)),
            normal = Vector2.Normalize(new(chance.Between(-.4f, .4f), 1));
        float y = t[x, z].Height;
        b.Prism(Shape.Cut(outline, at, normal), y - .2f, y, .05f, t.Palette.Cliff);
        b.Prism(Shape.Cut(outline, at, -normal), y - .2f, y + .07f, .05f, t.Palette.Moss.Mix(t.Palette.Cliff, .2f));
        Growth.AddTuft(b, t.Palette, new(at.X + .2f, y + .05f, at.Y + .15f), ref chance);
    }
}
