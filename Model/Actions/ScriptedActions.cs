using System.Reflection;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>
/// Makes an action known to scripts under one or more names; nothing else lists them. Its constructor takes the parameters, and a tile
/// if it does its work once for each tile that a script names.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false, AllowMultiple = true)]
public sealed class ScriptActionAttribute(params string[] names) : Attribute
{
    public IReadOnlyList<string> Names => names;

    /// <summary>
    /// The columns that the words behind the name fill in a plan: "move_actor maud g5x9". By itself the name is followed by tiles.
    /// </summary>
    public string[] Words { get; init; } = [];

    /// <summary>What else its row may say, in the column of that name.</summary>
    public Type Payload { get; init; } = typeof(ActionBasePayload);

    /// <summary>Nobody waits for it when the location is left.</summary>
    public bool IsSkippable { get; init; }
}

/// <summary>One class of action as scripts see it.</summary>
public sealed class ScriptedAction(ConstructorInfo constructor, ScriptActionAttribute declared)
{
    private readonly ConstructorInvoker _create = ConstructorInvoker.Create(constructor);

    public ScriptActionAttribute Declared => declared;

    /// <summary>It does its work once for each tile that the script names, so there must be one.</summary>
    public bool IsPerTile { get; } = constructor.GetParameters().Length > 1;

    /// <summary>
    /// A row that names several tiles does it to all of them at once. Then the condition and the time of the row belong to the action
    /// of each tile; what stands for them in the queue has only the delay.
    /// </summary>
    internal ActionBase Create(ActionBase.Parameters parameters)
    {
        if (!IsPerTile)
            return (ActionBase)_create.Invoke(parameters);
        var ofTile = new ActionBase.Parameters(parameters.Context, parameters.LocationModel, parameters.ActionDefinition)
        {
            Saved = parameters.Saved,
        };
        return new LocationActionExecuteQueue(
            parameters with
            {
                ActionDefinition = null,
            },
            new LocationComponentActionQueueParallel(parameters.LocationModel, isSendingCommandToServer: false),
            parameters.ActionDefinition!.TileIds ?? [],
            tile => (ActionBase)_create.Invoke(ofTile, tile)
        );
    }
}

/// <summary>What scripts can do: every class that is marked for it.</summary>
public static class ScriptedActions
{
    private static readonly Dictionary<string, ScriptedAction> All = Find();

    public static IReadOnlyCollection<string> Names => All.Keys;

    public static ScriptedAction? Get(string name) => All.GetValueOrDefault(name);

    private static Dictionary<string, ScriptedAction> Find()
    {
        var found = new Dictionary<string, ScriptedAction>();
        foreach (var type in typeof(ActionBase).Assembly.GetTypes())
        {
            foreach (var declared in type.GetCustomAttributes<ScriptActionAttribute>())
            {
                var constructor = type.GetConstructor([typeof(ActionBase.Parameters)])
                    ?? type.GetConstructor([typeof(ActionBase.Parameters), typeof(TileId)])
                    ?? throw new InvalidOperationException($"{type.Name} has no constructor for scripts.");
                var action = new ScriptedAction(constructor, declared);
                foreach (string name in declared.Names)
                    found.Add(name, action);
            }
        }
        return found;
    }

    /// <summary>Whom the row of a script is about.</summary>
    internal static Location.IReadOnlyActorModel ActorOf(ActionBase.Parameters parameters) =>
        parameters.ActionDefinition!.ActorId is { } id && parameters.LocationModel.GetActorModelReadOnly(id) is { } actor
            ? actor
            : throw new KeyNotFoundException(
                $"The action {parameters.ActionDefinition.Id} needs somebody, and there is no \"{parameters.ActionDefinition.ActorId?.Id}\"."
            );
}
