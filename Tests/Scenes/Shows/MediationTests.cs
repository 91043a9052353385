/*
 * Drives a MediationAdManager inside a running game with a scripted service behind it, and
 * collects what its callbacks say. Ask makes the requests, the methods of Service raise the
 * events, and rewards and refusals alike end up in _heard. What follows from a service event is
 * told only when the game runs on, so Heard advances it by a tenth of a second before joining the
 * list. Reading _heard directly shows just what was said at once.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Shows;
using Xunit;

namespace Quarrymoor.Scenes.Shows;

/// <summary>What happens to whoever asks for a show, however the service behaves.</summary>
public sealed class MediationTests : IDisposable
{
    /// <summary>A service that does what the test says.</summary>
    private sealed class Service : IMediationService
    {
        public bool IsRewardedVideoAvailable { get; set; } = true;
        public bool IsOfferWallAvailable => true;
        public event Action<bool>? VideoAvailabilityChanged;
        public event Action<string>? VideoRewarded;
        public event Action<MediationError>? VideoShowFailed,
            OfferWallShowFailed;
        public event Action? VideoOpened,
            VideoClosed,
            OfferWallOpened,
            OfferWallClosed;
        public event Action<IReadOnlyDictionary<string, object>>? OfferWallCredited;
        public event Action<Impression>? ImpressionSucceeded;

        public void Init(string appKey, string userId, params IReadOnlyList<string> adUnits) { }

        public void ShowRewardedVideo(string placement) => VideoOpened?.Invoke();

        public void ShowOfferWall(string placement) => OfferWallOpened?.Invoke();

        public void OnApplicationPause(bool pauseStatus) { }

        /// <summary>
        /// A whole show differs from a short one only in the reward, which is raised before the
        /// closing; the impression comes last in both.
        /// </summary>
        public void EndVideo(bool isWhole)
        {
            if (isWhole)
                VideoRewarded?.Invoke("there");
            VideoClosed?.Invoke();
            ImpressionSucceeded?.Invoke(new("nobody", "rewarded_video", "there", null));
        }

        public void FailVideo(int code) => VideoShowFailed?.Invoke(new(code, "broken"));

        public void Offer() => VideoAvailabilityChanged?.Invoke(true);

        public void Credit(int credits) => OfferWallCredited?.Invoke(new Dictionary<string, object> { ["credits"] = credits });

        public void FailWall()
        {
            OfferWallShowFailed?.Invoke(new(3, "broken"));
            OfferWallClosed?.Invoke();
        }
    }

    private readonly Playing _game = new();
    private readonly Service _service = new();
    private readonly MediationAdManager _manager;
    private readonly List<string> _heard = [];

    /// <summary>
    /// The manager is built on the presentation of a game already entered, then given the one
    /// AdManagerBehaviour in the scene; Single throws if there are none or several.
    /// </summary>
    public MediationTests()
    {
        _game.Enter();
        _manager = new(_game.Presentation, _service);
        _manager.Init(_game.Host.Root.AllBelow<AdManagerBehaviour>().Single());
    }

    public void Dispose()
    {
        _manager.Dispose();
        _game.Dispose();
    }

    /// <summary>
    /// Asks twice in a row, so the second request meets a first one still pending and adds "Too
    /// soon!" to the list.
    /// </summary>
    private void Ask(int allowed = 0)
    {
        var show = new VideoRewardDefinition { Placement = "there", AllowedErrorsRaw = $"{allowed}" };
        for (int i = 0; i < 2; i++)
            _manager.ShowRewardedVideo(show, shown => _heard.Add($"rewarded {shown}"), _heard.Add);
    }

    private string Heard()
    {
        _game.Run.Run(.1);
        return string.Join(", ", _heard);
    }

    /// <summary>The second request comes at once, and is told so.</summary>
    [Fact]
    public void AWholeShowIsPaidOnceAndAShortOneNot()
    {
        Ask();
        _service.EndVideo(isWhole: true);
        Assert.Equal("Too soon!", string.Join(", ", _heard)); // what the service says waits for the next frame
        Assert.Equal("Too soon!, rewarded True", Heard());
        _heard.Clear();
        _service.Offer();
        Ask();
        _service.EndVideo(isWhole: false);
        // Asking again has put another "Too soon!" in the list, hence only the absence of a reward
        // is checked.
        Assert.DoesNotContain("rewarded", Heard());
    }

    /// <summary>
    /// With no video to show, 5000 allowed turns the refusal into a reward callback with False.
    /// Error 7 does the same when 7 is allowed, while with 8 allowed its message is passed on.
    /// </summary>
    [Theory]
    [InlineData(false, 0, "Too soon!, Not available yet!")]
    [InlineData(false, 5000, "Too soon!, rewarded False")]
    [InlineData(true, 7, "Too soon!, rewarded False")]
    [InlineData(true, 8, "Too soon!, broken")]
    public void SomeFailuresArePaidAllTheSame(bool isAvailable, int allowed, string heard)
    {
        _service.IsRewardedVideoAvailable = isAvailable;
        Ask(allowed);
        if (isAvailable)
            _service.FailVideo(7);
        Assert.Equal(heard, Heard());
    }

    /// <summary>
    /// 5 is credited and 6, in the same visit, is dropped. The second visit fails and closes before
    /// 7 arrives, so only its message follows.
    /// </summary>
    [Fact]
    public void AWallOfOffersCreditsOnceAVisit()
    {
        _manager.ShowOfferWall("there", credits => _heard.Add($"{credits}"), _heard.Add);
        _service.Credit(5);
        _service.Credit(6);
        _manager.ShowOfferWall("there", credits => _heard.Add($"{credits}"), _heard.Add);
        _service.FailWall();
        _service.Credit(7);
        Assert.Equal("5, broken", Heard());
    }
}
