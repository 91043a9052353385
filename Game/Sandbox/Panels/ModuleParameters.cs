/*
 * Holds the settings of a sandbox window: its parts, its uses, what is shown in each state, and
 * how it moves between docked and undocked places. Most of it is plain data that other code fills
 * and reads. The logic lies in ModuleStateParameter, which picks a state from IsOpen and IsDocked
 * and lets WindowShowStates switch the scene objects.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Game.Sandbox.Widgets;

namespace Quarrymoor.Game.Sandbox.Panels;

public sealed class ModuleCommonReferences
{
    public UICommonModuleHandler? Base { get; set; }
    public RectTransform? MainWidget { get; set; }

    /// <summary>The body of the window, which comes and goes.</summary>
    public Group? ModuleCanvasGroup { get; set; }
    public UIParameterHandler? OpenButton { get; set; }
    public UIParameterHandler? CloseButton { get; set; }
    public UIParameterHandler? DockButton { get; set; }
}

public sealed class WindowUseCaseParameters
{
    /// <summary>Closing all windows docks this one at once.</summary>
    public bool UseAsDynamicModule { get; set; }
    public bool UseAsPopUp { get; set; }
    public bool UseAsPage { get; set; }
}

/// <summary>What is seen of a window in one of its states.</summary>
public sealed class WindowShowStates
{
    public UICommonModuleHandler? Base { get; set; }
    public bool UseState { get; set; }
    /// <summary>
    /// Both lists are created here and can't be replaced, only filled. Null entries are allowed and
    /// skipped.
    /// </summary>
    public List<SceneObject?> Show { get; } = [];
    public List<SceneObject?> Hide { get; } = [];

    /// <summary>
    /// Does nothing unless UseState is set, so an unused state leaves the objects as the previous
    /// one had them. Hide comes after Show: an object in both lists ends up inactive.
    /// </summary>
    public void SetState()
    {
        if (!UseState)
            return;
        foreach (var part in Show)
            if (part != null)
                part.Active = true;
        foreach (var part in Hide)
            if (part != null)
                part.Active = false;
    }
}

/// <summary>The plain states hold from the beginning of a change, the others from its end.</summary>
public sealed class ModuleStateParameter
{
    public UICommonModuleHandler? Base { get; set; }
    public bool IsOpen { get; set; }
    public bool IsDocked { get; set; }
    public bool InSequence { get; set; }
    public WindowShowStates OpenState { get; } = new();
    public WindowShowStates OpenPostState { get; } = new();
    public WindowShowStates CloseState { get; } = new();
    public WindowShowStates ClosePostState { get; } = new();
    public WindowShowStates DockState { get; } = new();
    public WindowShowStates DockPostState { get; } = new();

    /// <summary>
    /// Meant for the beginning of a change. IsOpen and IsDocked must already hold the new values,
    /// since the choice is made from them alone.
    /// </summary>
    public void UpdateShowOnStates() => Choose(OpenState, CloseState, DockState);

    public void UpdateShowPostStates() => Choose(OpenPostState, ClosePostState, DockPostState);

    /// <summary>
    /// Open and not docked takes the open state; not open takes the docked or the closed one,
    /// depending on IsDocked. With both flags set no state is applied, and what is visible stays as
    /// it is.
    /// </summary>
    private void Choose(WindowShowStates open, WindowShowStates closed, WindowShowStates docked)
    {
        if (IsOpen && !IsDocked)
            open.SetState();
        else if (!IsOpen)
            (IsDocked ? docked : closed).SetState();
    }
}

public sealed class RepositionAnimationDefinition
{
    public float Duration { get; set; } = 1;
    /// <summary>
    /// The default has two keys, and each definition builds its own Curve, so editing one move's
    /// keys leaves the other moves alone.
    /// </summary>
    public Curve Curve { get; set; } = new() { Keys = [new(0, 0, 1, 1), new(1, 1)] };
    public bool Instant { get; set; }
}

public sealed class ModuleRepositionParameters
{
    public UICommonModuleHandler? Base { get; set; }
    public RepositionAnimationDefinition Open { get; set; } = new();
    public RepositionAnimationDefinition Close { get; set; } = new();
    public RepositionAnimationDefinition Undock { get; set; } = new();
    public RepositionAnimationDefinition Dock { get; set; } = new();
    public SceneObject? DockedParent { get; set; }
    public SceneObject? UndockedParent { get; set; }
    public Vector3 DockedPosition { get; set; }
    public Vector3 UndockedPosition { get; set; }
    public Vector3 DockedPositionOffset { get; set; }
}

/// <summary>For tools that connect widgets with windows while a scene is made.</summary>
public class EditorConnectHelper
{
    public UICommonModuleHandler? ConnectToWindowModule { get; set; }

    /// <summary>
    /// Empty here; a derived helper overrides it to make the connection.
    /// </summary>
    public virtual void SetConnection() { }
}
