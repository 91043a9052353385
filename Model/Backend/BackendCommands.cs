using System.Reflection;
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
    public static readonly IReadOnlyDictionary<string, BackendCommandDeclaration> All = typeof(GameModelContext)
        .Assembly.GetClassesAssignableTo(typeof(IBackendCommand<GameModelContext>))
        .Select(Read)
        .ToDictionary(d => d.Name);

    private static BackendCommandDeclaration Read(Type command) =>
        new(
            command.GetCustomAttribute<BackendCommandAttribute>()!.CommandName,
            command,
            command.IsSubclassOfRawGeneric(typeof(BackendCommandBase<,>), out var of)
                ? of.GetGenericArguments()[1]
                : throw new InvalidOperationException($"{command} has no data type.")
        );
}
