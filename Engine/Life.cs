/*
 * Carries components through creation, enabling, starting, disabling and destruction, with flags
 * on each component recording how far it has come. Waking a tree creates and shows its components;
 * a newly shown one waits in _starts until RunStarts enters it into the phase lists and starts it.
 * Destroying only marks and queues: the last callbacks run from _ends, in RunDestructions or at
 * once in DestroyNow. Flags change before the callback they belong to, so callbacks may call back
 * into this class, and what they throw is logged so that the rest still get their turn.
 */
using Quarrymoor.Engine.Routines;

namespace Quarrymoor.Engine;

/// <summary>
/// When which callback of a component is due. Before each call it is asked again, since any callback may switch off or
/// destroy what comes after it.
/// </summary>
internal sealed class Life(Host host)
{
    /// <summary>
    /// Hiding takes nothing out of here, so an entry may be stale or present twice; RunStarts sorts
    /// that out by the flags.
    /// </summary>
    private readonly List<Component> _starts = [];
    /// <summary>
    /// Shown is the state at the moment of destruction, kept because End clears IsShown long before
    /// OnDisable is called.
    /// </summary>
    private readonly List<(Component Component, bool Shown)> _ends = [];
    private readonly List<(SceneObject Object, double Due)> _later = [];
    /// <summary>
    /// A callback may wake another tree while an outer loop still walks its own list, so each call
    /// takes a separate one.
    /// </summary>
    private readonly Stack<List<Component>> _spare = new();

    public readonly PhaseList Ticks = new(host, 0, c => c.CallTick());
    public readonly PhaseList Updates = new(host, 1, c => c.CallUpdate());
    public readonly PhaseList LateUpdates = new(host, 2, c => c.CallLateUpdate());

    // ---- waking and sleeping

    /// <summary>Gives a tree that became active all its OnCreate, then all its OnEnable.</summary>
    public void Wake(SceneObject root)
    {
        if (!root.ActiveInTree)
            return;
        var tree = _spare.TryPop(out var spare) ? spare : [];
        Collect(root, tree);
        for (int i = 0; i < tree.Count; i++)
            Create(tree[i]);
        for (int i = 0; i < tree.Count; i++)
            Show(tree[i]);
        tree.Clear();
        _spare.Push(tree);
    }

    public void Wake(Component component)
    {
        Create(component);
        Show(component);
    }

    private static void Collect(SceneObject o, List<Component> into)
    {
        int from = into.Count;
        Walk(o);
        // Insertion sort by Kind.Order. The strict comparison keeps equals as walked, parents
        // before children: orders 0, 5, 0 become 0, 0, 5 with the zeros unswapped.
        for (int i = from + 1; i < into.Count; i++) // stable, and nearly always already in order
        for (int k = i; k > from && into[k].Kind.Order < into[k - 1].Kind.Order; k--)
            (into[k], into[k - 1]) = (into[k - 1], into[k]);

        void Walk(SceneObject at)
        {
            if (!at.Active)
                return;
            foreach (var component in at.Components)
                into.Add(component);
            foreach (var child in at.Children)
                Walk(child);
        }
    }

    private void Create(Component c)
    {
        // Working is not asked here, only in Show: a component that fails it still gets OnCreate,
        // but no OnEnable.
        if (c.WasCreated || c.Dead || !c.Object.ActiveInTree)
            return;
        c.WasCreated = true;
        try
        {
            c.CallCreate();
        }
        catch (Exception e)
        {
            host.Log.Exception(e, c.ToString());
        }
    }

    public void Show(Component c)
    {
        if (!c.WasCreated || c.IsShown || !c.Working)
            return;
        c.IsShown = true;
        if (c.WasStarted)
            Join(c);
        else
            _starts.Add(c);
        try
        {
            c.CallEnable();
        }
        catch (Exception e)
        {
            host.Log.Exception(e, c.ToString());
        }
    }

