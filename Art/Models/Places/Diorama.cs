using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Ground;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Art.Models.Things;
using Quarrymoor.Engine;

namespace Quarrymoor.Art.Models.Places;

/// <summary>
/// A place built from a drawn map: one character a cell (see <see cref="Legend"/>), the viewer below it, and beside it the
/// heights as digits, each 1 worth 0.375.
/// </summary>
public sealed class Diorama : Component
{
    public Palette Palette { get; set; } = Palette.Act1;
    public string Map { get; set; } = "";
    public string Heights { get; set; } = "";
    public int Seed { get; set; }

    /// <summary>One mesh for all its ground: for what lies far away and never changes.</summary>
    public bool Whole { get; set; }

    /// <summary>How deep its rock is: 1 for a place that one walks on.</summary>
    public float Weight { get; set; } = 1;

    public Terrain Terrain { get; private set; } = null!;
    public Props Props { get; private set; } = null!;

    /// <summary>What stands on the cells.</summary>
    public Dictionary<(int X, int Z), SceneObject> Things { get; } = [];

    protected override void OnCreate()
    {
        string[] rows = Map.Split('\n'),
            heights = Heights == "" ? [] : Heights.Split('\n');
        Props = Whole ? new Props(Palette) { Ink = 0 } : new Props(Palette);
        Terrain = Whole
            ? new Terrain(rows[0].Length, rows.Length, Palette, Seed) { Weight = Weight }
            : Object.Add<Land>(l => (l.Palette, l.Seed) = (Palette, Seed)).Terrain;
        for (int row = 0; row < rows.Length; row++)
        for (int x = 0; x < rows[row].Length; x++)
            Lay(Legend.Read(rows[row][x]), x, rows.Length - 1 - row, heights.Length > row ? (heights[row][x] - '0') * .375f : 0);
        if (Whole)
            Object.Show("Ground", GroundMesh.BuildWhole(Terrain));
    }

    private void Lay(Mark mark, int x, int z, float height)
    {
        if (mark.Cover == Cover.None)
            return;
        if (Whole)
            Terrain[x, z] = new Cell(mark.Cover, height);
        else
            Object.Add($"{x}, {z}", o =>
            {
                o.Transform.LocalPosition = new(x, height, z);
                o.Add<GroundCell>(c => c.Cover = mark.Cover);
            });
        if (Legend.Place(this, mark, new(x, height, z)) is { } thing)
            Things[(x, z)] = thing;
    }

    /// <summary>The ground of a cell, in the world.</summary>
    public Vector3 On(int x, int z) => Transform.PointOut(new Vector3(x, Terrain[x, z].Height, z));

    public CrackedBlock? Block(int x, int z) =>
        Things.TryGetValue((x, z), out var thing) && thing.Get<CrackedBlock>() is { Broken: false } block ? block : null;

    /// <summary>Somebody can stand there.</summary>
    public bool IsFree(int x, int z) =>
        Terrain[x, z].Cover is Cover.Floor or Cover.Steps
        && (!Things.TryGetValue((x, z), out var thing) || thing.Get<CrackedBlock>() is { Broken: true } || thing.Name == "compass");
}
