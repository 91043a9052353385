using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Actors;

namespace Quarrymoor.World.Popups;

/// <summary>When a popup may open that nobody has asked for. With another reward each reward may come, if there is room.</summary>
public enum PopupMoment
{
    /// <summary>As soon as nobody is busy.</summary>
    Calm,

    /// <summary>When the player leaves, in the camp and at the map.</summary>
    WayOut,

    /// <summary>As soon as the game is there; once the player has begun to play, on the way out.</summary>
    Welcome,

    /// <summary>Never alone. Where there is no room for it, and on the way out, it is given without a popup.</summary>
    Company,
}

/// <summary>
/// Popups that the game opens by itself wait here, the most important first, until they cut into nothing: the player has looked on for a
/// while, a talk is over, or they leave. When one has opened, another follows at once; the others have a moment of their own later.
/// </summary>
public sealed class PopupQueueBehaviour : ThornEngineBehavior<PresentationContext>
{
    public const int LocationCompletionPopupPriority = 1,
        LevelUpPopupPriority = 2,
        SpecialOfferPopupPriority = 3;

    /// <summary>Seconds without a tap and without anything that moves; after a talk, a breath for what was said.</summary>
    private const float Calm = 5,
        AfterTalk = .8f;

    /// <summary>Popups in one moment: nobody reads a third one.</summary>
    private const int Most = 2;

    private const int Never = 3;

    /// <summary>Seconds in which a banner is read.</summary>
    private const float Notice = 3;

    private const double JustNow = 200;

    /// <summary>Seconds in which the curtain opens.</summary>
    private const float Curtain = 1;

    private readonly record struct Waiting(int Priority, Action Open, PopupMoment Moment, Action? GiveInPassing, float Looks, float Longest)
    {
        public bool IsReward => Priority < SpecialOfferPopupPriority;
    }

    private readonly List<Waiting> _popupQueue = [];
    private float _calm,
        _wanted = Calm;
    private int _opened;
    private bool _hasReward;
    private double _lastReward = double.NegativeInfinity;

    /// <summary>The player has asked for it, whatever moves meanwhile.</summary>
    private bool _isAsked;
    private Action? _leave;

    private static PopupQueueBehaviour? Current => Host.Current.Get<HostQueue>().Queue;

    protected override void OnCreate() => Host.Get<HostQueue>().Queue = this;

    /// <summary>Equal priorities keep their order.</summary>
    /// <param name="giveInPassing">gives without a popup what it would have given</param>
    /// <param name="looks">so many seconds more the player may look around first</param>
    /// <param name="longest">after so many calm seconds it comes</param>
    public static void Enqueue(
        Action action,
        int priority,
        PopupMoment moment = PopupMoment.Calm,
        Action? giveInPassing = null,
        float looks = 0,
        float longest = Calm
    )
    {
        var queue = Current!._popupQueue;
        int at = queue.FindIndex(r => r.Priority > priority);
        queue.Insert(at < 0 ? queue.Count : at, new(priority, action, moment, giveInPassing, looks, longest));
    }

    // ---- questions

    public static bool IsSafeToOpenPopup() => !Context.PopupManager.IsAnyVisibleInstance() && IsInterfaceFree;

    private static bool IsInterfaceFree => Context.IngameManager.IsUIVisible() && !Context.IngameManager.IsLockUI;

    /// <summary>What is on its way out covers nothing any more.</summary>
    private static bool IsFree => IsInterfaceFree && Context.PopupManager.GetVisibleInstances().TrueForAll(static p => p.IsClosing);

    /// <summary>Something opens as soon as nobody is busy.</summary>
    public static bool IsAnyDue => Current is { } queue && queue.FindNext() >= 0;

    /// <summary>What has its moment now: the thanks that somebody waits for, then those that come along, then whatever else there is.</summary>
    /// <returns>its place in the queue, or -1</returns>
    private int FindNext()
    {
        var (next, first) = (-1, Never);
        for (int i = 0; i < _popupQueue.Count; i++)
        {
            int turn = TurnOf(_popupQueue[i]);
            if (turn < first)
                (next, first) = (i, turn);
        }
        return next;
    }

