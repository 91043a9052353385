/*
 * Leaves the palette to one WorldPaletteEditor, which takes the overrides and is asked for its
 * texture in GenerateRamps; ProcessGlobals publishes what it has generated.
 */
using Quarrymoor.World.Light.Palette;

namespace Quarrymoor.World.Light.Blocks;

/// <summary>The colours that are known by numbers.</summary>
public sealed class WorldPaletteParameters : LightBlock
{
    public WorldPaletteEditor WorldPaletteEditor { get; } = new();

    public override void GenerateRamps() => WorldPaletteEditor.GetPaletteTexture();

    public void OverrideColorPalette(IReadOnlyList<ColorCategoryID> entries) => WorldPaletteEditor.Override(entries);

    public override void ProcessGlobals()
    {
        // Each texture is checked by itself: a missing one leaves its global untouched.
        if (WorldPaletteEditor.GeneratedPalette is { } palette)
            Globals.Set("_GWPaletteTex", palette);
        if (WorldPaletteEditor.GeneratedPaletteChannels is { } channels)
            Globals.Set("_GWPaletteChannelTex", channels);
    }
}
