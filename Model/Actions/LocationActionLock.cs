/*
 * Locks, unlocks or switches the lock of a tile by the action's name, then has the tile's
 * interactive visual refreshed.
 */
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>The script locks and unlocks without a key.</summary>
[ScriptAction("lock", "unlock", "switch_lock", Payload = typeof(ActionAssetPayload))]
public sealed class LocationActionLock(ActionBase.Parameters parameters, TileId tileId) : LocationActionAtOnce(parameters)
{
    protected override void Change()
    {
        if (ThisActionName == "lock")
            Location.ProcessLockCommand(GetCommandProcessorType(), tileId);
        else if (ThisActionName == "unlock")
            Location.ProcessUnlockCommand(GetCommandProcessorType(), tileId);
        else
            Location.ProcessLockSwitchCommand(GetCommandProcessorType(), tileId);
        // The payload is optional. Its asset command follows the lock command, whichever of the
        // three that was, and without a payload only the lock changes.
        if (ActionDefinition!.GetPayload<ActionAssetPayload>() is { } looks)
            Location.ProcessAssetActionCommand(this, looks);
    }

    protected override void Show() => Queues.GetTile(tileId).RefreshInteractiveVisual();
}
