/*
 * Checks the popups of the camp's houses and the marks and wishes that lead to them. Most tests
 * start a headless host, add the art, create a play on the test yard and hear it out, in this
 * order, before they change the model and open a popup. Changes made straight in the model are
 * often followed by the call or event that would have told the popup. Two tests need a whole
 * session instead: one pays through the setting for questions, the other compares what is kept
 * after reopening.
 */
using System.Numerics;
using System.Text.RegularExpressions;
using Quarrymoor.Art;
using Quarrymoor.Client.Texts;
using Quarrymoor.Content.Builder;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Player;
using Quarrymoor.Model.Tutorial;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Location;
using Quarrymoor.Scenes.Popups;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Facilities;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Marks;
using Quarrymoor.Ui.Messages;
using Quarrymoor.Ui.Museum;
using Quarrymoor.Ui.Pet;
using Quarrymoor.Ui.Shop;
using Quarrymoor.Ui.Spirits;
using Xunit;

namespace Quarrymoor.Scenes.Camp;

public sealed class HouseTests
{
    /// <summary>"5 6" is a place with a log stack, "5" an empty one; a "!" says that something better lies in store.</summary>
    [Theory]
    [InlineData(1, "", "", "from 9")]
    [InlineData(9, "", "", "buy 5, from 11")]
    [InlineData(12, "5", "", "buy 6, empty, from 13")]
    [InlineData(12, "5 6, 6", "5", "empty, +14, from 13")]
    [InlineData(12, "5 6, 6 5", "7", "+10!, +14, from 13")]
    [InlineData(16, "8 8, 5 5, 6 7, 7 6", "5", "+10, +14, +20, +28")]
    public void CardsSayWhatCanBeDone(int level, string places, string store, string cards)
    {
        // The host owns what is created in it, so one disposal at the end of the test is enough.
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        var play = new LocationPlay(run.Host.Create("Game"), TestContent.Yard);
        play.HearOut(run);
        // Levels only go up, so a level that has been reached already leaves the loop without a
        // step.
        while (play.Model.PlayerModel.Level < level)
            play.Model.PlayerModel.IncrementLevel();
        // "5 6, 6" becomes two places: 5 with facility 6 on it, and 6 with nothing. An empty text
        // gives no places, because empty entries are dropped.
        foreach (string[] place in places.Split(", ", StringSplitOptions.RemoveEmptyEntries).Select(static p => p.Split(' ')))
        {
            // A place is unlocked first, and only then can something be put on it.
            play.Model.FacilitySlotsModel.UnlockSlot(new(int.Parse(place[0])), play.Model.ServerTime);
            if (place.Length > 1)
                play.Model.FacilitySlotsModel.PlaceFacility(new(int.Parse(place[0])), new(int.Parse(place[1])));
        }
        // What lies in store decides about the "!". With 7, worth +20, in store, only the +10 card
        // gets it, although +20 beats +14 as well.
        if (store != "")
            play.Model.FacilitiesModel.AddFacility(new(int.Parse(store)));
        var popup = play.Context.PopupManager.Open<FacilitiesCapacityPopupBehaviour>();
        run.Run(.5);
        // Read from left to right, so the order is checked too. In the last case the places hold
        // 8, 5, 7 and 6, yet the cards run +10, +14, +20, +28; an empty place comes before those
        // that hold something.
        Assert.Equal(
            cards,
            string.Join(", ", popup.Object.AllBelow<FacilitiesItemBehaviour>().OrderBy(static c => c.Transform.Position.X).Select(Read))
        );
    }

