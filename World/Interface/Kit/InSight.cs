using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;

namespace Quarrymoor.World.Interface.Kit;

/// <summary>
/// Moves a bubble aside where it would leave the window, its tail still pointing at the same place, and down from under the counters.
/// </summary>
public sealed class InSight : Component
{
    private const float Margin = 12,
        Corner = 40;
    private float? _above;

    public RectTransform? Tail { get; set; }

    /// <summary>What the interface takes at the upper edge, in a wide window and in a tall one.</summary>
    public (float Wide, float Tall) Counters { get; set; } = (84, 158);

    /// <summary>Also down from under the name of the place, which hangs in the right corner of a wide window, and its stars.</summary>
    public bool IsUnderName { get; set; }

    // after the marker that carries it has found its place, and before it is drawn
    protected override void OnEnable() => Host.On(Phase.Layout, Keep);

    protected override void OnDisable() => Host.Off(Phase.Layout, Keep);

    private void Keep()
    {
        if (Transform.Parent is not { } point)
            return;
        var rect = (RectTransform)Transform;
        float scale = point.WorldScale.X,
            at = point.Position.X / scale,
            half = rect.Width / 2,
            room = Host.Get<Application>().Size.X / scale;
        float low = half + Margin,
            high = room - half - Margin,
            most = MathF.Max(0, half - Corner);
        float aside = low < high ? Math.Clamp(Math.Clamp(at, low, high) - at, -most, most) : 0;
        _above ??= rect.AnchoredPosition.Y;
        var window = Host.Get<Application>().Size;
        float top = point.Position.Y / scale + _above.Value + rect.Height * (1 - rect.Pivot.Y),
            ceiling =
                window.Y / scale
                - (
                    window.Y > window.X ? Counters.Tall
                    : IsUnderName ? MathF.Max(Counters.Wide, NameAt(room - at - aside - half))
                    : Counters.Wide
                );
        rect.AnchoredPosition = new(aside, _above.Value - Math.Clamp(top - ceiling, 0, IsUnderName ? 2 * rect.Height : rect.Height));
        if (Tail != null)
            Tail.AnchoredPosition = Tail.AnchoredPosition with { X = -aside };
    }

    /// <summary>How far it hangs down there.</summary>
    private static float NameAt(float fromTheRight) =>
        fromTheRight switch
        {
            < 290 => 112,
            < 390 => 70,
            _ => 0,
        };
}
