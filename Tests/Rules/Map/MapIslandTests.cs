/*
 * Checks how an island counts what is found in its locations, when its stars can be taken and when
 * the finder stops. The first two tests play in a drawn yard through Moor, where tiles are really
 * destroyed and chests opened. The other two use a TestGame with the small tables in World and add
 * progress to the island data by hand. In both cases the counts are read back through the
 * read-only map model.
 */
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Map;
using Quarrymoor.Model.Pet;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Rules.Location;
using Quarrymoor.Rules.Player;
using Xunit;
using static Quarrymoor.Model.GameModelContext;
using static Quarrymoor.Model.Values.MaterialIdEnum;

namespace Quarrymoor.Rules.Map;

/// <summary>An island with two locations: two tiles and a chest to do, stars at 33, 34 and 100 percent.</summary>
public sealed class MapIslandTests
{
    /// <summary>
    /// Island 1 has three things to find, one stone and one chest in the yard and one stone on the
    /// steps. One of three is 33.3 percent and reaches the first star but not the second, two are
    /// 66.7 and reach both, and three reach the last. Changing a total moves these limits.
    /// </summary>
    private static readonly (string, string)[] World =
    [
        ("map", "- { id: 1, quest_id: 1 }\n- { id: 2, quest_id: 2 }"),
        (
            "map_location",
            "- { id: 1, location_id: yard, map_id: 1 }\n- { id: 2, location_id: steps, map_id: 1 }\n- { id: 3, location_id: hall, map_id: 2 }"
        ),
        (
            "location_progress",
            """
            - { id: a, location_id: yard, progress: { TotalDestroyableTiles: 1, TotalChests: 1 } }
            - { id: b, location_id: steps, progress: { TotalDestroyableTiles: 1 } }
            """
        ),
        ("location_replace", "- { location_id: oldyard, replaced_by_location_id: yard }"),
        (
            "map_completion_star",
            """
            - { id: 1, map_id: 1, star_milestone: 33, reward: "10 coins, 1 fame" }
            - { id: 2, map_id: 1, star_milestone: 34 }
            - { id: 3, map_id: 1, star_milestone: 100 }
            """
        ),
    ];

    /// <summary>The totals come from the drawn place, what is found from the commands.</summary>
    [Fact]
    public void StonesChestsAndPartsAreCountedEachByItself()
    {
        var moor = new Moor();
        moor.Enter(TestContent.Yard);
        moor.Model.Process(new MapIslandDataUpdateInput(new(TestContent.Yard)), CommandProcessorType.Client);
        var (map, yard, id) = (moor.Model.MapModelReadOnly, (LocationModel)moor.Location, new MapIslandId(1));
        // Stones, chests and artifact parts, each as found/total. It asks the model anew at each
        // call, so the same function serves before and after.
        string Found() =>
            $"{map.GetDestroyableTileProgressCurrent(id)}/{map.GetDestroyableTileProgressTotal(id)} "
            + $"{map.GetChestTileProgressCurrent(id)}/{map.GetChestTileProgressTotal(id)} "
            + $"{map.GetArtifactPartTileProgressCurrent(id)}/{map.GetArtifactPartTileProgressTotal(id)}";
        string before = Found();
        // ToArray fixes the list first, because the loop destroys the tiles it goes through.
        foreach (var tile in yard.LocationDefinitions!.GetLocationTileDefinitions().Where(static t => t.IsIncludedInProgress).ToArray())
            if (tile.TileType == TileTypeEnum.Chest)
                moor.Model.Process(
                    new ChestOpenCommandInput(yard.LocationDefinitionId, tile.Id, PathData.Empty, moor.Player),
                    CommandProcessorType.Server
                );
            else
                yard.DestroyTile(tile);
        Assert.Equal(("0/9 0/2 0/1", "9/9 2/2 1/1"), (before, Found()));
    }

    /// <summary>What the script had begun is done when the player is in the next place of the island already.</summary>
    [Fact]
    public void WhatIsDoneBehindThePlayersBackCounts()
    {
        var moor = new Moor();
        moor.Enter(TestContent.Yard);
        var yard = (LocationModel)moor.Location;
        // The island now names another location while the tile is destroyed in the old one; the
        // progress must still reach the island.
        moor.Model.MapModel.GetMapIslandData(new(1))!.LocationDefinitionId = new("elsewhere");
        yard.DestroyTile(yard.LocationDefinitions!.GetLocationTileDefinitions().Find(static t => t.IsIncludedInProgress)!);
        Assert.Equal(1, moor.Model.MapModelReadOnly.GetCurrentTileProgressTotal(new(1)));
    }

