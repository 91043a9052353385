/*
 * Builds ground pictures from small JSON plans and edits such plans, to check what
 * WorldTerrainEditor paints, refuses and changes. The picture tests go through Build, which has
 * kilns.png written into a temporary folder and hands back the findings; the pixels are then read
 * from that file. With 64 points and cells of 32, TerrainID 0 and 1 lie in the upper row, 2 and 3
 * in the lower one. TheListsOfAGroundGrowAndShrink uses Edit alone, text in and text out.
 */
using Quarrymoor.Content.Builder;
using Quarrymoor.Content.Terrain;
using Quarrymoor.Model.Values;
using SkiaSharp;
using Xunit;

namespace Quarrymoor.Rules.Content;

public sealed class GroundTests : IDisposable
{
    /// <summary>
    /// A piece from the middle of an object, without its braces, so that other members can follow.
    /// Each list has one entry, so 0 is the only number that fits.
    /// </summary>
    private const string Lists =
        """ "TerrainTextureResolution": 64, "TerrainDiffuseList": [ { "Name": "soot", "Texture": "patches 2" } ], "TerrainAlphaList": [ { "Name": "spots", "Texture": "patches 2 0.4 0.6" } ] """;
    /// <summary>
    /// xUnit makes a new instance for each case, so no case sees the picture of another.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("quarrymoor-ground-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    private List<string> Build(string slots)
    {
        var findings = new Findings();
        // The slots are set between the brackets as they are, so a row may close the list and add
        // members of its own, as the one with TerrainSlotsInRow does.
        WorldTerrainEditor.Build(
            new Dictionary<string, string> { ["kilns"] = $$"""{ {{Lists}}, "TerrainSlots": [ {{slots}} ] }""" },
            _folder,
            findings
        );
        return [.. findings.All.Select(f => f.Text)];
    }

    [Fact]
    public void EachLayerLiesInItsCellAndContinuesAtItsOtherSide()
    {
        Assert.Empty(
            Build("""{ "TerrainID": 1, "TextureDark": "000000", "TextureTint": "FF8000" }, { "TerrainID": 2, "AlphaOverride": true }""")
        );
        // Unpremul keeps the colours apart from alpha, so Red is not darkened where a layer is
        // thin.
        using var picture = SKBitmap.Decode(
            File.ReadAllBytes(Path.Combine(_folder, "kilns.png")),
            new SKImageInfo(64, 64, SKColorType.Rgba8888, SKAlphaType.Unpremul)
        );
        Assert.Equal((0, 255, 0), (picture.GetPixel(10, 10).Alpha, picture.GetPixel(42, 10).Alpha, picture.GetPixel(42, 42).Alpha));
        // Cell 2 lies at x 0 to 31 and y 32 to 63. Its alpha comes from the spots, so fully clear
        // and fully opaque points must both occur; the values between are set aside.
        Assert.Equal(
            [0, 255],
            Enumerable
                .Range(0, 32 * 32)
                .Select(i => (int)picture.GetPixel(i % 32, 32 + i / 32).Alpha)
                .Where(static a => a is 0 or 255)
                .Distinct()
                .Order()
        );
        // x 32 and 63 are the first and last column of cell 1. Laid side by side they must nearly
        // meet, within 40 of 255.
        for (int y = 0; y < 32; y++)
            Assert.InRange(Math.Abs(picture.GetPixel(32, y).Red - picture.GetPixel(63, y).Red), 0, 40);
    }

