/*
 * Moves a window between its docked tab and its open place, and passes reads and writes of values
 * on to its ParameterExtension. Open, Close, CloseDock and UndockOpen each start a routine through
 * Begin, which first ends the one that runs. The routines set the flags in ModuleStates, fade the
 * canvas group and move the local position, and refresh the post states after an animation. They
 * also tell UIParam which windows are open. SmartOpenClose, ToggleOpenClose and
 * CheckDockedStateByDistance only pick a change by the current flags.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Routines;

namespace Quarrymoor.Game.Sandbox.Panels;

/// <summary>
/// A window of the workbench: a small tab in a bar, or open at a place of its own. A change that begins ends the one before where it
/// stands.
/// </summary>
public sealed class UICommonModuleHandler : UIReadWriteParameterClass
{
    /// <summary>
    /// The limit itself still docks: buttons 30 apart in x and 40 in y are exactly 50 apart.
    /// </summary>
    private const float DockDistance = 50;

    public UILogic_Update_Handler? UIUpdate { get; set; }
    public UILogic_Param_Handler? UIParam { get; set; }
    public UILogic_Handler? UILogic { get; set; }
    public UICommonParamsHandler? ParameterExtension { get; set; }
    public ModuleCommonReferences ModuleReferences { get; } = new();
    public WindowUseCaseParameters ModuleUseCases { get; } = new();
    public ModuleStateParameter ModuleStates { get; } = new();
    public ModuleRepositionParameters ModuleReposition { get; } = new();
    private float DockedDistance { get; set; }

    protected override void OnStart() => SetInitialStuff();

    /// <summary>
    /// Hands itself to its parts before the first calls on ModuleStates. Whatever IsOpen was, the
    /// window starts closed and docked, because InstantDock sets both flags.
    /// </summary>
    public void SetInitialStuff()
    {
        ModuleReferences.Base = ModuleStates.Base = ModuleReposition.Base = this;
        ModuleStates.OpenState.Base = ModuleStates.CloseState.Base = ModuleStates.DockState.Base = this;
        if (ModuleReferences.ModuleCanvasGroup is { } body)
            body.Alpha = ModuleStates.IsOpen ? 1 : 0;
        InstantDock();
        ModuleStates.UpdateShowOnStates();
        ModuleStates.UpdateShowPostStates();
    }

    /// <summary>
    /// Reaches the docked state in one call, without fade or movement. Running routines end first,
    /// or they would go on changing the alpha, the position and the flags set here.
    /// </summary>
    public void InstantDock()
    {
        EndRoutines();
        ModuleStates.IsDocked = true;
        ModuleStates.IsOpen = false;
        ModuleStates.InSequence = false;
        if (ModuleReposition.DockedParent is { } parent)
        {
            // The parent comes first, because the local position counts from it.
            Object.SetParent(parent);
            Transform.LocalPosition = ModuleReposition.DockedPosition + ModuleReposition.DockedPositionOffset;
        }
        ModuleStates.UpdateShowOnStates();
        if (ModuleReferences.ModuleCanvasGroup is { } body)
            body.Alpha = 0;
        ModuleStates.UpdateShowPostStates();
    }

    public void Open() => Begin(OpenSequence());

    public void Close() => Begin(CloseSequence());

    public void CloseDock() => Begin(CloseDockSequence());

    public void UndockOpen() => Begin(UndockOpenSequence());

    /// <summary>
    /// Only one sequence may run, since two would both write the alpha and the position. The next
    /// one starts from the values where the last one stopped, so nothing jumps.
    /// </summary>
    private void Begin(IEnumerator<Wait> sequence)
    {
        EndRoutines();
        Start(sequence);
    }

    /// <summary>
    /// Closed and docked: it undocks and opens. Closed but undocked: it opens in place. Open and
    /// undocked: it closes and docks. Open while still marked as docked: nothing happens.
    /// </summary>
    public void SmartOpenClose()
    {
        if (ModuleStates is { IsOpen: false, IsDocked: true })
            UndockOpen();
        else if (!ModuleStates.IsOpen)
            Open();
        else if (!ModuleStates.IsDocked)
            CloseDock();
    }

    public void ToggleOpenClose()
    {
        if (ModuleStates.IsOpen)
            Close();
        else
            Open();
    }

    /// <summary>A window that is dropped near its tab goes back there; one that is pulled away opens where it lies.</summary>
    public void CheckDockedStateByDistance()
    {
        if (ModuleReferences is not { OpenButton: { } open, DockButton: { } dock })
            return;
        DockedDistance = Vector3.Distance(open.Transform.Position, dock.Transform.Position);
        if (DockedDistance <= DockDistance)
            CloseDock();
        else if (!ModuleStates.IsOpen)
        {
            // No move is started, so the window stays where it was dropped and Open only fades it
            // in.
            ModuleStates.IsDocked = false;
            Open();
        }
    }

    public void ShowHideCloseButton(bool State)
    {
        if (ModuleReferences.CloseButton is { } button)
            button.Object.Active = State;
    }

    // ---- the changes

    private IEnumerator<Wait> OpenSequence()
    {
        // The flag is set before the fade, so passes over open windows include this one while it
        // is still appearing.
        ModuleStates.IsOpen = true;
        ModuleStates.UpdateShowOnStates();
        UIParam?.AddOpenModule(this);
        yield return Start(Fade(1, ModuleReposition.Open));
        ModuleStates.UpdateShowPostStates();
    }

    private IEnumerator<Wait> CloseSequence()
    {
        ModuleStates.IsOpen = false;
        ModuleStates.UpdateShowOnStates();
        UIParam?.RemoveOpenModule(this);
        yield return Start(Fade(0, ModuleReposition.Close));
        ModuleStates.UpdateShowPostStates();
    }

    /// <summary>
    /// The new parent is set before the move, because the target is local to it. OpenSequence runs
    /// as a nested routine, so InSequence stays set until the fade has ended too.
    /// </summary>
    private IEnumerator<Wait> UndockOpenSequence()
    {
        (ModuleStates.InSequence, ModuleStates.IsDocked) = (true, false);
        ModuleStates.UpdateShowOnStates();
        if (ModuleReposition.UndockedParent is { } parent)
            Object.SetParent(parent);
        yield return Wait.Frame;
        yield return Start(Move(ModuleReposition.UndockedPosition, ModuleReposition.Undock));
        ModuleStates.UpdateShowPostStates();
        yield return Start(OpenSequence());
        ModuleStates.InSequence = false;
    }

    /// <summary>
    /// Fades out under the old parent and only then changes parent and moves to the tab. IsOpen
    /// falls at the start, so passes over open windows skip it at once, while UIParam keeps it in
    /// its list until the end.
    /// </summary>
    private IEnumerator<Wait> CloseDockSequence()
    {
        (ModuleStates.InSequence, ModuleStates.IsOpen) = (true, false);
        ModuleStates.UpdateShowOnStates();
        yield return Wait.Frame;
        yield return Start(Fade(0, ModuleReposition.Close));
        ModuleStates.UpdateShowPostStates();
        if (ModuleReposition.DockedParent is { } parent)
            Object.SetParent(parent);
        yield return Wait.Frame;
        ModuleStates.IsDocked = true;
        ModuleStates.UpdateShowOnStates();
        yield return Start(Move(ModuleReposition.DockedPosition + ModuleReposition.DockedPositionOffset, ModuleReposition.Dock));
        ModuleStates.UpdateShowPostStates();
        UIParam?.RemoveOpenModule(this);
        ModuleStates.InSequence = false;
    }

    /// <summary>
    /// Starts from the present alpha, so a fade that was cut short is picked up there. Without a
    /// canvas group it ends at once.
    /// </summary>
    private IEnumerator<Wait> Fade(float to, RepositionAnimationDefinition how)
    {
        if (ModuleReferences.ModuleCanvasGroup is not { } body)
            yield break;
        float from = body.Alpha;
        foreach (float t in Steps(how))
        {
            // The clamp keeps a curve that overshoots within the two ends. From 0.4 to 1 with a
            // curve value of 0.5 the alpha is 0.7.
            body.Alpha = from + (to - from) * Math.Clamp(how.Curve.At(t), 0, 1);
            yield return Wait.Frame;
        }
        // The steps may stop short of 1, so the end value is set here.
        body.Alpha = to;
    }

    private IEnumerator<Wait> Move(Vector3 to, RepositionAnimationDefinition how)
    {
        var from = Transform.LocalPosition;
        foreach (float t in Steps(how))
        {
            Transform.LocalPosition = from + (to - from) * Math.Clamp(how.Curve.At(t), 0, 1);
            yield return Wait.Frame;
        }
        Transform.LocalPosition = to;
    }

    /// <summary>
    /// Gives the progress from 0 to 1, one value a frame, as the callers wait between values. With
    /// a tenth of a second a frame and a duration of 0.4 it gives 0, 0.25, 0.5, 0.75 and 1. An
    /// instant or zero duration gives none, which avoids the division, and the caller goes straight
    /// to its end value.
    /// </summary>
    private IEnumerable<float> Steps(RepositionAnimationDefinition how)
    {
        if (how.Instant || how.Duration <= 0)
            yield break;
        for (float t = 0; t <= 1; t += Host.Clock.Delta / how.Duration)
            yield return t;
    }

    // ---- values

    public void ExtensionSetReferences()
    {
        ParameterExtension ??= Object.Get<UICommonParamsHandler>();
        if (ParameterExtension == null)
            return;
        ParameterExtension.BaseModuleHandler = this;
        ParameterExtension.UIUpdate = UIUpdate;
        ParameterExtension.UILogic = UILogic;
        ParameterExtension.UIParams = UIParam;
    }

    /// <summary>
    /// Each access passes the handlers on again, so the extension works with the ones that were set
    /// last. It is null when the object has no extension, and the calls below then do nothing.
    /// </summary>
    private UICommonParamsHandler? Parameters
    {
        get
        {
            ExtensionSetReferences();
            return ParameterExtension;
        }
    }

    public override void Init() => Parameters?.Init();

    public override void ReadParameters() => Parameters?.ReadParameters();

    public override void ReadParameters_Discrete() => Parameters?.ReadParameters_Discrete();

    public override void WriteParameters() => Parameters?.WriteParameters();

    public override void WriteParameters_Discrete() => Parameters?.WriteParameters_Discrete();
}
