/*
 * Checks the counters, rewards, timers, markers, bubbles and hints that lie over a place, by
 * playing a place in a host without a window. The constructor sets up host and place anew for each
 * test. The tests then change the models or add small canvases of their own, let the host run and
 * read back texts, positions and colours. Many assertions hold only during one stretch of an
 * animation, so the lengths of the runs before them are part of what is checked.
 */
using System.Numerics;
using Quarrymoor.Art;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Surveys;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Location;
using Quarrymoor.Ui.Bag;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Gifts;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Map;
using Quarrymoor.Ui.Markers;
using Quarrymoor.Ui.Marks;
using Quarrymoor.Ui.Messages;
using Quarrymoor.Ui.Popups;
using Quarrymoor.Ui.Quests;
using Quarrymoor.Ui.Tutorial;
using Quarrymoor.World.Cinematics;
using Quarrymoor.World.Interface;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Location.Actors;
using Quarrymoor.World.Markers;
using Xunit;
using static Quarrymoor.Ui.Tutorial.TutorialHandBehavior;

namespace Quarrymoor.Scenes.Hud;

public sealed class HudTests : IDisposable
{
    private readonly HeadlessHost _run = new();
    private readonly LocationPlay _play;

    public HudTests()
    {
        ArtCatalogue.AddTo(_run.Host, TestContent.Folder);
        // The 35 of material 3 are the energy that SpentEnergyIsCountedDownAndDrained starts from.
        // Gems and good word are not in the stock, so tests that need them add them first.
        _play = new LocationPlay(
            _run.Host.Create("Test"),
            TestContent.Yard,
            materials: """{"MaterialDefinitionId":3,"Amount":35},{"MaterialDefinitionId":10002,"Amount":7}"""
        );
        _play.HearOut(_run);
    }

    public void Dispose() => _run.Dispose();

    private static ItemVO Coins(int amount) => new(MaterialIdEnum.COINS, amount);

    private MarkerManager Markers => _play.Context.MarkerManager;

    /// <summary>
    /// With isWorld false the position is a point on the screen, otherwise a point in the place.
    /// </summary>
    private T Mark<T>(Vector3 at, bool isWorld = false)
        where T : MarkerBaseBehaviour => Markers.CreateMarker<T>(at, isWorld, MarkerManager.MarkerLayer.TOP);

    /// <summary>
    /// Builds a counter on a canvas of its own, so two calls give two counters for the same
    /// material, which FindsFlyToWhatIsNearestToThePlayer needs. The canvas callback sets the
    /// result before the steps run. The kind of counter follows the material: for ENERGY it can be
    /// cast to EnergyCounterBehaviour.
    /// </summary>
    private PlayerCounterBehaviour Counter(MaterialIdEnum material)
    {
        PlayerCounterBehaviour counter = null!;
        _run.Host.Create("Counters").AddCanvas("Counters", 0, ui => counter = ui.PlayerCounter(material, Resource.Lunch));
        _run.Step(2);
        return counter;
    }

    // ---- counters

    /// <summary>Whatever is gained while a popup stands is shown once, when it has gone.</summary>
    [Fact]
    public void TheGoodWordIsCountedWhenNothingLiesOverIt()
    {
        FameCounterBehaviour counter = null!;
        _run.Host.Create("Map").AddCanvas("Map", 0, ui => counter = ui.FameCounter(Place.At(0, 0, 200, 56)));
        counter.AutoHide = true;
        _run.Step(2);
        Assert.False(counter.Holder.Active);
        var materials = (MaterialsModel)_play.Model.MaterialsModelReadOnly;
        var popups = _play.Context.PopupManager;
        popups.Open(new Message("GUI094", "GUI015"));
        // A gain of another material, which must not add to the good word.
        materials.AddMaterial(MaterialIdEnum.COINS, 1, MaterialsSourceTypeEnum.PRICE_PROCESS);
        // Three gains of 2 while the popup stands: they have to come out as one 6 and not as three
        // showings.
        for (int i = 0; i < 3; i++)
            materials.AddMaterial(MaterialIdEnum.FAME, 2, MaterialsSourceTypeEnum.PRICE_PROCESS);
        _run.Step(60);
        Assert.Equal(("0", false), (counter.Text.Text, counter.Holder.Active));
        popups.CloseAll();
        // The popup takes a while to go after CloseAll, so the count of steps starts when nothing
        // is visible any more.
        _run.RunUntil(() => !popups.IsAnyVisibleInstance());
        _run.Step(31);
        Assert.Equal(("6", true), (counter.Text.Text, counter.Holder.Active));
        counter.InfoButton.OnSubmit();
        Assert.IsType<MapInfoPopupBehaviour>(popups.GetActualInstance());
    }

