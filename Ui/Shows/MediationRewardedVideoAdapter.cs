/*
 * Hands a request for a rewarded video to the service and brings the outcome back through
 * _enqueue. ShowRewardedVideo keeps the placement, the callbacks and the allowed error codes in
 * fields, and the handlers of the service's events read them, so they describe only the latest
 * show that was started. A reward is noted when it is reported but paid when the video closes; a
 * failure whose code is on the list pays without a video. The subscriptions last from the
 * constructor to Dispose.
 */
using Quarrymoor.Client.Tracking;
using Quarrymoor.World;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Ui.Shows;

/// <summary>One show after another, with a pause between them. Some failures are paid all the same: nobody could help them.</summary>
public sealed class MediationRewardedVideoAdapter : IDisposable
{
    public delegate void Invoker(Action callback);

    /// <summary>Stands among the codes of allowed errors for "there was nothing to show".</summary>
    public const int FakeRewardNotAvailable = 5000;
    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(30);

    private readonly PresentationContext _context;
    private readonly IMediationService _service;
    private readonly Invoker _enqueue;
    private string _placement = "";
    private bool _hasBeenRewarded;
    private Action<bool>? _onRewarded;
    private Action<string>? _onFailed;
    private IReadOnlyList<int>? _fakeRewardErrorCodes;

    public MediationRewardedVideoAdapter(PresentationContext context, IMediationService service, Invoker enqueue)
    {
        _context = context;
        _service = service;
        _enqueue = enqueue;
        service.VideoAvailabilityChanged += OnAvailabilityChanged;
        service.VideoRewarded += OnRewarded;
        service.VideoShowFailed += OnShowFailed;
        service.VideoOpened += OnOpened;
        service.VideoClosed += OnClosed;
    }

    public DateTime NextAdAvailable { get; private set; } = DateTime.MinValue;

    public void ShowRewardedVideo(
        string placement,
        Action<bool>? onRewarded,
        Action<string>? onFailed,
        IReadOnlyList<int>? fakeRewardErrorCodes
    )
    {
        // Both times are the server's. A request at 12:00:00 sets 12:00:30: one at 12:00:29 is
        // refused, one at 12:00:30 goes through. The refusal calls back directly, not through the
        // queue, and is not tracked.
        if (NextAdAvailable > _context.ServerTime)
        {
            onFailed?.Invoke("Too soon!");
            return;
        }
        // Set before availability is checked, so a request that finds no video starts the pause
        // too.
        NextAdAvailable = _context.ServerTime + Pause;
        TrackVideoEvents(placement, "Requested", 0);
        if (_service.IsRewardedVideoAvailable)
        {
            (_placement, _hasBeenRewarded) = (placement, false);
            _onRewarded = onRewarded;
            _onFailed = onFailed;
            _fakeRewardErrorCodes = fakeRewardErrorCodes;
            // Comes last, because the handlers this call sets off read the fields filled above.
            _service.ShowRewardedVideo(placement);
            return;
        }
        Log.Warning($"Video reward '{placement}' not available.");
        // A missing list compares as null, not true, and so leads to the failure below.
        if (fakeRewardErrorCodes?.Contains(FakeRewardNotAvailable) == true)
        {
            TrackVideoEvents(placement, "Fake_Rewarded", FakeRewardNotAvailable);
            // False tells the caller that the reward is due although no video was shown.
            _enqueue(() => onRewarded?.Invoke(false));
        }
        else
        {
            TrackVideoEvents(placement, "Failed", 0);
            _enqueue(() => onFailed?.Invoke("Not available yet!"));
        }
    }

    /// <summary>
    /// News that a video is available ends the pause early; news that there is none changes
    /// nothing.
    /// </summary>
    private void OnAvailabilityChanged(bool isAvailable)
    {
        if (isAvailable)
            NextAdAvailable = DateTime.MinValue;
    }

    private void OnOpened() => TrackVideoEvents(_placement, "Opened", 0);

    private void OnRewarded(string placementName)
    {
        TrackVideoEvents(_placement, "Rewarded", 0);
        // Only noted here; OnClosed pays, so the reward does not arrive while the video is still
        // open.
        _hasBeenRewarded = true;
        Log.Debug($"Video reward '{_placement}' succeeded: {placementName}");
    }

    private void OnClosed()
    {
        TrackVideoEvents(_placement, "Closed", 0);
        // Copied now, as the queued action may run after another show has replaced the field.
        var tell = _onRewarded;
        // Closing without a reward calls neither callback.
        if (_hasBeenRewarded)
            _enqueue(() => tell?.Invoke(true));
    }

    private void OnShowFailed(MediationError error)
    {
        // Copied for the same reason as in OnClosed.
        var (rewarded, failed) = (_onRewarded, _onFailed);
        if (_fakeRewardErrorCodes?.Contains(error.Code) == true)
        {
            TrackVideoEvents(_placement, "Fake_Rewarded", error.Code);
            _enqueue(() => rewarded?.Invoke(false));
            Log.Warning($"Video reward '{_placement}' failed (fake rewarded): {error.Description} code: {error.Code}");
        }
        else
        {
            TrackVideoEvents(_placement, "Failed", error.Code);
            _enqueue(() => failed?.Invoke(error.Description));
            Log.Warning($"Video reward '{_placement}' failed: {error.Description} code: {error.Code}");
        }
    }

    /// <summary>The service speaks from threads of its own; what is sent and shown belongs to the game's.</summary>
    private void TrackVideoEvents(string placement, string action, int errorCode)
    {
        // An empty placement loses only the event; the callbacks are queued apart from it and
        // still run.
        if (placement == "")
            Log.Error($"Placement is empty! Not sending event. action={action} errorCode={errorCode}");
        else
            _enqueue(() =>
            {
                try
                {
                    _context.MainContext.EventTracking.Send(new VideoAdStateEvent(placement, action, errorCode));
                }
                catch (KeyNotFoundException e) // the game begins anew: a reward still reaches its player
                {
                    Log.Error(
                        $"Failed to send tracking event after video {action} for placement {placement}. Context is '{_context}'\n"
                            + e.Message
                    );
                }
            });
    }

    public void Dispose()
    {
        _service.VideoAvailabilityChanged -= OnAvailabilityChanged;
        _service.VideoRewarded -= OnRewarded;
        _service.VideoShowFailed -= OnShowFailed;
        _service.VideoOpened -= OnOpened;
        _service.VideoClosed -= OnClosed;
    }
}
