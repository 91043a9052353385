/*
 * Defines how rewarded videos and an offer wall are asked for, and implements it with plays shown
 * in a popup. A caller subscribes first and then calls a Show method, since the outcome comes
 * through events and not as a return value. The placement that goes in comes back with
 * VideoRewarded.
 */
using Quarrymoor.World;

namespace Quarrymoor.Ui.Shows;

public readonly record struct MediationError(int Code, string Description);

public readonly record struct Impression(string AdNetwork, string AdUnit, string InstanceName, double? Revenue);

/// <summary>Whoever has shows to offer. Its events may come from any thread.</summary>
public interface IMediationService
{
    bool IsRewardedVideoAvailable { get; }
    bool IsOfferWallAvailable { get; }

    event Action<bool>? VideoAvailabilityChanged;
    event Action<string>? VideoRewarded;
    event Action<MediationError>? VideoShowFailed;
    event Action? VideoOpened,
        VideoClosed;
    event Action<IReadOnlyDictionary<string, object>>? OfferWallCredited;
    event Action<MediationError>? OfferWallShowFailed;
    event Action? OfferWallOpened,
        OfferWallClosed;
    event Action<Impression>? ImpressionSucceeded;

    void Init(string appKey, string userId, params IReadOnlyList<string> adUnits);
    void ShowRewardedVideo(string placement);
    void ShowOfferWall(string placement);
    void OnApplicationPause(bool pauseStatus);
}

/// <summary>
/// The game has no advertising: Pell gives a shadow play. Who leaves before its end gets nothing, and may come again at once.
/// </summary>
public sealed class ShadowPlays(PresentationContext context) : IMediationService
{
    public bool IsRewardedVideoAvailable => true;
    public bool IsOfferWallAvailable => false;

    public event Action<bool>? VideoAvailabilityChanged;
    public event Action<string>? VideoRewarded;
    public event Action? VideoOpened,
        VideoClosed;
    public event Action<MediationError>? OfferWallShowFailed;

    // what never happens on a desktop
    public event Action<MediationError>? VideoShowFailed
    {
        // The interface demands the event, but nothing here raises it, so handlers are not stored.
        add { }
        remove { }
    }
    public event Action<IReadOnlyDictionary<string, object>>? OfferWallCredited
    {
        add { }
        remove { }
    }
    public event Action? OfferWallOpened
    {
        add { }
        remove { }
    }
    public event Action? OfferWallClosed
    {
        add { }
        remove { }
    }
    public event Action<Impression>? ImpressionSucceeded
    {
        add { }
        remove { }
    }

    public void Init(string appKey, string userId, params IReadOnlyList<string> adUnits) { }

    public void OnApplicationPause(bool pauseStatus) { }

    /// <summary>
    /// The failure is raised inside the call and on the caller's thread, so a listener that
    /// subscribes afterwards misses it.
    /// </summary>
    public void ShowOfferWall(string placement) => OfferWallShowFailed?.Invoke(new(0, "There is no offer wall here."));

    public void ShowRewardedVideo(string placement)
    {
        context.PopupManager.Open(
            new ShadowPlay(isWhole =>
            {
                // The reward goes out before the closing, so a listener that settles things on
                // VideoClosed already knows of it. A whole play gives VideoRewarded, then
                // VideoClosed. One that was left gives VideoClosed, then VideoAvailabilityChanged
                // with true, and no failure event.
                if (isWhole)
                    VideoRewarded?.Invoke(placement);
                VideoClosed?.Invoke();
                if (!isWhole)
                    VideoAvailabilityChanged?.Invoke(true);
            })
        );
        // Raised once Open has returned, so the popup has been asked for before listeners hear of
        // it.
        VideoOpened?.Invoke();
    }
}
