/*
 * Exposes the player's identity, level, language, agreement and whereabouts from
 * PlayerSessionData, read-only to the outside and changed through internal methods. These store
 * what they are given without testing it, so conditions belong to the caller. A change of level or
 * location raises an event after the write; entrance, language and agreement change silently.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Player;

public interface IReadOnlyPlayerModel : IReadOnlyModel
{
    LocationId? LastVisitedLocationDefinitionId { get; }
    int Level { get; }
    string PlayerId { get; }
    bool IsFirstLogin { get; }
    string? Language { get; }

    /// <summary>Where the player came in; null when the location chose the place itself.</summary>
    TileId? EntranceId { get; }
    bool IsTester { get; }
    bool IsLatestGdprAccepted { get; }
}

public sealed class PlayerSessionData
{
    public string PlayerId { get; internal set; } = "";
    public int Level { get; internal set; }
    public int GdprVersion { get; internal set; }
    public string? Language { get; internal set; }
    public int LoginCount { get; internal set; }
    public LocationId? LastVisitedLocationDefinitionId { get; internal set; }
    public bool IsTester { get; internal set; }
    public TileId? EntranceId { get; internal set; }
}

/// <summary>Who the player is, and where.</summary>
[Model("player")]
public sealed class PlayerModel : ModelBase<PlayerSessionData>, IReadOnlyPlayerModel
{
    public const int LATEST_GDPR_VERSION = 1;

    /// <summary>The level has risen; its reward has not been given yet.</summary>
    public readonly record struct PlayerLevelChangedEvent : IEvent;

    /// <summary>The level has risen, and its reward is there.</summary>
    public readonly record struct PlayerModelLevelChangedEvent : IEvent;

    public readonly record struct PlayerLocationChangedEvent(LocationId LocationId) : IEvent;

    public LocationId? LastVisitedLocationDefinitionId => Data.LastVisitedLocationDefinitionId;
    public int Level => Data.Level;
    public string PlayerId => Data.PlayerId;
    /// <summary>
    /// True at a count of exactly 1; data that still has 0 does not count as a first login.
    /// </summary>
    public bool IsFirstLogin => Data.LoginCount == 1;
    public string? Language => Data.Language;
    public TileId? EntranceId => Data.EntranceId;
    public bool IsTester => Data.IsTester;
    /// <summary>
    /// Tests for equality, not for "at least": with the constant at 1, a stored 0 and a stored 2
    /// both give false.
    /// </summary>
    public bool IsLatestGdprAccepted => Data.GdprVersion == LATEST_GDPR_VERSION;

    /// <summary>
    /// Neither takes XP nor gives the reward. PlayerLevelUpCommand does both around this call, and
    /// raises PlayerModelLevelChangedEvent when the reward is there.
    /// </summary>
    internal void IncrementLevel()
    {
        Data.Level++;
        Events.Trigger(new PlayerLevelChangedEvent());
    }

    /// <summary>
    /// Both fields are written before the event, so a listener finds the entrance that belongs to
    /// the new location. A null entrance clears the one from the last visit.
    /// </summary>
    internal void SetLocationId(LocationId locationId, TileId? entranceId)
    {
        Data.LastVisitedLocationDefinitionId = locationId;
        Data.EntranceId = entranceId;
        Events.Trigger(new PlayerLocationChangedEvent(locationId));
    }

    /// <summary>
    /// Changes the entrance alone: the location stays and no event is raised.
    /// </summary>
    internal void SetEntranceId(TileId? entranceId) => Data.EntranceId = entranceId;

    internal void SetLanguage(string language) => Data.Language = language;

    internal void AcceptGdpr(int version) => Data.GdprVersion = version;
}
