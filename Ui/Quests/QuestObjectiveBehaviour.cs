using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Model.Definitions;
using Quarrymoor.World;

namespace Quarrymoor.Ui.Quests;

/// <summary>An objective in the panel over the world. Its animation says when the new count is seen.</summary>
public sealed class QuestObjectiveBehaviour : ThornEngineBehavior<PresentationContext>
{
    public GraphController AnimGraphController { get; set; } = null!;
    public QuestObjectiveViewBehaviour QuestObjectiveView { get; set; } = null!;
    public QuestObjectiveDefinition ObjectiveDefinition { get; private set; } = null!;

    public void Init(QuestObjectiveDefinition objectiveDefinition)
    {
        ObjectiveDefinition = objectiveDefinition;
        AnimGraphController.On("ChangeValue", _ => UpdateUI());
        UpdateUI();
    }

    public void UpdateUI() => QuestObjectiveView.Init(ObjectiveDefinition.Id);
}
