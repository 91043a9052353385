using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

/// <summary>Runs the part of a location's scripts that opens and closes ways, at once and without a screen: for the check of the content, and for the backend.</summary>
public sealed class ScriptPlayer(IReadOnlyLocationModel location)
{
    private const GameModelContext.CommandProcessorType Here = GameModelContext.CommandProcessorType.Client;

    /// <summary>Actions that were met and matter for the ways, but are not played here.</summary>
    public SortedSet<string> NotPlayed { get; } = [];

    public void Happens(TriggerEventTypeEnum what) => Begin(Definitions.GetLocationActionTriggerDefinitions(what));
    public void Happens(TriggerEventTypeEnum what, TileId tile) => Begin(Definitions.GetLocationTileActionTriggerDefinitions(tile, what));
    public void Happens(TriggerEventTypeEnum what, ActorId actor) => Begin(Definitions.GetLocationActorActionTriggerDefinitions(actor, what));

    private LocationDefinitions Definitions => location.LocationDefinitions!;

    private void Begin(IEnumerable<ActionTriggerDefinition> triggers)
    {
        foreach (var trigger in triggers.OrderBy(t => t.TriggerId))
            foreach (string id in trigger.Actions.Actions)
                if (Definitions.GetLocationActionDefinition(id) is var action && location.CanRunLocationAction(action)) Run(action);
    }

    private void Run(LocationActionDefinition action)
    {
        location.ProcessExecuteLocationActionCommand(Here, action.Id);
        if (action is { Name: LocationActionNameEnum.set_actor_state, ActorId: { } actor, ActorStateId: { } state }) location.ProcessSetActorStateCommand(Here, actor, state);
        foreach (var tile in action.TileIds ?? [])
            switch (action.Name)
            {
                case LocationActionNameEnum.open_door: SetDoor(tile, true); break;
                case LocationActionNameEnum.close_door: SetDoor(tile, false); break;
                case LocationActionNameEnum.switch_door: location.ProcessDoorSwitchCommand(Here, tile); break;
                case LocationActionNameEnum.destroy_tile: location.ProcessActionDestroyTileCommand(Here, tile); break;
                case LocationActionNameEnum.undestroy_tile: location.ProcessActionUnDestroyTileCommand(Here, tile); break;
                case LocationActionNameEnum.@lock: location.ProcessLockCommand(Here, tile); break;
                case LocationActionNameEnum.unlock: location.ProcessUnlockCommand(Here, tile); break;
                case LocationActionNameEnum.activate_entrance: location.ProcessEntranceActivateCommand(Here, tile); break;
                case LocationActionNameEnum.deactivate_entrance: location.ProcessEntranceDeactivateCommand(Here, tile); break;
                default: NotPlayed.Add(action.Name.ToString()); break;
            }
    }

    private void SetDoor(TileId tile, bool open)
    {
        if (location.GetTileSessionData(tile)?.IsOpened != open) location.ProcessDoorSwitchCommand(Here, tile);
    }
}
