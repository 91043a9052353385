/*
 * These tests check what the signs and bars on the map say about an island's progress. Each starts
 * a headless host with a location in play, creates the data of island 1 and changes it by hand.
 * The display is then read back as one short string, so a single comparison covers a whole course
 * of states. The island data must exist before a sign or bar is initialised with it.
 */
using Quarrymoor.Art;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Map;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Location;
using Quarrymoor.Ui.Map;
using Quarrymoor.World.Markers;
using Xunit;

namespace Quarrymoor.Scenes.Map;

public sealed class LocationProgressTests
{
    /// <summary>The number of stones that the delver still sees counts down, and goes with the last one.</summary>
    [Fact]
    public void TheDelversCountGoesWithTheLastStone()
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        var play = new LocationPlay(run.Host.Create("Game"), TestContent.Yard);
        play.HearOut(run);
        play.Model.MapModel.CreateMapIslandData(new(1));
        var island = play.Model.MapModel.GetMapIslandData(new(1))!;
        var sign = play.Context.MarkerManager.CreateMarker<MapLocationMarkerBehaviour>(
            run.Host.Create("Island").Transform,
            isWorld: true,
            MarkerManager.MarkerLayer.BOTTOM
        );
        sign.Init(play.Model.Definitions.GetMapIslandDefinition(new(1))!, null!);
        var count = sign.Object.AllBelow<LocationProgressBehaviour>()[0];
        string seen = "";
        // Runs the host before reading, so the sign can take up the last change. A hidden holder
        // is noted as "-", a visible one by its text.
        void Look()
        {
            run.Run(1);
            seen += count.LtfHolder!.Active ? count.LtfCountText!.Text : "-";
        }
        Look();
        island.ActivateLtf(2);
        // The looks give "-" before the start, then "2", "1" and "-" as two stones go, and "1"
        // after the second start: "-21-1".
        for (int i = 0; i < 3; i++)
        {
            Look();
            if (i < 2)
                island.AddDestroyableTileProgress();
        }
        island.ActivateLtf(1);
        Look();
        Assert.Equal("-21-1", seen);
    }

    /// <summary>Milestones lie at 33, 66 and 100.</summary>
    [Theory]
    [InlineData(0, 0, "0 / 0 ---")]
    [InlineData(65, 100, "65 / 100 *--")]
    [InlineData(66, 100, "66 / 100 **-")]
    [InlineData(99, 100, "99 / 100 **-")]
    [InlineData(3, 3, "3 / 3 *** complete")]
    public void StarsFillWhereTheirMilestoneIsReached(int current, int total, string seen)
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        var play = new LocationPlay(run.Host.Create("Game"), TestContent.Yard);
        play.HearOut(run);
        play.Model.MapModel.CreateMapIslandData(new(1));
        var island = play.Model.MapModel.GetMapIslandData(new(1))!;
        island.DestroyableTileProgressTotal = total;
        // With chests and artifact parts at zero, the total shown is that of the stones alone.
        island.ChestTileProgressTotal = 0;
        island.ArtifactPartTileProgressTotal = 0;
        LocationProgressBehaviour bar = null!;
        run.Host.Create("Bar").AddCanvas("Bar", 0, ui => bar = ui.IslandProgress(Place.Center(400, 50)));
        bar.Init(new(1));
        island.DestroyableTileProgressCurrent = current;
        // The count is changed after Init, so the bar has to follow the event. With 65 of 100 only
        // the milestone at 33 is reached, with 66 the second as well.
        play.Context.EventAggregator.Trigger(new MapIslandData.MapProgressChangedEvent(1));
        Assert.Equal(
            seen,
            $"{bar.ProgressTilesText!.Text} "
                + string.Concat(bar.RankStars.Select(static s => s.Image.Picture!.Address == "icons/star" ? '*' : '-'))
                + (bar.IsComplete ? " complete" : "")
        );
    }
}
