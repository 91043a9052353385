/*
 * Switches a valve in the model at once and then moves the surfaces of its water tiles evenly from
 * the old height to the new. A later switch of the same valve overtakes one under way and starts
 * from the height it has reached.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>The water that hangs on a valve rises or falls, a cell in a second.</summary>
[ScriptAction("switch_water_valve_to_next_position")]
public sealed class LocationActionSwitchValveToNextPosition(ActionBase.Parameters parameters, TileId valve)
    : LocationActionOverTime(parameters)
{
    private float _from,
        _to,
        _time;
    private bool _isOvertaken;

    private TileId Valve => valve;
    private float Whole => MathF.Abs(_to - _from);
    /// <summary>
    /// One unit of height takes one second: from 2 to 5 the whole is 3, and after 1.5 the water is
    /// at 3.5. Equal heights would divide by zero, so they give _to.
    /// </summary>
    private float Now => Whole > 0 ? float.Lerp(_from, _to, MathF.Min(1, _time / Whole)) : _to;

    /// <summary>
    /// Valve positions count from 1, the list from 0.
    /// </summary>
    private float WaterHeight =>
        Definitions.GetLocationTileDefinition(valve)!.WaterHeights![Location.GetTileSessionData(valve)!.WaterValvePosition - 1];

    protected override void Change()
    {
        _from = WaterHeight;
        foreach (
            var older in Queues.GetCollidingActions<LocationActionSwitchValveToNextPosition>(o =>
                o != this && o.State != ActionState.Queued && o.Valve == valve
            )
        )
            (_from, older._isOvertaken) = (older.Now, true);
        Location.ProcessSwitchValveToNextPositionCommand(GetCommandProcessorType(), valve);
        // The same property as above, but read after the command, when the valve has its new
        // position.
        _to = WaterHeight;
    }

    protected override bool Show(float deltaTime)
    {
        if (_isOvertaken)
            return true;
        _time += deltaTime;
        foreach (var water in Definitions.GetWaterTilesControlledByValve(valve))
        {
            var surface = Queues.GetTile(water.Id).GetLevelComponentMovable();
            surface.SetPosition(surface.GetPosition() with { Y = Now });
        }
        return _time >= Whole;
    }
}
