namespace Quarrymoor.Model.Framework;

/// <summary>Wants a call in every frame, after the queued events of its context have been delivered.</summary>
public interface IEngineUpdateContext
{
    void TickUpdate();
}

/// <summary>The application as its contexts and everything above them see it.</summary>
public interface IApplication
{
    EventAggregator EventAggregator { get; }

    /// <summary>The context that was added under exactly that type; a missing one is an error.</summary>
    T GetContext<T>()
        where T : ModuleContext;

    /// <summary>Ends everything and starts anew, in the same window.</summary>
    void Restart();
}

/// <summary>
/// The root of the running game: the one event bus, and the contexts (model, services, presentation) in the order in which
/// they were added, which is the order of their ticks. They end the other way round, so that nobody loses what they stand on.
/// </summary>
public abstract class CommonApplication : IApplication, IEngineUpdateContext, IDisposable
{
    private readonly List<(Type Type, ModuleContext Context)> _contextMap = [];
    private ModuleContext? _arriving;

    public EventAggregator EventAggregator { get; } = new();

    /// <summary>What hosts the application in the engine; null until it has been made.</summary>
    public object? Root { get; private set; }

    public void Inject(object root) => Root = root;

    /// <summary>Adds the contexts, in their order. Called once, as soon as the application can be found.</summary>
    public abstract void AddContexts();

    /// <summary>Creates and initialises a context. A type that is there already is replaced in its place.</summary>
    protected T AddContext<T>()
        where T : ModuleContext, new()
    {
        var context = new T();
        _arriving = context;
        try
        {
            context.Inject(this);
        }
        finally
        {
            _arriving = null;
        }
        int at = _contextMap.FindIndex(c => c.Type == typeof(T));
        if (at < 0)
            _contextMap.Add((typeof(T), context));
        else
            _contextMap[at] = (typeof(T), context);
        return context;
    }

    public T GetContext<T>()
        where T : ModuleContext
    {
        foreach (var (type, context) in _contextMap)
            if (type == typeof(T))
                return (T)context;
        throw new KeyNotFoundException($"The application has no {typeof(T).Name}.");
    }

    /// <summary>The same for scene components: none when it is missing, and already there while it initialises.</summary>
    public T? FindContext<T>()
        where T : ModuleContext
    {
        if (_arriving is T arriving)
            return arriving;
        foreach (var (type, context) in _contextMap)
            if (type == typeof(T))
                return (T)context;
        return null;
    }

    public void TickUpdate()
    {
        for (int i = 0; i < _contextMap.Count; i++)
            _contextMap[i].Context.TickInternal();
    }

    public abstract void Restart();

    /// <summary>Ends every context; one that fails is logged and does not keep the others.</summary>
    public void Dispose()
    {
        foreach (var (type, context) in Enumerable.Reverse(_contextMap))
        {
            try
            {
                context.Dispose();
            }
            catch (Exception e)
            {
                Log.Error($"{type.Name} did not end cleanly: {e}", nameof(CommonApplication));
            }
        }
        _contextMap.Clear();
    }
}
