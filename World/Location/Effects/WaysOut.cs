/*
 * Places a tappable marker over each entrance that leads on to a next location, while the player
 * has a path to it. OnCreate picks the entrances once; after that a tile change raises a flag, and
 * the next Update compares each entrance with its marker and creates or destroys only where the
 * two disagree. A tap on a marker is passed to the input controller as a click on the entrance
 * tile.
 */
using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Input;
using Quarrymoor.World.Markers;

namespace Quarrymoor.World.Location.Effects;

/// <summary>Marks where a place goes on, as soon as the player could walk there. The way back is not marked.</summary>
public sealed class WaysOut : ThornEngineBehavior<PresentationContext>
{
    /// <summary>Over the roof of a gatehouse.</summary>
    private static readonly Vector3 Above = new(0, 2.6f, 0);

    /// <summary>
    /// The keys are fixed in OnCreate; a null value means that the entrance has no marker at
    /// present.
    /// </summary>
    private readonly Dictionary<LocationTileDefinition, WayOutMarkerBehaviour?> _ways = [];
    private bool _hasChanged = true;

    private static LocationInitializerManagerBehaviour Place => Context.LocationInitializerManagerBehaviour!;

    protected override void OnCreate()
    {
        // Entrances whose target is not among these locations get no entry and so are never
        // marked.
        var next = LevelPreloaderBehaviour.NextLocations(Context.GameModelContext, Place.GetLocationId());
        foreach (var tile in Place.Model!.LocationDefinitions!.GetLocationTileDefinitions())
            if (tile is { TileType: TileTypeEnum.Entrance, TargetLocationId: { } target } && next.Contains(target))
                _ways[tile] = null;
        RegisterEvent<LocationModel.LocationModelTileChangedEvent>(OnTileChanged);
    }

    protected override void OnDestroy()
    {
        if (Context == null)
            return;
        UnregisterEvent<LocationModel.LocationModelTileChangedEvent>(OnTileChanged);
        // Entrances that are not marked hold null, and a marker may already be gone, so only
        // living ones are destroyed.
        foreach (var marker in _ways.Values)
            if (marker.Alive())
                Context.MarkerManager.DestroyMarker(marker);
    }

    private void OnTileChanged(LocationModel.LocationModelTileChangedEvent _) => _hasChanged = true;

    protected override void Update()
    {
        // Until the model has a player the flag stays raised, and the check is tried again next
        // frame.
        if (!_hasChanged || Place.Model?.GetPlayerActorModelReadOnly() is not { } player)
            return;
        _hasChanged = false;
        // Goes through a copy, because the loop writes to the dictionary.
        foreach (var (way, marker) in _ways.ToArray())
        {
            // The entrance must be activated and also have a path from the player; either alone
            // leaves it unmarked.
            bool isOpen =
                Place.Model.GetTileSessionData(way.Id)?.IsActivated == true
                && Place.Model.IsPath(
                    player.SessionData.LocationActorDefinitionId,
                    Place.Model.GetPositionGrid(way.Id),
                    ignoreLastCostOfLastTile: false
                );
            // A marker that already fits is left alone, so repeated tile changes do not make a
            // second one.
            if (isOpen && marker == null)
                _ways[way] = Mark(way.Id);
            else if (!isOpen && marker != null)
            {
                Context.MarkerManager.DestroyMarker(marker);
                _ways[way] = null;
            }
        }
    }

    private static WayOutMarkerBehaviour Mark(TileId way)
    {
        var marker = Context.MarkerManager.CreateMarker<WayOutMarkerBehaviour>(
            Place.Model!.GetPositionWorld(way),
            isWorld: true,
            MarkerManager.MarkerLayer.BOTTOM,
            Above
        );
        // Cell and tile are looked up at the moment of the tap, not when the marker is made.
        marker.Tapped = () =>
            Place.Object.Get<InputControllerBehaviour>()!.ClickOnTile(Place.Model!.GetPositionGrid(way), Place.QueueManager.GetTile(way));
        return marker;
    }
}
