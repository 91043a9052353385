/*
 * Runs the sheet for one opened premium chest. Init hides the HUD, turns the camera to the chest,
 * fills the sheet and starts ShowWhenOpen, which brings the sheet in once the lid has had its
 * time. Double and Claim both go through Take, which sends the claim command inside
 * Context.Promise and keeps the outcome in _isPromised. Deliver sends promised rewards off and
 * clears that flag, so one promise is delivered once. Claim closes the sheet after a short pause,
 * and OnClose delivers whatever is still promised by then.
 */
using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Markers;
using Quarrymoor.Ui.Shows;
using Quarrymoor.Ui.Spirits;
using Quarrymoor.Ui.Tutorial;
using Quarrymoor.World.Cinematics;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Ui.Chests;

/// <summary>A heavy chest that is open, and whose content nobody has taken yet.</summary>
public sealed record HeavyChest(IReadOnlyPremiumChestTileModel Chest) : IShownBy<MaterialPremiumChestPopupBehaviour>;

/// <summary>
/// The camera comes close, the lid opens, and then a sheet shows what was in the chest: it can be doubled with a show, and is taken once.
/// Whoever closes the sheet is asked again at the next visit. What a show has doubled is the player's at once, however the sheet closes.
/// </summary>
public sealed class MaterialPremiumChestPopupBehaviour : CameraFocusPopupBehaviour<HeavyChest>
{
    /// <summary>
    /// The two times are in seconds. Height is for a chest with things in it, SpiritHeight for one
    /// that holds a single spirit.
    /// </summary>
    private const float LidTime = 1,
        TakingTime = .8f,
        Width = 600,
        Height = 384,
        SpiritHeight = 500;

    private HeavyChest _chest = null!;
    private Image _sheet = null!;
    private Label _titleText = null!,
        _spiritCollected = null!;
    private RewardsPanelBehaviour _rewardsPanel = null!;
    private SpiritInfoPanelBehaviour _spiritPanel = null!;
    private VideoButtonBehaviour _videoButton = null!;
    private Button _claimButton = null!;

    /// <summary>It belongs to the player, but has not flown to its counters yet.</summary>
    private bool _isPromised;

    /// <summary>
    /// This follows the sheet's own active flag, so it is false while ShowWhenOpen waits for the
    /// lid, although the popup is already open.
    /// </summary>
    protected override bool IsShown => _sheet.Object.Active;
    private IReadOnlyLocationModel Location => _chest.Chest.ReadOnlyLocationModel;

    protected override Vector4 Veil => Inks.DimSpeech;

    protected override void Build(UiBuilder ui) => _sheet = ui.Paper(Width, Height, null, BuildSheet, OnClosePopup);

    private void BuildSheet(UiBuilder paper)
    {
        _titleText = paper.Sign("", Vector2.Zero, Width - 136);
        // The rewards panel and the two spirit pieces are both built here, and ShowSpirit
        // activates one or the other for each chest.
        _rewardsPanel = paper.Rewards(Place.Top(96, 540, 128));
        _spiritPanel = SpiritInfoPanelBehaviour.Build(paper, Place.Top(46, 260, 280));
        _spiritCollected = paper.Text("CHEST_SPIRIT_FREE", Styles.Story, Place.Top(328, 520, 36), Align.Center);
        _videoButton = paper.VideoButton(Place.BottomLeft(36, 46, 252, 64), "DOUBLE_IT", isOffer: true);
        _claimButton = paper.Brass("TAKE_IT", Place.BottomRight(36, 36, 252, 84), Claim, main: true);
    }

    protected override void Init(HeavyChest chest)
    {
        (_chest, _isPromised) = (chest, false);
        // Hidden before the check for empty rewards, because OnClose shows the HUD again under the
        // same source type, and the early way out closes the popup too.
        Context.IngameManager.HideUI(HideUISourceType.PREMIUM_CHEST, stripes: false);
        var rewards = chest.Chest.GetRewards();
        // An empty chest is logged and closed before the camera moves or the sheet is filled.
        // _isPromised is already false here, so there is nothing to deliver on closing.
        if (rewards.IsEmpty)
        {
            Log.Error("Chest rewards cannot be empty!");
            OnClosePopup();
            return;
        }
        FocusCamera(Location, chest.Chest);
        // Only a list of exactly one reward, which is a spirit, counts as a spirit chest. A spirit
        // together with a second reward gives null and is shown in the rewards panel like other
        // things.
        ShowSpirit(rewards.All is [{ IsSpirit: true } spirit] ? new SpiritId(spirit.Value) : null);
        bool hasOffer = rewards.CanBeDoubledWithVideoAd;
        _rewardsPanel.Init(rewards.All, marksDoubleable: hasOffer);
        _videoButton.Object.Active = hasOffer;
        if (hasOffer)
            _videoButton.Init(
                VideoButtonBehaviour.ButtonType.DoubleReward,
                VideoRewardType.DoubleMaterialChestReward,
                DateTime.MinValue,
                _ => Double()
            );
        // With an offer the button stands at the right, 252 wide, beside the video button; without
        // one it is 300 wide in the middle. It is set in both cases because the chest before may
        // have left it in the other place.
        _claimButton.Rect.Set(hasOffer ? Place.BottomRight(36, 36, 252, 84) : Place.Bottom(36, 300, 84));
        // Claim switches the button off and leaves it so, hence it must be switched on again for
        // each chest.
        _claimButton.Interactable = true;
        Start(ShowWhenOpen());
    }

