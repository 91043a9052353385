using System.Numerics;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Art.Models.Kit;

/// <summary>The few surfaces of the world; colours stand in the vertices.</summary>
public static class Materials
{
    /// <summary>A shader keeps the last value that anybody gave it, so whoever has none of its own says so.</summary>
    public static readonly Material Lit = new("lit") { ["Tint"] = default, ["Glow"] = default }, Sea = new("sea") { CastsShadow = false, ["Heaped"] = default };
    public static readonly Material Water = new("water") { Blending = Blending.Transparent };
    public static readonly Material Halo = Glow(Blending.Additive), Mixed = Glow(Blending.Transparent);

    private static Material Glow(Blending blending)
    {
        var material = new Material("glow") { Blending = blending, WritesDepth = false, BothSides = true };
        material["Tint"] = Vector4.One;
        return material;
    }
}
