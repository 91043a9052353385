/*
 * Shows a tile being worked by the script, and whoever the script names as doing it. Show is
 * sealed to keep the order: a subclass supplies the tile's part in ShowTile, and the actor turns
 * and presses after that.
 */
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>Levers and buttons that the script works. It may name somebody who is seen doing it.</summary>
public abstract class HandledByActorAction(ActionBase.Parameters parameters, TileId tileId) : LocationActionAtOnce(parameters)
{
    protected TileId TileId => tileId;
    protected ILocationTileComponentInteractable Tile => Queues.GetTile(tileId).GetLevelComponentInteractable();
    protected ActorId? Handler => ActionDefinition?.GetActorThatHandlesThisAction();

    protected abstract void ShowTile();

    protected sealed override void Show()
    {
        ShowTile();
        // Nobody named, or nobody here by that id: the tile's part is enough.
        if (Handler is not { } id || Location.GetActorModelReadOnly(id) is not { } model)
            return;
        var actor = Queues.GetActor(model);
        actor.GetLevelComponentMovable().TurnTo(Tile.GetPosition(), ActionTimes.SmoothRotate);
        actor.GetLevelComponentActor().DoAnimationInteractButton();
    }
}