    /// <param name="spirit">null: there are things in the chest, and nobody</param>
    private void ShowSpirit(SpiritId? spirit)
    {
        bool isSpirit = spirit != null;
        LocalizationBehaviour.Handle(_titleText, isSpirit ? "POPUP_SPIRIT_PREMIUM_CHEST" : "POPUP_MATERIAL_PREMIUM_CHEST");
        _spiritPanel.Object.Active = _spiritCollected.Object.Active = isSpirit;
        _rewardsPanel.Object.Active = !isSpirit;
        if (isSpirit)
            _spiritPanel.Init(spirit!, SpiritInfoPanelBehaviour.SpiritInfoTypeEnum.SPIRIT_PLACEMENT);
        // The height goes into both places below, 500 for a spirit and 384 otherwise, so they are
        // set anew for each chest before the shape is arranged.
        float height = isSpirit ? SpiritHeight : Height;
        // beside the chest; in a tall window below it
        var shape = _sheet.Object.Get<WindowShape>()!;
        (shape.Wide, shape.Tall) = (Place.Center(Width, height, 300, 0), Place.Center(Width, height, 0, -330));
        shape.Arrange();
    }

    /// <summary>
    /// The sheet is filled before this starts, so it only has to be hidden, kept back for LidTime
    /// and then shown.
    /// </summary>
    private IEnumerator<Wait> ShowWhenOpen()
    {
        _sheet.Object.Active = false;
        yield return Wait.For(LidTime);
        _sheet.Object.Active = true;
        // It starts at 0.7 of its size and grows to 1 in 0.3 seconds; OutBack goes a little past 1
        // before it settles.
        _sheet.Rect.LocalScale = new(.7f);
        _sheet.Rect.ScaleTo(1, .3f).Ease(Ease.OutBack);
    }

    /// <summary>
    /// Called back by the video button. The sheet stays open afterwards, and the doubled rewards
    /// wait in _isPromised until Claim or OnClose delivers them. If the doubled claim fails, the
    /// flag stays false and Claim still tries the plain one.
    /// </summary>
    private void Double()
    {
        _videoButton.Object.Active = false;
        if (Take(isDoubled: true))
            _rewardsPanel.AnimateAmountOfDoubleableItems();
        Context.EventAggregator.Trigger(new TutorialHideHandEvent());
    }

    private void Claim()
    {
        // Interactable also serves as the guard: it goes off below, so another call during the
        // closing pause does nothing.
        if (!_claimButton.Interactable)
            return;
        _claimButton.Interactable = false;
        _videoButton.Object.Active = false;
        ResetCamera();
        // A chest that was doubled has already been claimed, so the short circuit skips the second
        // command. Otherwise the plain claim is sent now.
        bool isTaken = _isPromised || Take(isDoubled: false);
        // Delivered before the pause, so that the sheet is still open for TakingTime, 0.8 seconds,
        // after the rewards set off. After a failed claim nothing is delivered and the wait is 0.
        Deliver();
        Context.EventAggregator.Trigger(new TutorialHideHandEvent());
        Start(CloseAfter(isTaken ? TakingTime : 0));
    }

    private bool Take(bool isDoubled)
    {
        var (chest, processor) = (_chest.Chest.LocationTileDefinition.Id, GameModelContext.CommandProcessorType.Server);
        // The reward list is read before the command runs. The delegate reports success only if
        // the command returned true and the chest then reads as claimed; what Promise makes of it
        // becomes the new flag.
        _isPromised = Context.Promise(_chest.Chest.GetRewards().All, () =>
            (
                isDoubled
                    ? Location.ProcessClaimPremiumChestLootWithVideoAdCommand(processor, chest)
                    : Location.ProcessClaimPremiumChestLootCommand(processor, chest)
            ) && _chest.Chest.IsClaimed
        );
        return _isPromised;
    }

    /// <summary>Only what the chest gives flies to its counters.</summary>
    private void Deliver()
    {
        if (!_isPromised)
            return;
        // Cleared before the delivery, so the call from OnClose after a normal Claim stops at the
        // check above.
        _isPromised = false;
        Context.Deliver(_chest.Chest.GetRewards().All, ((RectTransform)_rewardsPanel.Transform).Center);
    }

    private IEnumerator<Wait> CloseAfter(float seconds)
    {
        yield return Wait.For(seconds);
        OnClosePopup();
    }

    protected override void OnClose()
    {
        // This covers a sheet that is closed after Double but without Claim: the promise is still
        // open and is delivered here.
        Deliver();
        base.OnClose();
        Context.IngameManager.ShowUI(HideUISourceType.PREMIUM_CHEST);
    }
}
