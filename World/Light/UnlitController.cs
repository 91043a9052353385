using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model.Location.DynamicParameters;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Light.Vision;

namespace Quarrymoor.World.Light;

/// <summary>
/// The light of a location, as everybody else sees it: presets, the space of the place, what lies in the mist, and one pair of
/// operations for each value that may change. The values themselves stand in the blocks of the light system.
/// </summary>
public abstract partial class UnlitController : Component
{
    public UnlitLightSystem UnlitSystem { get; private set; } = null!;
    /// <summary>
    /// A scene that no location builds lights itself as soon as it begins; its mist comes only when one of the others is set.
    /// </summary>
    public bool AutoStart { get; set; }
    public bool DevMode { get; set; }
    public bool CampMode { get; set; }
    public bool CharacterSelectorMode { get; set; }
    /// <summary>What content may change for a single location.</summary>
    [AssetType(AssetTypeEnum.UnlitPerLevel)]
    public UnlitControllerExposedLevelParameters ExposedLevelParameters { get; private set; } = null!;
    public FPSResolutionModule ScreenResolutionModule { get; private set; } = null!;

    /// <summary>Puts sun, air and clouds around a place, with the light system that moves them.</summary>
    /// <param name="low">the first cell</param>
    /// <param name="high">the last one</param>
    protected abstract UnlitLightSystem Surround(Camera camera, Vector2 low, Vector2 high);

    /// <param name="callbackOnUnlitReady">called once, when the light stands for the first time</param>
    public virtual void Init(Camera camera, Vector2 low, Vector2 high, Action callbackOnUnlitReady)
    {
        UnlitSystem = Surround(camera, low, high);
        UnlitSystem.CallbackOnReady = callbackOnUnlitReady;
        ExposedLevelParameters = new(this);
        bool adapts = Host.Get<Application>().KeepsPace;
        ScreenResolutionModule = Object.Add<FPSResolutionModule>(m =>
            (m.PipelineSettings, m.ComputeDynamicRenderScale, m.UseDynamicRenderScale, m.RenderScaleInterval) = (camera, adapts, adapts,
                (.7f, 1)));
    }

    protected override void OnStart()
    {
        if (!AutoStart || (UnlitSystem ??= Object.GetBelow<UnlitLightSystem>()!) == null) return;
        ExposedLevelParameters ??= new(this);
        UnlitSystem.UseFogOfWar = DevMode || CampMode || CharacterSelectorMode;
        StartSequence();
    }

    /// <summary>Everything anew, from its values.</summary>
    public void StartSequence() => UnlitSystem?.Runtime_ForceUpdate_Parameters();
    public void UpdateSequence() => StartSequence();

    // ---- presets

    public IReadOnlyList<UnlitLightPresset> PresetList => UnlitSystem.PresetManager.PresetList;

    /// <summary>A number that no preset has changes nothing.</summary>
    public void SetLevel_MoodPreset(int presetId)
    {
        if (presetId < 0 || presetId >= PresetList.Count) return;
        UnlitSystem.PresetManager.Load(presetId, UnlitSystem);
        UnlitSystem.Runtime_ForceUpdate_Parameters();
    }

    public void Set_ArtPass_JsonData(string jsonData)
    {
        if (UnlitSystem.PresetManager.Load_JSON_To_ULS(jsonData, UnlitSystem)) UnlitSystem.Runtime_ForceUpdate_Parameters();
    }

    public string Get_ArtPass_JsonData() => UnlitSystem.PresetManager.Save_ULS_To_JSON(UnlitSystem);

    // ---- the space of the place

    public void SetLevel_UVWSpace(Vector3 dimension, Vector3 position, Vector3 pivot)
    {
        UnlitSystem.UvwParams.SetUVWDimensionPosition(dimension, position, pivot);
        Refresh(UnlitSystem.UvwParams);
        UnlitSystem.TopHeightMapLayersParams.IDirty = UnlitSystem.FxFogOfWarParams.IDirty = true;
    }

    public void SetLevel_UVSpace(Vector3 dimension, Vector3 position, Vector2 pivot)
    {
        UnlitSystem.UvParams.SetUVDimensionPosition(dimension, position, pivot);
        Refresh(UnlitSystem.UvParams);
        UpdateFXAmbientBackground_and_WaterBorders();
    }

