/*
 * Forms the top of the quest tables: acts point up to it by quest_chapter_id, and it knows nothing
 * of them.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>The largest part of the story.</summary>
[Table("quest_chapter")]
public sealed class QuestChapterDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("name_loca_key")]
    public string NameLocaKey { get; internal set; } = "";

    public QuestChapterId Id => field ??= new(IdRaw);
}