    private int TurnOf(in Waiting waiting)
    {
        bool comes = IsDue(waiting.Moment) || waiting.IsReward && (_hasReward || _isAsked);
        if (!comes)
            return Never;
        return !waiting.IsReward ? 2
            : waiting.Moment is PopupMoment.Calm or PopupMoment.WayOut ? 0
            : 1;
    }

    private bool IsDue(PopupMoment moment)
    {
        bool isBetweenPlaces = _leave != null || Context.ScreenManager.ActiveScreen != ScreenEnum.InGame;
        return moment switch
        {
            PopupMoment.Calm => true,
            PopupMoment.WayOut => isBetweenPlaces,
            PopupMoment.Welcome => isBetweenPlaces || !Host.Get<HostQueue>().HasBegun,
            _ => false,
        };
    }

    private bool IsRewardNext => FindNext() is >= 0 and var next && _popupQueue[next].IsReward;

    /// <summary>Something that the player has won, or that somebody gives them.</summary>
    public static bool IsRewardWaiting => Current is { _popupQueue: [{ Priority: < SpecialOfferPopupPriority }, ..] };

    public static bool WasRewardJustNow => Current is { } queue && queue.Host.Clock.RealTime - queue._lastReward < JustNow;

    /// <summary>Something was given without a popup.</summary>
    public static void CountAsReward()
    {
        if (Current is { } queue)
            queue._lastReward = queue.Host.Clock.RealTime;
    }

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

    /// <summary>Thanks are taken where they were earned: whoever leaves goes on after that. A lesson leads on by itself.</summary>
    public static void Leave(Action go)
    {
        if (Current is { } queue)
        {
            queue._leave = go;
            if (IsFree && queue.IsRewardNext)
            {
                queue.Begin(0);
                return;
            }
            queue._leave = null;
            GiveInPassing();
        }
        go();
    }

    /// <summary>What needs no popup is given without one.</summary>
    public static void GiveInPassing()
    {
        if (Current is not { _popupQueue: var queue })
            return;
        var given = queue.FindAll(static w => w.GiveInPassing != null);
        queue.RemoveAll(static w => w.GiveInPassing != null);
        foreach (var waiting in given)
            waiting.GiveInPassing!();
    }

    protected override void Update()
    {
        Host.Get<HostQueue>().HasBegun |= Host.Get<InputState>().Pressed() && IsSafeToOpenPopup();
        bool isEmpty = _leave == null && FindNext() < 0;
        if (
            (isEmpty && _wanted == 0 || _leave == null && !_isAsked && Host.Get<InputState>().Pressed())
            && !Context.PopupManager.IsAnyVisibleInstance()
        )
            Begin(Calm);
        if (isEmpty)
            _calm = 0;
        else if (_isAsked || _leave != null ? IsFree : IsCalmFor(_wanted + NextLooks))
            GoOn();
    }

    private float NextLooks =>
        FindNext() is not (>= 0 and var next) ? 0
        : _popupQueue[next].Moment == PopupMoment.Welcome && !Host.Get<HostQueue>().HasBegun ? Curtain - _wanted
        : _popupQueue[next].Looks + MathF.Min(0, _popupQueue[next].Longest - _wanted);

    private bool IsCalmFor(float seconds)
    {
        bool isBusy = IsAnybodyBusy();
        _calm = isBusy ? 0 : _calm + Host.Clock.Delta;
        return !isBusy && _calm >= seconds;
    }

    /// <summary>Another moment, in which something may open after so much calm.</summary>
    private void Begin(float wanted)
    {
        (_wanted, _opened) = (wanted, 0);
        _isAsked = _hasReward = false;
    }

    private void GoOn()
    {
        if (_opened == Most || _leave != null && !IsRewardNext)
        {
            var leave = _leave;
            _leave = null;
            Begin(Calm);
            GiveInPassing();
            leave?.Invoke();
            return;
        }
        int at = FindNext();
        var next = _popupQueue[at];
        _popupQueue.RemoveAt(at);
        (_wanted, _isAsked) = (0, false);
        _opened++;
        if (next.IsReward)
            (_hasReward, _lastReward) = (true, Host.Clock.RealTime);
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
        public bool HasBegun;

        public void Attach(Host host) { }
    }
}
