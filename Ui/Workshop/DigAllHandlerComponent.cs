/*
 * Digs stone by stone through the player's own action queue. While nothing is in process, Update
 * asks Next for a stone and hands it to Dig, which queues the action; its completion callback
 * clears the flag, and a later Update looks for the next stone. The component destroys itself when
 * no stone is found or its action has left the queue unfinished.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Workshop;

/// <summary>
/// Lets the player dig one stone after another, as long as there is one to be reached. Lunch and finds are those of the game.
/// </summary>
public sealed class DigAllHandlerComponent : ThornEngineBehavior<PresentationContext>
{
    private bool _digAllIsInProcess;

    protected override void Update()
    {
        // a tap elsewhere, an empty lunch box or a journey took it out of the queue
        bool wasDropped =
            _digAllIsInProcess && Context.LocationInitializerManagerBehaviour?.QueueManager.PlayerActionQueue.IsEmpty() != false;
        // This test has to come before the plain wait: a dropped action does not clear the flag
        // here, and Update would wait for it forever. A missing place counts as dropped too.
        if (wasDropped)
            Destroy();
        else if (_digAllIsInProcess)
            return;
        else if (Next() is not { } tile)
            Destroy();
        else
            Dig(tile);
    }

    private static IReadOnlyLocationModel? Location => Context.GameModelContext.GetCurrentLocation();

    private static ILocationTileBase? GetLocationTileBase(TileId id) =>
        Location!.LocationPresentationModel.GetLocationObjectsByTileId(id)?.FirstOrDefault() as ILocationTileBase;

    /// <summary>
    /// Takes the first match in the order of the definitions, not the nearest. It searches from the
    /// start each time, as a dug stone can open the way to earlier rows. Null during loading also
    /// ends the digging.
    /// </summary>
    private static ILocationTileBase? Next()
    {
        if (
            Context.PopupManager.IsVisible<LoadingPopupBehaviour>() // on the way to somewhere else
            || Context.LocationInitializerManagerBehaviour?.IsLocationInitialized() != true
            || Location is not { LocationDefinitions: { } definitions } location
        )
            return null;
        var player = location.GetPlayerActorModelReadOnly()!;
        foreach (var row in definitions.GetLocationTileDefinitions())
        {
            if (
                row.TileType != TileTypeEnum.DestroyableTile
                || location.GetTileSessionData(row.Id) is not { IsDestroyed: false }
                || GetLocationTileBase(row.Id) is not { } tile
            )
                continue;
            if (
                player.SessionData.IsGhostWalkEnabled
                || location.IsPath(
                    player.SessionData.LocationActorDefinitionId,
                    location.GetPositionGrid(row.Id),
                    ignoreLastCostOfLastTile: true
                )
            )
                return tile;
        }
        return null;
    }

    private void Dig(ILocationTileBase tile)
    {
        var place = Context.LocationInitializerManagerBehaviour!;
        var player = Location!.LocationPresentationModel.GetPlayerActor()!;
        var dig = new ActorActionDig(
            place.ActionParameters,
            tile.GetLevelComponentDiggable(),
            player.GetLevelComponentActor(),
            player.GetLevelComponentMovable(),
            isRemote: true
        );
        // Callback and flag are set before Start, so an action that completes at once still leaves
        // the flag cleared.
        dig.OnCompleteCustomCallbacks += () => _digAllIsInProcess = false;
        _digAllIsInProcess = true;
        var queue = place.QueueManager.PlayerActionQueue;
        queue.ClearQueue(forceCancel: false);
        queue.AddToActionQueue(dig);
        queue.Start();
    }
}
