/*
 * Defines the popup's animated sequences and the steps they are made of. A public On... method
 * calls Run, which packs the slot and the graph of its card into the data and hands both to the
 * controller, to be run now or later. The steps find the card's data through the slot, change it
 * and show the list again. The model has already changed when a sequence starts, except for a
 * replacement, where the storage page sends the commands midway.
 */
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Interface.Sequences;
using static Quarrymoor.Ui.Facilities.FacilitiesItemData;
using static Quarrymoor.Ui.Facilities.FacilitiesPopupStoragePageBehaviour;

namespace Quarrymoor.Ui.Facilities;

/// <summary>What is seen after something was bought, put up, exchanged or stored.</summary>
public abstract partial class FacilitiesPopupBehaviour
{
    private const string SLOT_ID = "SlotId",
        FACILITY_ITEM_FACE = "FacilityItemFace";
    private const string BuySlot = "BuySlot",
        FacilityPlacedSequence = "FacilityPlaced",
        ReplaceFacility = "ReplaceFacility",
        Replaced = "Replaced",
        KeptAsItWas = "KeptAsItWas",
        StoreFacility = "StoreFacility";

    private SequenceControllerBehaviour _sequenceController = null!;

    /// <summary>
    /// Where the old look must go, its animation plays first; then the card is shown anew with its
    /// content hidden, and fades in. Sorting comes last after storing or replacing, so the card
    /// changes in its old place before it glides to the new one.
    /// </summary>
    private void AddSequences() =>
        _sequenceController = Object
            .Add<SequenceControllerBehaviour>()
            .Has(BuySlot, Plays("Buy"), Calls(SetSlotAsEmpty), CardIsThere, Calls(LetCardAppear), Plays("FadeIn"), Calls(CreateNewBuyCard))
            .Has(
                FacilityPlacedSequence,
                CardIsThere,
                Calls(LetCardAppear),
                Plays("FadeIn"),
                Plays("StatBounce"),
                Calls(PlayResourceBounceAnimation)
            )
            .Has(
                ReplaceFacility,
                Plays("ReplaceStart"),
                Calls(ShowStoragePageWithDisabledSell),
                new SequenceNodeWaitFunction(_ => IsStoragePageHidden),
                new SequenceNodeConditionFunction(_ => _facilityPlaced == FacilityPlaced.Yes, Replaced, KeptAsItWas)
            )
            .Has(
                Replaced,
                Calls(PrepareForFadeIn),
                CardIsThere,
                Calls(LetCardAppear),
                Plays("FadeIn"),
                Plays("StatBounce"),
                Calls(PlayResourceBounceAnimation),
                Calls(SortFacilityItemsAndUpdateList)
            )
            .Has(KeptAsItWas, Plays("ReplaceCanceled"), Calls(_ => ShowList()))
            .Has(
                StoreFacility,
                Plays("StoreStart"),
                Calls(MoveFacilityToStorage),
                new SequenceNodeWaitFunction(_ => _animatedLayer.IsMoveFacilityToStorageAnimationFinished),
                Calls(SetSlotAsEmpty),
                CardIsThere,
                Calls(LetCardAppear),
                Plays("FadeIn"),
                Calls(PlayResourceBounceAnimation),
                Calls(SortFacilityItemsAndUpdateList)
            );

    /// <summary>An animation of the card that the data speaks of, to its end.</summary>
    private static SequenceNodeAnimGraph Plays(string input) => new(dataKey: FACILITY_ITEM_FACE, input: input, output: "Done");

    private static SequenceNodeCallFunction Calls(Action<SequenceData> function) => new(function);

    /// <summary>The list shows it some frames after it was told; a card out of sight not at all.</summary>
    private SequenceNodeWaitFunction CardIsThere => new(data => !ItemOf(data).PrepareFacilityForFadeIn, maxWaitTime: .5f);

    private void Run(string sequence, FacilityBuildingSlotId slotId)
    {
        var data = new SequenceData().Add(SLOT_ID, slotId);
        // Needs the slot id in the data already, because it finds the item by it.
        StoreFacilityItemToSequenceData(data);
        _sequenceController.RunOrScheduleSequence(sequence, data);
    }

    // ---- what begins them

