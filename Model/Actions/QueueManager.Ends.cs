using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>Does at its end what others can see of it: the game says when that is.</summary>
internal interface IToldToEnd
{
    /// <param name="cell">where they were stopped on the way, or null</param>
    /// <returns>false when nobody could have come there</returns>
    bool EndNow(GridPosition? cell);
}

// Scripts run on both sides. The game tells which actions have taken effect, and the backend lets the same ones do so
// in its own queues, where time stands still. What a script has begun is always finished: when the player leaves, the rest is played at
// once and unseen, by the game, or by the backend when the game was killed.
public sealed partial class QueueManager
{
    private const string AutomaticTalk = "talk ";

    /// <summary>Seconds that the rest of a script may take; whatever goes on longer goes on for ever.</summary>
    private const int LongestRest = 1000;

    private bool _isFinishing;

    /// <summary>The player is gone, and comes back another time.</summary>
    internal bool IsLeft { get; private set; }

    /// <summary>Nothing begins before the game says that it did.</summary>
    internal bool IsTold { get; set; }

    internal void Tell(ScriptStepType step, string? row, int place = 0, Happening? happening = null, GridPosition? cell = null) =>
        stage.GameModelContext.Note(new ScriptStep(_locationModel!.LocationDefinitionId, step, row, happening, cell, place));

    /// <summary>The same on both sides and at every start, which the framework's own hash is not.</summary>
    internal static int PlaceOf(int above, string name)
    {
        foreach (char c in name)
            above = unchecked((above ^ c) * 16777619);
        return unchecked((above ^ '/') * 16777619);
    }

    // ---- the backend follows

    /// <returns>false when nothing like that was waiting here</returns>
    internal bool Follow(ScriptStep step)
    {
        _unseen.Clear(); // whoever walked since stands elsewhere
        TurnLoops();
        if (step.Type == ScriptStepType.Happened)
            Raise(_locationModel!.LocationDefinitions!, step.Happening!.Value);
        else if (step.Type == ScriptStepType.Ended)
        {
            if (FindRunning(step, static a => a is IToldToEnd) is not IToldToEnd late || !late.EndNow(step.Cell))
                return false;
        }
        else if (step.Type == ScriptStepType.Began && FindRunning(step, static a => a.State == ActionState.Waits) is { } held)
            held.StopWaiting();
        else
        {
            var (queue, action) = _actionQueues.Select(q => (q, q.FindNext(step))).FirstOrDefault(static f => f.Item2 != null);
            // whether it may run is asked before its delay, not after
            if (action == null || action.CanExecute() == (step.Type == ScriptStepType.Skipped) && action.Delay <= 0)
                return false;
            if (step.Type == ScriptStepType.Skipped)
                queue.Drop(action);
            else
                queue.BeginNow(action, mustWait: step.Type == ScriptStepType.Waits);
        }
        Update(1);
        return true;
    }

    private ActionBase? FindRunning(ScriptStep step, Func<ActionBase, bool> isWanted) =>
        _actionQueues
            .SelectMany(static q => q.GetRunning())
            .FirstOrDefault(a => isWanted(a) && LocationComponentActionQueue.IsMeant(a, step));

    /// <summary>The game says with a command of its own that a popup was closed.</summary>
    internal void EndTalk(ActorId partner) =>
        _actionQueues
            .SelectMany(static q => q.GetRunning())
            .OfType<ActorActionTalk>()
            .Where(t => t.IsOpen && t.Partner == partner)
            .MaxBy(static t => t.UniqueExecutionActionId)
            ?.EndNow();

    // ---- the rest

    /// <summary>Somebody who speaks while nobody waits for them goes on at the next visit.</summary>
    internal List<WaitingScript> GetWaitingScripts() =>
        [
            .. _actionQueues
                .Select(static q => q.GetRestOfRunOn())
                .Concat(_actionQueues.Where(static q => !q.IsPart && !IsOnlyTalk(q)).Select(static q => q.GetRest()))
                .Where(static s => s.Actions.Count > 0),
        ];

    private static bool IsOnlyTalk(LocationComponentActionQueue queue) =>
        !queue.IsPart && queue.GetActions().ToArray() is [ActorActionTalk { IsOpen: true }];

    internal void Await(IEnumerable<WaitingScript> scripts)
    {
        foreach (var script in scripts)
        {
            var queue = Resume(script, isPart: script.Loop is not null);
            if (script.Loop is { } decoration)
                _loops[decoration] = new(queue, _now + ShortestRound);
        }
    }

