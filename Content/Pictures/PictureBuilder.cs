/*
 * Turns SVG drawings into PNG atlas pages and a JSON index that says where each drawing lies.
 * Build loads the files in parallel, makes a Piece of each drawing for every scale that Scales
 * gives, lets Pack place the pieces, draws the pages and writes the index. Pack must run before
 * Draw and WriteIndex, which both read the Page, X and Y that it sets. The index also holds a hash
 * of the sources, by which the next run sees that nothing has changed.
 */
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Quarrymoor.Content.Builder;
using SkiaSharp;
using Svg.Skia;

namespace Quarrymoor.Content.Pictures;

/// <summary>
/// Draws the SVG files below a folder into atlas pages. Kit pieces are drawn at twice their size and sliced there; icons once
/// for each size that is used, since one large icon shrunk by the graphics card gets saw teeth. Each folder has its own pages,
/// so that what is shown together lies together.
/// </summary>
public static class PictureBuilder
{
    /// <summary>
    /// Version goes into the hash that Build compares. A change to the sizes, the packing or the
    /// drawing leaves the SVG files as they are, so only a new Version makes the pages anew.
    /// </summary>
    private const int Gap = 2,
        Version = 5;
    private static readonly int[] IconSizes = [24, 32, 40, 48, 64, 96, 128, 192];

    private sealed record Source(string Address, string Svg, SKPicture Drawing, SKSize Size, float[]? Border);

    /// <summary>One drawing on its way to a page.</summary>
    private sealed class Piece(Source source, float scale)
    {
        public readonly Source Source = source;
        public readonly float Scale = scale;
        /// <summary>
        /// The .01 absorbs float error: a product of 24.000002 stays 24 pixels instead of becoming
        /// 25, while 301.5 still becomes 302.
        /// </summary>
        public readonly int Width = (int)MathF.Ceiling(source.Size.Width * scale - .01f),
            Height = (int)MathF.Ceiling(source.Size.Height * scale - .01f);
        public int Page,
            X,
            Y;
    }

    public static void Build(string folder, string built, Findings findings)
    {
        var files = Directory.EnumerateFiles(folder, "*.svg", SearchOption.AllDirectories).Order(StringComparer.Ordinal).ToList();
        var texts = files.ConvertAll(File.ReadAllText);
        // Addresses are hashed along with the texts, so a renamed or moved file counts as a change
        // too.
        string source = Convert.ToHexStringLower(
            SHA256.HashData(
                Encoding.UTF8.GetBytes($"{Version}\n{string.Join('\n', files.Select(f => Address(folder, f)))}\n{string.Concat(texts)}")
            )
        );
        string index = Path.Combine(built, "atlas.json");
        if (File.Exists(index) && File.ReadAllText(index).Contains(source))
            return;

        // AsOrdered keeps the order of the files, and with it the packing, the same from run to
        // run. Load runs on several threads, so findings gets its errors from several at once.
        var sources = files
            .AsParallel()
            .AsOrdered()
            .Select((f, i) => Load(Address(folder, f), texts[i], findings))
            .Where(s => s != null)
            .Select(s => s!)
            .ToList();
        // Findings are shared with the steps before, so their errors stop the drawing too. The
        // index stays untouched, and the next run tries again.
        if (findings.HasErrors)
            return;
        var pieces = sources.SelectMany(s => Scales(s).Select(scale => new Piece(s, scale))).ToList();
        int pages = Pack(pieces);
        Parallel.For(0, pages, page => Draw([.. pieces.Where(p => p.Page == page)], Path.Combine(built, $"atlas-{page}.png")));
        // Written last: if drawing a page throws, no index claims that the new pages are there.
        WriteIndex(index, source, pages, pieces);
    }

    /// <summary>
    /// "kit/button.svg" below the folder becomes "kit/button". This is the key in the index, and
    /// its first part decides the scales and the page.
    /// </summary>
    private static string Address(string folder, string file) =>
        Path.ChangeExtension(Path.GetRelativePath(folder, file), null).Replace('\\', '/');

    private static Source? Load(string address, string text, Findings findings)
    {
        string file = $"Art/Pictures/{address}.svg";
        try
        {
            var svg = new SKSvg();
            if (svg.FromSvg(text) is not { } picture || picture.CullRect.Width <= 0)
                throw new FormatException("The file draws nothing.");
            return new(address, text, picture, picture.CullRect.Size, Slices(text));
        }
        catch (Exception e) when (e is FormatException or System.Xml.XmlException)
        {
            findings.Error(file, (e as System.Xml.XmlException)?.LineNumber ?? 1, e.Message);
            return null;
        }
    }

    private static float[]? Slices(string svg)
    {
        const string Name = "data-slice=\"";
        int at = svg.IndexOf(Name, StringComparison.Ordinal);
        if (at < 0)
            return null;
        at += Name.Length;
        // Numbers stand apart by exactly one space: "12 12 8 8" gives four. An empty or odd word
        // throws a FormatException, which Load turns into a finding.
        return [.. svg[at..svg.IndexOf('"', at)].Split(' ').Select(n => float.Parse(n, CultureInfo.InvariantCulture))];
    }

