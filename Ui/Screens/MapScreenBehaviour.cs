using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Daily;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Daily;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Map;
using Quarrymoor.Ui.Quests;
using Quarrymoor.Ui.Tutorial;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Screens;

namespace Quarrymoor.Ui.Screens;

/// <summary>Over the map: the chapter that is seen, what there is to do, and the ways back.</summary>
public sealed class MapScreenBehaviour : BarScreenBehaviour
{
    private Label _chapterNameText = null!;
    private Stack _tabHolder = null!;

    protected override void OnCreate() => Object.With(ui => ScreenPanels.Add(ui.Box("Panels", Place.Fill(), p =>
                {
                    _chapterNameText = p.HungSign();
                    p.FameCounter(Place.TopRight(16, 92, 200, 56)).Tall(Place.TopRight(92, 18, 200, 56));
                    HUDBehaviour.Build(p, ScreenType);
                    p.Piece("panel-plain", Place.At(16, 16, 224, 64), panel =>
                            panel.Text("GUI312", Styles.Heading, Place.Fill(16, 8, 16, 8), Align.Center)
                        )
                        .Tall(Place.At(16, 92, 224, 64));
                    _tabHolder = p.Column(Place.At(16, 92, 288, 500), 10, static _ => { }).Tall(Place.At(16, 168, 288, 500));
                }).Object));

    private void OnQuestActiveChanged(QuestsModel.QuestActiveChangedEvent _) => RefreshTabs();

    private void OnDailyPuzzleChallengeChanged(DailyPuzzleChallengesModel.OnDailyPuzzleChallengeChangedEvent _) => RefreshTabs();

    /// <summary>A card for each quest that can be played, and for each puzzle of the day that is still there.</summary>
    public void RefreshTabs()
    {
        if (_tabHolder == null || Context.GameModelContext is not { } model)
            return;
        ClearTabs();
        _tabHolder.Object.With(tabs =>
        {
            foreach (var quest in model.QuestsModelReadOnly.GetAllAvailableQuestIds())
                if (model.TutorialModelReadOnly.AreTutorialStepsCompletedForQuestId(quest))
                    tabs.QuestOfMap(Place.At(0, 0, 264, 76)).Init(quest);
            foreach (var puzzle in model.DailyPuzzleChallengesModelReadOnly.GetAllDPCs())
                if (puzzle.ExpireAt > Context.ServerTime)
                    tabs.PuzzleOfMap(Place.At(0, 0, 264, 76)).Init(puzzle.ChallengeDefinitionId);
        });
    }

    protected override void OnEnable()
    {
        RefreshTabs();
        RegisterEvent<QuestsModel.QuestActiveChangedEvent>(OnQuestActiveChanged);
        RegisterEvent<DailyPuzzleChallengesModel.OnDailyPuzzleChallengeChangedEvent>(OnDailyPuzzleChallengeChanged);
        Context.MapManager.ChapterChanged += UpdateChapterName;
        if (
            _chapterNameText != null
            && Context.GameModelContext is { } model
            && model.Definitions.GetQuestActDefinition(model.QuestsModelReadOnly.GetAct().Id)?.QuestChapterId is { } chapter
        )
            UpdateChapterName(chapter);
    }

    protected override void OnDisable()
    {
        UnregisterEvent<QuestsModel.QuestActiveChangedEvent>(OnQuestActiveChanged);
        UnregisterEvent<DailyPuzzleChallengesModel.OnDailyPuzzleChallengeChangedEvent>(OnDailyPuzzleChallengeChanged);
        if (Context != null)
            Context.MapManager.ChapterChanged -= UpdateChapterName;
        ClearTabs();
    }

    private void ClearTabs() => _tabHolder.Object.DestroyChildren();

    /// <summary>It follows the camera.</summary>
    public void UpdateChapterName(QuestChapterId chapter) =>
        LocalizationBehaviour.Handle(
            _chapterNameText,
            Context.GameModelContext.Definitions.GetQuestChapterDefinition(chapter)?.NameLocaKey
        );
}
