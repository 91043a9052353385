/*
 * Holds the connection to the backend for one run of the game: addresses, session, common headers,
 * clock and senders. GetEndpointsAsync fills the address table that the later calls read,
 * LoginAsync stores the session and its headers, and StartGameAsync and LoadInitialData follow.
 * InitSenders then creates the command and heartbeat senders, and Update, called once a frame,
 * drives them. Answers to commands pass through HandleResponseData, which drops them after
 * Dispose, while some requests return their answer to the caller instead.
 */
using System.Reflection;
using Quarrymoor.Engine;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Client.Backend;

/// <summary>
/// Everything that the game says to its backend, in the order of its life: find the addresses, log in, start the game, load the
/// player's records; then commands, heartbeat and logs, driven by <see cref="Update"/>. Calls return to the main thread.
/// </summary>
/// <remarks>The account's requests stand in the other file of this class.</remarks>
public sealed partial class BackendFacade : IBackendFacade, IDisposable
{
    public const string LOG_TAG = "Backend";
    /// <summary>
    /// Counted in frames, not time: about once a second at 60 frames a second, less often when the
    /// game runs slower.
    /// </summary>
    private const int SlowUpdate = 60;

    private readonly Host _host;
    private readonly ResponseDataHandler _responseDataHandler;
    private readonly Action<DateTime>? _lostConnectionWarning;
    private readonly ThornHttpClientSendBehaviour _sendBehaviour;
    private readonly LogSender _logSender;
    /// <summary>
    /// Commands that travel alone, outside the command sender. They may be queued before
    /// InitSenders and stay here until Update finds a sender.
    /// </summary>
    private readonly Queue<CommandData> _asyncCommands = new();
    private Dictionary<string, string> _urls = [];
    /// <summary>
    /// The groups are loaded one after another, the addresses within a group at the same time.
    /// </summary>
    private List<List<string>> _initialDataUrls = [];
    private LoginResponseData? _sessionData;
    private CommandsSender? _commandsSender;
    private HeartbeatSender? _heartbeatSender;

    public BackendFacade(
        Host host,
        string defaultLogEndpointUrl,
        ClientInformation clientInformation,
        string deviceId,
        ResponseDataHandler responseDataHandler,
        Action<DateTime>? lostConnectionWarning = null
    )
    {
        _host = host;
        ClientInformation = clientInformation;
        DeviceId = deviceId;
        _responseDataHandler = responseDataHandler;
        _lostConnectionWarning = lostConnectionWarning;
        // Has to exist before the send behaviour and the request sender, which both receive it.
        BackendTime = new BackendTime(host.Clock);
        // Logs go to this default address until GetEndpointsAsync brings another.
        _logSender = new LogSender(defaultLogEndpointUrl);
        CommonHeaders.Add("THQL-Client-Information", Json.Write(clientInformation));
        CommonHeaders.Add("THQL-Client-Version", clientInformation.Version);
        SetDeviceId(deviceId);
        _sendBehaviour = new ThornHttpClientSendBehaviour(BackendTime, new CommonHeadersHandler(CommonHeaders));
        RequestSender = new ThornRequestSender(_sendBehaviour, BackendTime, host.Clock.Wall);
    }

    public IRequestSender RequestSender { get; }
    public CommonRequestHeaders CommonHeaders { get; } = new();
    public ClientInformation ClientInformation { get; }
    public BackendTime BackendTime { get; }
    public string DeviceId { get; private set; }
    public DateTime GameStarted { get; private set; }
    public bool IsDisposed { get; private set; }
    public bool IsLostConnectionWarningSet => _commandsSender?.IsLostConnectionWarningSet ?? false;

    /// <summary>
    /// An unknown name, or any name before the addresses have arrived, gives an empty string and
    /// not an exception.
    /// </summary>
    public string GetUrl(string url) => _urls.GetValueOrDefault(url, "");

    public DateTime GetTime() => BackendTime.GetTime();

    public LoginResponseData? GetSessionData() => _sessionData;

    /// <summary>What still arrives after the end concerns nobody.</summary>
    public void HandleResponseData(ResponseData responseData)
    {
        if (!IsDisposed)
            _responseDataHandler.HandleResponseData(responseData);
    }

