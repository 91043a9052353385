/*
 * Shows the facility that stands on a place, and leads from a tap on it to storing or replacing
 * it. The tap plays an animation and then opens the popup's confirmation layer; a yes hides the
 * question and hands over to one of the popup's sequences, a no makes the card clickable again.
 * Storing sends its command before the question is hidden, while replacing sends none here and
 * leaves that to the storage page.
 */
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Camp;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Marks;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Facilities;

/// <summary>Something stands here. A tap on it asks whether it shall go into the store, or give way to something better.</summary>
public sealed class FacilitiesItemFacilityPanelBehaviour : FacilitiesItemFace
{
    private Label _name = null!,
        _descriptionText = null!,
        _amount = null!;
    private Button _mainCardButton = null!;
    private RectTransform _confirmStoreButtonPlaceholder = null!;
    private FacilityDefinition _facility = null!;
    /// <summary>
    /// Kept from Init for the later callbacks, which name the place to the popup and to the
    /// command.
    /// </summary>
    private FacilityBuildingSlotId _targetSlotId = null!;

    /// <summary>What flies into the store.</summary>
    public Image FacilityImage { get; private set; } = null!;
    public string Amount => _amount.Text;

    internal override void Build(UiBuilder ui)
    {
        var card = ui.Piece("card", Place.Fill(), face =>
        {
            _name = face.Label("", FacilityPieces.Title, Place.Top(22, 234, 36), Align.Center);
            FacilityImage = face.Part<Image>("Picture", Place.Top(72, 152, 152), i => (i.KeepAspect, i.Catches) = (true, false));
            _amount = face.FacilityStat(OwnerPopup.FacilityType, Place.Top(240, 234, 56));
            _descriptionText = face.Label("", Styles.Small with { Wraps = true, Line = 1.05f }, Place.Top(312, 234, 72), Align.Center);
            _confirmStoreButtonPlaceholder = face.Box("Confirm", Place.Top(304, 230, 80));
        });
        _mainCardButton = card.Object.Add<Button>(b => (b.Sound, b.Bounces) = ("press", true));
        _mainCardButton.SetClick(OnMainCardButtonClicked);
        _mainCardButton.Marks(
            OwnerPopup.FacilityType == FacilityTypeEnum.Capacity
                ? GameNotificationTypeEnum.FACILITY_CAPACITY_BETTER_IN_STORAGE
                : GameNotificationTypeEnum.FACILITY_REGENERATION_BETTER_IN_STORAGE
        );
    }

    internal override void Init(FacilitiesItemData data)
    {
        var model = Context.GameModelContext;
        _targetSlotId = data.SlotId;
        // The slot must be owned and have a facility on it. Both lookups are taken as not null, so
        // an empty place must get another face.
        _facility = model.Definitions.GetFacilityDefinition(
            model.FacilitySlotsModelReadOnly.FindFacilitySlot(data.SlotId)!.FacilityDefinition!
        )!;
        LocalizationBehaviour.Handle(_name, _facility.NameLocaKey);
        LocalizationBehaviour.Handle(_descriptionText, _facility.NameLocaKey + "_DESC");
        _amount.Text = $"+{_facility.Amount}";
        FacilityImage.Alpha = 1; // the last one may have flown away from here
        Context.AssetManager.SetCatalogSpriteAsync(FacilityImage, Context.AssetManager.GetFacilitySpritePath(_facility.Id).Large);
        _mainCardButton.Interactable = true;
        // The popup allows the mark on one card, the first in its sorted list that has a facility,
        // which is the weakest. The override hides it on the others.
        _mainCardButton.Object.Get<GameNotificationBehaviour>()!.SetHiddenByOverride(!data.AllowNotifications);
    }

    private void OnMainCardButtonClicked()
    {
        var model = Context.GameModelContext;
        // With ShopRemovableFromAct at 3, a tap in act 2 does nothing, and from act 3 on it opens
        // the question.
        if (
            model.QuestsModelReadOnly.GetAct().Id.Id
            < model.Definitions.GetFacilityBuildingSlotDefinition(_targetSlotId)!.ShopRemovableFromAct
        )
            return;
        _mainCardButton.Interactable = false;
        // Blocks input while the animation runs, so that nothing else is started before the
        // question is there. The callback must lift it again, or the popup would stay blocked.
        OwnerPopup.SetInputBlocker(true);
        Graph.Play(null, "ShowConfirmation", "Done", () =>
        {
            OwnerPopup.SetInputBlocker(false);
            // Worked out once and handed on to the yes callback, so that the action matches the
            // question that was shown.
            bool canReplace = IsBetterInStore();
            OwnerPopup.ConfirmationLayer.Show(
                canReplace ? "GUI301" : "GUI291",
                null,
                _confirmStoreButtonPlaceholder,
                () => OnConfirmStoreButtonClicked(canReplace),
                () => HideConfirmation(null)
            );
        });
    }

    /// <summary>
    /// The first Amount counts the pieces in store, the others are strengths. Against a standing
    /// facility of 10, a stored 10 is not better and a stored 12 is, provided it has the same type.
    /// </summary>
    private bool IsBetterInStore() =>
        Context
            .GameModelContext.FacilitiesModelReadOnly.GetAllFacilities()
            .Any(f =>
                f.Amount > 0
                && Context.GameModelContext.Definitions.GetFacilityDefinition(f.DefinitionId) is { } stored
                && stored.Type == _facility.Type
                && stored.Amount > _facility.Amount
            );

    /// <summary>What is stored leaves its place now; what is replaced stays until something else was chosen.</summary>
    private void OnConfirmStoreButtonClicked(bool replace)
    {
        if (replace)
            HideConfirmation(() => OwnerPopup.OnFacilityReplace(_targetSlotId));
        else if (OwnerPopup.Do(new FacilitySlotRemoveFacilityInput(_targetSlotId)))
            HideConfirmation(() => OwnerPopup.OnFacilityStore(_targetSlotId));
    }

    /// <summary>After a yes the card is not asked again before it is shown anew.</summary>
    private void HideConfirmation(Action? then) => Graph.Play(null, "HideConfirmation", "Done", () =>
        {
            // Null means that the answer was no, so the card may be tapped again. Otherwise it
            // stays off until Init switches it on.
            _mainCardButton.Interactable = then == null;
            then?.Invoke();
        });
}
