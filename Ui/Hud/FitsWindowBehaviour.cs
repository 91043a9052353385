using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Hud;

/// <summary>Makes a row smaller when it is wider than the window: whoever has saved up much still reads all their counters.</summary>
public sealed class FitsWindowBehaviour : Component
{
    /// <summary>Left and right of the row together.</summary>
    public const float Margin = 32;

    protected override void LateUpdate()
    {
        float scale = MathF.Min(1, (WindowShape.Width(Host) - Margin) / ((RectTransform)Transform).Width);
        if (Transform.LocalScale.X != scale)
            Transform.LocalScale = new Vector3(scale, scale, 1);
    }
}
