using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Player;

public interface IReadOnlyUiSeenEventModel : IReadOnlyModel
{
    bool IsExist(UiSeenEventId id);
}

/// <summary>The moments that are shown once and never again.</summary>
public static class UiSeenEventIdEnum
{
    public static readonly UiSeenEventId MAP_ACT_2_UNLOCKED = new("1"),
        MAP_ACT_3_UNLOCKED = new("2");
}

public sealed class UiSeenEventSessionData
{
    public List<UiSeenEventData> UiSeenEvents { get; internal set; } = [];
}

/// <param name="RecordedAt">as the backend writes it; "0" until then</param>
public sealed record UiSeenEventData(UiSeenEventId UiSeenEventDefinitionId, string RecordedAt);

/// <summary>Which of them the player has seen.</summary>
[Model("ui_seen_event")]
public sealed class UiSeenEventModel : ModelBase<UiSeenEventSessionData>, IReadOnlyUiSeenEventModel
{
    public bool IsExist(UiSeenEventId id) => Data.UiSeenEvents.Exists(e => e.UiSeenEventDefinitionId == id);

    internal void AddUiSeenEvent(UiSeenEventId id) => Data.UiSeenEvents.Add(new(id, "0"));
}
