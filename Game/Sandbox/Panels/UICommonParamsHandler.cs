/*
 * Gives the parameter classes of a window their handlers and the way to the world scene;
 * UICommonModuleHandler sets these before it passes a call on.
 */
using Quarrymoor.Engine.Routines;

namespace Quarrymoor.Game.Sandbox.Panels;

/// <summary>What the widgets of one window stand for.</summary>
public abstract class UICommonParamsHandler : UIReadWriteParameterClass
{
    public UILogic_Update_Handler? UIUpdate { get; set; }
    public UILogic_Handler? UILogic { get; set; }
    public UILogic_Param_Handler? UIParams { get; set; }
    public UICommonModuleHandler? BaseModuleHandler { get; set; }

    protected SceneMasterHandler_World? Level => UILogic?.MasterSceneHandler?.WorldScene;

    public virtual void ReadParameters_Custom() { }

    public virtual void WriteParameters_Custom() { }

    /// <summary>
    /// Waits one frame more than asked: 0 waits one frame, 2 waits three.
    /// </summary>
    public IEnumerator<Wait> ReadOnNextFrame(int WaitFrames)
    {
        for (int i = 0; i <= WaitFrames; i++)
            yield return Wait.Frame;
        ReadParameters_Custom();
    }
}
