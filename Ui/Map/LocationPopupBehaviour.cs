using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Museum;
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
    private Label _title = null!, _noQuestAvailableText = null!;
    private QuestInfoBehaviour _questHolder = null!;
    private LocationProgressBehaviour _locationProgress = null!;
    private FoundCounter _chests = null!, _artifacts = null!;
    private FindsRow _finds = null!;

    protected override void Build(UiBuilder ui) => ui.Paper(760, 576, null, paper =>
    {
        _questHolder = paper.QuestCard(Place.Top(52, 660, 116), QuestInfoBehaviour.QuestInfoOpenEnum.QUEST_POPUP)
            .Tall(Place.Top(52, 576, 116));
        _noQuestAvailableText =
            paper.Text("LOCATION_NO_QUEST", Styles.Story with { Size = 28, Least = 20 }, Place.Top(52, 576, 116), Align.Center);
        _locationProgress = paper.IslandProgress(Place.Top(200, 660, 50)).Tall(Place.Top(200, 576, 50));
        Found(paper, Place.At(50, 268, 322, 68), Place.At(40, 268, 280, 68), "icons/chest", "LOCATION_CHESTS", out _chests);
        Found(paper, Place.TopRight(50, 268, 322, 68), Place.TopRight(40, 268, 280, 68), "icons/cabinet", "LOCATION_PARTS", out _artifacts);
        _finds = paper.Finds(Place.Top(356, 660, 68)).Tall(Place.Top(356, 576, 68));
        paper.Brass("LOCATION_GO", Place.Bottom(34, 320, 84), OnGoButtonClick, main: true);
        _title = paper.Sign("", System.Numerics.Vector2.Zero, 560);
        paper.Close(Place.Corner(System.Numerics.Vector2.One, new(32, 32), new(64, 64)), OnClosePopup);
    });

    private static void Found(UiBuilder ui, in Place wide, in Place tall, string icon, string key, out FoundCounter counter)
    {
        FoundCounter found = null!;
        ui.Piece("inset", wide, card =>
        {
            found = card.FoundCounter(icon, Place.Left(18, 130, 48), Styles.Strong);
            card.Text(key, Styles.Small, Place.Fill(150, 0, 14, 2), Align.Left);
        }).Tall(tall);
        counter = found;
    }

    protected override void Init(IslandInfo island)
    {
        _mapIslandId = island.MapIslandId;
        var model = Context.GameModelContext;
        var definition = model.Definitions.GetMapIslandDefinition(_mapIslandId)!;
        LocalizationBehaviour.Handle(_title, definition.LocationNameLocaKey);
        bool isDone = model.QuestsModelReadOnly.IsQuestCompleted(definition.QuestId);
        (_noQuestAvailableText.Object.Active, _questHolder.Object.Active) = (isDone, !isDone);
        if (!isDone) _questHolder.Init(definition.QuestId);
        _locationProgress.Init(_mapIslandId);
        var map = model.MapModelReadOnly;
        Show(_chests, map.GetChestTileProgressCurrent(_mapIslandId), map.GetChestTileProgressTotal(_mapIslandId));
        Show(_artifacts, map.GetArtifactPartTileProgressCurrent(_mapIslandId), map.GetArtifactPartTileProgressTotal(_mapIslandId));
        _finds.Show(model.Definitions.GetMapIslandLootDefinition(_mapIslandId)?.Payload);
        if (_mapIslandId.Id == 2) Context.EventAggregator.Trigger(new TutorialLocationSecondOpenedEvent());
        if (_mapIslandId.Id == 3) Context.EventAggregator.Trigger(new TutorialLocationThirdOpenedEvent());
    }

    private static void Show(FoundCounter counter, int current, int total)
    {
        counter.Show(current, total);
        counter.Object.Parent!.Active = total > 0;
    }

    private void OnGoButtonClick()
    {
        var model = Context.GameModelContext;
        var target = model.MapModelReadOnly.GetLastVisitedLocationId(_mapIslandId)
            ?? model.Definitions.GetMapIslandLocationDefinitions(_mapIslandId).FirstOrDefault()?.LocationId;
        if (target == null) return;
        Context.VisitLocation(target);
        OnClosePopup();
        Context.PopupManager.Close<MuseumPopupBehaviour>();
    }

    protected override void OnClose() => _locationProgress.Deinit();
}
