using Quarrymoor.Engine;
using Quarrymoor.World.Popups;

namespace Quarrymoor.World.Location.Actors;

/// <summary>
/// Whoever has nothing to do turns until one sees their face: from behind and above they are only a hat. What they do next, they do the
/// way the rules say: only the figure turns, not who wears it.
/// </summary>
public sealed class TurnsToUs : Component
{
    /// <summary>Seconds at rest before it turns, degrees between its face and the camera, and parts of a turn left after a 60th.</summary>
    private const float Patience = .7f,
        Aside = 32,
        LeftAtRest = .9f,
        Left = .7f;

    private float _rested,
        _turned;
    private bool _wasSeen;

    protected override void Update()
    {
        var actor = Object.Get<LocationActorBehaviour>()!;
        if (actor.Graphics is not { } figure)
            return;
        float delta = Host.Clock.Delta;
        bool isUnseen = !_wasSeen && LocationActorBehaviour.Context.PopupManager.IsVisible<LoadingPopupBehaviour>();
        _wasSeen = !isUnseen;
        _rested =
            !Rests(actor, isUnseen) ? 0
            : isUnseen ? 2 * Patience
            : _rested + delta;
        bool turns = _rested > Patience;
        float wanted = turns ? ToUs(Transform.Euler.Y) : 0;
        if (_turned == wanted)
            return;
        _turned = wanted + (_turned - wanted) * MathF.Pow(turns ? LeftAtRest : Left, delta * 60);
        if (isUnseen || MathF.Abs(_turned - wanted) < .5f)
            _turned = wanted;
        figure.Transform.LocalEuler = new(0, _turned, 0);
    }

    /// <param name="isUnseen">before the curtain rises: who has just come in is met face to face</param>
    private static bool Rests(LocationActorBehaviour actor, bool isUnseen) =>
        actor.GetAnimator()?.Tag == CharacterAnimationsConfig.IdleNodeName
        && actor.LocationActorComponent.DraggableData == null
        && (isUnseen || !LocationActorBehaviour.Context.PopupManager.IsAnyVisibleInstance());

    /// <summary>No farther than one sees the face from the side.</summary>
    private static float ToUs(float heading)
    {
        float camera = LocationActorBehaviour.Context.LocationInitializerManagerBehaviour?.LocationCamera.Heading ?? 0,
            away = Signed(180 + camera - heading);
        return MathF.Sign(away) * MathF.Max(0, MathF.Abs(away) - Aside);
    }

    private static float Signed(float degrees) => Space.Circle(degrees + 180) - 180;
}
