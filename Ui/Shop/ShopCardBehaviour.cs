/*
 * Draws one ShopCard, with a buy button or the reason why there is none. Build settles that once,
 * from the player's level and the number left, so a card has to be built again to change it. A
 * press goes to OnBuy, which checks the price, runs the card's command through Context.Give and
 * then tells OnBought.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model;
using Quarrymoor.Ui.Gifts;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Markers;
using Quarrymoor.World;
using Quarrymoor.World.Interface;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Interface.References;

namespace Quarrymoor.Ui.Shop;

/// <summary>Shows what a thing is, how much of it there is, and what it costs, or why it can't be had.</summary>
public sealed class ShopCardBehaviour : ThornEngineBehavior<PresentationContext>
{
    public const float Width = 232, Height = 404;

    private ShopCard _card = null!;
    /// <summary>
    /// Stays null on a card that shows a reason; only OnBuy uses it later, and that needs the
    /// button.
    /// </summary>
    private MultiMaterialBuyButtonBehaviour _buy = null!;

    internal static void Build(UiBuilder ui, ShopCard card) => ui.Piece("card", Place.At(0, 0, Width, Height), face =>
    {
        face.Icon(card.Picture, Place.Top(28, 168, 168));
        face.Text(card.NameLocaKey, Styles.Strong, Place.Top(206, 208, 64), Align.Center);
        face.Label(card.Amount, Styles.Number with { Size = 36 }, Place.Top(266, 208, 44), Align.Center);
        var behaviour = face.Object.Add<ShopCardBehaviour>(b => b._card = card);
        // The level goes before the stock: with FromLevel 5 and a player at 3 the card names level
        // 5, even if Left is 0. A Left of null is not <= 0, so such a card never sells out.
        string? why = card.FromLevel > Context.GameModelContext.PlayerModelReadOnly.Level
            ? $"{LocalizationProvider.Translate("GUI005")} {card.FromLevel}"
            : card.Left <= 0 ? LocalizationProvider.Translate("SHOP_SOLD_OUT") : null;
        if (why != null) face.Label(why, Styles.Strong with { Color = Inks.SoftInk }, Place.Bottom(28, 208, 40), Align.Center);
        else
        {
            behaviour._buy = face.BuyButton(Place.Bottom(16, 204, 72), prices: 1);
            behaviour._buy.Init(BuyButtonType.Preferred, card.Price.All, behaviour.OnBuy);
            behaviour._buy.MarkWhatIsMissing();
            if (card.Name is { } name) behaviour._buy.Button.Named(name);
        }
    });

    private void OnBuy()
    {
        if (!Context.GameModelContext.MaterialsModelReadOnly.HasEnough(_card.Price))
        {
            Context.PopupManager.Open(new MissingPrice(_card.Price));
            return;
        }
        if (!Context.Give(_card.Contents, _buy.Button.Rect.Center, () =>
            Context.GameModelContext.Process(_card.Buy, GameModelContext.CommandProcessorType.Server)))
        {
            FloatingNotificationTextProvider.ShowText("CAMP_REFUSED", 3);
            return;
        }
        // The price has just been paid, so the same button may now be too dear.
        _buy.MarkWhatIsMissing();
        _card.OnBought?.Invoke();
    }
}
