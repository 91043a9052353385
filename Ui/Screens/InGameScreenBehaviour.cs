using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Daily;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Locks;
using Quarrymoor.Ui.Map;
using Quarrymoor.Ui.Marks;
using Quarrymoor.Ui.Pet;
using Quarrymoor.Ui.Quests;
using Quarrymoor.Ui.Shop;
using Quarrymoor.Ui.Tutorial;
using Quarrymoor.World.Interface;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;
using static Quarrymoor.Ui.Tutorial.TutorialHandBehavior;

namespace Quarrymoor.Ui.Screens;

/// <summary>What lies over a location: where the player is, what they have, and the ways to the other screens.</summary>
public sealed class InGameScreenBehaviour : BarScreenBehaviour
{
    private Label _locationNameText = null!;
    private LocationProgressBehaviour _locationProgress = null!;
    private PuzzleTimeBehaviour _dailyPuzzleTimer = null!;
    private InGameScreenQuestHolderBehaviour _quests = null!;

    protected override void OnCreate()
    {
        var group = Object.Get<Group>() ?? Object.Add<Group>();
        Object.Add<HideOnCinematicsBahaviour>(h =>
            (h.HideType, h.CanvasGroup) = (HideOnCinematicsBahaviour.HideOnCinematicsType.CANVAS_GROUP, group)
        );
        Object.With(ui => ScreenPanels.Add(ui.Box("Panels", Place.Fill(), Build).Object));
        RegisterEvent<LocationModel.LocationModelCreatedEvent>(OnLocation);
    }

    protected override void OnDestroy() => UnregisterEvent<LocationModel.LocationModelCreatedEvent>(OnLocation);

    protected override void OnEnable() => Refresh();

    private void Build(UiBuilder ui)
    {
        _locationNameText = ui.HungSign();
        _locationProgress = ui.SmallIslandProgress(Overlay.Stars.Wide).Tall(Overlay.Stars.Tall);
        _locationProgress.Object.Add<UILockBehaviour>(l => l.UiLockName = UiLockNameEnum.location_bar);
        _locationProgress.Object.With(bar =>
            bar.Target(Place.Fill(-6)).Object.Add<Button>(static b => b.Sound = "press").SetClick(OpenIsland)
        );
        _locationProgress.Object.Add<WaitingRewardBehaviour>();
        _locationNameText.Transform.Parent!.Object.Add<Button>(static b => (b.Sound, b.Bounces) = ("press", true)).SetClick(OpenIsland);
        _dailyPuzzleTimer = ui.PuzzleTime(Place.TopRight(12, 92, 372, 64)).Tall(Place.Top(304, 372, 64));
        _dailyPuzzleTimer.Object.Active = false;
        QuestStepHolderBehaviour panel = null!;
        ui.Hud(below => panel = below.QuestPanel());
        PetOffscreenIndicatorBehaviour.Build(ui);
        var banner = ui.Banner();
        _quests = ui.Object.Add<InGameScreenQuestHolderBehaviour>(h => (h.QuestStepHolder, h.Banner) = (panel, banner));
        HUDBehaviour.Build(ui, ScreenType);
    }

    private void OnLocation(LocationModel.LocationModelCreatedEvent e) => Refresh();

    /// <summary>
    /// What the player has won, else what the stars stand for, and what is still hidden here. The puzzle of the day is on no island.
    /// </summary>
    private static void OpenIsland()
    {
        if (
            !PopupQueueBehaviour.OpenNow(PopupQueueBehaviour.LocationCompletionPopupPriority)
            && Island(Context.GameModelContext) is { } island
        )
            Context.PopupManager.Open(new IslandInfo(island));
    }

    private static MapIslandId? Island(GameModelContext model) =>
        model.GetCurrentLocation() is not { } location
        || model.GetLocationType(location.LocationDefinitionId) == LocationType.DAILY_PUZZLE_CHALLENGE
            ? null
            : model.MapModelReadOnly.GetMapIslandIdByLocationId(location.LocationDefinitionId);

    private void Refresh()
    {
        var model = Context.GameModelContext;
        if (_locationNameText == null || model.GetCurrentLocation() is not { } location)
            return;
        var present = Island(model);
        _locationProgress.Object.SetActive(present != null, "no island");
        if (present != null)
            _locationProgress.Init(present);
        _dailyPuzzleTimer.Init(
            model.Definitions.GetDailyPuzzleChallengeLocationDefinitionByLocationId(location.LocationDefinitionId)?.DailyPuzzleChallengeId
        );
        string? name =
            model.GetLocationType(location.LocationDefinitionId) == LocationType.DAILY_PUZZLE_CHALLENGE ? "GUI166"
            : present != null ? model.Definitions.GetMapIslandDefinition(present)?.LocationNameLocaKey
            : null;
        _locationNameText.Transform.Parent!.Object.Active = name != null; // a sign without a name does not hang
        LocalizationBehaviour.Handle(_locationNameText, name);
    }
}
