/*
 * Fills the card of an owned place that stands empty, with one button to put something up from the
 * store and one to the shop. Init asks the popup for the strongest stored facility of its type and
 * shows that; with an empty store it shows the popup's Cheapest instead. Both buttons pass the
 * slot of the current data back to the popup, which does the rest.
 */
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Interface.References;

namespace Quarrymoor.Ui.Facilities;

/// <summary>Nothing stands here yet. When something lies in store, this card leads.</summary>
public sealed class FacilitiesItemEmptyPanelBehaviour : FacilitiesItemFace
{
    private Image _card = null!,
        _picture = null!;
    private Label _text = null!;
    /// <summary>
    /// The button callbacks are made in Build, before there is any data. They read this field at
    /// the click, so they act on the slot of the latest Init.
    /// </summary>
    private FacilitiesItemData _data = null!;

    internal override void Build(UiBuilder ui) => _card = ui.Piece("card", Place.Fill(), card =>
        {
            card.Text("FACILITY_EMPTY", FacilityPieces.Title, Place.Top(22, 234, 36), Align.Center);
            _picture = card.Part<Image>("Picture", Place.Top(64, 124, 124), i => (i.KeepAspect, i.Catches) = (true, false));
            _text = card.Label("", Styles.Body with { Size = 22, Least = 17 }, Place.Top(188, 234, 50), Align.Center);
            card.Part<Group>("Buttons", Place.Fill(), null, buttons =>
            {
                buttons
                    .Brass("FACILITY_PUT", Place.Top(244, 230, 68), () => OwnerPopup.PutFromStore(_data.SlotId))
                    .Named($"{OwnerPopup.Name}_store");
                buttons
                    .Brass("GUI309", Place.Top(322, 230, 64), () => OwnerPopup.OpenShop(_data.SlotId), "icons/wagon")
                    .Named($"{OwnerPopup.Name}_shop");
            });
        });

    internal override void Init(FacilitiesItemData data)
    {
        _data = data;
        // Stored puts the highest Amount first. With nothing in store, FirstOrDefault gives a
        // default tuple whose Facility is null, and that null selects the other look below.
        var best = OwnerPopup.Stored().FirstOrDefault().Facility;
        _card.Color = best != null ? Inks.Leads : Inks.White;
        var shown = best ?? OwnerPopup.Cheapest;
        _picture.Color = best != null ? Inks.White with { W = .55f } : Inks.NotFound;
        Context.AssetManager.SetCatalogSpriteAsync(_picture, Context.AssetManager.GetFacilitySpritePath(shown.Id).Large);
        LocalizationBehaviour.Handle(
            _text,
            best != null ? "FACILITY_IN_STORE" : "FACILITY_NONE_IN_STORE",
            LocalizationProvider.Translate(shown.NameLocaKey)
        );
    }
}
