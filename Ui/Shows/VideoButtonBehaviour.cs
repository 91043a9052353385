using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Model.Definitions;
using Quarrymoor.World;
using Quarrymoor.World.Interface;
using Quarrymoor.World.Interface.Kit;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Ui.Shows;

/// <summary>The button that pays with a show. It waits, and says how long, while there is none.</summary>
public sealed class VideoButtonBehaviour : ThornEngineBehavior<PresentationContext>
{
    public enum ButtonType
    {
        WatchForReward,
        DoubleReward,
    }

    private DateTime _availableFrom;
    private VideoRewardDefinition? _definition;
    private Action<DateTime>? _onRewardClaimed,
        _showRewardedVideoAction,
        _rewardedVideoFailedAction;

    public Button VideoRewardButton { get; set; } = null!;
    public GraphController AnimGraph { get; set; } = null!;

    /// <summary>What it says in each of its uses, while it can be used.</summary>
    public string WatchKey { get; set; } = "";
    public string DoubleKey { get; set; } = "DOUBLE_IT";

    /// <summary>Asked at the tap: the text that says why a show would be for nothing by now, if it would.</summary>
    public Func<string?>? WhyNot { get; set; }
    private ButtonType Type { get; set; }

    /// <param name="onRewardClaimed">gets the time of the tap</param>
    public void Init(ButtonType buttonType, VideoRewardType videoRewardType, DateTime availableFrom, Action<DateTime> onRewardClaimed)
    {
        Type = buttonType;
        _availableFrom = availableFrom;
        _onRewardClaimed = onRewardClaimed;
        _definition = Context.GameModelContext.Definitions.GetVideoRewardDefinition(videoRewardType);
        Object.Active = true;
        if (_definition is { Placement: not "" })
            UpdateTimeState();
        else
        {
            Log.Error($"Invalid video reward definition for video reward type: {videoRewardType}");
            Show(Words);
            (_definition, VideoRewardButton.Interactable) = (null, false);
        }
    }

    /// <summary>Hears when a show begins, with the time of the tap. It stays over the next <see cref="Init"/>.</summary>
    public void SetOnShowRewardedVideo(Action<DateTime>? action) => _showRewardedVideoAction = action;

    /// <summary>The same for one that failed.</summary>
    public void SetOnRewardedVideoFailed(Action<DateTime>? action) => _rewardedVideoFailedAction = action;

    private Words Words => Type == ButtonType.DoubleReward ? DoubleKey : WatchKey;

    private void Show(Words words) => VideoRewardButton.Says(words);

    public void UpdateTimeState()
    {
        if (_definition == null)
            return;
        var (now, next) = (Context.ServerTime, Context.AdManager.NextAdAvailable);
        bool isReady = _availableFrom < now && next < now;
        VideoRewardButton.Interactable = isReady;
        Show(isReady ? Words : Words.Literal(((_availableFrom > next ? _availableFrom : next) - now).FormatTime()));
    }

    protected override void OnEnable() => AnimGraph.Run("DoubleIconAnimationInput", Transform);

    protected override void OnDisable() => AnimGraph.Stop();

    protected override void Update()
    {
        if (Client.Framework.UpdateState.LowPriorityPrimeUpdate)
            UpdateTimeState();
    }

    internal void OnVideoButtonClicked()
    {
        if (_definition == null)
            return;
        if (WhyNot?.Invoke() is { } why)
        {
            FloatingNotificationTextProvider.ShowText(why, 3);
            Object.Active = false;
            return;
        }
        VideoRewardButton.Interactable = false;
        var (clickTime, claim) = (Context.ServerTime, _onRewardClaimed); // the button may serve something else by then
        _showRewardedVideoAction?.Invoke(clickTime);
        Context.AdManager.ShowRewardedVideo(
            _definition,
            adShowed =>
            {
                if (!adShowed)
                    FloatingNotificationTextProvider.ShowText("GUI035", 3);
                claim?.Invoke(clickTime);
            },
            message =>
            {
                _rewardedVideoFailedAction?.Invoke(clickTime);
                FloatingNotificationTextProvider.ShowText("GUI036", 3);
                Log.Error(message, "VideoReward");
            }
        );
    }
}

public static class VideoPieces
{
    /// <param name="isOffer">it stands below what leads on, and looks like a ticket</param>
    public static VideoButtonBehaviour VideoButton(this UiBuilder ui, in Place place, string watchKey, bool isOffer = false)
    {
        VideoButtonBehaviour video = null!;
        void Click() => video.OnVideoButtonClicked();
        var button = isOffer ? ui.Ticket(watchKey, place, Click, "icons/show") : ui.Brass(watchKey, place, Click, "icons/show");
        var graph = button.Object.Add<GraphController>(static g => g.Address = "Animations/VideoButton");
        return video = button.Object.Add<VideoButtonBehaviour>(v =>
            (v.VideoRewardButton, v.WatchKey, v.AnimGraph) = (button, watchKey, graph)
        );
    }
}
