using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Routines;
using Quarrymoor.World;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Ui.Tutorial;

/// <summary>
/// Something that a step of a lesson does while it is the current one: it shows something, or waits and then lets the lesson go on.
/// </summary>
public abstract class TutorialActionBehaviourBase : ThornEngineBehavior<PresentationContext>
{
    protected const string Tag = "Tutorial";

    protected TutorialSequenceBehaviour Sequence { get; private set; } = null!;
    protected static TutorialManager Tutorial => Context.TutorialManager;

    public void Inject(TutorialSequenceBehaviour sequence) => Sequence = sequence;

    public abstract void Activate();

    public virtual void Deactivate() { }

    /// <summary>
    /// In the next frame, so that the other actions of the step have begun too. A step that was left already does nothing.
    /// </summary>
    public void ProceedToNextStep()
    {
        if (this.Alive() && Enabled)
            Start(Proceed());
    }

    private IEnumerator<Wait> Proceed()
    {
        yield return Wait.Frame;
        if (Enabled)
            Sequence.ActivateNextStep();
    }

    /// <summary>In every frame for as long as the step is the current one, beginning with this one.</summary>
    protected void RepeatWhileActive(Action routine) => Start(Repeat(routine));

    private IEnumerator<Wait> Repeat(Action routine)
    {
        while (Enabled)
        {
            routine();
            yield return Wait.Frame;
        }
    }

    /// <summary>Does it as soon as the thing is there. That it is not there yet is written down once.</summary>
    protected void WaitFor(ReferencableTutorialObject reference, Action<SceneObject> then) => Start(Await(reference, then));

    private IEnumerator<Wait> Await(ReferencableTutorialObject reference, Action<SceneObject> then)
    {
        var target = reference.Find(Context);
        if (target == null)
            Log.Warning($"{GetType().Name} of {Sequence.SequenceId} waits for {reference}.", Tag);
        for (; target == null; target = reference.Find(Context))
            yield return Wait.Frame;
        then(target);
    }

    /// <summary>Begins the lesson anew at this step.</summary>
    public void ActivateThisStep()
    {
        Object.Active = true;
        Sequence.SkipToStep(Object.Index + 1);
    }

    public void ActivateThisAction() => Activate();
}
