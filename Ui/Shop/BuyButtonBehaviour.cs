/*
 * Drives the button that completes a purchase, and holds the purchase itself. Init decides by the
 * offer's payment what the button says and whether it can be pressed. For store offers it also
 * takes a product reference, whose state changes then repaint the button until Release lets go of
 * it. A press goes to that reference if there is one; otherwise it goes through Pay to Buy, which
 * changes the game model and opens the popup for what was received.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Shop;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Camp;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Gifts;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Markers;
using Quarrymoor.Ui.Messages;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Shop;

/// <summary>
/// Buys what the popup around it shows. What the store sells takes its time: the button says so, also when another purchase is on its way.
/// </summary>
public sealed class BuyButtonBehaviour : ThornEngineBehavior<PresentationContext>
{
    private MultiMaterialBuyButtonBehaviour _hitButton = null!;
    private Offer _offer = null!;
    private string _text = "";
    /// <summary>
    /// Set only while a store offer is shown. OnPurchaseButton tells the two ways of buying apart
    /// by it, so it must be null for other offers.
    /// </summary>
    private ProductReference? _productReference;

    internal static BuyButtonBehaviour Build(UiBuilder ui, in Place place)
    {
        // Starts without places for prices, since Show hands over an empty list and a text.
        var button = ui.BuyButton(place, prices: 0);
        return button.Object.Add<BuyButtonBehaviour>(b => b._hitButton = button);
    }

    /// <param name="text">the key of what it says while it can be pressed</param>
    public void Init(Offer offer, string text)
    {
        // The button may be used for one offer after another. Without this, the previous product
        // would go on repainting it and would take the press.
        Release();
        (_offer, _text) = (offer, text);
        if (offer.IsSoldOut(Context))
            Show(BuyButtonType.Disabled, LocalizationProvider.Translate("SHOP_SOLD_OUT"));
        else if (offer.Payment == Payment.None)
            Show(BuyButtonType.Disabled, "OT Invalid");
        else if (offer.Payment != Payment.Store)
            Show(BuyButtonType.Preferred, LocalizationProvider.Translate(text));
        else
        {
            // The event tells only of changes, so the present state is shown by hand after
            // subscribing.
            _productReference = Context.PaymentsManager.GetProductReference(offer.Reference);
            _productReference.StateChanged += OnProductStateChanged;
            OnProductStateChanged(_productReference.GetPurchaseState());
        }
    }

    /// <summary>Nobody looks at it any more. A purchase that is on its way goes on.</summary>
    public void Release()
    {
        // Can be called repeatedly, and before any Init: a second call finds null and does
        // nothing.
        _productReference?.Dispose();
        _productReference = null;
    }

    protected override void OnDestroy() => Release();

    /// <summary>
    /// Only Available can be pressed. Processing and Blocked have words of their own; any other
    /// state shows the usual text on a disabled button.
    /// </summary>
    private void OnProductStateChanged(PurchaseState state) =>
        Show(
            state == PurchaseState.Available ? BuyButtonType.Preferred : BuyButtonType.Disabled,
            LocalizationProvider.Translate(
                state switch
                {
                    PurchaseState.Processing => "SHOP_PROCESSING",
                    PurchaseState.Blocked => "GUI294",
                    _ => _text,
                }
            )
        );

    private void Show(BuyButtonType type, string text) => _hitButton.Init(type, [], OnPurchaseButton, text);

    private void OnPurchaseButton()
    {
        // Only materials hand a price to Pay. Free offers and those for a show pass null, and the
        // purchase runs as what Pay is given to do.
        if (_productReference != null)
            _productReference.Buy();
        else
            Context.Pay(_offer.Payment == Payment.Materials ? _offer.Price : null, () => Context.Buy(_offer));
    }
}

/// <summary>
/// Carries out purchases that don't go through the store, for the buy button as well as for a card
/// whose video was watched.
/// </summary>
internal static class Buying
{
    /// <summary>Pays with what the player carries, and hands over what was bought.</summary>
    public static void Buy(this PresentationContext context, Offer offer)
    {
        // The stock is checked again here, because it may have changed since the button was drawn.
        // If the offer is sold out, the && stops before anything is promised or bought. A building
        // becomes a command to the model, a pack goes to the shop model; an offer without a
        // building must have a pack. Only success opens the received popup, anything else tells of
        // the refusal.
        var model = context.GameModelContext;
        bool isBought =
            !offer.IsSoldOut(context)
            && context.Promise(offer.Contents, () =>
                offer.Facility is { } house
                    ? model.Process(new FacilityPurchaseInput(house.Id), Model.GameModelContext.CommandProcessorType.Server)
                    : model.ShopModelReadOnly.BuyOffer(offer.Pack!)
            );
        if (isBought)
            context.PopupManager.Open(new ReceivedPack(offer));
        else
            context.TellRefused();
    }
}
