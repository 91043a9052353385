using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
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
        if (_assetKeyword == null || Definition == null) return;
        var saved = Decoration?.GetDecorationPayload().AssetInstancedPayload?.InteractiveVisualPayloadData;
        var visual = saved?.Type ?? Definition.InteractiveVisual;
        if (visual == InteractiveVisualEnum.Default) visual = HasTileInteractiveVisualByData() != (saved?.DefaultIsSwitched ?? false) ? InteractiveVisualEnum.Enabled : InteractiveVisualEnum.Disabled;
        else if (InteractiveVisualOfParent() is var parent and not InteractiveVisualEnum.Default) visual = parent;
        if (visual == InteractiveVisualEnum.Enabled) _assetKeyword.Set_VisualState_Interactive();
        else _assetKeyword.Set_VisualState_Default();
        OnRefreshInteractiveVisual(visual);
    }

    private InteractiveVisualEnum InteractiveVisualOfParent() =>
        Definition!.ParentAssetId is { } id ? LocationModel.LocationDefinitions!.GetLocationAssetDefinitions().Find(a => a.Id == id)?.InteractiveVisual ?? InteractiveVisualEnum.Default : InteractiveVisualEnum.Default;

    protected virtual void OnRefreshInteractiveVisual(InteractiveVisualEnum interactiveVisual) { }
    /// <summary>What it can do and how it stands make it so.</summary>
    protected virtual bool HasTileInteractiveVisualByData() => false;

    // ---- parts that are left away

    public void RefreshAssetParts()
    {
        if (_graphics?.Get<AssetPartHandler>() is not { } parts || Definition == null) return;
        int[] hidden;
        if ((Decoration?.GetDecorationPayload().AssetHiddenParts ?? Definition.GetHiddenParts()) is { } wanted)
        {
            if (wanted.All) { parts.Set_AssetParts(false); return; }
            hidden = wanted.None ? [] : wanted.Parts;
        }
        else if (Definition.AssetDefIdVo.IsValid()) hidden = Context.GameModelContext.Definitions.GetAssetDefinition(Definition.AssetDefIdVo)?.DisabledParts ?? [];
        else return;
        parts.Set_AssetParts(true);
        foreach (int part in hidden) parts.Set_AssetPart(part, false);
    }

    // ---- light and particles that belong to it

    private void ProcessAssetPayloadFromDefinitions()
    {
        if (Definition?.GetPayload() is not { } payload) return;
        if (payload.StaticLight is { } light) ShowStaticLight(light);
        if (payload.AssetParticles is { } particles)
        {
            var id = particles.IsDefault ? Constants.DEFAULT_PICKUP_PARTICLE : new(particles.ThemeId, particles.AssetId);
            if (id.IsValid()) RequestVisual(id, effect => effect.Transform.LocalPosition = particles.Offset);
        }
        if (payload.Particles is { } wanted) this.ApplyParticles(wanted);
    }

    private void ProcessAssetPayloadFromSessionData()
    {
        if (Decoration is not { } record) return;
        if (StateOf(record.StaticLightStateId) is ActionPayloadStaticLight light) ShowStaticLight(light);
        if (StateOf(record.ParticlesStateId) is ActionPayloadParticles particles) this.ApplyParticles(particles);
    }

    private LocationDecorationActionPayloadBase? StateOf(string? id) => string.IsNullOrEmpty(id) ? null : LocationModel.LocationDefinitions!.GetLocationDecorationStateDefinition(id).PayloadDeserialized;

    /// <summary>The light of a lamp, as its row wants it.</summary>
    private void ShowStaticLight(IStaticLightParameters light)
    {
        if (Object.AllBelow<FakeLightHandler>(inactive: true) is not [var lamp, ..]) return;
        (lamp.LightColor, lamp.LightPower, lamp.LightRange, lamp.LightMultiply) = (LocationInitializerManagerBehaviour.HTMLToColor(light.ColorRaw), light.Power, light.Range, light.Multiply);
        lamp.UpdateLightParams();
    }
}
