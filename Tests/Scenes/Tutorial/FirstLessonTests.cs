/*
 * Plays the tutorial lessons in a whole game with its backend, mostly by taps and keys. A test
 * starts a Playing, often with content built for it, brings the model to the point where a lesson
 * is due, waits until the TutorialManager reports it active, and then taps the middle of the hole
 * in the tutorial mask. The well tests share GoToTheWell, AwaitTheWell and FollowTheHand, to be
 * called in that order. Loops that wait or tap are limited, so that a lesson that hangs fails the
 * test instead of stalling it.
 */
using System.Numerics;
using Quarrymoor.Content.Builder;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model;
using Quarrymoor.Model.Camp;
using Quarrymoor.Model.Player;
using Quarrymoor.Model.Tutorial;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Camp;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Achievements;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Settings;
using Quarrymoor.Ui.Speech;
using Quarrymoor.Ui.Spirits;
using Quarrymoor.Ui.Tutorial;
using Quarrymoor.World.Popups;
using Xunit;

namespace Quarrymoor.Scenes.Tutorial;

/// <summary>The first lesson in the real game with its backend.</summary>
public sealed class FirstLessonTests
{
    private static TutorialManager Lessons(Playing play) => play.Presentation.TutorialManager;

    private static bool IsTaught(Playing play) => Lessons(play).IsTutorialActive(Playing.FirstLesson.Id);

    private static bool IsLearnt(Playing play) =>
        play.Presentation.GameModelContext.TutorialModelReadOnly.IsTutorialSequenceCompleted(Playing.FirstLesson);

    /// <summary>
    /// The centre of this object is where the hand wants the tap. It also exists while nothing is
    /// shown, so look at Active or ActiveInTree before relying on its place.
    /// </summary>
    private static SceneObject Hole(Playing play) => Lessons(play).GetTutorialMask().Object;

    /// <summary>
    /// Returns a game in which the first lesson is running and has had a second to settle. The
    /// caller owns it and has to dispose of it.
    /// </summary>
    private static Playing BeginLesson(string? content = null)
    {
        var play = new Playing(content: content);
        play.Enter(isTaught: true);
        play.Run.RunUntil(() => IsTaught(play));
        play.Run.Run(1);
        return play;
    }

    /// <summary>From a fresh start by taps alone: terms, Maud's words, a tap beside, the stone; and nobody comes back to it.</summary>
    [Fact]
    public void ANewPlayerIsLedToTheFirstStoneAndThenLeftAlone()
    {
        using var play = new Playing(content: ContentSources.Built);
        play.Run.RunUntil(play.Has<IntroPopupBehaviour>, 60);
        play.Run.Run(.5);
        play.AgreeAndSkipTheStory();
        play.Run.RunUntil(play.Has<SpeechPopupBehaviour>, 60);
        // However many pages the speech has, one tap turns one page, and the half second lets the
        // popup change or close before it is looked for again.
        for (; play.Has<SpeechPopupBehaviour>(); play.Run.Run(.5))
            play.Run.Tap("icons/next");
        play.Run.RunUntil(() => IsTaught(play));
        play.Run.Run(1);

        var place = play.Presentation.LocationInitializerManagerBehaviour!;
        // Taken before any tap: the position is a copy to compare with later, while the stone is
        // the live session object whose IsDestroyed is watched below.
        var (stone, stood) = (place.Model!.GetTileSessionData(new("stone5x1"))!, place.Player!.Transform.Position);
        var hole = ((RectTransform)Hole(play).Transform).Center;
        // A tap 200 beside the hole must neither make the player walk nor end the lesson, which
        // the next check reads as a pair.
        play.Run.Tap(hole + new Vector2(0, 200)); // the ground, behind the dark
        play.Run.Run(2);
        Assert.Equal((stood, true), (place.Player.Transform.Position, IsTaught(play)));
        play.Run.Tap(hole);
        play.Run.RunUntil(() => stone.IsDestroyed);
        play.Run.RunUntil(() => IsLearnt(play), 2);
        play.Run.Run(1);
        Assert.Equal((false, false, false), (IsTaught(play), Hole(play).Active, Lessons(play).GetTutorialDialog().Object.Active));

        // A second game on what the first has stored. The lesson must count as learnt there and
        // not begin again within five seconds, although the game is entered with the lesson
        // allowed.
        using var again = play.Reopen();
        again.Enter(isTaught: true);
        again.Run.Run(5);
        Assert.Equal((true, false), (IsLearnt(again), IsTaught(again)));
    }

