/*
 * Drives the pet through a whole running game and looks at the model, the scene and the popups
 * afterwards. Each test builds its own Playing and enters it; where a pet is needed, it comes by
 * taps on the FoundPet popup or by Come, which Comes builds on. Time passes only as the test lets
 * it, by Run, RunUntil or Step, so the order of pushing, running and looking is part of what is
 * tested. Two tests also work from the update phase, because there they need to act in the middle
 * of a frame.
 */
using System.Numerics;
using Quarrymoor.Art.Models.Camp;
using Quarrymoor.Art.Models.People;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Pet;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Camp;
using Quarrymoor.Scenes.Daily;
using Quarrymoor.Scenes.Spirits;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Gifts;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Pet;
using Quarrymoor.World.Location;
using Quarrymoor.World.Location.Objects;
using Quarrymoor.World.Pet;
using Quarrymoor.World.Screens;
using Xunit;

namespace Quarrymoor.Scenes.Pet;

public sealed class DelverTests
{
    /// <summary>
    /// Pushes the activation as a message, so the model has the pet without the popup and its taps.
    /// </summary>
    private static void Come(GameModelContext model, PetSessionData pet) =>
        BoardDemonstration.Push(model, "Pet:Activate", new PetActivateData(pet));

    /// <summary>It walks along, leads to the nearest stone and sits down on it, is gone in the camp and back afterwards.</summary>
    [Fact]
    public void ItLeadsToWhatIsLeft()
    {
        using var game = new Playing(content: RichYard.Folder);
        game.Enter();
        SpiritsDemonstration.TakeAllLevels(game);
        var pets = game.Presentation.PetManager;
        // Looked up anew at each call: the object is gone in the camp, and a kept reference would
        // not lead to the one that stands there after the return.
        PlayerGhostFollower Pet() => pets.GetPetSceneObject!.Get<PlayerGhostFollower>()!;

        game.Run.Run(3);
        game.Presentation.PopupManager.Open(new FoundPet());
        game.Run.Run(1);
        // Kept as a point and not as a button, so that the second tap hits the same spot whatever
        // lies there by then.
        var answer = ((RectTransform)game.Run.Shown(LocalizationProvider.Translate("GUI245")).Transform).Center;
        game.Run.Tap(answer);
        game.Run.Tap(answer); // by then another button lies there, which nobody has seen yet
        Assert.DoesNotContain(game.Host.Root.AllBelow<Label>(), static l => l.Text == LocalizationProvider.Translate("GUI255"));
        game.Run.Run(1);
        game.Run.Type("Barnaby");
        game.Run.Tap(LocalizationProvider.Translate("GUI246"));
        game.Run.Run(1);
        Assert.Equal("Barnaby", game.Presentation.GameModelContext.PetModelReadOnly.PetName);
        // Both ends count: beyond 1.3 it would lag behind, and closer than .3 it would stand in
        // the surveyor.
        Assert.InRange(Vector3.Distance(Pet().Transform.Position, Pet().TargetPlayer!.Position), .3f, 1.3f);
        // The search is on offer but not running yet, so the later check for an active one can
        // only pass through the tap on PET_SEARCH.
        Assert.True(pets.IsLastTileFinderEnabled() && !pets.IsLastTileFinderActive());
        game.Presentation.SettingsManager.SetShowPetWhenIdle(false);
        game.Run.Run(1);
        Assert.False(Pet().RotateGo!.Object.Active); // somebody does not want to see it all the time
        game.Run.Tap(LocalizationProvider.Translate("PET_SEARCH"));
        game.Run.Run(9);
        // The setting that hides it when idle is still off; a running search has to show it all
        // the same.
        Assert.True(pets.IsLastTileFinderActive() && Pet().RotateGo!.Object.Active);
        Assert.InRange(Vector3.Distance(Pet().TargetWaypoint!.Position, Pet().Transform.Position), .3f, 1);

        var place = game.Presentation.LocationInitializerManagerBehaviour!;
        place.ActionParameters.Context.Camera.Show(place.Model!, new ActionPayloadCinematicStart(), static () => { });
        Assert.False(Pet().RotateGo!.Object.Active); // a story is told without it, and cut off
        game.Presentation.LoadCamp();
        game.Run.Run(4);
        Assert.Null(pets.GetPetSceneObject);
        game.Presentation.LoadGame(game.Presentation.GameModelContext.PlayerModelReadOnly.LastVisitedLocationDefinitionId!);
        game.Run.Run(6);
        // The search begun before the camp has outlived the way there and back. As the idle
        // setting still hides it, its being visible also depends on that search.
        Assert.True(pets.IsLastTileFinderActive() && Pet().RotateGo!.Object.Active);
        // No time runs between this command and the look at the cooldown, so the 0 cannot come
        // from waiting.
        game.Presentation.GameModelContext.Process(new PetSpeedUpLtfCooldownInput(), GameModelContext.CommandProcessorType.Server);
        Assert.Equal(0, game.Presentation.GameModelContext.PetModelReadOnly.GetCooldownSecondsLeft());

        var here = game.Presentation.GameModelContext.GetCurrentLocation()!;
        foreach (var tile in here.GetAvailableIncludedInProgressTileSessionData())
            (tile.IsDestroyed, tile.IsOpened) = (true, true);
        // The flags above are written straight into the data, so a change is announced by hand.
        // One stone is enough to make the pet look again at what is left.
        var stone = here.GetTileSessionData(new("stone4x1"))!;
        game.Presentation.EventAggregator.Trigger(new LocationModel.LocationModelTileChangedEvent(stone));
        game.Run.Run(9);
        // With nothing left here it leads to a way out. A goal that is missing or no tile turns
        // into null here, so the comparison fails instead of the cast.
        Assert.Equal("out", (Pet().TargetWaypoint?.Object.Get<LocationObjectBaseBehaviour>() as ILocationTileBase)?.GetTileId().Id);
    }

