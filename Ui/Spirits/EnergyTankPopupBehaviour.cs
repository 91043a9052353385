/*
 * Runs the kiln popup, whose pages are built once and then switched on and off. ShowHolder alone
 * changes Tab, and with it the visible pages, the counters and the title; buttons, slot clicks and
 * the callbacks of the pages lead there. The placing and dusting pages call back as soon as they
 * begin to leave, so the places are shown beneath them while they slide out. What the close button
 * does depends on Tab: an open page over the places gets the request itself, otherwise the popup
 * closes.
 */
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model;
using Quarrymoor.Model.Spirits;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Marks;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Spirits;

/// <summary>
/// The kiln: spirits in its places make lunch larger. One frame with four pages: the places, the choice for one of them, dust, and all
/// spirits there are. The way out leads from each page to the places first.
/// </summary>
public sealed class EnergyTankPopupBehaviour : HousePopup
{
    public enum EnergyTankPopupTabEnum
    {
        DEFAULT,
        SLOTS,
        ADD_SPIRITS,
        DUSTING,
        COLLECTION,
    }

    private Label _sign = null!;
    private SlotsPageBehaviour _slotsPage = null!;
    private PlaceSpiritPageBehaviour _placeSpiritPage = null!;
    private DustingPageBehaviour _dustingPage = null!;
    private CollectionPageBehaviour _collectionPage = null!;
    private EnergyMaxCapacityBehaviour _capacityHolder = null!;
    private EnergyInHourInfoBehaviour _energyRechargeHolder = null!;
    private AnimatedSpiritLayerBehaviour _animatedSpiritLayer = null!;
    /// <summary>
    /// The places and the placing page share these counters, so the box lies outside both and
    /// ShowHolder switches it separately.
    /// </summary>
    private SceneObject _spiritsStatsHolder = null!;

    /// <summary>
    /// DEFAULT until the popup is first opened. OnCloseButtonClicked relies on it to know which
    /// page has to leave.
    /// </summary>
    public EnergyTankPopupTabEnum Tab { get; private set; }

    protected override void Build(UiBuilder ui)
    {
        _sign = ui.Page("POPUP_ENERGY_TANK", OnCloseButtonClicked, page =>
        {
            _spiritsStatsHolder = page.Box("Stats", Place.Fill(), stats =>
                (_capacityHolder, _energyRechargeHolder) = (stats.LunchCapacity(), stats.LunchInHour())
            ).Object;
            // Created ahead of the pages because two of them take it in their Build; it joins the
            // scene at the end of this callback.
            _animatedSpiritLayer = new AnimatedSpiritLayerBehaviour();
            page.Box("Slots", Place.Fill(), slots =>
            {
                _slotsPage = SlotsPageBehaviour.Build(slots);
                slots
                    .Brass("KILN_ALL_SPIRITS", Place.At(896, 18, 284, 60), OnCollectionButtonClicked, "icons/spirit")
                    .Tall(Place.At(16, 1052, 320, 76))
                    .Marks(GameNotificationTypeEnum.SPIRIT_COLLECTION);
                slots.Brass("KILN_TO_DUST", Place.At(896, 84, 284, 60), OnDustingButtonClicked).Tall(Place.At(352, 1052, 320, 76));
            });
            // The two counters passed on here were filled by the Stats box above. Moving this part
            // ahead of that box would hand the page nulls.
            page.Part<Group>("PlaceSpirit", Place.Fill(), null, p =>
                _placeSpiritPage = PlaceSpiritPageBehaviour.Build(p, _animatedSpiritLayer, _capacityHolder, _energyRechargeHolder)
            );
            page.Part<Group>("Dusting", Place.Fill(), null, p => _dustingPage = DustingPageBehaviour.Build(p, _animatedSpiritLayer));
            page.Part<Group>("Collection", Place.Fill(), null, p => _collectionPage = CollectionPageBehaviour.Build(p));
            page.Box("Animated", Place.Fill(), layer =>
                layer.Object.Add(_animatedSpiritLayer, l =>
                    (l.CapacityTarget, l.RechargeTarget) = (_capacityHolder.Resource.Image.Rect, _energyRechargeHolder.Resource.Image.Rect)
                )
            );
        });
        Counters = ui.Row(Place.At(16, 16, 600, 56), 16, static row =>
        {
            row.PlayerCounter(MaterialIdEnum.COINS, Resource.Tallies);
            row.PlayerCounter(MaterialIdEnum.FAME, Resource.Word);
        });
    }

    public override void OnOpenPopup()
    {
        base.OnOpenPopup();
        // Starts at the places, whichever page was open when the popup was closed. No page is
        // sliding out now, so the other three can be switched off at once.
        ShowHolder(EnergyTankPopupTabEnum.SLOTS, ignoreAnimation: true);
    }