    /// <summary>The hand only advises: whoever digs the stone beside it has learnt as much.</summary>
    [Fact]
    public void AnotherStoneIsAsGood()
    {
        using var play = BeginLesson(ContentSources.Built);
        var place = play.Presentation.LocationInitializerManagerBehaviour!;
        var stone = place.Model!.GetTileSessionData(new("stone4x1"))!;
        // Taps are in screen coordinates, so the camera has to project the tile. The point is
        // raised by .4 to hit the stone itself and not its foot.
        var at = place.Camera.ToScreen(place.Model.GetPositionWorld(new("stone4x1")) + new Vector3(0, .4f, 0));
        play.Run.Tap(new Vector2(at.X, at.Y));
        play.Run.RunUntil(() => stone.IsDestroyed);
        play.Run.RunUntil(() => IsLearnt(play), 2);
    }

    /// <summary>Whatever the player does instead, the rest of the game is free. The lesson comes back at another visit.</summary>
    [Theory, InlineData("the way out"), InlineData("escape"), InlineData("a journey"), InlineData("a restart")]
    public void NobodyIsLockedIn(string way)
    {
        using var play = BeginLesson();
        // Only the way out and escape end the lesson on the spot. For the other two it is still
        // running when the game goes to the camp or is reopened.
        if (Leave(play, way))
        {
            play.Run.Run(5);
            Assert.Equal((false, false), (IsLearnt(play), IsTaught(play)));
        }
        // Null for everything but the restart; a using declaration accepts that and disposes of
        // nothing.
        using var again = way == "a restart" ? play.Reopen() : null;
        var now = again ?? play;
        if (again != null)
            now.Enter(isTaught: true);
        else
        {
            // The journey is tested by this trip itself: arriving in the camp has to stop the
            // lesson and take the mask away, and visiting the last location has to bring the
            // lesson back.
            play.Presentation.LoadCamp();
            play.Run.RunUntil(() => play.Presentation.ScreenManager.ActiveScreen == ScreenEnum.Camp && !IsTaught(play), 20);
            Assert.False(Hole(play).Active);
            play.Presentation.VisitLastLocation();
        }
        now.Run.RunUntil(() => IsTaught(now), 20);
        Assert.False(IsLearnt(now));
    }

    /// <summary>
    /// Returns whether the lesson should be over at once. For "a journey" and "a restart" it does
    /// nothing, since the caller performs those.
    /// </summary>
    private static bool Leave(Playing play, string way)
    {
        if (way == "the way out")
            play.Run.Tap("icons/close");
        else if (way == "escape")
            play.Run.Press(Key.Escape);
        return way is "the way out" or "escape";
    }

    /// <summary>A popup that opens over the lesson can be used; then the lesson goes on, also in a window of another shape.</summary>
    [Fact]
    public void ALessonMakesRoom()
    {
        using var play = BeginLesson();
        var settings = play.Presentation.PopupManager.Open<SettingsPopupBehaviour>();
        play.Run.Run(.5);
        // Looked for inside the popup, because the lesson has a close icon of the same name.
        play.Run.Tap(((RectTransform)settings.Object.Find("icons/close")!.Transform).Center);
        play.Run.Run(.5);
        Assert.False(play.Presentation.PopupManager.IsAnyVisibleInstance());
        Assert.True(IsTaught(play));
        // Wide, tall and small. The stone is projected anew for each size, as the camera shows it
        // elsewhere, and the hole has to have moved along with it.
        foreach (var size in new Vector2[] { new(720, 1280), new(1280, 720), new(640, 400) })
        {
            play.Host.Get<Application>().Resize(size, false);
            play.Run.Run(1.5);
            var place = play.Presentation.LocationInitializerManagerBehaviour!;
            var stone = place.Camera.ToScreen(place.Model!.GetPositionWorld(new("stone5x1")) + new Vector3(0, .4f, 0));
            Assert.True(((RectTransform)Hole(play).Transform).Contains(new(stone.X, stone.Y)), $"{size}");
        }
    }

