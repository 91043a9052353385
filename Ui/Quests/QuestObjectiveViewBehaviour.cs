/*
 * Shows one objective as picture, words, count and tick, worked out from the models anew on each
 * Init. It listens to nothing itself, so whoever shows it repeats Init when the numbers change.
 * Progress gives the count, and SpentAgain gives what a take objective with a full count still
 * lacks in hand; together they decide the words and the tick.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Markers;
using Quarrymoor.World;
using Quarrymoor.World.Pictures;

namespace Quarrymoor.Ui.Quests;

/// <summary>One thing that a quest asks: what, and how far it has come. A tick says that it is done.</summary>
public sealed class QuestObjectiveViewBehaviour : ThornEngineBehavior<PresentationContext>
{
    public Image ObjectiveImage { get; set; } = null!;
    public Image ObjectiveTypeImage { get; set; } = null!;
    public Label ProgressText { get; set; } = null!;
    public Image CheckImage { get; set; } = null!;
    public Label ObjectiveText { get; set; } = null!;

    public void Init(QuestObjectiveId objectiveId)
    {
        var definition = Context.GameModelContext.Definitions.GetQuestObjectiveDefinition(objectiveId)!;
        var (current, required) = Progress(definition);
        Context.AssetManager.SetCatalogSpriteAsync(ObjectiveImage, PictureOf(definition));
        // Set both ways on each call, because QuestObjectiveBehaviour.UpdateUI runs Init on the
        // same view again.
        ObjectiveTypeImage.Object.Active = definition.ObjectiveTypeSprite != "";
        if (ObjectiveTypeImage.Object.Active)
            Context.AssetManager.SetCatalogSpriteAsync(
                ObjectiveTypeImage,
                Context.AssetManager.GetQuestObjectiveTypeSpritePath(objectiveId)
            );
        // Above zero only for a take objective that is not completed although its count is full.
        // With 10 required, an amount of 10 and 7 in hand it is 3: the words ask for 3 more and
        // the tick stays off, while the count still reads 10/10.
        int missing = current < required ? 0 : SpentAgain(definition);
        if (missing > 0)
            LocalizationBehaviour.Handle(ObjectiveText, "QUEST_BRING_MORE", missing);
        else
            LocalizationBehaviour.Handle(ObjectiveText, definition.NameLocaKey);
        ProgressText.Text = $"{current}/{required}";
        CheckImage.Object.Active = current >= required && missing == 0;
    }

    /// <summary>Of what was brought in full, and is wanted in hand.</summary>
    private static int SpentAgain(QuestObjectiveDefinition definition) =>
        definition.Type != QuestObjectiveTypeEnum.take
        || Context.GameModelContext.QuestsModelReadOnly.GetQuestObjective(definition.Id)?.IsObjectiveCompleted() != false
            ? 0
            : Math.Max(
                0,
                definition.RequiredMaterialAmount
                    - Context.GameModelContext.MaterialsModelReadOnly.GetMaterialAmount(definition.RequiredMaterialId)
            );

    /// <summary>
    /// Types other than talk are pictured by the material they require.
    /// </summary>
    internal static AssetSpritePath PictureOf(QuestObjectiveDefinition definition) =>
        definition.Type == QuestObjectiveTypeEnum.talk
            ? Context.AssetManager.GetTalkToSpriteByQuestObjectivePath(definition.Id)
            : Context.AssetManager.GetMaterialSpritePath(definition.RequiredMaterialId);

    /// <summary>What is still flying has not been brought yet.</summary>
    private static (int Current, int Required) Progress(QuestObjectiveDefinition definition)
    {
        var objective = Context.GameModelContext.QuestsModelReadOnly.GetQuestObjective(definition.Id);
        int material = definition.RequiredMaterialId,
            required = definition.RequiredMaterialAmount;
        // The order of the arms matters. Talk comes first because it counts to 1 and not to a
        // material amount, and the null arm must stand before those that use the objective. A
        // completed objective reads full only when none of its material is in flight. Example for
        // the last arm: completed, 5 required, 1 in hand and 2 in flight gives max(1, 5) - 2,
        // shown as 3/5.
        return definition.Type switch
        {
            QuestObjectiveTypeEnum.talk => (objective?.IsObjectiveCompleted() == true ? 1 : 0, 1),
            _ when objective == null => (0, required),
            _ when objective.IsObjectiveCompleted() && Context.LootFloatManager.OnTheWay(material) == 0 => (required, required),
            QuestObjectiveTypeEnum.take => (objective.GetAmount(), required),
            _ => (Math.Max(0, Brought(objective, material, required) - Context.LootFloatManager.OnTheWay(material)), required),
        };
    }

    /// <summary>Whoever asked for it has it already: it was brought all the same.</summary>
    private static int Brought(IReadOnlyQuestObjectiveModel objective, int material, int required) =>
        Math.Max(
            Context.GameModelContext.MaterialsModelReadOnly.GetMaterialAmount(material),
            objective.IsObjectiveCompleted() ? required : 0
        );
}
