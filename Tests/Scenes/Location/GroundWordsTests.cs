/*
 * Taps the heather in the first place before and after an objective of the errand is completed,
 * and counts the words that appear: one the first time, none the second. The tap goes to a fixed
 * point in the world, turned into a window point by the camera.
 */
using System.Numerics;
using Quarrymoor.Model;
using Quarrymoor.Model.Quests;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Camp;
using Xunit;

namespace Quarrymoor.Scenes.Location;

public sealed class GroundWordsTests
{
    /// <summary>The first errand asks for heather wool, so everybody taps the heather.</summary>
    [Fact]
    public void TheHeatherSaysWhereItsWoolHasGone()
    {
        using var play = new Playing();
        play.Enter();
        var markers = play.Presentation.MarkerManager;
        Assert.Equal(1, TapHeather());
        play.Presentation.GameModelContext.Process(new QuestObjectiveCompleteInput(new(2)), GameModelContext.CommandProcessorType.Client);
        play.Run.Run(15); // it has been read
        Assert.Equal(0, TapHeather());

        // Counts whatever words are still up, not just new ones, so the earlier ones must have
        // gone before the second call.
        int TapHeather()
        {
            var point = play.Presentation.LocationInitializerManagerBehaviour!.Camera.ToScreen(new Vector3(1, .9f, 8));
            play.Run.Tap(new Vector2(point.X, point.Y));
            play.Run.Run(.5);
            return markers.GetMarkers<CampWordsMarkerBehaviour>().Count;
        }
    }
}
