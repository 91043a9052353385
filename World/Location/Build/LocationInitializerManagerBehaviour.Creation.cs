/*
 * Builds the objects of a location from its definition rows and its session data. CreateEverything
 * sets the order: the ground that holds the rest, then actors, then assets, then children onto
 * parents, and last the saved state of decorations. Each new object is registered with the
 * presentation model through Tell or the behaviours mapper, and the later steps find it there by
 * id. Objects are initialised with OnReady, so they may still be loading when CreateEverything
 * returns. Saved states that have an end are set at once, while endless ones are started again as
 * actions.
 */
using Quarrymoor.Engine;
using Quarrymoor.Model;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Actors;
using Quarrymoor.World.Location.Effects;
using Quarrymoor.World.Location.Objects;
using Quarrymoor.World.Location.Tiles;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.World.Location;

// Rows and saved state become objects: people, things, what hangs on what, and how decorations were left. The objects stand at
// once; what is seen of them follows.
public sealed partial class LocationInitializerManagerBehaviour
{
    private LocationDefinitions Definitions => _locationModel.LocationDefinitions!;

    private void Tell(ICommandInputData registration) =>
        Context.GameModelContext.Process(registration, GameModelContext.CommandProcessorType.Client);

    /// <summary>
    /// The order matters. AssetsHolder must exist before Create adds to it, parents and children
    /// must both be mapped before Hang looks them up, and decorations must be registered before
    /// RestoreDecoration asks for them. Actors and assets are each guarded on their own, under a
    /// name that tells which one it was.
    /// </summary>
    private void CreateEverything()
    {
        Tell(new PresentationBeginInput(_locationId!));
        AssetsHolder = CreateGround();
        Guarded("its common ground", () => AssetsHolder.Get<ICommonGround>()?.Gather());
        foreach (var record in _locationModel.SessionData.Actors ?? [])
            Guarded($"the actor {record.LocationActorDefinitionId.Id}", () => CreateActor(record));
        var rows = Definitions.GetLocationAssetDefinitions();
        // Rows with an actor are left out here because CreateActor looks up its own row by the
        // actor's id.
        foreach (var row in rows)
            if (row.ActorId is null)
                Guarded($"the asset {row.IdRaw}", () => CreateAsset(row));
        // Hanging needs a pass of its own: a child's row may come before its parent's, and both
        // have to be mapped by then.
        foreach (var row in rows)
            if (row.ParentAssetId is { } parent)
                Hang(row.Id, parent);
        // Done after the hanging, so that a local rotation is set on a thing that already has its
        // parent.
        foreach (var record in _locationModel.SessionData.Tiles ?? [])
            Guarded($"the decoration state of {record.TileDefinitionId.Id}", () => RestoreDecoration(record));
    }

    /// <summary>The common ground of the package that most things come from: there its cells join.</summary>
    private SceneObject CreateGround()
    {
        // One entry for each asset row, so the package is chosen by how many rows use it, not by
        // how many different assets it has. With five rows from "a" and three from "b", the
        // address becomes "a/land". Rows without a package do not count.
        var packages = Definitions
            .GetLocationAssetDefinitions()
            .Select(a => a.GetAssetDefinitionCombined(Context.GameModelContext.Definitions)?.ThemePackage);
        string? package = packages.Where(static p => p != null).GroupBy(static p => p).MaxBy(static g => g.Count())?.Key;
        string address = $"{package}/land";
        // If there is no such template, or it yields no object, a plain object takes its place, so
        // AssetsHolder is set either way and the assets can still be added.
        return (Host.Get<Assets>().Exists<Template>(address) ? Host.Get<LocationObjectFactory>().Instantiate(address, Object) : null)
            ?? Object.Add("Assets");
    }

    // ---- people

