using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>A decoration plays its sequence again and again, until another script has had enough of it.</summary>
[ScriptAction("start_loop", "stop_loop", IsSkippable = true)]
public sealed class LocationActionLoop(ActionBase.Parameters parameters, TileId tileId) : LocationActionAtOnce(parameters)
{
    private bool IsStart => ThisActionName == "start_loop";

    protected override void Change() => Location.ProcessDecorationLoopCommand(GetCommandProcessorType(), tileId, IsStart);

    protected override void Show()
    {
        if (!IsStart)
            Queues.EndLoop(tileId);
    }
}
