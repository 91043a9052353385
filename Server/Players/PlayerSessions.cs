using Quarrymoor.Model.Definitions;
using Quarrymoor.Server.Storage;

namespace Quarrymoor.Server.Players;

/// <summary>The players whose games are in memory. One that is not asked for makes room; its records are in the store.</summary>
internal sealed class PlayerSessions(Store store, GameDefinitions definitions, BackendOptions options) : IDisposable
{
    private const int MostInMemory = 200;
    private readonly OrderedDictionary<string, PlayerSession> _sessions = [];

    public PlayerSession Get(string player)
    {
        if (_sessions.Remove(player, out var session))
            _sessions.Add(player, session); // the last one asked for stands last
        else
            session = Load(player);
        return session;
    }

    /// <summary>A run of the game begins: both sides start from what is stored.</summary>
    /// <returns>what the player should know of it, or null</returns>
    public BackendFailure? Begin(string player)
    {
        Forget(player);
        var trouble = store.Mend(player);
        store.Run("DELETE FROM answer WHERE player = $0", player);
        var session = Load(player);
        session.Locations.EndScripts();
        LunchBox.Reckon(session.Model);
        session.Model.PlayerModel.Data.LoginCount++;
        session.Save();
        store.Games.Seal(player);
        return trouble;
    }

    /// <summary>After a failure nobody knows what is in memory; the store does.</summary>
    public void Forget(string player)
    {
        if (_sessions.Remove(player, out var session))
            session.Dispose();
    }

    private PlayerSession Load(string player)
    {
        while (_sessions.Count >= MostInMemory)
            Forget(_sessions.GetAt(0).Key);
        var session = new PlayerSession(player, store, definitions, options);
        _sessions.Add(player, session);
        return session;
    }

    public void Dispose()
    {
        foreach (var session in _sessions.Values)
            session.Dispose();
        _sessions.Clear();
    }
}