    internal LocationComponentActionQueue Resume(WaitingScript script, bool isPart)
    {
        var queue = LocationComponentActionQueue.Create(script.Sequence, _locationModel!, isSendingCommandToServer: false);
        queue.IsTold = IsTold;
        foreach (var saved in script.Actions)
            if (Restore(saved) is { } action)
            {
                action.Place = saved.Place;
                queue.Restore(action);
            }
        if (!queue.IsEmpty())
            AddAndStartActionQueue(queue, isPart);
        // nobody says a second time that something began, only that it ends
        if (IsTold)
            foreach (var begun in queue.GetActions().Where(static a => a.BeginsAgain).ToList())
                queue.BeginNow(begun, mustWait: begun.Saved!.State == ActionState.Waits);
        return queue;
    }

    private ActionBase? Restore(WaitingAction saved)
    {
        // nobody knows any more whether it had a delay
        var parameters = new ActionBase.Parameters(stage, _locationModel!, Delay: IsTold ? 1 : 0) { Saved = saved };
        if (saved.Row.StartsWith(AutomaticTalk, StringComparison.Ordinal))
            return _locationModel!.GetActorModelReadOnly(new(saved.Row[AutomaticTalk.Length..])) is { } actor
                ? new ActorActionTalk(parameters, actor) { RowId = saved.Row }
                : null;
        return _locationModel!.LocationDefinitions!.GetLocationActionsDefinitions().Find(a => a.Id == saved.Row) is { } definition
            ? Create(parameters with { ActionDefinition = definition })
            : null;
    }

    /// <summary>
    /// Lets time fly until nothing is left. What would begin anew for ever does not, and a talk counts as heard; only the last thing that a
    /// script has to say is kept for whoever comes back.
    /// </summary>
    internal void Finish()
    {
        _isFinishing = true;
        for (int seconds = 0; _actionQueues.Count > 0; seconds++)
        {
            if (seconds == LongestRest)
            {
                Log.Error(
                    $"Scripts of {_locationModel!.LocationDefinitionId.Id} never end: "
                        + $"{string.Join(", ", GetWaitingScripts().SelectMany(static s => s.Actions).Select(static a => a.Row))}"
                );
                _actionQueues = [];
            }
            Update(1);
        }
        _isFinishing = false;
    }

    /// <summary>What was left unfinished in a location.</summary>
    /// <param name="unheard">what has happened without scripts having heard of it</param>
    internal void Finish(IEnumerable<WaitingScript> scripts, IEnumerable<Happening> unheard)
    {
        (_isFinishing, IsLeft) = (true, true);
        Await(scripts);
        foreach (var happening in unheard)
            Raise(_locationModel!.LocationDefinitions!, happening);
        Finish();
    }

    /// <summary>Somebody who calls what called it.</summary>
    private static bool IsLoop(IActionParentGetter? caller)
    {
        for (var above = caller?.ActionParent; above != null; above = above.ActionParent)
            if (above.ThisActionBase?.ActionDefinition is { } row && row == caller!.ThisActionBase?.ActionDefinition)
                return true;
        return false;
    }

    /// <summary>Nothing is to begin here any more.</summary>
    public bool HasLeft => _locationModel == null;

    /// <summary>
    /// The location leaves the screen. Nothing that happened there holds the screen any longer, and what scripts had begun is done.
    /// </summary>
    public void Leave()
    {
        if (_locationModel is not { } location)
            return;
        var unheard = PlayerActionQueue
            .GetRunning()
            .Concat(_actionQueues.SelectMany(static q => q.GetRunning()))
            .SelectMany(static a => a.TakeCaused())
            .Concat(location.TakeHappenings())
            .ToList();
        var rest = GetWaitingScripts();
        foreach (
            var talk in _actionQueues.Where(static q => !IsOnlyTalk(q)).SelectMany(static q => q.GetActions()).OfType<ActorActionTalk>()
        )
            talk.HandOver();
        foreach (var queue in AllQueues.ToList())
            queue.ClearQueue(forceCancel: true);
        InitializeLocation(location);
        FinishElsewhere(location, rest, unheard);
        _locationModel = null;
    }

    /// <summary>Scripts hear what has happened, also of a popup that closes when its location has gone.</summary>
    internal void Hear(IReadOnlyLocationModel location, IReadOnlyList<Happening> happenings)
    {
        if (location != _locationModel)
            FinishElsewhere(location, [], happenings);
        else
            foreach (var happening in happenings)
                Raise(location.LocationDefinitions!, happening);
    }

    internal void FinishElsewhere(IReadOnlyLocationModel location, List<WaitingScript> rest, IReadOnlyList<Happening> unheard)
    {
        // who has come back to the same place has it from the backend by now, where that is done
        if (unheard.Count + rest.Count == 0 || stage.GameModelContext.GetLocation(location.LocationDefinitionId) != location)
            return;
        var unseen = new NullStage(stage.GameModelContext).QueueManager;
        unseen.InitializeLocation(location);
        unseen.Finish(rest, unheard);
    }
}
