using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using Quarrymoor.Engine.Routines;

namespace Quarrymoor.Engine;

/// <summary>Components with a smaller number get their callbacks earlier; without it the number is 0.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OrderAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}

/// <summary>
/// A piece of behaviour on a scene object. Override what you need: a frame method that is not overridden costs nothing.
/// OnCreate (once, when first active in the hierarchy) → OnEnable → OnStart (once, before the first update) →
/// Update, LateUpdate → OnDisable → OnDestroy.
/// </summary>
public abstract class Component
{
    internal Traits Kind;
    internal bool WasCreated,
        IsShown,
        WasStarted,
        Dead;
    internal readonly int[] Places = [-1, -1, -1];
    internal List<Routine>? Running;
    private bool _enabled = true;

    protected Component() => Kind = Traits.Of(GetType());

    /// <summary>The object that carries it; readable until the end of the frame in which it is destroyed.</summary>
    public SceneObject Object { get; internal set; } = null!;
    public Host Host => Object.Host;
    public Transform Transform => Object.Transform;

    /// <summary>Its own switch. Objects that are off, or below such, get no frame methods whatever stands here.</summary>
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value || Dead)
                return;
            _enabled = value;
            if (value)
                Object.Host.Life.Show(this);
            else
                Object.Host.Life.Hide(this);
        }
    }

    /// <summary>Enabled, and active in the hierarchy.</summary>
    public bool Working => _enabled && !Dead && Object.ActiveInTree;

    protected virtual void OnCreate() { }

    protected virtual void OnEnable() { }

    protected virtual void OnStart() { }

    /// <summary>Before all updates: queued events and the application's contexts.</summary>
    protected virtual void Tick() { }

    protected virtual void Update() { }

    protected virtual void LateUpdate() { }

    protected virtual void OnDisable() { }

    protected virtual void OnDestroy() { }

    // the engine's way in, so that who overrides a callback anywhere writes plain `protected`
    internal void CallCreate() => OnCreate();

    internal void CallEnable() => OnEnable();

    internal void CallStart() => OnStart();

    internal void CallTick() => Tick();

    internal void CallUpdate() => Update();

    internal void CallLateUpdate() => LateUpdate();

    internal void CallDisable() => OnDisable();

    internal void CallDestroy() => OnDestroy();

    /// <summary>Runs a routine at once up to its first wait. It ends with this component, or when its object is switched off.</summary>
    public Routine Start(IEnumerator<Wait> steps) => Object.Host.Routines.Start(this, steps);

    public void EndRoutines() => RoutineRunner.EndAll(this);

    public T? Get<T>()
        where T : class => Object.Get<T>();

    /// <summary>Removes it: gone for everybody at once, its last callbacks come at the end of the frame.</summary>
    public void Destroy() => Object.Host.Life.Destroy(this);

    public override string ToString() => Object == null ? GetType().Name : $"{Object.Path} ({GetType().Name})";

    /// <summary>What a component type overrides, found once for each type.</summary>
    internal sealed class Traits
    {
        private static readonly ConcurrentDictionary<Type, Traits> Known = new();
        public readonly int Order;
        public readonly bool Ticks,
            Updates,
            LateUpdates;

        public static Traits Of(Type type) => Known.GetOrAdd(type, static t => new Traits(t));

        private Traits(Type type)
        {
            Order = type.GetCustomAttribute<OrderAttribute>()?.Order ?? 0;
            Ticks = Overrides(type, nameof(Tick));
            Updates = Overrides(type, nameof(Update));
            LateUpdates = Overrides(type, nameof(LateUpdate));
        }

        private static bool Overrides(Type type, string method) =>
            type.GetMethod(method, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, Type.EmptyTypes)!.DeclaringType
            != typeof(Component);
    }
}

public static class Living
{
    /// <summary>True until it is destroyed; false for null. Ask this instead of comparing with null.</summary>
    public static bool Alive([NotNullWhen(true)] this Component? component) => component is { Dead: false };

    public static bool Alive([NotNullWhen(true)] this SceneObject? scene) => scene is { Dead: false };
}
