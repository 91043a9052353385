using System.Numerics;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.World.Light.Blocks;

/// <summary>The lights that stand still, in layers of height: see <see cref="StaticLightAtlas"/>.</summary>
public sealed class TopHeightMapLayerParameters : LightBlock
{
    public bool IDirty;

    /// <summary>Texels along each side of a layer.</summary>
    public int LayerTextureResolution = 256;
    public int HeightLayers => StaticLightAtlas.Layers;

    private Texture? _atlas;
    private Vector3[] _sum = [];
    private byte[] _pixels = [];

    /// <summary>In which layer a light lies; -2 outside of the space, and one past the last on its very top.</summary>
    public int LayerOf(FakeLightHandler light)
    {
        var space = BaseSystem.UvwParams;
        var at = light.Transform.Position + space.UVW_VolumeOffset;
        bool inside =
            at.X >= 0 && at.Y >= 0 && at.Z >= 0 && at.X <= space.DeltaUVW.X && at.Y <= space.DeltaUVW.Y && at.Z <= space.DeltaUVW.Z;
        return inside ? (int)(at.Y / (space.DeltaUVW.Y / HeightLayers)) : -2;
    }

    /// <summary>All of them at once, into the same texture as before.</summary>
    public void RenderAtlas()
    {
        var space = BaseSystem.UvwParams;
        if (_atlas == null || _atlas.Width != LayerTextureResolution)
        {
            _atlas = Texture.Empty("Static lights", LayerTextureResolution, LayerTextureResolution * HeightLayers);
            _sum = new Vector3[_atlas.Width * _atlas.Height];
            _pixels = new byte[_sum.Length * 4];
        }
        float reach = .1f * BaseSystem.MainLightParams.StaticFakeLightsSpread;
        var lights = BaseSystem.Object.Host.Get<FakeLights>().All;
        StaticLightAtlas.Draw(lights, -space.UVW_VolumeOffset, space.DeltaUVW, LayerTextureResolution, reach, _sum, _pixels);
        _atlas.SetPixels(_pixels);
        var pools = BaseSystem.Object.Host.Get<Pools>().Still;
        pools.Clear();
        float between = space.DeltaUVW.Y / HeightLayers; // shaders mix two layers
        foreach (var light in lights)
            pools.Add(new(light.DrawnAt = light.Transform.Position, light.Reaches, 1 + reach + between));
    }

    public override void ProcessGlobals()
    {
        if (_atlas != null)
            Globals.Set("_GTLTex", _atlas);
    }
}
