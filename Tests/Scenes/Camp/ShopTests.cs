using System.Text.RegularExpressions;
using Quarrymoor.Art;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model;
using Quarrymoor.Model.Camp;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Location;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Locks;
using Quarrymoor.Ui.Shop;
using Quarrymoor.Ui.Shows;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;
using Xunit;
using static Quarrymoor.Model.Definitions.OfferCategoryEnum;
using static Quarrymoor.Model.Values.MaterialIdEnum;

namespace Quarrymoor.Scenes.Camp;

/// <summary>The wagon with 60 lunches, 50 tallies and 7 lampstones in hand.</summary>
public sealed class ShopTests : IDisposable
{
    private readonly HeadlessHost _run = new();
    private readonly LocationPlay _play;

    public ShopTests()
    {
        ArtCatalogue.AddTo(_run.Host, TestContent.Folder);
        _play = new LocationPlay(
            _run.Host.Create("Game"),
            TestContent.Yard,
            materials: """{"MaterialDefinitionId":3,"Amount":60},{"MaterialDefinitionId":10002,"Amount":50},{"MaterialDefinitionId":2,"Amount":7}"""
        );
        _play.HearOut(_run);
        ShopDemonstration.Load(_play.Model);
        _run.Step(3);
    }

    public void Dispose() => _run.Dispose();

    private int Amount(MaterialIdEnum material) => _play.Model.MaterialsModelReadOnly.GetMaterialAmount(material);

    private bool Has<T>()
        where T : PopupBehaviour => _play.Context.PopupManager.GetVisibleInstances().Exists(static p => p is T { IsClosing: false });

    private void Tap(string key)
    {
        _run.Tap(LocalizationProvider.Translate(key));
        _run.Step(2);
    }

    private ShopPopupBehaviour Open(OfferCategoryEnum category)
    {
        var shop = _play.Context.PopupManager.Open<ShopPopupBehaviour>();
        shop.Init(category);
        _run.Run(.6);
        return shop;
    }

    /// <summary>What the plates say; a dot before those that cannot be pressed, a "-" before a price that is too high.</summary>
    private string Plates(ShopPopupBehaviour shop) =>
        string.Join(
            ", ",
            shop.Object.AllBelow<OfferItemBehaviour>()
                .Select(static card =>
                {
                    if (card.Object.GetBelow<VideoButtonBehaviour>() is { } show)
                        return $"show {show.Object.GetBelow<Label>()!.Text}";
                    var plate = card.Object.GetBelow<MultiMaterialBuyButtonBehaviour>()!;
                    string price = string.Join("+", plate.Prices.Where(static p => p.Object.Active).Select(static p => p.ItemVO.Amount));
                    return (plate.Button.Interactable ? "" : ".") + plate.Label.Text + price;
                })
        );

    private static string Shelves(ShopPopupBehaviour shop) =>
        string.Join(
            ", ",
            shop.Object.AllBelow<TabCategoryButton>()
                .OrderByDescending(static t => ((RectTransform)t.Transform).Center.Y)
                .Select(static t => t.Object.GetBelow<Label>()!.Text)
        );

    [Theory]
    [InlineData(Energy, 1, "Free, 25")]
    [InlineData(OfferCategoryEnum.SpecialOffer, 1, "A promise, no money, A promise, no money, Free, Free, .Tomorrow, 25")]
    [InlineData(DailyOffer, 1, "Free, Free, .Tomorrow, 25")]
    [InlineData(Bazaar, 1, ""), InlineData(Bazaar, 5, "14, 14")]
    [InlineData(Regeneration, 8, "40, 110, .From level 11")]
    public void PlatesSayWhatAThingCostsOrWhyItCannotBeHad(OfferCategoryEnum category, int level, string plates)
    {
        while (_play.Model.PlayerModel.Level < level)
            _play.Model.PlayerModel.IncrementLevel();
        Assert.Equal(plates, Plates(Open(category)));
    }

    /// <summary>Whoever has the dust for a shard is not asked for lampstones.</summary>
    [Theory, InlineData(14, "15, 15, 6"), InlineData(15, "15, 15")]
    public void ShardsCostLampstonesOnlyWithoutDust(int dust, string plates)
    {
        ((QuestActModel)_play.Model.QuestsModel.GetAct()).ChangeAct(new(2));
        _play.Model.MaterialsModel.AddMaterial(DUST, dust, MaterialsSourceTypeEnum.GIFT);
        Assert.Equal(plates, Plates(Open(OfferCategoryEnum.Shards)));
    }

