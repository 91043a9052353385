/*
 * Joins a quest to its objectives: the step names its quest by quest_id, and
 * QuestObjectiveDefinition rows name the step, so finding the steps of a quest means searching
 * this table by that column.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A step of a quest.</summary>
[Table("quest_step")]
public sealed class QuestStepDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("quest_id")]
    public int QuestIdRaw { get; internal set; }

    [Column("desc_loca_key")]
    public string DescLocaKey { get; internal set; } = "";

    [Column("hint_loca_key")]
    public string HintLocaKey { get; internal set; } = "";

    [Column("actor_sprite")]
    public string ActorSprite { get; internal set; } = "";

    public QuestStepId Id => field ??= new(IdRaw);
    public QuestId QuestId => field ??= new(QuestIdRaw);
}
