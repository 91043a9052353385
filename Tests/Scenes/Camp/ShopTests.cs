/*
 * Checks the shop in a single location on a headless host: plates, shelves, payment, gifts and
 * offers that run out. xUnit makes a new instance for each case, so the constructor gives each one
 * a fresh host, the same purse and the shelves of ShopDemonstration.Load. Most cases open a
 * category, tap by visible text and let time pass with Run or Step; then they compare amounts,
 * visible popups, sent commands or the cards as Plates writes them. Nothing moves between those
 * calls, so a check straight after a tap sees the state before any animation.
 */
using System.Text.RegularExpressions;
using Quarrymoor.Art;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Shop;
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
        // The tests read material 3 back as ENERGY, 10002 as COINS and 2 as GEM. Their expected
        // totals all count from these amounts.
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

    /// <summary>
    /// A popup on its way out may still be among the visible ones, so those that are closing don't
    /// count.
    /// </summary>
    private bool Has<T>()
        where T : PopupBehaviour => _play.Context.PopupManager.GetVisibleInstances().Exists(static p => p is T { IsClosing: false });

    private void Tap(string key)
    {
        _run.Tap(LocalizationProvider.Translate(key));
        _run.Step(2);
    }

    /// <summary>
    /// Taps the price on a plate, gives the question .6 seconds to appear and then taps the answer.
    /// The price is found by its text, so it has to be on the open shelf.
    /// </summary>
    private void Buy(string price, string yes = "GUI012")
    {
        _run.Tap(price);
        _run.Run(.6);
        Tap(yes);
    }

    /// <summary>
    /// Init without a callback is the ordinary visit: the shop stays open after a purchase.
    /// </summary>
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
                    // A card with a video button is settled here, before the buy plate is fetched
                    // without a null check.
                    if (card.Object.GetBelow<VideoButtonBehaviour>() is { } show)
                        return $"show {show.Object.GetBelow<Label>()!.Text}";
                    var plate = card.Object.GetBelow<MultiMaterialBuyButtonBehaviour>()!;
                    // Only active price parts count, and several are joined by "+". A plate with
                    // an empty label and the price 25 gives "25"; one that is locked and shows no
                    // price gives ".Tomorrow".
                    string price = string.Join("+", plate.Prices.Where(static p => p.Object.Active).Select(static p => p.ItemVO.Amount));
                    return (plate.Button.Interactable ? "" : ".") + plate.Label.Text + price;
                })
        );

    /// <summary>
    /// Tabs are ordered by where they stand, greatest Y first, and not by their order in the tree.
    /// </summary>
    private static string Shelves(ShopPopupBehaviour shop) =>
        string.Join(
            ", ",
            shop.Object.AllBelow<TabCategoryButton>()
                .OrderByDescending(static t => ((RectTransform)t.Transform).Center.Y)
                .Select(static t => t.Object.GetBelow<Label>()!.Text)
        );

    /// <summary>
    /// The shelf of special offers begins with the two offers from Load and goes on with the same
    /// five plates as the daily shelf. A plate locked by level names the level it needs: at level 8
    /// two things can be bought and two wait for 11 and 14.
    /// </summary>
    [Theory]
    [InlineData(OfferCategoryEnum.SpecialOffer, 1, "A promise, no money, A promise, no money, Free, Free, show Watch, .Tomorrow, 25")]
    [InlineData(DailyOffer, 1, "Free, Free, show Watch, .Tomorrow, 25")]
    [InlineData(Energy, 1, "2, 5, 10"), InlineData(OfferCategoryEnum.Shards, 1, "15, 15, 6")]
    [InlineData(Bazaar, 1, "14, 14, 14, 14, 12, 12")]
    [InlineData(Regeneration, 8, "40, 110, .From level 11, .From level 14")]
    public void PlatesSayWhatAThingCostsOrWhyItCannotBeHad(OfferCategoryEnum category, int level, string plates)
    {
        while (_play.Model.PlayerModel.Level < level)
            _play.Model.PlayerModel.IncrementLevel();
        Assert.Equal(plates, Plates(Open(category)));
    }

    [Theory]
    [InlineData(4, "Specials, Today, Finds, Lunch, Lampstones, Tallies, Shards")]
    [InlineData(9, "Specials, Today, Finds, Lunch, Lampstones, Tallies, Shards, Woodpile, Well")]
    public void ShelvesForBuildingsComeWithTheirHouses(int level, string shelves)
    {
        while (_play.Model.PlayerModel.Level < level)
            _play.Model.PlayerModel.IncrementLevel();
        Assert.Equal(shelves, Shelves(Open(Energy)));
    }

    /// <summary>However fast somebody taps, and whenever they leave.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void AThingIsPaidOnceAndFliesToItsCounter(bool leavesAtOnce)
    {
        Open(Energy);
        _run.Tap("5");
        _run.Run(.6);
        Assert.Equal(7, Amount(GEM));
        // The place is kept because the second tap must hit the same spot, whatever has become of
        // the button after the first.
        var buy = ((RectTransform)_run.Shown(LocalizationProvider.Translate("GUI012")).Transform).Center;
        _run.Tap(buy);
        _run.Tap(buy);
        // No time has run since the taps, and the model is already settled: 7 - 5 = 2 lampstones
        // and 60 + 40 = 100 lunches. A second purchase could not hide here, and only the flight to
        // the counter is still to come.
        Assert.Equal((2, 100), (Amount(GEM), Amount(ENERGY)));
        if (leavesAtOnce)
            _play.Context.PopupManager.CloseAll();
        _run.Run(4);
        Assert.Equal((2, 100, 1), (Amount(GEM), Amount(ENERGY), _play.Sent.Count(static s => s == "BasicShopOffer:Purchase")));
        Assert.Equal(!leavesAtOnce, _play.Context.PopupManager.IsAnyVisibleInstance()); // the wagon
        Assert.False(Has<ShopPackReceivedPopupBehaviour>());
        // Nothing may still be flying, even when the popups were closed in the middle of it.
        Assert.Equal(0, _play.Context.Find<Ui.Markers.LootFloatManager>()!.OnTheWay((int)ENERGY));
    }

    /// <summary>The wagon stays open for a moment, so that what was bought is seen.</summary>
    [Fact]
    public void WhoeverCameForOneBuildingBuysOne()
    {
        // At level 8 the first plates of this shelf can be pressed.
        while (_play.Model.PlayerModel.Level < 8)
            _play.Model.PlayerModel.IncrementLevel();
        _play.Model.MaterialsModel.AddMaterial((int)COINS, 200, MaterialsSourceTypeEnum.GIFT);
        _play.Context.PopupManager.Open<ShopPopupBehaviour>().Init(Regeneration, static _ => { });
        _run.Run(.6);
        Buy("40");
        _run.Run(1.3);
        // The wagon is still open 1.3 seconds after the purchase, and this tap must buy nothing:
        // 50 + 200 - 40 = 210 tallies, where a second purchase would leave 170.
        _run.Tap("40");
        _run.Run(4);
        Assert.Equal(210, Amount(COINS));
        Assert.False(_play.Context.PopupManager.IsAnyVisibleInstance());
    }

    /// <summary>Who wants to be asked is asked once more, and may think again.</summary>
    [Theory, InlineData("GUI305", 7), InlineData("GUI010", 2)]
    public void LampstonesAreSpentAfterAQuestion(string answer, int left)
    {
        // With this setting the tap on "GUI012" doesn't pay yet. The 7 lampstones stay until the
        // second question is answered: "GUI305" keeps them, "GUI010" spends 5.
        _play.Context.SettingsManager.SetPaymentGemConfirmationOn(true);
        Open(Energy);
        Buy("5");
        _run.Run(.5);
        Assert.Equal(7, Amount(GEM));
        Tap(answer);
        _run.Run(4);
        Assert.Equal(left, Amount(GEM));
    }

    /// <summary>A gift, and a show that is watched to its end; both are gone then.</summary>
    [Fact]
    public void SomeThingsCostNothing()
    {
        var shop = Open(DailyOffer);
        // A free plate carries a word instead of a price, so the word is what gets tapped. The
        // gift raises the tallies from 50 to 60.
        Buy(LocalizationProvider.Translate("GUI135"), "TAKE_IT");
        _run.Run(4);
        Assert.Equal(60, Amount(COINS));
        Tap("SHOP_WATCH");
        _run.RunUntil(Has<ShopPackReceivedPopupBehaviour>, 20);
        _run.Run(4);
        // The show brought 15 lunches, 60 to 75. Its card has lost the video button, so Plates now
        // reads it as an ordinary used-up plate.
        Assert.Equal((75, ".Tomorrow, Free, .Tomorrow, .Tomorrow, 25"), (Amount(ENERGY), Plates(shop)));
    }

    [Fact]
    public void AShowLastsNoLongerWhereDrawingIsSlow()
    {
        bool isOver = false;
        _play.Context.PopupManager.Open(new ShadowPlay(_ => isOver = true));
        // Runs four frames to the second and adds up the time handed to them. The limit of 60
        // turns a show that never ends into a failed range check instead of an endless loop.
        double seconds = 0;
        for (; !isOver && seconds < 60; seconds += .25)
            _run.Host.RunFrame(.25);
        Assert.InRange(seconds, 8, 12);
    }

    [Fact]
    public void FindsCanBeBoughtTwiceADay()
    {
        var shop = Open(Bazaar);
        foreach (string after in new[] { "14, 14", ".Tomorrow, 14" })
        {
            // The first card allows two purchases: it still says "14" after one and ".Tomorrow"
            // after the other, while its neighbour stays on sale.
            Buy("14");
            _run.Run(4);
            Assert.StartsWith(after, Plates(shop));
        }
    }

    [Fact]
    public void ADayEndsBeforeTheEyes()
    {
        // Replaces the loaded offer by a single item that has 4 seconds left.
        _play.Model.ShopModel.SetDailyOffer(
            new() { ExpireAt = _play.Model.ServerTime.AddSeconds(4), Items = [new() { OfferDefinitionId = 4 }] }
        );
        var shop = Open(DailyOffer);
        _play.Context.PopupManager.Open(new Purchase(new(_play.Model.Definitions.Get<PackDailyDefinition>(4))));
        _run.Run(.5);
        Assert.True(Has<ShopPurchaseConfirmationPopupBehaviour>());
        // Runs past the end of the offer. The question must close by itself, the shelf must empty,
        // and a refresh must be sent.
        _run.Run(5);
        Assert.False(Has<ShopPurchaseConfirmationPopupBehaviour>());
        Assert.Equal("", Plates(shop));
        Assert.Contains("DailyOffer:Refresh", _play.Sent);
        // Puts a new daily offer into the model while the shop is open. Its five cards must appear
        // without the shelf being opened again.
        ShopDemonstration.Load(_play.Model);
        _run.Step(3);
        Assert.Equal(5, shop.Object.AllBelow<OfferItemBehaviour>().Count);
    }

    [Fact]
    public void ASpecialOfferGoesWithItsTime()
    {
        var offer = _play.Model.ShopModel.GetSpecialOffer(1)!;
        offer.ExpireAt = _play.Model.ServerTime.AddSeconds(4);
        // 26 hours are 1 day and 2 hours. The extra minutes keep the label at "1 d 2 h" although
        // some seconds pass before it is read.
        _play.Model.ShopModel.GetSpecialOffer(3)!.ExpireAt = _play.Model.ServerTime.AddHours(26).AddMinutes(5.5);
        while (_play.Model.PlayerModel.Level < 3)
            _play.Model.PlayerModel.IncrementLevel();
        _play.Context.EventAggregator.Trigger(new UiLockConditionChangedEvent(UiLockConditionEnum.player_level)); // the wagon has come
        int closed = 0;
        // Counts instead of setting a flag, so a callback that came twice would be noticed.
        _play.Context.PopupManager.Open(new SpecialOffer(offer, () => closed++));
        _run.Run(1);
        Assert.True(Has<SpecialOfferPopupBehaviour>());
        _run.Run(5);
        Assert.False(Has<SpecialOfferPopupBehaviour>());
        Assert.Equal(1, closed);
        Assert.Empty(_run.Host.Root.AllBelow<SpecialOfferButtonBehaviour>());
        // No offer button stands on the screen until this event; after it, the one for offer 3
        // shows the time left. The text is matched with its non-breaking spaces.
        _play.Context.EventAggregator.Trigger(new ShopModel.OnSpecialOfferPurchasedEvent(1, 1));
        _run.Shown("1\u00A0d\u00A02\u00A0h"); // the next one
    }
}
