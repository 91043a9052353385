/*
 * Keeps the on-screen objects of a location in tables, so that they can be found by tile, asset,
 * decoration, actor, sound or cell. The internal methods and the mapper's Map fill the tables, and
 * ILocationPresentationModel reads them. Tiles and cells hold a list of objects for each key, the
 * other tables a single entry whose key cannot be added twice. LocationModel replaces the whole
 * instance in ResetPresentationModel, so a reference kept from before still shows the old objects.
 */
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

/// <summary>
/// GetActor and GetVisionMapId throw for an unknown key; the other lookups in the tables answer
/// null.
/// </summary>
public interface ILocationPresentationModel
{
    ILocationObjectBase? GetLocationObjectByAssetId(AssetId assetId);
    ILocationObjectBase? GetLocationObjectByPosition(LocationDecorationActionPosition position);
    IReadOnlyList<ILocationObjectBase>? GetLocationObjectsByTileId(TileId tileId);
    ILocationObjectBase? GetLocationObjectByDecorationId(TileId decorationId);
    ILocationActorObject GetActor(ActorId actorId);
    IReadOnlyList<ILocationObjectBase>? GetLiftableLocationObjectBases(int x, int z);
    IReadOnlyList<ILocationObjectBase> GetDraggableObjects();
    ILocationActorObject? GetPlayerActor();
    ILocationSoundObject? GetLocationSoundBySoundAssetId(SoundAssetId soundAssetId);
    int GetVisionMapCount();
    int GetVisionMapId(TileId tileId);
    LocationBehavioursMapper LocationBehavioursMapper { get; }
}

/// <summary>The things on the screen by the assets that they show. The view keeps it; a second thing for one asset is an error.</summary>
public sealed class LocationBehavioursMapper
{
    private readonly Dictionary<AssetId, ILocationObjectBase> _locationObjectsByAssetId = [];

    public void Map(AssetId assetId, ILocationObjectBase locationObject) => _locationObjectsByAssetId.Add(assetId, locationObject);

    /// <summary>
    /// Has to come before another object is mapped to the same asset. An unknown asset is ignored.
    /// </summary>
    public void Clear(AssetId assetId) => _locationObjectsByAssetId.Remove(assetId);

    public ILocationObjectBase? Get(AssetId assetId) => _locationObjectsByAssetId.GetValueOrDefault(assetId);
}

/// <summary>
/// The things of a location that are on the screen, by everything that scripts call them. Forgotten at each visit, never saved.
/// </summary>
public sealed class LocationPresentationModel(LocationModel locationModel) : ILocationPresentationModel
{
    private readonly Dictionary<TileId, ILocationObjectBase> _locationObjectsByDecorationId = [];
    private readonly Dictionary<TileId, List<ILocationObjectBase>> _locationObjectsByTileId = [];
    /// <summary>
    /// The key comes from PositionHash: x 12 and z 3 give 12 + 3 * 1000 = 3012.
    /// </summary>
    private readonly Dictionary<int, List<ILocationObjectBase>> _liftableLocationObjectsByPositionHash = [];
    /// <summary>
    /// Nothing is taken out of this list; an object stays in it as long as this model is used.
    /// </summary>
    private readonly List<ILocationObjectBase> _locationDraggableObjects = [];
    private readonly Dictionary<SoundAssetId, ILocationSoundObject> _locationSounds = [];
    private readonly Dictionary<ActorId, ILocationActorObject> _locationActorsByActorId = [];
    private readonly Dictionary<TileId, int> _visionMapTileId = [];
    private ILocationActorObject? _playerActor;

    public LocationBehavioursMapper LocationBehavioursMapper { get; } = new();

    /// <summary>The key of a cell; its own for x below 1000.</summary>
    public static int PositionHash(int x, int z) => x + z * 1000;

    public ILocationObjectBase? GetLocationObjectByAssetId(AssetId assetId) => LocationBehavioursMapper.Get(assetId);

    /// <summary>
    /// Null, not an empty list, for a tile without objects. Otherwise it is the live list, which
    /// grows when more are added.
    /// </summary>
    public IReadOnlyList<ILocationObjectBase>? GetLocationObjectsByTileId(TileId tileId) =>
        _locationObjectsByTileId.GetValueOrDefault(tileId);

    public ILocationObjectBase? GetLocationObjectByDecorationId(TileId decorationId) =>
        _locationObjectsByDecorationId.GetValueOrDefault(decorationId);

    public ILocationActorObject GetActor(ActorId actorId) => _locationActorsByActorId[actorId];