    /// <summary>
    /// From the well to the wagon and back, by tapping only where the hand points, or with the keyboard alone; on a slow machine, too.
    /// </summary>
    [Theory, InlineData(60, false), InlineData(60, true), InlineData(15, false)]
    public void TheFirstBucketComesFromTheWagon(int framesASecond, bool withKeys)
    {
        using var play = new Playing(content: WellToBe.Value);
        GoToTheWell(play);
        // The condition never holds, so the hand is followed until the lesson is over.
        FollowTheHand(play, framesASecond, withKeys, until: static _ => false);
        Assert.True(HasBucket(play));
    }

    /// <summary>Whoever bought the place, or the bucket too, and was cut off there, is led on from there.</summary>
    [Theory, InlineData("site"), InlineData("bucket")]
    public void TheWellIsFinishedAfterARestart(string bought)
    {
        using var play = new Playing(content: WellToBe.Value);
        GoToTheWell(play);
        // Stops at the first sign of the purchase: a slot exists for "site", a facility is owned
        // for "bucket". In both cases the bucket does not stand in the slot yet, which is checked
        // again after the restart.
        FollowTheHand(play, 60, withKeys: false, until: game =>
            bought == "site"
                ? game.FacilitySlotsModelReadOnly.GetAllSlots().Count > 0
                : game.FacilitiesModelReadOnly.GetAllFacilities().Any(static f => f.Amount > 0)
        );
        using var again = play.ReopenAfterAKill();
        again.Enter(isTaught: true);
        Assert.False(HasBucket(again));
        again.Presentation.LoadCamp();
        AwaitTheWell(again);
        FollowTheHand(again, 60, withKeys: false, until: static _ => false);
        Assert.True(HasBucket(again));
        Assert.True(again.Presentation.GameModelContext.TutorialModelReadOnly.IsTutorialSequenceCompleted(new("first_well")));
    }