    private void CreateActor(ActorSessionData record)
    {
        var id = record.LocationActorDefinitionId;
        // An actor whose current tile is not defined is logged and left out; the others are still
        // created.
        if (Definitions.GetLocationTileDefinition(record.CurrentActiveTileDefinitionId) is not { } tile)
        {
            Log.Error($"Error: tile '{record.CurrentActiveTileDefinitionId.Id}' is not in location definitions! Cannot spawn actor!");
            return;
        }
        bool isPlayer = Definitions.GetLocationActorDefinition(id).Type == ActorTypeEnum.Player;
        // This stays null for an actor without a row. A player then gets a row made up from the
        // tile and the common theme, while other actors are initialised with null. The decoration
        // below is taken from the real row alone.
        var row = Definitions.GetLocationAssetDefinitionByActorId(id);
        var actor = Create(new LocationActorBehaviour(), isActive: true);
        record.ReferenceToActorInstance = actor;
        // Await comes before Init, because Init receives OnReady: should it answer at once, the
        // actor is already being waited for.
        Await(actor);
        actor.Init(
            _locationModel,
            isPlayer ? row ?? LocationAssetDefinition.OfPlayer(tile, new(Constants.COMMON_THEME_ID, Constants.ASSET_ID_PLAYER)) : row,
            id,
            OnReady
        );
        if (row?.DecorationTileId is { } decoration)
            Tell(new PresentationSetLocationObjectByDecorationIdInput(_locationId, decoration, actor));
        if (isPlayer)
            WelcomePlayer(actor);
        Tell(new PresentationSetLocationActorByActorIdInput(_locationId, id, actor));
        // Switched off last, after the actor has been initialised and registered, so that it can
        // still be found by its id.
        if (!record.Active)
            actor.SetActive(false);
    }

    /// <summary>
    /// Who comes through an entrance walks in from there as soon as the location begins. Behind a gate that is shut they stand already.
    /// </summary>
    private void WelcomePlayer(LocationActorBehaviour player)
    {
        // Registers the player, puts the camera on them and, if they came through a known
        // entrance, fills the player's queue. The order in the queue is the order of play: trigger
        // areas, waiting until the player is available, the walk if there is one, then the actions
        // of the entrance.
        Tell(new PresentationSetLocationPlayerActorInput(_locationId, player));
        LocationCamera.Position = player.Transform.Position;
        if (
            Context.GameModelContext.PlayerModelReadOnly.EntranceId is not { } entranceId
            || Definitions.GetLocationTileDefinition(entranceId) is not { } entrance
        )
            return;
        // An entrance without a visit tile has its own cell as goal. Door and goal are then equal,
        // and the walk is left out.
        GridPosition door = _locationModel.GetPositionGrid(entranceId),
            goal = entrance.VisitTileId is { } visit ? _locationModel.GetPositionGrid(visit) : door;
        var (parameters, model) = (ActionParameters, player.GetActorModel());
        model.ResetTriggerAreas();
        Queue(new ActorActionUpdateTriggerAreas(parameters, model, player.LocationObjectComponentMovable));
        Queue(new LocationActionWaitPlayerCharacterAvailable(parameters));
        if (
            door != goal
            && _locationModel.IsPath(player.GetActorModel().SessionData.LocationActorDefinitionId, door, ignoreLastCostOfLastTile: true)
        )
        {
            // The camera waits where the walk ends, and only the player is put back to the door.
            // With the door at (3, 0) and the goal at (3, 2), the camera looks at (3, 2) while the
            // player walks in from (3, 0).
            LocationCamera.Position = LocationModel.GridPositionToWorld(goal);
            player.Transform.Position = LocationModel.GridPositionToWorld(door);
            Queue(
                new ActorActionMove(
                    parameters,
                    model,
                    player.LocationActorComponent,
                    player.LocationObjectComponentMovable,
                    goal,
                    ActorActionMove.InteractionAtTheEnd.No,
                    wasExecutedFromAction: true,
                    isLockControl: true
                )
            );
        }
        // Queued with or without a walk, and behind it if there is one, so the entrance's actions
        // begin after the arrival.
        Queue(new LocationActionTriggerEntranceEnterActions(parameters, entranceId));
        void Queue(ActionBase action) => QueueManager.PlayerActionQueue.AddToActionQueue(action);
    }

