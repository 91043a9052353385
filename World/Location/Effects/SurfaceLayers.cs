using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.World.Location.Effects;

/// <summary>
/// What lies over the surfaces of a thing: moss, a glow, another shadow. Each comes and goes by itself, in any order. What nothing
/// lies over wears the material that it shares with others.
/// </summary>
public sealed class SurfaceLayers(SceneObject thing)
{
    /// <summary>What is drawn later is not seen through the water.</summary>
    private const int AfterWater = 1;

    private readonly List<(MeshRenderer Renderer, Material Own)> _surfaces = [];

    /// <summary>In place of its own material.</summary>
    public Material? Projected
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>A colour, and how much of it.</summary>
    public Vector4 Tint
    {
        get;
        set => Set(ref field, value);
    }
    public float Glow
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>So many units out of the shadows that fall on it.</summary>
    public float ShadowPushUp
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Water that lies over it does not cover it.</summary>
    public bool IsAboveWater
    {
        get;
        set => Set(ref field, value);
    }

    private bool Changes => Tint.W > 0 || Glow != 0 || ShadowPushUp != 0 || IsAboveWater;

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (_surfaces.Count == 0)
            foreach (var renderer in thing.AllBelow<MeshRenderer>(inactive: true))
                if (renderer.Materials is [{ Shader: "lit" or "ground" } own, ..])
                    _surfaces.Add((renderer, own));
        foreach (var (renderer, own) in _surfaces)
            renderer.Material = Over(own);
        if (Projected == null && !Changes)
            _surfaces.Clear();
    }

    private Material Over(Material own)
    {
        var below = own.Shader == "lit" && Projected is { } projected ? projected : own;
        if (!Changes)
            return below;
        var material = below.Copy();
        if (Tint.W > 0)
            material["Tint"] = Tint;
        if (Glow != 0)
            material.Set("Glow", Glow);
        if (ShadowPushUp != 0)
            material.Set("_ShadowPushUp", ShadowPushUp);
        if (IsAboveWater)
            (material.Blending, material.Queue) = (Blending.Transparent, AfterWater);
        return material;
    }
}