    /// <summary>
    /// Changes the property and the header together; setting only one would let requests carry a
    /// different id from the one reported.
    /// </summary>
    public void SetDeviceId(string deviceId)
    {
        DeviceId = deviceId;
        CommonHeaders.Add("THQL-Device-Token", deviceId);
    }

    /// <summary>
    /// The session and the two headers belong together: the headers tell the backend who is asking
    /// in later requests.
    /// </summary>
    public void SetSessionData(LoginResponseData sessionData)
    {
        _sessionData = sessionData;
        CommonHeaders.Add("THQL-Game-Access-Token", sessionData.AuthenticationToken);
        CommonHeaders.Add("THQL-Player-Id", sessionData.PlayerId);
    }

    /// <summary>Which accounts elsewhere are linked by now.</summary>
    public void SetLoginTypes(List<string> loginTypes)
    {
        // Before login there is nothing to change. Afterwards a changed copy takes the session's
        // place, so a session fetched earlier through GetSessionData keeps its old list.
        if (_sessionData != null)
            _sessionData = _sessionData with { LoginTypes = loginTypes };
    }

    // ---- the start

    public async Task<ResponseData> GetEndpointsAsync(string apiUrl)
    {
        var answer = await RequestSender.SendGetAsync<EndpointsResponseData>(apiUrl, 1);
        // A failed answer changes nothing: addresses, initial data groups and clock stay as they
        // were.
        if (!answer.Success)
        {
            Log.Debug($"Error: {answer.Error}", LOG_TAG);
            return answer;
        }
        BackendTime.SyncTime(answer.Time);
        // ToDictionary throws on a repeated name, so duplicates are removed first and the earliest
        // entry wins.
        _urls = (answer.Data?.Endpoints ?? []).DistinctBy(e => e.Name).ToDictionary(e => e.Name, e => e.Url);
        _initialDataUrls = answer.Data?.InitialDataUrls ?? [];
        // Without an address for logs the sender keeps the one it has.
        if (GetUrl(ThornEndpoints.AppLogs) is { Length: > 0 } logs)
            _logSender.Url = logs;
        return answer;
    }

    public async Task<LoginResponse> LoginAsync(LoginRequestData loginRequestData)
    {
        string url = GetUrl(ThornEndpoints.Login);
        Log.Debug($"Login: {url} type: {loginRequestData.LoginType}", LOG_TAG);
        var answer = await RequestSender.SendDataAsync<LoginResponse>(url, loginRequestData);
        // The session is set only when the answer has both success and data. A failure is just
        // returned; unlike in StartGameAsync, it is not handed to the response handler.
        if (answer is { Success: true, Data: { } data })
        {
            BackendTime.SyncTime(answer.Time);
            SetSessionData(data);
            Log.Debug($"Login successful! playerId={data.PlayerId}", LOG_TAG);
        }
        else
            Log.Debug($"Error: {answer.Error}", LOG_TAG);
        return answer;
    }

    /// <returns>whether the backend agreed; a refusal has been handed to the chain</returns>
    public async Task<bool> StartGameAsync()
    {
        if (_sessionData == null)
            throw new InvalidOperationException("Not logged in!");
        var answer = await RequestSender.SendDataAsync<ResponseData>(GetUrl(ThornEndpoints.StartGame), null);
        if (answer.Success)
        {
            BackendTime.SyncTime(answer.Time);
            // The backend's time, not that of this device.
            GameStarted = answer.Time;
        }
        else
            HandleResponseData(answer);
        return answer.Success;
    }

    /// <returns>whether every part came; one that failed has been handed to the chain</returns>
    public async Task<bool> LoadInitialData(IDataParser parser)
    {
        // With groups [a, b] and [c], c is requested only after a and b have been parsed, so a
        // later group can build on an earlier one.
        foreach (var group in _initialDataUrls)
        {
            // WhenAll keeps the order of the addresses, whichever answer comes first. If b fails,
            // a has already been parsed and stays so, and c is never requested.
            foreach (var answer in await Task.WhenAll(group.Select(url => RequestSender.SendGetAsync<InitialDataResponse>(url))))
            {
                if (!answer.Success)
                {
                    HandleResponseData(answer);
                    return false;
                }
                parser.ParseData(answer);
            }
        }
        return true;
    }

