using System.Numerics;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Location.Effects;

namespace Quarrymoor.Art.Models.Kit;

/// <summary>The few surfaces of the world; colours stand in the vertices.</summary>
public static class Materials
{
    /// <summary>The hero has a rim of light on the side of the sun.</summary>
    public static readonly Material Lit = new("lit"),
        Hero = new("lit") { ["Rim"] = new(1.05f, 0, 0, 0), ["Npc"] = Vector4.One },
        People = new("lit") { ["Npc"] = Vector4.One };

    /// <summary>The ground where it wears layers.</summary>
    public static readonly Material Ground = new("ground");

    /// <summary>What may lie over things of each theme; its colour comes from the light of the place, by its number there.</summary>
    public static readonly IReadOnlyList<(int Theme, ProjectedTextureChunk[] Chunks)> Projected =
    [
        (1, [new("Worn ground", Ground), new("Moss", Over(1)), new("Soot", Over(2)), new("Damp", Over(3))]),
        (3, [new("Worn ground", Ground), new("Weed", Over(1)), new("Silt", Over(2)), new("Damp", Over(3))]),
        (4, [new("Worn ground", Ground), new("Ash", Over(1)), new("Soot", Over(2)), new("Slag", Over(3))]),
    ];
    public static readonly Material Air = new("air") { Queue = 1000, CastsShadow = false },
        Cloud = MakeCloud(.25f, default),
        Bank = MakeCloud(1, Tint.Of(0xE6E2F2));

    /// <summary>What comes next on the map: its outline, pale before the sky, and a ring that neither it nor a cloud cuts.</summary>
    public static readonly Material Outline =
            new("outline")
            {
                Queue = Air.Queue + 1,
                CastsShadow = false,
                ["Tint"] = Tint.Of(0xFFEFC8),
            },
        Ring =
            new("lit")
            {
                Queue = Air.Queue + 2,
                TestsDepth = false,
                CastsShadow = false,
            };
    public static readonly Material Water = Liquid("water"),
        Slag = Liquid("lava");
    public static readonly Material Halo = Glow(Blending.Additive),
        Mixed = Glow(Blending.Transparent);
    public static readonly Material Blob = new("blob")
    {
        Blending = Blending.Transparent,
        WritesDepth = false,
        BothSides = true,
    };

    private static Material MakeCloud(float strength, Vector4 color) =>
        new("cloud")
        {
            CastsShadow = false,
            ["Strength"] = new(strength, 0, 0, 0),
            ["Tint"] = color,
        };

    private static Material Liquid(string shader) => new(shader) { Blending = Blending.Transparent, WritesDepth = false };

    private static Material Over(int color) => new("over") { ["Colour"] = new(color, 0, 0, 0) };

    private static Material Glow(Blending blending)
    {
        var material = new Material("glow")
        {
            Blending = blending,
            WritesDepth = false,
            BothSides = true,
        };
        material["Tint"] = Vector4.One;
        return material;
    }
}