    [Fact]
    public void WhatACinematicHidesStaysHiddenForOtherReasons()
    {
        var (holder, first, second) = (_run.Host.Create("Hides"), _run.Host.Create("First"), _run.Host.Create("Second"));
        holder.Add<HideOnCinematicsBahaviour>(h => h.HideElementsOnCinematics.AddRange([first, second]));
        // This object is off for a named reason of its own. ShowUI takes back what HideUI did and
        // leaves that reason standing, so the object must not come on with the first one.
        second.SetActive(false, "nothing to tell");
        _play.Context.IngameManager.HideUI(HideUISourceType.MAP, stripes: false);
        _run.Step();
        Assert.Equal((false, false), (first.Active, second.Active));
        _play.Context.IngameManager.ShowUI(HideUISourceType.MAP);
        _run.Step();
        Assert.Equal((true, false), (first.Active, second.Active));
    }

    [Fact]
    public void SpentEnergyIsCountedDownAndDrained()
    {
        var counter = (EnergyCounterBehaviour)Counter(MaterialIdEnum.ENERGY);
        Assert.Equal(("35 / 60", 35 / 60f), (Letters(counter), counter.Frame.Bar!.Value));
        ((MaterialsModel)_play.Model.MaterialsModelReadOnly).RemoveMaterial(
            MaterialIdEnum.ENERGY,
            6,
            MaterialsSourceTypeEnum.PRICE_PROCESS
        );
        // Three steps are enough for the main bar to jump to (35 - 6) / 60, while the number and
        // the second bar still lag behind.
        _run.Step(3);
        Assert.Equal(29 / 60f, counter.Frame.Bar.Value);
        // The second bar holds the part just spent, at most 6 / 60 = .1, and shrinks to 0 from
        // there. The lower bound makes sure that it has hardly begun.
        Assert.InRange(counter.DecrementBar.Value, .05f, .1f);
        Assert.NotNull(counter.Object.Find("Taken"));
        _run.Run(.3);
        // Takes the two digits before the slash. Anything from 30 to 34 proves that the number is
        // on its way from 35 to 29 and has reached neither end.
        Assert.InRange(int.Parse(Letters(counter)[..2]), 30, 34);
        _run.Run(1);
        Assert.Equal(("29 / 60", 0), (Letters(counter), counter.DecrementBar.Value));
    }

    /// <summary>What is read, without the tags.</summary>
    private static string Letters(PlayerCounterBehaviour counter) =>
        string.Concat(counter.Frame.Number.Layout.Letters.ToArray().Take(counter.Frame.Number.Count).Select(l => l.Character));

    [Fact]
    public void ARewardShowsWhatThereIsAndDoublesWhatCanBeDoubled()
    {
        RewardsPanelBehaviour panel = null!;
        _run.Host.Create("Reward").AddCanvas("Reward", 0, ui => panel = ui.Rewards(Place.Center(600, 128)));
        // Amounts of 0 and below get no entry, so four items leave two: the 5 coins and the 3 of
        // good word. The coins carry the ×2 and the good word doesn't.
        panel.Init([Coins(0), Coins(5), new(MaterialIdEnum.FAME, 3), Coins(-1)], marksDoubleable: true);
        Assert.Equal(
            [true, false],
            panel.Object.AllBelow<ResourceBehaviour>().Select(static r => r.Object.AllBelow<Label>().Exists(static l => l.Text == "×2"))
        );
        // Doubles the marked entry alone: 5 becomes 10 and 3 stays 3.
        panel.AnimateAmountOfDoubleableItems();
        _run.Run(1);
        Assert.Equal(["10", "3"], panel.Object.AllBelow<ResourceBehaviour>().Select(r => r.TextLabel.Text));
    }

