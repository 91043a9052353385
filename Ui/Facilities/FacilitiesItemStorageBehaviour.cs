/*
 * Runs one card of the storage page, from which a facility is sold or put on a place.
 * StoredFacility creates the card and calls Build once; Init then gives it the facility, the
 * target place and what is allowed. Both actions switch the buttons off first, send their commands
 * through the popup and switch the buttons on again after a refusal. A sale removes this card,
 * while putting something up closes the whole page.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Camp;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Interface.References;

namespace Quarrymoor.Ui.Facilities;

/// <summary>One thing in store: it can be put up, or sold.</summary>
public sealed class FacilitiesItemStorageBehaviour : ThornEngineBehavior<PresentationContext>
{
    private FacilitiesPopupBehaviour _ownerPopup = null!;
    private FacilitiesPopupStoragePageBehaviour _page = null!;
    private Image _card = null!,
        _facilityImage = null!,
        _notification = null!;
    private Label _descriptionText = null!,
        _amount = null!;
    private Button _sellButton = null!,
        _useButton = null!;
    private FacilityId _facilityId = null!;
    /// <summary>
    /// Null when there is no place to put anything; the use button and the notification are then
    /// hidden.
    /// </summary>
    private FacilityBuildingSlotId? _targetSlotId;

    internal void Build(UiBuilder ui, FacilitiesPopupBehaviour popup, FacilitiesPopupStoragePageBehaviour page)
    {
        (_ownerPopup, _page) = (popup, page);
        _card = ui.Piece("card", Place.Fill(), card =>
        {
            _descriptionText = card.Label("", FacilityPieces.Title, Place.Top(18, 234, 34), Align.Center);
            _facilityImage = card.Part<Image>("Picture", Place.Top(56, 124, 124), i => (i.KeepAspect, i.Catches) = (true, false));
            _amount = card.FacilityStat(popup.FacilityType, Place.Top(182, 234, 56));
            _useButton = card.Brass("FACILITY_PUT", Place.Top(246, 230, 68), OnUseButtonClicked);
            _useButton.Named($"{popup.Name}_put");
            _sellButton = card.Brass("FACILITY_SELL", Place.Top(324, 230, 62), OnSellButtonClicked, "icons/tallies");
            _notification = card.Mark("!");
        });
    }

    internal void Init(FacilityDefinition facility, FacilityBuildingSlotId? targetSlotId, bool allowSell, bool allowNotification)
    {
        (_facilityId, _targetSlotId) = (facility.Id, targetSlotId);
        // The mark invites the player to put this up, so it needs a target place as well as
        // permission. The card's colour follows from it in the next step.
        _notification.Object.Active = allowNotification && targetSlotId != null;
        _card.Color = _notification.Object.Active ? Inks.Leads : Inks.White;
        _amount.Text = $"+{facility.Amount}";
        LocalizationBehaviour.Handle(_descriptionText, facility.NameLocaKey);
        Context.AssetManager.SetCatalogSpriteAsync(_facilityImage, Context.AssetManager.GetFacilitySpritePath(facility.Id).Large);
        (_sellButton.Object.Active, _useButton.Object.Active) = (allowSell, targetSlotId != null);
    }

    private void SetButtonsInteractable(bool value) => (_sellButton.Interactable, _useButton.Interactable) = (value, value);

    private void OnSellButtonClicked()
    {
        // The price comes from one game setting and does not depend on which facility is sold.
        int price = Context
            .GameModelContext.Definitions.GetGameSettingsDefinition(GameSettingsDefinitionConstants.FacilitySellCoinAmount)
            .ValueAsInt;
        // Off while the question is open, so that a second tap can neither sell again nor put up
        // what is being sold. Cancelling or a refused sale switches them on again.
        SetButtonsInteractable(false);
        _ownerPopup.ConfirmationLayer.Show(
            "GUI290",
            new MaterialVO((int)MaterialIdEnum.COINS, price),
            _sellButton.Rect,
            () =>
            {
                if (_ownerPopup.Do(new FacilitySellInput(_facilityId)))
                    Object.Destroy();
                else
                    SetButtonsInteractable(true);
            },
            () => SetButtonsInteractable(true)
        );
    }

    /// <summary>What stood there before goes into the store.</summary>
    private void OnUseButtonClicked()
    {
        if (_targetSlotId == null)
            return;
        SetButtonsInteractable(false);
        // An empty place gives null, so the right side is skipped and no remove command is sent.
        // An occupied one must be cleared first, and only if that succeeds is the new facility
        // placed.
        bool isFree =
            Context.GameModelContext.FacilitySlotsModelReadOnly.FindFacilitySlot(_targetSlotId)?.FacilityDefinition == null
            || _ownerPopup.Do(new FacilitySlotRemoveFacilityInput(_targetSlotId));
        if (isFree && _ownerPopup.Do(new FacilitySlotPlaceFacilityInput(_targetSlotId, _facilityId)))
            _page.Hide(FacilitiesPopupStoragePageBehaviour.FacilityPlaced.Yes);
        else
            SetButtonsInteractable(true);
    }
}

internal static class StoredFacilityPieces
{
    public static FacilitiesItemStorageBehaviour StoredFacility(
        this UiBuilder ui,
        FacilitiesPopupBehaviour popup,
        FacilitiesPopupStoragePageBehaviour page
    )
    {
        FacilitiesItemStorageBehaviour item = null!;
        // The callback sets the variable, so Box has to run it before it returns. The component
        // must be added before Build can be called on it.
        ui.Box("Stored", Place.At(0, 0, FacilitiesItemBehaviour.Width, FacilitiesItemBehaviour.Height), box =>
        {
            item = box.Object.Add<FacilitiesItemStorageBehaviour>();
            item.Build(box, popup, page);
        });
        return item;
    }
}
