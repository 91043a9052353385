using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Routines;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.World.Interface.Sequences;

/// <summary>What the steps of one request share, by name.</summary>
public sealed class SequenceData(Dictionary<string, object?>? values = null)
{
    private readonly Dictionary<string, object?> _values = values ?? [];

    public SequenceData Add(string key, object? value)
    {
        _values[key] = value;
        return this;
    }

    /// <summary>Null when nothing of that kind is there.</summary>
    public T? Get<T>(string key)
        where T : class => _values.GetValueOrDefault(key) as T;
}

/// <summary>A panel that takes its content from a sequence.</summary>
public abstract class SequenceTargetBehaviour : ThornEngineBehavior<PresentationContext>
{
    public abstract void Init(SequenceData data);
}

/// <summary>
/// Plays short scripts of the interface, one step at a time: whatever is asked for while something plays waits behind it. A step that
/// fails is logged, and the next one comes.
/// </summary>
public sealed class SequenceControllerBehaviour : Component
{
    private readonly record struct RunningNode(SequenceData Data, SequenceNode Node);

    private readonly Dictionary<string, SequenceNode[]> _sequences = [];
    private readonly Queue<RunningNode> _queue = [];
    private Routine? _running;
    private int _run;

    public bool IsRunning { get; private set; }

    /// <summary>A sequence under its name.</summary>
    public SequenceControllerBehaviour Has(string name, params SequenceNode[] nodes)
    {
        _sequences[name] = nodes;
        return this;
    }

    public void RunOrScheduleSequence(string name, SequenceData? data = null)
    {
        if (!_sequences.TryGetValue(name, out var nodes))
        {
            Log.Error($"Sequence with name '{name}' not found!");
            return;
        }
        data ??= new();
        foreach (var node in nodes)
            _queue.Enqueue(new(data, node));
        if (!IsRunning && Object.ActiveInTree)
            Begin();
    }

    private void Begin()
    {
        IsRunning = true;
        _running = Start(Play(++_run));
    }

    // what was asked for before it was seen
    protected override void OnEnable()
    {
        if (_queue.Count > 0)
            Begin();
    }

    /// <summary>Forgets what waits, and does not wait any more for what is on its way.</summary>
    public void Clear()
    {
        _queue.Clear();
        (IsRunning, _run) = (false, _run + 1);
        _running?.End();
    }

    // its routine has ended with it
    protected override void OnDisable() => Clear();

    /// <param name="run">what was cleared meanwhile takes no step of a later request</param>
    private IEnumerator<Wait> Play(int run)
    {
        while (run == _run && _queue.TryDequeue(out var next))
        {
            using var steps = next.Node.Run(this, next.Data);
            while (Goes(steps))
                yield return steps.Current;
        }
        if (run == _run)
            IsRunning = false;
    }

    private bool Goes(IEnumerator<Wait> steps)
    {
        try
        {
            return steps.MoveNext();
        }
        catch (Exception e)
        {
            Host.Log.Exception(e, ToString());
            return false;
        }
    }
}
