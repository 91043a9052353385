using System.Globalization;
using System.Text.Json;

namespace Quarrymoor.Engine;

/// <summary>
/// Small values that outlive the program, by key. One file, written at the end of a frame that changed something, whole or
/// not at all. Without <see cref="Open"/> they live in memory only.
/// </summary>
public sealed class Preferences : IHostPart
{
    private Dictionary<string, string> _values = [];
    private string? _file;
    private bool _secret,
        _changed;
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
    public void Open(string file, bool secret = false)
    {
        (_file, _secret) = (file, secret);
        if (!File.Exists(file))
            return;
        try
        {
            _values = JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllBytes(file)) ?? [];
        }
        catch (JsonException)
        {
            File.Move(file, file + ".damaged", overwrite: true);
            _host.Log.Warning(
                $"The preferences could not be read and begin anew; the old file is kept as {Path.GetFileName(file)}.damaged."
            );
        }
    }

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
            DataFolder.Replace(_file, JsonSerializer.SerializeToUtf8Bytes(_values), _secret);
        }
        catch (IOException e)
        {
            _host.Log.Error($"The preferences could not be written: {e.Message}");
        }
    }
}

/// <summary>The same in a file of its own that nobody else may read: tokens.</summary>
public sealed class Secrets : IHostPart
{
    public Preferences Values { get; } = new();

    public void Attach(Host host) => Values.Attach(host);
}