    // ---- things

    private void CreateAsset(LocationAssetDefinition row)
    {
        LocationObjectBaseBehaviour thing;
        // A row without a tile is mere scenery: it has no tile record and no place under a
        // position hash, and is initialised as walkable.
        if (row.TileId is not { } tileId)
        {
            thing = Create(new LocationAssetBehaviour(), isActive: true);
            Register(row, thing);
            Await(thing);
            thing.Init(_locationModel, row, isTileTypeWalkable: true, OnReady);
            return;
        }
        // A row that names an undefined tile creates nothing. Hang will then report it if it
        // should have had a parent or a child.
        if (Definitions.GetLocationTileDefinition(tileId) is not { } tile)
            return;
        if (TileViews.Create(tile.TileType) is not { } view)
        {
            Log.Error($"Missing type: {(int)tile.TileType}");
            return;
        }
        var record = _locationModel.GetTileSessionData(tileId);
        // Without a saved record the thing starts active. With one, the tile's kind decides
        // whether it is already gone; a thing that is gone is still created and registered, but
        // inactive.
        thing = Create(view, isActive: record == null || !tile.Kind.IsGone(record));
        // A draggable thing is registered as such and not under a position hash, which is taken
        // from the row's fixed place. Other things get a hash unless their row ignores the grid
        // height.
        if (tile.Draggable || tile.TileType == TileTypeEnum.Draggable)
            Tell(new PresentationSetLocationDraggableObjectInput(_locationId, thing));
        else if (!row.IgnoreGridHeight)
            Tell(new PresentationSetLiftableLocationObjectsByPositionInput(_locationId, HashOf(row), thing));
        Tell(new PresentationSetLocationObjectByTileIdInput(_locationId, tileId, thing));
        if (record != null)
            record.ReferenceToTile = view;
        // Mapped before Init, as with things without a tile, so that it can be found by its row's
        // id from then on.
        Register(row, thing);
        Await(thing);
        thing.Init(_locationModel, row, tile.TileType == TileTypeEnum.Walkable, OnReady);
    }

    /// <summary>
    /// Maps the thing by its row's id, which Hang uses, and by its decoration id, which
    /// RestoreDecoration uses. The second happens only if the decoration has a session record; that
    /// record also receives the place and rotation from the row, before any saved state is applied.
    /// </summary>
    private void Register(LocationAssetDefinition row, LocationObjectBaseBehaviour thing)
    {
        _locationModel.LocationPresentationModel.LocationBehavioursMapper.Map(row.Id, thing);
        if (row.DecorationTileId is not { } decoration || _locationModel.GetTileSessionData(decoration) is not { } record)
            return;
        record.AssetDefinitionPosition_RUNTIME = new(row.x, row.y, row.z);
        record.AssetDefinitionRotation_RUNTIME = new(row.RotationX, row.RotationY, row.RotationZ);
        Tell(new PresentationSetLocationObjectByDecorationIdInput(_locationId, decoration, thing));
    }

    /// <summary>
    /// The height is left out, so things above each other in one cell share a hash. Adding and
    /// removing must both use this method, or a removed thing would stay listed under its old hash.
    /// </summary>
    private static int HashOf(LocationAssetDefinition row)
    {
        var (x, z) = Space.Cell(new(row.x, 0, row.z));
        return LocationPresentationModel.PositionHash(x, z);
    }