    /// <summary>
    /// A shelf comes with the first use for it, and money is changed only for what is short; whoever asks for one before, at its counter,
    /// still gets there.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 0, Energy, "Today, Lunch")]
    [InlineData(1, 0, 9, Gems, "Today, Lunch, Lampstones")]
    [InlineData(5, 0, 0, Energy, "Today, Finds, Lunch, Well")]
    [InlineData(8, 0, 0, Energy, "Today, Finds, Lunch, Lampstones, Tallies, Well")]
    [InlineData(8, 90, 0, Energy, "Today, Finds, Lunch, Lampstones, Well")]
    [InlineData(8, 0, 9, Energy, "Today, Finds, Lunch, Tallies, Well")]
    public void ShelvesComeWithTheFirstUseForThem(int level, int tallies, int lampstones, OfferCategoryEnum asked, string shelves)
    {
        foreach (var (material, amount) in new[] { (COINS, tallies), (GEM, lampstones) })
        {
            _play.Model.MaterialsModel.RemoveMaterial(material, Amount(material), MaterialsSourceTypeEnum.TILE);
            _play.Model.MaterialsModel.AddMaterial(material, amount, MaterialsSourceTypeEnum.GIFT);
        }
        while (_play.Model.PlayerModel.Level < level)
            _play.Model.PlayerModel.IncrementLevel();
        _play.Model.ShopModel.Data.SpecialOfferCollection.Offers.Clear();
        var shop = _play.Context.PopupManager.Open<ShopPopupBehaviour>();
        shop.OpenCategory(asked);
        _run.Run(.6);
        Assert.Equal(shelves, Shelves(shop));
    }

    [Fact]
    public void FindsSayWhoAsksForThemUntilThereAreEnough()
    {
        while (_play.Model.PlayerModel.Level < 5)
            _play.Model.PlayerModel.IncrementLevel();
        var shop = Open(Bazaar);
        string well = LocalizationProvider.Translate("FIND_FOR_WELL");
        int Asked() => shop.Object.AllBelow<Label>().Count(l => l.Text == well);
        Assert.Equal(2, Asked()); // wool and clay
        _run.Tap("14");
        _run.Run(1);
        Assert.Equal(1, Asked());
    }

    /// <summary>Only then does the wagon have lunch for lampstones.</summary>
    private void BeHungryAndPoor()
    {
        _play.Model.MaterialsModel.RemoveMaterial(ENERGY, 55, MaterialsSourceTypeEnum.TILE);
        _play.Model.MaterialsModel.RemoveMaterial(COINS, 30, MaterialsSourceTypeEnum.TILE);
    }

    /// <summary>A purchase that fills the box takes away what has no room any more; the last tallies bring lunch for lampstones.</summary>
    [Theory, InlineData(0, "5", "Free, 25, 2"), InlineData(30, "25", "Free, 25, 2, 5")]
    public void TheShelfKeepsUpWithWhatIsBought(int tallies, string bought, string plates)
    {
        BeHungryAndPoor();
        _play.Model.MaterialsModel.RemoveMaterial(COINS, 20, MaterialsSourceTypeEnum.TILE);
        _play.Model.MaterialsModel.AddMaterial(COINS, tallies, MaterialsSourceTypeEnum.GIFT);
        var shop = Open(Energy);
        _run.Tap(bought);
        _run.Run(4);
        Assert.Equal(plates, Plates(shop));
    }

    /// <summary>However fast somebody taps, and whenever they leave.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void AThingIsPaidOnceAndFliesToItsCounter(bool leavesAtOnce)
    {
        BeHungryAndPoor();
        Open(Energy);
        var buy = ((RectTransform)_run.Shown("5").Transform).Center;
        _run.Tap(buy);
        _run.Tap(buy);
        Assert.Equal((2, 45), (Amount(GEM), Amount(ENERGY)));
        if (leavesAtOnce)
            _play.Context.PopupManager.CloseAll();
        _run.Run(4);
        Assert.Equal((2, 45, 1), (Amount(GEM), Amount(ENERGY), _play.Sent.Count(static s => s == "BasicShopOffer:Purchase")));
        Assert.Equal(!leavesAtOnce, _play.Context.PopupManager.IsAnyVisibleInstance()); // the wagon
        Assert.False(Has<ShopPackReceivedPopupBehaviour>());
        Assert.Equal(0, _play.Context.Find<Ui.Markers.LootFloatManager>()!.OnTheWay((int)ENERGY));
    }