    /// <summary>A red surface without blue: where it lies depends on the channel that is asked.</summary>
    [Theory]
    [InlineData("Red", 255), InlineData("Green", 128), InlineData("Blue", 0)]
    public void ALayerLiesWhereOneOfItsChannelsIs(string channel, int most)
    {
        Assert.Empty(
            Build(
                $$"""
                { "TerrainID": 0, "TextureDark": "000000", "TextureTint": "FF8000", "AlphaOverride": true,
                  "AlphaOverrideFromSourceTexture": true, "UseAlphaFrom{{channel}}Channel": true }
                """
            )
        );
        using var picture = SKBitmap.Decode(
            File.ReadAllBytes(Path.Combine(_folder, "kilns.png")),
            new SKImageInfo(64, 64, SKColorType.Rgba8888, SKAlphaType.Unpremul)
        );
        // FF8000 has red 255, green 128 and blue 0, which bounds the alpha. The strongest point
        // must reach three quarters of that: 96 to 128 for green, exactly 0 for blue.
        Assert.InRange(Enumerable.Range(0, 32 * 32).Max(i => (int)picture.GetPixel(i % 32, i / 32).Alpha), most * .75, most);
    }

    /// <summary>
    /// Four cells make 3 the last TerrainID, and a single surface leaves only DiffuseID 0. Each row
    /// must lead to exactly one finding.
    /// </summary>
    [Theory]
    [InlineData(
        """{ "TerrainID": 0, "TerrainName": "ash" }, { "TerrainID": 0, "TerrainName": "soot" }""",
        "ash and soot lie in the same cell"
    )]
    [InlineData("""{ "TerrainID": 4 }""", "lies in cell 4, which there is not")]
    [InlineData("""{ "TerrainID": 0, "DiffuseID": -1 }""", "asks for a surface that is not in the list")]
    [InlineData("""{ "TerrainID": 0, "DiffuseID": 1 }""", "asks for a surface that is not in the list")]
    [InlineData("""{ "TerrainID": 0, "Colour": 1 }""", "cannot be read")]
    [InlineData("""{ "TerrainID": 0, "TextureDark": "999999999999" }""", "too large")]
    [InlineData("""], "TerrainSlotsInRow": 0, "TerrainSlots": [""", "0 cells in a row of 64 points make no picture.")]
    public void WhatDoesNotFitIsSaid(string slots, string text) =>
        Assert.Contains(text, Assert.Single(Build(slots)), StringComparison.Ordinal);

    /// <summary>Only the list that was meant changes, and nothing goes that there isn't.</summary>
    [Theory]
    [InlineData("add", "layer", null, "ash soot NewTerrainLayer", 1), InlineData("remove", "layer", null, "ash", 1)]
    [InlineData("remove", "layer", "0", "soot", 1), InlineData("remove", "layer", "2", "ash soot", 1)]
    [InlineData("remove", "layer", "-1", "ash soot", 1), InlineData("add", "surface", null, "ash soot", 2)]
    [InlineData("remove", "surface", "0", "ash soot", 0), InlineData("add", "colour", null, null, 0)]
    [InlineData("remove", "layer", "ash", null, 0)]
    public void TheListsOfAGroundGrowAndShrink(string change, string list, string? number, string? layers, int surfaces)
    {
        string text =
            $$"""{ {{Lists}}, "TerrainSlots": [ { "TerrainName": "ash", "TerrainID": 0 }, { "TerrainName": "soot", "Opacity": 0.5 } ] }""";
        string? after = WorldTerrainEditor.Edit(text, change, list, number);
        // null means that the change was not understood, as with the list "colour" or the number
        // "ash". A number outside the list, 2 or -1, gives back a text with nothing removed, and
        // without a number the last layer goes.
        if (layers == null)
        {
            Assert.Null(after);
            return;
        }
        var ground = Json.Read<WorldTerrainEditor>(after!)!;
        Assert.Equal(
            (layers, surfaces, 1),
            (
                string.Join(' ', ground.TerrainSlots.Select(s => s.TerrainName)),
                ground.TerrainDiffuseList.Count,
                ground.TerrainAlphaList.Count
            )
        );
        // Soot came without DiffuseID, AlphaID and TerrainID; writing fills in 0, 0 and -1 and
        // sets each layer on a line of its own.
        if (layers.StartsWith("ash soot", StringComparison.Ordinal))
            Assert.Contains(
                """
                    { "TerrainName": "soot", "DiffuseID": 0, "AlphaID": 0, "Opacity": 0.5, "TerrainID": -1 }
                """,
                after,
                StringComparison.Ordinal
            );
    }
}
