using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model.Location;

namespace Quarrymoor.World.Location.Actors;

/// <summary>What a bubble should not cover: the player, before all else, and what can be tapped.</summary>
internal sealed class LeavesFree(Host host, IReadOnlyLocationModel location)
{
    private const float Halfway = .35f;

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
            Add(thing);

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
            if (location.GetTileSessionData(tile.Id)?.ReferenceToTile?.IsReactingToPlayerInput() == true)
                _things.Add(location.GetPositionWorld(tile.Id) + new Vector3(0, Halfway, 0));
    }
}
