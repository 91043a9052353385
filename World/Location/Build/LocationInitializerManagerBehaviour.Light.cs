/*
 * Sets up the light of a location, lets scripts override parts of it, and covers or uncovers
 * areas. SetUpLight creates the controller, and InitUnlitController applies the preset, then the
 * location's own values, then a saved override, and last the vision areas. _presetLight holds the
 * values before any override and is what SetUnlitOverride falls back to. SetVision either switches
 * fog in the controller or, for hidden areas, darkens things and shows a mist from _darkRooms;
 * RefreshFOW then passes the hidden cells on. Without a controller the location still begins, and
 * overrides and vision changes do nothing.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Model;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.DynamicParameters;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Light;
using Quarrymoor.World.Location.Effects;
using Quarrymoor.World.Location.Objects;

namespace Quarrymoor.World.Location;

// The light of the location, and what lies in the mist.
public sealed partial class LocationInitializerManagerBehaviour
{
    private const string Address = "places/light";

    /// <summary>Not as texts: a sun can be brighter than a text can say.</summary>
    private readonly record struct PresetLight(
        Vector4 Ambient,
        Vector4 Sun,
        Vector4 Shadow,
        Vector4 ShadowNpc,
        Vector4 ShadowSun,
        float Rotation,
        float Angle,
        float Sky
    );

    /// <summary>As the place began: scripts change single values, and the rest goes back to it.</summary>
    private PresetLight _presetLight;

    /// <summary>Whatever the light does not understand, it leaves as it is; the location begins.</summary>
    private void SetUpLight(Action onReady)
    {
        // Null if the template yields no object or the object has no controller.
        UnlitController = Host.Get<LocationObjectFactory>().Instantiate(Address, Object, silent: true)?.Get<UnlitController>();
        if (UnlitController == null)
        {
            // There is no light to report back, so readiness has to be reported here, or the
            // location would go on waiting for it.
            onReady();
            return;
        }
        try
        {
            InitUnlitController(UnlitController, Definitions, onReady);
        }
        catch (Exception e)
        {
            // What was applied before the error stays applied; the steps after it are left out.
            Log.Error($"{_locationId.Id} stays in plain light: {e}", "Location");
            onReady();
        }
    }

    private void InitUnlitController(UnlitController light, LocationDefinitions definitions, Action onUnlitControllerReady)
    {
        var location = definitions.GetLocationDefinition();
        // The corners are cells, counted from zero: a location of 20 by 12 reaches from (0, 0) to
        // (19, 11).
        light.Init(Camera, Vector2.Zero, new(location.SizeX - 1, location.SizeZ - 1), onUnlitControllerReady);
        // The box counts only if the location has no light parameters of its own.
        if (location.UVWBox is { } box && string.IsNullOrEmpty(location.UnlitParameters))
        {
            light.SetLevel_UVSpace(box.UVDimensions, box.UVPosition, new(.5f));
            light.SetLevel_UVWSpace(box.UVWDimensions, box.UVWPosition, new(.5f));
        }
        // From the general to the particular: the preset first, then the location's own
        // parameters, depth and payload, each of which may replace what came before. Moving the
        // preset down would undo them.
        SetUnlitPreset(location.UnlitPreset);
        if (!string.IsNullOrEmpty(location.UnlitParameters))
            light.Set_ArtPass_JsonData(location.UnlitParameters);
        // Zero means that the location names no depth, and the one already set is kept.
        if (location.UnlitSystemDepth != 0)
            light.SetParam_FX_Ambient_HolderDepth(location.UnlitSystemDepth);
        if (location.UnlitPayload is { } extra)
            Apply(light, location, extra);
        // SetUnlitPreset has remembered the bare preset. The location's own values came after it,
        // so the light is remembered again; otherwise an override would fall back to the wrong
        // values.
        RememberLight(light);
        // after the values of the place, or these would be stronger at the next visit than they are now
        if (
            location.UnlitOverrideTileId is { } tile
            && _locationModel.GetTileSessionData(tile)?.UnlitOverrideStateId is { Length: > 0 } state
            && definitions.GetLocationDecorationStateDefinition(state).PayloadDeserialized is ActionPayloadUnlit payload
        )
            SetUnlitOverride(payload);
        // The areas are created without telling anybody. The single refresh further down, after
        // the inversions, covers them all.
        foreach (var vision in definitions.GetLocationTileDefinitions().Where(static t => t.TileType == TileTypeEnum.Vision))
            CreateVision(light, vision);
        if (location.Payload.VisionArea is { IsTintInverted: true })
            light.FOW_Tint_Invert(true);
        if (location.Payload.VisionArea is { IsFadeInverted: true })
            light.FOW_Fade_Invert(true);
        RefreshFOW(light);
        light.SetShadowProjector_FollowTargetTransform(LocationCamera.Transform, constantUpdate: false);
        light.UpdateFXAmbientBackground_and_WaterBorders();
    }

    private static void Apply(UnlitController light, LocationDefinition location, UnlitPayload payload)
    {
        light.SetParam_FX_IgnoreFOW(payload.IgnoreFOW);
        light.FOW_SetTintBlur(payload.TintBlur);
        light.FOW_SetFadeBlur(payload.FadeBlur);
        light.FOW_SetDepthRange(payload.DepthRange);
        // Without exposed parameters, only the fog settings above are applied.
        if (payload.UnlitExposedParameters is not { Parameters.Count: > 0 } parameters)
            return;
        // The id is made of the preset, the location and whether it has parameters of its own, so
        // that locations do not share an entry.
        string id = DynamicParametersReadOnlyController.CreateCacheIdForUnlitController(
            !string.IsNullOrEmpty(location.UnlitParameters),
            location.UnlitPreset,
            location.IdRaw
        );
        DynamicParametersReadOnlyController
            .CreateForUnlitController(id, light.ExposedLevelParameters, _ => parameters)
            .FromModelToController();
    }

    // ---- presets and what scripts change of them

    /// <summary>The first of that name, else the first of all.</summary>
    public void SetUnlitPreset(string? presetName)
    {
        // Needs a controller, unlike SetUnlitOverride, which returns without one.
        var light = UnlitController!;
        if (light.PresetList.Count == 0)
            throw new ArgumentException("There are no lights to choose from.");
        // The new preset becomes what later overrides fall back to, and values from an earlier
        // override are not carried into it by this class.
        light.SetLevel_MoodPreset(light.UnlitSystem.PresetManager.IndexOf(presetName));
        RememberLight(light);
    }

    /// <summary>
    /// The values must match those that SetUnlitOverride sets, in the order of PresetLight. One
    /// that is added there but not here would have nothing to go back to.
    /// </summary>
    private void RememberLight(UnlitController light) =>
        _presetLight = new(
            light.GetParam_Ambient_Color(),
            light.GetParam_MainLight_Color(),
            light.GetParam_Shadow_Color(),
            light.GetParam_Shadow_ColorNpc(),
            light.GetParam_ShadowSun_Color(),
            light.GetParam_MainLight_Rotation(),
            light.GetParam_MainLight_Angle(),
            light.GetParam_FakeSkyBox_Rotation()
        );

    /// <summary>
    /// Overrides replace each other and do not add up, as each value the payload leaves out returns
    /// to the remembered one. If the first payload changes the sun and the second only the ambient
    /// colour, the sun goes back to its preset. A payload that names nothing takes the whole
    /// override away.
    /// </summary>
    public void SetUnlitOverride(ActionPayloadUnlit payload)
    {
        if (UnlitController is not { } light)
            return;
        var preset = _presetLight;
        light.SetParam_Ambient_Color(payload.IsAmbientColor ? HTMLToColor(payload.AmbientColor) : preset.Ambient);
        light.SetParam_MainLight_Color(payload.IsMainLightColor ? HTMLToColor(payload.MainLightColor) : preset.Sun);
        light.SetParam_Shadow_Color(payload.IsShadowColor ? HTMLToColor(payload.ShadowColor) : preset.Shadow);
        light.SetParam_Shadow_ColorNpc(payload.IsShadowColorNpc ? HTMLToColor(payload.ShadowColorNpc) : preset.ShadowNpc);
        light.SetParam_ShadowSun_Color(payload.IsShadowSunColor ? HTMLToColor(payload.ShadowSunColor) : preset.ShadowSun);
        light.SetParam_MainLight_Rotation(payload.IsMainLightRotation ? payload.MainLightRotation : preset.Rotation);
        light.SetParam_MainLight_Angle(payload.IsMainLightAngle ? payload.MainLightAngle : preset.Angle);
        light.SetParam_FakeSkyBox_Rotation(payload.IsMainFakeSkyboxRotation ? payload.MainFakeSkyboxRotation : preset.Sky);
    }

    /// <summary>A text that is no colour is white.</summary>
    public static Vector4 HTMLToColor(string? text) => Colors.Parse(text) ?? Vector4.One;

    public static string ColorToHTML(Vector4 color)
    {
        // Clamped first, since a part above 1 would need more than two digits. (1, 0.5, 0, 1)
        // gives #FF8000FF: 127.5 is rounded to the even 128, which is 80. A sun brighter than 1
        // loses its strength this way.
        var c = Vector4.Clamp(color, Vector4.Zero, Vector4.One) * 255;
        return $"#{(int)MathF.Round(c.X):X2}{(int)MathF.Round(c.Y):X2}{(int)MathF.Round(c.Z):X2}{(int)MathF.Round(c.W):X2}";
    }

    // ---- what lies in the mist

    private void CreateVision(UnlitController light, LocationTileDefinition vision)
    {
        // The number of maps so far is the new id: with two registered, this one gets 2. It has to
        // be read before the registration, and the registration has to come before SetVision,
        // which looks the id up.
        int id = _locationModel.LocationPresentationModel.GetVisionMapCount();
        Tell(new PresentationSetVisionMapInput(_locationId, vision.Id, id));
        // Tile ids without a definition become null here and are dropped by OfType.
        var cells = (vision.TileIds ?? []).ConvertAll(t => Definitions.GetLocationTileDefinition(t)).OfType<LocationTileDefinition>();
        // A hidden area has no fog in the controller; SetVision covers it with darkness and mist
        // instead.
        if (vision.VisionType != VisionTypeEnum.hide)
            light.CreateFOW(
                id,
                [.. cells.Select(static c => (c.PositionX, c.PositionZ))],
                vision.VisionType,
                vision.GetPayload<VisionAreaLocationTilePayload>()?.VisionBorder ?? 0
            );
        // The saved state wins over the definition, which counts only if there is no record.
        SetVision(vision.Id, _locationModel.GetTileSessionData(vision.Id)?.IsEnabled ?? vision.IsEnabled, dispatchEvent: false);
    }

    /// <param name="dispatchEvent">everybody is told which cells lie in the mist now</param>
    public void SetVision(TileId visionTileId, bool isVisionEnabled, bool dispatchEvent)
    {
        // Shared by setup and later changes. The kind of area decides how it is covered; pass
        // dispatchEvent as false when several areas change and refresh once afterwards.
        if (UnlitController is not { } light || Definitions.GetLocationTileDefinition(visionTileId) is not { } vision)
            return;
        int id = _locationModel.LocationPresentationModel.GetVisionMapId(visionTileId);
        switch (vision.VisionType)
        {
            // Two things belong together here: what stands on the tiles is marked as in the dark,
            // and the mist is laid over the floor.
            case VisionTypeEnum.hide:
                foreach (var tile in vision.TileIds ?? [])
                foreach (var thing in _locationModel.LocationPresentationModel.GetLocationObjectsByTileId(tile) ?? [])
                    ((LocationObjectBaseBehaviour)thing).IsInDark = isVisionEnabled;
                Darken(vision, isVisionEnabled);
                break;
            case VisionTypeEnum.tint or VisionTypeEnum.fade:
                if (isVisionEnabled)
                    light.ShowFOW(id);
                else
                    light.HideFOW(id);
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(visionTileId), $"{vision.VisionType} is no way to cover something.");
        }
        if (dispatchEvent)
            RefreshFOW(light);
    }

    /// <summary>
    /// One mist for each hidden area, with the world positions of its walkable cells. It is made
    /// when the area first becomes dark and kept from then on; FloorInTheDark reads the floors of
    /// those now active.
    /// </summary>
    private readonly Dictionary<TileId, (SceneObject Mist, List<Vector3> Floor)> _darkRooms = [];

    private void Darken(LocationTileDefinition vision, bool isDark)
    {
        if (!_darkRooms.TryGetValue(vision.Id, out var room))
        {
            // An area that was never dark has nothing to switch off. If the mist cannot be made,
            // nothing is stored, and the next darkening tries again.
            if (!isDark || Host.Get<LocationObjectFactory>().Instantiate(IDarkRoom.Address, Object, silent: true) is not { } made)
                return;
            _darkRooms[vision.Id] = room = (
                made,
                [
                    .. (vision.TileIds ?? [])
                        .Where(t => Definitions.GetLocationTileDefinition(t)?.TileType == TileTypeEnum.Walkable)
                        .Select(_locationModel.GetPositionWorld),
                ]
            );
            // The mist is fitted once, when it is made; later changes only switch it on and off.
            made.Get<IDarkRoom>()!.Cover(room.Floor, BesideThem(room.Floor));
        }
        room.Mist.Active = isDark;
    }

    /// <summary>Where something stands or grows between cells and at their edge.</summary>
    private List<(Vector3 Cell, bool Grows)> BesideThem(List<Vector3> floor) =>
        [
            .. from tile in Definitions.GetLocationTileDefinitions()
            where tile.TileType == TileTypeEnum.Blocker
            let at = _locationModel.GetPositionWorld(tile.Id)
            where floor.Exists(f => f.Y == at.Y && MathF.Abs(f.X - at.X) < 1.5f && MathF.Abs(f.Z - at.Z) < 1.5f)
            select (at, AssetsHolder.Get<ICommonGround>()?.FootingAt(at) == Footing.Grass),
        ];

    /// <summary>Where a ray meets a floor that nobody sees.</summary>
    internal Vector3? FloorInTheDark(Vector3 from, Vector3 direction)
    {
        // the highest floor is met first
        foreach (
            var cell in _darkRooms
                .Values.Where(static r => r.Mist.Active)
                .SelectMany(static r => r.Floor)
                .OrderByDescending(static c => c.Y)
        )
        {
            // The ray is cut with the height of the floor. From (0, 10, 0) along (0.5, -1, 0), a
            // floor at height 2 gives the factor 8 and the point (4, 2, 0). It counts only if it
            // lies in that floor's own cell; otherwise the next cell is tried.
            var at = from + direction * ((cell.Y - from.Y) / direction.Y);
            if (Space.Cell(at) == Space.Cell(cell))
                return at;
        }
        return null;
    }

    private void RefreshFOW(UnlitController light) => Context.IngameManager.RefreshFOW(light.Get_HiddenCells());
}
