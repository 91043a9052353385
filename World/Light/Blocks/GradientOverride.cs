using System.Numerics;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.World.Light.Blocks;

/// <summary>A ramp that a location may replace: by two colours of its own, or by one out of a list.</summary>
public sealed class GradientOverride(float bias)
{
    /// <summary>-1: the ramp of the preset. 0: two custom colours. From 1 on: that entry of the list.</summary>
    public int Id = -1;
    public Vector4 StartColor,
        EndColor;
    public DefaultTextureRampData Own = new();
    private readonly DefaultTextureRampData _other = new();

    public DefaultTextureRampData Used => Id >= 0 ? _other : Own;

    /// <summary>An entry that there isn't becomes the last one.</summary>
    public void Prepare(IReadOnlyList<GradientPreset> list)
    {
        if (Id < 0)
            return;
        Id = Math.Clamp(Id, -1, list.Count - 1);
        if (Id == 0)
            _other.YGradient = RuntimeCommonClasses.Create_GradientRamp(0, 1, bias, EndColor, StartColor);
        else if (Id > 0)
            _other.YGradient = list[Id].Gradient;
    }

    /// <summary>What replaces it now is the ramp from here on.</summary>
    public void ConvertToDefault()
    {
        if (Id >= 0)
            (Own.XGradient, Own.YGradient, Own.RampTextureResolution) = (_other.XGradient, _other.YGradient, _other.RampTextureResolution);
    }
}

/// <summary>A gradient with a name, for lists to choose from. The first entry of a list only stands for two colours of one's own.</summary>
public sealed record GradientPreset(string Name, Gradient Gradient);