    /// <summary>Before it has come its button says so.</summary>
    [Fact]
    public void WhoeverAsksForItTooSoonIsToldToWait()
    {
        using var game = new Playing();
        game.Enter();
        game.Run.Run(1);
        game.Run.Tap(LocalizationProvider.Translate("GUI310"));
        game.Run.Shown(LocalizationProvider.Translate("GUI094"));
        // No pet was pushed into this game, so the tap may only bring the notice and must not open
        // the pet's own popup.
        Assert.False(game.Has<PetPopupBehaviour>());
    }

    /// <summary>Whoever closes the card without a name meets it again at the next place; the name stands on the way to it.</summary>
    [Fact]
    public void ItIntroducesItselfUntilItHasAName()
    {
        using var game = new Playing();
        game.Enter();
        // Triggering this event by hand stands for arriving at a place, so the test can arrive
        // twice without loading anything.
        var (model, place) = (
            game.Presentation.GameModelContext,
            new LocationInitializerManagerBehaviour.LocationPresentationInitializedEvent()
        );
        // The empty PetName is what the card depends on: as long as it stays empty, the next
        // arrival brings the card again.
        Come(
            model,
            new()
            {
                Level = 1,
                PetName = "",
                ActivePetSkinDefinitionId = new(1),
                Skins = [new(new(1))],
            }
        );
        game.Run.Run(8); // in the middle of a place it would only disturb
        Assert.False(game.Has<PetDiscoveredPopupBehaviour>());
        game.Presentation.EventAggregator.Trigger(place);
        game.Run.RunUntil(game.Has<PetDiscoveredPopupBehaviour>, 10);
        game.Run.Run(1);
        game.Run.Tap(new Vector2(8, 8)); // beside it
        game.Run.Run(1);
        Assert.False(game.Has<PetDiscoveredPopupBehaviour>());
        game.Presentation.EventAggregator.Trigger(place);
        game.Run.RunUntil(game.Has<PetDiscoveredPopupBehaviour>, 10);
        // The name goes in by command while the card is open, and has to appear with its tags as
        // plain letters. If they were read as markup, a player's name could change how the text
        // looks.
        model.Process(new PetRenameInput("<b>Bo</b>"), GameModelContext.CommandProcessorType.Client);
        game.Run.Run(.5);
        game.Run.Shown("<b>Bo</b>");
    }

