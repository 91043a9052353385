/*
 * Shows the shop with a tab for each category. Build makes tabs, panel and counters; OnOpenPopup
 * begins a visit, and Init opens it on a category. Tabs and Init both end in OpenCategory, which
 * puts a new container on the shelf, and that container lays out the cards. If Init is given
 * onFacilityBought, there is one tab at most, and the popup closes by itself once a facility was
 * added. OnClose takes down the visit and calls back whoever opened it.
 */
using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Camp;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Locks;
using Quarrymoor.Ui.Spirits;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Shop;

/// <summary>
/// Pell's wagon: one kind of thing at a time, a tab for each. What lies there is the container's business; what a thing costs, and whether
/// it can be had, the card's.
/// </summary>
public sealed class ShopPopupBehaviour : HousePopup
{
    private const float TabEvery = 62,
        TallTabEvery = 73;

    /// <summary>
    /// What the panel leaves to the scroll view: 1016 - 18 - 18 = 980 by 606 - 44 - 14 = 548, and
    /// in the tall layout 688 - 24 = 664 by 1028 - 60 = 968. Change these together with the places
    /// in Build and BuildPanel.
    /// </summary>
    private static readonly Vector2 Room = new(980, 548),
        TallRoom = new(664, 968);

    private sealed record CategoryConfig(
        OfferCategoryEnum Category,
        TabCategoryButton Button,
        string LocaKey,
        string Color,
        Picture BgRepeatImage,
        UiLockNameEnum UiLock
    );

    /// <summary>
    /// Filled by AddTab during Build, and its order is the order of the tabs on the screen.
    /// </summary>
    private readonly List<CategoryConfig> _categoryConfigs = [];
    private ShopCategoryContainerBehaviourBase? _selectedCategoryContainer;
    private ShopDwhEventBacklog? _eventBacklog;
    private ScrollView _itemsScrollView = null!;
    private ShopShelf _itemsContent = null!;
    private Label _titleText = null!,
        _emptyText = null!;
    private Image _bgRepeatImage = null!,
        _more = null!;
    private Action<FacilityId>? _onFacilityBought;
    private Action? _onShopCloseCallback;
    /// <summary>
    /// Set only while Init has registered for added facilities; OnClose hands it to
    /// _onFacilityBought.
    /// </summary>
    private FacilityId? _bought;
    private bool _isOverOther;

    public OfferCategoryEnum Category { get; private set; }

    /// <summary>The house or the letter that it was opened from is not to be read between its tabs.</summary>
    protected override Vector4 Veil => _isOverOther ? Inks.Dim with { W = .98f } : Inks.Dim;

    protected override void Build(UiBuilder ui)
    {
        ui.Part<Group>("Wagon", Place.Center(1280, 720), null, wagon =>
            {
                AddTab(wagon, OfferCategoryEnum.SpecialOffer, "SHOP_SPECIALS", "icons/tag", "F8C8D4", "specials");
                AddTab(wagon, OfferCategoryEnum.DailyOffer, "SHOP_TODAY", "icons/clock", "F8D277", "today");
                AddTab(wagon, OfferCategoryEnum.Bazaar, "BAG_FINDS", "art/wool", "D8BDEB", "finds");
                AddTab(wagon, OfferCategoryEnum.Energy, "SHOP_LUNCH", "icons/lunch", "CDE3A4", "lunch");
                AddTab(wagon, OfferCategoryEnum.Gems, "MATERIAL_GEMS", "icons/lampstone", "FFEBA6", "lampstones");
                AddTab(wagon, OfferCategoryEnum.Coins, "SHOP_TALLIES", "icons/tallies", "F8CDAA", "tallies");
                AddTab(wagon, OfferCategoryEnum.Shards, "SHOP_SHARDS", "art/shard", "D8BDEB", "shards");
                AddTab(
                    wagon,
                    OfferCategoryEnum.Capacity,
                    "SHOP_WOODPILE",
                    "icons/woodpile",
                    "E9D6AE",
                    "woodpile",
                    UiLockNameEnum.shop_tab_capacity
                );
                AddTab(
                    wagon,
                    OfferCategoryEnum.Regeneration,
                    "SHOP_WELL",
                    "icons/well",
                    "BFDFF4",
                    "well",
                    UiLockNameEnum.shop_tab_regeneration
                );
                wagon.Piece("panel-plain", Place.At(236, 96, 1016, 606), BuildPanel).Tall(Place.At(16, 236, 688, 1028));
                wagon
                    .Part<Group>("Name", Place.At(744, 75, 0, 0), null, name => _titleText = name.Sign(Words.Literal(""), default, 600))
                    .Tall(Place.At(360, 116, 0, 0));
            })
            .Tall(Place.Center(720, 1280));
        Counters = ui.HouseCounters(
            (MaterialIdEnum.ENERGY, Resource.Lunch),
            (MaterialIdEnum.COINS, Resource.Tallies),
            (MaterialIdEnum.GEM, Resource.Lampstones),
            (MaterialIdEnum.DUST, Resource.Dust),
            (MaterialIdEnum.SHARD, SpiritSummoningPopupBehaviour.LookOf((int)MaterialIdEnum.SHARD)),
            (MaterialIdEnum.SHARD_CHAPTER_2, SpiritSummoningPopupBehaviour.LookOf((int)MaterialIdEnum.SHARD_CHAPTER_2))
        );
        ui.Close(Place.TopRight(16, 12, 64, 64), OnClosePopup);
    }

