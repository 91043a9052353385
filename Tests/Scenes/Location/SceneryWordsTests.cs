/*
 * Checks the short words that scenery shows as markers when it is tapped, and when it keeps quiet.
 * The heather is tapped in a whole game, before and after a quest objective is completed; the lamp
 * in a single location, before and during a conversation. Each test has a local function that
 * taps, waits briefly and reads the markers then present, so the results depend on how much time
 * has passed between taps.
 */
using System.Numerics;
using Quarrymoor.Art;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model;
using Quarrymoor.Model.Quests;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Speech;
using Xunit;

namespace Quarrymoor.Scenes.Location;

public sealed class SceneryWordsTests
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
        // Without this wait the marker of the first tap could still be counted, and the 0 below
        // would not speak of the second tap.
        play.Run.Run(15); // it has been read
        Assert.Equal(0, TapHeather());

        int TapHeather()
        {
            // The point lies .9 above zero in cell (1, 8) and is projected anew for each tap, so
            // it holds even if the camera has moved.
            var point = play.Presentation.LocationInitializerManagerBehaviour!.Camera.ToScreen(new Vector3(1, .9f, 8));
            play.Run.Tap(new Vector2(point.X, point.Y));
            play.Run.Run(.5);
            return markers.GetMarkers<CampWordsMarkerBehaviour>().Count;
        }
    }

    /// <summary>Its head is tapped, before a wall that would refuse. Who stands beside it has more to say, and is not interrupted.</summary>
    [Fact]
    public void ALampHasAWordForWhoeverTapsIt()
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        // Places both before the location starts: maud on (7, 9), right beside the lamp at (8, 9),
        // and the player on (7, 8), next to her, so that talking needs no walk.
        var play = new LocationPlay(run.Host.Create("Test"), TestContent.Yard, change: static l =>
        {
            l.GetActorModelReadOnly(new("maud"))!.SessionData.CurrentActiveTileDefinitionId = new("g7x9");
            l.GetPlayerActorModelReadOnly()!.SessionData.CurrentActiveTileDefinitionId = new("g7x8");
        });
        run.RunUntil(() => play.View.IsLocationInitialized(), 5);
        play.HearOut(run);
        run.Run(1);
        // The height is that of the ground at the neighbouring cell g7x9, plus 1.3 to reach the
        // head of the lamp.
        var lamp = play.OnScreen(8, 9, play.Location.GetPositionWorld(new("g7x9")).Y + 1.3f);

        Assert.Equal([LocalizationProvider.Translate("THING_LAMPPOST")], Tap(lamp));
        // This tap is meant for maud. Empty also demands that the word from the tap before is
        // gone.
        Assert.Empty(Tap(play.OnScreen("g7x9", .5f)));
        Assert.True(play.Context.PopupManager.IsVisible<SpeechPopupBehaviour>());
        // The same point that gave a word at first gives none while the speech popup is open.
        Assert.Empty(Tap(lamp));

        List<string> Tap(Vector2 at)
        {
            run.Tap(at);
            run.Run(1);
            return play
                .Context.MarkerManager.GetMarkers<CampWordsMarkerBehaviour>()
                .ConvertAll(static m => m.Object.GetBelow<Label>()!.Text);
        }
    }
}
