/*
 * Links a place in a museum to an artifact and a quest chapter through typed ids, built at first
 * use and kept. Slots can be sorted without a comparer, as they compare themselves.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A place in the museum for one artifact.</summary>
[Table("museum_slot")]
public sealed class MuseumSlotDefinition : DefinitionBase, ISingleKeyDefinition, IComparable<MuseumSlotDefinition>
{
    [Column("ordering")]
    public int Order { get; internal set; }

    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("museum_id")]
    public int MuseumIdRaw { get; internal set; }

    [Column("artifact_id")]
    public int ArtifactIdRaw { get; internal set; }

    [Column("chapter_id", Refers = typeof(QuestChapterDefinition))]
    public int ChapterIdRaw { get; internal set; }

    public MuseumSlotId Id => field ??= new(IdRaw);
    public MuseumId MuseumId => field ??= new(MuseumIdRaw);
    public ArtifactId ArtifactId => field ??= new(ArtifactIdRaw);
    public QuestChapterId QuestChapterId => field ??= new(ChapterIdRaw);
    public int Key => IdRaw;

    /// <summary>
    /// Lower numbers come first, so 2 stands before 5; null counts as 0. Slots with the same number
    /// compare as equal though they are different rows, and List.Sort may leave those in either
    /// order.
    /// </summary>
    public int CompareTo(MuseumSlotDefinition? other) => Order.CompareTo(other?.Order ?? 0);
}
