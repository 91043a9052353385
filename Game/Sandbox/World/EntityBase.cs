using System.Numerics;
using Quarrymoor.World.Interface.Animators;

namespace Quarrymoor.Game.Sandbox.World;

/// <summary>What can be tapped in the level: the ground, somebody, or a thing that answers.</summary>
public abstract class EntityBase : ControllClass
{
    public enum EntityTypes
    {
        Player,
        NPC,
        Enemy,
        Ground,
        Environment,
    }

    public PlayerController? CurrentPlayerController { get; set; }
    public EntityTypes EntityType { get; set; }

    protected override void OnCreate() => InitEntity();

    public virtual void InitEntity() { }

    public virtual void SelectMe() => CurrentPlayerController?.AddMeToSelectedCollection(this);

    public virtual void DeselectMe() => CurrentPlayerController?.RemoveMeToSelectedCollection(this);

    public virtual void ActionMove(Vector3 WorldPosition) { }

    public virtual void ActionMove(Vector3 WorldPosition, bool Run) { }

    public virtual void ActionAttack(EntityBase TargetEntityBase) { }

    /// <summary>What a tap on it does; the number is the kind's own.</summary>
    public virtual void ActionCustom(int CustomActionID) { }

    public virtual void HitMe() { }

    public virtual void DestroyMe() { }
}

/// <summary>One can walk there.</summary>
public sealed class EntityGround : EntityBase;

/// <summary>Opens forwards and closes backwards.</summary>
public sealed class EntityDoor : EntityBase
{
    public UICustomAnimator? DoorAnimator { get; set; }
    public bool IsOpen { get; set; }

    public override void InitEntity()
    {
        if (IsOpen)
            DoorAnimator?.SetToEndState();
        else
            DoorAnimator?.SetToStarTState();
    }

    /// <param name="CustomActionID">1 opens, 0 closes, -1 does whichever it can</param>
    public override void ActionCustom(int CustomActionID)
    {
        if (DoorAnimator == null || CustomActionID is < -1 or > 1)
            return;
        bool opens = CustomActionID == -1 ? !IsOpen : CustomActionID == 1;
        if (opens == IsOpen)
            return;
        IsOpen = opens;
        if (opens)
            DoorAnimator.PlayForward();
        else
            DoorAnimator.PlayReverse();
    }
}

public sealed class EntityDestroyable : EntityBase
{
    public override void ActionCustom(int CustomActionID)
    {
        if (CustomActionID == 1)
            Host.Log.Info("I am Hit");
    }
}
