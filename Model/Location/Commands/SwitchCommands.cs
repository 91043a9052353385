/*
 * Works doors, buttons, levers, locks and entrances through four command bases.
 * TileWorkCommandBase walks the actor, takes the interaction price, changes the tile and tells
 * scripts. TileUnlockCommandBase takes the unlock price and clears the lock. TileChangeCommandBase
 * changes a tile for the script without walking or price, and EntranceUseCommandBase sends the
 * player to another location. They all run in the order set by LocationCommandBase, so checks come
 * before the walk and happenings are made from the state after the change. The concrete commands
 * mostly supply just a price reason, an event and a function on the tile.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Kinds;
using Quarrymoor.Model.Map;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

// Doors, buttons, levers, locks and entrances. Somebody may work them ("Location:") or the script ("Client:"); a script takes what there
// is of a price, and whoever works them by hand has been asked before.

public sealed record DoorOpenInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    PathData Path,
    ActorId? LocationActorDefinitionId
) : LocationMoveBaseInput(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId);

public sealed record DoorCloseInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    PathData Path,
    ActorId? LocationActorDefinitionId
) : LocationMoveBaseInput(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId);

/// <summary>
/// The actor may not be null here, unlike for opening and closing: this way of unlocking is done by
/// somebody. The script has UnlockInput for it.
/// </summary>
public sealed record DoorUnlockInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    PathData Path,
    ActorId LocationActorDefinitionId
) : LocationMoveBaseInput(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId);

/// <summary>
/// A null actor means that the script pushes the button, and then a lock does not stop it.
/// </summary>
public sealed record ButtonPushInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    PathData Path,
    ActorId? LocationActorDefinitionId
) : LocationMoveBaseInput(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId);

public sealed record ButtonUnlockInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    PathData Path,
    ActorId LocationActorDefinitionId
) : LocationMoveBaseInput(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId);

public sealed record LeverEnableInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    PathData Path,
    ActorId? LocationActorDefinitionId
) : LocationMoveBaseInput(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId);

public sealed record LeverDisableInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    PathData Path,
    ActorId? LocationActorDefinitionId
) : LocationMoveBaseInput(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId);

public sealed record LeverUnlockInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    PathData Path,
    ActorId LocationActorDefinitionId
) : LocationMoveBaseInput(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId);

public sealed record EntranceUseInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    PathData Path,
    ActorId LocationActorDefinitionId
) : LocationMoveBaseInput(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId);

/// <summary>
/// Has the same content as EntranceUseInput but is a type of its own, because each command is tied
/// to its input type.
/// </summary>
public sealed record EntranceUseEditorPlayInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    PathData Path,
    ActorId LocationActorDefinitionId
) : LocationMoveBaseInput(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId);

/// <summary>
/// Carries neither path nor actor: nobody walks, and the tile alone is changed.
/// </summary>
public sealed record DoorSwitchInput(LocationId LocationDefinitionId, TileId TileDefinitionId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record LeverSwitchInput(LocationId LocationDefinitionId, TileId TileDefinitionId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record LockInput(LocationId LocationDefinitionId, TileId TileDefinitionId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record LockSwitchInput(LocationId LocationDefinitionId, TileId TileDefinitionId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record UnlockInput(LocationId LocationDefinitionId, TileId TileDefinitionId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record EntranceActivateInput(LocationId LocationDefinitionId, TileId TileDefinitionId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record EntranceDeactivateInput(LocationId LocationDefinitionId, TileId TileDefinitionId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

/// <summary>Changes the saved state of a tile, for its interaction price. A lock keeps hands off it, but not the script.</summary>
internal abstract class TileWorkCommandBase<TInput, TKind>(
    MaterialsSourceTypeEnum reason,
    TriggerEventTypeEnum causes,
    Action<TileSessionData>? change
) : LocationMoveBaseCommand<TInput, TKind>
    where TInput : LocationMoveBaseInput
    where TKind : TileKind
{
    /// <summary>
    /// The base check comes first, since the lock is read from a saved state that must exist. A
    /// locked door refuses an actor, while the same input with a null actor goes through.
    /// </summary>
    protected override bool CanExecute(LocationModel location, TInput input) =>
        base.CanExecute(location, input)
        && (input.LocationActorDefinitionId is null || !location.GetTileSessionData(input.TileDefinitionId)!.IsLocked);

    protected override void Execute_Internal(LocationModel location, TInput input)
    {
        // The price comes from the tile's definition and not from its saved state. The reason
        // tells the materials model what it was taken for.
        Context.MaterialsModel.RemoveAllInteractPricesForTile(Context, DefinitionOf(location, input), reason);
        // Without a change, as for a button, the price and the happening are all that is left of
        // the work.
        if (change != null)
            location.ModifyTile(input.TileDefinitionId, change);
    }

    /// <summary>
    /// The event is fixed for each command and names the tile, so scripts learn what was done but
    /// not who did it.
    /// </summary>
    protected override IEnumerable<Happening> MakesHappen(LocationModel location, TInput input) => [new(causes, input.TileDefinitionId)];
}

[Command("Location:OpenDoor")]
internal sealed class DoorOpenCommand()
    : TileWorkCommandBase<DoorOpenInput, Door>(
        MaterialsSourceTypeEnum.INTERACTION_PRICE_DOOR_OPEN,
        TriggerEventTypeEnum.DoorWasOpened,
        static t => t.IsOpened = true
    );

/// <summary>
/// Scripts get DoorWasClosed only when the actor is null. The price is taken in both cases.
/// </summary>
[Command("Location:CloseDoor")]
internal sealed class DoorCloseCommand()
    : TileWorkCommandBase<DoorCloseInput, Door>(
        MaterialsSourceTypeEnum.INTERACTION_PRICE_DOOR_CLOSE,
        TriggerEventTypeEnum.DoorWasClosed,
        static t => t.IsOpened = false
    )
{
    /// <summary>Whoever shuts a door by hand starts nothing.</summary>
    protected override IEnumerable<Happening> MakesHappen(LocationModel location, DoorCloseInput input) =>
        input.LocationActorDefinitionId is null ? base.MakesHappen(location, input) : [];
}

/// <summary>What a button does stands in the script.</summary>
[Command("Location:PushButton")]
internal sealed class ButtonPushCommand()
    : TileWorkCommandBase<ButtonPushInput, Button>(
        MaterialsSourceTypeEnum.INTERACTION_PRICE_BUTTON_PUSH,
        TriggerEventTypeEnum.ButtonWasPushed,
        null
    );

[Command("Location:EnableLever")]
internal sealed class LeverEnableCommand()
    : TileWorkCommandBase<LeverEnableInput, Lever>(
        MaterialsSourceTypeEnum.INTERACTION_PRICE_LEVER_ENABLE,
        TriggerEventTypeEnum.LeverWasEnabled,
        static t =>
        {
            t.IsEnabled = true;
            /// <summary>
            /// Counts each run of this command, and disabling does not take anything back. From 0,
            /// enabling, disabling and enabling again gives 2.
            /// </summary>
            t.EnabledCounter++;
        }
    );

/// <summary>
/// Leaves EnabledCounter as it is, so the count outlives the lever being off.
/// </summary>
[Command("Location:DisableLever")]
internal sealed class LeverDisableCommand()
    : TileWorkCommandBase<LeverDisableInput, Lever>(
        MaterialsSourceTypeEnum.INTERACTION_PRICE_LEVER_DISABLE,
        TriggerEventTypeEnum.LeverWasDisabled,
        static t => t.IsEnabled = false
    );

/// <summary>Opens a lock for its price. The whole price must be there, and be materials.</summary>
internal abstract class TileUnlockCommandBase<TInput, TKind>(MaterialsSourceTypeEnum reason) : LocationMoveBaseCommand<TInput, TKind>
    where TInput : LocationMoveBaseInput
    where TKind : TileKind
{
    protected override bool CanExecute(LocationModel location, TInput input)
    {
        // Must come first: the price is read from the definition, which is only known to exist and
        // to be of the right kind once this has passed.
        if (!base.CanExecute(location, input))
            return false;
        var price = MaterialsModelExtension.GetAllUnlockPricesSum(Context, DefinitionOf(location, input));
        // The kind of price is judged before the amount. Only a price made of materials alone goes
        // on to the question whether there is enough.
        if (!price.HasItemsExcept(ItemType.Material))
            return location.HasEnoughToUnlock(input.TileDefinitionId);
        // A price with anything else in it is a matter of the definition and not of what the
        // player owns, so it is logged and the lock stays shut. Too few materials refuse without a
        // log entry.
        Log.Error($"The lock of {input.TileDefinitionId.Id} asks for more than materials: {string.Join(", ", price.All)}");
        return false;
    }

    /// <summary>
    /// The sum is worked out again from the same definition that the check used, since the check
    /// hands nothing over. No happening is made, so scripts do not hear of an unlocked tile.
    /// </summary>
    protected override void Execute_Internal(LocationModel location, TInput input)
    {
        Context.MaterialsModel.RemoveMaterials(
            MaterialsModelExtension.GetAllUnlockPricesSum(Context, DefinitionOf(location, input)),
            reason
        );
        location.ModifyTile(input.TileDefinitionId, static t => t.IsLocked = false);
    }
}

[Command("Location:DoorUnlock")]
internal sealed class DoorUnlockCommand() : TileUnlockCommandBase<DoorUnlockInput, Door>(MaterialsSourceTypeEnum.DOOR_UNLOCK);

[Command("Location:ButtonUnlock")]
internal sealed class ButtonUnlockCommand() : TileUnlockCommandBase<ButtonUnlockInput, Button>(MaterialsSourceTypeEnum.BUTTON_UNLOCK);

[Command("Location:LeverUnlock")]
internal sealed class LeverUnlockCommand() : TileUnlockCommandBase<LeverUnlockInput, Lever>(MaterialsSourceTypeEnum.LEVER_UNLOCK);

/// <summary>The script changes the saved state of a tile.</summary>
internal abstract class TileChangeCommandBase<TInput>(
    Action<TileSessionData> change,
    Func<TileSessionData, TriggerEventTypeEnum>? causes = null
) : LocationTileBaseCommand<TInput>
    where TInput : LocationTileBaseInput
{
    /// <summary>
    /// Neither the lock nor the kind of the tile is looked at: a saved state is all that the base
    /// check asks for.
    /// </summary>
    protected override void Execute_Internal(LocationModel location, TInput input) => location.ModifyTile(input.TileDefinitionId, change);

    /// <summary>
    /// Runs after the change, so causes sees the new state. A closed door that is switched has
    /// IsOpened true by now and gives DoorWasOpened. Commands that pass no causes raise nothing.
    /// </summary>
    protected override IEnumerable<Happening> MakesHappen(LocationModel location, TInput input) =>
        causes == null ? [] : [new(causes(location.GetTileSessionData(input.TileDefinitionId)!), input.TileDefinitionId)];
}

[Command("Client:SwitchDoor")]
internal sealed class DoorSwitchCommand()
    : TileChangeCommandBase<DoorSwitchInput>(
        static t => t.IsOpened = !t.IsOpened,
        static t => t.IsOpened ? TriggerEventTypeEnum.DoorWasOpened : TriggerEventTypeEnum.DoorWasClosed
    );

/// <summary>
/// Flips the lever in spite of the name in its attribute: an enabled lever is disabled by it, and
/// LeverWasDisabled is raised.
/// </summary>
[Command("Client:EnableLever")]
internal sealed class LeverSwitchCommand()
    : TileChangeCommandBase<LeverSwitchInput>(
        static t =>
        {
            t.IsEnabled = !t.IsEnabled;
            /// <summary>
            /// Asked after the flip, so only the way from off to on is counted. Switching twice
            /// from off adds 1, not 2.
            /// </summary>
            if (t.IsEnabled)
                t.EnabledCounter++;
        },
        static t => t.IsEnabled ? TriggerEventTypeEnum.LeverWasEnabled : TriggerEventTypeEnum.LeverWasDisabled
    );

/// <summary>
/// From now on TileWorkCommandBase refuses actors at this tile, while scripts can still work it.
/// </summary>
[Command("Client:Lock")]
internal sealed class LockCommand() : TileChangeCommandBase<LockInput>(static t => t.IsLocked = true);

/// <summary>
/// Costs nothing, unlike the unlock commands that an actor uses, and does not ask whether the tile
/// has a price.
/// </summary>
[Command("Client:Unlock")]
internal sealed class UnlockCommand() : TileChangeCommandBase<UnlockInput>(static t => t.IsLocked = false);

[Command("Client:LockSwitch")]
internal sealed class LockSwitchCommand() : TileChangeCommandBase<LockSwitchInput>(static t => t.IsLocked = !t.IsLocked);

/// <summary>
/// Writes the same IsActivated flag that laser sources use. What it means depends on the kind of
/// the tile.
/// </summary>
[Command("Client:EntranceActivate")]
internal sealed class EntranceActivateCommand() : TileChangeCommandBase<EntranceActivateInput>(static t => t.IsActivated = true);

[Command("Client:EntranceDeactivate")]
internal sealed class EntranceDeactivateCommand() : TileChangeCommandBase<EntranceDeactivateInput>(static t => t.IsActivated = false);

/// <summary>The player leaves through an entrance: they are in the other location from now on, which somebody else loads.</summary>
internal abstract class EntranceUseCommandBase<TInput> : LocationMoveBaseCommand<TInput, Entrance>
    where TInput : LocationMoveBaseInput
{
    protected override bool CanExecute(LocationModel location, TInput input)
    {
        // The definition may be read only after the base check has passed. An entrance without a
        // target location is refused, because there is nowhere to go.
        if (base.CanExecute(location, input) && DefinitionOf(location, input).TargetLocationId is not null)
            return true;
        // The one message covers both failures: a tile that is missing or no entrance, and an
        // entrance without a target.
        Log.Error($"Invalid entrance definition: {input.TileDefinitionId.Id} Cannot visit!");
        return false;
    }

    protected override void Execute_Internal(LocationModel location, TInput input)
    {
        var entrance = DefinitionOf(location, input);
        // The target was checked before and is not null here. The walk to the entrance has already
        // been carried out in the old location by the time this runs.
        Arrival.Enter(Context, entrance.TargetLocationId!, entrance.EntranceTileId);
    }
}

/// <summary>
/// Adds nothing to the base: the command name and the input type are what sets it apart from the
/// one for editor play.
/// </summary>
[Command("Location:UseEntrance")]
internal sealed class EntranceUseCommand : EntranceUseCommandBase<EntranceUseInput>;

[Command("Client:UseEntranceEditorPlay")]
internal sealed class EntranceUseEditorPlayCommand : EntranceUseCommandBase<EntranceUseEditorPlayInput>;
