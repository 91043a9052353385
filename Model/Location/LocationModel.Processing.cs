/*
 * Turns requests into command inputs and returns the bool that the model context answers. Commands
 * done by hand get their route from Walk, which searches the tiles up to a cell, while scripted
 * ones carry no route. The private Process stands before the context: it stops commands once the
 * location is over and settles the processor. Movement commands can end before it when there is no
 * tile to walk, and the special offer goes round it. An actor who is already on the target of a
 * move is handed to StandIn instead.
 */
using System.Numerics;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

/// <summary>The only ways in which views and scripts change a location. Each answers whether its command went through.</summary>
public partial interface IReadOnlyLocationModel
{
    // by hand: somebody walks to a cell and does something to a tile; the last five also without a walk
    bool ProcessDestroyTileCommand(
        GameModelContext.CommandProcessorType processor,
        GridPosition actorCell,
        TileId tileId,
        ActorId actorId,
        bool isRemote
    );
    /// <summary>
    /// False can mean that the location is over or that the context did not carry out the command;
    /// the answer does not tell which.
    /// </summary>
    bool ProcessOpenChestCommand(GameModelContext.CommandProcessorType processor, GridPosition actorCell, TileId tileId, ActorId actorId);
    bool ProcessOpenPremiumChestCommand(
        GameModelContext.CommandProcessorType processor,
        GridPosition actorCell,
        TileId tileId,
        ActorId actorId
    );
    bool ProcessPickUpCommand(GameModelContext.CommandProcessorType processor, GridPosition actorCell, TileId tileId, ActorId actorId);
    bool ProcessDoorUnlockCommand(GameModelContext.CommandProcessorType processor, GridPosition actorCell, TileId tileId, ActorId actorId);
    bool ProcessButtonUnlockCommand(
        GameModelContext.CommandProcessorType processor,
        GridPosition actorCell,
        TileId tileId,
        ActorId actorId
    );
    bool ProcessLeverUnlockCommand(GameModelContext.CommandProcessorType processor, GridPosition actorCell, TileId tileId, ActorId actorId);
    bool ProcessReadSignCommand(GameModelContext.CommandProcessorType processor, GridPosition actorCell, TileId tileId, ActorId actorId);
    bool ProcessRotateTileCommand(
        GameModelContext.CommandProcessorType processor,
        GridPosition actorCell,
        TileId tileId,
        ActorId actorId,
        bool rotateToRight
    );

    /// <param name="actorCell">is not needed: nobody walks for it</param>
    bool ProcessReleaseDraggableCommand(
        GameModelContext.CommandProcessorType processor,
        GridPosition actorCell,
        TileId tileId,
        ActorId actorId
    );
    bool ProcessUseEntranceCommand(GameModelContext.CommandProcessorType processor, GridPosition actorCell, TileId tileId, ActorId actorId);
    /// <summary>
    /// Either the cell or the actor may be null. The command is then still sent, with an empty
    /// path.
    /// </summary>
    bool ProcessDoorOpenCommand(GameModelContext.CommandProcessorType processor, GridPosition? actorCell, TileId tileId, ActorId? actorId);
    bool ProcessDoorCloseCommand(GameModelContext.CommandProcessorType processor, GridPosition? actorCell, TileId tileId, ActorId? actorId);
    bool ProcessPushButtonCommand(
        GameModelContext.CommandProcessorType processor,
        GridPosition? actorCell,
        TileId tileId,
        ActorId? actorId
    );
    bool ProcessEnableLeverCommand(
        GameModelContext.CommandProcessorType processor,
        GridPosition? actorCell,
        TileId tileId,
        ActorId? actorId
    );
    bool ProcessDisableLeverCommand(
        GameModelContext.CommandProcessorType processor,
        GridPosition? actorCell,
        TileId tileId,
        ActorId? actorId
    );

