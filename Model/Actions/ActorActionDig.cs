/*
 * Digs one tile away, first in the model and then on the screen. OnExecutedServerCommand notes
 * whether the tile is already gone and sends the command; OnExecuted reads that note, so it has to
 * come second, and either refuses or starts the animation. OnUpdate then counts the delay down,
 * and OnCompleted breaks the tile that is seen. With no actor component the same path runs for a
 * script, without range, price or animation.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>Somebody digs a tile away, or the script does, which has no hands and pays nothing.</summary>
/// <param name="isRemote">from afar, for testers</param>
[ScriptAction("destroy_tile")]
public sealed class ActorActionDig(
    ActionBase.Parameters parameters,
    ILocationTileComponentDiggable componentDiggable,
    ILocationActorComponent? actorComponent,
    ILocationObjectComponentMovable? componentAvatarMovable,
    bool isRemote
) : ActionBase(parameters)
{
    public readonly record struct ActorActionDigEvent : IEvent;

    private readonly TileId _tileId = componentDiggable.GetTileId();
    private readonly EnoughMaterialsToInteract _enoughMaterialsToInteract = new(
        componentDiggable.GetTileId(),
        parameters.LocationModel,
        parameters.Context.GameModelContext
    );
    /// <summary>
    /// Noted before the command goes out, because afterwards a tile dug by this action would look
    /// the same as one that was gone already.
    /// </summary>
    private bool _wasDestroyed;
    private float _delayTime = ActionTimes.Dig;

    /// <summary>
    /// Without an actor, IsOutOfRange is false and CanPay is true, so nothing can refuse the
    /// script.
    /// </summary>
    public ActorActionDig(Parameters parameters, TileId tileId)
        : this(parameters, parameters.Context.QueueManager.GetTile(tileId).GetLevelComponentDiggable(), null, null, isRemote: false) { }

    private bool IsOutOfRange => !isRemote && actorComponent != null && Location.IsOutOfRange(actorComponent, _tileId);
    private bool CanPay => actorComponent == null || _enoughMaterialsToInteract.HasEnoughMaterials(1);

    protected override void OnExecutedServerCommand()
    {
        _wasDestroyed = Location.GetTileSessionData(_tileId)!.IsDestroyed;
        if (_wasDestroyed)
            return;
        if (actorComponent == null)
            Location.ProcessActionDestroyTileCommand(GameModelContext.CommandProcessorType.Client, _tileId);
        else if (!IsOutOfRange && CanPay)
            Location.ProcessDestroyTileCommand(
                GetCommandProcessorType(),
                componentAvatarMovable!.GetTilePosition(),
                _tileId,
                actorComponent.GetActorId()!,
                isRemote
            );
    }

    protected override void OnExecuted()
    {
        if (_wasDestroyed && actorComponent == null)
        {
            Complete(); // the script goes on with the others
            return;
        }
        // For a player a missing or distant tile also ends whatever was queued behind this dig.
        if (_wasDestroyed || IsOutOfRange)
        {
            ClearQueue(forceCancel: true);
            return;
        }
        if (!CanPay)
        {
            componentAvatarMovable!.TurnToCamera(ActionTimes.DigSmoothRotate);
            ClearQueue(forceCancel: true);
            _enoughMaterialsToInteract.ShowInfoCantInteract(Context, componentDiggable.GetTransform());
            actorComponent!.DoAnimationInteractDontKnow();
            return;
        }
        actorComponent?.DoAnimationDig();
        componentAvatarMovable?.TurnTo(componentDiggable.GetPosition(), ActionTimes.DigSmoothRotate);
    }

    protected override void OnUpdate(float deltaTime)
    {
        // From 0.1 s, frames of 0.04 s leave 0.06, 0.02 and -0.02, so the third one completes.
        if ((_delayTime -= deltaTime) <= 0)
            Complete();
    }

    /// <summary>The tile breaks when the tool has come down.</summary>
    protected override void OnCompleted()
    {
        // A script that found the tile gone completes too, and must not dig it or announce it a
        // second time.
        if (_wasDestroyed)
            return;
        Location.GetEventAggregator().Trigger(new ActorActionDigEvent());
        componentDiggable.Dig();
    }
}
