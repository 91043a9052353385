using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Bag;
using Quarrymoor.Ui.Marks;
using Quarrymoor.Ui.Messages;
using Quarrymoor.Ui.Pet;
using Quarrymoor.Ui.Screens;
using Quarrymoor.Ui.Settings;
using Quarrymoor.Ui.Shop;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;
using static Quarrymoor.Ui.Tutorial.TutorialHandBehavior;

namespace Quarrymoor.Ui.Hud;

/// <summary>
/// The bar that a place, the map and the camp have in common: always the same order, so that a thumb finds its way. The screen that the
/// player is on gives its place to the way back, and what the game has not opened yet is not there.
/// </summary>
public sealed class HUDBehaviour : ThornEngineBehavior<PresentationContext>
{
    public Button? MapButton { get; private set; }
    public Button? CampButton { get; private set; }
    public Button? LastLocationButton { get; private set; }
    public Button ShopButton { get; private set; } = null!;
    public Button BagButton { get; private set; } = null!;
    public Button ProfileButton { get; private set; } = null!;
    public Button SettingsButton { get; private set; } = null!;

    internal static HUDBehaviour Build(UiBuilder ui, ScreenEnum here)
    {
        HUDBehaviour hud = null!;
        ui.Box("Bar", Place.Fill(), bar =>
        {
            hud = bar.Object.Add<HUDBehaviour>();
            hud.SettingsButton = bar.Brass(
                "",
                Place.TopRight(12, 14, 64, 64),
                static () => Context.PopupManager.Open<SettingsPopupBehaviour>(),
                "icons/settings"
            );
            hud.SettingsButton.Object.Add<UncoveredBehaviour>();
            bar.Ways(ways => hud.AddWays(ways, here));
        });
        return hud;
    }

    private static void OnDelver()
    {
        if (!Context.GameModelContext.PetModelReadOnly.IsActive)
            Context.PopupManager.Open(new Message("GUI094", "GUI015"));
        else
            Context.PopupManager.Open<PetPopupBehaviour>();
    }

    /// <summary>From the farthest to the one in the corner. The first is there on one screen only, so all others keep their places.</summary>
    private void AddWays(UiBuilder ways, ScreenEnum here)
    {
        if (here == ScreenEnum.InGame)
            LastTileFinderButtonBehaviour.Build(ways);

        ProfileButton = ways.Way("GUI310", "icons/delver", OnDelver);
        ProfileButton.Object.Add<PetButtonBehaviour>();
        MessageBoardButtonBehaviour.Build(ProfileButton);

        ShopButton = ways.Way(
            "GUI309",
            "icons/wagon",
            static () => Context.PopupManager.Open<ShopPopupBehaviour>(),
            UiLockNameEnum.shop_button
        );
        SpecialOfferButtonBehaviour.Build(ShopButton);

        if (here == ScreenEnum.Camp)
            LastLocationButton = WayBack(ways);
        else
            CampButton = ways.CampWay(Context.LoadCamp);

        if (here == ScreenEnum.Map)
            LastLocationButton = WayBack(ways);
        else
            MapButton = ways.Way("GUI306", "icons/map", Context.LoadMap, UiLockNameEnum.map_button)
                .MarksWithHand(GameNotificationTypeEnum.MAP_NEW_LOCATION, HandDirection.Right, HandDirection.Bottom);

        if (here == ScreenEnum.InGame)
        {
            CampButton!.Object.Add<WayBackBehaviour>(static w => w.To = ScreenEnum.Camp);
            MapButton!.Object.Add<WayBackBehaviour>(static w => w.To = ScreenEnum.Map);
        }

        BagButton = ways.Way(
                "GUI308",
                "icons/bag",
                static () => Context.PopupManager.Open<BagPopupBehaviour>(),
                UiLockNameEnum.inventory_button
            )
            .TakesAllFinds();
        SurveyButtonBehaviour.Build(BagButton);
    }

    private static Button WayBack(UiBuilder ways)
    {
        var back = ways.Way("GUI311", "icons/dig", Context.VisitLastLocation);
        back.Object.Add<WayBackBehaviour>();
        return back;
    }
}
