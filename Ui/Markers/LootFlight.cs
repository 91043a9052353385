using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Motion;

namespace Quarrymoor.Ui.Markers;

/// <summary>The way from where something was found to its counter.</summary>
internal static class LootFlight
{
    public const float Duration = .5f;

    /// <summary>In an arc, pressed flat as it slips into its counter.</summary>
    public static Tween FlyTo(this Transform what, Vector3 target)
    {
        var from = what.Position;
        var aside = new Vector3(target.Y - from.Y, from.X - target.X, 0) * .18f;
        what.ScaleTo(new Vector3(.5f, .25f, 1), Duration).Ease(static t => t * t * t * t);
        return what
            .Object.Host.Animate(0, 1, Duration, t => what.Position = Vector3.Lerp(from, target, t) + aside * MathF.Sin(MathF.PI * t), what)
            .Ease(Ease.InOutQuad);
    }
}
