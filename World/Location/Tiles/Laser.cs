/*
 * Lights the glass of a laser tile from its definition, which gives the colours, and its session
 * data, which tells whether it is lit. The glass is set on initialisation, on each enabling once
 * there are graphics, and whenever this tile changes.
 */
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Effects;

namespace Quarrymoor.World.Location.Tiles;

/// <summary>
/// Sends, turns, colours or takes light, and its glass shows which. Some can be moved or turned, others only stand there.
/// </summary>
[Shows(TileTypeEnum.LaserSource), Shows(TileTypeEnum.LaserMirror), Shows(TileTypeEnum.LaserFilter), Shows(TileTypeEnum.LaserTarget)]
public sealed class LocationTileLaserBehaviour : LocationMovableTileBehaviour
{
    public override bool IsReactingToPlayerInput() => GetLocationTileDefinition() is { Draggable: true } or { Rotatable: true };

    protected override void OnInitialized()
    {
        base.OnInitialized();
        ShowGlass();
    }

    protected override void OnEnable()
    {
        // The base listens for changes to turning and dragging, which would go unnoticed without
        // this call.
        base.OnEnable();
        RegisterEvent<LocationModel.LocationModelTileChangedEvent>(OnTileChanged);
        if (Graphics != null)
            ShowGlass();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        UnregisterEvent<LocationModel.LocationModelTileChangedEvent>(OnTileChanged);
    }

    private void OnTileChanged(LocationModel.LocationModelTileChangedEvent changed)
    {
        if (IsMine(changed.Tile))
            ShowGlass();
    }

    private void ShowGlass()
    {
        // Glass that is switched off is found as well; without data or glass there is nothing to
        // show.
        if (GetTileSessionData() is not { } record || Graphics?.GetBelow<IColoredGlass>(inactive: true) is not { } glass)
            return;
        var tile = GetLocationTileDefinition();
        LaserColorId[] colors =
        [
            .. new[] { tile.LaserFrontColorId, tile.LaserRightColorId, tile.LaserBackColorId, tile.LaserLeftColorId }
                .Concat(tile.LaserToColorIds ?? [])
                .Select(static c => (LaserColorId)c),
        ];
        // Sides of colours A, 0, A and NONE with a list holding B give A and B. A source is lit by
        // its own switch, the others by at least one activation; a missing list counts as unlit.
        glass.Show(
            [.. colors.Where(static c => c is not (0 or LaserColorId.NONE)).Distinct()],
            tile.TileType == TileTypeEnum.LaserSource ? record.IsActivated : record.Activations?.Count > 0
        );
    }
}
