using System.Numerics;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.World.Light.Blocks;

/// <summary>What holds for the whole picture, and the dark spots under figures.</summary>
public sealed class CommonParameters : LightBlock
{
    public float ColorBrightness = 1,
        ColorSaturation = 1;
    public float BlobShadowZOffset = .1f;
    public Vector4 BlobShadowColor = new(0, 0, 0, 1);

    public override void ProcessGlobals()
    {
        Globals.Set("_GBShadowOffset", BlobShadowZOffset);
        Globals["_GBShadowColor"] = BlobShadowColor;
        Globals.Set("_GB_ColorBrightness", ColorBrightness);
        Globals.Set("_GB_ColorSaturation", ColorSaturation - 1);
    }
}

/// <summary>The little light around the hero. The ground around it is darker, so that it is seen on pale stones, too.</summary>
public sealed class PlayerLightParameters : LightBlock
{
    public Vector4 LightColor = new(.5f, .36f, .06f, 1);
    public float LightMultply = 1,
        LightRange = 2.3f;
    private Engine.Transform? PlayerLightGO => BaseSystem.Object.Host.Get<FakeLights>().Player;

    public override void ProcessGlobals()
    {
        bool shines = PlayerLightGO != null;
        float range = LightRange * (PlayerLightGO?.WorldScale.X ?? 1);
        Globals["_GFLColor_0"] = shines ? LightColor : new(0, 0, 0, 1);
        Globals.Set("_GFLMultiply_0", shines ? LightMultply : 0);
        Globals.Set("_GFLRange_0", range);
        Globals.Set("_GFLPos_0", PlayerLightGO?.Position ?? default);
        BaseSystem.Object.Host.Get<Pools>().Carried = shines ? new(PlayerLightGO!.Position, range, range) : null;
    }
}

/// <summary>Edges in the finished picture: sharpened by the hard value, smoothed by the soft one, each in its colour.</summary>
public sealed class FxMeshEdgesParameters : LightBlock
{
    /// <summary>Of light edges, of dark ones, and of both; alpha says how much of it.</summary>
    public Vector4 FxEdgeColorRed = new(1, 1, 1, 0),
        FxEdgeColorGreen = new(1, 1, 1, 0),
        FxEdgeColorBlue = new(1, 1, 1, 0);
    public float FxHardEdges,
        FxSoftEdges;

    public override void ProcessGlobals()
    {
        Globals["_GFXMeshEdgeRedColor"] = FxEdgeColorRed;
        Globals["_GFXMeshEdgeGreenColor"] = FxEdgeColorGreen;
        Globals["_GFXMeshEdgeBlueColor"] = FxEdgeColorBlue;
        Globals.Set("_GFXMeshEdge_Hard_Value", FxHardEdges);
        Globals.Set("_GFXMeshEdge_Soft_Value", FxSoftEdges);
        Globals.Switch("EDGES", FxHardEdges != 0 || FxEdgeColorRed.W != 0 || FxEdgeColorGreen.W != 0 || FxEdgeColorBlue.W != 0);
    }
}

/// <summary>
/// How things show that they can be touched. Ours do so by their gold, so no shader draws a line around them; other colours may lie
/// over them.
/// </summary>
public sealed class FxOutlineParameters : LightBlock
{
    public float FxOutlinePush = .1f;
    public Vector4 FxOutlineColor = new(0, 0, 0, 1);

    /// <summary>By their ids. The first adds nothing.</summary>
    public readonly Material[] SharedInteractiveMaterials =
    [
        .. new uint[] { 0, 0xFFD060, 0x7FD6B4, 0x6FA8E8, 0xF08048, 0xC088E0, 0xFFFFFF }.Select(
            static (c, i) => new Material("lit") { ["Tint"] = Tint.Of(c, i == 0 ? 0 : .45f) }
        ),
    ];

    public Material GetInteractiveMaterialByID(int id) => SharedInteractiveMaterials[id is > 0 and < 7 ? id : 0];
}

/// <summary>What the sun sees.</summary>
public sealed class ShadowCasterParameters : LightBlock
{
    /// <summary>Only things in these layers throw shadows; the second holds instead when the last says so.</summary>
    public int RuntimeLayerMask = ~0,
        EditorLayerMask;
    public bool UseEditorLayerMaskInRuntime;
    public Vector4 ShadowCasterColor = new(0, 1, 1, 1);

    public override void ProcessParameters()
    {
        if (BaseSystem.Sun is { } sun)
            sun.Layers = UseEditorLayerMaskInRuntime ? EditorLayerMask : RuntimeLayerMask;
    }
}

/// <summary>
/// What the ground of a place wears: a square picture of layers, each spread over so many units. They are laid together once, for
/// the whole place; shaders see only that.
/// </summary>
public sealed class WorldTerrainAtlasParameters : LightBlock
{
    /// <summary>The name of a ground.</summary>
    public string? TerrainAtlasTexture;
    public int AtlasFrameCount = 4,
        AtlasRowCount = 2;
    public float WorldScale = 9,
        AdditionalWorldScale = 6.5f;

    /// <summary>Each layer is shifted so far against the one below it.</summary>
    public Vector2 WorldCenterOffset = new(3.7f, 5.3f),
        UVAtlasRectCorrection = new(.002f);

    private static readonly Material Wear = new("wear");
    private Texture? _atlas;
    private object? _wears;
    private RenderTarget? _worn;

    public override void ProcessGlobals()
    {
        _atlas =
            TerrainAtlasTexture == null ? null : BaseSystem.Object.Host.Get<Engine.Assets>().Find<Texture>($"ground/{TerrainAtlasTexture}");
        Globals.Set("_GWTAFrameCount", _atlas == null ? 0 : AtlasFrameCount);
        if (_atlas == null)
            return;
        Globals.Set("_GWTARowCount", AtlasRowCount);
        Globals.Set("_GWTAWorldScale", WorldScale);
        Globals.Set("_GWTADynamicWorldScale", AdditionalWorldScale);
        Globals["_GWTAWorldOffset"] = new(WorldCenterOffset, 0, 0);
        Globals["_GWTAUVRectCorrection"] = new(UVAtlasRectCorrection, 0, 0);
        Globals["_GWTAUVRect"] = new(1f / AtlasRowCount, 1f / AtlasRowCount, 0, 0);
        var wears = (
            _atlas,
            AtlasFrameCount,
            AtlasRowCount,
            WorldScale,
            AdditionalWorldScale,
            WorldCenterOffset,
            BaseSystem.UvwParams.DeltaUVW,
            BaseSystem.UvwParams.UVW_VolumeOffset
        );
        if (wears.Equals(_wears))
            return;
        _wears = wears;
        _worn = new("Worn ground", 1024, 1024);
        Globals.Set("_GWTATex", _worn.Texture);
    }

    /// <summary>Until somebody has drawn it.</summary>
    internal void Draw()
    {
        if (_atlas != null && _worn is { Uploaded: null })
            BaseSystem.Object.Host.Get<Snapshots>().Copy(_atlas, _worn, Wear);
    }
}
