/*
 * Wires the developer panel to the running game: read-outs follow events, buttons change the game
 * or its settings. OnStart folds the sub-panels, registers the handlers and then reads the present
 * state once; OnDestroy takes the same handlers off again. Some buttons send an input through
 * Game.Process to the client or the server side, others call a manager directly. Ghost walk and
 * speed are recoloured when the game's own state is read again, not by the click. Typed location
 * ids go through Wanted before anything is loaded or reset.
 */
using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Model;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Player;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Locks;
using Quarrymoor.Ui.Map;
using Quarrymoor.World;
using Quarrymoor.World.Settings;
using Quarrymoor.World.Workshop;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Ui.Workshop;

/// <summary>
/// Buttons and read-outs over the running game, for developers and testers only: where one is, what it has cost, and short ways to
/// everywhere. What its buttons do stands here, how it looks in the other half.
/// </summary>
public sealed partial class DebugPanel : ThornEngineBehavior<PresentationContext>
{
    private readonly Dictionary<string, int> _energyCost = [];

    private static GameModelContext Game => Context.GameModelContext;
    /// <summary>
    /// Null when no place is loaded or the current one is of another type, so its users test for
    /// that before they go on.
    /// </summary>
    private static LocationModel? Location => Game.GetCurrentLocation() as LocationModel;

    protected override void OnStart()
    {
        foreach (var (button, panel) in Panels)
        {
            button.SetClick(() =>
            {
                panel.Active = !panel.Active;
                button.SetButtonOn(panel.Active);
            });
            panel.Active = false;
            button.SetButtonOn(false);
        }
        _fingerCursorButton.SetButtonOn(Host.Get<FingerCursor>().IsEnabled);
        UnlockUiButton.SetButtonOn(Context.UiLockManager.DEBUG_IS_ALL_UI_UNLOCKED);
        RegisterEvent<DebugPanelMousePositionEvent>(ShowMouse);
        RegisterEvent<DebugPanelCameraPositionEvent>(ShowCamera);
        RegisterEvent<PlayerModel.PlayerLocationChangedEvent>(OnPlayerLocationChanged);
        RegisterEvent<LocationModel.LocationModelInitializedEvent>(OnLocationInitialized);
        RegisterEvent<SettingsManager.OnDebugPropsChangedEvent>(OnDebugPropsChanged);
        RegisterEvent<LocationModel.LocationModelActorChangedEvent>(OnActorChanged);
        RegisterEvent<MaterialsModel.DEBUG_EnergyCostChanged>(OnEnergyCostChanged);
        // The handlers above report only what changes from here on; what stands already has to be
        // read once, or texts and colours would wait for the first event.
        SetLocationDescription();
        RefreshEnergyCost();
        UpdateDebugProps();
        RefreshGhostWalkButton();
    }

    /// <summary>
    /// Mirrors the registrations in OnStart one for one; a handler added there has to be taken off
    /// here too, or it stays registered after the panel is gone.
    /// </summary>
    protected override void OnDestroy()
    {
        UnregisterEvent<DebugPanelMousePositionEvent>(ShowMouse);
        UnregisterEvent<DebugPanelCameraPositionEvent>(ShowCamera);
        UnregisterEvent<PlayerModel.PlayerLocationChangedEvent>(OnPlayerLocationChanged);
        UnregisterEvent<LocationModel.LocationModelInitializedEvent>(OnLocationInitialized);
        UnregisterEvent<SettingsManager.OnDebugPropsChangedEvent>(OnDebugPropsChanged);
        UnregisterEvent<LocationModel.LocationModelActorChangedEvent>(OnActorChanged);
        UnregisterEvent<MaterialsModel.DEBUG_EnergyCostChanged>(OnEnergyCostChanged);
    }

    // ---- what is shown

    private void ShowMouse(DebugPanelMousePositionEvent e) =>
        MousePositionText.Text = $"Mouse: X:{e.HitGridPosition.X}, Y:{e.HitGridPosition.Y / 100f:0.00}, Z:{e.HitGridPosition.Z}";

    private void ShowCamera(DebugPanelCameraPositionEvent e) =>
        CameraPositionText.Text = $"Cam: X:{e.Position.X:0.00}, Y:{e.Position.Y:0.00}, Z:{e.Position.Z:0.00}";

    private void OnPlayerLocationChanged(PlayerModel.PlayerLocationChangedEvent e) => ShowLocation();

    /// <summary>The same one, too: it was set back.</summary>
    private void OnLocationInitialized(LocationModel.LocationModelInitializedEvent e) => ShowLocation();

    private void ShowLocation()
    {
        SetLocationDescription();
        RefreshGhostWalkButton();
    }

    private void OnActorChanged(LocationModel.LocationModelActorChangedEvent e) => RefreshGhostWalkButton();

