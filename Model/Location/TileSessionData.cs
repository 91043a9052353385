/*
 * Holds the saved state of one tile and gives typed access to the parts that are stored as text.
 * The decoration document lives twice: as text in Payload and, after the first question, as an
 * object in _payload. GetDecorationPayload parses the text when needed, SetDecorationPayload
 * replaces it and drops the object, and Rest changes the object and writes it back as text. The
 * two AssetDefinition vectors stay out of the JSON and must be filled in at runtime before the
 * model position or rotation is asked for. The remaining methods work on rotation, valve position,
 * laser activations and the walkable states.
 */
using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

/// <summary>A beam that reaches a laser target.</summary>
public sealed record LaserTargetActivationData(string Direction, TileId LaserSourceTileDefinitionId);

/// <summary>The saved state of one tile. What a kind of tile does not need stays at its default.</summary>
[Sparse]
public sealed class TileSessionData
{
    /// <summary>
    /// The parsed form of Payload; null means that the present text has not been parsed yet. Code
    /// that replaces the text must also clear this, or readers go on seeing the old document.
    /// </summary>
    private DecorationPayloadData? _payload;

    /// <summary>
    /// Starts as null in spite of its type, so whoever creates the object has to set it. The error
    /// message for an unreadable payload reads its Id.
    /// </summary>
    public TileId TileDefinitionId { get; internal set; } = null!;
    public bool IsDestroyed { get; internal set; }
    public bool IsEnabled { get; internal set; }
    public bool IsOpened { get; internal set; }
    public bool IsClaimed { get; internal set; }
    public List<LaserTargetActivationData>? Activations { get; internal set; }

    /// <summary>The ground that a moved tile stands on; null: its own cell.</summary>
    public TileId? Position { get; internal set; }
    public string? Rotation { get; internal set; }
    public string? UnlitOverrideStateId { get; internal set; }
    public string? PositionStateId { get; internal set; }
    public string? RotationStateId { get; internal set; }
    public string? FollowTargetStateId { get; internal set; }
    public string? RotationWithTargetStateId { get; internal set; }
    public string? AnimationStackHandlerStateId { get; internal set; }
    public string? StaticLightStateId { get; internal set; }
    public string? PathwayStateId { get; internal set; }
    public string? ParticlesStateId { get; internal set; }
    public bool IsActivated { get; internal set; }
    public int EnabledCounter { get; internal set; }
    public bool IsLocked { get; internal set; }
    public bool IsDraggable { get; internal set; }
    public bool IsRotatable { get; internal set; }
    public ActorId? GrabbedBy { get; internal set; }
    public int EntranceUsageCount { get; internal set; }
    public int WaterValvePosition { get; internal set; }
    public int Value { get; internal set; }
    public List<int>? GeneratedValues { get; internal set; }
    public int Generated { get; internal set; }
    public bool IsPickedUp { get; internal set; }
    public int Height { get; internal set; }
    public bool IsAssetHidden { get; internal set; }

    /// <summary>The decoration's own document, as it was received.</summary>
    public string? Payload { get; internal set; }
    public string? SequenceStateId { get; internal set; }
    public bool IsLoopStarted { get; internal set; }
    public List<int> CombinationIndexes { get; internal set; } = [];
    public List<LinearBlockerAndLadderStateData>? States { get; internal set; }

    [JsonIgnore]
    public ILocationTileBase? ReferenceToTile { get; set; }

    /// <summary>
    /// Used by GetModelDecorationPosition as long as the document has no position of its own; the
    /// zero vector until somebody sets it.
    /// </summary>
    [JsonIgnore]
    public Vector3 AssetDefinitionPosition_RUNTIME { get; set; }

    [JsonIgnore]
    public Vector3 AssetDefinitionRotation_RUNTIME { get; set; }

    /// <summary>The document could not be read: nothing built on the present one may be sent back over it.</summary>
    [JsonIgnore]
    public bool HasUnreadablePayload { get; private set; }

    /// <summary>
    /// Parses on the first call and returns the same object afterwards, never null: empty text
    /// gives a document of defaults. Changes made to the returned object do not reach Payload until
    /// it is written back, as Rest does.
    /// </summary>
    public DecorationPayloadData GetDecorationPayload()
    {
        if (_payload != null)
            return _payload;
        try
        {
            _payload = string.IsNullOrEmpty(Payload) ? null : Json.Read<DecorationPayloadData>(Payload);
        }
        catch (JsonException e)
        {
            // The text itself stays in Payload. Only the flag tells a caller that the empty
            // document it receives does not stand for what was saved.
            HasUnreadablePayload = true;
            Log.Error($"The decoration payload of the tile {TileDefinitionId.Id} cannot be read: {e.Message}");
        }
        // After a failed read _payload is still null, so an empty document is cached here. Later
        // calls return it at once and neither parse nor log again until a new payload is set.
        return _payload ??= new();
    }

    /// <summary>
    /// Text, cached object and flag have to change together: the flag speaks of the old text, and
    /// the next read finds out whether the new one can be parsed.
    /// </summary>
    internal void SetDecorationPayload(string payload)
    {
        Payload = payload;
        _payload = null;
        HasUnreadablePayload = false;
    }

