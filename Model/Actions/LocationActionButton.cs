using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>The script pushes a button. That costs something only when the player is the one who is seen doing it.</summary>
[ScriptAction("push_button", Payload = typeof(ActionHandleableByOtherActorPayload))]
public sealed class LocationActionButton(ActionBase.Parameters parameters, TileId tileId) : HandledByActorAction(parameters, tileId)
{
    protected override void Change()
    {
        if (Location.IsActorPlayer(Handler))
            Location.ProcessPushButtonCommand(GetCommandProcessorType(), null, TileId, null);
        else
            Happens(new(TriggerEventTypeEnum.ButtonWasPushed, TileId));
    }

    protected override void ShowTile() => Tile.GetInteractHandlerButton()?.Use(instantMove: false);
}
