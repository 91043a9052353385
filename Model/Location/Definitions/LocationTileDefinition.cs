/*
 * Turns the stored columns of a tile into typed ids, enums, lists and payloads, and answers
 * questions about its progress, delay, loot, counter values and laser colours. Loot is gathered
 * from the location's and the game's definitions at the first call, kept, and then evaluated for
 * each player with a seed made from player and tile. Counter values use such a seed as well,
 * extended by the number of earlier draws. The laser methods read two lists in parallel, one
 * forwards and one backwards.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Kinds;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Definitions;

/// <summary>
/// A tile: its kind, its cell, what it costs and yields, who may walk over it. Texts are understood when they are first asked for;
/// lists of texts always come in ordinal order.
/// </summary>
[Table("location_tile", InLocation = true)]
public sealed partial class LocationTileDefinition : SQLiteTable
{
    /// <summary>
    /// The loot before it is drawn for a player, hence free of player ids and shared between them.
    /// </summary>
    private List<LevelItemVO>? _loot;
    /// <summary>
    /// Holds the payload in the type last read, so its type can change from one GetPayload call to
    /// another.
    /// </summary>
    private object? _payload;

    public TileId Id => field ??= new(IdRaw);
    public LocationId LocationId => field ??= new(LocationIdRaw);
    public TileTypeEnum TileType => (TileTypeEnum)TileTypeRaw;

    /// <summary>What the rules know of all tiles like this one.</summary>
    public TileKind Kind => field ??= TileKind.Of(TileType);
    public RotationSideEnum InitialRotation => InitialRotationRaw.ToRotationSideEnum();
    /// <summary>
    /// Worked out at each read; null has to be caught first, as it stands for the default and is
    /// not a name to parse.
    /// </summary>
    public VisionTypeEnum VisionType =>
        VisionTypeRaw == null ? VisionTypeEnum.fade : DefinitionUtils.ParseEnum<VisionTypeEnum>(VisionTypeRaw);
    public ArtifactPartId ArtifactPartId => field ??= new(ArtifactPartIdRaw);
    public LocationId? TargetLocationId => field ??= TargetLocationIdRaw == null ? null : new(TargetLocationIdRaw);
    public TileId? EntranceTileId => field ??= IdOf(EntranceTileIdRaw);
    public TileId? VisitTileId => field ??= IdOf(VisitTileIdRaw);
    public TileId? WaterValveTileId => field ??= IdOf(WaterValveTileIdRaw);

    /// <summary>
    /// These lists may be null where the column gives none, so readers need a fallback such as the
    /// one in CollectLoot.
    /// </summary>
    public List<int>? DefinedLoot => field ??= DefinitionUtils.ParseIntsFromJsonArray(DefinedLootRaw);
    public List<TileId>? DynamicLoot => field ??= DefinitionUtils.ParseStringIdsFromJsonArray<TileId>(DynamicLootRaw);
    public List<int>? WaterValveWalkablePositions => field ??= DefinitionUtils.ParseIntsFromJsonArray(WaterValveWalkablePositionsRaw);
    public List<float>? WaterHeights => field ??= DefinitionUtils.ParseFloatsFromJsonArray(WaterHeightsRaw);
    public List<int>? LaserFromColorIds => field ??= DefinitionUtils.ParseIntsFromJsonArray(LaserFromColorIdsRaw);
    public List<int>? LaserToColorIds => field ??= DefinitionUtils.ParseIntsFromJsonArray(LaserToColorIdsRaw);
    public List<TileId>? TileIds => field ??= DefinitionUtils.ParseStringIdsFromJsonArray<TileId>(TileIdsRaw);
    public List<string>? Tags => field ??= DefinitionUtils.ParseStringsFromJsonArray(TagsRaw);
    public List<string>? DefaultDecorationStates => field ??= DefinitionUtils.ParseStringsFromJsonArray(DefaultDecorationStatesRaw);
    public List<string>? ValidCombinations => field ??= DefinitionUtils.ParseStringsFromJsonArray(ValidCombinationsRaw);

    /// <summary>
    /// Unlike the lists above, the price lists fall back to an empty list, which is kept like a
    /// parsed one.
    /// </summary>
    public List<PriceDefinedId> DefinedPrices => field ??= Defined(DefinedPriceRaw);
    public List<PriceDefinedId> DefinedUnlockPricePrices => field ??= Defined(DefinedUnlockPriceRaw);
    public List<PriceDefinedId> DefinedUnlockRequirement => field ??= Defined(DefinedUnlockRequirementRaw);
    public List<PriceDefinedId> DefinedInteractionPrices => field ??= Defined(DefinedInteractionPriceRaw);
    public List<PriceDynamicId> DynamicPrices => field ??= Dynamic(DynamicPriceRaw);
    public List<PriceDynamicId> DynamicUnlockPricePrices => field ??= Dynamic(DynamicUnlockPriceRaw);
    public List<PriceDynamicId> DynamicUnlockRequirement => field ??= Dynamic(DynamicUnlockRequirementRaw);
    public List<PriceDynamicId> DynamicInteractionPrices => field ??= Dynamic(DynamicInteractionPriceRaw);

    public bool NeedSessionData() => TileType.NeedSessionData();

    /// <summary>Counts for how much of the location is done.</summary>
    public bool IsTileIncludedInTilesLevelProgress() => Kind.Progress == Progress.Tile && (IsIncludedInProgress || Kind is DestroyableTile);

    /// <summary>The seconds that a lever or button waits before its actions begin.</summary>
    public float GetTriggerDelay() =>
        Kind is HandledKind { IsSwitch: true } ? GetPayload<LocationTilePayloadBase>()?.TriggerDelayPayload?.Cooldown ?? 0 : 0;

    public T? GetPayload<T>()
        where T : LocationTilePayloadBase
    {
        // No text means no payload, whatever type is asked for; callers have to expect null.
        if (string.IsNullOrEmpty(Payload))
            return null;
        // Reads the JSON again unless the kept object already is a T. After a read as a derived
        // type, a request for the base type gets that same object; requests that alternate between
        // two unrelated types parse each time and return new objects.
        if (_payload is not T)
            _payload = Json.Read<T>(Payload);
        return _payload as T;
    }

    // ---- what is found and drawn

    /// <summary>The loot of the tile for this player: the same at every call, on every side. What cannot be drawn is left out.</summary>
    public List<ItemVO> GetLoot(
        string playerId,
        GameDefinitions gameDefinitions,
        LocationDefinitions locationDefinitions,
        IGameModelContext context
    )
    {
        // Neither time nor a call count enters the seed, so repeated calls draw alike, while
        // another player or tile has another seed text.
        long seed = RandomValuesUtils.Seed(playerId + IdRaw);
        var loot = new List<ItemVO>();
        // The definitions and the context matter at the first call alone; later calls reuse the
        // gathered list, whatever they pass.
        foreach (var item in _loot ??= CollectLoot(gameDefinitions, locationDefinitions, context))
        {
            if (item.GetEvaluatedItemVO(seed) is { } drawn)
                loot.Add(drawn);
            else
                Log.Warning($"Parse Error: levelItemVo {item} for tile {Id} ");
        }
        return loot;
    }

    private List<LevelItemVO> CollectLoot(
        GameDefinitions gameDefinitions,
        LocationDefinitions locationDefinitions,
        IGameModelContext context
    )
    {
        var items = new List<LevelItemVO>();
        // Location loot comes before the game's loot, and GetLoot keeps that order in its result.
        foreach (var id in DynamicLoot ?? [])
            items.AddRange(locationDefinitions.GetLocationLootDefinition(id, canBeNull: true)?.Reward?.Items ?? []);
        // Asked once for the location and then applied to each defined reward; dynamic loot does
        // not depend on it.
        bool segmented = context.UseSegmentedPricesOrLoot(locationDefinitions.GetLocationDefinition().Id, out var act);
        foreach (int id in DefinedLoot ?? [])
            items.AddRange(gameDefinitions.GetLootReward(id, segmented, act)?.Items ?? []);
        return items;
    }

    /// <param name="generated">how many values have been drawn before</param>
    public int PickRandomValueForRandomCounterTile(string playerId, int generated) =>
        RandomValuesUtils.GetRandomRange(MinValue, MaxValue, RandomValuesUtils.Seed($"{playerId}{IdRaw}{generated}"));

    // ---- laser filters: entry by entry, the first list becomes the second

    /// <summary>The colour in which a beam leaves the filter.</summary>
    public LaserColorId GetLaserToColorPair(LaserColorId fromColor)
    {
        // ANY passes through unchanged, before the lists are looked at, even if they are missing.
        if (fromColor == LaserColorId.ANY)
            return fromColor;
        // The first match wins, and an ANY entry matches every colour, so entries behind it are
        // not reached. With from [1, 2] and to [3, 4], and none of these being ANY, colour 2 is
        // found at 1 and leaves as 4.
        int at = (LaserFromColorIds ?? []).FindIndex(c => c == (int)LaserColorId.ANY || c == (int)fromColor);
        // No match gives -1 and so NONE. A missing or shorter second list gives NONE too, since
        // comparing with a null count is false.
        return at >= 0 && at < LaserToColorIds?.Count ? (LaserColorId)LaserToColorIds[at] : LaserColorId.NONE;
    }

    /// <summary>The colours that leave the filter as this one.</summary>
    public List<LaserColorId> GetLaserFromColorPairs(LaserColorId toColor)
    {
        if (toColor == LaserColorId.ANY)
            return [toColor];
        var found = new List<LaserColorId>();
        for (int i = 0; i < LaserToColorIds?.Count; i++)
        {
            // An entry that turns into ANY could yield the wanted colour from an unknown source,
            // so ANY is reported in place of its partner.
            if (LaserToColorIds[i] == (int)LaserColorId.ANY)
                found.Add(LaserColorId.ANY);
            // Several entries may lead to one colour: with from [1, 2, 5] and to [3, 3, 4], asking
            // for 3 gives [1, 2], provided that no number there is ANY. Repeats are kept.
            if (LaserToColorIds[i] == (int)toColor && i < LaserFromColorIds?.Count)
                found.Add((LaserColorId)LaserFromColorIds[i]);
        }
        // The result has at least one entry: NONE stands in where nothing leads to the colour.
        return found.Count > 0 ? found : [LaserColorId.NONE];
    }

    private static TileId? IdOf(string? id) => id == null ? null : new(id);

    private static List<PriceDefinedId> Defined(string? json) => DefinitionUtils.ParseIntIdsFromJsonArray<PriceDefinedId>(json) ?? [];

    private static List<PriceDynamicId> Dynamic(string? json) => DefinitionUtils.ParseStringIdsFromJsonArray<PriceDynamicId>(json) ?? [];
}
