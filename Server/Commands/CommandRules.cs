using Quarrymoor.Model.Framework;
using Quarrymoor.Server.Players;

namespace Quarrymoor.Server.Commands;

/// <summary>
/// What the backend adds to the game's own commands. Before: whether it is allowed, and what the game did on its own. After: what
/// only the backend decides. Each feature states its rules in a file of its own.
/// </summary>
internal sealed class CommandRules
{
    private readonly List<(Type Of, Func<PlayerSession, ICommandInputData, bool> Allow)> _before = [];
    private readonly List<(Type Of, Action<PlayerSession, ICommandInputData> Then)> _after = [];
    private readonly List<Action<PlayerSession>> _afterwards = [];

    /// <summary>A rule may be about one input, or about all that are of one sort.</summary>
    /// <param name="allow">false refuses the command</param>
    public void Before<T>(Func<PlayerSession, T, bool> allow)
        where T : ICommandInputData => _before.Add((typeof(T), (player, input) => allow(player, (T)input)));

    public void After<T>(Action<PlayerSession, T> then)
        where T : ICommandInputData => _after.Add((typeof(T), (player, input) => then(player, (T)input)));

    /// <summary>At the end of each collection, a heartbeat too, and when a game starts: what time or the last commands have
    /// brought.</summary>
    public void Afterwards(Action<PlayerSession> then) => _afterwards.Add(then);

    public bool Allow(PlayerSession player, ICommandInputData input) =>
        _before.TrueForAll(r => !r.Of.IsInstanceOfType(input) || r.Allow(player, input));

    public void Done(PlayerSession player, ICommandInputData input)
    {
        foreach (var rule in _after)
            if (rule.Of.IsInstanceOfType(input))
                rule.Then(player, input);
    }

    public void LookAfterwards(PlayerSession player) => _afterwards.ForEach(then => then(player));
}
