/*
 * Links a quest upwards to its line and back to the quest required before it, and turns the stored
 * type, reward and ids into typed values on demand.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A task with steps, a reward, and perhaps one that comes before it.</summary>
[Table("quest")]
public sealed class QuestDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("quest_line_id")]
    public int QuestLineIdRaw { get; internal set; }

    [Column("name_loca_key")]
    public string NameLocaKey { get; internal set; } = "";

    [Column("quest_sprite")]
    public string QuestSprite { get; internal set; } = "";

    [Column("type")]
    public string? TypeRaw { get; internal set; }

    [Column("rewards", Holds = typeof(RewardVO))]
    public string? RewardsJsonRaw { get; internal set; }

    [Column("required_quest_id")]
    public int RequiredQuestIdRaw { get; internal set; }

    [Column("is_visible")]
    public string IsVisible { get; internal set; } = "";

    public QuestId Id => field ??= new(IdRaw);
    public QuestLineId QuestLineId => field ??= new(QuestLineIdRaw);
    public RewardVO? Reward => field ??= Json.Read<RewardVO>(RewardsJsonRaw!);
    /// <summary>
    /// Null when the column is 0, which means that no quest is required.
    /// </summary>
    public QuestId? RequiredQuestId => RequiredQuestIdRaw == 0 ? null : field ??= new(RequiredQuestIdRaw);
    /// <summary>
    /// Parsed at each read, with main handed to the parser next to the text.
    /// </summary>
    public QuestTypeEnum QuestType => DefinitionUtils.ParseEnum(TypeRaw, QuestTypeEnum.main);

    /// <summary>
    /// The column is read as text and compared exactly, so "1" is visible while "0", "01" and
    /// "true" are not.
    /// </summary>
    public bool IsQuestVisible() => IsVisible == "1";
}
