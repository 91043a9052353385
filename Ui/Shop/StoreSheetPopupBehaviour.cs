/*
 * Asks whether a store product is to be bought and hands the answer to the callback in the
 * StoreSheet. Init looks up the pack that belongs to the product and shows its name, contents and
 * price. Agreeing goes through Say; declining or the cross closes the popup, and OnClose answers
 * No. _answer holds the callback while the question is open and is cleared before it is told.
 */
using Quarrymoor.Client.Shop;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Definitions;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Shop;

/// <param name="Answer">is told once</param>
public sealed record StoreSheet(StoreProduct Product, Action<StoreAnswer> Answer) : IShownBy<StoreSheetPopupBehaviour>;

/// <summary>The last question before a purchase, asked by the store and not by the game. It says that nothing is charged.</summary>
public sealed class StoreSheetPopupBehaviour : PopupOf<StoreSheet>
{
    private Action<StoreAnswer>? _answer;
    private Label _name = null!,
        _price = null!;
    private Stack _things = null!;

    protected override void Build(UiBuilder ui) =>
        ui.Paper(
            640,
            560,
            "POPUP_STORE_SHEET",
            p =>
            {
                _name = p.Label("", Styles.Heading, Place.Top(48, 560, 44), Align.Center);
                _things = p.Row(Place.Top(100, 580, 150), 16, static _ => { }, static row => row.Align = Align.Center);
                _price = p.Label("", Styles.Strong with { Size = 32 }, Place.Top(262, 560, 44), Align.Center);
                p.Text("STORE_NOTHING_CHARGED", Styles.Body, Place.Top(316, 540, 96), Align.Center);
                p.Slate("STORE_DECLINE", Place.BottomLeft(40, 36, 260, 84), OnClosePopup);
                p.Brass("STORE_AGREE", Place.BottomRight(40, 36, 280, 84), () => Say(StoreAnswer.Yes), main: true);
            },
            OnClosePopup
        );

    protected override void Init(StoreSheet sheet)
    {
        // If an earlier sheet still waits when this one is filled in, its caller gets a No here
        // instead of no answer.
        _answer?.Invoke(StoreAnswer.No);
        _answer = sheet.Answer;
        _price.Text = LocalizationProvider.Translate("STORE_PRICE", sheet.Product.PriceText);
        _things.Object.DestroyChildren();
        // Without a matching pack the name gets a null key and the row stays empty, but the price
        // is still shown, as it comes from the product.
        var pack = FindPack(sheet.Product);
        LocalizationBehaviour.Handle(_name, pack?.NameLocaKey);
        _things.Object.With(row =>
        {
            // There may be fewer visual ids than items: with two ids and three items, the third
            // gets the default.
            foreach (var (i, item) in (pack?.Reward?.All ?? []).Index())
                ShopItemBehaviour
                    .Build(row, Place.At(0, 0, 110, 150), 110)
                    .ShowData(item, pack!.OfferVisualId.ElementAtOrDefault(i), false);
        });
    }

    private static IPackDefinition? FindPack(StoreProduct product)
    {
        var definitions = Context.GameModelContext.Definitions;
        // Special packs are searched first, so a special one wins if a shop pack has the same id.
        return definitions
            .Get<SpecialPackDefinition>()
            .Concat<IPackDefinition>(definitions.Get<PackShopDefinition>())
            .FirstOrDefault(p => $"{p.InAppPurchaseId}" == product.Id);
    }

    private void Say(StoreAnswer answer)
    {
        var told = _answer;
        // This has to come before closing: OnClose then finds null and does not add a No to the
        // Yes.
        _answer = null;
        OnClosePopup();
        told?.Invoke(answer);
    }

    /// <summary>Whoever leaves has not agreed.</summary>
    protected override void OnClose()
    {
        var told = _answer;
        _answer = null;
        told?.Invoke(StoreAnswer.No);
    }
}
