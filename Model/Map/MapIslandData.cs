using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Map;

public interface IMapIslandDataReadOnly
{
    MapIslandId MapIslandDefinitionId { get; }

    /// <summary>Tells once more which stars wait to be taken.</summary>
    void TriggerEventsIfMapCompletionStarCanBeCollected(bool trackDwh);
    int CurrentProgress { get; }
    int TotalProgress { get; }
    bool IsLtfActivated { get; }

    /// <summary>How many finds the pet still leads to.</summary>
    int LtfCount { get; }
    bool IsVisited { get; }
}

/// <summary>
/// What the player has done on an island, counted against totals that were fixed when the island was unlocked. Stars wait at parts
/// of the way; the pet's finder of last tiles (Ltf) runs for a number of tiles, or until none is left.
/// </summary>
public sealed class MapIslandData : IMapIslandDataReadOnly
{
    public readonly record struct MapProgressChangedEvent(int Count) : IEvent;

    public readonly record struct LtfCountChangedEvent : IEvent;

    /// <param name="TrackDwh">the stars were just reached, not only found again</param>
    public readonly record struct MapStarCompletionRewardReadyToCollectEvent(
        MapIslandId MapIslandId,
        List<MapCompletionStarId> Stars,
        bool TrackDwh
    ) : IEvent;

    private GameModelContext _context = null!;

    public MapIslandId MapIslandDefinitionId { get; internal set; } = null!;

    /// <summary>Where the player was last on this island.</summary>
    public LocationId? LocationDefinitionId { get; internal set; }
    public int DestroyableTileProgressCurrent { get; internal set; }
    public int ChestTileProgressCurrent { get; internal set; }
    public int ArtifactPartTileProgressCurrent { get; internal set; }
    public int DestroyableTileProgressTotal { get; internal set; }
    public int ChestTileProgressTotal { get; internal set; }
    public int ArtifactPartTileProgressTotal { get; internal set; }
    public bool IsLtfActivated { get; internal set; }
    public int LtfProgressCurrent { get; internal set; }
    public int LtfProgressTotal { get; internal set; }
    public List<MapCompletionStarId> ClaimedCompletionStarRewards { get; internal set; } = [];

    public int CurrentProgress => DestroyableTileProgressCurrent + ChestTileProgressCurrent + ArtifactPartTileProgressCurrent;
    public int TotalProgress => DestroyableTileProgressTotal + ChestTileProgressTotal + ArtifactPartTileProgressTotal;
    public int LtfCount => Math.Min(TotalProgress - CurrentProgress, LtfProgressTotal - LtfProgressCurrent);
    public bool IsVisited => LocationDefinitionId != null;

    internal void SetContext(GameModelContext context) => _context = context;

    internal void AddDestroyableTileProgress()
    {
        DestroyableTileProgressCurrent++;
        ProgressChanged();
    }

    internal void AddChestProgress()
    {
        ChestTileProgressCurrent++;
        ProgressChanged();
    }

    internal void AddArtifactPartProgress()
    {
        ArtifactPartTileProgressCurrent++;
        ProgressChanged();
    }

    private void ProgressChanged()
    {
        _context.EventAggregator.Trigger(new MapProgressChangedEvent(1));
        TriggerEventsIfMapCompletionStarCanBeCollected(trackDwh: true);
        if (!IsLtfActivated)
            return;
        LtfProgressCurrent++;
        LtfCountChanged();
    }

    // ---- stars

    public void TriggerEventsIfMapCompletionStarCanBeCollected(bool trackDwh)
    {
        var ready = _context.Definitions.GetMapCompletionStarDefinitions(MapIslandDefinitionId).Where(CanClaim).Select(s => s.Id).ToList();
        if (ready.Count > 0)
            _context.EventAggregator.Trigger(new MapStarCompletionRewardReadyToCollectEvent(MapIslandDefinitionId, ready, trackDwh));
    }

    /// <summary>The star has been reached and its reward not been taken.</summary>
    internal bool CanClaim(MapCompletionStarDefinition star) =>
        TotalProgress > 0
        && CurrentProgress * 100f / TotalProgress >= star.StarMilestone
        && !ClaimedCompletionStarRewards.Contains(star.Id);

    internal void ClaimStarReward(MapCompletionStarDefinition star, bool withVideoAd)
    {
        ClaimedCompletionStarRewards.Add(star.Id);
        if (star.RewardsJson != null)
            _context.RewardsHelper.AddReward(star.Reward!.Value, withVideoAd, MaterialsSourceTypeEnum.LOCATION_COMPLETION);
    }

    // ---- the finder

    internal void ActivateLtf(int numberOfTiles)
    {
        bool isReactivation = IsLtfActivated;
        IsLtfActivated = true;
        LtfProgressCurrent = 0;
        LtfProgressTotal = numberOfTiles;
        LtfCountChanged();
        _context.PetModel.ActivateLtf(isReactivation);
    }

    private void LtfCountChanged()
    {
        _context.EventAggregator.Trigger(new LtfCountChangedEvent());
        if (LtfCount > 0)
            return;
        IsLtfActivated = false;
        _context.PetModel.DeactivateLtf();
    }
}