    // by the script
    bool ProcessActionDestroyTileCommand(GameModelContext.CommandProcessorType processor, TileId tileId);
    bool ProcessActionUnDestroyTileCommand(GameModelContext.CommandProcessorType processor, TileId tileId);
    bool ProcessActionDragCommand(GameModelContext.CommandProcessorType processor, TileId tileId, int tilesDistanceCount);
    /// <summary>
    /// A null lootPosition is handed on as null; no default place is chosen on the way.
    /// </summary>
    bool ProcessLootProcessCommand(GameModelContext.CommandProcessorType processor, TileId tileId, Vector3? lootPosition);
    bool ProcessPriceProcessCommand(GameModelContext.CommandProcessorType processor, TileId tileId);
    bool ProcessClaimPremiumChestLootCommand(GameModelContext.CommandProcessorType processor, TileId tileId);
    bool ProcessClaimPremiumChestLootWithVideoAdCommand(GameModelContext.CommandProcessorType processor, TileId tileId);
    /// <summary>
    /// Takes no wanted state, unlike ProcessVisionCommand with its isEnabled, so the caller cannot
    /// set the outcome here.
    /// </summary>
    bool ProcessDoorSwitchCommand(GameModelContext.CommandProcessorType processor, TileId tileId);
    bool ProcessLeverSwitchCommand(GameModelContext.CommandProcessorType processor, TileId tileId);
    bool ProcessLockCommand(GameModelContext.CommandProcessorType processor, TileId tileId);
    bool ProcessUnlockCommand(GameModelContext.CommandProcessorType processor, TileId tileId);
    bool ProcessLockSwitchCommand(GameModelContext.CommandProcessorType processor, TileId tileId);
    bool ProcessEntranceActivateCommand(GameModelContext.CommandProcessorType processor, TileId tileId);
    bool ProcessEntranceDeactivateCommand(GameModelContext.CommandProcessorType processor, TileId tileId);
    bool ProcessVisionCommand(GameModelContext.CommandProcessorType processor, TileId tileId, bool isEnabled);

    // actors and actions
    bool ProcessActorActivateCommand(GameModelContext.CommandProcessorType processor, ActorId actorId);
    bool ProcessActorDeactivateCommand(GameModelContext.CommandProcessorType processor, ActorId actorId);
    bool ProcessSetActorStateCommand(GameModelContext.CommandProcessorType processor, ActorId actorId, ActorStateId newStateId);
    bool ProcessChangeSpeechTextIndexCommand(GameModelContext.CommandProcessorType processor, ActorId actorId, int speechTextIndex);
    bool ProcessExecuteLocationActionCommand(GameModelContext.CommandProcessorType processor, string actionId);

    /// <summary>The backend decides, so it is always asked.</summary>
    bool ProcessSpecialOfferGenerateFromLocationCommand();
    bool ProcessActionsEnableDisableCommand(GameModelContext.CommandProcessorType processor, List<string> actionIds, bool enable);
    /// <summary>
    /// False also when the actor is on the target already or no tile for the way is found, so it is
    /// not in itself the sign of an error.
    /// </summary>
    bool ProcessMoveToPositionCommand(GameModelContext.CommandProcessorType processor, GridPosition target, ActorId actorId, bool teleport);

    /// <summary>Somebody has gone this way, cell by cell.</summary>
    bool ProcessWalkCommand(GameModelContext.CommandProcessorType processor, IReadOnlyList<GridPosition> way, ActorId actorId);
    /// <summary>
    /// actorCell is where the walk of actorId ends. It is given by the caller, not worked out from
    /// the place of talkToActorId, and counts only if pathToActor is true.
    /// </summary>
    bool ProcessStartTalkToActorCommand(
        GameModelContext.CommandProcessorType processor,
        GridPosition actorCell,
        ActorId actorId,
        ActorId talkToActorId,
        bool pathToActor
    );
    bool ProcessFinishTalkToActorCommand(
        GameModelContext.CommandProcessorType processor,
        GridPosition actorCell,
        ActorId actorId,
        ActorId talkToActorId,
        bool pathToActor
    );
}

// Builds the input of each command, with the way that somebody walks for it.
public sealed partial class LocationModel
{
    /// <summary>
    /// Only the chosen branch is evaluated, so a remote destruction searches no route and does not
    /// read actorCell. The actor is named in both inputs.
    /// </summary>
    public bool ProcessDestroyTileCommand(
        GameModelContext.CommandProcessorType processor,
        GridPosition actorCell,
        TileId tileId,
        ActorId actorId,
        bool isRemote
    ) =>
        Process(
            processor,
            isRemote
                ? new TileDestroyRemoteInput(LocationDefinitionId, tileId, PathData.Empty, actorId)
                : new TileDestroyInput(LocationDefinitionId, tileId, Walk(actorId, actorCell), actorId)
        );

