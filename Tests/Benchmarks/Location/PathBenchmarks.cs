/*
 * Times a way from corner to corner of one random maze, once by the game's `Pathfinder` and once
 * by A* from QuikGraph. `Build` draws the walls once and gives them to both sides, as tiles and as
 * missing edges, so both search the same place.
 */
using BenchmarkDotNet.Attributes;
using Quarrymoor.Content.Builder;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Pathfinding;
using Quarrymoor.Model.Values;
using QuikGraph;
using QuikGraph.Algorithms.ShortestPath;

namespace Quarrymoor.Benchmarks.Location;

/// <summary>
/// Budget: a way across 64 × 64 cells in 0.2 ms with nothing allocated but the result, at least ten times as fast as a graph library.
/// </summary>
public class PathBenchmarks
{
    private const int Size = 64;

    private Pathfinder _pathfinder = null!;
    private AdjacencyGraph<int, SEdge<int>> _graph = null!;

    [GlobalSetup]
    public void Build()
    {
        // The fixed seed gives the same walls in each run, so that results can be compared.
        var random = new Random(4);
        var tiles = new List<LocationTileDefinition>();
        var state = new LocationSessionData();
        var walls = new HashSet<int>();
        for (int i = 0; i < Size * Size; i++)
        {
            // Column x = 0 and row z = 63 get no walls. A way from (0, 0) to (63, 63) therefore
            // exists whatever the random numbers say, and `AcrossTheLocation` may rely on a result
            // that is not null.
            bool wall = i % Size != 0 && i / Size != Size - 1 && random.Next(4) == 0; // the edge stays open
            if (wall)
                walls.Add(i);
            tiles.Add(
                new()
                {
                    IdRaw = $"{i}",
                    TileTypeRaw = (int)(wall ? TileTypeEnum.Blocker : TileTypeEnum.Walkable),
                    PositionX = i % Size,
                    PositionZ = i / Size,
                }
            );
        }
        using var definitions = new GameDefinitions("bench", Path.Combine(ContentSources.Built, "data.sqlite"));
        _pathfinder = new(
            definitions,
            new(
                new LocationDefinitionsList(
                    new()
                    {
                        Location = new() { SizeX = Size, SizeZ = Size },
                        Tiles = tiles,
                    }
                ),
                state
            )
        );
        _graph = new();
        _graph.AddVertexRange(Enumerable.Range(0, Size * Size));
        // Left and right need a check of the column: cell 63 ends the first row, and 63 + 1 would
        // lead to the start of the next, so -1 stands there instead. Up and down need none, since
        // a step too far falls outside 0 to 4095.
        for (int i = 0; i < Size * Size; i++)
            foreach (int next in new[] { i % Size < Size - 1 ? i + 1 : -1, i % Size > 0 ? i - 1 : -1, i + Size, i - Size })
                if (next is >= 0 and < Size * Size && !walls.Contains(i) && !walls.Contains(next))
                    _graph.AddEdge(new(i, next));
    }

    [Benchmark]
    public int AcrossTheLocation() =>
        _pathfinder.FindPath(new(0, 0, 0), new(Size - 1, 0, Size - 1), PathfindingTile.ActorTypeFlag.Player, out _)!.Count;

    [Benchmark(Baseline = true)]
    public int GraphLibrary()
    {
        // Columns plus rows still to go, 126 from cell 0. With edges of cost 1 this never exceeds
        // the true distance, which A* needs to find a shortest way.
        int Far(int v) => Math.Abs(Size - 1 - v % Size) + Math.Abs(Size - 1 - v / Size);
        var search = new AStarShortestPathAlgorithm<int, SEdge<int>>(_graph, static _ => 1, v => Far(v));
        // A finished vertex has its final distance, so the search can end at the target without
        // visiting the rest.
        search.FinishVertex += v =>
        {
            if (v == Size * Size - 1)
                search.Abort();
        };
        search.Compute(0);
        return (int)search.GetDistance(Size * Size - 1);
    }
}
