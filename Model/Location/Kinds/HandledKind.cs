using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Kinds;

/// <summary>What is worked by hand, for its price. Whoever can pay for its lock opens that first.</summary>
public abstract class HandledKind : TileKind
{
    /// <summary>Nobody works on what they stand on, or again before it has come to rest.</summary>
    public sealed override ActionBase? Work(in Tap tap)
    {
        var (tile, location) = (tap.Tile.GetLevelComponentInteractable(), tap.Parameters.LocationModel);
        return tile.CanInteract() && !location.GetPositionGrid(tap.Tile.GetTileId()).IsSameCell(tap.Hands.GetTilePosition())
            ? new ActorActionInteract(tap.Parameters, tile, tap.Hands, tap.Feet)
            : null;
    }

    public sealed override bool Use(in Hand hand)
    {
        if (hand.State.IsLocked && hand.Location.HasEnoughToUnlock(hand.Tile.Id))
            Unlock(hand);
        return !hand.State.IsLocked && Switch(hand);
    }

    protected abstract bool Unlock(in Hand hand);
    protected abstract bool Switch(in Hand hand);

    // ---- what is seen of it

    /// <summary>It is locked and rattles.</summary>
    internal abstract void ShowLocked(ILocationTileComponentInteractable tile);

    /// <summary>It was used and moves, and so does whoever used it.</summary>
    internal abstract void ShowUse(
        ILocationTileComponentInteractable tile,
        TileSessionData state,
        ILocationActorComponent hands,
        ILocationPopups popups
    );
}
