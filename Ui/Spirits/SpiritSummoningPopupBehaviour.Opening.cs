/*
 * Carries the popup from a paid lantern to the spirit that came out of it. OnBeginBoxOpen lays a
 * copy of the lantern over the page and starts OpenBoxSequence, which waits until
 * OnSpiritSummoningDone has filled _summonedSpiritId or the time is up. It then opens the claim
 * popup or gives up. The copy, the id and the animated layer are shared by these steps, and
 * HideOverlay removes the copy and hides the layer. Banners for honours and the scroll to a new
 * chapter go through the same sequence controller.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Model.Achievements;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Spirits;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World.Interface;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Interface.Sequences;

namespace Quarrymoor.Ui.Spirits;

/// <summary>What happens between the payment and the spirit. The wait for the backend has an end, whatever happens.</summary>
public sealed partial class SpiritSummoningPopupBehaviour
{
    private const string NewChapterUnlocked = "NewChapterUnlocked",
        AchievementCompleted = "AchievementCompleted",
        OpenBoxSequence = "OpenBoxSequence";
    /// <summary>
    /// Bounds the wait alone. The fixed delay of 1.5 comes before it, so GiveUp follows about 21.5
    /// after the opening animation starts.
    /// </summary>
    private const float LongestWait = 20;

    private SequenceControllerBehaviour _sequenceController = null!;
    private Group _animatedLayer = null!;
    private SpiritBoxItemBehaviour? _boughtBoxInstance;
    /// <summary>
    /// Null while no answer has come for the lantern being opened.
    /// </summary>
    private SpiritId? _summonedSpiritId;

    private void BuildOpening(UiBuilder ui)
    {
        _animatedLayer = ui.Part<Group>("Opening", Place.Fill(), null, static layer => layer.Fill(Inks.Dim, Place.Fill(-600)));
        var banner = ui.Banner();
        _sequenceController = Object
            .Add<SequenceControllerBehaviour>()
            .Has(NewChapterUnlocked, new SequenceNodeDelay(1), new SequenceNodeCallFunction(_ => ScrollToLatestPage()))
            .Has(AchievementCompleted, banner.Steps(AchievementCompletedNotification.BannerOf, isOnPopup: true))
            .Has(
                OpenBoxSequence,
                new SequenceNodeCallFunction(_ => _boughtBoxInstance!.PlayOpenAnimation()),
                new SequenceNodeDelay(1.5f),
                new SequenceNodeWaitFunction(_ => WasSpiritSummoned, LongestWait),
                // whoever came is seen at once: an honour that waits behind this has time
                new SequenceNodeCallFunction(_ =>
                {
                    // The wait ends by an answer or by its limit, so the outcome has to be checked
                    // again here.
                    if (WasSpiritSummoned)
                        OpenSpiritClaimPopup();
                    else
                        GiveUp();
                }),
                new SequenceNodeDelay(.1f),
                new SequenceNodeWaitFunction(static _ => !Context.PopupManager.IsVisible<SpiritClaimPopupBehaviour>()),
                new SequenceNodeCallFunction(_ =>
                {
                    // After GiveUp the overlay is already gone, so there is nothing left to hide.
                    // The short delay before the wait gives the claim popup time to become
                    // visible; otherwise the wait could end at once.
                    if (WasSpiritSummoned)
                        HideOverlay();
                })
            );
    }

    protected override void OnEnable()
    {
        Context.EventAggregator.Register<AchievementsModel.OnAchievementIncreaseProgressEvent>(OnAchievementProgressIncreased);
        Context.EventAggregator.Register<SpiritsModel.OnSpiritSummoningDoneEvent>(OnSpiritSummoningDone);
        Context.EventAggregator.Register<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
    }

    protected override void OnDisable()
    {
        // Mirrors OnEnable handler by handler, so that enabling again does not register twice.
        // Context may already be null here, hence the question marks.
        Context?.EventAggregator.Unregister<AchievementsModel.OnAchievementIncreaseProgressEvent>(OnAchievementProgressIncreased);
        Context?.EventAggregator.Unregister<SpiritsModel.OnSpiritSummoningDoneEvent>(OnSpiritSummoningDone);
        Context?.EventAggregator.Unregister<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
    }

    private void OnMaterialChanged(MaterialsModel.MaterialChangedEvent _)
    {
        // Goes through all pages, not just the one in view, so a page scrolled to later is up to
        // date.
        foreach (var item in _pages.SelectMany(static p => p))
            item.ShowWhetherItCanBePaid();
    }

    protected override void OnBeforeClose() => Context.EventAggregator.Trigger(new TutorialSummoningSpiritPopupClosedEvent());

    /// <summary>A lantern that is being opened is not left.</summary>
    public override void OnBackButtonPressed()
    {
        // The active layer is the sign that an opening is under way; HideOverlay makes the button
        // work again.
        if (!_animatedLayer.Object.Active)
            OnClosePopup();
    }

    // ---- a lantern was paid

    public void OnBeginBoxOpen(SpiritBoxItemBehaviour boxItem)
    {
        // Clears a copy that may be left over, and forgets the last spirit; with the old id still
        // set, the wait in the sequence would end at once with the wrong one.
        HideOverlay();
        _summonedSpiritId = null;
        _animatedLayer.Object.Active = true;
        var item = (RectTransform)boxItem.Transform;
        // The copy takes over the pivot and size of the lantern and is anchored to the middle. Its
        // real position is set further down, once it exists.
        var place = new Place(new(.5f), new(.5f), item.Pivot, default, item.Size);
        _animatedLayer.Object.With(layer =>
            _boughtBoxInstance = SpiritBoxItemBehaviour.Build(layer, place, boxItem.BoxDefinition, isInteractive: false)
        );
        _boughtBoxInstance!.Object.Name = "AnimatedBox";
        // Lanterns on the pages get OnBeginBoxOpen here; the copy gets no handler, so it cannot
        // start another opening.
        _boughtBoxInstance.Init(null);
        _boughtBoxInstance.PlayHideControlsAnimation();
        _boughtBoxInstance.Transform.Position = item.Position;
        // The copy now lies exactly over the lantern, which is hidden so that it is not seen
        // twice.
        boxItem.HideMainHolder();
        _animatedLayer.Alpha = 0;
        _animatedLayer.FadeTo(1, .2f);
        _sequenceController.RunOrScheduleSequence(OpenBoxSequence);
    }

    private bool WasSpiritSummoned => _summonedSpiritId != null;

    /// <summary>Somebody out of another lantern, paid before the game was closed, is not meant.</summary>
    private void OnSpiritSummoningDone(SpiritsModel.OnSpiritSummoningDoneEvent e)
    {
        // The copy is checked first because its definition is read next. After GiveUp there is no
        // copy, so an answer that comes too late is ignored.
        if (_boughtBoxInstance.Alive() && e.BoxDefinitionId == _boughtBoxInstance.BoxDefinition.Id)
            _summonedSpiritId = e.DefinitionId;
    }

    private void OpenSpiritClaimPopup()
    {
        _boughtBoxInstance!.HideMainHolder(); // the popup shows it with open doors
        // RefreshSpiritBoxes goes along as a callback, so the pages are brought up to date from
        // there.
        Context.PopupManager.Open(new SummonedSpirit(_boughtBoxInstance.BoxDefinition.Id, _summonedSpiritId!, 1, RefreshSpiritBoxes));
    }

    private void GiveUp()
    {
        HideOverlay();
        RefreshSpiritBoxes();
        FloatingNotificationTextProvider.ShowText("SPIRIT_IS_LATE", 4);
    }

    /// <summary>
    /// May be called at any time and repeatedly: without a living copy it just clears the field and
    /// hides the layer.
    /// </summary>
    private void HideOverlay()
    {
        if (_boughtBoxInstance.Alive())
            _boughtBoxInstance.Object.Destroy();
        _boughtBoxInstance = null;
        _animatedLayer.Object.Active = false;
    }

    private void RefreshSpiritBoxes()
    {
        foreach (var item in _pages.SelectMany(static p => p))
            item.Init(OnBeginBoxOpen);
        _placeInKiln.Text = KilnPlaces.Next(Model); // somebody may have moved in
    }

    // ---- an honour on the way

    private void OnAchievementProgressIncreased(AchievementsModel.OnAchievementIncreaseProgressEvent e)
    {
        // Take decides whether this progress deserves a banner; when it says no, nothing is
        // queued.
        if (AchievementCompletedNotification.Take(e.AchievementDefinitionId))
            _sequenceController.RunOrScheduleSequence(
                AchievementCompleted,
                new SequenceData().Add("AchievementId", e.AchievementDefinitionId)
            );
    }
}
