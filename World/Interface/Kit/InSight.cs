using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;

namespace Quarrymoor.World.Interface.Kit;

/// <summary>Moves a bubble aside where it would leave the window; its tail goes on pointing at the same place.</summary>
public sealed class InSight : Component
{
    private const float Margin = 12, Corner = 40;

    public RectTransform Tail { get; set; } = null!;

    // after the marker that carries it has found its place, and before it is drawn
    protected override void OnEnable() => Host.On(Phase.Layout, Keep);
    protected override void OnDisable() => Host.Off(Phase.Layout, Keep);

    private void Keep()
    {
        if (Transform.Parent is not { } point) return;
        var rect = (RectTransform)Transform;
        float scale = point.WorldScale.X, at = point.Position.X / scale, half = rect.Width / 2, room = Host.Get<Application>().Size.X / scale;
        float low = half + Margin, high = room - half - Margin, most = MathF.Max(0, half - Corner);
        float aside = low < high ? Math.Clamp(Math.Clamp(at, low, high) - at, -most, most) : 0;
        rect.AnchoredPosition = rect.AnchoredPosition with { X = aside };
        Tail.AnchoredPosition = Tail.AnchoredPosition with { X = -aside };
    }
}
