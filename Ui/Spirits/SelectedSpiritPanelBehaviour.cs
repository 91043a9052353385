/*
 * Shows the chosen spirit on a card, or says that nobody is chosen or nobody is there. Build makes
 * three boxes and the states that switch between them. Init sets the mode, the button actions and
 * the first spirit, and must come before SetNewSpirit and RemoveSpirit, which reuse those
 * settings. All three pass through Hold, which alone sets SpiritId and brings buttons, colour and
 * state into line with it. HideSpirit and ShowSpirit change just the state, for a picture that is
 * still flying in.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Interface.References;
using Quarrymoor.World.Screens;
using static Quarrymoor.Ui.Spirits.SpiritInfoPanelBehaviour;

namespace Quarrymoor.Ui.Spirits;

/// <summary>Holds the one spirit that was chosen out of a list.</summary>
public sealed class SelectedSpiritPanelBehaviour : ThornEngineBehavior<PresentationContext>
{
    private const string StateEmpty = "Empty",
        StateSpirit = "Spirit",
        StateNoSpiritsAvailable = "NoSpiritsAvailable",
        StateSpiritHidden = "SpiritHidden";

    private StateMachineComponent _mainStateMachine = null!;
    private SpiritInfoPanelBehaviour _spiritInfoPanel = null!;
    private Image _card = null!;
    private Button _confirmButton = null!,
        _removeButton = null!,
        _takeOutButton = null!;
    private SpiritInfoTypeEnum _spiritInfoTypeEnum;
    private bool _showConfirmButton,
        _noSpiritAvailable;

    /// <summary>
    /// The spirit given to Init. Later choices leave it alone, so Hold can tell who is already in
    /// the place from who was just picked.
    /// </summary>
    private SpiritId? _livesHere;

    /// <summary>Null while nobody is chosen.</summary>
    public SpiritId? SpiritId { get; private set; }
    public RectTransform InfoPanel => _spiritInfoPanel.SpiritImage.Rect;

    internal static SelectedSpiritPanelBehaviour Build(UiBuilder ui, in Place place, in Place tall)
    {
        SelectedSpiritPanelBehaviour panel = null!;
        ui.Piece("card", place, card =>
            {
                panel = card.Object.Add<SelectedSpiritPanelBehaviour>();
                panel._card = card.Object.Get<Image>()!;
                panel.BuildStates(card);
            })
            .Tall(tall);
        return panel;
    }

    private void BuildStates(UiBuilder card)
    {
        _mainStateMachine = card.Object.Add<StateMachineComponent>();
        var empty = card.Box("Empty", Place.Fill(), static e =>
        {
            e.Icon("icons/spirit", Place.Top(84, 128, 128)).Alpha = .35f;
            e.Text("KILN_CHOOSE", Styles.Body with { Color = Inks.SoftInk }, Place.Top(232, 250, 72), Align.Center);
        }).Object;
        var nobody = card.Box("Nobody", Place.Fill(), n =>
        {
            n.Icon("icons/lantern-ring", Place.Top(52, 128, 128));
            n.Text("KILN_NOBODY", Styles.Body with { Color = Inks.SoftInk }, Place.Top(196, 250, 72), Align.Center);
            n.Brass("KILN_TO_RING", Place.Bottom(28, 256, 72), OnSummonSpirits);
        }).Object;
        var spirit = card.Box("Spirit", Place.Fill(), s =>
        {
            _spiritInfoPanel = SpiritInfoPanelBehaviour.Build(s, Place.Top(28, 260, 280));
            // These buttons get empty clicks for now; the real actions arrive with Init and may
            // differ from one use of the panel to the next.
            _confirmButton = s.Brass("KILN_DUST_IT", Place.Bottom(20, 256, 72), static () => { }).Named("kiln_dust");
            _removeButton = s.Close(Place.Corner(System.Numerics.Vector2.One, new(14, 14), new(56, 56)), static () => { });
            _takeOutButton = s.Brass("KILN_TAKE_OUT", Place.Bottom(20, 256, 72), static () => { }).Named("kiln_take_out");
        }).Object;
        // Kept apart from its box so that the picture alone can vanish while the rest of the card
        // stays.
        var picture = _spiritInfoPanel.SpiritImage.Object;
        // A state touches only the objects it lists. StateSpirit therefore has to enable the
        // picture too, or it would stay gone after StateSpiritHidden.
        _mainStateMachine.MainStates.AddRange([
            new(StateEmpty) { ObjectsToEnable = [empty], ObjectsToDisable = [nobody, spirit] },
            new(StateNoSpiritsAvailable) { ObjectsToEnable = [nobody], ObjectsToDisable = [empty, spirit] },
            new(StateSpirit) { ObjectsToEnable = [spirit, picture], ObjectsToDisable = [empty, nobody] },
            new(StateSpiritHidden) { ObjectsToEnable = [spirit], ObjectsToDisable = [empty, nobody, picture] },
        ]);
    }

    // ---- whom it holds

    public void Init(
        SpiritInfoTypeEnum spiritInfoTypeEnum,
        bool noSpiritAvailable,
        bool showConfirmButton,
        SpiritId? spiritId,
        Action onSpiritConfirmed,
        Action onSpiritRemoved
    )
    {
        _spiritInfoTypeEnum = spiritInfoTypeEnum;
        _noSpiritAvailable = noSpiritAvailable;
        _showConfirmButton = showConfirmButton;
        _livesHere = spiritId;
        _confirmButton.SetClick(onSpiritConfirmed);
        _removeButton.SetClick(onSpiritRemoved);
        _takeOutButton.SetClick(onSpiritRemoved); // in words: a cross there would only close the card
        // Comes last, because Hold reads the mode, both flags and _livesHere set above.
        Hold(spiritId);
    }

    public void SetNewSpirit(SpiritId spiritDefinitionId) => Hold(spiritDefinitionId);

    public void RemoveSpirit() => Hold(null);

    private void Hold(SpiritId? spirit)
    {
        SpiritId = spirit;
        // With null the info panel keeps its former content, which is out of sight because the
        // states for nobody disable its box.
        if (spirit != null)
            _spiritInfoPanel.Init(spirit, _spiritInfoTypeEnum);
        // Confirm and take-out lie on the same spot at the bottom of the card, so the flag shows
        // one or the other. The cross goes with confirm.
        _confirmButton.Object.Active = _removeButton.Object.Active = _showConfirmButton;
        _takeOutButton.Object.Active = !_showConfirmButton;
        _takeOutButton.Says(spirit == _livesHere ? "KILN_TAKE_OUT" : "KILN_NOT_THEM"); // who was only chosen is not in it yet
        _card.Color = spirit == null ? Inks.White : Inks.Leads;
        // The order matters: while _noSpiritAvailable is set the card says that nobody is there,
        // even if a spirit is held. The colour above looks at the spirit alone.
        _mainStateMachine.SetState(
            _noSpiritAvailable ? StateNoSpiritsAvailable
            : spirit == null ? StateEmpty
            : StateSpirit
        );
    }

    /// <summary>Its picture has arrived.</summary>
    public void ShowSpirit()
    {
        // Sets the state without looking at SpiritId, so it belongs after a Hold with a spirit;
        // otherwise the card would show whatever the info panel held before.
        _mainStateMachine.SetState(StateSpirit);
        _spiritInfoPanel.PlayHighlightAnimation();
    }

    /// <summary>Its picture is still on its way.</summary>
    public void HideSpirit() => _mainStateMachine.SetState(StateSpiritHidden);

    internal static void OnSummonSpirits()
    {
        // The kiln is closed before the other popup is opened, so the two are not stacked.
        Context.PopupManager.Close<EnergyTankPopupBehaviour>();
        Context.PopupManager.Open<SpiritSummoningPopupBehaviour>();
    }
}
