using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

// What the model knows of the things on the screen: it keeps and hands them out, asks them where they are, and lets its actions
// tell them what to do. What each of them can do stands in LocationCapabilities.cs.

public interface ILocationObjectBase
{
    ISceneTransform Transform { get; }
    void SetActive(bool isActive);
    ILocationObjectComponentMovable GetLevelComponentMovable();
    ILocationObjectComponentRotatable GetLevelComponentRotatable();
    ILocationAssetParticles? GetAssetFXParticleHandler();

    /// <summary>Its look follows its state again: what can be touched now says so.</summary>
    void RefreshInteractiveVisual();

    /// <summary>Kept until its shape has arrived.</summary>
    void PlayAnimationSlot(int slotId, bool isInstant);

    /// <summary>None where nothing is seen.</summary>
    ILocationMovementStack? PlayMovementStack(ActionPayloadAnimationStackHandler state) => null;

    /// <summary>Somebody who only decorates does something of their own.</summary>
    void PlayNpcAnimation(string state) { }

    /// <summary>It goes where another thing goes, as the state says; none where nothing is seen.</summary>
    ILocationAttachment? AttachTo(ISceneTransform leader, LocationDecorationActionPayloadBase state) => null;
}

/// <summary>A thing that is led by another one.</summary>
public interface ILocationAttachment
{
    /// <param name="margin">how far beside the other one</param>
    void Update(System.Numerics.Vector3 margin, float deltaTime);

    /// <summary>It stays where it is.</summary>
    void End();
}

/// <summary>A thing that is being moved by a stack of short movements.</summary>
public interface ILocationMovementStack
{
    bool IsPlaying { get; }

    /// <summary>It stays where it is.</summary>
    void End();
}

public interface ILocationTileBase : ILocationObjectBase
{
    TileId GetTileId();

    /// <summary>A tap does something now.</summary>
    bool IsReactingToPlayerInput();
    bool IsDraggable();
    bool IsRotatable();
    ILocationTileComponentDiggable GetLevelComponentDiggable();
    ILocationTileComponentInteractable GetLevelComponentInteractable();
    ILocationTileComponentDraggable GetLevelComponentDraggable();
    ILocationTileComponentOpenable GetLevelComponentOpenable();
    ILocationTileComponentPickUp GetLevelComponentPickUp();
    ILocationTileComponentReadable GetLevelComponentReadable();
    ILocationTileComponentClimbable GetLevelComponentClimbable();
    void PlayBreakableSound();
}

/// <summary>Shows over itself what its use costs.</summary>
public interface IInteractEnergyPriceTile
{
    void ForceShowEnergy(bool show);
}

public interface ILocationActorObject : ILocationObjectBase
{
    ActorId ActorId { get; }
    LocationActorDefinition GetLocationActorDefinition();
    ILocationActorComponent GetLevelComponentActor();
    void LookAt(ActorStateSpeech speech, bool executedByPlayer);
}

public interface ILocationSoundObject
{
    ISceneTransform Transform { get; }
}

/// <summary>Finds what stands at a place of a location.</summary>
public interface ISceneObjectGetterService
{
    ISceneTransform? GetSceneObject(LocationDecorationActionPosition position);
}

public static class LocationObjectExtensions
{
    public static void ApplyParticles(this ILocationObjectBase locationObject, ActionPayloadParticles payload)
    {
        if (locationObject.GetAssetFXParticleHandler() is not { } particles)
        {
            Log.Error("Cannot manipulate with particles. Particle handler is missing!");
            return;
        }
        if (!payload.LoopActive)
        {
            particles.FXStop();
            return;
        }
        particles.FXPrewarm(payload.Prewarm);
        particles.FX_SetLoopState(true);
        particles.FXStart();
    }
}
