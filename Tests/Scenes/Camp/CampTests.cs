/*
 * Plays the camp by simulated taps, keys and time, and checks what opens, where the camera ends up
 * and what is said. Each test takes its own session from InCamp and disposes it at the end. Points
 * to tap are worked out from world positions through the main camera just before the tap, since
 * visiting a house moves that camera. Nothing happens between two calls unless time is run, so an
 * action is followed by a wait for its popup, flight or words.
 */
using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Quests;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Marks;
using Quarrymoor.Ui.Museum;
using Quarrymoor.Ui.Shop;
using Quarrymoor.Ui.Spirits;
using Quarrymoor.World.Camp;
using Quarrymoor.World.Popups;
using Xunit;

namespace Quarrymoor.Scenes.Camp;

public sealed class CampTests
{
    /// <summary>
    /// The session is handed over with the loading popup gone and a little more time run, so that a
    /// tap meets the camp itself. The caller owns it and must dispose it.
    /// </summary>
    private static Playing InCamp()
    {
        var play = new Playing();
        play.Enter();
        play.Presentation.LoadCamp();
        play.Run.RunUntil(() => !play.Has<LoadingPopupBehaviour>());
        play.Run.Run(1);
        return play;
    }

    [Fact]
    public void AVisitToTheWagonIsReportedOnce()
    {
        using var play = InCamp();
        var shop = play.Presentation.PopupManager.Open<ShopPopupBehaviour>();
        play.Run.Run(1);
        shop.OpenCategory(OfferCategoryEnum.DailyOffer);
        play.Run.Run(1);
        play.Presentation.PopupManager.Close<ShopPopupBehaviour>();
        string notes = Path.Combine(play.Host.Get<Application>().DataFolder.Path, "backend", "notes", "events.jsonl");
        // Gives null as long as no line speaks of a visit, which is what the wait below goes by.
        string? Visit() => File.ReadLines(notes).FirstOrDefault(static l => l.Contains("shop_visit"));
        play.Run.RunUntil(() => Visit() != null);
        // Two pieces mean that the word stands in the line exactly once: none would give one
        // piece, a repeated one three.
        Assert.Equal(2, Visit()!.Split("debug").Length);
    }

    [Fact]
    public void AHouseIsVisitedByItselfOrByItsBubbleAndLeftAgain()
    {
        using var play = InCamp();
        var camera = play.Host.Get<Cameras>().Main!;
        var home = camera.Transform.Position;
        // Height 0 is the foot of the house and 1 its top; with a foot at 0 and a top at 5, .4
        // aims at 2. The point holds only while the camera stands where it stood during the call.
        Vector2 OnScreen(string house, float height)
        {
            var model = camera.Object.Parent!.AllBelow<ICampHouse>().Find(h => h.Name == house)!;
            var at = camera.ToScreen(Vector3.Lerp(((Component)model).Transform.Position, model.Top, height));
            return new(at.X, at.Y);
        }

        // The short wait ends in the middle of the flight, so the next tap comes while the camera
        // is moving.
        play.Run.Tap(OnScreen("kiln", .4f));
        play.Run.Run(.4);
        play.Run.Tap(new Vector2(300, 30)); // the house that was meant has slid away: the first one opens all the same
        play.Run.RunUntil(play.Has<EnergyTankPopupBehaviour>, 3);
        Assert.True(Vector3.Distance(home, camera.Transform.Position) > 15);
        play.Run.Press(Key.Escape);
        play.Run.Run(1);
        // The flight back may end a hair beside the old place, hence the tolerance.
        Assert.Equal(0, Vector3.Distance(home, camera.Transform.Position), .01f);

        // Height 1 and 50 pixels more miss the house itself, so that its bubble has to take the
        // tap.
        play.Run.Tap(OnScreen("lanternring", 1) + new Vector2(0, 50));
        play.Run.RunUntil(play.Has<SpiritSummoningPopupBehaviour>, 3);
        play.Run.Press(Key.Escape);
        play.Run.Run(.2);
        play.Presentation.VisitLastLocation(); // away in the middle of the flight
        play.Run.RunUntil(() => play.Stands, 20);
    }

