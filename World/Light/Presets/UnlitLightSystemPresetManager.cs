using System.Text.Json;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Light.Blocks;

namespace Quarrymoor.World.Light;

/// <summary>The lights that have names, and gradients to choose from. They stand in a file of the content.</summary>
public sealed class UnlitLightSystemPresetManager
{
    /// <summary>Where the file is found among the assets.</summary>
    public const string Address = "light/presets";

    /// <summary>What the file holds.</summary>
    public sealed class Book
    {
        public List<UnlitLightPresset> Presets { get; set; } = [];
        public List<GradientPreset> AmbientBackground { get; set; } = [];
        public List<GradientPreset> HeightFog { get; set; } = [];
        public List<GradientPreset> DistanceFog { get; set; } = [];
    }

    /// <summary>A ramp that is null cannot be read either.</summary>
    private static readonly JsonSerializerOptions Whole = new(Json.Options) { RespectNullableAnnotations = true };
    private Book _book = new();

    /// <summary>Loaded last: one of the list, or a place's own.</summary>
    private UnlitLightPresset _loaded = new();

    public IReadOnlyList<UnlitLightPresset> PresetList => _book.Presets;
    public IReadOnlyList<GradientPreset> AmbientBackground_List => _book.AmbientBackground;
    public IReadOnlyList<GradientPreset> HeightFog_List => _book.HeightFog;
    public IReadOnlyList<GradientPreset> DistanceFog_List => _book.DistanceFog;

    /// <summary>A preset leaves the spaces of the place alone.</summary>
    public bool IgnoreUVWSet { get; set; } = true;

    /// <summary>Each place has its own copy: scripts change it.</summary>
    public void Read(Host host)
    {
        if (host.Get<Assets>().Find<TextAsset>(Address) is { } text)
            _book = Json.Read<Book>(text.Text) ?? new();
    }

    /// <summary>The first of that name, else the first of all.</summary>
    public int IndexOf(string? name) => Math.Max(0, _book.Presets.FindIndex(p => p.PressetName == (name ?? "")));

    public void Load(int index, UnlitLightSystem system) => Load(_book.Presets[index], system);

    private void Load(UnlitLightPresset preset, UnlitLightSystem system)
    {
        _loaded.IsLoaded = false;
        (_loaded = preset).IsLoaded = true;
        preset.LoadAll(system);
    }

    /// <summary>A text that nobody can read leaves the light as it is. The place lies where its text says, if that says so.</summary>
    public bool Load_JSON_To_ULS(string jsonData, UnlitLightSystem system)
    {
        if (string.IsNullOrEmpty(jsonData))
            return false;
        try
        {
            if (JsonSerializer.Deserialize<UnlitLightPresset>(jsonData, Whole) is not { } preset)
                return false;
            Load(preset, system);
            if (jsonData.Contains($"\"{nameof(preset.UVWDimension)}\"", StringComparison.Ordinal))
                preset.LoadVolume(system);
            if (jsonData.Contains($"\"{nameof(preset.UVDimension)}\"", StringComparison.Ordinal))
                preset.LoadGround(system);
            return true;
        }
        catch (JsonException e)
        {
            system.Object.Host.Log.Error($"The light of this place cannot be read, so the named one stays: {e.Message}");
            return false;
        }
    }

    public string Save_ULS_To_JSON(UnlitLightSystem system)
    {
        var preset = new UnlitLightPresset { PressetName = _loaded.PressetName };
        preset.SaveAll(system);
        return Json.Write(preset);
    }
}
