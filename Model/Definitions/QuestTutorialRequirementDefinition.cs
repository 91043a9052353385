/*
 * Links a quest to a tutorial step in a row with an id of its own, so that one quest can have
 * several such rows and one step can hold back several quests.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A quest waits for this step of the tutorial.</summary>
[Table("quest_tutorial_requirement")]
public sealed class QuestTutorialRequirementDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("quest_id")]
    public int QuestIdRaw { get; internal set; }

    [Column("tutorial_step_id")]
    public int TutorialStepIdRaw { get; internal set; }

    public QuestTutorialRequirementId QuestTutorialRequirementId => field ??= new(IdRaw);
    public QuestId QuestId => field ??= new(QuestIdRaw);
    public TutorialStepId TutorialStepId => field ??= new(TutorialStepIdRaw);
}
