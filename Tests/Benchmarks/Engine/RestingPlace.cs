/*
 * Brings one location to a standstill in a headless host: the art is added first, the play is
 * created, stepped time runs until the location reports itself initialized, and then `seconds`
 * more pass.
 */
using Quarrymoor.Art;
using Quarrymoor.Content.Builder;
using Quarrymoor.Engine;
using Quarrymoor.Scenes.Location;

namespace Quarrymoor.Benchmarks.Engine;

/// <summary>A place that somebody has entered and where nothing happens any more.</summary>
internal static class RestingPlace
{
    /// <summary>
    /// Ordinal order keeps the sequence the same under any culture.
    /// </summary>
    public static IEnumerable<string> All => ContentSources.Locations().Keys.Order(StringComparer.Ordinal);

    public static LocationPlay Enter(HeadlessHost run, string location, double seconds)
    {
        ArtCatalogue.AddTo(run.Host, ContentSources.Built);
        var play = new LocationPlay(run.Host.Create("Place"), location);
        run.RunUntil(() => play.View.IsLocationInitialized());
        run.Run(seconds);
        return play;
    }
}
