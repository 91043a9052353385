/*
 * Brings tiles through a list of decoration states, first in the model and then for the eye.
 * OnExecutedServerCommand sends the commands of all states and notes in _resting where each one
 * leaves the things. OnExecuted resumes or starts called sequences and sets lights; GoOn, run
 * there and on each update, takes states from _next and has Begin show them. _moving and
 * _isCameraBusy hold back the next state, while _called holds back only the completion. _next and
 * _resting must be filled and emptied in step.
 */
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>
/// Decorations get into states, and the camera shows something: one state after another. The model knows all of them at once, so that the
/// place is right however soon the player leaves it; what a state calls begins at once for the same reason.
/// </summary>
[ScriptAction("set_decoration_state", "set_decoration_state_in_session_only", Words = ["decoration_states"])]
public sealed class LocationActionSetDecorationState(ActionBase.Parameters parameters) : ActionBase(parameters)
{
    private readonly Queue<LocationDecorationStateDefinition> _next = new(
        parameters.ActionDefinition!.DecorationStates.Select(
            parameters.LocationModel.LocationDefinitions!.GetLocationDecorationStateDefinition
        )
    );
    private readonly List<LocationComponentActionQueue> _called = [];

    /// <summary>From where each state counts: the model has gone through all of them when the first is seen.</summary>
    private readonly Queue<List<RestingPlace>> _resting = new();
    /// <summary>
    /// The queue that the next state waits for; null counts as finished.
    /// </summary>
    private LocationComponentActionQueue? _moving;
    private bool _isCameraBusy;

    private List<TileId> Tiles => ActionDefinition!.TileIds ?? [];

    protected override void OnExecutedServerCommand()
    {
        // With _next empty no command is sent and nothing is shown again; only the saved called
        // queues are left to OnExecuted.
        if (BeginsAgain)
            _next.Clear(); // all states are there since the last visit
        foreach (var state in _next)
        {
            // Stands outside the loop over the tiles because the command names no tile: it is sent
            // once for a state, even if there are no tiles.
            if (state.PayloadDeserialized is ActionPayloadUnlit)
                Location.ProcessUnlitOverrideStateCommand(GetCommandProcessorType(), state.Id);
            foreach (var tile in Tiles)
                switch (state.PayloadDeserialized)
                {
                    case IMovementPayload movement:
                        Location.ProcessDecorationPositionStateCommand(GetCommandProcessorType(), tile, state.Id);
                        // A movement can end in a rotation state as well, and the model must have
                        // both to match the end of the motion.
                        if (!string.IsNullOrEmpty(movement.FinalRotationState))
                            Location.ProcessDecorationRotationStateCommand(GetCommandProcessorType(), tile, movement.FinalRotationState);
                        break;
                    case ActionPayloadRotate:
                        Location.ProcessDecorationRotationStateCommand(GetCommandProcessorType(), tile, state.Id);
                        break;
                    // Only looping particles leave a state in the model; other types match no case
                    // here and are just shown later.
                    case ActionPayloadParticles { ParticleType: ActionParticleTypeEnum.LOOP }:
                        Location.ProcessDecorationParticleStateCommand(GetCommandProcessorType(), tile, state.Id);
                        break;
                    case ActionPayloadAnimationStackHandler:
                        Location.ProcessDecorationAnimationStackHandlerStateCommand(GetCommandProcessorType(), tile, state.Id);
                        break;
                    case ActionPayloadFollowTarget:
                        Location.ProcessDecorationFollowTargetStateCommand(GetCommandProcessorType(), tile, state.Id);
                        break;
                    case ActionPayloadSyncTransformWithTarget:
                        Location.ProcessDecorationRotationWithTargetStateCommand(GetCommandProcessorType(), tile, state.Id);
                        break;
                    case ActionPayloadAnimation
                    {
                        ActionPayloadAnimationTypeEnum: ActionPayloadAnimation.AnimationTypeEnum.AdvancedAsset
                    } animation:
                        Location.ProcessAnimationSlotCommand(GetCommandProcessorType(), tile, animation.SlotId);
                        break;
                    case ActionPayloadSequence:
                        Location.ProcessDecorationSequenceStateCommand(GetCommandProcessorType(), tile, state.Id);
                        break;
                }
            // Taken after this state's commands and before those of the next: with states A and B
            // the first entry is the place after A, the second that after B. States that move
            // nothing get an entry too, or the two queues would no longer match.
            _resting.Enqueue(
                Things.ConvertAll(static t => new RestingPlace(t.Tile.GetModelDecorationPosition(), t.Tile.GetModelDecorationRotation()))
            );
        }
    }

    protected override void OnExecuted()
    {
        // Resumed queues come first in _called, and its count gives later calls their place.
        foreach (var rest in Saved?.Called ?? [])
            _called.Add(Queues.Resume(rest, isPart: true));
        // Walks through _next without taking anything out, so sequences and lights don't wait for
        // the motions before them. When GoOn reaches these states, Begin has nothing left to do
        // for them.
        foreach (var state in _next)
            if (state.PayloadDeserialized is ActionPayloadSequence sequence)
                Call(sequence);
            else if (state.PayloadDeserialized is ActionPayloadUnlit light)
                Context.Vision.SetLight(light);
        GoOn();
    }

