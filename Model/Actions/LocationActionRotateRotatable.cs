/*
 * Turns a tile's thing in quarters. Change works out direction and steps, marks turns of the same
 * tile that are under way as overtaken, and gives the model the final side at once. Show then
 * turns the object one quarter after another, and End lets it rest unless another turn has it.
 */
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>The script turns a thing: to a side by the shortest way, or by some quarters.</summary>
[ScriptAction("rotate_set", "rotate_to")]
public sealed class LocationActionRotateRotatable(ActionBase.Parameters parameters, TileId tileId) : LocationActionOverTime(parameters)
{
    private RotationSideEnum _side,
        _direction;
    private int _steps;
    private float _delayTime;
    private bool _isOvertaken;

    private TileId TileId => tileId;
    private TileSessionData Tile => Location.GetTileSessionData(tileId)!;
    private List<LocationActionRotateRotatable> Others =>
        Queues.GetCollidingActions<LocationActionRotateRotatable>(o => o != this && o.State != ActionState.Queued && o.TileId == tileId);

    protected override void Change()
    {
        _side = Tile.GetRotationSide();
        if (ThisActionName == "rotate_to")
            (_direction, _steps) = (ActionDefinition!.RotationDirection, Math.Max(0, ActionDefinition.RotationSteps));
        else
        {
            // Adding 4 keeps the remainder from being negative: wanted 0 from side 3 gives 1, one
            // step right. 3 gives one step left, 2 gives two left, and 0 gives none.
            int quarters = (ActionDefinition!.Rotation - _side + 4) % 4;
            (_direction, _steps) = quarters == 1 ? (RotationSideEnum.right, 1) : (RotationSideEnum.left, (4 - quarters) % 4);
        }
        // Without steps the model has the wanted side already, so a turn that is still being shown
        // may finish.
        if (_steps > 0)
            Others.ForEach(static o => o._isOvertaken = true);
        Location.ProcessSetRotationTileCommand(GetCommandProcessorType(), tileId, _side.Rotate(_direction, _steps));
    }

    protected override bool Show(float deltaTime)
    {
        if (_isOvertaken)
            return true;
        // The delay starts at zero, so the first quarter begins with the first call. It is waited
        // for after the last quarter too: two steps are turn, wait, turn, wait, over.
        if ((_delayTime -= deltaTime) > 0)
            return false;
        if (_steps-- <= 0)
            return true;
        _side = _side.Rotate(_direction, 1);
        var (towards, thing) = (_side.ToGridVector(), Queues.GetTile(tileId));
        thing.GetLevelComponentMovable().SmoothRotate(towards.X, towards.Z, ActionTimes.TileSmoothRotate);
        thing.GetLevelComponentRotatable().Rotate(true);
        _delayTime = ActionTimes.TileSmoothRotate;
        return false;
    }

    /// <summary>While another one turns it, it does not stand yet.</summary>
    protected override void End()
    {
        if (Others.Count > 0)
            return;
        Queues.GetTile(tileId).GetLevelComponentRotatable().Rotate(false);
        Location.GetEventAggregator().Trigger(new LocationModel.LocationModelTileRotationChangedEvent(Tile, RotationType.END));
    }
}
