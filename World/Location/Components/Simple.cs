/*
 * Hides tiles that are dug away or picked up, and gives climbable and readable ones a type of
 * their own with no behaviour added. Dig either breaks the tile at once or starts a routine that
 * waits for the player's swing to end; both ways lead to Break. Tiles are switched off, not
 * destroyed, and so UnDig can bring them back.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Model.Location;
using Quarrymoor.World.Location.Actors;
using Quarrymoor.World.Location.Tiles;

namespace Quarrymoor.World.Location.Components;

// The abilities that do little or nothing themselves: what counts is who has them.

/// <summary>It gives way: pieces fly, it is heard, and it is gone.</summary>
public sealed class LocationTileComponentDiggableCan(LocationTileBaseBehaviour locationTile)
    : LocationTileComponentBase(locationTile),
        ILocationTileComponentDiggable
{
    /// <summary>Whoever swings a tool is waited for: it breaks when that comes down.</summary>
    public void Dig()
    {
        // Without a location, without a player or with one who is not swinging there is nothing to
        // wait for, and the tile breaks within this call.
        if (Context.LocationInitializerManagerBehaviour is { Player: { IsSwinging: true } player } location)
            location.Start(BreakWhenHit(player));
        else
            Break();
    }

    private IEnumerator<Wait> BreakWhenHit(LocationActorBehaviour player)
    {
        yield return Wait.While(() => player.IsSwinging);
        // Things can change during the swing: the tile may be gone, or no longer count as
        // destroyed. It breaks only if the session data still says so.
        if (LocationTile.Alive() && LocationTile.GetTileSessionData()?.IsDestroyed == true)
            Break();
    }

    private void Break()
    {
        // The effect is an object of the particle manager, not of the tile, so it plays on after
        // the tile is switched off below.
        if (Context.LocationInitializerManagerBehaviour is { } location)
            location.Particles.SpawnParticle(LocationTile);
        LocationTile.PlayBreakableSound();
        LocationTile.SetActive(false);
    }

    /// <summary>
    /// A BreakWhenHit that still waits is not stopped from here; its check of IsDestroyed is what
    /// holds it back.
    /// </summary>
    public void UnDig() => LocationTile.SetActive(true);
}

public sealed class LocationTileComponentDiggableCanNot(LocationTileBaseBehaviour locationTile)
    : LocationTileComponentBase(locationTile),
        ILocationTileComponentDiggable
{
    public void Dig() { }

    public void UnDig() { }
}

public sealed class LocationTileComponentClimbableCan(LocationTileBaseBehaviour locationTile)
    : LocationTileComponentBase(locationTile),
        ILocationTileComponentClimbable
{
    public void Climb() { }
}

public sealed class LocationTileComponentClimbableCanNot(LocationTileBaseBehaviour locationTile)
    : LocationTileComponentBase(locationTile),
        ILocationTileComponentClimbable
{
    public void Climb() { }
}

public sealed class LocationTileComponentPickUpCan(LocationTileBaseBehaviour locationTile)
    : LocationTileComponentBase(locationTile),
        ILocationTileComponentPickUp
{
    public void PickUp() => LocationTile.SetActive(false);
}

public sealed class LocationTileComponentPickUpCanNot(LocationTileBaseBehaviour locationTile)
    : LocationTileComponentBase(locationTile),
        ILocationTileComponentPickUp
{
    public void PickUp() { }
}

/// <summary>
/// Adds no members: having this type instead of the other is all that it says.
/// </summary>
public sealed class LocationTileComponentReadableCan(LocationTileBaseBehaviour locationTile)
    : LocationTileComponentBase(locationTile),
        ILocationTileComponentReadable;

public sealed class LocationTileComponentReadableCanNot(LocationTileBaseBehaviour locationTile)
    : LocationTileComponentBase(locationTile),
        ILocationTileComponentReadable;
