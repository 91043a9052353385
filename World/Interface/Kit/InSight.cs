using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;

namespace Quarrymoor.World.Interface.Kit;

/// <summary>
/// Moves a bubble aside where it would leave the window or cover what is needed, its tail still pointing at the same place, and down from
/// under the counters.
/// </summary>
public sealed class InSight : Component
{
    private const float Margin = 12,
        Corner = 40;

    /// <summary>
    /// How far the tail may leave its place for what is needed, the steps that are tried, and what is left of the way after a second.
    /// </summary>
    private const float Loose = 34,
        Step = 12,
        Left = .004f;

    private readonly List<Vector2> _spared = [];
    private float? _above,
        _aside;

    public RectTransform? Tail { get; set; }

    /// <summary>What the interface takes at the upper edge, in a wide window and in a tall one.</summary>
    public (float Wide, float Tall) Counters { get; set; } = (84, 158);

    /// <summary>Also down from under the name of the place, which hangs in the right corner of a wide window, and its stars.</summary>
    public bool IsUnderName { get; set; }

    /// <summary>Lists points of the window that it leaves free where it can.</summary>
    public Action<List<Vector2>>? Spares { get; set; }

    // after the marker that carries it has found its place, and before it is drawn
    protected override void OnEnable() => Host.On(Phase.Layout, Keep);

    protected override void OnDisable()
    {
        Host.Off(Phase.Layout, Keep);
        _aside = null;
    }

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
        float up = _above.Value - Math.Clamp(top - ceiling, 0, IsUnderName ? 2 * rect.Height : rect.Height);
        if (Spares != null)
        {
            float reach = most + Loose,
                bottom = point.Position.Y / scale + up - rect.Height * rect.Pivot.Y;
            float free = Free(
                aside,
                low < high ? (MathF.Max(-reach, low - at), MathF.Min(reach, high - at)) : (aside, aside),
                new(at - half, bottom),
                new(at + half, bottom + rect.Height),
                scale
            );
            _aside = _aside is { } before ? free + (before - free) * MathF.Pow(Left, Host.Clock.Delta) : free;
            aside = _aside.Value;
        }
        rect.AnchoredPosition = new(aside, up);
        if (Tail != null)
            Tail.AnchoredPosition = Tail.AnchoredPosition with { X = -Math.Clamp(aside, -most, most) };
    }

    /// <summary>
    /// As near to its place as it can be where it covers the fewest of them; it does not go to and fro between two that are alike.
    /// </summary>
    private float Free(float wanted, (float Low, float High) range, Vector2 low, Vector2 high, float scale)
    {
        _spared.Clear();
        Spares!(_spared);
        float best = wanted,
            least = Cost(wanted);
        for (float way = Step; way <= range.High - range.Low; way += Step)
            foreach (float to in (ReadOnlySpan<float>)[wanted - way, wanted + way])
                if (to >= range.Low && to <= range.High && Cost(to) is var cost && cost < least)
                    (best, least) = (to, cost);
        return best;

        float Cost(float aside)
        {
            int covered = 0;
            foreach (var spared in _spared)
            {
                var at = spared / scale;
                if (at.X > low.X + aside && at.X < high.X + aside && at.Y > low.Y && at.Y < high.Y)
                    covered++;
            }
            return covered * 1000 + MathF.Abs(aside - wanted) + (_aside is { } now ? MathF.Abs(aside - now) / 2 : 0);
        }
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
