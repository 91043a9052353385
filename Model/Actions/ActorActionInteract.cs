/*
 * Lets the player use one tile, with the tile's kind deciding what that means.
 * OnExecutedServerCommand passes the use to the model if range and materials allow. OnExecuted
 * then looks at the lock and the price to show a locked tile, a lack of materials or the use
 * itself. Both refusals go through Refuse, which clears the queue. OnUpdate holds the action open
 * until _delayTime has run out, so the next one cannot follow at once.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Kinds;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>
/// The player uses a door, lever, button or combination lock. What is locked is unlocked on the way by whoever can pay for it; what stays
/// locked, or costs too much, says so and ends what the player was about to do.
/// </summary>
public sealed class ActorActionInteract : ActionBase
{
    private readonly ILocationTileComponentInteractable _componentInteractable;
    private readonly ILocationActorComponent _actorComponent;
    private readonly ILocationObjectComponentMovable _componentAvatarMovable;
    private readonly TileId _tileId;
    private readonly TileSessionData _tile;
    private readonly LocationTileDefinition _definition;
    /// <summary>
    /// The cast limits this action to handled kinds: a definition of another kind fails here,
    /// before anything is sent or shown.
    /// </summary>
    private readonly HandledKind _kind;
    private readonly EnoughMaterialsToInteract _enoughMaterialsToInteract;
    /// <summary>
    /// The shortest wait; ShowUse can lengthen it for a slow switch.
    /// </summary>
    private float _delayTime = ActionTimes.InteractionCooldown;

    public ActorActionInteract(
        Parameters parameters,
        ILocationTileComponentInteractable componentInteractable,
        ILocationActorComponent actorComponent,
        ILocationObjectComponentMovable componentAvatarMovable
    )
        : base(parameters)
    {
        _componentInteractable = componentInteractable;
        _actorComponent = actorComponent;
        _componentAvatarMovable = componentAvatarMovable;
        _tileId = componentInteractable.GetTileId();
        (_tile, _definition) = (Location.GetTileSessionData(_tileId)!, Definitions.GetLocationTileDefinition(_tileId)!);
        _kind = (HandledKind)_definition.Kind;
        _enoughMaterialsToInteract = new(_tileId, Location, Context.GameModelContext);
    }

    private bool IsOutOfRange => Location.IsOutOfRange(_actorComponent, _tileId);

    /// <summary>Switches take their time.</summary>
    private float TriggerDelay => _kind.IsSwitch ? _definition.GetTriggerDelay() : 0;

    /// <summary>
    /// Ties the effect to the same delay that ShowUse waits for, so a switch is seen to move before
    /// its result; other kinds have a delay of 0.
    /// </summary>
    protected override TakesEffect TakesEffect => TakesEffect.WhenSeen(TriggerDelay);

    // ---- the model

    protected override void OnExecutedServerCommand()
    {
        // The lock is not tested here, because using a locked tile may be what unlocks it.
        if (IsOutOfRange || !_enoughMaterialsToInteract.HasEnoughMaterials(1))
            return;
        _kind.Use(
            new(Location, _definition, _componentAvatarMovable.GetTilePosition(), _actorComponent.GetActorId()!, GetCommandProcessorType())
        );
    }

    // ---- what is seen

    protected override void OnExecuted()
    {
        // Nothing is shown or cleared, but OnUpdate still runs the cooldown down before
        // completing.
        if (IsOutOfRange)
            return;
        // Looked at after the command, so a lock that the use has just opened is shown as a use
        // and not as a refusal.
        if (_tile.IsLocked)
            ShowLocked();
        else if (!_enoughMaterialsToInteract.HasEnoughMaterials(1))
        {
            Refuse(ActionTimes.DigSmoothRotate);
            _enoughMaterialsToInteract.ShowInfoCantInteract(Context, _componentInteractable.GetTransform());
        }
        else
            ShowUse();
    }

    private void ShowLocked()
    {
        _kind.ShowLocked(_componentInteractable);
        // Without any price to name, only the plain sign for a locked tile is left.
        if (GetPriceToShow() is { } price)
            Context.Markers.ShowRequirement(_componentInteractable.GetTransform(), price);
        else
            Context.Markers.ShowLocked(Queues.GetTile(_tileId));
        Refuse(ActionTimes.SmoothRotate);
    }

    /// <summary>
    /// One of what the lock asks for: a price of the game rather than one of the location, a price rather than a requirement.
    /// </summary>
    private RewardVO? GetPriceToShow()
    {
        var game = Context.GameModelContext;
        // Looks at the first id alone and takes the first price found for it; an empty list or an
        // empty result gives null, so the next source is tried.
        RewardVO? Defined(List<PriceDefinedId> ids) =>
            ids.Count > 0
            && MaterialsModelExtension.GetDefinedInteractionPrices(game, Location.LocationDefinitionId, [ids[0]]) is [var price, ..]
                ? price
                : null;
        RewardVO? Dynamic(List<PriceDynamicId> ids) =>
            ids.Count > 0 ? Definitions.GetLocationInteractionPriceDefinition(ids[0], canBeNull: true)?.Price : null;
        // The first source with a price wins. If there is a defined requirement and a dynamic
        // price but no defined price, the requirement is shown.
        return Defined(_definition.DefinedUnlockPricePrices)
            ?? Defined(_definition.DefinedUnlockRequirement)
            ?? Dynamic(_definition.DynamicUnlockPricePrices)
            ?? Dynamic(_definition.DynamicUnlockRequirement);
    }

    private void Refuse(float turnTime)
    {
        _componentAvatarMovable.TurnToCamera(turnTime);
        // Whatever was queued, such as walking through the door, counted on this use.
        ClearQueue(forceCancel: true);
        _actorComponent.DoAnimationInteractDontKnow();
    }

    private void ShowUse()
    {
        _componentInteractable.Interact();
        _componentAvatarMovable.TurnTo(_componentInteractable.GetPosition(), ActionTimes.SmoothRotate);
        _kind.ShowUse(_componentInteractable, _tile, _actorComponent, Context.Popups);
        // A switch with a delay of 1.2 s waits 1.2 s; one with 0.2 s, or a door with 0, keeps the
        // cooldown of 0.5 s.
        _delayTime = Math.Max(_delayTime, TriggerDelay);
        // Shows only the energy in the price; other materials in it are not part of this marker.
        _componentInteractable.ShowSpendEnergyMarker(_enoughMaterialsToInteract.GetPrice().GetMaterialAmount((int)MaterialIdEnum.ENERGY));
    }

    protected override void OnUpdate(float deltaTime)
    {
        // Refusals come through here as well, with the cooldown unchanged.
        if ((_delayTime -= deltaTime) <= 0)
            Complete();
    }
}
