/*
 * Moves an object about its resting place by random offsets that shrink along an easing, then puts
 * it back. Shake adds the component or reuses the one that is there, so the resting place is read
 * once, before the shaking. A shake's callback comes at its end, or when a new shake takes its
 * place.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Model.Values;

namespace Quarrymoor.World.Interface;

/// <summary>
/// Shakes what it stands on, less and less, and takes itself away at the end. A second shake begins the running one anew.
/// </summary>
public sealed class EffectShakeBehaviour : Component
{
    private Vector3 _startingLocalPos;
    private Action? _onComplete;
    private float _strength,
        _time,
        _timePassed;
    private EaseTypeEnum _easeType;

    public static void Shake(SceneObject what, float strength, float time, EaseTypeEnum easeType, Action? onComplete = null) =>
        (what.Get<EffectShakeBehaviour>() ?? what.Add<EffectShakeBehaviour>()).Init(strength, time, easeType, onComplete);

    protected override void OnCreate() => _startingLocalPos = Transform.LocalPosition;

    private void Init(float strength, float time, EaseTypeEnum easeType, Action? onComplete)
    {
        var replaced = _onComplete;
        _strength = strength;
        _time = time;
        _easeType = easeType;
        _onComplete = onComplete;
        _timePassed = 0;
        // Called last, when the new shake is set up whole, so a callback that begins another shake
        // is not overwritten.
        replaced?.Invoke();
    }

    protected override void Update()
    {
        _timePassed += Host.Clock.Delta;
        if (_timePassed >= _time)
        {
            Transform.LocalPosition = _startingLocalPos;
            var tell = _onComplete;
            _onComplete = null;
            Destroy();
            tell?.Invoke();
            return;
        }
        // The easing runs backwards: after .5 s of 2 s it gets .75. A _time of 0 has returned
        // before this, so nothing divides by 0.
        Transform.LocalPosition =
            _startingLocalPos + InSphere(Host.Random) * _strength * CurveHelper.GetEasing(_easeType, 1 - _timePassed / _time);
    }

    private static Vector3 InSphere(Random random)
    {
        Vector3 point;
        // Draws from a cube until the point lies in the sphere, so no direction is favoured and no
        // point is further out than 1.
        do point = new(random.NextSingle() * 2 - 1, random.NextSingle() * 2 - 1, random.NextSingle() * 2 - 1);
        while (point.LengthSquared() > 1);
        return point;
    }
}
