using Quarrymoor.Model.Utilities;

namespace Quarrymoor.Server;

/// <summary>Databases of the content, by names that come from outside.</summary>
internal static class Files
{
    private const string Game = "data",
        Location = "location-";

    /// <summary>Null when there is no such file, or it is none of the content's.</summary>
    public static string? Database(string contentFolder, string name) =>
        FileUtils.IsPlainName(name)
        && (name == Game || name.StartsWith(Location, StringComparison.Ordinal))
        && Path.Combine(contentFolder, name + ".sqlite") is var file
        && File.Exists(file)
            ? file
            : null;

    public static string? OfLocation(string contentFolder, string id) => Database(contentFolder, Location + id);
}
