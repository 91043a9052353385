using System.Numerics;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.Art.Models.Kit;

/// <summary>The few surfaces of the world; colours stand in the vertices.</summary>
public static class Materials
{
    /// <summary>The hero has a rim of light on the side of the sun.</summary>
    public static readonly Material Lit = new("lit"), Hero = new("lit") { ["Rim"] = new(.75f, 0, 0, 0), ["Npc"] = Vector4.One },
        People = new("lit") { ["Npc"] = Vector4.One };
    /// <summary>The ground where it wears layers.</summary>
    public static readonly Material Ground = new("ground");
    /// <summary>What may lie over things, by its number less one: what the ground of the place wears, moss, soot, damp.</summary>
    public static readonly Material[] Projected = [Ground, Over(0x7E9450, .5f), Over(0x3A2C3C, .55f), Over(0x5C7C90, .4f)];
    public static readonly Material Air = new("air") { Queue = 1000, CastsShadow = false, WritesDepth = false },
        Cloud = MakeCloud(.25f, default), Bank = MakeCloud(1, Tint.Of(0xE6E2F2));
    public static readonly Material Outline = new("outline") { CastsShadow = false, ["Tint"] = Tint.Of(0x385485) };
    public static readonly Material Water = Liquid("water"), Slag = Liquid("lava");
    public static readonly Material Halo = Glow(Blending.Additive), Mixed = Glow(Blending.Transparent);
    public static readonly Material Blob = new("blob") { Blending = Blending.Transparent, WritesDepth = false, BothSides = true };

    private static Material MakeCloud(float strength, Vector4 color) =>
        new("cloud") { CastsShadow = false, ["Strength"] = new(strength, 0, 0, 0), ["Tint"] = color };

    private static Material Liquid(string shader) => new(shader) { Blending = Blending.Transparent, WritesDepth = false };
    private static Material Over(uint color, float share) => new("lit") { ["Tint"] = Tint.Of(color, share) };

    private static Material Glow(Blending blending)
    {
        var material = new Material("glow") { Blending = blending, WritesDepth = false, BothSides = true };
        material["Tint"] = Vector4.One;
        return material;
    }
}
