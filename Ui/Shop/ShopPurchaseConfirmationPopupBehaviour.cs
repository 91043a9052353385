/*
 * Shows one offer for a last confirmation before it is bought. Build makes the paper, the empty
 * card holder, the buy button and the watch; Init fills them from the Purchase and then fits the
 * paper around the finished card. The cross and the watch both end in OnClosePopup. OnClose
 * releases the button that Init bound to the offer.
 */
using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Interface.References;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Shop;

/// <summary>Something that the player may want to buy.</summary>
public sealed record Purchase(Offer Offer) : IShownBy<ShopPurchaseConfirmationPopupBehaviour>;

/// <summary>Asks whether it is meant. It goes by itself when the offer ends, or when it was bought elsewhere.</summary>
public sealed class ShopPurchaseConfirmationPopupBehaviour : PopupOf<Purchase>
{
    /// <summary>
    /// The holder keeps Margin + 8 = 48 free above the card and ButtonRoom = 136 below it. Init
    /// adds the same 184 to the card's height, so the two places have to change together.
    /// </summary>
    private const float ButtonRoom = 136,
        Margin = 40,
        LongestTitle = 480,
        Narrowest = LongestTitle + 136; // the sign ends before the cross

    private Image _paper = null!;
    private Label _titleText = null!;
    private RectTransform _contentHolder = null!;
    private BuyButtonBehaviour _buyButton = null!;
    private OfferWatchBehaviour _watch = null!;

    protected override void Build(UiBuilder ui) => _paper = ui.Paper(640, 600, null, paper =>
        {
            _contentHolder = paper.Box("Card", Place.Fill(0, Margin + 8, 0, ButtonRoom));
            _buyButton = BuyButtonBehaviour.Build(paper, Place.Bottom(32, 300, 84));
            _buyButton.Named("shop_buy");
            _titleText = paper.Sign("", Vector2.Zero, LongestTitle);
            _watch = paper.Object.Add<OfferWatchBehaviour>(w => w.Gone = OnClosePopup);
            paper.Close(Place.Corner(Vector2.One, new(32, 32), new(64, 64)), OnClosePopup);
        });

    protected override void Init(Purchase purchase)
    {
        var offer = _watch.Offer = purchase.Offer;
        LocalizationBehaviour.Handle(_titleText, offer.NameLocaKey);
        _contentHolder.Object.DestroyChildren();
        var card = (RectTransform)
            OfferItemBehaviour.Build(new(_contentHolder.Object), offer, OfferItemBehaviour.ItemContext.Confirm).Transform;
        var size = card.Size;
        card.Set(Place.Top(0, size.X, size.Y));
        // A card 500 wide asks for 580, so Narrowest = 480 + 136 = 616 wins; one 600 wide gives
        // 680. The shape and the rectangle both get this place, so that they agree on the size.
        var place = Place.Center(Math.Max(Narrowest, size.X + 2 * Margin), size.Y + Margin + 8 + ButtonRoom);
        var shape = _paper.Object.Get<WindowShape>()!;
        (shape.Wide, shape.Tall) = (place, place);
        _paper.Rect.Set(place);
        _buyButton.Init(offer, offer.Payment == Payment.Free ? "TAKE_IT" : "GUI012");
    }

    protected override void OnClose() => _buyButton.Release();
}
