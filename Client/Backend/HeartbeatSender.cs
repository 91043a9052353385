using Quarrymoor.Engine;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Framework;

namespace Quarrymoor.Client.Backend;

/// <summary>Gives a quiet backend something to answer to, since what it has to say travels in its answers.</summary>
public sealed class HeartbeatSender
{
    public static readonly TimeSpan MaxAutoSendTime = TimeSpan.FromSeconds(60);

    public sealed record DummyInputData : ICommandInputData;

    internal static CommandData NewHeartbeat() => new() { Command = "Game:Heartbeat", Parameters = new DummyInputData() };

    private readonly CommandsSender _commandsSender;
    private readonly Clock _clock;
    private Func<TimeSpan>? _autoSendTime;
    private double _lastHeartbeatTime;

    public HeartbeatSender(CommandsSender commandsSender, Clock clock)
    {
        _commandsSender = commandsSender;
        _clock = clock;
        SendHeartbeat();
    }

    /// <summary>While it gives less than a minute, the heart beats faster.</summary>
    public void SetAutoSendCallback(Func<TimeSpan>? callback) => _autoSendTime = callback;

    public void Update()
    {
        var wanted = _autoSendTime?.Invoke() ?? MaxAutoSendTime;
        if (wanted <= TimeSpan.Zero || wanted > MaxAutoSendTime)
            wanted = MaxAutoSendTime;
        if (_clock.Time >= _lastHeartbeatTime + wanted.TotalSeconds)
            SendHeartbeat();
    }

    public void SendHeartbeat()
    {
        if (_commandsSender.IsStopped)
            return;
        _lastHeartbeatTime = _clock.Time;
        _commandsSender.AddCommand(NewHeartbeat(), sendAsap: false);
    }
}
