using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Framework;

namespace Quarrymoor.Client.Backend;

/// <summary>What the game has carried out as Server goes to the backend.</summary>
public sealed class CommandReporter(IBackendFacade backend) : INetworkCommandProcessor
{
    private List<IEventLog> _notes = [];

    public void Note(IEventLog happened) => _notes.Add(happened);

    public void Process(ICommandInputData inputData, ICommandOutputData outputData, CommandAttribute commandAttribute)
    {
        var command = new CommandData { Command = commandAttribute.CommandName!, Parameters = inputData,
            Events = _notes.Count > 0 ? _notes : outputData.Events };
        _notes = [];
        if (commandAttribute.IsAsync) backend.SendAsyncCommand(command);
        else backend.SendCommand(command, commandAttribute.SendImmediately);
    }
}
