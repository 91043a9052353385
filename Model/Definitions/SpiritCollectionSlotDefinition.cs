using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A place on a page of the spirit collection.</summary>
[Table("spirit_collection_slot")]
public sealed class SpiritCollectionSlotDefinition : DefinitionBase
{
    /// <summary>So many swings hang in a chapter of a tall window.</summary>
    public const int MostInChapter = 6;

    /// <summary>How much of the wall of a wide window a swing fills at scale 1.</summary>
    public const float Width = .176f;

    /// <summary>And of its height, from the middle of the seat to the head of the spirit and to its medals.</summary>
    public const float Above = .41f,
        Below = .174f;

    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("chapter_id")]
    public int ChapterIdRaw { get; internal set; }

    [Column("spirit_positions")]
    public string SpiritPositions { get; internal set; } = "";

    public SpiritCollectionSlotId Id => field ??= new(IdRaw);
    public QuestChapterId ChapterId => field ??= new(ChapterIdRaw);
}
