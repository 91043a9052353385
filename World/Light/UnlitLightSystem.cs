using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Light.Blocks;
using Quarrymoor.World.Light.Vision;

namespace Quarrymoor.World.Light;

/// <summary>The light that holds for everything that is drawn: the one that began last.</summary>
internal sealed class CurrentLight : IHostPart
{
    public UnlitLightSystem? System { get; set; }

    public void Attach(Host host) { }
}

/// <summary>
/// The light of a place: its blocks of values, and when each of them is reckoned. Everything that never changes is drawn once;
/// what has changed is marked, and drawn anew one thing a frame: fog of war first, then the lights that stand still, then the air.
/// </summary>
public sealed class UnlitLightSystem : Component
{
    private int _sinceProximity,
        _lights = -1;

    public bool UseDynamicShadows = true,
        UseStaticLighting = true,
        UseFogOfWar = true,
        UseFxAmbientBackground = true;

    /// <summary>The whole set-up has run; before it there is nothing to refresh.</summary>
    public bool IsReadyToUse { get; private set; }

    /// <summary>The one that everybody else speaks to.</summary>
    public UnlitController? Controller { get; internal set; }

    public Sun? Sun { get; set; }
    public UnlitLightSystemPresetManager PresetManager { get; } = new();
    public WorldFogOfWarHandler FOWHandler { get; } = new();

    public readonly MainLightParameters MainLightParams = new();
    public readonly MainShadowProjectionParameters MainShadowProjectionParams = new();
    public readonly TopHeightMapLayerParameters TopHeightMapLayersParams = new();
    public readonly WorldCameraProximityParameters WorldCameraProximityParams = new();
    public readonly CommonParameters CommonParams = new();
    public readonly PlayerLightParameters FxPlayerLightParams = new();
    public readonly FxOutlineParameters FxOutlineParams = new();
    public readonly FxMeshEdgesParameters FxMeshEdgeParams = new();
    public readonly WorldFogOfWarParameters FxFogOfWarParams = new();
    public readonly FxAmbientBackgroundParameters FxAmbientBackgroundParams = new();
    public readonly UVWParameters UvwParams = new();
    public readonly UVParameters UvParams = new();
    public readonly ShadowCasterParameters ShadowCasterParams = new();
    public readonly WorldPaletteParameters WorldPaletteParams = new();
    public readonly WorldWaterParameters WorldWaterParams = new("_GW", "Water"),
        WorldLavaParams =
            new("_GWL", "Lava")
            {
                WorldScale = 7,
                TimeScale = .18f,
                ReflectionValue = 1.5f,
                RampMultiply = 1,
                GroundPush = -4,
            };
    public readonly WorldWaterFoamParameters WorldWaterFoamParams = new("_GWF_"),
        WorldLavaFoamParams = new("_GWLF_") { FoamMultiply = 0 };
    public readonly WorldFogParameters WorldFogParams = new();
    public readonly WorldWindOffsetParameters WorldWindOffsetParams = new();
    public readonly WorldTerrainAtlasParameters WorldTerrainAtlasParams = new();

    /// <summary>What our picture has besides: clouds, contrast, dark corners.</summary>
    public readonly PictureParameters PictureParams = new();
    private readonly LightBlock[] _blocks;

    public UnlitLightSystem()
    {
        _blocks =
        [
            UvwParams,
            UvParams,
            MainLightParams,
            MainShadowProjectionParams,
            WorldFogParams,
            FxAmbientBackgroundParams,
            WorldWaterParams,
            WorldWaterFoamParams,
            WorldLavaParams,
            WorldLavaFoamParams,
            WorldWindOffsetParams,
            CommonParams,
            WorldPaletteParams,
            FxPlayerLightParams,
            FxOutlineParams,
            FxMeshEdgeParams,
            ShadowCasterParams,
            WorldCameraProximityParams,
            TopHeightMapLayersParams,
            FxFogOfWarParams,
            WorldTerrainAtlasParams,
            PictureParams,
        ];
        foreach (var block in _blocks)
            block.BaseSystem = this;
    }

