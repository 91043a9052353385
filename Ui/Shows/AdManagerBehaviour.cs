using System.Collections.Concurrent;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.World;

namespace Quarrymoor.Ui.Shows;

/// <summary>Begins the shows, and hands what they answer from other threads to the game, once a frame and in its order.</summary>
public sealed class AdManagerBehaviour : ThornEngineBehavior<PresentationContext>
{
    private readonly ConcurrentQueue<Action> _callbacks = new();
    private Application _application = null!;

    /// <summary>From any thread.</summary>
    public void AddCallbackToQueue(Action callback) => _callbacks.Enqueue(callback);

    protected override void OnStart()
    {
        Context.AdManager.Init(this);
        _application = Host.Get<Application>();
        _application.PauseChanged += OnApplicationPause;
    }

    protected override void OnDestroy()
    {
        if (_application != null)
            _application.PauseChanged -= OnApplicationPause;
    }

    private void OnApplicationPause() => Context.AdManager.OnApplicationPause(_application.Paused);

    protected override void Update()
    {
        while (_callbacks.TryDequeue(out var callback))
            callback();
    }
}
