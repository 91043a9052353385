/*
 * Holds the small actions that a tutorial step is put together from: dialog, popups, screens,
 * visibility of the interface, tracking and blocked input. Their properties describe the step and
 * must be set before Activate, which does the work when the step begins. Where something has to be
 * undone or sent at the end, Deactivate does it. The actions keep no state between the two calls,
 * except the interaction filter, which remembers what it changed.
 */
using Quarrymoor.Client.Tracking;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model;
using Quarrymoor.Model.Tutorial;
using Quarrymoor.World.Cinematics;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Ui.Tutorial.Actions;

// What does one thing when its step begins or ends, and waits for nothing.

/// <summary>The only step that makes a lesson count as learnt.</summary>
public sealed class TutorialActionMarkSequenceAsCompleted : TutorialActionBehaviourBase
{
    public override void Activate()
    {
        // Goes through the Server processor, so that the completion is not merely noted by the
        // client.
        Context.GameModelContext.Process(
            new TutorialSequenceCompleteInput(new(Sequence.SequenceId)),
            GameModelContext.CommandProcessorType.Server
        );
    }
}

public sealed class TutorialActionCloseTutorialDialog : TutorialActionBehaviourBase
{
    public override void Activate() => Tutorial.GetTutorialDialog().Close();
}

/// <summary>Somebody says a line; it stays until it is replaced or closed.</summary>
public sealed class TutorialActionShowTutorialDialog : TutorialActionBehaviourBase
{
    public TutorialDialogBehaviour.ShowTypeEnum ShowType { get; set; }
    public IReadOnlyList<string> BodyLocaKeys { get; set; } = [];

    /// <summary>The picture of who speaks.</summary>
    public string Face { get; set; } = "icons/maud";
    public float Delay { get; set; }
    /// <summary>
    /// When false, the line outlives its step, and a later dialog or
    /// TutorialActionCloseTutorialDialog has to end it.
    /// </summary>
    public bool CloseOnNextStep { get; set; } = true;
    public TutorialDialogBehaviour.GraphicsAdditionalEnum GraphicsAdditional { get; set; }
    public TutorialDialogBehaviour.BubblePositionEnum BubblePosition { get; set; }
    public System.Numerics.Vector2 BubblePositionCustomPercentage { get; set; }

    public override void Activate()
    {
        // The face is not among the arguments of Init, so it is set on the dialog beforehand.
        Tutorial.GetTutorialDialog().Face = Face;
        Tutorial
            .GetTutorialDialog()
            .Init(ShowType, BodyLocaKeys, GraphicsAdditional, BubblePosition, BubblePositionCustomPercentage, Delay);
    }

    public override void Deactivate()
    {
        if (CloseOnNextStep)
            Tutorial.GetTutorialDialog().Close();
    }
}

/// <summary>The interface stays hidden until a later step shows it, or the lesson breaks off.</summary>
public sealed class TutorialActionVisibilityUI : TutorialActionBehaviourBase
{
    /// <summary>
    /// False unless set, so an action without further settings hides the interface.
    /// </summary>
    public bool IsVisible { get; set; }

    public override void Activate()
    {
        // Both calls name the same source, so that showing lifts what this kind of action has
        // hidden. There is no Deactivate: the end of the step alone does not bring the interface
        // back.
        if (IsVisible)
            Context.IngameManager.ShowUI(HideUISourceType.TUTORIAL);
        else
            Context.IngameManager.HideUI(HideUISourceType.TUTORIAL, stripes: false);
    }
}

public sealed class TutorialActionManagePopup : TutorialActionBehaviourBase
{
    public enum PopupAction
    {
        Open,
        Close,
        CloseUntil,
        CloseAll,
    }

    public PopupAction Action { get; set; }
    /// <summary>
    /// Needed for Open, Close and CloseUntil; CloseAll does not look at it.
    /// </summary>
    public Type? PopupType { get; set; }

