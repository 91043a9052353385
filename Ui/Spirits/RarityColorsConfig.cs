using System.Numerics;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Ui.Spirits;

/// <summary>How rare a spirit is, told by a colour and by one to four small stones.</summary>
public static class RarityColorsConfig
{
    private static readonly string[] Names = ["spark", "glow", "flame", "star"];
    private static readonly Vector4[] Rarity = [Tint.Of(0xF4EEDF), Tint.Of(0xCFE3AC), Tint.Of(0xFFCF9A), Tint.Of(0xD7BBE2)];

    public static Vector4 GetRarityColor(SpiritRarityId rarity) => Rarity[IndexOf(rarity)];

    /// <summary>The frame of a card.</summary>
    internal static string FrameOf(SpiritRarityId rarity) => "kit/rare-" + Names[IndexOf(rarity)];

    /// <summary>The stones, as one picture of 80 × 22.</summary>
    internal static string StonesOf(SpiritRarityId rarity) => "kit/pips-" + Names[IndexOf(rarity)];

    private static int IndexOf(SpiritRarityId rarity) => Math.Clamp(rarity.Id - 1, 0, Names.Length - 1);
}