    /// <summary>Wool lies on an island that the player knows; the next tap anywhere puts the bubble away.</summary>
    [
        Theory,
        InlineData(ItemType.Material, 5, "<b>Good word</b>\nWhat people say"),
        InlineData(ItemType.Material, 101, "<b>Heather wool</b>\nThe sheep are gone. The wool stayed.\nFound in: Gatehouse Yard"),
        InlineData(ItemType.ArtifactPart, 8, "<b>The clockwork mole</b>\nThe left paw."),
        InlineData(ItemType.Facility, 1, "<b>Bucket</b>\nIt has been to the bottom and back."),
        InlineData(ItemType.Spirit, 2, "<b>"),
        InlineData(ItemType.PetSkin, 6, "<b>Delver</b>\nFestival")
    ]
    public void ATappedRewardSaysWhatItIs(ItemType type, int value, string text)
    {
        // Makes the yard part of a discovered island, so that the text for the wool can name it as
        // the place where it is found.
        _play.Model.MapModel.DiscoverIslandOf(new(TestContent.Yard));
        _play.Model.MapModel.GetMapIslandData(new(1))!.LocationDefinitionId = new(TestContent.Yard);
        // The amount 7 is there to be tapped: the loop finds the reward by that text.
        var popup = _play.Context.PopupManager.Open(new MissingPrice(new([new(type, value, 7)])));
        _run.Run(1);
        // A second tap on the same reward must leave a bubble standing too, and not merely switch
        // the first one off.
        for (int i = 0; i < 2; i++)
        {
            _run.Tap("7");
            var tip = popup.Object.GetBelow<ItemTipBehaviour>()!;
            // Compares just the beginning, so a case may give as little as the opening tag when
            // the rest of the text doesn't matter.
            Assert.StartsWith(text, tip.Object.GetBelow<Label>()!.Text);
        }
        _run.Tap(new Vector2(640, 100));
        _run.Step(2);
        Assert.Null(popup.Object.GetBelow<ItemTipBehaviour>());
    }

    /// <summary>
    /// What was found counts when it has flown to its counter; a counter that nobody needed yet comes with its first find.
    /// </summary>
    [Fact]
    public void CountersWaitForTheCoins()
    {
        var materials = (MaterialsModel)_play.Model.MaterialsModelReadOnly;
        // The gems are brought to exactly what the game gives at its start. Such a stock alone is
        // no reason to show the counter, which is why Seen finds none at first.
        int first = _play.Model.Definitions.GetGameStartDefinition().Rewards!.Value.GetMaterialAmount((int)MaterialIdEnum.GEM);
        materials.AddMaterial(MaterialIdEnum.GEM, first, MaterialsSourceTypeEnum.PICKUP);
        _run.Step(2);
        // Marks the counter as not seen yet. This has to come before the Hud is built, so that the
        // Hud starts without it.
        _play.Context.PrefsManager.SetBool("COUNTER_SEEN_2", false);
        Stack hud = null!;
        _run.Host.Create("Hud").AddCanvas("Hud", 0, ui => hud = ui.Hud());
        PlayerCounterBehaviour? Seen(MaterialIdEnum material) =>
            hud.Object.AllBelow<PlayerCounterBehaviour>().Find(c => c.MaterialId == material);
        Assert.Null(Seen(MaterialIdEnum.GEM));
        materials.AddMaterial(MaterialIdEnum.GEM, 3, MaterialsSourceTypeEnum.PICKUP, new(new Vector3(5, 0, 5), isWorldPosition: true));
        // The find is still flying: the counter has appeared but shows the old amount. After
        // another 1.5 the 3 have landed and are counted.
        _run.Run(1.4);
        Assert.Equal($"{first}", Letters(Seen(MaterialIdEnum.GEM)!));
        _run.Run(1.5);
        Assert.Equal($"{first + 3}", Letters(Seen(MaterialIdEnum.GEM)!));
        materials.AddMaterial(MaterialIdEnum.GEM, 5, MaterialsSourceTypeEnum.PICKUP, new(new Vector3(5, 0, 5), isWorldPosition: true));
        _run.Step(2);
        // The model now holds first + 3 + 5 - (first + 6) = 2, but 5 of the gems are still in the
        // air. Taking those off would give 2 - 5 = -3, so the counter has to stop at 0 and reach 2
        // when they land.
        materials.RemoveMaterial(MaterialIdEnum.GEM, first + 6, MaterialsSourceTypeEnum.PRICE_PROCESS); // some of it still flies
        _run.Run(1.2);
        Assert.Equal("0", Letters(Seen(MaterialIdEnum.GEM)!));
        _run.Run(2);
        Assert.Equal("2", Letters(Seen(MaterialIdEnum.GEM)!));
    }

