/*
 * Two ways for a thing to go after a leader, each driven by Update with the margin to keep and
 * closed by End. TrailingThing wraps the thing in helper objects and leaves the moving to a
 * TargetFollower; PacingThing sets position and rotation itself on each call, once its delay has
 * run out.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.World.Character;

namespace Quarrymoor.World.Location.Visuals;

/// <summary>A thing that trails another one softly. Helpers above it move and turn meanwhile.</summary>
internal sealed class TrailingThing : ILocationAttachment
{
    private readonly SceneObject _thing,
        _root;
    private readonly TargetFollower _follower;

    public TrailingThing(SceneObject thing, Transform leader, ActionPayloadFollowTarget state)
    {
        _thing = thing;
        // The helper stands beside the thing under the same parent, so the thing must have one.
        // The follower turns only the body inside it.
        _root = thing.Parent!.Add("Target Follower");
        (_root.Transform.Position, _root.Transform.Rotation) = (thing.Transform.Position, Quaternion.Identity);
        var body = _root.Add("Visual Container");
        thing.SetParent(body);
        (thing.Transform.LocalPosition, thing.Transform.LocalEuler) = (Vector3.Zero, Vector3.Zero);
        _follower = _root.Add<TargetFollower>(f =>
        {
            (f.TargetPlayer, f.TranslateSpeed) = (leader, state.Speed);
            if (state.IsLookAtTarget)
                (f.RotateGo, f.RotateGoOnlyOverYAxis) = (body.Transform, state.IsLookAtOnlyY);
        });
    }

    public void Update(Vector3 margin, float deltaTime) => _follower.LocalForceVector = margin;

    public void End()
    {
        if (!_root.Alive())
            return;
        // The thing leaves before the helper is destroyed, or it would go with it. A second call
        // finds no living helper and does nothing.
        if (_thing.Alive())
            _thing.SetParent(_root.Parent);
        _root.Destroy();
    }
}

/// <summary>A thing that keeps pace with another one: as fast as that moves, or with a speed of its own.</summary>
internal sealed class PacingThing(SceneObject thing, Transform leader, ActionPayloadSyncTransformWithTarget state) : ILocationAttachment
{
    private float _remainingDelay = state.Delay;
    private Vector3? _last;

    public void Update(Vector3 margin, float deltaTime)
    {
        // A delay of 0 still skips one call, since only a value below 0 lets it pass.
        if (_remainingDelay >= 0)
        {
            _remainingDelay -= deltaTime;
            return;
        }
        if (!leader.Object.Alive())
            return;
        var (own, goal) = (thing.Transform.Position, leader.Position);
        // Without a speed of its own, the step is what the leader covered since the last call,
        // excluded axes left out: from (0, 0, 0) to (3, 4, 0) without X gives 4. The first call
        // gives 0.
        float step = state.Speed != 0 ? state.Speed * deltaTime : Vector3.Distance(goal, Free(_last ?? goal, instead: goal));
        thing.Transform.Position = Space.MoveTowards(own, Free(goal + margin, instead: own), step);
        thing.Transform.Rotation = Direction(goal - thing.Transform.Position);
        _last = goal;
    }

    public void End() { }

    private Vector3 Free(Vector3 value, Vector3 instead) =>
        new(state.ExcludeAxisX ? instead.X : value.X, state.ExcludeAxisY ? instead.Y : value.Y, state.ExcludeAxisZ ? instead.Z : value.Z);

    /// <summary>
    /// Synced rotation wins over looking at the leader; with neither, the thing stands unturned.
    /// </summary>
    private Quaternion Direction(Vector3 toLeader)
    {
        var turned =
            state.IsSyncRotation ? leader.Rotation
            : state.IsLookAtTarget && toLeader != Vector3.Zero ? Space.Look(toLeader)
            : Quaternion.Identity;
        return state.IsLookAtOnlyY ? Space.Turn(new(0, Space.Euler(turned).Y, 0)) : turned;
    }
}
