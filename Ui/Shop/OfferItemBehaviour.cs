/*
 * Keeps an offer's card true to the game while it is visible. OnEnable listens for purchases and
 * changed materials and draws the card at once; each event, and each change of the sold-out state
 * that Update notices, leads to UpdateBehaviour, which decides between a reason, a price and a
 * video button. A press in the shop opens the purchase popup, or the one for what is missing,
 * while a watched video buys directly. The fields for the parts must have been filled by the
 * layout half first.
 */
using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Shop;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Shop;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Facilities;
using Quarrymoor.Ui.Gifts;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Shows;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Interface.References;

namespace Quarrymoor.Ui.Shop;

/// <summary>
/// A card on the wagon: what is in it, what it costs, or why it can't be had. It leads to the question whether it is meant; there, the
/// same card stands once more and only tells.
/// </summary>
public sealed partial class OfferItemBehaviour : ThornEngineBehavior<PresentationContext>
{
    public enum ItemContext
    {
        Shop,
        OfferPopup,
        Confirm,
    }

    private Offer _offer = null!;
    private ItemContext _itemContext;
    private MultiMaterialBuyButtonBehaviour _price = null!;
    /// <summary>
    /// Exists only for an offer paid by a show and standing in the shop; otherwise null.
    /// </summary>
    private VideoButtonBehaviour? _watchAdButton;
    private Button _itemButton = null!;
    private Group _things = null!;
    private Image? _clock;
    private Label? _limitedText,
        _stockText,
        _originalPriceText;
    /// <summary>
    /// The state at the last drawing. Update compares against it to redraw only on a change, and
    /// OnHitButton refuses presses by it.
    /// </summary>
    private bool _isSoldOut;

    private bool IsShown => _itemContext == ItemContext.Shop;

    /// <summary>In a popup that has closed nobody looks at it, and the store may be gone by then.</summary>
    protected override void OnEnable()
    {
        // Whatever is registered here has to be taken back in OnDisable. Events missed while the
        // card was off are made up for by the drawing at the end.
        RegisterEvent<ShopModel.OnDailyOfferPurchasedEvent>(OnDailyOfferPurchased);
        RegisterEvent<ShopModel.OnSpecialOfferPurchasedEvent>(OnSpecialOfferPurchased);
        RegisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
        UpdateBehaviour();
    }

    protected override void OnDisable()
    {
        UnregisterEvent<ShopModel.OnDailyOfferPurchasedEvent>(OnDailyOfferPurchased);
        UnregisterEvent<ShopModel.OnSpecialOfferPurchasedEvent>(OnSpecialOfferPurchased);
        UnregisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
    }

    private void OnDailyOfferPurchased(ShopModel.OnDailyOfferPurchasedEvent _) => UpdateBehaviour();

    private void OnSpecialOfferPurchased(ShopModel.OnSpecialOfferPurchasedEvent _) => UpdateBehaviour();

    private void OnMaterialChanged(MaterialsModel.MaterialChangedEvent _) => UpdateBehaviour();

    /// <summary>What was bought just now may be bought again a moment later.</summary>
    protected override void Update()
    {
        // Stock and remaining time needn't be asked for in every frame.
        if (!UpdateState.LowPriorityPrimeUpdate)
            return;
        // Redrawing already updates the time, so only one of the two is needed.
        if (_offer.IsSoldOut(Context) != _isSoldOut)
            UpdateBehaviour();
        else
            UpdateTimedInfo();
    }

