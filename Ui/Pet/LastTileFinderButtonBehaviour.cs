using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Map;
using Quarrymoor.Model.Pet;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Screens;
using Quarrymoor.World;
using Quarrymoor.World.Interface;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Location;
using Quarrymoor.World.Pet;

namespace Quarrymoor.Ui.Pet;

/// <summary>
/// Sends the delver out: it leads to what is left here, and the player digs. A tag on the button says how long it rests, else to how many
/// finds it still leads, and a tap then what wakes it. What stands beside the button stays for a moment only: it hides a part of the world.
/// </summary>
public sealed class LastTileFinderButtonBehaviour : ThornEngineBehavior<PresentationContext>
{
    private const double SPEEDUP_REMAINING_THRESHOLD = 3;

    /// <summary>Seconds.</summary>
    private const float Moment = 6;

    private SceneObject _tag = null!;
    private Label _text = null!,
        _invitationText = null!;
    private Image _invitation = null!;
    private Group? _notice;
    private MultiMaterialBuyButtonBehaviour _speedUp = null!;
    private PetManager _pets = null!;
    private bool _showCooldown;
    private float _invites = Moment;
    private double _wakesUntil;

    private static IReadOnlyPetModel Pet => Context.GameModelContext.PetModelReadOnly;

    internal static void Build(UiBuilder ways)
    {
        LastTileFinderButtonBehaviour finder = null!;
        var button = ways.Way("PET_SEARCH", "icons/guide", () => finder.Activate());
        var tag = button.Tag(null, () => finder.Activate()).Object;
        button.Object.With(ui =>
        {
            Place Beside(float width, float height) => new(new(0, .5f), new(0, .5f), new(1, .5f), new(-14, 0), new(width, height));
            // the edge of the window is near
            Place Above(float width, float height) => new(new(0, 1), new(0, 1), Vector2.Zero, new(0, 38), new(width, height));
            var speedUp = ui.BuyButton(Beside(200, 64), prices: 1);
            speedUp.Button.Tall(Above(200, 64));
            Label invitationText = null!;
            // no higher than the button: over that hang the stars of the place
            var invitation = ui.Piece("tip", new Place(new(0, 1), new(0, 1), Vector2.One, new(-14, -8), new(240, 92)), tip =>
                    invitationText = tip.Label("", Styles.Tip, Place.Fill(7, 4, 7, 6), Align.Center)
                )
                .Tall(Above(410, 76));
            invitation.Catches = false;
            finder = button.Object.Add<LastTileFinderButtonBehaviour>(b =>
            {
                b._tag = tag;
                b._text = tag.GetBelow<Label>()!;
                b._speedUp = speedUp;
                b._invitation = invitation;
                b._invitationText = invitationText;
            });
        });
    }

    protected override void OnCreate()
    {
        _pets = Context.PetManager;
        _notice = Object.GetAbove<InGameScreenBehaviour>()?.Object.GetBelow<BannerBehaviour>()?.Get<Group>();
        _pets.AddLtsStateChangedListener(Refresh);
        RegisterEvent<LocationInitializerManagerBehaviour.LocationPresentationInitializedEvent>(OnArrived);
        Refresh();
    }

    protected override void OnDestroy()
    {
        _pets.RemoveLtsStateChangedListener(Refresh);
        UnregisterEvent<LocationInitializerManagerBehaviour.LocationPresentationInitializedEvent>(OnArrived);
    }

    /// <summary>It invites for a moment at each visit, however often the button comes and goes meanwhile.</summary>
    private void OnArrived(LocationInitializerManagerBehaviour.LocationPresentationInitializedEvent _)
    {
        _invites = Moment;
        Refresh();
    }

    protected override void Update()
    {
        if (_invitation.Object.Active && !Context.PopupManager.IsAnyVisibleInstance())
            _invites -= Host.Clock.Delta;
        bool mayChange = _showCooldown || _invites > 0 && Pet.LtfWasNeverUsed;
        if (_invitation.Object.Active && (IsNoticeShown || _invites <= 0) || mayChange && UpdateState.LowPriorityPrimeUpdate)
            Refresh();
    }

    protected override void OnEnable() => Refresh();

