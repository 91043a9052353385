/*
 * Moves an actor and a thing to their two destinations at the same time. OnExecuted asks colliding
 * actions to skip, and OnUpdate waits until none collides any more. Initialize then turns the
 * actor, sends the command and may jump; after it each update brings both a step nearer, and the
 * action completes when both are there. EndNow sends the command and completes without the walk.
 */
using System.Numerics;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>
/// Somebody takes a thing along. They first end what they are doing; from then on both are where they go, for everybody who asks, and only
/// then the backend hears of it.
/// </summary>
[ScriptAction(
    "draggable_move_by_actor",
    Words = ["actor_id", "actor_destination_tile_id", "tile_id", "destination_tile_id"],
    Payload = typeof(ActionMoveDraggableByActorPayload)
)]
public sealed class LocationActionMoveDraggableByActor(ActionBase.Parameters parameters)
    : LocationActorCollidableAction(parameters),
        IToldToEnd
{
    private readonly IReadOnlyActorModel _actor = ScriptedActions.ActorOf(parameters);
    private readonly ActionMoveDraggableByActorPayload? _payload =
        parameters.ActionDefinition!.GetPayload<ActionMoveDraggableByActorPayload>();
    /// <summary>
    /// Remembers a skip that comes before the walk, for Initialize to look at.
    /// </summary>
    private bool _skipRequested;

    private TileId Moved => ActionDefinition!.TileIds![0];
    private ILocationObjectComponentMovable Feet => Queues.GetActor(_actor).GetLevelComponentMovable();
    private ILocationObjectComponentMovable Thing => Queues.GetTile(Moved).GetLevelComponentMovable();
    private Vector3 ActorGoal => Location.GetPositionWorld(ActionDefinition!.ActorDestinationTileId!);
    private Vector3 ThingGoal => Location.GetPositionWorld(ActionDefinition!.DestinationTileId!);

    protected override TakesEffect TakesEffect => TakesEffect.AtItsEnd;

    public override ActorId GetActorId() => _actor.SessionData.LocationActorDefinitionId;

    public override void TryToSkip()
    {
        _skipRequested = true;
        // Before the walk there is nothing to jump over yet. During it both are set on their
        // goals, and the next update finds them there and completes.
        if (State == ActionState.Ends && _payload?.Skippable == true)
            Jump();
    }

    protected override void OnExecuted()
    {
        foreach (var earlier in Queues.GetCollidingActions<LocationActorCollidableAction>(IsActionColliding))
            earlier.TryToSkip();
    }

    protected override void OnUpdate(float deltaTime)
    {
        if (State != ActionState.Ends)
        {
            // State keeps this wait and Initialize to the time before the walk; TakeEffectAtEnd
            // has to end that time, or the command would go out again with each update.
            if (Queues.IsTold || Queues.IsCollidingWithOtherAction(IsActionColliding))
                return;
            Initialize();
        }
        float step = ActionTimes.CellsDragged * Context.SpeedUp * deltaTime;
        // Both calls stand outside the condition, since || would leave the actor where it is as
        // long as the thing is on its way.
        bool isThingThere = Approach(Thing, ThingGoal, step),
            isActorThere = Approach(Feet, ActorGoal, step);
        if (!isThingThere || !isActorThere)
            return;
        Feet.SetWalkAnimationSpeed(0);
        Complete();
    }

    private void Initialize()
    {
        Queues.TakeFromPlayer(Location.IsActorPlayer(GetActorId()) ? null : Moved);
        TakeEffectAtEnd();
        // The direction comes from the way still to go, so it is taken before a jump, after which
        // that way would be zero.
        Feet.SmoothRotate(ActorGoal.X - Feet.GetPosition().X, ActorGoal.Z - Feet.GetPosition().Z, ActionTimes.SmoothRotate);
        Feet.SetWalkAnimationSpeed(1);
        Change();
        // Teleport jumps by itself; a skip request needs a payload that is skippable.
        if (_payload is { Teleport: true } || _skipRequested && _payload is { Skippable: true })
            Jump();
    }

    private void Change() =>
        Location.ProcessMoveDraggableByActorCommand(
            GetCommandProcessorType(),
            GetActorId(),
            ActionDefinition!.ActorDestinationTileId!,
            Moved,
            ActionDefinition.DestinationTileId!
        );

    private void Jump()
    {
        Thing.SetPosition(ThingGoal);
        Feet.SetPosition(ActorGoal);
    }

    private static bool Approach(ILocationObjectComponentMovable who, Vector3 goal, float step)
    {
        var way = goal - who.GetPosition();
        // The last step lands exactly on the goal: with 0.3 left and a step of 0.5 the goal is
        // set. This also keeps a way of zero length from Normalize, which would give NaN.
        bool isThere = way.Length() <= step;
        who.SetPosition(isThere ? goal : who.GetPosition() + Vector3.Normalize(way) * step);
        return isThere;
    }

    bool IToldToEnd.EndNow(GridPosition? cell)
    {
        Change();
        Complete();
        return true;
    }
}
