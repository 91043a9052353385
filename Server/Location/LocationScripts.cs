using Quarrymoor.Model;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Server.Location;

/// <summary>
/// The scripts of the location where a player is. They run here with the game's own actions, or the gate that a lever opened would be
/// shut at the next visit; but what takes effect when, the game knows alone, and says it.
/// </summary>
internal sealed class LocationScripts : NullStage
{
    private readonly IReadOnlyLocationModel _location;

    public LocationScripts(GameModelContext model, IReadOnlyLocationModel location, IEnumerable<WaitingScript> waiting)
        : base(model)
    {
        _location = location;
        QueueManager.InitializeLocation(location);
        QueueManager.IsTold = true;
        QueueManager.Await(waiting);
    }

    public LocationId Location => _location.LocationDefinitionId;
    public List<WaitingScript> Waiting => [.. QueueManager.GetWaitingScripts(), .. QueueManager.GetRounds()];

    /// <summary>The popup stands in the game. When it closes there, a command says so.</summary>
    public override void OpenSpeech(
        IReadOnlyLocationModel location,
        IReadOnlyActorModel talkTo,
        bool executedByPlayer,
        bool isResumed,
        Action onClosed
    ) { }

    /// <returns>false when that was not to be expected</returns>
    public bool Follow(ScriptStep step) =>
        (step.Happening is { } happening ? _location.CanBeAnnounced(happening) : step.Type != ScriptStepType.Happened)
        && QueueManager.Follow(step);

    /// <summary>What the command makes happen waits from now on until the game says that it takes effect.</summary>
    public void After(ICommandInputData input)
    {
        QueueManager.TellScripts();
        if (input is ActorFinishTalkToInput talk)
            QueueManager.EndTalk(talk.TalkedToLocationActorDefinitionId);
        // nobody waits for a bubble: the game says to itself only that it is over
        else if (
            input is ActorStartTalkToInput started
            && _location.GetActorModelReadOnly(started.TalkedToLocationActorDefinitionId)?.SessionData.State is { } state
            && _location.LocationDefinitions!.GetLocationActorStateDefinition(state) is { IsBubble: true }
        )
        {
            _location.ProcessFinishTalkToActorCommand(
                Model.GameModelContext.CommandProcessorType.Client,
                default,
                started.LocationActorDefinitionId,
                started.TalkedToLocationActorDefinitionId,
                pathToActor: false
            );
            QueueManager.TellScripts();
        }
    }

    /// <summary>The player is gone: what scripts had begun is done all the same.</summary>
    public void End()
    {
        var waiting = QueueManager.GetWaitingScripts();
        QueueManager.InitializeLocation(_location);
        QueueManager.FinishElsewhere(_location, waiting, []);
    }
}
