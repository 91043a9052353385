using System.Security.Cryptography;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Utilities;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Definitions;

/// <summary>A file from the backend, with the checksum that it was announced with.</summary>
public sealed record DownloadedFile(byte[] Bytes, string? Sha1 = null);

/// <summary>
/// Fetches the database of a location when it is first needed in a run, keeps it in a folder, and lets go of the one that was read
/// longest ago when there are many. Who asks twice at once waits for the same download.
/// </summary>
/// <param name="download">the file at an address, or null</param>
/// <param name="folder">where the files are kept</param>
/// <param name="locationsUrl">the address below which the files stand</param>
public sealed class LocationDefinitionsManager(Func<string, Task<DownloadedFile?>> download, string folder, Func<string> locationsUrl)
{
    private const int FilesBeforeEviction = 21;

    private readonly Dictionary<LocationId, string> _loadedDefinitionsCache = [];
    private readonly Dictionary<LocationId, Task<string?>> _activeRequestsCache = [];

    /// <summary>A new service over the location's file, which the caller disposes; null after a silent failure.</summary>
    public async Task<SQLiteDataService?> GetSqliteDataService(LocationId locationId, bool silent) =>
        await Load(locationId, silent) is { } path ? new SQLiteDataService(path) : null;

    /// <summary>The path of the location's file. Silent failures give null and a warning, others raise.</summary>
    public async Task<string?> Load(LocationId locationId, bool silent)
    {
        if (Known(locationId) is { } known)
            return known;
        if (!_activeRequestsCache.TryGetValue(locationId, out var request))
            _activeRequestsCache[locationId] = request = Fetch(locationId);
        try
        {
            if (await request is { } path)
                return path;
        }
        finally
        {
            _activeRequestsCache.Remove(locationId);
        }
        string message = $"Can't download location definitions of location {locationId.Id}!";
        if (!silent)
            throw new IOException(message);
        Log.Warning(message);
        return null;
    }

    /// <summary>Nobody can read it: the next one who asks gets a fresh file.</summary>
    public void Forget(LocationId locationId)
    {
        if (_loadedDefinitionsCache.Remove(locationId, out string? path))
            File.Delete(path);
    }

    private async Task<string?> Fetch(LocationId locationId)
    {
        string path = FileUtils.GetPersistentPath(folder, "location-" + locationId.Id, ".sqlite"),
            fresh = path + ".new";
        var file = await download($"{locationsUrl()}/{Path.GetFileName(path)}");
        if (
            file == null
            || file.Sha1 != null && !file.Sha1.Equals(Convert.ToHexString(SHA1.HashData(file.Bytes)), StringComparison.OrdinalIgnoreCase)
        )
            return null;
        CleanupOldLocationDefinitions();
        await File.WriteAllBytesAsync(fresh, file.Bytes);
        File.Move(fresh, path, overwrite: true);
        return _loadedDefinitionsCache[locationId] = path;
    }

    /// <summary>
    /// Deletes the location file that was read longest ago, when the folder is full. Those of this run stay: somebody may be in there.
    /// </summary>
    public void CleanupOldLocationDefinitions()
    {
        Directory.CreateDirectory(folder);
        var files = Directory.GetFiles(folder);
        if (files.Length < FilesBeforeEviction)
            return;
        var oldest = files
            .Where(f =>
                Path.GetFileName(f).StartsWith("location-", StringComparison.Ordinal)
                && f.EndsWith(".sqlite", StringComparison.Ordinal)
                && !_loadedDefinitionsCache.ContainsValue(f)
            )
            .MinBy(File.GetLastAccessTimeUtc);
        if (oldest != null)
            File.Delete(oldest);
    }

    private string? Known(LocationId locationId)
    {
        if (!_loadedDefinitionsCache.TryGetValue(locationId, out string? path))
            return null;
        if (File.Exists(path))
            return path;
        _loadedDefinitionsCache.Remove(locationId);
        return null;
    }
}
