/*
 * Sends the open, close or switch command for a tile, chosen by the action's name, shows the door
 * as the session data then has it, and completes when the delay has run down.
 */
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>A door moves for a second; what it starts begins with it.</summary>
[ScriptAction("open_door", "close_door", "switch_door")]
public sealed class LocationActionDoor(ActionBase.Parameters parameters, TileId tileId) : ActionBase(parameters)
{
    private float _delayTime = ActionTimes.OpenCloseDoor;

    protected override void OnExecutedServerCommand()
    {
        if (ThisActionName == "open_door")
            Location.ProcessDoorOpenCommand(GetCommandProcessorType(), null, tileId, null);
        else if (ThisActionName == "close_door")
            Location.ProcessDoorCloseCommand(GetCommandProcessorType(), null, tileId, null);
        else
            Location.ProcessDoorSwitchCommand(GetCommandProcessorType(), tileId);
    }

    protected override void OnExecuted()
    {
        // The name can't tell how a switch turned out, so the door follows IsOpened and not
        // ThisActionName.
        var door = Queues.GetTile(tileId).GetLevelComponentOpenable();
        if (Location.GetTileSessionData(tileId)!.IsOpened)
            door.Open();
        else
            door.Close();
    }

    protected override void OnUpdate(float deltaTime)
    {
        // Subtracts before it tests, so a rest of exactly zero already completes.
        if ((_delayTime -= deltaTime) <= 0)
            Complete();
    }
}
