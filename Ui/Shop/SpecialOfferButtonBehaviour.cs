/*
 * Keeps a tag on the wagon button in step with the first special offer that can be bought.
 * OnCreate subscribes to the shop's events and searches at once. Received and purchased offers
 * both lead through FindOffer to Show, which keeps the offer for the click and for Update, or
 * hides the tag when there is none.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Shop;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Screens;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Shop;

/// <summary>A tag that hangs on the way to the wagon while there is a special offer: what it saves, and how long it stands.</summary>
public sealed class SpecialOfferButtonBehaviour : ThornEngineBehavior<PresentationContext>
{
    private SpecialOfferSessionData? _offer;
    private TimerBehaviour _timer = null!;

    internal static void Build(Button wagon)
    {
        // The click handler needs the behaviour, which can be added only when the tag exists. The
        // handler captures the variable and not its value, so a later click finds what is assigned
        // below.
        SpecialOfferButtonBehaviour offer = null!;
        var tag = wagon.Tag(null, () => offer.OnClick()).Object;
        var timer = tag.Add<TimerBehaviour>(t => t.Label = tag.GetBelow<Label>()!);
        offer = tag.Add<SpecialOfferButtonBehaviour>(o => o._timer = timer);
    }

    protected override void OnCreate()
    {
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
        // The first pack gives the discount, and an offer without packs counts as 0. With 30 the
        // prefix is "30", the text of GUI300 and a dot before the time; with 0 there is no prefix.
        int discount = definitions.Get<OfferSpecialDefinition>(offer.SpecialOfferDefinitionId).OfferSpecialPack is [var pack, ..]
            ? definitions.Get<SpecialPackDefinition>(pack).DiscountInPercent
            : 0;
        _timer.Prefix = discount > 0 ? () => $"{discount}{LocalizationProvider.Translate("GUI300")} · " : null;
        _timer.Init(offer.ExpireAt);
    }

    protected override void Update()
    {
        // The flag is tested first, so the shop is not asked in frames without the low priority
        // update.
        if (
            UpdateState.LowPriorityPrimeUpdate
            && _offer is { } offer
            && !Context.GameModelContext.ShopModelReadOnly.CanBuySpecialOffer(offer, Context.ServerTime)
        )
            Show(null);
    }

    private void OnClick()
    {
        if (_offer is { } offer)
            Context.PopupManager.Open(new SpecialOffer(offer));
    }
}
