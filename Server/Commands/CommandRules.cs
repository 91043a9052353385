using Quarrymoor.Model.Framework;
using Quarrymoor.Server.Players;

namespace Quarrymoor.Server.Commands;

/// <summary>
/// What the backend adds to the game's own commands. Before: whether it is allowed, and what the game did on its own. After: what
/// only the backend decides. Each feature states its rules in a file of its own.
/// </summary>
internal sealed class CommandRules
{
    private readonly Dictionary<Type, List<Func<PlayerSession, ICommandInputData, bool>>> _before = [];
    private readonly Dictionary<Type, List<Action<PlayerSession, ICommandInputData>>> _after = [];

    /// <param name="allow">false refuses the command</param>
    public void Before<T>(Func<PlayerSession, T, bool> allow) where T : ICommandInputData => Of(_before, typeof(T)).Add((player, input) => allow(player, (T)input));
    public void After<T>(Action<PlayerSession, T> then) where T : ICommandInputData => Of(_after, typeof(T)).Add((player, input) => then(player, (T)input));

    public bool Allow(PlayerSession player, ICommandInputData input) => !_before.TryGetValue(input.GetType(), out var rules) || rules.TrueForAll(r => r(player, input));

    public void Done(PlayerSession player, ICommandInputData input)
    {
        if (_after.TryGetValue(input.GetType(), out var rules)) foreach (var rule in rules) rule(player, input);
    }

    private static List<T> Of<T>(Dictionary<Type, List<T>> rules, Type type)
    {
        if (!rules.TryGetValue(type, out var list)) rules[type] = list = [];
        return list;
    }
}
