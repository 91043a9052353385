/*
 * Stands between act and quest: it names its act by id, and each QuestDefinition names its line in
 * the same way.
 */
using System.Numerics;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>Quests of an act that belong together.</summary>
[Table("quest_line")]
public sealed class QuestLineDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("quest_act_id")]
    public int QuestActIdRaw { get; internal set; }

    [Column("name_loca_key")]
    public string NameLocaKey { get; internal set; } = "";

    [Column("ui_filter_color")]
    public string? UiFilterColorRaw { get; internal set; }

    public QuestLineId Id => field ??= new(IdRaw);
    public QuestActId QuestActId => field ??= new(QuestActIdRaw);
    /// <summary>
    /// Parsed at each read; Vector4 is a struct, so it can't be kept with ??= as the ids above are.
    /// </summary>
    public Vector4 UiFilterColor => DefinitionUtils.ParseColor(UiFilterColorRaw);
}