    private void UpdateBehaviour()
    {
        // Sold out and gone differ: a daily pack without a waiting period that still has stock may
        // be unavailable for a moment. It then keeps its full color and its price, and only
        // presses are refused.
        _isSoldOut = _offer.IsSoldOut(Context);
        bool isGone = _isSoldOut && !_offer.IsBackAtOnce(Context);
        // Being gone goes before a level that is too low. Null means that nothing stands in the
        // way, and everything below builds on that.
        string? why =
            isGone ? LocalizationProvider.Translate(_offer.Pack is PackDailyDefinition ? "SHOP_TOMORROW" : "SHOP_SOLD_OUT")
            : _offer.Facility is { } house && house.FromLevel > Context.GameModelContext.PlayerModelReadOnly.Level
                ? LocalizationProvider.Translate("GUI006", house.FromLevel)
            : null;
        _things.Alpha = isGone ? .4f : 1;
        _clock?.Object.Active = !_isSoldOut;
        _limitedText?.Object.Active = !_isSoldOut;
        // The video button appears only in the shop and with no reason against it. The card itself
        // is then not pressable, so that the reward can't be had without the video.
        bool isShow = why == null && _offer.Payment == Payment.Show && IsShown;
        _itemButton.Interactable = IsShown && why == null && !isShow;
        _price.Object.Active = !isShow;
        _watchAdButton?.Object.Active = isShow;
        if (why != null)
            _price.Init(BuyButtonType.Disabled, [], null, why);
        else if (!isShow)
            ShowPrice();
        if (_stockText != null)
            _stockText.Text = $"{_offer.Stock(Context)} {LocalizationProvider.Translate("GUI295")}";
        UpdateTimedInfo();
    }

    private void ShowPrice()
    {
        // Outside the shop the price only tells: it gets no click.
        var (type, click) = IsShown ? (BuyButtonType.Preferred, OnHitButton) : (BuyButtonType.Told, (Action?)null);
        switch (_offer.Payment)
        {
            case Payment.Materials:
                _price.Init(type, _offer.Price!.Value.All, click);
                _price.MarkWhatIsMissing();
                break;
            // A show comes here only outside the shop, where the video button doesn't exist; it
            // reads the same as a free offer.
            case Payment.Free or Payment.Show:
                _price.Init(type, [], click, LocalizationProvider.Translate("GUI135"));
                break;
            case Payment.Store:
                ShowStorePrice(type, click);
                break;
            default:
                _price.Init(BuyButtonType.Disabled, [], null, "");
                break;
        }
    }

    private void ShowStorePrice(BuyButtonType type, Action? click)
    {
        // Needed only to read the price, and let go of at the end of the method, unlike the buy
        // button's reference, which waits for changes.
        using var product = Context.PaymentsManager.GetProductReference(_offer.Reference);
        _price.Init(type, [], click, product.GetPriceText());
        if (_originalPriceText != null && _offer.Pack is SpecialPackDefinition { DiscountInPercent: var percent })
        {
            // 30 percent off hands over 1 - 30 / 100f = 0.7. The f keeps the fraction; whole
            // numbers would give 1 for any discount below 100.
            _originalPriceText.Text = product.GetPriceTextModified(1 - percent / 100f);
            // The line through the old price has to be measured again with each new text.
            _originalPriceText.Object.GetBelow<Image>()!.Rect.Width = TextLayout
                .Measure(_originalPriceText.Text, _originalPriceText.Style)
                .X;
        }
    }

    /// <summary>Asking whether an offer still stands is what ends it: the list hears of it, and the next one is sent for.</summary>
    private void UpdateTimedInfo()
    {
        var shop = Context.GameModelContext.ShopModelReadOnly;
        if (_offer.Special is { } special)
        {
            // The question comes first in the condition on purpose: it has to be asked even where
            // no label shows the time. For the daily offer below, the answer itself isn't used.
            if (shop.IsSpecialOfferValid(special.Id, Context.ServerTime) && _limitedText != null)
                _limitedText.Text = (shop.GetSpecialOffer(special.Id)!.ExpireAt - Context.ServerTime).FormatTime();
        }
        else if (_offer.Pack is PackDailyDefinition)
            shop.IsDailyOfferValid(Context.ServerTime);
    }

    private void OnHitButton()
    {
        // Also stops when the shop popup above already has what it was opened for. In a card
        // outside the shop there is no such popup, and the check passes.
        if (_isSoldOut || Object.GetAbove<ShopPopupBehaviour>() is { HasWhatWasAsked: true })
            return;
        // Only materials can fall short here; free, show and store offers count as payable.
        // Without a price, or with an empty one, nothing opens.
        if (_offer.CanPay(Context))
            Context.PopupManager.Open(new Purchase(_offer));
        else if (_offer.Price is { IsEmpty: false } price)
            Context.PopupManager.Open(new MissingPrice(price));
    }

    /// <summary>
    /// The video was the payment, so this skips the purchase popup and goes straight to Buy, which
    /// still checks the stock.
    /// </summary>
    private void OnVideoRewardClaimed(DateTime _) => Context.Buy(_offer);
}
