namespace Quarrymoor.Engine.Routines;

/// <summary>A running routine: ask whether it has ended, end it, or wait for it in another one.</summary>
public sealed class Routine
{
    internal readonly IEnumerator<Wait> Steps;
    internal readonly Component? Owner;
    internal int Since; // the frame in which it began to wait
    internal double Due;
    internal bool Stepping;

    internal Routine(IEnumerator<Wait> steps, Component? owner) => (Steps, Owner) = (steps, owner);

    public bool Ended { get; internal set; }

    /// <summary>Ends it before its next step; a step that is just running is finished.</summary>
    public void End()
    {
        if (Ended)
            return;
        Ended = true;
        if (!Stepping)
            Steps.Dispose();
        Owner?.Running?.Remove(this);
    }
}
