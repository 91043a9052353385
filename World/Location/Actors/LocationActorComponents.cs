/*
 * Two interchangeable implementations of ILocationActorComponent let callers animate an actor
 * without asking whether it has a figure. The character version passes each animation request to
 * the actor's animator under a node name from CharacterAnimationsConfig, two of them with a sound
 * at the actor's position, and stores the draggable data it is given. The empty version does
 * nothing, stores nothing and answers with neutral values.
 */
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Components;
using Quarrymoor.World.Location.Objects;
using static Quarrymoor.World.Location.Actors.CharacterAnimationsConfig;

namespace Quarrymoor.World.Location.Actors;

/// <summary>Somebody whose figure is there: plays its movements by name, and keeps what it holds.</summary>
public sealed class LocationActorComponentCharacter(LocationActorBehaviour actor)
    : LocationObjectComponentBase(actor),
        ILocationActorComponent
{
    /// <summary>
    /// While this is set, StepsAside and TurnsToUs do not count the actor as resting, even when its
    /// animator is idle, so it has to go back to null once the dragging ends.
    /// </summary>
    public LocationLockedDraggableData? DraggableData { get; private set; }

    public ActorId GetActorId() => actor.ActorId;

    public void DoAnimationIdle() => Play(IdleNodeName);

    public void DoAnimationDig()
    {
        Play(DigNodeName);
        Sound("sounds-characters/swing.asset");
    }

    public void DoAnimationInteractLever() => Play(LeverNodeName);

    public void DoAnimationInteractButton() => Play(ButtonNodeName);

    public void DoAnimationInteractDoor() => Play(DoorNodeName);

    public void DoAnimationInteractDontKnow()
    {
        Play(CannotInteractNodeName);
        Sound("sounds-ui/negative_response.asset");
    }

    public void DoAnimationDragStart() => Play(DragStartNodeName);

    public void DoAnimationDragPush() => Play(DragPushNodeName);

    public void DoAnimationDragPull() => Play(DragPullNodeName);

    public void DoAnimationClimbUp() => Play(ClimbUpNodeName);

    public void DoAnimationClimbDown() => Play(ClimbDownNodeName);

    /// <summary>
    /// Without an asset keyword the speed is 1, the same that LocationActorComponentEmpty gives.
    /// </summary>
    public float GetSpeedWalk() => actor.GetAssetKeyword()?.NpcSpeed_Walk ?? 1;

    public void SetDraggableData(LocationLockedDraggableData? draggableData) => DraggableData = draggableData;

    private void Sound(string address) =>
        LocationObjectBaseBehaviour.Context.SoundManager.PlayOneShotEmitter(address, actor.Transform.Position);

    /// <summary>
    /// Without an animator the request is dropped silently, though DoAnimationDig and
    /// DoAnimationInteractDontKnow still play their sound.
    /// </summary>
    private void Play(string name) => actor.GetAnimator()?.Play(name);
}

/// <summary>Somebody whose figure has not come yet, or never will.</summary>
public sealed class LocationActorComponentEmpty(LocationActorBehaviour actor) : LocationObjectComponentBase(actor), ILocationActorComponent
{
    public LocationLockedDraggableData? DraggableData => null;

    public ActorId? GetActorId() => null;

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

    public float GetSpeedWalk() => 1;

    /// <summary>
    /// The data is dropped and DraggableData stays null.
    /// </summary>
    public void SetDraggableData(LocationLockedDraggableData? draggableData) { }
}