    /// <summary>One place is for one bucket, wherever that one is; something better may still take it.</summary>
    [Fact]
    public void ASecondBucketNeedsAPlaceOfItsOwn()
    {
        while (_play.Model.PlayerModel.Level < 8)
            _play.Model.PlayerModel.IncrementLevel();
        string needs = LocalizationProvider.Translate("OFFER_NEEDS_PLACE");
        int Without(ShopPopupBehaviour shop) => shop.Object.AllBelow<Label>().Count(l => l.Text == needs);
        Assert.Equal(2, Without(Open(Regeneration))); // bucket and windlass
        _play.Model.FacilitySlotsModel.UnlockSlot(new(1), _play.Model.ServerTime);
        var shop = Open(Regeneration);
        Assert.Equal(0, Without(shop));
        _run.Tap("40");
        _run.Run(4);
        Assert.Equal(1, Without(shop));
        _play.Context.PopupManager.CloseAll();
        _run.Run(1);
        Assert.Equal("40, 110, .From level 11", Plates(Open(Regeneration)));
        Assert.Contains("Well", Shelves(Open(Energy)));
        // nobody replaces a bucket while another place only waits for a level
        _play.Model.FacilitySlotsModel.UnlockSlot(new(2), _play.Model.ServerTime);
        _play.Model.MaterialsModel.AddMaterial(COINS, 110, MaterialsSourceTypeEnum.GIFT);
        foreach (
            ICommandInputData input in new ICommandInputData[]
            {
                new FacilityPurchaseInput(new(2)),
                new FacilitySlotPlaceFacilityInput(new(1), new(1)),
                new FacilitySlotPlaceFacilityInput(new(2), new(2)),
            }
        )
            Assert.True(_play.Model.Process(input, GameModelContext.CommandProcessorType.Server));
        Assert.DoesNotContain("Well", Shelves(Open(Energy)));
        // but what is new stands there instead
        _play.Model.FacilitySlotsModel.UnlockSlot(new(3), _play.Model.ServerTime);
        _play.Model.FacilitiesModel.AddFacility(new(1));
        Assert.True(_play.Model.Process(new FacilitySlotPlaceFacilityInput(new(3), new(1)), GameModelContext.CommandProcessorType.Server));
        while (_play.Model.PlayerModel.Level < 11)
            _play.Model.PlayerModel.IncrementLevel();
        Assert.Equal("240, .From level 14", Plates(Open(Regeneration)));
    }

    /// <summary>The wagon stays open for a moment, so that what was bought is seen.</summary>
    [Fact]
    public void WhoeverCameForOneBuildingBuysOne()
    {
        while (_play.Model.PlayerModel.Level < 8)
            _play.Model.PlayerModel.IncrementLevel();
        _play.Model.MaterialsModel.AddMaterial((int)COINS, 200, MaterialsSourceTypeEnum.GIFT);
        _play.Context.PopupManager.Open<ShopPopupBehaviour>().Init(Regeneration, static _ => { });
        _run.Run(.6);
        _run.Tap("40");
        _run.Run(1.3);
        _run.Tap("40");
        _run.Run(4);
        Assert.Equal(210, Amount(COINS));
        Assert.False(_play.Context.PopupManager.IsAnyVisibleInstance());
    }

    /// <summary>Who wants to be asked is asked once more, and may think again.</summary>
    [Theory, InlineData("GUI305", 7), InlineData("GUI010", 2)]
    public void LampstonesAreSpentAfterAQuestion(string answer, int left)
    {
        _play.Context.SettingsManager.SetPaymentGemConfirmationOn(true);
        BeHungryAndPoor();
        Open(Energy);
        _run.Tap("5");
        _run.Run(.5);
        Assert.Equal(7, Amount(GEM));
        Tap(answer);
        _run.Run(4);
        Assert.Equal(left, Amount(GEM));
    }

