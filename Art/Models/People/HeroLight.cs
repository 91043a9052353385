using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Art.Models.People;

/// <summary>The little light around the hero, wherever they walk.</summary>
public sealed class HeroLight : Component
{
    private const float Range = 1.5f;
    private static readonly Vector3 Color = new(.20f, .13f, .05f);

    protected override void OnEnable()
    {
        var globals = Host.Get<Globals>();
        globals.Set("_GFLColor_0", Color);
        globals.Set("_GFLRange_0", Range);
        globals.Set("_GFLMultiply_0", 1);
    }

    protected override void OnDisable() => Host.Get<Globals>().Set("_GFLMultiply_0", 0);
    protected override void LateUpdate() => Host.Get<Globals>().Set("_GFLPos_0", Transform.Position);
}
