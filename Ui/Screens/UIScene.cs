using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Tracking;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Character;
using Quarrymoor.Ui.Daily;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Markers;
using Quarrymoor.Ui.Marks;
using Quarrymoor.Ui.Notifications;
using Quarrymoor.Ui.Popups;
using Quarrymoor.Ui.Shop;
using Quarrymoor.Ui.Shows;
using Quarrymoor.Ui.Workshop;
using Quarrymoor.World;
using Quarrymoor.World.Cinematics;
using Quarrymoor.World.Interface;
using Quarrymoor.World.Popups;
using Quarrymoor.World.Screens;

namespace Quarrymoor.Ui.Screens;

/// <summary>Everything that lies over the 3D picture, from below to above. It stays while the scenes below it change.</summary>
public static class UIScene
{
    public const int Marks = 5,
        Hud = 10,
        Strips = 12,
        Popups = 20,
        Finds = 30,
        Notices = 40,
        Tools = 60;

    public static void Build(SceneObject root)
    {
        root.Add<LootFloatManagerBehaviour>();
        root.AddMarkers();
        root.AddCanvas("Screens", Hud, ui =>
        {
            Screen<ScreenBaseBehaviour>(ui, ScreenEnum.Empty);
            Screen<InGameScreenBehaviour>(ui, ScreenEnum.InGame);
            Screen<CampScreenBehaviour>(ui, ScreenEnum.Camp);
            Screen<MapScreenBehaviour>(ui, ScreenEnum.Map);
            Screen<CharacterCreationScreen>(ui, ScreenEnum.CharacterCreation);
            ui.Object.Add<ScreensBaseBehaviour>();
            ui.Object.Add<CanvasScaleFactor>();
        });
        root.AddCanvas("Cinematics", Strips, ui =>
        {
            ui.Box("Lock", Place.Fill()).Object.Add<CinematicsLockControlBehaviour>();
            ui.Box("Strips", Place.Fill()).Object.Add<CinematicsStripesBehaviour>();
            ui.Box("Fade", Place.Fill()).Object.Add<CinematicsFadeBehaviour>();
        });
        root.AddCanvas("Popups", Popups, ui =>
        {
            ui.Object.Add<PopupQueueBehaviour>();
            ui.Object.Add<PopupParentBehaviour>();
        });
        root.AddCanvas("Notices", Notices, ui =>
        {
            ui.Box("Connection", Place.Fill()).Object.Add<ConnectionLostWarningBehaviour>();
            ui.Box("Floating text", Place.Fill()).Object.Add<FloatingNotificationTextBehaviour>();
        });
        root.Add<FpsLoggerBehaviour>();
        root.Add<WorkshopBehaviour>();
        root.Add<EnergyGenerationManagerBehaviour>();
        root.Add<PushNotificationsBehavior>();
        root.Add<AdManagerBehaviour>();
        root.Add<PaymentManagerBehaviour>();
        root.Add<NewDayBehaviour>();
        root.Add<LaboratorySlotManagerBehaviour>();
        root.Add<GameNotificationsManagerBehaviour>();
        _ = ThornEngineBehavior<PresentationContext>.Context.AutoPopupManager;
        LocationPopups.AddTo(ThornEngineBehavior<PresentationContext>.Context);
    }

    private static void Screen<T>(UiBuilder ui, ScreenEnum type)
        where T : ScreenBaseBehaviour, new() => ui.Part<T>(type.ToString(), Place.Fill(), s => s.ScreenType = type).Object.Active = false;
}
