using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Model.Location.DynamicParameters;
using Quarrymoor.World.Light;
using Quarrymoor.World.Location.Effects;
using Quarrymoor.World.Sound;

namespace Quarrymoor.World.Location.Visuals;

/// <summary>
/// The card that every thing of the catalogue carries: what it is, how it sounds, how large it is. Through it a location gives a
/// thing its collider and its look. A number that names no kind is no kind.
/// </summary>
public sealed class Editor_AssetKeyword : Component
{
    private AssetTextHandler? _text;
    private Collider? _collider;

    public int TypeID { get; set; }
    public int ThemeID { get; set; }
    public float NpcSpeed_Walk { get; set; } = 3.5f;
    public TileMaterialEnum TileMaterial { get; set; }
    public int TileBreakSoundID { get; set; }
    public int TileDragSoundID { get; set; }
    public int TileRotationSoundID { get; set; }

    /// <summary>The collider is as its template made it.</summary>
    public bool KeepUserOverrides { get; set; }
    public Vector3 AssetBoundSize { get; set; } = Vector3.One;
    public Vector3 AssetBoundCenter { get; set; } = new(0, .5f, 0);
    public Vector3 TileDimension { get; set; } = Vector3.One;
    public IReadOnlyList<string> AssetTagList { get; set; } = [];

    /// <summary>It only helps whoever builds a location, so its shape is not seen in play.</summary>
    public bool IsLevelEditorHelper { get; set; }
    public SceneObject? GeometryRoot { get; set; }

    /// <summary>The sounds of its moving parts; the thing that it shows sets it.</summary>
    public IAnimationSoundHandler? SoundHandler { get; set; }
    public Collider? CustomCollider { get; set; }
    public Collider? MainCollider => _collider ??= Get<Collider>();

    /// <summary>The light of the scene, once somebody has asked for it.</summary>
    public UnlitController? UnlitController { get; set; }
    public SurfaceLayers Surfaces => field ??= new(Object);
    private FxInteractiveHandler Interactive => field ??= new(Object, Surfaces);
    public bool IsHighLighted => Surfaces.Glow > 0;
    public bool IsIgnoreWater => Surfaces.IsAboveWater;

    public void PlaySound(int soundId) => SoundHandler?.PlaySound(soundId, Transform);

    public bool Is(AssetKind kind) => TypeID == (int)kind;

    // ---- what takes the values that its row may give it

    public AssetTypeEnum AssetType { get; set; }

    [AssetType(AssetTypeEnum.DynamicDecals)]
    public AssetFXMeshTransform? FxMeshTransform => Object.GetBelow<AssetFXMeshTransform>(inactive: true);

    [AssetType(AssetTypeEnum.Pathway)]
    public AssetPathway? PathwayHandler => Object.GetBelow<AssetPathway>(inactive: true);

    public object? GetAssetTypeHandler() =>
        AssetType switch
        {
            AssetTypeEnum.DynamicDecals => FxMeshTransform,
            AssetTypeEnum.Pathway => PathwayHandler,
            _ => null,
        };

    // ---- text over it

    /// <param name="addToAsset">makes one where there is none</param>
    public AssetTextHandler? GetTextHandler(bool addToAsset)
    {
        if (_text != null || !addToAsset)
            return _text;
        Object.Add("Text", o =>
        {
            o.Transform.LocalPosition = new(AssetBoundCenter.X, AssetBoundSize.Y * .6f + AssetBoundCenter.Y, AssetBoundCenter.Z);
            _text = o.Add<AssetTextHandler>();
        });
        return _text;
    }

    public void Set_TileTextHandler_State(bool isActive)
    {
        if (_text != null)
            _text.Object.Active = isActive;
    }

    // ---- colliders

    public void Set_ColliderState(bool isActive)
    {
        if (MainCollider != null)
            MainCollider.Enabled = isActive;
    }

    /// <summary>What only decorates is not touched; the rest is as large as its kind.</summary>
    public void Resolve_Collider()
    {
        if (MainCollider is not { } collider)
            return;
        collider.Enabled = (AssetKind)TypeID is not (AssetKind.Deco or AssetKind.WaterValve or AssetKind.Pathway or AssetKind.Lights);
        if (KeepUserOverrides)
            return;
        Vector3? size = (AssetKind)TypeID switch
        {
            AssetKind.Door => new(1, TileDimension.Y, 1),
            AssetKind.Tile
            or AssetKind.Lever
            or AssetKind.Draggable
            or (>= AssetKind.LaserSource and <= AssetKind.LaserFilter)
            or AssetKind.Entrance => new(1, .5f, 1),
            AssetKind.DraggablePlatform => new(1, .15f, 1),
            AssetKind.Player or AssetKind.NPC => new(.7f, 1, .7f),
            _ => null,
        };
        if (size is { } s)
            (collider.Size, collider.Center) = (s, new(0, s.Y / 2, 0));
    }

    // ---- looks

    /// <summary>It says that it can be touched.</summary>
    /// <param name="interactivityId">0 is the gold that all have; others lie over it, in the colours of the light system</param>
    public void Set_VisualState_Interactive(int interactivityId = 0)
    {
        Interactive.InteractiveMaterial =
            interactivityId == 0
                ? null
                : (UnlitController ??= Host.Root.GetBelow<UnlitController>())?.UnlitSystem?.FxOutlineParams.GetInteractiveMaterialByID(
                    interactivityId
                );
        Interactive.ApplyFx();
    }

    public void Set_VisualState_Default() => Interactive.RemoveFx();

    /// <summary>As things of its kind usually are.</summary>
    public void Resolve_InteractiveState()
    {
        if (
            (AssetKind)TypeID
            is AssetKind.Door
                or AssetKind.Lever
                or AssetKind.Draggable
                or AssetKind.LaserTarget
                or AssetKind.LaserMirror
                or AssetKind.Button
                or AssetKind.Sign
                or AssetKind.Pickup
                or AssetKind.CombinationLock
                or AssetKind.Chest
        )
            Set_VisualState_Interactive();
        else
            Set_VisualState_Default();
    }

    public void Resolve_Asset_State(bool isPlayMode)
    {
        if (IsLevelEditorHelper && GeometryRoot != null)
            GeometryRoot.Active = !isPlayMode;
    }

    /// <summary>Lifts it out of the shadows that fall on it, by so many units; 0 gives it its own look back.</summary>
    public void Set_VisualState_ShadowWeight(float weight) => Surfaces.ShadowPushUp = weight;

    public void Set_VisualState_IgnoreWater_ON() => Surfaces.IsAboveWater = true;

    public void Set_VisualState_IgnoreWater_OFF() => Surfaces.IsAboveWater = false;

    /// <summary>The pet is at it.</summary>
    public void Set_VisualState_Highlight_ON() => Surfaces.Glow = .25f;

    public void Set_VisualState_Highlight_OFF() => Surfaces.Glow = 0;

    /// <summary>Something lies over it, by its number in the list of its theme; a number that stands for nothing takes it away.</summary>
    public void Set_ProjectedTexture(int id) => Surfaces.Projected = Host.Get<FXProjectedTextureManager>().Find(ThemeID, id);
}
