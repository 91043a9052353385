/*
 * Drives a card that stands either for a place a spirit can live in or for a spirit in a list.
 * InitAsSlot reads the models and picks the state of a place, while Init takes a ready
 * SpiritItemData. Both end in SetState, which switches the state machine, restarts the graph and
 * works out the marker. OnItemClick later acts on CurrentState, so one of the two set-ups has to
 * run before a tap means anything.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Spirits;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Gifts;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Lists;
using Quarrymoor.World.Screens;

namespace Quarrymoor.Ui.Spirits;

/// <summary>
/// One card of the kiln: a place with what can be done there, or a spirit in a list. A place finds out from the models what it shows.
/// </summary>
public sealed partial class SpiritItemBehaviour
    : ThornEngineBehavior<PresentationContext>,
        ILayoutElementInitiator<SpiritItemData>,
        ILayoutElementHandler
{
    public enum State
    {
        Spirit,
        AddSpirit,
        BuySlot,
        Locked,
        /// <summary>
        /// An owned, empty place after the first one. InitAsSlot raises freeSlotsCount as it goes:
        /// three empty places that share the counter meet 0, 1 and 2, so the first becomes
        /// AddSpirit and the other two FreeSlot.
        /// </summary>
        FreeSlot,
        Hidden,
    }

    private EnergyTankSlotDefinition? _slotDefinition;
    private Action<int>? _onSlotItemClick;
    private bool _visibleGameNotifications;

    public State CurrentState { get; private set; }
    public SpiritItemData? Data { get; private set; }
    public SpiritId? SpiritDefinitionId { get; private set; }

    private static GameModelContext Model => Context.GameModelContext;

    // ---- a place

    /// <param name="freeSlotsCount">the empty places before this one: only the first invites somebody in</param>
    /// <param name="playPlaceSpiritAnimation">somebody has just moved in</param>
    public void InitAsSlot(
        int slotDefinitionId,
        Action<int> onSlotItemClick,
        ref int freeSlotsCount,
        bool playPlaceSpiritAnimation,
        bool visibleGameNotifications
    )
    {
        // Kept before a state is chosen, because SetState calls RefreshMarker, which reads the
        // definition for a place on sale.
        var slot = _slotDefinition = Model.Definitions.Get<EnergyTankSlotDefinition>(slotDefinitionId);
        (_onSlotItemClick, _visibleGameNotifications) = (onSlotItemClick, visibleGameNotifications);
        var tank = Model.GetReadOnly<IReadOnlyEnergyTankModel>()!;
        // The order of the checks matters. Somebody who lives here is shown whatever the fame,
        // then fame decides, then ownership. With UnlockFame 50, a fame of 49 gives Locked, and 50
        // goes on to HasSlot.
        if (tank.GetSpiritDefinitionId(slot.Id) is { } spirit)
        {
            ShowSpirit(spirit);
            SetState(State.Spirit);
            if (playPlaceSpiritAnimation)
                _graph.Run("PlaceSpiritInput");
        }
        else if (Model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.FAME) < slot.UnlockFame)
        {
            _fameText.Text = $"{slot.UnlockFame}";
            SetState(State.Locked);
        }
        else if (!tank.HasSlot(slot.Id))
        {
            // A place on sale needs at least one price, or the index throws. The button leads to
            // OnItemClick, which pays because the state is BuySlot by then.
            _price.Init(BuyButtonType.Preferred, [slot.Prices!.Value.All[0]], OnItemClick);
            _price.MarkWhatIsMissing();
            SetState(State.BuySlot);
        }
        else
            SetState(freeSlotsCount++ == 0 ? State.AddSpirit : State.FreeSlot);
    }

    // ---- a card of a list

    public void Init(SpiritItemData jobData)
    {
        Data = jobData;
        ShowSpirit(jobData.SpiritDefinitionId);
        ShowWhetherStrongest();
        SetState(jobData.IsVisibleSpirit ? State.Spirit : State.Hidden);
    }

    /// <summary>
    /// Reads Data, so the card must have gone through Init; InitAsSlot alone leaves Data null.
    /// </summary>
    internal void ShowWhetherStrongest() => _strongest.Object.Active = Data!.IsStrongestSpirit;

    public void OnAddedToLayoutGroup() => Object.Active = true;

    public void OnRemovedFromLayoutGroup() => Object.Active = false;

    // nothing on it moves in a list, so one that has left the window can serve again at once
    public bool IsReusable() => true;

    public bool IsAnimating() => false;

    // ---- what it shows

    private void ShowSpirit(SpiritId spirit)
    {
        SpiritDefinitionId = spirit;
        _spirit.Init(spirit);
    }

    /// <summary>
    /// The name of the enum member is also the name of the state in the state machine, so renaming
    /// a member here breaks that link. The graph is stopped on every change, which is why
    /// InitAsSlot runs PlaceSpiritInput after this call and not before it.
    /// </summary>
    public void SetState(State state)
    {
        CurrentState = state;
        _stateMachine.SetState($"{state}");
        _graph.Stop();
        if (state == State.AddSpirit)
            _graph.Run("AutoStartInput");
        RefreshMarker();
    }

    /// <summary>
    /// Lit for an invitation, or for a place on sale that the coins suffice for. A card set up by
    /// Init alone keeps _visibleGameNotifications false, so its marker stays dark.
    /// </summary>
    internal void RefreshMarker() =>
        _notification.Object.Active =
            _visibleGameNotifications
            && (
                CurrentState == State.AddSpirit
                || CurrentState == State.BuySlot
                    && _slotDefinition!.CanBuyAndHasEnoughCoinsForPurchase(
                        Model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.COINS)
                    )
            );

    // ---- what a tap does

    public void OnItemClick()
    {
        // Locked and Hidden have no case, so a tap on them does nothing.
        switch (CurrentState)
        {
            case State.Spirit:
                // A list card has Data and a place has _slotDefinition; whichever is set gets its
                // handler called.
                Data?.OnSpiritItemClick(Data);
                if (_slotDefinition != null)
                    _onSlotItemClick?.Invoke(_slotDefinition.Id);
                break;
            case State.AddSpirit:
                // The handler is given to the graph together with the name of the finishing event,
                // so the opening animation comes before the choice of a spirit.
                _graph.Play(null, "OpenSpiritPlacementInput", "OpenSpiritPlacementFinished", () =>
                    _onSlotItemClick?.Invoke(_slotDefinition!.Id)
                );
                break;
            case State.FreeSlot:
                _onSlotItemClick?.Invoke(_slotDefinition!.Id);
                break;
            case State.BuySlot:
                // The purchase is a callback of Pay and is not sent here. The state stays BuySlot
                // until the card is set up again.
                Context.Pay(_slotDefinition!.Prices, () => Context.Do(new EnergyTankPurchaseSlotInput(_slotDefinition.Id)));
                break;
        }
    }
}
