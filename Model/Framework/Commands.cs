namespace Quarrymoor.Model.Framework;

/// <summary>
/// Marks the input of a command; its exact type selects the command. Make a new one for every call and leave it as it is.
/// </summary>
public interface ICommandInputData;

/// <summary>What happened without a command; the next one tells the backend, or a heartbeat that comes before it.</summary>
[System.Text.Json.Serialization.JsonDerivedType(typeof(Actions.ScriptStep), "Script")]
public interface IEventLog;

/// <summary>What a command that went through gives back; a command that refuses its input gives null.</summary>
public interface ICommandOutputData
{
    IReadOnlyList<IEventLog>? Events { get; }
}

public sealed class CommandOutput : ICommandOutputData
{
    public static readonly CommandOutput Ok = new();

    private CommandOutput() { }

    public IReadOnlyList<IEventLog>? Events => null;
}

/// <summary>Declares a command: a name makes it known to the backend, without one it stays on this side.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class CommandAttribute(string? commandName = null) : Attribute
{
    /// <summary>Feature, colon, action: "Quest:Accept". Names that begin with "Client:" belong to commands of the device.</summary>
    public string? CommandName { get; } = commandName;
    public bool IsExecutedLocally { get; } = commandName == null;

    /// <summary>The collection that carries it goes out at once.</summary>
    public bool SendImmediately { get; set; }

    /// <summary>It goes out by itself instead of in a collection.</summary>
    public bool IsAsync { get; init; }

    /// <summary>What selects the command, where it doesn't derive from <see cref="CommandBase{TModuleContext,TInputData}"/>.</summary>
    public Type? CommandInputDataType { get; init; }
}

/// <summary>Names the command of an input that is sent by itself and awaited, and that the model does not know.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class AsyncCommandAttribute(string commandName) : Attribute
{
    public string CommandName { get; } = commandName;
}

public interface ICommand<in T>
{
    ICommandOutputData? Execute(T context, ICommandInputData inputData);
}

/// <summary>Base of the commands: keeps the context of the present execution and nothing else.</summary>
public abstract class CommandBase<TModuleContext, TInputData> : ICommand<TModuleContext>
    where TInputData : ICommandInputData
{
    protected TModuleContext Context { get; private set; } = default!;

    ICommandOutputData? ICommand<TModuleContext>.Execute(TModuleContext context, ICommandInputData inputData)
    {
        Context = context;
        return Execute((TInputData)inputData);
    }

    /// <summary>Does the work; null refuses the input, and then nothing may have changed.</summary>
    protected abstract ICommandOutputData? Execute(TInputData data);

    /// <summary>For an input that no screen should have let through.</summary>
    protected static ICommandOutputData? Refuse(string why)
    {
        Log.Error(why);
        return null;
    }
}

/// <summary>Changes nothing: its only effect is the record that the backend receives.</summary>
public abstract class EmptyCommand<TModuleContext, TInputData> : CommandBase<TModuleContext, TInputData>
    where TInputData : ICommandInputData
{
    protected override ICommandOutputData? Execute(TInputData data) => CommandOutput.Ok;
}

/// <summary>Sends a command that went through to the backend.</summary>
public interface INetworkCommandProcessor
{
    void Process(ICommandInputData inputData, ICommandOutputData outputData, CommandAttribute commandAttribute);

    /// <summary>Goes with the next command, or soon by itself.</summary>
    void Note(IEventLog happened) { }
}
