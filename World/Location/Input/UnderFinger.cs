using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Location.Objects;
using Quarrymoor.World.Location.Tiles;
using Quarrymoor.World.Location.Visuals;

namespace Quarrymoor.World.Location.Input;

/// <summary>
/// What lay under a finger when it came down: that is what a tap means, whatever the ground does until the finger leaves.
/// </summary>
internal sealed class UnderFinger
{
    /// <summary>
    /// So many pixels apart the halves of a double tap mean the same, also when the picture or a stone has slid on between them.
    /// </summary>
    private const float SameSpot = 12;

    private Vector2 _at;
    private double _time = double.NegativeInfinity;

    public List<RayHit> Hits { get; } = [];
    public Vector3 From { get; private set; }
    public Vector3 Direction { get; private set; }

    /// <summary>The thing whose price was tapped.</summary>
    public LocationTileBaseBehaviour? Priced { get; private set; }

    /// <summary>The finger has come down where it was a moment ago.</summary>
    public bool IsAgain { get; private set; }

    public static LocationTileBaseBehaviour? TileOf(in RayHit hit) =>
        hit.Collider.Object.GetAbove<LocationObjectBaseBehaviour>() as LocationTileBaseBehaviour;

    public void Look(LocationInitializerManagerBehaviour location, Vector2 at)
    {
        double now = location.Host.Clock.Time;
        IsAgain = now - _time < InterfaceInput.DoubleTap && Vector2.Distance(at, _at) <= SameSpot;
        if (!IsAgain)
            (_at, _time) = (at, now);
        (From, Direction) = location.Camera.Ray(at);
        location.Host.Get<Colliders>().Ray(From, Direction, Hits, ~(1 << ProjectConstants.SceneryLayer));
        Priced = PricedAt(location, at);
    }

    /// <summary>What has gone since the finger came down.</summary>
    public void Forget()
    {
        Hits.RemoveAll(static h => !h.Collider.Alive());
        if (!Priced.Alive())
            Priced = null;
    }

    /// <summary>A price hangs over its thing: whoever taps it means that, and not the ground, a wall or a buried stone behind.</summary>
    private LocationTileBaseBehaviour? PricedAt(LocationInitializerManagerBehaviour location, Vector2 screen)
    {
        if (location.Player is not { LocationActorComponent.DraggableData: null } player)
            return null;
        foreach (var hit in Hits)
            if (hit.Collider.Object.GetAbove<LocationObjectBaseBehaviour>() is var thing && thing != player)
            {
                var isBuried = thing is LocationTileBreakableBehaviour { IsInReach: false };
                if (thing is not LocationTileBaseBehaviour ground || !isBuried && ground.IsReactingToPlayerInput())
                    return null;
                break;
            }
        return location.Host.Get<WorldTexts>().At(screen, location.Camera)?.Object.GetAbove<LocationTileBaseBehaviour>();
    }
}
