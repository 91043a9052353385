using System.Numerics;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Art.Models.Kit;

/// <summary>The few surfaces of the world; colours stand in the vertices.</summary>
public static class Materials
{
    public static readonly Material Lit = new("lit"), Sea = new("sea") { CastsShadow = false };
    public static readonly Material Water = new("water") { Blending = Blending.Transparent };
    public static readonly Material Halo = Glow(Blending.Additive), Mixed = Glow(Blending.Transparent);

    private static Material Glow(Blending blending)
    {
        var material = new Material("glow") { Blending = blending, WritesDepth = false, BothSides = true };
        material["Tint"] = Vector4.One;
        return material;
    }
}
