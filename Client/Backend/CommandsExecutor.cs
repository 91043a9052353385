using Quarrymoor.Model;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Framework;

namespace Quarrymoor.Client.Backend;

/// <summary>Carries out the commands that the backend puts into its answers: each once, however often it comes.</summary>
public sealed class CommandsExecutor(GameModelContext context) : ResponseDataHandler
{
    private const string LogTag = "CommandsExecutor";
    private readonly HashSet<string> _processedCommands = [];

    public override void HandleResponseData(ResponseData responseData)
    {
        if (responseData is CommandResponseData answer)
            Process(answer.Data?.Commands ?? []);
        else
            PassOn(responseData);
    }

    /// <summary>In their order. One that fails is logged; those after it do not suffer for it.</summary>
    public void Process(IEnumerable<CommandDataEnvelope> envelopes)
    {
        foreach (var envelope in envelopes)
        {
            if (envelope.CommandData == null)
            {
                Log.Warning($"No command data class exists for command '{envelope.Command}'!");
                continue;
            }
            if (!string.IsNullOrEmpty(envelope.Id) && !_processedCommands.Add(envelope.Id))
                continue;
            Log.Debug($"Execute '{envelope.Command}' id={envelope.Id ?? "null"}", LogTag);
            try
            {
                envelope.Execute(context);
            }
            catch (Exception e)
            {
                Log.Error($"The backend's command {envelope.Command} failed: {e}", LogTag);
            }
        }
    }
}
