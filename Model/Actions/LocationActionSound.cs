using Quarrymoor.Model.Location.Payloads;

namespace Quarrymoor.Model.Actions;

/// <summary>The script lets a sound of the place begin or end, or changes its tune. It goes on when the script has long gone on.</summary>
[ScriptAction("sound_action", IsSkippable = true, Payload = typeof(ActionSoundPayload))]
public sealed class LocationActionSound(ActionBase.Parameters parameters) : LocationActionAtOnce(parameters)
{
    private readonly ActionSoundPayload? _wanted = parameters.ActionDefinition!.GetPayload<ActionSoundPayload>();

    protected override void Change()
    {
        if (_wanted != null)
            Location.ProcessSoundActionCommand(this, _wanted);
    }

    protected override void Show()
    {
        if (_wanted != null)
            Context.ChangeSound(_wanted);
    }
}
