using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model.Location.DynamicParameters;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Light.Vision;

namespace Quarrymoor.World.Light;

/// <summary>
/// The light of a location, as everybody else sees it: presets, the space of the place, what lies in the mist, and one pair of
/// operations for each value that may change. The values themselves stand in the blocks of the light system. Where there is no
/// such system yet, nothing is set, and what is read is what a new one would have.
/// </summary>
public abstract partial class UnlitController : Component
{
    /// <summary>Only read.</summary>
    private static readonly UnlitLightSystem Nothing = new();
    private Action? _callbackOnUnlitReady;

    /// <summary>None before <see cref="GetReferences"/> has found one.</summary>
    public UnlitLightSystem UnlitSystem { get; private set; } = null!;
    private UnlitLightSystem Known => UnlitSystem ?? Nothing;
    private bool IsLit => UnlitSystem != null;

    /// <summary>
    /// A scene that no location builds lights itself as soon as it begins; its mist comes only when one of the others is set.
    /// </summary>
    public bool AutoStart { get; set; }
    public bool DevMode { get; set; }
    public bool CampMode { get; set; }
    public bool CharacterSelectorMode { get; set; }

    /// <summary>Nothing is looked for in the scene.</summary>
    public bool LockReferences { get; set; }

    /// <summary>What the light system makes use of stays as the scene has set it.</summary>
    public bool CustomMode { get; set; }

    /// <summary>What content may change for a single location.</summary>
    [AssetType(AssetTypeEnum.UnlitPerLevel)]
    public UnlitControllerExposedLevelParameters ExposedLevelParameters => field ??= new(this);
    public FPSResolutionModule? ScreenResolutionModule { get; private set; }

    /// <summary>Puts sun, air and clouds around a place, with the light system that moves them.</summary>
    /// <param name="low">the first cell</param>
    /// <param name="high">the last one</param>
    protected abstract UnlitLightSystem Surround(Camera camera, Vector2 low, Vector2 high);

    /// <param name="callbackOnUnlitReady">called once, when the light stands for the first time</param>
    public virtual void Init(Camera camera, Vector2 low, Vector2 high, Action callbackOnUnlitReady)
    {
        UnlitSystem = Surround(camera, low, high);
        ScreenResolutionModule ??= Object.Add<FPSResolutionModule>(m => m.PipelineSettings = camera);
        Init(callbackOnUnlitReady);
    }

    /// <summary>For a scene that has its light system already.</summary>
    public void Init(Action callbackOnUnlitReady)
    {
        _callbackOnUnlitReady = callbackOnUnlitReady;
        Init();
    }

    public void Init()
    {
        GetReferences();
        SetDefaultLightingStates();
    }

    public void GetReferences()
    {
        if (!LockReferences)
        {
            UnlitSystem ??= Host.Root.GetBelow<UnlitLightSystem>(inactive: true)!;
            ScreenResolutionModule ??= Host.Root.GetBelow<FPSResolutionModule>(inactive: true);
        }
        if (IsLit)
            UnlitSystem.Controller = this;
        else
            Host.Log.Error("Cannot Set Unlit Controller Reference");
    }

    /// <summary>Everything is made use of. Only a game that has to keep pace draws coarser pictures: pictures and tests don't.</summary>
    public void SetDefaultLightingStates()
    {
        if (IsLit && !CustomMode)
        {
            var light = UnlitSystem;
            light.UseDynamicShadows = light.UseStaticLighting = light.UseFogOfWar = light.UseFxAmbientBackground = true;
            Vision.FogOfWarLevelOfDetail = 0;
        }
        if (ScreenResolutionModule is not { } pace)
            return;
        pace.ComputeDynamicRenderScale = pace.UseDynamicRenderScale = Host.Get<Application>().KeepsPace;
        pace.RenderScaleInterval = (.7f, 1);
    }

    protected override void OnStart()
    {
        if (!AutoStart)
            return;
        Init();
        if (IsLit)
            UnlitSystem.UseFogOfWar = DevMode || CampMode || CharacterSelectorMode;
        StartSequence();
    }

    /// <summary>The light stands: whoever waits for it is told, once.</summary>
    internal void OnReady()
    {
        var ready = _callbackOnUnlitReady;
        _callbackOnUnlitReady = null;
        ready?.Invoke();
    }

    /// <summary>Everything anew, from its values.</summary>
    public void StartSequence() => UnlitSystem?.Runtime_ForceUpdate_Parameters();

    public void UpdateSequence() => StartSequence();

    // ---- presets

    public UnlitLightSystemPresetManager UnlitPresetManager => Known.PresetManager;
    public IReadOnlyList<UnlitLightPresset> PresetList => UnlitPresetManager.PresetList;

    /// <summary>A number that no preset has changes nothing.</summary>
    public void SetLevel_MoodPreset(int presetId)
    {
        if (presetId < 0 || presetId >= PresetList.Count)
            return;
        UnlitSystem.PresetManager.Load(presetId, UnlitSystem);
        UnlitSystem.Runtime_ForceUpdate_Parameters();
    }

