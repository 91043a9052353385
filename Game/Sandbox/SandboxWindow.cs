/*
 * Lays out one window of the panels in two passes. The content callback calls Number, Choice,
 * Switch and Buttons, which only note down how to draw a row and, for values, return the parameter
 * straight away. Build then knows the number of rows, makes the tab and a body of the right
 * height, and runs the noted rows inside it. It also tells the module which states show or hide
 * the body, while the tab stays visible throughout.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Game.Sandbox.Panels;
using Quarrymoor.Game.Sandbox.Widgets;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Game.Sandbox;

/// <summary>Lays out one window: its tab, and below it a row for each value.</summary>
internal sealed class SandboxWindow(SceneObject window, UICommonModuleHandler module, string name)
{
    public const float TabWidth = 170,
        TabHeight = 48,
        Width = 400;
    /// <summary>
    /// A row takes 52, of which 44 are filled and 8 are the gap to the next.
    /// </summary>
    private const float Row = 52,
        Edge = 20;
    private static readonly Vector4 On = Inks.Done,
        Off = Inks.OffSlate;

    /// <summary>
    /// Filled by the content callback and run later in Build. A row added after that would change
    /// Height but never be drawn.
    /// </summary>
    private readonly List<Action<UiBuilder, Place>> _rows = [];

    private float BodyHeight => _rows.Count * Row + 2 * Edge;
    /// <summary>
    /// Right only once the content has run. Eight rows give a body of 8 * 52 + 40 = 456, and with
    /// the tab and the gap of 6 the window is 510 high.
    /// </summary>
    public float Height => TabHeight + 6 + BodyHeight;
    public Action? BeforeOpening { get; set; }

    public void Build(Action<SandboxWindow> content)
    {
        content(this);
        var ui = new UiBuilder(window);
        ui.Piece("sign", Place.Fill(), tab =>
        {
            tab.Label(name, Styles.Name with { Size = 24 }, Place.Fill(12, 2, 12, 4), Align.Center);
            tab.Object.Add<UIMouseDrag>(d => (d.TargetRect, d.CallOnEnd) = (window.Transform, module.CheckDockedStateByDistance));
            module.ModuleReferences.OpenButton = tab.Object.Add<UIParameterButton>(b =>
                b.OnClickEvents = () =>
                {
                    // Only a docked window is about to take up new room. The others must be moved
                    // away before the module changes its state, because after that it no longer
                    // counts as docked.
                    if (module.ModuleStates.IsDocked)
                        BeforeOpening?.Invoke();
                    module.SmartOpenClose();
                }
            );
        });
        Group body = null!;
        // Hangs from the lower left corner of the tab, 6 units below it; Height counts the same 6.
        ui.Box("Body", new Place(new(0, 0), new(0, 0), new(0, 1), new(0, -6), new(Width, BodyHeight)), b =>
        {
            body = b.Object.Add<Group>();
            b.Piece("panel-plain", Place.Fill(), panel =>
            {
                for (int i = 0; i < _rows.Count; i++)
                    _rows[i](panel, Place.At(Edge, Edge + i * Row, Width - 2 * Edge, Row - 8));
            });
        });
        // The body is assigned inside the callback above, so this and the states below have to
        // follow it.
        module.ModuleReferences.ModuleCanvasGroup = body;
        var states = module.ModuleStates;
        foreach (var shown in new[] { states.OpenState, states.ClosePostState, states.DockPostState })
            shown.UseState = true;
        states.OpenState.Show.Add(body.Object);
        states.ClosePostState.Hide.Add(body.Object);
        states.DockPostState.Hide.Add(body.Object);
    }

    /// <summary>The empty place of a tab in the bar: a tap there, or a window dropped on it, brings the window back.</summary>
    public static UIParameterButton Home(SceneObject place, UICommonModuleHandler module)
    {
        UIParameterButton button = null!;
        place.Add<Group>(g => g.Alpha = .3f);
        new UiBuilder(place).Piece("sign", Place.Fill(), p =>
            button = p.Object.Add<UIParameterButton>(b => b.OnClickEvents = module.CloseDock)
        );
        return button;
    }

    /// <summary>A slider with its name and its value, and a button for a step to each side.</summary>
    public UIParameterFloat Number(string text, float least, float most, float step)
    {
        // Returned before its row exists: the limits, the slider and the label reach the handle
        // only when Build runs the row.
        var number = new UIParameterFloat();
        _rows.Add((ui, place) => ui.Box(text, place, row =>
                {
                    row.Label(text, Styles.Small, Place.Left(0, 114, 32));
                    // The row is 360 wide and filled without overlap: name to 114, minus from 116
                    // to 152, slider from 156 to 260, value from 260 to 318, plus from 324 to 360.
                    // The slider's own callback is empty, because the handle gets the slider
                    // itself.
                    var (handle, slider) = (number.Handle, row.Dragger(Place.Left(156, 104, 40), 0, static _ => { }));
                    handle.MinValue = least;
                    handle.MaxValue = most;
                    handle.Step = step;
                    handle.UseMinMaxValues = true;
                    handle.ValueSlider = slider;
                    handle.ValueLabel = row.Label("", Styles.Small, Place.Right(42, 58, 32), Align.Right);
                    // The value can be dragged sideways as well, and for that its label has to
                    // catch the pointer.
                    handle.ValueLabel.Catches = handle.ChangeValueByDrag = true;
                    handle.ValueDrag = handle.ValueLabel.Object.Add<UIValueDrag>(d =>
                        (d.TargetParameter, d.UseXDirection) = (number, true)
                    );
                    handle.ButtonSub = Step(row, "–", Place.Left(116, 36, 40), number.SubValue);
                    handle.ButtonAdd = Step(row, "+", Place.Right(0, 36, 40), number.AddValue);
                    // Comes last, so that the parameter joins the scene with its limits and
                    // widgets already set.
                    row.Object.Add(number);
                }));
        return number;
    }

    private static UIParameterButton Step(UiBuilder ui, string sign, Place place, Action click)
    {
        UIParameterButton button = null!;
        ui.Piece("card", place, b =>
        {
            b.Label(sign, Styles.Strong, Place.Fill(0, 0, 0, 2), Align.Center);
            button = b.Object.Add<UIParameterButton>(x => x.OnClickEvents = click);
        });
        return button;
    }

    /// <summary>One of several names, with a button for a step to each side.</summary>
    public UIParameterEnum Choice()
    {
        var choice = new UIParameterEnum();
        _rows.Add((ui, place) => ui.Box("Choice", place, row =>
                {
                    Step(row, "–", Place.Left(0, 36, 40), choice.SubValue);
                    choice.Handle.ValueLabel = row.Label("", Styles.Small, Place.Fill(40, 0, 40, 0), Align.Center);
                    Step(row, "+", Place.Right(0, 36, 40), choice.AddValue);
                    row.Object.Add(choice);
                }));
        return choice;
    }

    public UIParameterBool Switch(string text)
    {
        // The colours are set at once, but the image that wears them comes with the row, and
        // starts as off.
        var toggle = new UIParameterBool();
        (toggle.Handle.StateOn, toggle.Handle.StateOff) = (On, Off);
        _rows.Add((ui, place) => ui.Box(text, place, row =>
                {
                    row.Label(text, Styles.Small, Place.Left(0, 300, 32));
                    row.Piece("card", Place.Right(0, 70, 36), image =>
                    {
                        (toggle.Handle.ImageToggle = image.Object.Get<Image>()!).Color = Off;
                        image.Object.Add(toggle);
                    });
                }));
        return toggle;
    }

    public void Buttons(params (string Text, Action Click)[] buttons) => _rows.Add((ui, place) => ui.Box("Buttons", place, row =>
                {
                    // The buttons share the 360 units evenly: three get 120 each, of which 114 are
                    // drawn and 6 are the gap. With no buttons the loop doesn't run and the row
                    // stays empty.
                    float width = (Width - 2 * Edge) / buttons.Length;
                    for (int i = 0; i < buttons.Length; i++)
                    {
                        var (text, click) = buttons[i];
                        row.Piece("card", Place.At(i * width, 0, width - 6, Row - 8), b =>
                        {
                            b.Label(text, Styles.Small with { Color = Inks.Ink }, Place.Fill(4, 0, 4, 2), Align.Center);
                            b.Object.Add<UIParameterButton>(x => x.OnClickEvents = click);
                        });
                    }
                }));
}
