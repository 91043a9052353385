/*
 * Connects the windows of the workbench with the level. UILogic_Handler carries out what buttons
 * ask and keeps the screen sizes, UILogic_Param_Handler runs the read and write passes over the
 * windows, and UILogic_Update_Handler links the three and repeats the read pass. A write pass or a
 * new palette ends in Call_ReadDataSequence, which reads everything again two frames later. The
 * links between them come from SetMainReferences, which is repeated in each round of the update
 * loop.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Game.Sandbox.World;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Light.Palette;

namespace Quarrymoor.Game.Sandbox.Panels;

/// <summary>
/// What all panels share: the level behind them, the answer to a click, and what their buttons ask of the light and the scenes.
/// </summary>
public sealed class UILogic_Handler : Component
{
    public MasterSceneHandler? MasterSceneHandler { get; set; }
    public UILogic_Update_Handler? UIUpdate { get; set; }
    public UILogic_Param_Handler? UIParams { get; set; }
    public WorldCamera? WorldCamera { get; private set; }
    public Camera? GameCamera { get; private set; }
    public Vector2 ReferenceScreenResolution { get; private set; } = Vector2.One;
    public Vector2 ActualScreenResolution { get; private set; } = Vector2.One;
    public Vector2 ActualScreenResolutionKoef { get; private set; } = Vector2.One;
    public UIFeedbackHandler? DefaultFeedbackHandler { get; set; }

    private SceneMasterHandler_World? Level => MasterSceneHandler?.WorldScene;

    public void Controlled_Init()
    {
        WorldCamera = Host.FindFirst<WorldCamera>();
        GameCamera = WorldCamera?.Camera;
        ActualScreenResolution = Host.Get<Application>().Size;
        ReferenceScreenResolution = ActualScreenResolution / Canvas.ScaleFor(ActualScreenResolution);
        // Turns screen pixels into canvas units: a size of 1920 by 1080 at a scale of 1.5 gives a
        // reference of 1280 by 720 and a factor of about 0.667. UIFollowTarget multiplies its
        // screen position by it.
        ActualScreenResolutionKoef = ReferenceScreenResolution / ActualScreenResolution;
    }

    /// <summary>
    /// Only type 0 has an answer; other numbers do nothing.
    /// </summary>
    public void Call_VisualFeedBackHandler(int FeedbackType, RectTransform CurrentRectangle)
    {
        if (FeedbackType == 0)
            DefaultFeedbackHandler?.PlayMeOn(CurrentRectangle);
    }

    public void Call_LoadCustomLevel(int SceneID)
    {
        // Stops the repeated reading before the level changes. It begins again only through
        // RestartSolution.
        UIUpdate?.EndRoutines();
        MasterSceneHandler?.Load_NextScene(SceneID);
    }

    public void Call_InitUnlit() => Level?.UnlitController?.Init();

    public void Call_StartUnlit() => Level?.UnlitController?.StartSequence();

    public void Call_UpdateUnlit() => Level?.UnlitSystem?.Runtime_Update_Parameters_Mood();

    /// <summary>The colours of another light of the game, by its place among them.</summary>
    public void Call_SetColorPaletteTheme(int Pointer)
    {
        // An index outside the list gives null, so the call ends without a change, as it does when
        // there is no light.
        if (Level?.UnlitSystem is not { } light || light.PresetManager.PresetList.ElementAtOrDefault(Pointer)?.Palette is not { } theme)
            return;
        // The trip through JSON makes a separate copy, so that later edits of the level's colours
        // do not reach the preset.
        light.WorldPaletteParams.WorldPaletteEditor.MainColorPaletteAsset = Json.Read<UnlitColorPaletteHolder>(Json.Write(theme))!;
        light.WorldPaletteParams.GenerateRamps();
        light.WorldPaletteParams.ProcessGlobals();
        UIParams?.Call_ReadDataSequence();
    }
}

/// <summary>All windows, and the way of values between them and the systems.</summary>
public sealed class UILogic_Param_Handler : Component
{
    public MasterSceneHandler? MasterSceneHandler { get; set; }
    public UILogic_Update_Handler? UIUpdate { get; set; }
    public UILogic_Handler? UILogic { get; set; }
    /// <summary>
    /// May hold null or destroyed windows; ForEach skips them.
    /// </summary>
    public List<UICommonModuleHandler?> Runtime_DebugModules { get; } = [];
    public List<UICommonModuleHandler> OpenedModuleList { get; } = [];

    /// <summary>
    /// Closed windows get the discrete call only; open ones get both, the discrete one first.
    /// </summary>
    public void ReadParameters() => ForEach(static w => w.ReadParameters_Discrete(), static w => w.ReadParameters());

    public void WriteParameters()
    {
        ForEach(static w => w.WriteParameters_Discrete(), static w => w.WriteParameters());
        Call_ReadDataSequence();
    }

    /// <summary>
    /// The handlers are set before the calls, because the window hands them on to its extension
    /// when it is read or written.
    /// </summary>
    private void ForEach(Action<UICommonModuleHandler> always, Action<UICommonModuleHandler> whileOpen)
    {
        foreach (var window in Runtime_DebugModules)
        {
            if (!window.Alive())
                continue;
            window.UIParam = this;
            window.UILogic = UILogic;
            window.UIUpdate = UIUpdate;
            always(window);
            if (window.ModuleStates.IsOpen)
                whileOpen(window);
        }
    }

    /// <summary>Two frames after a change the widgets show what the systems made of it.</summary>
    public void Call_ReadDataSequence()
    {
        // Ends a read that still waits, so several changes in quick succession lead to one read,
        // two frames after the last.
        EndRoutines();
        Start(ReadBack());
    }

    private IEnumerator<Wait> ReadBack()
    {
        yield return Wait.Frame;
        yield return Wait.Frame;
        ReadParameters();
    }

    /// <summary>
    /// Windows are compared by their object, so opening one again does not list it twice.
    /// </summary>
    public void AddOpenModule(UICommonModuleHandler CurrentModule)
    {
        if (!OpenedModuleList.Exists(m => m.Object == CurrentModule.Object))
            OpenedModuleList.Add(CurrentModule);
    }

    /// <summary>
    /// A window that is not in the list gives -1 and is ignored, so it may be removed more than
    /// once.
    /// </summary>
    public void RemoveOpenModule(UICommonModuleHandler CurrentModule)
    {
        if (OpenedModuleList.FindLastIndex(m => m.Object == CurrentModule.Object) is >= 0 and var at)
            OpenedModuleList.RemoveAt(at);
    }

    public void CloseOpenedModules()
    {
        // Loops over a copy, because docking leads to RemoveOpenModule, and a list must not change
        // while it is being walked through.
        foreach (var window in OpenedModuleList.ToArray())
            if (window.ModuleUseCases.UseAsDynamicModule)
                window.InstantDock();
            else
                window.CloseDock();
    }
}

/// <summary>Looks twice a second whether a value has changed elsewhere.</summary>
public sealed class UILogic_Update_Handler : Component
{
    public MasterSceneHandler? MasterSceneHandler { get; set; }
    public UILogic_Handler? UILogic { get; set; }
    public UILogic_Param_Handler? UIParams { get; set; }
    /// <summary>
    /// Checked once a round: when it is false the loop ends, and setting it back does not start it
    /// again without RestartSolution.
    /// </summary>
    public bool UseConsistentUpdateStep { get; set; } = true;

    public void Controlled_Init() => SetMainReferences();

    /// <summary>
    /// Handlers already found are kept and missing ones are looked for again, so one that appears
    /// later is linked in a later round.
    /// </summary>
    public void SetMainReferences()
    {
        UILogic ??= Host.FindFirst<UILogic_Handler>();
        UIParams ??= Host.FindFirst<UILogic_Param_Handler>();
        if (UILogic != null)
            (UILogic.UIUpdate, UILogic.UIParams) = (this, UIParams);
        if (UIParams != null)
            (UIParams.UIUpdate, UIParams.UILogic) = (this, UILogic);
    }

    public void Controlled_Start() => RestartSolution();

    public void RestartSolution()
    {
        // Without this, a second call would leave two loops reading side by side.
        EndRoutines();
        Start(Refresh());
    }

    private IEnumerator<Wait> Refresh()
    {
        yield return Wait.Frame;
        yield return Wait.For(1.25);
        // A round takes half a second and six frames, so about 0.6 seconds at 60 frames a second.
        while (UseConsistentUpdateStep)
        {
            yield return Wait.For(.5);
            SetMainReferences();
            for (int i = 0; i < 3; i++)
                yield return Wait.Frame;
            UIParams?.ReadParameters();
            for (int i = 0; i < 3; i++)
                yield return Wait.Frame;
        }
    }
}
