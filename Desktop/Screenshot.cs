/*
 * Holds a picture as four bytes per pixel, bottom row first, and joins or saves such pictures.
 * Beside interleaves the rows of two of them into a new array. Save works on a copy too, which it
 * flips, makes opaque and hands to raylib.
 */
using Raylib_cs;

namespace Quarrymoor.Desktop;

/// <summary>What was drawn: colours by pixel from the lower left corner.</summary>
public sealed unsafe class Screenshot(int width, int height, byte[] pixels)
{
    public int Width { get; } = width;
    public int Height { get; } = height;
    /// <summary>
    /// At a width of 10, pixel (3, 2) starts at byte (2 * 10 + 3) * 4 = 92. Alpha, the fourth byte,
    /// is left out.
    /// </summary>
    public (byte R, byte G, byte B) this[int x, int y] =>
        (pixels[(y * Width + x) * 4], pixels[(y * Width + x) * 4 + 1], pixels[(y * Width + x) * 4 + 2]);

    /// <summary>This one at the left, another of the same size at the right.</summary>
    public Screenshot Beside(Screenshot other)
    {
        var both = new byte[pixels.Length * 2];
        int row = Width * 4;
        for (int y = 0; y < Height; y++)
        {
            pixels.AsSpan(y * row, row).CopyTo(both.AsSpan(y * row * 2));
            other.Row(y).CopyTo(both.AsSpan(y * row * 2 + row));
        }
        return new(Width * 2, Height, both);
    }

    private Span<byte> Row(int y) => pixels.AsSpan(y * Width * 4, Width * 4);

    public void Save(string file)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        var rows = new byte[pixels.Length];
        // An image's first row is its top one, so with a height of 3 row 0 lands in row 2.
        for (int y = 0; y < Height; y++)
            pixels.AsSpan(y * Width * 4, Width * 4).CopyTo(rows.AsSpan((Height - 1 - y) * Width * 4));
        // Alpha left over from drawing would otherwise make parts of the saved picture
        // see-through.
        for (int i = 3; i < rows.Length; i += 4)
            rows[i] = 255;
        fixed (byte* p = rows)
        {
            var image = new Image
            {
                Data = p,
                Width = Width,
                Height = Height,
                Mipmaps = 1,
                Format = PixelFormat.UncompressedR8G8B8A8,
            };
            if (!Raylib.ExportImage(image, file))
                throw new IOException($"The picture {file} could not be written.");
        }
    }
}
