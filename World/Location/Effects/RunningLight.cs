using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Model;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Lasers;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Objects;

namespace Quarrymoor.World.Location.Effects;

/// <summary>Light from where it stands to somewhere in the world.</summary>
public interface ILightBeam
{
    /// <param name="goesOut">nothing takes it there</param>
    void Shine(Vector3 to, LaserColorId color, bool goesOut);
}

/// <summary>The part of a thing that has the colour of the light it is about.</summary>
public interface IColoredGlass
{
    /// <param name="burns">light is in it</param>
    void Show(IReadOnlyList<LaserColorId> colors, bool burns);
}

/// <summary>
/// Shows where light runs, and lets lamps burn that it reaches. Whatever changes in the location makes it look again with the next
/// frame; between two looks the beams follow what is moved.
/// </summary>
internal sealed class RunningLight : ThornEngineBehavior<PresentationContext>
{
    private const string Beam = "effects/beam";

    /// <summary>Over the floor of a cell: where all its things have their glass.</summary>
    private const float Height = .54f;

    private readonly List<(LaserBeam Beam, SceneObject View)> _shown = [];
    private bool _isStale = true;

    private static LocationInitializerManagerBehaviour? View =>
        Context.LocationInitializerManagerBehaviour is { } view && view.IsLocationInitialized() ? view : null;

    protected override void OnEnable()
    {
        RegisterEvent<LocationModel.LocationModelTileChangedEvent>(OnTileChanged);
        RegisterEvent<LocationModel.LocationModelTileRotationChangedEvent>(OnTileTurns);
    }

    protected override void OnDisable()
    {
        UnregisterEvent<LocationModel.LocationModelTileChangedEvent>(OnTileChanged);
        UnregisterEvent<LocationModel.LocationModelTileRotationChangedEvent>(OnTileTurns);
    }

    private void OnTileChanged(LocationModel.LocationModelTileChangedEvent changed) => _isStale = true;

    private void OnTileTurns(LocationModel.LocationModelTileRotationChangedEvent changed) => _isStale = true;

    protected override void LateUpdate()
    {
        if (View?.Model is not { } location)
            return;
        if (_isStale)
            Look(location);
        foreach (var (beam, shown) in _shown)
            Aim(location, beam, shown);
    }

    private void Look(IReadOnlyLocationModel location)
    {
        _isStale = false;
        var beams = LaserBeams.Trace(location, tile =>
            location.GetTileSessionData(tile)?.ReferenceToTile?.GetLevelComponentRotatable().GetIsRotating() == true
        );
        if (!beams.SequenceEqual(_shown.Select(static s => s.Beam)))
            Show(beams);
        LaserBeams.LightLamps(location, beams, GameModelContext.CommandProcessorType.Server);
    }

    private void Show(List<LaserBeam> beams)
    {
        foreach (var (_, old) in _shown)
            old.Destroy();
        _shown.Clear();
        foreach (var beam in beams)
            if (Host.Get<LocationObjectFactory>().Instantiate(Beam, Object) is { } made)
                _shown.Add((beam, made));
    }

    private static void Aim(IReadOnlyLocationModel location, LaserBeam beam, SceneObject shown)
    {
        Vector3 from = GlassOf(location, beam.From),
            way = beam.Side.ToGridVector() is var side ? new(side.X, 0, side.Z) : default;
        // up to the face of what stops it
        float length = Math.Abs(beam.End.X - from.X) * Math.Abs(way.X) + Math.Abs(beam.End.Z - from.Z) * Math.Abs(way.Z) - .5f;
        shown.Transform.Position = from;
        shown.Get<ILightBeam>()!.Shine(beam.Hit is { } hit ? GlassOf(location, hit) : from + way * length, beam.Color, beam.Hit == null);
    }

    private static Vector3 GlassOf(IReadOnlyLocationModel location, TileId tile) =>
        (location.GetTileSessionData(tile)?.ReferenceToTile?.Transform.Position ?? location.GetPositionWorld(tile))
        + new Vector3(0, Height, 0);
}
