using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;
using Quarrymoor.Content.Builder;
using Quarrymoor.Model.Values;
using SkiaSharp;

namespace Quarrymoor.Content.Terrain;

/// <summary>A surface to choose from, by its name.</summary>
public sealed record TerrainTexture(string Name, string Texture);

/// <summary>One layer of a ground: a surface in a colour, and where it lies.</summary>
public sealed class TerrainSlot
{
    public string TerrainName { get; set; } = "NewTerrainLayer";
    public int DiffuseID { get; set; }
    public int AlphaID { get; set; }

    /// <summary>Only then it has holes.</summary>
    public bool AlphaOverride { get; set; }
    public bool AlphaOverrideFromSourceTexture { get; set; }

    /// <summary>The channels of the coloured surface that say where the layer lies. With none of them its brightness does.</summary>
    public bool UseAlphaFromRedChannel { get; set; }
    public bool UseAlphaFromGreenChannel { get; set; }
    public bool UseAlphaFromBlueChannel { get; set; }
    public bool UseAlphaFromAlphaChannel { get; set; }
    public bool UseInvertAlphaChannel { get; set; }

    /// <summary>Dark and light end of the surface; half of full light leaves the ground as it is.</summary>
    public string TextureDark { get; set; } = "808080";
    public string TextureTint { get; set; } = "808080";

    /// <summary>How thickly it lies.</summary>
    public float Opacity { get; set; } = 1;

    /// <summary>The cell of the atlas that it is baked into.</summary>
    public int TerrainID { get; set; } = -1;

    /// <param name="colour">of the texture that its alpha comes from</param>
    /// <param name="shade">how light that is, which is also its own alpha</param>
    internal float Cover(Vector3 colour, float shade)
    {
        if (!(UseAlphaFromRedChannel || UseAlphaFromGreenChannel || UseAlphaFromBlueChannel || UseAlphaFromAlphaChannel))
            return shade;
        float most = UseAlphaFromAlphaChannel ? shade : 0;
        if (UseAlphaFromRedChannel)
            most = MathF.Max(most, colour.X);
        if (UseAlphaFromGreenChannel)
            most = MathF.Max(most, colour.Y);
        return UseAlphaFromBlueChannel ? MathF.Max(most, colour.Z) : most;
    }
}

/// <summary>
/// Bakes the layers that a ground wears into one picture: a square of cells, each a layer that continues at its own other side.
/// The colours of a layer change those of the ground below it, and its alpha says where.
/// </summary>
public sealed partial class WorldTerrainEditor
{
    private const int Largest = 8192;

    public int TerrainSlotsInRow { get; set; } = 2;
    public int TerrainTextureResolution { get; set; } = 1024;
    public List<TerrainTexture> TerrainDiffuseList { get; set; } = [];
    public List<TerrainTexture> TerrainAlphaList { get; set; } = [];
    public List<TerrainSlot> TerrainSlots { get; set; } = [];

    /// <summary>Bakes what has changed since it was last baked.</summary>
    /// <param name="built">gets one picture for each file</param>
    public static void Build(IReadOnlyDictionary<string, string> files, string built, Findings findings)
    {
        Directory.CreateDirectory(built);
        var strict = new JsonSerializerOptions(Json.Options) { UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow };
        foreach (var (name, text) in files)
        {
            string source = $"Content/ground/{name}.json",
                picture = Path.Combine(built, name + ".png"),
                made = picture + ".from";
            if (File.Exists(picture) && File.Exists(made) && File.ReadAllText(made) == text)
                continue;
            try
            {
                var editor = JsonSerializer.Deserialize<WorldTerrainEditor>(text, strict)!;
                var conflicts = editor.CheckParameterConsistency().ToList();
                foreach (string conflict in conflicts)
                    findings.Error(source, 1, conflict);
                if (conflicts.Count > 0)
                    continue;
                File.WriteAllBytes(picture, editor.GetTerrainTexture());
                File.WriteAllText(made, text);
            }
            catch (JsonException e)
            {
                findings.Error(source, (int)(e.LineNumber ?? 0) + 1, $"This ground cannot be read: {e.Message}");
            }
            catch (Exception e) when (Findings.IsSlip(e))
            {
                findings.Error(source, 1, e.Message);
            }
        }
    }

