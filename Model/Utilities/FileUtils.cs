using System.Security.Cryptography;
using System.Text.RegularExpressions;

namespace Quarrymoor.Model.Utilities;

public static partial class FileUtils
{
    /// <summary>40 lower-case hexadecimal digits, or none when there is no such file for us.</summary>
    public static string? SHA1Checksum(string path)
    {
        if (!File.Exists(path))
            return null;
        try
        {
            using var stream = File.OpenRead(path);
            return SHA1Checksum(stream);
        }
        catch (UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>From where the stream is to its end.</summary>
    public static string SHA1Checksum(Stream stream) => Convert.ToHexStringLower(SHA1.HashData(stream));

    /// <summary>Whether a name from outside may become part of a file name or an address: it cannot lead elsewhere.</summary>
    public static bool IsPlainName(string name) => PlainName().IsMatch(name);

    /// <summary>A file in the data folder whose name was made from outside data.</summary>
    public static string GetPersistentPath(string folder, string name, string extension) =>
        IsPlainName(name) ? Path.Combine(folder, name + extension) : throw new ArgumentException($"\"{name}\" cannot be a file name.");

    [GeneratedRegex(@"^[A-Za-z0-9_-]{1,100}\z")]
    private static partial Regex PlainName();
}
