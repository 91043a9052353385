using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.World.Location.Effects;

/// <summary>Lays something over a thing: soot, moss, damp. Each has its number in the list of the thing's theme.</summary>
public sealed class FxProjectedTextureHandler : Component
{
    private List<(MeshRenderer Renderer, Material Own)>? _cached;

    public int ProjectedTextureID { get; set; } = -1;
    public int ThemeID { get; set; }

    /// <summary>A number that stands for nothing gives the thing back its own look.</summary>
    public void Set_ProjectedTexture()
    {
        _cached ??= [.. Object.AllBelow<MeshRenderer>(inactive: true).Where(static r => r.Materials.Count > 0 && r.Material.Shader == "lit")
            .Select(static r => (r, r.Material))];
        var chosen = Host.Get<FXProjectedTextureManager>().Find(ThemeID, ProjectedTextureID);
        foreach (var (renderer, own) in _cached) renderer.Material = chosen ?? own;
    }
}
