/*
 * Shows the lanterns that can be bought, one page for each act, and keeps signs, arrows and
 * counters in step with the page in view. Build makes the fixed parts once; OnOpenPopup resets
 * what the last visit left, then ShowBoxes rebuilds the pages and ShowLatestPage chooses where to
 * begin. From then on SnapPageToScroll reports movement and UpdateByPage reacts. _pages and
 * _chapters are filled together and share the page index. A payment leads to OnBeginBoxOpen, which
 * takes over with the opening, while Update runs the idle animations and the lesson.
 */
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Utilities;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World.Interface;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Interface.Lists;

namespace Quarrymoor.Ui.Spirits;

/// <summary>
/// The lantern ring: three lanterns for each act that the player has reached, under the name of its chapter. One is paid here; who was in
/// it says the backend, and the lantern shakes until then.
/// </summary>
public sealed partial class SpiritSummoningPopupBehaviour : HousePopup
{
    private const float MinTimeBetweenIdleAnimations = 4,
        MaxTimeBetweenIdleAnimations = 9;

    private SnapPageToScroll _snapPageToScroll = null!;
    private SceneObject _spiritBoxItemsContainer = null!;
    private Label _chapterName = null!,
        _placeInKiln = null!;
    private Button _previousArrowButton = null!,
        _nextArrowButton = null!;
    /// <summary>
    /// Pages from the oldest act to the newest, and on each the lanterns by slot position. The last
    /// entry has to be the newest act, since ShowLatestPage and ScrollToLatestPage count from the
    /// end.
    /// </summary>
    private List<List<SpiritBoxItemBehaviour>> _pages = [];
    /// <summary>
    /// The chapter number of each page, with the same length and order as _pages.
    /// </summary>
    private int[] _chapters = [];
    private float _timeToIdle;

    private static GameModelContext Model => Context.GameModelContext;

    // ---- how it looks

    protected override void Build(UiBuilder ui)
    {
        ui.Page("POPUP_SPIRIT_SUMMONING", OnClosePopup, page => page.Piece("night", Place.At(20, 20, 1192, 584), night =>
                {
                    night.Part<Image>("Stars", Place.Fill(12), i =>
                        (i.Picture, i.Mode, i.Catches) = (night.Picture("kit/stars"), ImageMode.Tiled, false)
                    );
                    var scroll = night.Scroll(Place.Fill(4, 0, 4, 0), static _ => { }, horizontal: true);
                    _snapPageToScroll = scroll.Object.Add<SnapPageToScroll>();
                    // Arrows, chapter name and counters are updated from here and not from the
                    // clicks on the arrows, so dragging the page has the same effect as a click.
                    _snapPageToScroll.SetOnPositionChangedHandler(_ => UpdateByPage());
                    _spiritBoxItemsContainer = scroll.Content.Object;
                    night.Piece("tip", Place.At(24, 20, 0, 44), tip =>
                    {
                        _chapterName = tip.Label("", Styles.Tip with { Wraps = false }, Place.Fill(0, 0, 0, 2), Align.Center);
                        // The sign is placed with a width of 0; SignWidth is given the label, a
                        // limit of 300 and a margin of 40 to work it out from the text.
                        tip.Object.Add<SignWidth>(w => (w.Label, w.Most, w.Margin) = (_chapterName, 300, 40));
                    });
                    night.Piece("tip", Place.TopRight(24, 20, 0, 44), tip =>
                    {
                        _placeInKiln = tip.Label("", Styles.Tip with { Wraps = false }, Place.Fill(0, 0, 0, 2), Align.Center);
                        tip.Object.Add<SignWidth>(w => (w.Label, w.Most, w.Margin) = (_placeInKiln, 266, 28));
                    });
                    _previousArrowButton = night
                        .Arrow(Place.At(16, 212, 64, 64), () => _snapPageToScroll.MoveToPrevious(), left: true)
                        .Tall(Place.At(20, 268, 64, 64));
                    _nextArrowButton = night
                        .Arrow(Place.TopRight(16, 212, 64, 64), () => _snapPageToScroll.MoveToNext())
                        .Tall(Place.TopRight(20, 268, 64, 64));
                    night.Piece("wall-frame", Place.Fill()).Catches = false;
                })
                .Tall(Place.At(16, 16, 656, 1116)));
        Counters = ui.Row(Place.At(16, 16, 600, 56), 16, static _ => { });
        // These two create the debug button, the sequence controller and the animated layer, which
        // OnOpenPopup uses without a check.
        BuildLesson(ui);
        BuildOpening(ui);
    }

