/*
 * Brings up the parts of a scene in three phases, init, awake and start, in the order that Begin
 * shows. The handler of the panels passes its master on in the first phase and sets the panels and
 * the frame counter going in the last. The handler of the level looks up what it was not given,
 * hands the master to camera and player, and refreshes the light at the end. As a separated module
 * it runs the phases itself from a routine instead of waiting for a master.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Game.Sandbox.Panels;
using Quarrymoor.Game.Sandbox.World;
using Quarrymoor.World.Light;

namespace Quarrymoor.Game.Sandbox;

/// <summary>Sets up the components of one scene when the master says so.</summary>
public abstract class SceneMasterHandler_Base : Component
{
    public MasterSceneHandler? MasterSceneHandler { get; set; }

    public virtual void Process_InitScene() { }

    public virtual void Process_AwakeScene() { }

    public virtual void Process_StartScene() { }
}

/// <summary>The panels and the counter of frames.</summary>
public sealed class SceneMasterHandler_UI : SceneMasterHandler_Base
{
    public UILogic_Update_Handler UIUpdate { get; set; } = null!;
    public UILogic_Param_Handler UIParam { get; set; } = null!;
    public UILogic_Handler UILogic { get; set; } = null!;
    public BasePoolHandler? UITargetHolder_Pooler { get; set; }
    public SceneObject? UIRoot { get; set; }
    public UI_FpsCounter FpsCounter { get; set; } = null!;

    protected override void OnStart()
    {
        if (UIRoot != null)
            UIRoot.Active = true;
    }

    public override void Process_InitScene()
    {
        // The master goes in before the Controlled_Init calls below, so that these can already
        // rely on it.
        UIUpdate.MasterSceneHandler = UIParam.MasterSceneHandler = UILogic.MasterSceneHandler = MasterSceneHandler;
        UILogic.Controlled_Init();
        UIUpdate.Controlled_Init();
        UITargetHolder_Pooler?.Controlled_Init();
        // The counter reaches its camera through this master, so it must be set before
        // Process_StartScene starts the counter.
        FpsCounter.MasterSceneHandler = MasterSceneHandler!;
    }

    public override void Process_StartScene()
    {
        UIUpdate.Controlled_Start();
        FpsCounter.Start_Controlled();
    }
}

/// <summary>The level: its light, its camera, and who can be led through it.</summary>
public sealed class SceneMasterHandler_World : SceneMasterHandler_Base
{
    /// <summary>The level begins by itself when no master has loaded it.</summary>
    public bool UseAsSeparatedModule { get; set; }
    public UnlitController? UnlitController { get; set; }
    public UnlitLightSystem? UnlitSystem { get; set; }
    public WorldCamera? WorldCamera { get; set; }
    public PlayerController? PlayerController { get; set; }
    public BasePoolHandler? WorldNonePooler { get; set; }

    protected override void OnStart()
    {
        if (!UseAsSeparatedModule)
            return;
        EndRoutines();
        Start(Begin());
    }

    /// <summary>
    /// Leaves a frame before each of the three phases. The awake phase is not overridden in this
    /// class, so it only takes its frame.
    /// </summary>
    private IEnumerator<Wait> Begin()
    {
        yield return Wait.Frame;
        Process_InitScene();
        yield return Wait.Frame;
        Process_AwakeScene();
        yield return Wait.Frame;
        Process_StartScene();
    }

    public override void Process_InitScene()
    {
        // What was assigned beforehand is kept, and only gaps are searched for. A part that is not
        // found stays null and is passed over below.
        UnlitController ??= Host.FindFirst<UnlitController>();
        // The controller's own light system goes before one found in the scene, so the controller
        // has to be looked up first.
        UnlitSystem ??= UnlitController?.UnlitSystem ?? Host.FindFirst<UnlitLightSystem>();
        WorldCamera ??= Host.FindFirst<WorldCamera>();
        PlayerController ??= Host.FindFirst<PlayerController>();
        if (WorldCamera != null)
            WorldCamera.MasterSceneHandler = MasterSceneHandler;
        if (PlayerController != null)
            PlayerController.MasterSceneHandler = MasterSceneHandler;
        WorldCamera?.Controlled_Init();
        PlayerController?.Controlled_Init();
        WorldNonePooler?.Controlled_Init();
    }

    public override void Process_StartScene() => UnlitSystem?.Runtime_ForceUpdate_Parameters();
}