    public void Set_ArtPass_JsonData(string jsonData)
    {
        if (IsLit && UnlitSystem.PresetManager.Load_JSON_To_ULS(jsonData, UnlitSystem))
            UnlitSystem.Runtime_ForceUpdate_Parameters();
    }

    public string Get_ArtPass_JsonData() => IsLit ? UnlitSystem.PresetManager.Save_ULS_To_JSON(UnlitSystem) : "";

    // ---- the space of the place

    public void SetLevel_UVWSpace(Vector3 dimension, Vector3 position, Vector3 pivot)
    {
        if (!IsLit)
            return;
        UnlitSystem.UvwParams.SetUVWDimensionPosition(dimension, position, pivot);
        Refresh(UnlitSystem.UvwParams);
        UnlitSystem.TopHeightMapLayersParams.IDirty = UnlitSystem.FxFogOfWarParams.IDirty = true;
    }

    public void SetLevel_UVSpace(Vector3 dimension, Vector3 position, Vector2 pivot)
    {
        if (!IsLit)
            return;
        UnlitSystem.UvParams.SetUVDimensionPosition(dimension, position, pivot);
        Refresh(UnlitSystem.UvParams);
        UpdateFXAmbientBackground_and_WaterBorders();
    }

    public float GetLevel_UVWSpace_Height() => IsLit ? UnlitSystem.UvwParams.C.Y : 25;

    /// <summary>The shadow map goes with the camera where a place is larger than the map.</summary>
    public void SetShadowProjector_FollowTargetTransform(Transform target, bool constantUpdate)
    {
        if (!IsLit)
            return;
        var proximity = UnlitSystem.WorldCameraProximityParams;
        (proximity.WorldCameraTransform, proximity.ConstantUpdate) = (target, constantUpdate);
        proximity.Process_Proximity();
    }

    public Vector3 GetMainLightDirection() => IsLit ? Light.Direction : default;

    public void SetTargetFramerate(int framerate) => Host.Get<Application>().TargetFrameRate = framerate;

    public void SetRenderResolution(float heightResolution) => ScreenResolutionModule?.SetDestinationResolutionByUser(heightResolution);

    public void SetRenderScale(float renderScale)
    {
        if (ScreenResolutionModule?.PipelineSettings is { } camera)
            camera.RenderScale = renderScale;
    }

    // ---- what is drawn from above: anew in one of the next frames

    public void UpdateStaticLights() => Known.TopHeightMapLayersParams.IDirty = IsLit;

    public void UpdateFXAmbientBackground_and_WaterBorders() => Air.IDirty = IsLit;

    public void UpdateFogOfWar() => Vision.IDirty = IsLit;

    public void DBG_SetDirtyAll()
    {
        UpdateStaticLights();
        UpdateFXAmbientBackground_and_WaterBorders();
        UpdateFogOfWar();
    }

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

    public bool CheckFOW_IfExist(int id) => Known.FOWHandler.Vision_CheckIfExist(id);

    /// <summary>What shines by itself is not seen in the mist either, unless the place says so.</summary>
    public void FOW_ComputeInvisibleTiles()
    {
        if (!IsLit)
            return;
        UnlitSystem.FOWHandler.Compute_HiddenPositionList(Vision.InvertR, Vision.InvertG);
        Host.Get<MistyCells>().Now = Air.IgnoreFOW || !UnlitSystem.UseFogOfWar ? HiddenCells.None : UnlitSystem.FOWHandler.Hidden;
    }

    private void Change(Action<WorldFogOfWarHandler> change)
    {
        if (!IsLit)
            return;
        change(UnlitSystem.FOWHandler);
        FOW_ComputeInvisibleTiles();
        UpdateFogOfWar();
    }

    public List<(int X, int Z)> Get_InvisibleFOW_Tiles()
    {
        FOW_ComputeInvisibleTiles();
        return Known.FOWHandler.InvisibleTiles;
    }

    public List<FOWTilesCollection> Get_InvisibleFOW_TilesCollection()
    {
        FOW_ComputeInvisibleTiles();
        return Known.FOWHandler.InvisibleTilesCollection;
    }

    public HiddenCells Get_HiddenCells()
    {
        FOW_ComputeInvisibleTiles();
        return Known.FOWHandler.Hidden;
    }

    public void FOW_SetTintBlur(float blurValue) => SetVision(ref Vision.RBlur, blurValue * .1f);

    public void FOW_SetFadeBlur(float blurValue) => SetVision(ref Vision.GBlur, blurValue * .1f);

    public void FOW_SetDepthRange(float depthRange) => Set(Air, ref Air.DepthRange, depthRange);

    public void FOW_Tint_Invert(bool state) => SetVision(ref Vision.InvertR, !state);

    public void FOW_Fade_Invert(bool state) => SetVision(ref Vision.InvertG, !state);

    public bool Get_FOW_State() => IsLit && UnlitSystem.UseFogOfWar;

    public void Set_FOW_State(bool state) => SetVision(ref Known.UseFogOfWar, state);

    private void SetVision<T>(ref T field, T value)
    {
        Set(Vision, ref field, value);
        FOW_ComputeInvisibleTiles();
        UpdateFogOfWar();
    }
}