    private void OnDebugPropsChanged(SettingsManager.OnDebugPropsChangedEvent e) => UpdateDebugProps();

    private void OnEnergyCostChanged(MaterialsModel.DEBUG_EnergyCostChanged e) => RefreshEnergyCost();

    private void SetLocationDescription()
    {
        var id = Game.PlayerModelReadOnly.LastVisitedLocationDefinitionId;
        string? told =
            id == null ? null : Game.Definitions.GetMapIslandLocationDefinitionByLocationId(id, findReplacedLocation: true)?.Description;
        // No id gives a dash, an id without a description stands alone, and otherwise the
        // description comes first with the id on the next line.
        DescriptionLocationText.Text =
            id == null ? "-"
            : string.IsNullOrEmpty(told) ? id.Id
            : $"{told}\n{id.Id}";
        ExportTime.Text = $"Exported: {Location?.LocationDefinitions?.GetLocationDefinition().ExportedTime}";
    }

    /// <summary>
    /// Adds up from the model anew each time, so the kept dictionary is emptied first. With Drag at
    /// 3 and two interaction sources at 2 and 4 it shows Drag: 3, Interaction: 6 and All: 9.
    /// Sources that GroupOf does not know are missing from All as well, since that sums the groups.
    /// </summary>
    private void RefreshEnergyCost()
    {
        _energyCost.Clear();
        foreach (var (source, energy) in Game.MaterialsModelReadOnly.Get_DEBUG_EnergyCosts())
            if (GroupOf(source) is { } group)
                _energyCost[group] = _energyCost.GetValueOrDefault(group) + energy;
        EnergyCostsText.Text =
            string.Concat(_energyCost.Select(static c => $"{c.Key}: {c.Value}\n")) + $"All: {_energyCost.Values.Sum()}\n";
    }

    /// <summary>
    /// The range arm compares the numbers behind the names: whatever lies between the lever and the
    /// push button in the enum counts as an interaction. Moving or inserting members there changes
    /// the sums. Null means that the source is not counted.
    /// </summary>
    private static string? GroupOf(MaterialsSourceTypeEnum source) =>
        source switch
        {
            MaterialsSourceTypeEnum.INTERACTION_PRICE_DESTROY_TILE => "Destroy Tile",
            MaterialsSourceTypeEnum.INTERACTION_PRICE_DRAG => "Drag",
            MaterialsSourceTypeEnum.INTERACTION_PRICE_DRAG_ROTATE => "Rotate",
            >= MaterialsSourceTypeEnum.INTERACTION_PRICE_LEVER_ENABLE and <= MaterialsSourceTypeEnum.INTERACTION_PRICE_BUTTON_PUSH =>
                "Interaction",
            _ => null,
        };

    private static bool IsGhostWalkEnabled =>
        Location is { LocationDefinitions: not null } location
        && location.GetPlayerActorModelReadOnly()?.SessionData.IsGhostWalkEnabled == true;

    private void RefreshGhostWalkButton() => _ghostWalkButton.SetButtonOn(IsGhostWalkEnabled);

    private void UpdateDebugProps() => _speedUpButton.SetButtonOn(Context.SettingsManager.DebugSpeedUp);

    // ---- what the buttons do

    private static void ResetEnergyCost() => Game.Process(new DEBUG_ResetEnergyCostInput(), GameModelContext.CommandProcessorType.Client);

    private void ResetPrefs()
    {
        EnergyCounterBehaviour.ResetMaxEnergyValue(Context);
        ResetPrefsButton.SetButtonOn(true);
    }

    /// <summary>Green when every picture that was asked for so far is there; the log names those that are not.</summary>
    private void CheckSprites()
    {
        var missing = Host.Get<Assets>().Missing.Where(static m => m.StartsWith(nameof(Picture), StringComparison.Ordinal)).ToArray();
        CheckSpritesButton.SetButtonOn(missing.Length == 0);
        Log.Warning(missing.Length == 0 ? "No picture is missing." : $"Missing pictures: {string.Join(", ", missing)}");
    }

    /// <summary>
    /// Goes one way: it sets the flag and does not take it back. The flag is set before the event
    /// goes out, so listeners that read it find the new value.
    /// </summary>
    private void UnlockUi()
    {
        Context.UiLockManager.DEBUG_IS_ALL_UI_UNLOCKED = true;
        UnlockUiButton.SetButtonOn(true);
        TriggerEvent(new DebugPanelChangedEvent());
    }

