/*
 * Draws one wheel as ten labels placed around a single running position, and turns that position
 * back into a digit on request. Dragging moves the position freely; letting go starts a short
 * tween to the nearest whole number. Setting a value, dragging and snapping all go through
 * SetPosition, which keeps the labels in step with the position.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Puzzles;

/// <summary>One wheel of a lock: it follows the finger, turns without end, and snaps to a whole digit. Whoever pulls it up counts up.</summary>
public sealed class NumberColumnBehaviour : Component, IDragBegin, IDrag, IDragEnd
{
    public const float Width = 116, Height = 248;
    private const float YSize = 95, SnapTime = .12f, Smaller = .69f;

    private readonly List<Label> _numbers = [];
    private Tween? _snap;
    /// <summary>Digits that the wheel has been pulled up.</summary>
    private float _position;

    internal void Build(UiBuilder ui)
    {
        ui.Image("kit/wheel", Place.Fill());
        ui.Box("Numbers", Place.Fill(), window =>
        {
            window.Object.Add<Mask>();
            for (int digit = 0; digit < 10; digit++) _numbers.Add(window.Label($"{digit}", Styles.Huge with { Size = 104, Wraps = false }, Place.Center(Width, 110), Align.Center));
        });
        ui.Image("kit/wheel-shade", Place.Fill()).Catches = false;
        SetPosition(0);
    }

    public void SetValue(int value) => SetPosition(value);
    public int GetValue() => Digit(_position);

    /// <summary>
    /// Rounds, then wraps into 0 to 9 for negative positions too: -1 gives -1 + 10 = 9, and 9.6
    /// rounds to 10 and gives 0.
    /// </summary>
    private static int Digit(float position) => (int)(((long)MathF.Round(position) % 10 + 10) % 10);

    public void SetPosition(float position)
    {
        _position = position;
        for (int digit = 0; digit < 10; digit++)
        {
            // The shortest way round the wheel, from -5 to 5: at position 0 the digit 9 is -1 away
            // and so stands 95 above the middle. Size falls from 1 in the middle to .69 one digit
            // away.
            float away = MathF.IEEERemainder(digit - position, 10), near = MathF.Max(0, 1 - MathF.Abs(away));
            _numbers[digit].Object.Active = MathF.Abs(away) < 2;
            _numbers[digit].Rect.AnchoredPosition = new(0, -away * YSize);
            _numbers[digit].Rect.LocalScale = new(Smaller + (1 - Smaller) * near);
        }
    }

    public void AlignToWholeNumber()
    {
        // An older snap would go on writing the position against the new one.
        _snap?.Kill();
        _snap = Host.Animate(_position, MathF.Round(_position), SnapTime, SetPosition, this);
    }

    public void OnDragBegin(PointerEvent e) => _snap?.Kill();
    /// <summary>
    /// Screen pixels become canvas units and then digits, so the wheel keeps pace with the finger
    /// at any window size; 95 canvas units are one digit.
    /// </summary>
    public void OnDrag(PointerEvent e) => SetPosition(_position + e.Delta.Y / Canvas.ScaleFor(Host.Get<Application>().Size) / YSize);
    public void OnDragEnd(PointerEvent e) => AlignToWholeNumber();
}
