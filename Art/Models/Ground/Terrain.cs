using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine;

namespace Quarrymoor.Art.Models.Ground;

/// <summary>Grass, Heather and Stones are cushions of turf; Rock is ground that has broken away.</summary>
public enum Cover
{
    None,
    Floor,
    Grass,
    Heather,
    Stones,
    Rock,
    Wall,
    LowWall,
    Stumps,
    Steps,
    Water,
}

/// <param name="Load">how high something fills it that keeps the light off, such as a block of stone</param>
/// <param name="Foot">the radius of something small in its middle, which darkens the ground around it</param>
/// <param name="IsWet">water comes and goes over it</param>
public readonly record struct Cell(Cover Cover, float Height, float Load = 0, float Foot = 0, bool IsWet = false)
{
    private const float Wet = .62f;

    /// <summary>What its stones are multiplied by: a basin is seen as one, also while it is empty.</summary>
    internal float Shade => IsWet ? Wet : 1;
    internal bool Turf => Cover is Cover.Grass or Cover.Heather or Cover.Stones;
}

/// <summary>
/// The ground of a place as the builders see it: what covers each cell and how high it lies. Cell centres lie on whole
/// numbers, heights are units. Outside there is nothing.
/// </summary>
/// <param name="seed">gives places with the same plan different stones</param>
public sealed class Terrain(int width, int depth, Palette palette, int seed = 0)
{
    /// <summary>Towards the neighbours, in the order of a rectangle's edges: to the viewer, right, away, left.</summary>
    internal static readonly (int X, int Z)[] Sides = [(0, -1), (1, 0), (0, 1), (-1, 0)];

    private readonly Cell[] _cells = new Cell[width * depth];

    public int Width { get; } = width;
    public int Depth { get; } = depth;
    public Palette Palette { get; } = palette;

    /// <summary>How deep its rock is: 1 for a place that one walks on, less for a small island.</summary>
    public float Weight { get; init; } = 1;

    /// <summary>The first and the last column with ground, as last measured.</summary>
    public int Left { get; private set; }
    public int Right { get; private set; }

    public Cell this[int x, int z]
    {
        get => x >= 0 && z >= 0 && x < Width && z < Depth ? _cells[z * Width + x] : default;
        set => _cells[z * Width + x] = value;
    }

    /// <summary>The rock below a place hangs down at certain parts of its width.</summary>
    internal void Measure()
    {
        (Left, Right) = (Width - 1, 0);
        for (int i = 0; i < _cells.Length; i++)
            if (_cells[i].Cover != Cover.None)
                (Left, Right) = (Math.Min(Left, i % Width), Math.Max(Right, i % Width));
    }

    internal Chance Chance(int x, int z, int kind) => new(x, z, kind + seed * 97);

    /// <summary>How high a cell is as the light sees it.</summary>
    internal float Solid(Vector2 at)
    {
        var (x, z) = Space.Cell(new(at.X, 0, at.Y));
        var cell = this[x, z];
        return cell.Height
            + cell.Load
            + cell.Cover switch
            {
                Cover.None => -4,
                Cover.Wall => Walls.High,
                Cover.LowWall => Walls.Low,
                Cover.Water => -.2f,
                Cover.Steps => -.38f,
                _ => 0,
            };
    }
}