    /// <summary>
    /// The slots page registers its events in Init and keeps them while another page covers it, so
    /// that it notes what happens there. They end here, with the popup.
    /// </summary>
    protected override void OnClose() => _slotsPage.Deinit();

    // ---- the pages

    /// <param name="ignoreAnimation">else the page before slides out by itself when the places are shown</param>
    public void ShowHolder(EnergyTankPopupTabEnum tab, bool ignoreAnimation = false)
    {
        // DEFAULT stands for no page: the call changes nothing, and Tab keeps its value.
        if (tab == EnergyTankPopupTabEnum.DEFAULT)
            return;
        Tab = tab;
        bool isSlots = tab == EnergyTankPopupTabEnum.SLOTS,
            isPlacing = tab == EnergyTankPopupTabEnum.ADD_SPIRITS,
            isDusting = tab == EnergyTankPopupTabEnum.DUSTING,
            isCollection = tab == EnergyTankPopupTabEnum.COLLECTION;
        (_slotsPage.Object.Active, _spiritsStatsHolder.Active) = (isSlots, isSlots || isPlacing);
        // On the way from DUSTING to SLOTS this step is skipped: switching the dusting page off
        // now would cut its slide short, and Hide does so at the end. From SLOTS to DUSTING it
        // runs and leaves just the dusting page active of the three.
        if (!isSlots || ignoreAnimation)
            (_placeSpiritPage.Object.Active, _dustingPage.Object.Active, _collectionPage.Object.Active) = (
                isPlacing,
                isDusting,
                isCollection
            );
        Counters.Object.Active = !isCollection;
        LocalizationBehaviour.Handle(
            _sign,
            isCollection ? "KILN_ALL_SPIRITS"
                : isDusting ? "KILN_TO_DUST"
                : "POPUP_ENERGY_TANK"
        );
        // ADD_SPIRITS has no Init among these, because that page needs a slot id which ShowHolder
        // does not get. OnSlotClicked makes the call right afterwards; another way to that tab
        // would have to do the same.
        if (isSlots)
            _slotsPage.Init(OnSlotClicked, OnSpiritPlacementFinished);
        if (isDusting)
            _dustingPage.Init(OnDustingFinished);
        if (isCollection)
            _collectionPage.Init(OnCollectionFinished);
    }

    public void OnDustingButtonClicked() => ShowHolder(EnergyTankPopupTabEnum.DUSTING);

    public void OnCollectionButtonClicked() => ShowHolder(EnergyTankPopupTabEnum.COLLECTION);

    private void OnSlotClicked(int slotDefinitionId)
    {
        ShowHolder(EnergyTankPopupTabEnum.ADD_SPIRITS);
        _placeSpiritPage.Init(slotDefinitionId, () => ShowHolder(EnergyTankPopupTabEnum.SLOTS));
        Context.EventAggregator.Trigger(new TutorialEnergyTankSelectSlotEvent());
    }

    private void OnDustingFinished()
    {
        ShowHolder(EnergyTankPopupTabEnum.SLOTS);
        Context.EventAggregator.Trigger(new TutorialEnergyTankSelectSlotEvent());
    }

    private void OnCollectionFinished() => ShowHolder(EnergyTankPopupTabEnum.SLOTS);

    /// <summary>Somebody has moved in: the two numbers, which are true now, say so.</summary>
    private void OnSpiritPlacementFinished(SpiritItemBehaviour place)
    {
        // The slots page reports a card only after the tank has named the spirit in it, so the id
        // is there. An empty card must not be passed.
        var spirit = Context.GameModelContext.Definitions.GetSpiritDefinition(place.SpiritDefinitionId!)!;
        // The callback just bounces the counters. Their numbers come from the model events, not
        // from this animation.
        _animatedSpiritLayer.PlaySpiritStatAnimation(spirit, place.HitButton.Rect, () =>
        {
            _capacityHolder.PlayHighlightAnimation();
            _energyRechargeHolder.PlayHighlightAnimation();
        });
    }

    /// <summary>From a page back to the places, and from there out.</summary>
    private void OnCloseButtonClicked()
    {
        switch (Tab)
        {
            case EnergyTankPopupTabEnum.ADD_SPIRITS:
                // Sends the commands for the choice and then hides the page; a bare Hide would
                // drop what was chosen.
                _placeSpiritPage.ConfirmSelectedSpirit();
                break;
            case EnergyTankPopupTabEnum.DUSTING:
                // Hide calls back at once, so Tab is SLOTS before the slide has ended, and a
                // second press already closes the popup.
                _dustingPage.Hide();
                break;
            case EnergyTankPopupTabEnum.COLLECTION:
                _collectionPage.OnCloseButtonClicked();
                break;
            // SLOTS ends here, and so does DEFAULT before a first page was shown.
            default:
                OnClosePopup();
                break;
        }
    }

    public override void OnBackButtonPressed() => OnCloseButtonClicked();
}
