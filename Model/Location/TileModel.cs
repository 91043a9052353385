/*
 * Gives access to a tile's definition, state and loot, and adds the rules of the premium chest.
 * Loot is not stored but asked of the location model at each call. Open and Claim do no checks
 * themselves, so the caller must go through CanOpen, Open, CanClaim and Claim in that order. Both
 * steps are recorded in the tile's session data by way of the location model's ModifyTile.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

public enum RewardsTypeEnum
{
    Materials,
    Spirit,
    ArtifactPart,
    PetSkin,
}

public interface IReadOnlyTileModel
{
    LocationTileDefinition LocationTileDefinition { get; }
    IReadOnlyLocationModel ReadOnlyLocationModel { get; }
    ILocationTileBase? ReferenceToTile { get; }
    RewardVO GetRewards();
    RewardsTypeEnum GetRewardsType();
}

/// <summary>A tile that can do more than hold its state: chests and decorations.</summary>
public class TileModel(
    GameModelContext modelContext,
    LocationModel locationModel,
    LocationTileDefinition definition,
    TileSessionData sessionData
) : IReadOnlyTileModel
{
    protected GameModelContext ModelContext => modelContext;
    public LocationModel LocationModel => locationModel;
    public LocationTileDefinition LocationTileDefinition => definition;
    public TileSessionData TileSessionData => sessionData;
    public IReadOnlyLocationModel ReadOnlyLocationModel => locationModel;
    public ILocationTileBase? ReferenceToTile => sessionData.ReferenceToTile;

    /// <summary>
    /// Builds a new object each time, so keep the result if several questions must be answered from
    /// the same loot.
    /// </summary>
    public RewardVO GetRewards() => new(locationModel.GetLoot(definition));

    /// <summary>The kind of a single item; several are materials to whoever asks.</summary>
    public RewardsTypeEnum GetRewardsType() =>
        GetRewards().All is [var only]
            ? only.Id switch
            {
                ItemType.ArtifactPart => RewardsTypeEnum.ArtifactPart,
                ItemType.Spirit => RewardsTypeEnum.Spirit,
                ItemType.PetSkin => RewardsTypeEnum.PetSkin,
                _ => RewardsTypeEnum.Materials,
            }
            : RewardsTypeEnum.Materials;
}

public interface IReadOnlyPremiumChestTileModel : IReadOnlyTileModel
{
    bool IsClaimed { get; }
}

/// <summary>A chest in two steps: it is opened, and then its content taken, perhaps doubled. Neither can be done twice.</summary>
public sealed class PremiumChestTileModel(
    GameModelContext modelContext,
    LocationModel locationModel,
    LocationTileDefinition definition,
    TileSessionData sessionData
) : TileModel(modelContext, locationModel, definition, sessionData), IReadOnlyPremiumChestTileModel
{
    /// <summary>
    /// Loot that holds any of these keeps Open from raising its event.
    /// </summary>
    private static readonly MaterialIdEnum[] Placeholders =
    [
        MaterialIdEnum.SPIRIT_PLACEHOLDER_1,
        MaterialIdEnum.SPIRIT_PLACEHOLDER_2,
        MaterialIdEnum.SPIRIT_PLACEHOLDER_3,
    ];

    public bool IsClaimed => TileSessionData.IsClaimed;

    /// <summary>
    /// Asking is not silent: a refusal is logged as an error, so this is meant for the moment of
    /// opening and not for polling.
    /// </summary>
    internal bool CanOpen() => !TileSessionData.IsOpened || Refuse("open already opened");

    internal void Open()
    {
        // The flag is set before the event, so listeners already find the chest opened.
        LocationModel.ModifyTile(LocationTileDefinition.Id, static t => t.IsOpened = true);
        // a chest with a spirit is emptied by the action that opened it
        if (!Array.Exists(Placeholders, p => GetRewards().HasMaterial((int)p)))
            ModelContext.EventAggregator.Trigger(new LocationModel.PremiumChestOpenedEvent(this));
    }

    /// <summary>
    /// The closed chest is tested first: closed gives "claim closed", opened and claimed gives
    /// "claim already claimed", and only opened and unclaimed gives true.
    /// </summary>
    internal bool CanClaim() =>
        !TileSessionData.IsOpened ? Refuse("claim closed") : !TileSessionData.IsClaimed || Refuse("claim already claimed");

    /// <summary>
    /// An empty chest yields only a warning; it is still marked as claimed and still counts for the
    /// progress, so it cannot hold up the location.
    /// </summary>
    internal void Claim(bool withVideoAds)
    {
        if (GetRewards() is { IsEmpty: false } rewards)
            ModelContext.RewardsHelper.AddReward(rewards, withVideoAds, MaterialsSourceTypeEnum.PREMIUM_CHEST);
        else
            Log.Warning($"Premium chest without loot! id:{LocationTileDefinition.IdRaw} location:{LocationModel.LocationDefinitionId.Id}");
        LocationModel.ModifyTile(LocationTileDefinition.Id, static t => t.IsClaimed = true);
        // Counted at the claim, not at the opening, and always as materials, whatever
        // GetRewardsType says.
        if (LocationTileDefinition.IsIncludedInProgress)
            LocationModel.AddChestProgress(RewardsTypeEnum.Materials);
    }

    /// <summary>
    /// Always returns false, so that a condition can log its reason and fail in one expression.
    /// </summary>
    private bool Refuse(string what)
    {
        Log.Error($"Cannot {what} premium chest! id:{LocationTileDefinition.IdRaw} location:{LocationModel.LocationDefinitionId.Id}");
        return false;
    }
}
