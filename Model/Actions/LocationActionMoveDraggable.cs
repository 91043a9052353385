/*
 * Puts a draggable on its destination without a way between: Change tells the model, and Show sets
 * the object there.
 */
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>A thing is somewhere else at once.</summary>
[ScriptAction("move_draggable", Words = ["tile_id", "destination_tile_id"])]
public sealed class LocationActionMoveDraggable(ActionBase.Parameters parameters) : LocationActionAtOnce(parameters)
{
    private TileId Moved => ActionDefinition!.TileIds![0];
    private GridPosition Target => Location.GetPositionGrid(ActionDefinition!.DestinationTileId!);

    protected override void MakeRoom() => Queues.TakeFromPlayer(Moved);

    protected override void Change()
    {
        // A thing without a position of its own in the session data counts as standing on the tile
        // that its id names. If it is in the target cell already, no command is sent.
        var from = Location.GetPositionGrid(Location.GetTileSessionData(Moved)!.Position ?? Moved);
        if (!from.IsSameCell(Target))
            Location.ProcessMoveDraggableCommand(GetCommandProcessorType(), Moved, [from, Target]);
    }

    protected override void Show() =>
        Queues.GetTile(Moved).GetLevelComponentMovable().SetPosition(LocationModel.GridPositionToWorld(Target));
}