    public void OnSlotBought(FacilityBuildingSlotId slotId) => Run(BuySlot, slotId);

    public void OnFacilityReplace(FacilityBuildingSlotId slotId) => Run(ReplaceFacility, slotId);

    public void OnFacilityStore(FacilityBuildingSlotId slotId) => Run(StoreFacility, slotId);

    public void OnFacilityPlaced(FacilityBuildingSlotId slotId)
    {
        // Set before the list is shown, or the new facility would be seen at once and then fade in
        // a second time. Sorting needs only the slot, so it gets data of its own.
        ItemOf(slotId).PrepareFacilityForFadeIn = true;
        SortFacilityItemsAndUpdateList(new SequenceData().Add(SLOT_ID, slotId));
        Run(FacilityPlacedSequence, slotId);
    }

    // ---- their steps

    private FacilitiesItemData ItemOf(FacilityBuildingSlotId slotId) => _facilitiesItems.Find(i => i.SlotId == slotId)!;

    private FacilitiesItemData ItemOf(SequenceData data) => ItemOf(data.Get<FacilityBuildingSlotId>(SLOT_ID)!);

    /// <summary>
    /// Stores null if no card has shown the item yet. Run calls this early, and LetCardAppear again
    /// once the card may have another face.
    /// </summary>
    private void StoreFacilityItemToSequenceData(SequenceData data) => data.Add(FACILITY_ITEM_FACE, ItemOf(data).Item?.Face?.Graph);

    /// <summary>Its animation follows. Whoever scrolls to it later finds everything there.</summary>
    private void LetCardAppear(SequenceData data)
    {
        ItemOf(data).PrepareFacilityForFadeIn = false;
        StoreFacilityItemToSequenceData(data);
    }

    private void SetSlotAsEmpty(SequenceData data)
    {
        // After a purchase this turns the sale card into an owned one. After storing the card is
        // owned already, and only its notification is cleared.
        ItemOf(data).BecomeOwned();
        PrepareForFadeIn(data);
    }

    private void PrepareForFadeIn(SequenceData data)
    {
        ItemOf(data).PrepareFacilityForFadeIn = true;
        ShowList();
    }

    private void CreateNewBuyCard(SequenceData _)
    {
        // PlaceForSale gives the first place not yet owned within the player's level, or null. The
        // check by slot keeps a rebuilt list from getting the same place twice.
        if (PlaceForSale(type) is not { } next || _facilitiesItems.Exists(i => i.SlotId == next))
            return;
        // Sale cards sort before the others, so index 0 is right without sorting again.
        _facilitiesItems.Insert(0, new(next, SlotTypeEnum.Buy) { PlayFadeInAnimation = true });
        ShowList();
    }

    /// <summary>
    /// In this mode the page's callback only records whether something was placed. The sequence
    /// waits until the page is hidden and then reads that record to choose its branch.
    /// </summary>
    private void ShowStoragePageWithDisabledSell(SequenceData data) =>
        ShowStoragePage(data.Get<FacilityBuildingSlotId>(SLOT_ID), Mode.ReplacingFacility);

    private bool IsStoragePageHidden => !_storagePage.Object.Active;

    private void MoveFacilityToStorage(SequenceData data)
    {
        var image = ItemOf(data).Item!.FacilityPanel.FacilityImage;
        // The layer is given the picture before it turns invisible on the card, so that it seems
        // to leave its place. Init of the facility panel makes it visible again.
        _animatedLayer.PlayMoveFacilityToStorage(image);
        image.Alpha = 0;
    }

    private void PlayResourceBounceAnimation(SequenceData _) => _energyValue.PlayHighlightAnimation();

    /// <summary>And scrolls to the card that it was about.</summary>
    private void SortFacilityItemsAndUpdateList(SequenceData data)
    {
        SortAndShow();
        UpdateStorageButton();
        // Taken after sorting, since the index may have changed. In a list of five the first card
        // gives .2 and the last 1; a vertical list turns this round to .8 and 0, because 1 is its
        // top.
        float share = (_facilitiesItems.IndexOf(ItemOf(data)) + 1f) / _facilitiesItems.Count;
        _scrollViewItems.Position = _scrollViewItems.Horizontal ? new(share, 1) : new(0, 1 - share);
    }
}