    /// <summary>
    /// Everything anew, in order: the spaces, the sun, ramps, values, and what is drawn once from above. It all happens at once, so
    /// that nothing of an earlier start can be left half done.
    /// </summary>
    public void Runtime_ForceUpdate_Parameters()
    {
        IsReadyToUse = false;
        Host.Get<CurrentLight>().System = this;
        Runtime_Update_Parameters_Mood();
        Call_OneShot_FogOfWar();
        Call_OneShot_FlHeightMap();
        Call_OneShot_FxAmbientBackground();
        IsReadyToUse = true;
        Controller?.FOW_ComputeInvisibleTiles();
        Controller?.OnReady();
    }

    /// <summary>Only the values and their ramps, not what is drawn from above.</summary>
    public void Runtime_Update_Parameters_Mood()
    {
        foreach (var block in _blocks)
            block.ProcessParameters();
        foreach (var block in _blocks)
            block.GenerateRamps();
        foreach (var block in _blocks)
            block.ProcessGlobals();
    }

    protected override void LateUpdate()
    {
        if (!IsReadyToUse || !IsCurrent)
            return;
        if (MainShadowProjectionParams.ConstantUpdate)
        {
            MainLightParams.Process_ControllParameters_Legacy(Host.Clock.Delta);
            MainLightParams.ProcessGlobals();
        }
        FxPlayerLightParams.ProcessGlobals();
        FxFogOfWarParams.Advance(Host.Clock.Delta);
        WorldTerrainAtlasParams.Draw();
        if (WorldCameraProximityParams.ConstantUpdate || ++_sinceProximity >= WorldCameraProximityParams.ComputeNFrame)
        {
            WorldCameraProximityParams.Process_Proximity();
            _sinceProximity = 0;
        }
        var lights = Host.Get<FakeLights>();
        TopHeightMapLayersParams.IDirty |= UseStaticLighting && (_lights != lights.Version || lights.HaveMoved());
        if (FxFogOfWarParams.IDirty)
            Call_OneShot_FogOfWar();
        else if (TopHeightMapLayersParams.IDirty)
            Call_OneShot_FlHeightMap();
        else if (FxAmbientBackgroundParams.IDirty)
            Call_OneShot_FxAmbientBackground();
    }

    // ---- single things, at once

    /// <summary>The sun as it stands now, with the map of its shadows.</summary>
    public void Call_OneShot_MainShadows()
    {
        MainLightParams.ProcessParameters();
        MainLightParams.ProcessGlobals();
        MainShadowProjectionParams.ProcessParameters();
        MainShadowProjectionParams.ProcessGlobals();
    }

    public void Call_OneShot_FogOfWar() => FxFogOfWarParams.Draw();

    public void Call_OneShot_FxAmbientBackground() => FxAmbientBackgroundParams.Draw();

    public void Call_OneShot_FlHeightMap()
    {
        TopHeightMapLayersParams.IDirty = false;
        var lights = Host.Get<FakeLights>();
        _lights = UseStaticLighting ? lights.Version : -1;
        if (UseStaticLighting)
            TopHeightMapLayersParams.RenderAtlas();
        TopHeightMapLayersParams.ProcessGlobals();
        Host.Get<Globals>().Switch("STATIC_LIGHTS", UseStaticLighting && lights.All.Count > 0);
    }

    /// <summary>The nearest point from which a square still lies in the place.</summary>
    internal Vector3 Inside(Vector3 point, float half)
    {
        float Fit(float at, float low, float high) => low + half > high - half ? (low + high) / 2 : Math.Clamp(at, low + half, high - half);
        return new(Fit(point.X, UvwParams.B.X, UvwParams.A.X), 0, Fit(point.Z, UvwParams.B.Z, UvwParams.A.Z));
    }

    private bool IsCurrent => Host.Get<CurrentLight>().System == this;

    /// <summary>Whoever was away finds the values of others.</summary>
    protected override void OnEnable()
    {
        if (IsReadyToUse)
            Runtime_ForceUpdate_Parameters();
    }

    /// <summary>The next place may be lit before this one has gone.</summary>
    protected override void OnDisable()
    {
        if (!IsCurrent)
            return;
        var globals = Host.Get<Globals>();
        globals.Set("_GFLStaticMultiply", 0);
        globals.Set("_GFLMultiply_0", 0);
        Host.Get<Pools>().Still.Clear();
        Host.Get<Pools>().Carried = null;
        globals.Switch(WorldFogOfWarParameters.Feature, false);
        globals.Switch(MainShadowProjectionParameters.Grate, false);
        Host.Get<MistyCells>().Now = HiddenCells.None;
    }
}
