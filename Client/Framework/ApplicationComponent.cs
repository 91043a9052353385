/*
 * Ties the life of a CommonApplication to a scene object: creation builds it and publishes it
 * through ApplicationHolder, each tick drives it, and destruction disposes it and withdraws it.
 */
using Quarrymoor.Engine;
using Quarrymoor.Model.Framework;

namespace Quarrymoor.Client.Framework;

/// <summary>Hosts an application in the engine: makes it when it is created, ticks it every frame, ends it with itself.</summary>
public abstract class ApplicationComponent<T> : Component
    where T : CommonApplication, new()
{
    private T? _commonApplication;

    protected override void OnCreate()
    {
        Object.Keep();
        Log.Use(new EngineLog(Host.Log));
        _commonApplication = new T();
        // Published before AddContexts, so that ThornEngineBehavior.Context can already find the
        // application while its contexts are being added.
        Host.Get<ApplicationHolder>().Application = _commonApplication;
        _commonApplication.AddContexts();
        _commonApplication.Inject(this);
    }

    protected override void Tick() => _commonApplication!.TickUpdate();

    protected override void OnDestroy()
    {
        _commonApplication?.Dispose();
        var holder = Host.Get<ApplicationHolder>();
        // Another application may have taken the holder meanwhile; that one stays.
        if (holder.Application == _commonApplication)
            holder.Application = null;
    }

    private sealed class EngineLog(LogStream stream) : ILogSink
    {
        public void Write(LogType type, string text) =>
            stream.Write((LogKind)type, text, type == LogType.Error ? Environment.StackTrace : "");
    }
}
