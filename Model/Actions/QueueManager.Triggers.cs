using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;
using TriggerArea = Quarrymoor.Model.Location.Definitions.LocationDefinitionGridTile.TriggerAreaIdPerTile;

namespace Quarrymoor.Model.Actions;

// Something has happened: every script that waits for it begins, in the order of their trigger ids, each in a queue of its own.
public sealed partial class QueueManager
{
    private const string Multiple = "<color=#ff0000>WARNING</color> There are multiple triggers connected to ";

    /// <summary>Scripts hear of what commands have made happen.</summary>
    internal void Raise(LocationDefinitions definitions, Happening happening)
    {
        if (happening is { What: TriggerEventTypeEnum.CounterWasChanged, Tile: { } counter } && IsPlayed(definitions))
            FollowCounter(counter);
        if (happening.Area is { } area)
            TriggerAreaActions(
                definitions,
                area,
                happening.What,
                happening.Actor is { } who ? definitions.GetLocationActorDefinition(who) : null,
                happening.Tile is { } what ? definitions.GetLocationTileDefinition(what) : null
            );
        else if (happening.Tile is { } tile)
            TriggerTile(definitions, tile, happening.What);
        else if (happening.Actor is not { } actor)
            TriggerGlobal(definitions, happening.What);
        else
        {
            TriggerActorActions(definitions, actor, happening.What);
            if (happening.What == TriggerEventTypeEnum.ActorStateWasChanged)
                TriggerActorTalkActionOnStateChange(definitions, actor);
        }
    }

    // ---- whose doing it is

    private ActionBase? _acting;

    /// <summary>What commands make happen from now on is the doing of this action.</summary>
    /// <returns>whose turn it was, which goes on afterwards</returns>
    internal ActionBase? TakeTurn(ActionBase action)
    {
        var caller = _acting;
        if (caller != null)
            Settle(caller);
        else if (_locationModel == action.Location)
            TellScripts();
        _acting = action;
        return caller;
    }

    internal void EndTurn(ActionBase action, ActionBase? caller)
    {
        Settle(action);
        _acting = caller;
    }

    /// <summary>What has happened since is put to their account, unless somebody else is at work.</summary>
    internal void Settle(ActionBase action)
    {
        if ((_acting == null || _acting == action) && action.Location.TakeHappenings() is { Count: > 0 } happenings)
            action.Cause(happenings);
    }

    /// <summary>
    /// The same for commands that no action has run: those of popups, of light that reaches a lamp. In the game that is done in every
    /// frame, so that nobody has to think of it.
    /// </summary>
    public void TellScripts()
    {
        foreach (var happening in _locationModel!.TakeHappenings())
            Raise(_locationModel.LocationDefinitions!, happening);
    }

    /// <summary>No command stands for it, so the backend is told.</summary>
    public void Announce(Happening happening)
    {
        if (!_locationModel!.CanBeAnnounced(happening))
        {
            Log.Error($"{happening} can't be announced: the backend would not believe it.");
            return;
        }
        Tell(ScriptStepType.Happened, null, happening: happening);
        Raise(_locationModel!.LocationDefinitions!, happening);
    }

    public void TriggerGlobal(LocationDefinitions? locationDefinitions, TriggerEventTypeEnum eventType)
    {
        if (IsPlayed(locationDefinitions))
            Begin(locationDefinitions!.GetLocationActionTriggerDefinitions(eventType), eventType, "global event", eventType);
    }

    public void TriggerTile(LocationDefinitions locationDefinitions, TileId tileId, TriggerEventTypeEnum eventType)
    {
        if (IsPlayed(locationDefinitions))
            Begin(locationDefinitions.GetLocationTileActionTriggerDefinitions(tileId, eventType), eventType, "tile", tileId);
    }

    public void TriggerActorActions(LocationDefinitions locationDefinitions, ActorId actorId, TriggerEventTypeEnum eventType)
    {
        if (IsPlayed(locationDefinitions))
            Begin(locationDefinitions.GetLocationActorActionTriggerDefinitions(actorId, eventType), eventType, "actor", actorId);
    }

    /// <param name="actor">who came or went, or null</param>
    /// <param name="tile">or what did</param>
    public void TriggerAreaActions(
        LocationDefinitions locationDefinitions,
        TriggerAreaId triggerAreaId,
        TriggerEventTypeEnum eventType,
        LocationActorDefinition? actor,
        LocationTileDefinition? tile
    )
    {
        if (IsPlayed(locationDefinitions))
            Begin(
                locationDefinitions.GetLocationTriggerAreaActionTriggerDefinitions(triggerAreaId, eventType),
                eventType,
                "trigger area",
                triggerAreaId,
                t => _locationModel!.CanRunTriggerAreaActions(t, actor, tile)
            );
    }

    public void TriggerAllActionsInAllTriggerAreas(
        TriggerEventTypeEnum triggerEventType,
        IEnumerable<TriggerArea>? triggerAreas,
        LocationActorDefinition? actor,
        LocationTileDefinition? tile
    )
    {
        foreach (var area in triggerAreas ?? [])
            TriggerAreaActions(_locationModel!.LocationDefinitions!, area.TriggerAreaId, triggerEventType, actor, tile);
    }

    /// <summary>Somebody whose new state wants to talk does so, whatever the script says.</summary>
    public void TriggerActorTalkActionOnStateChange(LocationDefinitions locationDefinitions, ActorId actorId)
    {
        if (!IsPlayed(locationDefinitions) || _locationModel!.GetActorModelReadOnly(actorId) is not { SessionData.State: { } state } actor)
            return;
        if (locationDefinitions.GetLocationActorStateDefinition(state) is not { AutoStartTalk: true })
            return;
        var queue = new LocationComponentActionQueueSerial(isSendingCommandToServer: false);
        queue.AddToActionQueue(
            new ActorActionTalk(new(stage, _locationModel, ExecutedByTrigger: TriggerEventTypeEnum.ActorStateWasChanged), actor)
            {
                RowId = AutomaticTalk + actorId.Id,
            }
        );
        StartInCascade(queue, isPart: false);
    }

    /// <summary>News from a location that was left, such as a popup that closes late, starts nothing in the next one.</summary>
    private bool IsPlayed(LocationDefinitions? definitions) => definitions != null && definitions == _locationModel?.LocationDefinitions;

    private void Begin<T>(List<T> triggers, TriggerEventTypeEnum eventType, string kind, object target, Func<T, bool>? isMeant = null)
        where T : ActionTriggerDefinition
    {
        if (triggers.Count > 1)
            Log.Warning($"{Multiple}{kind} {target}! Order of execution is not guaranteed!");
        foreach (var trigger in triggers.OrderBy(static t => t.TriggerId))
        {
            try
            {
                if (isMeant?.Invoke(trigger) != false)
                    CreateAndStartActionsQueue(trigger.Actions, null, eventType, PlaceOf(0, $"{eventType} {target} {trigger.TriggerId}"));
            }
            catch (Exception e)
            {
                Log.Error($"What {eventType} of {kind} {target} starts ({trigger.TriggerId}) cannot be played: {e}");
            }
        }
    }
}
