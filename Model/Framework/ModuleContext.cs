namespace Quarrymoor.Model.Framework;

/// <summary>One layer of the running game: initialised once when it is added, ticked every frame, ended with the application.</summary>
public abstract class ModuleContext : IDisposable
{
    public EventAggregator EventAggregator { get; private set; } = null!;
    public IApplication Application { get; private set; } = null!;

    internal void Inject(IApplication application)
    {
        Application = application;
        EventAggregator = application.EventAggregator;
        Init();
    }

    internal void TickInternal()
    {
        EventAggregator.DispatchAsyncEvents();
        (this as IEngineUpdateContext)?.TickUpdate();
    }

    protected abstract void Init();
    public abstract void Dispose();
}
