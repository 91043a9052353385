using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Shop;

/// <summary>Pell's wagon: what can be had for other things, a tab for each kind.</summary>
public sealed class ShopPopupBehaviour : HousePopup
{
    private const float TabEvery = 86, TallTabEvery = 112;

    private readonly List<(OfferCategoryEnum Category, TabCategoryButton Button)> _tabs = [];
    private ScrollView _scroll = null!;
    private Grid _list = null!;
    private Action<FacilityId>? _onFacilityBought;
    private Action? _onClosed;

    private static GameModelContext Model => Context.GameModelContext;
    public OfferCategoryEnum Category { get; private set; }

    protected override void Build(UiBuilder ui)
    {
        ui.Part<Group>("Wagon", Place.Center(1280, 720), null, wagon =>
        {
            AddTab(wagon, OfferCategoryEnum.Energy, "SHOP_LUNCH", "icons/lunch");
            AddTab(wagon, OfferCategoryEnum.Gems, "SHOP_LAMPSTONES", "icons/lampstone");
            AddTab(wagon, OfferCategoryEnum.Coins, "SHOP_TALLIES", "icons/tallies");
            AddTab(wagon, OfferCategoryEnum.Shards, "SHOP_SHARDS", "art/shard");
            AddTab(wagon, OfferCategoryEnum.Capacity, "SHOP_WOODPILE", "icons/woodpile");
            AddTab(wagon, OfferCategoryEnum.Regeneration, "SHOP_WELL", "icons/well");
            wagon.Piece("panel-plain", Place.At(236, 96, 1016, 606), panel =>
            {
                _scroll = panel.Scroll(Place.Fill(16, 56, 16, 16), content => _list = content.Object.Add<Grid>(static g =>
                    (g.Cell, g.Spacing, g.Padding, g.FitsWidth, g.FitsHeight, g.Columns) =
                    (new(ShopCardBehaviour.Width, ShopCardBehaviour.Height), new(14, 20), new(8, 24, 8, 8), true, true, 4)))
                    .Tall(Place.Fill(16, 56, 16, 16), tall =>
                    {
                        _list.Columns = tall ? 2 : 4;
                        _list.Padding = tall ? new(88, 24, 8, 8) : new(8, 52, 8, 8);
                        _list.Ask();
                    });
                var awning = panel.Picture("kit/awning");
                panel.Part<Image>("Awning", new Place(new(0, 1), Vector2.One, new(.5f, 1), new(0, 10), new(20, awning.Size.Y)),
                    i => (i.Picture, i.Mode, i.Catches) = (awning, ImageMode.Tiled, false));
            }).Tall(Place.At(16, 236, 688, 1028));
            wagon.Part<Group>("Name", Place.At(744, 75, 0, 0), null, static name => name.Sign("POPUP_SHOP", default, 600))
                .Tall(Place.At(360, 116, 0, 0));
        }).Tall(Place.Center(720, 1280));
        ui.HouseCounters((MaterialIdEnum.ENERGY, Resource.Lunch), (MaterialIdEnum.COINS, Resource.Tallies),
            (MaterialIdEnum.GEM, Resource.Lampstones));
        ui.Close(Place.TopRight(16, 12, 64, 64), OnClosePopup);
    }

    private void AddTab(UiBuilder ui, OfferCategoryEnum category, string text, string icon)
    {
        var button = ui.Tab(text, icon);
        var (label, picture) = (button.Object.GetBelow<Label>(inactive: true)!, button.Content.Object.GetBelow<Image>(inactive: true)!);
        label.Tall(Place.Fill(54, 0, 0, 0), tall => label.Object.Active = !tall);
        picture.Tall(Place.Center(52, 52));
        _tabs.Add((category, button));
    }

    public override void OnOpenPopup()
    {
        base.OnOpenPopup();
        (_onFacilityBought, _onClosed) = (null, null);
        Init(OfferCategoryEnum.Energy);
    }

    /// <summary>Opens on that tab.</summary>
    /// <param name="onFacilityBought">for whom a place waits: there is only this tab then, and the wagon closes after the first
    /// purchase</param>
    public void Init(OfferCategoryEnum category, Action<FacilityId>? onFacilityBought = null, Action? onClosed = null)
    {
        (_onFacilityBought, _onClosed) = (onFacilityBought, onClosed);
        int at = 0;
        foreach (var (of, button) in _tabs)
        {
            button.Init(_ => Show(of), onFacilityBought == null ? CardsOf(of).Any() : of == category);
            if (!button.Object.Active) continue;
            button.Put(Place.At(26, 168 + at * TabEvery, 214, 76), Place.At(34 + at * TallTabEvery, 160, 100, 76));
            at++;
        }
        Show(_tabs.Exists(t => t.Category == category) ? category : OfferCategoryEnum.Energy);
    }

    private void Show(OfferCategoryEnum category)
    {
        Category = category;
        foreach (var (of, button) in _tabs)
        {
            button.Deselect();
            if (of == category) button.Select();
        }
        foreach (var old in _list.Object.Children.ToArray()) old.Destroy();
        _list.Object.With(ui => { foreach (var card in CardsOf(category)) ShopCardBehaviour.Build(ui, card); });
        _list.Ask();
        _scroll.Position = new(0, 1);
    }

    private IEnumerable<ShopCard> CardsOf(OfferCategoryEnum category) => category switch
    {
        OfferCategoryEnum.Capacity => Buildings(FacilityTypeEnum.Capacity),
        OfferCategoryEnum.Regeneration => Buildings(FacilityTypeEnum.Regen),
        _ => Model.Definitions.Get<PackShopDefinition>().Where(p => p.OfferCategory == category && p.Prices != null).Select(ShopCard.Of),
    };

    private IEnumerable<ShopCard> Buildings(FacilityTypeEnum type) =>
        Model.Definitions.GetFacilityDefinitions(type).Where(static f => f.IsVisibleInShop).Select(f => ShopCard.Of(f, OnFacilityBought));

    private void OnFacilityBought(FacilityId facility)
    {
        if (_onFacilityBought is not { } put)
        {
            Show(Category);
            return;
        }
        OnClosePopup();
        put(facility);
    }

    protected override void OnClose()
    {
        base.OnClose();
        _onClosed?.Invoke();
    }
}
