/*
 * Describes what a decoration state does, with a class for each kind, and works out where
 * movements and turns end. Read is the way in: it learns the kind from the text, then reads the
 * same text again as the matching class. An end may build on the state before, so GetFinalPosition
 * and GetFinalRotation are handed that earlier result, and callers must go through the states in
 * order. World positions and counters come from services passed in with each call. The light and
 * pathway interfaces give states and standing assets one shape.
 */
using System.Numerics;
using System.Text.Json.Serialization;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Payloads;

// What a decoration state does to a thing of the location. The number of the kind is stored in ActionType.

public enum DecorationActionTypeEnum
{
    /// <summary>
    /// The numbers are stored and must not move. This one is 0, so a text without an ActionType is
    /// read as a move.
    /// </summary>
    Move,
    MoveWithPath,
    Rotate,
    /// <summary>
    /// 3 has no member, and Read throws for it. The rest count on from 4, up to 21 for
    /// AnimationStackHandler. A new kind goes at the end and needs an arm in Read.
    /// </summary>
    UnlitOverride = 4,
    CameraFocus,
    CameraShake,
    CameraFade,
    CameraFov,
    CameraTilt,
    CinematicStart,
    CinematicEnd,
    Animation,
    Pathway,
    StaticLight,
    CameraFocusReturnToNormal,
    Sequence,
    Particles,
    BillboardLight,
    FollowTarget,
    SyncTransformWithTarget,
    AnimationStackHandler,
}

public enum DecorationActionRepeatTypeEnum
{
    None,
    Loop,
    PingPong,
}

public enum DecorationActionRotationDirectionEnum
{
    /// <summary>
    /// ActionPayloadRotate casts its raw number to this; the two kinds of move hold theirs only as
    /// a number.
    /// </summary>
    Default,
    Shortest,
    Increment,
    Decrement,
    Quaternion,
}

/// <summary>
/// The common head of the decoration records. It is also read on its own, just to learn the kind of
/// a text.
/// </summary>
public class LocationDecorationActionPayloadBase
{
    public int DataVersion { get; set; }
    public int ActionType { get; set; }
    public DecorationActionTypeEnum ActionTypeEnum => (DecorationActionTypeEnum)ActionType;

    /// <summary>Reads the record that belongs to the kind which the text names.</summary>
    public static LocationDecorationActionPayloadBase Read(string json)
    {
        // First pass, for the kind alone. The ! checks nothing at run time: a text that reads as
        // null ends here in a NullReferenceException.
        var type = Json.Read<LocationDecorationActionPayloadBase>(json)!.ActionTypeEnum;
        // Second pass, with the class that has the fields of the kind: 17 gives an
        // ActionPayloadParticles. A number without an arm throws, so no caller gets a bare base
        // object that has lost its details.
        return type switch
        {
            DecorationActionTypeEnum.Move => Json.Read<ActionPayloadMove>(json)!,
            DecorationActionTypeEnum.MoveWithPath => Json.Read<ActionPayloadMovePath>(json)!,
            DecorationActionTypeEnum.Rotate => Json.Read<ActionPayloadRotate>(json)!,
            DecorationActionTypeEnum.UnlitOverride => Json.Read<ActionPayloadUnlit>(json)!,
            DecorationActionTypeEnum.CameraFocus => Json.Read<ActionPayloadCameraFocus>(json)!,
            DecorationActionTypeEnum.CameraShake => Json.Read<ActionPayloadCameraShake>(json)!,
            DecorationActionTypeEnum.CameraFade => Json.Read<ActionPayloadCameraFade>(json)!,
            DecorationActionTypeEnum.CameraFov => Json.Read<ActionPayloadCameraFov>(json)!,
            DecorationActionTypeEnum.CameraTilt => Json.Read<ActionPayloadCameraTilt>(json)!,
            DecorationActionTypeEnum.CinematicStart => Json.Read<ActionPayloadCinematicStart>(json)!,
            DecorationActionTypeEnum.CinematicEnd => Json.Read<ActionPayloadCinematicEnd>(json)!,
            DecorationActionTypeEnum.Animation => Json.Read<ActionPayloadAnimation>(json)!,
            DecorationActionTypeEnum.Pathway => Json.Read<ActionPayloadPathway>(json)!,
            DecorationActionTypeEnum.StaticLight => Json.Read<ActionPayloadStaticLight>(json)!,
            DecorationActionTypeEnum.CameraFocusReturnToNormal => Json.Read<ActionPayloadCameraFocusReturnToNormal>(json)!,
            DecorationActionTypeEnum.Sequence => Json.Read<ActionPayloadSequence>(json)!,
            DecorationActionTypeEnum.Particles => Json.Read<ActionPayloadParticles>(json)!,
            DecorationActionTypeEnum.BillboardLight => Json.Read<ActionPayloadBillboardLight>(json)!,
            DecorationActionTypeEnum.FollowTarget => Json.Read<ActionPayloadFollowTarget>(json)!,
            DecorationActionTypeEnum.SyncTransformWithTarget => Json.Read<ActionPayloadSyncTransformWithTarget>(json)!,
            DecorationActionTypeEnum.AnimationStackHandler => Json.Read<ActionPayloadAnimationStackHandler>(json)!,
            _ => throw new ArgumentOutOfRangeException(nameof(json), type, "No decoration state is of that kind."),
        };
    }
}

