/*
 * Shows the energy price of one tile through the text handler of its asset. Create reads the price
 * once and fetches the handler, and from then on UpdateEnergyPrice redraws colour, icon and
 * number. It runs when the component is enabled, when the player's actor has moved and when one of
 * the two setters changes something. Without a handler all of this does nothing.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Visuals;

namespace Quarrymoor.World.Location.Tiles;

/// <summary>
/// What the use of a tile costs, written over it. It pales with the way to the player and vanishes, unless the player is on the way there.
/// </summary>
public sealed class LocationTilePriceController : ThornEngineBehavior<PresentationContext>
{
    /// <summary>Cells from which on it is not seen any more.</summary>
    private const int Reach = 6;

    private LocationTileBaseBehaviour _locationTileBehaviour = null!;
    /// <summary>
    /// Stays null if the tile costs no energy or has no asset keyword, and then nothing is ever
    /// drawn.
    /// </summary>
    private AssetTextHandler? _assetTextHandler;
    private int _tileFullEnergyPrice;
    private bool _forceShowEnergy,
        _hidePriceValue,
        _isVisible = true;

    private ILocationActorObject? Player => _locationTileBehaviour.LocationModel.LocationPresentationModel.GetPlayerActor();

    /// <param name="hidePriceValue">only the sign of energy, no number</param>
    public static LocationTilePriceController Create(LocationTileBaseBehaviour tile, bool hidePriceValue) =>
        tile.Object.Add<LocationTilePriceController>(c =>
        {
            (c._locationTileBehaviour, c._hidePriceValue) = (tile, hidePriceValue);
            c._tileFullEnergyPrice = MaterialsModelExtension.GetAllInteractionPriceAmount(
                Context.GameModelContext,
                tile.GetLocationTileDefinition(),
                MaterialIdEnum.ENERGY
            );
            if (c._tileFullEnergyPrice > 0)
                c._assetTextHandler = tile.GetAssetKeyword()?.GetTextHandler(true);
            c._assetTextHandler?.SetText($"{c._tileFullEnergyPrice}");
            c.UpdateEnergyPrice();
        });

    protected override void OnEnable()
    {
        RegisterEvent<ActorModel.ActorMovedEvent>(OnActorMoved);
        // Makes up for moves missed while disabled. Before Create has set the handler this returns
        // at once, so an early enabling does no harm.
        UpdateEnergyPrice();
    }

    protected override void OnDisable() => UnregisterEvent<ActorModel.ActorMovedEvent>(OnActorMoved);

    private void OnActorMoved(ActorModel.ActorMovedEvent moved)
    {
        if (moved.Actor.LocationActorDefinitionId == Player?.ActorId)
            UpdateEnergyPrice();
    }

    public void UpdateEnergyPrice()
    {
        if (!_isVisible || _assetTextHandler == null)
            return;
        // Whole cells only, so the strength changes in steps; no player counts as out of reach.
        float distance = Player is { } player
            ? MathF.Floor((player.Transform.Position - _locationTileBehaviour.Transform.Position).Length())
            : Reach;
        // At a distance of 2.8 the floor is 2 and the strength 1 - 2 / 6, about .67; from 6 on it
        // is 0.
        float strength = _forceShowEnergy ? 1 : MathF.Max(0, 1 - distance / Reach);
        _assetTextHandler.SetTextColor(_assetTextHandler.GetTextColor() with { W = strength });
        // True only if the tile lies in the same column as the player and exactly one cell further
        // in z.
        _assetTextHandler.SetBehindSomebody(
            Player is { } before
                && Space.Cell(before.Transform.Position) is var (x, z)
                && Space.Cell(_locationTileBehaviour.Transform.Position) == (x, z + 1)
        );
        _assetTextHandler.ShowEnergyIcon(strength > 0);
        _assetTextHandler.ShowText(strength > 0 && !_hidePriceValue);
    }

    public void SetVisible(bool value)
    {
        if (_isVisible == value)
            return;
        _isVisible = value;
        // Hiding has to happen here, because UpdateEnergyPrice returns at once while the price is
        // not visible; when it becomes visible, that call draws it again.
        _assetTextHandler?.ShowEnergyIcon(false);
        _assetTextHandler?.ShowText(false);
        UpdateEnergyPrice();
    }

    public void SetForceShowEnergy(bool value)
    {
        // Remembered even while hidden, and takes effect when the price is made visible.
        _forceShowEnergy = value;
        UpdateEnergyPrice();
    }
}