    private void BuildPanel(UiBuilder panel)
    {
        _bgRepeatImage = panel.Part<Image>("Cloth", Place.Fill(16), static i => (i.Mode, i.Catches) = (ImageMode.Tiled, false));
        panel.Piece("wall-frame", Place.Fill(16)).Catches = false;
        _emptyText = panel.Text("SHOP_EMPTY", Styles.Story with { Size = 30, Color = Inks.SoftInk }, Place.Center(600, 80), Align.Center);
        // The callback reads both fields that this statement fills, so it can only do its work
        // afterwards. It turns the scrolling from sideways to upright, gives the shelf its new
        // room, and goes back to the start, since the old position means nothing in the other
        // direction.
        _itemsScrollView = panel
            .Scroll(Place.Fill(18, 44, 18, 14), content => _itemsContent = content.Object.Add<ShopShelf>())
            .Tall(Place.Fill(12, 46, 12, 14), tall =>
            {
                (_itemsScrollView.Horizontal, _itemsScrollView.Vertical) = (!tall, tall);
                (_itemsContent.IsTall, _itemsContent.Room) = (tall, tall ? TallRoom : Room);
                _itemsContent.Ask();
                _itemsScrollView.Position = new(0, 1);
            });
        _more = panel.Image("kit/fade", new Place(new(1, 0), Vector2.One, new(1, .5f), new(-18, -15), new(56, -58)));
        _more.Catches = false;
        var awning = panel.Picture("kit/awning");
        panel.Part<Image>("Awning", new Place(new(0, 1), Vector2.One, new(.5f, 1), new(0, 10), new(20, awning.Size.Y)), i =>
            (i.Picture, i.Mode, i.Catches) = (awning, ImageMode.Tiled, false)
        );
    }

    private void AddTab(
        UiBuilder ui,
        OfferCategoryEnum category,
        string text,
        string icon,
        string color,
        string cloth,
        UiLockNameEnum isLockedBy = UiLockNameEnum.none
    )
    {
        var button = ui.Tab(text, icon);
        var (label, picture) = (button.Object.GetBelow<Label>(inactive: true)!, button.Content.Object.GetBelow<Image>(inactive: true)!);
        // The tall layout has tabs only 68 wide, so the icon stands there alone.
        label.Tall(Place.Fill(54, 0, 0, 0), tall => label.Object.Active = !tall);
        picture.Tall(Place.Center(46, 46));
        _categoryConfigs.Add(new(category, button, text, color, ui.Picture("kit/wagon-" + cloth), isLockedBy));
    }

    public override void OnOpenPopup()
    {
        // Read before the base call opens the popup, as afterwards it could no longer be told
        // apart from one that was open already. Opening an open wagon again leaves its veil, its
        // visit and its tab as they are.
        bool isOpen = IsVisible && !IsClosing;
        // Popups that are closing don't count, and neither does this one.
        if (!isOpen)
            _isOverOther = Context.PopupManager.GetVisibleInstances().Exists(p => p != this && !p.IsClosing);
        base.OnOpenPopup();
        if (isOpen)
            return;
        _eventBacklog = new(Context);
        // A start for whoever asks for no tab in particular; a later Init replaces the category
        // and both callbacks.
        Init(OfferCategoryEnum.Energy);
    }

    /// <summary>Opens on that tab.</summary>
    /// <param name="onFacilityBought">for whom a place waits: there is only this tab then, and the wagon closes after the first
    /// purchase</param>
    public void Init(OfferCategoryEnum category, Action<FacilityId>? onFacilityBought = null, Action? onClosed = null)
    {
        _onFacilityBought = onFacilityBought;
        _onShopCloseCallback = onClosed;
        _bought = null;
        // Init can run more than once in a visit, first from OnOpenPopup. Taking the handler off
        // each time keeps it from being registered twice, and drops it when the new call waits for
        // no building.
        Context.EventAggregator.Unregister<FacilitiesModel.OnFacilityAddedEvent>(OnFacilityAdded);
        if (onFacilityBought != null)
            Context.EventAggregator.Register<FacilitiesModel.OnFacilityAddedEvent>(OnFacilityAdded);
        // ShowTabs reads _onFacilityBought, so that field has to be set by now.
        ShowTabs(category);
        // A category without a tab becomes Energy, because OpenCategory relies on finding one.
        OpenCategory(_categoryConfigs.Exists(c => c.Category == category) ? category : OfferCategoryEnum.Energy);
    }

