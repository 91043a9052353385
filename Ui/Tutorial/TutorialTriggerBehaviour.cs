/*
 * Decides when the lesson on the same object begins. OnStart finds the sequence and, unless it is
 * learnt, Begin either checks at once or listens for EventType. An event runs through CheckLater,
 * which may wait some frames and seconds, to CheckConditions, and if all of them hold
 * TriggerTutorialSequence starts step 1. Each registration serves for one event only, so
 * CheckLater and CheckConditions register again for the next, with _isArmed keeping it to one at a
 * time.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Model;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Tutorial;
using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Quarrymoor.World.Popups;
using Quarrymoor.World.Screens;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Ui.Tutorial;

/// <summary>
/// In this and the four enums below the order is part of the logic: Ask gets the value as a number
/// and reads 0 as no wish, 1 as "it is so" and 2 as "it is not". Another order would turn the
/// conditions round.
/// </summary>
public enum SpiritPurchaseStatusConditionEnum
{
    NONE,
    IS_ANY_BOUGHT,
    IS_NONE_BOUGHT,
}

public enum SpiritPurchaseAvailableConditionEnum
{
    NONE,
    IS_ANY_AVAILABLE_TO_PURCHASE,
    IS_NONE_AVAILABLE_TO_PURCHASE,
}

public enum SpiritSlotStatusConditionEnum
{
    NONE,
    IS_ANY_EMPTY,
    IS_NONE_EMPTY,
}

public enum SpiritSlotPurchaseAvailableConditionEnum
{
    NONE,
    IS_ANY_AVAILABLE_TO_PURCHASE,
    IS_NONE_AVAILABLE_TO_PURCHASE,
}

public enum SpiritPlaceStatusConditionEnum
{
    NONE,
    IS_ANY_PLACED,
    IS_NONE_PLACED,
}

/// <summary>
/// Says when a lesson begins: at each event of one type it looks whether everything below holds. What is not set asks for nothing.
/// Once the lesson is learnt it never looks again.
/// </summary>
public sealed class TutorialTriggerBehaviour : ThornEngineBehavior<PresentationContext>
{
    private const string Tag = "Tutorial";

    /// <summary>
    /// Set in OnStart; RegisterEvent and the checks use it, so they must not be called earlier.
    /// </summary>
    private TutorialSequenceBehaviour _sequence = null!;
    /// <summary>
    /// _isArmed: a registration is still waiting for its event. _isCalled: the delayed check now
    /// pending was asked for by the lesson's own id. _rests: checks are refused until the screen
    /// changes.
    /// </summary>
    private bool _isArmed,
        _isCalled,
        _rests;
    /// <summary>
    /// The delayed check; a newer event ends it and puts another in its place.
    /// </summary>
    private Routine? _check;

    /// <summary>With none, only <see cref="CheckConditionsOnStart"/> can begin the lesson.</summary>
    public Type? EventType { get; set; }

    /// <summary>Frames between the event and the look.</summary>
    public int RemainingFramesToCheck { get; set; }

    /// <summary>Seconds after that, however fast the machine is.</summary>
    public float SecondsToCheck { get; set; }

    /// <summary>Only the script of a location begins it, by its name.</summary>
    public bool StartOnlyFromTrigger { get; set; }
    /// <summary>
    /// The look comes one frame after the start and is not a call by name, so together with
    /// StartOnlyFromTrigger it can't begin the lesson. It also registers the event, so later ones
    /// still count.
    /// </summary>
    public bool CheckConditionsOnStart { get; set; }

    public IReadOnlyList<string> CompletedTutorialSequences { get; set; } = [];
    public IReadOnlyList<string> IncompleteTutorialSequences { get; set; } = [];
    public int PlayerLevelCondition { get; set; }
    /// <summary>
    /// 0 sets no limit. With 5, a player of level 5 may still get the lesson; at level 6 it is over
    /// and the trigger stops listening.
    /// </summary>
    public int PlayerLevelMaxCondition { get; set; }
    public int QuestsCountFinishedMaxCondition { get; set; }
    public IReadOnlyList<int> QuestsFinishedCondition { get; set; } = [];
    public IReadOnlyList<int> QuestStepsFinishedCondition { get; set; } = [];
    public IReadOnlyList<int> QuestObjectivesFinishedCondition { get; set; } = [];
    public IReadOnlyList<MaterialVO> MaterialConditions { get; set; } = [];
    public SpiritPurchaseStatusConditionEnum SpiritPurchaseStatusCondition { get; set; }
    public SpiritPurchaseAvailableConditionEnum SpiritPurchaseAvailableCondition { get; set; }
    public SpiritSlotStatusConditionEnum SpiritSlotStatusCondition { get; set; }
    public SpiritSlotPurchaseAvailableConditionEnum SpiritSlotPurchaseAvailableCondition { get; set; }
    public SpiritPlaceStatusConditionEnum SpiritPlaceStatusCondition { get; set; }
    public bool HasValidDailyPuzzleChallenge { get; set; }
    /// <summary>
    /// Compared at each look, even when left at its default value.
    /// </summary>
    public ScreenEnum ScreenCondition { get; set; }
    public bool ExcludeChosenScreen { get; set; }
    /// <summary>
    /// Compared by exact type: a popup of a derived class does not match.
    /// </summary>
    public Type? PopupCondition { get; set; }
    public bool IsAllPopupsClosed { get; set; }

    /// <summary>What only this lesson asks: that what it speaks of is there.</summary>
    public Func<IGameModelContext, bool>? AlsoNeeds { get; set; }

    // ---- waiting

    protected override void OnStart()
    {
        _sequence = Object.Get<TutorialSequenceBehaviour>()!;
        if (!_sequence.IsCompleted())
            Start(Begin());
    }

    private IEnumerator<Wait> Begin()
    {
        yield return Wait.Frame;
        if (CheckConditionsOnStart)
            CheckConditions(false);
        else
            RegisterEvent();
    }

    /// <summary>Looks at the next event.</summary>
    public void RegisterEvent()
    {
        // Both callers and BreakOff may come here while a registration is still waiting; a second
        // one would make a single event count twice.
        if (_isArmed || EventType == null)
            return;
        _isArmed = true;
        var events = Context.EventAggregator;
        // This event is registered with its type because the handler needs the id it carries. The
        // others go through a callback without arguments, so nothing of their content reaches the
        // check.
        if (EventType == typeof(TutorialSequenceTriggerEvent))
            events.RegisterOnce<TutorialSequenceTriggerEvent>(e => OnTutorialSequenceTrigger(e));
        else
            EventReflectionUtils.RegisterOnce(events, EventType, OnEventTriggered);
        Log.Debug($"Trigger event for {_sequence.SequenceId} has been successfully registered", Tag);
    }

    /// <summary>Whoever has just left the lesson isn't asked again here and now.</summary>
    public void RestUntilNextVisit()
    {
        // One waiting registration is enough to end the rest. The trigger stays armed meanwhile;
        // CheckConditions is what refuses.
        if (_rests)
            return;
        _rests = true;
        Context.EventAggregator.RegisterOnce<OnScreenChangedEvent>(_ => _rests = false);
    }

    public void OnEventTriggered() => CheckLater(false);

    /// <summary>
    /// A call for another lesson still leads to a check, only not as a call by name, so it is
    /// refused just where StartOnlyFromTrigger is set.
    /// </summary>
    public void OnTutorialSequenceTrigger(TutorialSequenceTriggerEvent evt) => CheckLater(evt.SequenceId == _sequence.SequenceId);

    private void CheckLater(bool isStartedFromTrigger)
    {
        // The registration has been used up by this event. Without the reset RegisterEvent would
        // return at once and no further event would be heard.
        _isArmed = false;
        // Ending here without registering again is what stops the listening for good.
        if (!this.Alive() || IsOver)
            return;
        // Registered before the wait, so that an event during the wait is heard and can start it
        // over.
        RegisterEvent();
        // A pending call by name survives the restart: if this lesson is called and another one a
        // moment later, the new check still counts as called.
        if (_check is { Ended: false })
            isStartedFromTrigger |= _isCalled;
        _check?.End(); // it waits from the last event on
        _isCalled = isStartedFromTrigger;
        // With no delay set the check runs inside the event's own callback.
        if (RemainingFramesToCheck < 1 && SecondsToCheck <= 0)
            CheckConditions(isStartedFromTrigger);
        else
            _check = Start(CheckAfterFrames(isStartedFromTrigger));
    }

    private IEnumerator<Wait> CheckAfterFrames(bool isStartedFromTrigger)
    {
        // The waits add up: 3 frames and 0.5 seconds mean three frame ends and then half a second.
        for (int i = 0; i < RemainingFramesToCheck; i++)
            yield return Wait.EndOfFrame;
        if (SecondsToCheck > 0)
            yield return Wait.For(SecondsToCheck);
        CheckConditions(isStartedFromTrigger);
    }

    // ---- looking

    public void CheckConditions(bool isStartedFromTrigger)
    {
        // A lesson that is running does not start over from here.
        if (TutorialSequenceBehaviour.ActiveInstance == _sequence || IsOver)
            return;
        // Needed for the look at the start, which no event has led to; after CheckLater it usually
        // finds the trigger armed and does nothing.
        RegisterEvent();
        if (_rests || StartOnlyFromTrigger && !isStartedFromTrigger)
            return;
        // The conditions are worked out one by one as the loop asks, so the first that fails
        // spares the rest.
        foreach (var condition in Conditions())
            if (!condition.Holds)
                return;
        TriggerTutorialSequence();
    }

    /// <summary>
    /// Asks no condition itself. If another lesson is active, StartSequence only logs a warning,
    /// and a later event can try again.
    /// </summary>
    public void TriggerTutorialSequence()
    {
        Log.Debug($"Triggering tutorial {_sequence.SequenceId}", Tag);
        _sequence.StartSequence(1);
    }

    private bool IsOver => _sequence.IsCompleted() || IsPastLevel;
    private bool IsPastLevel => PlayerLevelMaxCondition > 0 && Context.GameModelContext.PlayerModelReadOnly.Level > PlayerLevelMaxCondition;

    /// <param name="Number">by which <see cref="TestConditions"/> names it; 0 is not named</param>
    /// <param name="Value">told whether it holds or not</param>
    private readonly record struct Condition(int Number, bool Holds, string? Value = null);

    /// <summary>
    /// Yields lazily in a fixed order, for CheckConditions, which needs only Holds, and for
    /// TestConditions, which goes through them all. The numbers 1 to 3 are left out because
    /// TestConditions writes those itself.
    /// </summary>
    private IEnumerable<Condition> Conditions()
    {
        var model = Context.GameModelContext;
        var (quests, tutorial, tank) = (model.QuestsModelReadOnly, model.TutorialModelReadOnly, model.EnergyTankModelReadOnly);
        // a popup that is on its way out counts as closed, one that is on its way in as open
        yield return new(
            0,
            !IsAllPopupsClosed
                || !PopupQueueBehaviour.IsAnyDue && Context.PopupManager.GetVisibleInstances().TrueForAll(static p => p.IsClosing)
        );
        // Reads from left to right: first whether the active screen is the chosen one, then
        // whether that differs from the exclusion. On the chosen screen with ExcludeChosenScreen
        // set this is true != true, so it fails.
        yield return new(ExcludeChosenScreen ? 5 : 4, Context.ScreenManager.ActiveScreen == ScreenCondition != ExcludeChosenScreen);
        // An empty list holds, here and for the quest lists below.
        yield return new(6, CompletedTutorialSequences.All(id => tutorial.IsTutorialSequenceCompleted(new(id))));
        yield return new(0, !IncompleteTutorialSequences.Any(id => tutorial.IsTutorialSequenceCompleted(new(id))));
        yield return new(7, model.PlayerModelReadOnly.Level >= PlayerLevelCondition);
        yield return new(8, MaterialConditions.Count == 0 || model.MaterialsModelReadOnly.HasEnough([.. MaterialConditions]));
        yield return new(
            9,
            PopupCondition == null || Context.PopupManager.GetVisibleInstances().Exists(p => p.GetType() == PopupCondition)
        );
        yield return new(12, QuestsCountFinishedMaxCondition <= 0 || quests.GetFinishedQuestIds().Count <= QuestsCountFinishedMaxCondition);
        yield return new(13, QuestsFinishedCondition.All(id => quests.IsQuestCompleted(new(id))));
        yield return new(14, QuestStepsFinishedCondition.All(id => quests.HasQuestStepObjectivesCompleted(new(id))));
        yield return new(15, QuestObjectivesFinishedCondition.All(id => quests.IsQuestObjectiveCompleted(new(id))));
        int spirits = model.SpiritsModelReadOnly.GetAll().Count;
        yield return Ask(16, (int)SpiritPurchaseStatusCondition, spirits > 0, $"SpiritCount:{spirits}");
        yield return Ask(17, (int)SpiritPurchaseAvailableCondition, model.MaterialsModelReadOnly.GetBuyableNonGemSpirit() != null);
        yield return Ask(18, (int)SpiritSlotStatusCondition, tank.HasAnyFreeSlot());
        yield return Ask(19, (int)SpiritPlaceStatusCondition, tank.HasAnyUsedSlot());
        yield return Ask(20, (int)SpiritSlotPurchaseAvailableCondition, tank.GetBuyableSpiritSlot() != null);
        yield return new(
            0,
            !HasValidDailyPuzzleChallenge || model.DailyPuzzleChallengesModelReadOnly.HasValidDailyPuzzleChallenge(Context.ServerTime)
        );
        // Without a function the result is null, which is not false, so it holds.
        yield return new(0, AlsoNeeds?.Invoke(model) != false);
    }

    /// <param name="wanted">0 asks for nothing, 1 that it is so, 2 that it is not</param>
    private static Condition Ask(int number, int wanted, bool isSo, string? value = null) =>
        new(number, wanted == 0 || wanted == 1 == isSo, wanted == 0 ? null : value ?? $"{isSo}");

    /// <summary>Writes down the number of each condition that does not hold: for whoever wonders why a lesson does not begin.</summary>
    public void TestConditions()
    {
        if (TutorialSequenceBehaviour.ActiveInstance == _sequence)
            Log.Debug("1", Tag);
        if (_sequence.IsCompleted())
            Log.Debug("2", Tag);
        if (IsPastLevel)
            Log.Debug("3", Tag);
        // A condition from Ask that is set carries a value and is written whether it holds or not,
        // such as "16 SpiritCount:0". The others are written only when they fail, and those
        // numbered 0 not at all.
        foreach (var (number, holds, value) in Conditions())
            if (value != null)
                Log.Debug($"{number} {value}", Tag);
            else if (!holds && number > 0)
                Log.Debug($"{number}", Tag);
    }
}
