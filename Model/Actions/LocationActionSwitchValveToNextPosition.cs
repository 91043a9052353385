using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>The water that hangs on a valve rises or falls, a cell in a second.</summary>
[ScriptAction("switch_water_valve_to_next_position")]
public sealed class LocationActionSwitchValveToNextPosition(ActionBase.Parameters parameters, TileId valve)
    : LocationActionOverTime(parameters)
{
    private float _from, _to, _time;

    private float WaterHeight =>
        Definitions.GetLocationTileDefinition(valve)!.WaterHeights![Location.GetTileSessionData(valve)!.WaterValvePosition - 1];

    protected override void Change()
    {
        _from = WaterHeight;
        Location.ProcessSwitchValveToNextPositionCommand(GetCommandProcessorType(), valve);
        _to = WaterHeight;
    }

    protected override bool Show(float deltaTime)
    {
        float whole = MathF.Abs(_to - _from);
        _time = MathF.Min(_time + deltaTime, whole);
        float height = whole > 0 ? float.Lerp(_from, _to, _time / whole) : _to;
        foreach (var water in Definitions.GetWaterTilesControlledByValve(valve))
        {
            var surface = Queues.GetTile(water.Id).GetLevelComponentMovable();
            surface.SetPosition(surface.GetPosition() with { Y = height });
        }
        return _time >= whole;
    }
}
