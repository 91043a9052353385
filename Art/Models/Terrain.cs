/*
 * Keeps a grid of ground cells and turns one cell at a time into a mesh that fits its neighbours.
 * Set fills the cells and Stand adds small dark spots; both must come before Build, which reads
 * the cell and those around it and isn't started again by a later change. Build adds the parts for
 * the kind of ground, then AddSides closes the drops towards lower or empty neighbours. Open,
 * which reads the same grid, goes to the mesh builder as the measure of light. Random choices are
 * seeded from cell or corner coordinates, so a rebuilt cell keeps its look while its surroundings
 * do.
 */
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Art.Models;

public enum Ground { None, Floor, Turf, Wall, LowWall, Steps, Water, Bare }

/// <summary>
/// The ground of a place, cell by cell: each has a mesh of its own, so a change rebuilds only its neighbourhood. Heights are
/// units; cell centres lie on whole numbers.
/// </summary>
public sealed class Terrain(int width, int depth, Palette palette)
{
    /// <summary>
    /// AddWall, AddSides and AddCliff use a side's index for its edge too, from corner i to corner
    /// i + 1, so side 0 is the edge at z - .5. Another order would put faces on the wrong edges.
    /// </summary>
    private static readonly (int X, int Z)[] Sides = [(0, -1), (1, 0), (0, 1), (-1, 0)];     // in the order of a rectangle's edges
    /// <summary>
    /// Row after row, at z * width + x. A cell not yet set has the default kind None, the first of
    /// the enum, and counts as empty.
    /// </summary>
    private readonly (Ground Kind, float Height, int Seed)[] _cells = new (Ground, float, int)[width * depth];
    private readonly List<(Vector2 At, float Radius)> _things = [];

    public int Width { get; } = width;
    public int Depth { get; } = depth;
    public Palette Palette { get; } = palette;

    /// <summary>
    /// Outside the grid is None, so builders may ask for neighbours at the rim without a check, and
    /// the rim gets cliffs just as an inner hole does.
    /// </summary>
    public Ground this[int x, int z] => Has(x, z) ? _cells[z * Width + x].Kind : Ground.None;
    public float Height(int x, int z) => Has(x, z) ? _cells[z * Width + x].Height : 0;
    /// <summary>
    /// Expects a cell within the grid. The neighbours need building again too, since their edges,
    /// tones and light depend on this one.
    /// </summary>
    public void Set(int x, int z, Ground kind, float height, int seed = 0) => _cells[z * Width + x] = (kind, height, seed);
    /// <summary>Something small that darkens the ground around its foot.</summary>
    public void Stand(Vector2 at, float radius) => _things.Add((at, radius));

    private bool Has(int x, int z) => x >= 0 && z >= 0 && x < Width && z < Depth;

    /// <summary>How high a cell is as the light sees it.</summary>
    private float Solid(int x, int z) => this[x, z] switch { Ground.None => -4, Ground.Wall => Height(x, z) + 1, Ground.LowWall => Height(x, z) + .42f, Ground.Water => Height(x, z) - .2f, _ => Height(x, z) };

    // ---- how much of the sky a point sees

