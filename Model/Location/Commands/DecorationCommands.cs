/*
 * Keeps the lasting state of decorations: place, rotation, target, animation, light and
 * visibility. A Process method on LocationModel wraps its arguments in an input record with the
 * location's own id, and the matching command changes the tile's TileSessionData through
 * ModifyTile. The record mostly holds ids of state definitions, not coordinates. GetPlace works
 * out the coordinates on demand, by applying the position and rotation states to the resting place
 * from GetRestingPlace. So where a new state builds on the old one, the old outcome must go into
 * the resting place before its id is overwritten.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

// Where decorations stand, how they are turned, and whether they are seen. The record keeps the state that they are in, for the next visit.

public sealed record DecorationPositionStateInput(LocationId LocationDefinitionId, TileId TileDefinitionId, string PositionStateId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

/// <summary>
/// The id must name a state whose payload is an ActionPayloadRotate, because both the command and
/// GetPlace read it as one.
/// </summary>
public sealed record DecorationRotationStateInput(LocationId LocationDefinitionId, TileId TileDefinitionId, string RotationStateId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record DecorationParticlesStateInput(LocationId LocationDefinitionId, TileId TileDefinitionId, string ParticlesStateId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

/// <summary>
/// The id must name a state with an ActionPayloadAnimationStackHandler, from which the command
/// learns whether the animation moves the resting place.
/// </summary>
public sealed record DecorationAnimationStackHandlerStateInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    string AnimationStackHandlerStateId
) : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record UnlitOverrideStateInput(LocationId LocationDefinitionId, TileId TileDefinitionId, string UnlitOverrideStateId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

/// <summary>
/// Carries the whole definition and not just an id, since the command needs the action type to know
/// which field of the record to clear.
/// </summary>
public sealed record UnsetDecorationStateInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    LocationDecorationStateDefinition LocationDecorationStateDefinition
) : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record AssetHideShowInput(LocationId LocationDefinitionId, TileId TileDefinitionId, bool IsAssetHidden)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record DecorationFollowTargetStateInput(LocationId LocationDefinitionId, TileId TileDefinitionId, string FollowTargetStateId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record DecorationRotationWithTargetStateInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    string RotationWithTargetStateId
) : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record DecorationSequenceStateInput(LocationId LocationDefinitionId, TileId TileDefinitionId, string SequenceStateId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record DecorationLoopInput(LocationId LocationDefinitionId, TileId TileDefinitionId, bool Loop)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

/// <param name="Payload">the whole document of the decoration</param>
public sealed record UpdateDecorationInput(LocationId LocationDefinitionId, TileId TileDefinitionId, string Payload)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

/// <summary>It goes somewhere, and follows nobody any longer.</summary>
[Command("Client:DecorationPositionState")]
internal sealed class DecorationPositionStateCommand : LocationTileBaseCommand<DecorationPositionStateInput>
{
    /// <summary>
    /// The rotation state is left alone, so a decoration can hold a position state and a rotation
    /// state at once.
    /// </summary>
    protected override void Execute_Internal(LocationModel location, DecorationPositionStateInput input) =>
        location.ModifyTile(input.TileDefinitionId, t =>
        {
            // Only a relative move or path depends on where the decoration stood before. An
            // absolute one overrides the earlier place, and any other payload counts as absolute
            // here.
            bool isRelative = location
                .LocationDefinitions!.GetLocationDecorationStateDefinition(input.PositionStateId)
                .PayloadDeserialized switch
            {
                ActionPayloadMove move => move.IsRelative,
                ActionPayloadMovePath path => path.IsRelative(),
                _ => false,
            };
            // Must run before the id is replaced, as it turns the end of the old state into the
            // new resting place. Say the thing rests at x = 2, the old state ends at x = 5 and the
            // new one adds 1: GetPlace then gives 6, where without this step it would start from 2
            // again and give 3. With no old position state the resting place already is the start.
            if (isRelative && !string.IsNullOrEmpty(t.PositionStateId))
                t.Rest(position: location.GetPositionFromDecorationState(t.PositionStateId, location.GetRestingPlace(t).Position));
            t.PositionStateId = input.PositionStateId;
            // Following and having a position state exclude each other, so both kinds of target
            // state are dropped here, just as the two target commands drop the position.
            t.FollowTargetStateId = null;
            t.RotationWithTargetStateId = null;
        });
}

/// <summary>It turns, and follows nobody any longer.</summary>
[Command("Client:DecorationRotationState")]
internal sealed class DecorationRotationStateCommand : LocationTileBaseCommand<DecorationRotationStateInput>
{
    /// <summary>
    /// The counterpart of the position command for angles. It leaves PositionStateId as it is, so
    /// turning does not undo a move.
    /// </summary>
    protected override void Execute_Internal(LocationModel location, DecorationRotationStateInput input) =>
        location.ModifyTile(input.TileDefinitionId, t =>
        {
            // Looks up a rotation state by id. It serves for the new state and for the one being
            // replaced, so both must carry a rotate payload.
            ActionPayloadRotate TurnOf(string id) =>
                location.LocationDefinitions!.GetLocationDecorationStateDefinition(id).GetPayload<ActionPayloadRotate>();
            // The new turn builds on the old angles if it is relative, or if it is absolute but
            // does not set all three axes. An absolute turn with just IsAxisY set still needs the
            // earlier X and Z, so goesOn is true; with all three set it is false and the old
            // angles no longer matter. The "is var" part always matches and merely names the
            // value.
            bool goesOn = TurnOf(input.RotationStateId) is var turn && (turn.IsRelative || !(turn.IsAxisX && turn.IsAxisY && turn.IsAxisZ));
            // Stores the final angles of the old state as the resting rotation while its id is
            // still in the record. Just the rotation is passed to Rest. The axis flags are applied
            // as in GetPlace, so the stored angles agree with what GetPlace gave before.
            if (goesOn && !string.IsNullOrEmpty(t.RotationStateId))
                t.Rest(
                    rotation: TurnOf(t.RotationStateId)
                        .GetFinalRotation(location.GetRestingPlace(t).Rotation, location, applyIsAxisXYZ: true)
                );
            t.RotationStateId = input.RotationStateId;
            t.FollowTargetStateId = null;
            t.RotationWithTargetStateId = null;
        });
}

/// <summary>It follows somebody, and has no place of its own any longer.</summary>
[Command("Client:DecorationFollowTargetState")]
internal sealed class DecorationFollowTargetStateCommand : LocationTileBaseCommand<DecorationFollowTargetStateInput>
{
    /// <summary>
    /// With both place states cleared, GetPlace falls back to the resting place, which is not
    /// changed here. The position of the target is not written into the record.
    /// </summary>
    protected override void Execute_Internal(LocationModel location, DecorationFollowTargetStateInput input) =>
        location.ModifyTile(input.TileDefinitionId, t =>
        {
            t.FollowTargetStateId = input.FollowTargetStateId;
            // The two target states exclude each other, so setting one clears the other.
            t.RotationWithTargetStateId = null;
            t.PositionStateId = null;
            t.RotationStateId = null;
        });
}

/// <summary>It moves and turns as somebody does, and has no place of its own any longer.</summary>
[Command("Client:DecorationRotationWithTargetState")]
internal sealed class DecorationRotationWithTargetStateCommand : LocationTileBaseCommand<DecorationRotationWithTargetStateInput>
{
    /// <summary>
    /// Mirrors the follow command with the two target fields swapped; a change to what one of them
    /// clears most likely belongs in the other too.
    /// </summary>
    protected override void Execute_Internal(LocationModel location, DecorationRotationWithTargetStateInput input) =>
        location.ModifyTile(input.TileDefinitionId, t =>
        {
            t.RotationWithTargetStateId = input.RotationWithTargetStateId;
            t.FollowTargetStateId = null;
            t.PositionStateId = null;
            t.RotationStateId = null;
        });
}

/// <summary>What it does when it is asked to, once or in a loop.</summary>
[Command("Client:DecorationSequenceState")]
internal sealed class DecorationSequenceStateCommand : LocationTileBaseCommand<DecorationSequenceStateInput>
{
    /// <summary>
    /// Neither the place states nor the loop flag are touched, and GetPlace does not read the
    /// sequence, so starting one does not change where the decoration is taken to stand.
    /// </summary>
    protected override void Execute_Internal(LocationModel location, DecorationSequenceStateInput input) =>
        location.ModifyTile(input.TileDefinitionId, t => t.SequenceStateId = input.SequenceStateId);
}

[Command("Client:DecorationLoop")]
internal sealed class DecorationLoopCommand : LocationTileBaseCommand<DecorationLoopInput>
{
    /// <summary>
    /// The flag is stored apart from SequenceStateId: stopping the loop keeps the id of the
    /// sequence in the record.
    /// </summary>
    protected override void Execute_Internal(LocationModel location, DecorationLoopInput input) =>
        location.ModifyTile(input.TileDefinitionId, t => t.IsLoopStarted = input.Loop);
}

/// <summary>Where it came to rest and how it looks, which only the game may know.</summary>
[Command("Location:UpdateDecoration")]
internal sealed class UpdateDecorationCommand : LocationTileBaseCommand<UpdateDecorationInput>
{
    /// <summary>
    /// Counted in characters of the string, not in bytes. The limit is inclusive: 16,384 characters
    /// pass and 16,385 do not.
    /// </summary>
    private const int Longest = 16_384;

    /// <summary>
    /// The order of the checks matters: the length is tested before the text is parsed, so an
    /// overlong document is refused without the work of reading it. A null payload fails the
    /// pattern and is refused as well.
    /// </summary>
    protected override bool CanExecute(LocationModel location, UpdateDecorationInput input) =>
        base.CanExecute(location, input) && input.Payload is { Length: <= Longest } text && IsReadable(text);

    /// <summary>
    /// The text is stored as a whole and replaces the earlier document, so a caller that wants to
    /// change one part has to send the rest along, as ProcessAnimationSlotCommand does.
    /// </summary>
    protected override void Execute_Internal(LocationModel location, UpdateDecorationInput input) =>
        location.ModifyTile(input.TileDefinitionId, t => t.SetDecorationPayload(input.Payload));

    /// <summary>
    /// Parses the text just to see whether it can be read; the result is thrown away. Text that
    /// parses but yields no object, such as the JSON literal null, counts as unreadable.
    /// </summary>
    private static bool IsReadable(string text)
    {
        // Malformed JSON becomes a plain refusal of the command. Exceptions of other types are not
        // caught and reach the caller.
        try
        {
            return Json.Read<DecorationPayloadData>(text) != null;
        }
        catch (System.Text.Json.JsonException)
        {
            return false;
        }
    }
}

[Command("Client:DecorationParticlesState")]
internal sealed class DecorationParticlesStateCommand : LocationTileBaseCommand<DecorationParticlesStateInput>
{
    protected override void Execute_Internal(LocationModel location, DecorationParticlesStateInput input) =>
        location.ModifyTile(input.TileDefinitionId, t => t.ParticlesStateId = input.ParticlesStateId);
}

/// <summary>It jumps, drops or bounces; where that takes it, it may stay.</summary>
[Command("Client:DecorationAnimationStackHandlerState")]
internal sealed class DecorationAnimationStackHandlerStateCommand : LocationTileBaseCommand<DecorationAnimationStackHandlerStateInput>
{
    /// <summary>
    /// The id is recorded in every case, but the resting place changes only for an animation that
    /// saves its position and comes to an end.
    /// </summary>
    protected override void Execute_Internal(LocationModel location, DecorationAnimationStackHandlerStateInput input) =>
        location.ModifyTile(input.TileDefinitionId, t =>
        {
            t.AnimationStackHandlerStateId = input.AnimationStackHandlerStateId;
            var stack = location
                .LocationDefinitions!.GetLocationDecorationStateDefinition(input.AnimationStackHandlerStateId)
                .GetPayload<ActionPayloadAnimationStackHandler>();
            // An endless animation has no final place to save, so it is treated like one that does
            // not save its position: the place states stay in force.
            if (!stack.SavePosition || stack.IsInfiniteLoop)
                return;
            // Read before the ids are cleared below, because the animation starts where the
            // current position and rotation states end, not at the old resting place.
            var (position, rotation) = location.GetPlace(t);
            // The way is given in the decoration's own directions, so it is turned by the rotation
            // held before the animation's own turn is added. From (5, 0, 0) with a half turn about
            // Y, a way of (0, 0, 2) ends at (5, 0, -2). Position and rotation states are then
            // cleared because their outcome is now part of the resting place; a relative state
            // left in the record would be counted twice.
            t.Rest(position + System.Numerics.Vector3.Transform(stack.Way, Actions.Turning.ToRotation(rotation)), rotation + stack.Turn);
            (t.PositionStateId, t.RotationStateId) = (null, null);
        });
}

/// <summary>The place got another light, which it keeps.</summary>
[Command("Client:UnlitOverrideState")]
internal sealed class UnlitOverrideStateCommand : LocationTileBaseCommand<UnlitOverrideStateInput>
{
    protected override void Execute_Internal(LocationModel location, UnlitOverrideStateInput input) =>
        location.ModifyTile(input.TileDefinitionId, t => t.UnlitOverrideStateId = input.UnlitOverrideStateId);
}

/// <summary>Only where it is in that state.</summary>
[Command("Client:UnsetDecorationState")]
internal sealed class UnsetDecorationStateCommand : LocationTileBaseCommand<UnsetDecorationStateInput>
{
    /// <summary>
    /// Clearing a position or rotation state does not bake its outcome, so GetPlace returns to the
    /// resting place.
    /// </summary>
    protected override void Execute_Internal(LocationModel location, UnsetDecorationStateInput input)
    {
        var (id, type) = (input.LocationDecorationStateDefinition.Id, input.LocationDecorationStateDefinition.DecorationActionTypeEnum);
        // Clears a field only if it still holds the id in question. If state B has replaced A, a
        // late request to unset A leaves B in place.
        string? Without(string? state) => state == id ? null : state;
        // Picks the one field that belongs to the action type; plain moves and moves along a path
        // share PositionStateId. Other types throw here, before ModifyTile is called, so the
        // record stays unchanged. A new lasting type needs its own arm.
        Action<TileSessionData> change = type switch
        {
            DecorationActionTypeEnum.Move or DecorationActionTypeEnum.MoveWithPath => t => t.PositionStateId = Without(t.PositionStateId),
            DecorationActionTypeEnum.Rotate => t => t.RotationStateId = Without(t.RotationStateId),
            DecorationActionTypeEnum.FollowTarget => t => t.FollowTargetStateId = Without(t.FollowTargetStateId),
            DecorationActionTypeEnum.SyncTransformWithTarget => t => t.RotationWithTargetStateId = Without(t.RotationWithTargetStateId),
            DecorationActionTypeEnum.AnimationStackHandler => t => t.AnimationStackHandlerStateId = Without(t.AnimationStackHandlerStateId),
            _ => throw new ArgumentOutOfRangeException(nameof(input), type, "A state of that kind does not last."),
        };
        location.ModifyTile(input.TileDefinitionId, change);
    }
}

[Command("Client:AssetHideShow")]
internal sealed class AssetHideShowCommand : LocationTileBaseCommand<AssetHideShowInput>
{
    /// <summary>
    /// Sets the flag to the given value and does not toggle it, so repeating the command gives the
    /// same result.
    /// </summary>
    protected override void Execute_Internal(LocationModel location, AssetHideShowInput input) =>
        location.ModifyTile(input.TileDefinitionId, t => t.IsAssetHidden = input.IsAssetHidden);
}

public partial interface IReadOnlyLocationModel
{
    /// <summary>
    /// The result is that of Process for the command built from these arguments; the caller chooses
    /// the processor.
    /// </summary>
    bool ProcessDecorationPositionStateCommand(GameModelContext.CommandProcessorType processor, TileId tileId, string stateId);
    bool ProcessDecorationRotationStateCommand(GameModelContext.CommandProcessorType processor, TileId tileId, string stateId);
    bool ProcessDecorationParticleStateCommand(GameModelContext.CommandProcessorType processor, TileId tileId, string stateId);
    bool ProcessDecorationAnimationStackHandlerStateCommand(GameModelContext.CommandProcessorType processor, TileId tileId, string stateId);

    /// <summary>False in a place whose plan names no tile that keeps its light.</summary>
    bool ProcessUnlitOverrideStateCommand(GameModelContext.CommandProcessorType processor, string stateId);
    /// <summary>
    /// Takes the definition itself, whose id and action type decide what is cleared.
    /// </summary>
    bool ProcessUnsetDecorationStateCommand(
        GameModelContext.CommandProcessorType processor,
        TileId tileId,
        LocationDecorationStateDefinition state
    );
    bool ProcessAssetHideShowCommand(GameModelContext.CommandProcessorType processor, TileId tileId, bool isHidden);
    bool ProcessDecorationFollowTargetStateCommand(GameModelContext.CommandProcessorType processor, TileId tileId, string stateId);
    bool ProcessDecorationRotationWithTargetStateCommand(GameModelContext.CommandProcessorType processor, TileId tileId, string stateId);
    bool ProcessDecorationSequenceStateCommand(GameModelContext.CommandProcessorType processor, TileId tileId, string stateId);
    bool ProcessDecorationLoopCommand(GameModelContext.CommandProcessorType processor, TileId tileId, bool loop);

    /// <summary>The next visit finds the thing as this animation has left it.</summary>
    bool ProcessAnimationSlotCommand(GameModelContext.CommandProcessorType processor, TileId tileId, int slotId);
    /// <summary>
    /// Returns nothing and takes no processor, unlike its neighbours, so a caller cannot tell from
    /// it whether anything was changed.
    /// </summary>
    void ProcessAssetActionCommand(Actions.ActionBase parent, ActionAssetPayload payload);

    /// <summary>What only the game knows, so that the backend is told. What happens again and again stays on the device.</summary>
    bool ProcessUpdateDecorationCommand(Actions.IActionParentGetter? parent, TileId tileId, DecorationPayloadData payload);
}

public sealed partial class LocationModel
{
    public bool ProcessDecorationPositionStateCommand(GameModelContext.CommandProcessorType processor, TileId tileId, string stateId) =>
        Process(processor, new DecorationPositionStateInput(LocationDefinitionId, tileId, stateId));

    public bool ProcessDecorationRotationStateCommand(GameModelContext.CommandProcessorType processor, TileId tileId, string stateId) =>
        Process(processor, new DecorationRotationStateInput(LocationDefinitionId, tileId, stateId));

    public bool ProcessDecorationParticleStateCommand(GameModelContext.CommandProcessorType processor, TileId tileId, string stateId) =>
        Process(processor, new DecorationParticlesStateInput(LocationDefinitionId, tileId, stateId));

    public bool ProcessDecorationAnimationStackHandlerStateCommand(
        GameModelContext.CommandProcessorType processor,
        TileId tileId,
        string stateId
    ) => Process(processor, new DecorationAnimationStackHandlerStateInput(LocationDefinitionId, tileId, stateId));

    /// <summary>
    /// The tile comes from the location's definition and not from the caller. Where
    /// UnlitOverrideTileId is null the &amp;&amp; stops, and no command is processed.
    /// </summary>
    public bool ProcessUnlitOverrideStateCommand(GameModelContext.CommandProcessorType processor, string stateId) =>
        Definitions.GetLocationDefinition().UnlitOverrideTileId is { } tile
        && Process(processor, new UnlitOverrideStateInput(LocationDefinitionId, tile, stateId));

    public bool ProcessUnsetDecorationStateCommand(
        GameModelContext.CommandProcessorType processor,
        TileId tileId,
        LocationDecorationStateDefinition state
    ) => Process(processor, new UnsetDecorationStateInput(LocationDefinitionId, tileId, state));

    public bool ProcessAssetHideShowCommand(GameModelContext.CommandProcessorType processor, TileId tileId, bool isHidden) =>
        Process(processor, new AssetHideShowInput(LocationDefinitionId, tileId, isHidden));

    public bool ProcessDecorationFollowTargetStateCommand(GameModelContext.CommandProcessorType processor, TileId tileId, string stateId) =>
        Process(processor, new DecorationFollowTargetStateInput(LocationDefinitionId, tileId, stateId));

    public bool ProcessDecorationRotationWithTargetStateCommand(
        GameModelContext.CommandProcessorType processor,
        TileId tileId,
        string stateId
    ) => Process(processor, new DecorationRotationWithTargetStateInput(LocationDefinitionId, tileId, stateId));

    public bool ProcessDecorationSequenceStateCommand(GameModelContext.CommandProcessorType processor, TileId tileId, string stateId) =>
        Process(processor, new DecorationSequenceStateInput(LocationDefinitionId, tileId, stateId));

    public bool ProcessDecorationLoopCommand(GameModelContext.CommandProcessorType processor, TileId tileId, bool loop) =>
        Process(processor, new DecorationLoopInput(LocationDefinitionId, tileId, loop));

    /// <summary>
    /// Reads the current document, changes its list of slots and sends all of it back through
    /// UpdateDecoration, so the length and readability checks apply here too.
    /// </summary>
    public bool ProcessAnimationSlotCommand(GameModelContext.CommandProcessorType processor, TileId tileId, int slotId)
    {
        // A tile without a record has no document to change, so nothing is sent.
        if (GetTileSessionData(tileId)?.GetDecorationPayload() is not { } payload)
            return false;
        // Removing the slot before adding it avoids a second entry and puts the latest one last:
        // slots 1, 2, 3 with slot 1 played again become 2, 3, 1. Removing a slot that is not there
        // does nothing.
        payload.AnimationSlots.Remove(slotId);
        payload.AnimationSlots.Add(slotId);
        return UpdateDecoration(processor, tileId, payload);
    }

    /// <summary>
    /// The work is done by a LocationDecorationModel made for this one call, so no state is kept in
    /// it between calls.
    /// </summary>
    public void ProcessAssetActionCommand(Actions.ActionBase parent, ActionAssetPayload payload) =>
        new LocationDecorationModel(this, _modelContext.EventAggregator).ProcessAssetActionCommand(parent, payload);

    public bool ProcessUpdateDecorationCommand(Actions.IActionParentGetter? parent, TileId tileId, DecorationPayloadData payload)
    {
        // Climbs from the given action through its parents. A start_loop at any height selects the
        // client processor, so an action two levels inside a loop counts as looping. A null parent
        // skips the search and goes to the server.
        for (var above = parent; above != null; above = above.ActionParent)
            if (above.ThisActionName == "start_loop")
                return UpdateDecoration(GameModelContext.CommandProcessorType.Client, tileId, payload);
        return UpdateDecoration(GameModelContext.CommandProcessorType.Server, tileId, payload);
    }

    /// <summary>Nothing is written over a document that could not be read.</summary>
    internal bool UpdateDecoration(GameModelContext.CommandProcessorType processor, TileId tileId, DecorationPayloadData payload) =>
        GetTileSessionData(tileId) is { HasUnreadablePayload: false }
        && Process(processor, new UpdateDecorationInput(LocationDefinitionId, tileId, Json.Write(payload)));

    /// <summary>Where a decoration stands when all its states have come to their end.</summary>
    internal (System.Numerics.Vector3 Position, System.Numerics.Vector3 Rotation) GetPlace(TileSessionData record)
    {
        // Both states are applied to the resting place independently: the rotation state does not
        // influence the position, nor the other way round. An empty id leaves the resting value as
        // it is. Target states are not considered.
        var (position, rotation) = GetRestingPlace(record);
        return (
            string.IsNullOrEmpty(record.PositionStateId) ? position : GetPositionFromDecorationState(record.PositionStateId, position),
            string.IsNullOrEmpty(record.RotationStateId)
                ? rotation
                : LocationDefinitions!
                    .GetLocationDecorationStateDefinition(record.RotationStateId)
                    .GetPayload<ActionPayloadRotate>()
                    .GetFinalRotation(rotation, this, applyIsAxisXYZ: true)
        );
    }

    /// <summary>Where a decoration stands without any state: as it was left, else as it was drawn.</summary>
    internal (System.Numerics.Vector3 Position, System.Numerics.Vector3 Rotation) GetRestingPlace(TileSessionData record)
    {
        // The document may have no transform, and the definitions may have no asset for this tile;
        // both cases are handled below.
        var (left, drawn) = (
            record.GetDecorationPayload().TransformPayload,
            Definitions.GetLocationAssetDefinitions().Find(a => a.DecorationTileIdRaw == record.TileDefinitionId.Id)
        );
        // Position and rotation are chosen separately by their own flags. A document with just
        // IsPosition set gives its own position together with the drawn rotation. If neither
        // source has a value, the result is the zero vector.
        return (
            left is { IsPosition: true } ? left.Position
            : drawn == null ? default
            : new(drawn.x, drawn.y, drawn.z),
            left is { IsRotation: true } ? left.Rotation
            : drawn == null ? default
            : new(drawn.RotationX, drawn.RotationY, drawn.RotationZ)
        );
    }
}
