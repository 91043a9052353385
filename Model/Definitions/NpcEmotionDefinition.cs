/*
 * Joins a speaker, an emotion and a picture in one row and derives the picture's path from them.
 */
namespace Quarrymoor.Model.Definitions;

/// <summary>A portrait and a name for who speaks.</summary>
[Table("npc_emotion")]
public sealed class NpcEmotionDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public int Id { get; internal set; }

    [Column("name_id")]
    public string NameId { get; internal set; } = "";

    [Column("emotion_id")]
    public string EmotionId { get; internal set; } = "";

    [Column("graphics")]
    public string Graphics { get; internal set; } = "";

    [Column("name_loca")]
    public string NameLoca { get; internal set; } = "";

    /// <summary>
    /// The speaker comes first: "guide" and "smile" give "guide/smile". EmotionId takes no part.
    /// </summary>
    public string CatalogPath => $"{NameId}/{Graphics}";
}
