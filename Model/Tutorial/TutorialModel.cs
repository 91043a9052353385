/*
 * Records which steps and sequences of the tutorial are done, and answers whether the steps that a
 * quest waits for are among them. A step or sequence is entered once and triggers its event only
 * then. The required steps of a quest are read from the definitions at the first question and kept
 * in a field for later ones.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Tutorial;

public readonly record struct OnTutorialStepCompleted(TutorialStepId TutorialStepId) : IEvent;

public readonly record struct OnTutorialSequenceCompleted(TutorialSequenceId TutorialSequenceId) : IEvent;

/// <summary>The script of a location wants that sequence to begin.</summary>
public readonly record struct TutorialSequenceTriggerEvent(string SequenceId) : IEvent;

/// <summary>It says that what the running one waits for is done.</summary>
public readonly record struct TutorialSequenceTriggerFinishEvent : IEvent;

public interface IReadOnlyTutorialModel : IReadOnlyModel
{
    bool IsTutorialStepCompleted(TutorialStepId id);

    /// <summary>A quest may wait for steps of the tutorial.</summary>
    bool AreTutorialStepsCompletedForQuestId(QuestId questId);
    bool IsTutorialSequenceCompleted(TutorialSequenceId id);
}

public sealed class TutorialSessionData
{
    /// <summary>The variant of the tutorial that the player plays.</summary>
    public TutorialId? TutorialDefinitionId { get; internal set; }
    public List<TutorialStepSessionData> CompletedSteps { get; internal set; } = [];
    public List<TutorialSequenceId> CompletedSequences { get; internal set; } = [];
}

public sealed record TutorialStepSessionData(TutorialStepId TutorialStepDefinitionId);

/// <summary>Which steps and scripted sequences of the tutorial are done.</summary>
[Model("tutorial")]
public sealed class TutorialModel : ModelBase<TutorialSessionData>, IReadOnlyTutorialModel
{
    /// <summary>
    /// These are compared with the step ids from the definitions, so the numbers here must agree
    /// with them.
    /// </summary>
    public static readonly TutorialStepId PurchaseSpirit = new(1),
        PlaceSpirit = new(2),
        PurchaseFacility = new(3);

    /// <summary>
    /// Each list holds the steps for the variant that was set when the quest was first asked about.
    /// </summary>
    private readonly Dictionary<QuestId, List<TutorialStepId>> _required = [];

    public bool IsTutorialStepCompleted(TutorialStepId id) => Data.CompletedSteps.Exists(s => s.TutorialStepDefinitionId == id);

    public bool IsTutorialSequenceCompleted(TutorialSequenceId id) => Data.CompletedSequences.Contains(id);

    /// <summary>
    /// Only the ids are kept; whether they are completed is checked anew on each call. A quest with
    /// no requirements in this variant gets an empty list, for which TrueForAll is true, so it
    /// waits for nothing.
    /// </summary>
    public bool AreTutorialStepsCompletedForQuestId(QuestId questId)
    {
        if (!_required.TryGetValue(questId, out var steps))
            _required[questId] = steps = ReadRequired(questId);
        return steps.TrueForAll(IsTutorialStepCompleted);
    }

    /// <summary>Steps of other variants do not count.</summary>
    private List<TutorialStepId> ReadRequired(QuestId questId) =>
        [
            .. Context
                .Definitions.GetQuestTutorialRequirementDefinitionsByQuestId(questId)
                .Select(r => Context.Definitions.GetTutorialStepDefinition(r.TutorialStepId))
                .Where(s => s.TutorialId == Data.TutorialDefinitionId)
                .Select(s => s.Id),
        ];

    /// <summary>
    /// Callers need not ask first: a repeated call adds nothing and triggers nothing.
    /// </summary>
    internal void CompleteTutorialStepIfNotYetCompleted(TutorialStepId id)
    {
        if (IsTutorialStepCompleted(id))
            return;
        Data.CompletedSteps.Add(new(id));
        Events.Trigger(new OnTutorialStepCompleted(id));
    }

    /// <summary>
    /// It gives no reward; TutorialSequenceCompleteCommand does that before it calls here.
    /// </summary>
    internal void CompleteTutorialSequence(TutorialSequenceId id)
    {
        if (IsTutorialSequenceCompleted(id))
            return;
        Data.CompletedSequences.Add(id);
        Events.Trigger(new OnTutorialSequenceCompleted(id));
    }

    /// <summary>
    /// Completed steps stay as they are, and no event is triggered.
    /// </summary>
    internal void DEBUG_ResetAll() => Data.CompletedSequences.Clear();
}
