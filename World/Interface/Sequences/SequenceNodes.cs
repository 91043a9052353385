using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Routines;

namespace Quarrymoor.World.Interface.Sequences;

/// <summary>One step of a sequence. The next one begins when its routine has ended.</summary>
public abstract class SequenceNode
{
    protected internal abstract IEnumerator<Wait> Run(SequenceControllerBehaviour controller, SequenceData data);
}

/// <summary>A step that takes no time.</summary>
public abstract class SequenceNodeAtOnce : SequenceNode
{
    protected internal sealed override IEnumerator<Wait> Run(SequenceControllerBehaviour controller, SequenceData data)
    {
        Do(controller, data);
        yield break;
    }

    protected abstract void Do(SequenceControllerBehaviour controller, SequenceData data);
}

public sealed class SequenceNodeActivateSceneObject(SceneObject target, bool activate) : SequenceNodeAtOnce
{
    protected override void Do(SequenceControllerBehaviour controller, SequenceData data) => target.Active = activate;
}

public sealed class SequenceNodeCallFunction(Action<SequenceData> function) : SequenceNodeAtOnce
{
    protected override void Do(SequenceControllerBehaviour controller, SequenceData data) => function(data);
}

/// <summary>Goes on with one of two sequences, behind everything that waits already.</summary>
public sealed class SequenceNodeConditionFunction(Func<SequenceData, bool> function, string? sequenceOnTrue, string? sequenceOnFalse)
    : SequenceNodeAtOnce
{
    protected override void Do(SequenceControllerBehaviour controller, SequenceData data)
    {
        if ((function(data) ? sequenceOnTrue : sequenceOnFalse) is { } next)
            controller.RunOrScheduleSequence(next, data);
    }
}

/// <param name="maxWaitTime">seconds; 0 waits for as long as it takes</param>
public sealed class SequenceNodeWaitFunction(Func<SequenceData, bool> function, float maxWaitTime = 0) : SequenceNode
{
    protected internal override IEnumerator<Wait> Run(SequenceControllerBehaviour controller, SequenceData data)
    {
        for (float left = maxWaitTime; !function(data); left -= controller.Host.Clock.Delta)
        {
            if (maxWaitTime > 0 && left <= 0)
                yield break;
            yield return Wait.Frame;
        }
    }
}

public sealed class SequenceNodeDelay(float duration = 1) : SequenceNode
{
    protected internal override IEnumerator<Wait> Run(SequenceControllerBehaviour controller, SequenceData data)
    {
        if (duration > 0)
            yield return Wait.For(duration);
    }
}

public sealed class SequenceNodeInitTargetBehaviour(SequenceTargetBehaviour target) : SequenceNodeAtOnce
{
    protected override void Do(SequenceControllerBehaviour controller, SequenceData data) => target.Init(data);
}

/// <summary>Shows a picture out of the data, or the placeholder.</summary>
public sealed class SequenceNodeSetSprite(Image target, string dataKey, Picture? placeholder = null, bool hideWhenNoSprite = false)
    : SequenceNodeAtOnce
{
    protected override void Do(SequenceControllerBehaviour controller, SequenceData data)
    {
        target.Picture = data.Get<Picture>(dataKey) ?? placeholder;
        if (hideWhenNoSprite)
            target.Object.Active = target.Picture != null;
    }
}

/// <summary>Writes the text of a key out of the data.</summary>
public sealed class SequenceNodeSetText(Label target, string dataKey) : SequenceNodeAtOnce
{
    protected override void Do(SequenceControllerBehaviour controller, SequenceData data) =>
        LocalizationBehaviour.Handle(target, data.Get<string>(dataKey));
}

/// <summary>Base of the steps that speak to an animation: one of the scene, or one whose object comes with the data.</summary>
public abstract class SequenceNodeAnimGraphBase(GraphController? controller, string? dataKey) : SequenceNode
{
    protected internal sealed override IEnumerator<Wait> Run(SequenceControllerBehaviour sequences, SequenceData data)
    {
        var graph =
            dataKey == null
                ? controller
                : data.Get<GraphController>(dataKey) ?? data.Get<Transform>(dataKey)?.Object.Get<GraphController>();
        if (graph.Alive())
            return Run(graph, data);
        if (graph == null)
            sequences.Host.Log.Error($"The animation of {GetType().Name} was not found: {dataKey}");
        return Enumerable.Empty<Wait>().GetEnumerator(); // or it has gone meanwhile
    }

    protected abstract IEnumerator<Wait> Run(GraphController graph, SequenceData data);
}

/// <summary>
/// Plays an input to its output, or only until it tells of an event. An animation that nobody drew answers in the next frame, one that is
/// switched off ends the step.
/// </summary>
public sealed class SequenceNodeAnimGraph(
    GraphController? controller = null,
    string? dataKey = null,
    string input = "Input",
    string output = "Output",
    string? finishEvent = null
) : SequenceNodeAnimGraphBase(controller, dataKey)
{
    protected override IEnumerator<Wait> Run(GraphController graph, SequenceData data)
    {
        bool isOver = false;
        var given = new GraphData(graph.Transform) { ["Data"] = data };
        void Hear(string name, GraphData? from) => isOver |= name == finishEvent && from == given;
        var events = graph.Host.Get<GraphHub>();
        events.Heard += Hear;
        try
        {
            graph.Play(given, input, finishEvent ?? output, () => isOver = true);
            while (!isOver && graph.Alive() && graph.Object.ActiveInTree)
                yield return Wait.Frame;
        }
        finally
        {
            events.Heard -= Hear;
        }
    }
}

/// <summary>Gives an animation a value out of the data.</summary>
public sealed class SequenceNodeAnimGraphSetVariable(
    string variable,
    string valueKey,
    GraphController? controller = null,
    string? dataKey = null
) : SequenceNodeAnimGraphBase(controller, dataKey)
{
    protected override IEnumerator<Wait> Run(GraphController graph, SequenceData data)
    {
        if (data.Get<object>(valueKey) is { } value)
            graph.Set(variable, value);
        yield break;
    }
}

/// <summary>Tells an animation where something of the data stands, in its own coordinates.</summary>
public sealed class SequenceNodeAnimGraphSetPosition(
    string variable,
    string targetKey,
    GraphController? controller = null,
    string? dataKey = null
) : SequenceNodeAnimGraphBase(controller, dataKey)
{
    protected override IEnumerator<Wait> Run(GraphController graph, SequenceData data)
    {
        if (data.Get<RectTransform>(targetKey) is { } target)
            graph.Set(variable, ((RectTransform)graph.Transform).In(target.Center));
        yield break;
    }
}

public sealed class SequenceNodeAnimGraphStop(GraphController? controller = null, string? dataKey = null)
    : SequenceNodeAnimGraphBase(controller, dataKey)
{
    protected override IEnumerator<Wait> Run(GraphController graph, SequenceData data)
    {
        graph.Stop();
        yield break;
    }
}
