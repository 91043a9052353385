using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using static Quarrymoor.Model.Location.Definitions.LocationActionNameEnum;

namespace Quarrymoor.Model.Location;

/// <summary>
/// Runs the part of a location's scripts that opens and closes ways, and what follows from it, at once and without a screen: for the
/// check of the content, and for the backend.
/// </summary>
public sealed class ScriptPlayer(IReadOnlyLocationModel location)
{
    private const GameModelContext.CommandProcessorType Here = GameModelContext.CommandProcessorType.Client;
    /// <summary>So many scripts may start each other.</summary>
    private const int Deepest = 50;

    private int _depth;

    /// <summary>Actions that were met and matter for the ways, but are not played here.</summary>
    public SortedSet<string> NotPlayed { get; } = [];

    public void Happens(TriggerEventTypeEnum what) => Begin(Definitions.GetLocationActionTriggerDefinitions(what));
    public void Happens(TriggerEventTypeEnum what, TileId tile) => Begin(Definitions.GetLocationTileActionTriggerDefinitions(tile, what));
    public void Happens(TriggerEventTypeEnum what, ActorId actor) => Begin(Definitions.GetLocationActorActionTriggerDefinitions(actor, what));

    /// <summary>Somebody is there from now on, and leaves and enters areas by it.</summary>
    public void Arrives(ActorId who, TileId at)
    {
        if (location.GetActorModelReadOnly(who) is not { } actor || Definitions.GetLocationTileDefinition(at) is not { } ground) return;
        actor.CompareTriggerAreas(Definitions.GetTile(ground.PositionX, ground.PositionZ), out var entered, out var left);
        location.ProcessMoveToPositionCommand(Here, location.GetPositionGrid(at), who, teleport: true);
        var definition = Definitions.GetLocationActorDefinition(who);
        foreach (var (areas, what) in new[] { (left, TriggerEventTypeEnum.TriggerAreaWasLeft), (entered, TriggerEventTypeEnum.TriggerAreaWasEntered) })
            foreach (var area in areas ?? []) Begin(Definitions.GetLocationTriggerAreaActionTriggerDefinitions(area.TriggerAreaId, what).Where(t => location.CanRunTriggerAreaActions(t, definition, null)));
    }

    private LocationDefinitions Definitions => location.LocationDefinitions!;

    private void Begin(IEnumerable<ActionTriggerDefinition> triggers)
    {
        foreach (var trigger in triggers.OrderBy(t => t.TriggerId)) Begin(trigger.Actions);
    }

    private void Begin(LocationActionsData actions)
    {
        if (_depth == Deepest) { Log.Error($"Scripts of {location.LocationDefinitionId.Id} start each other without end."); return; }
        _depth++;
        foreach (string id in actions.Actions)
            if (Definitions.GetLocationActionDefinition(id) is var action && location.CanRunLocationAction(action)) Run(action);
        _depth--;
    }

    private void Run(LocationActionDefinition action)
    {
        location.ProcessExecuteLocationActionCommand(Here, action.Id);
        switch (action)
        {
            case { Name: call_actions }: Begin(action.Actions); break;
            case { Name: enable_action or disable_action }: location.ProcessActionsEnableDisableCommand(Here, action.Actions.Actions, action.Name == enable_action); break;
            case { Name: activate_actor, ActorId: { } actor }: location.ProcessActorActivateCommand(Here, actor); break;
            case { Name: deactivate_actor, ActorId: { } actor }: location.ProcessActorDeactivateCommand(Here, actor); break;
            case { Name: set_actor_state, ActorId: { } actor, ActorStateId: { } state }:
                location.ProcessSetActorStateCommand(Here, actor, state);
                Happens(TriggerEventTypeEnum.ActorStateWasChanged, actor);
                break;
            case { Name: start_talk_to_actor, ActorId: { } actor }: StartTalk(actor); break;
            default: foreach (var tile in action.TileIds ?? []) Run(action, tile); break;
        }
    }

    /// <summary>The player reports its end. Of a bubble nobody hears again.</summary>
    private void StartTalk(ActorId partner)
    {
        if (location.GetPlayerActorModelReadOnly()?.SessionData is not { } player || location.GetActorModelReadOnly(partner)?.SessionData.State is not { } id) return;
        if (Definitions.GetLocationActorStateDefinition(id) is not { IsBubble: false, Payload.ActorStateSpeeches.Count: > 0 }) return;
        location.ProcessStartTalkToActorCommand(Here, default, player.LocationActorDefinitionId, partner, pathToActor: false);
        Happens(TriggerEventTypeEnum.TalkToActorWasStarted, partner);
    }

    private void Run(LocationActionDefinition action, TileId tile)
    {
        var state = location.GetTileSessionData(tile);
        switch (action.Name)
        {
            case open_door: SetDoor(tile, true); break;
            case close_door: SetDoor(tile, false); break;
            case switch_door: SetDoor(tile, state?.IsOpened == false); break;
            case destroy_tile when state is { IsDestroyed: false }:
                location.ProcessActionDestroyTileCommand(Here, tile);
                Happens(TriggerEventTypeEnum.TileWasDestroyed, tile);
                break;
            case destroy_tile: break;
            case undestroy_tile: location.ProcessActionUnDestroyTileCommand(Here, tile); break;
            case @lock: location.ProcessLockCommand(Here, tile); break;
            case unlock: location.ProcessUnlockCommand(Here, tile); break;
            case switch_lock: location.ProcessLockSwitchCommand(Here, tile); break;
            case activate_entrance: location.ProcessEntranceActivateCommand(Here, tile); break;
            case deactivate_entrance: location.ProcessEntranceDeactivateCommand(Here, tile); break;
            case move_actor or move_and_deactivate_actor when action.ActorId is { } actor:
                Arrives(actor, tile);
                if (action.Name == move_and_deactivate_actor) location.ProcessActorDeactivateCommand(Here, actor);
                break;
            default: NotPlayed.Add(action.Name.ToString()); break;
        }
    }

    private void SetDoor(TileId tile, bool open)
    {
        if (location.GetTileSessionData(tile)?.IsOpened != open) location.ProcessDoorSwitchCommand(Here, tile);
        Happens(open ? TriggerEventTypeEnum.DoorWasOpened : TriggerEventTypeEnum.DoorWasClosed, tile);
    }
}