    public override void OnOpenPopup()
    {
        base.OnOpenPopup();
        // Sequences are cleared before the overlay goes, because a step left from the last visit
        // would reach for the copy that HideOverlay sets to null.
        _sequenceController.Clear();
        HideOverlay();
        _debugButton.Object.Active = Model.IsDeveloperMode;
        // Must precede ShowLatestPage, which reads the last of the pages built here.
        ShowBoxes();
        _placeInKiln.Text = KilnPlaces.Next(Model);
        SetTimeToIdle();
        ShowLatestPage();
    }

    // ---- the pages

    /// <summary>Lanterns of all acts that the player has reached. A chapter has as many pages as acts, since each fills one.</summary>
    public void ShowBoxes()
    {
        _spiritBoxItemsContainer.DestroyChildren();
        // Grouping keeps the order of the sorted lanterns, so the acts come out ascending and each
        // page lists its lanterns by position.
        var acts = Model
            .Definitions.GetSpiritBoxDefinitionsByAct(Model.QuestsModelReadOnly.GetAct().Id)
            .OrderBy(static b => b.ActIdRaw)
            .ThenBy(static b => b.SlotPosition)
            .GroupBy(static b => b.ActId)
            .ToArray();
        var chapters = acts.Select(static a => Model.Definitions.GetQuestActDefinition(a.Key)!.QuestChapterId).ToArray();
        // Chapters are numbered by their first appearance and not by their id: acts in the
        // chapters 7, 7 and 9 give the distinct list 7, 9 and so the numbers 1, 1, 2.
        var numbered = chapters.Distinct().ToList();
        _chapters = [.. chapters.Select(c => numbered.IndexOf(c) + 1)];
        // Each page takes an equal share of the content: of four pages, the one with index 1
        // reaches from .25 to .5.
        _pages = [.. acts.Select((boxes, i) => BuildPage([.. boxes], SpiritPieces.PagePlace(i, acts.Length)))];
        foreach (var item in _pages.SelectMany(static p => p))
            item.Init(OnBeginBoxOpen);
        // A single page has nowhere to scroll to.
        _snapPageToScroll.SetScrollViewActive(_pages.Count > 1);
        _snapPageToScroll.SetUnitCount(_pages.Count);
    }

    private List<SpiritBoxItemBehaviour> BuildPage(SpiritBoxDefinition[] boxes, Place place)
    {
        var items = new List<SpiritBoxItemBehaviour>();
        // The list is filled inside the callbacks, so they have to run before it is returned.
        _spiritBoxItemsContainer.With(content => content.Box("Page", place, page =>
            {
                page.Image("art/ring-iron", Place.Top(8, 1192, 130)).Tall(Place.Top(46, 656, 72)).Catches = false;
                var lower = page.Image("art/ring-iron", Place.Top(610, 656, 72));
                // The lower ring carries the two outer lanterns of a tall window; in a wide one
                // all hang from the upper ring, and this one is switched off.
                lower.Tall(Place.Top(610, 656, 72), tall => lower.Object.Active = tall).Catches = false;
                foreach (var box in boxes)
                {
                    var (hook, hookWhenTall, card, cardWhenTall) = PlacesOf(box.SlotPosition);
                    page.Image("art/ring-hook", hook).Tall(hookWhenTall).Catches = false;
                    items.Add(SpiritBoxItemBehaviour.Build(page, card, box, isInteractive: true).Tall(cardWhenTall));
                }
            }));
        return items;
    }

    /// <summary>Hook and card; the lantern hangs between them. A tall window has the middle one above the others.</summary>
    private static (Place Hook, Place HookWhenTall, Place Card, Place CardWhenTall) PlacesOf(SpiritSlotPositionEnum position)
    {
        // Side is -1, 0 or 1 and mirrors the distances. On the left of a wide window the card lies
        // at -380 and its hook at -376, since the hook is shifted by 4 on both sides.
        float side = position switch
        {
            SpiritSlotPositionEnum.Left => -1,
            SpiritSlotPositionEnum.Right => 1,
            _ => 0,
        };
        // Measured from the top middle of the page: x from the centre, y downwards, which is why
        // it is negated.
        static Place At(float x, float y, float width, float height) =>
            new(new(.5f, 1), new(.5f, 1), new(.5f, 1), new(x, -y), new(width, height));
        // In a tall window the middle card ends at 382 + 212 = 594, so it clears the outer hooks
        // that begin at 620.
        return side == 0
            ? (At(4, 29, 56, 72), At(4, 48, 56, 72), At(0, 354, 336, 212), At(0, 382, 400, 212))
            : (
                At(380 * side + 4, 64, 56, 72),
                At(164 * side + 4, 620, 56, 72),
                At(380 * side, 354, 336, 212),
                At(164 * side, 882, 300, 212)
            );
    }

