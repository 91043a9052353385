using System.Numerics;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.Engine.Interface;

/// <summary>A part of a texture in its pixels, counted from the upper left.</summary>
public readonly record struct Region(float X, float Y, float Width, float Height);

/// <summary>A parallelogram on the screen: its lower left corner and the two edges that leave it.</summary>
public readonly record struct Quad(Vector2 Origin, Vector2 Right, Vector2 Up)
{
    public bool Straight => Right.Y == 0 && Up.X == 0;
}

/// <summary>What the interface is drawn with. The window implements it; nothing of it is kept from frame to frame.</summary>
public interface IPainter
{
    void Draw(Texture texture, in Region source, in Quad quad, Vector4 color);

    /// <summary>
    /// A letter out of the drawing of its face at so many pixels, standing at a point with these directions for one pixel.
    /// </summary>
    void Draw(char letter, Face face, int pixels, Vector2 position, Vector2 right, Vector2 up, Vector4 color, in ClipArea clip);
}

/// <summary>What a mask leaves of the screen.</summary>
public readonly record struct ClipArea(Vector2 Low, Vector2 High)
{
    public static readonly ClipArea None = new(new(float.MinValue), new(float.MaxValue));

    public ClipArea And(ClipArea other) => new(Vector2.Max(Low, other.Low), Vector2.Min(High, other.High));

    public bool Has(Vector2 point) => point.X >= Low.X && point.Y >= Low.Y && point.X <= High.X && point.Y <= High.Y;

    /// <summary>Cuts a straight piece with its source; false when nothing is left. Turned pieces stay whole.</summary>
    public bool Cut(ref Region source, ref Quad quad)
    {
        if (!quad.Straight)
            return true;
        var (a, b) = (quad.Origin, quad.Origin + new Vector2(quad.Right.X, quad.Up.Y));
        var (low, high) = (Vector2.Max(Vector2.Min(a, b), Low), Vector2.Min(Vector2.Max(a, b), High));
        if (low.X >= high.X || low.Y >= high.Y)
            return false;
        if (low == a && high == b)
            return true;
        float u = (low.X - a.X) / quad.Right.X,
            v = (high.X - a.X) / quad.Right.X,
            s = (low.Y - a.Y) / quad.Up.Y,
            t = (high.Y - a.Y) / quad.Up.Y;
        source = new(source.X + source.Width * u, source.Y + source.Height * (1 - t), source.Width * (v - u), source.Height * (t - s));
        quad = new(low, new(high.X - low.X, 0), new(0, high.Y - low.Y));
        return true;
    }
}
