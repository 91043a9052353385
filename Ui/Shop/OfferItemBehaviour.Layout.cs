/*
 * Builds the looks of an offer's card. Build picks the size, adds the behaviour to the card and
 * hands over to BuildSmall, BuildTall or BuildSpecial, which place the things, the texts and,
 * through BuildPrice, the price button. They fill the fields that the other half of the class
 * updates later; some of these stay null, depending on form and payment. Most shapes are worked
 * out from the number of things in the offer, and Tall adds the place for the upright layout.
 */
using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Shows;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Interface.References;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Ui.Shop;

// Three forms: a small card, a tall one with a name, and the large one of a special offer, which lies down where it is wider than high.
public sealed partial class OfferItemBehaviour
{
    private const float Gap = 12;
    /// <summary>
    /// Width and height of the whole card. The places in the Build methods are measured against
    /// these, so a change here means going through them too.
    /// </summary>
    public static readonly Vector2 SmallSize = new(224, 256),
        TallSize = new(230, 420),
        SpecialSize = new(316, 528),
        LyingSize = new(560, 252);

    /// <summary>Along the lower edge, as wide as the card is.</summary>
    private static Place Plate(float height, float margin) =>
        new(Vector2.Zero, new(1, 0), new(.5f, 0), new(0, 16), new(-2 * margin, height));

    /// <param name="isSmall">for shelves with many things</param>
    internal static OfferItemBehaviour Build(UiBuilder ui, Offer offer, ItemContext context, bool isSmall = false)
    {
        // Set inside the callback and returned at the end, so Piece has to run the callback before
        // it returns.
        OfferItemBehaviour item = null!;
        bool isSpecial = offer.Special != null;
        // A special offer ignores isSmall: its size depends only on whether it stands in the shop.
        var size = !isSpecial
            ? isSmall
                ? SmallSize
                : TallSize
            : context == ItemContext.Shop
                ? SpecialSize
                : LyingSize;
        // Offer and context are set before anything else, because the Build methods, IsShown and
        // the debug text read them.
        var card = ui.Piece("card", Place.At(0, 0, size.X, size.Y), face => item = face.Object.Add<OfferItemBehaviour>(i =>
            {
                (i._offer, i._itemContext) = (offer, context);
                i._itemButton = face.Object.Add<Button>(b => (b.Sound, b.Bounces) = ("press", true));
                i._itemButton.SetClick(i.OnHitButton);
                if (isSpecial)
                    i.BuildSpecial(face);
                else if (isSmall)
                    i.BuildSmall(face);
                else
                    i.BuildTall(face);
                // Names the button after the building's picture: "art/x" becomes "shop_x".
                if (offer.Facility is { } house)
                    i._price.Button.Named(house.FacilitySprite.Replace("art/", "shop_"));
                // The order of the conditions matters: the badge is made for any pack that has
                // one, and the last two only decide whether it moves. Put in front, they would
                // take the badge from all other cards.
                var corner = Place.Corner(Vector2.One, isSpecial ? new(30, 30) : new(12, 12), new(84, 84));
                if (
                    offer.Pack != null
                    && BadgeHolder.Build(face, offer.Pack, corner) is { } badge
                    && isSpecial
                    && context == ItemContext.Shop
                )
                {
                    badge.Rect.Set(Place.BottomRight(12, 86, 84, 84)); // the ribbon carries the name
                    badge.Tall(Place.Corner(Vector2.One, new(6, 14), new(84, 84)));
                }
                if (Context.GameModelContext.IsDeveloperMode)
                    face.Label(i.DebugText, Styles.Small with { Size = 18 }, Place.Top(4, size.X - 24, 22), Align.Center);
            }));
        // Only cards in the shop's special form and small ones change their size in the upright
        // layout.
        if (context == ItemContext.Shop && isSpecial)
            card.Tall(Place.At(0, 0, 648, 316));
        else if (isSmall)
            card.Tall(Place.At(0, 0, 208, 256));
        return item;
    }

    /// <summary>
    /// Owned is counted back from the stock: at most 5 with 2 left shows 3/5. As the stock of a
    /// building doesn't go below 0, owning more than the maximum still shows the maximum.
    /// </summary>
    private string DebugText =>
        _offer.Special != null ? $"offerId:{_offer.Special.Id}"
        : _offer.Pack != null ? $"packId:{_offer.Pack.Id}"
        : $"Owned: {_offer.Facility!.MaxAmount - _offer.Stock(Context)}/{_offer.Facility.MaxAmount} Id:{_offer.Facility.Id.Id}";

    private void BuildSmall(UiBuilder face)
    {
        _things = Things(face, Place.Top(18, 200, 150), (things, item, i) => ShopItemBehaviour.Build(things, ThirdOf(i, 150), 96));
        // The plate follows the card's width less both margins: 224 - 2 * 16 = 192, so it needs no
        // second place for the narrower card.
        BuildPrice(face, Plate(60, 16));
    }

    private void BuildTall(UiBuilder face)
    {
        int count = _offer.Contents.Count;
        // A single thing is drawn at 160, several at 96. The smaller ones start (160 - 96) / 2 =
        // 32 lower, which keeps them level with the middle of a large one.
        float picture = count == 1 ? 160 : 96;
        _things = Things(face, Place.Top(28 + (160 - picture) / 2, 208, 208), (things, item, i) =>
            ShopItemBehaviour.Build(things, ThirdOf(i, 208), picture)
        );
        face.Text(_offer.NameLocaKey, Styles.Strong, Place.Top(238, 208, 52), Align.Center);
        // Only buildings tell their stock; for packs the field stays null, and UpdateBehaviour
        // skips it.
        if (_offer.Facility != null)
            _stockText = face.Label("", Styles.Small, Place.Top(290, 208, 28), Align.Center);
        BuildPrice(face, Plate(72, 14));
    }

