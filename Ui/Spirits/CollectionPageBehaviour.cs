/*
 * Leads through the collection on two levels, the walls of the chapters and the detail of one
 * family, of which one is visible at a time. Init rebuilds the chapters and scrolls to one; the
 * scroll reports its page to OnSnapToScrollChanged, which renews the name, the count and the
 * arrows. A tap on a swing comes back through ShowCollectionDetail. Whether _selectedCollection is
 * null decides which level is on view, what the arrows and the close button do, and where the
 * arrows stand.
 */
using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Interface.Lists;

namespace Quarrymoor.Ui.Spirits;

/// <summary>
/// All spirits there are, a page for each chapter that the player has reached. A tap on one shows its family; the arrows then lead to the
/// next family.
/// </summary>
public sealed class CollectionPageBehaviour : KilnPageBehaviour
{
    /// <summary>A chapter, or the special collection, which belongs to none.</summary>
    private sealed record ChaptersInContainerWrapper(QuestChapterDefinition? ChapterDefinition, SpiritCollectionSlotDefinition[] Slots)
    {
        /// <summary>
        /// A null chapter stands for the special collection, which has a fixed key instead of a
        /// name from a definition.
        /// </summary>
        public string NameLocaKey => ChapterDefinition?.NameLocaKey ?? "GUI250";
    }

    /// <summary>
    /// Compared with the raw chapter number of a slot, since no chapter definition is looked up for
    /// these slots.
    /// </summary>
    private const int SpecialChapter = -1;

    /// <summary>
    /// The index here is also the page in the scroll, so both have to be filled in the same order.
    /// </summary>
    private readonly List<ChaptersInContainerWrapper> _listOfChaptersInContainer = [];
    private SceneObject _collectionHolder = null!;
    private SnapPageToScroll _collectionSnapToScroll = null!;
    private CollectionDetailBehaviour _collectionDetail = null!;
    private Button _arrowLeftButton = null!,
        _arrowRightButton = null!;
    private Label _chapterText = null!,
        _amountText = null!;
    private Slider _amountBar = null!;
    /// <summary>
    /// Null while the chapters are on view. Otherwise the family that was tapped; the arrows lead
    /// the detail on to others without changing it, so read it for null or not and ask the detail
    /// for the family shown.
    /// </summary>
    private SpiritCollectionSlotId? _selectedCollection;

    // ---- how it looks

    internal static CollectionPageBehaviour Build(UiBuilder ui)
    {
        var page = ui.Object.Add<CollectionPageBehaviour>();
        page._collectionHolder = ui.Box("Chapters", Place.Fill(), holder =>
        {
            page._chapterText = holder.Label("", Styles.Heading, Place.At(104, 26, 420, 56)).Tall(Place.At(100, 20, 296, 56));
            page._amountText = holder
                .Label("", Styles.Strong with { Wraps = false }, Place.TopRight(392, 34, 300, 40), Align.Right)
                .Tall(Place.TopRight(96, 28, 180, 40));
            page._amountBar = holder.Bar(Resource.Lampstones.Bar, Place.TopRight(36, 38, 340, 30)).Tall(Place.At(28, 84, 632, 30));
            // The snapping component goes onto the object of the scroll view itself, which is why
            // Init can find the ScrollView beside it.
            holder
                .Wall("boards", Place.At(20, 96, 1192, 504), wall =>
                    page._collectionSnapToScroll = wall.Scroll(Place.Fill(4), static _ => { }, horizontal: true)
                        .Object.Add<SnapPageToScroll>()
                )
                .Tall(Place.At(16, 124, 656, 1010));
        }).Object;
        ui.Box("Detail", Place.Fill(), detail => page._collectionDetail = CollectionDetailBehaviour.Build(detail));
        // The arrows get no place of their own here, because it depends on level and window shape;
        // PlaceArrows sets it.
        page._arrowLeftButton = ui.Arrow(default, page.GoToPrevPage, left: true);
        page._arrowRightButton = ui.Arrow(default, page.GoToNextPage);
        // One button carries the callback for the window shape, and PlaceArrows moves both.
        page._arrowLeftButton.Tall(default, page.PlaceArrows);
        return page;
    }

    /// <summary>Beside the name of the chapter, or beside the spirit.</summary>
    private void PlaceArrows(bool tall)
    {
        bool isDetail = _selectedCollection != null;
        // Level first, then window shape. In a wide window the chapter level puts the right arrow
        // at 530, just behind the name that runs from 104 to 524.
        float y = isDetail
                ? tall
                    ? 220
                    : 246
                : tall
                    ? 16
                    : 22,
            right = isDetail
                ? tall
                    ? 592
                    : 420
                : tall
                    ? 610
                    : 530;
        _arrowLeftButton.Rect.Set(Place.At(isDetail ? 36 : 28, y, 64, 64));
        _arrowRightButton.Rect.Set(Place.At(right, y, 64, 64));
        var name = _chapterText.Rect;
        // With one chapter there are no arrows, so the name moves left to 38; otherwise it starts
        // at 104, clear of the left arrow that ends at 28 + 64 = 92.
        name.AnchoredPosition = name.AnchoredPosition with { X = _listOfChaptersInContainer.Count > 1 ? 104 : 38 };
    }

