/*
 * Draws the sign of an open island and answers taps on it. The template builds the pieces, and
 * Init then fills them from the definition and the map model; it has to run before a tap, because
 * the tap reads the definition and the map object. Card, plate and the island itself all end in
 * OnButtonClick, which lets the camera make room and opens the island's sheet shortly after. Stars
 * and remaining tiles are left to LocationProgressBehaviour, which is released in OnDestroy.
 */
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Pet;
using Quarrymoor.Ui.Quests;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Interface.References;
using Quarrymoor.World.Markers;

namespace Quarrymoor.Ui.Map;

/// <summary>The sign of an island: its name, its stars, its chests. A tap on it tells more.</summary>
public sealed class MapLocationMarkerBehaviour : MapSignBehaviour
{
    /// <summary>
    /// Seconds between the start of the camera's glide and the sheet; the glide takes one second,
    /// so the sheet opens halfway through it.
    /// </summary>
    private const float LooksAhead = .5f,
        Width = 178;

    public static readonly Template<MapLocationMarkerBehaviour> Template = new("DynamicTemplates/UI/Markers/MapLocation", static root =>
    {
        var marker = root.Add<MapLocationMarkerBehaviour>();
        marker.Build(new UiBuilder(root));
        return marker;
    });

    private Label _locationText = null!;
    private Image _new = null!,
        _card = null!;
    private QuestInfoBehaviour _quest = null!;
    private LocationProgressBehaviour _locationProgress = null!;
    private FoundCounter _chests = null!;
    private MapIslandDefinition _definition = null!;
    private MapObjectBaseBehaviour _mapObject = null!;

    public MapIslandId MapIslandId => _definition.Id;

    private void Build(UiBuilder ui)
    {
        _card = ui.Piece("card", Place.Center(Width, 46, 0, -35), card =>
        {
            card.Object.Add<Button>(b => (b.Sound, b.Bounces) = ("press", true)).SetClick(OnButtonClick);
            _locationProgress = card.Object.Add<LocationProgressBehaviour>();
            // Stars start at 11, 36, 61 and so on; being 26 wide, neighbours overlap by one.
            _locationProgress.Stars(card, static i => Place.Left(11 + i * 25, 26, 26));
            _chests = card.FoundCounter("icons/chest", Place.Right(6, 84, 36), Styles.Small with { Size = 20 });
            // what the delver still sees there
            _locationProgress.LtfHolder = card.Piece("card", Place.Corner(new(.5f, 0), new(0, -46), new(84, 44)), holder =>
            {
                holder.Icon("icons/delver", Place.Left(6, 34, 34)).WearsItsCoat();
                _locationProgress.LtfCountText = holder.Label("", Styles.Small, Place.Fill(42, 0, 6, 2), Align.Center);
            }).Object;
            _locationProgress.AnimGraphController = _locationProgress.LtfHolder.Add<GraphController>(static g =>
                g.Address = "Animations/LastTiles"
            );
        });
        var plate = ui.NamePlate("", Place.Center(0, 40), OnButtonClick);
        // The plate is built with an empty text and brings its own label, which is fetched here so
        // that Init can put the island's name in it.
        _locationText = plate.Object.GetBelow<Label>()!;
        plate.Object.With(p =>
        {
            _new = p.Mark("!");
            Image picture = null!;
            var medal = p.Piece("medal", Place.Corner(new(0, .5f), new(-40, 0), new(48, 48)), m =>
                picture = m.Part<Image>("Quest", Place.Center(33, 33), static i => (i.KeepAspect, i.Catches) = (true, false))
            );
            _quest = medal.Object.Add<QuestInfoBehaviour>(q => (q.BgImage, q.QuestImage) = (medal, picture));
        });
        // The mark must not catch the finger, or a tap on it would miss the plate.
        _new.Catches = false;
        _new.Rect.AnchoredPosition = new(28, 16); // beside the name
    }

    public void Init(MapIslandDefinition definition, MapObjectBaseBehaviour mapObject)
    {
        (_definition, _mapObject) = (definition, mapObject);
        LocalizationBehaviour.Handle(_locationText, definition.LocationNameLocaKey);
        var map = Context.GameModelContext.MapModelReadOnly;
        _chests.Show(map.GetChestTileProgressCurrent(definition.Id), map.GetChestTileProgressTotal(definition.Id));
        // Comes after Show, since the width depends on whether the chest counter is active: 178
        // with it, 98 without. The narrow card leaves 11 behind a third star, which ends at 11 + 2
        // * 25 + 26 = 87.
        _card.Rect.Width = _chests.Object.Active ? Width : 98;
        // An island without data in the model gives null here, which is not true, so it is marked
        // as new as well.
        _new.Object.Active = map.GetMapIslandReadOnlyData(definition.Id)?.IsVisited != true;
        _locationProgress.Init(definition.Id);
        _quest.Object.Active = MapLocationBehaviour.HasQuest(definition);
        if (_quest.Object.Active)
            _quest.Init(definition.QuestId);
    }

    protected override void OnDestroy() => _locationProgress.Deinit();

    public void OnButtonClick()
    {
        // When a drag has begun on the sign, letting go must not open the sheet; WasDragged stays
        // set until the next press or glide.
        if (_mapObject.Object.GetAbove<MapManagerBehaviour>() is { MapCamera.WasDragged: false } map)
            Start(FocusCameraAndOpenPopup(map));
    }

    private IEnumerator<Wait> FocusCameraAndOpenPopup(MapManagerBehaviour map)
    {
        map.MapCamera.LookBeside(_mapObject);
        yield return Wait.For(LooksAhead);
        // Another popup may have opened during the wait, for instance from a second quick tap;
        // then this one is dropped.
        if (!Context.PopupManager.IsAnyVisibleInstance())
            Context.PopupManager.Open(new IslandInfo(_definition.Id));
    }
}
