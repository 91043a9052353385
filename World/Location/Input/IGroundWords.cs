namespace Quarrymoor.World.Location.Input;

/// <summary>
/// Some ground has more to say than that nobody can walk there. A higher layer knows what, and adds itself to the context.
/// </summary>
public interface IGroundWords
{
    /// <param name="ground">"terraces/heather"</param>
    /// <returns>false: there is nothing to say</returns>
    bool Say(string ground);
}