    /// <summary>By taps: too dear, and then, with a bit more, paid once and worn.</summary>
    [Fact]
    public void ACoatIsWornOnceItIsPaid()
    {
        using var game = new Playing();
        game.Enter();
        var (model, popups, copper) = (game.Presentation.GameModelContext, game.Presentation.PopupManager, new PetSkinId(3));
        Come(
            model,
            new()
            {
                Level = 1,
                PetName = "<b>Bo</b>",
                ActivePetSkinDefinitionId = new(1),
                Skins = [new(new(1))],
            }
        );
        game.Run.Run(1);
        popups.Open<PetPopupBehaviour>();
        game.Run.Run(1);
        game.Run.Tap("<b>Bo</b>"); // no tag
        game.Run.Tap(LocalizationProvider.Translate("PET_SKIN_3"));
        game.Run.Run(.5);
        // The first round is too poor and the second rich enough. The expected triple is (true,
        // false, false) at first: notice shown, coat neither owned nor worn. Then it is (false,
        // true, true), so that one tap both buys the coat and puts it on.
        foreach (bool isRich in new[] { false, true })
        {
            if (isRich)
                model.MaterialsModel.AddMaterial((int)MaterialIdEnum.DUST, 15, MaterialsSourceTypeEnum.GIFT);
            game.Run.Tap("12");
            game.Run.Run(1);
            Assert.Equal(
                (!isRich, isRich, isRich),
                (
                    popups.IsVisible<NotEnoughResourcesPopupBehaviour>(),
                    model.PetModelReadOnly.HasPetSkin(copper),
                    model.PetModelReadOnly.IsPetSkinActive(copper)
                )
            );
            // After the first round the notice lies open and has to go before the price is tapped
            // again; after the second there is nothing to close.
            popups.Close<NotEnoughResourcesPopupBehaviour>();
            game.Run.Run(1);
        }
        // 15 were given and the coat costs 12, so 15 - 12 = 3 remain. A payment taken in the poor
        // round, or taken twice, would not end at 3.
        Assert.Equal(3, model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.DUST));
    }

    /// <summary>Also when it changes its clothes while somebody looks.</summary>
    [Fact]
    public void ItWearsTheSameCoatInTheCamp()
    {
        using var game = new Playing().Pretend();
        game.Enter();
        var model = game.Presentation.GameModelContext;
        Come(
            model,
            new()
            {
                Level = 1,
                PetName = "Bo",
                ActivePetSkinDefinitionId = new(3),
                Skins = [new(new(3)), new(new(4))],
            }
        );
        game.Presentation.LoadCamp();
        game.Run.RunUntil(() => game.Presentation.ScreenManager.ActiveScreen == ScreenEnum.Camp, 30);
        game.Run.Run(1);
        var delver = game.Host.Root.AllBelow<CampDelver>().Single().Object.Get<Figure>()!;
        // The coat is recognised by its vertices, compared with those of a delver newly built in
        // that fur. The figure is fetched once, but its Being is read at each call, so a change of
        // mesh is seen.
        void Wears(string fur) => Assert.Equal(Moor.Delver(fur).Mesh.Vertices, delver.Being.Mesh.Vertices);
        Wears("copper");
        // Skin 4 is owned already, so this only changes clothes. No time runs before the next
        // look: the figure has to follow the model at once.
        model.Process(new PetActivateSkinInput(new(4)), GameModelContext.CommandProcessorType.Client);
        Wears("midnight");
    }

    /// <returns>whether it offers its help now</returns>
    private static Func<bool> Comes(Playing game)
    {
        var pet = new PetSessionData
        {
            Level = 1,
            PetName = "Bo",
            ActivePetSkinDefinitionId = new(1),
            Skins = [new(new(1))],
        };
        Come(game.Presentation.GameModelContext, pet);
        // Only what stands before the first line break is searched for, at the start of a label,
        // so the rest of the text does not matter.
        string words = LocalizationProvider.Translate("PET_INVITES").Split('\n')[0];
        // Goes through the labels anew at each call, so the same function can wait for the
        // invitation and for its end.
        return () => game.Host.Root.AllBelow<Label>().Exists(l => l.Text.StartsWith(words, StringComparison.Ordinal));
    }

    /// <summary>A notice hangs at the same place, and goes sooner.</summary>
    [Fact]
    public void ItsInvitationMakesRoomForANotice()
    {
        using var game = new Playing().Pretend();
        game.Enter();
        var notice = game.Host.Root.AllBelow<BannerBehaviour>().First().Get<Group>()!;
        var invites = Comes(game);
        game.Run.RunUntil(invites);
        // The honour brings up the notice, whose Alpha tells its state: at 1 it is fully there and
        // the invitation must have gone, at 0 it has left the place free again.
        BoardDemonstration.WinHonour(game.Presentation.GameModelContext);
        game.Run.RunUntil(() => notice.Alpha == 1);
        Assert.False(invites());
        game.Run.RunUntil(() => notice.Alpha == 0);
        // The invitation was only put aside: it has to return by itself within 2 seconds, without
        // another visit.
        game.Run.RunUntil(invites, 2);
    }

    /// <summary>
    /// The invitation ends by itself within 12 seconds. Going to the camp and back brings it once
    /// more, so it belongs to the visit and is not used up by the first one.
    /// </summary>
    [Fact]
    public void ItInvitesForAMomentAtEachVisit()
    {
        using var game = new Playing().Pretend();
        game.Enter();
        var invites = Comes(game);
        game.Run.RunUntil(invites);
        game.Run.RunUntil(() => !invites(), 12);
        game.Presentation.LoadCamp();
        game.Run.RunUntil(() => game.Presentation.ScreenManager.ActiveScreen == ScreenEnum.Camp, 30);
        game.Run.Run(1);
        game.Presentation.VisitLastLocation();
        game.Run.RunUntil(invites, 30);
        game.Run.RunUntil(() => !invites(), 12);
    }

    /// <summary>It can dig in one place at a time: whoever wakes it elsewhere pays nothing, and is told so.</summary>
    [Theory, InlineData(1, true), InlineData(0, false)]
    public void NobodyPaysForADelverThatDigsElsewhere(int activations, bool isElsewhere)
    {
        using var game = new Playing(expectsErrors: true); // the backend knows nothing of the lampstones
        game.Enter();
        var (model, popups) = (game.Presentation.GameModelContext, game.Presentation.PopupManager);
        // With one activation at the server's present time the pet counts as digging, though not
        // on the island the player stands on; with 0 activations it is free to be woken here.
        Come(
            model,
            new()
            {
                Level = 1,
                PetName = "Bo",
                LtfActivations = activations,
                LtfActivatedAt = game.Presentation.ServerTime,
                ActivePetSkinDefinitionId = new(1),
                Skins = [new(new(1))],
            }
        );
        model.MaterialsModel.AddMaterial((int)MaterialIdEnum.GEM, 50, MaterialsSourceTypeEnum.GIFT);
        // Read after the gift, so the comparison below shows just what the purchase took, whatever
        // the game began with.
        int had = model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.GEM);
        game.Run.Run(1);
        var search = game.Host.Root.AllBelow<LastTileFinderButtonBehaviour>()[0].Object;
        Assert.Null(search.GetBelow<MultiMaterialBuyButtonBehaviour>()); // beside the button it would hide a part of the place
        // This press only brings out the buy button, which exists after the next Step; the press
        // on that one is the purchase.
        search.Get<Button>()!.OnSubmit();
        game.Run.Step();
        search.GetBelow<MultiMaterialBuyButtonBehaviour>()!.Button.OnSubmit();
        game.Run.Step(2);
        // For a pet that digs elsewhere the notice shows and the gems stay as they were. For a
        // free one there is no notice and the amount has changed, which also proves that the
        // button does charge.
        Assert.Equal(
            (isElsewhere, isElsewhere),
            (popups.IsVisible<PetExhaustedPopupBehaviour>(), model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.GEM) == had)
        );
        if (!isElsewhere)
            Assert.Null(search.GetBelow<MultiMaterialBuyButtonBehaviour>()); // it rests again: a hurried second tap must not pay for that
    }

    /// <summary>While it leads to as many finds as it can, waking it would bring nothing; after the first of them it would.</summary>
    [Fact]
    public void NobodyPaysForWhatItDoesAlready()
    {
        using var game = new Playing().Pretend();
        game.Enter();
        Comes(game);
        game.Run.Run(1);
        var island = game.Presentation.GameModelContext.MapModel.GetMapIslandData(
            game.Presentation.PetManager.GetMapIslandData()!.MapIslandDefinitionId
        )!;
        var search = game.Host.Root.AllBelow<LastTileFinderButtonBehaviour>()[0].Object;
        // Here a single press wakes it: the island is marked as activated without a buy button in
        // between.
        search.Get<Button>()!.OnSubmit();
        game.Run.Step(2);
        Assert.True(island.IsLtfActivated);
        // In the first round no find has been made, so a press must offer nothing to buy. The
        // progress added at its end counts as the first find, and in the second round the same
        // press must bring the offer.
        foreach (bool isWorthIt in new[] { false, true })
        {
            search.Get<Button>()!.OnSubmit();
            game.Run.Step(2);
            Assert.Equal(isWorthIt, search.GetBelow<MultiMaterialBuyButtonBehaviour>() != null);
            island.AddDestroyableTileProgress();
        }
    }

    /// <summary>Of the two ways out of the moor one leads to a yard where nothing is left, and the other where nobody was.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void WhenNothingIsLeftItLooksElsewhereUntilSomebodyLeaves(bool leaves)
    {
        // The backend gets a clock of its own, so its answers can be held back while the game runs
        // on.
        var backend = new SlowClock();
        using var game = new Playing(backendClock: backend);
        game.Enter();
        var (model, pets, moor) = (game.Presentation.GameModelContext, game.Presentation.PetManager, new LocationId(TestContent.Moor));
        Come(
            model,
            new()
            {
                Level = 1,
                PetName = "Bo",
                ActivePetSkinDefinitionId = new(1),
                Skins = [new(new(1))],
            }
        );
        game.Presentation.VisitLocation(moor);
        // The former place can still be the current one for a while, so the id is checked too, and
        // then whether the new one is ready.
        game.Run.RunUntil(
            () =>
                game.Presentation.LocationInitializerManagerBehaviour is { } place
                && place.GetLocationId() == moor
                && place.IsLocationInitialized(),
            30
        );
        game.Run.Run(1);
        // If the moor had something left, the pet would stay here; if the yard had, the way there
        // would do as well. With both emptied, only the way called "out" remains as an answer.
        foreach (string done in new[] { TestContent.Yard, TestContent.Moor })
        foreach (var tile in model.GetLocation(new(done))!.GetAvailableIncludedInProgressTileSessionData())
            (tile.IsDestroyed, tile.IsOpened) = (true, true);
        bool isSearching = false;
        void Activate()
        {
            // Takes itself off first, so it runs once. The clock is held before the command goes
            // out; otherwise the answer could arrive before isSearching is read.
            game.Host.Off(Phase.Update, Activate);
            backend.IsHeld = true;
            model.Process(
                new PetActivateLtfInput(pets.GetMapIslandData()!.MapIslandDefinitionId),
                GameModelContext.CommandProcessorType.Client
            );
            isSearching = pets.IsLastTileFinderActive() && pets.IsSearchingForTiles();
        }
        game.Host.On(Phase.Update, Activate);
        game.Run.Step();
        Assert.True(isSearching);
        // The player leaves while the answer is still held, so it comes in when the place that
        // asked for it is gone.
        if (leaves)
            game.Presentation.LoadCamp();
        backend.IsHeld = false;
        game.Run.RunUntil(() => !pets.IsSearchingForTiles(), 20); // the backend answers in real time
        game.Run.Run(6);
        Assert.False(pets.IsSearchingForTiles());
        // In the camp there is no pet object, and the chain ends in null. That is the expected
        // goal for whoever left; whoever stayed is led to "out".
        var goal = pets.GetPetSceneObject?.Get<PlayerGhostFollower>()!.TargetWaypoint?.Object.Get<LocationObjectBaseBehaviour>();
        Assert.Equal(leaves ? null : "out", (goal as ILocationTileBase)?.GetTileId().Id);
    }

    /// <summary>Each answer asks for the time first: while it is held, none comes.</summary>
    private sealed class SlowClock : TimeProvider
    {
        /// <summary>
        /// Written by the test and read wherever the backend asks for the time; volatile makes a
        /// waiting thread see the release.
        /// </summary>
        public volatile bool IsHeld;

        public override DateTimeOffset GetUtcNow()
        {
            // Waits 5000 milliseconds at most and then answers anyway, so a clock that stays held
            // delays the backend but cannot block it for good.
            SpinWait.SpinUntil(() => !IsHeld, 5000);
            return base.GetUtcNow();
        }
    }

    /// <summary>It asks about a place without going there; the next visit is as if nobody had.</summary>
    [Fact]
    public void ItKnowsWhatIsLeftElsewhere()
    {
        using var game = new Playing();
        game.Enter();
        var (model, there) = (game.Presentation.GameModelContext, new LocationId(TestContent.Moor));
        // The second id belongs to no place. Asking for it must end without an exception too, and
        // a missing location counts as not known, because null > 0 is false.
        foreach (var (id, isKnown) in new[] { (there, true), (new("nowhere"), false) })
        {
            Task? asked = null;
            // Runs at each update until it is taken off; ??= keeps the first task, so only one
            // download is started.
            void Ask() => asked ??= game.Presentation.LocationInitializerManagerBehaviour!.DownloadLocationSessionData(id, default);
            game.Host.On(Phase.Update, Ask);
            // A failed task is completed as well, so an error ends the wait and then shows up as
            // Exception in the comparison.
            game.Run.RunUntil(() => asked is { IsCompleted: true }, 20);
            game.Host.Off(Phase.Update, Ask);
            Assert.Equal(
                (null, isKnown),
                (asked!.Exception, model.GetLocation(id)?.GetAvailableIncludedInProgressTileSessionData().Count > 0)
            );
        }
        game.Presentation.VisitLocation(there);
        game.Run.RunUntil(
            () =>
                game.Presentation.LocationInitializerManagerBehaviour is { } place
                && place.GetLocationId() == there
                && place.IsLocationInitialized(),
            30
        );
        // The question has already put this location into the model; the visit must still set it
        // up fully and not take it for ready.
        Assert.True(model.GetCurrentLocation()!.IsInitialized);
    }
}
