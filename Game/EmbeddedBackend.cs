using System.Security.Cryptography;
using Quarrymoor.Client.Configuration;
using Quarrymoor.Client.Shop;
using Quarrymoor.Engine;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Framework;
using Quarrymoor.Server;

namespace Quarrymoor.Game;

/// <summary>
/// The backend that the game brings along: in this process, on a free port, over the player's own folder. It outlives restarts of the game.
/// One window at a time has that folder: another would log the first one out, and write over what it has written.
/// </summary>
public sealed class EmbeddedBackend : IHostPart
{
    private Host _host = null!;
    private Task<BackendServer>? _server;
    private IDisposable? _folder;

    /// <summary>Where the built content lies.</summary>
    public string ContentFolder { get; set; } = "";

    /// <summary>By it the days begin.</summary>
    public TimeProvider Clock { get; set; } = new MachineClock();

    public void Attach(Host host) => _host = host;

    /// <summary>Why it does not run, if a person can do something about it.</summary>
    public BackendFailure? Failure => _server?.Exception?.GetBaseException() as BackendFailure;

    /// <summary>
    /// Runs it unless it runs, and tells the game its address. An environment that names a backend of its own has no use for it.
    /// </summary>
    public Task Start()
    {
        var failure = TakeFolder();
        var config = _host.Get<AppConfig>();
        var environment = config.GetCurrentEnv();
        if (_server is { IsFaulted: false } || _server == null && environment.ApiUrl != "")
            return _server ?? Task.CompletedTask;
        if (failure != null)
            return _server = Task.FromException<BackendServer>(failure);
        var options = new BackendOptions(_host.Get<Application>().DataFolder.File("backend"), ContentFolder)
        {
            Log = new Notes(_host.Log),
            IsForDevelopers = environment.DevelopmentMode,
            Clock = Clock,
            StoreKey = StoreKey(),
            OwnerKey = NewKey(),
        };
        async Task<BackendServer> Run()
        {
            var server = await BackendServer.StartAsync(options).ConfigureAwait(false);
            (environment.ApiUrl, config.OwnerKey) = (server.ApiUrl, options.OwnerKey);
            return server;
        }
        return _server = Task.Run(Run);
    }

    /// <summary>What the player has chosen is read in any case: also a window that has to say no speaks their language.</summary>
    private BackendFailure? TakeFolder()
    {
        if (_folder != null)
            return null;
        var folder = _host.Get<Application>().DataFolder;
        BackendFailure? failure = null;
        try
        {
            if ((_folder = folder.Hold()) == null)
                failure = new(BackendErrorCode.AlreadyOpen, "The game is open already.");
        }
        catch (Exception e) when (DataFolder.IsClosed(e))
        {
            failure = new(BackendErrorCode.FolderClosed, $"The game cannot write into {folder.Path}: {e.Message}");
        }
        _host.Get<Preferences>().Open(folder.File("preferences.json"), isOurs: _folder != null);
        _host.Get<Secrets>().Values.Open(folder.File("secrets.json"), secret: true, isOurs: _folder != null);
        return failure;
    }

    private static string NewKey() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(32));

    /// <summary>The store of this machine and its backend share one that nobody else has. It is made at the first start.</summary>
    private string StoreKey()
    {
        var secrets = _host.Get<Secrets>().Values;
        if (!secrets.Has(LocalStore.KeySetting))
            secrets.Set(LocalStore.KeySetting, NewKey());
        return secrets.Text(LocalStore.KeySetting);
    }

    public async Task Stop()
    {
        if (_server is { } running)
        {
            await ((Task)running).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing); // it may still be starting
            if (running.IsCompletedSuccessfully)
            {
                _server = null;
                _host.Get<AppConfig>().GetCurrentEnv().ApiUrl = "";
                await (await running.ConfigureAwait(false)).DisposeAsync().ConfigureAwait(false);
            }
        }
        _folder?.Dispose();
        _folder = null;
    }

    /// <summary>Its lines are seen here, but not uploaded to itself.</summary>
    private sealed class Notes(LogStream log) : ILogSink
    {
        public void Write(LogType type, string text)
        {
            if (type != LogType.Log)
                log.Write((LogKind)type, $"nolog Backend: {text}");
        }
    }
}
