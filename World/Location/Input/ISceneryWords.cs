namespace Quarrymoor.World.Location.Input;

/// <summary>
/// Some ground has more to say than that nobody can walk there, and some furniture, too. A higher layer knows what, and adds itself to the
/// context.
/// </summary>
public interface ISceneryWords
{
    /// <param name="thing">"terraces/heather"</param>
    /// <returns>false: there is nothing to say</returns>
    bool Say(string thing);
}
