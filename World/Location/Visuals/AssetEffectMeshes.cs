using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model.Location.DynamicParameters;

namespace Quarrymoor.World.Location.Visuals;

/// <summary>An effect whose values stand in the corners of a mesh of its own, so that all of its kind share one material.</summary>
public abstract class AssetFXMesh : Component
{
    public MeshRenderer? Renderer { get; set; }
    public Mesh? OriginalMesh { get; set; }

    protected override void OnStart() => UpdateMesh();

    public void UpdateMesh()
    {
        if (Renderer == null || OriginalMesh == null)
            return;
        Renderer.Mesh = new Mesh(OriginalMesh.Name + "_DynMesh", [.. OriginalMesh.Vertices.Select(Change)], OriginalMesh.Triangles);
    }

    protected abstract Vertex Change(Vertex vertex);
}

/// <summary>
/// A glow around a source of light. It faces the view, and may flicker. Position: corner and how near to the viewer; normal: the
/// wave; coordinate: power and strength; alpha: how much the wave changes the light.
/// </summary>
public sealed class AssetFXBillboardLight : AssetFXMesh
{
    public float Scale { get; set; } = 1;
    public float PerspectiveDepthOffset { get; set; }
    public Vector4 Tint { get; set; } = Vector4.One;
    public float Multiply { get; set; } = 1;
    public float Power { get; set; } = 1;
    public float WaveSpeed { get; set; } = 1;
    public float WavePhase { get; set; } = .5f;
    public float WaveSize { get; set; } = .15f;
    public float WaveMultiply { get; set; } = .15f;

    public void UpdateLightParams() => UpdateMesh();

    protected override Vertex Change(Vertex v) =>
        new(
            v.Position with { Z = 0 } * Scale + new Vector3(0, 0, PerspectiveDepthOffset),
            new(WaveSpeed, WavePhase, WaveSize),
            (v.Color * Tint) with
            {
                W = WaveMultiply,
            },
            new(Power, Multiply)
        );
}

/// <summary>
/// A sheet of light, steam or dust between two shapes: green of the authored colour says to which of them a corner belongs, blue
/// which colour it has, red how much it glows. Normal: how it drifts, and its power.
/// </summary>
public sealed class AssetFXMeshTransform : AssetFXMesh
{
    [AssetFieldExposedToEditor(AssetParameterNameEnum.Multiply)]
    public float Multiply { get; set; } = 1;

    [AssetFieldExposedToEditor(AssetParameterNameEnum.Power)]
    public float Power { get; set; } = 1;

    [AssetFieldExposedToEditor(AssetParameterNameEnum.Glow)]
    public float Glow { get; set; }

    [AssetFieldExposedToEditor(AssetParameterNameEnum.Scale)]
    public float Scale { get; set; } = 1;

    [AssetFieldExposedToEditor(AssetParameterNameEnum.ScaleDimension)]
    public Vector3 ScaleDimension { get; set; } = Vector3.One;

    [AssetFieldExposedToEditor(AssetParameterNameEnum.ScaleOffsetEnd)]
    public Vector3 ScaleOffset_End { get; set; }
    public Vector3 PositionOffset_Start { get; set; }

    [AssetFieldExposedToEditor(AssetParameterNameEnum.PositionOffsetEnd)]
    public Vector3 PositionOffset_End { get; set; }

    [AssetFieldExposedToEditor(AssetParameterNameEnum.Tint)]
    public Vector4 Tint { get; set; } = Vector4.One;

    [AssetFieldExposedToEditor(AssetParameterNameEnum.StartColor)]
    public Vector4 StartColor { get; set; } = Vector4.One;

    [AssetFieldExposedToEditor(AssetParameterNameEnum.EndColor)]
    public Vector4 EndColor { get; set; } = Vector4.One;

    [AssetFieldExposedToEditor(AssetParameterNameEnum.GlowColor)]
    public Vector4 GlowColor { get; set; } = Vector4.One;

    [AssetFieldExposedToEditor(AssetParameterNameEnum.UVTiling, "UV Tiling")]
    public Vector2 UVTiling { get; set; } = Vector2.One;

    [AssetFieldExposedToEditor(AssetParameterNameEnum.UVRotation, "UV Rotation")]
    public float UVRotation { get; set; }

    [AssetFieldExposedToEditor(AssetParameterNameEnum.ShiftSpeed, "UV Shift Speed")]
    public float ShiftSpeed { get; set; } = .15f;

    [AssetUpdateParams(AssetTypeEnum.DynamicDecals)]
    public void UpdateMeshParams() => UpdateMesh();

    protected override Vertex Change(Vertex v)
    {
        var (c, size) = (Vector4.Clamp(v.Color, Vector4.Zero, Vector4.One), ScaleDimension * Scale);
        var (start, end) = (v.Position * size + PositionOffset_Start, v.Position * (size + ScaleOffset_End) + PositionOffset_End);
        var color = Vector4.Lerp(Vector4.Lerp(EndColor, StartColor, c.Z) * Tint, GlowColor, Math.Clamp(c.X * Glow, 0, 1));
        var (sin, cos) = MathF.SinCos(UVRotation * MathF.PI / 180);
        return new(
            Vector3.Lerp(end, start, c.Y),
            new(cos * ShiftSpeed, -sin * ShiftSpeed, Power),
            color with
            {
                W = Math.Clamp(color.W * c.W * Multiply, 0, 1),
            },
            v.Texture * UVTiling
        );
    }
}
