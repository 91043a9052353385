/*
 * Init repairs the loaded records in stages: finished quests first, then missing steps, then
 * objectives, and the models last, because a step model takes over its objectives when it is made.
 * In play, BeginQuestOf leads through Accept to CreateQuest, which adds records and models
 * together. Both ways share CreateQuest and CreateStep, which leave a record alone if it is
 * already there, so progress survives a second call.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Quests;

// Makes the records that a quest needs, when it is accepted and when an older state is loaded: content may have grown since.
public sealed partial class QuestsModel
{
    protected override void Init()
    {
        // CreateQuest below compares acts through _act, so it must exist first.
        _act = new QuestActModel(Definitions, Data.QuestActData);
        // The ids are copied because CreateQuest may add to Data.QuestLines, and a list that
        // changes while it is being enumerated throws.
        foreach (var id in Data.QuestLines.SelectMany(l => l.CompletedQuests).ToArray())
        {
            // CreateQuest throws for a quest without steps; the check turns that case into a
            // warning, and loading goes on.
            if (Definitions.GetQuestStepDefinitionsByQuestId(id).Count > 0)
                CreateQuest(id, createFinished: true, addToModel: false);
            else
                Log.Warning($"The player has finished quest {id.Id}, which is no longer there.");
        }
        // New lines are added at the end, so the last one tells how far the player has come.
        // Without any line, or if the last has no definition, the first act is taken.
        SetLatestQuestActIdForSpiritSummoning(
            Data.QuestLines.Count == 0
                ? QuestActModel.FirstAct
                : Definitions.GetQuestLineDefinition(Data.QuestLines[^1].QuestLineDefinitionId)?.QuestActId ?? QuestActModel.FirstAct
        );

        foreach (var quest in Data.Quests)
        {
            // Completed steps go first: CreateStep skips a step that has a record, so the loop
            // after this one cannot make them again as unfinished.
            foreach (var step in quest.CompletedQuestSteps)
                CreateStep(step, createFinished: true, addToModel: false);
            var steps = Definitions.GetQuestStepDefinitionsByQuestId(quest.QuestDefinitionId);
            foreach (var step in steps)
                CreateStep(step.Id, createFinished: false, addToModel: false);
            // nobody waits at a step that is no longer there
            if (steps.Count > 0 && !steps.Exists(s => s.Id == quest.ActiveQuestStepDefinitionId))
                quest.ActiveQuestStepDefinitionId = (steps.Find(s => !quest.CompletedQuestSteps.Contains(s.Id)) ?? steps[^1]).Id;
        }
        // Brings the objectives of each step in line with the content: those without a definition
        // go, missing ones are added. One that is added to a completed step is made finished, or
        // the step would count as open again.
        foreach (var step in Data.QuestSteps)
        {
            step.Objectives.RemoveAll(o => Definitions.GetQuestObjectiveDefinition(o.QuestObjectiveDefinitionId) == null);
            foreach (var objective in Definitions.GetQuestObjectivesInQuestStepDefinition(step.QuestStepDefinitionId))
                if (!step.IsExistQuestObjective(objective.Id))
                    step.Objectives.Add(
                        CreateObjective(
                            objective,
                            finished: Data.Quests.Exists(q => q.CompletedQuestSteps.Contains(step.QuestStepDefinitionId))
                        )
                    );
        }

        foreach (var line in Data.QuestLines)
            AddModel(line);
        // A quest without a definition keeps its record but gets no model, so lookups by its id
        // find nothing.
        foreach (var quest in Data.Quests)
            if (Definitions.GetQuestDefinition(quest.QuestDefinitionId) != null)
                AddModel(quest);
        foreach (var step in Data.QuestSteps)
            AddModel(step);
        // nobody stores which quest was followed: the newest that is still open
        _activeQuestDefinitionId = _quests.Values.LastOrDefault(static q => !q.SessionData.IsCompleted)?.SessionData.QuestDefinitionId;
    }

    /// <summary>
    /// The player has come to a place: its quest begins as soon as the one before it is done, and is followed from then on.
    /// </summary>
    internal void BeginQuestOf(LocationId location)
    {
        if (Definitions.GetQuestIdByLocationId(location) is not { } id || Definitions.GetQuestDefinition(id) is not { } quest)
            return;
        if (quest.RequiredQuestId is { } required && !IsQuestCompleted(required))
            return;
        // A quest that was accepted before keeps its progress and is merely followed again.
        if (GetQuestModel(id) == null)
            Accept(id);
        SetActiveQuest(id);
        Events.Trigger(new QuestActiveChangedEvent(id));
    }

    /// <summary>
    /// The event lets QuestsManager test the new objectives against what the player already holds,
    /// which no later gain would report.
    /// </summary>
    internal void Accept(QuestId id)
    {
        CreateQuest(id, createFinished: false, addToModel: true);
        Events.Trigger(new QuestsManager.LookAgainEvent());
    }

    /// <param name="addToModel">false while loading, when the models are made from all records at the end</param>
    internal void CreateQuest(QuestId questId, bool createFinished, bool addToModel)
    {
        var steps = Definitions.GetQuestStepDefinitionsByQuestId(questId).ConvertAll(s => s.Id);
        // Thrown before any record is touched, so a refused quest leaves the state as it was. The
        // check also makes steps[0] and steps[^1] below possible.
        if (steps.Count == 0 || Definitions.GetQuestDefinition(questId) is not { } definition)
            throw new ArgumentOutOfRangeException(nameof(questId), questId, "There is no such quest, or it has no steps.");

        foreach (var step in steps)
            CreateStep(step, createFinished, addToModel);
        // IsQuestActActive is also true for acts already passed, so a quest from an earlier act
        // does not move the player back.
        if (Definitions.GetQuestLineDefinition(definition.QuestLineId) is { } line && !IsQuestActActive(line.QuestActId))
            _act.ChangeAct(line.QuestActId);
        if (!Data.IsExistQuestline(definition.QuestLineId))
        {
            var record = new QuestLineSessionData { QuestLineDefinitionId = definition.QuestLineId };
            Data.QuestLines.Add(record);
            if (addToModel)
                AddModel(record);
        }
        if (!Data.IsExistQuest(questId))
        {
            var record = new QuestSessionData
            {
                QuestDefinitionId = questId,
                CompletedQuestSteps = createFinished ? steps : [],
                ActiveQuestStepDefinitionId = createFinished ? steps[^1] : steps[0],
                IsCompleted = createFinished,
                IsClaimed = createFinished,
            };
            Data.Quests.Add(record);
            if (addToModel)
                AddModel(record);
        }
        // While loading, the models are not there yet and the list comes out empty; GetActiveSteps
        // then builds it when first asked.
        RefreshActiveSteps();
    }

    private void CreateStep(QuestStepId stepId, bool createFinished, bool addToModel)
    {
        if (Data.IsExistQuestStep(stepId))
            return;
        var record = new QuestStepSessionData
        {
            QuestStepDefinitionId = stepId,
            Objectives = Definitions.GetQuestObjectivesInQuestStepDefinition(stepId).ConvertAll(o => CreateObjective(o, createFinished)),
        };
        Data.QuestSteps.Add(record);
        if (addToModel)
            AddModel(record);
    }

    /// <summary>
    /// A finished take of 5 gets the amount 5, as if it had been counted; a finished talk, or
    /// anything unfinished, starts at 0.
    /// </summary>
    private static QuestObjectiveSessionData CreateObjective(QuestObjectiveDefinition definition, bool finished) =>
        new()
        {
            QuestObjectiveDefinitionId = definition.Id,
            IsCompleted = finished,
            Amount = finished && definition.Type == QuestObjectiveTypeEnum.take ? definition.RequiredMaterialAmount : 0,
        };

    private void AddModel(QuestLineSessionData line) => _questLines[line.QuestLineDefinitionId] = new(this, line);

    private void AddModel(QuestSessionData quest) => _quests[quest.QuestDefinitionId] = new(this, quest);

    private void AddModel(QuestStepSessionData step) => _questSteps[step.QuestStepDefinitionId] = new(Definitions, step);

    /// <summary>
    /// The models and _act wrap records of the old Data, so they have to go together with it.
    /// </summary>
    internal void DEBUG_ResetAll()
    {
        Data = new QuestsSessionData();
        _act = new QuestActModel(Definitions, Data.QuestActData);
        _questLines.Clear();
        _quests.Clear();
        _questSteps.Clear();
        _activeQuestDefinitionId = null;
        _activeSteps = [];
    }
}
