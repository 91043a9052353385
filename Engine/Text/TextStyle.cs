using System.Numerics;

namespace Quarrymoor.Engine.Text;

/// <summary>How a text looks and how it fits its box. <paramref name="Least"/> below the size lets it shrink that far.</summary>
public sealed record TextStyle(Face Face, float Size, Vector4 Color, float Line = 1.1f, bool Wraps = true, float Least = 0)
{
    public float Smallest => Least > 0 ? MathF.Min(Least, Size) : Size;
}

/// <summary>Where a text stands in its box: 0 left or bottom, ½ middle, 1 right or top.</summary>
public readonly record struct Align(float X, float Y)
{
    public static readonly Align Center = new(.5f, .5f),
        Left = new(0, .5f),
        Right = new(1, .5f),
        TopLeft = new(0, 1),
        Top = new(.5f, 1);
}
