/*
 * Read takes one frame's snapshot: position, wheel, typed text, the keys struck and the quick taps
 * of the mouse. It must run once a frame before anything is asked. IsHeld then joins that snapshot
 * with Raylib's present key and button state, so a press that ended before the frame still shows.
 */
using System.Numerics;
using System.Text;
using Quarrymoor.Engine.Input;
using Raylib_cs;

namespace Quarrymoor.Desktop;

/// <summary>Mouse and keyboard of the window. What was pressed and let go between two frames counts as held for one.</summary>
internal sealed class WindowDevices : IPointer, IKeyboard
{
    private static readonly Dictionary<Key, KeyboardKey> Keys = new()
    {
        [Key.Escape] = KeyboardKey.Escape,
        [Key.Enter] = KeyboardKey.Enter,
        [Key.Tab] = KeyboardKey.Tab,
        [Key.Backspace] = KeyboardKey.Backspace,
        [Key.Delete] = KeyboardKey.Delete,
        [Key.Left] = KeyboardKey.Left,
        [Key.Right] = KeyboardKey.Right,
        [Key.Up] = KeyboardKey.Up,
        [Key.Down] = KeyboardKey.Down,
        [Key.Home] = KeyboardKey.Home,
        [Key.End] = KeyboardKey.End,
        [Key.PageUp] = KeyboardKey.PageUp,
        [Key.PageDown] = KeyboardKey.PageDown,
        [Key.Space] = KeyboardKey.Space,
        [Key.Shift] = KeyboardKey.LeftShift,
        [Key.Control] = KeyboardKey.LeftControl,
        [Key.Alt] = KeyboardKey.LeftAlt,
    };

    /// <summary>
    /// A second physical key that answers for the same Key; only its present down state is asked.
    /// </summary>
    private static readonly Dictionary<KeyboardKey, KeyboardKey> Twins = new()
    {
        [KeyboardKey.LeftShift] = KeyboardKey.RightShift,
        [KeyboardKey.LeftControl] = KeyboardKey.RightControl,
        [KeyboardKey.LeftAlt] = KeyboardKey.RightAlt,
        [KeyboardKey.Enter] = KeyboardKey.KpEnter,
    };

    private readonly StringBuilder _typed = new();
    private readonly HashSet<KeyboardKey> _struck = [];
    private int _taps;

    /// <summary>
    /// The runs are filled by offset, which needs both enums to number F1 to F12, A to Z and the
    /// ten digits consecutively.
    /// </summary>
    static WindowDevices()
    {
        for (int i = 0; i < 12; i++)
            Keys[Key.F1 + i] = KeyboardKey.F1 + i;
        for (int i = 0; i < 26; i++)
            Keys[Key.A + i] = KeyboardKey.A + i;
        for (int i = 0; i < 10; i++)
            Keys[Key.D0 + i] = KeyboardKey.Zero + i;
    }

    public Vector2 Position { get; private set; }
    public float Wheel { get; private set; }
    public string Typed { get; private set; } = "";
    public string Clipboard
    {
        get => Raylib.GetClipboardText_() ?? "";
        set => Raylib.SetClipboardText(value);
    }

    public void Read()
    {
        var mouse = Raylib.GetMousePosition();
        // Raylib counts y from the top, the engine from the bottom: in a window 720 high, 20
        // becomes 700.
        Position = new(mouse.X, Raylib.GetScreenHeight() - mouse.Y);
        // Whole steps only, halves going to the even number: 0.5 gives 0, 1.5 gives 2.
        Wheel = MathF.Round(Raylib.GetMouseWheelMove());
        _typed.Clear();
        // Each call takes one character off Raylib's queue and 0 means empty, so several typed in
        // one frame all arrive, in order.
        for (int letter = Raylib.GetCharPressed(); letter > 0; letter = Raylib.GetCharPressed())
            _typed.Append(char.ConvertFromUtf32(letter));
        Typed = _typed.Length == 0 ? "" : _typed.ToString();
        _struck.Clear();
        for (int key = Raylib.GetKeyPressed(); key > 0; key = Raylib.GetKeyPressed())
            _struck.Add((KeyboardKey)key);
        _taps = QuickTaps.Read();
        // Taps are dropped while the window lacks focus or the cursor is outside it.
        if (!Raylib.IsWindowFocused() || !Raylib.IsCursorOnScreen())
            _taps = 0;
    }

    public bool IsHeld(PointerButton button)
    {
        var (known, number) = button switch
        {
            PointerButton.Right => (MouseButton.Right, 3),
            PointerButton.Middle => (MouseButton.Middle, 2),
            _ => (MouseButton.Left, 1),
        };
        // The shift binds before the mask: the right button, number 3, tests bit value 8.
        return Raylib.IsMouseButtonDown(known) || (_taps & 1 << number) != 0;
    }

    public bool IsHeld(Key key)
    {
        // A Key without an entry in the table is never held.
        if (!Keys.TryGetValue(key, out var known))
            return false;
        // so that it is pressed anew in the next frame
        if (key is Key.Backspace or Key.Delete && Raylib.IsKeyPressedRepeat(known))
            return false;
        return Raylib.IsKeyDown(known) || _struck.Contains(known) || Twins.TryGetValue(known, out var twin) && Raylib.IsKeyDown(twin);
    }
}
