/*
 * Describes single steps of the pet's behaviour and queues them. PetActionFactory fixes how long
 * or how near each kind goes and whether it can be cancelled; PetActionScheduler hands out the
 * front action and drops those that are finished or cancelled. The caller supplies the time and
 * the distance to the target, and must call Start on what it gets, since an action that was not
 * started never finishes and holds up the queue.
 */
using System.Numerics;
using Quarrymoor.Model.Location;

namespace Quarrymoor.World.Pet;

public enum PetActionTypeEnum
{
    Delay,
    AnimateActivate,
    AnimateDeactivate,
    AnimateDig,
    AnimateFind,
    FollowPlayer,
    FollowTile,
    FollowPosition,
    LookAtPlayer,
    HighlightTile,
}

/// <summary>Something that the pet does until its time is over, or until it is near enough. Without either it ends as soon as it
/// began.</summary>
/// <param name="isCancellable">a newer wish may take its place</param>
public sealed class PetAction(
    PetActionTypeEnum type,
    float duration,
    float distance,
    bool isCancellable,
    ILocationObjectBase? tileTarget = null,
    Vector3 positionTarget = default
)
{
    private bool _isCancelled;
    private float? _startTime;

    public PetActionTypeEnum PetActionType => type;
    public float Duration => duration;
    public float Distance => distance;
    public bool IsCancellable => isCancellable;
    public ILocationObjectBase? TileTarget => tileTarget;
    /// <summary>
    /// Only the follow-position action is given one by the factory; for the other kinds it is the
    /// zero vector.
    /// </summary>
    public Vector3 PositionTarget => positionTarget;

    /// <returns>false when it had begun already</returns>
    public bool Start(float time)
    {
        // Only the first call sets the time and returns true, so asking again in later frames does
        // not prolong the action.
        if (IsStarted())
            return false;
        _startTime = time;
        return true;
    }

    public bool IsStarted() => _startTime != null;

    /// <summary>
    /// A positive duration alone decides, and the distance is then ignored: a dig of 2 begun at 10
    /// ends at 12. Without a duration, following the player ends at distance 5 or less, and looking
    /// at the player, with neither, ends at the first check after its start.
    /// </summary>
    public bool IsFinished(float time, float targetDistance) =>
        _startTime is { } start && (Duration > 0 ? time >= start + Duration : Distance <= 0 || targetDistance <= Distance);

    /// <summary>
    /// On an action that is not cancellable this leaves the flag false, so the scheduler keeps it.
    /// </summary>
    public void Cancel() => _isCancelled = IsCancellable;

    public bool IsCancelled() => _isCancelled;
}

/// <summary>Everything that the pet can do.</summary>
public static class PetActionFactory
{
    public const float ActivateDuration = 2,
        DeactivateDuration = 2,
        DigDuration = 2,
        FindDuration = 1,
        SearchDuration = 3600,
        PlayerProximityDistance = 5,
        TileProximityDistance = 2,
        PositionProximityDistance = 2;

    public static PetAction CreateDelayAction(float duration) => new(PetActionTypeEnum.Delay, duration, 0, true);

    public static PetAction CreateActivateAction() => new(PetActionTypeEnum.AnimateActivate, ActivateDuration, 0, false);

    public static PetAction CreateDeactivateAction() => new(PetActionTypeEnum.AnimateDeactivate, DeactivateDuration, 0, false);

    public static PetAction CreateDigAction() => new(PetActionTypeEnum.AnimateDig, DigDuration, 0, true);

    public static PetAction CreateFindAction() => new(PetActionTypeEnum.AnimateFind, FindDuration, 0, true);

    /// <summary>It digs until the next wish comes.</summary>
    public static PetAction CreateSearchAction() => new(PetActionTypeEnum.AnimateDig, SearchDuration, 0, true);

    public static PetAction CreateFollowPlayerAction() => new(PetActionTypeEnum.FollowPlayer, 0, PlayerProximityDistance, true);

    public static PetAction CreateLookAtPlayerAction() => new(PetActionTypeEnum.LookAtPlayer, 0, 0, true);

    public static PetAction CreateFollowTileAction(ILocationObjectBase tileTarget) =>
        new(PetActionTypeEnum.FollowTile, 0, TileProximityDistance, true, tileTarget);

    public static PetAction CreateFollowPositionAction(Vector3 positionTarget) =>
        new(PetActionTypeEnum.FollowPosition, 0, PositionProximityDistance, true, positionTarget: positionTarget);

    public static PetAction CreateHighlightTileAction(ILocationObjectBase tileTarget) =>
        new(PetActionTypeEnum.HighlightTile, 0, 0, true, tileTarget);
}

/// <summary>What the pet does now, and what comes after it.</summary>
public sealed class PetActionScheduler
{
    private readonly Queue<PetAction> _actions = [];

    public void ScheduleAction(PetAction action) => _actions.Enqueue(action);

    /// <summary>Whoever asks also starts it.</summary>
    public PetAction? GetCurrentAction(float time, float targetDistance)
    {
        // Several can go in one call, but the loop stops at an action that was not started unless
        // it is cancelled, so the distance given for the old target does not finish the next
        // action.
        while (_actions.TryPeek(out var first) && (first.IsCancelled() || first.IsFinished(time, targetDistance)))
            _actions.Dequeue();
        return _actions.TryPeek(out var current) ? current : null;
    }

    /// <summary>What cannot be cancelled is done to its end.</summary>
    public void CancelAll()
    {
        // Actions are only marked here and leave the queue when they reach the front. With an
        // activation running and a follow waiting, the activation plays out, the follow is
        // dropped, and whatever is scheduled afterwards comes next.
        foreach (var action in _actions)
            action.Cancel();
    }

    /// <summary>
    /// Unlike CancelAll, this also drops what cannot be cancelled.
    /// </summary>
    public void Clear() => _actions.Clear();
}
