/*
 * Small actions of somebody's figure: turning to the camera or to a target, starting a climb, and
 * catching up on trigger areas after being put somewhere. OnExecuted notes the starting values or
 * starts the animation, and OnUpdate then runs each frame until it calls Complete. Times are in
 * seconds and are kept in fields of the action, so an instance serves one run only.
 */
using System.Numerics;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Utilities;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>Who has done their work turns round to the player after a while, unless there is something new to do.</summary>
public sealed class ActorActionTurnToCamera(
    ActionBase.Parameters parameters,
    ILocationObjectComponentMovable componentMovable,
    float delayTime
) : ActionBase(parameters)
{
    private float _delayTime = delayTime;

    /// <summary>
    /// Lets this wait be broken off when something new is to be done.
    /// </summary>
    public override bool CanBeKilled => true;

    protected override void OnExecuted() { }

    protected override void OnUpdate(float deltaTime)
    {
        if ((_delayTime -= deltaTime) > 0)
            return;
        componentMovable.TurnToCamera(ActionTimes.SmoothRotate);
        Complete();
    }
}

/// <summary>Somebody turns to somebody else, or to a thing.</summary>
public sealed class ActorActionLookAt(
    ActionBase.Parameters parameters,
    ILocationActorComponent actorComponent,
    ILocationObjectBase? lookAtTarget
) : ActionBase(parameters)
{
    /// <summary>
    /// Euler angles in degrees at the start and at the end of the turn.
    /// </summary>
    private Vector3 _from,
        _to;
    private float _time;

    protected override void OnExecuted()
    {
        // Without a target both stay equal, so the figure keeps its direction while the action
        // still takes its full time.
        _from = _to = actorComponent.GetRotationEuler();
        // Only the heading changes, and height plays no part: a target 3 along x and 3 along z
        // gives 45 degrees.
        if (lookAtTarget != null)
            _to.Y = Turning.YawOf(lookAtTarget.Transform.Position - actorComponent.GetPosition());
    }

    protected override void OnUpdate(float deltaTime)
    {
        // Checked before the time is advanced, so the update that reaches the end still sets the
        // final rotation and the next one completes.
        if (_time >= ActionTimes.LookAt)
        {
            Complete();
            return;
        }
        _time += deltaTime;
        // The cap keeps a long frame from turning past the target: if LookAt were 0.5, frames of
        // 0.2 would give 0.4, 0.8 and then 1 instead of 1.2.
        actorComponent.SetRotationEuler(MathUtils.LerpAngle(_from, _to, CurveHelper.EaseInOut(Math.Min(1, _time / ActionTimes.LookAt))));
    }
}

/// <summary>Somebody makes the first move up something that can be climbed. Whole ladders are climbed on the way of a walk.</summary>
public sealed class ActorActionClimb(
    ActionBase.Parameters parameters,
    ILocationTileComponentClimbable componentClimbable,
    ILocationActorComponent actorComponent,
    ILocationObjectComponentMovable componentAvatarMovable
) : ActionBase(parameters)
{
    private float _delayTime = .5f;

    protected override void OnExecuted()
    {
        actorComponent.DoAnimationClimbUp();
        componentClimbable.Climb();
        componentAvatarMovable.TurnTo(componentClimbable.GetPosition(), ActionTimes.CellsClimbed);
    }

    protected override void OnUpdate(float deltaTime)
    {
        if ((_delayTime -= deltaTime) <= 0)
            Complete();
    }

    /// <summary>
    /// Ends the climbing animation begun in OnExecuted.
    /// </summary>
    protected override void OnCompleted() => actorComponent.DoAnimationIdle();
}

/// <summary>Somebody was put somewhere without walking there: they enter and leave trigger areas all the same.</summary>
public sealed class ActorActionUpdateTriggerAreas(
    ActionBase.Parameters parameters,
    IReadOnlyActorModel actor,
    ILocationObjectComponentMovable componentMovable
) : ActionBase(parameters)
{
    private GridPosition _position;

    protected override void OnExecuted() => _position = componentMovable.GetTilePosition();

    protected override void OnUpdate(float deltaTime)
    {
        // Compares the areas the actor is known to be in with those of the tile noted at the
        // start.
        actor.CompareTriggerAreas(Definitions.GetTile(_position), out var entered, out var left);
        if (entered != null || left != null)
        {
            // Sent only when an area was entered or left. The teleport flag marks that no path was
            // walked.
            Location.ProcessMoveToPositionCommand(
                GameModelContext.CommandProcessorType.Client,
                _position,
                actor.SessionData.LocationActorDefinitionId,
                teleport: true
            );
            // What the command brought about is taken from the location and passed on through this
            // action, so that scripts can answer it.
            foreach (var happening in Location.TakeHappenings())
                Happens(happening);
        }
        Complete();
    }
}
