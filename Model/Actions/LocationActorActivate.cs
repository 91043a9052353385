/*
 * Switches one actor on or off. Change has the location process the matching command and then
 * triggers the activation event, while Show sets the same flag on the actor that Queues returns.
 */
using Quarrymoor.Model.Location;

namespace Quarrymoor.Model.Actions;

/// <summary>Somebody comes, or is gone.</summary>
[ScriptAction("activate_actor", "deactivate_actor", Words = ["actor_id"])]
public sealed class LocationActorActivate(ActionBase.Parameters parameters, IReadOnlyActorModel actor, bool isActive)
    : LocationActionAtOnce(parameters)
{
    /// <summary>
    /// The script's name gives the flag: activate_actor becomes true, and deactivate_actor, the
    /// other registered name, becomes false.
    /// </summary>
    public LocationActorActivate(ActionBase.Parameters parameters)
        : this(parameters, ScriptedActions.ActorOf(parameters), parameters.ActionDefinition!.Name == "activate_actor") { }

    protected override void Change()
    {
        var id = actor.SessionData.LocationActorDefinitionId;
        if (isActive)
            Location.ProcessActorActivateCommand(GetCommandProcessorType(), id);
        else
            Location.ProcessActorDeactivateCommand(GetCommandProcessorType(), id);
        Location.GetEventAggregator().Trigger(new ActorModel.ActorActivationChangedEvent(actor.SessionData));
    }

    protected override void Show() => Queues.GetActor(actor).SetActive(isActive);
}
