/*
 * Builds the debug panel: a sheet of tool buttons, a column of readings beside it, sheets for the
 * action log, the animated list and the movement preview, and a finger picture. OnCreate makes
 * them and keeps the controls in fields, with BuildButtons filling the tool sheet. Panels pairs
 * each button that has an empty handler with the object that belongs to it.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Ui.Tutorial;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Screens;

namespace Quarrymoor.Ui.Workshop;

public sealed partial class DebugPanel
{
    /// <summary>
    /// Height and width of a button. Two columns with gaps of 8 take 8 + 196 + 8 + 196 + 8 = 416,
    /// the width of the tool sheet.
    /// </summary>
    private const float Row = 44,
        Half = 196;
    /// <summary>
    /// Must cover what BuildButtons places: 26 controls with the character creation button, two to
    /// a row, fill exactly 13. One more needs another row here, and the sheet and the tall place of
    /// the action log follow from it.
    /// </summary>
    private const int Rows = 13;

    private Button _actionLogToggle = null!,
        _ghostWalkButton = null!,
        _speedUpButton = null!,
        _fingerCursorButton = null!,
        _showEnergyCostButton = null!,
        _layoutTestButton = null!,
        _movementButton = null!;
    private TextField _loadLocationIdInputField = null!,
        _resetLocationIdInputField = null!;
    private SceneObject _actionLogPanel = null!,
        _positionsPanel = null!,
        _layoutTestPanel = null!,
        _movementPanel = null!;
    private Image _finger = null!;

    private Button DebugButton { get; set; } = null!;
    private Button LocationInfoButton { get; set; } = null!;
    private Button PositionsButton { get; set; } = null!;
    private Button UnlockUiButton { get; set; } = null!;
    private Button ResetPrefsButton { get; set; } = null!;
    private Button CheckSpritesButton { get; set; } = null!;
    private SceneObject DebugHolder { get; set; } = null!;
    private SceneObject LocationInfoHolder { get; set; } = null!;
    private SceneObject EnergyCostsHolder { get; set; } = null!;
    private Label ExportTime { get; set; } = null!;
    private Label MousePositionText { get; set; } = null!;
    private Label CameraPositionText { get; set; } = null!;
    private Label DescriptionLocationText { get; set; } = null!;
    private Label EnergyCostsText { get; set; } = null!;

    /// <summary>
    /// Put together anew at each read from the fields of that moment, so it is of use only after
    /// OnCreate has filled them.
    /// </summary>
    private IEnumerable<(Button, SceneObject)> Panels =>
        [
            (DebugButton, DebugHolder),
            (LocationInfoButton, LocationInfoHolder),
            (PositionsButton, _positionsPanel),
            (_showEnergyCostButton, EnergyCostsHolder),
            (_actionLogToggle, _actionLogPanel),
            (_layoutTestButton, _layoutTestPanel),
            (_movementButton, _movementPanel),
        ];

    protected override void OnCreate() =>
        Object.With(ui =>
        {
            DebugButton = ui.DebugButton("debug", Place.BottomLeft(8, 8, 80, Row), () => { });
            DebugHolder = ui.Sheet("Tools", Place.BottomLeft(8, 56, 2 * Half + 24, Rows * (Row + 6) + 10), BuildButtons).Object;
            // The column starts at 432, which is 8 to the right of the tool sheet's edge at 424,
            // and is 420 wide like the sheets that Reading makes.
            ui.Column(new Place(Vector2.Zero, new(0, 1), new(0, 1), new(2 * Half + 40, -8), new(420, -16)), 8, readings =>
            {
                LocationInfoHolder = Reading(readings, "Location", 134, s =>
                {
                    DescriptionLocationText = s.Label("", DebugPieces.Text, Place.Fill(10, 6, 10, 64), Align.TopLeft);
                    ExportTime = s.Label("", DebugPieces.Line, Place.Fill(10, 72, 10, 34));
                    // The counter writes into the Label on its own object, so it is added to this
                    // one and needs no field.
                    s.Label("", DebugPieces.Line, Place.Fill(10, 102, 10, 4)).Object.Add<DebugPanelAssetsCounterStatsBehaviour>();
                });
                _positionsPanel = Reading(readings, "Positions", 68, s =>
                {
                    MousePositionText = s.Label("Mouse:", DebugPieces.Line, Place.Fill(10, 4, 10, 34));
                    CameraPositionText = s.Label("Cam:", DebugPieces.Line, Place.Fill(10, 34, 10, 4));
                });
                EnergyCostsHolder = Reading(readings, "Energy", 140, s =>
                    EnergyCostsText = s.Label("", DebugPieces.Text, Place.Fill(10, 6, 10, 6), Align.TopLeft)
                );
            });
            // The tool sheet ends at 56 + 660 = 716 from the bottom. The tall place starts at 724,
            // so there the log lies above the sheet instead of beside it.
            _actionLogPanel = ui.Sheet("Action log", Place.BottomRight(8, 8, 620, 300), s => s.Object.Add<DebugActionLogBehaviour>())
                .Tall(Place.BottomRight(8, 56 + Rows * (Row + 6) + 18, 620, 230))
                .Object;
            _layoutTestPanel = ui.Sheet("Animated list", Place.TopRight(8, 48, 680, 340), static s => s.Object.Add<LABTest>()).Object;
            _movementPanel = ui.Sheet("Movement", Place.TopRight(8, 48, 680, 216), static s =>
                s.Object.Add<MovementPreviewBehaviour>()
            ).Object;
            // It catches no taps, so they reach what lies beneath the finger.
            _finger = ui.Part<Image>("Finger", Place.Center(0, 0), i =>
                (i.Picture, i.KeepAspect, i.Catches) = (ui.Picture("icons/hand"), true, false)
            );
            // The place gives it no size of its own; this makes it 64 by 64.
            _finger.Rect.SizeDelta = new(64);
        });

    private static SceneObject Reading(UiBuilder ui, string name, float height, Action<UiBuilder> content) =>
        ui.Sheet(name, Place.Center(420, height), content).Object;

    /// <summary>
    /// The order of the calls is the layout, since each Next takes the following cell. A control
    /// put in between moves all that come after it.
    /// </summary>
    private void BuildButtons(UiBuilder ui)
    {
        int at = 0;
        // Fills row by row, left then right. The sixth control has at = 5: column 1 and row 2, so
        // x = 8 + 204 = 212 and y = 8 + 100 = 108. The count goes up only after the column has
        // been read from it.
        Place Next() => Place.At(8 + at % 2 * (Half + 8), 8 + at++ / 2 * (Row + 6), Half, Row);
        LocationInfoButton = ui.DebugButton("location", Next(), () => { });
        PositionsButton = ui.DebugButton("positions", Next(), () => { });
        _showEnergyCostButton = ui.DebugButton("energy costs", Next(), () => { });
        ui.DebugButton("reset energy costs", Next(), ResetEnergyCost);
        _actionLogToggle = ui.DebugButton("action log", Next(), () => { });
        _ghostWalkButton = ui.DebugButton("ghost walk", Next(), SwitchGhostWalk);
        ui.DebugButton("dig all", Next(), DigAll);
        _speedUpButton = ui.DebugButton("speed up", Next(), SwitchSpeed);
        UnlockUiButton = ui.DebugButton("unlock all buttons", Next(), UnlockUi);
        _fingerCursorButton = ui.DebugButton("finger cursor", Next(), SwitchFingerCursor);
        ResetPrefsButton = ui.DebugButton("reset prefs", Next(), ResetPrefs);
        CheckSpritesButton = ui.DebugButton("check pictures", Next(), CheckSprites);
        // The tester is looked up at the click, not while the panel is built; Of throws if the
        // game has none.
        ui.DebugButton("tap at random", Next(), () => AutoTesterBehaviour.Of(Host).Begin());
        ui.DebugButton("restart …", Next(), () => Context.PopupManager.Open<Popups.DebugPopupBehaviour>());
        ui.DebugButton("reset this location", Next(), ResetCurrentLocation);
        ui.DebugButton("choose a place", Next(), OpenSelector);
        // This field and the one below fall on left cells, so each shares a row with the button
        // that follows it. An odd number of controls added before them would split the pairs.
        _loadLocationIdInputField = ui.DebugField("location", Next());
        ui.DebugButton("go there", Next(), LoadLocation);
        _resetLocationIdInputField = ui.DebugField("location", Next());
        ui.DebugButton("reset and go there", Next(), ResetLocation);
        _layoutTestButton = ui.DebugButton("animated list", Next(), () => { });
        ui.DebugButton("move the islands", Next(), MoveIslands);
        _movementButton = ui.DebugButton("movement", Next(), () => { });
        ui.DebugButton("lessons anew", Next(), static () => Context.TutorialManager.DEBUG_ResetAllTutorialSequences());
        // Hands its handler over directly, so unlike the two location fields it is not kept.
        ui.DebugField("popup", Next(), OpenPopup);
        // Comes last, so that leaving it out where the scene does not exist moves no other control
        // and only leaves the final cell empty.
        if (Context.SceneLoader.Exists(SceneLoader.SceneType.CharacterCreation))
            ui.DebugButton("character creation", Next(), Context.LoadCharacterCreation);
    }
}
