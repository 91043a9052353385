using Quarrymoor.Model.Utilities;

namespace Quarrymoor.Server;

/// <summary>Databases of the content, by names that come from outside.</summary>
internal static class Files
{
    /// <summary>None when there is no such file, or the name leads elsewhere.</summary>
    public static string? Database(string contentFolder, string name) =>
        FileUtils.IsPlainName(name) && Path.Combine(contentFolder, name + ".sqlite") is var file && File.Exists(file) ? file : null;

    public static string? OfLocation(string contentFolder, string id) => Database(contentFolder, "location-" + id);
}
