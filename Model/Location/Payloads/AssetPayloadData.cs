/*
 * Describes the extras of a thing in a location, each as an optional part of AssetPayloadData. The
 * light and pathway parts implement the same interfaces as the matching decoration states, so code
 * can read either through one shape. The parts declared here as records cannot be changed through
 * ordinary setters once built; the pathway is a settable class.
 */
using System.Numerics;
using System.Text.Json.Serialization;

namespace Quarrymoor.Model.Location.Payloads;

public enum AssetTypeEnum
{
    Template,
    Group,
    EmptyObject,
}

/// <summary>What a thing of a location is besides its shape. Every part may be missing.</summary>
public sealed class AssetPayloadData
{
    public int AssetTypeEnumRaw { get; set; }
    public AssetTypeEnum AssetTypeEnum
    {
        // Shares its storage with AssetTypeEnumRaw; an unset number gives Template.
        get => (AssetTypeEnum)AssetTypeEnumRaw;
        set => AssetTypeEnumRaw = (int)value;
    }
    public ActionPayloadParticles? Particles { get; set; }
    public AssetParticlesPayload? AssetParticles { get; set; }
    public AssetStaticLightPayload? StaticLight { get; set; }
    public AssetBillboardLightPayload? BillboardLight { get; set; }
    public AssetPathwayPayload? Pathway { get; set; }
    public AssetProjectedTexturePayload? ProjectedTexture { get; set; }
    public AnimatorHelperParametersPayloadData? AnimatorHelperParameters { get; set; }
    public AssetPayloadShadowWeight? ShadowWeight { get; set; }
    public AssetPayloadIgnoreWater? IgnoreWater { get; set; }
}

public sealed record AssetParticlesPayload(bool IsDefault, int ThemeId, int AssetId, Vector3 Offset);

public sealed record AssetStaticLightPayload(float Range, float Multiply, float Power, string? ColorRaw) : IStaticLightParameters;

public sealed record AssetBillboardLightPayload(
    float Scale,
    float PerspectiveDepthOffset,
    float Multiply,
    float Power,
    float WaveSpeed,
    float WavePhase,
    float WaveSize,
    float WaveMultiply,
    string? TintRaw
) : IBillboardLightParameters;

public sealed record AssetProjectedTexturePayload(int TextureId);

/// <summary>
/// A wrapper of its own, so that a missing weight, null, differs from a weight of 0.
/// </summary>
public sealed record AssetPayloadShadowWeight(float Value);

/// <summary>
/// Null says nothing about water, while a Value of false says it expressly.
/// </summary>
public sealed record AssetPayloadIgnoreWater(bool Value);

public sealed class AssetPathwayPayload : IPathwayParameters
{
    public int DataVersion { get; set; }
    public float WidthMultiply { get; set; }
    public PathwayPoint[] Points { get; set; } = [];
}
