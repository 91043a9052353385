using System.Numerics;
using System.Text.Json.Serialization;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model.Values;

namespace Quarrymoor.World.Light;

/// <summary>A small picture of colours that shaders look things up in: one gradient along each side.</summary>
public sealed class DefaultTextureRampData
{
    public Gradient XGradient { get; set; } = new();
    public Gradient YGradient { get; set; } = new();
    public FlatPoint RampTextureResolution { get; set; } = new(16, 16);

    /// <summary>As it was last drawn.</summary>
    [JsonIgnore]
    public Texture? RampTexture { get; private set; }

    /// <summary>Into the same texture as before, so that no visit leaves one behind.</summary>
    public void Generate(string name, Func<Vector4, Vector4, float, Vector4> texel)
    {
        var (width, height) = (Math.Max(1, RampTextureResolution.X), Math.Max(1, RampTextureResolution.Y));
        var pixels = GenerateColorRamp.Draw(XGradient.At, YGradient.At, texel, width, height);
        if (RampTexture is { } known && known.Width == width && known.Height == height)
            known.SetPixels(pixels);
        else
            RampTexture = Texture.FromPixels(name, width, height, pixels);
    }
}

/// <summary>How many texels along each side.</summary>
public readonly record struct FlatPoint([property: JsonPropertyName("x")] int X, [property: JsonPropertyName("y")] int Y);

public enum GradientGenerateType
{
    Multiply,
    Multiply_Doubled,
    Additive,
}

/// <summary>Gradients whose places are bent by curves before they are looked up.</summary>
public sealed class CurvedTextureRampData
{
    public Gradient XGradient { get; set; } = new();
    public Gradient YGradient { get; set; } = new();
    public Curve? XCurve { get; set; } = new((0, 0), (1, 1));
    public Curve? YCurve { get; set; } = new((0, 0), (1, 1));
    public GradientGenerateType Mode { get; set; }
    public FlatPoint Resolution { get; set; } = new(16, 16);

    [JsonIgnore]
    public Texture? Texture { get; private set; }

    public void GenerateRampTexture(string name)
    {
        var pixels = GenerateColorRamp.Draw(
            u => XGradient.At(XCurve?.At(u) ?? u),
            v => YGradient.At(YCurve?.At(v) ?? v),
            GenerateColorRamp.Mixing(Mode),
            Resolution.X,
            Resolution.Y
        );
        if (Texture is { } known && known.Width == Resolution.X && known.Height == Resolution.Y)
            known.SetPixels(pixels);
        else
            Texture = Texture.FromPixels(name, Resolution.X, Resolution.Y, pixels);
    }
}

/// <summary>Draws ramps. The last column and row stand a step before 1.</summary>
public static class GenerateColorRamp
{
    private const float Brighter = 1.77f;

    public static Vector4 LightRamp(Vector4 x, Vector4 y, float v) => Vector4.Lerp(y, x, Math.Clamp(v, 0, 1)) * Brighter;

    public static Vector4 Multiply(Vector4 x, Vector4 y, float v) => y * x;

    public static Func<Vector4, Vector4, float, Vector4> Mixing(GradientGenerateType type) =>
        type switch
        {
            GradientGenerateType.Additive => static (x, y, _) => Vector4.Clamp((x + y) * (x + y), Vector4.Zero, Vector4.One),
            GradientGenerateType.Multiply_Doubled => static (x, y, _) => x * y * 2,
            _ => Multiply,
        };

    /// <param name="texel">from the colours of both gradients, and from how high the row lies</param>
    public static byte[] Draw(
        Func<float, Vector4> x,
        Func<float, Vector4> y,
        Func<Vector4, Vector4, float, Vector4> texel,
        int width,
        int height
    )
    {
        var pixels = new byte[width * height * 4];
        for (int j = 0; j < height; j++)
        for (int i = 0; i < width; i++)
        {
            float v = (float)j / height;
            var c = Vector4.Clamp(texel(x((float)i / width), y(v), v), Vector4.Zero, Vector4.One) * 255;
            int at = (j * width + i) * 4;
            pixels[at] = (byte)(c.X + .5f);
            pixels[at + 1] = (byte)(c.Y + .5f);
            pixels[at + 2] = (byte)(c.Z + .5f);
            pixels[at + 3] = (byte)(c.W + .5f);
        }
        return pixels;
    }
}