// ---- movement

/// <summary>Takes a thing somewhere else.</summary>
public interface IMovementPayload
{
    /// <summary>A state that turns the thing when it has arrived.</summary>
    string? FinalRotationState { get; }
}

public sealed class ActionPayloadMove : LocationDecorationActionPayloadBase, IMovementPayload
{
    /// <summary>Counted from where the state before it ended.</summary>
    public bool IsRelative { get; set; }
    public bool IsSpeed { get; set; }
    public float Speed { get; set; }
    public float Time { get; set; }
    public LocationDecorationActionPosition? FinalPosition { get; set; }
    public bool IsLookAtDestination { get; set; }
    public bool IsLookAtOnlyAxisY { get; set; }
    /// <summary>
    /// EaseType and RepeatType are raw numbers although their names do not end in Raw; EaseTypeEnum
    /// and RepeatTypeEnum are the typed views.
    /// </summary>
    public int EaseType { get; set; }
    public int RepeatType { get; set; }
    public bool IsRepeat { get; set; }
    public int RepeatCount { get; set; }
    public LocationDecorationActionPosition? RepeatStartPosition { get; set; }
    public string? FinalRotationState { get; set; }
    public bool IsUseIntCounters { get; set; }
    public bool UseIntCountersRelative { get; set; }
    /// <summary>
    /// Each names the counter for one axis. Null leaves that axis as FinalPosition has it, and none
    /// is read unless IsUseIntCounters is set.
    /// </summary>
    public LocationDecorationActionPosition? UseIntCountersX { get; set; }
    public LocationDecorationActionPosition? UseIntCountersY { get; set; }
    public LocationDecorationActionPosition? UseIntCountersZ { get; set; }
    public float DelayBeforeStart { get; set; }
    public int RotationDirectionRaw { get; set; }

    public EaseTypeEnum EaseTypeEnum => (EaseTypeEnum)EaseType;
    public DecorationActionRepeatTypeEnum RepeatTypeEnum => (DecorationActionRepeatTypeEnum)RepeatType;

    /// <summary>
    /// The two relative flags are independent: UseIntCountersRelative adds a counter to the
    /// position, IsRelative adds the previous end to the result. Take a position of (1, 0, 2), a
    /// counter of 5 for X and a previous end of (10, 0, 0). With both flags X is 1 + 5 + 10 = 16;
    /// with IsRelative alone the counter replaces the 1 and X is 15; with neither it is 5.
    /// </summary>
    public Vector3 GetFinalPosition(
        Vector3 finalPositionOfPreviousState,
        IWorldPositionGetterService worldPositions,
        IIntCounterValueGetterService counters
    )
    {
        // A missing FinalPosition is passed on as an empty one, so the service decides where that
        // lies.
        var position = worldPositions.GetPositionWorld(FinalPosition ?? new());
        if (IsUseIntCounters)
            position = IntCounters.Apply(position, UseIntCountersRelative, counters, UseIntCountersX, UseIntCountersY, UseIntCountersZ);
        // Has to follow the counters: one that replaces its axis would wipe out an offset added
        // earlier.
        return IsRelative ? position + finalPositionOfPreviousState : position;
    }
}

