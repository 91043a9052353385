/*
 * Describes a whole artifact with its texts, its sprite and its reward. It does not list its
 * parts; each ArtifactPartDefinition names the artifact it belongs to.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A find that is put together from parts.</summary>
[Table("artifact")]
public sealed class ArtifactDefinition : DefinitionBase, ISingleKeyDefinition
{
    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("artifact_sprite")]
    public string ArtifactSprite { get; internal set; } = "";

    [Column("name_loca_key")]
    public string NameLocaKey { get; internal set; } = "";

    [Column("description_loca_key")]
    public string DescLocaKey { get; internal set; } = "";

    [Column("rewards", Holds = typeof(RewardVO))]
    public string? RewardsJson { get; internal set; }

    public ArtifactId Id => field ??= new(IdRaw);
    /// <summary>
    /// The JSON is parsed on first read and the result kept. Look at RewardsJson first, as it is
    /// null for a row without a reward.
    /// </summary>
    public RewardVO? Reward => field ??= Json.Read<RewardVO>(RewardsJson!);
    public int Key => IdRaw;
}