    public float Open(Vector3 p, Vector3 n)
    {
        // A little off the surface, so a point on a wall's face or a cell's edge is measured from
        // its free side.
        var q = p + n * .07f;
        float closed = 0;
        // Twelve directions, 30 degrees apart. The three looks in one direction don't add up: the
        // strongest counts, and the falling weights make distant ground matter less.
        for (int i = 0; i < 12; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 12);
            float most = 0;
            Look(.14f, 1);
            Look(.4f, .8f);
            Look(.85f, .5f);
            // Ground facing up takes each direction in full. An upright face weighs it by how far
            // it points outward: straight ahead 2, at 60 degrees 1, behind 0. Shut in on every
            // side, such a face still keeps about .38 of its light.
            closed += n.Y > .5f ? most : most * MathF.Max(0, cos * n.X + sin * n.Z) * 2;

            void Look(float r, float f)
            {
                var (x, z) = Space.Cell(new(q.X + cos * r, 0, q.Z + sin * r));
                // Rise over distance, so level or lower ground gives 0. A low wall .35 above the
                // point, seen at .4, gives .35 / .52 = .67, times .8 = .54.
                most = MathF.Max(most, f * Math.Clamp((Solid(x, z) - q.Y) / (r + .12f), 0, 1));
            }
        }
        float open = 1 - closed / 12;
        // Within its radius a thing takes .4, at .2 beyond it .2, and from .4 beyond nothing.
        // Several add up, which is why the sum is clamped below. Points 2 or more from height .1
        // are left alone.
        if (n.Y > .5f) foreach (var (at, radius) in _things) open -= .4f * Math.Clamp(1 - (Vector2.Distance(at, new(p.X, p.Z)) - radius) / .4f, 0, 1) * (MathF.Abs(p.Y - .1f) < 2 ? 1 : 0);
        // Stays between .12 and 1, so the deepest corner isn't black.
        return .12f + .88f * Math.Clamp(open, 0, 1);
    }

    // ---- one cell

    /// <summary>In the world's coordinates; none when there is nothing.</summary>
    public Mesh? Build(int x, int z)
    {
        var kind = this[x, z];
        if (kind == Ground.None) return null;
        var builder = new MeshBuilder(Open);
        float height = Height(x, z);
        // Bare has no case: it gets no top of its own, just the sides below.
        switch (kind)
        {
            case Ground.Floor: AddFloor(builder, x, z, height); break;
            case Ground.Turf: AddFloor(builder, x, z, height); AddTurf(builder, x, z, height); break;
            case Ground.Steps: AddSteps(builder, x, z, height); break;
            case Ground.Wall: AddWall(builder, x, z, height, 1, 0); break;
            case Ground.LowWall: AddFloor(builder, x, z, height); AddWall(builder, x, z, height, .42f, .22f); break;
            case Ground.Water: AddBasin(builder, x, z, height); break;
        }
        AddSides(builder, x, z, height);
        // Bare ground among neighbours of its own height ends up without a triangle and gives
        // null, as an empty cell does.
        return builder.Triangles == 0 ? null : builder.Build($"Ground {x}, {z}");
    }

    /// <summary>Slabs cut by up to two slanting lines, over darker seams.</summary>
    private void AddFloor(MeshBuilder b, int x, int z, float height)
    {
        // The third number gives each kind of part its own sequence. The order of draws belongs to
        // the look: one more draw in the middle changes all that follows in this cell.
        var chance = new Chance(x, z, 1);
        float drift = .5f + .5f * MathF.Sin(x * .7f + MathF.Sin(z * .5f) * 2);
        // The draw happens only with turf beside the cell, so turf arriving there can change the
        // cuts as well as the tone.
        bool mossy = Sides.Any(s => this[x + s.X, z + s.Z] == Ground.Turf) && chance.Next() < .5f;
        var tone = mossy ? Palette.FloorMossy : Palette.Floor.Mix(Palette.FloorSecond, drift * .8f);
        var square = Shape.Rectangle(x - .5f, z - .5f, x + .5f, z + .5f);
        float seam = height - .03f;
        Vector3 V(Vector2 p) => new(p.X, seam, p.Y);
        // Corners are taken backwards, 0, 3, 2, 1, so that the quad faces up.
        b.Quad(V(square[0]), V(square[3]), V(square[2]), V(square[1]), Palette.Seam.Top);

        var pieces = new List<List<Vector2>> { square };
        // No cut in 30 of 100 cells, one in 49 (.7 * .7), two in 21.
        int cuts = chance.Next() < .3f ? 0 : chance.Next() < .7f ? 1 : 2;
        for (int i = 0; i < cuts; i++)
        {
            // Close to one of the two axes, at most .28 radians (16 degrees) off.
            float angle = chance.Below(2) * MathF.PI / 2 + chance.Between(-.28f, .28f);
            var normal = new Vector2(MathF.Cos(angle), MathF.Sin(angle));
            var at = new Vector2(x + chance.Between(-.28f, .28f), z + chance.Between(-.28f, .28f));
            int which = chance.Below(pieces.Count);
            var whole = pieces[which];
            List<Vector2> one = Shape.Cut(whole, at, normal), two = Shape.Cut(whole, at, -normal);
            // The second line may miss the piece it was meant for. One side then has no area, and
            // the piece stays whole.
            if (one.Count < 3 || two.Count < 3) continue;
            pieces[which] = one;
            pieces.Add(two);
        }
        // Drawing each piece in by .013 leaves a gap of .026, through which the dark quad below
        // shows as a seam.
        foreach (var piece in pieces)
            b.Prism(Shape.Inset(piece, .013f), seam, height + chance.Between(-.009f, .009f), .024f, tone.Vary(chance.Around(1, .035f)));
    }

    private void AddTurf(MeshBuilder b, int x, int z, float height)
    {
        var chance = new Chance(x, z, 2);
        // it creeps over its edge where there is floor beside it, and meets the next turf
        float Reach(int dx, int dz) => this[x + dx, z + dz] is Ground.Turf ? .5f : this[x + dx, z + dz] is Ground.None ? .52f : .58f;
        var tone = Palette.Turf.Vary(chance.Around(1, .05f));
        // Starts .04 below the floor's height, so no gap shows under the overhanging edge.
        b.Prism(Shape.Rounded(x - Reach(-1, 0), z - Reach(0, -1), x + Reach(1, 0), z + Reach(0, 1), .12f), height - .04f, height + chance.Between(.07f, .1f), .045f, tone);
        if (chance.Next() < .12f) AddStones(b, x, z, height + .07f, ref chance);
        else if (chance.Next() < .92f) AddHeather(b, x, z, height + .07f, ref chance);
    }

    private void AddHeather(MeshBuilder b, int x, int z, float height, ref Chance chance)
    {
        int count = 6 + chance.Below(3);
        // Holds for what the builder gets from here on. It must go back to 0 at the end, because
        // AddSides adds stone to the same builder.
        b.Sway = .22f;
        for (int i = 0; i < count; i++)
        {
            // Turning by 2.4 radians, near the golden angle, keeps tufts out of rows, and the
            // square root spreads them evenly over the area instead of crowding the middle.
            float angle = i * 2.4f + chance.Between(0, .6f), away = .13f + .24f * MathF.Sqrt((float)i / count), r = chance.Between(.1f, .19f);
            var at = new Vector3(x + away * MathF.Cos(angle), height, z + away * MathF.Sin(angle));
            var color = Palette.Flowers[chance.Below(Palette.Flowers.Length)];
            var foot = Vector4.Lerp(color, Palette.Turf.Shadow, .55f);
            b.Put(at, Vector3.Zero, () => b.Lathe(6, new Tone(foot, foot, foot, Palette.Turf.Shadow), (r * .95f, 0), (r * .55f, r * .7f), (0, r * .85f)));
            for (int s = 0; s < 7; s++)
            {
                // Six blades lean outward in a ring; the last has no lean and fills the middle.
                float turn = s * MathF.Tau / 7 + angle, lean = s == 6 ? 0 : r * .75f;
                Vector3 root = at + new Vector3(MathF.Cos(turn) * lean, r * .35f, MathF.Sin(turn) * lean), tip = at + new Vector3(MathF.Cos(turn) * lean * 1.7f, r * chance.Between(1.1f, 1.7f), MathF.Sin(turn) * lean * 1.7f);
                var side = new Vector3(-MathF.Sin(turn), 0, MathF.Cos(turn)) * r * .42f;
                var light = Vector4.Lerp(color, Vector4.One, s % 3 == 0 ? .18f : 0);
                // The same blade twice, the second wound the other way, so it can be seen from
                // both sides. Both carry the same upward vector.
                b.Triangle(root - side, tip, root + side, color, light, color, Vector3.UnitY, 0, 1, 0);
                b.Triangle(root + side, tip, root - side, color, light, color, Vector3.UnitY, 0, 1, 0);
            }
        }
        b.Sway = 0;
    }

    private void AddStones(MeshBuilder b, int x, int z, float height, ref Chance chance)
    {
        for (int i = 0; i < 4; i++)
        {
            float angle = i * 1.7f + chance.Next(), away = .1f + .2f * chance.Next();
            b.Ball(new(x + away * MathF.Cos(angle), height + .05f, z + away * MathF.Sin(angle)), new Vector3(1, .7f, 1) * chance.Between(.09f, .16f), Palette.Floor.Vary(chance.Around(1, .06f)), 6, 4);
        }
    }

    /// <summary>Three steps up to the neighbour that is higher.</summary>
    private void AddSteps(MeshBuilder b, int x, int z, float height)
    {
        // Empty cells and walls count as -9, so steps don't lead there while another side is open.
        // Among equals the first in Sides wins, since the sort is stable.
        var up = Sides.Select((s, i) => (Side: s, Index: i)).OrderByDescending(s => this[x + s.Side.X, z + s.Side.Z] is Ground.None or Ground.Wall ? -9 : Height(x + s.Side.X, z + s.Side.Z)).First();
        // The cell's own height is the middle of the flight: with height .5 and a neighbour at 1,
        // the bottom is 0 and the treads lie at 1/3, 2/3 and 1.
        float top = Height(x + up.Side.X, z + up.Side.Z), bottom = height * 2 - top;
        var chance = new Chance(x, z, 3);
        for (int i = 0; i < 3; i++)
        {
            float from = -.5f + i / 3f, to = -.5f + (i + 1) / 3f;
            var (dx, dz) = up.Side;
            // Towards a negative side from * dz is larger than to * dz, so Min and Max put the
            // rectangle's corners in order.
            var step = dx == 0
                ? Shape.Rectangle(x - .5f, z + MathF.Min(from * dz, to * dz), x + .5f, z + MathF.Max(from * dz, to * dz))
                : Shape.Rectangle(x + MathF.Min(from * dx, to * dx), z - .5f, x + MathF.Max(from * dx, to * dx), z + .5f);
            b.Prism(step, bottom - .02f, bottom + (top - bottom) * (i + 1) / 3, .03f, Palette.Floor.Vary(chance.Around(1.03f, .03f)));
        }
    }

    /// <summary>Courses of two stones, joints a little deeper, and a cap of rounded stones that tells the plan from above.</summary>
    private void AddWall(MeshBuilder b, int x, int z, float height, float rise, float thin)
    {
        var chance = new Chance(x, z, 4);
        bool Goes(int dx, int dz) => this[x + dx, z + dz] == this[x, z];
        // a low wall is thin across its run
        bool alongX = Goes(-1, 0) || Goes(1, 0) || !(Goes(0, -1) || Goes(0, 1));
        // Reaches the cell's edge where the wall goes on, so the pieces meet. A free low wall is
        // drawn in by .22 across its run, to .28 from the middle. One standing alone counts as
        // running along x.
        float west = Goes(-1, 0) ? .5f : .5f - (alongX ? 0 : thin), east = Goes(1, 0) ? .5f : .5f - (alongX ? 0 : thin), south = Goes(0, -1) ? .5f : .5f - (alongX ? thin : 0), north = Goes(0, 1) ? .5f : .5f - (alongX ? thin : 0);
        // The upper .13 is left to the cap. A full wall has .87 for its courses, a low one .29,
        // which makes three rows and one.
        float body = height + rise - .13f;
        var corners = Shape.Rectangle(x - west, z - south, x + east, z + north);
        for (int side = 0; side < 4; side++)
        {
            var (dx, dz) = Sides[side];
            // A face against the same kind or a full wall is hidden. A full wall does show its
            // face towards a low one.
            if (Goes(dx, dz) || this[x + dx, z + dz] == Ground.Wall) continue;
            AddCourses(b, corners[side], corners[(side + 1) % 4], new(dx, dz), height, body, ref chance);
        }
        var cap = Palette.WallCap;
        float shift = chance.Between(-.09f, .09f);
        int stones = chance.Next() < .2f ? 3 : 2;
        // Inner joints move together while the ends stay at 0 and 1, so the cap covers its whole
        // length: two stones and a shift of .05 give 0, .55, 1.
        float Joint(int i) => i == 0 || i == stones ? (float)i / stones : (float)i / stones + shift;
        for (int i = 0; i < stones; i++)
        {
            float from = Joint(i), to = Joint(i + 1);
            // The cap juts out by .03 on free sides, but not where the wall goes on, or
            // neighbouring caps would overlap.
            float w = x - west - (Goes(-1, 0) ? 0 : .03f), e = x + east + (Goes(1, 0) ? 0 : .03f), s = z - south - (Goes(0, -1) ? 0 : .03f), n = z + north + (Goes(0, 1) ? 0 : .03f);
            var piece = alongX ? Shape.Rounded(w + (e - w) * from, s, w + (e - w) * to, n, .05f) : Shape.Rounded(w, s + (n - s) * from, e, s + (n - s) * to, .05f);
            var tone = (chance.Next() < .3f ? cap.Mix(Palette.Moss, .55f) : cap).Vary(chance.Around(1, .045f));
            b.Prism(Shape.Inset(piece, .012f), body, height + rise + chance.Between(-.015f, .02f), .04f, tone);
        }
    }

    private void AddCourses(MeshBuilder b, Vector2 from, Vector2 to, Vector2 outward, float low, float high, ref Chance chance)
    {
        Vector3 a = new(from.X, low, from.Y), along = new(to.X - from.X, 0, to.Y - from.Y), o = new(outward.X, 0, outward.Y);
        float length = along.Length(), rise = high - low;
        if (rise < .05f) return;
        var right = along / length;
        var foot = a - o * .02f - Vector3.UnitY * .05f;                    // down into the seam of the floor
        // A dark sheet .02 behind the face, seen through the joints between the stones.
        b.Quad(foot, a - o * .02f + Vector3.UnitY * rise, a - o * .02f + along + Vector3.UnitY * rise, foot + along, Palette.Wall.Shadow);
        // Rows of about .29, at least one: a rise of .72 gives 2.48, so two rows of .36.
        int courses = Math.Max(1, (int)MathF.Round(rise / .29f));
        for (int row = 0; row < courses; row++)
        {
            // Even rows have two stones and odd rows three. Their joints fall at .42 to .6 and at
            // .22 to .34 and .72 to .84, so they don't line up.
            float y = rise * row / courses, course = rise / courses, split = row % 2 == 0 ? chance.Between(.42f, .6f) : chance.Between(.22f, .34f);
            float at = 0;
            foreach (float end in row % 2 == 0 ? [split, 1f] : new[] { split, split + .5f, 1f })
            {
                b.Plate(a + right * (length * at + .008f) + Vector3.UnitY * (y + .008f), right * (length * (end - at) - .016f), Vector3.UnitY * (course - .016f), o, .006f, .016f, Palette.Wall.Vary(chance.Around(1, .05f)));
                at = end;
            }
        }
    }

    private void AddBasin(MeshBuilder b, int x, int z, float height)
    {
        var bottom = Shape.Rectangle(x - .5f, z - .5f, x + .5f, z + .5f);
        Vector3 V(Vector2 p) => new(p.X, height - .75f, p.Y);
        // Just the bottom. Its walls come from higher neighbours, whose AddSides goes down by the
        // same .75; change both together.
        b.Quad(V(bottom[0]), V(bottom[3]), V(bottom[2]), V(bottom[1]), Palette.Seam.Shadow);
    }

    // ---- where the ground falls

    private void AddSides(MeshBuilder b, int x, int z, float height)
    {
        var corners = Shape.Rectangle(x - .5f, z - .5f, x + .5f, z + .5f);
        var chance = new Chance(x, z, 5);
        for (int side = 0; side < 4; side++)
        {
            var (dx, dz) = Sides[side];
            var there = this[x + dx, z + dz];
            // The higher cell draws the face, if the drop is more than .1. Steps count as level,
            // since their own blocks fill that edge.
            float low = there == Ground.Steps ? height : there == Ground.Water ? Height(x + dx, z + dz) - .75f : Height(x + dx, z + dz);
            if (there == Ground.None) AddCliff(b, x, z, height, side);
            else if (low < height - .1f && this[x, z] != Ground.Steps) AddCourses(b, corners[side], corners[(side + 1) % 4], new(dx, dz), low, height - .03f, ref chance);
        }
    }

    /// <summary>
    /// Heights from the top down, 3.6 together. Another entry adds another layer.
    /// </summary>
    private static readonly float[] Layers = [.6f, .7f, .9f, 1.4f];

    /// <summary>Layers of rock, each stepping out on a lit ledge; corners come from their place, so neighbours join.</summary>
    private void AddCliff(MeshBuilder b, int x, int z, float height, int side)
    {
        var corners = Shape.Rectangle(x - .5f, z - .5f, x + .5f, z + .5f);
        Vector2 from = corners[side], to = corners[(side + 1) % 4], outward = new(Sides[side].X, Sides[side].Z);
        var tone = Palette.Cliff;
        float top = height - .02f;
        for (int layer = 0; layer < Layers.Length; layer++)
        {
            float bottom = top - Layers[layer];
            for (int k = 0; k < 3; k++)
            {
                Vector3 a = Rock(k, layer, top), c = Rock(k + 1, layer, top), d = Rock(k + 1, layer, bottom), e = Rock(k, layer, bottom);
                var piece = tone.Vary(new Chance((int)MathF.Round(a.X * 6), (int)MathF.Round(a.Z * 6), 40 + layer).Around(1, .07f));
                b.Quad(e, a, c, d, piece.Shadow, piece.Side, piece.Side, piece.Shadow);
                // The ledge joins this layer's foot to the top of the next, which stands further
                // out; the last layer has none.
                if (layer + 1 < Layers.Length) b.Quad(Rock(k, layer + 1, bottom), e, d, Rock(k + 1, layer + 1, bottom), piece.Edge, piece.Top, piece.Top, piece.Edge);
            }
            top = bottom;
        }

        Vector3 Rock(int k, int layer, float y)
        {
            var p = Vector2.Lerp(from, to, k / 3f);
            // End points are shared with the next side or cell, so their direction comes from the
            // corner itself, not from this side. Corners lie on halves: 2.5 becomes 3, between
            // cells 2 and 3.
            var way = k is 0 or 3 ? CornerWay((int)MathF.Round(p.X + .5f), (int)MathF.Round(p.Y + .5f)) : outward;
            // In sixths of a cell, so two cells that reach the same point with small rounding
            // differences get the same draw.
            var chance = new Chance((int)MathF.Round(p.X * 6), (int)MathF.Round(p.Y * 6), 60 + layer);
            float step = .11f * layer + chance.Between(0, .2f) * (layer == 0 ? .35f : 1);
            // the ledges rise and fall, but the upper one of all is the floor's own edge
            var level = new Chance((int)MathF.Round(p.X * 6), (int)MathF.Round(p.Y * 6), 80 + (int)MathF.Round(y * 10));
            // The draw for the height knows the place and y but not the layer, so both edges of a
            // ledge move alike and the rock stays closed.
            return new(p.X + way.X * step, y + (y > height - .1f ? 0 : level.Between(-.14f, .14f)), p.Y + way.Y * step);
        }
    }

    /// <summary>Away from the ground, at a corner of the grid.</summary>
    private Vector2 CornerWay(int x, int z)
    {
        // Sums the directions to the empty cells among the four around the corner. Along a
        // straight edge this gives the outward side, at a bend a diagonal, and with two empty
        // cells opposite each other zero.
        var way = Vector2.Zero;
        for (int dx = -1; dx <= 0; dx++)
            for (int dz = -1; dz <= 0; dz++)
                if (this[x + dx, z + dz] == Ground.None) way += new Vector2(dx + .5f, dz + .5f);
        return new(MathF.Sign(way.X), MathF.Sign(way.Y));
    }
}