/// <summary>Counters of a location that stand for single axes.</summary>
internal static class IntCounters
{
    /// <summary>
    /// Expects three axes in the order X, Y, Z, as the loop reads up to index 2; single ones may be
    /// null. Vector3 is a value type, so the caller's vector stays as it was and only the returned
    /// one has the counters.
    /// </summary>
    public static Vector3 Apply(
        Vector3 value,
        bool relative,
        IIntCounterValueGetterService counters,
        params ReadOnlySpan<LocationDecorationActionPosition?> axes
    )
    {
        // With (1, 2, 3) and a counter of 5 for Y alone, the result is (1, 7, 3) if relative and
        // (1, 5, 3) if not.
        for (int i = 0; i < 3; i++)
            if (axes[i] is { } axis)
                value[i] = counters.GetIntCounterValue(axis) + (relative ? value[i] : 0);
        return value;
    }
}

public sealed class ActionPayloadMovePath : LocationDecorationActionPayloadBase, IMovementPayload
{
    public sealed class MovePathNode
    {
        public bool IsRelative { get; set; }
        public bool IsSpeed { get; set; }
        public float Speed { get; set; }
        public float Time { get; set; }
        public float DelayBeforeStart { get; set; }
        public bool IsLookAtDestination { get; set; }
        public bool IsLookAtOnlyAxisY { get; set; }
        public int EaseType { get; set; }
        public LocationDecorationActionPosition? Position { get; set; }
        public EaseTypeEnum EaseTypeEnum => (EaseTypeEnum)EaseType;

        /// <summary>
        /// A relative node counts from the position passed in, which must be the end of the node
        /// before it, or of the previous state for the first node. The node does not know its own
        /// place in the path.
        /// </summary>
        public Vector3 GetFinalPosition(Vector3 finalPositionOfPreviousState, IWorldPositionGetterService worldPositions) =>
            worldPositions.GetPositionWorld(Position ?? new()) + (IsRelative ? finalPositionOfPreviousState : Vector3.Zero);
    }

    /// <summary>
    /// The order matters, since a relative node builds on the one before it.
    /// </summary>
    public MovePathNode[] MovePath { get; set; } = [];
    public int RepeatType { get; set; }
    public bool IsRepeat { get; set; }
    public int RepeatCount { get; set; }
    public string? FinalRotationState { get; set; }
    public float DelayBeforeStart { get; set; }

    /// <summary>One movement with the values below; else each node has its own.</summary>
    public bool IsGlobalValues { get; set; }
    public bool IsSpeed { get; set; }
    public float Speed { get; set; }
    public float Time { get; set; }
    public int EaseType { get; set; }
    public int RotationDirectionRaw { get; set; }

    public DecorationActionRepeatTypeEnum RepeatTypeEnum => (DecorationActionRepeatTypeEnum)RepeatType;
    public EaseTypeEnum EaseTypeEnum => (EaseTypeEnum)EaseType;

    /// <summary>
    /// True only if the whole path hangs on the previous state; a single absolute node cuts that
    /// link, because everything before it drops out of the end. The length is tested first because
    /// TrueForAll also holds for an empty array.
    /// </summary>
    public bool IsRelative() => MovePath.Length > 0 && Array.TrueForAll(MovePath, n => n.IsRelative);

    /// <summary>
    /// The path ends where its last node does. An empty path has no such node and MovePath[^1]
    /// throws, so there must be at least one.
    /// </summary>
    public Vector3 GetFinalPosition(Vector3 finalPositionOfPreviousState, IWorldPositionGetterService worldPositions) =>
        GetFinalPositionForNode(MovePath[^1], finalPositionOfPreviousState, worldPositions);

    /// <summary>
    /// Walks the path from its start, each result being the base of the next node. From (10, 0, 0),
    /// a relative (1, 0, 0), an absolute (5, 0, 0) and a relative (2, 0, 0) give X as 11, 5 and 7.
    /// A node that is not in the path never stops the walk, so the end of the path is returned; an
    /// empty path returns the position passed in.
    /// </summary>
    public Vector3 GetFinalPositionForNode(
        MovePathNode movePathNode,
        Vector3 finalPositionOfPreviousState,
        IWorldPositionGetterService worldPositions
    )
    {
        foreach (var node in MovePath)
        {
            finalPositionOfPreviousState = node.GetFinalPosition(finalPositionOfPreviousState, worldPositions);
            // Compares references, as MovePathNode defines no equality, so two nodes with the same
            // values stay distinct. The test follows the step, which means the node asked for is
            // included.
            if (node == movePathNode)
                break;
        }
        return finalPositionOfPreviousState;
    }
}