    /// <summary>Nobody is led to the wagon for what they have.</summary>
    [Fact]
    public void ABucketThatWasBoughtFirstIsUsed()
    {
        using var play = new Playing(content: WellToBe.Value);
        GoToTheWell(play, hasBucket: true);
        // Counted after the bucket was bought, so any further purchase during the lesson would
        // show as a difference.
        int coins = play.Presentation.GameModelContext.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.COINS);
        FollowTheHand(play, 60, withKeys: false, until: static _ => false);
        play.Run.Run(2);
        Assert.True(HasBucket(play));
        Assert.Equal(coins, play.Presentation.GameModelContext.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.COINS));
    }

    /// <summary>What would go on with it waits for another visit, too.</summary>
    [Fact]
    public void WhoLeavesInTheMiddleIsLeftAlone()
    {
        using var play = new Playing(content: WellToBe.Value);
        GoToTheWell(play);
        // Leaves off when the place is bought but still empty, which is the middle of the lesson.
        FollowTheHand(play, 60, withKeys: false, until: static game => game.FacilitySlotsModelReadOnly.GetAllSlots().Count > 0);
        play.Run.Run(2);
        play.Run.Press(Key.Escape);
        play.Run.Run(1);
        play.Presentation.PopupManager.CloseAll();
        // Long enough for the lesson to come back if leaving it had not put it off; no other
        // lesson may begin either.
        play.Run.Run(8);
        Assert.False(Lessons(play).IsTutorialActive());
    }

    /// <summary>
    /// Built on first use and then shared by the tests that need it, so the content is made only
    /// once.
    /// </summary>
    internal static readonly Lazy<string> WellToBe = new(static () => RichYard.Build("60 energy, 100 coins, 2 wool, 1 clay, 110 xp"));

    /// <summary>
    /// Owning the bucket is not enough: it has to stand in a slot. Slots without a facility have no
    /// definition and are passed over.
    /// </summary>
    private static bool HasBucket(Playing play) =>
        play.Presentation.GameModelContext.FacilitySlotsModelReadOnly.GetAllSlots().Any(static s => s.FacilityDefinition?.Id == 1);

    /// <summary>Lanterns and kiln are known by then.</summary>
    internal static void GoToTheWell(Playing play, bool hasBucket = false)
    {
        play.Enter();
        var model = play.Presentation.GameModelContext;
        // Levels are gained one by one through the same command processing the game uses, so
        // whatever hangs on a level happens too. The popups this opens are closed below.
        while (model.PlayerModelReadOnly.Level < 5)
            model.Process(new PlayerLevelUpInput(), GameModelContext.CommandProcessorType.Server);
        play.Run.Run(2);
        play.Presentation.PopupManager.CloseAll();
        play.Run.Run(1);
        // Without these two marked as complete, their lessons could come up in the camp before the
        // one for the well.
        foreach (string known in new[] { "first_spirit", "first_place" })
            model.Process(new TutorialSequenceCompleteInput(new(known)), GameModelContext.CommandProcessorType.Server);
        // The purchase has to succeed, or the test would take the way to the wagon without anybody
        // noticing.
        if (hasBucket)
            Assert.True(model.Process(new FacilityPurchaseInput(new(1)), GameModelContext.CommandProcessorType.Server));
        play.Presentation.LoadCamp();
        AwaitTheWell(play);
    }

    /// <summary>Letters come, and Pell has an idea: the lesson waits until nothing is open.</summary>
    private static void AwaitTheWell(Playing play)
    {
        // Looks every 3 seconds and gives up after 21 rounds, about a minute of game time. Popups
        // are closed only while no lesson is active, so that nothing a lesson has opened is taken
        // from it.
        for (int i = 0; !Lessons(play).IsTutorialActive("first_well"); i++)
        {
            Assert.InRange(i, 0, 20);
            play.Run.Run(3);
            if (!Lessons(play).IsTutorialActive())
                play.Presentation.PopupManager.CloseAll();
        }
    }

    /// <summary>
    /// Taps or presses what the hand shows until the lesson ends or the condition holds. Both are
    /// looked at only between rounds, so the condition should describe a state that lasts, such as
    /// a bought slot.
    /// </summary>
    private static void FollowTheHand(Playing play, int framesASecond, bool withKeys, Predicate<GameModelContext> until)
    {
        for (int i = 0; Lessons(play).IsTutorialActive("first_well") && !until(play.Presentation.GameModelContext); i++)
        {
            Assert.InRange(i, 0, 14);
            // Each round plays 1.5 seconds in frames of the wanted length: 90 frames at 60 a
            // second, 23 at 15.
            for (int frame = 0; frame < 1.5 * framesASecond; frame++)
                play.Host.RunFrame(1.0 / framesASecond);
            // The hand may be away while something opens or the camera moves. Such a round does
            // nothing, but counts towards the limit of 15.
            if (Hole(play) is not { ActiveInTree: true } hole)
                continue;
            // The keys are given no position, so the lesson alone has to see to it that Down and
            // Enter reach the button it shows.
            if (!withKeys)
                play.Run.Tap(((RectTransform)hole.Transform).Center);
            else
                foreach (var key in new[] { Key.Down, Key.Enter })
                    play.Run.Press(key);
        }
    }

    /// <summary>Whoever does not want to buy what the hand shows leaves the lesson, and has the popup to themselves.</summary>
    [Theory, InlineData("the way out"), InlineData("escape")]
    public void NobodyHasToBuyWhatALessonShows(string way)
    {
        using var play = new Playing(content: RichYard.Build("60 energy, 60 coins"));
        play.Enter();
        play.Presentation.LoadCamp();
        var lessons = Lessons(play);
        play.Run.RunUntil(() => lessons.IsTutorialActive("first_spirit"), 20);
        play.Run.Run(1.5);
        // The first tap opens the popup behind the house. The hole then has to appear again, this
        // time over something inside that popup, before the lesson is left.
        play.Run.Tap(((RectTransform)Hole(play).Transform).Center);
        play.Run.RunUntil(play.Has<SpiritSummoningPopupBehaviour>);
        play.Run.RunUntil(() => Hole(play).ActiveInTree);
        play.Run.Run(1);
        // The tap goes to (1232, 672), 48 from two edges of a window of 1280 by 720, where the
        // lesson has its way out.
        if (way == "escape")
            play.Run.Press(Key.Escape);
        else
            play.Run.Tap(new Vector2(1280 - 48, 720 - 48));
        play.Run.Run(.3);
        // The first Escape may take away only the lesson and not the popup under it. The second
        // closes the popup, and after six more seconds no lesson may have returned and no coin may
        // be gone.
        Assert.Equal((false, true), (lessons.IsTutorialActive(), play.Has<SpiritSummoningPopupBehaviour>()));
        play.Run.Press(Key.Escape);
        play.Run.Run(6);
        Assert.Equal(
            (false, 60),
            (lessons.IsTutorialActive(), play.Presentation.GameModelContext.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.COINS))
        );
    }

    /// <summary>
    /// A finger was on its way to a house, or to the bubble over it, when the lesson came: that house opens, and the lesson waits. Later only
    /// the hand's own house does.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void ALessonTakesNoTapThatWasMeantForAHouse(bool isBubble)
    {
        using var play = new Playing(content: RichYard.Build("60 energy, 60 coins"));
        play.Enter();
        play.Presentation.LoadCamp();
        play.Run.RunUntil(() => Lessons(play).IsTutorialActive("first_spirit"), 20);
        var board = play.Host.Root.AllBelow<NoticeBoardBuildingBehaviour>()[0];
        var bubble = play.Presentation.MarkerManager.GetMarkers<CampBuildingMarkerBehaviour>().Find(m => m.Building == board)!;
        // Worked out anew for each tap, since house and bubble can be elsewhere on the screen by
        // then. For the house it is the point halfway between its foot and its top; for the
        // bubble, the middle of its button.
        Vector2 Board()
        {
            var house = play.Host.Get<Cameras>().Main!.ToScreen(Vector3.Lerp(board.Transform.Position, board.Model.Top, .5f));
            return isBubble ? bubble.Object.GetBelow<Button>()!.Rect.Center : new(house.X, house.Y);
        }

        // Only .2 seconds after the lesson came, this tap still counts as meant for the house. The
        // same tap after the popup is closed and 3 seconds have passed must open nothing.
        play.Run.Run(.2);
        play.Run.Tap(Board());
        play.Run.RunUntil(play.Has<AchievementsPopupBehavior>, 2);
        play.Run.Run(1);
        play.Run.Press(Key.Escape);
        play.Run.Run(3);
        Assert.Equal((true, true), (Lessons(play).IsTutorialActive("first_spirit"), Hole(play).ActiveInTree));
        play.Run.Tap(Board());
        play.Run.Run(2);
        Assert.False(play.Presentation.PopupManager.IsAnyVisibleInstance());
        play.Run.Tap(((RectTransform)Hole(play).Transform).Center);
        play.Run.RunUntil(play.Has<SpiritSummoningPopupBehaviour>, 2);
    }

    /// <summary>The place in the kiln was bought, and then the game was closed: the hand goes on from there.</summary>
    [Fact]
    public void AHalfLearntLessonGoesOnWhereItWasLeft()
    {
        using var play = new Playing(content: RichYard.Build("60 energy, 60 coins"));
        play.Enter();
        var model = play.Presentation.GameModelContext;
        // Spirit and place are put into the model directly, before the camp is loaded, so the
        // lesson finds its first steps already done when it begins.
        model.SpiritsModel.AddSpirit(new(1), 1);
        model.EnergyTankModel.BuySlot(1);
        play.Presentation.LoadCamp();
        play.Run.RunUntil(() => Lessons(play).IsTutorialActive("first_place"), 20);
        // At most 12 seconds of taps. Running out of rounds is no failure in itself; the checks
        // below decide, and the untouched 60 coins show that no second place was bought.
        for (int i = 0; i < 8 && Lessons(play).IsTutorialActive(); i++)
        {
            play.Run.Run(1.5);
            if (Hole(play).ActiveInTree)
                play.Run.Tap(((RectTransform)Hole(play).Transform).Center);
        }
        Assert.True(model.EnergyTankModel.HasAnyUsedSlot());
        Assert.Equal(60, model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.COINS));
    }

    /// <summary>Whoever came first is dust again: the hand waits for the next one, and does not show what is not for sale.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void NobodyIsLedToTheKilnForWhomIsGone(bool hasPlace)
    {
        using var play = new Playing(content: RichYard.Build("60 energy, 30 coins"));
        play.Enter();
        var model = play.Presentation.GameModelContext;
        // Added and removed again, so that the player has had a spirit but owns none when the camp
        // opens. The place is bought in between for one of the two cases.
        model.SpiritsModel.AddSpirit(new(1), 1);
        if (hasPlace)
            model.EnergyTankModel.BuySlot(1);
        model.SpiritsModel.RemoveSpirit(new(1), 1);
        play.Presentation.LoadCamp();
        play.Run.RunUntil(() => play.Presentation.ScreenManager.ActiveScreen == ScreenEnum.Camp, 20);
        play.Run.Run(5);
        Assert.False(Lessons(play).IsTutorialActive());
        // With a spirit there again, the lesson has to come after all. The settings are opened and
        // closed first, and the lesson may take up to ten seconds from then on.
        model.SpiritsModel.AddSpirit(new(1), 1);
        play.Presentation.PopupManager.Open<SettingsPopupBehaviour>();
        play.Run.Run(1);
        play.Presentation.PopupManager.CloseAll();
        play.Run.RunUntil(() => Lessons(play).IsTutorialActive("first_place"), 10);
    }

    /// <summary>The hand shows all spirits, and any of them may be the first in the kiln.</summary>
    [Fact]
    public void TheFirstSpiritInTheKilnIsThePlayersChoice()
    {
        const int Puddle = 13,
            Slate = 9;
        using var play = new Playing(content: RichYard.Build("60 energy, 60 coins"));
        play.Enter();
        var model = play.Presentation.GameModelContext;
        foreach (int spirit in new[] { Puddle, Slate })
            model.SpiritsModel.AddSpirit(new(spirit), 1);
        model.EnergyTankModel.BuySlot(1);
        play.Presentation.LoadCamp();
        play.Run.RunUntil(() => Lessons(play).IsTutorialActive("first_place"), 20);
        for (int i = 0; i < 8 && Lessons(play).IsTutorialActive(); i++)
        {
            play.Run.Run(1.5);
            if (!Hole(play).ActiveInTree)
                continue;
            // As soon as exactly one card for Slate is on the screen, that card is tapped instead
            // of the middle of the hole; in all other rounds the hand is followed. Slot 1, bought
            // above, must then hold Slate and not Puddle.
            var cards = play.Host.Root.AllBelow<SpiritItemBehaviour>().FindAll(static c => c.Data?.SpiritDefinitionId.Id == Slate);
            play.Run.Tap((cards is [var slate] ? slate.HitButton.Rect : (RectTransform)Hole(play).Transform).Center);
        }
        Assert.Equal(Slate, model.EnergyTankModel.GetSpiritDefinitionId(1)?.Id);
    }

    /// <summary>Sixty things in any order, most of them not what the lessons ask: what they hold back can always be left.</summary>
    [Theory, InlineData(1), InlineData(5)]
    public void WhateverSomebodyDoesThereIsAWayOut(int seed)
    {
        // A fixed seed gives the same choices in each run, so a failure can be repeated. Adding or
        // removing a draw changes everything that follows.
        var chance = new Random(seed);
        using var play = new Playing(content: RichYard.Build("60 energy, 200 coins"));
        play.Enter();
        play.Presentation.LoadCamp();
        var lessons = Lessons(play);
        play.Run.RunUntil(() => lessons.IsTutorialActive(), 20);
        for (int i = 0; i < 60; i++)
        {
            var window = play.Host.Get<Application>();
            // Numbers 0 to 4 stand for one action each. 5 to 7 follow the hand, but only while the
            // hole is visible; otherwise they fall through to the random tap, which then has five
            // chances in ten instead of two.
            switch (chance.Next(10))
            {
                case 0:
                    play.Run.Press(Key.Escape);
                    break;
                case 1:
                    window.Resize(new Vector2[] { new(1280, 720), new(720, 1280), new(640, 400) }[chance.Next(3)], false);
                    break;
                case 2:
                    play.Presentation.SettingsManager.SetLanguage(i % 2 == 0 ? "DE" : "EN", save: false);
                    break;
                case 3:
                    play.Presentation.PopupManager.Open<SettingsPopupBehaviour>();
                    break;
                case 4:
                    play.Presentation.PopupManager.CloseAll();
                    break;
                case < 8 when Hole(play).ActiveInTree:
                    play.Run.Tap(((RectTransform)Hole(play).Transform).Center);
                    break;
                default:
                    play.Run.Tap(new Vector2(chance.NextSingle(), chance.NextSingle()) * window.Size);
                    break;
            }
            // Every third round is long enough for popups and lessons to settle; the others strike
            // while things are still moving.
            play.Run.Run(i % 3 == 0 ? 2.5 : .4);
            // The rule under test: whenever a lesson holds input back, one visible object must
            // remain that can always be used. The message gives the round in which it was missing.
            if (play.Presentation.InputManager.IsInteractionFilterActive())
                Assert.True(play.Host.Get<InterfaceInput>().AlwaysAllowed is { ActiveInTree: true }, $"{i}");
        }
    }
}