    /// <summary>
    /// Walk runs while the input is being built, before Process checks whether the location is
    /// over. A search, with its log entry for a missing route, can therefore happen even for a
    /// command that is then stopped.
    /// </summary>
    public bool ProcessOpenChestCommand(
        GameModelContext.CommandProcessorType processor,
        GridPosition actorCell,
        TileId tileId,
        ActorId actorId
    ) => Process(processor, new ChestOpenCommandInput(LocationDefinitionId, tileId, Walk(actorId, actorCell), actorId));

    /// <summary>
    /// Opening carries the walk; the loot is claimed by separate commands that name only the tile.
    /// </summary>
    public bool ProcessOpenPremiumChestCommand(
        GameModelContext.CommandProcessorType processor,
        GridPosition actorCell,
        TileId tileId,
        ActorId actorId
    ) => Process(processor, new PremiumChestOpenCommandInput(LocationDefinitionId, tileId, Walk(actorId, actorCell), actorId));

    /// <summary>
    /// An actor already on actorCell gets an empty path, and the command is sent all the same. Only
    /// the two movement commands treat an empty path as nothing to do.
    /// </summary>
    public bool ProcessPickUpCommand(
        GameModelContext.CommandProcessorType processor,
        GridPosition actorCell,
        TileId tileId,
        ActorId actorId
    ) => Process(processor, new PickUpTileInput(LocationDefinitionId, tileId, Walk(actorId, actorCell), actorId));

    /// <summary>
    /// Actor and cell are required here, while opening and closing a door also work without them.
    /// ProcessUnlockCommand is the variant without actor and walk.
    /// </summary>
    public bool ProcessDoorUnlockCommand(
        GameModelContext.CommandProcessorType processor,
        GridPosition actorCell,
        TileId tileId,
        ActorId actorId
    ) => Process(processor, new DoorUnlockInput(LocationDefinitionId, tileId, Walk(actorId, actorCell), actorId));

    /// <summary>
    /// Buttons have an input type of their own for unlocking, so a change to the door's or the
    /// lever's input does not reach them.
    /// </summary>
    public bool ProcessButtonUnlockCommand(
        GameModelContext.CommandProcessorType processor,
        GridPosition actorCell,
        TileId tileId,
        ActorId actorId
    ) => Process(processor, new ButtonUnlockInput(LocationDefinitionId, tileId, Walk(actorId, actorCell), actorId));

    /// <summary>
    /// Sends the unlocking only; enabling the lever is a separate command that the caller has to
    /// send.
    /// </summary>
    public bool ProcessLeverUnlockCommand(
        GameModelContext.CommandProcessorType processor,
        GridPosition actorCell,
        TileId tileId,
        ActorId actorId
    ) => Process(processor, new LeverUnlockInput(LocationDefinitionId, tileId, Walk(actorId, actorCell), actorId));

    /// <summary>
    /// Reading is a command like the others, so it is refused once the location is over.
    /// </summary>
    public bool ProcessReadSignCommand(
        GameModelContext.CommandProcessorType processor,
        GridPosition actorCell,
        TileId tileId,
        ActorId actorId
    ) => Process(processor, new SignReadInput(LocationDefinitionId, tileId, Walk(actorId, actorCell), actorId));

    /// <summary>
    /// The input has no path at all, not even an empty one, so the actor's position is not looked
    /// up.
    /// </summary>
    public bool ProcessReleaseDraggableCommand(
        GameModelContext.CommandProcessorType processor,
        GridPosition actorCell,
        TileId tileId,
        ActorId actorId
    ) => Process(processor, new ReleaseDraggableInput(LocationDefinitionId, tileId, actorId));

    /// <summary>
    /// Play from the editor uses another input type with the same four values. A value added to one
    /// constructor call is probably needed in the other too, as callers cannot see which one is
    /// sent.
    /// </summary>
    public bool ProcessUseEntranceCommand(
        GameModelContext.CommandProcessorType processor,
        GridPosition actorCell,
        TileId tileId,
        ActorId actorId
    ) =>
        Process(
            processor,
            _modelContext.IsExecutedFromEditor
                ? new EntranceUseEditorPlayInput(LocationDefinitionId, tileId, Walk(actorId, actorCell), actorId)
                : new EntranceUseInput(LocationDefinitionId, tileId, Walk(actorId, actorCell), actorId)
        );

