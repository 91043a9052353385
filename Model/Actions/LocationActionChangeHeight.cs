/*
 * Changes a platform's height in the model at once and lets what is seen follow evenly over time.
 * Change fixes both ends of the way, Begin gathers what stands on the cell and enters the action
 * in Queues.Lifts, and Show moves those things on each update. The model holds whole hundredths,
 * while the ways here are in world units.
 */
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>
/// A platform rises or sinks, with everything that stands on it. A newer change goes on from where an older one has come to.
/// </summary>
[ScriptAction("set_height", "add_height", "subtract_height", Words = ["tile_id", "height"], Payload = typeof(ActionSetHeightPayload))]
public sealed class LocationActionChangeHeight(ActionBase.Parameters parameters, TileId lifter) : LocationActionOverTime(parameters)
{
    private List<(ILocationObjectComponentMovable Thing, float From)> _lifted = [];
    private float _from,
        _to,
        _time;
    private bool _isOvertaken;

    private float Height => Location.GetTileSessionData(lifter)!.Height * .01f;
    /// <summary>
    /// Without a payload the distance itself counts as seconds, one unit a second: from 0.5 to 2
    /// takes 1.5 seconds. Both ends must be set before this is asked.
    /// </summary>
    private float Whole =>
        ActionDefinition!.GetPayload<ActionSetHeightPayload>() is not { } payload ? MathF.Abs(_to - _from)
        : payload.IsSpeed ? MathF.Abs(_to - _from) / payload.WorldSpeedValue
        : payload.Time;
    private float Now => _from + (_to - _from) * (Whole is > 0 and var whole ? MathF.Min(1, _time / whole) : 1);

    protected override void Change()
    {
        _from = Height;
        // The model already stands at the older change's goal, so the visible height comes from
        // that action. If it is a second into a four-second way from 0 to 2, this one starts at
        // 0.5.
        foreach (
            var older in Queues.GetCollidingActions<LocationActionChangeHeight>(o =>
                o != this && o.State != ActionState.Queued && o.Lifter == lifter
            )
        )
            (_from, older._isOvertaken) = (older.Now, true);
        int height = ActionDefinition!.Height;
        if (ThisActionName == "set_height")
            Location.ProcessLifterSetHeightCommand(GetCommandProcessorType(), lifter, height);
        else
            Location.ProcessLifterAddHeightCommand(GetCommandProcessorType(), lifter, ThisActionName == "add_height" ? height : -height);
        _to = Height;
    }

    private TileId Lifter => lifter;

    internal GridPosition Cell => Location.GetPositionGrid(lifter);

    /// <summary>How high it is seen to be: it may still be on its way.</summary>
    internal float? ShownHeight => State == ActionState.Ended || _isOvertaken ? null : Now;

    /// <summary>Somebody has come onto it on its way.</summary>
    internal void Carry(ILocationObjectComponentMovable thing)
    {
        // A newcomer is on the platform's surface, so it counts from _from and lands exactly on
        // Now. One already listed keeps its own start.
        if (!_lifted.Exists(l => l.Thing == thing))
            _lifted.Add((thing, _from));
    }

    protected override void Begin()
    {
        var cell = Cell;
        // Overtaken or ended lifts no longer have a shown height and make room for this one.
        Queues.Lifts.RemoveAll(static l => l.ShownHeight == null);
        Queues.Lifts.Add(this);
        var shown = Location.LocationPresentationModel;
        _lifted =
        [
            .. (shown.GetLiftableLocationObjectBases(cell.X, cell.Z) ?? [])
                .Concat(shown.GetDraggableObjects())
                .Concat(Location.GetActorModelsOnGridPosition(cell.X, cell.Z).Select(Queues.GetActor))
                .Select(static o => o.GetLevelComponentMovable())
                .Where(m => m.GetTilePosition().IsSameCell(cell))
                .Select(static m => (m, m.GetPosition().Y)),
        ];
    }

    protected override bool Show(float deltaTime)
    {
        // The newer action moves the things now; two at once would pull them to different heights.
        if (_isOvertaken)
            return true;
        _time += deltaTime;
        _lifted.RemoveAll(l => !l.Thing.GetTilePosition().IsSameCell(Cell)); // they have walked on
        // Things keep their distance to the platform: one at 0.7 on a platform going from 0.5 to 1
        // is at 0.95 when that is halfway.
        foreach (var (thing, from) in _lifted)
            thing.SetPosition(thing.GetPosition() with { Y = from + Now - _from });
        return _time >= Whole;
    }
}
