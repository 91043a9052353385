using System.Numerics;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Art.Models.Things;

/// <summary>How a piece begins its flight. Turn is in degrees a second around each axis.</summary>
public readonly record struct Shard(Vector3 At, Vector3 Speed, Vector3 Turn, float Size, float Life);

/// <summary>Pieces in the air: they fall, bounce once, shrink in their last third and are gone. One mesh, one draw.</summary>
public sealed class Shards : Component
{
    private Transform[] _parts = [];
    private Shard[] _shards = [];
    private float _age;

    public Mesh Mesh { get; set; } = null!;
    public IReadOnlyList<Shard> Begin { get; set; } = [];
    public float Gravity { get; set; } = 12;

    /// <summary>Where they lie after they have fallen.</summary>
    public float Floor { get; set; } = .03f;

    protected override void OnCreate()
    {
        _shards = [.. Begin];
        _parts = [Transform, .. _shards.Select((_, i) => Object.Add($"{i}").Transform)];
        Object.Add<MeshRenderer>(r =>
        {
            r.Mesh = Mesh;
            r.Material = Materials.Lit;
            r.Parts = _parts;
            r.Moves = true;
        });
        Show();
    }

    protected override void Update()
    {
        float t = Host.Clock.Delta;
        _age += t;
        bool lives = false;
        foreach (ref var shard in _shards.AsSpan())
        {
            lives |= _age < shard.Life;
            var speed = shard.Speed - new Vector3(0, Gravity * t, 0);
            var at = shard.At + speed * t;
            if (at.Y < Floor && speed.Y < 0)
                (at.Y, speed) = (Floor, speed * new Vector3(.6f, -.35f, .6f));
            shard = shard with { At = at, Speed = speed };
        }
        if (lives)
            Show();
        else
            Object.Destroy();
    }

    private void Show()
    {
        for (int i = 0; i < _shards.Length; i++)
        {
            var (shard, part) = (_shards[i], _parts[i + 1]);
            part.LocalPosition = shard.At;
            part.LocalRotation = Space.Turn(shard.Turn * _age);
            part.LocalScale = new(shard.Size * Math.Clamp((1 - _age / shard.Life) * 3, 0, 1));
        }
    }
}
