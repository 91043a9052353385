namespace Quarrymoor.Model.Actions;

/// <summary>When others notice what an action has changed. Its queue waits for that, and then lets scripts answer.</summary>
/// <param name="After">seconds; an action that ends sooner is noticed at its end</param>
/// <param name="IsAnsweredLast">what comes next in the queue begins before the answers do</param>
public readonly record struct TakesEffect(float After, bool IsAnsweredLast = false)
{
    public static readonly TakesEffect AtOnce = new(0),
        AtItsEnd = new(float.PositiveInfinity),
        AfterItsEnd = new(float.PositiveInfinity, IsAnsweredLast: true);

    public static TakesEffect WhenSeen(float seconds) => new(seconds);
}
