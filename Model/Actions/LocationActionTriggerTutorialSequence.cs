using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Tutorial;

namespace Quarrymoor.Model.Actions;

/// <summary>
/// The script lets a lesson begin, or says that what the running one waits for is done. Nobody learns where nobody looks.
/// </summary>
[ScriptAction("tutorial_sequence_trigger", Payload = typeof(ActionTutorialSequenceTriggerPayload))]
public sealed class LocationActionTriggerTutorialSequence(ActionBase.Parameters parameters) : LocationActionAtOnce(parameters)
{
    protected override void Change() { }

    protected override void Show()
    {
        if (!Context.IsSeen || ActionDefinition!.GetPayload<ActionTutorialSequenceTriggerPayload>() is not { } payload)
            return;
        var events = Context.GameModelContext.EventAggregator;
        if (payload.SequenceTriggerType == ActionTutorialSequenceTriggerPayload.SequenceTriggerTypeEnum.FINISH)
            events.Trigger(new TutorialSequenceTriggerFinishEvent());
        else if (payload.Trigger is { } lesson)
            events.Trigger(new TutorialSequenceTriggerEvent(lesson));
    }
}
