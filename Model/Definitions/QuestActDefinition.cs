/*
 * Places an act in its chapter by id and carries two conditions, a quest and an amount of fame,
 * which the row only states and doesn't test.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A part of a chapter.</summary>
[Table("quest_act")]
public sealed class QuestActDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("quest_chapter_id")]
    public int QuestChapterIdRaw { get; internal set; }

    [Column("name_loca_key")]
    public string NameLocaKey { get; internal set; } = "";

    [Column("required_quest_id")]
    public int RequiredQuestIdRaw { get; internal set; }

    [Column("required_fame_amount")]
    public int RequiredFameAmount { get; internal set; }

    public QuestActId Id => field ??= new(IdRaw);
    public QuestChapterId QuestChapterId => field ??= new(QuestChapterIdRaw);
    /// <summary>
    /// The 0 is tested before the kept value, so it gives null and never an id; 12 gives one
    /// QuestId, the same object at each read.
    /// </summary>
    public QuestId? RequiredQuestId => RequiredQuestIdRaw == 0 ? null : field ??= new(RequiredQuestIdRaw);
}
