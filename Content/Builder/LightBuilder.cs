/*
 * Merges the JSON files of the light into one book and returns it as JSON. The file called
 * "gradients" fills the three lists of gradients, and any other file becomes a preset. A file that
 * cannot be read becomes a finding and the loop goes on, so Build returns a book even then, and
 * callers have to look at the findings before they use it.
 */
using System.Text.Json;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Light;
using Quarrymoor.World.Light.Blocks;
using Quarrymoor.World.Light.Palette;

namespace Quarrymoor.Content.Builder;

/// <summary>
/// Gathers the presets of the light and the gradients to choose from: each preset is a file with its name, that says only what differs.
/// </summary>
public static class LightBuilder
{
    public const string Gradients = "gradients";

    /// <summary>
    /// The shape of the gradients file. A list that the file leaves out stays empty.
    /// </summary>
    private sealed class Lists
    {
        public List<GradientPreset> AmbientBackground { get; set; } = [];
        public List<GradientPreset> HeightFog { get; set; } = [];
        public List<GradientPreset> DistanceFog { get; set; } = [];
    }

    /// <param name="files">their texts by their names</param>
    public static string Build(IReadOnlyDictionary<string, string> files, Findings findings)
    {
        // A property that the classes don't know makes reading fail, so a misspelt one is reported
        // instead of silently having no effect.
        var strict = new JsonSerializerOptions(Json.Options)
        {
            UnmappedMemberHandling = System.Text.Json.Serialization.JsonUnmappedMemberHandling.Disallow,
        };
        var book = new UnlitLightSystemPresetManager.Book();
        foreach (var (name, text) in files)
            try
            {
                if (name == Gradients)
                {
                    var lists = JsonSerializer.Deserialize<Lists>(text, strict)!;
                    book.AmbientBackground = lists.AmbientBackground;
                    book.HeightFog = lists.HeightFog;
                    book.DistanceFog = lists.DistanceFog;
                    continue;
                }
                var preset = JsonSerializer.Deserialize<UnlitLightPresset>(text, strict)!;
                // The file name wins over any name written inside the preset, so renaming the file
                // renames the preset.
                preset.PressetName = name;
                book.Presets.Add(preset);
                CheckPalette($"Content/light/{name}.json", text, preset.Palette, findings);
            }
            catch (JsonException e)
            {
                findings.Error($"Content/light/{name}.json", (int)(e.LineNumber ?? 0) + 1, $"This light cannot be read: {e.Message}");
            }
        return Json.Write(book);
    }

    private static void CheckPalette(string file, string text, UnlitColorPaletteHolder? palette, Findings findings)
    {
        int most = new WorldPaletteEditor().MostColours;
        // Has to run before the loop, which reads the conflict marks of the categories.
        palette?.FindConflicts(most);
        foreach (var category in palette?.CategoryIDs ?? [])
        {
            // Only the first conflict that applies is reported for a category; the next one shows
            // once that is mended.
            string? what =
                category.HaveConflict ? "one of its numbers stands twice"
                : category.HaveConflictMoreIDThanMaximum ? $"only {most} colours have a place"
                : category.HaveConflictSameName ? "another category is called so, too"
                : null;
            int at = Math.Max(0, text.IndexOf($"\"{category.CategoryName}\"", StringComparison.Ordinal));
            int line = text[..at].Count(static c => c == '\n') + 1;
            if (what != null)
                findings.Error(file, line, $"The colours of \"{category.CategoryName}\" don't fit: {what}.");
        }
    }
}