    /// <summary>It hangs where the invitation does, and goes sooner.</summary>
    private bool IsNoticeShown => _notice is { Alpha: > 0 };

    private void Refresh()
    {
        bool isEnabled = _pets.IsLastTileFinderEnabled(),
            leads = _pets.IsLastTileFinderActive();
        Object.Active = isEnabled;
        if (!isEnabled)
            return;
        double remaining = Pet.GetCooldownSecondsLeft();
        _showCooldown = remaining > SPEEDUP_REMAINING_THRESHOLD;
        _invitation.Object.Active =
            Pet.LtfWasNeverUsed && Pet.PetName is { Length: > 0 } && !_showCooldown && !leads && _invites > 0 && !IsNoticeShown;
        if (_invitation.Object.Active)
            LocalizationBehaviour.Handle(_invitationText, "PET_INVITES", FindsAtOnce);
        _speedUp.Object.Active = _showCooldown && Host.Clock.Time < _wakesUntil && !(leads && LeadsToAll);
        _tag.Active = leads || _showCooldown;
        if (_showCooldown)
        {
            LocalizationBehaviour.Handle(_text, null);
            _text.Text = TimeSpan.FromSeconds(remaining).FormatTime();
            _speedUp.Init(
                BuyButtonType.Preferred,
                [Pet.CalculateCooldownSpeedupPrice().All[0]],
                SpeedUp,
                LocalizationProvider.Translate("PET_WAKE")
            );
            _speedUp.MarkWhatIsMissing();
        }
        else if (leads)
            LocalizationBehaviour.Handle(_text, "PET_LEADS", _pets.GetMapIslandData()!.LtfCount);
    }

    /// <summary>Woken, it would lead to nothing more: nobody pays for that.</summary>
    private bool LeadsToAll => _pets.GetMapIslandData()?.LtfCount >= FindsAtOnce;

    /// <summary>As many as it can find, or as are left.</summary>
    private int FindsAtOnce =>
        _pets.GetMapIslandData() is { } island
            ? Math.Min(
                island.TotalProgress - island.CurrentProgress,
                Context.GameModelContext.Definitions.GetPetLevelDefinition(Pet.Level)!.LtfNumberOfTiles
            )
            : 0;

    private void Activate()
    {
        int rests = Pet.GetCooldownSecondsLeft();
        if (_pets.GetMapIslandData() is not { } island)
            return;
        if (rests > 0)
        {
            _wakesUntil = Host.Clock.Time + Moment;
            if (island.IsLtfActivated)
                FloatingNotificationTextProvider.ShowText("PET_LEADS_ON", 4, Pet.GetCallName(), island.LtfCount);
            else
                FloatingNotificationTextProvider.ShowText("PET_RESTS", 4, Pet.GetCallName(), TimeSpan.FromSeconds(rests).FormatTime());
        }
        else if (IsNeededElsewhere(island))
            Context.PopupManager.Open<PetExhaustedPopupBehaviour>();
        // it says what it does now, and what is left to the player
        else if (Context.Do(new PetActivateLtfInput(island.MapIslandDefinitionId)))
            FloatingNotificationTextProvider.ShowText("PET_GOES", 4, Pet.GetCallName(), island.LtfCount);
        Refresh();
    }

    private static bool IsNeededElsewhere(IMapIslandDataReadOnly island) =>
        !island.IsLtfActivated
        && Pet.LtfActivations >= Context.GameModelContext.Definitions.GetPetLevelDefinition(Pet.Level)!.LtfActivationsLimit;

    /// <summary>Nobody pays to wake it where it would not come anyway.</summary>
    private void SpeedUp()
    {
        if (_pets.GetMapIslandData() is { } island && IsNeededElsewhere(island))
            Context.PopupManager.Open<PetExhaustedPopupBehaviour>();
        else
            Context.Pay(Pet.CalculateCooldownSpeedupPrice(), () =>
            {
                _wakesUntil = 0; // it rests again at once, and a second tap would pay again
                // whoever thought about it for long finds it awake
                if (Pet.GetCooldownSecondsLeft() == 0 || Context.Do(new PetSpeedUpLtfCooldownInput()))
                    Activate();
            });
    }
}
