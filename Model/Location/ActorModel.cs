/*
 * Holds the changeable state of the actors and script actions of a location. ActorModel wraps a
 * session data object and adds a list of trigger areas that lives outside of it and starts empty
 * in a new model. On a step CompareTriggerAreas tells what differs, without changing the list;
 * applying the result is left to the Enter, Leave and Replace methods. ActionModel wraps the
 * session data of a script action in the same way.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;
using TriggerArea = Quarrymoor.Model.Location.Definitions.LocationDefinitionGridTile.TriggerAreaIdPerTile;

namespace Quarrymoor.Model.Location;

public interface IReadOnlyActorModel
{
    ActorSessionData SessionData { get; }
    bool IsInsideTriggerArea(TriggerArea triggerArea);
    void CompareTriggerAreas(LocationDefinitionGridTile tile, out List<TriggerArea>? entered, out List<TriggerArea>? left);
    /// <summary>
    /// Changes the model although it stands on the read-only interface; it touches the area list,
    /// not the session data.
    /// </summary>
    void ResetTriggerAreas();
    ILocationActorObject? GetReferenceToActor();
}

/// <summary>Somebody in a location, and the trigger areas that they stand in.</summary>
public sealed class ActorModel(GameModelContext modelContext, ActorSessionData sessionData) : IReadOnlyActorModel
{
    public readonly record struct ActorStateChangedEvent(ActorSessionData Actor) : IEvent;

    public readonly record struct ActorActivationChangedEvent(ActorSessionData Actor) : IEvent;

    public readonly record struct ActorMovedEvent(ActorSessionData Actor) : IEvent;

    public readonly record struct ActorTalkChangedEvent(bool IsTalkToActorStarted, ActorId ActorId, ActorId TalkToActorId) : IEvent;

    private readonly List<TriggerArea> _triggerAreas = [];

    /// <summary>
    /// Hands out the live object, so a write to it, as in ChangeSpeechTextIndexCommand, changes the
    /// actor without an event from this class.
    /// </summary>
    public ActorSessionData SessionData => sessionData;

    /// <summary>
    /// Both values are set before the event, so listeners see the new state. The speech index goes
    /// back to -1 with it; an index meant for the new state must be set afterwards.
    /// </summary>
    internal void SetState(ActorStateId state)
    {
        (sessionData.State, sessionData.SpeechTextIndex) = (state, -1);
        modelContext.EventAggregator.Trigger(new ActorStateChangedEvent(sessionData));
    }

    /// <summary>
    /// At the end of a talk the partner is dropped, whoever was passed. No event goes out here; the
    /// talk commands trigger ActorTalkChangedEvent themselves after the call.
    /// </summary>
    internal void SetIsTalkToActorStarted(bool started, ActorId partner) =>
        (sessionData.IsTalkToStarted, sessionData.TalksTo) = (started, started ? partner : null);

    public void EnterTriggerAreas(IEnumerable<TriggerArea> triggerAreas) => _triggerAreas.AddRange(triggerAreas);

    /// <summary>
    /// Duplicates are kept: an area entered twice has to be left twice, as LeaveTriggerArea takes
    /// out one entry.
    /// </summary>
    public void EnterTriggerArea(TriggerArea triggerArea) => _triggerAreas.Add(triggerArea);

    public void LeaveTriggerArea(TriggerArea triggerArea) => _triggerAreas.Remove(triggerArea);

    public void ResetTriggerAreas() => _triggerAreas.Clear();

    /// <summary>
    /// Compares whole areas, whereas CompareTriggerAreas goes by TriggerAreaId alone.
    /// </summary>
    public bool IsInsideTriggerArea(TriggerArea triggerArea) => _triggerAreas.Contains(triggerArea);

    public void ReplaceTriggerAreas(IEnumerable<TriggerArea> triggerAreas)
    {
        _triggerAreas.Clear();
        _triggerAreas.AddRange(triggerAreas);
    }

    public void CompareTriggerAreas(LocationDefinitionGridTile tile, out List<TriggerArea>? entered, out List<TriggerArea>? left) =>
        TriggerAreaModel.CompareTriggerAreas(_triggerAreas, tile, out entered, out left);

    public ILocationActorObject? GetReferenceToActor() => sessionData.ReferenceToActorInstance;
}

public interface IReadOnlyActionModel
{
    ActionSessionData SessionData { get; }
}

/// <summary>An action of the script, as far as it has been used up.</summary>
public sealed class ActionModel(ActionSessionData sessionData) : IReadOnlyActionModel
{
    public ActionSessionData SessionData => sessionData;

    internal void SetEnabledState(bool enabled) => sessionData.IsEnabled = enabled;
}

public static class TriggerAreaModel
{
    /// <summary>
    /// Which areas somebody enters and leaves by stepping onto a cell. Areas are the same when their ids are; nothing is none, not an empty
    /// list.
    /// </summary>
    public static void CompareTriggerAreas(
        IReadOnlyList<TriggerArea> myTriggerAreas,
        LocationDefinitionGridTile otherTriggerAreasOnTile,
        out List<TriggerArea>? enter,
        out List<TriggerArea>? leave
    )
    {
        (enter, leave) = (null, null);
        // Standing in areas 1 and 2 and stepping onto a cell with 2 and 3 gives leave = [1] and
        // enter = [3]. With no difference both stay null, so callers must test for null before
        // they loop.
        for (int i = 0; i < myTriggerAreas.Count; i++)
            if (!Has(otherTriggerAreasOnTile.TriggerAreaIds, myTriggerAreas[i]))
                (leave ??= []).Add(myTriggerAreas[i]);
        foreach (var area in otherTriggerAreasOnTile.TriggerAreaIds)
            if (!Has(myTriggerAreas, area))
                (enter ??= []).Add(area);
    }

    private static bool Has(IReadOnlyList<TriggerArea> areas, TriggerArea area)
    {
        for (int i = 0; i < areas.Count; i++)
            if (areas[i].TriggerAreaId == area.TriggerAreaId)
                return true;
        return false;
    }
}
