using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Shop;
using Quarrymoor.Model.Utilities;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Shop;

/// <summary>A tag that hangs on the way to the wagon while there is a special offer: how long it stands, and what it saves.</summary>
public sealed class SpecialOfferButtonBehaviour : ThornEngineBehavior<PresentationContext>
{
    private SpecialOfferSessionData? _offer;
    private Label _timerText = null!, _discountText = null!;
    private Button _button = null!;

    internal static void Build(Button wagon) => wagon.Object.With(ui =>
    {
        var tag = ui.Piece("tip", new Place(new(0, .5f), new(0, .5f), new(1, .5f), new(-14, 0), new(136, 52)), tip =>
        {
            tip.Icon("icons/tag", Place.Left(8, 32, 32));
            tip.Object.Add<SpecialOfferButtonBehaviour>(b => (b._button, b._timerText, b._discountText) = (
                tip.Object.Add<Button>(static x => (x.Sound, x.Bounces) = ("press", true)),
                tip.Label("", Styles.Tip with { Wraps = false, Least = 16 }, Place.Fill(44, 4, 8, 4), Align.Center),
                tip.Label("", Styles.Tip with { Size = 18, Wraps = false }, Place.Fill(44, 28, 8, 4), Align.Center)));
        });
        tag.Tall(new Place(new(.5f, 1), new(.5f, 1), new(.5f, 0), new(0, 14), new(136, 52)));
    });

    protected override void OnCreate()
    {
        _button.SetClick(OnClick);
        RegisterEvent<ShopModel.OnSpecialOfferReceivedEvent>(OnSpecialOfferReceived);
        RegisterEvent<ShopModel.OnSpecialOfferPurchasedEvent>(OnSpecialOfferPurchased);
        FindOffer();
    }

    protected override void OnDestroy()
    {
        UnregisterEvent<ShopModel.OnSpecialOfferReceivedEvent>(OnSpecialOfferReceived);
        UnregisterEvent<ShopModel.OnSpecialOfferPurchasedEvent>(OnSpecialOfferPurchased);
    }

    private void OnSpecialOfferReceived(ShopModel.OnSpecialOfferReceivedEvent _) => FindOffer();
    private void OnSpecialOfferPurchased(ShopModel.OnSpecialOfferPurchasedEvent _) => FindOffer();

    private void FindOffer()
    {
        var model = Context.GameModelContext;
        Show(model.ShopModelReadOnly.GetFirstSpecialOfferForBuy(model.Definitions, Context.ServerTime));
    }

    private void Show(SpecialOfferSessionData? offer)
    {
        _offer = offer;
        Object.Active = offer != null;
        if (offer == null) return;
        var definitions = Context.GameModelContext.Definitions;
        int discount = definitions.Get<OfferSpecialDefinition>(offer.SpecialOfferDefinitionId).OfferSpecialPack is [var pack, ..]
            ? definitions.Get<SpecialPackDefinition>(pack).DiscountInPercent : 0;
        LocalizationBehaviour.Handle(_discountText, discount > 0 ? "GUI300" : null).AddPrefix($"{discount}");
        _timerText.Rect.Set(discount > 0 ? Place.Fill(44, 4, 8, 24) : Place.Fill(44, 4, 8, 4));
        ShowTime(offer);
    }

    private void ShowTime(SpecialOfferSessionData offer) =>
        _timerText.Text = (offer.ExpireAt - Context.ServerTime).FormatHoursAndMinutes();

    protected override void Update()
    {
        if (!UpdateState.LowPriorityPrimeUpdate || _offer is not { } offer) return;
        if (Context.GameModelContext.ShopModelReadOnly.CanBuySpecialOffer(offer, Context.ServerTime)) ShowTime(offer);
        else FindOffer();
    }

    private void OnClick() { if (_offer is { } offer) Context.PopupManager.Open(new SpecialOffer(offer)); }
}
