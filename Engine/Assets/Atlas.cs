using System.Numerics;
using System.Text.Json;

namespace Quarrymoor.Engine;

/// <summary>One drawing of a picture on a page of the atlas, so many pixels for each unit.</summary>
public readonly record struct Drawing(int Page, int X, int Y, int Width, int Height, float Scale);

/// <summary>What stays unstretched when a picture is sliced, in units from its edges.</summary>
public readonly record struct Border(float Left, float Top, float Right, float Bottom)
{
    public bool Slices => Left + Top + Right + Bottom > 0;
}

/// <summary>A picture by its address: its natural size in units, its border, and the sizes in which it was drawn, smallest first.</summary>
public sealed class Picture(string address, Vector2 size, Border border, Drawing[] drawings)
{
    public string Address { get; } = address;
    public Vector2 Size { get; } = size;
    public Border Border { get; } = border;
    public IReadOnlyList<Drawing> Drawings => drawings;

    /// <summary>The smallest drawing that need not be enlarged.</summary>
    public ref readonly Drawing For(float pixelsPerUnit)
    {
        for (int i = 0; i < drawings.Length; i++)
            if (drawings[i].Scale >= pixelsPerUnit - .02f)
                return ref drawings[i];
        return ref drawings[^1];
    }
}

/// <summary>The index of all pictures. Headless reads only this; the window loads the pages too.</summary>
public sealed class Atlas
{
    private readonly Dictionary<string, Picture> _pictures = [];

    /// <summary>The files with the pixels.</summary>
    public IReadOnlyList<string> Pages { get; private init; } = [];
    public IEnumerable<Picture> Pictures => _pictures.Values;

    public Picture? Find(string address) => _pictures.GetValueOrDefault(address);

    public static Atlas Read(string folder)
    {
        using var index = JsonDocument.Parse(File.ReadAllBytes(Path.Combine(folder, "atlas.json")));
        var atlas = new Atlas
        {
            Pages = [.. index.RootElement.GetProperty("Pages").EnumerateArray().Select(p => Path.Combine(folder, p.GetString()!))],
        };
        foreach (var entry in index.RootElement.GetProperty("Pictures").EnumerateObject())
        {
            var size = Numbers(entry.Value.GetProperty("Size"));
            var border = entry.Value.TryGetProperty("Border", out var b) ? Numbers(b) : [0, 0, 0, 0];
            var drawings = entry
                .Value.GetProperty("Drawn")
                .EnumerateArray()
                .Select(Numbers)
                .Select(d => new Drawing((int)d[0], (int)d[1], (int)d[2], (int)d[3], (int)d[4], d[5]))
                .ToArray();
            atlas._pictures[entry.Name] = new Picture(
                entry.Name,
                new(size[0], size[1]),
                new(border[0], border[1], border[2], border[3]),
                drawings
            );
        }
        return atlas;
    }

    private static float[] Numbers(JsonElement list) => [.. list.EnumerateArray().Select(n => n.GetSingle())];
}
