using Quarrymoor.Client.Configuration;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Model;
using Quarrymoor.Model.Framework;

namespace Quarrymoor.Client;

/// <summary>What the backend client tells the screens.</summary>
public interface IConnectionState
{
    /// <summary>Nothing has been heard of the backend for too long.</summary>
    bool IsLostConnectionWarningSet { get; }
}

/// <summary>The services around the game: backend, log-in, configuration.</summary>
public sealed partial class MainContext : ModuleContext
{
    private readonly Host _host = Host.Current;

    /// <summary>The player's data is there.</summary>
    public bool GameModelInitalized { get; private set; }
    /// <summary>Somebody else's game is looked at.</summary>
    public bool IsFakeLogin { get; private set; }
    public DateTime ServerTime => Application.GetContext<GameModelContext>().ServerTime;
    public AppConfig AppConfig => _host.Get<AppConfig>();
    public IConnectionState? Connection { get; private set; }

    protected override void Init() => EventAggregator.Register<GameModelContext.OnInitialized>(_ => GameModelInitalized = true);
    public override void Dispose() { }
}
