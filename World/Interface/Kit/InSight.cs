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
    private const float Margin = 16, // a seal stands out over its corner
        Corner = 40;

    /// <summary>
    /// How far the tail may leave its place for what is needed, the steps that are tried, and what is left of the way after a second.
    /// </summary>
    private const float Loose = 34,
        Step = 12,
        Left = .004f;

    /// <summary>
    /// In a wide window the card of the task stands at the left. Whatever lies under it can't be read: that is as bad as covering so many
    /// points, but not as bad as covering the player.
    /// </summary>
    private const float UnderCard = 3;

    private readonly List<Vector2> _spared = [];
    private float? _above,
        _aside;

    public RectTransform? Tail { get; set; }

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
        _above ??= rect.AnchoredPosition.Y;
        // all in units of the bubble, as seen from the place that it points at
        float scale = point.WorldScale.X;
        var place = new Vector2(point.Position.X, point.Position.Y) / scale;
        var (low, high) = (-place, Host.Get<Application>().Size / scale - place);
        float half = rect.Width / 2,
            left = low.X + Margin + half,
            right = high.X - Margin - half,
            tail = MathF.Max(0, half - Corner);
        float clear = high.X - low.X > high.Y - low.Y ? MathF.Min(left + Overlay.Hud.Wide.Reach.X, right) : left,
            aside = left < right ? Math.Clamp(Math.Clamp(0, clear, right), -tail, tail) : 0,
            top = _above.Value + rect.Height * (1 - rect.Pivot.Y),
            ceiling = high.Y - HeightOfInterface(high - low, high.X - aside - half),
            up = _above.Value - Math.Clamp(top - ceiling, 0, rect.Height);
        if (Spares != null && left < right)
        {
            ListSpared(scale, place);
            float bottom = up - rect.Height * rect.Pivot.Y;
            float free = FindRoom(
                aside,
                clear,
                (MathF.Max(left, -tail - Loose), MathF.Min(right, tail + Loose)),
                (new(-half, bottom), new(half, bottom + rect.Height))
            );
            aside = free + ((_aside ?? free) - free) * MathF.Pow(Left, Host.Clock.Delta);
            _aside = aside;
        }
        rect.AnchoredPosition = new(aside, up);
        if (Tail != null)
            Tail.AnchoredPosition = Tail.AnchoredPosition with { X = -Math.Clamp(aside, -tail, tail) };
    }

    private float HeightOfInterface(Vector2 window, float fromTheRight) =>
        window.Y > window.X ? Overlay.Hud.Tall.Reach.Y
        : fromTheRight < Overlay.Stars.Wide.Reach.X ? Overlay.Stars.Wide.Reach.Y
        : fromTheRight < Overlay.Sign.Wide.Reach.X ? Overlay.Sign.Wide.Reach.Y
        : Margin;

    private void ListSpared(float scale, Vector2 place)
    {
        _spared.Clear();
        Spares!(_spared);
        for (int i = 0; i < _spared.Count; i++)
            _spared[i] = _spared[i] / scale - place;
    }

    /// <summary>
    /// As near to its place as it can be where it covers the fewest of them; it does not go to and fro between two that are alike.
    /// </summary>
    private float FindRoom(float wanted, float clear, (float Left, float Right) range, (Vector2 Low, Vector2 High) bubble)
    {
        float best = wanted,
            least = Cost(wanted);
        for (float way = Step; way < range.Right - range.Left + Step; way += Step)
            foreach (float to in (ReadOnlySpan<float>)[MathF.Max(range.Left, wanted - way), MathF.Min(range.Right, wanted + way)])
                if (Cost(to) is var cost && cost < least)
                    (best, least) = (to, cost);
        return best;

        float Cost(float aside)
        {
            float covered = aside < MathF.Min(clear, wanted) ? UnderCard : 0;
            foreach (var at in _spared)
                if (at.X > bubble.Low.X + aside && at.X < bubble.High.X + aside && at.Y > bubble.Low.Y && at.Y < bubble.High.Y)
                    covered++;
            return covered * 1000 + MathF.Abs(aside - wanted) + (_aside is { } now ? MathF.Abs(aside - now) / 2 : 0);
        }
    }
}
