using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;

namespace Quarrymoor.World.Popups;

/// <summary>Popups that the game opens by itself wait here until nothing else is going on, the most important first.</summary>
public sealed class PopupQueueBehaviour : ThornEngineBehavior<PresentationContext>
{
    public const int LocationCompletionPopupPriority = 1, LevelUpPopupPriority = 2, SpecialOfferPopupPriority = 3;

    private const float LONGEST_WAIT = 3, StillHand = .6f;

    private readonly List<(int Priority, Action Action)> _popupQueue = [];
    private double? _waitsSince;
    private float _sinceTap = StillHand, _waitsForHand;

    protected override void OnCreate() => Host.Get<HostQueue>().Queue = this;

    /// <summary>Equal priorities keep their order.</summary>
    public static void Enqueue(Action action, int priority)
    {
        var queue = Host.Current.Get<HostQueue>().Queue!._popupQueue;
        int at = queue.FindIndex(r => r.Priority > priority);
        queue.Insert(at < 0 ? queue.Count : at, (priority, action));
    }

    public static bool IsSafeToOpenPopup() =>
        !Context.PopupManager.IsAnyVisibleInstance() && Context.IngameManager.IsUIVisible() && !Context.IngameManager.IsLockUI;

    /// <summary>Some popup is about to open.</summary>
    public static bool IsAnyWaiting => Host.Current.Get<HostQueue>().Queue is { _popupQueue.Count: > 0 };

    /// <summary>What is shown now will be seen: nothing covers it, nor is about to.</summary>
    public static bool IsCalm() => !IsAnyWaiting && IsSafeToOpenPopup();

    /// <summary>Something that the player should see before anything covers it, such as finds on their way to the bag.</summary>
    public static void WaitsFor(Func<bool> isBusy) => Host.Current.Get<HostQueue>().IsBusy = isBusy;

    private bool IsBusy()
    {
        if (Host.Get<HostQueue>().IsBusy?.Invoke() != true) _waitsSince = null;
        else return Host.Clock.Time - (_waitsSince ??= Host.Clock.Time) < LONGEST_WAIT;
        return false;
    }

    /// <summary>Whoever taps one thing after the other would tap into the popup, and perhaps begin a show.</summary>
    private bool IsHandBusy()
    {
        _sinceTap = Host.Get<InputState>().Held() ? 0 : _sinceTap + Host.Clock.Delta;
        _waitsForHand = _popupQueue.Count > 0 && _sinceTap < StillHand ? _waitsForHand + Host.Clock.Delta : 0;
        return _waitsForHand is > 0 and < LONGEST_WAIT;
    }

    protected override void Update()
    {
        if (IsHandBusy() || _popupQueue.Count == 0 || !UpdateState.LowPriorityPrimeUpdate || !IsSafeToOpenPopup() || IsBusy()) return;
        var (_, action) = _popupQueue[0];
        _popupQueue.RemoveAt(0);
        action();
    }

    private sealed class HostQueue : IHostPart
    {
        public PopupQueueBehaviour? Queue;
        public Func<bool>? IsBusy;
        public void Attach(Host host) { }
    }
}