    [Fact]
    public void StarsWaitUntilTheyAreTakenOnce()
    {
        using var game = new TestGame(tables: World);
        // Notes each event as the stars it offers, with "!" if TrackDwh is set: "1+2!" means stars
        // 1 and 2.
        var ready = new List<string>();
        game.EventAggregator.Register<MapIslandData.MapStarCompletionRewardReadyToCollectEvent>(e =>
            ready.Add(string.Join('+', e.Stars.Select(s => s.Id)) + (e.TrackDwh ? "!" : ""))
        );
        var map = game.Model.MapModelReadOnly;
        void Enter(string location) => game.Model.Process(new MapIslandDataUpdateInput(new(location)), CommandProcessorType.Client);
        bool Take(int star) => game.Run(new MapIslandClaimCompletionStarRewardsWithVideoAdInput(new(star)));

        // Before the island is unlocked the stones are known from the tables already, but the
        // overall total is still 0.
        Assert.Equal((2, 0), (map.GetDestroyableTileProgressTotal(new(1)), map.GetTotalTileProgressTotal(new(1))));
        // The yard is on the map but its island is locked; the other place is on no map. Each gets
        // its own complaint.
        Enter("yard");
        Enter("nowhere");
        Assert.Equal(
            ["You are trying to play level which was not unlocked yet!", "You are trying to play level which is not in definition on map!"],
            game.Complaints
        );
        // Unlocking again must not make a second island: the count below stays 1.
        game.Run(new MapIslandUnlockInput(new(1)));
        game.Run(new MapIslandUnlockInput(new(1)));
        Enter("steps");
        Assert.Equal((3, 1), (map.GetTotalTileProgressTotal(new(1)), map.GetMapIslandsReadOnlyDatas().Count));
        // "oldyard" is in no island by itself; it is found through the yard that replaces it.
        Assert.Equal([1, 1, 2], new[] { "steps", "oldyard", "hall" }.Select(l => map.GetMapIslandIdByLocationId(new(l))!.Id));

        var island = game.Model.MapModel.GetMapIslandDataByLocationId(new("steps"))!;
        Assert.False(Take(1));
        island.AddChestProgress();
        island.AddDestroyableTileProgress();
        Assert.True(Take(1));
        Assert.False(Take(1));
        Assert.False(Take(3));
        island.AddDestroyableTileProgress();
        island.TriggerEventsIfMapCompletionStarCanBeCollected(trackDwh: false);
        // The chest makes star 1 ready, the first stone adds star 2. Star 1 is then taken and no
        // longer offered, so the second stone leaves 2 and 3. The last entry is the call by hand,
        // without tracking.
        Assert.Equal(["1!", "1+2!", "2+3!", "2+3"], ready);
        // The video doubles the 10 coins but not the fame.
        Assert.Equal((20, 1), (game.Amount(COINS), game.Amount(FAME)));
    }

    [Fact]
    public void TheFinderEndsWithTheLastTile()
    {
        using var game = new TestGame(tables: World);
        game.Run(new MapIslandUnlockInput(new(1)));
        var island = game.Model.MapModel.GetMapIslandData(new(1))!;
        island.ActivateLtf(5);
        island.ActivateLtf(5); // once more: it runs on, and counts as one
        // Five were asked for, but only three things are left on the island, so the count is 3.
        Assert.Equal((3, 1), (game.Model.MapModelReadOnly.GetLtfCount(new(1)), game.Model.PetModelReadOnly.LtfActivations));
        // The finder counts against everything left, the chest included, so it takes three finds
        // to bring it to 0 and free the pet.
        for (int i = 0; i < 3; i++)
            island.AddDestroyableTileProgress();
        Assert.Equal(
            (0, 0, false),
            (game.Model.MapModelReadOnly.GetLtfCount(new(1)), game.Model.PetModelReadOnly.LtfActivations, island.IsLtfActivated)
        );
    }
}
