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

    /// <summary>Seconds in which the curtain rises. Whoever comes in takes a step then, and is met face to face all the same.</summary>
    private const float Arrival = .5f;

    private float _rested,
        _turned;

    /// <summary>Seconds since the curtain began to rise.</summary>
    private float _seen;

    /// <summary>Somebody takes a picture of them: they turn at once.</summary>
    internal bool IsPortrayed { get; set; }

    protected override void Update()
    {
        var actor = Object.Get<LocationActorBehaviour>()!;
        if (actor.Graphics is not { } figure)
            return;
        float delta = Host.Clock.Delta;
        bool isAtOnce = IsPortrayed || _seen < Arrival;
        if (_seen > 0 || !LocationActorBehaviour.Context.PopupManager.IsVisible<LoadingPopupBehaviour>())
            _seen += delta;
        _rested =
            isAtOnce ? 2 * Patience
            : !Rests(actor) ? 0
            : _rested + delta;
        bool turns = _rested > Patience;
        float wanted = turns ? ToUs(Transform.Euler.Y) : 0;
        if (_turned == wanted)
            return;
        _turned = wanted + (_turned - wanted) * MathF.Pow(turns ? LeftAtRest : Left, delta * 60);
        if (isAtOnce || MathF.Abs(_turned - wanted) < .5f)
            _turned = wanted;
        figure.Transform.LocalEuler = new(0, _turned, 0);
    }

    private static bool Rests(LocationActorBehaviour actor) =>
        actor.GetAnimator()?.Tag == CharacterAnimationsConfig.IdleNodeName
        && actor.LocationActorComponent.DraggableData == null
        && !LocationActorBehaviour.Context.PopupManager.IsAnyVisibleInstance();

    /// <summary>No farther than one sees the face from the side.</summary>
    private static float ToUs(float heading)
    {
        float camera = LocationActorBehaviour.Context.LocationInitializerManagerBehaviour?.LocationCamera.Heading ?? 0,
            away = Signed(180 + camera - heading);
        return MathF.Sign(away) * MathF.Max(0, MathF.Abs(away) - Aside);
    }

    private static float Signed(float degrees) => Space.Circle(degrees + 180) - 180;
}
