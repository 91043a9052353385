/*
 * Turns drawn maps into location data and checks which way the pathfinder takes over them and at
 * what cost. Draw makes tile definitions and session state from the signs and lays a
 * PathfindingModel and a Pathfinder over them. FindPath then returns the cells and, through its
 * out parameter, the cost, and the tests compare both. The two can differ: the cost may cover the
 * whole way although the cells end before an obstacle.
 */
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Pathfinding;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using Xunit;
using static Quarrymoor.Model.Location.Pathfinding.PathfindingTile;

namespace Quarrymoor.Rules.Location;

/// <summary>
/// Small drawn grounds: '.' floor, '#' wall, 'x' a stone, digits floor at so many times 20 hundredths, L a ladder to the right, B a barrier
/// that closes its right side; from the first cell of the first row to its last one.
/// </summary>
public sealed class PathfinderTests
{
    private static readonly Moor Moor = new();

    private static (PathfindingModel Grid, Pathfinder Paths) Draw(params string[] map)
    {
        var tiles = new List<LocationTileDefinition>();
        var state = new LocationSessionData { Tiles = [], Actors = [] };
        for (int z = 0; z < map.Length; z++)
        for (int x = 0; x < map[z].Length; x++)
        {
            // The last string is z 0, so a map reads as seen from above. In ".#.|..." the wall
            // stands at x 1, z 1.
            char sign = map[^(z + 1)][x];
            int height = char.IsDigit(sign) ? (sign - '0') * 20 : 0;
            // Each cell gets a walkable ground first, even below a wall; the thing itself is a
            // second tile at the same place and height.
            Add($"g{x}x{z}", TileTypeEnum.Walkable, x, z, height);
            var kind = sign switch
            {
                '#' => TileTypeEnum.Blocker,
                'x' => TileTypeEnum.DestroyableTile,
                'L' => TileTypeEnum.Ladder,
                'B' => TileTypeEnum.LinearBlocker,
                _ => TileTypeEnum.Walkable,
            };
            if (kind == TileTypeEnum.Walkable)
                continue;
            var tile = Add($"t{x}x{z}", kind, x, z, height);
            // Things need session state besides their definition. The barrier lists three walkable
            // sides and leaves out "right", which closes that one.
            state.Tiles.Add(
                new()
                {
                    TileDefinitionId = tile.Id,
                    IsActivated = true,
                    States = kind switch
                    {
                        TileTypeEnum.Ladder => [new() { Type = "right", IsWalkable = true }],
                        TileTypeEnum.LinearBlocker =>
                        [
                            new() { Type = "left", IsWalkable = true },
                            new() { Type = "front", IsWalkable = true },
                            new() { Type = "back", IsWalkable = true },
                        ],
                        _ => null,
                    },
                }
            );
        }
        var definitions = new LocationDefinitionsList(
            new()
            {
                Location = new()
                {
                    IdRaw = "drawn",
                    SizeX = map[0].Length,
                    SizeZ = map.Length,
                },
                Tiles = tiles,
            }
        );
        var grid = new PathfindingModel(definitions, state);
        return (grid, new(Moor.Model.Definitions, grid));

        LocationTileDefinition Add(string id, TileTypeEnum type, int x, int z, int height)
        {
            var tile = new LocationTileDefinition
            {
                IdRaw = id,
                TileTypeRaw = (int)type,
                PositionX = x,
                PositionY = height,
                PositionZ = z,
            };
            tiles.Add(tile);
            return tile;
        }
    }

    /// <summary>
    /// An ordinary step costs 1, a stone 10,000, and a closed side or too high a step 10 million.
    /// "03.." goes up 60 and down 60 again, both above 40: three steps and twice 10 million make
    /// 20,000,003. ".x.." is the stone and two steps, 10,002. In the blocked cases only the start
    /// cell comes back.
    /// </summary>
    public static TheoryData<string, string, long, string> Ways =>
        new()
        {
            { "straight on", "....", 3, "0 1 2 3" },
            { "around a wall", ".#.|...", 4, "0 3 4 5 2" }, // cells are counted row by row from the top
            { "a step at the limit of 40", "0.2.", 3, "0 1 2 3" },
            { "a step above it", "03..", 10_000_003 + 10_000_000, "0" },
            { "up to a stone, not into it", ".x..", 10_002, "0" },
            { "a ladder lifts the rule", "L5", 1, "0 1" },
            { "a closed side", "B.", 10_000_001, "0" },
            { "from the open side", ".B", 1, "0 1" },
        };

    [Theory, MemberData(nameof(Ways))]
    public void FindsTheCheapestWay(string why, string drawing, long cost, string cells)
    {
        var map = drawing.Split('|');
        var (grid, paths) = Draw(map);
        int width = map[0].Length;
        GridPosition At(int x, int z) => new(x, grid.GetGridHeight(x, z), z);
        var path = paths.FindPath(
            At(0, map.Length - 1),
            At(width - 1, map.Length - 1),
            ActorTypeFlag.Player,
            out long found,
            maxAllowedCostPerTile: 9999
        );
        // Turns z back into a row counted from the top: with two rows of three, x 1 at z 0 is (2 -
        // 1 - 0) * 3 + 1 = 4.
        Assert.Equal((why, cost, cells), (why, found, string.Join(' ', path!.Select(c => (map.Length - 1 - c.Z) * width + c.X))));
        Assert.Equal(cost <= 200, Pathfinder.IsPathWalkable(found));
    }

    [Fact]
    public void TheLastTileMayBeLeftOutOfTheCost()
    {
        var (grid, paths) = Draw(".x");
        long Cost(bool ignore)
        {
            paths.FindPath(new(0, 0, 0), new(1, 0, 0), ActorTypeFlag.Player, out long cost, ignore);
            return cost;
        }
        // The stone is the last tile here, so leaving it out brings the cost from 10,000 to 0.
        Assert.Equal((10_000, 0), (Cost(false), Cost(true)));
        Assert.Null(paths.FindPath(new(0, 0, 0), new(9, 0, 0), ActorTypeFlag.Player, out long outside));
        Assert.Equal(NOT_WALKABLE_COST, outside);
        // The start differs from the goal in height only, and that is no step: the path is the one
        // cell, at no cost.
        Assert.Equal(0, paths.FindPath(new(0, 5, 0), new(0, 0, 0), ActorTypeFlag.Player, out long there, true)!.Count - 1);
        Assert.Equal(0, there);
    }

    [Fact]
    public void ManyWallsNeverBecomeAWay()
    {
        // each cell costs 20 million: with 32 bits the sum would begin again at nothing
        var (_, paths) = Draw(string.Concat(Enumerable.Range(0, 300).Select(i => i % 2 == 0 ? '#' : '9')));
        // 299 steps at 20 million come near 6 billion, more than the 2,147,483,647 an int can
        // hold, so the cost has to stay a long.
        paths.FindPath(new(0, 0, 0), new(299, 180, 0), ActorTypeFlag.Player, out long cost);
        Assert.True(cost > 1_000_000_000);
    }
}
