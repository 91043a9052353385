using System.Globalization;
using System.Text.Json;

namespace Quarrymoor.Engine;

/// <summary>
/// Small values that outlive the program, by key. One file, written at the end of a frame that changed something, whole or
/// not at all, and a copy for the day on which it cannot be read. Without <see cref="Open"/> they live in memory only.
/// </summary>
public sealed class Preferences : IHostPart
{
    private const string Copy = ".copy";
    private const UnixFileMode Ours = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    private Dictionary<string, string> _values = [];
    private string? _file;
    private bool _secret,
        _changed,
        _isClosed;
    private Host _host = null!;

    public void Attach(Host host)
    {
        _host = host;
        host.On(Phase.Write, () =>
        {
            if (_changed)
                Flush();
        });
    }

    /// <param name="secret">readable by this user only</param>
    /// <param name="isOurs">false: somebody else writes there, and we only read</param>
    public void Open(string file, bool secret = false, bool isOurs = true)
    {
        _file = isOurs ? file : null;
        _secret = secret;
        _isClosed = false;
        _values = Read(file) ?? Read(file + Copy) ?? [];
        if (secret && isOurs && File.Exists(file) && !OperatingSystem.IsWindows() && File.GetUnixFileMode(file) != Ours)
            _changed = true; // it comes from when it was none: written anew, it is one
    }

    private Dictionary<string, string>? Read(string file)
    {
        try
        {
            if (!File.Exists(file))
                return null;
            if (
                JsonSerializer.Deserialize<Dictionary<string, string?>>(File.ReadAllBytes(file)) is { } values
                && !values.ContainsValue(null)
            )
                return values!;
        }
        catch (Exception e) when (e is JsonException || DataFolder.IsClosed(e)) { }
        if (_file != null)
            PutAside(file);
        return null;
    }

    private void PutAside(string file)
    {
        _host.Log.Warning($"{file} cannot be read. It is kept as {Path.GetFileName(file)}.damaged.");
        try
        {
            File.Move(file, file + ".damaged", overwrite: true);
        }
        catch (Exception e) when (DataFolder.IsClosed(e)) { } // then nothing can be written either, and that is told below
    }

    public IEnumerable<string> Keys => _values.Keys;

    public bool Has(string key) => _values.ContainsKey(key);

    public string Text(string key, string otherwise = "") => _values.GetValueOrDefault(key, otherwise);

    public int Int(string key, int otherwise = 0) =>
        int.TryParse(_values.GetValueOrDefault(key), CultureInfo.InvariantCulture, out int value) ? value : otherwise;

    public float Float(string key, float otherwise = 0) =>
        float.TryParse(_values.GetValueOrDefault(key), CultureInfo.InvariantCulture, out float value) ? value : otherwise;

    public void Set(string key, string value)
    {
        if (_values.TryGetValue(key, out var old) && old == value)
            return;
        _values[key] = value;
        _changed = true;
    }

    public void Set(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));

    public void Set(string key, float value) => Set(key, value.ToString("R", CultureInfo.InvariantCulture));

    public void Delete(string key) => _changed |= _values.Remove(key);

    public void DeleteAll() => DeleteAll(static _ => true);

    public void DeleteAll(Func<string, bool> which)
    {
        foreach (string key in _values.Keys.Where(which).ToList())
            Delete(key);
    }

    /// <summary>Writes at once, for what must not be lost.</summary>
    public void Flush()
    {
        _changed = false;
        if (_file == null)
            return;
        try
        {
            var bytes = JsonSerializer.SerializeToUtf8Bytes(_values);
            DataFolder.Replace(_file + Copy, bytes, _secret, waits: false);
            DataFolder.Replace(_file, bytes, _secret);
            _isClosed = false;
        }
        catch (Exception e) when (DataFolder.IsClosed(e))
        {
            if (!_isClosed)
                _host.Log.Error($"The preferences could not be written: {e.Message}");
            _isClosed = true; // once is enough
        }
    }
}

/// <summary>The same in a file of its own that nobody else may read: tokens.</summary>
public sealed class Secrets : IHostPart
{
    public Preferences Values { get; } = new();

    public void Attach(Host host) => Values.Attach(host);
}
