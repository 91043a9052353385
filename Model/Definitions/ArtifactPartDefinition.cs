/*
 * Describes one part of an artifact and ties it to its artifact and to a map island. Through
 * IItemVoDefinition a part can also be handled as an item, with its row id, sprite and type
 * answering for it.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A part of an artifact, found on one island.</summary>
[Table("artifact_part")]
public sealed class ArtifactPartDefinition : DefinitionBase, ISingleKeyDefinition, IItemVoDefinition
{
    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("artifact_id")]
    public int ArtifactDefinitionIdRaw { get; internal set; }

    [Column("name")]
    public string Name { get; internal set; } = "";

    [Column("artifact_sprite")]
    public string ArtifactSprite { get; internal set; } = "";

    [Column("map_island_id")]
    public int MapIslandIdRaw { get; internal set; }

    [Column("description_loca_key")]
    public string DescriptionLocaKey { get; internal set; } = "";

    public ArtifactPartId Id => field ??= new(IdRaw);
    public ArtifactId ArtifactDefinitionId => field ??= new(ArtifactDefinitionIdRaw);
    /// <summary>
    /// Like the other ids it is built once from its raw column and then reused.
    /// </summary>
    public MapIslandId MapIslandId => field ??= new(MapIslandIdRaw);
    public int Key => IdRaw;
    /// <summary>
    /// The same number as Key. It names an item only together with ItemType, since the ids of other
    /// tables can hold the same number.
    /// </summary>
    public int ItemVoId => IdRaw;
    public string Sprite => ArtifactSprite;
    public ItemType ItemType => ItemType.ArtifactPart;
}
