using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Ui.Map;
using Quarrymoor.Ui.Marks;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Screens;

namespace Quarrymoor.Ui.Screens;

/// <summary>The camp, with the ways out of it.</summary>
public sealed class CampScreenBehaviour : UIScreenBehaviour
{
    protected override void OnCreate() => Object.With(ui => ScreenPanels.Add(ui.Box("Panels", Place.Fill(), p =>
    {
        LocalizationBehaviour.Handle(p.HungSign(16), "GUI307");
        p.Ways(ways =>
        {
            ways.Way("GUI311", "icons/dig", Context.VisitLastLocation);
            ways.Way("GUI306", "icons/map", Context.LoadMap, UiLockNameEnum.map_button).Marks(GameNotificationTypeEnum.MAP_NEW_LOCATION);
        });
    }).Object));
}

/// <summary>The map: the islands that the player knows, and the way back to the camp.</summary>
public sealed class MapScreenBehaviour : UIScreenBehaviour
{
    protected override void OnCreate() => Object.With(ui => ScreenPanels.Add(ui.Box("Panels", Place.Fill(), p =>
    {
        p.Box("Islands", Place.Fill(), islands => islands.Object.Add<IslandSigns>());
        LocalizationBehaviour.Handle(p.HungSign(16), "GUI306");
        p.Ways(ways =>
        {
            ways.Way("GUI307", "icons/camp", Context.LoadCamp, UiLockNameEnum.camp_button);
            ways.Way("GUI311", "icons/dig", Context.VisitLastLocation);
        });
        p.Piece("panel-plain", Place.At(16, 16, 224, 64), panel =>
            panel.Text("GUI312", Styles.Heading, Place.Fill(16, 8, 16, 8), Align.Center)).Tall(Place.At(16, 92, 224, 64));
    }).Object));
}
