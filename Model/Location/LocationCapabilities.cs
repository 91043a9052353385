using System.Numerics;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

// What a thing on the screen can do, one interface for each ability. Everything has all of them: where an ability is missing a
// second class answers no and does nothing, so that actions call without asking first.

public interface ILocationObjectComponentBase
{
    void SetPosition(Vector3 position);
    void SetRotationEuler(Vector3 rotationEuler);
    void SetRotationEulerLocal(Vector3 rotationEuler);
    void SetRotationQuaternion(Quaternion rotation);
    void LookAt(Vector3 position);
    void Update();
    Vector3 GetPosition();
    ISceneTransform GetTransform();
    GridPosition GetTilePosition();
    Vector3 GetRotationEuler();
    Vector3 GetRotationEulerLocal();
    Quaternion GetRotationQuaternion();
}

public interface ILocationObjectComponentMovable : ILocationObjectComponentBase
{
    bool IsMovingByAnimation();

    /// <summary>Above 0 it walks.</summary>
    void SetWalkAnimationSpeed(float speed);

    /// <summary>Turns towards the nearer of the four directions.</summary>
    void SmoothRotate(float directionX, float directionZ, float timeToRotate);
    void RotateTo(Vector3 rotation, float timeToRotate);
}

public interface ILocationObjectComponentRotatable : ILocationObjectComponentBase
{
    TileId? GetTileId();
    void Rotate(bool isRotating);
    bool GetIsRotating();
    void CreateRotationMarker();
    void DestroyRotationMarker();
    void CreatePermanentRotationMarker();
    void DestroyPermanentRotationMarker();
    void SoundStartRotation();
    void SoundStopRotation();
    void ShowSpendEnergyMarker(int priceEnergyAmount);
}

public interface ILocationTileComponentBase : ILocationObjectComponentBase
{
    TileId GetTileId();
}

public interface ILocationTileComponentDiggable : ILocationTileComponentBase
{
    void Dig();
    void UnDig();
}

public interface ILocationTileComponentInteractable : ILocationTileComponentBase
{
    /// <summary>Long enough since the last time.</summary>
    bool CanInteract();
    void Interact();
    ILocationComponentInteractHandlerButton? GetInteractHandlerButton();
    ILocationComponentInteractHandlerLever? GetInteractHandlerLever();
    ILocationComponentInteractHandlerDoor? GetInteractHandlerDoor();
    void ShowSpendEnergyMarker(int priceEnergyAmount);
}

public interface ILocationTileComponentClimbable : ILocationTileComponentBase
{
    void Climb();
}

public interface ILocationTileComponentDraggable : ILocationTileComponentBase
{
    void Drag();

    /// <summary>A hint on each cell that it may go to, with what that costs.</summary>
    void CreateVisiblePath(IReadOnlyList<GridPosition> path, int interactEnergyPrice, int playerEnergy);
    void ClearVisiblePaths();
    void SoundStartPullDrag();
    void SoundStartPushDrag();
    void SoundStopDrag();

    /// <summary>It has come to that cell, and this was paid for it.</summary>
    void VisionPathStep(GridPosition position, IReadOnlyList<ItemVO> price);
}

public interface ILocationTileComponentOpenable : ILocationTileComponentBase
{
    void Open();
    void Close();
}

public interface ILocationTileComponentPickUp : ILocationTileComponentBase
{
    void PickUp();
}

public interface ILocationTileComponentReadable : ILocationTileComponentBase;

/// <summary>What somebody does with arms and legs, and what they hold.</summary>
public interface ILocationActorComponent : ILocationObjectComponentBase
{
    ActorId? GetActorId();
    void DoAnimationIdle();
    void DoAnimationDig();
    void DoAnimationInteractLever();
    void DoAnimationInteractButton();
    void DoAnimationInteractDoor();
    void DoAnimationInteractDontKnow();
    void DoAnimationDragStart();
    void DoAnimationDragPush();
    void DoAnimationDragPull();
    void DoAnimationClimbUp();
    void DoAnimationClimbDown();

    /// <summary>Cells a second.</summary>
    float GetSpeedWalk();
    LocationLockedDraggableData? DraggableData { get; }
    void SetDraggableData(LocationLockedDraggableData? draggableData);
}

// ---- moving parts; instant shows the end of the movement at once, without a sound

public interface ILocationComponentInteractHandlerButton
{
    void Use(bool instantMove);
    void Block(bool instantMove);
}

public interface ILocationComponentInteractHandlerLever
{
    void Push(bool instantMove);
    void Pull(bool instantMove);
    void Block(bool instantMove);
}

public interface ILocationComponentInteractHandlerDoor
{
    void Open(bool instantMove);
    void Close(bool instantMove);
    void Block(bool instantMove);
}

/// <summary>The particles of a thing.</summary>
public interface ILocationAssetParticles
{
    void FXStart();
    void FXStop();
    void FXPrewarm(bool prewarmState);
    void FX_SetLoopState(bool isLooping);
}
