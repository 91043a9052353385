/*
 * Packs a command that was carried out, with its input and the events it produced, into a
 * CommandData and hands it to the backend facade.
 */
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Framework;

namespace Quarrymoor.Client.Backend;

/// <summary>What the game has carried out as Server goes to the backend.</summary>
public sealed class CommandReporter(IBackendFacade backend) : INetworkCommandProcessor
{
    public void Note(IEventLog happened) => backend.Note(happened);

    public void Process(ICommandInputData inputData, ICommandOutputData outputData, CommandAttribute commandAttribute)
    {
        var command = new CommandData
        {
            Command = commandAttribute.CommandName!,
            Parameters = inputData,
            Events = outputData.Events,
        };
        // SendImmediately counts only for commands that are not async; the async route takes no
        // such flag.
        if (commandAttribute.IsAsync)
            backend.SendAsyncCommand(command);
        else
            backend.SendCommand(command, commandAttribute.SendImmediately);
    }
}
