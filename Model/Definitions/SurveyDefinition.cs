/*
 * Maps one survey row: the texts and sprite are plain columns, while the id and the reward are
 * converted from their raw columns when first read.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>Questions to the player, with a reward.</summary>
[Table("survey")]
public sealed class SurveyDefinition : DefinitionBase
{
    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("title_loca_key")]
    public string TitleLocaKey { get; internal set; } = "";

    [Column("body1_loca_key")]
    public string Body1LocaKey { get; internal set; } = "";

    [Column("body2_loca_key")]
    public string Body2LocaKey { get; internal set; } = "";

    [Column("actor_sprite")]
    public string ActorSprite { get; internal set; } = "";

    [Column("rewards", Holds = typeof(RewardVO))]
    public string? RewardsJsonRaw { get; internal set; }

    [Column("auto_present_limit")]
    public int AutoPresentLimit { get; internal set; }

    public SurveyId Id => field ??= new(IdRaw);
    /// <summary>
    /// A row without reward JSON gives null, so callers must check. Otherwise the JSON is parsed on
    /// first read and the same object is returned afterwards.
    /// </summary>
    public RewardVO? Reward => RewardsJsonRaw == null ? null : field ??= Json.Read<RewardVO>(RewardsJsonRaw);
}
