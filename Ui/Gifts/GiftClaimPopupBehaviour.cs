/*
 * Shows the contents of one gift and claims it when the popup is left. The popup looks the gift up
 * by its id, and the button, the paper's close action and the back button all lead to OnClaim. The
 * claim button's Interactable flag also guards the claim itself, so one showing sends at most one.
 */
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model;
using Quarrymoor.Model.Gifts;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Markers;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Gifts;

/// <summary>A gift that waits for the player.</summary>
public sealed record Gift(GiftId Id) : IShownBy<GiftClaimPopupBehaviour>;

/// <summary>What is in the parcel, and a button to take it. Whoever closes it takes it, too: nobody refuses a present.</summary>
public sealed class GiftClaimPopupBehaviour : PopupOf<Gift>
{
    private GiftData? _gift;
    private RewardsPanelBehaviour _resources = null!;
    private Button _claimButton = null!;

    protected override void Build(UiBuilder ui) =>
        ui.Paper(
            640,
            400,
            "POPUP_GIFT_CLAIM",
            p =>
            {
                p.Text("GIFT_FOR_YOU", Styles.Story with { Size = 28 }, Place.Top(50, 540, 44), Align.Center);
                _resources = p.Rewards(Place.Top(112, 580, 128));
                _claimButton = p.Brass("TAKE_IT", Place.Bottom(36, 320, 84), OnClaim, main: true);
            },
            OnClaim
        );

    protected override void Init(Gift gift)
    {
        // The gift may be gone from the model. Then Shown is empty, the button is dead, and
        // OnClaim merely closes the popup.
        _gift = Context.GameModelContext.GiftModelReadOnly.GetGift(gift.Id);
        _resources.Init(Shown);
        _claimButton.Interactable = _gift != null;
    }

    /// <summary>
    /// Filtered anew each time it is enumerated, against the materials model of that moment. The
    /// filter affects only what is displayed and handed to Give; the claim command carries nothing
    /// but the gift's id.
    /// </summary>
    private IEnumerable<ItemVO> Shown =>
        _gift?.Rewards.All.Where(static i => Context.GameModelContext.MaterialsModelReadOnly.CanBeShown(i)) ?? [];

    private void OnClaim()
    {
        // The local gift is what the callback captures, so the id stays right even if the field is
        // set to another gift before the callback runs.
        if (_claimButton.Interactable && _gift is { } gift)
            Context.Give(Shown, ((RectTransform)_resources.Transform).Center, () =>
                Context.GameModelContext.Process(new GiftClaimInput(gift.Id), GameModelContext.CommandProcessorType.Server)
            );
        // Switched off before closing, so a second call, such as a quick double tap, skips the
        // claim.
        _claimButton.Interactable = false;
        OnClosePopup();
    }

    public override void OnBackButtonPressed() => OnClaim();
}