    /// <summary>
    /// With both an actor and a cell this searches a route like the commands above; without one of
    /// them Walk returns PathData.Empty and actorId goes into the input as it is, null included.
    /// </summary>
    public bool ProcessDoorOpenCommand(
        GameModelContext.CommandProcessorType processor,
        GridPosition? actorCell,
        TileId tileId,
        ActorId? actorId
    ) => Process(processor, new DoorOpenInput(LocationDefinitionId, tileId, Walk(actorId, actorCell), actorId));

    /// <summary>
    /// Closing states the wanted result through its input type, as opening does.
    /// ProcessDoorSwitchCommand sends neither and leaves the result to whoever handles the input.
    /// </summary>
    public bool ProcessDoorCloseCommand(
        GameModelContext.CommandProcessorType processor,
        GridPosition? actorCell,
        TileId tileId,
        ActorId? actorId
    ) => Process(processor, new DoorCloseInput(LocationDefinitionId, tileId, Walk(actorId, actorCell), actorId));

    /// <summary>
    /// Whether the button is unlocked is not checked before sending; a refusal has to come back
    /// through the context's answer.
    /// </summary>
    public bool ProcessPushButtonCommand(
        GameModelContext.CommandProcessorType processor,
        GridPosition? actorCell,
        TileId tileId,
        ActorId? actorId
    ) => Process(processor, new ButtonPushInput(LocationDefinitionId, tileId, Walk(actorId, actorCell), actorId));

    /// <summary>
    /// Enabling and disabling differ only in the input type, so the two methods should be changed
    /// together.
    /// </summary>
    public bool ProcessEnableLeverCommand(
        GameModelContext.CommandProcessorType processor,
        GridPosition? actorCell,
        TileId tileId,
        ActorId? actorId
    ) => Process(processor, new LeverEnableInput(LocationDefinitionId, tileId, Walk(actorId, actorCell), actorId));

    public bool ProcessDisableLeverCommand(
        GameModelContext.CommandProcessorType processor,
        GridPosition? actorCell,
        TileId tileId,
        ActorId? actorId
    ) => Process(processor, new LeverDisableInput(LocationDefinitionId, tileId, Walk(actorId, actorCell), actorId));

    /// <summary>
    /// Names no actor and has no path, unlike TileDestroyInput, so it can be sent when nobody
    /// stands near the tile or takes part.
    /// </summary>
    public bool ProcessActionDestroyTileCommand(GameModelContext.CommandProcessorType processor, TileId tileId) =>
        Process(processor, new ActionTileDestroyInput(LocationDefinitionId, tileId));

    public bool ProcessActionUnDestroyTileCommand(GameModelContext.CommandProcessorType processor, TileId tileId) =>
        Process(processor, new ActionTileUnDestroyInput(LocationDefinitionId, tileId));

    /// <summary>
    /// The distance is passed on unchecked, so zero and negative counts reach the input as they
    /// are.
    /// </summary>
    public bool ProcessActionDragCommand(GameModelContext.CommandProcessorType processor, TileId tileId, int tilesDistanceCount) =>
        Process(processor, new ActionTileDragInput(LocationDefinitionId, tileId, tilesDistanceCount));

    public bool ProcessLootProcessCommand(GameModelContext.CommandProcessorType processor, TileId tileId, Vector3? lootPosition) =>
        Process(processor, new LootProcessInput(LocationDefinitionId, tileId, lootPosition));

    public bool ProcessPriceProcessCommand(GameModelContext.CommandProcessorType processor, TileId tileId) =>
        Process(processor, new PriceProcessInput(LocationDefinitionId, tileId));

    /// <summary>
    /// The input type is the only difference from the claim with a video ad below; both carry the
    /// same two values.
    /// </summary>
    public bool ProcessClaimPremiumChestLootCommand(GameModelContext.CommandProcessorType processor, TileId tileId) =>
        Process(processor, new PremiumChestClaimLootCommandInput(LocationDefinitionId, tileId));

