using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>
/// The mist lifts from a part of the location, or covers it. All of its tiles at once: first each is written down, then each is seen.
/// </summary>
[ScriptAction("enable_vision", "disable_vision")]
public sealed class LocationActionVision(ActionBase.Parameters parameters) : LocationActionAtOnce(parameters)
{
    private List<TileId> Tiles => ActionDefinition!.TileIds ?? [];
    private bool IsEnabled => ThisActionName == "enable_vision";

    protected override void Change()
    {
        foreach (var tile in Tiles)
            Location.ProcessVisionCommand(GetCommandProcessorType(), tile, IsEnabled);
    }

    protected override void Show()
    {
        foreach (var tile in Tiles)
            Context.Vision.SetVision(tile, IsEnabled);
    }
}
