namespace Quarrymoor.World.Location.Actors;

/// <summary>What people can do, by the names that their figures know.</summary>
public static class CharacterAnimationsConfig
{
    public const string IdleNodeName = "Idle",
        WalkNodeName = "Walk",
        DragStartNodeName = "DragStart",
        DragPullNodeName = "DragPull",
        DragPushNodeName = "DragPush",
        DigNodeName = "Dig",
        LeverNodeName = "Lever",
        ButtonNodeName = "Button",
        DoorNodeName = "Door",
        InteractNodeName = "Interact",
        CannotInteractNodeName = "CannotInteract",
        ClimbUpNodeName = "ClimbUp",
        ClimbDownNodeName = "ClimbDown",
        SpeedParameterName = "Speed"; // of "Walk"; at 0 it ends

    /// <summary>The part of "Dig" at which the tool comes down.</summary>
    public const float DigHits = .56f;
    public const float SpeedSlow = .5f,
        SpeedNormal = 1,
        SpeedFast = 1.5f;
}