    public float GetLevel_UVWSpace_Height() => UnlitSystem.UvwParams.C.Y;

    /// <summary>The shadow map goes with the camera where a place is larger than the map.</summary>
    public void SetShadowProjector_FollowTargetTransform(Transform target, bool constantUpdate)
    {
        var proximity = UnlitSystem.WorldCameraProximityParams;
        (proximity.WorldCameraTransform, proximity.ConstantUpdate) = (target, constantUpdate);
        proximity.Process_Proximity();
    }

    public Vector3 GetMainLightDirection() => Light.Direction;
    public void SetTargetFramerate(int framerate) => Host.Get<Application>().TargetFrameRate = framerate;
    public void SetRenderScale(float renderScale) => ScreenResolutionModule.PipelineSettings!.RenderScale = renderScale;
    public void SetRenderResolution(float heightResolution) => ScreenResolutionModule.SetDestinationResolutionByUser(heightResolution);
    public void UpdateStaticLights() => UnlitSystem.TopHeightMapLayersParams.IDirty = true;
    public void UpdateFXAmbientBackground_and_WaterBorders() => Air.IDirty = true;

    // ---- fog of war

    public void CreateFOW(int id, IReadOnlyList<(int X, int Z)> gridPosition, VisionTypeEnum visionType, float visionBorder = 0)
    {
        if (visionType is VisionTypeEnum.tint or VisionTypeEnum.fade)
            Change(h => h.Vision_Update(id, gridPosition, visionType, visionBorder));
    }

    public void ShowFOW(int id) => Change(h => h.Vision_Show(id));
    public void HideFOW(int id) => Change(h => h.Vision_Hide(id));
    public void RemoveFOW(int id) => Change(h => h.Vision_Remove(id));
    public void RemoveAll_FOW() => Change(static h => h.Vision_ClearAll());
    public bool CheckFOW_IfExist(int id) => UnlitSystem.FOWHandler.Vision_CheckIfExist(id);
    public void FOW_ComputeInvisibleTiles()
    {
        UnlitSystem.FOWHandler.Compute_HiddenPositionList(Vision.InvertR, Vision.InvertG);
        Host.Get<MistyCells>().Set(Air.IgnoreFOW ? [] : UnlitSystem.FOWHandler.InvisibleTilesCollection);
    }

    public void UpdateFogOfWar() => Vision.IDirty = true;

    private void Change(Action<WorldFogOfWarHandler> change)
    {
        change(UnlitSystem.FOWHandler);
        FOW_ComputeInvisibleTiles();
        Vision.IDirty = true;
    }

    public List<(int X, int Z)> Get_InvisibleFOW_Tiles()
    {
        FOW_ComputeInvisibleTiles();
        return UnlitSystem.FOWHandler.InvisibleTiles;
    }

    public List<FOWTilesCollection> Get_InvisibleFOW_TilesCollection()
    {
        FOW_ComputeInvisibleTiles();
        return UnlitSystem.FOWHandler.InvisibleTilesCollection;
    }

    public void FOW_SetTintBlur(float blurValue) => (Vision.RBlur, Vision.IDirty) = (blurValue * .1f, true);
    public void FOW_SetFadeBlur(float blurValue) => (Vision.GBlur, Vision.IDirty) = (blurValue * .1f, true);
    public void FOW_SetDepthRange(float depthRange) => Set(Air, ref Air.DepthRange, depthRange);
    public void FOW_Tint_Invert(bool state) => Invert(ref Vision.InvertR, !state);
    public void FOW_Fade_Invert(bool state) => Invert(ref Vision.InvertG, !state);

    private void Invert(ref bool channel, bool value)
    {
        (channel, Vision.IDirty) = (value, true);
        FOW_ComputeInvisibleTiles();
    }

    public bool Get_FOW_State() => UnlitSystem.UseFogOfWar;
    public void Set_FOW_State(bool state)
    {
        UnlitSystem.UseFogOfWar = state;
        Refresh(Vision);
    }
}
