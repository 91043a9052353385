using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Model;
using Quarrymoor.Model.Camp;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Shop;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Interface.Lists;
using static Quarrymoor.Ui.Facilities.FacilitiesItemData;
using static Quarrymoor.Ui.Facilities.FacilitiesPopupStoragePageBehaviour;

namespace Quarrymoor.Ui.Facilities;

/// <summary>The woodpile: more lunch fits into the box.</summary>
public sealed class FacilitiesCapacityPopupBehaviour() : FacilitiesPopupBehaviour(FacilityTypeEnum.Capacity, "woodpile", "logs");

/// <summary>The well: lunch comes back faster.</summary>
public sealed class FacilitiesRegenerationPopupBehaviour() : FacilitiesPopupBehaviour(FacilityTypeEnum.Regen, "well", "water");

/// <summary>
/// The places of one kind, and what stands on them. What the player does is a command first; what it has changed is then played as a
/// sequence, card by card, so that several things done quickly are shown one after another.
/// </summary>
public abstract partial class FacilitiesPopupBehaviour(FacilityTypeEnum type, string name, string material) : HousePopup
{
    private readonly List<FacilitiesItemData> _facilitiesItems = [];
    private LayoutAnimatorPooled<FacilitiesItemBehaviour, FacilitiesItemData> _layoutAnimator = null!;
    private ScrollView _scrollViewItems = null!;
    private Button _storageButton = null!;
    private FacilitiesPopupStoragePageBehaviour _storagePage = null!;
    private FacilitiesAnimatedLayerBehaviour _animatedLayer = null!;
    private EnergyValueBehaviour _energyValue = null!;
    private Image _inputBlocker = null!;
    private FacilityPlaced _facilityPlaced = FacilityPlaced.No;

    public FacilityTypeEnum FacilityType => type;
    public FacilitiesConfirmationLayerBehaviour ConfirmationLayer { get; private set; } = null!;

    /// <summary>How lessons call it: "well_site" is its place for sale.</summary>
    internal string Name => name;
    internal string Material => material;
    internal FacilityDefinition Cheapest => Context.GameModelContext.Definitions.GetFacilityDefinitions(type)[0];

    private static GameModelContext Model => Context.GameModelContext;

    // ---- how it looks

    protected override void Build(UiBuilder ui)
    {
        ui.Page(type == FacilityTypeEnum.Capacity ? "POPUP_FACILITIES_CAPACITY" : "POPUP_FACILITIES_REGENERATION", OnClosePopup, page =>
        {
            _energyValue = page.EnergyValue(type);
            _storageButton = page.Brass("GUI286", Place.TopRight(256, 40, 200, 72), OnStorageButtonClicked)
                .Tall(Place.At(24, 152, 312, 72));
            page.Brass("GUI309", Place.TopRight(40, 40, 200, 72), () => OpenShop(null), "icons/wagon")
                .Tall(Place.TopRight(24, 152, 312, 72));
            (_scrollViewItems, var slotsListRoot) = page.CardWall(material);
            _layoutAnimator = new(slotsListRoot, slotsListRoot.Cell, card => FacilitiesItemBehaviour.Build(card, this), true, 1);
            _storagePage = FacilitiesPopupStoragePageBehaviour.Build(page, this);
            _animatedLayer = page.Part<FacilitiesAnimatedLayerBehaviour>("Animated", Place.Fill(), l => l.Storage = _storageButton.Rect);
            ConfirmationLayer = FacilitiesConfirmationLayerBehaviour.Build(page);
            _inputBlocker = page.Target(Place.Fill(-600));
        });
        Counters = ui.HouseCounters((MaterialIdEnum.COINS, Resource.Tallies), (MaterialIdEnum.GEM, Resource.Lampstones));
        AddSequences();
    }

    public override void OnOpenPopup()
    {
        base.OnOpenPopup();
        (_storagePage.Object.Active, ConfirmationLayer.Object.Active) = (false, false);
        SetInputBlocker(false);
        _sequenceController.Clear();
        RebuildList();
        UpdateStorageButton();
        _energyValue.ShowNow();
    }

    /// <summary>From a question and from the store back to the places, and from there out.</summary>
    public override void OnBackButtonPressed()
    {
        if (ConfirmationLayer.Object.Active)
            ConfirmationLayer.Cancel();
        else if (_storagePage.Object.Active)
            _storagePage.Hide(FacilityPlaced.No);
        else
            OnClosePopup();
    }

    // ---- the list

    private void RebuildList()
    {
        int level = Model.PlayerModelReadOnly.Level;
        _layoutAnimator.RemoveAllInstances();
        _facilitiesItems.Clear();
        if (PlaceForSale(type) is { } next)
            _facilitiesItems.Add(new(next, SlotTypeEnum.Buy));
        foreach (var slot in Model.FacilitySlotsModelReadOnly.GetAllSlots())
            if (Model.Definitions.GetFacilityBuildingSlotDefinition(slot.DefinitionId)?.Type == type)
                _facilitiesItems.Add(new(slot.DefinitionId, SlotTypeEnum.Owned));
        if (SlotsOf(type).FirstOrDefault(s => s.MinLevel > level) is { } later)
            _facilitiesItems.Add(new(later.Definition.Id, SlotTypeEnum.Locked, later.MinLevel));
        SortAndShow();
        _scrollViewItems.Position = new(0, 1);
    }

