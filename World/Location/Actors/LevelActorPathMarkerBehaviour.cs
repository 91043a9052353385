using System.Numerics;
using Quarrymoor.Engine;

namespace Quarrymoor.World.Location.Actors;

/// <summary>A mark on the way that somebody walks. The steps pop up one after the other and fade; the goal stays.</summary>
public sealed class LevelActorPathMarkerBehaviour : Component
{
    private const float StepDelay = .07f,
        GrowthPerSecond = 6;

    private int _index;
    private float _timePassed,
        _scale;
    private bool _isStatic,
        _isIncreasing = true;

    public void Init(int index, bool isStatic)
    {
        (_index, _isStatic) = (index, isStatic);
        Transform.LocalScale = Vector3.Zero;
    }

    protected override void Update()
    {
        _timePassed += Host.Clock.Delta;
        if (!_isStatic && _timePassed <= _index * StepDelay)
            return;
        float step = Host.Clock.Delta * GrowthPerSecond;
        if (_isIncreasing)
            _isIncreasing = (_scale += step) <= 1;
        else if (!_isStatic)
            _scale -= step;
        if (_scale < .002f)
            _scale = 0;
        Transform.LocalScale = new(_scale);
    }
}
