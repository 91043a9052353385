using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Actions;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Location.Actors;

namespace Quarrymoor.World.Popups;

/// <summary>
/// Popups that the game opens by itself wait here, the most important first. What is for the player comes as soon as the deed is done, all
/// that it has set going was seen, and nobody taps; an offer waits until it cuts into nothing: the player has looked on for a while. What
/// waits follows one another. Before each the light goes down: whoever presses then cannot have meant the popup, and is served first.
/// </summary>
public sealed class PopupQueueBehaviour : ThornEngineBehavior<PresentationContext>
{
    public const int QuestCompletedPopupPriority = 0,
        LocationCompletionPopupPriority = 1,
        LevelUpPopupPriority = 2,
        SpecialOfferPopupPriority = 3;

    /// <summary>Seconds without a tap and without anything that moves; after a talk, a breath for what was said.</summary>
    private const float Calm = 5,
        AfterDeed = 1.2f,
        AfterTalk = .8f;

    /// <summary>Seconds from the first that is seen of a popup until it opens, and in which the light goes down or comes back.</summary>
    private const float Dusk = .5f,
        Fade = .12f;

    /// <summary>Seconds after which a place that never comes to rest holds nothing up any more.</summary>
    private const float Patience = 10;

    /// <summary>Seconds in which a banner is read.</summary>
    private const float Notice = 3;

    private readonly List<(int Priority, bool IsNews, Action Open)> _popupQueue = [];
    private Image _dusk = null!;
    private float _calm,
        _restless,
        _untilReward = AfterDeed;

    /// <summary>The player has asked for it, whatever moves meanwhile.</summary>
    private bool _isAsked;
    private Action? _leave;

    private static PopupQueueBehaviour? Current => Host.Current.Get<HostQueue>().Queue;

    protected override void OnCreate()
    {
        Host.Get<HostQueue>().Queue = this;
        Object.With(ui => _dusk = ui.Part<Image>("Dusk", Place.Fill(-2), static i => i.Color = Inks.Dim with { W = 0 }));
        _dusk.Catches = false;
    }

    /// <summary>Equal priorities keep their order.</summary>
    /// <param name="isNews">somebody tells or asks something: it keeps nobody who leaves</param>
    public static void Enqueue(Action action, int priority, bool isNews = false)
    {
        var queue = Current!;
        int at = queue._popupQueue.FindIndex(r => r.Priority > priority);
        queue._popupQueue.Insert(at < 0 ? queue._popupQueue.Count : at, (priority, isNews, action));
        if (at == 0)
            queue._calm = Math.Min(queue._calm, queue.Wanted - Dusk); // what has waited longer has not announced this one
    }

    // ---- questions

    public static bool IsSafeToOpenPopup() => !Context.PopupManager.IsAnyVisibleInstance() && IsInterfaceFree;

    private static bool IsInterfaceFree => Context.IngameManager.IsUIVisible() && !Context.IngameManager.IsLockUI;

    /// <summary>What is on its way out covers nothing any more.</summary>
    private static bool IsFree => IsInterfaceFree && Context.PopupManager.GetVisibleInstances().TrueForAll(static p => p.IsClosing);

    /// <summary>Something opens as soon as nobody is busy.</summary>
    public static bool IsAnyDue => Current is { _popupQueue.Count: > 0 };

    /// <summary>Something that the player has won, that somebody gives them, or wants to tell or ask them.</summary>
    private bool IsRewardNext => _popupQueue is [{ Priority: < SpecialOfferPopupPriority }, ..];

    private bool IsAnyWon => _popupQueue.Exists(static r => r is { Priority: < SpecialOfferPopupPriority, IsNews: false });

    private float Wanted => IsRewardNext ? _untilReward : Calm;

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
    public static bool IsCalm() => IsSafeToOpenPopup() && (!IsAnyDue || Current!._calm + Notice < Current.Wanted);

    /// <summary>Something that the player should see before anything covers it, such as finds on their way to the bag.</summary>
    public static void WaitsFor(Func<bool> isBusy) => Host.Current.Get<HostQueue>().IsBusy = isBusy;

    // ---- moments

    /// <summary>Whoever has listened to the end does nothing else yet.</summary>
    public static void OpenAfterTalk() => Current?._untilReward = AfterTalk;

    /// <returns>whether the player has won something that waits here</returns>
    public static bool OpenNow() => Current is { IsAnyWon: true } queue && (queue._isAsked = true);

    /// <summary>The same for whoever taps on what shows one kind of it.</summary>
    public static bool OpenNow(int priority) => IsWaiting(priority) && OpenNow();

    /// <summary>Thanks are taken where they were earned: whoever leaves goes on after that. A lesson leads on by itself.</summary>
    public static void Leave(Action go)
    {
        if (IsFree && OpenNow())
            Current!._leave = go;
        else
        {
            Current?.Stay(); // who goes somewhere else meanwhile has changed their mind
            go();
        }
    }

    private void Stay() => (_leave, _isAsked) = (null, false);

    protected override void Update()
    {
        if (!_isAsked && (_popupQueue.Count == 0 || Host.Get<InputState>().Pressed()) && !Context.PopupManager.IsAnyVisibleInstance())
            _untilReward = AfterDeed;
        if (_leave is { } leave && !IsAnyWon && IsFree)
        {
            Stay();
            leave();
        }
        else if (_popupQueue.Count == 0)
            (_calm, _restless) = (0, 0);
        else if (_isAsked ? IsFree : IsCalmFor(Wanted))
        {
            var open = _popupQueue[0].Open;
            _popupQueue.RemoveAt(0);
            (_calm, _untilReward, _isAsked) = (0, Dusk, _leave != null);
            open();
        }
        Dim();
    }

    private void Dim()
    {
        float wanted = _calm > 0 && _calm >= Wanted - Dusk ? Inks.Dim.W : 0,
            step = Inks.Dim.W / Fade * Host.Clock.Delta;
        _dusk.Alpha += Math.Clamp(wanted - _dusk.Alpha, -step, step);
    }

    private bool IsCalmFor(float seconds)
    {
        _calm = IsAnybodyBusy(seconds) ? 0 : _calm + Host.Clock.Delta;
        return _calm > 0 && _calm >= seconds;
    }

    private bool IsAnybodyBusy(float wanted)
    {
        var queues = Context.LocationInitializerManagerBehaviour?.QueueManager;
        return Host.Get<InputState>().Held()
            || !IsFree
            || queues?.PlayerActionQueue.IsCollidingWithOtherAction(static a => a is not ActorActionTurnToCamera) == true
            || Context.MarkerManager.GetMarkers<SpeechBubbleMarkerBehaviour>().Exists(static b => b.IsSpeaking)
            || IsRestless(queues)
            // after a talk one only turns round
            || wanted >= AfterDeed && (queues?.PlayerActionQueue.IsEmpty() == false || Host.Get<HostQueue>().IsBusy?.Invoke() == true);
    }

    private bool IsRestless(QueueManager? queues)
    {
        _restless = queues?.IsAnythingToSee() == true ? _restless + Host.Clock.Delta : 0;
        return _restless > 0 && _restless < Patience;
    }

    private sealed class HostQueue : IHostPart
    {
        public PopupQueueBehaviour? Queue;
        public Func<bool>? IsBusy;

        public void Attach(Host host) { }
    }
}