    /// <summary>
    /// Null for a cell that never had an object, but an empty list for one whose objects were all
    /// removed.
    /// </summary>
    public IReadOnlyList<ILocationObjectBase>? GetLiftableLocationObjectBases(int x, int z) =>
        _liftableLocationObjectsByPositionHash.GetValueOrDefault(PositionHash(x, z));

    /// <summary>
    /// The live list as well: adding an object while somebody enumerates it makes the enumeration
    /// throw.
    /// </summary>
    public IReadOnlyList<ILocationObjectBase> GetDraggableObjects() => _locationDraggableObjects;

    public ILocationActorObject? GetPlayerActor() => _playerActor;

    public ILocationSoundObject? GetLocationSoundBySoundAssetId(SoundAssetId soundAssetId) =>
        _locationSounds.GetValueOrDefault(soundAssetId);

    /// <summary>
    /// Counts tiles, not different ids: two tiles with the same vision id count as 2.
    /// </summary>
    public int GetVisionMapCount() => _visionMapTileId.Count;

    public int GetVisionMapId(TileId tileId) => _visionMapTileId[tileId];

    /// <summary>
    /// A tile may have several objects, of which the one added first is taken. An actor is reached
    /// through its model, not through the table here, so an unknown one gives null where GetActor
    /// would throw. The id that belongs to the type must be set.
    /// </summary>
    public ILocationObjectBase? GetLocationObjectByPosition(LocationDecorationActionPosition position) =>
        position.DecorationActionPositionType switch
        {
            DecorationActionPositionTypeEnum.TileId => GetLocationObjectsByTileId(position.TileId!)?.FirstOrDefault(),
            DecorationActionPositionTypeEnum.AssetId => GetLocationObjectByAssetId(position.AssetId!),
            DecorationActionPositionTypeEnum.ActorId => locationModel.GetActorModel(position.ActorId!)?.GetReferenceToActor(),
            _ => null,
        };

    internal void SetLocationObjectByTileId(TileId tileId, ILocationObjectBase behaviour) =>
        ListOf(_locationObjectsByTileId, tileId).Add(behaviour);

    /// <summary>
    /// Drops all objects of the tile at once, unlike the removal from a cell, which takes out one.
    /// </summary>
    internal void RemoveLocationObjectByTileId(TileId tileId) => _locationObjectsByTileId.Remove(tileId);

    internal void SetLocationObjectByDecorationId(TileId decorationId, ILocationObjectBase behaviour) =>
        _locationObjectsByDecorationId.Add(decorationId, behaviour);

    internal void RemoveLocationObjectByDecorationId(TileId decorationId) => _locationObjectsByDecorationId.Remove(decorationId);

    /// <summary>
    /// The hash must be made with PositionHash, as the lookup does. Nothing follows an object that
    /// moves: it has to be removed under the old hash and set under the new one.
    /// </summary>
    internal void SetLiftableLocationObjectsByPositionHash(int hash, ILocationObjectBase locationObject) =>
        ListOf(_liftableLocationObjectsByPositionHash, hash).Add(locationObject);

    internal void RemoveLiftableLocationObjectsByPositionHash(int hash, ILocationObjectBase locationObject) =>
        _liftableLocationObjectsByPositionHash.GetValueOrDefault(hash)?.Remove(locationObject);

    internal void SetLocationDraggableObject(ILocationObjectBase behaviour) => _locationDraggableObjects.Add(behaviour);

    /// <summary>
    /// A second object for the same sound throws, and there is no removal; only a new model starts
    /// afresh.
    /// </summary>
    internal void SetLocationSoundBySoundAssetId(SoundAssetId soundAssetId, ILocationSoundObject behaviour) =>
        _locationSounds.Add(soundAssetId, behaviour);

    internal void SetLocationActorByActorId(ActorId actorId, ILocationActorObject actor) => _locationActorsByActorId.Add(actorId, actor);

    /// <summary>
    /// Replaces an earlier player without complaint. It does not enter the actor in the table by
    /// id; SetLocationActorByActorId does that.
    /// </summary>
    internal void SetPlayerActor(ILocationActorObject actor) => _playerActor = actor;

    internal void SetVisionMap(TileId tileId, int visionId) => _visionMapTileId.Add(tileId, visionId);

    /// <summary>
    /// The assignment stores the new list and also returns it, so what the caller adds lands in the
    /// table.
    /// </summary>
    private static List<ILocationObjectBase> ListOf<T>(Dictionary<T, List<ILocationObjectBase>> lists, T key)
        where T : notnull => lists.TryGetValue(key, out var list) ? list : lists[key] = [];
}
