/*
 * Advances iterators that yield what they wait for. Starting one runs its first step at once, and
 * only a routine still waiting joins the list. Each pass then steps those whose wait is over, and
 * every step notes the frame and time from which the next wait counts. Ended routines stay listed
 * until Run sweeps them, so ending one during a pass moves no index.
 */
namespace Quarrymoor.Engine.Routines;

/// <summary>Walks the routines of a host once a frame, and those that wait for the end of the frame after all drawing.</summary>
public sealed class RoutineRunner(Host host)
{
    private readonly List<Routine> _all = [];

    /// <summary>For plain objects without a component: runs until it ends.</summary>
    public Routine Start(IEnumerator<Wait> steps) => Start(null, steps);

    internal Routine Start(Component? owner, IEnumerator<Wait> steps)
    {
        var routine = new Routine(steps, owner);
        if (owner is { Dead: true } || owner?.Object.ActiveInTree == false)
        {
            host.Log.Warning($"{owner} is off: its routine does not start.");
            routine.Ended = true;
            steps.Dispose();
            return routine;
        }
        // Before the first step, so that EndAll finds the routine even if that step switches its
        // owner off.
        if (owner != null)
            (owner.Running ??= []).Add(routine);
        Step(routine);
        if (!routine.Ended)
            _all.Add(routine);
        return routine;
    }

    internal static void EndAll(Component owner)
    {
        if (owner.Running == null)
            return;
        // End takes the routine out of Running, which is what lets this loop finish.
        while (owner.Running.Count > 0)
            owner.Running[^1].End();
    }

    internal void Run()
    {
        // Routines started during the pass land behind this count; they have already taken their
        // first step.
        int count = _all.Count;
        for (int i = 0; i < count; i++)
        {
            var routine = _all[i];
            if (!routine.Ended && routine.Steps.Current.What != Wait.Kind.EndOfFrame && IsDue(routine))
                Step(routine);
        }
        _all.RemoveAll(static r => r.Ended);
    }

    internal void RunEndOfFrame()
    {
        int count = _all.Count;
        for (int i = 0; i < count; i++)
            if (!_all[i].Ended && _all[i].Steps.Current.What == Wait.Kind.EndOfFrame)
                Step(_all[i]);
    }

    private bool IsDue(Routine routine)
    {
        // Makes a wait of 0 seconds last until the next frame. End-of-frame waits never come
        // through here, so they can be over in the frame they began.
        if (routine.Since == host.Clock.Frame)
            return false;
        var wait = routine.Steps.Current;
        try
        {
            return wait.What switch
            {
                Wait.Kind.Game => host.Clock.Time >= routine.Due,
                Wait.Kind.Real => host.Clock.RealTime >= routine.Due,
                Wait.Kind.While => !((Func<bool>)wait.Subject!)(),
                Wait.Kind.Until => ((Func<bool>)wait.Subject!)(),
                Wait.Kind.Routine => ((Routine)wait.Subject!).Ended,
                _ => true,
            };
        }
        catch (Exception e)
        {
            Fail(routine, e);
            return false;
        }
    }

    private void Step(Routine routine)
    {
        routine.Stepping = true;
        bool more = false;
        try
        {
            more = routine.Steps.MoveNext();
        }
        catch (Exception e)
        {
            Fail(routine, e);
        }
        routine.Stepping = false;
        // End leaves a stepping iterator undisposed, so one ended or failed during MoveNext is
        // disposed here.
        if (routine.Ended)
        {
            routine.Steps.Dispose();
            return;
        }
        if (!more)
        {
            routine.End();
            return;
        }
        var wait = routine.Steps.Current;
        routine.Since = host.Clock.Frame;
        // The tiny allowance absorbs rounding: half a second from 2.0 is due at 2.499999999.
        routine.Due = wait.Seconds + (wait.What == Wait.Kind.Real ? host.Clock.RealTime : host.Clock.Time) - 1e-9;
    }

    private void Fail(Routine routine, Exception e)
    {
        host.Log.Exception(e, routine.Owner?.ToString() ?? "Routine");
        routine.End();
    }
}
