/*
 * Waits out the state's delay, starts the animation on the given thing and completes in the same
 * step, without waiting for the animation to end.
 */
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Payloads;

namespace Quarrymoor.Model.Actions;

/// <summary>A decoration plays one of its own animations, or somebody who only decorates does something.</summary>
public sealed class LocationActionDecorationAnimation(
    ActionBase.Parameters parameters,
    ILocationObjectBase thing,
    ActionPayloadAnimation state
) : ActionBase(parameters)
{
    private float _delayBeforeStart = state.DelayBeforeStart;

    /// <summary>
    /// An update of no length lets a state without delay start right away, not an update later.
    /// </summary>
    protected override void OnExecuted() => OnUpdate(0);

    protected override void OnUpdate(float deltaTime)
    {
        // With a delay of 0.5 and updates of 0.2 it starts at the third.
        if ((_delayBeforeStart -= deltaTime) > 0)
            return;
        if (state.ActionPayloadAnimationTypeEnum == ActionPayloadAnimation.AnimationTypeEnum.AdvancedAsset)
            thing.PlayAnimationSlot(state.SlotId, isInstant: false);
        else
            thing.PlayNpcAnimation(state.NpcAnimationState ?? "");
        Complete();
    }
}
