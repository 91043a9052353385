/*
 * Passes the steps or lessons listed in a script action's payload to the stage's counters. The
 * model stays as it is, and a missing payload counts nothing.
 */
using Quarrymoor.Model.Location.Payloads;

namespace Quarrymoor.Model.Actions;

/// <summary>How far players come is counted: the steps that they take, and the lessons that they begin and end.</summary>
[ScriptAction("dwh_tracking", IsSkippable = true, Payload = typeof(ActionDwhTrackingPayload))]
[ScriptAction("analytics_tracking", IsSkippable = true, Payload = typeof(ActionAnalyticsTrackingPayload))]
public sealed class LocationActionTracking(ActionBase.Parameters parameters) : LocationActionAtOnce(parameters)
{
    protected override void Change() { }

    protected override void Show()
    {
        // The action's name decides which payload type is read. In the other branch,
        // SendTutorialComplete gives CountLesson true and every other event gives it false.
        if (ThisActionName == "dwh_tracking")
            foreach (var step in ActionDefinition!.GetPayload<ActionDwhTrackingPayload>()?.GetDwhData() ?? [])
                Context.CountStep(step.Id, step.Name ?? "");
        else
            foreach (var lesson in ActionDefinition!.GetPayload<ActionAnalyticsTrackingPayload>()?.AnalyticsTrackingData ?? [])
                Context.CountLesson(lesson.EventName == AnalyticsTrackingEnum.SendTutorialComplete);
    }
}
