/*
 * Stores the daily puzzles of the player with their deadlines, tile progress and reward claims.
 * New challenges are appended, so the end of the list is the newest, and lookups by id or location
 * search from there. Each challenge counts its own progress and reports it through the aggregator
 * that the model hands it, both on Init and when it is added. Claims go through the model, which
 * finds the challenge by location and marks its next open reward.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Daily;

public interface IReadOnlyDailyPuzzleChallengesModel : IReadOnlyModel
{
    List<DailyPuzzleChallengeSessionData> GetAllDPCs();
    DailyPuzzleChallengeSessionData? GetDpc(DailyPuzzleChallengeId id);
    DailyPuzzleChallengeSessionData? GetDailyPuzzleChallengeByLocationId(LocationId locationId);
    bool HasValidDailyPuzzleChallenge(DateTime serverTime);

    /// <summary>Of the latest one; long ago when there was none yet.</summary>
    DateTime GetCurrentExpireAt();
}

public sealed class DailyPuzzleChallengesSessionData
{
    public List<DailyPuzzleChallengeSessionData> DailyPuzzleChallenges { get; internal set; } = [];
}

/// <summary>A puzzle against the clock, with what the player has done of it.</summary>
public sealed class DailyPuzzleChallengeSessionData
{
    /// <summary>
    /// Count is the step just made and not the new total; the three methods that trigger it send 1.
    /// </summary>
    public readonly record struct DailyPuzzleChallengeProgressChangedEvent(int Count) : IEvent;

    public sealed class DailyPuzzleChallengeReward
    {
        public string DefinitionId { get; internal set; } = "";
        public bool IsClaimed { get; internal set; }
    }

    /// <summary>
    /// Null until SetEvents is called. Progress is counted without it too, but no event goes out.
    /// </summary>
    private EventAggregator? _events;

    public int PoolDefinitionId { get; internal set; }
    public DailyPuzzleChallengeId ChallengeDefinitionId { get; internal set; } = null!;
    public DateTime ExpireAt { get; internal set; }
    public int DestroyableTileProgressTotal { get; internal set; }
    public int DestroyableTileProgressCurrent { get; internal set; }
    public int ChestTileProgressTotal { get; internal set; }
    public int ChestTileProgressCurrent { get; internal set; }
    public int ArtifactPartTileProgressTotal { get; internal set; }
    public int ArtifactPartTileProgressCurrent { get; internal set; }
    public LocationId? LastVisitedLocationDefinition { get; internal set; }

    /// <summary>The act whose prices and loot hold there.</summary>
    public QuestActId? Act { get; internal set; }

    /// <summary>The hour more has been given.</summary>
    public bool ExpirationShifted { get; internal set; }
    public List<DailyPuzzleChallengeReward> Rewards { get; internal set; } = [];

    /// <summary>
    /// Sums the three kinds of tiles: 4 destroyable, 1 chest and 2 artifact parts make 7.
    /// TotalProgress adds up the goals in the same way, so the two can be compared.
    /// </summary>
    public int CurrentProgress => DestroyableTileProgressCurrent + ChestTileProgressCurrent + ArtifactPartTileProgressCurrent;
    public int TotalProgress => DestroyableTileProgressTotal + ChestTileProgressTotal + ArtifactPartTileProgressTotal;

    /// <summary>
    /// Counts claimed rewards, which are separate from the tile progress above. IsSolved compares
    /// this with the number of rewards: 2 of 3 is not solved, 3 of 3 is, and a challenge without
    /// rewards is never solved.
    /// </summary>
    public int GetRewardClaimProgress() => Rewards.Count(r => r.IsClaimed);

    public int GetRewardClaimTotal() => Rewards.Count;

    /// <summary>Its last chest has been emptied.</summary>
    public bool IsSolved() => GetRewardClaimTotal() > 0 && GetRewardClaimProgress() >= GetRewardClaimTotal();

    /// <summary>Its time and how far it is; what it pays stays with the first.</summary>
    public DailyPuzzleChallengeSessionData Clone() =>
        new()
        {
            PoolDefinitionId = PoolDefinitionId,
            ChallengeDefinitionId = ChallengeDefinitionId,
            ExpireAt = ExpireAt,
            DestroyableTileProgressTotal = DestroyableTileProgressTotal,
            DestroyableTileProgressCurrent = DestroyableTileProgressCurrent,
            ChestTileProgressTotal = ChestTileProgressTotal,
            ChestTileProgressCurrent = ChestTileProgressCurrent,
            ArtifactPartTileProgressTotal = ArtifactPartTileProgressTotal,
            ArtifactPartTileProgressCurrent = ArtifactPartTileProgressCurrent,
            LastVisitedLocationDefinition = LastVisitedLocationDefinition,
            ExpirationShifted = ExpirationShifted,
        };

    /// <summary>
    /// Has to run before progress is made if listeners are to hear of it. A clone starts without an
    /// aggregator and stays silent until it gets one.
    /// </summary>
    internal void SetEvents(EventAggregator events) => _events = events;

    /// <summary>
    /// Raises the count first, so a listener that reads CurrentProgress sees the new value. The
    /// count is not capped at the total here.
    /// </summary>
    internal void AddDestroyableTileProgress()
    {
        DestroyableTileProgressCurrent++;
        _events?.Trigger(new DailyPuzzleChallengeProgressChangedEvent(1));
    }

    internal void AddChestProgress()
    {
        ChestTileProgressCurrent++;
        _events?.Trigger(new DailyPuzzleChallengeProgressChangedEvent(1));
    }

    internal void AddArtifactPartProgress()
    {
        ArtifactPartTileProgressCurrent++;
        _events?.Trigger(new DailyPuzzleChallengeProgressChangedEvent(1));
    }
}

/// <summary>Every daily puzzle that the player was ever offered; those whose time is over stay.</summary>
[Model("daily_puzzle_challenge")]
public sealed class DailyPuzzleChallengesModel : ModelBase<DailyPuzzleChallengesSessionData>, IReadOnlyDailyPuzzleChallengesModel
{
    public readonly record struct OnDailyPuzzleChallengeAddedEvent : IEvent;

    public readonly record struct OnDailyPuzzleChallengeChangedEvent : IEvent;

    public readonly record struct OnDailyPuzzleChallengeClaimRewardEvent : IEvent;

    public readonly record struct OnDailyPuzzleChallengeShiftExpirationEvent : IEvent;

    /// <summary>
    /// Stored challenges are in the list without having passed through AddDailyPuzzleChallenge, so
    /// they get their aggregator here.
    /// </summary>
    protected override void Init()
    {
        foreach (var challenge in Data.DailyPuzzleChallenges)
            challenge.SetEvents(Events);
    }

    /// <summary>
    /// The list is a copy and can be changed freely, but the challenges in it are the stored ones.
    /// </summary>
    public List<DailyPuzzleChallengeSessionData> GetAllDPCs() => [.. Data.DailyPuzzleChallenges];

    /// <summary>The same puzzle comes again after some days; the latest one counts.</summary>
    public DailyPuzzleChallengeSessionData? GetDpc(DailyPuzzleChallengeId id) =>
        Data.DailyPuzzleChallenges.FindLast(c => c.ChallengeDefinitionId == id);

    /// <summary>
    /// Goes from the location to its definition and from there to the latest challenge with that
    /// id. Null when the location belongs to no daily puzzle, or when its puzzle was not handed out
    /// yet.
    /// </summary>
    public DailyPuzzleChallengeSessionData? GetDailyPuzzleChallengeByLocationId(LocationId locationId) =>
        Context.Definitions.GetDailyPuzzleChallengeLocationDefinitionByLocationId(locationId) is { } location
            ? GetDpc(location.DailyPuzzleChallengeId)
            : null;

    /// <summary>
    /// Looks at every challenge and not just the latest. One that ends exactly at serverTime no
    /// longer counts.
    /// </summary>
    public bool HasValidDailyPuzzleChallenge(DateTime serverTime) => Data.DailyPuzzleChallenges.Exists(c => c.ExpireAt > serverTime);

    /// <summary>
    /// Takes the last entry of the list, which need not be the one with the latest end. An empty
    /// list gives the default DateTime, in the year 1.
    /// </summary>
    public DateTime GetCurrentExpireAt() => Data.DailyPuzzleChallenges is [.., var last] ? last.ExpireAt : default;

    /// <summary>
    /// Appends even when the id is already there. After A, B and again A, GetDpc finds the second A
    /// and the first one stays behind it.
    /// </summary>
    internal void AddDailyPuzzleChallenge(DailyPuzzleChallengeSessionData challenge)
    {
        challenge.SetEvents(Events);
        Data.DailyPuzzleChallenges.Add(challenge);
        Events.TriggerAsync(new OnDailyPuzzleChallengeAddedEvent());
    }

    /// <summary>Each premium chest of the location stands for the next reward.</summary>
    internal void ClaimReward(LocationId locationId)
    {
        // Takes the first unclaimed reward in list order, so the order of Rewards decides what
        // comes next. Without a challenge, or with everything claimed, it leaves without an event.
        if (GetDailyPuzzleChallengeByLocationId(locationId)?.Rewards.Find(r => !r.IsClaimed) is not { } reward)
            return;
        // Sets the mark only; nothing is paid out here.
        reward.IsClaimed = true;
        Events.Trigger(new OnDailyPuzzleChallengeClaimRewardEvent());
    }
}
