/*
 * Shows the museum slots of one chapter as a scrolling row or column of cards, and turns between
 * the active chapters. ShowChapter has to run before the list is used: it fills the chapter list
 * and picks the index, on which CurrentChapter depends. Turning moves that index, and
 * UpdateArtifactsList then replaces the cards and sets the page buttons to match it.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Museum;

/// <summary>
/// The artifacts of a chapter beside one another on the shelf. Chapters that the player has not reached stay in the dark.
/// </summary>
public sealed class ArtifactsListHolderBehaviour : ThornEngineBehavior<PresentationContext>
{
    private ScrollView _scrollView = null!;
    private Grid _cards = null!;
    private Button _nextChapterButton = null!,
        _prevChapterButton = null!;
    private Label _chaptersText = null!;
    private Action<MuseumSlotId> _openDetailScreen = null!;
    private List<QuestChapterDefinition> _activeChapters = [];
    private int _currentChapterIndex;

    /// <summary>
    /// Throws as long as the chapter list is empty, as it is before ShowChapter.
    /// </summary>
    public QuestChapterDefinition CurrentChapter => _activeChapters[_currentChapterIndex];

    internal static ArtifactsListHolderBehaviour Build(UiBuilder ui, Action<MuseumSlotId> openDetailScreen)
    {
        var list = ui.Object.Add<ArtifactsListHolderBehaviour>(l => l._openDetailScreen = openDetailScreen);
        ui.Vitrine(
            Place.Fill(24),
            vitrine =>
            {
                RectTransform reflection = null!;
                vitrine.Box("Glass", Place.Fill(26, 26, 26, 106), glass =>
                {
                    glass.Object.Add<Mask>();
                    // The panes reach 120 beyond the glass on both sides. That spare width is what
                    // the parallax moves through, and the mask cuts off whatever sticks out.
                    reflection = glass.Panes(Place.Fill(-120, 0, -120, 0), 3);
                    list._scrollView = glass.Scroll(
                        Place.Fill(),
                        content =>
                            list._cards = content.Object.Add<Grid>(static g =>
                            {
                                g.Cell = new(400, 444);
                                g.Spacing = new(40, 8);
                                g.Padding = new(40, 0, 40, 0);
                                g.FitsWidth = true;
                                g.FitsHeight = true;
                            }),
                        horizontal: true
                    );
                });
                // Comes after the glass is built, because the scroll view is read here and would
                // still be null before.
                reflection.Object.Add<MuseumBackgroundParallaxBehaviour>(p => p.ScrollView = list._scrollView);
                list._scrollView.Tall(Place.Fill(), tall =>
                {
                    list._scrollView.Horizontal = !tall;
                    list._scrollView.Vertical = tall;
                    // One column stacks the cards for vertical scrolling. With 99 columns, up to
                    // 99 cards stay in a single row for horizontal scrolling.
                    list._cards.Columns = tall ? 1 : 99;
                    list._cards.Padding = tall ? new(94, 12, 94, 12) : new(40, 0, 40, 0);
                    list._cards.Ask();
                });
            },
            shelf =>
                (list._prevChapterButton, list._chaptersText, list._nextChapterButton) = shelf.Pages(
                    list.OnPrevChapterClick,
                    list.OnNextChapterClick,
                    420
                )
        );
        return list;
    }

    /// <summary>The shelf where the story is now.</summary>
    public void ShowChapter()
    {
        var (quests, definitions) = (Context.GameModelContext.QuestsModelReadOnly, Context.GameModelContext.Definitions);
        // A snapshot: a chapter that becomes active later joins the pages only at the next
        // ShowChapter.
        _activeChapters = [.. definitions.Get<QuestChapterDefinition>().Where(c => quests.IsQuestChapterActive(c.Id, definitions))];
        var chapter = quests.GetAct().GetDefinition()?.QuestChapterId;
        // FindIndex gives -1 when there is no current act definition or its chapter is not among
        // the active ones. Max turns that into 0, the first chapter, while an index such as 2
        // stays as it is.
        _currentChapterIndex = Math.Max(0, _activeChapters.FindIndex(c => c.Id == chapter));
        UpdateArtifactsList();
    }

    public void UpdateArtifactsList()
    {
        // The cards are thrown away and not updated, so each new one reads the current counts as
        // it is built.
        _cards.Object.DestroyChildren();
        _cards.Object.With(list =>
        {
            foreach (var slot in Context.GameModelContext.Definitions.MuseumSlotsOf(CurrentChapter.Id))
                ArtifactSlotBehaviour.Build(list, slot, _openDetailScreen);
        });
        (_prevChapterButton.Interactable, _nextChapterButton.Interactable) = (
            _currentChapterIndex > 0,
            _currentChapterIndex < _activeChapters.Count - 1
        );
        LocalizationBehaviour.Handle(_chaptersText, CurrentChapter.NameLocaKey);
        // Both axes are set because the list scrolls along X when wide and along Y when tall.
        _scrollView.Position = new(0, 1);
    }

    public void OnPrevChapterClick() => Turn(-1);

    public void OnNextChapterClick() => Turn(1);

    private void Turn(int by)
    {
        // No range check here: the buttons are not interactable at the ends, and that keeps the
        // index valid. Any other caller must check first, as turning back from 0 gives -1 and
        // CurrentChapter throws.
        _currentChapterIndex += by;
        UpdateArtifactsList();
    }
}

/// <summary>
/// Slots with an equal Order keep the sequence of the definitions, since OrderBy is stable.
/// </summary>
internal static class MuseumSlots
{
    /// <summary>As they stand on the shelf.</summary>
    public static List<MuseumSlotDefinition> MuseumSlotsOf(this GameDefinitions definitions, QuestChapterId chapter) =>
        [.. definitions.Get<MuseumSlotDefinition>().Where(s => s.QuestChapterId == chapter).OrderBy(static s => s.Order)];
}
