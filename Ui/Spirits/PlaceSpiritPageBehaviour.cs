/*
 * Fills, swaps or empties one slot of the kiln. Init remembers who is in the slot and opens the
 * list with that spirit; the model hears nothing until ConfirmSelectedSpirit compares the choice
 * with the remembered one and sends what differs.
 */
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Spirits;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Camp;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Interface.References;

namespace Quarrymoor.Ui.Spirits;

/// <summary>Chooses the spirit for one place of the kiln. Leaving the page is the confirmation.</summary>
public sealed class PlaceSpiritPageBehaviour : BasePageWithSpiritListBehaviour
{
    private Button _closeButton = null!;
    private int _slotId;
    /// <summary>
    /// Who was in the slot when the page opened, null for an empty one.
    /// </summary>
    private SpiritId? _previousSpiritId;

    internal static PlaceSpiritPageBehaviour Build(
        UiBuilder ui,
        AnimatedSpiritLayerBehaviour layer,
        EnergyMaxCapacityBehaviour capacity,
        EnergyInHourInfoBehaviour recharge
    )
    {
        var page = ui.Object.Add<PlaceSpiritPageBehaviour>(p =>
            (p.TargetCapacityHolder, p.TargetEnergyRechargeHolder) = (capacity, recharge)
        );
        page.BuildBase(ui, layer, "KILN_WHO");
        page._closeButton = ui.Brass("KILN_DONE", Place.At(896, 486, 292, 84), page.ConfirmSelectedSpirit, main: true)
            .Tall(Place.At(16, 1052, 656, 76));
        page._closeButton.Named("kiln_put");
        return page;
    }

    public void Init(int slotDefinitionId, Action onCloseAction)
    {
        _slotId = slotDefinitionId;
        _previousSpiritId = Model.GetReadOnly<IReadOnlyEnergyTankModel>()!.GetSpiritDefinitionId(slotDefinitionId);
        InitBase(
            SpiritInfoPanelBehaviour.SpiritInfoTypeEnum.SPIRIT_PLACEMENT,
            _previousSpiritId,
            false,
            SpiritSorting.FromStrongestToWeakest
        );
        Show(onCloseAction);
    }

    /// <summary>Who was there goes back to the others, and the chosen one moves in: nothing, one or two commands.</summary>
    public void ConfirmSelectedSpirit()
    {
        // Hide clears the close action, so a second tap during the slide-out cannot send the
        // commands twice.
        if (IsLeaving)
            return;
        var chosen = SelectedSpiritPanel.SpiritId;
        // Also true when both are null: an empty slot stays empty, without a command or the
        // tutorial event.
        if (chosen == _previousSpiritId)
        {
            Hide();
            return;
        }
        // A refused removal leaves the slot taken, so the newcomer is not sent. From A to B takes
        // both commands, from A to nobody the removal alone, from nobody to B the adding alone.
        bool isFree = _previousSpiritId == null || Context.Do(new EnergyTankRemoveSpiritFromSlotInput(_previousSpiritId, _slotId));
        if (isFree && chosen != null)
            Context.Do(new EnergyTankAddSpiritToSlotInput(chosen, _slotId));
        Hide();
        TriggerEvent(new TutorialEnergyTankSpiritConfirmEvent());
    }

    protected override void OnSpiritItemClick(SpiritItemData spiritItemData)
    {
        base.OnSpiritItemClick(spiritItemData);
        TriggerEvent(new TutorialEnergyTankSelectSpiritEvent());
    }
}
