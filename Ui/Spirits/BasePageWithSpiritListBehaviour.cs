/*
 * Runs the list of spirits and the panel of the chosen one for the pages derived from it.
 * BuildBase comes first and makes the parts; InitBase fills them each time a page is set up. A tap
 * on a card goes through OnSpiritItemClick, which sends the old choice back to the list and the
 * new one to the panel. Data changes at once, while AnimatedSpiritLayerBehaviour plays the flight
 * and its callbacks uncover the spirit where it lands. _animationRunning holds off further taps
 * until then.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Spirits;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Interface.Lists;
using Quarrymoor.World.Interface.References;
using static Quarrymoor.Ui.Spirits.SpiritInfoPanelBehaviour;

namespace Quarrymoor.Ui.Spirits;

/// <summary>
/// Base of the pages on which one of the player's spirits is chosen: a card for each copy, and a panel for the one that is chosen. The
/// models change only when the page above says so; until then the counters show what would be.
/// </summary>
public abstract class BasePageWithSpiritListBehaviour : KilnPageBehaviour
{
    public enum SpiritSorting
    {
        FromWeakestToStrongest,
        FromStrongestToWeakest,
    }

    /// <summary>
    /// Has to outlast the flights that follow one another: .3 for the card and .4 for its values,
    /// .7 in all.
    /// </summary>
    private const float SelectionTime = 1;

    /// <summary>
    /// One entry for each copy that is not chosen, in the order of the cards. Each change here
    /// needs the same change in _layoutAnimator.
    /// </summary>
    private readonly List<SpiritItemData> _availableSpiritsData = [];
    private ScrollView _spiritsScrollView = null!;
    private LayoutAnimatorPooled<SpiritItemBehaviour, SpiritItemData> _layoutAnimator = null!;
    private Label _noSpiritsAvailableHolder = null!;
    /// <summary>
    /// The first is the entry now in the panel, null if the panel is empty or was filled by
    /// InitBase. The second is the entry last sent back to the list.
    /// </summary>
    private SpiritItemData? _lastAddedSpiritData,
        _lastRemovedSpiritData;
    private bool _animationRunning;
    /// <summary>
    /// Base is what the kiln has without the chosen spirit, current what the counters were last
    /// sent to. With a capacity of 100, of which the chosen spirit gives 20, base is 80; a choice
    /// worth 30 then moves the counter from 100 to 110.
    /// </summary>
    private int _baseCapacity,
        _baseRegenerationPerHour,
        _currentCapacity,
        _currentRegenerationPerHour;

    protected SelectedSpiritPanelBehaviour SelectedSpiritPanel { get; private set; } = null!;
    protected AnimatedSpiritLayerBehaviour AnimatedLayer { get; private set; } = null!;
    protected static GameModelContext Model => Context.GameModelContext;

    /// <summary>Null where a choice has nothing to do with lunch.</summary>
    protected EnergyMaxCapacityBehaviour? TargetCapacityHolder { get; set; }
    protected EnergyInHourInfoBehaviour? TargetEnergyRechargeHolder { get; set; }

    // ---- how it looks

    protected void BuildBase(UiBuilder ui, AnimatedSpiritLayerBehaviour layer, string titleKey)
    {
        AnimatedLayer = layer;
        ui.KilnWall(static _ => { });
        SelectedSpiritPanel = SelectedSpiritPanelBehaviour.Build(ui, Place.At(44, 172, 300, 404), Place.At(194, 194, 300, 404));
        ui.Piece("niche", Place.At(364, 172, 824, 292), niche =>
            {
                niche.Text(titleKey, Styles.Strong with { Color = Inks.Cream, Wraps = false }, Place.Top(14, 580, 36), Align.Center);
                _noSpiritsAvailableHolder = niche.Text(
                    "KILN_NOBODY_ELSE",
                    Styles.Body with
                    {
                        Color = Inks.Cream,
                    },
                    Place.Center(560, 80),
                    Align.Center
                );
                Grid list = null!;
                _spiritsScrollView = niche.Scroll(
                    Place.Fill(14, 54, 14, 10),
                    content =>
                        list = content.Object.Add<Grid>(static g =>
                        {
                            g.Cell = new(SpiritPanelBehaviour.Width, SpiritPanelBehaviour.Height);
                            g.Spacing = new(14, 18);
                            g.FitsWidth = true;
                            g.FitsHeight = true;
                        }),
                    horizontal: true
                );
                list.Named("kiln_spirits");
                _spiritsScrollView.Named("kiln_list");
                // A tall window has three columns and scrolls down; a wide one has a single row,
                // since the number of columns is unlimited, and scrolls sideways.
                _spiritsScrollView.Tall(Place.Fill(8, 54, 8, 8), tall =>
                {
                    (_spiritsScrollView.Horizontal, _spiritsScrollView.Vertical) = (!tall, tall);
                    (list.Columns, list.Padding) = (tall ? 3 : int.MaxValue, tall ? new(16, 14, 0, 14) : new(4, 16, 4, 0));
                    list.Ask();
                });
                _layoutAnimator = new(
                    list,
                    list.Cell,
                    static card => SpiritItemBehaviour.Build(card).Named("kiln_spirit"),
                    stopAtAnimations: true,
                    cullTolerance: 1
                );
            })
            .Tall(Place.At(36, 614, 616, 400));
    }

    // ---- the list

    protected void InitBase(SpiritInfoTypeEnum infoPanelType, SpiritId? selectedSpirit, bool showConfirmButton, SpiritSorting spiritSorting)
    {
        // An earlier visit may have left a wait or a flight behind. Its wait would free the taps
        // too early, and its callbacks would act on the new list.
        EndRoutines();
        AnimatedLayer.Clear();
        _animationRunning = false;
        _lastAddedSpiritData = null;
        _lastRemovedSpiritData = null;
        // Must come before the panel is set up, which is told whether there is neither a spirit in
        // the list nor a chosen one.
        InitSpiritList(spiritSorting);
        SelectedSpiritPanel.Init(
            infoPanelType,
            _availableSpiritsData.Count == 0 && selectedSpirit == null,
            showConfirmButton,
            selectedSpirit,
            OnSelectedSpiritConfirmed,
            OnSelectedSpiritRemoved
        );
        var bar = Model.EnergyBarModelReadOnly;
        (_baseCapacity, _baseRegenerationPerHour) = (bar.GetCapacity(), bar.GetRegenerationRatePerHour());
        (_currentCapacity, _currentRegenerationPerHour) = (_baseCapacity, _baseRegenerationPerHour);
        // The bar's numbers include the spirit chosen so far, so its share is taken off to get the
        // base.
        if (selectedSpirit != null && Model.Definitions.GetSpiritDefinition(selectedSpirit) is { } spirit)
            (_baseCapacity, _baseRegenerationPerHour) = (
                _baseCapacity - spirit.EnergyCapacity,
                _baseRegenerationPerHour - spirit.EnergyRegeneration
            );
    }

    /// <summary>
    /// A spirit owned three times gives three entries, each with a card of its own. Equally strong
    /// ones stay in the order of the model, as the sort is stable.
    /// </summary>
    private void InitSpiritList(SpiritSorting spiritSorting)
    {
        _availableSpiritsData.Clear();
        var owned = new List<SpiritDefinition>();
        foreach (var spirit in Model.SpiritsModelReadOnly.GetAll())
            owned.AddRange(Enumerable.Repeat(Model.Definitions.GetSpiritDefinition(spirit.DefinitionId)!, spirit.Amount));
        var sorted = spiritSorting == SpiritSorting.FromStrongestToWeakest ? owned.OrderByDescending(Strength) : owned.OrderBy(Strength);
        foreach (var spirit in sorted)
            _availableSpiritsData.Add(new(spirit.Id, OnSpiritItemClick, isVisible: true));
        // Before the cards get their data, so that the strongest is already marked in it.
        ListChanged();
        _layoutAnimator.SetInstances(_availableSpiritsData, playFadeInAnimation: true);
        _spiritsScrollView.Position = new(0, 1);
    }

    /// <summary>Both numbers on its card together; of two that are equal the one that brings more in an hour.</summary>
    internal static (int, int) Strength(SpiritDefinition spirit) =>
        (spirit.EnergyRegeneration + spirit.EnergyCapacity, spirit.EnergyRegeneration);

    private void ListChanged()
    {
        _noSpiritsAvailableHolder.Object.Active = _availableSpiritsData.Count == 0;
        // MaxBy gives the first of several equals, and null for an empty list, where there is
        // nothing to mark.
        var strongest = _availableSpiritsData.MaxBy(static d => Strength(Model.Definitions.GetSpiritDefinition(d.SpiritDefinitionId)!));
        foreach (var data in _availableSpiritsData)
            data.IsStrongestSpirit = data == strongest;
        foreach (var card in _layoutAnimator.VisualParent.AllBelow<SpiritItemBehaviour>())
            card.ShowWhetherStrongest();
    }

    /// <summary>
    /// Null when no card shows the entry at the moment.
    /// </summary>
    private SpiritItemBehaviour? CardOf(SpiritItemData data) =>
        _layoutAnimator.VisualParent.AllBelow<SpiritItemBehaviour>().Find(c => c.Data == data);

    // ---- the choice

    protected virtual void OnSpiritItemClick(SpiritItemData spiritItemData)
    {
        if (_animationRunning || IsLeaving)
            return;
        // The old choice goes back first, while _lastAddedSpiritData still names it; SelectSpirit
        // overwrites that. The counters are left alone here, as they move once, when the values of
        // the new spirit arrive.
        DeselectSpirit(playAnimation: false);
        SelectSpirit(spiritItemData);
    }

    protected virtual void OnSelectedSpiritConfirmed() { }

    protected virtual void OnSelectedSpiritRemoved()
    {
        if (!_animationRunning)
            DeselectSpirit(playAnimation: true);
    }

    private void SelectSpirit(SpiritItemData data)
    {
        // Looked up while the entry is still in the list, because the flight starts from this
        // card.
        var card = CardOf(data)!;
        _availableSpiritsData.Remove(data);
        _layoutAnimator.RemoveInstance(data);
        ListChanged();
        SelectedSpiritPanel.SetNewSpirit(data.SpiritDefinitionId);
        // The panel holds the new choice from now on, but shows it only when the flying card has
        // landed, in OnShowSpiritInSelection.
        SelectedSpiritPanel.HideSpirit();
        _lastAddedSpiritData = data;
        AnimatedLayer.PlaySpiritFromListToSelection(
            data.SpiritDefinitionId,
            card.HitButton.Rect,
            SelectedSpiritPanel.InfoPanel,
            OnShowSpiritInSelection
        );
        WaitForAnimationEnd();
    }

    private void DeselectSpirit(bool playAnimation)
    {
        // Nothing is chosen, so nothing has to go back; the first choice on an empty panel ends
        // here.
        if (SelectedSpiritPanel.SpiritId is not { } spirit)
            return;
        // A spirit that InitBase put into the panel never had an entry in this list, so it gets
        // one now.
        var data = _lastAddedSpiritData ?? new SpiritItemData(spirit, OnSpiritItemClick, isVisible: false);
        // Its place in the list opens at once but stays empty until OnShowSpiritInList, or the
        // spirit would be seen twice during the flight.
        data.IsVisibleSpirit = false;
        // It goes to the front, not to its sorted place, so that the flight has a known goal once
        // the list is scrolled to its start.
        _availableSpiritsData.Insert(0, data);
        _layoutAnimator.AddInstance(data, LayoutPlacement.Front);
        ListChanged();
        _spiritsScrollView.Position = new(0, 1);
        SelectedSpiritPanel.RemoveSpirit();
        (_lastAddedSpiritData, _lastRemovedSpiritData) = (null, data);
        var first = _spiritsScrollView.Rect;
        // The upper left corner, measured from the pivot: for a size of 800 by 240 and a pivot in
        // the middle it is (-400, 120). Half a card to the right and down from there, at the scale
        // of the screen, is the middle of the first card.
        var corner = first.Out(new Vector2(0, first.Size.Y) - first.Size * first.Pivot);
        float scale = first.WorldScale.X;
        AnimatedLayer.PlaySpiritFromSelectionToList(
            spirit,
            SelectedSpiritPanel.InfoPanel,
            corner + new Vector2(SpiritPanelBehaviour.Width, -SpiritPanelBehaviour.Height) / 2 * scale,
            OnShowSpiritInList
        );
        // By now _lastAddedSpiritData is null, so the counters go down to the base.
        if (playAnimation)
            HighlightResources();
        WaitForAnimationEnd();
    }

    private void OnShowSpiritInSelection()
    {
        SelectedSpiritPanel.ShowSpirit();
        if (!IsLeaving && TargetCapacityHolder != null && _lastAddedSpiritData is { } data)
            AnimatedLayer.PlaySpiritStatAnimation(
                Model.Definitions.GetSpiritDefinition(data.SpiritDefinitionId)!,
                SelectedSpiritPanel.InfoPanel,
                HighlightResources
            );
    }

    private void OnShowSpiritInList()
    {
        if (_lastRemovedSpiritData is not { } data)
            return;
        // The entry is marked as well as the card, so a card made for it later shows the spirit
        // too.
        data.IsVisibleSpirit = true;
        CardOf(data)?.SetState(SpiritItemBehaviour.State.Spirit);
    }

    /// <summary>The counters go to what the kiln would do with this choice.</summary>
    private void HighlightResources()
    {
        if (IsLeaving || TargetCapacityHolder == null)
            return; // what is true is shown by then
        // The old goal is where the counters start from, so it is read before the new one is
        // worked out. The amount of energy is the same at both ends; only the capacity moves.
        var (capacity, regeneration) = (_currentCapacity, _currentRegenerationPerHour);
        (_currentCapacity, _currentRegenerationPerHour) = (_baseCapacity, _baseRegenerationPerHour);
        if (_lastAddedSpiritData != null && Model.Definitions.GetSpiritDefinition(_lastAddedSpiritData.SpiritDefinitionId) is { } spirit)
        {
            _currentCapacity += spirit.EnergyCapacity;
            _currentRegenerationPerHour += spirit.EnergyRegeneration;
        }
        int energy = Model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.ENERGY);
        TargetCapacityHolder.InterpolateEnergyAmount(energy, capacity, energy, _currentCapacity);
        TargetEnergyRechargeHolder!.InterpolateAmount(regeneration, _currentRegenerationPerHour);
    }

    /// <summary>Taps wait until everybody has arrived.</summary>
    private void WaitForAnimationEnd()
    {
        _animationRunning = true;
        // A swap comes through here twice. The first wait is ended, so the time counts from the
        // last flight.
        EndRoutines();
        Start(End());

        IEnumerator<Wait> End()
        {
            yield return Wait.For(SelectionTime);
            _animationRunning = false;
        }
    }
}