    public bool ProcessClaimPremiumChestLootWithVideoAdCommand(GameModelContext.CommandProcessorType processor, TileId tileId) =>
        Process(processor, new PremiumChestClaimLootWithVideoAdCommandInput(LocationDefinitionId, tileId));

    public bool ProcessDoorSwitchCommand(GameModelContext.CommandProcessorType processor, TileId tileId) =>
        Process(processor, new DoorSwitchInput(LocationDefinitionId, tileId));

    /// <summary>
    /// isEnabled is the state wanted after the command, so one method serves both directions where
    /// entrances have a pair.
    /// </summary>
    public bool ProcessVisionCommand(GameModelContext.CommandProcessorType processor, TileId tileId, bool isEnabled) =>
        Process(processor, new VisionSetInput(LocationDefinitionId, tileId, isEnabled));

    public bool ProcessLeverSwitchCommand(GameModelContext.CommandProcessorType processor, TileId tileId) =>
        Process(processor, new LeverSwitchInput(LocationDefinitionId, tileId));

    /// <summary>
    /// Locking, unlocking and switching the lock take any tile id; the kind of tile is not checked
    /// before the input is sent.
    /// </summary>
    public bool ProcessLockCommand(GameModelContext.CommandProcessorType processor, TileId tileId) =>
        Process(processor, new LockInput(LocationDefinitionId, tileId));

    public bool ProcessUnlockCommand(GameModelContext.CommandProcessorType processor, TileId tileId) =>
        Process(processor, new UnlockInput(LocationDefinitionId, tileId));

    public bool ProcessLockSwitchCommand(GameModelContext.CommandProcessorType processor, TileId tileId) =>
        Process(processor, new LockSwitchInput(LocationDefinitionId, tileId));

    /// <summary>
    /// Activating and deactivating are two input types and not one with a flag, so a new value has
    /// to be added to both.
    /// </summary>
    public bool ProcessEntranceActivateCommand(GameModelContext.CommandProcessorType processor, TileId tileId) =>
        Process(processor, new EntranceActivateInput(LocationDefinitionId, tileId));

    public bool ProcessEntranceDeactivateCommand(GameModelContext.CommandProcessorType processor, TileId tileId) =>
        Process(processor, new EntranceDeactivateInput(LocationDefinitionId, tileId));

    /// <summary>
    /// Takes the actor's id alone and does not look the actor up, so an unknown id is not noticed
    /// before the input is sent.
    /// </summary>
    public bool ProcessActorActivateCommand(GameModelContext.CommandProcessorType processor, ActorId actorId) =>
        Process(processor, new ActorActivateInput(LocationDefinitionId, actorId));

    public bool ProcessActorDeactivateCommand(GameModelContext.CommandProcessorType processor, ActorId actorId) =>
        Process(processor, new ActorDeactivateInput(LocationDefinitionId, actorId));

    /// <summary>
    /// The new state is not compared with the present one, so setting the same state again still
    /// sends a command.
    /// </summary>
    public bool ProcessSetActorStateCommand(GameModelContext.CommandProcessorType processor, ActorId actorId, ActorStateId newStateId) =>
        Process(processor, new SetActorStateInput(LocationDefinitionId, actorId, newStateId));

    /// <summary>
    /// The index is not checked against the number of texts; a value out of range goes into the
    /// input unchanged.
    /// </summary>
    public bool ProcessChangeSpeechTextIndexCommand(
        GameModelContext.CommandProcessorType processor,
        ActorId actorId,
        int speechTextIndex
    ) => Process(processor, new ChangeSpeechTextIndexInput(LocationDefinitionId, actorId, speechTextIndex));

    /// <summary>
    /// Calls the context directly because the private Process would return false once the location
    /// is over and would turn Server into Client while IsReplaced holds.
    /// </summary>
    public bool ProcessSpecialOfferGenerateFromLocationCommand() =>
        _modelContext.Process(new Shop.SpecialOfferGenerateFromLocationInput(), GameModelContext.CommandProcessorType.Server);

    public bool ProcessExecuteLocationActionCommand(GameModelContext.CommandProcessorType processor, string actionId) =>
        Process(processor, new ExecuteLocationAction(LocationDefinitionId, actionId));

