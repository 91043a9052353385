/*
 * Lays down what the widgets share: links to the panel's handlers, the answer to a click, and the
 * way from a changed value to its writing. BelongTo hands a widget its links, and
 * GetLogicReferences searches for those still missing when a click is answered. SetParameterData
 * marks the widget and asks the hub to write. UIParameterValue adds the value and the one last
 * shown, and runs SetParameterBehavior on creation.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Game.Sandbox.Panels;
using Quarrymoor.World.Interface.Animators;

namespace Quarrymoor.Game.Sandbox.Widgets;

public sealed class DefaultUIElements
{
    /// <summary>Where a click is answered.</summary>
    public RectTransform? MainWidget { get; set; }
    public Label? ParameterLabel { get; set; }
    public UICustomTweener? ShowTweener { get; set; }
    public UICustomTweener? HideTweener { get; set; }
}

/// <summary>Base of all widgets. What the player changes waits there until the next write takes it.</summary>
public abstract class UIParameterHandler : Component
{
    public EditorConnectHelper EditorSetConnection { get; } = new();
    public UILogic_Update_Handler? UIUpdate { get; set; }
    public UILogic_Handler? UILogic { get; set; }
    public UILogic_Param_Handler? UIParams { get; set; }
    public UICommonParamsHandler? BaseCommonParamHandler { get; set; }
    public DefaultUIElements UIReferences { get; } = new();
    public bool NeedToWrite { get; set; }

    internal void BelongTo(UICommonParamsHandler parameters, UILogic_Param_Handler hub)
    {
        BaseCommonParamHandler = parameters;
        UIParams = hub;
        // Taken from the hub as they are now, so the hub should have its own links first. What is
        // null here is searched for at the first click.
        UILogic = hub.UILogic;
        UIUpdate = hub.UIUpdate;
    }

    public virtual void GetLogicReferences()
    {
        UIParams ??= Host.FindFirst<UILogic_Param_Handler>();
        UILogic ??= Host.FindFirst<UILogic_Handler>();
        UIUpdate ??= Host.FindFirst<UILogic_Update_Handler>();
        // Falls back to the widget's own rectangle. The cast throws if the component sits on an
        // object whose transform is not a RectTransform.
        UIReferences.MainWidget ??= (RectTransform)Transform;
    }

    public virtual void Call_FeedbackHandler(int FeedbackType, RectTransform CurrentRectangle) =>
        UILogic?.Call_VisualFeedBackHandler(FeedbackType, CurrentRectangle);

    protected void AnswerClick()
    {
        // Must come first: it fills MainWidget, which the next line takes as not null.
        GetLogicReferences();
        Call_FeedbackHandler(0, UIReferences.MainWidget!);
    }

    public virtual void Init() { }

    public virtual void OnClick() { }

    /// <summary>Shows the value, if it is another one than before.</summary>
    public virtual void SetParameterUI() { }

    /// <summary>Marks the value as changed and has it written.</summary>
    public virtual void SetParameterData()
    {
        // Set before the hub is asked to write, so that this widget already counts as changed.
        // Without a hub the mark simply stays.
        NeedToWrite = true;
        UIParams?.WriteParameters();
    }

    public virtual void AddValue() { }

    public virtual void SubValue() { }

    public virtual void SetValue() { }

    public virtual void SetParameterBehavior() { }
}

public abstract class UIParameterValue<T> : UIParameterHandler
{
    public T Value { get; set; } = default!;

    /// <summary>What was shown last.</summary>
    public T StoredValue { get; protected set; } = default!;

    /// <summary>
    /// Limits, labels and sliders should be in place by now; whoever sets them later has to call
    /// SetParameterBehavior again, as UIParameterVector does for its parts.
    /// </summary>
    protected override void OnCreate() => SetParameterBehavior();
}
