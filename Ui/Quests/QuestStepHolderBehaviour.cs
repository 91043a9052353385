using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Map;
using Quarrymoor.Ui.Markers;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Interface.Sequences;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Quests;

/// <summary>
/// What the player is asked to do now: the objectives of the step that the followed quest is at. Whom to talk to shows itself when all
/// else is done. The holder on the screen tells it what happens.
/// </summary>
public sealed class QuestStepHolderBehaviour : ThornEngineBehavior<PresentationContext>
{
    /// <summary>The names under which sequences find what they are about.</summary>
    public const string Item = "QuestObjectiveItem",
        Objective = "QuestObjective_";
    private const float LongestFlight = 3;

    private readonly List<QuestObjectiveBehaviour> _questObjectiveInstances = [];
    private SceneObject? _way;

    public Label QuestTitle { get; set; } = null!;
    public SceneObject QuestObjectivesRoot { get; set; } = null!;
    public SequenceControllerBehaviour SequenceController { get; set; } = null!;

    private static IReadOnlyQuestsModel Quests => Context.GameModelContext.QuestsModelReadOnly;
    private static GameDefinitions Definitions => Context.GameModelContext.Definitions;

    // ---- what it shows

    protected override void OnEnable() => RebuildUI();

    /// <summary>
    /// Between two quests it says that thanks wait for the last one, then names the place of the next, or the good word that is missing for it.
    /// </summary>
    public void RebuildUI()
    {
        foreach (var old in _questObjectiveInstances)
            old.Object.Destroy();
        _questObjectiveInstances.Clear();
        QuestTitle.Style = QuestTitle.Style with { Color = Inks.Ink };
        _way?.Destroy();
        _way = null;
        var step = OpenStep();
        var done = step == null ? Quests.GetFinishedButNotClaimedQuests().FirstOrDefault() : null;
        var next = step == null && done == null ? NextPlace() : null;
        var closed = step == null && done == null && next == null ? AwaitedAct() : null;
        if (step == null && done == null && next == null && closed == null)
            Object.Active = false;
        else if (!Object.Active)
            Object.Active = true; // and builds it with that
        else if (step != null)
            BuildQuestStep(step);
        else if (done != null)
            BuildThanks(done);
        else if (next != null)
            BuildWay(next);
        else
            BuildAwaited(closed!);
    }

    public void LookForNextPlace()
    {
        if (OpenStep() == null)
            RebuildUI();
    }

    private static IReadOnlyQuestStepModel? OpenStep() =>
        Quests.GetActiveQuest()?.GetActiveQuestStepId() is { } id && Quests.GetQuestStep(id) is { } step && !step.HasObjectivesCompleted()
            ? step
            : null;

    /// <summary>Where the story goes on, if the player may go there already.</summary>
    private static MapIslandDefinition? NextPlace() =>
        Quests.GetAllAvailableQuestIds().Select(Definitions.GetMapIslandDefinitionByQuestId).FirstOrDefault(static i => i != null);

    /// <summary>Everything is done that the player may do, but they are not known well enough for the next act.</summary>
    private static QuestActDefinition? AwaitedAct() =>
        Definitions
            .GetQuestDefinitions()
            .Where(static q =>
                !Quests.IsQuestCompleted(q.Id)
                && Quests.IsQuestUnlocked(q.Id)
                && !Quests.IsLocationAllowed(q.Id, Definitions, Context.GameModelContext.MaterialsModelReadOnly)
                && Definitions.GetMapIslandDefinitionByQuestId(q.Id) != null
            )
            .Select(static q => Definitions.GetQuestActDefinition(Definitions.GetQuestLineDefinition(q.QuestLineId)!.QuestActId))
            .FirstOrDefault();

