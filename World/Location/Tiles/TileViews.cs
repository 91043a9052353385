using Quarrymoor.Engine;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Components;
using Quarrymoor.World.Location.Effects;

namespace Quarrymoor.World.Location.Tiles;

/// <summary>The view of each kind of tile. Kinds that are never seen have none.</summary>
public static class TileViews
{
    public static LocationTileBaseBehaviour? Create(TileTypeEnum type) => type switch
    {
        TileTypeEnum.Walkable or TileTypeEnum.Blocker or TileTypeEnum.LinearBlocker => new LocationTileBaseBehaviour(),
        TileTypeEnum.DestroyableTile => new LocationTileBreakableBehaviour(),
        TileTypeEnum.Door => new LocationTileDoorBehaviour(),
        TileTypeEnum.Lever => new LocationTileLeverBehaviour(),
        TileTypeEnum.Draggable => new LocationTileDraggableBehaviour(),
        TileTypeEnum.Button => new LocationTileButtonBehaviour(),
        TileTypeEnum.Water => new LocationTileWaterBehaviour(),
        TileTypeEnum.Chest or TileTypeEnum.PremiumChest => new LocationTileChestBehaviour(),
        TileTypeEnum.Entrance => new LocationTileEntranceBehaviour(),
        TileTypeEnum.Pickup => new LocationTilePickupBehaviour(),
        TileTypeEnum.Sign => new LocationTileSignBehaviour(),
        TileTypeEnum.CombinationLock => new LocationTileCombinationLockBehaviour(),
        TileTypeEnum.Ladder => new LocationTileLadderBehaviour(),
        _ => null,
    };
}

/// <summary>Has a price over itself.</summary>
public abstract class LocationPricedTileBehaviour : LocationTileBaseBehaviour, IInteractEnergyPriceTile
{
    private LocationTilePriceController? _priceController;

    protected void AddPrice(bool hidePriceValue) => _priceController = LocationTilePriceController.Create(this, hidePriceValue);
    public void ForceShowEnergy(bool show) => _priceController?.SetForceShowEnergy(show);

    /// <summary>What cannot be used has no price.</summary>
    protected override void OnRefreshInteractiveVisual(InteractiveVisualEnum interactiveVisual)
    {
        bool enabled = interactiveVisual == InteractiveVisualEnum.Enabled;
        _priceController?.SetVisible(enabled);
        GetAssetKeyword()?.GetTextHandler(false)?.ShowRotationHolder(enabled);
    }
}

public sealed class LocationTileBreakableBehaviour : LocationPricedTileBehaviour
{
    public override bool IsReactingToPlayerInput() => GetTileSessionData()?.IsDestroyed == false;

    protected override void OnInitialized()
    {
        Diggable = new LocationTileComponentDiggableCan(this);
        AddPrice(hidePriceValue: false);
    }

    public override void PlayBreakableSound() => GetAssetKeyword()?.PlaySound(GetAssetKeyword()!.TileBreakSoundID);
    protected override void OnRefreshInteractiveVisual(InteractiveVisualEnum interactiveVisual) { }
}

public sealed class LocationTileDoorBehaviour : LocationTileBaseBehaviour
{
    public override bool IsReactingToPlayerInput() => GetTileSessionData()?.IsOpened == false;

    protected override void OnInitialized()
    {
        Openable = new LocationTileComponentOpenableCan(this);
        Interactable = new LocationTileComponentInteractableCan(this);
    }
}

public sealed class LocationTileLeverBehaviour : LocationPricedTileBehaviour
{
    public override bool IsReactingToPlayerInput() => true;

    protected override void OnInitialized()
    {
        Interactable = new LocationTileComponentInteractableCan(this);
        if (GetTileSessionData()?.IsEnabled == true) GetAssetAnimationBase()?.Pull(true);
        else GetAssetAnimationBase()?.Push(true);
        AddPrice(hidePriceValue: true);
    }
}

public sealed class LocationTileButtonBehaviour : LocationPricedTileBehaviour
{
    public override bool IsReactingToPlayerInput() => true;

    protected override void OnInitialized()
    {
        Interactable = new LocationTileComponentInteractableCan(this);
        AddPrice(hidePriceValue: true);
    }
}

/// <summary>A block to push, pull and turn.</summary>
public sealed class LocationTileDraggableBehaviour : LocationPricedTileBehaviour
{
    public override bool IsReactingToPlayerInput() => true;

    protected override void OnInitialized()
    {
        InitializeDraggableRotatableComponentsByDefinition();
        AddPrice(hidePriceValue: true);
    }
}

/// <summary>Stands as high as its valve lets it.</summary>
public sealed class LocationTileWaterBehaviour : LocationTileBaseBehaviour
{
    protected override void OnInitialized()
    {
        if (GetLocationTileDefinition().WaterValveTileId is not { } valve || LocationModel.GetTileSessionData(valve) is not { } record) return;
        var heights = LocationModel.LocationDefinitions!.GetLocationTileDefinition(valve)!.WaterHeights;
        if (record.WaterValvePosition < 1 || record.WaterValvePosition > heights?.Count) return;
        Transform.Position = Transform.Position with { Y = heights![record.WaterValvePosition - 1] };
    }
}

public sealed class LocationTileChestBehaviour : LocationTileBaseBehaviour
{
    public override bool IsReactingToPlayerInput() => GetTileSessionData()?.IsOpened == false;

    protected override void OnInitialized()
    {
        Openable = new LocationTileComponentOpenableCan(this);
    }
}

public sealed class LocationTileEntranceBehaviour : LocationTileBaseBehaviour
{
    public override bool IsReactingToPlayerInput() => true;
}

public sealed class LocationTilePickupBehaviour : LocationTileBaseBehaviour
{
    public override bool IsReactingToPlayerInput() => true;
    protected override void OnInitialized() => PickUp = new LocationTileComponentPickUpCan(this);
}

public sealed class LocationTileSignBehaviour : LocationTileBaseBehaviour
{
    public override bool IsReactingToPlayerInput() => true;
    protected override void OnInitialized() => Readable = new LocationTileComponentReadableCan(this);
}

public sealed class LocationTileCombinationLockBehaviour : LocationTileBaseBehaviour
{
    public override bool IsReactingToPlayerInput() => GetTileSessionData()?.IsLocked == false;
    protected override void OnInitialized() => Interactable = new LocationTileComponentInteractableCan(this);
}

public sealed class LocationTileLadderBehaviour : LocationTileBaseBehaviour
{
    public override bool IsReactingToPlayerInput() => true;
    protected override void OnInitialized() => Climbable = new LocationTileComponentClimbableCan(this);
}
