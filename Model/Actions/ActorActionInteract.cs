using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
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
    private readonly EnoughMaterialsToInteract _enoughMaterialsToInteract;
    private float _delayTime = ActionTimes.InteractionCooldown, _delayTriggerAction;
    private TriggerEventTypeEnum? _triggerAction;

    public ActorActionInteract(Parameters parameters, ILocationTileComponentInteractable componentInteractable, ILocationActorComponent actorComponent, ILocationObjectComponentMovable componentAvatarMovable) : base(parameters)
    {
        (_componentInteractable, _actorComponent, _componentAvatarMovable, _tileId) = (componentInteractable, actorComponent, componentAvatarMovable, componentInteractable.GetTileId());
        (_tile, _definition) = (Location.GetTileSessionData(_tileId)!, Definitions.GetLocationTileDefinition(_tileId)!);
        _enoughMaterialsToInteract = new(_tileId, Location, Context.GameModelContext);
    }

    private bool IsOutOfRange => Location.IsOutOfRange(_actorComponent, _tileId);

    // ---- the model

    protected override void OnExecutedServerCommand()
    {
        if (IsOutOfRange || !_enoughMaterialsToInteract.HasEnoughMaterials(1)) return;
        var (processor, cell, actor) = (GetCommandProcessorType(), _componentAvatarMovable.GetTilePosition(), _actorComponent.GetActorId()!);
        if (_tile.IsLocked && HasEnoughToUnlock())
        {
            if (_definition.TileType == TileTypeEnum.Lever) Location.ProcessLeverUnlockCommand(processor, cell, _tileId, actor);
            else if (_definition.TileType == TileTypeEnum.Button) Location.ProcessButtonUnlockCommand(processor, cell, _tileId, actor);
            else if (_definition.TileType == TileTypeEnum.Door) Location.ProcessDoorUnlockCommand(processor, cell, _tileId, actor);
        }
        if (_tile.IsLocked) return;
        switch (_definition.TileType)
        {
            case TileTypeEnum.Lever when _tile.IsEnabled: Location.ProcessDisableLeverCommand(processor, cell, _tileId, actor); break;
            case TileTypeEnum.Lever: Location.ProcessEnableLeverCommand(processor, cell, _tileId, actor); break;
            case TileTypeEnum.Button: Location.ProcessPushButtonCommand(processor, cell, _tileId, actor); break;
            case TileTypeEnum.Door when _tile.IsOpened: Location.ProcessDoorCloseCommand(processor, cell, _tileId, actor); break;
            case TileTypeEnum.Door: Location.ProcessDoorOpenCommand(processor, cell, _tileId, actor); break;
        }
    }

    /// <summary>Without any price or requirement only a script unlocks it.</summary>
    private bool HasEnoughToUnlock()
    {
        var (game, materials) = (Context.GameModelContext, Context.GameModelContext.MaterialsModelReadOnly);
        return _definition.DynamicUnlockRequirement.Count + _definition.DefinedUnlockRequirement.Count + _definition.DynamicUnlockPricePrices.Count + _definition.DefinedUnlockPricePrices.Count > 0
            && materials.HasEnough(MaterialsModelExtension.GetAllUnlockRequirementSum(game, _definition)) && materials.HasEnough(MaterialsModelExtension.GetAllUnlockPricesSum(game, _definition));
    }

    // ---- what is seen

    protected override void OnExecuted()
    {
        if (IsOutOfRange) return;
        if (_tile.IsLocked) ShowLocked();
        else if (!_enoughMaterialsToInteract.HasEnoughMaterials(1))
        {
            Refuse(ActionTimes.DigSmoothRotate);
            _enoughMaterialsToInteract.ShowInfoCantInteract(Context, _componentInteractable.GetTransform());
        }
        else ShowUse();
    }

    private void ShowLocked()
    {
        if (_definition.TileType == TileTypeEnum.Door) _componentInteractable.GetInteractHandlerDoor()?.Block(instantMove: false);
        else if (_definition.TileType == TileTypeEnum.Button) _componentInteractable.GetInteractHandlerButton()?.Block(instantMove: false);
        else if (_definition.TileType == TileTypeEnum.Lever) _componentInteractable.GetInteractHandlerLever()?.Block(instantMove: false);
        if (GetPriceToShow() is { } price) Context.Markers.ShowRequirement(_componentInteractable.GetTransform(), price);
        Refuse(ActionTimes.SmoothRotate);
    }

    /// <summary>One of what the lock asks for: a price of the game rather than one of the location, a price rather than a requirement.</summary>
    private RewardVO? GetPriceToShow()
    {
        var game = Context.GameModelContext;
        RewardVO? Defined(List<PriceDefinedId> ids) => ids.Count > 0 && MaterialsModelExtension.GetDefinedInteractionPrices(game, Location.LocationDefinitionId, [ids[0]]) is [var price, ..] ? price : null;
        RewardVO? Dynamic(List<PriceDynamicId> ids) => ids.Count > 0 ? Definitions.GetLocationInteractionPriceDefinition(ids[0], canBeNull: true)?.Price : null;
        return Defined(_definition.DefinedUnlockPricePrices) ?? Defined(_definition.DefinedUnlockRequirement) ?? Dynamic(_definition.DynamicUnlockPricePrices) ?? Dynamic(_definition.DynamicUnlockRequirement);
    }

    private void Refuse(float turnTime)
    {
        _componentAvatarMovable.TurnToCamera(turnTime);
        ClearQueue(forceCancel: true);
        _actorComponent.DoAnimationInteractDontKnow();
    }

    private void ShowUse()
    {
        _componentInteractable.Interact();
        _componentAvatarMovable.TurnTo(_componentInteractable.GetPosition(), ActionTimes.SmoothRotate);
        switch (_definition.TileType)
        {
            case TileTypeEnum.Door when _tile.IsOpened:
                _actorComponent.DoAnimationInteractDoor();
                _componentInteractable.GetInteractHandlerDoor()?.Open(instantMove: false);
                TriggerTile(_tileId, TriggerEventTypeEnum.DoorWasOpened);
                break;
            case TileTypeEnum.Lever:
                _actorComponent.DoAnimationInteractLever();
                if (_tile.IsEnabled) _componentInteractable.GetInteractHandlerLever()?.Pull(instantMove: false);
                else _componentInteractable.GetInteractHandlerLever()?.Push(instantMove: false);
                TriggerLater(_tile.IsEnabled ? TriggerEventTypeEnum.LeverWasEnabled : TriggerEventTypeEnum.LeverWasDisabled);
                break;
            case TileTypeEnum.Button:
                _actorComponent.DoAnimationInteractButton();
                _componentInteractable.GetInteractHandlerButton()?.Use(instantMove: false);
                TriggerLater(TriggerEventTypeEnum.ButtonWasPushed);
                break;
            case TileTypeEnum.CombinationLock:
                _actorComponent.DoAnimationInteractButton();
                Context.Popups.OpenCombinationLock(_tileId);
                break;
        }
        _componentInteractable.ShowSpendEnergyMarker(_enoughMaterialsToInteract.GetPrice().GetMaterialAmount((int)MaterialIdEnum.ENERGY));
    }

    private void TriggerLater(TriggerEventTypeEnum what) => (_triggerAction, _delayTriggerAction) = (what, _definition.GetTriggerDelay());

    protected override void OnUpdate(float deltaTime)
    {
        (_delayTime, _delayTriggerAction) = (_delayTime - deltaTime, _delayTriggerAction - deltaTime);
        if (_delayTriggerAction <= 0 && _triggerAction is { } what)
        {
            _triggerAction = null;
            TriggerTile(_tileId, what);
        }
        if (_delayTime <= 0 && _delayTriggerAction <= 0) Complete();
    }
}
