/*
 * Plays the built game content from a new player to the third location, through the same commands
 * that the server side processes. Each tap finds its tile by id, picks a cell to stand on and
 * hands a command to Do, which asserts that it was accepted, lets the scripts run and has Tell
 * write down the result. All steps work on one Moor, so their order matters: energy, keys, opened
 * ways and quest state carry over from one to the next. The story that Tell collects goes into the
 * failure messages and, at the end, into the test output.
 */
using System.Text;
using Quarrymoor.Content.Builder;
using Quarrymoor.Content.Builder.Locations;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Player;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Values;
using Xunit;
using static Quarrymoor.Model.GameModelContext;

namespace Quarrymoor.Rules.Location;

/// <summary>
/// From a new player through the first two locations of the game, by the taps of somebody who knows the way. Things are called by name,
/// wherever they stand.
/// </summary>
public sealed class TwoLocationsTests(ITestOutputHelper output)
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test, so player and story start fresh.
    /// </summary>
    private readonly Moor _moor = new(content: ContentSources.Built);
    private readonly StringBuilder _story = new();

    [Fact]
    public void AsFarAsTheFirstLevelAndTheFirstQuest()
    {
        Enter("gatehouseyard");
        _moor.Model.Process(new QuestAcceptInput(new(1)), CommandProcessorType.Server);
        Dig("stone4x1");
        Dig("stone7x2");
        Dig("stone9x2");
        Lever("lever");
        // The three stones and the lever before this line cost six points together; digging or
        // pulling anything more above it changes the number.
        Assert.Equal(60 - 6, _moor.Amount(MaterialIdEnum.ENERGY));
        Dig("stone9x1");
        Chest("chestsign"); // two tufts of wool: what Maud wants
        Dig("stone8x4");
        Chest("chestpocket");
        Dig("stone7x1"); // nine lunches for one stone
        Assert.Equal("maudcounted", _moor.Location.GetActorModelReadOnly(new("maud"))!.SessionData.State?.Id);
        Assert.True(_moor.Model.Process(new PlayerLevelUpInput(), CommandProcessorType.Server));
        Assert.Equal(2, _moor.Model.PlayerModelReadOnly.Level);
        // The objectives are reported one by one, and only then is the reward of the quest claimed
        // that was accepted at the start.
        foreach (int objective in new[] { 1, 2, 9 })
            Assert.True(_moor.Model.Process(new QuestObjectiveCompleteInput(new(objective)), CommandProcessorType.Server));
        Assert.True(_moor.Model.Process(new QuestClaimCompletedRewardsInput(new(1)), CommandProcessorType.Server));
        Leave("heathersteps", "in");

        Dig("stone10x1");
        Lever("lowerlever");
        Dig("stone2x5");
        // This lever is pulled three times, and Lever picks enable or disable by its present
        // state, so the second pull undoes the first and the third sets it again. The side matters
        // too: twice from the right, then from the left.
        Lever("turnlever", side: 1);
        Dig("stone11x9");
        Chest("chestkey");
        Lever("turnlever", side: 1);
        Lever("turnlever", side: -1);
        Dig("stone5x10");
        // The door commands do not go through Do, so no scripts run between them and the story
        // gets no entry. Unlocking has to come before opening; the second unlocking below must be
        // refused.
        Assert.True(_moor.Location.ProcessDoorUnlockCommand(CommandProcessorType.Server, Next(new("gate")), new("gate"), _moor.Player));
        Assert.True(_moor.Location.ProcessDoorOpenCommand(CommandProcessorType.Server, Next(new("gate")), new("gate"), _moor.Player));
        // the key is gone
        Assert.False(_moor.Location.ProcessDoorUnlockCommand(CommandProcessorType.Server, Next(new("gate")), new("gate"), _moor.Player));
        Use();
        Assert.Equal("countinghouse", _moor.Model.PlayerModelReadOnly.LastVisitedLocationDefinitionId?.Id);
        // found on foot
        Assert.Equal([1, 2, 3], _moor.Model.MapModelReadOnly.GetMapIslandsReadOnlyDatas().Select(i => i.MapIslandDefinitionId.Id));

        output.WriteLine(_story.ToString());
        // Pins the exact text that is sent for the first stone, with an empty path, so a change to
        // names or order of the serialised fields shows up here.
        Assert.Contains(
            "Location:DestroyTile: {\"LocationDefinitionId\":\"gatehouseyard\",\"TileDefinitionId\":\"stone4x1\",\"Path\":{\"TileDefinitionIds\":[]},\"LocationActorDefinitionId\":\"player\"}",
            _moor.Sent
        );
    }

    // ---- taps

    private void Enter(string id, string? entrance = null)
    {
        _moor.Enter(id, entrance);
        Tell($"enter {id}");
    }

    private GridPosition At(TileId tile) => _moor.Location.GetPositionGrid(tile);

    /// <summary>Walks to the nearest side of a thing, as far as the way is free.</summary>
    private GridPosition Next(TileId tile)
    {
        var at = At(tile);
        var sides = new[] { (1, 0), (-1, 0), (0, 1), (0, -1) }
            .Select(s => (X: at.X + s.Item1, Z: at.Z + s.Item2))
            .Where(c => _moor.Location.PathfindingModel.IsPositionInsideBoundaries(c.X, c.Z))
            .Select(c => _moor.Ground(c.X, c.Z));
        // A side counts if it is at most 40 higher or lower than the thing, costs at most 200 to
        // step on and can be reached. The one with the fewest tiles on the way wins; on a tie the
        // order of the array above decides, right side first. X of -1 marks that none was found,
        // as no cell inside the boundaries can have it.
        return
            sides
                .Where(c =>
                    Math.Abs(c.Y - at.Y) <= 40
                    && _moor.Location.PathfindingModel[c.X, c.Z].MovementCost <= 200
                    && _moor.Location.IsPath(_moor.Player, c, false)
                )
                .OrderBy(c => _moor.Location.GetPathTileDefinitionIds(_moor.Player, c, false).Count)
                .FirstOrDefault(new GridPosition(-1, 0, -1))
                is { X: >= 0 } found
            ? found
            : throw new InvalidOperationException($"There is no way to {tile.Id}.\n{_story}");
    }

    private void Dig(string name) =>
        Do($"dig {name}", new(name), id =>
            _moor.Location.ProcessDestroyTileCommand(CommandProcessorType.Server, Next(id), id, _moor.Player, false)
        );

    private void Chest(string name) =>
        Do($"open {name}", new(name), id =>
            _moor.Location.ProcessOpenChestCommand(CommandProcessorType.Server, Next(id), id, _moor.Player)
        );

    /// <param name="side">1: from the right, -1: from the left, 0: from where it is nearest</param>
    private void Lever(string name, int side = 0)
    {
        // The state is read before the pull, since it decides which of the two commands is sent.
        // With a side given, the cell is taken without looking for a way to it; the command itself
        // has to accept or refuse.
        bool on = _moor.Location.GetTileSessionData(new(name))!.IsEnabled;
        var at = At(new(name));
        var from = side == 0 ? Next(new(name)) : _moor.Ground(at.X + side, at.Z);
        Do($"pull {name} from {from.X}, {from.Z}", new(name), id =>
            on
                ? _moor.Location.ProcessDisableLeverCommand(CommandProcessorType.Server, from, id, _moor.Player)
                : _moor.Location.ProcessEnableLeverCommand(CommandProcessorType.Server, from, id, _moor.Player)
        );
    }

    private void Do(string what, TileId tile, Func<TileId, bool> command)
    {
        Assert.True(command(tile), $"{what} was refused.\n{_story}");
        // Finishes what the command set going, without a picture of it. This has to be done before
        // Tell, and before the next tap looks for its way, or both would see the map half changed.
        var stage = new NullStage(_moor.Model);
        stage.QueueManager.InitializeLocation(_moor.Location);
        stage.QueueManager.TellScripts();
        stage.QueueManager.Finish();
        Tell(what);
    }

    private void Use()
    {
        // Here the player goes onto the tile itself, not beside it as with Next. Both locations
        // call their exit "out".
        var way = At(new("out"));
        Assert.True(_moor.Location.IsPath(_moor.Player, way, false), $"There is no way out.\n{_story}");
        Assert.True(_moor.Location.ProcessUseEntranceCommand(CommandProcessorType.Server, way, new("out"), _moor.Player));
    }

    private void Leave(string to, string entrance)
    {
        Use();
        // The command leaves the destination and its entrance in the player model; they are
        // checked there before Enter opens the place.
        Assert.Equal(
            (to, entrance),
            (_moor.Model.PlayerModelReadOnly.LastVisitedLocationDefinitionId?.Id, _moor.Model.PlayerModelReadOnly.EntranceId?.Id)
        );
        Enter(to, entrance);
    }

    /// <summary>The map as it is now, what the player has, and what went to the backend.</summary>
    private void Tell(string what)
    {
        _story.AppendLine(
            $"— {what}: energy {_moor.Amount(MaterialIdEnum.ENERGY)}, experience {_moor.Amount(MaterialIdEnum.XP)}, tallies {_moor.Amount(MaterialIdEnum.COINS)}, wool {_moor.Model.MaterialsModelReadOnly.GetMaterialAmount(101)}"
        );
        var grid = _moor.Location.PathfindingModel;
        var here = _moor.Location.GetPositionGrid(_moor.Location.GetPlayerActorModelReadOnly()!.SessionData.CurrentActiveTileDefinitionId);
        // From the highest z down, so that the map stands as it does in the drawings. The arms go
        // from cheap to dear and the first that fits wins: 1 is '.', 150 is 'E', 10,000 is 'x',
        // anything above is '#'.
        for (int z = grid.SizeZ - 1; z >= 0; z--)
            _story.AppendLine(
                string.Concat(
                    Enumerable
                        .Range(0, grid.SizeX)
                        .Select(x =>
                            here.X == x && here.Z == z
                                ? '@'
                                : grid[x, z].MovementCost switch
                                {
                                    <= 1 => '.',
                                    <= 200 => 'E',
                                    <= 10_000 => 'x',
                                    _ => '#',
                                }
                        )
                )
            );
        foreach (string sent in _moor.Sent.Skip(_told))
            _story.AppendLine(sent);
        _told = _moor.Sent.Count;
    }

    /// <summary>
    /// How many sent messages the story has already; Tell skips these, so each message appears
    /// once, below the step that caused it.
    /// </summary>
    private int _told;
}
