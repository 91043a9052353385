using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.World.Location.Effects;

namespace Quarrymoor.World.Light;

/// <summary>
/// A light that stands still: a pool that lies on whatever is around it. It is drawn into the <see cref="StaticLightAtlas"/>, and
/// no longer reckoned after that.
/// </summary>
public sealed class FakeLightHandler : Component, IInteractiveAccent
{
    public float LightRange { get; set; } = 5;
    public Vector4 LightColor { get; set; } = Vector4.One;

    /// <summary>Where it stood when its pool was drawn. Some lamps are pushed about.</summary>
    internal Vector3 DrawnAt;
    internal bool HasMoved => Vector3.DistanceSquared(DrawnAt, Transform.Position) > .0004f;
    internal float Reaches => LightRange * Transform.WorldScale.X;
    public float LightMultiply { get; set; } = 1;

    /// <summary>How fast it fades towards its rim.</summary>
    public float LightPower { get; set; } = 2;

    /// <summary>Says that something can be touched, and goes out when it no longer can.</summary>
    public bool Accents { get; set; }

    public void ShowInteractive(bool value)
    {
        if (Accents)
            Enabled = value;
    }

    protected override void OnEnable() => Host.Get<FakeLights>().Add(this);

    protected override void OnDisable() => Host.Get<FakeLights>().Remove(this);

    /// <summary>Call it after a change.</summary>
    public void UpdateLightParams() => Host.Get<FakeLights>().Changed();
}

/// <summary>The lights that stand still at the moment.</summary>
public sealed class FakeLights : IHostPart
{
    private readonly List<FakeLightHandler> _all = [];

    public IReadOnlyList<FakeLightHandler> All => _all;

    /// <summary>Whom the little light follows.</summary>
    public Transform? Player { get; set; }

    /// <summary>Grows with every change.</summary>
    public int Version { get; private set; }

    public void Attach(Host host) { }

    internal bool HaveMoved()
    {
        for (int i = 0; i < _all.Count; i++)
            if (_all[i].HasMoved)
                return true;
        return false;
    }

    /// <summary>They shine otherwise.</summary>
    public void Changed() => Version++;

    internal void Add(FakeLightHandler light)
    {
        _all.Add(light);
        Version++;
    }

    internal void Remove(FakeLightHandler light)
    {
        _all.Remove(light);
        Version++;
    }
}