    /// <summary>Also whoever has saved up much reads all their counters in a tall window.</summary>
    [Fact]
    public void LargeNumbersFitIntoATallWindow()
    {
        var materials = (MaterialsModel)_play.Model.MaterialsModelReadOnly;
        // Five digits for both counters make the row wide enough to put the tall window to the
        // test.
        foreach (var material in new[] { MaterialIdEnum.COINS, MaterialIdEnum.GEM })
            materials.AddMaterial(material, 12345, MaterialsSourceTypeEnum.PICKUP);
        _run.Host.Get<Application>().Resize(new(720, 1280), false);
        Stack hud = null!;
        _run.Host.Create("Hud").AddCanvas("Hud", 0, ui => hud = ui.Hud());
        _run.Run(3);
        Span<Vector2> corners = stackalloc Vector2[4];
        var last = hud.Object.AllBelow<PlayerCounterBehaviour>().Find(c => c.MaterialId == MaterialIdEnum.GEM)!;
        ((RectTransform)last.Transform).GetCorners(corners);
        // Both bounds count: beyond 720 the counter would run out of the window, and below 690 it
        // would stay short of the edge.
        Assert.InRange(corners[2].X, 690, 720);
    }

    /// <summary>Red is the price that is too high, not the label that once showed one.</summary>
    [Fact]
    public void APriceThatCanBePaidIsNotRedAnyMore()
    {
        ResourceBehaviour price = null!;
        _run.Host.Create("Price").AddCanvas("Price", 0, ui => price = ui.Price(Place.Center(100, 40)));
        price.Init(Coins(900), showAmount: true);
        // Read between Init and SetNotEnoughColor, because this is the colour that the second Init
        // has to bring back to the same label.
        var plain = price.TextLabel.Style.Color;
        price.SetNotEnoughColor();
        Assert.Equal(Inks.TooDear, price.TextLabel.Style.Color);
        price.Init(Coins(5), showAmount: true);
        Assert.Equal(plain, price.TextLabel.Style.Color);
    }

    // ---- where finds fly to

    [Fact]
    public void FindsFlyToWhatIsNearestToThePlayer()
    {
        var loot = _play.Context.LootFloatManager;
        Vector3 Of(ItemVO item) => loot.GetLootTargetPosition(item);
        ItemVO word = new(MaterialIdEnum.FAME, 1);
        // No counter for the good word is on the screen here, so asking for a target puts one on
        // the canvas of hidden counters.
        var hidden = Of(word);
        Assert.Equal(1, Hidden());
        _run.Run(1.5);
        Assert.Equal(hidden, Of(word));
        // 1.5 + 1.9 = 3.4 after the first question, and 1.9 after the second, the hidden counter
        // still stands. 1.3 later it has been cleared away.
        _run.Run(1.9);
        Assert.Equal(1, Hidden());
        _run.Run(1.3);
        Assert.Equal(0, Hidden());

        // Changes to the empty screen, so that the two counters made below are the ones that coins
        // can fly to.
        _play.Context.ScreenManager.ShowScreen(ScreenEnum.Empty);
        // An artifact part has no counter, so this is the place that finds go to when nothing
        // fits. Coins must end up there too once both of their counters are off.
        var anywhere = Of(new(ItemType.ArtifactPart, 1, 1));
        var (first, second) = (Counter(MaterialIdEnum.COINS), Counter(MaterialIdEnum.COINS));
        // Moves the second counter aside: at the same place the assertions couldn't tell the two
        // apart.
        second.Transform.LocalPosition += new Vector3(300, 0, 0);
        Vector3 Medal(PlayerCounterBehaviour c) => new(c.Frame.Medal.Rect.Center, 0);
        // Of two counters that fit, the later one wins; when it goes inactive, the target falls
        // back to the earlier one.
        Assert.Equal(Medal(second), Of(Coins(1)));
        second.Object.Active = false;
        Assert.Equal(Medal(first), Of(Coins(1)));
        first.Object.Active = false;
        Assert.Equal(anywhere, Of(Coins(1)));

        var popup = _play.Context.PopupManager.Open<BagPopupBehaviour>();
        PlayerCounterBehaviour inside = null!;
        // A counter inside an open popup is a target for coins, although the ones on the screen
        // below are off by now.
        popup.Object.With(ui => inside = ui.PlayerCounter(MaterialIdEnum.COINS, Resource.Tallies, Place.Center(0, 56)));
        Assert.Equal(Medal(inside), Of(Coins(1)));
        popup.OnClosePopup();
        Assert.NotEqual(Medal(inside), Of(new(MaterialIdEnum.GEM, 1)));

        // Counts what stands on the canvas for hidden counters. First throws if there is no such
        // canvas, so this is called after Of has asked for a target.
        int Hidden() =>
            _run.Host.Get<Canvases>().All.First(c => c.Object.Name == "Hidden counters").Object.AllBelow<PlayerCounterBehaviour>().Count;
    }