    /// <summary>
    /// Sends the opposite of what the model says now. The button is not touched: it follows when a
    /// location or actor event calls RefreshGhostWalkButton, so it shows the model's state and not
    /// the wish.
    /// </summary>
    private static void SwitchGhostWalk()
    {
        if (Location?.LocationDefinitionId is not { } id)
            return;
        Game.Process(
            IsGhostWalkEnabled ? new DisableGhostWalkInput(id) : new EnableGhostWalkInput(id),
            GameModelContext.CommandProcessorType.Server
        );
    }

    /// <summary>On the map: everything that an island can play, one press after the other.</summary>
    private static readonly (string Name, Action<MapObjectBaseBehaviour> Play)[] IslandMoves =
    [
        ("rise", static i => i.Call_UnlockMe()),
        ("shake", static i => i.Call_ShakeMe()),
        ("leave", static i => i.Call_Leave()),
        ("come", static i => i.Call_Arrive()),
        ("hidden", static i => i.Call_ForceSetToHiddenState()),
        ("floating", static i => i.Call_ForceSetToFloat()),
        ("another rhythm", static i => i.Call_RandomConstsValues()),
        ("locked", static i => i.Call_ResetToLockedState()),
        ("both looks", static i => i.Call_ResetToEditorState()),
    ];
    /// <summary>
    /// Counts the presses. With nine moves, press 1 plays "rise" and press 9 "both looks"; press 10
    /// has index 9, and 9 % 9 = 0 gives "rise" again.
    /// </summary>
    private int _islandMove;

    private void MoveIslands()
    {
        var (name, play) = IslandMoves[_islandMove++ % IslandMoves.Length];
        Log.Warning($"The islands: {name}");
        foreach (var island in Context.MapManager.GetMapObjects())
            if (island.Alive())
                play(island);
    }

    /// <summary>
    /// At most one handler sits on this object, so pressing again while it digs changes nothing.
    /// The handler destroys itself when it is done, and then a new press starts over.
    /// </summary>
    private void DigAll()
    {
        if (Object.Get<DigAllHandlerComponent>() == null)
            Object.Add<DigAllHandlerComponent>();
    }

    /// <summary>
    /// The button is recoloured by UpdateDebugProps when the settings event arrives, not here.
    /// </summary>
    private static void SwitchSpeed() => Context.SettingsManager.DebugSpeedUp = !Context.SettingsManager.DebugSpeedUp;

    private void SwitchFingerCursor()
    {
        var finger = Host.Get<FingerCursor>();
        finger.IsEnabled = !finger.IsEnabled;
        _fingerCursorButton.SetButtonOn(finger.IsEnabled);
    }

    private void LoadLocation()
    {
        if (Wanted(_loadLocationIdInputField.Text) is { } id)
            Context.LoadGame(id);
    }

    private void ResetLocation()
    {
        if (Wanted(_resetLocationIdInputField.Text) is { } id)
            Reset(id);
    }

    private static void ResetCurrentLocation()
    {
        if (Location?.LocationDefinitionId is { } id)
            Reset(id);
    }

    /// <summary>
    /// An ArgumentException from Open ends as a warning in the log; other exceptions go on to the
    /// caller.
    /// </summary>
    private static void OpenPopup(string typeName)
    {
        try
        {
            Context.PopupManager.Open(typeName.Trim());
        }
        catch (ArgumentException e)
        {
            Log.Warning(e.Message);
        }
    }

    private static void OpenSelector()
    {
        Context.LocationInitializerManagerBehaviour?.Leave();
        Context.ScreenManager.ShowScreen(ScreenEnum.Empty);
        Context.SceneLoader.LoadGameOrEditorSelectorScene(null);
    }

    /// <summary>
    /// The order counts: leave the running place, reset the stored one, then load, so that what
    /// appears is built from the reset state. The id need not be that of the current place; the
    /// game ends up in the one that was reset.
    /// </summary>
    private static void Reset(LocationId id)
    {
        Context.LocationInitializerManagerBehaviour?.Leave();
        Game.Process(new DEBUG_ResetLocationInput(id), GameModelContext.CommandProcessorType.Server);
        Context.LoadGame(id);
    }

    /// <summary>Locations are known by their names; what is none only gets a warning.</summary>
    internal static LocationId? Wanted(string text)
    {
        // The ends are trimmed because typed or pasted ids may carry spaces. An id counts as known
        // when progress can be found for it; the warning shows the text as it was typed.
        var id = new LocationId(text.Trim());
        if (Game.Definitions.GetLocationProgress(id) != null)
            return id;
        Log.Warning($"<color=orange>WARNING</color> Invalid GUID:<color=white>{text}</color>");
        return null;
    }

    /// <summary>The finger stands where the pointer is.</summary>
    protected override void LateUpdate()
    {
        _finger.Object.Active = Host.Get<FingerCursor>().IsEnabled;
        if (_finger.Object.Active)
            _finger.Transform.Position = new Vector3(Host.Get<InputState>().Position, 0);
    }
}