    public override void Activate()
    {
        var popups = Context.PopupManager;
        switch (Action)
        {
            case PopupAction.Open:
                popups.Open(PopupType!);
                break;
            case PopupAction.Close:
                popups.Close(PopupType!);
                break;
            case PopupAction.CloseUntil:
                popups.CloseUntil(PopupType!);
                break;
            case PopupAction.CloseAll:
                popups.CloseAll();
                break;
            default:
                // Reached by a number that no member stands for, or by a new member without a case
                // above; failing loudly beats a lesson that silently stands still.
                throw new InvalidOperationException($"{Action} is nothing that can be done with a popup.");
        }
    }
}

public sealed class TutorialActionNavigateToScreen : TutorialActionBehaviourBase
{
    public enum NavigationAction
    {
        NavigateToCamp,
        NavigateToMap,
    }

    /// <summary>
    /// Left unset, this is NavigateToCamp, the first member.
    /// </summary>
    public NavigationAction Action { get; set; }

    public override void Activate()
    {
        Log.Debug("Activated Navigate to Screen", Tag);
        switch (Action)
        {
            case NavigationAction.NavigateToCamp:
                Context.LoadCamp();
                break;
            case NavigationAction.NavigateToMap:
                Context.LoadMap();
                break;
            default:
                throw new InvalidOperationException($"{Action} is no screen that a lesson can lead to.");
        }
    }
}

/// <summary>Forgets what this player has been shown on this device. Who they are and what they have bought stays.</summary>
public sealed class TutorialActionPrefsClear : TutorialActionBehaviourBase
{
    public override void Activate() => Context.PrefsManager.ForgetWhatWasSeen();
}

/// <summary>Counts how far players come: sent when the step is left.</summary>
public sealed class TutorialActionSendAnalyticInfo : TutorialActionBehaviourBase
{
    /// <summary>
    /// Left empty, the name of the object is sent as the action.
    /// </summary>
    public string TextToSend { get; set; } = "";

    /// <summary>0: the step that it belongs to.</summary>
    public int StepIndex { get; set; }

    /// <summary>
    /// Nothing is sent at the beginning, so a step that is never left is not counted.
    /// </summary>
    public override void Activate() { }

    public override void Deactivate()
    {
        string action = TextToSend == "" ? Object.Name : TextToSend;
        // A StepIndex of 3 is sent as 3; 0 or less gives way to the index of the running step.
        Context.MainContext.EventTracking.Send(
            new TutorialSequenceEvent(Sequence.SequenceId, action, StepIndex > 0 ? StepIndex : Sequence.StepIndex, Sequence.SequenceVersion)
        );
    }
}

/// <summary>All but this may be pressed.</summary>
public sealed class TutorialActionInvertedInteractionFilter : TutorialActionBehaviourBase
{
    /// <summary>
    /// Null until the target has been found, and again once it has been given back.
    /// </summary>
    private Group? _group;
    /// <summary>
    /// What the target allowed before this step, which need not have been true.
    /// </summary>
    private bool _wasInteractable;

    public ReferencableTutorialObject NonInteractableObject { get; set; } = null!;

    public override void Activate() => WaitFor(NonInteractableObject, target =>
        {
            // An existing group is used, so its earlier setting can be read; a new one is added
            // just where there is none. The old value must be read before it is overwritten.
            _group = target.Get<Group>() ?? target.Add<Group>();
            _wasInteractable = _group.Interactable;
            _group.Interactable = false;
        });

    public override void Deactivate()
    {
        // The step may end before the target ever appeared; then nothing was changed and nothing
        // is restored.
        if (_group == null)
            return;
        Log.Debug("Inverted Interaction filtered cleared", Tag);
        _group.Interactable = _wasInteractable;
        // Forgotten after restoring, so a second call cannot overwrite what others have set on the
        // group since.
        _group = null;
    }
}