    /// <summary>
    /// IsPosition decides, not the value, so a decoration that was moved to the zero vector is told
    /// apart from one that was never moved.
    /// </summary>
    public Vector3 GetModelDecorationPosition() =>
        GetDecorationPayload().TransformPayload is { IsPosition: true } moved ? moved.Position : AssetDefinitionPosition_RUNTIME;

    public Vector3 GetModelDecorationRotation() =>
        GetDecorationPayload().TransformPayload is { IsRotation: true } turned ? turned.Rotation : AssetDefinitionRotation_RUNTIME;

    /// <summary>Where the decoration stands while it is in no state. A relative state counts from here.</summary>
    internal void Rest(Vector3? position = null, Vector3? rotation = null)
    {
        // The document must be fetched before the flag is looked at, because the fetch is what
        // sets the flag. Returning here keeps unreadable text from being overwritten with
        // defaults.
        if (GetDecorationPayload() is var payload && HasUnreadablePayload)
            return;
        var place = payload.TransformPayload ??= new();
        // Each half is changed only when it is given: with a position alone, an earlier rotation
        // and its flag stay as they are.
        if (position is { } p)
            (place.IsPosition, place.Position) = (true, p);
        if (rotation is { } r)
            (place.IsRotation, place.Rotation) = (true, r);
        // Brings the text in line with the changed object, which stays cached and needs no new
        // parse.
        Payload = Json.Write(payload);
    }

    public RotationSideEnum GetRotationSide() => Rotation.ToRotationSideEnum();

    internal void SetRotationSide(RotationSideEnum side) => Rotation = side.ToStringRotation();

    /// <summary>1 to the last, and around.</summary>
    internal void NextWaterValvePosition(LocationTileDefinition definition)
    {
        // With a last position of 3 the values run 1, 2, 3, 1. A fresh tile at 0 goes to 1.
        if (++WaterValvePosition > definition.WaterValveLastPosition)
            WaterValvePosition = 1;
    }

    /// <summary>
    /// Both the direction and the source must match within one entry; the text comparison is
    /// case-sensitive. No list counts as no activation.
    /// </summary>
    public bool IsContainingActivation(string direction, TileId sourceId) =>
        Activations?.Exists(a => a.Direction == direction && a.LaserSourceTileDefinitionId == sourceId) ?? false;

    public bool IsContainingActivation(TileId sourceId) => Activations?.Exists(a => a.LaserSourceTileDefinitionId == sourceId) ?? false;

    /// <summary>
    /// Direction is stored as text, so the side is turned into the same text form before comparing.
    /// Which source the beam comes from does not matter here.
    /// </summary>
    public bool HasActivationInDirection(RotationSideEnum side) =>
        Activations?.Exists(a => a.Direction == side.ToStringRotation()) ?? false;

    /// <summary>What was set, else what the definition says.</summary>
    public bool IsLinearBlockerAndLadderWalkable(LinearBlockerAndLadderTypeEnum type, LocationTileDefinition? definition) =>
        States?.Find(s => s.TypeParsed == type)?.IsWalkable ?? definition?.IsLinearBlockerAndLadderStateWalkable(type) ?? false;

    /// <summary>
    /// Changes the entry of that type or adds one, so repeated calls do not pile up entries. From
    /// then on the set value wins over the definition, also when it is false.
    /// </summary>
    internal void SetLinearBlockerAndLadderWalkability(LinearBlockerAndLadderTypeEnum type, bool isWalkable)
    {
        if ((States ??= []).Find(s => s.TypeParsed == type) is { } there)
            there.IsWalkable = isWalkable;
        else
            States.Add(new() { TypeParsed = type, IsWalkable = isWalkable });
    }
}

// ---- the decoration's document

public sealed class DecorationPayloadData
{
    public float Version { get; set; } = 1;
    public List<int> AnimationSlots { get; set; } = [];
    public SoundInstancedPayload? SoundInstancedPayload { get; set; }
    public AssetInstancedPayload? AssetInstancedPayload { get; set; }
    public AssetHiddenParts? AssetHiddenParts { get; set; }
    public DecorationInstanceTransformPayload? TransformPayload { get; set; }
}

public sealed class SoundInstancedPayload
{
    public SoundAssetId? MusicAssetId { get; set; }
    public bool IsPlaying { get; set; }
    public float Volume { get; set; }
}

public sealed class AssetInstancedPayload
{
    public InteractiveVisualPayloadData? InteractiveVisualPayloadData { get; set; }
    public AnimatorHelperParametersPayloadData? AnimatorHelperParameters { get; set; }
}

/// <summary>
/// Position and Rotation count only while their own flag is true, so either can be overridden
/// without the other.
/// </summary>
public sealed class DecorationInstanceTransformPayload
{
    public bool IsPosition { get; set; }
    public Vector3 Position { get; set; }
    public bool IsRotation { get; set; }
    public Vector3 Rotation { get; set; }
}
