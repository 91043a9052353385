/*
 * Lays out the slots of the energy tank as cards, one grid for each page of a sideways scroll.
 * Init registers the events and requests a layout, Update carries it out, and Deinit ends the
 * registrations. Slot and spirit events request a new layout, while a material event just
 * refreshes the markers of the cards that are there. The clicked slot and the added spirit are
 * remembered across the visit to the placing page, so the next layout can find who has moved in
 * and report that card to the popup.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Spirits;
using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Interface.Lists;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Spirits;

/// <summary>
/// All places of the kiln in its wall, twelve a page. Whatever changes makes it lay them out anew in the next frame, several things at
/// once; while another page is open it waits.
/// </summary>
public sealed class SlotsPageBehaviour : ThornEngineBehavior<PresentationContext>, IFresh
{
    public const int SlotsPerPage = 12;

    private SnapPageToScroll _snapToScroll = null!;
    private ScrollView _scroll = null!;
    private Action<int> _onSlotClicked = null!;
    private Action<SpiritItemBehaviour> _onSpiritPlacementFinished = null!;
    private bool _rebuildRequested;
    private SpiritId? _lastAddedSpirit;
    /// <summary>
    /// -1 while no click is waiting for its result. It lasts until the next layout or Deinit, long
    /// enough for the placing page to send its commands.
    /// </summary>
    private int _lastClickedSpiritSlotId = -1;
    private double _laidOutAt;

    /// <summary>The second half of a double tap does not mean whoever has just moved in.</summary>
    public bool IsFresh => Host.Clock.Time - _laidOutAt < PopupBehaviour.Guard;

    internal static SlotsPageBehaviour Build(UiBuilder ui)
    {
        var page = ui.Object.Add<SlotsPageBehaviour>();
        ui.KilnWall(wall =>
        {
            page._scroll = wall.Scroll(Place.Fill(), static _ => { }, horizontal: true);
            page._snapToScroll = page._scroll.Object.Add<SnapPageToScroll>();
        });
        return page;
    }

    public void Init(Action<int> onSlotClicked, Action<SpiritItemBehaviour> onSpiritPlacementFinished)
    {
        RegisterEvent<EnergyTankModel.ISlotChangedEvent>(OnEnergyTankChanged);
        RegisterEvent<SpiritsModel.ISpiritEvent>(OnSpiritsModelChanged);
        RegisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
        (_onSlotClicked, _onSpiritPlacementFinished) = (onSlotClicked, onSpiritPlacementFinished);
        (_lastAddedSpirit, _rebuildRequested) = (null, true);
    }

    public void Deinit()
    {
        UnregisterEvent<EnergyTankModel.ISlotChangedEvent>(OnEnergyTankChanged);
        UnregisterEvent<SpiritsModel.ISpiritEvent>(OnSpiritsModelChanged);
        UnregisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
        _lastClickedSpiritSlotId = -1;
    }

    private void OnEnergyTankChanged(EnergyTankModel.ISlotChangedEvent _) => _rebuildRequested = true;

    /// <summary>
    /// The latest event before a layout wins: its spirit replaces the one noted earlier.
    /// </summary>
    private void OnSpiritsModelChanged(SpiritsModel.ISpiritEvent e) => (_lastAddedSpirit, _rebuildRequested) = (e.DefinitionId, true);

    /// <summary>Pell may have sold what was missing for the next place.</summary>
    private void OnMaterialChanged(MaterialsModel.MaterialChangedEvent _)
    {
        // A changed amount adds or removes no slot, so the cards can stay and the player keeps the
        // scroll position.
        foreach (var card in _scroll.Content.Object.AllBelow<SpiritItemBehaviour>())
            card.RefreshMarker();
    }

    private void OnSlotItemClick(int slotDefinitionId)
    {
        // Noted before the callback, which opens the placing page and switches this one off.
        _lastClickedSpiritSlotId = slotDefinitionId;
        _onSlotClicked(slotDefinitionId);
    }

    protected override void Update()
    {
        // ShowHolder makes this object inactive while another page is open, so Update rests and
        // the request waits here with both ids.
        if (!_rebuildRequested)
            return;
        // The layout reads both ids, so they are cleared after it. If they stayed, the next layout
        // could report the same arrival a second time.
        RebuildSlotsList(_lastAddedSpirit);
        _rebuildRequested = false;
        _lastAddedSpirit = null;
        _lastClickedSpiritSlotId = -1;
    }

    private void RebuildSlotsList(SpiritId? addedSpirit)
    {
        _scroll.Content.Object.DestroyChildren();
        _laidOutAt = Host.Clock.Time;
        var tank = Context.GameModelContext.GetReadOnly<IReadOnlyEnergyTankModel>()!;
        // One count runs through the cards of all pages: each gets it by reference, in the order
        // of the slots.
        int freeSlotsCount = 0;
        SpiritItemBehaviour? movedIn = null;
        // 30 slots make pages of 12, 12 and 6; no slots make no page, and the scroll stays empty.
        var pages = Context.GameModelContext.Definitions.Get<EnergyTankSlotDefinition>().Chunk(SlotsPerPage).ToArray();
        _scroll.Content.Object.With(content =>
        {
            for (int i = 0; i < pages.Length; i++)
            {
                var place = SpiritPieces.PagePlace(i, pages.Length);
                var page = pages[i];
                var grid = content.Grid(place, new(SpiritPanelBehaviour.Width, SpiritPanelBehaviour.Height), new(12, 16), cards =>
                {
                    foreach (var slot in page)
                        cards.Box("Slot", Place.Fill(), card => AddSlot(card, slot.Id));
                });
                // Both shapes hold the twelve cards of a page: 3 columns by 4 rows when tall, 6 by
                // 2 when wide.
                grid.Tall(place, tall =>
                {
                    (grid.Columns, grid.Spacing) = (tall ? 3 : 6, new(tall ? 36 : 12, 16));
                    grid.Padding = tall ? new(22, 20, 0, 0) : new(28, 22, 0, 0);
                    grid.Ask();
                });
            }
        });
        // 12 slots fit on one page and need no snapping; the 13th opens a second page and turns it
        // on.
        _snapToScroll.SetScrollViewActive(pages.Length > 1);
        if (movedIn != null)
        {
            movedIn.Object.Parent!.Get<Grid>()!.RebuildNow(); // what flies from its card begins there
            _onSpiritPlacementFinished(movedIn);
        }

        void AddSlot(UiBuilder card, int slotId)
        {
            var item = SpiritItemBehaviour.Build(card);
            // Three things must agree: a spirit event came, this slot was clicked, and the tank
            // names that spirit here. The slot id rules out another copy of the same spirit
            // elsewhere, and the tank rules out one that was gained but not placed.
            bool hasMovedIn =
                addedSpirit != null && slotId == _lastClickedSpiritSlotId && tank.GetSpiritDefinitionId(slotId) == addedSpirit;
            item.InitAsSlot(slotId, OnSlotItemClick, ref freeSlotsCount, hasMovedIn, visibleGameNotifications: true);
            if (hasMovedIn)
                movedIn = item;
        }
    }
}
