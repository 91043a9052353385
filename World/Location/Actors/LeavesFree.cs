using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model.Location;
using Quarrymoor.World.Location.Tiles;

namespace Quarrymoor.World.Location.Actors;

/// <summary>What a bubble should not cover: the player, before all else, and what can be tapped or has to do with light.</summary>
internal sealed class LeavesFree(Host host, IReadOnlyLocationModel location)
{
    /// <summary>Its middle, and above it what many wear: the number on a stone, the head of a lever.</summary>
    private static readonly Vector3[] OfThings = [new(0, .35f, 0), new(-.3f, .75f, 0), new(.3f, .75f, 0)];

    /// <summary>Also things that were dug away, opened or moved meanwhile.</summary>
    private const double SecondsBetweenLooks = 1;

    private static readonly Vector3[] OfThePlayer =
    [
        new(0, .2f, 0),
        new(0, .7f, 0),
        new(0, 1.2f, 0),
        new(-.3f, 1.1f, 0),
        new(.3f, 1.1f, 0),
    ];

    private readonly List<Vector3> _things = [];
    private double _lastLook = double.MinValue;

    /// <param name="points">of the window</param>
    public void Fill(List<Vector2> points)
    {
        if (host.Get<Cameras>().Main is not { } camera)
            return;
        if (host.Clock.RealTime - _lastLook > SecondsBetweenLooks)
            Look();
        if (location.LocationPresentationModel.GetPlayerActor() is LocationActorBehaviour player && player.Alive())
            foreach (var part in OfThePlayer)
                Add(player.Transform.Position + part);
        foreach (var thing in _things)
        foreach (var part in OfThings)
            Add(thing + part);

        void Add(Vector3 point)
        {
            if (camera.ToScreen(point) is { Z: > 0 } seen)
                points.Add(new(seen.X, seen.Y));
        }
    }

    private void Look()
    {
        _lastLook = host.Clock.RealTime;
        _things.Clear();
        foreach (var tile in location.LocationDefinitions!.GetLocationTileDefinitions())
            if (location.GetTileSessionData(tile.Id)?.ReferenceToTile is { } thing && IsNeeded(thing))
                _things.Add(location.GetPositionWorld(tile.Id));
    }

    /// <summary>Nobody taps an eye, but one has to see which light it waits for.</summary>
    private static bool IsNeeded(ILocationTileBase thing) => thing.IsReactingToPlayerInput() || thing is LocationTileLaserBehaviour;
}