public sealed class ActionPayloadRotate : LocationDecorationActionPayloadBase
{
    public bool IsRelative { get; set; }
    public bool IsSpeed { get; set; }
    public float Speed { get; set; }
    public float Time { get; set; }
    public Vector3 FinalRotation { get; set; }
    public bool IsWorldSpace { get; set; }
    /// <summary>
    /// The axis flags start as false. If GetFinalRotation is told to apply them and none is set, it
    /// returns the previous rotation unchanged.
    /// </summary>
    public bool IsAxisX { get; set; }
    public bool IsAxisY { get; set; }
    public bool IsAxisZ { get; set; }
    public int RotationDirectionRaw { get; set; }
    public int EaseType { get; set; }
    public int RepeatType { get; set; }
    public bool IsRepeat { get; set; }
    public int RepeatCount { get; set; }
    public Vector3 RotationAtRepeatStart { get; set; }
    /// <summary>
    /// Puts a fixed (0, 180, 0) in place of FinalRotation, which is then not read.
    /// </summary>
    public bool RotateToCamera { get; set; }
    public bool IsUseIntCounters { get; set; }
    public bool UseIntCountersRelative { get; set; }
    public LocationDecorationActionPosition? UseIntCountersX { get; set; }
    public LocationDecorationActionPosition? UseIntCountersY { get; set; }
    public LocationDecorationActionPosition? UseIntCountersZ { get; set; }
    public float DelayBeforeStart { get; set; }

    public DecorationActionRotationDirectionEnum RotationDirection => (DecorationActionRotationDirectionEnum)RotationDirectionRaw;
    public EaseTypeEnum EaseTypeEnum => (EaseTypeEnum)EaseType;
    public DecorationActionRepeatTypeEnum RepeatTypeEnum => (DecorationActionRepeatTypeEnum)RepeatType;

    /// <summary>Where it ends depends on where it began, so that is kept.</summary>
    public bool IsCurrentRotationNeededToSave => IsRelative || !IsAxisX || !IsAxisY || !IsAxisZ;

    /// <summary>
    /// Picks the base rotation, applies counters, adds the previous rotation if relative, and last
    /// of all masks the axes. From (10, 20, 30), a relative (5, 90, 0) gives (15, 110, 30); with
    /// applyIsAxisXYZ and only IsAxisY set it gives (10, 110, 30). Angles are not wrapped, so
    /// relative turns can add up beyond 360.
    /// </summary>
    public Vector3 GetFinalRotation(Vector3 finalRotationOfPreviousState, IIntCounterValueGetterService counters, bool applyIsAxisXYZ)
    {
        var rotation = RotateToCamera ? new(0, 180, 0) : FinalRotation;
        // Applies to the turn to the camera as well: a relative counter of 5 for Y makes 185 of
        // its 180.
        if (IsUseIntCounters)
            rotation = IntCounters.Apply(rotation, UseIntCountersRelative, counters, UseIntCountersX, UseIntCountersY, UseIntCountersZ);
        if (IsRelative)
            rotation += finalRotationOfPreviousState;
        if (!applyIsAxisXYZ)
            return rotation;
        // An axis without its flag goes back to the previous angle, even if a counter or the
        // relative sum has changed it.
        return new(
            IsAxisX ? rotation.X : finalRotationOfPreviousState.X,
            IsAxisY ? rotation.Y : finalRotationOfPreviousState.Y,
            IsAxisZ ? rotation.Z : finalRotationOfPreviousState.Z
        );
    }
}

public sealed class ActionPayloadFollowTarget : LocationDecorationActionPayloadBase
{
    public enum StopFollowTypeEnum
    {
        /// <summary>
        /// Being 0, this is also what an unset StopFollowTypeRaw gives.
        /// </summary>
        Remain,
        InitialPosition,
        CustomPosition,
    }

    public LocationDecorationActionPosition? TargetToFollow { get; set; }
    public int Speed { get; set; }
    public int EaseTypeRaw { get; set; }
    public Vector3 PositionMargin { get; set; }
    /// <summary>
    /// Counters are named by tile id here, but by LocationDecorationActionPosition in moves and
    /// turns.
    /// </summary>
    public TileId? UseIntCountersX { get; set; }
    public TileId? UseIntCountersY { get; set; }
    public TileId? UseIntCountersZ { get; set; }
    public bool IsLookAtTarget { get; set; }
    public bool IsLookAtOnlyY { get; set; }
    public int StopFollowTypeRaw { get; set; }
    public LocationDecorationActionPosition? StopFollowWithCustomPosition { get; set; }