    public void Sleep(SceneObject root)
    {
        var tree = _spare.TryPop(out var spare) ? spare : [];
        root.AllBelow(tree, inactive: true);
        for (int i = 0; i < tree.Count; i++)
        {
            // Done for hidden components too, for which Hide returns at once.
            RoutineRunner.EndAll(tree[i]);
            Hide(tree[i]);
        }
        tree.Clear();
        _spare.Push(tree);
    }

    public void Hide(Component c)
    {
        if (!c.IsShown)
            return;
        c.IsShown = false;
        Leave(c);
        try
        {
            c.CallDisable();
        }
        catch (Exception e)
        {
            host.Log.Exception(e, c.ToString());
        }
    }

    private void Join(Component c)
    {
        if (c.Kind.Ticks)
            Ticks.Add(c);
        if (c.Kind.Updates)
            Updates.Add(c);
        if (c.Kind.LateUpdates)
            LateUpdates.Add(c);
    }

    private void Leave(Component c)
    {
        Ticks.Remove(c);
        Updates.Remove(c);
        LateUpdates.Remove(c);
    }

    /// <summary>What a start creates still starts in the same phase.</summary>
    public void RunStarts()
    {
        for (int i = 0; i < _starts.Count; i++)
        {
            var c = _starts[i];
            if (c.WasStarted || !c.IsShown)
                continue;
            c.WasStarted = true;
            // Joining comes before OnStart so that a component which hides or destroys itself
            // there is taken out of the lists again.
            Join(c);
            try
            {
                c.CallStart();
            }
            catch (Exception e)
            {
                host.Log.Exception(e, c.ToString());
            }
        }
        _starts.Clear();
    }

    // ---- destruction

    public void Destroy(SceneObject o)
    {
        if (o.Dead)
            return;
        End(o);
        o.Detach();
    }

    /// <summary>
    /// At time 10 with 2.5 seconds, it goes in the first RunDestructions at 12.5 or later.
    /// </summary>
    public void Destroy(SceneObject o, double seconds) => _later.Add((o, host.Clock.Time + seconds));

    public void Destroy(Component c)
    {
        if (c.Dead)
            return;
        End(c);
        c.Object.Forget(c);
    }

    public void DestroyNow(SceneObject o)
    {
        if (o.Dead)
            return;
        // With 3 entries already waiting, only those from index 3 on are run and removed; the
        // earlier ones keep their turn.
        int from = _ends.Count;
        Destroy(o);
        RunDestructions(from);
    }

    private void End(SceneObject o)
    {
        foreach (var component in o.Components)
            End(component);
        foreach (var child in o.Children)
            End(child);
        o.Dead = true;
    }

    private void End(Component c)
    {
        if (c.Dead)
            return;
        RoutineRunner.EndAll(c);
        Leave(c);
        c.Dead = true;
        // Without an OnCreate there is neither OnDisable nor OnDestroy.
        if (c.WasCreated)
            _ends.Add((c, c.IsShown));
        c.IsShown = false;
    }

    public void RunDestructions()
    {
        // Backwards, since RemoveAt shifts only entries already visited.
        for (int i = _later.Count - 1; i >= 0; i--)
        {
            if (_later[i].Due > host.Clock.Time)
                continue;
            var due = _later[i].Object;
            _later.RemoveAt(i);
            Destroy(due);
        }
        RunDestructions(0);
    }

    private void RunDestructions(int from)
    {
        for (int i = from; i < _ends.Count; i++)
        {
            var (c, shown) = _ends[i];
            try
            {
                if (shown)
                    c.CallDisable();
            }
            catch (Exception e)
            {
                host.Log.Exception(e, c.ToString());
            }
            // A separate try, so a failing OnDisable does not cost the component its OnDestroy.
            try
            {
                c.CallDestroy();
            }
            catch (Exception e)
            {
                host.Log.Exception(e, c.ToString());
            }
        }
        _ends.RemoveRange(from, _ends.Count - from);
    }
}