    /// <summary>
    /// Makes one word or number of whichever face the card shows. The "!" goes by whether the
    /// holder of the mark is active, not by whether the mark exists, and an unknown face gives "?"
    /// so that the comparison fails.
    /// </summary>
    private static string Read(FacilitiesItemBehaviour card) =>
        card.Face switch
        {
            FacilitiesItemBuyPanelBehaviour buy => $"buy {buy.SlotId.Id}",
            FacilitiesItemEmptyPanelBehaviour => "empty",
            FacilitiesItemFacilityPanelBehaviour face => face.Amount
                + (face.Object.AllBelow<GameNotificationBehaviour>()[0].Holder.Object.Active ? "!" : ""),
            FacilitiesItemLockedPanelBehaviour locked => $"from {locked.Level}",
            _ => "?",
        };

    /// <summary>Whoever has an empty place is not sent for another one first.</summary>
    [Theory, InlineData("", true), InlineData("5", false), InlineData("5 5", true), InlineData("5 5, 6", false)]
    public void TheNextPlaceComesFirstOnlyWithoutAnEmptyOne(string places, bool isSaid)
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        var play = new LocationPlay(run.Host.Create("Game"), TestContent.Yard);
        play.HearOut(run);
        // At 13 the places used here can be had, so that only the empty ones make the difference.
        while (play.Model.PlayerModel.Level < 13)
            play.Model.PlayerModel.IncrementLevel();
        // "5 5, 6" puts facility 5 on place 5 and leaves place 6 empty, so nothing is said; "5 5"
        // alone leaves no empty place, and it is.
        foreach (string[] place in places.Split(", ", StringSplitOptions.RemoveEmptyEntries).Select(static p => p.Split(' ')))
        {
            play.Model.FacilitySlotsModel.UnlockSlot(new(int.Parse(place[0])), play.Model.ServerTime);
            if (place.Length > 1)
                play.Model.FacilitySlotsModel.PlaceFacility(new(int.Parse(place[0])), new(int.Parse(place[1])));
        }
        var popup = play.Context.PopupManager.Open<FacilitiesCapacityPopupBehaviour>();
        run.Run(.5);
        // Compared by its end, since the label may have other words before it.
        string first = LocalizationProvider.Translate("FACILITY_CAPACITY_FIRST", 40);
        Assert.Equal(isSaid, popup.Object.AllBelow<Label>().Exists(l => l.Text.EndsWith(first)));
    }

    /// <summary>What flew into the store is seen when it is put up again, on whichever card.</summary>
    [Fact]
    public void WhatComesOutOfTheStoreIsSeen()
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        var play = new LocationPlay(run.Host.Create("Game"), TestContent.Yard);
        play.HearOut(run);
        while (play.Model.PlayerModel.Level < 12)
            play.Model.PlayerModel.IncrementLevel();
        play.Model.FacilitySlotsModel.UnlockSlot(new(5), play.Model.ServerTime);
        play.Model.FacilitySlotsModel.PlaceFacility(new(5), new(6));
        var popup = play.Context.PopupManager.Open<FacilitiesCapacityPopupBehaviour>();
        run.Run(.5);
        // The card is tapped by the name of what stands there, and the answer that follows sends
        // it into the store.
        run.Tap(LocalizationProvider.Translate("FACILITY_DRY_SHELF"));
        run.Run(.5);
        run.Tap(LocalizationProvider.Translate("GUI291"));
        // Long enough for the flight to end; the slot must be empty in the model before something
        // is put on it again.
        run.Run(3);
        Assert.Null(play.Model.FacilitySlotsModel.FindFacilitySlot(new(5))!.FacilityDefinition);
        // Goes past the popup, which only learns of it by being closed and opened again.
        play.Model.FacilitySlotsModel.PlaceFacility(new(5), new(6));
        popup.OnClosePopup();
        run.Run(1);
        play.Context.PopupManager.Open<FacilitiesCapacityPopupBehaviour>();
        run.Run(.5);
        // The first reference is read after the second opening, so the test counts on the same
        // popup object being shown again. The list demands two things: one card with a facility,
        // and its picture fully opaque rather than as faded as the flight left it.
        Assert.Equal([1], popup.Object.AllBelow<FacilitiesItemFacilityPanelBehaviour>().Select(static f => f.FacilityImage.Alpha));
    }

    /// <summary>What is on the card of a new place comes back, however long the frames of a busy machine take.</summary>
    [Theory, InlineData(1.0 / 60), InlineData(.2)]
    public void ANewPlaceIsNotLeftBlank(double frame)
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        var play = new LocationPlay(run.Host.Create("Game"), TestContent.Yard);
        play.HearOut(run);
        while (play.Model.PlayerModel.Level < 7)
            play.Model.PlayerModel.IncrementLevel();
        var popup = play.Context.PopupManager.Open<FacilitiesCapacityPopupBehaviour>();
        run.Run(1);
        // The purchase is made in the model, so the popup has to be told by the next call, and the
        // place must be unlocked before it looks.
        play.Model.FacilitySlotsModel.UnlockSlot(new(5), play.Model.ServerTime);
        popup.OnSlotBought(new(5));
        // Frames are run one by one to set their length: 180 of them are 3 seconds at 1/60 and 36
        // seconds at .2. At .2 a short movement is over within a frame or two and must still reach
        // its end.
        for (int i = 0; i < 3 * 60; i++)
            run.Host.RunFrame(frame);
        // Fails as well when the new place has left a second empty card behind.
        var card = popup.Object.AllBelow<FacilitiesItemEmptyPanelBehaviour>().Single();
        // Both halves of the card have to be back at full size; one that stayed shrunk would look
        // blank.
        Assert.Equal([1, 1], new[] { "Picture", "Buttons" }.Select(part => card.Object.Find(part)!.Transform.LocalScale.X));
    }

    /// <summary>Pell has sold something for later: the empty place says at once that it lies in store.</summary>
    [Fact]
    public void AnEmptyPlaceKnowsWhatTheShopHasSold()
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        var play = new LocationPlay(run.Host.Create("Game"), TestContent.Yard);
        play.HearOut(run);
        play.Model.FacilitySlotsModel.UnlockSlot(new(5), play.Model.ServerTime);
        // The shop is opened from the popup, which stays below it and has to notice when the shop
        // closes.
        play.Context.PopupManager.Open<FacilitiesCapacityPopupBehaviour>().OpenShop(null);
        run.Run(1);
        // Stands in for the sale, and comes while the shop is open, so that only its closing can
        // bring the card up to date.
        play.Model.FacilitiesModel.AddFacility(new(5));
        play.Context.PopupManager.Close<ShopPopupBehaviour>();
        run.Run(1);
        // The point is kept, because after the first tap the button may no longer be there to be
        // looked up.
        var put = ((RectTransform)run.Shown(LocalizationProvider.Translate("FACILITY_PUT")).Transform).Center;
        run.Tap(put);
        run.Tap(put); // which logs nothing
        run.Run(1);
        // The double tap has put the one facility on the place, and the second tap has not taken
        // it away again.
        Assert.Equal(5, play.Model.FacilitySlotsModelReadOnly.FindFacilitySlot(new(5))!.FacilityDefinition!.Id);
    }

    /// <summary>The window of the woodpile is lit as soon as a new place can be paid, also while one is in the camp.</summary>
    [Fact]
    public void APlaceThatCanBePaidNowIsSaidAtOnce()
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        var play = new LocationPlay(run.Host.Create("Game"), TestContent.Yard);
        play.HearOut(run);
        // Level 9 is the first at which place 5 can be bought, so from here on only the price is
        // missing.
        while (play.Model.PlayerModel.Level < 9)
            play.Model.PlayerModel.IncrementLevel();
        var marks = play.Context.GameNotificationsManager;
        // The mark has to be registered before it is asked for; no popup that would show it is
        // open in this test.
        marks.RegisterBehaviourType(GameNotificationTypeEnum.FACILITY_CAPACITY_CAN_BUY_SLOT);
        run.Run(.2);
        // Checked before the payment as well, or a mark that is lit from the start would pass.
        Assert.False(marks.IsActiveGameNotificationType(GameNotificationTypeEnum.FACILITY_CAPACITY_CAN_BUY_SLOT));
        // Gives exactly the price of place 5 at level 9. Having just enough must therefore count
        // as being able to pay.
        play.Model.MaterialsModel.AddMaterialsFromReward(
            play.Model.Definitions.GetFacilityBuildingSlotPrice(new(5), 9)!.MaterialPrice!.Value,
            MaterialsSourceTypeEnum.LABORATORY
        );
        // No popup opens or closes and no scene changes in between: the change in the materials
        // alone has to light the mark.
        run.Run(.2);
        Assert.True(marks.IsActiveGameNotificationType(GameNotificationTypeEnum.FACILITY_CAPACITY_CAN_BUY_SLOT));
    }

    /// <summary>
    /// New players see no mark on the board. What has waited there shows with their first house, without leaving the camp.
    /// </summary>
    [Fact]
    public void TheFirstHouseShowsWhatHasWaited()
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        var play = new LocationPlay(run.Host.Create("Game"), TestContent.Yard);
        play.HearOut(run);
        var marks = play.Context.GameNotificationsManager;
        marks.RegisterBehaviourType(GameNotificationTypeEnum.SPIRIT_COLLECTION);
        // The news is there from the beginning, and the first check proves that it is held back,
        // not missing.
        play.Model.SpiritsModel.SetCollectionNewToSee(new(1));
        run.Run(.2);
        Assert.False(marks.IsActiveGameNotificationType(GameNotificationTypeEnum.SPIRIT_COLLECTION));
        // The one thing that changes between the two checks. It is the step for the first house,
        // and the mark has to come without the news being set again.
        play.Model.TutorialModel.CompleteTutorialStepIfNotYetCompleted(TutorialModel.PurchaseFacility);
        run.Run(.2);
        Assert.True(marks.IsActiveGameNotificationType(GameNotificationTypeEnum.SPIRIT_COLLECTION));
    }

    [Fact]
    public void TheWayBackLeadsOutOfTheQuestionAndOfTheStoreFirst()
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        var play = new LocationPlay(run.Host.Create("Game"), TestContent.Yard);
        play.HearOut(run);
        play.Model.FacilitiesModel.AddFacility(new(5));
        var popup = play.Context.PopupManager.Open<FacilitiesCapacityPopupBehaviour>();
        run.Run(.5);
        popup.OnStorageButtonClicked();
        run.Run(.5);
        run.Tap(LocalizationProvider.Translate("FACILITY_SELL"));
        run.Run(.5);
        // Three answers in one line: whether the question is open, how many store pages there are,
        // and whether the popup is closing.
        string Seen() =>
            $"{popup.ConfirmationLayer.Object.Active} {popup.Object.AllBelow<FacilitiesPopupStoragePageBehaviour>().Count}"
            + $" {popup.IsClosing}";
        // The question lies over the store here, so there are three layers to leave.
        var seen = new List<string> { Seen() };
        // Each round takes away one layer: the question, then the store page, then the popup. If
        // the second press counted, a round would take two and the lines below would not match.
        for (int i = 0; i < 3; i++)
        {
            popup.OnBackButtonPressed();
            popup.OnBackButtonPressed(); // twice in a moment is once
            // No time is run after the last round, because the popup has to be caught while it is
            // still closing.
            if (i < 2)
                run.Run(.5);
            seen.Add(Seen());
        }
        Assert.Equal(["True 1 False", "False 1 False", "False 0 False", "False 0 True"], seen);
        // Going back out of the question is no yes: what was up for sale is still there.
        Assert.Equal(1, play.Model.FacilitiesModel.CountFacilitiesOfType(FacilityTypeEnum.Capacity));
    }

    /// <summary>An answer given twice is given once: the card below it is not asked again. Later it can be.</summary>
    [Theory, InlineData("GUI291", null), InlineData("GUI301", 7)]
    public void ADoubleTapOnTheAnswerAsksNothingNew(string answer, int? stored)
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        var play = new LocationPlay(run.Host.Create("Game"), TestContent.Yard);
        play.HearOut(run);
        play.Model.FacilitySlotsModel.UnlockSlot(new(5), play.Model.ServerTime);
        play.Model.FacilitySlotsModel.PlaceFacility(new(5), new(6));
        // With a 7 in store the shelf can be exchanged; without it the case is about putting the
        // shelf away.
        if (stored is { } better)
            play.Model.FacilitiesModel.AddFacility(new(better));
        var popup = play.Context.PopupManager.Open<FacilitiesCapacityPopupBehaviour>();
        run.Run(.5);
        // Taps what shows the translated text, so it needs the text to be on the screen.
        void Key(string key) => run.Tap(LocalizationProvider.Translate(key));
        Key("FACILITY_DRY_SHELF");
        run.Run(.5);
        // Kept for both taps, since the answer is on its way out when the second one comes.
        var at = ((RectTransform)run.Shown(LocalizationProvider.Translate(answer)).Transform).Center;
        run.Tap(at);
        // Long enough for the first answer to count, and short enough for the second tap to fall
        // on what is just vanishing or on the card below.
        run.Run(.2);
        run.Tap(at);
        run.Run(3);
        Assert.False(popup.ConfirmationLayer.Object.Active);
        // The shelf has gone into the store in this case, and there is nothing left on the place
        // to ask about.
        if (stored == null)
            return;
        // Leads back from choosing without an exchange. The shelf still stands, so a tap on it
        // must bring the same question again: the guard against double taps may not last.
        Key("GUI305");
        run.Run(1);
        Key("FACILITY_DRY_SHELF");
        run.Run(.5);
        run.Shown(LocalizationProvider.Translate(answer));
    }

    [Fact]
    public void AKettleThatIsLeftWhileItShakesStandsUpright()
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        var slot = run.Host.Create("Slot");
        var kettle = slot.Add("Picture").Transform;
        // The address is set before the graph is run, which finds the picture below the slot and
        // turns it.
        slot.Add<GraphController>(static g => g.Address = "Animations/Kettle").Run("StartAnimation");
        run.Run(.25);
        // Makes sure that the kettle is tilted at this moment; otherwise the last check would hold
        // without anything having been put right.
        Assert.NotEqual(Quaternion.Identity, kettle.LocalRotation);
        // The slot is switched off, not the picture, and a single step has to be enough to set the
        // kettle straight.
        slot.Active = false;
        run.Step();
        Assert.Equal(Quaternion.Identity, kettle.LocalRotation);
    }

    /// <summary>The last part of an artifact also leads to the cabinet. Whichever way it ends, the interface comes back.</summary>
    [
        Theory,
        InlineData(1, "1 of 5 parts", "Take it"),
        InlineData(5, "5 of 5 parts", "Take it"),
        InlineData(5, "5 of 5 parts", "The cabinet")
    ]
    public void APartIsShownWhenItsChestOpens(int parts, string count, string way)
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        var play = new LocationPlay(run.Host.Create("Game"), TestContent.Yard);
        play.HearOut(run);
        // With 5 the parts 1 to 5 are given once each, which completes the artifact. They are in
        // the model before the event, so the count on the popup includes the part it shows.
        for (int part = 1; part <= parts; part++)
            play.Model.ArtifactsModel.AddArtifactPart(new(part), 1);
        // The event is sent without any chest being tapped; it carries the last of the parts just
        // given.
        play.Context.EventAggregator.Trigger(
            new LocationModel.ArtifactPartChestOpenedEvent(
                new EveryPopup.Chest(EveryPopup.ChestOf(play.Context), new(ItemType.ArtifactPart, parts, 1))
            )
        );
        run.Run(2);
        run.Shown(count);
        // Looked for below whatever popup is on top, so it also proves that the event has opened
        // one.
        var artifact = play.Context.PopupManager.GetActualInstance()!.Object.GetBelow<ArtifactHolderBehaviour>()!;
        Assert.Single(artifact.Object.Find("Parts")!.Children); // only the new one
        // The interface must really have gone, or its coming back below would prove nothing.
        Assert.False(play.Context.IngameManager.IsUIVisible());
        run.Tap(way);
        run.Run(2);
        // Only the way to the cabinet leaves the museum open. The popup of the part is gone and
        // the interface visible in each case.
        Assert.Equal(
            (way == "The cabinet", false, true),
            (
                play.Context.PopupManager.IsVisible<MuseumPopupBehaviour>(),
                play.Context.PopupManager.IsVisible<ArtifactPartPopupBehaviour>(),
                play.Context.IngameManager.IsUIVisible()
            )
        );
    }

    /// <summary>There is always something that tallies buy within ten minutes, and it makes sense.</summary>
    /// <param name="spirits">in the places of the kiln from the first on; 0 leaves one empty, + waits for one</param>
    [
        Theory,
        InlineData(20, 0, "", "WISH_LANTERN 40"),
        InlineData(20, 0, "0", "WISH_LANTERN 40"),
        InlineData(20, 0, "1", "WISH_LANTERN 40")
    ]
    [InlineData(20, 0, "1 +2", "WISH_PLACE 50"), InlineData(20, 0, "1 0 +2", "WISH_LANTERN 40")]
    [InlineData(10, 110, "1 2 3 4 5 6 +7", "WISH_LANTERN 40"), InlineData(90, 60, "1 2 3 4 +5", "WISH_PLACE 110")]
    public void SomethingIsWorthSavingFor(int tallies, int goodWord, string spirits, string wish)
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        var play = new LocationPlay(run.Host.Create("Game"), TestContent.Yard);
        play.HearOut(run);
        // Before the first two quests are finished there is no wish at all.
        Assert.Null(Wish.Next(play.Context));
        foreach (int quest in new[] { 1, 2 })
            play.Model.QuestsModel.CreateQuest(new(quest), createFinished: true, addToModel: true);
        play.Model.MaterialsModel.AddMaterial(MaterialIdEnum.COINS, tallies, MaterialsSourceTypeEnum.PICKUP);
        play.Model.MaterialsModel.AddMaterial(MaterialIdEnum.FAME, goodWord, MaterialsSourceTypeEnum.PICKUP);
        // "1 0 +2" buys place 1 for spirit 1 and place 2 for nobody, and spirit 2 waits in the
        // collection. It has a free place, so the lantern is wished for. With "1 +2" there is
        // none, and the wish is a place for 50.
        foreach (var (i, token) in spirits.Split(' ', StringSplitOptions.RemoveEmptyEntries).Index())
        {
            var (spirit, place) = (int.Parse(token), i + 1);
            // The sign only tells that the spirit waits; int.Parse has read "+2" as 2. No place is
            // bought for it.
            if (token.StartsWith('+'))
            {
                play.Model.SpiritsModel.AddSpirit(new(spirit), 1);
                continue;
            }
            // Bought also for a 0, which is how an empty place comes about.
            play.Model.EnergyTankModel.BuySlot(place);
            if (spirit > 0)
                play.Model.EnergyTankModel.AddSpiritToSlot(place, new(spirit));
        }
        var next = Wish.Next(play.Context)!;
        Assert.Equal(wish, $"{next.NameKey} {next.Price}");
    }

    /// <summary>Who wants to be asked before lampstones go is asked in each house, and pays only after a yes.</summary>
    [Theory, InlineData(typeof(SpiritSummoningPopupBehaviour)), InlineData(typeof(FacilitiesCapacityPopupBehaviour))]
    [InlineData(typeof(PetPopupBehaviour))]
    public void LampstonesGoAfterAQuestion(Type house)
    {
        using var play = new Playing(content: RichYard.Folder);
        play.Enter();
        var (run, popups, model) = (play.Run, play.Presentation.PopupManager, play.Presentation.GameModelContext);
        while (model.PlayerModelReadOnly.Level < 9)
            model.Process(new PlayerLevelUpInput(), GameModelContext.CommandProcessorType.Server);
        run.Run(2);
        // Rising in level may bring popups of its own. They get time to appear and are closed, so
        // that they do not cover the house.
        popups.CloseAll();
        run.Run(1);
        play.Presentation.SettingsManager.SetPaymentGemConfirmationOn(true);
        // Opened by its type, because the houses of the cases have nothing else in common here.
        var popup = popups.Open(house);
        run.Run(1);
        if (house == typeof(PetPopupBehaviour))
            run.Tap("1"); // the coat is chosen first
        run.Run(.5);
        // An amount of lampstones may also be shown without being for sale; one that lies inside a
        // button is a price. It is kept for both rounds, so the popup must not replace it after a
        // no.
        var price = popup.Object.AllBelow<ResourceBehaviour>().Find(static r => r.ItemVO.IsGem && r.Object.GetAbove<Button>() != null)!;
        int Lampstones() => model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.GEM);
        int before = Lampstones();
        // The first answer declines, the second agrees. The check at the start of the second round
        // finds the old amount again, so the no has cost nothing, and asking alone does not
        // either.
        foreach (string answer in (string[])["GUI305", "GUI010"])
        {
            run.Tap(((RectTransform)price.Transform).Center);
            run.Run(.6);
            Assert.Equal((before, true), (Lampstones(), play.Has<MessagePopupBehaviour>()));
            run.Tap(LocalizationProvider.Translate(answer));
            run.Run(.6);
        }
        // Exactly one price is gone, although the button was tapped twice.
        Assert.Equal(before - price.ItemVO.Amount, Lampstones());
    }

    /// <summary>What the game has shown is what the backend has kept.</summary>
    [Fact]
    public void AnEveningInTheHousesIsThereTheNextDay()
    {
        var play = new Playing(content: RichYard.Folder);
        play.Enter();
        // The evening is played only while its moments are drawn, so the loop is needed even with
        // nothing in it.
        foreach (string _ in HousesDemonstration.Evening(play)) { }
        string here = Records(play);
        // Guards the comparison below, which two empty records would pass as well.
        Assert.Contains("\"ArtifactDefinitionId\":1", here);
        using var again = play.Reopen();
        again.Enter();
        Assert.Equal(here, Records(again));
    }

    /// <summary>
    /// Turns what the houses own into text that two sessions can be compared by. Records are
    /// written by their runtime type, so nothing a derived type adds is lost. Those with the same
    /// key keep their order, since OrderBy is stable, so a change of order shows as a difference.
    /// Points in time are cut out, and energy is left out. Materials of amount 0 are dropped, so
    /// having none and never having had any are the same. The last line is sorted as text, which
    /// puts "10 of 2" before "9 of 1".
    /// </summary>
    private static string Records(Playing play) =>
        string.Join(
            '\n',
            play.Presentation.GameModelContext.GetPlayerData()
                .Where(static r => r.Key is "facility" or "facility_slot" or "laboratory_slot" or "artifact")
                .OrderBy(static r => r.Key)
                .Select(static r =>
                    Regex.Replace(
                        System.Text.Json.JsonSerializer.Serialize(r.Value, r.Value.GetType(), Json.Options),
                        @"[\d-]+T[\d:.]+Z",
                        ""
                    )
                )
                .Append(
                    string.Join(
                        ", ",
                        play.Presentation.GameModelContext.MaterialsModelReadOnly.GetAllMaterials()
                            .Where(static m => m.Id != (int)MaterialIdEnum.ENERGY && m.Amount > 0)
                            .Select(static m => $"{m.Amount} of {m.Id}")
                            .Order()
                    )
                )
        );
}
