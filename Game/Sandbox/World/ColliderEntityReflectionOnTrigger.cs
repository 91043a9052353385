using System.Numerics;
using Quarrymoor.Engine;

namespace Quarrymoor.Game.Sandbox.World;

/// <summary>Lets its entity do something when another one comes into its box or leaves it: a door that opens for people.</summary>
public sealed class ColliderEntityReflectionOnTrigger : Component
{
    /// <param name="EntityType">of the other one</param>
    /// <param name="CustomActionID">what the own entity does then</param>
    public readonly record struct ListenParameters(EntityBase.EntityTypes EntityType, int CustomActionID = -1);

    private readonly HashSet<ColliderEntityReflectionOnTrigger> _inside = [];

    public Collider CurrentCollider { get; set; } = null!;
    public EntityBase? EntityReflection { get; set; }
    public IReadOnlyList<ListenParameters> OnEnter { get; set; } = [];
    public IReadOnlyList<ListenParameters> OnExit { get; set; } = [];

    /// <summary>Whom it has met last.</summary>
    public ColliderEntityReflectionOnTrigger? OtherCER { get; private set; }

    protected override void OnEnable() => Host.Get<EntityReflections>().All.Add(this);

    protected override void OnDisable() => Host.Get<EntityReflections>().All.Remove(this);

    protected override void Update()
    {
        if (OnEnter.Count == 0 && OnExit.Count == 0)
            return;
        foreach (var other in Host.Get<EntityReflections>().All)
        {
            bool isInside = other != this && Touches(other.CurrentCollider);
            if (isInside ? _inside.Add(other) : _inside.Remove(other))
                Answer(other, isInside ? OnEnter : OnExit);
        }
    }

    /// <summary>The middle of the other box, with the room that it takes, lies in this one.</summary>
    private bool Touches(Collider other)
    {
        var at = CurrentCollider.Transform.PointIn(other.Transform.PointOut(other.Center)) - CurrentCollider.Center;
        float side = MathF.Min(other.Size.X, other.Size.Z);
        var reach = (CurrentCollider.Size + new Vector3(side, other.Size.Y, side)) / 2;
        return MathF.Abs(at.X) < reach.X && MathF.Abs(at.Y) < reach.Y && MathF.Abs(at.Z) < reach.Z;
    }

    private void Answer(ColliderEntityReflectionOnTrigger other, IReadOnlyList<ListenParameters> listening)
    {
        OtherCER = other;
        if (other.EntityReflection is not { } entity)
            return;
        foreach (var (type, action) in listening)
            if (type == entity.EntityType)
                EntityReflection?.ActionCustom(action);
    }
}

internal sealed class EntityReflections : IHostPart
{
    public List<ColliderEntityReflectionOnTrigger> All { get; } = [];

    public void Attach(Host host) { }
}
