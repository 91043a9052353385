/*
 * Keeps categories of numbered colours and draws them as two textures with the same grid of cells.
 * GetPaletteTexture runs Draw twice; Draw works out the number of each texel's cell, has it looked
 * up through Find and stores the result as bytes. Override then paints single cells over the
 * finished pictures without touching the lists, so it needs GetPaletteTexture before it and is
 * lost at the next one. The editing methods work on CategoryIDs, and their changes show in the
 * textures only after a new drawing.
 */
using System.Numerics;
using System.Text.Json.Serialization;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.World.Light.Palette;

/// <summary>A colour of the world, which is known by its number.</summary>
public sealed class ColorCategoryID
{
    public string IDName { get; set; } = "";
    /// <summary>
    /// Cells begin at number 1, so an entry that still has -1 is drawn nowhere.
    /// </summary>
    public int ID { get; set; } = -1;

    [JsonConverter(typeof(ColorJson))]
    public Vector4 Color { get; set; } = new(0, 0, 0, 1);
    public float Rvalue { get; set; }
    public float Gvalue { get; set; }
    public float Bvalue { get; set; }
    /// <summary>
    /// GetColorChannelFromPaletteList overwrites this from TopTexturePointer; Override takes it as
    /// it stands.
    /// </summary>
    public float AValue { get; set; }

    /// <summary>Which of the textures lies on what has this colour.</summary>
    public int TopTexturePointer { get; set; }
    public bool Show { get; set; } = true;
    public bool ShowInSearch { get; set; } = true;

    [JsonIgnore]
    public bool MarkAsSearched { get; set; }
}

public sealed class ColorCategory
{
    public string CategoryName { get; set; } = "";
    public int OrderID { get; set; } = -1;
    public bool ShowCategory { get; set; } = true;
    public bool ShowInSearch { get; set; } = true;
    public int StartAt { get; set; }
    public List<ColorCategoryID> IDList { get; set; } = [];

    /// <summary>One of its numbers stands twice; another category has its name; no cell is left for a number.</summary>
    [JsonIgnore]
    public bool HaveConflict { get; private set; }

    [JsonIgnore]
    public bool HaveConflictSameName { get; private set; }

    [JsonIgnore]
    public bool HaveConflictMoreIDThanMaximum { get; private set; }

    /// <summary>
    /// The list must contain this category itself: each entry then counts itself once, and only
    /// more than one is a conflict. Later edits do not refresh the results.
    /// </summary>
    internal void Compare(IReadOnlyList<ColorCategory> all, int mostColours)
    {
        HaveConflict = IDList.Exists(c => all.Sum(other => other.IDList.Count(o => o.ID == c.ID)) > 1);
        HaveConflictSameName = all.Count(c => c.CategoryName == CategoryName) > 1;
        HaveConflictMoreIDThanMaximum = IDList.Exists(c => c.ID > mostColours);
    }
}

/// <summary>The colours of one kind of place, as they stand in its file.</summary>
public sealed class UnlitColorPaletteHolder
{
    public string Name { get; set; } = "ColorPaletteName";
    public int ThemeID { get; set; }
    public List<ColorCategory> CategoryIDs { get; set; } = [];

    /// <summary>Tells each category what is wrong with it.</summary>
    /// <param name="mostColours">for how many there are cells</param>
    public void FindConflicts(int mostColours) => CategoryIDs.ForEach(c => c.Compare(CategoryIDs, mostColours));
}

/// <summary>
/// The colours of the world by their numbers, as two small textures: the colours themselves, and the channels that belong to
/// them. Number n lies in cell n - 1, counted row by row from the lower left.
/// </summary>
public sealed class WorldPaletteEditor
{
    public int TexelScale { get; set; } = 10;
    public (int X, int Y) PaletteRawResolution { get; set; } = (16, 16);
    public int TopTexturesCount { get; set; } = 1;

    /// <summary>Its colours hold where there is one.</summary>
    public UnlitColorPaletteHolder? MainColorPaletteAsset;
    private readonly List<ColorCategory> _own = [];
    /// <summary>
    /// While an asset is set, edits go into its list; the own list waits unseen and comes back when
    /// the asset is null.
    /// </summary>
    public List<ColorCategory> CategoryIDs => MainColorPaletteAsset?.CategoryIDs ?? _own;
    public Texture? GeneratedPalette { get; private set; }
    public Texture? GeneratedPaletteChannels { get; private set; }

    /// <summary>
    /// Both divisions round up, so a cut cell at the border counts too: 16 texels at a scale of 10
    /// make (16 + 9) / 10 = 2 cells in a row, and 2 * 2 = 4 in all.
    /// </summary>
    public int MostColours => CellsInRow * ((PaletteRawResolution.Y + TexelScale - 1) / TexelScale);
    private int CellsInRow => (PaletteRawResolution.X + TexelScale - 1) / TexelScale;

    /// <summary>Draws both, into the same textures as before.</summary>
    public void GetPaletteTexture()
    {
        GeneratedPalette = Draw(GeneratedPalette, "Palette_Texture", GetColorFromPaletteList);
        GeneratedPaletteChannels = Draw(GeneratedPaletteChannels, "PaletteChannels_Texture", GetColorChannelFromPaletteList);
    }

