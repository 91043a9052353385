using System.Diagnostics;
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Location.Objects;

namespace Quarrymoor.Art.Models.Ground;

/// <summary>
/// The common ground of the cells and things below it. Each cell is an object of its own; light and joints come from its
/// neighbours, so after a change the nine around it are built anew, a few in each frame. A new place is built at once, unless
/// somebody gathers its cells first: then it comes in slices.
/// </summary>
public sealed class Land : Component, ICommonGround
{
    /// <summary>Cells along each side: more than the largest location.</summary>
    private const int Size = 64,
        CellsPerFrame = 3,
        CellsOfSlice = 12;
    private const double MillisecondsOfSlice = 5;

    private readonly Dictionary<(int X, int Z), GroundCell> _cells = [];
    private readonly Dictionary<(int X, int Z), GroundCell> _floods = [];
    private readonly List<(int X, int Z)> _changed = [],
        _newFloods = [];

    public Palette Palette { get; set; } = Palette.Act1;
    public int Seed { get; set; }
    public Terrain Terrain { get; private set; } = null!;

    protected override void OnCreate() => Terrain = new Terrain(Size, Size, Palette, Seed);

    internal (int X, int Z, float Height) Find(Transform at)
    {
        var point = Transform.PointIn(at.Position);
        var (x, z) = Space.Cell(point);
        return (x, z, point.Y);
    }

    internal void Set(GroundCell cell, int x, int z, float height)
    {
        // water over a floor is a sheet that rises and falls: below it the floor stays what it is
        var other = _cells.GetValueOrDefault((x, z));
        if (other != null && other.Cover != cell.Cover && (other.Cover == Cover.Water || cell.Cover == Cover.Water))
        {
            _floods[(x, z)] = cell.Cover == Cover.Water ? cell : other;
            _newFloods.Add((x, z));
            if (!Terrain[x, z].IsWet)
                Change(x, z, Terrain[x, z] with { IsWet = true });
            if (cell.Cover == Cover.Water)
                return;
        }
        _cells[(x, z)] = cell;
        Change(x, z, Terrain[x, z] with { Cover = cell.Cover, Height = height });
    }

    internal void Remove(GroundCell cell, int x, int z)
    {
        if (_floods.GetValueOrDefault((x, z)) == cell)
            _floods.Remove((x, z));
        if (_cells.GetValueOrDefault((x, z)) != cell)
            return;
        _cells.Remove((x, z));
        Change(x, z, Terrain[x, z] with { Cover = Cover.None });
    }

    /// <summary>Something stands there, or no longer does.</summary>
    internal void Stand(int x, int z, float load, float foot) => Change(x, z, Terrain[x, z] with { Load = load, Foot = foot });

    private void Change(int x, int z, in Cell cell)
    {
        if (x < 0 || z < 0 || x >= Size || z >= Size)
            return;
        Terrain[x, z] = cell;
        for (int dz = -1; dz <= 1; dz++)
        for (int dx = -1; dx <= 1; dx++)
            if (_cells.ContainsKey((x + dx, z + dz)) && !_changed.Contains((x + dx, z + dz)))
                _changed.Add((x + dx, z + dz));
    }

    public bool IsSolid(Vector3 place) => Transform.PointIn(place) is var p && Terrain.Solid(new(p.X, p.Z)) > p.Y - .01f;

    /// <summary>Where people walk on no ground, there are planks.</summary>
    public Footing FootingAt(Vector3 place)
    {
        var (x, z) = Space.Cell(Transform.PointIn(place));
        var cell = Terrain[x, z];
        return cell.Turf ? Footing.Grass
            : cell.Cover == Cover.None ? Footing.Wood
            : Footing.Stone;
    }

    private bool _gathers,
        _wasGathered;

    public void Gather() => _gathers = _wasGathered = true;

    public void BuildInSlices() => _gathers = false;

    public bool IsBuilt => !_gathers && _changed.Count == 0;
    public IEnumerable<Vector3> Middles => _cells.Values.Select(static c => c.Transform.Position);
    public IEnumerable<MeshRenderer> Surfaces => _cells.Values.SelectMany(static c => c.Surfaces);

    protected override void LateUpdate()
    {
        if (_changed.Count > 0 && !_gathers)
            Build(); // apart from here, since it takes memory as soon as it is entered
    }

    internal bool IsFlooded(int x, int z) => _floods.ContainsKey((x, z));

    private void Build()
    {
        foreach (var cell in _newFloods)
            _floods.GetValueOrDefault(cell)?.ShowWater(this);
        _newFloods.Clear();
        long began = Stopwatch.GetTimestamp();
        Terrain.Measure();
        bool isNew = _changed.Exists(c => _cells.TryGetValue(c, out var cell) && !cell.Shown);
        if (!isNew)
            Build(CellsPerFrame);
        else if (!_wasGathered)
            Build(_changed.Count);
        else
            while (_changed.Count > 0 && Stopwatch.GetElapsedTime(began).TotalMilliseconds < MillisecondsOfSlice)
                Build(CellsOfSlice);
        Host.Get<Renderers>().Changed();
    }

    private void Build(int most)
    {
        var now = _changed[..Math.Min(most, _changed.Count)];
        _changed.RemoveRange(0, now.Count);
        var meshes = new Mesh?[now.Count];
        Parallel.For(0, now.Count, i => meshes[i] = GroundMesh.Build(Terrain, now[i].X, now[i].Z));
        for (int i = 0; i < now.Count; i++)
            if (_cells.TryGetValue(now[i], out var cell))
                cell.Show(this, meshes[i]);
    }
}
