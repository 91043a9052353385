/*
 * Plays a location's scripts straight through on the location model, without heeding any delays. A
 * caller reports an event through Happens or Arrives; the matching triggers go to Begin, which
 * hands each permitted action to Run, and Run turns it into commands on the model. Where a command
 * succeeds, its event often goes back into Happens, so one call returns only after the whole chain
 * of scripts has ended. The model holds all the state of the game; here only the depth of nesting
 * and the names of unplayed actions are kept.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using static Quarrymoor.Model.Location.Definitions.LocationActionNameEnum;

namespace Quarrymoor.Model.Location;

/// <summary>
/// Runs what a location's scripts do to its ways, its people and the player's bag, at once and without a screen: for the check of the
/// content, and for the backend.
/// </summary>
public sealed class ScriptPlayer(IReadOnlyLocationModel location)
{
    /// <summary>
    /// Passed to every command, so that the model treats them all as coming from the same side.
    /// </summary>
    private const GameModelContext.CommandProcessorType Here = GameModelContext.CommandProcessorType.Client;
    /// <summary>So many scripts may start each other.</summary>
    private const int Deepest = 50;

    /// <summary>
    /// Counts the action lists that are running inside each other. It is back at 0 when an
    /// outermost call has returned.
    /// </summary>
    private int _depth;

    /// <summary>Actions that were met and change tiles, but are not played here.</summary>
    public SortedSet<string> NotPlayed { get; } = [];

    public void Happens(TriggerEventTypeEnum what) => Begin(Definitions.GetLocationActionTriggerDefinitions(what));
    public void Happens(TriggerEventTypeEnum what, TileId tile)
    {
        // The tile's own triggers run first, so the count of remaining tiles below already
        // includes what their scripts did. The general event follows only for a tile that counts
        // for the progress, and only when none remains: at 1 nothing happens, at 0 it is raised.
        Begin(Definitions.GetLocationTileActionTriggerDefinitions(tile, what));
        if (what is TriggerEventTypeEnum.TileWasDestroyed or TriggerEventTypeEnum.ChestWasOpened && Definitions.GetLocationTileDefinition(tile)?.IsTileIncludedInTilesLevelProgress() == true
            && location.GetRemainingTilesLevelProgress() < 1) Happens(TriggerEventTypeEnum.AllTilesWereDestroyed);
    }
    public void Happens(TriggerEventTypeEnum what, ActorId actor) => Begin(Definitions.GetLocationActorActionTriggerDefinitions(actor, what));

    /// <summary>Somebody is there from now on, and leaves and enters areas by it.</summary>
    public void Arrives(ActorId who, TileId at)
    {
        // An unknown actor or tile ends the call before anything is changed.
        if (location.GetActorModelReadOnly(who) is not { } actor || Definitions.GetLocationTileDefinition(at) is not { } ground) return;
        // The areas are compared before the move, while the actor still has its old place;
        // afterwards the difference would be lost.
        actor.CompareTriggerAreas(Definitions.GetTile(ground.PositionX, ground.PositionZ), out var entered, out var left);
        location.ProcessMoveToPositionCommand(Here, location.GetPositionGrid(at), who, teleport: true);
        var definition = Definitions.GetLocationActorDefinition(who);
        // Triggers begin after the move, so their scripts find the actor in its new place, and
        // areas left come before areas entered. Because Begin sorts its input, the conditions of
        // all triggers of one area are tested before the first of them runs.
        foreach (var (areas, what) in new[] { (left, TriggerEventTypeEnum.TriggerAreaWasLeft), (entered, TriggerEventTypeEnum.TriggerAreaWasEntered) })
            foreach (var area in areas ?? []) Begin(Definitions.GetLocationTriggerAreaActionTriggerDefinitions(area.TriggerAreaId, what).Where(t => location.CanRunTriggerAreaActions(t, definition, null)));
    }

    /// <summary>
    /// The location must have its definitions loaded before any event is reported.
    /// </summary>
    private LocationDefinitions Definitions => location.LocationDefinitions!;

    private void Begin(IEnumerable<ActionTriggerDefinition> triggers)
    {
        // Sorting by id makes the outcome independent of the order in which the definitions are
        // delivered.
        foreach (var trigger in triggers.OrderBy(t => t.TriggerId)) Begin(trigger.Actions);
    }

    private void Begin(LocationActionsData actions)
    {
        // Ends scripts that call each other in a circle. Fifty nested lists run; the fifty-first
        // finds the depth at 50 and is dropped with an error, while the outer lists carry on with
        // their next actions.
        if (_depth == Deepest) { Log.Error($"Scripts of {location.LocationDefinitionId.Id} start each other without end."); return; }
        _depth++;
        // The condition is tested just before each action, so an earlier action of the same list
        // can allow or prevent a later one.
        foreach (string id in actions.Actions)
            if (Definitions.GetLocationActionDefinition(id) is var action && location.CanRunLocationAction(action)) Run(action);
        _depth--;
    }

    private void Run(LocationActionDefinition action)
    {
        // Tells the model of the execution first, also for an action that has no further effect
        // here.
        location.ProcessExecuteLocationActionCommand(Here, action.Id);
        switch (action)
        {
            case { Name: call_actions }: Begin(action.Actions); break;
            // The list names the actions to be switched on or off; unlike with call_actions, none
            // of them is run.
            case { Name: enable_action or disable_action }: location.ProcessActionsEnableDisableCommand(Here, action.Actions.Actions, action.Name == enable_action); break;
            case { Name: activate_actor, ActorId: { } actor }: location.ProcessActorActivateCommand(Here, actor); break;
            case { Name: deactivate_actor, ActorId: { } actor }: location.ProcessActorDeactivateCommand(Here, actor); break;
            case { Name: set_actor_state, ActorId: { } actor, ActorStateId: { } state }:
                location.ProcessSetActorStateCommand(Here, actor, state);
                // Raised after the new state is set, so that the conditions of the scripts it
                // starts see that state.
                Happens(TriggerEventTypeEnum.ActorStateWasChanged, actor);
                break;
            case { Name: start_talk_to_actor, ActorId: { } actor }: StartTalk(actor); break;
            // An actor action without its actor id lands here too. Without tiles nothing more
            // happens, and the name is not noted in NotPlayed either.
            default: foreach (var tile in action.TileIds ?? []) Run(action, tile); break;
        }
    }

    /// <summary>The player reports its end. Of a bubble nobody hears again.</summary>
    private void StartTalk(ActorId partner)
    {
        // Needs both a player and a partner that has a state, since the state decides what is
        // said.
        if (location.GetPlayerActorModelReadOnly()?.SessionData is not { } player || location.GetActorModelReadOnly(partner)?.SessionData.State is not { } id) return;
        // Only a state with at least one speech that is not a bubble starts a talk and its event.
        if (Definitions.GetLocationActorStateDefinition(id) is not { IsBubble: false, Payload.ActorStateSpeeches.Count: > 0 }) return;
        location.ProcessStartTalkToActorCommand(Here, default, player.LocationActorDefinitionId, partner, pathToActor: false);
        Happens(TriggerEventTypeEnum.TalkToActorWasStarted, partner);
    }

    private void Run(LocationActionDefinition action, TileId tile)
    {
        // Fetched before the command. The switch cases read it again afterwards, which relies on
        // it being the object that the command changes.
        var state = location.GetTileSessionData(tile);
        switch (action.Name)
        {
            case enable_vision or disable_vision: location.ProcessVisionCommand(Here, tile, action.Name == enable_vision); break;
            case open_door: Then(location.ProcessDoorOpenCommand(Here, null, tile, null), TriggerEventTypeEnum.DoorWasOpened); break;
            case close_door: Then(location.ProcessDoorCloseCommand(Here, null, tile, null), TriggerEventTypeEnum.DoorWasClosed); break;
            // Arguments are evaluated from left to right, so the event is chosen after the switch:
            // a closed door that is now open gives DoorWasOpened.
            case switch_door: Then(location.ProcessDoorSwitchCommand(Here, tile), state?.IsOpened == true ? TriggerEventTypeEnum.DoorWasOpened : TriggerEventTypeEnum.DoorWasClosed); break;
            case enable_lever: Then(location.ProcessEnableLeverCommand(Here, null, tile, null), TriggerEventTypeEnum.LeverWasEnabled); break;
            case disable_lever: Then(location.ProcessDisableLeverCommand(Here, null, tile, null), TriggerEventTypeEnum.LeverWasDisabled); break;
            case switch_lever: Then(location.ProcessLeverSwitchCommand(Here, tile), state?.IsEnabled == true ? TriggerEventTypeEnum.LeverWasEnabled : TriggerEventTypeEnum.LeverWasDisabled); break;
            // If somebody other than the player handles the action, no command is sent and the
            // event is raised directly; for the player the command must succeed.
            case push_button: Then(!location.IsActorPlayer(action.GetActorThatHandlesThisAction()) || location.ProcessPushButtonCommand(Here, null, tile, null), TriggerEventTypeEnum.ButtonWasPushed); break;
            case process_loot: Then(location.ProcessLootProcessCommand(Here, tile, null), TriggerEventTypeEnum.LootWasProcessed); break;
            case process_price: location.ProcessPriceProcessCommand(Here, tile); break;
            // A tile that is already destroyed, or has no state, raises no event again.
            case destroy_tile: Then(state is { IsDestroyed: false } && location.ProcessActionDestroyTileCommand(Here, tile), TriggerEventTypeEnum.TileWasDestroyed); break;
            case undestroy_tile: location.ProcessActionUnDestroyTileCommand(Here, tile); break;
            case @lock: location.ProcessLockCommand(Here, tile); break;
            case unlock: location.ProcessUnlockCommand(Here, tile); break;
            case switch_lock: location.ProcessLockSwitchCommand(Here, tile); break;
            case activate_entrance: location.ProcessEntranceActivateCommand(Here, tile); break;
            case deactivate_entrance: location.ProcessEntranceDeactivateCommand(Here, tile); break;
            case move_actor or move_and_deactivate_actor when action.ActorId is { } actor:
                // Arriving comes first, so the scripts of the areas run before the actor is
                // deactivated.
                Arrives(actor, tile);
                if (action.Name == move_and_deactivate_actor) location.ProcessActorDeactivateCommand(Here, actor);
                break;
            default: NotPlayed.Add(action.Name.ToString()); break;
        }

        void Then(bool done, TriggerEventTypeEnum what)
        {
            // A refused command raises no event, so nothing that depends on it starts.
            if (done) Happens(what, tile);
        }
    }
}
