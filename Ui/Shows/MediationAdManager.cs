using Quarrymoor.Client.Configuration;
using Quarrymoor.Engine;
using Quarrymoor.Model.Definitions;
using Quarrymoor.World;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Ui.Shows;

/// <summary>Plays something short that is worth a reward. Whoever asks for it gives the reward.</summary>
public interface IAdManager
{
    void Init(AdManagerBehaviour adManagerBehaviour);
    bool IsRewardedVideoAvailable { get; }
    bool IsOfferWallAvailable { get; }
    void ShowRewardedVideo(string placement, Action<bool>? onRewarded, Action<string>? onFailed);

    /// <param name="onRewarded">it was watched to its end; false: there was none, and the reward is given all the same</param>
    /// <param name="onFailed">why there was none</param>
    void ShowRewardedVideo(VideoRewardDefinition videoRewardDefinition, Action<bool>? onRewarded, Action<string>? onFailed);
    void ShowOfferWall(string placement, Action<int>? onCredited, Action<string>? onFailed);
    void OnApplicationPause(bool pauseStatus);

    /// <summary>In the time of the backend.</summary>
    DateTime NextAdAvailable { get; }
}

/// <summary>The shows of the game: what they are worth is told to the service that has them, and what happens to whoever asked.</summary>
public sealed class MediationAdManager(PresentationContext context, IMediationService service) : IAdManager, IDisposable
{
    private MediationRewardedVideoAdapter? _video;
    private MediationOfferWallAdapter? _offerWall;
    private AdManagerBehaviour _behaviour = null!;

    /// <summary>Empty unless the build has one: then there is no service to tell it to.</summary>
    public static string AppKey => Host.Current.Get<AppConfig>().RuntimeData.AdAppKey;
    public bool IsRewardedVideoAvailable => service.IsRewardedVideoAvailable;
    public bool IsOfferWallAvailable => service.IsOfferWallAvailable;
    public DateTime NextAdAvailable => _video?.NextAdAvailable ?? DateTime.MinValue;

    public void Init(AdManagerBehaviour adManagerBehaviour)
    {
        Dispose();
        _behaviour = adManagerBehaviour;
        _video = new(context, service, adManagerBehaviour.AddCallbackToQueue);
        service.Init(AppKey, context.GameModelContext.PlayerModelReadOnly.PlayerId, "rewarded_video", "offer_wall");
        service.VideoOpened += Mute;
        service.OfferWallOpened += Mute;
        service.VideoClosed += Unmute;
        service.OfferWallClosed += Unmute;
        service.ImpressionSucceeded += SendImpression;
        Log.Debug("Ad mediation initialized", nameof(MediationAdManager));
    }

    public void ShowRewardedVideo(VideoRewardDefinition videoRewardDefinition, Action<bool>? onRewarded, Action<string>? onFailed) =>
        context.TrackingAuthorization.CheckTrackingAuthorization(() =>
            _video?.ShowRewardedVideo(videoRewardDefinition.Placement, onRewarded, onFailed, videoRewardDefinition.AllowedErrors)
        );

    public void ShowRewardedVideo(string placement, Action<bool>? onRewarded, Action<string>? onFailed) =>
        _video?.ShowRewardedVideo(placement, onRewarded, onFailed, null);

    public void ShowOfferWall(string placement, Action<int>? onCredited, Action<string>? onFailed)
    {
        _offerWall?.Dispose();
        _offerWall = new(
            placement,
            service,
            _behaviour.AddCallbackToQueue,
            (action, errorCode) => TrackOfferWallEvents(placement, action, errorCode),
            onCredited,
            onFailed
        );
        service.ShowOfferWall(placement);
    }

    /// <summary>Nothing is recorded about it yet.</summary>
    private static void TrackOfferWallEvents(string placement, string action, int errorCode) =>
        Log.Debug($"Offer wall '{placement}': {action} {errorCode}");

    public void OnApplicationPause(bool pauseStatus) => service.OnApplicationPause(pauseStatus);

    private void Mute() => _behaviour.AddCallbackToQueue(() => context.SoundManager?.SetAdOverlayMute(true));

    private void Unmute() => _behaviour.AddCallbackToQueue(() => context.SoundManager?.SetAdOverlayMute(false));

    private void SendImpression(Impression seen) =>
        _behaviour.AddCallbackToQueue(() =>
            context.GameModelContext.Analytics.SendAdImpression(seen.AdNetwork, seen.AdUnit, seen.InstanceName, seen.Revenue)
        );

    public void Dispose()
    {
        _video?.Dispose();
        _offerWall?.Dispose();
        service.VideoOpened -= Mute;
        service.OfferWallOpened -= Mute;
        service.VideoClosed -= Unmute;
        service.OfferWallClosed -= Unmute;
        service.ImpressionSucceeded -= SendImpression;
    }
}

public static class ShowContext
{
    extension(PresentationContext context)
    {
        public IAdManager AdManager =>
            context.Find<IAdManager>() ?? context.Add<IAdManager>(new MediationAdManager(context, new ShadowPlays(context)));
    }
}
