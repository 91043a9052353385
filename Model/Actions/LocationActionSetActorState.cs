namespace Quarrymoor.Model.Actions;

/// <summary>Somebody has something else to say from now on.</summary>
[ScriptAction("set_actor_state", Words = ["actor_id", "actor_state_id"])]
public sealed class LocationActionSetActorState(ActionBase.Parameters parameters) : LocationActionAtOnce(parameters)
{
    protected override void Change() =>
        Location.ProcessSetActorStateCommand(GetCommandProcessorType(), ActionDefinition!.ActorId!, ActionDefinition.ActorStateId!);
}