    /// <summary>
    /// Music has one behaviour for the whole location, so rows of that type are skipped below. A
    /// row without a payload fails the pattern too and makes no sound object.
    /// </summary>
    private void CreateSounds()
    {
        _music = Object.Add("Music").Add<LocationMusicBehaviour>(m => m.SetData(_locationModel));
        foreach (var row in Definitions.GetLocationSoundDefinitions())
            if (row.GetPayload() is { SoundType: not SoundTypeEnum.Music })
                Tell(
                    new PresentationSetLocationSoundBySoundAssetIdInput(
                        _locationId,
                        row.SoundId,
                        Object.Add($"Sound_{row.IdRaw}").Add<LocationSoundBehaviour>(s => s.SetData(_locationModel, row))
                    )
                );
    }

    private T Create<T>(T behaviour, bool isActive)
        where T : LocationObjectBaseBehaviour
    {
        // The object's activity is set before the behaviour joins it, and the behaviour is then
        // told the same, so both agree from the start.
        AssetsHolder.Add("Asset", o =>
        {
            o.Active = isActive;
            o.Add(behaviour);
            behaviour.SetActive(isActive);
        });
        return behaviour;
    }

    /// <summary>Either of the two may have been left out a step earlier: then the other stays where it is.</summary>
    private void Hang(AssetId childId, AssetId parentId)
    {
        var objects = _locationModel.LocationPresentationModel.LocationBehavioursMapper;
        if (objects.Get(childId) is not LocationObjectBaseBehaviour child)
            Log.Warning($"Asset behaviour {childId.Id} not instantiated.");
        else if (objects.Get(parentId) is not LocationObjectBaseBehaviour parent)
            Log.Warning($"Asset behaviour {parentId.Id} not instantiated.");
        else
            parent.AddToAssetHolder(child);
    }

    // ---- how decorations were left

    private void RestoreDecoration(TileSessionData record)
    {
        // Puts a decoration back as it was left. Later steps win over earlier ones: a position
        // from the transform payload is replaced if a finished movement is also recorded. Records
        // without a registered object are passed over.
        if (_locationModel.LocationPresentationModel.GetLocationObjectByDecorationId(record.TileDefinitionId) is not { } thing)
            return;
        if (record.IsAssetHidden)
            thing.SetActive(false);
        foreach (int slot in record.GetDecorationPayload().AnimationSlots)
            thing.PlayAnimationSlot(slot, isInstant: true);
        if (record.GetDecorationPayload().TransformPayload is { } place)
        {
            if (place.IsPosition)
                thing.GetLevelComponentMovable().SetPosition(place.Position);
            if (place.IsRotation)
                thing.GetLevelComponentMovable().SetRotationEuler(place.Rotation);
        }
        if (StateOf(record.RotationStateId, "a turn") is { } turn)
            RestoreRotation(record, thing, turn);
        if (StateOf(record.PositionStateId, "a movement") is { } move)
            RestorePosition(record, thing, move);
        // These two need no check of their kind here: BeginAgain chooses the action by the payload
        // and logs a warning for a kind it does not know.
        if (!string.IsNullOrEmpty(record.RotationWithTargetStateId))
            BeginAgain(record, record.RotationWithTargetStateId);
        if (!string.IsNullOrEmpty(record.FollowTargetStateId))
            BeginAgain(record, record.FollowTargetStateId);
        // Only an endless stack is begun again; one that ends is not replayed.
        if (
            StateOf(record.AnimationStackHandlerStateId, "a movement in layers") is ActionPayloadAnimationStackHandler
            {
                IsInfiniteLoop: true
            }
        )
            BeginAgain(record, record.AnimationStackHandlerStateId!);
    }

    /// <summary>
    /// Null stands for both no state and one that cannot be read, so callers skip either. The
    /// second is logged, with the given words for what was expected. Other exceptions than the
    /// three named pass on to the caller.
    /// </summary>
    private LocationDecorationActionPayloadBase? StateOf(string? stateId, string what)
    {
        if (string.IsNullOrEmpty(stateId))
            return null;
        try
        {
            return Definitions.GetLocationDecorationStateDefinition(stateId).PayloadDeserialized;
        }
        catch (Exception e) when (e is KeyNotFoundException or ArgumentException or System.Text.Json.JsonException)
        {
            Log.Error($"Nobody can read {stateId} as {what}: {e.Message}", "Location");
            return null;
        }
    }

