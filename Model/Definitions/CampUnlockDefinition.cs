using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A group of camp decorations that appears after a quest.</summary>
[Table("camp_unlock")]
public sealed class CampUnlockDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public string Id { get; internal set; } = "";

    [Column("quest_id")]
    public int QuestIdRaw { get; internal set; }

    public QuestId QuestId => field ??= new(QuestIdRaw);
}