    [Fact]
    public void AFindHopsFliesAndArrivesOnce()
    {
        var arrived = new List<ItemVO>();
        _play.Context.EventAggregator.Register<ResourceBehaviour.ResourceArrivedToUIElement>(e => arrived.Add(e.Item));
        // An amount of 0 leaves no marker, while -5 does, so two of the three markers remain
        // below.
        Mark<LootMarkerBehaviour>(default).Init(Coins(0));
        Mark<LootMarkerBehaviour>(default).Init(Coins(-5));
        var broken = Mark<LootMarkerBehaviour>(default);
        broken.Init(Coins(2));
        Assert.Equal(2, Markers.GetMarkers<LootMarkerBehaviour>().Count);
        // After 1.1 both finds are still on their way, and after 1.9 both have arrived, once each
        // and in the order in which they began.
        _run.Run(1.1);
        Assert.Empty(arrived);
        _run.Run(.8);
        Assert.Equal([Coins(-5), Coins(2)], arrived);
        Assert.Empty(Markers.GetMarkers<LootMarkerBehaviour>());

        // The 25 coins are split into ten finds, which adds ten arrivals to the two from before:
        // 12.
        Mark<MultiLootMarkerBehaviour>(default).Init(Coins(25));
        _run.Run(1);
        Assert.Equal(12, arrived.Count);

        // A whole reward is shown for a while before it lets go: nothing has arrived after 1, and
        // after 2.5 the two coins and the gem have made three arrivals, 12 + 3 = 15.
        Mark<SpecialLootMarkerBehaviour>(new(640, 360, 0)).Init([Coins(2), new(MaterialIdEnum.GEM, 1)]);
        _run.Run(1);
        Assert.Equal(12, arrived.Count);
        _run.Run(1.5);
        Assert.Equal(15, arrived.Count);
        // Bubbles belong to the place and may stay; every marker made here must have removed
        // itself.
        Assert.DoesNotContain(Markers.GetMarkers<MarkerBaseBehaviour>(), m => m is not SpeechBubbleMarkerBehaviour);
    }

    [Fact]
    public void OnlyWhatComesFromSomewhereFlies()
    {
        var materials = (MaterialsModel)_play.Model.MaterialsModelReadOnly;
        // Without a position to come from, the coins are just added to the stock and no marker
        // appears. The single marker below is that of the gems.
        materials.AddMaterial(MaterialIdEnum.COINS, 1, MaterialsSourceTypeEnum.PICKUP);
        materials.AddMaterial(MaterialIdEnum.GEM, 2, MaterialsSourceTypeEnum.PICKUP, new(new Vector3(5, 0, 5), isWorldPosition: true));
        // Two steps are enough for the marker to exist, and it still lies exactly over the spot in
        // the place where the gems came from.
        _run.Step(2);
        var find = Assert.Single(Markers.GetMarkers<LootMarkerBehaviour>());
        Assert.Equal(_play.OnScreen(5, 5), new Vector2(find.Transform.Position.X, find.Transform.Position.Y));
    }

    // ---- what runs out

    [Fact]
    public void AQuestionIsOfferedAsLongAsItIsOpen()
    {
        var surveys = (SurveyModel)_play.Model.SurveyModelReadOnly;
        ((MaterialsModel)_play.Model.MaterialsModelReadOnly).AddMaterial(101, 1, MaterialsSourceTypeEnum.PICKUP); // it hangs on the bag
        _run.Step(2);
        // The button is there from the start but switched off, so the search has to include
        // inactive objects.
        var button = Assert.Single(_run.Host.Root.AllBelow<SurveyButtonBehaviour>(inactive: true));
        Assert.False(button.Object.Active);
        // The button must react to the new survey at once, without a step. The 2.5 seconds left
        // are shown rounded down, with a no-break space before the unit.
        surveys.AddSurvey(new() { DefinitionId = new(1), ExpiredAt = _play.Context.ServerTime.AddSeconds(2.5) });
        Assert.Equal((true, "2\u00A0s"), (button.Object.Active, button.Object.GetBelow<Label>()!.Text));
        _run.Run(3);
        Assert.False(button.Object.Active);
    }

