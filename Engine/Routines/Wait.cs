namespace Quarrymoor.Engine.Routines;

/// <summary>What a routine waits for. A plain <c>yield return default</c> waits for the next frame.</summary>
public readonly struct Wait
{
    internal enum Kind : byte
    {
        Frame,
        Game,
        Real,
        EndOfFrame,
        While,
        Until,
        Routine,
    }

    internal readonly Kind What;
    internal readonly double Seconds;
    internal readonly object? Subject;

    private Wait(Kind what, double seconds = 0, object? subject = null)
    {
        What = what;
        Seconds = seconds;
        Subject = subject;
    }

    public static readonly Wait Frame = default;

    /// <summary>After all drawing of this frame.</summary>
    public static readonly Wait EndOfFrame = new(Kind.EndOfFrame);

    /// <summary>Game time; 0 is the next frame.</summary>
    public static Wait For(double seconds) => new(Kind.Game, seconds);

    /// <summary>Seconds of the real clock, even when the game runs slower than that.</summary>
    public static Wait Real(double seconds) => new(Kind.Real, seconds);

    /// <summary>Asked once a frame, from the next frame on.</summary>
    public static Wait While(Func<bool> condition) => new(Kind.While, 0, condition);

    public static Wait Until(Func<bool> condition) => new(Kind.Until, 0, condition);

    public static Wait For(Routine other) => new(Kind.Routine, 0, other);

    public static implicit operator Wait(Routine other) => For(other);
}
