using System.Numerics;
using Quarrymoor.World.Light.Palette;
using Xunit;

namespace Quarrymoor.Rules.Location;

/// <summary>Colours by their numbers: each has a cell of ten texels, two in a row, and what lies beyond the edge is cut.</summary>
public sealed class PaletteTests
{
    private static readonly Vector4 Red = new(1, 0, 0, 1),
        Green = new(0, 1, 0, 1),
        Blue = new(0, 0, 1, 1);
    private readonly WorldPaletteEditor _palette = new() { TopTexturesCount = 2 };

    private static ColorCategory Of(params (int Id, Vector4 Color)[] colours) =>
        new()
        {
            IDList =
            [
                .. colours.Select(static c => new ColorCategoryID
                {
                    ID = c.Id,
                    Color = c.Color,
                    TopTexturePointer = c.Id,
                }),
            ],
        };

    /// <summary>The letter of the largest part at the middle of each of the four cells; "-" is black.</summary>
    private string Cells() =>
        string.Concat(
            new[] { (5, 5), (12, 5), (5, 12), (15, 15) }.Select(at =>
            {
                var p = _palette.GeneratedPalette!.Pixels.AsSpan((at.Item2 * 16 + at.Item1) * 4, 3);
                return p[0] > 0 ? 'r'
                    : p[1] > 0 ? 'g'
                    : p[2] > 0 ? 'b'
                    : '-';
            })
        );

    [Fact]
    public void TheLaterOfTwoWithTheSameNumberWins()
    {
        _palette.CategoryIDs.AddRange([Of((1, Red), (3, Red)), Of((3, Blue), (4, Green), (9, Green))]);
        _palette.GetPaletteTexture();
        Assert.Equal("r-bg", Cells());
        Assert.Equal(.95f, _palette.GetColorChannelFromPaletteList(3).W);
        Assert.Equal((default, new Vector4(0, 0, 0, 1)), (_palette.GetColorChannelFromPaletteList(7), _palette.GetColorFromPaletteList(7)));

        _palette.ReOrderCategoryDown(0);
        _palette.ReOrderCategoryDown(1); // it is the last one already
        _palette.ReOrderCategoryUp(0);
        _palette.RemoveCategoryID(0, -1);
        _palette.RemoveCategoryID(0, 2);
        _palette.RemoveCategory(-1);
        _palette.GetPaletteTexture();
        Assert.Equal("r-rg", Cells());

        _palette.Override([new() { ID = 2, Color = Blue }, new() { ID = 0, Color = Blue }, new() { ID = 40, Color = Blue }]);
        Assert.Equal("rbrg", Cells());
    }
}