    /// <summary>
    /// The property has a setter, so without the attribute the choice would stand in the text
    /// twice, here and as EaseTypeRaw, and the two could contradict each other on reading.
    /// </summary>
    [JsonIgnore]
    public EaseTypeEnum EaseType
    {
        get => (EaseTypeEnum)EaseTypeRaw;
        set => EaseTypeRaw = (int)value;
    }

    [JsonIgnore]
    public StopFollowTypeEnum StopFollowType
    {
        get => (StopFollowTypeEnum)StopFollowTypeRaw;
        set => StopFollowTypeRaw = (int)value;
    }
}

public sealed class ActionPayloadSyncTransformWithTarget : LocationDecorationActionPayloadBase
{
    public enum StopSyncTypeEnum
    {
        Remain,
        InitialState,
        CustomState,
    }

    public LocationDecorationActionPosition? TargetToSyncBy { get; set; }
    public float Delay { get; set; }
    public float Speed { get; set; }
    public bool IsSyncRotation { get; set; }
    public bool IsLookAtTarget { get; set; }
    public bool IsLookAtOnlyY { get; set; }
    public int EaseTypeRaw { get; set; }
    public Vector3 PositionMargin { get; set; }
    public TileId? UseIntCountersX { get; set; }
    public TileId? UseIntCountersY { get; set; }
    public TileId? UseIntCountersZ { get; set; }
    public int StopSyncTypeRaw { get; set; }
    public LocationDecorationActionPosition? StopSyncCustomPosition { get; set; }
    /// <summary>
    /// The sense is the reverse of IsAxisX in ActionPayloadRotate: a set flag excludes the axis, so
    /// by default none is left out.
    /// </summary>
    public bool ExcludeAxisX { get; set; }
    public bool ExcludeAxisY { get; set; }
    public bool ExcludeAxisZ { get; set; }

    [JsonIgnore]
    public EaseTypeEnum EaseType
    {
        get => (EaseTypeEnum)EaseTypeRaw;
        set => EaseTypeRaw = (int)value;
    }

    /// <summary>
    /// Stored through StopSyncTypeRaw only. The numbers match those of StopFollowTypeEnum, but the
    /// types are separate.
    /// </summary>
    [JsonIgnore]
    public StopSyncTypeEnum StopSyncType
    {
        get => (StopSyncTypeEnum)StopSyncTypeRaw;
        set => StopSyncTypeRaw = (int)value;
    }
}

// ---- looks

/// <summary>Each value holds only where its flag is set. Colours are HTML texts.</summary>
public sealed class ActionPayloadUnlit : LocationDecorationActionPayloadBase
{
    /// <summary>
    /// A flag is needed beside each number because 0 is an angle like any other and could not mean
    /// that nothing was set.
    /// </summary>
    public bool IsMainLightRotation { get; set; }
    public float MainLightRotation { get; set; }
    public bool IsMainLightAngle { get; set; }
    public float MainLightAngle { get; set; }
    public bool IsMainFakeSkyboxRotation { get; set; }
    public float MainFakeSkyboxRotation { get; set; }
    public bool IsAmbientColor { get; set; }
    public string? AmbientColor { get; set; }
    public bool IsMainLightColor { get; set; }
    public string? MainLightColor { get; set; }
    public bool IsShadowSunColor { get; set; }
    public string? ShadowSunColor { get; set; }
    public bool IsShadowColor { get; set; }
    public string? ShadowColor { get; set; }
    public bool IsShadowColorNpc { get; set; }
    public string? ShadowColorNpc { get; set; }
}

public sealed class ActionPayloadAnimation : LocationDecorationActionPayloadBase
{
    public enum AnimationTypeEnum
    {
        /// <summary>
        /// Not to be confused with the AnimationTypeEnum of ActionPayloadAnimationStackHandler: 1
        /// is NpcAnimation here and Move there.
        /// </summary>
        AdvancedAsset,
        NpcAnimation,
    }

    public int ActionPayloadAnimationType { get; set; }
    public int SlotId { get; set; }
    public string? NpcAnimationState { get; set; }
    public float DelayBeforeStart { get; set; }
    public AnimationTypeEnum ActionPayloadAnimationTypeEnum => (AnimationTypeEnum)ActionPayloadAnimationType;
}