    /// <summary>Side by side, as many as there are.</summary>
    private Place ThirdOf(int i, float height)
    {
        // A float, so that the divisions below keep their fractions: the second of three things
        // spans 1/3 to 2/3 of the width.
        float count = _offer.Contents.Count;
        return new(new(i / count, 1), new((i + 1) / count, 1), new(.5f, 1), Vector2.Zero, new(0, height));
    }

    private void BuildSpecial(UiBuilder face)
    {
        bool isShown = IsShown;
        face.Object.Get<Image>()!.Color = _offer.Special!.CardColor ?? Inks.Leads;
        // In the shop the things start lower, to leave room for the ribbon with the name.
        float top = isShown ? 88 : 28;
        int count = _offer.Contents.Count;
        // Used twice: as the only place outside the shop, and as the upright layout's place for
        // the card in the shop, where the card is 648 wide and the row 600.
        var lying = Place.Top(top, isShown ? 600 : 520, 128);
        _things = Things(face, isShown ? Place.Top(top, 276, 268) : lying, (things, item, i) =>
        {
            ShopItemBehaviour tile = null!;
            // The first thing is shown large, and of two things both are, since the second then
            // has a whole row in the shop's form.
            bool isWide = i == 0 || count == 2;
            // The tiles lie on the card's button and must not take its presses.
            things
                .Piece("card", isShown ? Upright(i, count) : Lying(i, count, 520), t =>
                    tile = ShopItemBehaviour.Build(t, isWide ? Place.Fill() : Place.Fill(4, 10, 4, 6), isWide ? 92 : 70, isWide)
                )
                .Tall(Lying(i, count, isShown ? 600 : 520))
                .Catches = false;
            return tile;
        });
        if (isShown)
        {
            _things.Tall(lying);
            face.Ribbon(
                LocalizationProvider.Translate(_offer.NameLocaKey),
                new Place(new(0, 1), new(1, 1), new(.5f, 1), new(0, -18), new(10, 54))
            );
            // Clock and remaining time exist only in the shop; elsewhere both fields stay null.
            _clock = face.Icon("icons/clock", Place.At(24, 374, 32, 32)).Tall(Place.At(24, 242, 32, 32));
            _limitedText = face.Label("", Styles.Body, Place.At(66, 370, 230, 40)).Tall(Place.At(66, 238, 160, 40));
        }
        BuildPrice(face, isShown ? Plate(72, 20) : Plate(56, 20));
        if (_offer.Pack is SpecialPackDefinition { DiscountInPercent: > 0 })
        {
            // Left empty here: ShowStorePrice writes the price before the discount, and gives the
            // line struck through it the width of that text.
            _originalPriceText = face.Label("", Styles.Small, isShown ? Place.At(28, 410, 120, 30) : Place.BottomLeft(44, 30, 120, 30))
                .Tall(isShown ? Place.At(28, 276, 120, 30) : Place.BottomLeft(44, 30, 120, 30));
            _originalPriceText.Object.With(static old => old.Fill(Inks.TooDear, Place.Left(0, 0, 3)));
        }
        if (isShown)
            _price.Button.Tall(Place.BottomRight(20, 16, 400, 72));
    }

    /// <summary>The first thing has a row for itself.</summary>
    private static Place Upright(int i, int count)
    {
        // Returns before the division below, which would divide by zero for a single thing.
        if (i == 0)
            return Place.At(0, 0, 276, 128);
        // The others share the second row. With four things, three are left: (276 + 12) / 3 - 12 =
        // 84 wide, at 0, 96 and 192, ending at 276.
        float width = (276 + Gap) / (count - 1) - Gap;
        return Place.At((i - 1) * (width + Gap), 140, width, 128);
    }

    /// <summary>All in one row; the first has room for two.</summary>
    private static Place Lying(int i, int count, float room)
    {
        // One share more than there are things, as the first takes two. Three things in 520: (520
        // + 12) / 4 = 133, so the first is 254 wide and the others 121, at 266 and 399. A single
        // thing fills all 520.
        float each = (room + Gap) / (count + 1);
        return i == 0 ? Place.At(0, 0, 2 * each - Gap, 128) : Place.At((i + 1) * each, 0, each - Gap, 128);
    }

    private Group Things(UiBuilder face, in Place place, Func<UiBuilder, Model.Values.ItemVO, int, ShopItemBehaviour> tile)
    {
        var contents = _offer.Contents;
        // Only a warning, the card is built all the same: VisualOf gives 0 for a thing beyond the
        // end of the list.
        if (_offer.Pack is { } pack && pack.OfferVisualId.Length != contents.Count)
            Log.Warning($"Wrong visuals count in offer! {pack.TableName} {pack.Id}");
        return face.Part<Group>("Things", place, null, things =>
        {
            for (int i = 0; i < contents.Count; i++)
                tile(things, contents[i], i).ShowData(contents[i], _offer.VisualOf(i), _offer.Special == null && contents.Count == 1);
        });
    }

    private void BuildPrice(UiBuilder face, in Place place)
    {
        // One or two places for prices: no price or an empty one still gets one, three are cut to
        // two.
        _price = face.BuyButton(place, prices: Math.Clamp(_offer.Price?.All.Count ?? 1, 1, 2));
        if (_offer.Payment != Payment.Show || !IsShown)
            return;
        // Lies on the same place as the price button; UpdateBehaviour shows one of the two and
        // hides the other.
        _watchAdButton = face.VideoButton(place, "SHOP_WATCH");
        _watchAdButton.Init(
            VideoButtonBehaviour.ButtonType.WatchForReward,
            VideoRewardType.DailyOffer,
            DateTime.MinValue,
            OnVideoRewardClaimed
        );
    }
}
