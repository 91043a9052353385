/*
 * Offers a list of spirits and turns the chosen one into its rewards. Build adds the page and its
 * layout to an existing object; Init fills the list before the page slides in. A confirmed choice
 * hands its command to Context.Give and fills the list again, so the page stays open for the next
 * one.
 */
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Spirits;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Markers;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Spirits;

/// <summary>Turns spirits into dust, one copy at a time, the weakest first.</summary>
public sealed class DustingPageBehaviour : BasePageWithSpiritListBehaviour
{
    internal static DustingPageBehaviour Build(UiBuilder ui, AnimatedSpiritLayerBehaviour layer)
    {
        var page = ui.Object.Add<DustingPageBehaviour>();
        ui.PlayerCounter(MaterialIdEnum.DUST, Resource.Dust, Place.At(44, 56, 0, 56));
        ui.Text("KILN_DUST_ABOUT", Styles.Body with { Color = Inks.SoftInk }, Place.At(240, 48, 900, 72)).Tall(Place.At(232, 48, 420, 72));
        page.BuildBase(ui, layer, "KILN_WHO_TO_DUST");
        return page;
    }

    public void Init(Action onCloseAction)
    {
        ShowSpirits();
        Show(onCloseAction);
    }

    private void ShowSpirits() =>
        InitBase(SpiritInfoPanelBehaviour.SpiritInfoTypeEnum.DUSTING, null, true, SpiritSorting.FromWeakestToStrongest);

    /// <summary>The dust flies to its counter, and everybody who is left stands in the list again.</summary>
    protected override void OnSelectedSpiritConfirmed()
    {
        // A tap during the slide-out, or with nobody chosen, ends here, before a command is made.
        if (IsLeaving || SelectedSpiritPanel.SpiritId is not { } spirit)
            return;
        var definition = Model.Definitions.GetSpiritDefinition(spirit)!;
        // DustingRewards is unwrapped only when the raw JSON is there; without it the list of
        // rewards is empty.
        Context.Give(
            definition.DustingJsonRaw == null ? [] : definition.DustingRewards!.Value.All,
            SelectedSpiritPanel.InfoPanel.Center,
            () => Context.Do(new SpiritDustInput(spirit))
        );
        ShowSpirits();
    }
}