/// <summary>
/// Implemented by AssetPathwayPayload for a thing and by ActionPayloadPathway for a state, which
/// gets its DataVersion from the base class.
/// </summary>
public interface IPathwayParameters
{
    int DataVersion { get; }
    float WidthMultiply { get; }
    PathwayPoint[] Points { get; }
}

/// <summary>
/// Asks for getters only, so both the record AssetStaticLightPayload and the settable
/// ActionPayloadStaticLight fit. A member added here has to be added to both.
/// </summary>
public interface IStaticLightParameters
{
    float Range { get; }
    float Multiply { get; }
    float Power { get; }
    string? ColorRaw { get; }
}

/// <summary>
/// Shared in the same way by AssetBillboardLightPayload and ActionPayloadBillboardLight.
/// </summary>
public interface IBillboardLightParameters
{
    float Scale { get; }
    float PerspectiveDepthOffset { get; }
    float Multiply { get; }
    float Power { get; }
    float WaveSpeed { get; }
    float WavePhase { get; }
    float WaveSize { get; }
    float WaveMultiply { get; }
    string? TintRaw { get; }
}

public sealed record PathwayPoint(float Tension, float Width, LocationDecorationActionPosition? Position);

public sealed class ActionPayloadPathway : LocationDecorationActionPayloadBase, IPathwayParameters
{
    public float WidthMultiply { get; set; }
    /// <summary>
    /// Starts empty, not null, so a state that sets no points can still be walked.
    /// </summary>
    public PathwayPoint[] Points { get; set; } = [];
}

public sealed class ActionPayloadStaticLight : LocationDecorationActionPayloadBase, IStaticLightParameters
{
    public float Range { get; set; }
    public float Multiply { get; set; }
    public float Power { get; set; }
    public string? ColorRaw { get; set; }
}

public sealed class ActionPayloadBillboardLight : LocationDecorationActionPayloadBase, IBillboardLightParameters
{
    public float Scale { get; set; }
    public float PerspectiveDepthOffset { get; set; }
    public float Multiply { get; set; }
    public float Power { get; set; }
    public float WaveSpeed { get; set; }
    public float WavePhase { get; set; }
    public float WaveSize { get; set; }
    public float WaveMultiply { get; set; }
    public string? TintRaw { get; set; }
}

public enum ActionParticleTypeEnum
{
    LOOP,
    ONE_SHOT,
}

public sealed class ActionPayloadParticles : LocationDecorationActionPayloadBase
{
    /// <summary>
    /// Whether this or ParticleAssetId counts depends on DataVersion, so read them through
    /// GetParticleAssetIds.
    /// </summary>
    public List<AssetId>? ParticleAssetIds { get; set; }
    public AssetId? ParticleAssetId { get; set; }
    public ActionParticleTypeEnum ParticleType { get; set; }
    public bool LoopActive { get; set; }
    public bool Prewarm { get; set; }

    /// <summary>
    /// Both values matter for a record that is stored. With ActionType left at 0, Read would take
    /// the text for a move; with DataVersion left at 0, GetParticleAssetIds would pass over the
    /// list.
    /// </summary>
    public static ActionPayloadParticles Create() =>
        new() { DataVersion = VersionedList.DATA_VERSION, ActionType = (int)DecorationActionTypeEnum.Particles };

    /// <summary>
    /// At version 0 this is a new list with one id or none. Later versions give the stored list
    /// itself, which is null until an id has been added.
    /// </summary>
    public List<AssetId>? GetParticleAssetIds() => VersionedList.Read(DataVersion, ParticleAssetIds, ParticleAssetId);

    /// <summary>
    /// The list gathers every id, duplicates included, while the single field keeps the last. After
    /// two calls, version 1 reads both ids and version 0 only the second.
    /// </summary>
    public void AddParticleAssetId(AssetId assetId) => (ParticleAssetIds ??= []).Add(ParticleAssetId = assetId);
}

// ---- sequences

public sealed class ActionPayloadSequence : LocationDecorationActionPayloadBase
{
    public string[] Actions { get; set; } = [];
    public float[] Delays { get; set; } = [];
    public ActionSequenceTypeEnum Sequence { get; set; }

    /// <summary>
    /// The spreads build new collections, so later changes to the result leave Actions and Delays
    /// alone. Both are passed on at the length they have, and neither may be null.
    /// </summary>
    public LocationActionsData GetLocationActionsData() => new([.. Actions], [.. Delays], Sequence);
}

