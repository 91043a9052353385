using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Routines;

namespace Quarrymoor.World.Interface.Animators;

/// <summary>
/// Leads one property of one target along a curve, forwards or backwards, after a delay. A new play takes the place of the old one,
/// whose callbacks then don't come. Each kind says in <see cref="CustomAnimatorBase.OnUpdate"/> what it changes.
/// </summary>
public abstract class UICustomAnimator : CustomAnimatorBase
{
    public sealed class EventCalls
    {
        public Action? OnFinished { get; set; }
        public Action? OnFinishedForward { get; set; }
        public Action? OnFinishedBackward { get; set; }
    }

    /// <summary>A moment that somebody looks at while they set it up.</summary>
    public sealed class EditorControllClass
    {
        public bool EditorDebug { get; set; }
        public float EditorTConst { get; set; }
    }

    public EventCalls EventCallbacks { get; } = new();
    public EditorControllClass Editor { get; } = new();
    public Curve Curve { get; set; } = new((0, 0), (1, 1));
    public float Duration { get; set; } = 1;
    public float Delay { get; set; }

    /// <summary>Backwards it runs the same curve from the end to the start, so that what eases out does so both ways.</summary>
    public bool OneDirectionCurve { get; set; }

    /// <summary>1 forwards, -1 backwards.</summary>
    public int PlayDirection { get; private set; } = 1;

    protected override void OnStart()
    {
        Init();
        OnUpdate(0);
    }

    public override void PlayForward() => Play(1);

    public override void PlayReverse() => Play(-1);

    public override void SetToStarTState() => OnUpdate(0);

    public override void SetToEndState() => OnUpdate(1);

    private void Play(int direction)
    {
        EndRoutines();
        PrePlayInit();
        Start(ComputeCustomAnimation(direction));
    }

    private IEnumerator<Wait> ComputeCustomAnimation(int direction)
    {
        yield return Wait.Frame;
        PlayDirection = direction;
        if (Delay > 0)
            yield return Wait.For(Delay);
        bool turned = direction < 0 && !OneDirectionCurve;
        for (float t = 0; t <= 1; t += Duration > 0 ? Host.Clock.Delta / Duration : 2)
        {
            OnUpdate(turned ? 1 - t : t);
            yield return Wait.Frame;
        }
        OnUpdate(turned ? 0 : 1);
        EventCallbacks.OnFinished?.Invoke();
        (direction > 0 ? EventCallbacks.OnFinishedForward : EventCallbacks.OnFinishedBackward)?.Invoke();
    }

    /// <summary>How far the way from the start to the end is done; a curve may run beyond both.</summary>
    protected float Share(float t) => PlayDirection < 0 && OneDirectionCurve ? 1 - Curve.At(t) : Curve.At(t);

    protected float Clamped(float t) => Math.Clamp(Share(t), 0, 1);
}
