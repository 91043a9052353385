using Quarrymoor.Engine;

namespace Quarrymoor.Game.Sandbox;

/// <summary>Numbers that the sandbox shares, and how its parts find one another.</summary>
public static class ProjectConstants
{
    /// <summary>The level that is loaded first, by its place in the list of scenes.</summary>
    public const int LOAD_DEVELOPSCENE_ID = 2;

    /// <summary>The layer of everything that can be tapped in the level.</summary>
    public const int EntityLayer = 10;

    /// <summary>The first one in all scenes.</summary>
    public static T? FindFirst<T>(this Host host)
        where T : class => host.Root.GetBelow<T>(inactive: true);
}
