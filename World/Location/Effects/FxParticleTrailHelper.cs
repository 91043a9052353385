using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.World.Location.Effects;

/// <summary>A trail of particles behind something that moves. Where that jumps, the trail begins anew a second later.</summary>
public sealed class FxParticleTrailHelper : Component
{
    private const float Jump = 1,
        Pause = 1;

    private Vector3? _before;
    private float _wait;

    public Particles? Ps { get; set; }

    protected override void Update()
    {
        if (Ps == null)
            return;
        var now = Transform.Position;
        if (_wait > 0)
            _wait -= Host.Clock.Delta;
        else if (!Ps.IsPlaying)
            Ps.Play();
        if (_before is { } before && Vector3.Distance(now, before) > Jump)
        {
            Ps.Clear();
            _wait = Pause;
        }
        _before = now;
    }
}
