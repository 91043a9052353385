using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine;
using System.Numerics;

namespace Quarrymoor.Art.Models.Ground;

/// <summary>Grass, Heather and Stones are cushions of turf; Rock is ground that has broken away.</summary>
public enum Cover { None, Floor, Grass, Heather, Stones, Rock, Wall, LowWall, Steps, Water }

/// <param name="Load">how high something fills it that keeps the light off, such as a block of stone</param>
/// <param name="Foot">the radius of something small in its middle, which darkens the ground around it</param>
public readonly record struct Cell(Cover Cover, float Height, float Load = 0, float Foot = 0)
{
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
    /// <summary>A piece that hangs in the fog by itself: little rock is left below it.</summary>
    public bool Torn { get; init; }

    public Cell this[int x, int z]
    {
        get => x >= 0 && z >= 0 && x < Width && z < Depth ? _cells[z * Width + x] : default;
        set => _cells[z * Width + x] = value;
    }

    internal Chance Chance(int x, int z, int kind) => new(x, z, kind + seed * 97);

    /// <summary>How high a cell is as the light sees it.</summary>
    internal float Solid(Vector2 at)
    {
        var (x, z) = Space.Cell(new(at.X, 0, at.Y));
        var cell = this[x, z];
        return cell.Height + cell.Load + cell.Cover switch { Cover.None => -4, Cover.Wall => 1, Cover.LowWall => .42f, Cover.Water => -.2f, Cover.Steps => -.38f, _ => 0 };
    }
}
