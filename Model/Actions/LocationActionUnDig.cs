/*
 * Puts one dug tile back: Change has the location process the command for it, and Show calls UnDig
 * on the tile's diggable component.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>A tile that was dug away is there again.</summary>
[ScriptAction("undestroy_tile")]
public sealed class LocationActionUnDig(ActionBase.Parameters parameters, TileId tileId) : LocationActionAtOnce(parameters)
{
    protected override void Change() => Location.ProcessActionUnDestroyTileCommand(GetCommandProcessorType(), tileId);

    protected override void Show() => Queues.GetTile(tileId).GetLevelComponentDiggable().UnDig();
}