    private void RestoreRotation(TileSessionData record, ILocationObjectBase thing, LocationDecorationActionPayloadBase state)
    {
        if (state is not ActionPayloadRotate turn)
        {
            Log.Error($"{record.RotationStateId} turns nothing: it is a {state.ActionTypeEnum}.", "Location");
            return;
        }
        // A turn that repeats has no final angle to set, so it is started again instead.
        if (turn.RepeatTypeEnum != DecorationActionRepeatTypeEnum.None)
        {
            BeginAgain(record, record.RotationStateId!);
            return;
        }
        // The end is worked out from the decoration's rotation in the model, not from what the
        // object shows now. It is then set in the space the payload asks for.
        var end = turn.GetFinalRotation(record.GetModelDecorationRotation(), (LocationModel)_locationModel, applyIsAxisXYZ: true);
        if (turn.IsWorldSpace)
            thing.GetLevelComponentMovable().SetRotationEuler(end);
        else
            thing.GetLevelComponentMovable().SetRotationEulerLocal(end);
    }

    private void RestorePosition(TileSessionData record, ILocationObjectBase thing, LocationDecorationActionPayloadBase state)
    {
        // Null means that the state is no movement at all, which is different from None, a
        // movement that runs once. The first is logged, the second is put straight at its end, and
        // the rest begin again.
        var repeats = state switch
        {
            ActionPayloadMove m => m.RepeatTypeEnum,
            ActionPayloadMovePath p => p.RepeatTypeEnum,
            _ => (DecorationActionRepeatTypeEnum?)null,
        };
        if (repeats == null)
            Log.Error($"{record.PositionStateId} moves nothing: it is a {state.ActionTypeEnum}.", "Location");
        else if (repeats != DecorationActionRepeatTypeEnum.None)
            BeginAgain(record, record.PositionStateId!);
        else
            thing
                .GetLevelComponentMovable()
                .SetPosition(
                    ((LocationModel)_locationModel).GetPositionFromDecorationState(
                        record.PositionStateId!,
                        record.GetModelDecorationPosition()
                    )
                );
    }

    /// <summary>What never ends goes on when somebody comes back.</summary>
    private void BeginAgain(TileSessionData record, string stateId)
    {
        var state = Definitions.GetLocationDecorationStateDefinition(stateId).PayloadDeserialized;
        // The caller must have found the decoration already, as RestoreDecoration does in its
        // first step; hence no null check.
        var thing = _locationModel.LocationPresentationModel.GetLocationObjectByDecorationId(record.TileDefinitionId)!;
        // The payload's type chooses the action. Moves, paths and turns share one, as do following
        // and syncing with a target; a new endless kind needs a case here, or it ends in the
        // warning below.
        ActionBase? action = state switch
        {
            ActionPayloadMove or ActionPayloadMovePath or ActionPayloadRotate => new LocationActionDecorationMotion(
                new(_stage, _locationModel),
                thing,
                record,
                state
            ),
            ActionPayloadAnimationStackHandler stack => new LocationActionDecorationAnimationStackHandler(
                new(_stage, _locationModel),
                thing,
                record,
                stack
            ),
            ActionPayloadFollowTarget or ActionPayloadSyncTransformWithTarget => new LocationActionDecorationAttached(
                new(_stage, _locationModel),
                thing,
                record,
                state
            ),
            _ => null,
        };
        if (action != null)
            QueueManager.Begin([action]);
        else
            Log.Warning(
                $"{stateId} of {record.TileDefinitionId.Id} stands still: the game cannot do that with decorations yet.",
                "Location"
            );
    }
}