    /// <summary>
    /// A timer shows its two largest units and drops the rest: 604740 s is 6 days, 23 hours and 59
    /// minutes, and the minutes are left out. The odd half seconds leave room for a little time to
    /// pass before the text is compared.
    /// </summary>
    [Theory]
    [InlineData(604740, "6 d 23 h")]
    [InlineData(7500.5, "2 h 5 m")]
    [InlineData(65.5, "1 m 5 s")]
    [InlineData(0, "0 s")]
    public void ATimerCountsDownBlinksAndRingsOnce(double left, string shown)
    {
        int rings = 0;
        Label label = null!;
        _run.Host.Create("Timer").AddCanvas("Timer", 0, ui => label = ui.Label("", Styles.Number, Place.Center(200, 50)));
        var timer = label.Object.Add<TimerBehaviour>(t => t.Label = label);
        timer.Init(_play.Context.ServerTime.AddSeconds(left), onCountdown: () => rings++);
        // Init sets the text itself, before any step. With no time left it also rings within Init,
        // so that case already has one ring here.
        Assert.Equal((shown.Replace(' ', '\u00A0'), left == 0 ? 1 : 0), (label.Text, rings));
        // 30 seconds are below the threshold of 60, so the timer blinks from the start. This Init
        // replaces the former end, and the test doesn't wait for the new one, so it adds no ring.
        timer.Init(_play.Context.ServerTime.AddSeconds(30), onCountdown: () => rings++, blinkingThreshold: 60);
        // Keeps a colour only when it differs from the last one. The 58 steps have to give exactly
        // two changes: blinking colour, ink and blinking colour again.
        var colors = new List<Vector4> { label.Style.Color };
        for (int i = 0; i < 58; i++)
        {
            _run.Step();
            if (label.Style.Color != colors[^1])
                colors.Add(label.Style.Color);
        }
        Assert.Equal([timer.BlinkingColor, Inks.Ink, timer.BlinkingColor], colors);
        // An end that is already reached rings once, and the 40 steps after it must not ring
        // again: 2 rings in all for the case of 0, otherwise 1. The label must also go back to
        // ink, although it was blinking.
        timer.Init(_play.Context.ServerTime, onCountdown: () => rings++);
        _run.Step(40);
        Assert.Equal((left == 0 ? 2 : 1, Inks.Ink), (rings, label.Style.Color));
    }

    /// <summary>Other screens sleep while somebody changes the language.</summary>
    [Fact]
    public void ATimerThatWasAwaySpeaksTheNewLanguage()
    {
        Label label = null!;
        _run.Host.Create("Timer").AddCanvas("Timer", 0, ui => label = ui.Label("", Styles.Number, Place.Center(200, 50)));
        // The 59 minutes left out of "6 d 23 h" keep the figures the same during the test, so a
        // different text can come only from the language.
        label.Object.Add<TimerBehaviour>(t => t.Label = label).Init(_play.Context.ServerTime.AddSeconds(604740));
        _run.Step();
        string before = label.Text;
        // Has to be off before the language changes: the timer must catch up when it comes back,
        // even though its figures have stayed the same.
        label.Object.Active = false;
        _play.Context.SettingsManager.SetLanguage("DE", save: false);
        label.Object.Active = true;
        _run.Step(2);
        Assert.NotEqual(before, label.Text);
        // Puts English back, as other tests compare English texts.
        _play.Context.SettingsManager.SetLanguage("EN", save: false);
    }

    // ---- markers

    [Fact]
    public void MarkersFollowTheirOwners()
    {
        var owner = _run.Host.Create("Owner");
        owner.Transform.Position = new(5, 0, 5);
        // This marker hangs on a transform and moves with it; the other two are given fixed
        // points, one on the screen and one in the place.
        var above = Markers.CreateMarker<RequirementMarkerBehaviour>(owner.Transform, true, MarkerManager.MarkerLayer.TOP);
        var below = Mark<RequirementMarkerBehaviour>(new(0, 1, 0));
        // Three units behind the camera. Projected plainly, such a point could turn up mirrored in
        // the picture, so the marker has to be put far out to the left.
        var behind = Mark<RequirementMarkerBehaviour>(
            _play.View.Camera.Transform.Position - _play.View.Camera.Transform.Forward * 3,
            isWorld: true
        );
        _run.Step();
        Assert.Equal(_play.OnScreen(5, 5).X, above.Transform.Position.X, 1);
        Assert.True(above.Object.Index < below.Object.Index);
        Assert.True(behind.Transform.Position.X < -1000);
        // A marker goes off and on with its owner, one step after the change.
        owner.Active = false;
        _run.Step();
        Assert.False(above.Object.Active);
        owner.Active = true;
        _run.Step();
        Assert.True(above.Object.Active);
        // Switches off the tree above the markers and not the markers themselves, hence
        // ActiveInTree.
        Markers.SetActive(false);
        Assert.False(Markers.IsActive || below.Object.ActiveInTree);
        Markers.SetActive(true);
        // Requirement markers remove themselves; by now their time is up.
        _run.Run(5.1);
        Assert.Empty(Markers.GetMarkers<RequirementMarkerBehaviour>());
        // The marker has already gone by itself. Destroying it once more must not throw.
        Markers.DestroyMarker(above);
    }