    /// <summary>All that the game has opened; for whom a place waits, only the one that was asked for.</summary>
    private void ShowTabs(OfferCategoryEnum asked)
    {
        // Counts only the tabs that are shown, so hidden ones leave no gap. The third one shown
        // has 2 here and stands at 138 + 2 * 62 = 262 down the side, or at 32 + 2 * 73 = 178
        // across in the tall layout.
        int at = 0;
        foreach (var config in _categoryConfigs)
        {
            bool isOpen = config.UiLock == UiLockNameEnum.none || Context.UiLockManager.IsUnlocked(config.UiLock);
            // A tab needs both: its lock open, if it has one, and either a normal visit or being
            // the one that was asked for.
            config.Button.Init(_ => OpenCategory(config.Category), isOpen && (_onFacilityBought == null || config.Category == asked));
            if (!config.Button.Object.Active)
                continue;
            config.Button.Put(Place.At(26, 138 + at * TabEvery, 214, 58), Place.At(32 + at * TallTabEvery, 160, 68, 76));
            at++;
        }
    }

    /// <summary>
    /// Opening the category that is already open is no shortcut: its container is replaced too, and
    /// the shelf is laid out again.
    /// </summary>
    public void OpenCategory(OfferCategoryEnum category)
    {
        Category = category;
        foreach (var config in _categoryConfigs)
            config.Button.Deselect();
        var chosen = _categoryConfigs.Find(c => c.Category == category)!;
        chosen.Button.Select();
        _bgRepeatImage.Picture = chosen.BgRepeatImage;
        // The colour is written as six hex digits because the title's colour tag takes the same
        // text.
        _more.Color = Tint.Of(Convert.ToUInt32(chosen.Color, 16));
        string name = LocalizationProvider.Translate(chosen.LocaKey);
        _titleText.Text = $"{LocalizationProvider.Translate("POPUP_SHOP")}  <color=#{chosen.Color}>{name}</color>";
        // The old container goes first, so that it stops listening and can't refill the shelf with
        // its own offers.
        _selectedCategoryContainer?.Destroy();
        _selectedCategoryContainer = _itemsContent.Object.Add(ShopCategoryContainerBehaviourBase.Of(category));
        // Read here only for the counters. On the shards tab a shard counter appears if some offer
        // holds that very shard, dust is shown, and lunch and tallies are hidden. On the other
        // tabs it is the reverse, and lampstones fall under the last case and stay.
        var offers = _selectedCategoryContainer.Offers.ToArray();
        // shards cost dust, and whoever buys some wants to know how many there are
        foreach (var counter in Counters.Object.AllBelow<PlayerCounterBehaviour>(inactive: true))
            counter.Object.Active = counter.MaterialId switch
            {
                MaterialIdEnum.ENERGY or MaterialIdEnum.COINS => category != OfferCategoryEnum.Shards,
                MaterialIdEnum.DUST => category == OfferCategoryEnum.Shards,
                MaterialIdEnum.SHARD or MaterialIdEnum.SHARD_CHAPTER_2 => Array.Exists(offers, o =>
                    category == OfferCategoryEnum.Shards && o.Contents.Any(i => i.Is(counter.MaterialId))
                ),
                _ => true,
            };
        _itemsScrollView.Position = new(0, 1);
    }

    protected override void Update()
    {
        base.Update();
        // Looked at on each update, since offers may come or end while the tab is open.
        _emptyText.Object.Active = _itemsContent.Object.Children.Count == 0;
        // The fade at the right edge says that more follows. It needs sideways scrolling and cards
        // wider than the view by more than 1, and goes when the position reaches .98, just short
        // of the end.
        _more.Object.Active =
            _itemsScrollView.Horizontal && _itemsContent.Rect.Width > _itemsScrollView.Rect.Width + 1 && _itemsScrollView.Position.X < .98f;
    }

    /// <summary>Whoever came for one building has it, and is about to leave.</summary>
    public bool HasWhatWasAsked => _bought != null;

    private void OnFacilityAdded(FacilitiesModel.OnFacilityAddedEvent e)
    {
        // Only kept for now: the callback gets it in OnClose, after the pause of CloseSoon or
        // sooner if the player closes the wagon. HasWhatWasAsked is true from here on.
        _bought = e.FacilityId;
        Start(CloseSoon());
    }

    /// <summary>The player has seen what was bought.</summary>
    private IEnumerator<Wait> CloseSoon()
    {
        yield return Wait.For(2);
        OnClosePopup();
    }

    protected override void OnClose()
    {
        base.OnClose();
        EndRoutines(); // whoever comes back at once may stay
        Context.EventAggregator.Unregister<FacilitiesModel.OnFacilityAddedEvent>(OnFacilityAdded);
        _eventBacklog?.OnShopClosed();
        // Cleared so that one visit is sent once, even if the popup were closed again before the
        // next opening.
        _eventBacklog = null;
        _selectedCategoryContainer?.Destroy();
        _selectedCategoryContainer = null;
        foreach (var config in _categoryConfigs)
            config.Button.DeInit();
        // The callbacks come after everything else is taken down. If one of them opened the wagon
        // again any sooner, the lines above would end the new visit. The first needs a purchase;
        // the second is called at every close.
        if (_bought is { } bought)
            _onFacilityBought?.Invoke(bought);
        _onShopCloseCallback?.Invoke();
    }
}
