using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Model;
using Quarrymoor.Model.Location;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Popups;
using Quarrymoor.Ui.Settings;
using Quarrymoor.World;
using Quarrymoor.World.Cinematics;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Screens;

namespace Quarrymoor.Ui.Screens;

/// <summary>What lies over a location: where the player is, what they have, and the ways to the other screens.</summary>
public sealed class InGameScreenBehaviour : UIScreenBehaviour
{
    private const float WakingTime = .7f;

    private Tween? _waking;
    private Label _locationNameText = null!;
    private Group _group = null!;

    protected override void OnCreate()
    {
        _group = Object.Get<Group>() ?? Object.Add<Group>();
        Object.With(ui => ScreenPanels.Add(ui.Box("Panels", Place.Fill(), Build).Object));
        RegisterEvent<OnCinematicsUIHideEvent>(OnHide);
        RegisterEvent<LocationModel.LocationModelCreatedEvent>(OnLocation);
    }

    protected override void OnDestroy()
    {
        UnregisterEvent<OnCinematicsUIHideEvent>(OnHide);
        UnregisterEvent<LocationModel.LocationModelCreatedEvent>(OnLocation);
    }

    protected override void OnEnable() => Refresh();

    private void Build(UiBuilder ui)
    {
        _locationNameText = ui.HungSign(88);
        ui.Hud();
        ui.Brass("", Place.TopRight(12, 12, 68, 68), () => Context.PopupManager.Open<SettingsPopupBehaviour>(), "icons/settings");
        ui.Way("GUI310", "icons/delver", 0, () => Context.PopupManager.Open<PetPopupBehaviour>());
        ui.Way("GUI306", "icons/map", 1, Context.LoadMap);
        ui.Way("GUI307", "icons/camp", 2, Context.LoadCamp);
        ui.Way("GUI308", "icons/bag", 3, () => Context.PopupManager.Open<BagPopupBehaviour>()).TakesAllFinds();
        ui.Way("GUI309", "icons/wagon", 4, () => Context.PopupManager.Open<ShopPopupBehaviour>());
    }

    /// <summary>Whoever tapped somebody's words away once too often does not land in the bag that lies below.</summary>
    private void OnHide(OnCinematicsUIHideEvent e)
    {
        _waking?.Kill();
        _group.Interactable = false;
        _group.FadeTo(e.IsUIVisible ? 1 : 0, .2f);
        if (e.IsUIVisible) _waking = Host.Animate(0, 1, WakingTime, static _ => { }, this).Done(() => _group.Interactable = true);
    }

    private void OnLocation(LocationModel.LocationModelCreatedEvent e) => Refresh();

    private void Refresh()
    {
        var model = Context.GameModelContext;
        if (_locationNameText == null || model.GetCurrentLocation() is not { } location) return;
        string? name = model.GetLocationType(location.LocationDefinitionId) == LocationType.DAILY_PUZZLE_CHALLENGE ? "GUI166"
            : model.MapModelReadOnly.GetMapIslandIdByLocationId(location.LocationDefinitionId) is { } island ? model.Definitions.GetMapIslandDefinition(island)?.LocationNameLocaKey : null;
        LocalizationBehaviour.Handle(_locationNameText, name);
    }
}