    private Texture Draw(Texture? into, string name, Func<int, Vector4> colorOf)
    {
        var (width, height) = PaletteRawResolution;
        var pixels = new byte[width * height * 4];
        // With 2 cells in a row at scale 10, texel x = 12, y = 3 gives 0 * 2 + 1 + 1 = 2, and x =
        // 0, y = 12 gives 1 * 2 + 0 + 1 = 3.
        for (int y = 0; y < height; y++)
        for (int x = 0; x < width; x++)
            Write(pixels, y * width + x, colorOf(y / TexelScale * CellsInRow + x / TexelScale + 1));
        // A texture of the right size is filled again, so whoever holds it keeps a current one;
        // after a change of resolution they must fetch the new one from the property.
        if (into == null || into.Width != width || into.Height != height)
            return Texture.FromPixels(name, width, height, pixels, smooth: false);
        into.SetPixels(pixels);
        return into;
    }

    private static void Write(byte[] pixels, int texel, Vector4 color)
    {
        // Clamping comes first because a byte cannot hold more than 255; the added half rounds to
        // the nearest, so .5 becomes 127.5 + .5 = 128.
        var c = Vector4.Clamp(color, Vector4.Zero, Vector4.One) * 255;
        pixels[texel * 4] = (byte)(c.X + .5f);
        pixels[texel * 4 + 1] = (byte)(c.Y + .5f);
        pixels[texel * 4 + 2] = (byte)(c.Z + .5f);
        pixels[texel * 4 + 3] = (byte)(c.W + .5f);
    }

    /// <summary>Of two with the same number the later one wins.</summary>
    private ColorCategoryID? Find(int id) => CategoryIDs.SelectMany(static c => c.IDList).LastOrDefault(c => c.ID == id);

    public Vector4 GetColorFromPaletteList(int id) => Find(id)?.Color ?? new(0, 0, 0, 1);

    public Vector4 GetColorChannelFromPaletteList(int id)
    {
        if (Find(id) is not { } entry)
            return Vector4.Zero;
        // With 4 textures, pointer 1 gives .25, and pointer 4 would give 1 but is held at .95. The
        // result is also kept in the entry, so a lookup changes it.
        entry.AValue = Math.Clamp((float)entry.TopTexturePointer / TopTexturesCount, 0, .95f);
        return new(entry.Rvalue, entry.Gvalue, entry.Bvalue, entry.AValue);
    }

    /// <summary>Other colours for single numbers, in their own cells.</summary>
    public void Override(IReadOnlyList<ColorCategoryID> entries)
    {
        if (GeneratedPalette is not { Pixels: { } colors } palette || GeneratedPaletteChannels is not { Pixels: { } channels } second)
            return;
        var (width, height) = PaletteRawResolution;
        foreach (var entry in entries)
        {
            // The reverse of the sum in Draw: with 2 cells in a row at scale 10, number 3 starts
            // at left = 0, low = 10. Scale and resolution must still be those of the drawing.
            int left = (entry.ID - 1) % CellsInRow * TexelScale,
                low = (entry.ID - 1) / CellsInRow * TexelScale;
            if (entry.ID < 1)
                continue;
            // The minimum cuts cells at the border; for a number beyond the last cell, low is at
            // least the height, so nothing is painted.
            for (int y = low; y < Math.Min(height, low + TexelScale); y++)
            for (int x = left; x < Math.Min(width, left + TexelScale); x++)
            {
                Write(colors, y * width + x, entry.Color);
                Write(channels, y * width + x, new(entry.Rvalue, entry.Gvalue, entry.Bvalue, entry.AValue));
            }
        }
        palette.SetPixels(colors);
        second.SetPixels(channels);
    }

    // ---- changing it

    public ColorCategory AddCategory()
    {
        CategoryIDs.Add(new() { CategoryName = "New Category" });
        return CategoryIDs[^1];
    }

    public void RemoveCategory(int at)
    {
        if (at >= 0 && at < CategoryIDs.Count)
            CategoryIDs.RemoveAt(at);
    }

    public static void AddCategoryID(ColorCategory to) =>
        to.IDList.Add(
            new()
            {
                IDName = "New ID",
                Color = new(.5f, .5f, .5f, 0),
                Show = false,
            }
        );

    public void RemoveCategoryID(int category, int entry)
    {
        if (category >= 0 && category < CategoryIDs.Count && entry >= 0 && entry < CategoryIDs[category].IDList.Count)
            CategoryIDs[category].IDList.RemoveAt(entry);
    }

    public void ReOrderCategoryUp(int category) => Move(category, -1);

    public void ReOrderCategoryDown(int category) => Move(category, 1);

    /// <summary>
    /// Order matters to the drawing: Find takes the last entry of a number, so a swap can change
    /// which of two duplicates is seen. A step past either end does nothing.
    /// </summary>
    private void Move(int category, int direction)
    {
        int to = category + direction;
        if (category < 0 || category >= CategoryIDs.Count || to < 0 || to >= CategoryIDs.Count)
            return;
        (CategoryIDs[category], CategoryIDs[to]) = (CategoryIDs[to], CategoryIDs[category]);
    }

    /// <summary>Anything, to see where which number lies.</summary>
    public void GenerateDebugPalette(Random random)
    {
        CategoryIDs.Clear();
        // Counts on across the categories, so no number comes twice.
        int next = 0;
        for (int i = random.Next(1, 10), c = 0; c < i; c++)
            CategoryIDs.Add(
                new()
                {
                    CategoryName = $"DebugCategory {c}",
                    IDList =
                    [
                        .. Enumerable
                            .Range(0, random.Next(1, 30))
                            .Select(n => new ColorCategoryID
                            {
                                IDName = $"Dbg Color {n}",
                                ID = next++,
                                Color = new(random.NextSingle(), random.NextSingle(), random.NextSingle(), 1),
                            }),
                    ],
                }
            );
    }
}
