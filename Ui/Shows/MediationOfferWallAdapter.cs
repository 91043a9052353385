/*
 * Turns the events of one offer wall into callbacks for whoever asked for it. The constructor
 * reports "Requested" at once and subscribes to four events of the service; each later event is
 * handed to _enqueueAction, which decides where and when the callbacks run. A credit or a failure
 * queues its result and then unsubscribes through Dispose, while opening and closing only report.
 */
using System.Globalization;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Ui.Shows;

/// <summary>One visit to a wall of offers. It credits or fails once, and then hears nothing more.</summary>
public sealed class MediationOfferWallAdapter : IDisposable
{
    public delegate void Invoker(Action callback);

    private readonly string _placement;
    private readonly IMediationService _service;
    private readonly Invoker _enqueueAction;
    private readonly Action<string, int>? _onEventReceived;
    private readonly Action<int>? _onCredited;
    private readonly Action<string>? _onFailed;

    public MediationOfferWallAdapter(
        string placement,
        IMediationService service,
        Invoker enqueueAction,
        Action<string, int>? onEventReceived,
        Action<int>? onCredited,
        Action<string>? onFailed
    )
    {
        _placement = placement;
        _service = service;
        _enqueueAction = enqueueAction;
        _onEventReceived = onEventReceived;
        _onCredited = onCredited;
        _onFailed = onFailed;
        _onEventReceived?.Invoke("Requested", 0);
        service.OfferWallCredited += OnCredited;
        service.OfferWallShowFailed += OnShowFailed;
        service.OfferWallOpened += OnOpened;
        service.OfferWallClosed += OnClosed;
    }

    private void OnCredited(IReadOnlyDictionary<string, object> credited)
    {
        // Read before queueing, so the action carries a plain number, and a payload without this
        // key throws here with nothing queued.
        int credits = Convert.ToInt32(credited["credits"], CultureInfo.InvariantCulture);
        _enqueueAction(() =>
        {
            _onEventReceived?.Invoke("Rewarded", 0);
            _onCredited?.Invoke(credits);
            Log.Debug($"Offer wall '{_placement}' credits received: {credits}");
        });
        // What was queued above still runs, for it holds on to this object; a closing that comes
        // after the credit is no longer reported.
        Dispose();
    }

    private void OnShowFailed(MediationError error)
    {
        _enqueueAction(() =>
        {
            _onEventReceived?.Invoke("Failed", error.Code);
            _onFailed?.Invoke(error.Description);
            Log.Warning($"Offer wall '{_placement}' failed: {error.Description} code: {error.Code}");
        });
        Dispose();
    }

    private void OnOpened() => _enqueueAction(() => _onEventReceived?.Invoke("Opened", 0));

    private void OnClosed() => _enqueueAction(() => _onEventReceived?.Invoke("Closed", 0));

    /// <summary>
    /// Removing a handler that is already gone does nothing, so this may be called again after a
    /// credit or a failure.
    /// </summary>
    public void Dispose()
    {
        _service.OfferWallCredited -= OnCredited;
        _service.OfferWallShowFailed -= OnShowFailed;
        _service.OfferWallOpened -= OnOpened;
        _service.OfferWallClosed -= OnClosed;
    }
}
