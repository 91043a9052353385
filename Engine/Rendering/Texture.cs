namespace Quarrymoor.Engine.Rendering;

/// <summary>Pixels on the graphics card: from a file, from memory, or drawn into. Headless it is only its size.</summary>
public sealed class Texture
{
    private Texture(string name, int width, int height)
    {
        Name = name;
        Width = width;
        Height = height;
    }

    public string Name { get; }

    /// <summary>0 until a file has been read.</summary>
    public int Width { get; set; }
    public int Height { get; set; }
    public string? File { get; private init; }

    /// <summary>Red, green, blue, alpha; row 0 is the bottom.</summary>
    public byte[]? Pixels { get; private set; }

    /// <summary>Grows when the pixels were set anew.</summary>
    public int Version { get; private set; }
    public bool Smooth { get; init; } = true;
    public bool Repeats { get; init; }

    /// <summary>What the window keeps of it.</summary>
    public object? Uploaded { get; set; }

    public static Texture FromFile(string file) => new(Path.GetFileName(file), 0, 0) { File = file };

    public static Texture FromPixels(string name, int width, int height, byte[] rgba, bool smooth = true, bool repeats = false) =>
        new(name, width, height)
        {
            Pixels = rgba,
            Smooth = smooth,
            Repeats = repeats,
        };

    public static Texture Empty(string name, int width, int height, bool smooth = true, bool repeats = false) =>
        new(name, width, height) { Smooth = smooth, Repeats = repeats };

    public void SetPixels(byte[] rgba)
    {
        Pixels = rgba;
        Version++;
    }
}
