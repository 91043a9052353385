using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Dials;

/// <summary>
/// A wheel with ten numbers and no end. A finger or the mouse's wheel turns it, a tap above or below its middle and the arrow keys by
/// one; left alone it comes to rest on a number.
/// </summary>
public sealed class NumberColumnBehaviour : Control, IDrag, IDragEnd, IScroll, IArrowKeys, IPointerClick
{
    public const float Cell = 95,
        Width = 116,
        Height = 248;
    private const float ToRest = .12f,
        Smaller = .69f;

    private readonly List<Label> _numbers = [];
    private float _position;
    private int _rest;
    private Tween? _turn;

    public static NumberColumnBehaviour Add(UiBuilder ui, in Place place)
    {
        NumberColumnBehaviour column = null!;
        ui.Image("kit/wheel", place, frame =>
        {
            column = frame.Object.Add<NumberColumnBehaviour>();
            frame.Box("Window", Place.Fill(), window =>
            {
                window.Object.Add<Mask>();
                for (int i = 0; i < 10; i++)
                    column._numbers.Add(window.Label($"{i}", Styles.Huge with { Size = 104 }, Place.Center(Width, 110), Align.Center));
            });
            frame.Image("kit/wheel-shade", Place.Fill()).Catches = false;
        });
        column.SetPosition(0);
        return column;
    }

    /// <summary>Where it comes to rest, also while it still turns.</summary>
    public int GetValue() => (_rest % 10 + 10) % 10;

    public void SetValue(int value) => SetPosition(value);

    /// <param name="position">in numbers; it may be anywhere between two of them, and round the wheel as often as one likes</param>
    private void SetPosition(float position)
    {
        _turn?.Kill();
        _rest = (int)MathF.Round(position);
        Show(position);
    }

    private void Show(float position)
    {
        _position = position;
        for (int i = 0; i < _numbers.Count; i++)
        {
            float away = Space.Circle((i - position) * 36 + 180) / 36 - 5;
            _numbers[i].Object.Active = MathF.Abs(away) < 2;
            _numbers[i].Rect.AnchoredPosition = new(0, -away * Cell);
            _numbers[i].Rect.LocalScale = new(Rect.Width / Width * (Smaller + (1 - Smaller) * MathF.Max(0, 1 - MathF.Abs(away))));
        }
    }

    /// <summary>Quick turns add up.</summary>
    private void Turn(int by)
    {
        if (!Interactable)
            return;
        _rest += by;
        _turn?.Kill();
        _turn = Host.Animate(_position, _rest, ToRest, Show, this);
    }

    // ---- hands

    public void OnDrag(PointerEvent e)
    {
        if (Interactable)
            SetPosition(_position + (Rect.In(e.Position) - Rect.In(e.Position - e.Delta)).Y / Cell);
    }

    public void OnDragEnd(PointerEvent e) => Turn(0);

    public void OnScroll(PointerEvent e) => Turn(e.Wheel > 0 ? 1 : -1);

    /// <summary>The number that was tapped comes to the middle.</summary>
    public void OnPointerClick(PointerEvent e) => Turn(e.Position.Y > Rect.Center.Y ? -1 : 1);

    public bool OnArrow(Vector2 direction)
    {
        if (direction.Y == 0 || !Interactable)
            return false;
        Turn(MathF.Sign(direction.Y));
        return true;
    }
}
