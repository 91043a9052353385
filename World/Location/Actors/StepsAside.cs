using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.World.Location.Actors;

/// <summary>
/// A hat is wide, and whoever stands before something often wants to use it next: at rest the figure steps to the front of its cell, so that
/// one sees what is behind. The rules see nothing of it.
/// </summary>
public sealed class StepsAside : Component
{
    /// <summary>Seconds at rest before it steps, and parts of the way that are left after a 60th.</summary>
    private const float Patience = .25f,
        LeftAtRest = .88f,
        Left = .7f;

    /// <summary>Towards the camera, which looks from the front; less where a wall stands there.</summary>
    private static readonly Vector3 Front = new(-.1f, 0, -.4f),
        BeforeWall = new(-.14f, 0, -.22f);

    private Vector3 _away,
        _aside;
    private (int X, int Z) _cell;
    private float _rested;

    /// <summary>Whatever it makes room for is seen between its hat and the next cell: it should be no larger than it must.</summary>
    internal bool MakesRoom => _rested > Patience && _aside != default;

    protected override void Update()
    {
        var actor = Object.Get<LocationActorBehaviour>()!;
        if (actor.Graphics is not { } figure)
            return;
        bool rests =
            actor.GetAnimator()?.Tag == CharacterAnimationsConfig.IdleNodeName && actor.LocationActorComponent.DraggableData == null;
        var cell = Space.Cell(Transform.Position);
        if (cell != _cell)
            (_cell, _rested) = (cell, 0); // a script may put them elsewhere without a step
        bool wasPatient = _rested > Patience;
        _rested = rests ? _rested + Host.Clock.Delta : 0;
        if (_rested > Patience && !wasPatient)
            _aside = Aside(actor.LocationModel);
        var wanted = _rested > Patience ? _aside : default;
        if (_away == default && wanted == default)
            return;
        _away = wanted + (_away - wanted) * MathF.Pow(rests ? LeftAtRest : Left, Host.Clock.Delta * 60);
        if (Vector3.Distance(_away, wanted) < .004f)
            _away = wanted;
        figure.Transform.LocalPosition = Vector3.Transform(_away, Quaternion.Conjugate(Transform.Rotation));
    }

    private Vector3 Aside(IReadOnlyLocationModel location)
    {
        var (x, z) = Space.Cell(Transform.Position);
        bool hidesSomething = location
            .GetTileSessionDataOnGridPosition(x, z + 1)
            .Exists(static t => t.ReferenceToTile?.IsReactingToPlayerInput() == true);
        return !hidesSomething ? default
            : location.Pathfinder.IsPointWalkable(new(x, 0, z - 1), ActorTypeEnum.Player) ? Front
            : BeforeWall;
    }
}
