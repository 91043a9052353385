using System.Numerics;

namespace Quarrymoor.Engine.Input;

public enum PointerButton
{
    Left,
    Right,
    Middle,
}

public enum Key
{
    None,
    Escape,
    Enter,
    Tab,
    Backspace,
    Delete,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    PageUp,
    PageDown,
    Space,
    Shift,
    Control,
    Alt,
    F1,
    F2,
    F3,
    F4,
    F5,
    F6,
    F7,
    F8,
    F9,
    F10,
    F11,
    F12,
    A,
    B,
    C,
    D,
    E,
    F,
    G,
    H,
    I,
    J,
    K,
    L,
    M,
    N,
    O,
    P,
    Q,
    R,
    S,
    T,
    U,
    V,
    W,
    X,
    Y,
    Z,
    D0,
    D1,
    D2,
    D3,
    D4,
    D5,
    D6,
    D7,
    D8,
    D9,
}

/// <summary>The one door for the pointer: the world and the interface read the same, a test puts a scripted one there.</summary>
public interface IPointer
{
    /// <summary>In pixels from the lower left corner of the window.</summary>
    Vector2 Position { get; }
    bool IsHeld(PointerButton button);

    /// <summary>Whole notches since the last frame, up is positive.</summary>
    float Wheel { get; }
}

/// <summary>The keyboard and what was typed with it.</summary>
public interface IKeyboard
{
    bool IsHeld(Key key);

    /// <summary>What was typed since the last frame.</summary>
    string Typed { get; }
    string Clipboard { get; set; }
}

/// <summary>A pointer and a keyboard that a program plays.</summary>
public sealed class ScriptedDevices : IPointer, IKeyboard
{
    private readonly HashSet<Key> _keys = [];
    private readonly bool[] _buttons = new bool[3];

    public Vector2 Position { get; set; } = new(-1);
    public float Wheel { get; set; }
    public string Typed { get; set; } = "";
    public string Clipboard { get; set; } = "";

    public bool IsHeld(PointerButton button) => _buttons[(int)button];

    public bool IsHeld(Key key) => _keys.Contains(key);

    public void Hold(PointerButton button, bool held) => _buttons[(int)button] = held;

    public void Hold(Key key, bool held)
    {
        if (held)
            _keys.Add(key);
        else
            _keys.Remove(key);
    }
}

public readonly record struct Touch(int Id, Vector2 Position);

/// <summary>What was pressed, held and released in this frame.</summary>
public sealed class InputState : IHostPart
{
    private static readonly Key[] Keys = Enum.GetValues<Key>();
    private readonly bool[] _buttons = new bool[3],
        _before = new bool[3],
        _keys = new bool[Keys.Length],
        _keysBefore = new bool[Keys.Length];

    public IPointer Pointer { get; set; } = new ScriptedDevices();
    public IKeyboard Keyboard { get; set; } = new ScriptedDevices();

    public Vector2 Position { get; private set; }
    public Vector2 Moved { get; private set; }
    public float Wheel { get; private set; }
    public string Typed { get; private set; } = "";

    /// <summary>Empty on a desktop.</summary>
    public IReadOnlyList<Touch> Touches { get; } = [];

    public void Attach(Host host) => host.On(Phase.Devices, Read);

    public bool Held(PointerButton button = PointerButton.Left) => _buttons[(int)button];

    public bool Pressed(PointerButton button = PointerButton.Left) => _buttons[(int)button] && !_before[(int)button];

    public bool Released(PointerButton button = PointerButton.Left) => !_buttons[(int)button] && _before[(int)button];

    public bool Held(Key key) => _keys[(int)key];

    public bool Pressed(Key key) => _keys[(int)key] && !_keysBefore[(int)key];

    private void Read()
    {
        Moved = Pointer.Position - Position;
        Position = Pointer.Position;
        Wheel = Pointer.Wheel;
        Typed = Keyboard.Typed;
        for (int i = 0; i < _buttons.Length; i++)
            (_before[i], _buttons[i]) = (_buttons[i], Pointer.IsHeld((PointerButton)i));
        for (int i = 0; i < _keys.Length; i++)
            (_keysBefore[i], _keys[i]) = (_keys[i], Keyboard.IsHeld(Keys[i]));
    }
}
