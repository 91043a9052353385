using Quarrymoor.Client.Backend;
using Quarrymoor.Engine;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Client.Tracking;

/// <summary>
/// Sends events one after the other, in their order. Nobody waits for them, and one that fails is lost. Those from before the
/// address is known are kept until then.
/// </summary>
public sealed class DwhService(ISendBehaviour sendBehaviour)
{
    private const string EventNamePlace = ":event_name:";

    private readonly Queue<(string EventName, object EventData)> _sendQueue = new();
    private string _baseUrl = "";
    private bool _sendInProgress;

    public void SetEndpointUrl(string url)
    {
        _baseUrl = url;
        TrySend();
    }

    /// <param name="eventData">a record, or a text that is JSON already</param>
    public void SendEvent(string eventName, object eventData)
    {
        _sendQueue.Enqueue((eventName, eventData));
        TrySend();
    }

    private void TrySend()
    {
        if (!_sendInProgress && _baseUrl.Length > 0)
            SendInternal().Forget();
    }

    private async Task SendInternal()
    {
        _sendInProgress = true;
        while (_sendQueue.TryDequeue(out var next))
            await Send(next.EventName, next.EventData);
        _sendInProgress = false;
    }

    private async Task Send(string eventName, object eventData)
    {
        string failure;
        try
        {
            var request = RequestData.Post(_baseUrl.Replace(EventNamePlace, eventName), eventData);
            var result = await Task.Run(() => sendBehaviour.SendAsync(request));
            if (result.Success || result.StatusCode == TransportCode.Cancelled)
                return;
            failure = $"{result.StatusCode} {result.Error.Split('\n')[0]}";
        }
        catch (Exception e)
        {
            failure = e.Message;
        }
        Log.Warning($"DWH SendEvent failed! eventName={eventName} ex={failure}");
    }
}
