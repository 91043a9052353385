using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Ground;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Art.Models.Things;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Art.Models.Places;

/// <summary>
/// A place built from a drawn map: one character a cell (see <see cref="Legend"/>), the viewer below it, and beside it the
/// heights as digits, each 1 worth 0.375. Every cell has a mesh of its own; after a change the nine around it are built anew,
/// a few in each frame, since light and neighbours hang on them.
/// </summary>
public sealed class Diorama : Component
{
    private const int CellsPerFrame = 2;

    private readonly Dictionary<(int X, int Z), MeshRenderer> _cells = [];
    private readonly Queue<(int X, int Z)> _changed = new();

    public Palette Palette { get; set; } = Palette.Act1;
    public string Map { get; set; } = "";
    public string Heights { get; set; } = "";
    public int Seed { get; set; }
    /// <summary>One mesh for all its ground: for what lies far away and never changes.</summary>
    public bool Whole { get; set; }

    public Terrain Terrain { get; private set; } = null!;
    public Props Props { get; private set; } = null!;
    /// <summary>What stands on the cells.</summary>
    public Dictionary<(int X, int Z), SceneObject> Things { get; } = [];

    public CrackedBlock? Block(int x, int z) => Things.TryGetValue((x, z), out var thing) && thing.Get<CrackedBlock>() is { Broken: false } block ? block : null;

    /// <summary>Somebody can stand there.</summary>
    public bool IsFree(int x, int z) => Terrain[x, z].Cover is Cover.Floor or Cover.Steps && (!Things.TryGetValue((x, z), out var thing) || thing.Get<CrackedBlock>() is { Broken: true } || thing.Name == "compass rose");

    protected override void OnCreate()
    {
        string[] rows = Map.Split('\n'), heights = Heights == "" ? [] : Heights.Split('\n');
        Props = new Props(Palette);
        Terrain = new Terrain(rows[0].Length, rows.Length, Palette, Seed) { Torn = Whole };
        var marks = new List<(Mark Mark, int X, int Z)>();
        for (int row = 0; row < rows.Length; row++)
            for (int x = 0; x < Terrain.Width; x++)
            {
                int z = rows.Length - 1 - row;
                var mark = Legend.Read(rows[row][x]);
                Terrain[x, z] = new Cell(mark.Cover, heights.Length > row ? (heights[row][x] - '0') * .375f : 0, mark.Stone ? .7f : 0);
                if (mark.Foot > 0) Terrain.Stand(new(x, z), mark.Foot);
                if (mark.Thing != null || mark.Stone) marks.Add((mark, x, z));
            }
        if (Whole) Object.Show("Ground", GroundMesh.BuildWhole(Terrain));
        else
        {
            var meshes = new Mesh?[Terrain.Width * Terrain.Depth];
            Parallel.For(0, meshes.Length, i => meshes[i] = GroundMesh.Build(Terrain, i % Terrain.Width, i / Terrain.Width));
            for (int i = 0; i < meshes.Length; i++) Put(i % Terrain.Width, i / Terrain.Width, meshes[i]);
        }
        foreach (var (mark, x, z) in marks) Things[(x, z)] = Legend.Place(this, mark, x, z);
    }

    /// <summary>The ground of a cell, in the world.</summary>
    public Vector3 On(int x, int z) => Transform.PointOut(new Vector3(x, Terrain[x, z].Height, z));

    /// <summary>Other ground, or nothing that keeps the light off any more.</summary>
    public void Change(int x, int z, Cell cell)
    {
        Terrain[x, z] = cell;
        for (int dz = -1; dz <= 1; dz++)
            for (int dx = -1; dx <= 1; dx++)
                if (!_changed.Contains((x + dx, z + dz))) _changed.Enqueue((x + dx, z + dz));
    }

    protected override void Update()
    {
        for (int i = 0; i < CellsPerFrame && _changed.TryDequeue(out var cell); i++) Put(cell.X, cell.Z, GroundMesh.Build(Terrain, cell.X, cell.Z));
    }

    private void Put(int x, int z, Mesh? mesh)
    {
        if (_cells.TryGetValue((x, z), out var known)) { known.Mesh = mesh; Host.Get<Renderers>().Changed(); }
        else if (mesh != null) _cells[(x, z)] = Object.Show($"{x}, {z}", mesh);
    }
}
