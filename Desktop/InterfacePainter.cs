/*
 * Draws the pictures and letters of the interface as textured quads, between a Begin that sets
 * blending and culling and an End that sends out what is queued. Both Draw methods lead to Put,
 * which keeps one run of quads open as long as the texture stays the same. Letters come from
 * Glyphs, which has Raylib draw each one when it is missing and packs it into a single shared
 * page. Colours are multiplied by their alpha in Put, and the page gives out coverage in all four
 * channels, because Begin chooses premultiplied blending; these three must change together.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Raylib_cs;
using Texture = Quarrymoor.Engine.Rendering.Texture;

namespace Quarrymoor.Desktop;

/// <summary>Draws the interface through the library's own batch. The screen is turned over here: its y runs down.</summary>
internal sealed class InterfacePainter(Uploads uploads, Glyphs glyphs) : IPainter
{
    /// <summary>
    /// Texture of the open run of quads; 0 means that none is open and Rlgl.End must not be called.
    /// </summary>
    private uint _bound;
    private float _height;

    /// <summary>
    /// Pictures only, counted since Begin; letters have their own count.
    /// </summary>
    public int Quads { get; private set; }
    public int Letters { get; private set; }

    public void Begin(Vector2 size)
    {
        _height = size.Y;
        _bound = 0;
        Quads = 0;
        Letters = 0;
        // A mirrored quad has its corners the other way round and would be culled.
        Rlgl.DisableBackfaceCulling();
        Rlgl.DisableDepthTest();
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
    }

    public void End()
    {
        if (_bound != 0)
            Rlgl.End();
        Rlgl.SetTexture(0);
        // The queued quads must go out before the blend mode changes back.
        Rlgl.DrawRenderBatchActive();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.EnableBackfaceCulling();
    }

    public void Draw(Texture texture, in Region source, in Quad quad, Vector4 color)
    {
        uint id = uploads.Texture(texture);
        Put(id, source, texture.Width, texture.Height, quad, color);
        Quads++;
    }

    public void Draw(char letter, Face face, int pixels, Vector2 position, Vector2 right, Vector2 up, Vector4 color, in ClipArea clip)
    {
        var glyph = glyphs.Get(letter, face, pixels);
        // Nothing was drawn for this letter, so there is nothing to place or count.
        if (glyph.Width == 0)
            return;
        // whole pixels keep small text sharp, unless it is moving with a popup that grows
        if (right == Vector2.UnitX && up == Vector2.UnitY)
            position = new(MathF.Round(position.X), MathF.Round(position.Y));
        var source = new Region(glyph.X, glyph.Y, glyph.Width, glyph.Height);
        // Top counts downwards from the baseline to the upper edge. With Top -10 and Height 12 the
        // origin lies 2 below the baseline and the upper edge 10 above it.
        var quad = new Quad(position + right * glyph.Left - up * (glyph.Top + glyph.Height), right * glyph.Width, up * glyph.Height);
        if (!clip.Cut(ref source, ref quad))
            return;
        Put(glyphs.Texture, source, Glyphs.PageSize, Glyphs.PageSize, quad, color);
        Letters++;
    }

    private void Put(uint id, in Region source, int width, int height, in Quad quad, Vector4 color)
    {
        // A full batch is drawn out by the check, so the run is started afresh even for the same
        // texture. Four is the number of corners that follow.
        if (id != _bound || Rlgl.CheckRenderBatchLimit(4))
        {
            if (_bound != 0)
                Rlgl.End();
            Rlgl.SetTexture(id);
            Rlgl.Begin(DrawMode.Quads);
            _bound = id;
        }
        // Half transparent (1, .5, 0, .5) becomes the bytes 128, 64, 0, 128; the .5 added before
        // each cast rounds instead of cutting off.
        color = Vector4.Clamp(color, Vector4.Zero, Vector4.One) * 255;
        float alpha = color.W / 255;
        Rlgl.Color4ub((byte)(color.X * alpha + .5f), (byte)(color.Y * alpha + .5f), (byte)(color.Z * alpha + .5f), (byte)(color.W + .5f));
        float u0 = source.X / width,
            u1 = (source.X + source.Width) / width,
            v0 = source.Y / height,
            v1 = (source.Y + source.Height) / height;
        // The first row of a picture is its top, so the upper corners get v0.
        Corner(quad.Origin + quad.Up, u0, v0);
        Corner(quad.Origin, u0, v1);
        Corner(quad.Origin + quad.Right, u1, v1);
        Corner(quad.Origin + quad.Right + quad.Up, u1, v0);
    }

    private void Corner(Vector2 at, float u, float v)
    {
        // A vertex takes the texture coordinate set last, so this comes first. At height 720 a y
        // of 700 becomes 20.
        Rlgl.TexCoord2f(u, v);
        Rlgl.Vertex2f(at.X, _height - at.Y);
    }
}

/// <summary>Where a drawn letter lies on the page, and where it stands beside the point that it is written at.</summary>
internal readonly record struct Glyph(int X, int Y, int Width, int Height, int Left, int Top);

/// <summary>One page of letters, each drawn when it is first written in a size: small text is sharp only in its own.</summary>
internal sealed unsafe class Glyphs(Action<char> missed)
{
    public const int PageSize = 2048;
    private readonly Dictionary<(char, Face, int), Glyph> _known = [];
    /// <summary>
    /// The next free place and the tallest picture of the current row. The gap of one pixel around
    /// each picture keeps linear filtering from picking up its neighbours.
    /// </summary>
    private int _x = 1,
        _y = 1,
        _row;

    private readonly TextureBuffer _page = new();

    public uint Texture => _page.Id;

    public Glyph Get(char letter, Face face, int pixels) =>
        _known.TryGetValue((letter, face, pixels), out var known) ? known : Make(letter, face, Math.Clamp(pixels, 6, 220));

    private Glyph Make(char letter, Face face, int pixels)
    {
        // Made with the first letter; until then Texture is 0.
        if (Texture == 0)
            Start();
        var font = Engine.Text.Font.Of(face);
        int code = letter,
            top = (int)font.Ascent(pixels);
        // The substitute is stored under the letter that was asked for. White space that the font
        // lacks is not reported.
        if (!font.Has(letter) && !char.IsWhiteSpace(letter))
        {
            missed(letter);
            code = font.Has('□') ? '□' : '?';
        }
        Glyph glyph = default;
        fixed (byte* file = font.File)
        {
            var drawn = Raylib.LoadFontData(file, font.File.Length, pixels, &code, 1, FontType.Default);
            if (drawn != null && drawn->Image is { Width: > 0, Height: > 0 } image && image.Data != null)
            {
                // At _x 2040 a picture 10 wide would need 2051 pixels, so it opens a new row below
                // the tallest of this one.
                if (_x + image.Width + 1 > PageSize)
                    (_x, _y, _row) = (1, _y + _row + 1, 0);
                if (_y + image.Height + 1 > PageSize)
                {
                    // The places remembered so far are about to be overwritten, so they must be
                    // forgotten.
                    _known.Clear();
                    _x = 1;
                    _y = 1;
                    _row = 0;
                }
                var both = new byte[image.Width * image.Height * 2];
                var gray = new ReadOnlySpan<byte>(image.Data, image.Width * image.Height);
                // Two bytes a pixel: white, then coverage. Only the second shows, through the
                // channel mapping set in Start.
                for (int i = 0; i < gray.Length; i++)
                    (both[2 * i], both[2 * i + 1]) = (255, gray[i]);
                fixed (byte* p = both)
                    Rlgl.UpdateTexture(Texture, _x, _y, image.Width, image.Height, PixelFormat.UncompressedGrayAlpha, p);
                // OffsetY counts from the top of the line; less the ascent it counts from the
                // baseline, as Draw expects.
                glyph = new(_x, _y, image.Width, image.Height, drawn->OffsetX, drawn->OffsetY - top);
                _x += image.Width + 1;
                _row = Math.Max(_row, image.Height);
            }
            Raylib.UnloadFontData(drawn, 1);
        }
        return _known[(letter, face, pixels)] = glyph;
    }

    private void Start()
    {
        // The zeros keep the gaps between letters clear.
        fixed (byte* empty = new byte[PageSize * PageSize * 2])
            _page.Id = Rlgl.LoadTexture(empty, PageSize, PageSize, PixelFormat.UncompressedGrayAlpha, 1);
        _page.Weighs(PageSize * PageSize * 2);
        Gl.glBindTexture(Gl.Texture2D, Texture);
        int* all = stackalloc int[4]; // white with its alpha multiplied in: four times the coverage
        // Coverage 128 is read as (128, 128, 128, 128), which is half transparent white, already
        // multiplied.
        for (int i = 0; i < 4; i++)
            all[i] = (int)Gl.Green;
        Gl.glTexParameteriv(Gl.Texture2D, Gl.SwizzleRgba, all);
        Gl.glTexParameteri(Gl.Texture2D, Gl.MinFilter, (int)Gl.Linear);
        Gl.glTexParameteri(Gl.Texture2D, Gl.MagFilter, (int)Gl.Linear);
        Gl.glBindTexture(Gl.Texture2D, 0);
    }
}