    /// <summary>What is wrong with its layers: two in one cell, or one in a cell that there is not.</summary>
    internal IEnumerable<string> CheckParameterConsistency()
    {
        if (TerrainSlotsInRow < 1 || TerrainTextureResolution < TerrainSlotsInRow || TerrainTextureResolution > Largest)
            yield return $"{TerrainSlotsInRow} cells in a row of {TerrainTextureResolution} points make no picture.";
        var taken = new Dictionary<int, string>();
        foreach (var slot in TerrainSlots)
        {
            if (slot.TerrainID < 0 || slot.TerrainID >= TerrainSlotsInRow * TerrainSlotsInRow)
                yield return $"The layer {slot.TerrainName} lies in cell {slot.TerrainID}, which there is not.";
            else if (!taken.TryAdd(slot.TerrainID, slot.TerrainName))
                yield return $"The layers {taken[slot.TerrainID]} and {slot.TerrainName} lie in the same cell.";
            if (
                (uint)slot.DiffuseID >= TerrainDiffuseList.Count
                || slot.AlphaOverride && !slot.AlphaOverrideFromSourceTexture && (uint)slot.AlphaID >= TerrainAlphaList.Count
            )
                yield return $"The layer {slot.TerrainName} asks for a surface that is not in the list.";
        }
    }

    /// <summary>As PNG. A cell without a layer stays clear.</summary>
    private byte[] GetTerrainTexture()
    {
        int side = TerrainTextureResolution / TerrainSlotsInRow,
            row = side * TerrainSlotsInRow;
        byte[] pixels = new byte[row * row * 4];
        foreach (var slot in TerrainSlots)
        {
            var surface = Patterns.Read(TerrainDiffuseList[slot.DiffuseID].Texture);
            var cover =
                !slot.AlphaOverride ? static (_, _) => 1
                : slot.AlphaOverrideFromSourceTexture ? surface
                : Patterns.Read(TerrainAlphaList[slot.AlphaID].Texture);
            var (dark, light) = (Color(slot.TextureDark), Color(slot.TextureTint));
            int left = slot.TerrainID % TerrainSlotsInRow * side,
                top = slot.TerrainID / TerrainSlotsInRow * side;
            Parallel.For(0, side, y =>
            {
                for (int x = 0; x < side; x++)
                {
                    float u = (x + .5f) / side,
                        v = (y + .5f) / side,
                        there = cover(u, v);
                    var c = Vector3.Lerp(dark, light, surface(u, v));
                    if (slot.AlphaOverride)
                        there = slot.Cover(slot.AlphaOverrideFromSourceTexture ? c : new(there), there);
                    c *= 255;
                    int at = ((top + y) * row + left + x) * 4;
                    pixels[at] = (byte)c.X;
                    pixels[at + 1] = (byte)c.Y;
                    pixels[at + 2] = (byte)c.Z;
                    pixels[at + 3] = (byte)(255 * slot.Opacity * (slot.UseInvertAlphaChannel ? 1 - there : there));
                }
            });
        }
        using var image = SKImage.FromPixelCopy(new SKImageInfo(row, row, SKColorType.Rgba8888, SKAlphaType.Unpremul), pixels);
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    private static Vector3 Color(string hex)
    {
        uint c = uint.Parse(hex, System.Globalization.NumberStyles.HexNumber, System.Globalization.CultureInfo.InvariantCulture);
        return new Vector3(c >> 16 & 255, c >> 8 & 255, c & 255) / 255;
    }
}