    /// <summary>A gift, and a show for the hungry that is watched to its end; both are gone then.</summary>
    [Fact]
    public void SomeThingsCostNothing()
    {
        _play.Model.MaterialsModel.RemoveMaterial(ENERGY, 51, MaterialsSourceTypeEnum.TILE);
        var shop = Open(DailyOffer);
        Tap("GUI135");
        _run.Run(4);
        Assert.Equal(60, Amount(COINS));
        Tap("SHOP_WATCH");
        _run.RunUntil(Has<ShopPackReceivedPopupBehaviour>, 20);
        _run.Run(4);
        Assert.Equal((24, ".Tomorrow, Free, .Tomorrow, .Tomorrow, 25"), (Amount(ENERGY), Plates(shop)));
    }

    [Fact]
    public void AShowLastsNoLongerWhereDrawingIsSlow()
    {
        bool isOver = false;
        _play.Context.PopupManager.Open(new ShadowPlay(_ => isOver = true));
        double seconds = 0;
        for (; !isOver && seconds < 60; seconds += .25)
            _run.Host.RunFrame(.25);
        Assert.InRange(seconds, 8, 12);
    }

    /// <summary>Beside the card with a gift the wagon can be seen, and one tap there is enough.</summary>
    [Fact]
    public void WhoeverTapsTheNextThingMeansIt()
    {
        Open(DailyOffer);
        Tap("GUI135");
        _run.Run(.7);
        Assert.True(Has<ShopPackReceivedPopupBehaviour>());
        _run.Tap(((RectTransform)_run.Shown("25").Transform).Center);
        Assert.Equal((35, 70), (Amount(COINS), Amount(ENERGY)));
    }

    [Fact]
    public void FindsCanBeBoughtTwiceADay()
    {
        while (_play.Model.PlayerModel.Level < 5)
            _play.Model.PlayerModel.IncrementLevel();
        var shop = Open(Bazaar);
        foreach (string after in new[] { "14, 14", ".Tomorrow, 14" })
        {
            var wool = ((RectTransform)shop.Object.GetBelow<OfferItemBehaviour>()!.Transform).Center;
            _run.Tap(wool);
            _run.Tap(wool); // in a hurry
            Assert.Equal(after, Plates(shop));
            _run.Run(5);
            Assert.Equal(after, Plates(shop));
        }
    }

    [Fact]
    public void ADayEndsBeforeTheEyes()
    {
        _play.Model.ShopModel.SetDailyOffer(
            new() { ExpireAt = _play.Model.ServerTime.AddSeconds(4), Items = [new() { OfferDefinitionId = 4 }] }
        );
        var shop = Open(DailyOffer);
        _play.Context.PopupManager.Open(new Purchase(new(_play.Model.Definitions.Get<PackDailyDefinition>(4))));
        _run.Run(.5);
        Assert.True(Has<ShopPurchaseConfirmationPopupBehaviour>());
        _run.Run(5);
        Assert.False(Has<ShopPurchaseConfirmationPopupBehaviour>());
        Assert.Equal("", Plates(shop));
        Assert.Contains("DailyOffer:Refresh", _play.Sent);
        ShopDemonstration.Load(_play.Model);
        _run.Step(3);
        Assert.Equal(4, shop.Object.AllBelow<OfferItemBehaviour>().Count);
    }

    [Fact]
    public void ASpecialOfferGoesWithItsTime()
    {
        var offer = _play.Model.ShopModel.GetSpecialOffer(1)!;
        offer.ExpireAt = _play.Model.ServerTime.AddSeconds(4);
        _play.Model.ShopModel.GetSpecialOffer(3)!.ExpireAt = _play.Model.ServerTime.AddHours(26).AddMinutes(5.5);
        while (_play.Model.PlayerModel.Level < 3)
            _play.Model.PlayerModel.IncrementLevel();
        _play.Context.EventAggregator.Trigger(new UiLockConditionChangedEvent(UiLockConditionEnum.player_level)); // the wagon has come
        int closed = 0;
        _play.Context.PopupManager.Open(new SpecialOffer(offer, () => closed++));
        _run.Run(1);
        Assert.True(Has<SpecialOfferPopupBehaviour>());
        _run.Run(5);
        Assert.False(Has<SpecialOfferPopupBehaviour>());
        Assert.Equal(1, closed);
        _run.Shown("1\u00A0d\u00A02\u00A0h"); // the next one
    }
}
