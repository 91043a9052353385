using Quarrymoor.Model.Location;

namespace Quarrymoor.Model.Actions;

/// <summary>
/// Nobody looks: what is said counts as heard, signs are closed as soon as they open, and everything else is not shown. The backend plays
/// scripts on it, and the check of the content does.
/// </summary>
public class NullStage : ILocationStage, ILocationPopups
{
    internal static readonly Silence Nothing = new();

    public NullStage(IGameModelContext gameModelContext)
    {
        GameModelContext = gameModelContext;
        QueueManager = new(this);
    }

    public IGameModelContext GameModelContext { get; }
    public QueueManager QueueManager { get; }
    public bool IsSeen => false;
    public ILocationPopups Popups => this;

    /// <summary>Line by line: scripts may answer each of them.</summary>
    public virtual void OpenSpeech(
        IReadOnlyLocationModel location,
        IReadOnlyActorModel talkTo,
        bool executedByPlayer,
        bool isResumed,
        Action onClosed
    )
    {
        int lines = location
            .LocationDefinitions!.GetLocationActorStateDefinition(talkTo.SessionData.State!)!
            .Payload.ActorStateSpeeches.Count;
        for (int line = Math.Max(0, talkTo.SessionData.SpeechTextIndex + 1); line < lines; line++)
        {
            location.ProcessChangeSpeechTextIndexCommand(
                Model.GameModelContext.CommandProcessorType.Server,
                talkTo.SessionData.LocationActorDefinitionId,
                line
            );
            QueueManager.TellScripts();
        }
        onClosed();
    }

    internal sealed class Silence : ILocationPopups, ILocationMarkers, ILocationControls, ILocationCamera, ILocationVision;
}
