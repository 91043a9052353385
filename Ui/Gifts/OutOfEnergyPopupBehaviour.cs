/*
 * Offers two ways on when energy has run out: a video with a reward, and the shop. Each opening
 * works out afresh which of the two exist, since the reward depends on the fame amount and the
 * shop on its lock, and arranges the buttons to match. A claimed video hands out the reward and
 * sends the claim to the server; the shop button swaps this popup for the shop.
 */
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Gifts;
using Quarrymoor.Model.Shop;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Locks;
using Quarrymoor.Ui.Markers;
using Quarrymoor.Ui.Shop;
using Quarrymoor.Ui.Shows;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Ui.Gifts;

/// <summary>The lunch box is empty in the middle of a job: a shadow play gives some back, and the wagon sells more.</summary>
public sealed class OutOfEnergyPopupBehaviour : PlainPopup
{
    /// <summary>
    /// Chosen by OnOpenPopup and read again when the video has been claimed, so both use the same
    /// definition.
    /// </summary>
    private OutOfEnergyRewardDefinition? _rewardDefinition;
    private VideoButtonBehaviour _videoEnergyButton = null!;
    private ResourceBehaviour _videoRewardResources = null!;
    private Button _shopButton = null!;

    protected override void Build(UiBuilder ui) =>
        ui.Paper(
            640,
            440,
            "POPUP_OUT_OF_ENERGY",
            p =>
            {
                p.Icon("icons/lunch", Place.Top(48, 88, 88)).Alpha = .45f;
                p.Text("OUT_OF_ENERGY", Styles.Story with { Size = 30 }, Place.Top(146, 540, 76), Align.Center);
                _videoRewardResources = p.Price(Place.Top(236, 120, 40), Styles.Number);
                _videoEnergyButton = p.VideoButton(Place.BottomLeft(40, 40, 272, 84), "OUT_OF_ENERGY_SHOW");
                _shopButton = p.Brass("OUT_OF_ENERGY_SHOP", Place.BottomRight(40, 40, 272, 84), OnShopButtonClicked, "icons/wagon");
            },
            OnClosePopup
        );

    public override void OnOpenPopup()
    {
        base.OnOpenPopup();
        int fame = Context.GameModelContext.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.FAME);
        // Sent on every opening, before it is known whether there is a reward or a shop button.
        Context.GameModelContext.Process(new SpecialOfferGenerateForOutOfEnergyInput(), GameModelContext.CommandProcessorType.Server);
        _rewardDefinition = Context.GameModelContext.Definitions.GetOutOfEnergyRewardDefinitionByFame(fame);
        // False both when no definition fits the fame and when the definition has no rewards. The
        // reward is read with ! further down, and that relies on this check.
        bool hasReward = _rewardDefinition?.RewardsJson != null;
        _videoRewardResources.Object.Active = _videoEnergyButton.Object.Active = hasReward;
        bool hasShop = _shopButton.Object.Active = Context.UiLockManager.IsUnlocked(UiLockNameEnum.shop_button);
        // With both buttons they sit side by side: 640 less two margins of 40 and two widths of
        // 272 leaves a gap of 16. A button on its own is centred and 320 wide. The places are set
        // on every opening, because the last one may have had the other arrangement.
        _shopButton.Rect.Set(hasReward ? Place.BottomRight(40, 40, 272, 84) : Place.Bottom(40, 320, 84));
        ((RectTransform)_videoEnergyButton.Transform).Set(hasShop ? Place.BottomLeft(40, 40, 272, 84) : Place.Bottom(40, 320, 84));
        // By now the shop button is in place, so the popup stays usable without the video; only
        // the video parts are left without their Init.
        if (!hasReward)
        {
            Log.Warning($"Out of energy video reward definition not found for fame amount {fame}.");
            return;
        }
        // Shows just the first item of the reward, while OnVideoRewardClaimed gives all of them.
        _videoRewardResources.Init(_rewardDefinition!.Reward!.Value.All[0], showAmount: true);
        _videoEnergyButton.Init(
            VideoButtonBehaviour.ButtonType.WatchForReward,
            VideoRewardType.OutOfEnergyReward,
            Context.GameModelContext.OutOfEnergyModelReadOnly.NextRewardAvailableAt(),
            OnVideoRewardClaimed
        );
    }

    private void OnVideoRewardClaimed(DateTime claimTime)
    {
        // Never null here, because this callback is handed over only after the reward check has
        // passed. The local also fixes the id that the claim will carry, whatever a later opening
        // puts into the field.
        var reward = _rewardDefinition!;
        Context.Give(reward.Reward!.Value.All, ((RectTransform)_videoRewardResources.Transform).Center, () =>
            Context.GameModelContext.Process(new OutOfEnergyClaimRewardsInput(reward.Id), GameModelContext.CommandProcessorType.Server)
        );
        OnClosePopup();
    }

    private void OnShopButtonClicked()
    {
        OnClosePopup();
        Context.PopupManager.Open<ShopPopupBehaviour>();
    }
}
