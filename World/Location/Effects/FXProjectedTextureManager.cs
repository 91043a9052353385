using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.World.Location.Effects;

/// <summary>Something that may lie over a thing, such as moss.</summary>
public sealed record ProjectedTextureChunk(string Name, Material SharedMaterial);

/// <summary>What may lie over things, one list for each theme: a thing in the kiln fields wears ash where another wears moss.</summary>
public sealed class FXProjectedTextureManager : IHostPart
{
    private readonly Dictionary<int, IReadOnlyList<ProjectedTextureChunk>> _themes = [];

    public void Attach(Host host) { }

    public void Set(int themeId, IReadOnlyList<ProjectedTextureChunk> chunks) => _themes[themeId] = chunks;

    /// <param name="id">counts from 1; 0 is nothing</param>
    public Material? Find(int themeId, int id) =>
        _themes.GetValueOrDefault(themeId) is { } chunks && id > 0 && id <= chunks.Count ? chunks[id - 1].SharedMaterial : null;

    /// <summary>To choose from.</summary>
    public List<string> Get_TextureList_ByThemeID(int themeId) =>
        ["No Projected Texture", .. _themes.GetValueOrDefault(themeId, []).Select(static (c, i) => $"{i + 1} - {c.Name}")];
}
