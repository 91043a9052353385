using System.Text.Json;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Light;
using Quarrymoor.World.Light.Blocks;

namespace Quarrymoor.Content.Builder;

/// <summary>
/// Gathers the presets of the light and the gradients to choose from: each preset is a file with its name, that says only what differs.
/// </summary>
public static class LightBuilder
{
    private const string Gradients = "gradients";

    private sealed class Lists
    {
        public List<GradientPreset> AmbientBackground { get; set; } = [];
        public List<GradientPreset> HeightFog { get; set; } = [];
        public List<GradientPreset> DistanceFog { get; set; } = [];
    }

    /// <param name="files">their texts by their names</param>
    public static string Build(IReadOnlyDictionary<string, string> files, Findings findings)
    {
        var strict =
            new JsonSerializerOptions(Json.Options) { UnmappedMemberHandling =
            System.Text.Json.Serialization.JsonUnmappedMemberHandling.Disallow };
        var book = new UnlitLightSystemPresetManager.Book();
        foreach (var (name, text) in files)
            try
            {
                if (name == Gradients)
                {
                    var lists = JsonSerializer.Deserialize<Lists>(text, strict)!;
                    (book.AmbientBackground, book.HeightFog, book.DistanceFog) =
                        (lists.AmbientBackground, lists.HeightFog, lists.DistanceFog);
                    continue;
                }
                var preset = JsonSerializer.Deserialize<UnlitLightPresset>(text, strict)!;
                preset.PressetName = name;
                book.Presets.Add(preset);
            }
            catch (JsonException e) { findings.Error($"Content/light/{name}.json", (int)(e.LineNumber ?? 0) + 1,
                $"This light cannot be read: {e.Message}"); }
        return Json.Write(book);
    }
}