    private void BuildAwaited(QuestActDefinition act)
    {
        LocalizationBehaviour.Handle(QuestTitle, act.NameLocaKey);
        int fame = Context.GameModelContext.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.FAME);
        _way = new UiBuilder(QuestObjectivesRoot).PanelLine("icons/word", "ACT_NEEDS_FAME", $"{fame}/{act.RequiredFameAmount}");
    }

    private void BuildThanks(IReadOnlyQuestModel quest)
    {
        LocalizationBehaviour.Handle(QuestTitle, quest.GetDefinition()!.NameLocaKey);
        QuestTitle.Style = QuestTitle.Style with { Color = Inks.Done };
        _way = new UiBuilder(QuestObjectivesRoot).PanelLine("icons/Emoticon-QuestFinished", "QUEST_THANKS_WAIT");
    }

    private void BuildWay(MapIslandDefinition place)
    {
        LocalizationBehaviour.Handle(QuestTitle, Definitions.GetQuestDefinition(place.QuestId)!.NameLocaKey);
        _way = new UiBuilder(QuestObjectivesRoot).PanelLine("icons/signpost", place.LocationNameLocaKey);
    }

    private void BuildQuestStep(IReadOnlyQuestStepModel step)
    {
        var definition = step.GetDefinition()!;
        LocalizationBehaviour.Handle(QuestTitle, Definitions.GetQuestDefinition(definition.QuestId)!.NameLocaKey);
        var objectives = Definitions.GetQuestObjectivesInQuestStepDefinition(definition.Id);
        foreach (var objective in objectives)
        {
            var item = new UiBuilder(QuestObjectivesRoot).PanelObjective();
            item.Init(objective);
            _questObjectiveInstances.Add(item);
        }
        CheckHiddenTalkToObjectives();
        // found while the panel still showed the step before: it counts here when it has come to the bag
        foreach (var objective in objectives)
            if (Context.LootFloatManager.OnTheWay(objective.RequiredMaterialId) > 0)
                OnQuestObjectiveChanged(new(objective.Id));
    }

    public void CheckHiddenTalkToObjectives()
    {
        if (Quests.GetActiveQuest()?.GetActiveQuestStepId() is not { } id || Quests.GetQuestStep(id) is not { } step)
            return;
        bool isTimeToTalk = step.IsAllNonTalkToObjectiveCompleted();
        foreach (var item in _questObjectiveInstances)
            if (item.ObjectiveDefinition.Type == QuestObjectiveTypeEnum.talk)
                item.Object.Active = isTimeToTalk;
        _questObjectiveInstances.ShareRow();
        QuestObjectivesRoot.Get<Stack>()?.Ask(); // each has just gone back to the beginning of the row
    }

    /// <summary>More about it: a tap on the panel.</summary>
    public void OpenQuestPopup()
    {
        if (Quests.GetFinishedButNotClaimedQuests().Count > 0 && PopupQueueBehaviour.OpenNow())
            return;
        if (Quests.GetActiveQuest() is { } quest && !quest.IsCompleted())
            Context.PopupManager.Open(new QuestInfo(quest.GetDefinition()!.Id));
        else if (NextPlace() is { } place)
            Context.PopupManager.Open(new IslandInfo(place.Id));
        else if (AwaitedAct() is { } act)
            Context.PopupManager.Open(new LockedAct(act.Id));
    }

    // ---- what happens

    public void OnQuestObjectiveChanged(QuestObjectiveModel.QuestObjectiveChangedEvent evt)
    {
        if (_questObjectiveInstances.Find(i => i.ObjectiveDefinition.Id == evt.QuestObjectiveId) is not { } item)
            return;
        bool isDone = Quests.GetQuestObjective(evt.QuestObjectiveId)?.IsObjectiveCompleted() == true,
            isMaterial = item.ObjectiveDefinition.Type != QuestObjectiveTypeEnum.talk;
        SequenceController.RunOrScheduleSequence(
            (isMaterial ? "Material" : "") + (isDone ? "DoneObjective" : "IncrementObjective"),
            new SequenceData().Add(Item, item.Transform)
        );
    }

    /// <summary>What was spent on something else does not count any more. Nobody celebrates that.</summary>
    internal void OnMaterialSpent(int materialId)
    {
        foreach (var item in _questObjectiveInstances)
            if (
                item.ObjectiveDefinition.RequiredMaterialId == materialId
                && Quests.GetQuestObjective(item.ObjectiveDefinition.Id)?.IsObjectiveCompleted() == false
            )
                item.UpdateUI();
    }

    /// <summary>What flew already when the panel came back; else its sequence shows that it has come.</summary>
    internal void OnMaterialLanded(int materialId)
    {
        if (SequenceController.IsRunning)
            return;
        foreach (var item in _questObjectiveInstances)
            if (item.ObjectiveDefinition.RequiredMaterialId == materialId)
                item.UpdateUI();
    }

    public void OnQuestStepFinished(QuestStepModel.QuestStepCompletedEvent evt)
    {
        var data = new SequenceData();
        int number = 0;
        foreach (var objective in Definitions.GetQuestObjectivesInQuestStepDefinition(evt.QuestStepId))
            data.Add($"{Objective}{number++}", objective);
        bool isLast = Definitions.GetQuestStepDefinition(evt.QuestStepId) is { } step && Quests.IsQuestCompleted(step.QuestId);
        SequenceController.RunOrScheduleSequence(isLast ? "LastQuestStepCompleted" : "QuestStepCompleted", data);
    }

    /// <summary>Finds count when they have come to the bag.</summary>
    internal static SequenceNode WaitForFinds() =>
        new SequenceNodeWaitFunction(
            static data =>
                data.Get<Transform>(Item)?.Object is not { } item
                || !item.Alive()
                || Context.LootFloatManager.OnTheWay(item.Get<QuestObjectiveBehaviour>()!.ObjectiveDefinition.RequiredMaterialId) == 0,
            LongestFlight
        );
}