    /// <summary>
    /// One flag holds for the whole list, so enabling some actions and disabling others takes two
    /// calls. An empty list is sent too.
    /// </summary>
    public bool ProcessActionsEnableDisableCommand(GameModelContext.CommandProcessorType processor, List<string> actionIds, bool enable) =>
        Process(processor, new ActionsEnableDisableInput(LocationDefinitionId, actionIds, enable));

    /// <summary>Who is there already does not move, and nothing is sent.</summary>
    public bool ProcessMoveToPositionCommand(
        GameModelContext.CommandProcessorType processor,
        GridPosition target,
        ActorId actorId,
        bool teleport
    )
    {
        // A teleport gives a list with the target's tile alone, a walk the tiles after the start.
        // The list is empty if the actor is there already, if the search returns no cells beyond
        // the start, or if no cell has a walkable tile; then nothing is sent.
        if (GetPathTileDefinitionIds(actorId, target, teleport) is { Count: > 0 } path)
            return Process(processor, new MoveToPositionInput(LocationDefinitionId, new(path), actorId));
        // whoever has just been put there is in the areas of that cell from now on all the same
        if (PositionOf(actorId).IsSameCell(target) && GetActorModel(actorId) is { } actor)
            StandIn(actor, Definitions.GetTile(target));
        // Still false after StandIn, because the answer tells whether a command went through and
        // none was sent.
        return false;
    }

    public bool ProcessWalkCommand(GameModelContext.CommandProcessorType processor, IReadOnlyList<GridPosition> way, ActorId actorId)
    {
        var start = PositionOf(actorId);
        // Only leading cells equal to the start are dropped: from A, the way A, A, B, A becomes B,
        // A, so a return to the start is kept. The way is taken as given, without a search or a
        // check that its cells adjoin.
        var path = TransformPositionPathToDefinitionPath(way.SkipWhile(c => c.IsSameCell(start)));
        // A way that never leaves the start, or an empty one, gives no tiles and ends here with
        // false, before Process is called.
        return path.Count > 0 && Process(processor, new MoveToPositionInput(LocationDefinitionId, new(path), actorId));
    }

    /// <summary>
    /// Without pathToActor no route is searched and the input carries the empty path, but the talk
    /// is still sent.
    /// </summary>
    public bool ProcessStartTalkToActorCommand(
        GameModelContext.CommandProcessorType processor,
        GridPosition actorCell,
        ActorId actorId,
        ActorId talkToActorId,
        bool pathToActor
    ) =>
        Process(
            processor,
            new ActorStartTalkToInput(LocationDefinitionId, pathToActor ? Walk(actorId, actorCell) : PathData.Empty, actorId, talkToActorId)
        );

    /// <summary>
    /// Ending a talk involves no walk: the input gets the empty path, so no search runs and the
    /// actor's position is not needed.
    /// </summary>
    public bool ProcessFinishTalkToActorCommand(
        GameModelContext.CommandProcessorType processor,
        GridPosition actorCell,
        ActorId actorId,
        ActorId talkToActorId,
        bool pathToActor
    ) => Process(processor, new ActorFinishTalkToInput(LocationDefinitionId, PathData.Empty, actorId, talkToActorId));

    /// <summary>
    /// Commands of this location should be sent through here. Once _isOver is set the context is
    /// not called and the answer is false. While IsReplaced holds, the caller's choice is
    /// overruled: a command asked for with Server runs with Client.
    /// </summary>
    private bool Process(GameModelContext.CommandProcessorType processor, ICommandInputData input) =>
        !_isOver && _modelContext.Process(input, IsReplaced ? GameModelContext.CommandProcessorType.Client : processor);

    /// <summary>
    /// Needs both an actor and a cell; otherwise the path is empty and no search is made. For an
    /// actor on (2,3) and the cell (4,3) the path holds the tiles of (3,3) and (4,3), without the
    /// one the actor stands on. An unreachable cell is logged by the search and does not stop the
    /// command.
    /// </summary>
    private PathData Walk(ActorId? actor, GridPosition? cell) =>
        cell is { } target && actor is not null ? new(GetPathTileDefinitionIds(actor, target, teleport: false)) : PathData.Empty;
}
