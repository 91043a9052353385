using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Payloads;

namespace Quarrymoor.Model.Actions;

/// <summary>A decoration jumps, drops or bounces as its state says, until that has ended or it gets into another such state.</summary>
public sealed class LocationActionDecorationAnimationStackHandler(
    ActionBase.Parameters parameters,
    ILocationObjectBase thing,
    TileSessionData tile,
    ActionPayloadAnimationStackHandler state
) : ActionBase(parameters)
{
    private string? _stateId;
    private ILocationMovementStack? _movement;

    public override bool IsEndless => state.IsInfiniteLoop;

    protected override void OnExecuted() => (_stateId, _movement) = (tile.AnimationStackHandlerStateId, thing.PlayMovementStack(state));

    protected override void OnUpdate(float deltaTime)
    {
        if (tile.AnimationStackHandlerStateId != _stateId || _movement is not { IsPlaying: true })
            Complete();
    }

    protected override void OnCompleted() => _movement?.End();

    protected override void OnKill() => _movement?.End();
}
