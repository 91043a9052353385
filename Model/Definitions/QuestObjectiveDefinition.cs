/*
 * Describes a single demand of a quest step, with its type, the actors concerned and the material
 * and amount required, and leaves it to the reader of the row to judge whether it is met.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>What a step asks: give, have, talk or take.</summary>
[Table("quest_objective")]
public sealed class QuestObjectiveDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("quest_step_id")]
    public int QuestStepIdRaw { get; internal set; }

    [Column("name_loca_key")]
    public string NameLocaKey { get; internal set; } = "";

    [Column("type")]
    public string? TypeRaw { get; internal set; }

    [Column("objective_type_sprite")]
    public string ObjectiveTypeSprite { get; internal set; } = "";

    [Column("actor_ids")]
    public string? ActorIdsRaw { get; internal set; }

    [Column("quest_sprite")]
    public string QuestSprite { get; internal set; } = "";

    [Column("required_material_id", Refers = typeof(MaterialDefinition))]
    public int RequiredMaterialId { get; internal set; }

    [Column("required_material_amount")]
    public int RequiredMaterialAmount { get; internal set; }

    public QuestObjectiveId Id => field ??= new(IdRaw);
    public QuestStepId QuestStepId => field ??= new(QuestStepIdRaw);
    /// <summary>
    /// No second value goes to the parser here, unlike for the type of a quest.
    /// </summary>
    public QuestObjectiveTypeEnum Type => DefinitionUtils.ParseEnum<QuestObjectiveTypeEnum>(TypeRaw);
    /// <summary>
    /// Parsed once, and the same list is handed out each time, so a caller that changes it changes
    /// it for all who read this row.
    /// </summary>
    public List<ActorId> ActorIds => field ??= Json.Read<List<ActorId>>(ActorIdsRaw!)!;
}