    private static IEnumerable<float> Scales(Source source)
    {
        // The longer side counts: a drawing of 100 by 50 gets eight scales from .24 to 1.92, the
        // smallest being 24 by 12 pixels.
        float side = MathF.Max(source.Size.Width, source.Size.Height);
        return source.Address.StartsWith("kit/", StringComparison.Ordinal) ? [2f]
            : side is > 1000 or < 16 ? [1f]
            : side > 200 ? [1f, 1.5f]
            : IconSizes.Select(size => size / side);
    }

    // ---- pages

    /// <summary>
    /// Rows of falling height, folder by folder; gives the number of pages. The kit is needed at once and lies together; all
    /// else is read when it is first shown, so its pages are small, and a picture that is larger has one to itself.
    /// </summary>
    private static int Pack(List<Piece> pieces)
    {
        int page = -1;
        // Only the first folder counts, so "kit/a/b" lies with the kit. Each address needs a
        // slash, or the cut throws.
        foreach (var folder in pieces.GroupBy(p => p.Source.Address[..p.Source.Address.IndexOf('/')]))
        {
            page++;
            int x = Gap,
                y = Gap,
                row = 0,
                size = folder.Key == "kit" ? 2048 : 1024;
            foreach (var piece in folder.OrderByDescending(p => p.Height).ThenBy(p => p.Source.Address, StringComparer.Ordinal))
            {
                // Five icons of 192 fit a row of 1024: they start at 2, 198, 394, 590 and 786, and
                // a sixth would end beyond the page. At x == Gap a piece stays, however wide, as a
                // new row would not help.
                if (x > Gap && x + piece.Width + Gap > size)
                    (x, y, row) = (Gap, y + row + 2 * Gap, 0);
                // Must follow the row check, which may have moved y. Heights fall, so what follows
                // in a row fits where its first piece did.
                if (y > Gap && y + piece.Height + Gap > size)
                    (x, y, row, page) = (Gap, Gap, 0, page + 1);
                piece.Page = page;
                piece.X = x;
                piece.Y = y;
                x += piece.Width + 2 * Gap;
                row = Math.Max(row, piece.Height);
            }
        }
        return page + 1;
    }

    private static void Draw(List<Piece> pieces, string file)
    {
        // The page is only as large as its pieces need, and grows beyond the size in Pack for a
        // piece that is larger.
        using var page = new SKBitmap(
            new SKImageInfo(
                pieces.Max(p => p.X + p.Width) + Gap,
                pieces.Max(p => p.Y + p.Height) + Gap,
                SKColorType.Rgba8888,
                SKAlphaType.Premul
            )
        );
        using var canvas = new SKCanvas(page);
        foreach (var piece in pieces)
        {
            using var own = new SKBitmap(new SKImageInfo(piece.Width, piece.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
            using (var draw = new SKCanvas(own))
            {
                // Not piece.Scale: the size was rounded to whole pixels, and the drawing is
                // stretched by that fraction to fill them.
                draw.Scale(piece.Width / piece.Source.Size.Width, piece.Height / piece.Source.Size.Height);
                draw.DrawPicture(piece.Source.Drawing);
            }
            // its edge goes on for a pixel, so that smoothing finds nothing foreign there
            var all = new SKRect(0, 0, piece.Width, piece.Height);
            foreach (var (dx, dy) in new[] { (-1, 0), (1, 0), (0, -1), (0, 1) })
                canvas.DrawBitmap(
                    own,
                    all,
                    SKRect.Create(piece.X + dx, piece.Y + dy, piece.Width, piece.Height),
                    SKSamplingOptions.Default
                );
            // Src overwrites even with transparent pixels. This wipes the four shifted copies
            // inside the rectangle, which would thicken half-transparent edges, and leaves them
            // only in the one pixel around it.
            using var replace = new SKPaint { BlendMode = SKBlendMode.Src };
            canvas.DrawBitmap(own, all, SKRect.Create(piece.X, piece.Y, piece.Width, piece.Height), SKSamplingOptions.Default, replace);
        }
        using var image = SKImage.FromBitmap(page);
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        using var stream = File.Create(file);
        data.SaveTo(stream);
    }

    /// <summary>
    /// Size and Border are in the units of the SVG, before scaling; no slices become four zeros.
    /// Each entry of Drawn is page, x, y, width, height and scale, in this order.
    /// </summary>
    private static void WriteIndex(string file, string source, int pages, List<Piece> pieces) =>
        File.WriteAllBytes(
            file,
            JsonSerializer.SerializeToUtf8Bytes(
                new
                {
                    Source = source,
                    Pages = Enumerable.Range(0, pages).Select(p => $"atlas-{p}.png"),
                    Pictures = pieces
                        .GroupBy(p => p.Source)
                        .ToDictionary(
                            p => p.Key.Address,
                            p => new
                            {
                                Size = new[] { p.Key.Size.Width, p.Key.Size.Height },
                                Border = p.Key.Border ?? [0, 0, 0, 0],
                                Drawn = p.Select(d => new[] { d.Page, d.X, d.Y, d.Width, d.Height, d.Scale }),
                            }
                        ),
                }
            )
        );
}
