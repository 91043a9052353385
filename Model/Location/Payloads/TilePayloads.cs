using System.Numerics;
using System.Text.Json.Serialization;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Payloads;

// What the payload column of a tile may hold. Every part may be missing.

public class LocationTilePayloadBase
{
    public CooldownPayload? CooldownPayload { get; set; }
    public TriggerDelayPayload? TriggerDelayPayload { get; set; }
    public CameraInteractionZoomPayload? CameraInteractionZoomPayload { get; set; }
}

/// <summary>The least time between two touches; half a second where nothing is said.</summary>
public sealed record CooldownPayload(float Cooldown);

/// <summary>How long a lever or button waits before its actions begin.</summary>
public sealed record TriggerDelayPayload(float Cooldown);

public sealed record CameraInteractionZoomPayload(int CameraInteractionZoomRaw)
{
    public CameraInteractionZoomEnum CameraInteractionZoom => (CameraInteractionZoomEnum)CameraInteractionZoomRaw;
}

public sealed class LootLocationTilePayload : LocationTilePayloadBase
{
    /// <summary>Where the loot appears when its action names no place.</summary>
    public LocationDecorationActionPosition? Position { get; set; }
}

public sealed class VisionAreaLocationTilePayload : LocationTilePayloadBase
{
    public float VisionBorder { get; set; }
}

// ---- ladders, linear blockers

/// <summary>Whether one side of a ladder or linear blocker can be passed.</summary>
public sealed class LinearBlockerAndLadderStateData
{
    public string? Type { get; set; }
    public bool IsWalkable { get; set; }

    [JsonIgnore]
    public LinearBlockerAndLadderTypeEnum TypeParsed
    {
        get => Model.Definitions.DefinitionUtils.ParseEnum(Type, LinearBlockerAndLadderTypeEnum.front);
        set => Type = Enum.GetName(value);
    }
}

// ---- decorations

public enum InteractiveVisualEnum
{
    Default,
    Enabled,
    Disabled,
}

public sealed class InteractiveVisualPayloadData
{
    public int TypeRaw { get; set; }
    public bool DefaultIsSwitched { get; set; }
    public InteractiveVisualEnum Type => (InteractiveVisualEnum)TypeRaw;
}

public sealed class AnimatorHelperParametersPayloadData
{
    public bool IsPlaying { get; set; }
    public int Loop { get; set; }
    public DynamicParametersReadOnly Parameters { get; set; } = new();

    /// <summary>The second record, completed with the parameters that only the first one has.</summary>
    public static AnimatorHelperParametersPayloadData Merge(
        AnimatorHelperParametersPayloadData? payloadBase,
        AnimatorHelperParametersPayloadData? payloadToMerge
    )
    {
        var wanted = payloadToMerge ?? new();
        return new()
        {
            IsPlaying = wanted.IsPlaying,
            Loop = wanted.Loop,
            Parameters = DynamicParametersReadOnly.Merge(payloadBase?.Parameters, wanted.Parameters),
        };
    }
}

/// <summary>Which parts of an asset are not seen: all, none, or these.</summary>
public sealed class AssetHiddenParts
{
    public bool All { get; set; }
    public bool None { get; set; }
    public int[] Parts { get; set; } = [];
}

public sealed class CustomCollider
{
    public Vector3 Center { get; set; }
    public Vector3 Size { get; set; }
    public bool UseSpecificPivot { get; set; }
    public Vector3 SpecificPivot { get; set; }
}
