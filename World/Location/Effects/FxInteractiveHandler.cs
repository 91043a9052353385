using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.World.Location.Effects;

/// <summary>A part of a thing that is seen only while the thing can be touched: the glint of a clasp, the light of a knob.</summary>
public interface IInteractiveAccent
{
    void ShowInteractive(bool value);
}

/// <summary>Switches between the two looks of a thing.</summary>
internal sealed class FxInteractiveHandler(SceneObject thing, SurfaceLayers surfaces)
{
    private readonly List<IInteractiveAccent> _accents = thing.AllBelow<IInteractiveAccent>(inactive: true);

    private bool? _shown; // unknown: as it comes from its template

    /// <summary>Its colour lies over the thing, too.</summary>
    public Material? InteractiveMaterial { get; set; }

    public void ApplyFx() => Set(true);

    public void RemoveFx() => Set(false);

    private void Set(bool value)
    {
        surfaces.Tint = value && InteractiveMaterial is { } material ? material["Tint"] : default;
        if (_shown == value)
            return;
        _shown = value;
        foreach (var accent in _accents)
            accent.ShowInteractive(value);
    }
}
