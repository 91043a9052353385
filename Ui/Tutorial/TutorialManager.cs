using Quarrymoor.Engine;
using Quarrymoor.Model;
using Quarrymoor.Model.Tutorial;
using Quarrymoor.World;
using Quarrymoor.World.Interface;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Ui.Tutorial;

/// <summary>Knows whether somebody is being taught something, and hands the steps of a lesson what they show it with.</summary>
public sealed class TutorialManager(PresentationContext context)
{
    /// <summary>The scene of the lessons, once it stands.</summary>
    public TutorialManagerBehavior? ActiveBehaviour { get; private set; }

    /// <summary>The one lesson that runs, or null.</summary>
    public TutorialSequenceBehaviour? ActiveSequence { get; internal set; }

    internal Action<TutorialSequenceBehaviour, int>? OnStepChanged { get; set; }

    public void RegisterBehaviour(TutorialManagerBehavior behaviour) => ActiveBehaviour = behaviour;

    public bool IsTutorialActive() => ActiveSequence != null;

    public bool IsTutorialActive(string sequenceId) => ActiveSequence?.SequenceId == sequenceId;

    public TutorialHandBehavior GetTutorialHand() => ActiveBehaviour!.TutorialHand;

    public TutorialClickableMaskBehavior GetTutorialMask() => ActiveBehaviour!.TutorialClickableMask;

    public TutorialTimerBehaviour GetTutorialTimer() => ActiveBehaviour!.TutorialTimer;

    public TutorialDialogBehaviour GetTutorialDialog() => ActiveBehaviour!.TutorialDialog;

    public TextTooltipBehaviour CreateTutorialTooltip() => ActiveBehaviour!.CreateTooltip();

    public void SetActive(bool value) => ActiveBehaviour!.Object.Active = value;

    /// <summary>All lessons may begin again, and the log says what each of them waits for: a tester's tool.</summary>
    public void DEBUG_ResetAllTutorialSequences()
    {
        ActiveSequence?.BreakOff();
        foreach (var lesson in ActiveBehaviour!.AllActiveTutorialsHolder.Children)
        {
            lesson.Get<TutorialTriggerBehaviour>()!.RegisterEvent();
            lesson.Get<TutorialSequenceBehaviour>()!.SetChildrenActive(true);
        }
        context.GameModelContext.Process(new DEBUG_TutorialSequenceResetInput(), GameModelContext.CommandProcessorType.Client);
        foreach (var lesson in ActiveBehaviour.AllActiveTutorialsHolder.Children)
        {
            Log.Debug($"{lesson.Name} waits for:", "Tutorial");
            lesson.Get<TutorialTriggerBehaviour>()!.TestConditions();
        }
    }
}

public static class TutorialContext
{
    extension(PresentationContext context)
    {
        public TutorialManager TutorialManager => context.Find<TutorialManager>() ?? context.Add(new TutorialManager(context));
    }
}
