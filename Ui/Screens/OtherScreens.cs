using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Map;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Screens;

namespace Quarrymoor.Ui.Screens;

/// <summary>The camp: for now a place to look at, with the ways out of it.</summary>
public sealed class CampScreenBehaviour : UIScreenBehaviour
{
    protected override void OnCreate() => Object.With(ui => ScreenPanels.Add(ui.Box("Panels", Place.Fill(), p =>
    {
        LocalizationBehaviour.Handle(p.HungSign(16), "GUI307");
        p.Way("GUI311", "icons/dig", 3, Context.VisitLastLocation);
        p.Way("GUI306", "icons/map", 4, Context.LoadMap);
    }).Object));
}

/// <summary>The map: the places that the player knows, and the way back to the camp.</summary>
public sealed class MapScreenBehaviour : UIScreenBehaviour
{
    private UiBuilder _places;
    private Image _panel = null!;

    protected override void OnCreate() => Object.With(ui => ScreenPanels.Add(ui.Box("Panels", Place.Fill(), p =>
    {
        LocalizationBehaviour.Handle(p.HungSign(16), "GUI306");
        p.Way("GUI307", "icons/camp", 4, Context.LoadCamp);
        _panel = p.Piece("panel-plain", Place.At(16, 16, 360, 560), panel =>
        {
            panel.Text("GUI312", Styles.Heading, Place.At(32, 24, 296, 40));
            panel.Column(Place.At(24, 80, 312, 460), 12, c => _places = c);
        });
    }).Object));

    /// <summary>Anew at every visit: the way may have become longer.</summary>
    protected override void OnEnable()
    {
        if (Context.GameModelContext.MapModelReadOnly is not { } map) return;
        foreach (var old in _places.Object.Children.ToArray()) old.Destroy();
        var islands = map.GetMapIslandsReadOnlyDatas();
        foreach (var island in islands) Add(island);
        _panel.Rect.Height = 96 + islands.Count * 84;
    }

    private void Add(IMapIslandDataReadOnly island)
    {
        var definitions = Context.GameModelContext.Definitions;
        if (definitions.GetMapIslandDefinition(island.MapIslandDefinitionId) is not { } definition || definitions.GetMapIslandLocationDefinitions(definition.Id) is not [var first, ..]) return;
        var location = Context.GameModelContext.MapModelReadOnly.GetLastVisitedLocationId(definition.Id) ?? first.LocationId;
        _places.Brass("", Place.At(0, 0, 312, 72), () => Context.VisitLocation(location)).Says(definition.LocationNameLocaKey);
    }
}
