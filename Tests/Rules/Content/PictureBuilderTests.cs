/*
 * Builds SVG drawings into picture pages in a temporary folder and reads them back through Atlas
 * to see what was kept. Draw writes the sources into the drawings subfolder, Build writes its
 * result beside them in _folder, and both tests then read that result. Each test has its own
 * folder, since xunit makes a new object per test, and Dispose removes it.
 */
using Quarrymoor.Content.Builder;
using Quarrymoor.Content.Pictures;
using Quarrymoor.Engine;
using SkiaSharp;
using Xunit;

namespace Quarrymoor.Rules.Content;

public sealed class PictureBuilderTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    private Findings Build()
    {
        var findings = new Findings();
        PictureBuilder.Build(Path.Combine(_folder, "drawings"), _folder, findings);
        return findings;
    }

    /// <summary>
    /// The path fills the whole viewBox with one colour, so a pixel of another colour anywhere in
    /// the picture means it was cut or covered. What is given as more lands among the attributes of
    /// the svg element.
    /// </summary>
    private void Draw(string address, int width, int height, string color, string more = "")
    {
        string file = Path.Combine(_folder, "drawings", address + ".svg");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(
            file,
            $"""<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {width} {height}" width="{width}" height="{height}" {more}><path d="M0 0H{width}V{height}H0Z" fill="{color}"/></svg>"""
        );
    }

    /// <summary>Every drawing shows its own picture up to its last pixel: nothing is cut off, and nothing lies over another.</summary>
    [Fact]
    public void EachDrawingHasItsOwnPlace()
    {
        var colors = new Dictionary<string, SKColor>
        {
            ["art/wide"] = SKColors.Red,
            ["art/tall"] = SKColors.Lime,
            ["icons/one"] = SKColors.Blue,
            ["icons/two"] = SKColors.Yellow,
            ["kit/panel"] = SKColors.Cyan,
        };
        Draw("art/wide", 1600, 900, "#FF0000");
        Draw("art/tall", 400, 480, "#00FF00");
        Draw("icons/one", 96, 96, "#0000FF");
        Draw("icons/two", 96, 48, "#FFFF00");
        Draw("kit/panel", 80, 60, "#00FFFF", "data-slice=\"20 21 22 23\"");
        Assert.Empty(Build().All);

        var atlas = Atlas.Read(_folder);
        Assert.Equal(new Border(20, 21, 22, 23), atlas.Find("kit/panel")!.Border);
        var pages = atlas.Pages.Select(SKBitmap.Decode).ToList();
        // Each address may have several drawings, so all are probed, at the four corners and the
        // middle. The last pixel lies at X + Width - 1: a width of 96 from X 10 ends at 105.
        foreach (var (address, color) in colors)
        foreach (var d in atlas.Find(address)!.Drawings)
        foreach (
            var (x, y) in new[]
            {
                (d.X, d.Y),
                (d.X + d.Width - 1, d.Y),
                (d.X, d.Y + d.Height - 1),
                (d.X + d.Width - 1, d.Y + d.Height - 1),
                (d.X + d.Width / 2, d.Y + d.Height / 2),
            }
        )
            Assert.Equal(color, pages[d.Page].GetPixel(x, y));
    }

    [Fact]
    public void ABrokenDrawingIsNamedAndTheOldPicturesStay()
    {
        Draw("icons/one", 96, 96, "#0000FF");
        Build();
        // This goes straight into the icons folder, which exists only because Draw made it above.
        // The finding must name the drawing by its address under Art/Pictures, not by its
        // temporary path.
        File.WriteAllText(Path.Combine(_folder, "drawings", "icons", "two.svg"), "<svg");
        Assert.StartsWith("Art/Pictures/icons/two.svg:1: ", Assert.Single(Build().All).ToString());
        Assert.NotNull(Atlas.Read(_folder).Find("icons/one"));
    }
}
