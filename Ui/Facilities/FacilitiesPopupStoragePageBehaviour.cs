/*
 * Fills a page with one card for each stored facility and reports through a callback whether one
 * was placed. Build makes the page once and leaves it inactive; Show then makes the cards anew,
 * and Hide plays the page out and calls back. The group's Interactable flag doubles as the mark
 * that the page is open: Show sets it, and Hide does nothing without it. The stored facilities and
 * the wall material come from the owner popup.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Facilities;

/// <summary>
/// What is in store, one card each, the strongest first. It slides over the places and says whether something was chosen.
/// </summary>
public sealed class FacilitiesPopupStoragePageBehaviour : ThornEngineBehavior<PresentationContext>
{
    public enum Mode
    {
        Default,
        ReplacingFacility,
    }

    public enum FacilityPlaced
    {
        Yes,
        No,
    }

    private FacilitiesPopupBehaviour _ownerPopup = null!;
    private Label _noFacilitiesText = null!;
    private Grid _slotsListRoot = null!;
    private ScrollView _scroll = null!;
    private GraphController _graph = null!;
    private Group _group = null!;
    private Action<FacilityPlaced>? _onClose;

    internal static FacilitiesPopupStoragePageBehaviour Build(UiBuilder ui, FacilitiesPopupBehaviour popup)
    {
        FacilitiesPopupStoragePageBehaviour page = null!;
        ui.Part<Group>("Storage", Place.Fill(), null, p =>
        {
            // The owner has to be set before BuildPage runs, since the wall of cards reads its
            // Material.
            page = p.Object.Add<FacilitiesPopupStoragePageBehaviour>(x => x._ownerPopup = popup);
            page._group = p.Object.Get<Group>()!;
            page._graph = p.Object.Add<GraphController>(g => g.Address = "Animations/Layer");
            page.BuildPage(p);
        });
        page.Object.Active = false;
        return page;
    }

    private void BuildPage(UiBuilder ui) => ui.Piece("panel-plain", Place.Fill(), paper =>
        {
            paper.Text("GUI286", Styles.Huge with { Size = 48 }, Place.At(44, 52, 600, 64)).Tall(Place.At(32, 104, 380, 64));
            paper.Slate("GUI305", Place.TopRight(40, 44, 200, 72), () => Hide(FacilityPlaced.No)).Tall(Place.TopRight(24, 100, 200, 72));
            (_scroll, _slotsListRoot) = paper.CardWall(_ownerPopup.Material);
            _noFacilitiesText = paper
                .Text("FACILITY_STORE_EMPTY", Styles.Story with { Color = Inks.Cream }, Place.Center(700, 100, 0, -64), Align.Center)
                .Tall(Place.Center(560, 120, 0, -100));
        });

    /// <param name="targetSlotId">where it goes; without one, things can only be sold</param>
    public void Show(FacilityBuildingSlotId? targetSlotId, Mode mode, Action<FacilityPlaced> onClose)
    {
        // The page was left inactive by Build or by the last Hide, so it is woken before its cards
        // are made and its animation starts.
        Object.Active = true;
        _group.Interactable = true;
        _onClose = onClose;
        _slotsListRoot.Object.DestroyChildren();
        int count = 0;
        _slotsListRoot.Object.With(list =>
        {
            // The cards keep the order in which Stored gives them; nothing is sorted here. A stack
            // is spread out, one card per piece: amounts 2 and 1 make three cards, and count++ ==
            // 0 is true for the first card alone. The final count of 3 then keeps the empty text
            // hidden.
            foreach (var (facility, amount) in _ownerPopup.Stored())
                for (int i = 0; i < amount; i++)
                    list.StoredFacility(_ownerPopup, this).Init(facility, targetSlotId, mode == Mode.Default, count++ == 0);
        });
        _noFacilitiesText.Object.Active = count == 0;
        _scroll.Position = new(0, 1);
        _graph.Play(null, "PageIn", null, static () => { });
    }

    public void Hide(FacilityPlaced facilityPlaced)
    {
        if (!_group.Interactable)
            return; // it goes already
        // Cleared before the animation, so a second tap while the page slides out cannot call back
        // twice. The callback comes only at the end, when the page is already inactive.
        _group.Interactable = false;
        _graph.Play(null, "PageOut", "Done", () =>
        {
            Object.Active = false;
            _onClose?.Invoke(facilityPlaced);
        });
    }
}
