/*
 * Keeps what a turnable tile shows and sounds like: the arrows over it, the loop sound and the
 * cost of a turn. The turning is not done here: Rotate just stores a flag that GetIsRotating
 * returns. The arrows stay from CreatePermanentRotationMarker, which the constructor calls on
 * request, until DestroyPermanentRotationMarker. The second class ignores all of this and also
 * fits objects that are not tiles.
 */
using Quarrymoor.Engine;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Effects;
using Quarrymoor.World.Location.Objects;
using Quarrymoor.World.Location.Tiles;

namespace Quarrymoor.World.Location.Components;

/// <summary>Can be turned: arrows over it say so as long as it may be.</summary>
public sealed class LocationObjectComponentRotatableCan : LocationObjectComponentBase, ILocationObjectComponentRotatable
{
    private readonly LocationTileBaseBehaviour _tile;
    private readonly LoopSound _sound;
    private SceneObject? _rotationArrows;
    private bool _isRotating;

    public LocationObjectComponentRotatableCan(LocationTileBaseBehaviour tile, bool createMarker)
        : base(tile)
    {
        _tile = tile;
        _sound = new(tile, tile.GetAssetKeyword()?.TileRotationSoundID ?? 0);
        if (createMarker)
            CreatePermanentRotationMarker();
    }

    public TileId GetTileId() => _tile.GetTileId();

    public void Rotate(bool isRotating) => _isRotating = isRotating;

    public bool GetIsRotating() => _isRotating;

    /// <summary>
    /// The passing marker has no look of its own here; just the permanent one puts arrows up.
    /// </summary>
    public void CreateRotationMarker() { }

    public void DestroyRotationMarker() { }

    public void CreatePermanentRotationMarker()
    {
        // Keeps it to one set of arrows: a second call changes nothing while the first set is
        // alive, but arrows that have been destroyed can be made anew.
        if (_rotationArrows.Alive())
            return;
        // The arrows hang on the RotationHolder of the text handler, so without a handler there is
        // no place for them.
        if (_tile.GetAssetKeyword()?.GetTextHandler(true) is not { } text)
        {
            Model.Framework.Log.Warning("TileTextHandler not exist!");
            return;
        }
        _rotationArrows = text.RotationHolder.Add("Arrows", o => o.Add<RotationArrows>());
    }

    public void DestroyPermanentRotationMarker()
    {
        // May be called when there are no arrows. Dropping the reference lets a later call create
        // them again.
        _rotationArrows?.Destroy();
        _rotationArrows = null;
    }

    public void SoundStartRotation() => _sound.Play();

    public void SoundStopRotation() => _sound.Stop();

    public void ShowSpendEnergyMarker(int priceEnergyAmount) => SpentEnergy.Show(_tile, priceEnergyAmount);
}

public sealed class LocationObjectComponentRotatableCanNot(LocationObjectBaseBehaviour locationObject)
    : LocationObjectComponentBase(locationObject),
        ILocationObjectComponentRotatable
{
    /// <summary>
    /// Null, as the object need not be a tile; callers have to be ready for that.
    /// </summary>
    public TileId? GetTileId() => null;

    public void Rotate(bool isRotating) { }

    public bool GetIsRotating() => false;

    public void CreateRotationMarker() { }

    public void DestroyRotationMarker() { }

    public void CreatePermanentRotationMarker() { }

    public void DestroyPermanentRotationMarker() { }

    public void SoundStartRotation() { }

    public void SoundStopRotation() { }

    public void ShowSpendEnergyMarker(int priceEnergyAmount) { }
}
