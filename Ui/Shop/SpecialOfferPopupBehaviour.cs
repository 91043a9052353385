/*
 * Shows a special offer with its first pack, the time left and a buy button. Build makes the fixed
 * parts; Init fills them from the definition, starts the animation, sends the present command and
 * writes the time. Update refreshes the time until closing begins. The end of the time, the watch,
 * the cross and the slate button lead to OnClosePopup, and OnClose cleans up and calls Closed.
 * _offer is set by Init and null again after OnClose.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Shop;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Shop;

/// <summary>An offer that stands for a while.</summary>
public sealed record SpecialOffer(SpecialOfferSessionData Data, Action? Closed = null) : IShownBy<SpecialOfferPopupBehaviour>;

/// <summary>Pell has an idea: what it holds, how long it stands, and a button for who likes it. It goes when its time is over.</summary>
public sealed class SpecialOfferPopupBehaviour : PopupOf<SpecialOffer>
{
    private SpecialOffer? _offer;
    private Image _background = null!,
        _glow = null!;
    private RectTransform _itemContainer = null!,
        _effectsHolder = null!;
    private Label _limitedOfferText = null!,
        _limitedOfferTimerText = null!,
        _name = null!;
    private BuyButtonBehaviour _buyButton = null!;
    private OfferWatchBehaviour _watch = null!;
    private GraphController _animGraphController = null!;

    protected override void Build(UiBuilder ui)
    {
        _glow = ui.Image("art/glow", Place.Center(1100, 900));
        _glow.Catches = false;
        _background = ui.Paper(
            640,
            584,
            "POPUP_SPECIAL_OFFER",
            paper =>
            {
                _name = paper.Label("", Styles.Heading, Place.Top(42, 560, 40), Align.Center);
                _itemContainer = paper.Box("Card", Place.Top(90, OfferItemBehaviour.LyingSize.X, OfferItemBehaviour.LyingSize.Y));
                paper.Text("SPECIAL_OFFER_COST", Styles.Body, Place.Top(352, 560, 40), Align.Center);
                paper.Row(
                    Place.Top(394, 560, 40),
                    10,
                    row =>
                    {
                        row.Icon("icons/clock", Place.At(0, 0, 32, 32));
                        _limitedOfferText = row.Label("", Styles.Small, Place.At(0, 0, 0, 36));
                        _limitedOfferText.Object.Add<LayoutItem>();
                        _limitedOfferTimerText = row.Label("", Styles.Strong with { Wraps = false }, Place.At(0, 0, 0, 36));
                        _limitedOfferTimerText.Object.Add<LayoutItem>();
                    },
                    static row => row.Align = Align.Center
                );
                _buyButton = BuyButtonBehaviour.Build(paper, Place.BottomRight(40, 36, 280, 84));
                paper.Slate("SHOP_NOT_NOW", Place.BottomLeft(40, 36, 260, 84), OnClosePopup);
                _watch = paper.Object.Add<OfferWatchBehaviour>(w => w.Gone = OnClosePopup);
            },
            OnClosePopup
        );
        _effectsHolder = ui.Box("Effects", Place.Fill());
        _animGraphController = ui.Object.Add<GraphController>(static g => g.Address = "Animations/SpecialOffer");
    }

    protected override void Init(SpecialOffer offer)
    {
        _offer = offer;
        var definitions = Context.GameModelContext.Definitions;
        var definition = definitions.Get<OfferSpecialDefinition>(offer.Data.SpecialOfferDefinitionId);
        LocalizationBehaviour.Handle(_name, definition.NameLocaKey);
        InitVisuals(definition);
        _itemContainer.Object.DestroyChildren();
        // An offer without packs hides the button and leaves the card holder empty, while title,
        // colours and time are still shown. With several packs, the first is the one shown and
        // sold.
        _buyButton.Object.Active = definition.OfferSpecialPack.Length > 0;
        if (definition.OfferSpecialPack is [var first, ..])
        {
            // The card, the watch and the button share this one Offer, so what is seen, watched
            // and bought stays the same thing.
            var shown = _watch.Offer = new Offer(definitions.Get<SpecialPackDefinition>(first), definition);
            OfferItemBehaviour.Build(new(_itemContainer.Object), shown, OfferItemBehaviour.ItemContext.OfferPopup);
            _buyButton.Init(shown, "GUI061");
        }
        _animGraphController.Send("OpenSpecialOfferPopupEvent", _effectsHolder);
        Context.GameModelContext.Process(new SpecialOfferPresentInput(definition.Id), GameModelContext.CommandProcessorType.Server);
        // An offer that is already over when it opens is closed here, without waiting for an
        // Update.
        UpdateNextOfferTimer();
    }

    /// <summary>
    /// Missing colours fall back to defaults, so that those of an earlier offer do not stay on the
    /// paper and the glow.
    /// </summary>
    private void InitVisuals(OfferSpecialDefinition definition)
    {
        (_background.Color, _glow.Color) = (definition.BackgroundColor ?? Inks.White, definition.GlowColor ?? Inks.Glow);
        // A null or empty name loads nothing. Otherwise the callback hands the picture to the
        // animation, possibly after Init has gone on.
        if (definition.ParticleSprite is { Length: > 0 } particle)
            Context.AssetManager.SetCatalogSpriteAsync(
                _animGraphController,
                Context.AssetManager.GetUIParticleSpritePath(particle),
                picture => _animGraphController.Set("particle_sprite", picture)
            );
    }

    protected override void Update()
    {
        base.Update();
        // Without the test for closing, an offer past its end would ask to close again at each
        // such update.
        if (UpdateState.LowPriorityPrimeUpdate && !IsClosing)
            UpdateNextOfferTimer();
    }

    private void UpdateNextOfferTimer()
    {
        if (_offer == null)
            return;
        // The server's time decides, not the clock of the device. With ExpireAt at 12:00:00, a
        // server time of 11:59:30 leaves 30 seconds; at 12:00:00 nothing is left and the popup
        // closes, as zero already counts as over.
        var left = _offer.Data.ExpireAt - Context.ServerTime;
        _limitedOfferText.Text = LocalizationProvider.Translate("GUI183");
        _limitedOfferTimerText.Text = left.FormatTime();
        if (left <= TimeSpan.Zero)
            OnClosePopup();
    }

    protected override void OnClose()
    {
        _animGraphController.Stop();
        _effectsHolder.Object.DestroyChildren();
        _buyButton.Release();
        // The callback is taken out and _offer cleared before the call. So a callback that opens
        // the popup again does not have its new offer wiped afterwards, and a second OnClose tells
        // nobody.
        var closed = _offer?.Closed;
        _offer = null;
        closed?.Invoke();
    }
}
