using Quarrymoor.Engine;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;

namespace Quarrymoor.World.Location.Input;

/// <summary>
/// What can't be reached yet waits for the work at hand: whoever digs, and taps what lies behind the stone, means both. A script may
/// take a moment to open the way after that; then the wishes are granted in their order, or refused as always. Whoever taps something
/// that can be reached has changed their mind, unless a block is about to be taken and would slide there.
/// </summary>
internal sealed class NextWishes
{
    /// <summary>Seconds that doors and water get, and between two looks at the way.</summary>
    private const float Patience = 3,
        Pause = .1f;

    private sealed record Wish(GridPosition Cell, bool Interacts, Action Grant, SceneObject Mark);

    private readonly List<Wish> _wishes = [];
    private ActionBase? _work;
    private ILocationTileBase? _takes;
    private bool _isGranting;
    private float _patience,
        _untilNextLook;

    /// <summary>That work has begun.</summary>
    public void After(ActionBase? work, ILocationTileBase? takes = null)
    {
        (_work, _takes, _patience) = (work, takes, work == null ? 0 : Patience);
        if (work != null)
            work.OnCompleteCustomCallbacks += () =>
            {
                if (_work == work)
                    _work = null;
            };
    }

    /// <returns>whether the wish is kept for later</returns>
    public bool Keeps(LocationInitializerManagerBehaviour location, TapRules rules, GridPosition cell, bool interacts, Action grant)
    {
        if (_isGranting)
            return false;
        if (!IsUnderWay(location) || !WouldSlideTo(location, cell) && rules.CanReach(cell, interacts))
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
