/*
 * Measures one page of a talk and sends the result as an event. The clock starts when the object
 * is made, so SpeechPopupBehaviour makes one as it shows a page and calls Track as the page is
 * left.
 */
using Quarrymoor.Client.Texts;
using Quarrymoor.Client.Tracking;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Values;
using Quarrymoor.World;

namespace Quarrymoor.Ui.Speech;

/// <summary>How long a line was read, beside how long it should take. Counted once, and only from the first act on.</summary>
internal sealed class SpeechReadingTimeTrackingData(
    PresentationContext context,
    ActorId actorId,
    LocationId locationId,
    LocationActorStateDefinition state,
    int speechIndex
)
{
    private const float SecondsPerCharacter = .02f;

    private readonly double _showTime = context.Host.Clock.RealTime;
    private bool _wasTracked;

    public void Track()
    {
        if (_wasTracked || !context.GameModelContext.QuestsModelReadOnly.IsQuestActActive(QuestActModel.FirstAct))
            return;
        _wasTracked = true;
        string key = state.Payload.ActorStateSpeeches[speechIndex].LocaId ?? "";
        // The translated text is measured, so the expected time depends on the language: 150
        // characters at .02 seconds give 3000 milliseconds. A line without a key counts as 0
        // characters.
        int characters = key == "" ? 0 : LocalizationProvider.SmartTranslate(key).Length;
        context.MainContext.EventTracking.Send(
            new ReadingTimeEvent(
                locationId,
                actorId,
                state.Id,
                $"{speechIndex}",
                key,
                (long)(characters * SecondsPerCharacter * 1000),
                (long)((context.Host.Clock.RealTime - _showTime) * 1000)
            )
        );
    }
}
