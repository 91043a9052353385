/*
 * Carries values between the sandbox's widgets and the running level. Reading copies the state of
 * the light, the render pipeline or the counter into the widgets through ReadParam; writing stores
 * what WriteParam returns back into the same places. The panels reach the level through the
 * inherited Level and the counter through UILogic, and do nothing while a link is missing. The
 * lighting panel can also save its light as a preset, and the mist panel only marks the mist for
 * renewal.
 */
using Quarrymoor.Art;
using Quarrymoor.Engine;
using Quarrymoor.Game.Sandbox.Widgets;
using Quarrymoor.World.Light;

namespace Quarrymoor.Game.Sandbox.Panels;

/// <summary>The sun, its shadows, and the lamps that stand still.</summary>
public sealed class UIMainLightingParams : UICommonParamsHandler
{
    /// <summary>
    /// The light found by the last read or write, or null if there was no level. It is fetched anew
    /// each time, because the sandbox can replace the level and its light.
    /// </summary>
    public UnlitLightSystem? MainLightRef { get; private set; }
    public UIParameterFloat? SunAngle { get; set; }
    public UIParameterFloat? SunRotation { get; set; }
    public UIParameterBool? MainLightConstantUpdate { get; set; }
    public UIParameterFloat? StaticFakeLightsMultiply { get; set; }
    public UIParameterBool? UseDynamicShadows { get; set; }
    public UIParameterBool? UseTopShadows { get; set; }
    public UIParameterBool? UseStaticLighting { get; set; }

    public override void ReadParameters() => ReadParameters_Custom();

    public override void WriteParameters() => WriteParameters_Custom();

    public override void ReadParameters_Custom()
    {
        // Done before the light is looked up, so it holds even when there is no level to read
        // from.
        if (StaticFakeLightsMultiply != null)
            StaticFakeLightsMultiply.NeedToWrite = false;
        MainLightRef = Level?.UnlitSystem;
        if (MainLightRef is not { } light)
            return;
        var (sun, shadows) = (light.MainLightParams, light.MainShadowProjectionParams);
        ReadParam(this, UIParams, SunAngle, sun.MainLightAngle);
        ReadParam(this, UIParams, SunRotation, sun.MainLightRotation);
        // UIMainDebugParams has a widget for this same ConstantUpdate. Whichever panel writes last
        // decides, and the other shows the change once it reads again.
        ReadParam(this, UIParams, MainLightConstantUpdate, light.MainShadowProjectionParams.ConstantUpdate);
        ReadParam(this, UIParams, StaticFakeLightsMultiply, sun.StaticFakeLightsMultiply);
        ReadParam(this, UIParams, UseDynamicShadows, light.UseDynamicShadows);
        ReadParam(this, UIParams, UseTopShadows, shadows.ShowShadows);
        ReadParam(this, UIParams, UseStaticLighting, light.UseStaticLighting);
    }

    public override void WriteParameters_Custom()
    {
        MainLightRef = Level?.UnlitSystem;
        if (MainLightRef is not { } light)
            return;
        var (sun, shadows) = (light.MainLightParams, light.MainShadowProjectionParams);
        // The present value goes in as the last argument and the result replaces it. Each line has
        // to name the same property on both sides, or one setting would spill into another.
        sun.MainLightAngle = WriteParam(this, UIParams, SunAngle, sun.MainLightAngle);
        sun.MainLightRotation = WriteParam(this, UIParams, SunRotation, sun.MainLightRotation);
        light.MainShadowProjectionParams.ConstantUpdate = WriteParam(
            this,
            UIParams,
            MainLightConstantUpdate,
            light.MainShadowProjectionParams.ConstantUpdate
        );
        sun.StaticFakeLightsMultiply = WriteParam(this, UIParams, StaticFakeLightsMultiply, sun.StaticFakeLightsMultiply);
        light.UseDynamicShadows = WriteParam(this, UIParams, UseDynamicShadows, light.UseDynamicShadows);
        shadows.ShowShadows = WriteParam(this, UIParams, UseTopShadows, shadows.ShowShadows);
        light.UseStaticLighting = WriteParam(this, UIParams, UseStaticLighting, light.UseStaticLighting);
        // Comes after all assignments, so that the light updates once with the complete set of
        // values instead of a mixture of old and new.
        light.Runtime_Update_Parameters_Mood();
    }

    /// <summary>
    /// Updates the light from the values it already has, without taking any from the widgets.
    /// </summary>
    public void Call_OneShotShadows_Update() => Level?.UnlitSystem?.Runtime_Update_Parameters_Mood();