    // ---- the chapters

    public void Init(Action onCloseAction)
    {
        // Back to the chapters first, in case the page was left with a family open.
        Select(null);
        var content = ((RectTransform)_collectionSnapToScroll.Transform).Object.Get<ScrollView>()!.Content.Object;
        // The old walls go before new ones are built, and the list is emptied with them, so that
        // pages and entries stay in step.
        content.DestroyChildren();
        _listOfChaptersInContainer.Clear();
        var (definitions, quests) = (Context.GameModelContext.Definitions, Context.GameModelContext.QuestsModelReadOnly);
        var slots = definitions.Get<SpiritCollectionSlotDefinition>();
        // Chapters keep the order of their definitions, and those not active yet are left out.
        foreach (var chapter in definitions.Get<QuestChapterDefinition>())
            if (quests.IsQuestChapterActive(chapter.Id, definitions))
                _listOfChaptersInContainer.Add(new(chapter, [.. slots.Where(s => s.ChapterId == chapter.Id)]));
        // Added last, behind the chapters, and left out when it has no slots.
        if (slots.Where(static s => s.ChapterIdRaw == SpecialChapter).ToArray() is { Length: > 0 } special)
            _listOfChaptersInContainer.Add(new(null, special));
        // Taken once the list is complete, since PagePlace needs the full number for each page.
        int count = _listOfChaptersInContainer.Count;
        content.With(ui =>
        {
            for (int i = 0; i < count; i++)
                CollectionContainerBehaviour.Build(
                    ui,
                    SpiritPieces.PagePlace(i, count),
                    _listOfChaptersInContainer[i].Slots,
                    ShowCollectionDetail
                );
        });
        _collectionSnapToScroll.SetScrollViewActive(count > 1);
        // The handler reads the list by page index, so it is set after the list is filled and
        // before the first target is chosen.
        _collectionSnapToScroll.SetOnPositionChangedHandler(OnSnapToScrollChanged);
        _collectionSnapToScroll.SetUnitCount(count);
        // Opens at the last active chapter, not at the special collection behind it: with three
        // chapters and the special one that is index 2.
        _collectionSnapToScroll.SetTargetIndex(_listOfChaptersInContainer.FindLastIndex(static c => c.ChapterDefinition != null));
        Show(onCloseAction);
    }

    private void OnSnapToScrollChanged(int index)
    {
        var chapter = _listOfChaptersInContainer[index];
        LocalizationBehaviour.Handle(_chapterText, chapter.NameLocaKey);
        // Counts spirits and not families: five families of four with 7 unlocked give 7 of 20 and
        // a bar at .35. A chapter without spirits sets the bar to 0 instead of dividing by zero.
        var spirits = chapter.Slots.SelectMany(s => Context.GameModelContext.Definitions.FamilyOf(s.Id)).ToArray();
        int found = spirits.Count(static s => Context.GameModelContext.SpiritsModelReadOnly.IsSpiritUnlocked(s.Id));
        LocalizationBehaviour.Handle(_amountText, "SPIRITS_BACK", found, spirits.Length);
        _amountBar.Value = spirits.Length == 0 ? 0 : (float)found / spirits.Length;
        RefreshArrows();
    }

    private void RefreshArrows()
    {
        int index = _collectionSnapToScroll.GetTargetIndex();
        bool isDetail = _selectedCollection != null;
        // In the detail both arrows stay, because Move runs round in a circle. The chapters have
        // ends: on the first of three pages the left arrow goes and the right one stays.
        _arrowLeftButton.Object.Active = isDetail || index > 0;
        _arrowRightButton.Object.Active = isDetail || index + 1 < _listOfChaptersInContainer.Count;
        PlaceArrows(WindowShape.IsTall(Host));
    }

    public void GoToNextPage()
    {
        if (_selectedCollection != null)
            _collectionDetail.MoveToNext();
        else
            _collectionSnapToScroll.MoveToNext();
    }

    public void GoToPrevPage()
    {
        if (_selectedCollection != null)
            _collectionDetail.MoveToPrevious();
        else
            _collectionSnapToScroll.MoveToPrevious();
    }

    // ---- one family

    private void ShowCollectionDetail(SpiritCollectionSlotId collectionId, SpiritRarityId? rarityId)
    {
        // Select comes first, since it enables the detail and RefreshArrows reads what it stores.
        Select(collectionId);
        _collectionDetail.Init(collectionId, rarityId);
        RefreshArrows();
    }

    private void Select(SpiritCollectionSlotId? collection)
    {
        // Sets both levels together, so that one is visible and the other is not. The arrows are
        // not renewed here; callers do that afterwards.
        _selectedCollection = collection;
        (_collectionHolder.Active, _collectionDetail.Object.Active) = (collection == null, collection != null);
    }

    /// <summary>From a family back to its chapter, and from there out.</summary>
    public void OnCloseButtonClicked()
    {
        if (_selectedCollection == null)
            Hide();
        else
        {
            Select(null);
            // Called by hand, as the scroll has not moved: spirits may have been gained while the
            // family was open, and the arrows have to go back to their places beside the chapter.
            OnSnapToScrollChanged(_collectionSnapToScroll.GetTargetIndex());
        }
    }
}
