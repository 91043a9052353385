/*
 * Builds the mesh of one ground cell, or of a whole terrain, from the covers and heights of the
 * cells. Add picks the builders for the cover, which write into one MeshBuilder, and AddFall then
 * closes the four sides where the ground drops. Land measures the terrain, then calls Build for
 * several cells in parallel, so the terrain must hold still meanwhile.
 */
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Art.Models.Ground;

/// <summary>Puts a cell together: its cover, then what shows where the ground falls beside it.</summary>
public static class GroundMesh
{
    /// <summary>One cell in the coordinates of its place; null when there is nothing.</summary>
    public static Mesh? Build(Terrain terrain, int x, int z)
    {
        // A builder for each call keeps parallel calls apart; they share the terrain alone.
        var builder = Builder(terrain);
        Add(builder, terrain, x, z);
        return builder.Triangles == 0 ? null : builder.Build($"ground {x}, {z}");
    }

    /// <summary>All cells at once, for what lies far away and never changes.</summary>
    public static Mesh BuildWhole(Terrain terrain)
    {
        // Build relies on its caller for this; here nobody has measured yet.
        terrain.Measure();
        var builder = Builder(terrain);
        for (int z = 0; z < terrain.Depth; z++)
        for (int x = 0; x < terrain.Width; x++)
            Add(builder, terrain, x, z);
        return builder.Build("ground");
    }

    private static MeshBuilder Builder(Terrain terrain) => new((p, n) => Daylight.Open(terrain, p, n));

    private static void Add(MeshBuilder b, Terrain t, int x, int z)
    {
        switch (t[x, z].Cover)
        {
            // Leaves before the sides too: the edge between ground and nothing is built from the
            // cell that has ground.
            case Cover.None:
                return;
            case Cover.Floor:
                Paving.Add(b, t, x, z);
                break;
            case Cover.Grass or Cover.Heather or Cover.Stones:
                Growth.AddTurf(b, t, x, z);
                break;
            case Cover.Rock:
                Cliffs.AddLedge(b, t, x, z);
                break;
            case Cover.Steps:
                Paving.AddSteps(b, t, x, z);
                break;
            case Cover.Wall:
                Walls.Add(b, t, x, z);
                break;
            case Cover.LowWall:
                Paving.Add(b, t, x, z);
                Walls.AddLow(b, t, x, z);
                break;
            case Cover.Stumps:
                Paving.Add(b, t, x, z);
                Walls.AddStumps(b, t, x, z);
                break;
            // This is the bed alone. AddFall takes off the same .75, so that masonry beside water
            // reaches down to it.
            case Cover.Water:
                b.Flat(Shape.Square(x, z, .5f), t[x, z].Height - .75f, t.Palette.Seam.Shadow);
                break;
        }
        for (int side = 0; side < 4; side++)
            AddFall(b, t, x, z, side);
    }

    /// <summary>Masonry down to lower ground; where there is none, a rim of stones and the cliff.</summary>
    private static void AddFall(MeshBuilder b, Terrain t, int x, int z, int side)
    {
        var (here, there) = (t[x, z], t[x + Terrain.Sides[side].X, z + Terrain.Sides[side].Z]);
        bool natural = here.Turf || here.Cover == Cover.Rock;
        // Steps count with their foot, the height that Paving.AddSteps mirrors. From a floor at 1
        // beside steps at .5, masonry goes down to 0; from a floor at 0, the minimum stays 0 and
        // nothing is built.
        float low = there.Cover == Cover.Water ? there.Height - .75f
            : there.Cover == Cover.Steps ? MathF.Min(here.Height, there.Height * 2 - here.Height)
            : there.Height,
            top = here.Height - (natural ? .05f : 0);
        // The height is not asked here, since Land.Remove clears the cover and leaves the old
        // height in the cell.
        if (there.Cover == Cover.None)
        {
            if (!natural)
            {
                Walls.AddRim(b, t, x, z, side);
                Walls.AddCourses(b, t, x, z, side, top - .24f, top - .1f);
            }
            Cliffs.Add(b, t, x, z, side, natural ? top : top - .23f);
        }
        else if (low < here.Height - .1f && here.Cover != Cover.Water)
        {
            if (here.Cover is Cover.Floor or Cover.LowWall or Cover.Stumps)
                Walls.AddRim(b, t, x, z, side);
            Walls.AddCourses(b, t, x, z, side, low, top - (here.Cover is Cover.Wall ? 0 : .09f));
        }
    }
}
