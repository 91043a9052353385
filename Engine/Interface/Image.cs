/*
 * Draws one rectangle of the interface each time the canvas pass calls Draw. A texture is used if
 * there is one, then an atlas picture, and failing both the white texture tinted with the colour.
 * The mode decides how an atlas picture is cut into pieces, and the pieces go through Put, which
 * turns rectangle units into screen positions and applies the mask. Rectangle positions count up
 * from the lower left while texture regions count down from the upper left, so vertical source
 * positions are flipped along the way.
 */
using System.Numerics;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.Engine.Interface;

/// <summary>
/// Matters for atlas pictures only; a texture or a plain colour covers the rectangle in whatever
/// mode.
/// </summary>
public enum ImageMode
{
    Plain,
    Sliced,
    Tiled,
    FilledAcross,
    FilledUp,
    FilledAround,
}

/// <summary>Shows a picture of the atlas, any texture, or a plain colour.</summary>
public sealed class Image : Graphic
{
    private Picture? _picture;

    public Picture? Picture
    {
        get => _picture;
        set
        {
            _picture = value;
            // Only Plain gives way, so a mode chosen earlier survives. The switch is not undone by
            // a later picture without slices, and Plain for a sliced picture has to be set after
            // the picture.
            if (value?.Border.Slices == true && Mode == ImageMode.Plain)
                Mode = ImageMode.Sliced;
        }
    }

    /// <summary>Instead of a picture: any texture, with the part of it that is shown (0 to 1, may move and repeat).</summary>
    public Texture? Texture { get; set; }
    public (Vector2 From, Vector2 Size) Window { get; set; } = (Vector2.Zero, Vector2.One);

    public ImageMode Mode { get; set; }

    /// <summary>0 to 1, for the filled modes.</summary>
    public float Fill { get; set; } = 1;
    /// <summary>
    /// Read only in Plain mode with an atlas picture; the other modes stretch or repeat over the
    /// rectangle.
    /// </summary>
    public bool KeepAspect { get; set; }

    /// <summary>Drawn so much larger than its rectangle on each side: room for shadows, which take no taps.</summary>
    public float Outset { get; set; }

    public override void Draw(IPainter painter, in DrawState state)
    {
        var color = Color with { W = Color.W * state.Alpha };
        if (color.W <= 0)
            return;
        var size = Rect.Size + new Vector2(2 * Outset);
        // The lower left corner as seen from the pivot, the point that Rect.Out measures from.
        var origin = -Rect.Size * Rect.Pivot - new Vector2(Outset);
        if (Texture != null)
        {
            // files begin at their top row, what is drawn or made in memory at its bottom one
            bool file = Texture.File != null;
            // With a height of 100, From.Y .25 and Size.Y .5, top is 75. A file is read from row
            // 25 for 50 rows; a texture made in memory from row 75 for -50, which turns it
            // upright.
            float height = Window.Size.Y * Texture.Height,
                top = (Window.From.Y + Window.Size.Y) * Texture.Height;
            var source = new Region(
                Window.From.X * Texture.Width,
                file ? Texture.Height - top : top,
                Window.Size.X * Texture.Width,
                file ? height : -height
            );
            Put(painter, Texture, source, origin, size, color, state.Clip);
            return;
        }
        var atlas = Host.Get<Canvases>();
        if (_picture is not { } picture)
        {
            Put(painter, atlas.White, new(0, 0, 1, 1), origin, size, color, state.Clip);
            return;
        }
        // A plain picture is stretched as a whole, so the stretch counts towards the size asked
        // for: 96 units shown across 192 at a canvas scale of 1.5 ask for 3. Elsewhere the canvas
        // scale alone is passed.
        ref readonly var drawing = ref picture.For(
            Mode is ImageMode.Plain ? state.Scale * MathF.Max(size.X / picture.Size.X, size.Y / picture.Size.Y) : state.Scale
        );
        if (drawing.Page < 0)
        {
            DrawMissing(painter, picture.Address, atlas.Missing, origin, size, color, state);
            return;
        }
        var page = atlas.Page(drawing.Page);
        var whole = new Region(drawing.X, drawing.Y, drawing.Width, drawing.Height);
        switch (Mode)
        {
            case ImageMode.Sliced:
                DrawSliced(painter, page, whole, drawing.Scale, picture.Border, origin, size, color, state);
                break;
            case ImageMode.Tiled:
                DrawTiled(painter, page, whole, picture.Size, origin, size, color, state.Clip);
                break;
            case ImageMode.FilledAcross:
                // Source and target shrink by the same share, so the picture is uncovered rather
                // than squeezed.
                Put(painter, page, whole with { Width = whole.Width * Fill }, origin, size with { X = size.X * Fill }, color, state.Clip);
                break;
            case ImageMode.FilledUp:
                Put(
                    painter,
                    page,
                    whole with
                    {
                        Y = whole.Y + whole.Height * (1 - Fill),
                        Height = whole.Height * Fill,
                    },
                    origin,
                    size with
                    {
                        Y = size.Y * Fill,
                    },
                    color,
                    state.Clip
                );
                break;
            case ImageMode.FilledAround:
                DrawAround(painter, page, whole, origin, size, color, state.Clip);
                break;
            default:
                if (KeepAspect)
                {
                    // The smaller ratio lets the whole picture fit, centred: 100 × 50 in 200 × 200
                    // is doubled to 200 × 100 and raised by 50.
                    float scale = MathF.Min(size.X / picture.Size.X, size.Y / picture.Size.Y);
                    origin += (size - picture.Size * scale) / 2;
                    size = picture.Size * scale;
                }
                Put(painter, page, whole, origin, size, color, state.Clip);
                break;
        }
    }

