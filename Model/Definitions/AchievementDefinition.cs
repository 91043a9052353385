/*
 * Describes one row of the achievement table: its texts, its sprite, the deed it counts and what
 * unlocks it. The goals and rewards are in AchievementLevelDefinition, whose rows point back here
 * by achievement id.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>An achievement.</summary>
[Table("achievement")]
public sealed class AchievementDefinition : DefinitionBase, ISingleKeyDefinition
{
    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("name_loca_key")]
    public string NameLocaKey { get; internal set; } = "";

    [Column("desc_loca_key")]
    public string DescLocaKey { get; internal set; } = "";

    [Column("required_fame_amount")]
    public int RequiredFameAmount { get; internal set; }

    [Column("type_name", Words = typeof(Deeds))]
    public string TypeName { get; internal set; } = "";

    [Column("type_value")]
    public string TypeValue { get; internal set; } = "";

    [Column("unlock_type")]
    public string UnlockType { get; internal set; } = "";

    [Column("unlock_value")]
    public int UnlockValue { get; internal set; }

    [Column("achievement_sprite")]
    public string AchievementSprite { get; internal set; } = "";

    /// <summary>
    /// Wraps the raw number on first use and keeps the wrapper, so a change of IdRaw after that
    /// would not show here.
    /// </summary>
    public AchievementId Id => field ??= new(IdRaw);
    public int Key => IdRaw;
}
