using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.World.Light.Blocks;

/// <summary>
/// One part of the light of a place: plain values that presets and scripts set. What our shaders read of them is published as
/// globals under fixed names; the other values are kept, so that files keep them too.
/// </summary>
public abstract class LightBlock
{
    /// <summary>Set when the light system takes its blocks.</summary>
    public UnlitLightSystem BaseSystem { get; internal set; } = null!;

    /// <summary>The texture of an effect that is switched off.</summary>
    protected static readonly Texture Black = Texture.FromPixels("Black", 1, 1, [0, 0, 0, 255]);
    protected Globals Globals => BaseSystem.Object.Host.Get<Globals>();

    /// <summary>Reckons what depends on other values.</summary>
    public virtual void ProcessParameters() { }

    public virtual void GenerateRamps() { }

    public virtual void ProcessGlobals() { }
}
