using System.Numerics;
using Quarrymoor.Art.Models.Things;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Motion;

namespace Quarrymoor.Art.Models.People;

/// <summary>Lets a figure walk along points and dig, for places that live by themselves; in a location the game moves it.</summary>
public sealed class Walker : Component
{
    private readonly Queue<Vector3> _way = new();
    private CrackedBlock? _block;
    private Action? _struck;
    private double _blow;

    /// <summary>Units a second: a step takes .28 s, and no foot slides.</summary>
    public float Speed { get; set; } = PeopleMoves.StrideLength / PeopleMoves.Stride;
    public bool Busy => _way.Count > 0 || _block != null;
    private States States => field ??= Get<States>()!;

    public void Walk(IEnumerable<Vector3> way)
    {
        foreach (var point in way)
            _way.Enqueue(point);
        States["Speed"] = 1;
        States.Play("Walk");
    }

    /// <param name="struck">called when the stone has given way</param>
    public void Dig(CrackedBlock block, Action? struck = null)
    {
        Transform.Rotation = Space.Look((block.Transform.Position - Transform.Position) with { Y = 0 });
        States.Play("Dig");
        _block = block;
        _struck = struck;
        _blow = Host.Clock.Time + PeopleMoves.Blow;
    }

    protected override void Update()
    {
        if (_block != null && Host.Clock.Time >= _blow)
            Strike(_block);
        if (!_way.TryPeek(out var target))
            return;
        var way = (target - Transform.Position) with { Y = 0 };
        if (way.Length() > .01f)
            Transform.Rotation = Space.TurnTowards(Transform.Rotation, Space.Look(way), 720 * Host.Clock.Delta);
        Transform.Position = Space.MoveTowards(Transform.Position, target, Speed * Host.Clock.Delta);
        if (Transform.Position != target)
            return;
        _way.Dequeue();
        if (_way.Count == 0)
            States["Speed"] = 0;
    }

    private void Strike(CrackedBlock block)
    {
        _block = null;
        block.Break(Transform.Position);
        _struck?.Invoke();
    }
}
