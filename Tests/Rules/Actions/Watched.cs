/*
 * Passes every call on to a real object and notes the visible ones in a shared log as "name what".
 * Components it hands out are wrapped too, under the same name and log, so a call on an actor's
 * hands is noted as the actor's own.
 */
using System.Reflection;

namespace Quarrymoor.Rules.Actions;

/// <summary>Stands for a thing on the screen, with all it can do, and writes down what it is told to show.</summary>
public class Watched : DispatchProxy
{
    private static readonly string[] Shown = ["Dig", "Open", "Close", "PickUp"];
    private object _thing = null!;
    private string _name = "";
    private List<string> _log = null!;

    public static T Of<T>(object thing, string name, List<string> log)
        where T : class => (T)Of(typeof(T), thing, name, log);

    private static object Of(Type face, object thing, string name, List<string> log)
    {
        var proxy = Create(face, typeof(Watched));
        ((Watched)proxy)._thing = thing;
        ((Watched)proxy)._name = name;
        ((Watched)proxy)._log = log;
        return proxy;
    }

    protected override object? Invoke(MethodInfo? method, object?[]? args)
    {
        string name = method!.Name;
        if (name.StartsWith("DoAnimation", StringComparison.Ordinal) && name != "DoAnimationIdle")
            name = name["DoAnimation".Length..];
        else if (!Shown.Contains(name))
            name = "";
        // DoAnimationDig and Dig both become "Dig", and an entry equal to the last one is dropped,
        // so one visible act is written once.
        if (name != "" && _log.LastOrDefault() != $"{_name} {name}")
            _log.Add($"{_name} {name}");
        var result = method.Invoke(_thing, args);
        return result != null && method.Name.StartsWith("GetLevelComponent", StringComparison.Ordinal)
            ? Of(method.ReturnType, result, _name, _log)
            : result;
    }
}
