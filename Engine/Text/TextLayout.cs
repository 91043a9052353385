using System.Numerics;

namespace Quarrymoor.Engine.Text;

/// <summary>A letter in its place: left end of the line that it stands on, from the lower left corner of the box.</summary>
public readonly record struct Letter(char Character, Face Face, float Size, Vector2 Position, Vector4? Color);

/// <summary>
/// Lays a text out in a box: lines, alignment, and the largest whole size at which everything fits. What is too long even at
/// the smallest runs over the edge and is not cut.
/// </summary>
public sealed class TextLayout
{
    private readonly record struct Line(int From, int To, float Width, float Height, float Ascent);

    private readonly List<Marked> _marked = [];
    private readonly List<Line> _lines = [];
    private readonly List<Letter> _letters = [];

    public IReadOnlyList<Letter> Letters => _letters;

    /// <summary>Without tags and line ends.</summary>
    public int Count => _letters.Count;

    /// <summary>The size that it was laid out in.</summary>
    public float Size { get; private set; }

    /// <summary>What the lines cover, from the lower left corner of the box.</summary>
    public (Vector2 Low, Vector2 High) Bounds { get; private set; }
    public Vector2 Extent => Bounds.High - Bounds.Low;

    /// <param name="tags">whether tags are read; what players type is shown as it is</param>
    public void Set(string text, TextStyle style, Vector2 box, Align align, bool tags = true)
    {
        Markup.Read(text, tags, _marked);
        Size = Fit(style, box);
        Break(style, Size, box.X);
        Place(style, box, align);
    }

    /// <summary>How large a text wants to be when nothing limits it but a width.</summary>
    public static Vector2 Measure(string text, TextStyle style, float width = float.MaxValue, bool tags = true)
    {
        var layout = new TextLayout();
        layout.Set(text, style with { Least = 0 }, new(width, float.MaxValue), Align.TopLeft, tags);
        return layout.Extent;
    }

    private float Fit(TextStyle style, Vector2 box)
    {
        if (style.Smallest >= style.Size || Fits(style, style.Size, box))
            return style.Size;
        int low = (int)MathF.Ceiling(style.Smallest),
            high = (int)MathF.Ceiling(style.Size) - 1;
        while (low < high) // the largest whole size that fits, or the smallest allowed
        {
            int middle = (low + high + 1) / 2;
            if (Fits(style, middle, box))
                low = middle;
            else
                high = middle - 1;
        }
        return low;
    }

    private bool Fits(TextStyle style, float size, Vector2 box)
    {
        Break(style, size, box.X);
        float height = 0;
        foreach (var line in _lines)
        {
            if (line.Width > box.X + .5f)
                return false;
            height += line.Height;
        }
        return height <= box.Y + .5f;
    }

    private float Scaled(in Marked m, TextStyle style, float size) => m.Size > 0 ? m.Size * size / style.Size : size;

    private static Face FaceOf(in Marked m, TextStyle style) => m.Bold ? Face.Bold : style.Face;

    private void Break(TextStyle style, float size, float width)
    {
        _lines.Clear();
        int from = 0,
            space = -1;
        float used = 0;
        for (int i = 0; i < _marked.Count; i++)
        {
            var m = _marked[i];
            if (m.Letter == '\n')
            {
                Close(from, i, style, size);
                from = i + 1;
                used = 0;
                space = -1;
                continue;
            }
            if (m.Letter == ' ')
                space = i;
            used += Font.Of(FaceOf(m, style)).Width(m.Letter, Scaled(m, style, size));
            if (!style.Wraps || used <= width + .01f || m.Letter == ' ' || space < from)
                continue;
            Close(from, space, style, size);
            from = space + 1;
            used = 0;
            for (int k = from; k <= i; k++)
                used += Font.Of(FaceOf(_marked[k], style)).Width(_marked[k].Letter, Scaled(_marked[k], style, size));
            space = -1;
        }
        Close(from, _marked.Count, style, size);
    }

    private void Close(int from, int to, TextStyle style, float size)
    {
        float width = 0,
            height = 0,
            ascent = 0;
        while (to > from && _marked[to - 1].Letter == ' ')
            to--;
        for (int i = from; i < to; i++)
        {
            var m = _marked[i];
            float s = Scaled(m, style, size);
            var font = Font.Of(FaceOf(m, style));
            width += font.Width(m.Letter, s);
            height = MathF.Max(height, s);
            ascent = MathF.Max(ascent, font.Ascent(s));
        }
        if (to == from)
            (height, ascent) = (size, Font.Of(style.Face).Ascent(size));
        _lines.Add(
            new(
                from,
                to,
                width,
                _lines.Count == 0 ? height : height * style.Line,
                ascent + (_lines.Count == 0 ? 0 : height * (style.Line - 1))
            )
        );
    }

    private void Place(TextStyle style, Vector2 box, Align align)
    {
        _letters.Clear();
        float height = 0,
            widest = 0;
        foreach (var line in _lines)
            (height, widest) = (height + line.Height, MathF.Max(widest, line.Width));
        bool endless = box.Y > 1e6f;
        float top = endless ? height : height + (box.Y - height) * align.Y;
        float room = box.X > 1e6f ? widest : box.X,
            left = float.MaxValue,
            y = top;
        foreach (var line in _lines)
        {
            float x = (room - line.Width) * align.X;
            left = MathF.Min(left, x);
            for (int i = line.From; i < line.To; i++)
            {
                var m = _marked[i];
                float size = Scaled(m, style, Size);
                var face = FaceOf(m, style);
                _letters.Add(new(m.Letter, face, size, new(x, y - line.Ascent), m.Color));
                x += Font.Of(face).Width(m.Letter, size);
            }
            y -= line.Height;
        }
        Bounds = (new(left, y), new(left + widest, top));
    }
}