    // ---- the running game

    /// <summary>Begins to send; the first thing is a heartbeat.</summary>
    public void InitSenders(double autoSendSeconds = CommandsSender.CommandsAutoSendSeconds)
    {
        // The address is read here once, so GetEndpointsAsync must have succeeded before.
        _commandsSender = new CommandsSender(
            GetUrl(ThornEndpoints.CommandProcessingCollection),
            BackendTime,
            _host.Clock,
            HandleResponseData,
            RequestSender,
            _lostConnectionWarning,
            autoSendSeconds
        );
        // Heartbeats go out through the command sender, which therefore has to be created first.
        _heartbeatSender = new HeartbeatSender(_commandsSender, _host.Clock);
    }

    /// <summary>
    /// Needs InitSenders first and throws without it, whereas Note, SendNow and ForceHeartbeat then
    /// do nothing.
    /// </summary>
    public void SendCommand(CommandData commandData, bool sendAsap = false) => _commandsSender!.AddCommand(commandData, sendAsap);

    public void Note(IEventLog happened) => _commandsSender?.Note(happened);

    public void SendAsyncCommand(CommandData commandData) => _asyncCommands.Enqueue(commandData);

    public void SetHeartbeatAutoSendTimeCallback(Func<TimeSpan>? callback) => _heartbeatSender?.SetAutoSendCallback(callback);

    /// <summary>Before the game ends: send at once, and go on until everything has arrived.</summary>
    public void SendNow() => _commandsSender?.SendNow();

    /// <summary>Nothing more reaches the backend from this run.</summary>
    public void StopSending() => _commandsSender?.Stop();

    /// <summary>
    /// False only while a command sender exists, has not been stopped and is still busy. No sender,
    /// a stopped one or an idle one all count as done. Logs are asked about separately.
    /// </summary>
    public bool IsEverythingSent => _commandsSender is not { IsStopped: false, IsIdle: false };
    public bool AreLogsSent => _logSender.IsIdle;

    public void ForceHeartbeat() => _heartbeatSender?.SendHeartbeat();

    public void SendLogAsync(BackendLogData data) => _logSender.Send(data);

    public void Update()
    {
        if (_host.Clock.Frame % SlowUpdate == 0)
        {
            _heartbeatSender?.Update(); // it is sent below, in this frame
            _logSender.Update();
        }
        // Logs are updated even before InitSenders; commands have to wait for it.
        if (_commandsSender == null)
            return;
        _commandsSender.Update();
        // Each command becomes a request of its own and none is awaited, so the answers may arrive
        // in a different order.
        while (_asyncCommands.TryDequeue(out var command))
            SendSingle(command).Forget();
    }

    private async Task SendSingle(CommandData command) =>
        HandleResponseData(await RequestSender.SendDataAsync<CommandResponseData>(GetUrl(ThornEndpoints.CommandProcessing), command, 1));

    /// <summary>A single command whose answer the caller wants itself, such as the redeeming of a code.</summary>
    public Task<T> SendApiCommandAsync<T>(ICommandInputData inputData)
        where T : ResponseData, new()
    {
        // The command's name comes from the attribute on the object's actual type, as the
        // parameter is only known as an interface. Without one this throws at once, before
        // anything is sent.
        if (inputData.GetType().GetCustomAttribute<AsyncCommandAttribute>() is not { } attribute)
        {
            Log.Error($"Missing AsyncCommand attribute on '{inputData.GetType().Name}'!", "AsyncCommand");
            throw new InvalidOperationException("Missing AsyncCommand attribute!");
        }
        return RequestSender.SendDataAsync<T>(
            GetUrl(ThornEndpoints.CommandProcessing),
            new CommandData
            {
                Command = attribute.CommandName,
                Parameters = inputData,
                Time = GetTime(),
            },
            1
        );
    }

    public void Dispose()
    {
        // Set first, so that an answer arriving while the senders shut down is already ignored.
        IsDisposed = true;
        _commandsSender?.Stop();
        _logSender.Dispose();
        _sendBehaviour.Dispose();
    }
}
