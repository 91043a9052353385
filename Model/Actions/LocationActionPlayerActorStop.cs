namespace Quarrymoor.Model.Actions;

/// <summary>The script makes the player stand still and forget what they were about to do.</summary>
[ScriptAction("player_actor_stop")]
public sealed class LocationActionPlayerActorStop(ActionBase.Parameters parameters) : ActionBase(parameters)
{
    protected override void OnExecuted()
    {
        Queues.StopPlayer(this);
        Complete();
    }
}
