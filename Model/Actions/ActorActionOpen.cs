/*
 * Lets the player open a chest or pick something up, one action for each. Both work in two halves:
 * OnExecutedServerCommand changes the model, while OnExecuted and OnUpdate show the animation and
 * count down to Complete. Each half asks for itself whether the tile is in range, and out of range
 * it does nothing, yet the action still completes after its cooldown. Only the chest can also wait
 * before it is seen to open.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Kinds;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>The player opens a chest. What is in it is theirs at once; a better one takes a moment before it is seen to open.</summary>
public sealed class ActorActionOpen : ActionBase
{
    public readonly record struct ActorActionOpenChestEvent : IEvent;

    public readonly record struct ActorActionOpenPremiumChestEvent : IEvent;

    /// <summary>
    /// One of these among the rewards of a premium chest makes it claim its loot at once instead of
    /// raising the premium event.
    /// </summary>
    private static readonly MaterialIdEnum[] SpiritPlaceholders =
    [
        MaterialIdEnum.SPIRIT_PLACEHOLDER_1,
        MaterialIdEnum.SPIRIT_PLACEHOLDER_2,
        MaterialIdEnum.SPIRIT_PLACEHOLDER_3,
    ];

    private readonly ILocationTileComponentOpenable _componentOpenable;
    private readonly ILocationActorComponent _actorComponent;
    private readonly ILocationObjectComponentMovable _componentAvatarMovable;
    private readonly TileId _tileId;
    private readonly bool _isPremium;
    /// <summary>
    /// Two countdowns, one after the other: the first runs until the chest is seen to open and is 0
    /// for a plain chest, the second is the cooldown until the action completes.
    /// </summary>
    private float _delayTimeBefore,
        _delayTime = ActionTimes.InteractionCooldown;
    /// <summary>
    /// OnUpdate goes on running through the cooldown, so this keeps the opening from being shown
    /// again each frame.
    /// </summary>
    private bool _isExecuted;

    public ActorActionOpen(
        Parameters parameters,
        ILocationTileComponentOpenable componentOpenable,
        ILocationActorComponent actorComponent,
        ILocationObjectComponentMovable componentAvatarMovable
    )
        : base(parameters)
    {
        _componentOpenable = componentOpenable;
        _actorComponent = actorComponent;
        _componentAvatarMovable = componentAvatarMovable;
        _tileId = componentOpenable.GetTileId();
        _isPremium = Definitions.GetLocationTileDefinition(_tileId)!.Kind is PremiumChest;
        // A tile without a model has no rewards type and so opens without delay, unless it is a
        // premium chest.
        if (_isPremium || Location.GetReadOnlyTileModel(_tileId)?.GetRewardsType() == RewardsTypeEnum.ArtifactPart)
            _delayTimeBefore = ActionTimes.OpenChestDelay;
    }

    /// <summary>
    /// Worked out anew at each call, so the answer can change between the command and the moment
    /// the chest opens.
    /// </summary>
    private bool IsOutOfRange => Location.IsOutOfRange(_actorComponent, _tileId);

    /// <summary>
    /// Gets what is left of the delay at the time it is read, as OnUpdate counts the same field
    /// down.
    /// </summary>
    protected override TakesEffect TakesEffect => TakesEffect.WhenSeen(_delayTimeBefore);

    protected override void OnExecutedServerCommand()
    {
        // Out of range there is neither a command nor an event.
        if (IsOutOfRange)
            return;
        var (cell, actor) = (_actorComponent.GetTilePosition(), _actorComponent.GetActorId()!);
        if (!_isPremium)
        {
            Location.ProcessOpenChestCommand(GetCommandProcessorType(), cell, _tileId, actor);
            Location.GetEventAggregator().Trigger(new ActorActionOpenChestEvent());
        }
        else
        {
            Location.ProcessOpenPremiumChestCommand(GetCommandProcessorType(), cell, _tileId, actor);
            // Rewards are looked up only after the open command was processed. If there are none,
            // the premium event is raised as usual.
            if (
                Location.GetReadOnlyTileModel(_tileId)?.GetRewards() is { } rewards
                && Array.Exists(SpiritPlaceholders, p => rewards.HasMaterial((int)p))
            )
                ClaimAtOnce(rewards);
            else
                Location.GetEventAggregator().Trigger(new ActorActionOpenPremiumChestEvent());
        }
    }

    private void ClaimAtOnce(RewardVO rewards)
    {
        // Always goes to the Server processor, whatever type the open command used.
        Location.ProcessClaimPremiumChestLootCommand(GameModelContext.CommandProcessorType.Server, _tileId);
        // Everything is claimed, but only materials that can be shown get a marker.
        foreach (var item in rewards.All)
            if (item.Id == ItemType.Material && Context.GameModelContext.MaterialsModelReadOnly.CanBeShown(item.Value))
                Context.Markers.ShowLoot(_componentOpenable.GetPosition(), item);
    }

    protected override void OnExecuted()
    {
        // Opens a plain chest in this same call instead of on the next update. Passing 0 uses up
        // none of the cooldown.
        if (_delayTimeBefore <= 0)
            OnUpdate(0);
    }

    protected override void OnUpdate(float deltaTime)
    {
        // With a delay of 1 and updates of .4 it falls to .6, .2 and -.2, so the third update
        // opens the chest. That update also takes its whole .4 off the cooldown.
        _delayTimeBefore -= deltaTime;
        if (_delayTimeBefore > 0)
            return;
        if (!_isExecuted)
        {
            _isExecuted = true;
            if (!IsOutOfRange)
                ShowOpening();
        }
        if ((_delayTime -= deltaTime) <= 0)
            Complete();
    }

    private void ShowOpening()
    {
        _actorComponent.DoAnimationInteractLever();
        _componentOpenable.Open();
        _componentAvatarMovable.TurnTo(_componentOpenable.GetPosition(), ActionTimes.OpenSmoothRotate);
    }
}

/// <summary>The player picks something up.</summary>
public sealed class ActorActionPickUp(
    ActionBase.Parameters parameters,
    ILocationTileComponentPickUp componentPickUpable,
    ILocationActorComponent actorComponent,
    ILocationObjectComponentMovable componentAvatarMovable
) : ActionBase(parameters)
{
    private readonly TileId _tileId = componentPickUpable.GetTileId();
    /// <summary>
    /// Counts from the first update, whether or not anything was picked up.
    /// </summary>
    private float _delayTime = ActionTimes.InteractionCooldown;

    private bool IsOutOfRange => Location.IsOutOfRange(actorComponent, _tileId);

    protected override void OnExecutedServerCommand()
    {
        // The command names the cell the player stands on, not the one of the thing.
        if (!IsOutOfRange)
            Location.ProcessPickUpCommand(
                GetCommandProcessorType(),
                componentAvatarMovable.GetTilePosition(),
                _tileId,
                actorComponent.GetActorId()!
            );
    }

    protected override void OnExecuted()
    {
        // Only the show is left out; OnUpdate still completes the action, so what is queued behind
        // it isn't held up.
        if (IsOutOfRange)
            return;
        actorComponent.DoAnimationInteractLever();
        componentPickUpable.PickUp();
        componentAvatarMovable.TurnTo(componentPickUpable.GetPosition(), ActionTimes.PickUpSmoothRotate);
    }

    protected override void OnUpdate(float deltaTime)
    {
        // With a cooldown of .5 and updates of .2 it falls to .3, .1 and -.1, so the third update
        // completes the action.
        if ((_delayTime -= deltaTime) <= 0)
            Complete();
    }
}