    private static IEnumerable<FacilityBuildingSlotDefinitionDescriptor> SlotsOf(FacilityTypeEnum type) =>
        Model.Definitions.FacilitySlotsSortedByMinLevel.Where(s => s.Definition.Type == type);

    /// <summary>One at a time, in the order of their levels.</summary>
    internal static FacilityBuildingSlotId? PlaceForSale(FacilityTypeEnum type) =>
        SlotsOf(type)
            .FirstOrDefault(static s =>
                s.MinLevel <= Model.PlayerModelReadOnly.Level && Model.FacilitySlotsModelReadOnly.FindFacilitySlot(s.Definition.Id) == null
            )
            ?.Definition.Id;

    /// <summary>What is for sale, what is empty, what stands there from the weakest on, what comes later.</summary>
    private void SortAndShow()
    {
        FacilitiesItemData[] sorted =
        [
            .. _facilitiesItems.OrderBy(static i =>
                i.SlotType switch
                {
                    SlotTypeEnum.Buy => -1,
                    SlotTypeEnum.Locked => int.MaxValue,
                    _ => FacilityOn(i)?.Amount ?? 0,
                }
            ),
        ];
        _facilitiesItems.Clear();
        _facilitiesItems.AddRange(sorted);
        foreach (var item in sorted)
            item.AllowNotifications = false;
        if (Array.Find(sorted, static i => FacilityOn(i) != null) is { } weakest)
            weakest.AllowNotifications = true;
        ShowList();
    }

    private void ShowList() => _layoutAnimator.SetInstances(_facilitiesItems, playFadeInAnimation: true);

    private static FacilityDefinition? FacilityOn(FacilitiesItemData item) =>
        Model.FacilitySlotsModelReadOnly.FindFacilitySlot(item.SlotId)?.FacilityDefinition is { } id
            ? Model.Definitions.GetFacilityDefinition(id)
            : null;

    /// <summary>What lies in store for this house, the strongest first.</summary>
    internal IEnumerable<(FacilityDefinition Facility, int Amount)> Stored() =>
        Model
            .FacilitiesModelReadOnly.GetAllFacilities()
            .Where(static f => f.Amount > 0)
            .Select(static f => (Model.Definitions.GetFacilityDefinition(f.DefinitionId)!, f.Amount))
            .Where(f => f.Item1.Type == type)
            .OrderByDescending(static f => f.Item1.Amount);

    // ---- what the player does

    /// <summary>Sends a command. A refusal is told, and all cards show what is true.</summary>
    internal bool Do(ICommandInputData command)
    {
        if (Context.Do(command))
            return true;
        RebuildList();
        UpdateStorageButton();
        return false;
    }

    public void SetInputBlocker(bool active) => _inputBlocker.Object.Active = active;

    public void UpdateStorageButton() =>
        _storageButton.Says(
            Words.Literal($"{LocalizationProvider.Translate("GUI286")} {Model.FacilitiesModelReadOnly.CountFacilitiesOfType(type)}")
        );

    public void OnStorageButtonClicked() => OnStorageButtonClicked(null);

    /// <param name="slotId">where it shall go; null: to the first empty place, if there is one</param>
    public void OnStorageButtonClicked(FacilityBuildingSlotId? slotId) =>
        ShowStoragePage(
            slotId ?? _facilitiesItems.Find(static i => i.SlotType == SlotTypeEnum.Owned && FacilityOn(i) == null)?.SlotId,
            Mode.Default
        );

    /// <summary>Of two kinds the player chooses one.</summary>
    internal void PutFromStore(FacilityBuildingSlotId slotId)
    {
        if (Stored().ToArray() is [var only])
            OnFacilityBought(only.Facility.Id, slotId);
        else
            OnStorageButtonClicked(slotId);
    }

    public void ShowStoragePage(FacilityBuildingSlotId? slotId, Mode mode) => _storagePage.Show(slotId, mode, placed =>
        {
            _facilityPlaced = placed;
            if (mode != Mode.Default)
                return; // the sequence that has opened it goes on
            if (placed == FacilityPlaced.Yes)
                OnFacilityPlaced(slotId!);
            else
                SortAndShow(); // something may have been sold
            UpdateStorageButton();
        });

    /// <summary>Empty places say what lies in store for them, and the button how much it is.</summary>
    private void ShowStore()
    {
        SortAndShow();
        UpdateStorageButton();
    }

    /// <param name="slotId">what is bought goes there at once; null: into the store</param>
    public void OpenShop(FacilityBuildingSlotId? slotId) =>
        Context
            .PopupManager.Open<ShopPopupBehaviour>()
            .Init(
                type == FacilityTypeEnum.Capacity ? OfferCategoryEnum.Capacity : OfferCategoryEnum.Regeneration,
                slotId == null ? null : facility => OnFacilityBought(facility, slotId),
                ShowStore
            );

    /// <summary>The shop has sold something for an empty place, and has just gone.</summary>
    public void OnFacilityBought(FacilityId facilityId, FacilityBuildingSlotId slotId) => Start(PlaceBought(facilityId, slotId));

    private IEnumerator<Wait> PlaceBought(FacilityId facilityId, FacilityBuildingSlotId slotId)
    {
        yield return Wait.Frame;
        if (Model.FacilitySlotsModelReadOnly.FindFacilitySlot(slotId)?.FacilityDefinition != null)
            yield break; // a hurried second tap
        if (!Do(new FacilitySlotPlaceFacilityInput(slotId, facilityId)))
            yield break;
        OnFacilityPlaced(slotId);
        UpdateStorageButton();
    }
}
