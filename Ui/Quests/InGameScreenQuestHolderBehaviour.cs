/*
 * Links the model's quest, material and achievement events to the quest panel, and defines the
 * named sequences that animate the panel and show banners. The sequences are built once in
 * OnCreate and shared with the panel, which gets the same controller. Event handlers are
 * registered only while the component is enabled; most pass straight to the panel, while
 * achievements schedule their banner here. Data put into a sequence when it is scheduled is what
 * its nodes read later.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Model.Achievements;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Markers;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Sequences;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Quests;

/// <summary>
/// Tells the panel what happens to the player's quests while it is seen, and lets the banners come: a step is done, an honour can be taken.
/// All of them play one after the other.
/// </summary>
public sealed class InGameScreenQuestHolderBehaviour : ThornEngineBehavior<PresentationContext>
{
    /// <summary>
    /// One controller for both the panel's animations and the banners, which is what lets them wait
    /// for one another.
    /// </summary>
    private SequenceControllerBehaviour _sequences = null!;

    /// <summary>
    /// This and Banner must be set before OnCreate runs, since it asks the banner for its steps and
    /// hands the panel its controller.
    /// </summary>
    public QuestStepHolderBehaviour QuestStepHolder { get; set; } = null!;
    public BannerBehaviour Banner { get; set; } = null!;

    protected override void OnCreate()
    {
        // The graph to play isn't fixed here: the node finds it in the sequence's data under the
        // panel's Item key, so one node serves all four objective sequences.
        var pulse = new SequenceNodeAnimGraph(dataKey: QuestStepHolderBehaviour.Item);
        // Runs only at the end of MaterialDoneObjective, after the wait for finds and the pulse.
        var talk = new SequenceNodeCallFunction(_ => QuestStepHolder.CheckHiddenTalkToObjectives());
        SequenceNode rebuild = new SequenceNodeCallFunction(_ => QuestStepHolder.RebuildUI());
        // The names are the contract with whoever schedules a sequence, so a renamed one must
        // change there too. QuestStepCompleted waits .6 seconds and then until the popup queue is
        // calm, and only then asks IsQuestOver: if the quest of the first objective is completed,
        // the panel is just rebuilt; otherwise the step's banner plays first and the rebuild
        // follows it.
        _sequences = Object
            .Add<SequenceControllerBehaviour>()
            .Has("IncrementObjective", pulse)
            .Has("DoneObjective", pulse)
            .Has("MaterialIncrementObjective", QuestStepHolderBehaviour.WaitForFinds(), pulse)
            .Has("MaterialDoneObjective", QuestStepHolderBehaviour.WaitForFinds(), pulse, talk)
            .Has(
                "QuestStepCompleted",
                new SequenceNodeDelay(.6f),
                new SequenceNodeWaitFunction(static _ => PopupQueueBehaviour.IsCalm()),
                new SequenceNodeConditionFunction(IsQuestOver, "LastQuestStepCompleted", "StepDone")
            )
            .Has("StepDone", [.. Banner.Steps(StepDone), rebuild])
            .Has("LastQuestStepCompleted", rebuild)
            .Has("AchievementCompleted", Banner.Steps(AchievementCompletedNotification.BannerOf));
        // The panel schedules its sequences on this controller when the handlers registered in
        // OnEnable call it.
        QuestStepHolder.SequenceController = _sequences;
    }

    /// <summary>
    /// Each registration here needs its counterpart in OnDisable with the same method; one left out
    /// would go on calling a panel that isn't seen, and be doubled at the next enabling.
    /// </summary>
    protected override void OnEnable()
    {
        RegisterEvent<QuestObjectiveModel.QuestObjectiveChangedEvent>(QuestStepHolder.OnQuestObjectiveChanged);
        RegisterEvent<QuestStepModel.QuestStepCompletedEvent>(QuestStepHolder.OnQuestStepFinished);
        RegisterEvent<QuestsModel.QuestActiveChangedEvent>(OnQuestActiveChanged);
        RegisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
        RegisterEvent<LootFloatManager.LootLandedEvent>(OnLanded);
        RegisterEvent<AchievementsModel.OnAchievementIncreaseProgressEvent>(OnAchievementProgressIncreased);
        QuestStepHolder.Object.Active = true;
    }

    protected override void OnDisable()
    {
        UnregisterEvent<QuestObjectiveModel.QuestObjectiveChangedEvent>(QuestStepHolder.OnQuestObjectiveChanged);
        UnregisterEvent<QuestStepModel.QuestStepCompletedEvent>(QuestStepHolder.OnQuestStepFinished);
        UnregisterEvent<QuestsModel.QuestActiveChangedEvent>(OnQuestActiveChanged);
        UnregisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
        UnregisterEvent<LootFloatManager.LootLandedEvent>(OnLanded);
        UnregisterEvent<AchievementsModel.OnAchievementIncreaseProgressEvent>(OnAchievementProgressIncreased);
    }

    /// <summary>
    /// Quests that become active or inactive change the panel's content at once, without a
    /// sequence.
    /// </summary>
    private void OnQuestActiveChanged(QuestsModel.QuestActiveChangedEvent _) => QuestStepHolder.RebuildUI();

    /// <summary>
    /// Loot is reported when it lands, not when the model changes, so the panel can keep pace with
    /// what the player sees flying in.
    /// </summary>
    private void OnLanded(LootFloatManager.LootLandedEvent landed) => QuestStepHolder.OnMaterialLanded(landed.MaterialId);

    /// <summary>Good word opens the way to the next place.</summary>
    private void OnMaterialChanged(MaterialsModel.MaterialChangedEvent change)
    {
        // Only spending is passed on from here; a gain reaches the panel through OnLanded.
        if (change.Amount < 0)
            QuestStepHolder.OnMaterialSpent(change.MaterialId);
        if (change.MaterialId == (int)MaterialIdEnum.FAME)
            QuestStepHolder.LookForNextPlace();
    }

    private void OnAchievementProgressIncreased(AchievementsModel.OnAchievementIncreaseProgressEvent evt)
    {
        // Take decides whether this progress earns a banner; the id goes into the data for
        // BannerOf to read when the sequence's turn comes.
        if (AchievementCompletedNotification.Take(evt.AchievementDefinitionId))
            _sequences.RunOrScheduleSequence("AchievementCompleted", new SequenceData().Add("AchievementId", evt.AchievementDefinitionId));
    }

    /// <summary>What the next step asks for was there already, and the whole quest has been celebrated.</summary>
    private static bool IsQuestOver(SequenceData data) =>
        data.Get<QuestObjectiveDefinition>($"{QuestStepHolderBehaviour.Objective}0") is { } objective
        && Context.GameModelContext.Definitions.GetQuestStepDefinition(objective.QuestStepId) is { } step
        && Context.GameModelContext.QuestsModelReadOnly.IsQuestCompleted(step.QuestId);

    /// <summary>The finished step as a row of what it asked for.</summary>
    private Banner StepDone(SequenceData data)
    {
        // Objectives lie in the data under numbered keys from 0, and the loop ends at the first
        // number without one. With 0, 1 and 3 filled, only two pictures would be shown, so the
        // numbering must have no gaps.
        var pictures = new List<Picture>();
        for (int i = 0; data.Get<QuestObjectiveDefinition>($"{QuestStepHolderBehaviour.Objective}{i}") is { } objective; i++)
            pictures.Add(Host.Get<Assets>().Get<Picture>(QuestObjectiveViewBehaviour.PictureOf(objective).Path));
        return new("GUI158", null, pictures);
    }
}
