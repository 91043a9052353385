/*
 * Pulls or pushes a lever for the script: Change sends the command that belongs to the name, and
 * ShowTile moves the lever to the state that the session data holds.
 */
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>The script pulls a lever.</summary>
[ScriptAction("enable_lever", "disable_lever", "switch_lever", Payload = typeof(ActionHandleableByOtherActorPayload))]
public sealed class LocationActionLever(ActionBase.Parameters parameters, TileId tileId) : HandledByActorAction(parameters, tileId)
{
    protected override void Change()
    {
        if (ThisActionName == "enable_lever")
            Location.ProcessEnableLeverCommand(GetCommandProcessorType(), null, TileId, null);
        else if (ThisActionName == "disable_lever")
            Location.ProcessDisableLeverCommand(GetCommandProcessorType(), null, TileId, null);
        else
            Location.ProcessLeverSwitchCommand(GetCommandProcessorType(), TileId);
    }

    protected override void ShowTile()
    {
        // IsEnabled decides and not the name, because a switch can end either way. A tile without
        // a lever handler is passed over.
        if (Location.GetTileSessionData(TileId)!.IsEnabled)
            Tile.GetInteractHandlerLever()?.Pull(instantMove: false);
        else
            Tile.GetInteractHandlerLever()?.Push(instantMove: false);
    }
}
