using System.Numerics;
using Quarrymoor.Engine.Interface;

namespace Quarrymoor.Engine.Input;

/// <summary>Has its own use for the arrow keys while it is selected; false leaves them to the way from control to control.</summary>
public interface IArrowKeys
{
    bool OnArrow(Vector2 direction);
}

/// <summary>
/// The interface without a pointer: the arrow keys lead the selection from control to control, Enter presses the selected one. Only what a
/// tap would reach can be selected or pressed, so nothing hidden, covered or filtered out answers.
/// </summary>
internal sealed class KeyInput(Host host, InterfaceInput pointer)
{
    private const double FirstPause = .4,
        Pause = .1;
    private const float LeastWorth = 1e-6f;

    private static readonly (Key Key, Vector2 Direction)[] Arrows =
    [
        (Key.Left, -Vector2.UnitX),
        (Key.Right, Vector2.UnitX),
        (Key.Up, Vector2.UnitY),
        (Key.Down, -Vector2.UnitY),
    ];

    private readonly InputState _input = host.Get<InputState>();
    private double _nextMove;

    public void Run()
    {
        if (
            _input.Pressed(Key.Enter)
            && pointer.Selected is { } selected
            && selected.Get<ISubmit>() is { } control
            && pointer.Reaches(selected)
            && !InterfaceInput.IsFresh(selected)
        )
        {
            control.OnSubmit();
            pointer.React(selected);
        }
        foreach (var (key, direction) in Arrows)
        {
            bool pressed = _input.Pressed(key);
            if (!pressed && (!_input.Held(key) || host.Clock.RealTime < _nextMove))
                continue;
            _nextMove = host.Clock.RealTime + (pressed ? FirstPause : Pause);
            Move(direction);
            return;
        }
    }

    private void Move(Vector2 direction)
    {
        var from = pointer.Selected is { } selected && pointer.Reaches(selected) ? selected : null;
        if (from?.Get<IArrowKeys>()?.OnArrow(direction) == true)
            return;
        if (Next(from, direction) is { } next)
            pointer.Select(next, byKeys: true);
    }

    /// <summary>
    /// The nearest control that way, one straight ahead before one aside. Where nothing is selected yet, the one nearest to the middle, and
    /// a way out only when there is nothing else.
    /// </summary>
    private SceneObject? Next(SceneObject? from, Vector2 direction)
    {
        var at = from == null ? host.Get<Application>().Size / 2 : CenterOf(from);
        SceneObject? best = null;
        float most = 0;
        foreach (var canvas in host.Get<Canvases>().All)
        foreach (var control in canvas.Object.AllBelow<Control>())
        {
            var way = CenterOf(control.Object) - at;
            float ahead = from != null ? Vector2.Dot(way, direction)
                : pointer.IsWayOut(control.Object) ? LeastWorth
                : 1,
                worth = ahead / MathF.Max(way.LengthSquared(), 1);
            if (worth <= most || control.Object == from || !control.Interactable || !pointer.Reaches(control.Object))
                continue;
            (best, most) = (control.Object, worth);
        }
        return best;
    }

    private static Vector2 CenterOf(SceneObject control) => ((RectTransform)control.Transform).Center;
}
