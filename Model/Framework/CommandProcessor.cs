using System.Collections.Concurrent;
using System.Reflection;
using Quarrymoor.Model.Utilities;

namespace Quarrymoor.Model.Framework;

/// <summary>
/// Runs commands on one context: finds the command by the exact type of its input, executes it, and hands what went through
/// to the backend. A processor that sends keeps what happens before the backend is there, and sends it then.
/// </summary>
public sealed class CommandProcessor<T>
    where T : ModuleContext
{
    private const string LogTag = "CommandProcessor";

    private readonly T _context;
    private readonly bool _sends;
    private readonly Dictionary<Type, (ICommand<T> Command, CommandAttribute Attribute)> _commandMap = [];
    private readonly Queue<(ICommandInputData, ICommandOutputData, CommandAttribute)> _unsent = new();
    private INetworkCommandProcessor? _networkCommandProcessor;

    /// <param name="assembly">where the command classes stand; the context's own by default</param>
    public CommandProcessor(T context, bool sends, Assembly? assembly = null)
    {
        _context = context;
        _sends = sends;
        foreach (var declared in Declarations.Of(assembly ?? typeof(T).Assembly))
            TryAddCommand(declared);
    }

    /// <summary>Every declared command with its input type: what a receiver needs to read one back by its name.</summary>
    public IEnumerable<(string Name, Type Input)> Named =>
        _commandMap.Where(c => c.Value.Attribute.CommandName != null).Select(c => (c.Value.Attribute.CommandName!, c.Key));

    public void InjectNetworkProcessor(INetworkCommandProcessor networkCommandProcessor)
    {
        _networkCommandProcessor = networkCommandProcessor;
        while (_unsent.TryDequeue(out var command))
            networkCommandProcessor.Process(command.Item1, command.Item2, command.Item3);
    }

    /// <returns>whether the command went through</returns>
    public bool Process(ICommandInputData inputData)
    {
        var type = inputData.GetType();
        if (!_commandMap.TryGetValue(type, out var found))
        {
            Log.Warning($"Unknown command: {type.Name}", LogTag);
            return false;
        }
        var (command, attribute) = found;
        if (Log.Writes)
            Log.Debug($"Execute '{command.GetType().Name}'", LogTag);
        if (command.Execute(_context, inputData) is not { } output)
        {
            Log.Debug($"Execute command failed! {command.GetType().Name}", LogTag);
            return false;
        }
        if (attribute.IsExecutedLocally)
            return true;
        if (_networkCommandProcessor != null)
            _networkCommandProcessor.Process(inputData, output, attribute);
        else if (_sends)
            _unsent.Enqueue((inputData, output, attribute));
        return true;
    }

    private void TryAddCommand(Declarations declared)
    {
        string name = declared.Command.Name;
        if (declared.Attribute == null)
            Log.Warning($"Class '{name}' has no Command attribute!", LogTag);
        else if (declared.Input == null)
            Log.Error($"Command '{name}' has no input data type!", LogTag);
        else if (_commandMap.TryGetValue(declared.Input, out var there))
            Log.Error(
                $"Failed to add command '{name}' with input data '{declared.Input.Name}'! Input data already registered with command "
                    + $"'{there.Command.GetType().Name}'!",
                LogTag
            );
        else
            _commandMap[declared.Input] = ((ICommand<T>)Activator.CreateInstance(declared.Command, nonPublic: true)!, declared.Attribute);
    }

    /// <summary>The command classes of an assembly, read once: a server makes a processor for every player.</summary>
    private sealed record Declarations(Type Command, CommandAttribute? Attribute, Type? Input)
    {
        private static readonly ConcurrentDictionary<Assembly, Declarations[]> Known = new();

        public static Declarations[] Of(Assembly assembly) =>
            Known.GetOrAdd(assembly, static a =>
                [.. a.GetClassesAssignableTo(typeof(ICommand<T>)).Where(c => !c.ContainsGenericParameters).Select(Read)]
            );

        private static Declarations Read(Type command)
        {
            var attribute = command.GetCustomAttribute<CommandAttribute>(false);
            return new(
                command,
                attribute,
                command.IsSubclassOfRawGeneric(typeof(CommandBase<,>), out var of)
                    ? of.GetGenericArguments()[1]
                    : attribute?.CommandInputDataType
            );
        }
    }
}