    /// <summary>Two houses tapped one after the other, and the window turned on the way: only the second opens, and it does.</summary>
    [Fact]
    public void TheLatestWayLeadsInAlsoWhenTheWindowIsTurned()
    {
        using var play = InCamp();
        var camp = play.Host.Get<Cameras>().Main!.Object.Parent!;
        var manager = camp.GetAbove<CampCameraManagerBehaviour>()!;
        // The manager is called directly, because after the first flight has begun the second
        // house need not be on the screen.
        manager.ClickedOnBuilding(camp.AllBelow<EnergyTankBuildingBehaviour>()[0]);
        play.Run.Run(.4);
        manager.ClickedOnBuilding(camp.AllBelow<SpiritSummoningBuildingBehaviour>()[0]);
        play.Run.Run(.4);
        // The second flight is still under way here, so its goal has to survive the new shape of
        // the window.
        play.Host.Get<Application>().Resize(new(720, 1280), false);
        play.Run.Run(1.5);
        Assert.Equal((false, true), (play.Has<EnergyTankPopupBehaviour>(), play.Has<SpiritSummoningPopupBehaviour>()));
    }

    /// <summary>Maud answers, and she speaks for the tower beside her; a second word takes the place of the first.</summary>
    [Fact]
    public void WhoeverSitsInTheCampHasSomethingToSay()
    {
        using var play = InCamp();
        var camera = play.Host.Get<Cameras>().Main!;
        List<CampWordsMarkerBehaviour> Said() => play.Presentation.MarkerManager.GetMarkers<CampWordsMarkerBehaviour>();
        // Taps half a unit above the foot of the named thing. Assert.Single also fails when older
        // words are still there, so each call proves that the new words took their place.
        void Ask(string thing, string words)
        {
            var foot = camera.Object.Parent!.AllBelow<Collider>().Find(c => c.Object.Name == thing)!.Transform.Position;
            var at = camera.ToScreen(foot + new Vector3(0, .5f, 0));
            play.Run.Tap(new Vector2(at.X, at.Y));
            play.Run.Run(.3);
            Assert.Equal(LocalizationProvider.Translate(words), Assert.Single(Said()).Object.GetBelow<Label>()!.Text);
        }
        // The tower is answered first, and the first words asked of Maud herself are then number
        // 2. After 3 and a silence it is 1 again.
        Ask("Lamp tower", "CAMP_TOWER_COLD");
        Ask("Maud", "CAMP_MAUD_2");
        Ask("Maud", "CAMP_MAUD_3");
        play.Run.Run(8);
        Assert.Empty(Said());
        Ask("Maud", "CAMP_MAUD_1");
        play.Presentation.LoadMap(); // nobody is followed by what she said
        // The main camera may be missing while the scenes change; only another one than that of
        // the camp ends the wait.
        play.Run.RunUntil(() => play.Host.Get<Cameras>().Main is { } seen && seen != camera);
        play.Run.Step(2);
        Assert.Empty(Said());
    }

    [Fact]
    public void AHouseThatIsNotOpenYetSaysWhatItWaitsForAndOpensWithItsQuest()
    {
        using var play = InCamp();
        var camera = play.Host.Get<Cameras>().Main!;
        var home = camera.Transform.Position;
        var building = camera.Object.Parent!.AllBelow<MuseumBuildingBehaviour>()[0];
        bool HasBubble() => play.Presentation.MarkerManager.GetMarkers<CampBuildingMarkerBehaviour>().Exists(m => m.Building == building);
        // The point is worked out anew for each tap, and the wait is long enough for a flight and
        // its popup.
        void Tap()
        {
            var at = camera.ToScreen(Vector3.Lerp(building.Transform.Position, building.Model.Top, .4f));
            play.Run.Tap(new Vector2(at.X, at.Y));
            play.Run.Run(1.2);
        }

        Tap();
        // The camera is compared without tolerance: a covered house must not start a flight at
        // all.
        Assert.Equal((true, false, home), (building.Model.IsCovered, HasBubble(), camera.Transform.Position));
        // The sentence on the tarpaulin has the translated name of the quest set into it, so both
        // texts are needed.
        play.Run.Shown(LocalizationProvider.Translate("TARPAULIN_CABINET", LocalizationProvider.Translate("QUEST_4")));

        ((QuestsModel)play.Presentation.GameModelContext.QuestsModelReadOnly).CreateQuest(new(4), createFinished: true, addToModel: true);
        // The quest went straight into the model, so the event is sent by hand. No time runs
        // before the check: the tarpaulin has to go and the bubble to come at once.
        play.Presentation.EventAggregator.Trigger(new GameNotificationsManager.GameNotificationChangeEvent());
        Assert.Equal((false, true), (building.Model.IsCovered, HasBubble()));
        Tap();
        Assert.True(play.Has<MuseumPopupBehaviour>());
    }
}
