/*
 * Holds a tutorial step until a tap, a press, an event, a time or an object lets it go on through
 * ProceedToNextStep. Taps and presses go through the filter of the active tutorial behaviour,
 * which Deactivate clears again. Times and objects are polled once a frame in a routine that
 * Deactivate ends, with times measured against the server's clock.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Model.Framework;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Ui.Tutorial.Actions;

// What lets a lesson go on when something has happened.

/// <summary>A tap anywhere.</summary>
public sealed class TutorialActionClickAnywhere : TutorialActionBehaviourBase
{
    public override void Activate()
    {
        var button = Tutorial.ActiveBehaviour!.FullscreenButton;
        button.Active = true;
        Log.Debug($"Interaction filtered to {button}", Tag);
        Tutorial.ActiveBehaviour.FilterInteraction(button, ProceedToNextStep);
    }

    public override void Deactivate()
    {
        Tutorial.ActiveBehaviour!.FullscreenButton.Active = false;
        Log.Debug("Interaction filtered cleared", Tag);
        Tutorial.ActiveBehaviour.FilterInteraction(null, null);
    }
}

/// <summary>Only one thing may be pressed; without it only the step itself, which is nothing that can be seen.</summary>
public sealed class TutorialActionInteractionFilter : TutorialActionBehaviourBase
{
    public ReferencableTutorialObject InteractableObject { get; set; } = null!;
    public bool ProceedAfterInteraction { get; set; } = true;

    public override void Activate()
    {
        // Looked up once, on activation: a target that appears later is not picked up, so a step
        // that waits for it has to come before.
        var target = InteractableObject.Find(Context) ?? Object;
        Log.Debug($"Interaction filtered to {target}", Tag);
        // With no callback the filter still holds, but the press does not lead on; another action
        // of the step has to.
        Tutorial.ActiveBehaviour!.FilterInteraction(target, ProceedAfterInteraction ? ProceedToNextStep : null);
    }

    public override void Deactivate()
    {
        Log.Debug("Interaction filtered cleared", Tag);
        Tutorial.ActiveBehaviour!.FilterInteraction(null, null);
    }
}

/// <summary>Presses something for the player.</summary>
public sealed class TutorialActionClickOnObject : TutorialActionBehaviourBase
{
    public ReferencableTutorialObject InteractableObject { get; set; } = null!;
    public bool ProceedAfterClick { get; set; }
    public float ClickInSeconds { get; set; }

    public override void Activate() => Start(Click(Context.ServerTime.AddSeconds(ClickInSeconds)));

    public override void Deactivate() => EndRoutines();

    private IEnumerator<Wait> Click(DateTime due)
    {
        while (Context.ServerTime < due)
            yield return Wait.Frame;
        // The time being up does not mean that the target is there, so a second wait follows. A
        // target without ISubmit is not pressed, yet the step still goes on if ProceedAfterClick
        // is set.
        WaitFor(InteractableObject, target =>
        {
            target.Get<ISubmit>()?.OnSubmit();
            if (ProceedAfterClick)
                ProceedToNextStep();
        });
    }
}

/// <summary>An event of the game; one that comes after the step was left does nothing.</summary>
public sealed class TutorialActionProceedOnEvent : TutorialActionBehaviourBase
{
    public Type EventType { get; set; } = null!;

    public override void Activate() => EventReflectionUtils.RegisterOnce(Context.EventAggregator, EventType, ProceedToNextStep);
}

public sealed class TutorialActionProceedOnTime : TutorialActionBehaviourBase
{
    public int Seconds { get; set; }
    public int Milliseconds { get; set; }
    public bool ShowTimer { get; set; }

    public override void Activate()
    {
        // Both parts add up, while the timer is given Seconds alone: 2 and 2000 wait four seconds
        // and show two. With both at 0 the due time is reached at the first look, and the step
        // goes on without waiting a frame.
        Start(Proceed(Context.ServerTime.AddSeconds(Seconds).AddMilliseconds(Milliseconds)));
        if (ShowTimer)
            Tutorial.GetTutorialTimer().StartTimer(Seconds);
    }

    private IEnumerator<Wait> Proceed(DateTime due)
    {
        while (Context.ServerTime < due)
            yield return Wait.Frame;
        ProceedToNextStep();
    }

    public override void Deactivate()
    {
        EndRoutines();
        if (ShowTimer)
            Tutorial.GetTutorialTimer().StopTimer();
    }
}

/// <summary>Something that a popup or a screen has yet to bring.</summary>
public sealed class TutorialActionProceedWhenObjAvailable : TutorialActionBehaviourBase
{
    public ReferencableTutorialObject ObjectReference { get; set; } = null!;

    public override void Activate() => Start(Look());

    public override void Deactivate() => EndRoutines();

    private IEnumerator<Wait> Look()
    {
        // The check comes after the frame, so even an object that is there at once costs one
        // frame, and one that dies within that frame is looked for again.
        for (SceneObject? found = null; !found.Alive(); )
        {
            found = ObjectReference.Find(Context);
            yield return Wait.Frame;
        }
        ProceedToNextStep();
    }
}
