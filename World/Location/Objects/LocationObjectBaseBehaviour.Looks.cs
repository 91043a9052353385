/*
 * Brings the look of a thing in line with its row and with the saved state of its decoration: the
 * touch look, hidden parts, ready movement, light, particles, pathway and asset parameters. SetUp
 * runs these steps once the visual has come, and the public Refresh methods can be called again
 * later. They share _graphics and _assetKeyword, which SetUp fills; a step that needs one of them
 * does nothing while it is null. Where row and saved state speak of the same matter, the saved
 * state wins, either because it is read first or because it is applied last.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.DynamicParameters;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Light;
using Quarrymoor.World.Location.Visuals;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.World.Location.Objects;

// What the rows and the saved state say about the look of a thing. Scripts change the state, and then these run again.
public abstract partial class LocationObjectBaseBehaviour
{
    /// <summary>The saved state of the decoration that this thing is.</summary>
    private TileSessionData? Decoration => Definition?.DecorationTileId is { } id ? LocationModel.GetTileSessionData(id) : null;

    // ---- whether it looks as if it could be touched

    public void RefreshInteractiveVisual()
    {
        // SetUp calls this itself once the keyword is found, so a call that comes too early loses
        // nothing.
        if (_assetKeyword == null || Definition == null)
            return;
        var saved = Decoration?.GetDecorationPayload().AssetInstancedPayload?.InteractiveVisualPayloadData;
        // A saved type of Default also goes before the row: then the abilities decide, and the
        // value in the row is not used.
        var visual = saved?.Type ?? Definition.InteractiveVisual;
        // For Default the data decides, and DefaultIsSwitched turns the answer round: data true
        // with switched true gives Disabled, data false with switched true gives Enabled. The
        // parent is asked only when the value is not Default, and replaces it unless its own is
        // Default: an Enabled child of a Disabled parent ends as Disabled.
        if (visual == InteractiveVisualEnum.Default)
            visual =
                HasTileInteractiveVisualByData() != (saved?.DefaultIsSwitched ?? false)
                    ? InteractiveVisualEnum.Enabled
                    : InteractiveVisualEnum.Disabled;
        else if (InteractiveVisualOfParent() is var parent and not InteractiveVisualEnum.Default)
            visual = parent;
        // Default has been resolved above, so what remains beside Enabled takes the default look.
        if (visual == InteractiveVisualEnum.Enabled)
            _assetKeyword.Set_VisualState_Interactive();
        else
            _assetKeyword.Set_VisualState_Default();
        OnRefreshInteractiveVisual(visual);
    }

    /// <summary>
    /// Looks at the parent's row, not at its saved state. No parent, or an id that is not in the
    /// list, counts as Default and so changes nothing.
    /// </summary>
    private InteractiveVisualEnum InteractiveVisualOfParent() =>
        Definition!.ParentAssetId is { } id
            ? LocationModel.LocationDefinitions!.GetLocationAssetDefinitions().Find(a => a.Id == id)?.InteractiveVisual
                ?? InteractiveVisualEnum.Default
            : InteractiveVisualEnum.Default;

    /// <summary>
    /// Gets the resolved value after the keyword has been switched, so an override need not repeat
    /// the rules about data and parent.
    /// </summary>
    protected virtual void OnRefreshInteractiveVisual(InteractiveVisualEnum interactiveVisual) { }

    /// <summary>What it can do and how it stands make it so.</summary>
    protected virtual bool HasTileInteractiveVisualByData() => false;

    // ---- parts that are left away

    public void RefreshAssetParts()
    {
        // Needs the visual but not the keyword, which is why SetUp can call it before the keyword
        // is looked up.
        if (_graphics?.Get<AssetPartHandler>() is not { } parts || Definition == null)
            return;
        int[] hidden;
        // Three sources in falling order: the saved state, the row, the disabled parts of the
        // catalogue entry. The first that is there decides alone; they are not added together.
        // Without a valid asset id the parts stay as they are.
        if ((Decoration?.GetDecorationPayload().AssetHiddenParts ?? Definition.GetHiddenParts()) is { } wanted)
        {
            if (wanted.All)
            {
                parts.Set_AssetParts(false);
                return;
            }
            hidden = wanted.None ? [] : wanted.Parts;
        }
        else if (Definition.AssetDefIdVo.IsValid())
            hidden = Context.GameModelContext.Definitions.GetAssetDefinition(Definition.AssetDefIdVo)?.DisabledParts ?? [];
        else
            return;
        // Everything is shown first, so that a part hidden by an earlier call comes back when it
        // is no longer listed. With [1, 3] hidden before and [3] now, part 1 appears again and
        // part 3 goes off.
        parts.Set_AssetParts(true);
        foreach (int part in hidden)
            parts.Set_AssetPart(part, false);
    }

    // ---- a ready movement: it floats, sways, turns

    private AnimationHelperGameEditorWrapper? _animationHelperGameEditorWrapper;

    /// <summary>
    /// With no parameters in the saved state or the row it returns without touching a movement that
    /// already runs; to stop one, IsPlaying must be false.
    /// </summary>
    public void RefreshAnimatorHelperParameters()
    {
        var record = Decoration?.GetDecorationPayload();
        if (
            (record?.AssetInstancedPayload?.AnimatorHelperParameters ?? Definition?.GetPayload()?.AnimatorHelperParameters)
            is not { } wanted
        )
            return;
        // The helper is made on the first need and kept, so repeated calls steer the same one
        // instead of stacking movements.
        var helper = (_animationHelperGameEditorWrapper ??= MakeMovable()).AnimationHelperHandler;
        if (!wanted.IsPlaying)
        {
            helper.StopAnimation();
            return;
        }
        helper.LoopCount = wanted.Loop;
        DynamicParametersReadOnlyController
            .CreateForCustomAnimator(_ => _animationHelperGameEditorWrapper, static () => 1, _ => wanted.Parameters)
            .FromModelToController();
    }

    /// <summary>
    /// The helper moves the asset holder, not the thing itself, whose place and direction the rules
    /// read.
    /// </summary>
    private AnimationHelperGameEditorWrapper MakeMovable()
    {
        var helper = Host.Get<Assets>().Make<AnimationHelperHandler>(AnimationHelperHandler.Address, Object);
        helper.AssignTarget(AssetHolder);
        return new(helper);
    }

    /// <summary>What stands close to it takes light from it, once; for what nothing moves.</summary>
    public void Shade(ICommonGround ground)
    {
        // Left out are visuals that move, whose shade would soon be stale, those whose first
        // material is not "lit", and flat ones: a mesh with Half.Y of .05 is skipped, one with .5
        // is shaded.
        if (
            _graphics?.Get<MeshRenderer>()
            is not { Moves: false, Mesh: { Half.Y: > .1f } mesh, Materials: [{ Shader: "lit" }, ..] } renderer
        )
            return;
        var shade = _graphics.Add<VertexOcclusionAssetHandler>(v =>
        {
            v.TargetMeshFilter = renderer;
            v.RawMesh = mesh;
            v.OcclusionStep = .25f;
            v.OccDarkness = .7f;
        });
        // The order counts: recognizing the mesh comes before its points are asked against the
        // ground, and the mesh is recomputed after the last point has its answer. The ground
        // should therefore have gathered its cells before.
        shade.RecognizeMesh();
        foreach (var point in shade.ObjectSpaceOcclusionArea)
            point.IsOccupied = ground.IsSolid(point.WorldSpacePosition);
        shade.RecomputeMesh();
    }

    // ---- light and particles that belong to it

    private void ProcessAssetPayloadFromDefinitions()
    {
        // Runs before the saved state is processed, so that a lamp or pathway set here can still
        // be overwritten there.
        if (Definition?.GetPayload() is not { } payload)
            return;
        if (payload.StaticLight is { } light)
            ShowStaticLight(light);
        if (payload.BillboardLight is { } glow)
            ShowBillboardLight(glow);
        if (payload.Pathway is { } path)
            ShowPathway(path);
        if (payload.AssetParticles is { } particles)
        {
            // The effect is a second visual beside the first one below the asset holder. It may
            // arrive frames later, so its offset is set in the callback.
            var id = particles.IsDefault ? DefaultParticles() : new(particles.ThemeId, particles.AssetId);
            if (id.IsValid())
                RequestVisual(id, effect => effect.Transform.LocalPosition = particles.Offset);
        }
        if (payload.ProjectedTexture is { } texture)
            _assetKeyword?.Set_ProjectedTexture(texture.TextureId);
        if (payload.Particles is { } wanted)
            this.ApplyParticles(wanted);
        if (payload.ShadowWeight is { } weight)
            _assetKeyword?.Set_VisualState_ShadowWeight(weight.Value);
        if (payload.IgnoreWater is { Value: true })
            _assetKeyword?.Set_VisualState_IgnoreWater_ON();
    }

    /// <summary>Those of its own theme, if that has any.</summary>
    private AssetDefIdVO DefaultParticles()
    {
        // The same asset id is tried in the theme of this thing: if the common one is theme A,
        // asset 7 and the thing is of theme B, then B, 7 is taken if the catalogue has it, else A,
        // 7.
        var (common, own) = (
            Constants.DEFAULT_PICKUP_PARTICLE,
            new AssetDefIdVO(Definition!.AssetDefIdVo.ThemeId, Constants.DEFAULT_PICKUP_PARTICLE.AssetId)
        );
        return Context.GameModelContext.Definitions.GetAssetDefinition(own) == null ? common : own;
    }

    private void ProcessAssetPayloadFromSessionData()
    {
        if (Decoration is not { } record)
            return;
        // One state id serves both kinds of light; the type of its payload tells which is meant.
        // An empty id gives null, which matches neither.
        var light = StateOf(record.StaticLightStateId);
        if (light is ActionPayloadStaticLight pool)
            ShowStaticLight(pool);
        else if (light is ActionPayloadBillboardLight glow)
            ShowBillboardLight(glow);
        if (StateOf(record.PathwayStateId) is ActionPayloadPathway path)
            ShowPathway(path);
        if (StateOf(record.ParticlesStateId) is ActionPayloadParticles particles)
            this.ApplyParticles(particles);
    }

    private LocationDecorationActionPayloadBase? StateOf(string? id) =>
        string.IsNullOrEmpty(id) ? null : LocationModel.LocationDefinitions!.GetLocationDecorationStateDefinition(id).PayloadDeserialized;

    /// <summary>The light of a lamp, as its row wants it.</summary>
    private void ShowStaticLight(IStaticLightParameters light)
    {
        // Inactive lamps are found too, and the first one is used; a visual without a lamp is no
        // error. The values go in before UpdateLightParams, which is called once at the end.
        if (Object.AllBelow<FakeLightHandler>(inactive: true) is not [var lamp, ..])
            return;
        lamp.LightColor = LocationInitializerManagerBehaviour.HTMLToColor(light.ColorRaw);
        lamp.LightPower = light.Power;
        lamp.LightRange = light.Range;
        lamp.LightMultiply = light.Multiply;
        lamp.UpdateLightParams();
    }

    /// <summary>The glow around a lamp.</summary>
    private void ShowBillboardLight(IBillboardLightParameters light)
    {
        if (Object.AllBelow<AssetFXBillboardLight>(inactive: true) is not [var glow, ..])
            return;
        glow.Tint = LocationInitializerManagerBehaviour.HTMLToColor(light.TintRaw);
        glow.Multiply = light.Multiply;
        glow.Power = light.Power;
        glow.Scale = light.Scale;
        glow.PerspectiveDepthOffset = light.PerspectiveDepthOffset;
        glow.WaveMultiply = light.WaveMultiply;
        glow.WavePhase = light.WavePhase;
        glow.WaveSize = light.WaveSize;
        glow.WaveSpeed = light.WaveSpeed;
        glow.UpdateLightParams();
    }

    /// <summary>Through the points of its data, in their order. Newer data turns with the thing.</summary>
    private void ShowPathway(IPathwayParameters data)
    {
        // Unlike a missing lamp, a missing pathway is written down, since the data then asks for
        // something that the visual cannot show.
        if (Object.AllBelow<AssetPathway>(inactive: true) is not [var path, ..])
        {
            Log.Warning(
                $"Pathway state is set on tile that doesn't have AssetPathway component! Decoration tile id: "
                    + $"{Definition?.DecorationTileId}"
            );
            return;
        }
        path.InitPoints();
        path.WidthMultiply = data.WidthMultiply;
        // The number of old points is kept, because the new ones are added behind them and the old
        // ones are then taken from the front. With 2 old and 3 new the list grows to 5, and two
        // removals at index 0 leave the 3 new ones.
        int old = path.PointList.Count;
        foreach (var point in data.Points)
        {
            // A point without a position lies on the thing itself. With version 0 the offset is
            // added unturned; otherwise a thing turned by a quarter also turns its offset by a
            // quarter.
            var at = point.Position is { } position ? LocationModel.GetPositionWorld(position) : default;
            path.AddPoint(
                path.PointList.Count - 1,
                Transform.Position + (data.DataVersion == 0 ? at : Vector3.Transform(at, Transform.Rotation))
            );
        }
        for (int i = 0; i < old; i++)
            path.RemovePoint(0);
        // Index i of the list matches index i of the data only after the old points are gone, so
        // this loop must come after the removal.
        for (int i = 0; i < data.Points.Length; i++)
            (path.PointList[i].Tension, path.PointList[i].Width) = (data.Points[i].Tension, data.Points[i].Width);
        path.UpdatePath_Internally();
    }

    /// <summary>The values that its row gives to the part of the thing that takes them.</summary>
    private void SetAssetParameters()
    {
        if (
            _assetKeyword == null
            || Definition is not { } row
            || !row.AssetDefIdVo.IsValid()
            || row.GetAssetParameters() is not { } parameters
        )
            return;
        // The controller may be null for an asset type, and then nothing is set.
        DynamicParametersReadOnlyController
            .CreateForAssetKeywords(row.AssetDefIdVo, _assetKeyword.AssetType, _assetKeyword.GetAssetTypeHandler(), _ => parameters)
            ?.FromModelToController();
    }
}
