using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;

namespace Quarrymoor.World.Location.Input;

/// <summary>
/// What can't be reached yet waits for the work at hand: whoever digs, and taps what lies behind the stone, means both. A script may
/// take a moment to open the way after that; then the wishes are granted in their order, or refused as always. Whoever taps something
/// that can be reached has changed their mind, unless a block is about to be taken and would slide there. Whoever only taps twice has said
/// nothing new.
/// </summary>
internal sealed class NextWishes
{
    /// <summary>Seconds that doors and water get, and between two looks at the way.</summary>
    private const float Patience = 3,
        Pause = .1f;

    /// <summary>
    /// Seconds within which two taps are one where more than one can be meant, those that it takes to see what has come of the first, and
    /// more where the view turns. Something that turns is seen to do so, and so is the way where a stone has been.
    /// </summary>
    private const double QuickDoubleTap = .3,
        Seen = .3,
        SeenLater = .6;

    /// <summary>Whoever knocks again within so many seconds has not waited for the first one.</summary>
    private const double Knocking = .5;

    private sealed record Wish(GridPosition Cell, bool Interacts, Action Grant, SceneObject Mark);

    private readonly List<Wish> _wishes = [];
    private ActionBase? _work;
    private ILocationTileBase? _takes;
    private bool _isGranting,
        _turns,
        _digs;
    private float _patience,
        _untilNextLook;
    private object? _meant;
    private double _meantAt,
        _knockedAt,
        _seenAt;
    private int _knocks;

    /// <summary>That work has begun.</summary>
    public void After(LocationInitializerManagerBehaviour location, ActionBase? work, ILocationTileBase? takes = null)
    {
        _work = work;
        _takes = takes;
        _turns = work is ActorActionRotate;
        _digs = work is ActorActionDig;
        _patience = work == null ? 0 : Patience;
        if (work == null)
            return;
        work.OnCompleteCustomCallbacks += () =>
        {
            if (_work != work)
                return;
            _work = null;
            _seenAt =
                location.Host.Clock.Time
                + work switch
                {
                    ActorActionRotate => 0,
                    ActorActionDragStart => SeenLater,
                    _ => Seen,
                };
        };
    }

    /// <summary>
    /// The second half of a double tap counts for nothing, and so does impatience until the work is seen to be done. Only a third tap shows
    /// that somebody knocks, and has meant the second one, too.
    /// </summary>
    /// <param name="what">a cell or somebody</param>
    /// <param name="repeats">whoever knocks three times means three, and need not look at what each has done</param>
    /// <param name="isFree">one can go there</param>
    /// <returns>how often it is meant now</returns>
    public int TimesMeant(LocationInitializerManagerBehaviour location, object what, bool repeats = false, bool isFree = false)
    {
        double now = location.Host.Clock.Time;
        _knocks = repeats && what.Equals(_meant) && now - _knockedAt < Knocking ? _knocks + 1 : 1;
        _knockedAt = now;
        if (_knocks > 1)
            return _knocks switch
            {
                2 => 0,
                3 => 2,
                _ => 1,
            };
        bool isPatient = !IsAtWork(location) && (repeats || now >= _seenAt);
        double doubleTap = repeats || _turns || _digs && isFree ? QuickDoubleTap : InterfaceInput.DoubleTap;
        if (what.Equals(_meant) && (now - _meantAt < doubleTap || !isPatient))
            return 0;
        (_meant, _meantAt) = (what, now);
        return 1;
    }

    /// <returns>whether the wish is kept for later</returns>
    public bool Keeps(LocationInitializerManagerBehaviour location, TapRules rules, GridPosition cell, bool interacts, Action grant)
    {
        if (_isGranting)
            return false;
        if (!IsUnderWay(location) || _knocks < 2 && !WouldSlideTo(location, cell) && rules.CanReach(cell, interacts))
        {
            Forget();
            return false;
        }
        _wishes.Add(new(cell, interacts, grant, location.Marks.ShowLater(LocationModel.GridPositionToWorld(cell))));
        return true;
    }

    public void Update(LocationInitializerManagerBehaviour location, float delta)
    {
        if (IsAtWork(location) || location.QueueManager.HasLeft || location.ActionParameters.Context.Controls.IsLeaving)
            return;
        _patience -= delta;
        if (_wishes is not [var wish, ..] || (_untilNextLook -= delta) > 0)
            return;
        _untilNextLook = Pause;
        if (TapRules.For(location) is not { } rules)
            return;
        bool isOpen = WouldSlideTo(location, wish.Cell) || rules.CanReach(wish.Cell, wish.Interacts);
        if (!isOpen && IsUnderWay(location))
            return;
        wish.Mark.Destroy();
        _wishes.RemoveAt(0);
        if (!isOpen)
            Forget();
        _isGranting = true;
        wish.Grant();
        _isGranting = false;
    }

    private bool WouldSlideTo(LocationInitializerManagerBehaviour location, GridPosition cell) =>
        _takes != null
        && location.Model!.GetPositionGrid(_takes.GetTileId()) is var block
        && !block.IsSameCell(cell)
        && (block.X == cell.X || block.Z == cell.Z);

    private void Forget()
    {
        foreach (var wish in _wishes)
            wish.Mark.Destroy();
        _wishes.Clear();
    }

    /// <summary>Work that was given up never ends, but leaves nothing to do.</summary>
    private bool IsAtWork(LocationInitializerManagerBehaviour location) =>
        _work != null && !location.QueueManager.PlayerActionQueue.IsCompleted();

    private bool IsUnderWay(LocationInitializerManagerBehaviour location) =>
        IsAtWork(location) || _patience > 0 && location.QueueManager.AggregateAwaitedActions().Count > 0;
}
