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

/// <summary>
/// A tag that hangs on the way to the wagon while there is a special offer: how long it stands, and what it saves. In a wide window it
/// takes the place of its name: beside the buttons it would hide a part of the world.
/// </summary>
public sealed class SpecialOfferButtonBehaviour : ThornEngineBehavior<PresentationContext>
{
    private SpecialOfferSessionData? _offer;
    private Label _timerText = null!,
        _discountText = null!;
    private Button _button = null!;
    private Image _picture = null!;

    internal static void Build(Button wagon) =>
        wagon.Object.With(ui =>
        {
            SpecialOfferButtonBehaviour offer = null!;
            var tag = ui.Piece("tip", Place.Bottom(6, 88, 32), tip =>
                offer = tip.Object.Add<SpecialOfferButtonBehaviour>(b =>
                    (b._button, b._picture, b._timerText, b._discountText) = (
                        tip.Object.Add<Button>(static x => (x.Sound, x.Bounces) = ("press", true)),
                        tip.Icon("icons/tag", Place.Left(8, 32, 32)),
                        tip.Label("", Styles.Tip with { Wraps = false, Least = 14 }, default, Align.Center),
                        tip.Label("", Styles.Tip with { Size = 18, Wraps = false, Least = 14 }, default, Align.Center)
                    )
                )
            );
            tag.Tall(new Place(new(.5f, 1), new(.5f, 1), new(.5f, 0), new(0, 14), new(136, 52)), offer.Arrange);
        });

    private void Arrange(bool isTall)
    {
        _picture.Enabled = isTall;
        bool saves = _discountText.Text != "";
        if (isTall)
        {
            _timerText.Rect.Set(Place.Fill(44, 4, 8, saves ? 24 : 4));
            _discountText.Rect.Set(Place.Fill(44, 28, 8, 4));
            return;
        }
        ((RectTransform)Transform).Height = saves ? 50 : 32;
        _timerText.Rect.Set(Place.Fill(6, 4, 6, saves ? 24 : 4));
        _discountText.Rect.Set(Place.Fill(6, 24, 6, 4));
    }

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
        if (offer == null)
            return;
        var definitions = Context.GameModelContext.Definitions;
        int discount = definitions.Get<OfferSpecialDefinition>(offer.SpecialOfferDefinitionId).OfferSpecialPack is [var pack, ..]
            ? definitions.Get<SpecialPackDefinition>(pack).DiscountInPercent
            : 0;
        LocalizationBehaviour.Handle(_discountText, discount > 0 ? "GUI300" : null).AddPrefix($"{discount}");
        Arrange(WindowShape.IsTall(Host));
        ShowTime(offer);
    }

    private void ShowTime(SpecialOfferSessionData offer) => _timerText.Text = (offer.ExpireAt - Context.ServerTime).FormatHoursAndMinutes();

    protected override void Update()
    {
        if (!UpdateState.LowPriorityPrimeUpdate || _offer is not { } offer)
            return;
        if (Context.GameModelContext.ShopModelReadOnly.CanBuySpecialOffer(offer, Context.ServerTime))
            ShowTime(offer);
        else
            FindOffer();
    }

    private void OnClick()
    {
        if (_offer is { } offer)
            Context.PopupManager.Open(new SpecialOffer(offer));
    }
}
