using System.Numerics;
using Quarrymoor.Engine;

namespace Quarrymoor.Game.Sandbox.World;

/// <summary>Walks to a point over free ground, round what is in the way, and gets faster and slower as it goes.</summary>
public sealed class NavigationAgent : Component
{
    private const float Acceleration = 16,
        TurnSpeed = 10,
        Arrived = .05f;

    private readonly Queue<Vector3> _way = new();

    public float Speed { get; set; } = 2.5f;
    public Vector3 Velocity { get; private set; }
    public float RemainingDistance { get; private set; }
    public bool IsStopped { get; set; }

    /// <summary>The corners of a way over the ground of the level; a straight line where nobody knows better.</summary>
    public Func<Vector3, Vector3, IEnumerable<Vector3>> FindWay { get; set; } = static (_, to) => [to];

    public void SetDestination(Vector3 point)
    {
        _way.Clear();
        foreach (var corner in FindWay(Transform.Position, point))
            _way.Enqueue(corner);
    }

    protected override void Update()
    {
        float delta = Host.Clock.Delta;
        RemainingDistance = 0;
        var from = Transform.Position;
        foreach (var corner in _way)
        {
            RemainingDistance += Vector3.Distance(from, corner);
            from = corner;
        }
        while (_way.Count > 0 && Vector3.Distance(Transform.Position, _way.Peek()) < Arrived)
            _way.Dequeue();
        bool rests = IsStopped || _way.Count == 0;
        var wanted = rests ? Vector3.Zero : Space.Normalize(_way.Peek() - Transform.Position) * Speed;
        var change = wanted - Velocity;
        Velocity = change.Length() <= Acceleration * delta ? wanted : Velocity + Space.Normalize(change) * Acceleration * delta;
        if (rests)
            return;
        // never beyond the next corner
        float step = MathF.Min(Velocity.Length() * delta, Vector3.Distance(Transform.Position, _way.Peek()));
        Transform.Position += Space.Normalize(_way.Peek() - Transform.Position) * step;
        if (wanted with { Y = 0 } != Vector3.Zero)
            Transform.Rotation = Space.Blend(Transform.Rotation, Space.Look(wanted with { Y = 0 }), Math.Clamp(delta * TurnSpeed, 0, 1));
    }
}
