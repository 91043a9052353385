using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.World;
using Quarrymoor.World.Cinematics;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Ui.Tutorial;

/// <summary>
/// A lesson: its children are the steps, one after the other, and what a step does are the actions on it. Only one lesson runs at a
/// time. It counts as learnt when one of its steps says so.
/// </summary>
public sealed class TutorialSequenceBehaviour : ThornEngineBehavior<PresentationContext>
{
    private const string Tag = "Tutorial";

    public string SequenceId { get; set; } = "";
    public string SequenceVersion { get; set; } = "1.0";
    public TutorialSequenceBehaviour? NextSequence { get; set; }

    /// <summary>Counted from 1; 0 before it begins.</summary>
    public int StepIndex { get; private set; }

    /// <summary>Called when this lesson, and those that follow it, are over.</summary>
    public Action? OnFinished { get; set; }

    public static TutorialSequenceBehaviour? ActiveInstance
    {
        get => Context.TutorialManager.ActiveSequence;
        private set => Context.TutorialManager.ActiveSequence = value;
    }

    /// <summary>Called whenever a lesson has come to another step.</summary>
    public static void RegisterOnStepChangedEvent(Action<TutorialSequenceBehaviour, int> callback) =>
        Context.TutorialManager.OnStepChanged += callback;

    protected override void OnCreate()
    {
        foreach (var action in Object.AllBelow<TutorialActionBehaviourBase>(inactive: true))
            action.Inject(this);
    }

    public bool IsCompleted() => Context.GameModelContext.TutorialModelReadOnly.IsTutorialSequenceCompleted(new(SequenceId));

    // ---- from step to step

    public void StartSequence(int stepIndex)
    {
        if (ActiveInstance is { } other && other != this)
        {
            Log.Warning($"Can not start '{SequenceId}' because '{other.SequenceId}' is active.", Tag);
            return;
        }
        if (ActiveInstance == this)
            DeactivateCurrentStep();
        StepIndex = Math.Clamp(stepIndex, 1, Math.Max(1, Object.Children.Count)) - 1;
        ActiveInstance = this;
        SetChildrenActive(true);
        ActivateNextStep();
    }

    public void SkipToStep(int stepIndex) => StartSequence(stepIndex);

    public void RestartSequence() => StartSequence(0);

    public void ActivateNextStep()
    {
        if (ActiveInstance != this)
        {
            Log.Error($"'{SequenceId}'' has not been started yet.", Tag);
            return;
        }
        DeactivateCurrentStep();
        if (++StepIndex > Object.Children.Count)
        {
            OnSequenceFinished();
            return;
        }
        var actions = GetCurrentStepActions();
        string name = actions.Length > 0 ? actions[0].Object.Name : "[Empty Array]";
        Log.Debug($"Activating Next Step of sequence '{Object.Name}' Index: {StepIndex} Name: {name} Frame: {Host.Clock.Frame}", Tag);
        foreach (var action in actions)
        {
            action.Enabled = true;
            action.Activate();
        }
        Context.TutorialManager.OnStepChanged?.Invoke(this, StepIndex);
    }

    public void DeactivateCurrentStep()
    {
        if (StepIndex == 0 || GetCurrentStepTransform() is not { } step)
            return;
        Log.Debug($"Deactivating Current Step of sequence '{Object.Name}' Index: {StepIndex} Frame: {Host.Clock.Frame}", Tag);
        foreach (var action in GetCurrentStepActions())
        {
            if (!action.Enabled)
                continue; // a lesson that begins in the middle has never been there
            action.Deactivate();
            action.Enabled = false;
        }
        step.Active = false;
    }

    public void OnSequenceFinished()
    {
        SetChildrenActive(false);
        Log.Debug($"Tutorial sequence: '{Object.Name}' has been finished", Tag);
        ActiveInstance = null;
        if (NextSequence?.IsCompleted() == false)
        {
            Log.Debug($"Continuing with sequence: '{NextSequence.Object.Name}'", Tag);
            NextSequence.OnFinished += OnFinished;
            NextSequence.StartSequence(1);
        }
        else
            OnFinished?.Invoke();
    }

    // ---- the ways out

    /// <summary>The player has had enough of it for now: it comes again at another visit.</summary>
    public void Leave()
    {
        BreakOff();
        // also those that would go on from where it was left
        foreach (var lesson in Object.Parent!.Children)
            if (lesson.Get<TutorialSequenceBehaviour>()?.SequenceId == SequenceId)
                lesson.Get<TutorialTriggerBehaviour>()?.RestUntilNextVisit();
    }

    /// <summary>What it speaks of has gone: it may begin again at another time. What its steps have left open is closed.</summary>
    public void BreakOff()
    {
        DeactivateCurrentStep();
        SetChildrenActive(false);
        (StepIndex, ActiveInstance) = (0, null);
        Context.TutorialManager.GetTutorialDialog().Close();
        Context.IngameManager.ShowUI(HideUISourceType.TUTORIAL);
        Object.Get<TutorialTriggerBehaviour>()?.RegisterEvent();
    }

    // ---- the steps

    public SceneObject? GetCurrentStepTransform()
    {
        if (StepIndex >= 1 && StepIndex <= Object.Children.Count)
            return Object.Children[StepIndex - 1];
        Log.Error("Children index is out of bounds", Tag);
        return null;
    }

    public TutorialActionBehaviourBase[] GetCurrentStepActions() =>
        GetCurrentStepTransform() is { } step ? [.. step.Components.OfType<TutorialActionBehaviourBase>()] : [];

    public void SetChildrenActive(bool value)
    {
        foreach (var step in Object.Children)
            step.Active = value;
    }
}
