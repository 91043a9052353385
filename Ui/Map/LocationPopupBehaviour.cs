using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Quests;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Map;

/// <summary>What the player knows of an island.</summary>
public sealed record IslandInfo(MapIslandId MapIslandId) : IShownBy<LocationPopupBehaviour>;

/// <summary>Who asks for something on an island, how much of it is done, what is still hidden there, and the way to it.</summary>
public sealed class LocationPopupBehaviour : PopupOf<IslandInfo>
{
    public readonly record struct TutorialLocationSecondOpenedEvent : IEvent;

    public readonly record struct TutorialLocationThirdOpenedEvent : IEvent;

    private MapIslandId _mapIslandId = null!;
    private Label _goText = null!,
        _title = null!,
        _noQuestAvailableText = null!;
    private QuestInfoBehaviour _questHolder = null!;
    private LocationProgressBehaviour _locationProgress = null!;
    private FoundCounter _chests = null!,
        _artifacts = null!;
    private FindsRow _finds = null!;

    private Image _sheet = null!;
    private bool _isOverMap;

    /// <summary>Beside its island on the map, which stays in the light.</summary>
    protected override System.Numerics.Vector4 Veil => _isOverMap ? Inks.Dim with { W = .3f } : Inks.Dim;

    protected override void Build(UiBuilder ui)
    {
        _sheet = ui.Paper(760, 576, null, paper =>
        {
            _questHolder = paper
                .QuestCard(Place.Top(52, 660, 116), QuestInfoBehaviour.QuestInfoOpenEnum.QUEST_POPUP)
                .Tall(Place.Top(52, 576, 116));
            _noQuestAvailableText = paper.Text(
                "LOCATION_NO_QUEST",
                Styles.Story with
                {
                    Size = 28,
                    Least = 20,
                },
                Place.Top(52, 576, 116),
                Align.Center
            );
            _locationProgress = paper.IslandProgress(Place.Top(200, 660, 50)).Tall(Place.Top(200, 576, 50));
            paper
                .Row(
                    Place.Top(266, 660, 72),
                    12,
                    hidden =>
                    {
                        _chests = Found(hidden, "icons/chest", "LOCATION_CHESTS");
                        _artifacts = Found(hidden, "icons/cabinet", "LOCATION_PARTS");
                    },
                    static row => row.Align = Align.Center
                )
                .Tall(Place.Top(266, 600, 72));
            _finds = paper.Finds(Place.Top(356, 660, 68)).Tall(Place.Top(356, 576, 68));
            _goText = paper.Brass("LOCATION_GO", Place.Bottom(34, 320, 84), OnGoButtonClick, main: true).Object.GetBelow<Label>()!;
            _title = paper.Sign("", System.Numerics.Vector2.Zero, 560);
            paper.Close(Place.Corner(System.Numerics.Vector2.One, new(32, 32), new(64, 64)), OnClosePopup);
        });
        _sheet.Object.Get<WindowShape>()!.Changed = _ =>
        {
            if (IsVisible)
                StandBesideIsland();
        };
    }

    private static FoundCounter Found(UiBuilder ui, string icon, string key)
    {
        FoundCounter found = null!;
        ui.Piece("inset", Place.At(0, 0, 324, 72), card =>
            {
                found = card.FoundCounter(icon, Place.Left(12, 110, 48), Styles.Strong with { Least = 18 });
                card.Text(key, Styles.Small with { Size = 20, Least = 15 }, Place.Fill(124, 0, 8, 2), Align.Left);
            })
            .Tall(Place.At(0, 0, 294, 72));
        return found;
    }

    protected override void Init(IslandInfo island)
    {
        _mapIslandId = island.MapIslandId;
        StandBesideIsland();
        var model = Context.GameModelContext;
        var definition = model.Definitions.GetMapIslandDefinition(_mapIslandId)!;
        LocalizationBehaviour.Handle(_title, definition.LocationNameLocaKey);
        bool isDone = model.QuestsModelReadOnly.IsQuestCompleted(definition.QuestId);
        (_noQuestAvailableText.Object.Active, _questHolder.Object.Active) = (isDone, !isDone);
        if (!isDone)
            _questHolder.Init(definition.QuestId);
        _locationProgress.Init(_mapIslandId);
        LocalizationBehaviour.Handle(
            _noQuestAvailableText,
            _locationProgress.IsComplete ? "POPUP_LOCATION_COMPLETION" : "LOCATION_NO_QUEST"
        );
        var map = model.MapModelReadOnly;
        Show(_chests, map.GetChestTileProgressCurrent(_mapIslandId), map.GetChestTileProgressTotal(_mapIslandId));
        Show(_artifacts, map.GetArtifactPartTileProgressCurrent(_mapIslandId), map.GetArtifactPartTileProgressTotal(_mapIslandId));
        LocalizationBehaviour.Handle(_goText, IsHere ? "SIGN_READ" : "LOCATION_GO");
        _finds.Show(model.Definitions.GetMapIslandLootDefinition(_mapIslandId)?.Payload, _locationProgress.IsComplete);
        if (_mapIslandId.Id == 2)
            Context.EventAggregator.Trigger(new TutorialLocationSecondOpenedEvent());
        if (_mapIslandId.Id == 3)
            Context.EventAggregator.Trigger(new TutorialLocationThirdOpenedEvent());
    }

    private MapManagerBehaviour? Map => Context.MapManager.ActiveBehaviour is { } behaviour && behaviour.Alive() ? behaviour : null;

    private void StandBesideIsland()
    {
        var map = Map;
        _isOverMap = map != null;
        _sheet.Rect.AnchoredPosition =
            !_isOverMap ? default
            : WindowShape.IsTall(Host) ? new(0, -230)
            : new(210, 0);
        if (map != null && Context.MapManager.GetMapObject(_mapIslandId) is { } at)
            map.MapCamera.LookBeside(at);
    }

    private static void Show(FoundCounter counter, int current, int total)
    {
        counter.Show(current, total);
        counter.Object.Parent!.Active = total > 0;
    }

    private LocationId? Target =>
        Context.GameModelContext.MapModelReadOnly.GetLastVisitedLocationId(_mapIslandId)
        ?? Context.GameModelContext.Definitions.GetMapIslandLocationDefinitions(_mapIslandId).FirstOrDefault()?.LocationId;

    /// <summary>Asked for in the place itself: there is nowhere to go then.</summary>
    private bool IsHere =>
        Context.ScreenManager.ActiveScreen == ScreenEnum.InGame
        && Context.GameModelContext.GetCurrentLocation() is { } location
        && location.LocationDefinitionId == Target;

    private void OnGoButtonClick()
    {
        var model = Context.GameModelContext;
        var target = Target;
        if (target == null)
            return;
        if (IsHere)
        {
            OnClosePopup();
            return;
        }
        if (!model.MayTravelTo(target) && !model.IsDeveloperMode)
        {
            MapLocationBehaviour.SayWhatItWaitsFor(model.Definitions.GetMapIslandDefinition(_mapIslandId)!);
            return;
        }
        Context.PopupManager.CloseAll(); // also what has led here: letters, the cabinet
        PopupQueueBehaviour.Leave(() => Context.VisitLocation(target));
    }

    protected override void OnClose()
    {
        _locationProgress.Deinit();
        if (_isOverMap && Map is { } map && Context.MapManager.GetMapObject(_mapIslandId) is { } island)
            map.MapCamera.LookBackTo(island);
    }
}
