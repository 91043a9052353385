using Quarrymoor.Client.Tracking;
using Quarrymoor.Model.Definitions;
using Quarrymoor.World;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Ui.Shows;

/// <summary>Plays something short that is worth a reward. Whoever asks for it gives the reward.</summary>
public interface IAdManager
{
    /// <summary>In the time of the backend.</summary>
    DateTime NextAdAvailable { get; }

    /// <param name="onRewarded">it was watched to its end; false: there was none, and the reward is given all the same</param>
    /// <param name="onFailed">why there was none</param>
    void ShowRewardedVideo(VideoRewardDefinition videoRewardDefinition, Action<bool> onRewarded, Action<string>? onFailed);
}

/// <summary>The game has no advertising: Pell gives a shadow play. Who leaves before its end gets nothing, and may come again.</summary>
public sealed class ShowManager(PresentationContext context) : IAdManager
{
    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(30);

    public DateTime NextAdAvailable { get; private set; } = DateTime.MinValue;

    public void ShowRewardedVideo(VideoRewardDefinition videoRewardDefinition, Action<bool> onRewarded, Action<string>? onFailed)
    {
        string placement = videoRewardDefinition.Placement;
        if (NextAdAvailable > context.ServerTime)
        {
            onFailed?.Invoke("Too soon!");
            return;
        }
        NextAdAvailable = context.ServerTime + Pause;
        Track(placement, "Requested");
        context.PopupManager.Open(new ShadowPlay(isWhole =>
        {
            if (isWhole) Track(placement, "Rewarded");
            Track(placement, "Closed");
            if (isWhole) onRewarded(true);
            else NextAdAvailable = DateTime.MinValue;
        }));
        Track(placement, "Opened");
    }

    private void Track(string placement, string action)
    {
        if (placement == "") Log.Error($"Placement is empty! Not sending event. action={action} errorCode=0");
        else context.MainContext.EventTracking.Send(new VideoAdStateEvent(placement, action, 0));
    }
}

public static class ShowContext
{
    extension(PresentationContext context)
    {
        public IAdManager AdManager => context.Find<IAdManager>() ?? context.Add<IAdManager>(new ShowManager(context));
    }
}
