using System.Reflection;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Utilities;

namespace Quarrymoor.Model.Backend;

/// <summary>Marks what a command of the backend carries.</summary>
public interface ICommandData;

/// <summary>Declares a class that carries out a command which the backend sends: "Gift:Create".</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class BackendCommandAttribute(string commandName) : Attribute
{
    public string CommandName { get; } = commandName;
}

public interface IBackendCommand<in TContext>
{
    void Execute(TContext context, ICommandData inputData);
}

/// <summary>Base of the commands of the backend: what only it decides, such as a gift, goes into the model through them.</summary>
public abstract class BackendCommandBase<TContext, TData> : IBackendCommand<TContext>
    where TData : ICommandData
{
    protected TContext Context { get; private set; } = default!;

    void IBackendCommand<TContext>.Execute(TContext context, ICommandData inputData)
    {
        Context = context;
        Execute((TData)inputData);
    }

    protected abstract void Execute(TData data);
}

/// <summary>The commands of the backend that the model knows, with what each carries.</summary>
public sealed record BackendCommandDeclaration(string Name, Type Command, Type Data)
{
    private const string LogTag = "CommandsExecutor";

    public static readonly IReadOnlyDictionary<string, BackendCommandDeclaration> All = Read(
        typeof(GameModelContext).Assembly.GetClassesAssignableTo(typeof(IBackendCommand<GameModelContext>))
    );

    /// <summary>One that is declared wrongly is named and left out; the game runs without it.</summary>
    internal static Dictionary<string, BackendCommandDeclaration> Read(IEnumerable<Type> commands)
    {
        var all = new Dictionary<string, BackendCommandDeclaration>();
        foreach (var command in commands)
        {
            if (command.GetCustomAttribute<BackendCommandAttribute>()?.CommandName is not { } name)
                Log.Warning($"Class '{command.Name}' has no BackendCommand attribute!", LogTag);
            else if (!command.IsSubclassOfRawGeneric(typeof(BackendCommandBase<,>), out var of))
                Log.Error($"Backend command '{command.Name}' has no envelope data type!", LogTag);
            else if (
                of.GetGenericArguments()[1] is var data
                && all.Values.FirstOrDefault(d => d.Data == data || d.Name == name) is { } other
            )
                Log.Error(
                    $"Failed to add backend command '{command.Name}' with data type '{data.Name}'! "
                        + $"Data type already registered with command '{other.Command.Name}'!",
                    LogTag
                );
            else
                all.Add(name, new(name, command, data));
        }
        return all;
    }
}
