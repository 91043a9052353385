namespace Quarrymoor.Engine;

/// <summary>Where the game keeps its files. One that is closed to us is no reason to fail here: whoever needs it says so.</summary>
public sealed class DataFolder
{
    private const int IsHeldOnLinux = 11,
        IsHeldOnMac = 35,
        IsHeldOnWindows = unchecked((int)0x80070020);

    public DataFolder(string path) => Create(Path = System.IO.Path.GetFullPath(path));

    public string Path { get; }

    /// <summary>As a person would write it.</summary>
    public string ShortPath =>
        Environment.GetFolderPath(Environment.SpecialFolder.UserProfile) is { Length: > 1 } home
        && Path.StartsWith(home + System.IO.Path.DirectorySeparatorChar, StringComparison.Ordinal)
            ? "~" + Path[home.Length..]
            : Path;

    /// <summary>`$XDG_DATA_HOME` or its default, then the game's name.</summary>
    public static DataFolder OfUser(string game) =>
        new(
            System.IO.Path.Combine(
                Environment.GetEnvironmentVariable("XDG_DATA_HOME") is { Length: > 0 } set
                    ? set
                    : Environment.GetFolderPath(
                        Environment.SpecialFolder.LocalApplicationData,
                        Environment.SpecialFolderOption.DoNotVerify
                    ),
                game
            )
        );

    /// <summary>A file of ours under a fixed name.</summary>
    public string File(string name) => System.IO.Path.Combine(Path, name);

    /// <summary>A folder for what can be fetched again. One that somebody else has closed makes room.</summary>
    public string Folder(string name)
    {
        string path = File(name);
        try
        {
            if (Directory.Exists(path) && !CanWrite(path))
                Directory.Move(path, $"{path}-closed-{Guid.NewGuid():N}");
        }
        catch (Exception e) when (IsClosed(e)) { }
        Create(path);
        return path;
    }

    /// <summary>Until it is disposed nobody else gets it.</summary>
    /// <returns>null when somebody has it already</returns>
    /// <exception cref="IOException">nobody can write there</exception>
    /// <exception cref="UnauthorizedAccessException">we cannot write there</exception>
    public IDisposable? Hold()
    {
        string file = System.IO.Path.Combine(Directory.CreateDirectory(Path).FullName, "in-use");
        FileStream Open() => new(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None, 1);
        try
        {
            return Open();
        }
        catch (IOException e) when (e.HResult is IsHeldOnLinux or IsHeldOnMac or IsHeldOnWindows)
        {
            return null;
        }
        catch (UnauthorizedAccessException)
        {
            System.IO.File.Delete(file); // another user has played here
            return Open();
        }
    }

    /// <summary>Writes a file whole or not at all.</summary>
    /// <param name="waits">until the disk has it, which takes a while</param>
    public static void Replace(string path, ReadOnlySpan<byte> bytes, bool secret = false, bool waits = true)
    {
        string temporary = path + ".new";
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (secret && !OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using (var file = new FileStream(temporary, options))
        {
            file.Write(bytes);
            file.Flush(flushToDisk: waits);
        }
        System.IO.File.Move(temporary, path, overwrite: true);
    }

    public static bool IsClosed(Exception e) => e is UnauthorizedAccessException or IOException;

    private static void Create(string path)
    {
        try
        {
            Directory.CreateDirectory(path);
        }
        catch (Exception e) when (IsClosed(e)) { }
    }

    private static bool CanWrite(string folder)
    {
        try
        {
            new FileStream(
                System.IO.Path.Combine(folder, $"{Guid.NewGuid():N}"),
                FileMode.CreateNew,
                FileAccess.Write,
                FileShare.None,
                1,
                FileOptions.DeleteOnClose
            ).Dispose();
            return true;
        }
        catch (UnauthorizedAccessException)
        {
            return false;
        }
    }
}
