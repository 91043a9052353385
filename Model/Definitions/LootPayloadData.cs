using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>One possible find, as the map and the daily puzzles list it.</summary>
public sealed record LootPayloadData(ItemVO ItemVo, bool IsOverrideAmount = false);