    private void UpdateByPage()
    {
        // The page that is being headed for. With three pages, index 0 hides the arrow back and
        // index 2 the arrow on; with one page both are hidden.
        int page = _snapPageToScroll.GetTargetIndex();
        _previousArrowButton.Object.Active = page > 0;
        _nextArrowButton.Object.Active = page < _pages.Count - 1;
        _chapterName.Text = $"{LocalizationProvider.Translate("GUI079")} {_chapters[page].ToRoman()}";
        UpdateResources(_pages[page]);
    }

    /// <summary>What the lanterns of this page cost.</summary>
    private void UpdateResources(List<SpiritBoxItemBehaviour> boxes)
    {
        // Built anew for every page. A material that several lanterns cost gets one counter, and
        // prices that are no material get none.
        Counters.Object.DestroyChildren();
        Counters.Object.With(row =>
        {
            foreach (
                int material in boxes
                    .SelectMany(static b => b.BoxDefinition.Prices!.Value.All)
                    .Where(static i => i.Id == ItemType.Material)
                    .Select(static i => i.Value)
                    .Distinct()
            )
                row.PlayerCounter((MaterialIdEnum)material, LookOf(material));
        });
    }

    internal static Resource LookOf(int material)
    {
        if (material == (int)MaterialIdEnum.COINS)
            return Resource.Tallies;
        if (material == (int)MaterialIdEnum.GEM)
            return Resource.Lampstones;
        // Other materials bring their sprite and colour from the definitions, so the id must be
        // known there.
        var row = Model.Definitions.GetMaterialDefinition(material)!;
        return new(row.MaterialSprite, row.Color, ColorUtils.Lighten(row.Color, .7f));
    }

    /// <summary>The newest page; when there are new lanterns, from the page before, so that they are seen to be new.</summary>
    private void ShowLatestPage()
    {
        // The lanterns of a page share one act, so whichever MaxBy picks names it. There must be
        // at least one page with a lantern, or this throws.
        var newest = _pages[^1].MaxBy(static b => b.BoxDefinition.ActIdRaw)!.BoxDefinition.ActId;
        // Without a remembered act the comparison with null is false, so the page counts as new.
        // With act 4 remembered and 5 the newest it is new; with 5 remembered it is not. A single
        // page never counts as new, as there is none to come from.
        bool isNew = _pages.Count > 1 && !(Model.QuestsModelReadOnly.LatestQuestActIdForSpiritSummoning?.Id >= newest.Id);
        // Of three pages, a new one begins at index 1 and is scrolled to by the sequence below;
        // otherwise index 2 is shown directly.
        _snapPageToScroll.SetTargetIndex(_pages.Count - (isNew ? 2 : 1));
        if (!isNew)
            return;
        _sequenceController.RunOrScheduleSequence(NewChapterUnlocked);
        // Remembers the act, so that the next visit opens on the last page without the scroll.
        Model.Process(new SetLatestQuestActIdForSpiritSummoningInput(newest), GameModelContext.CommandProcessorType.Client);
    }

    public void ScrollToLatestPage() => _snapPageToScroll.SetTargetIndex(_pages.Count - 1);

    // ---- somebody turns over in a lantern now and then

    protected override void Update()
    {
        base.Update();
        ShowLesson();
        _timeToIdle -= Host.Clock.Delta;
        if (_timeToIdle > 0)
            return;
        PlayRandomIdle();
        SetTimeToIdle();
    }

    /// <summary>
    /// NextSingle gives 0 up to but not including 1: .5 makes a pause of 6.5, halfway between 4 and
    /// 9.
    /// </summary>
    public void SetTimeToIdle() =>
        _timeToIdle = float.Lerp(MinTimeBetweenIdleAnimations, MaxTimeBetweenIdleAnimations, Host.Random.NextSingle());

    public void PlayRandomIdle()
    {
        // Update may run while there are no pages, so the count is checked before the index is
        // used; an empty page is passed over too.
        if (_pages.Count > 0 && _pages[_snapPageToScroll.GetTargetIndex()] is { Count: > 0 } boxes)
            boxes[Host.Random.Next(boxes.Count)].PlayIdleAnimation();
    }
}