    /// <summary>Leaves the light as it is now among the presets of the repository, or else beside the player's files.</summary>
    public void KeepAsPreset()
    {
        if (Level?.UnlitSystem is not { } light)
            return;
        // With a repository at hand the preset goes into its light folder; without one, into the
        // player's data folder.
        string file = ArtCatalogue.Repository is { } home
            ? Path.Combine(home, "Content", "light", "sandbox.json")
            : Host.Get<Application>().DataFolder.File("sandbox.json");
        Keep(light, file);
        // As a warning the path gets into the log file, where LogFile leaves out entries of kind
        // Log.
        Host.Log.Warning($"The light is kept in {file}");
    }

    /// <summary>
    /// Replaces a file that is already there. The folder must exist, since WriteAllText creates the
    /// file but not the directories above it.
    /// </summary>
    public static void Keep(UnlitLightSystem light, string file) => File.WriteAllText(file, light.PresetManager.Save_ULS_To_JSON(light));
}

/// <summary>How much is drawn, how often, and from where one looks.</summary>
public sealed class UIMainDebugParams : UICommonParamsHandler
{
    public UIParameterFloat? RenderScale { get; set; }
    public UIParameterBool? ConstanUpdateShadows { get; set; }
    public UIParameterBool? UseAdaptiveRenderScale { get; set; }

    /// <summary>
    /// Null while any link of the chain is missing. MasterSceneHandler finds UIScene only after the
    /// first level has loaded, so there is no counter before that.
    /// </summary>
    private UI_FpsCounter? Counter => UILogic?.MasterSceneHandler?.UIScene?.FpsCounter;

    public override void ReadParameters()
    {
        // Counter, pipeline and light are needed together: if one is missing, no widget is read,
        // not even those that could do without it.
        if (Counter is not { RenderPipeline: { } pipeline } counter || Level?.UnlitSystem is not { } light)
            return;
        ReadParam(this, UIParams, RenderScale, pipeline.RenderScale);
        ReadParam(this, UIParams, ConstanUpdateShadows, light.MainShadowProjectionParams.ConstantUpdate);
        ReadParam(this, UIParams, UseAdaptiveRenderScale, counter.UseDynamicRenderScale);
        // Uses the widget's value, so it has to follow the ReadParam of RenderScale.
        // WriteParameters doesn't touch this label.
        if (counter.RenderScaleLabel != null && RenderScale != null)
            counter.RenderScaleLabel.Text = $"{UIParameterFloat.ClampToDecimals(RenderScale.Value, 2)}";
    }

    public override void WriteParameters()
    {
        if (Counter is not { RenderPipeline: { } pipeline } counter || Level?.UnlitSystem is not { } light)
            return;
        pipeline.RenderScale = WriteParam(this, UIParams, RenderScale, pipeline.RenderScale);
        light.MainShadowProjectionParams.ConstantUpdate = WriteParam(
            this,
            UIParams,
            ConstanUpdateShadows,
            light.MainShadowProjectionParams.ConstantUpdate
        );
        counter.UseDynamicRenderScale = WriteParam(this, UIParams, UseAdaptiveRenderScale, counter.UseDynamicRenderScale);
    }

    /// <summary>
    /// The angle is handed to the camera of the current level; without a level or camera the call
    /// has no effect.
    /// </summary>
    public void RotateLeft(int Angle) => Level?.WorldCamera?.RotateCameraLeft(Angle);

    public void RotateRight(int Angle) => Level?.WorldCamera?.RotateCameraRight(Angle);

    /// <summary>
    /// Goes through the master handler, which keeps its own TargetFrameRate in step with the
    /// application's and logs the choice.
    /// </summary>
    public void Set60Fps() => UILogic?.MasterSceneHandler?.Set60Fps();

    public void Set30Fps() => UILogic?.MasterSceneHandler?.Set30Fps();

    public void Set20Fps() => UILogic?.MasterSceneHandler?.Set20Fps();

    /// <summary>-1 stands for all lines of the screen.</summary>
    public void DrawLines(int count) => Counter?.SetDestinationResolutionByUser(count);
}

/// <summary>What lies in the mist is worked out anew.</summary>
public sealed class UIFogOfWarDebugParams : UICommonParamsHandler
{
    /// <summary>
    /// Only sets the flag; the work itself isn't done in this call. Without a level there is
    /// nothing to mark, and the call passes quietly.
    /// </summary>
    public void UpdateFOW()
    {
        if (Level?.UnlitSystem is { } light)
            light.FxFogOfWarParams.IDirty = true;
    }

    public void FOW_ShowPass(int PassID) => UpdateFOW();

    public void FOW_HidePass(int PassID) => UpdateFOW();

    public void FOW_ShowAllPasses() => UpdateFOW();

    public void FOW_HideAllPasses() => UpdateFOW();
}
