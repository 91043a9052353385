using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Ui.Screens;
using Quarrymoor.World;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Ui.Workshop;

/// <summary>
/// Plays the game with random taps and drags until F5 is pressed or something is logged as an error; then it says which popups led
/// there. While it plays, its taps take the place of the real pointer for the interface and for the world.
/// </summary>
public sealed class AutoTesterBehaviour : ThornEngineBehavior<PresentationContext>, IPointer
{
    private enum PressState
    {
        Pressed,
        Released,
        PressedAndReleased,
    }

    private readonly Stack<string> _popupStack = [];
    private Vector2 _lastPos,
        _position;
    private bool _virtualPressed,
        _isHeld;
    private volatile bool _hasFailed;
    private IPointer? _realPointer;
    private Image? _mark;

    /// <summary>The tester of the game that runs here; it stands by until it is asked to begin.</summary>
    public static AutoTesterBehaviour Of(Host host) =>
        host.Root.GetBelow<AutoTesterBehaviour>() ?? throw new InvalidOperationException("There is no tester in this game.");

    public bool AutoClickEnabled { get; private set; }

    /// <summary>Its taps go through them to the game: whoever plays has no tools either.</summary>
    public Canvas? Tools { get; set; }

    protected override void OnCreate() => Host.Log.Written += OnLogMessageReceived;

    protected override void OnDestroy()
    {
        StopTesting();
        Host.Log.Written -= OnLogMessageReceived;
    }

    public void Begin()
    {
        if (AutoClickEnabled)
            return;
        (AutoClickEnabled, _hasFailed) = (true, false);
        if (Tools != null)
            Tools.HitTest = false;
        var input = Host.Get<InputState>();
        (_realPointer, input.Pointer) = (input.Pointer, this);
        if (_mark == null)
            Object.AddCanvas("Tester", UIScene.Tools + 1, ui => _mark = ui.Fill(Vector4.One, Place.BottomLeft(0, 0, 10, 10))).HitTest =
                false;
    }

    // ---- the pointer that it plays

    Vector2 IPointer.Position => _position;

    bool IPointer.IsHeld(PointerButton button) => button == PointerButton.Left && _isHeld;

    float IPointer.Wheel => _realPointer?.Wheel ?? 0;

    /// <summary>Every tenth point of the screen, in the order in which one reads.</summary>
    public Vector2 GetRandomPosition()
    {
        var (width, height) = ((int)Host.Get<Application>().Size.X, (int)Host.Get<Application>().Size.Y);
        int at = 10 * Host.Random.Next(width * height / 10);
        return _lastPos = new(at % width, at / width);
    }

    /// <summary>Seven of ten are taps; the rest begins a drag that ends elsewhere in the next frame.</summary>
    private PressState GetMousePressState()
    {
        if (_virtualPressed)
        {
            _virtualPressed = false;
            return PressState.Released;
        }
        _virtualPressed = Host.Random.NextSingle() < .3f;
        return _virtualPressed ? PressState.Pressed : PressState.PressedAndReleased;
    }

    protected override void Update()
    {
        if (!AutoClickEnabled)
            return;
        RememberPopups();
        if (_hasFailed || Host.Get<InputState>().Pressed(Key.F5))
        {
            StopTesting();
            return;
        }
        if (_isHeld && !_virtualPressed)
            _isHeld = false; // a tap is let go where it was pressed
        else
        {
            _position = GetRandomPosition();
            _isHeld = GetMousePressState() != PressState.Released;
        }
        _mark!.Transform.Position = new(_lastPos - new Vector2(5), 0);
    }

    // ---- the way to a fault

    private void RememberPopups()
    {
        string shown = string.Join(", ", Context.PopupManager.GetVisibleInstances().Select(static p => p.GetType().Name));
        if (!_popupStack.TryPeek(out string? top) || top != shown)
            _popupStack.Push(shown);
    }

    /// <summary>On the thread that logged: the game's own thread stops the tester.</summary>
    private void OnLogMessageReceived(LogEntry entry)
    {
        if (entry.Kind is LogKind.Error or LogKind.Assert or LogKind.Exception)
            _hasFailed = true;
    }

    public void StopTesting()
    {
        if (!AutoClickEnabled)
            return;
        AutoClickEnabled = false;
        _isHeld = false;
        _virtualPressed = false;
        Host.Get<InputState>().Pointer = _realPointer!;
        if (Tools != null)
            Tools.HitTest = true;
        LogPopups();
    }

    private void LogPopups()
    {
        string latest = "Latest popups:\n";
        while (_popupStack.TryPop(out string? shown))
            latest += shown + "\n";
        Log.Debug(latest, nameof(AutoTesterBehaviour));
    }
}
