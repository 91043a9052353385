using Quarrymoor.Engine;
using Quarrymoor.Model.Framework;

namespace Quarrymoor.Client.Framework;

/// <summary>The application that runs in a host: what the components of its scenes reach their contexts through.</summary>
public sealed class ApplicationHolder : IHostPart
{
    public CommonApplication? Application { get; internal set; }

    public void Attach(Host host) { }
}

/// <summary>Base of the game's scene components: knows its context and speaks on the shared event bus.</summary>
public abstract class ThornEngineBehavior<T> : Component
    where T : ModuleContext
{
    /// <summary>The context of that type in the host that runs here; null until it has been added.</summary>
    public static T Context => Host.Current.Get<ApplicationHolder>().Application?.FindContext<T>()!;

    protected void RegisterEvent<TEvent>(Action<TEvent> handler)
        where TEvent : IEvent => Context.EventAggregator.Register(handler);

    /// <summary>Also after the application has ended: whoever goes last need not know.</summary>
    protected void UnregisterEvent<TEvent>(Action<TEvent> handler)
        where TEvent : IEvent => Context?.EventAggregator.Unregister(handler);

    protected void TriggerEvent<TEvent>(TEvent evt)
        where TEvent : IEvent => Context.EventAggregator.Trigger(evt);

    protected void TriggerEventAsync(IEvent evt) => Context.EventAggregator.TriggerAsync(evt);
}