    private static readonly TextStyle Complaint = new(Face.Bold, 16, Vector4.One) { Least = 8 };

    /// <summary>A checkerboard with the address that was asked for.</summary>
    private void DrawMissing(
        IPainter painter,
        string address,
        Texture board,
        Vector2 origin,
        Vector2 size,
        Vector4 color,
        in DrawState state
    )
    {
        Put(painter, board, new(0, 0, board.Width, board.Height), origin, size, color, state.Clip);
        var text = new TextLayout();
        // The space after each slash splits the address into words. The layout gets the rectangle
        // without the outset because DrawText starts at the rectangle's own corner.
        text.Set(address.Replace("/", "/ "), Complaint, Rect.Size, Align.Center, false);
        DrawText(painter, text, int.MaxValue, Complaint.Color, state);
    }

    /// <summary>
    /// Takes a corner and size in rectangle units. Empty pieces are dropped here, so callers may
    /// pass slices or fills of no width. Both edges are differences of converted points, which
    /// keeps a turned rectangle turned.
    /// </summary>
    private void Put(IPainter painter, Texture texture, Region source, Vector2 low, Vector2 size, Vector4 color, in ClipArea clip)
    {
        if (size.X <= 0 || size.Y <= 0)
            return;
        var origin = Rect.Out(low);
        var quad = new Quad(origin, Rect.Out(low with { X = low.X + size.X }) - origin, Rect.Out(low with { Y = low.Y + size.Y }) - origin);
        // Cut narrows source and quad in place, so it must run before the draw; LeavesMasks skips
        // it and leaves both whole.
        if (LeavesMasks || clip.Cut(ref source, ref quad))
            painter.Draw(texture, source, quad, color);
    }

    /// <summary>Corners keep their size, edges stretch one way, the middle both; the cuts lie on whole pixels of the screen.</summary>
    private void DrawSliced(
        IPainter painter,
        Texture page,
        Region whole,
        float drawn,
        Border border,
        Vector2 origin,
        Vector2 size,
        Vector4 color,
        in DrawState state
    )
    {
        // Borders too big for the rectangle shrink together by one factor: 20 + 20 in a width of
        // 30 gives .75, so 15 each and no middle. The inner 1 guards against dividing by zero
        // without borders.
        float shrink = MathF.Min(
            1,
            MathF.Min(size.X / MathF.Max(1, border.Left + border.Right), size.Y / MathF.Max(1, border.Top + border.Bottom))
        );
        float scale = MathF.Max(state.Scale, .01f);
        float Cut(float units) => MathF.Round(units * shrink * scale) / scale;
        Span<float> x = [0, Cut(border.Left), size.X - Cut(border.Right), size.X],
            y = [0, Cut(border.Bottom), size.Y - Cut(border.Top), size.Y];
        // The same cuts in pixels of the drawing. They are not shrunk, so a corner is always shown
        // complete, only smaller.
        Span<float> u = [0, border.Left * drawn, whole.Width - border.Right * drawn, whole.Width],
            v = [0, border.Bottom * drawn, whole.Height - border.Top * drawn, whole.Height];
        for (int row = 0; row < 3; row++)
        for (int column = 0; column < 3; column++)
            Put(
                painter,
                page,
                new(whole.X + u[column], whole.Y + whole.Height - v[row + 1], u[column + 1] - u[column], v[row + 1] - v[row]),
                origin + new Vector2(x[column], y[row]),
                new(x[column + 1] - x[column], y[row + 1] - y[row]),
                color,
                state.Clip
            );
    }

    private void DrawTiled(
        IPainter painter,
        Texture page,
        Region whole,
        Vector2 tile,
        Vector2 origin,
        Vector2 size,
        Vector4 color,
        in ClipArea clip
    )
    {
        // Starts at the upper left and cuts the last column and row: tiles of 40 across 100 are
        // 40, 40 and 20 wide, the last with half its source. Both sides of the tile must be above
        // zero, as they are the loop steps.
        for (float top = 0; top < size.Y; top += tile.Y)
        for (float left = 0; left < size.X; left += tile.X)
        {
            float width = MathF.Min(tile.X, size.X - left),
                height = MathF.Min(tile.Y, size.Y - top);
            Put(
                painter,
                page,
                whole with
                {
                    Width = whole.Width * width / tile.X,
                    Height = whole.Height * height / tile.Y,
                },
                origin + new Vector2(left, size.Y - top - height),
                new(width, height),
                color,
                clip
            );
        }
    }

    /// <summary>Clockwise from the top, in narrow strips.</summary>
    private void DrawAround(IPainter painter, Texture page, Region whole, Vector2 origin, Vector2 size, Vector4 color, in ClipArea clip)
    {
        const int Rows = 24;
        for (int row = 0; row < Rows; row++)
        for (int column = 0; column < Rows; column++)
        {
            // The centre of the cell, from the middle of the square. With an even number of cells
            // it never falls on the middle itself.
            float x = (column + .5f) / Rows - .5f,
                y = (row + .5f) / Rows - .5f;
            // With x before y the angle is 0 at the top and grows clockwise: right gives .25, left
            // gives -.25, which becomes .75. A cell is drawn whole or not at all, so the edge
            // moves in steps.
            float turn = MathF.Atan2(x, y) / MathF.Tau;
            if ((turn < 0 ? turn + 1 : turn) > Fill)
                continue;
            Put(
                painter,
                page,
                new(
                    whole.X + whole.Width * column / Rows,
                    whole.Y + whole.Height * (Rows - 1 - row) / Rows,
                    whole.Width / Rows,
                    whole.Height / Rows
                ),
                origin + size * new Vector2(column, row) / Rows,
                size / Rows,
                color,
                clip
            );
        }
    }
}
