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
    private const float LidTime = 1,
        TakingTime = .8f,
        Width = 600,
        Height = 384;

    private HeavyChest _chest = null!;
    private Image _sheet = null!;
    private Label _spiritName = null!;
    private RewardsPanelBehaviour _rewardsPanel = null!;
    private VideoButtonBehaviour _videoButton = null!;
    private Button _claimButton = null!;

    /// <summary>It belongs to the player, but has not flown to its counters yet.</summary>
    private bool _isPromised;

    protected override bool IsShown => _sheet.Object.Active;
    private IReadOnlyLocationModel Location => _chest.Chest.ReadOnlyLocationModel;

    protected override System.Numerics.Vector4 Veil => Inks.DimSpeech;

    /// <summary>Beside the chest; in a tall window below it.</summary>
    protected override void Build(UiBuilder ui)
    {
        _sheet = ui.Paper(Width, Height, "POPUP_MATERIAL_PREMIUM_CHEST", BuildSheet, OnClosePopup);
        _sheet.Rect.AnchoredPosition = new(300, 0);
        _sheet.Tall(Place.Center(Width, Height, 0, -330));
    }

    private void BuildSheet(UiBuilder paper)
    {
        _spiritName = paper.Label("", Styles.Heading, Place.Top(48, 520, 40), Align.Center);
        _rewardsPanel = paper.Rewards(Place.Top(96, 540, 128));
        _videoButton = paper.VideoButton(Place.BottomLeft(36, 46, 252, 64), "DOUBLE_IT", isOffer: true);
        _claimButton = paper.Brass("TAKE_IT", Place.BottomRight(36, 36, 252, 84), Claim, main: true);
    }

    protected override void Init(HeavyChest chest)
    {
        (_chest, _isPromised) = (chest, false);
        Context.IngameManager.HideUI(HideUISourceType.PREMIUM_CHEST, stripes: false);
        var rewards = chest.Chest.GetRewards();
        if (rewards.IsEmpty)
        {
            Log.Error("Chest rewards cannot be empty!");
            OnClosePopup();
            return;
        }
        FocusCamera(Location, chest.Chest);
        LocalizationBehaviour.Handle(
            _spiritName,
            rewards.All is [{ Id: ItemType.Spirit } spirit]
                ? Context.GameModelContext.Definitions.GetSpiritDefinition(new SpiritId(spirit.Value))?.NameLocaKey
                : null
        );
        bool hasOffer = rewards.All.IsWorthAShow();
        _rewardsPanel.Init(rewards.All, marksDoubleable: hasOffer);
        _videoButton.Object.Active = hasOffer;
        if (hasOffer)
            _videoButton.Init(
                VideoButtonBehaviour.ButtonType.DoubleReward,
                VideoRewardType.DoubleMaterialChestReward,
                DateTime.MinValue,
                _ => Double()
            );
        _claimButton.Rect.Set(hasOffer ? Place.BottomRight(36, 36, 252, 84) : Place.Bottom(36, 300, 84));
        _claimButton.Interactable = true;
        Start(ShowWhenOpen());
    }

    private IEnumerator<Wait> ShowWhenOpen()
    {
        _sheet.Object.Active = false;
        yield return Wait.For(LidTime);
        _sheet.Object.Active = true;
        _sheet.Rect.LocalScale = new(.7f);
        _sheet.Rect.ScaleTo(1, .3f).Ease(Ease.OutBack);
    }

    private void Double()
    {
        _videoButton.Object.Active = false;
        if (Take(isDoubled: true))
            _rewardsPanel.AnimateAmountOfDoubleableItems();
    }

    private void Claim()
    {
        if (!_claimButton.Interactable)
            return;
        _claimButton.Interactable = false;
        _videoButton.Object.Active = false;
        ResetCamera();
        bool isTaken = _isPromised || Take(isDoubled: false);
        Deliver();
        Start(CloseAfter(isTaken ? TakingTime : 0));
    }

    private bool Take(bool isDoubled)
    {
        var (chest, processor) = (_chest.Chest.LocationTileDefinition.Id, GameModelContext.CommandProcessorType.Server);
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
        Deliver();
        base.OnClose();
        Context.IngameManager.ShowUI(HideUISourceType.PREMIUM_CHEST);
    }
}