    // ---- bubbles over heads

    [Fact]
    public void WhatIsSaidInPassingStaysAsLongAsItTakesToRead()
    {
        var bubble = Assert.Single(Markers.GetMarkers<SpeechBubbleMarkerBehaviour>());
        // Says what the bubble shows at the moment: "icon", the words, or nothing if neither part
        // is active. The icon comes first, so words count only while it is off.
        string Shown() =>
            bubble.Object.Find("Icon")!.Active ? "icon"
            : bubble.Object.Find("Text") is { Active: true } text ? text.GetBelow<Label>()!.Text
            : "";
        Assert.Equal("icon", Shown());
        var state = _play.Location.LocationDefinitions!.GetLocationActorStateDefinition(new("maudwelcome"))!;
        // Puts two known lines in place of what the actor would say. Lines given as ManualInput
        // are shown between # signs.
        state.Payload.ActorStateSpeeches = [new() { ManualInput = "mind the step" }, new() { ManualInput = "and that one" }];
        bubble.ShowFirstText(executedByPlayer: true);
        // The first line still stands after 1.8 and has given way to the second after 2.0. A tap
        // then puts the words away before their time.
        _run.Run(1.8);
        Assert.Equal("#mind the step#", Shown());
        _run.Run(.2);
        Assert.Equal("#and that one#", Shown());
        _run.Tap("#and that one#");
        Assert.Equal("icon", Shown());

        // Not asked for by the player, the bubble shows the first line and returns to its icon
        // after 2 without going on to the second. A changed objective in between must not cut the
        // line short.
        bubble.ShowFirstText(executedByPlayer: false);
        _play.Context.EventAggregator.Trigger(new QuestObjectiveModel.QuestObjectiveChangedEvent(new(1)));
        Assert.Equal("#mind the step#", Shown());
        _run.Run(2);
        Assert.Equal("icon", Shown());
        // Bubbles go with the view of the place they belong to, one step later.
        _play.View.Object.Destroy();
        _run.Step();
        Assert.Empty(Markers.GetMarkers<SpeechBubbleMarkerBehaviour>());
    }

    /// <summary>At the left edge of a place the first words would lie under it.</summary>
    [Fact]
    public void ABubbleKeepsClearOfTheCardOfTheTask()
    {
        // The card may be inactive at this point; its rectangle is what the bubble is measured
        // against.
        var card = _run.Host.Root.AllBelow<QuestStepHolderBehaviour>(inactive: true)[0];
        CampWordsMarkerBehaviour.Say("HEATHER_NO_WOOL", _play.View.Player!.Transform);
        var words = Markers.GetMarkers<CampWordsMarkerBehaviour>()[0];
        // Hands the words to an owner fixed at (350, 300) on the screen, near enough to the card
        // that the bubble has to make way.
        words.SetOwnerTransform(_run.Host.Create("Somebody").Transform, isWorldPosition: false, new(350, 300, 0));
        _run.Run(.5);
        var bubble = words.Object.GetBelow<Button>()!.Rect;
        // The left edge of the bubble has to lie to the right of the card's right edge, both
        // reckoned as centre plus or minus half the width.
        Assert.True(
            bubble.Center.X - bubble.Width / 2 > ((RectTransform)card.Transform).Center.X + ((RectTransform)card.Transform).Width / 2
        );
    }