public sealed class ActionPayloadAnimationStackHandler : LocationDecorationActionPayloadBase
{
    public enum PlaybackModeEnum
    {
        Once,
        Loop,
        PingPong,
    }

    public enum AnimationTypeEnum
    {
        Jump,
        Move,
        Drop,
        JumpSimple,
        Bounce,
    }

    public enum PresetEaseEnum
    {
        /// <summary>
        /// EaseRaw and EaseRotationRaw store these numbers, from 0 here to 12 for Pinch_Bubble, so
        /// a new member belongs at the end.
        /// </summary>
        Default,
        Linear,
        Smooth,
        SmoothIn,
        SmoothOut,
        Pinch,
        PinchIn,
        PinchOut,
        Bubble,
        BubbleIn,
        BubbleOut,
        Bubble_Pinch,
        Pinch_Bubble,
    }

    /// <summary>
    /// One step of the stack. Its Position and Rotation are changes, not places: Way and Turn add
    /// them up over the steps.
    /// </summary>
    public sealed class Part
    {
        public int AnimationTypeRaw { get; set; }
        public int EaseRaw { get; set; }
        public int EaseRotationRaw { get; set; }
        public Vector3 Position { get; set; }
        public Vector3 Rotation { get; set; }
        public Vector3 PresetPositionScale { get; set; }
        public Vector3 PresetRotationScale { get; set; }
        public float Duration { get; set; }

        [JsonIgnore]
        public AnimationTypeEnum AnimationType
        {
            get => (AnimationTypeEnum)AnimationTypeRaw;
            set => AnimationTypeRaw = (int)value;
        }

        [JsonIgnore]
        public PresetEaseEnum Ease
        {
            get => (PresetEaseEnum)EaseRaw;
            set => EaseRaw = (int)value;
        }

        /// <summary>
        /// Uses the same enumeration as Ease but a raw number of its own, so setting one leaves the
        /// other alone.
        /// </summary>
        [JsonIgnore]
        public PresetEaseEnum EaseRotation
        {
            get => (PresetEaseEnum)EaseRotationRaw;
            set => EaseRotationRaw = (int)value;
        }
    }

    /// <summary>
    /// Sets the kind at once, so a stack built in code is stored as 21. The other kinds have no
    /// such constructor and start at 0, which Read takes for a move.
    /// </summary>
    public ActionPayloadAnimationStackHandler() => ActionType = (int)DecorationActionTypeEnum.AnimationStackHandler;

    public string? Id { get; set; }
    public int PlaybackModeRaw { get; set; }
    public float AnimationSpeed { get; set; }
    public int LoopCount { get; set; }
    public bool SavePosition { get; set; }
    public bool UseLocalOffset { get; set; }
    public Vector3 LocalPosition { get; set; }
    public Vector3 LocalRotation { get; set; }
    public bool UseSmoothStop { get; set; }
    public Part[] Parts { get; set; } = [];

    [JsonIgnore]
    public PlaybackModeEnum PlaybackMode
    {
        get => (PlaybackModeEnum)PlaybackModeRaw;
        set => PlaybackModeRaw = (int)value;
    }
    /// <summary>
    /// A LoopCount of 0 means endless, but only in a mode that repeats: Loop with 0 goes on, Loop
    /// with 3 ends, and Once with 0 is not endless.
    /// </summary>
    public bool IsInfiniteLoop => PlaybackModeRaw != 0 && LoopCount == 0;

    /// <summary>How far it is from where it began when all has ended; who goes back and forth is back.</summary>
    [JsonIgnore]
    public Vector3 Way =>
        PlaybackMode == PlaybackModeEnum.PingPong ? default : Parts.Aggregate(default(Vector3), static (sum, part) => sum + part.Position);

    /// <summary>
    /// Adds up the turns axis by axis: parts of (0, 90, 0) and (0, 45, 0) give (0, 135, 0).
    /// PingPong gives zero, as does a stack without parts. LoopCount is not multiplied in, so the
    /// sum stands for one run through the parts.
    /// </summary>
    [JsonIgnore]
    public Vector3 Turn =>
        PlaybackMode == PlaybackModeEnum.PingPong ? default : Parts.Aggregate(default(Vector3), static (sum, part) => sum + part.Rotation);
}
