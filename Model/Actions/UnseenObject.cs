/*
 * Stands in for the visible objects of a location, so that the same actions can run where nothing
 * is drawn. One object plays the tile or actor and all its components: each component getter
 * returns the object itself, so a place or direction set through one is seen through the others.
 * It keeps only position, rotation and drag data; whether a tile can be dragged or rotated is
 * asked of the location model. Movements that would take time happen at once, and purely visible
 * effects do nothing.
 */
using System.Numerics;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>A thing or somebody where nothing is shown: it has a place and a direction, and does everything at once.</summary>
internal sealed class UnseenObject(IReadOnlyLocationModel location, object id, Vector3 position)
    : ILocationTileBase,
        ILocationActorObject,
        ILocationActorComponent,
        ISceneTransform,
        ILocationObjectComponentMovable,
        ILocationObjectComponentRotatable,
        ILocationTileComponentDiggable,
        ILocationTileComponentInteractable,
        ILocationTileComponentDraggable,
        ILocationTileComponentOpenable,
        ILocationTileComponentPickUp,
        ILocationTileComponentReadable,
        ILocationTileComponentClimbable
{
    /// <summary>
    /// Identity is heading 0, looking along z.
    /// </summary>
    private Quaternion _rotation = Quaternion.Identity;

    public Vector3 Position { get; private set; } = position;
    public ISceneTransform Transform => this;
    /// <summary>
    /// The id is either an ActorId or a TileId, and this cast throws for a tile. Ask for it only
    /// where the object is known to be somebody.
    /// </summary>
    public ActorId ActorId => (ActorId)id;
    public LocationLockedDraggableData? DraggableData { get; private set; }

    // ---- place and direction

    public void SetPosition(Vector3 position) => Position = position;

    public Vector3 GetPosition() => Position;

    public ISceneTransform GetTransform() => this;

    /// <summary>
    /// Worked out from Position at each call, so it cannot fall behind after SetPosition.
    /// </summary>
    public GridPosition GetTilePosition() => LocationModel.WorldPositionToGrid(Position);

    public void SetRotationQuaternion(Quaternion rotation) => _rotation = rotation;

    public Quaternion GetRotationQuaternion() => _rotation;

    public void SetRotationEuler(Vector3 rotationEuler) => _rotation = Turning.ToRotation(rotationEuler);

    /// <summary>
    /// Turns the forward direction by the rotation and reads its heading, so pitch and roll come
    /// back as 0: set to (30, 90, 0), it reads about (0, 90, 0). The heading lies between -180 and
    /// 180, so 270 comes back as -90.
    /// </summary>
    public Vector3 GetRotationEuler() => new(0, Turning.YawOf(Vector3.Transform(Vector3.UnitZ, _rotation)), 0);

    public void SetRotationEulerLocal(Vector3 rotationEuler) => SetRotationEuler(rotationEuler);

    public Vector3 GetRotationEulerLocal() => GetRotationEuler();

    /// <summary>
    /// Height is ignored, and looking at its own position gives heading 0.
    /// </summary>
    public void LookAt(Vector3 position) => SetRotationEuler(new(0, Turning.YawOf(position - Position), 0));

    /// <summary>
    /// Snaps to one of four sides and ignores the time: (0.4, -0.9) gives 180, (-1, 0.2) gives 270.
    /// No direction at all, (0, 0), also gives 180.
    /// </summary>
    public void SmoothRotate(float directionX, float directionZ, float timeToRotate) =>
        SetRotationEuler(new(0, Turning.SideYawOf(directionX, directionZ), 0));

    /// <summary>
    /// Takes the angles as given, without snapping to a side, and is finished when it returns.
    /// </summary>
    public void RotateTo(Vector3 rotation, float timeToRotate) => SetRotationEuler(rotation);

    // ---- who and what

    public TileId GetTileId() => (TileId)id;

    /// <summary>
    /// Answers null for an actor, where the public method of the same name throws, because somebody
    /// can be rotated without being a tile.
    /// </summary>
    TileId? ILocationObjectComponentRotatable.GetTileId() => id as TileId;

    public ActorId GetActorId() => ActorId;

    /// <summary>
    /// Needs the definitions of the location to be loaded and the object to be an actor.
    /// </summary>
    public LocationActorDefinition GetLocationActorDefinition() => location.LocationDefinitions!.GetLocationActorDefinition(ActorId);

    public void SetDraggableData(LocationLockedDraggableData? draggableData) => DraggableData = draggableData;

    /// <summary>Cells a second.</summary>
    public float GetSpeedWalk() => 1;

    public bool IsReactingToPlayerInput() => false;

    /// <summary>
    /// The session data decides, so a change in the model counts at once. An actor, or a tile
    /// without session data, is not draggable.
    /// </summary>
    public bool IsDraggable() => id is TileId tile && location.GetTileSessionData(tile)?.IsDraggable == true;

    public bool IsRotatable() => id is TileId tile && location.GetTileSessionData(tile)?.IsRotatable == true;

    public bool CanInteract() => true;

    /// <summary>
    /// Nothing is ever under way here, so whoever waits for a movement to finish can go on at once.
    /// </summary>
    public bool IsMovingByAnimation() => false;

    /// <summary>
    /// Rotations are set in a single call, so there is no moment in between to report.
    /// </summary>
    public bool GetIsRotating() => false;

    public ILocationActorComponent GetLevelComponentActor() => this;

    public ILocationObjectComponentMovable GetLevelComponentMovable() => this;

    public ILocationObjectComponentRotatable GetLevelComponentRotatable() => this;

    public ILocationTileComponentDiggable GetLevelComponentDiggable() => this;

    public ILocationTileComponentInteractable GetLevelComponentInteractable() => this;

    public ILocationTileComponentDraggable GetLevelComponentDraggable() => this;

    public ILocationTileComponentOpenable GetLevelComponentOpenable() => this;

    public ILocationTileComponentPickUp GetLevelComponentPickUp() => this;

    public ILocationTileComponentReadable GetLevelComponentReadable() => this;

    public ILocationTileComponentClimbable GetLevelComponentClimbable() => this;

    public ILocationAssetParticles? GetAssetFXParticleHandler() => null;

    /// <summary>
    /// Null means there is no part to move; the button and lever actions skip it with a null check
    /// and still send their triggers.
    /// </summary>
    public ILocationComponentInteractHandlerButton? GetInteractHandlerButton() => null;

    public ILocationComponentInteractHandlerLever? GetInteractHandlerLever() => null;

    public ILocationComponentInteractHandlerDoor? GetInteractHandlerDoor() => null;

    // ---- nobody sees it

    public void SetActive(bool isActive) { }

    public void RefreshInteractiveVisual() { }

    public void PlayAnimationSlot(int slotId, bool isInstant) { }

    public void PlayBreakableSound() { }

    public void Update() { }

    /// <summary>
    /// Unlike the overload that takes a position, this leaves the direction as it is.
    /// </summary>
    public void LookAt(ActorStateSpeech speech, bool executedByPlayer) { }

    public void SetWalkAnimationSpeed(float speed) { }

    public void DoAnimationIdle() { }

    public void DoAnimationDig() { }

    public void DoAnimationInteractLever() { }

    public void DoAnimationInteractButton() { }

    public void DoAnimationInteractDoor() { }

    public void DoAnimationInteractDontKnow() { }

    public void DoAnimationDragStart() { }

    public void DoAnimationDragPush() { }

    public void DoAnimationDragPull() { }

    public void DoAnimationClimbUp() { }

    public void DoAnimationClimbDown() { }

    /// <summary>
    /// Does not touch the stored rotation, which changes only through the setters, LookAt with a
    /// position, SmoothRotate and RotateTo.
    /// </summary>
    public void Rotate(bool isRotating) { }

    public void CreateRotationMarker() { }

    public void DestroyRotationMarker() { }

    public void CreatePermanentRotationMarker() { }

    public void DestroyPermanentRotationMarker() { }

    public void SoundStartRotation() { }

    public void SoundStopRotation() { }

    public void ShowSpendEnergyMarker(int priceEnergyAmount) { }

    public void Dig() { }

    public void UnDig() { }

    public void Interact() { }

    /// <summary>
    /// Keeps no open or closed state: the door action changes that in the model by its command, and
    /// reads it from there.
    /// </summary>
    public void Open() { }

    public void Close() { }

    public void PickUp() { }

    public void Climb() { }

    /// <summary>
    /// The place does not change here; whoever drags the object has to call SetPosition.
    /// </summary>
    public void Drag() { }

    public void CreateVisiblePath(IReadOnlyList<GridPosition> path, int interactEnergyPrice, int playerEnergy) { }

    public void ClearVisiblePaths() { }

    public void SoundStartPullDrag() { }

    public void SoundStartPushDrag() { }

    public void SoundStopDrag() { }

    public void VisionPathStep(GridPosition position, IReadOnlyList<ItemVO> price) { }
}
