using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;

namespace Quarrymoor.World.Popups;

/// <summary>Popups that the game opens by itself wait here until nothing else is going on, the most important first.</summary>
public sealed class PopupQueueBehaviour : ThornEngineBehavior<PresentationContext>
{
    public const int LocationCompletionPopupPriority = 1, LevelUpPopupPriority = 2, SpecialOfferPopupPriority = 3;

    private readonly List<(int Priority, Action Action)> _popupQueue = [];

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

    protected override void Update()
    {
        if (_popupQueue.Count == 0 || !UpdateState.LowPriorityPrimeUpdate || !IsSafeToOpenPopup()) return;
        var (_, action) = _popupQueue[0];
        _popupQueue.RemoveAt(0);
        action();
    }

    private sealed class HostQueue : IHostPart
    {
        public PopupQueueBehaviour? Queue;
        public void Attach(Host host) { }
    }
}