    [Fact]
    public void AVoiceWithoutABodyIsReadToo()
    {
        // Needs another place than the one from the constructor, so it runs a host of its own and
        // leaves _run alone.
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        var play = new LocationPlay(run.Host.Create("Test"), TestContent.VoiceRoom);
        run.RunUntil(() => play.View.IsLocationInitialized(), 5);
        // Nobody taps or asks in this time: the voice has to begin by itself once the place is
        // ready.
        run.Run(1);
        Assert.True(Assert.Single(play.Context.MarkerManager.GetMarkers<SpeechBubbleMarkerBehaviour>()).IsSpeaking);
    }

    [Fact]
    public void WhomANewQuestLeadsToIsMarkedAtOnce()
    {
        // Two objects called Icon lie one in the other; the inner one carries the picture.
        var icon = Assert.Single(Markers.GetMarkers<SpeechBubbleMarkerBehaviour>()).Object.Find("Icon")!.Find("Icon")!.Get<Image>()!;
        Assert.Equal("icons/Emoticon-Talk", icon.Picture!.Address);
        _play.Model.QuestsModel.CreateQuest(new(6), createFinished: false, addToModel: true); // begins with Maud
        // No step is run before the next assertion, so the picture has to change while the input
        // is processed.
        _play.Model.Process(new QuestSetActiveInput(new(6)), GameModelContext.CommandProcessorType.Client);
        Assert.Equal("icons/quest", icon.Picture.Address);
    }

    /// <summary>The sign over a way out hops: it may neither run into a tap nor away from it.</summary>
    [Fact]
    public void ASignThatHopsIsHitAtItsEdges()
    {
        var sign = Mark<WayOutMarkerBehaviour>(new(640, 360, 0));
        int taps = 0;
        sign.Tapped = () => taps++;
        _run.Run(.6);
        var middle = new Vector2(sign.Transform.Position.X, sign.Transform.Position.Y);
        // The two edges are not the same distance from the point taken as the middle, because the
        // sign was caught somewhere in its hop.
        foreach (float edge in new[] { -36f, 46 })
            for (int i = 0; i < 12; i++)
            {
                _run.Devices.Position = middle + new Vector2(0, edge);
                _run.Devices.Hold(PointerButton.Left, true);
                _run.Run(.1);
                _run.Devices.Hold(PointerButton.Left, false);
                _run.Run(.03);
            }
        Assert.Equal(24, taps);
    }

    /// <summary>Whoever does not find the way to the next place is shown it, but not while a popup is read or anything is tapped.</summary>
    [Fact]
    public void AHandShowsNewPlayersWhatWaits()
    {
        _run.Host.Create("Notices").Add<GameNotificationsManagerBehaviour>();
        // Gives null until a hand has been made, and after that finds it even while it is hidden.
        // The assertions on Active need that.
        TutorialHandBehavior? Hand() => _run.Host.Root.AllBelow<TutorialHandBehavior>(inactive: true).FirstOrDefault();
        // The finished quest gives the map button something new to point at.
        _play.Model.QuestsModel.CreateQuest(new(1), createFinished: true, addToModel: true);
        Button map = null!;
        _run.Host.Create("Way")
            .AddCanvas("Way", 0, ui =>
                map = ui.Brass("", Place.BottomRight(12, 12, 80, 80), static () => { })
                    .MarksWithHand(GameNotificationTypeEnum.MAP_NEW_LOCATION, HandDirection.Right, HandDirection.Bottom)
            );
        // The hand takes its time with a new player: there is none after 4, and it has come by 6.
        _run.Run(4);
        Assert.Null(Hand());
        _run.Run(2);
        Assert.True(Hand()!.Object.Active);
        // The hand lies to the left of the button, 40 to 60 from its middle, so that it points at
        // the button without covering it.
        Assert.InRange(map.Rect.Center.X - Hand()!.Transform.Position.X, 40, 60);
        Assert.Equal("?", map.Object.Get<GameNotificationBehaviour>()!.Mark.Text); // new, but nothing to take
        _play.Context.PopupManager.Open(new Message("GUI094", "GUI015"));
        _run.Run(.5);
        Assert.False(Hand()!.Object.Active);
        _play.Context.PopupManager.CloseAll();
        // Once the popup has closed, 2 are enough for the hand to return.
        _run.Run(2);
        Assert.True(Hand()!.Object.Active);
        _run.Tap(new Vector2(300, 300)); // somebody is busy elsewhere
        // A tap keeps the hand away for longer than a popup does: it is still hidden after 10 and
        // has to be back within 3 more.
        _run.Run(10);
        Assert.False(Hand()!.Object.Active);
        _run.RunUntil(() => Hand()!.Object.Active, 3);
    }
}
