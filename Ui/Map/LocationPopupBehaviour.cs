using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Museum;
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
    private Label _title = null!, _questName = null!, _questText = null!, _noQuest = null!;
    private Image _questPicture = null!, _questHolder = null!;
    private LocationProgressBehaviour _locationProgress = null!;
    private FoundCounter _chests = null!, _artifacts = null!;
    private Stack _finds = null!;

    protected override void Build(UiBuilder ui) => ui.Paper(760, 576, null, paper =>
    {
        _questHolder = paper.Piece("card", Place.Top(52, 660, 128), card =>
        {
            _questPicture = card.Part<Image>("Quest", Place.Left(22, 88, 88), static i => (i.KeepAspect, i.Catches) = (true, false));
            _questName = card.Label("", Styles.Strong with { Size = 26, Least = 20 }, Place.Fill(132, 16, 20, 76));
            _questText = card.Label("", Styles.Small with { Wraps = true, Line = 1.08f }, Place.Fill(132, 52, 20, 10), Align.TopLeft);
            _noQuest = card.Text("LOCATION_NO_QUEST", Styles.Story with { Size = 28, Least = 20 }, Place.Fill(30, 10, 30, 14),
                Align.Center);
        }).Tall(Place.Top(52, 576, 128));
        _questHolder.Color = Inks.Leads;
        _locationProgress = paper.IslandProgress(Place.Top(200, 660, 50)).Tall(Place.Top(200, 576, 50));
        Found(paper, Place.At(50, 268, 322, 68), Place.At(40, 268, 280, 68), "icons/chest", "LOCATION_CHESTS", out _chests);
        Found(paper, Place.TopRight(50, 268, 322, 68), Place.TopRight(40, 268, 280, 68), "icons/cabinet", "LOCATION_PARTS", out _artifacts);
        paper.Text("LOCATION_FINDS", Styles.Strong, Place.At(56, 360, 250, 60), Align.Left).Tall(Place.At(44, 360, 220, 60));
        _finds = paper.Row(Place.TopRight(50, 356, 400, 68), 12, static _ => { }, static r => r.Align = Align.Right)
            .Tall(Place.TopRight(40, 356, 320, 68));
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
        ShowQuest(definition.QuestId);
        _locationProgress.Init(_mapIslandId);
        var map = model.MapModelReadOnly;
        Show(_chests, map.GetChestTileProgressCurrent(_mapIslandId), map.GetChestTileProgressTotal(_mapIslandId));
        Show(_artifacts, map.GetArtifactPartTileProgressCurrent(_mapIslandId), map.GetArtifactPartTileProgressTotal(_mapIslandId));
        ShowFinds();
        if (_mapIslandId.Id == 2) Context.EventAggregator.Trigger(new TutorialLocationSecondOpenedEvent());
        if (_mapIslandId.Id == 3) Context.EventAggregator.Trigger(new TutorialLocationThirdOpenedEvent());
    }

    private static void Show(FoundCounter counter, int current, int total)
    {
        counter.Show(current, total);
        counter.Object.Parent!.Active = total > 0;
    }

    private void ShowQuest(QuestId id)
    {
        var model = Context.GameModelContext;
        bool isDone = model.QuestsModelReadOnly.IsQuestCompleted(id);
        _noQuest.Object.Active = isDone;
        foreach (Component part in new Component[] { _questPicture, _questName, _questText }) part.Object.Active = !isDone;
        if (isDone || model.Definitions.GetQuestDefinition(id) is not { } quest) return;
        var step = model.QuestsModelReadOnly.GetQuest(id)?.GetActiveQuestStepId() is { } active
            ? model.Definitions.GetQuestStepDefinition(active)
            : model.Definitions.GetQuestStepDefinitionsByQuestId(id).FirstOrDefault();
        _questPicture.Picture = Host.Get<Assets>().Find<Picture>(quest.QuestSprite);
        LocalizationBehaviour.Handle(_questName, quest.NameLocaKey);
        LocalizationBehaviour.Handle(_questText, step?.HintLocaKey);
    }

    private void ShowFinds()
    {
        foreach (var old in _finds.Object.Children.ToArray()) old.Destroy();
        if (Context.GameModelContext.Definitions.GetMapIslandLootDefinition(_mapIslandId) is not { } loot) return;
        foreach (var find in loot.Payload)
            if (Context.GameModelContext.Definitions.GetMaterialDefinition(find.ItemVo.Value)?.IsShowInInventory() == true)
                _finds.Object.With(row => row.Piece("medal", Place.At(0, 0, 64, 64), medal => Context.AssetManager.SetItemVoSpriteUI(
                    medal.Part<Image>("Find", Place.Center(44, 44), static i => (i.KeepAspect, i.Catches) = (true, false)), find.ItemVo)));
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