    /// <summary>Whoever is in a loop does it in the next round, and the others once.</summary>
    private void Call(ActionPayloadSequence sequence)
    {
        var looping = Tiles.FindAll(t => Location.GetTileSessionData(t)?.IsLoopStarted == true);
        foreach (var tile in looping)
            Queues.EndLoop(tile);
        // One queue serves all tiles together. With one of three tiles looping, its loop is ended
        // and the queue still starts; with all three looping only the loops are ended. Without
        // tiles nothing loops, and the queue starts.
        if (looping.Count == 0 || looping.Count < Tiles.Count)
            _called.Add(
                Queues.CreateAndStartActionsQueue(
                    sequence.GetLocationActionsData(),
                    this,
                    null,
                    QueueManager.PlaceOf(Place, $"{_called.Count}")
                )
            );
    }

    protected override IEnumerable<LocationComponentActionQueue> CalledQueues => _called;

    protected override void OnUpdate(float deltaTime) => GoOn();

    private void GoOn()
    {
        // Several states can begin in one call, until one of them sets a motion that runs or keeps
        // the camera busy.
        while (Context.IsSeen && !_isCameraBusy && _moving?.IsCompleted() != false && _next.TryDequeue(out var state))
            Begin(state.PayloadDeserialized, _resting.Dequeue());
        // When nobody sees the place, states left in _next are not waited for, but the called
        // queues still are. When it is seen, the last motion and the camera must be done as well.
        if (
            _called.TrueForAll(static q => q.IsCompleted())
            && (!Context.IsSeen || _next.Count == 0 && !_isCameraBusy && _moving?.IsCompleted() != false)
        )
            Complete();
    }

    private void Begin(LocationDecorationActionPayloadBase state, List<RestingPlace> resting)
    {
        switch (state)
        {
            case IMovementPayload or ActionPayloadRotate:
                Move(state, resting);
                break;
            case ActionPayloadParticles particles:
                Sparkle(particles);
                break;
            case ActionPayloadAnimationStackHandler stack: // the next state never waits for it
                Queues.Begin(
                    Things.Select(t => new LocationActionDecorationAnimationStackHandler(
                        new(Context, Location, ExecutedByAction: this),
                        t.Thing,
                        t.Tile,
                        stack
                    ))
                );
                break;
            case ActionPayloadSequence or ActionPayloadUnlit:
                break;
            case ActionPayloadFollowTarget or ActionPayloadSyncTransformWithTarget:
                Queues.Begin(
                    Things.Select(t => new LocationActionDecorationAttached(
                        new(Context, Location, ExecutedByAction: this),
                        t.Thing,
                        t.Tile,
                        state
                    ))
                );
                break;
            case ActionPayloadAnimation animation:
                // Kept in _moving, so the next state waits until the animation's queue is
                // completed.
                _moving = Queues.Begin(
                    Things.Select(t => new LocationActionDecorationAnimation(
                        new(Context, Location, ExecutedByAction: this),
                        t.Thing,
                        animation
                    ))
                );
                break;
            default:
                // old states did not wait for the camera, and nobody waits for it whose time is given
                _isCameraBusy = state.DataVersion > 0 && !IsDurationOverride;
                // The flag is set before this call, so that an answer given while Show still runs
                // is not overwritten and the action left waiting.
                Context.Camera.Show(Location, state, () => _isCameraBusy = false);
                break;
        }
    }

    /// <summary>
    /// Tiles without an object in the presentation drop out, and the others keep the order of
    /// Tiles.
    /// </summary>
    private List<(ILocationObjectBase Thing, TileSessionData Tile)> Things =>
        [
            .. Tiles
                .Select(t => (Location.LocationPresentationModel.GetLocationObjectByDecorationId(t)!, Location.GetTileSessionData(t)!))
                .Where(static t => t.Item1 != null),
        ];

    private void Move(LocationDecorationActionPayloadBase state, List<RestingPlace> resting)
    {
        // Place i in resting belongs to thing i, so Things must give the same tiles in the same
        // order as when the entry was made.
        var motions = Things
            .Select(
                (t, i) =>
                    new LocationActionDecorationMotion(new(Context, Location, ExecutedByAction: this), t.Thing, t.Tile, state, resting[i])
            )
            .ToList();
        // Leaves before motions[0] is read, which would throw on an empty list.
        if (motions.Count == 0)
            return;
        var queue = Queues.Begin(motions);
        // An endless motion is not kept in _moving, or no later state would begin and the action
        // would not complete. The first motion speaks for all of them.
        if (!motions[0].IsEndless)
            _moving = queue;
    }

    private void Sparkle(ActionPayloadParticles particles)
    {
        // Loops go to the things of the tiles; other particles go to the assets that the payload
        // names, whatever the tiles are. Assets without an object or handler are passed over.
        if (particles.ParticleType == ActionParticleTypeEnum.LOOP)
            foreach (var (thing, _) in Things)
                thing.ApplyParticles(particles);
        else
            foreach (var asset in particles.GetParticleAssetIds() ?? [])
                Location.LocationPresentationModel.GetLocationObjectByAssetId(asset)?.GetAssetFXParticleHandler()?.FXStart();
    }
}
