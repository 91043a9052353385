using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Actors;

namespace Quarrymoor.World.Popups;

/// <summary>
/// Popups that the game opens by itself wait here, the most important first, until they cut into nothing: the player has looked on for a
/// while, a talk is over, or they leave. When one has opened, another follows at once; the others have a moment of their own later. What
/// is won by the way, such as a new level, stops nobody: it comes along with the next one, or when they leave.
/// </summary>
public sealed class PopupQueueBehaviour : ThornEngineBehavior<PresentationContext>
{
    public const int LocationCompletionPopupPriority = 1,
        LevelUpPopupPriority = 2,
        SpecialOfferPopupPriority = 3;

    /// <summary>Seconds without a tap and without anything that moves; after a talk, those in which its script would go on.</summary>
    private const float Calm = 5,
        AfterTalk = .25f;

    /// <summary>Popups in one moment: nobody reads a third one.</summary>
    private const int Most = 2;

    /// <summary>Seconds in which a banner is read.</summary>
    private const float Notice = 3;

    private readonly record struct Waiting(int Priority, Action Open, bool ComesAlong, float Looks);

    private readonly List<Waiting> _popupQueue = [];
    private float _calm,
        _wanted = Calm;
    private int _opened;

    /// <summary>The player has asked for it, whatever moves meanwhile.</summary>
    private bool _isAsked;
    private Action? _leave;

    private static PopupQueueBehaviour? Current => Host.Current.Get<HostQueue>().Queue;

    protected override void OnCreate() => Host.Get<HostQueue>().Queue = this;

    /// <summary>Equal priorities keep their order.</summary>
    /// <param name="comesAlong">in a place it waits for company, or for the way out</param>
    /// <param name="looks">so many seconds more the player may look around first</param>
    public static void Enqueue(Action action, int priority, bool comesAlong = false, float looks = 0)
    {
        var queue = Current!._popupQueue;
        int at = queue.FindIndex(r => r.Priority > priority);
        queue.Insert(at < 0 ? queue.Count : at, new(priority, action, comesAlong, looks));
    }

    // ---- questions

    public static bool IsSafeToOpenPopup() => !Context.PopupManager.IsAnyVisibleInstance() && IsInterfaceFree;

    private static bool IsInterfaceFree => Context.IngameManager.IsUIVisible() && !Context.IngameManager.IsLockUI;

    /// <summary>What is on its way out covers nothing any more.</summary>
    private static bool IsFree => IsInterfaceFree && Context.PopupManager.GetVisibleInstances().TrueForAll(static p => p.IsClosing);

    /// <summary>Something opens as soon as nobody is busy.</summary>
    public static bool IsAnyDue => Current is { } queue && queue.IsDue;

    private bool IsDue =>
        _popupQueue.Count > 0
        && (_wanted == 0 || Context.ScreenManager.ActiveScreen != ScreenEnum.InGame || _popupQueue.Exists(static w => !w.ComesAlong));

    /// <summary>Something that the player has won, or that somebody gives them.</summary>
    public static bool IsRewardWaiting => Current is { _popupQueue: [{ Priority: < SpecialOfferPopupPriority }, ..] };

    /// <summary>Asked in each frame: it takes nothing from the heap.</summary>
    public static bool IsWaiting(int priority)
    {
        if (Current is { } queue)
            foreach (var waiting in queue._popupQueue)
                if (waiting.Priority == priority)
                    return true;
        return false;
    }

    /// <summary>What is shown now will be seen: nothing covers it, nor is about to.</summary>
    public static bool IsCalm() => IsSafeToOpenPopup() && (!IsAnyDue || Current!._calm + Notice < Current._wanted + Current.NextLooks);

    /// <summary>Something that the player should see before anything covers it, such as finds on their way to the bag.</summary>
    public static void WaitsFor(Func<bool> isBusy) => Host.Current.Get<HostQueue>().IsBusy = isBusy;

    // ---- moments

    /// <summary>Whoever has listened to the end does nothing else yet.</summary>
    public static void OpenAfterTalk()
    {
        Current?.Begin(AfterTalk);
    }

    /// <returns>whether there is a reward to open</returns>
    public static bool OpenNow()
    {
        if (!IsRewardWaiting)
            return false;
        Current!.Begin(0);
        Current._isAsked = true;
        return true;
    }

    /// <summary>Rewards are taken where they were won: whoever leaves goes on after that. A lesson leads on by itself.</summary>
    public static void Leave(Action go)
    {
        if (IsFree && OpenNow())
            Current!._leave = go;
        else
            go();
    }

    protected override void Update()
    {
        bool isEmpty = !IsDue && _leave == null;
        if ((isEmpty && _wanted == 0 || _leave == null && Host.Get<InputState>().Pressed()) && !Context.PopupManager.IsAnyVisibleInstance())
            Begin(Calm);
        if (isEmpty)
            _calm = 0;
        else if (_isAsked || _leave != null ? IsFree : IsCalmFor(_wanted + NextLooks))
            GoOn();
    }

    private float NextLooks => _popupQueue is [var next, ..] ? next.Looks : 0;

    private bool IsCalmFor(float seconds)
    {
        bool isBusy = IsAnybodyBusy();
        _calm = isBusy ? 0 : _calm + Host.Clock.Delta;
        return !isBusy && _calm >= seconds;
    }

    /// <summary>Another moment, in which something may open after so much calm.</summary>
    private void Begin(float wanted) => (_wanted, _opened, _isAsked) = (wanted, 0, false);

    private void GoOn()
    {
        if (_opened == Most || _leave != null && !IsRewardWaiting)
        {
            var leave = _leave;
            _leave = null;
            Begin(Calm);
            leave?.Invoke();
            return;
        }
        var next = _popupQueue[0];
        _popupQueue.RemoveAt(0);
        (_wanted, _isAsked) = (0, false);
        _opened++;
        next.Open();
    }

    private bool IsAnybodyBusy()
    {
        var queues = Context.LocationInitializerManagerBehaviour?.QueueManager;
        return Host.Get<InputState>().Held()
            || !IsFree
            || queues?.AggregateAwaitedActions().Exists(static a => !a.IsSkippable()) == true
            // after a talk one only turns round
            || _wanted == Calm
                && (
                    queues?.PlayerActionQueue.IsEmpty() == false
                    || Host.Get<HostQueue>().IsBusy?.Invoke() == true
                    || Context.MarkerManager.GetMarkers<SpeechBubbleMarkerBehaviour>().Exists(static b => b.IsSpeaking)
                );
    }

    private sealed class HostQueue : IHostPart
    {
        public PopupQueueBehaviour? Queue;
        public Func<bool>? IsBusy;

        public void Attach(Host host) { }
    }
}
