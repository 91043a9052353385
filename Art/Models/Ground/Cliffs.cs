using System.Numerics;
using Quarrymoor.Art.Models.Kit;

namespace Quarrymoor.Art.Models.Ground;

/// <summary>
/// Rock below the edge of a place: layers that step out on lit ledges, until the fog has them. The corners of the facets
/// come from their place in the world, so neighbours join whatever was built first.
/// </summary>
internal static class Cliffs
{
    private const int Facets = 3;
    /// <summary>Below it there is only fog.</summary>
    private const float Hidden = -2.2f;
    private static readonly float[] All = [.6f, .7f, .9f, 1.4f], Torn = [.6f];

    public static void Add(MeshBuilder b, Terrain t, int x, int z, int side, float top)
    {
        var corners = Shape.Square(x, z, .5f);
        float upper = top;
        var layers = t.Torn ? Torn : All;
        for (int layer = 0; layer < layers.Length && upper > Hidden; layer++)
        {
            float lower = upper - layers[layer];
            for (int k = 0; k < Facets; k++)
            {
                Vector3 a = Rock(k, layer, upper, layer > 0), c = Rock(k + 1, layer, upper, layer > 0), d = Rock(k + 1, layer, lower, true), e = Rock(k, layer, lower, true);
                var chance = t.Chance((int)MathF.Round(a.X * 6), (int)MathF.Round(a.Z * 6), 40 + layer);
                var tone = t.Palette.Cliff.Vary(chance.Around(1, .08f));
                b.Quad(e, a, c, d, tone.Shadow, tone.Side, tone.Side, tone.Shadow);
                if (layer + 1 == layers.Length) continue;
                if (chance.Next() < .2f) tone = t.Palette.Moss;                                       // moss holds on to some ledges
                b.Quad(Rock(k, layer + 1, lower, true), e, d, Rock(k + 1, layer + 1, lower, true), tone.Edge, tone.Top, tone.Top, tone.Edge);
            }
            upper = lower;
        }

        Vector3 Rock(int k, int layer, float y, bool rough)
        {
            Vector2 p = Vector2.Lerp(corners[side], corners[(side + 1) % 4], (float)k / Facets), outward = new(Terrain.Sides[side].X, Terrain.Sides[side].Z);
            var way = k is 0 or Facets ? CornerWay(t, (int)MathF.Round(p.X + .5f), (int)MathF.Round(p.Y + .5f)) : outward;
            var (px, pz) = ((int)MathF.Round(p.X * 6), (int)MathF.Round(p.Y * 6));
            float step = .02f + .13f * layer + t.Chance(px, pz, 60 + layer).Between(0, layer == 0 ? .05f : .2f);
            return new(p.X + way.X * step, y + (rough ? t.Chance(px, pz, 80 + (int)MathF.Round(y * 10)).Between(-.13f, .13f) : 0), p.Y + way.Y * step);
        }
    }

    /// <summary>Away from the ground, at a corner of the grid.</summary>
    private static Vector2 CornerWay(Terrain t, int x, int z)
    {
        var way = Vector2.Zero;
        for (int dx = -1; dx <= 0; dx++)
            for (int dz = -1; dz <= 0; dz++)
                if (t[x + dx, z + dz].Cover == Cover.None) way += new Vector2(dx + .5f, dz + .5f);
        return new(MathF.Sign(way.X), MathF.Sign(way.Y));
    }

    /// <summary>A cell that has broken away: rock with a rest of moss.</summary>
    public static void AddLedge(MeshBuilder b, Terrain t, int x, int z)
    {
        var chance = t.Chance(x, z, 6);
        var outline = Shape.Square(x, z, .5f);
        Vector2 at = new(x + chance.Between(-.15f, .15f), z + chance.Between(-.15f, .15f)), normal = Vector2.Normalize(new(chance.Between(-.4f, .4f), 1));
        float y = t[x, z].Height;
        b.Prism(Shape.Cut(outline, at, normal), y - .2f, y, .05f, t.Palette.Cliff);
        b.Prism(Shape.Cut(outline, at, -normal), y - .2f, y + .07f, .05f, t.Palette.Moss.Mix(t.Palette.Cliff, .2f));
        Growth.AddTuft(b, t.Palette, new(at.X + .2f, y + .05f, at.Y + .15f), ref chance);
    }
}
