using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Framework;

namespace Quarrymoor.Client.Backend;

/// <summary>The backend as commands and payments see it.</summary>
public interface IBackendFacade
{
    IRequestSender RequestSender { get; }

    /// <summary>The address of that name; empty when the backend has none.</summary>
    string GetUrl(string url);
    void SendCommand(CommandData commandData, bool sendAsap = false);

    /// <summary>Goes with the next command, or soon by itself.</summary>
    void Note(IEventLog happened);
    void SendAsyncCommand(CommandData commandData);
    void SetHeartbeatAutoSendTimeCallback(Func<TimeSpan>? callback);
}

/// <summary>What the client says of itself in every request.</summary>
public sealed record ClientInformation(string Store, string Version, string? Identifier = null);
